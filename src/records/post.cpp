/*
 * Sets up the post box's record tables and converts the item numbers of older mails between list
 * and text.
 */
#include "post.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "items.h"
#include "rewards.h"

namespace _Preset {

RECORD_TABLES(_PostMemoData, _PostBoxInfo, CM_K7_Req_PostBox, SM_K7_Req_PostBox, CM_K7_Req_PostBoxOpen);
RECORD_TABLES(SM_K7_Req_PostBoxOpen, CM_K7_Req_PostBoxAllOpen, SM_K7_Req_PostBoxAllOpen, CM_K7_Req_PostBoxDrop);
RECORD_TABLES(SM_K7_Req_PostBoxDrop, _BasePostBox, _PostBoxItemInfo, _PostBoxFollowerNoti);

void _PostBoxInfo::SetDBIdxz(std::string_view szTheIdxz) {
    nDBIdxz.clear();
    // Pieces that are no number are dropped: "12,x,34" gives 12 and 34.
    for (auto& idx : Split(szTheIdxz, ','))
        if (auto n = ParseNumber<int64_t>(idx)) nDBIdxz.push_back(*n);
}

Text _PostBoxInfo::GetDBIdxString() const {
    Text all;
    // A null text marks the first number, which gets no comma.
    for (auto idx : nDBIdxz) all = (all.isNull() ? "" : all + ",") + std::to_string(idx);
    return all;
}
}
