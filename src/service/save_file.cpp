#include "save_file.h"
#include "core/record_tables.h"

namespace Link {
RECORD_TABLES(_Receipt, _OpenedMail, _SaveFile);
}
