// What every table row needs. A row is a record, and its sheet is named like its class. Columns whose name ends in Idx
// name a row of another sheet. The order of the columns is part of the stored forms and never changes; columns without
// a remark speak for themselves or are read by nobody.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace InfozLib {
using namespace _Preset;
}
