// Questions to the tables that several rules ask.
#include "areas.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "core/text.h"
#include "infoz_mgr.h"
#include "items.h"
#include "missions.h"
#include "progress.h"
#include "realm_war.h"
#include "settings.h"
#include "strings.h"

namespace InfozLib {

const Text& InfozMgr::GetLangString(const BaseStringInfo* row, LANG) const {
    static const Text none("");
    return row ? row->szString_KOR : none;
}

const Text& LangString(int32_t nStringInfoIdx) {
    return InfozMgr::Instance().GetLangString(Infoz<StringInfo>(nStringInfoIdx));
}

LANG InfozMgr::GetNowLang() const {
    auto* language = Of<LanguageInfo>().Find(m_nCountry);
    auto lang = LANG(language ? language->nLangEnumIdx : 0);
    return EnumName(lang).empty() ? LANG::KOR : lang;
}

// The stages of an act are numbered through: 4 to an area, 4 areas to an act.
std::optional<InfozMgr::NextMission> InfozMgr::GetNextMissionInfo(int32_t nAreaInfoIdx, NATION nation) const {
    auto* now = Of<AreaInfoz_Origin>().Find(nAreaInfoIdx);
    if (!now) return {};
    // Adding 1 to the running number carries into the next area or act: act 2, area 3, stage 3
    // gives 32 + 12 + 3 + 1 = 48, which splits into act 3, area 0, stage 0. Past the last stage no
    // row is found and the answer is empty.
    auto next = now->nActIdx_MK2 * 16 + now->nArea * 4 + now->nStage_MK2 + 1;
    auto* act = Of<After_AreaInfoz_Origin_Stage>().Find(next / 16);
    auto row = act ? act->_data.get(next % 16 / 4).get(next % 4) : nullptr;
    if (!row) return {};
    return NextMission{row->nIdx, nation == NATION::AXIS ? row->szClassifiedMissionIdx_Axis
                                                         : row->szClassifiedMissionIdx_Alliance};
}

const ItemTypeWeightInfo* InfozMgr::TryGetInfoItemTypeWeight(std::string_view szItemType) const {
    auto parts = Split(szItemType, '-');
    auto n = parts.size() > 2 ? ParseNumber<int32_t>(parts[2]) : std::nullopt;
    return n ? Of<ItemTypeWeightInfo>().Find(*n) : nullptr;
}

const ItemSubOptUpgradeInfo* InfozMgr::TryGetItemSubOptUpgradeInfo(int32_t nOptIdx, int32_t nLevel) const {
    auto* option = Of<ItemSubOptInfo>().Find(nOptIdx);
    auto* levels = option ? Of<After_ItemSubOptUpgradeInfoz>().Find(option->nItemAttributeUpgradeInfoIdx) : nullptr;
    return levels ? levels->_data.get(nLevel).get() : nullptr;
}

int32_t InfozMgr::MercenaryExp2Level(int64_t lExp) const {
    const LevelInfo* found = nullptr;
    // The lowest nIdx among the rows whose maximum is still above lExp wins, whatever the order of
    // the table. The maximum itself belongs to the next level: with rows ending at 100 and 250,
    // 100 gives the second. From the highest maximum on the answer is -1.
    for (auto* level : Of<LevelInfo>())
        if (level->lMaxExp > lExp && (!found || level->nIdx < found->nIdx)) found = level;
    return found ? found->nLevelNum : -1;
}

std::string InfozMgr::GetErrorString(int32_t nCode) const {
    auto* result = Of<After_ReturnValueInfoz>().Find(nCode);
    auto& text = GetLangString(result ? Of<StringInfo>().Find(result->nDescIdx) : nullptr);
    return text.empty() ? Text(Format("unknown error : {0}", nCode)) : text;
}

int32_t InfozMgr::GetRaidFixReward(int32_t nRaidInfoIdx) const {
    auto* raid = Of<RaidInfo>().Find(nRaidInfoIdx);
    return raid ? Trunc(raid->fRewardItemInfoIdx) : -1;
}

int32_t InfozMgr::GetChallengeFixReward(int32_t nChallengeIdx) const {
    auto* stages = Of<After_ChallengeStageInfoz>().Find(nChallengeIdx);
    const ChallengeStageInfo* last = nullptr;
    // Finds the highest nStage by comparing, so the order of the entries doesn't matter; empty
    // ones are skipped.
    if (stages)
        for (auto& [n, stage] : stages->_data)
            if (stage && (!last || stage->nStage > last->nStage)) last = stage.get();
    return last ? last->nRewardItemInfoIdx : -1;
}

int32_t InfozMgr::GetSetItemIdx(int32_t nItemInfoIdx) const {
    auto* set = Of<After_SetItemInfoz>().Find(nItemInfoIdx);
    return set ? set->nIdx : -1;
}

bool InfozMgr::IsSpecialBoxItem(int32_t nItemInfoIdx) const { return Of<After_BoxItemInfoz>().Find(nItemInfoIdx); }

// Parts that aren't numbers are dropped, so "3, x, 5" gives 3 and 5. Positions may shift; a list
// that is paired with another by position can't be read this way.
std::vector<int32_t> InfozMgr::TryStingToIntList(std::string_view szList, char separator) {
    std::vector<int32_t> numbers;
    for (auto& part : Split(szList, separator))
        if (auto n = ParseNumber<int32_t>(Trim(part))) numbers.push_back(*n);
    return numbers;
}

// Times of the day are written as 2130; the hour after midnight still belongs to the day before.
static int32_t EndOfDay(int32_t nTime) { return 2400 <= nTime && nTime <= 2499 ? 2359 : nTime; }
// The written form jumps at the full hour, so differences need minutes: 2130 becomes 21 * 60 + 30
// = 1290.
static int32_t Minutes(int32_t nTime) { return nTime / 100 * 60 + nTime % 100; }

// Rows are measured by the clock of their own nGMT, in the same written form as their times.
static int32_t TimeOfDay(const RVRScheduleInfo& row) {
    Calendar now(_Preset::Global::NowDateTime(row.nGMT));
    return now.hour * 100 + now.minute;
}

bool InfozMgr::IsRVRTimeNow(std::string_view szServiceGroup) const {
    auto* schedule = Of<After_RVRScheduleInfoz>().Find(szServiceGroup);
    if (!schedule) return false;
    // Both ends count, so a slot up to 2130 still runs during that minute, and an end of 2430, cut
    // to 2359, takes in the last minute of the day.
    for (auto& [key, row] : schedule->_data)
        if (row && row->nStartTime <= TimeOfDay(*row) && TimeOfDay(*row) <= EndOfDay(row->nEndTime)) return true;
    return false;
}

std::string InfozMgr::GetNextRVRTimeString(std::string_view szServiceGroup) const {
    auto* schedule = Of<After_RVRScheduleInfoz>().Find(szServiceGroup);
    const RVRScheduleInfo* next = nullptr;
    auto wait = [](const RVRScheduleInfo& row) { // 1 to 1440 minutes
        // A slot that starts right now is a whole day away, since the next one is wanted: 0 +
        // 1439, plus 1, is 1440. At 2300 a start at 0100 gives 60 - 1380 + 1439 = 119, so 120.
        // Adding 1439 first keeps the remainder from going negative.
        return (Minutes(row.nStartTime) - Minutes(TimeOfDay(row)) + 1439) % 1440 + 1;
    };
    if (schedule)
        for (auto& [key, row] : schedule->_data)
            if (row && (!next || wait(*row) < wait(*next))) next = row.get();
    if (!next) return "";
    // The end is shown as written, without EndOfDay, so 2430 appears as 24:30.
    return Format("{0:D2}:{1:D2} ~ {2:D2}:{3:D2}", next->nStartTime / 100, next->nStartTime % 100, next->nEndTime / 100,
                  next->nEndTime % 100);
}

}
