/*
 * Checks reward kinds that arrive as plain numbers, and prints rewards as text.
 */
#include "rewards.h"
#include "core/record_tables.h"
#include "core/text.h"

namespace _Preset {

RECORD_TABLES(_EventRewardInfo);

POST_TYPE ToRewardType(int32_t nTheType) {
    auto type = static_cast<POST_TYPE>(nTheType);
    // A value without an enum name counts as unknown.
    return EnumName(type).empty() ? POST_TYPE::NONE : type;
}

std::string _EventRewardInfo::ToString() const {
    return Format("{0}, nInfoIdx : {1}, nCnt : {2}, nQuality : {3}, nGrade : {4}", nRewardType, nInfoIdx, nCnt,
                  nQuality, nGrade);
}
}
