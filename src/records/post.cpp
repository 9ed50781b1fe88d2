#include "post.h"
#include "core/record_tables.h"
#include "events.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(_PostBoxInfo, _PostMemoData, _BasePostBox, _PostBoxItemInfo, CM_K7_Req_PostBox, SM_K7_Req_PostBox);
RECORD_TABLES(CM_K7_Req_PostBoxOpen, SM_K7_Req_PostBoxOpen, CM_K7_Req_PostBoxAllOpen, SM_K7_Req_PostBoxAllOpen);
RECORD_TABLES(CM_K7_Req_PostBoxDrop, SM_K7_Req_PostBoxDrop, _PostBoxFollowerNoti);

}
