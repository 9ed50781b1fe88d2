/*
 * Turns stored events into typed records and answers questions about them. The shared part reads
 * schedules, tells which class an event is and checks its nation. The class name is what cases_
 * writes beside a stored event, and what picks the class again on reading. The attendance part
 * finds the reward for a step and tells when a round is complete.
 */
#include "events.h"
#include "core/record_forms.h"
#include "core/record_registry.h"
#include "core/record_tables.h"
#include "core/text.h"

namespace _Preset {

RECORD_TABLES(_EventSchedule, _EventCommonInfo, _EventInfoBase, _EventBoost, _EventAttendReward, _EventAttendStep);
RECORD_TABLES(_EventAttend, _EventExchangeReward, _EventExchangeRecord, _EventExchange, _EventExtraClearReward);
RECORD_TABLES(_EventSaleItem, _EventSale, _EventShop, _EventConnectReward, _EventConnectStep, _EventConnect);
RECORD_TABLES(_EventUnknown);

Ptr<_EventSchedule> _EventSchedule::Read(std::string_view szStart, std::string_view szEnd,
                                         std::string_view szWeekdayz) {
    auto schedule = Make<_EventSchedule>();
    schedule->StartDT = record::ParseDateTime(szStart);
    schedule->EndDT = record::ParseDateTime(szEnd);
    // The end time alone decides whether both times are universal.
    schedule->bIsUniversal = szEnd.ends_with('Z');
    // "0,6" gives {0, 6}. A part that is no number is skipped, and an empty list means no limit by
    // weekday.
    for (auto& szDay : Split(szWeekdayz, ','))
        if (auto nDay = ParseNumber<int32_t>(szDay)) schedule->nWeekFilterz.push_back(*nDay);
    return schedule;
}

// Kinds that are not in the list keep what all events have, and are read back as an event without anything.
const record::Cases& cases_(_EventInfoBase**) {
    static const record::Cases cases{record::CaseList<_EventAttend, _EventExchange, _EventBoost, _EventShop,
                                                      _EventConnect, _EventSale, _EventInfoBase>(),
                                     &record::InfoOf<_EventInfoBase>(), [](const Record& r) -> std::string {
                                         // The cast relies on these cases being used for events
                                         // alone.
                                         return static_cast<const _EventInfoBase&>(r).szClassType();
                                     }};
    return cases;
}

const char* _EventInfoBase::szClassType() const {
    static const auto kinds =
        record::Registry::Of<_EventInfoBase, _EventAttend, _EventBoost, _EventConnect, _EventExchange,
                             _EventExtraClearReward, _EventSale, _EventShop, _EventUnknown>();
    // The result of Find is used unchecked, so a new kind of event has to join the list above.
    return kinds.Find(*this)->name;
}

// An event without commonInfo is for no nation, not for all.
bool _EventInfoBase::CheckNationCode(int32_t nTheNationCode) const {
    return commonInfo && (commonInfo->nTargetNationCode == 2 || commonInfo->nTargetNationCode == nTheNationCode);
}

Ptr<_EventRewardInfo> _EventAttendReward::ToEventRewardInfo() const {
    // A value without a name in POST_TYPE is an unknown kind.
    if (EnumName(nRewardType).empty()) return nullptr;
    return Make<_EventRewardInfo>(nRewardType, nInfoIdx, nCnt);
}

// Steps count from 0. With seven rewards, step 9 of a repeating event gives index 2, while one
// that doesn't repeat gives null. The test of count also keeps the remainder from dividing by
// zero.
Ptr<_EventAttendReward> _EventAttend::GetStepReward(int32_t nTheStep) const {
    auto count = int32_t(attendRewardz.size());
    if (isRepeat() && count) nTheStep %= count;
    return nTheStep >= 0 && nTheStep < count ? attendRewardz[size_t(nTheStep)] : nullptr;
}

// Makes a new record on each call, so changing it leaves the event as it was. A type below 1 means
// that there is no last reward.
Ptr<_EventAttendReward> _EventAttend::GetEndReward() const {
    if (nEndRewardType < 1) return nullptr;
    auto reward = Make<_EventAttendReward>();
    reward->nStep = -1;
    reward->nRewardType = static_cast<POST_TYPE>(nEndRewardType);
    reward->nInfoIdx = nEndRewardInfoIdx;
    reward->nCnt = nEndRewardCnt;
    return reward;
}

// Takes a number of steps done, not an index as GetStepReward does. With seven rewards, 7 and 14
// end a round if it repeats and 8 doesn't; otherwise 7 and all above are the end.
bool _EventAttend::IsEndStep(int32_t nTheStep) const {
    auto count = int32_t(attendRewardz.size());
    return nTheStep > 0 && count && (isRepeat() ? nTheStep % count == 0 : nTheStep >= count);
}
}
