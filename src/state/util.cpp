/*
 * Keeps the server's clock, judges names and chat, and tells what the battle stage reached so far
 * has opened. The clock is stored as a difference to the device's own, set by SetServerTime; day
 * counts, seasons and charge timers are built on it. What is open follows from the
 * SystemOpenRewardInfo rows held against the current stage, and DoorTo ties kinds of goals to a
 * screen and its gate. Functions that need the player read the shared mydata and have an answer
 * for when there is none.
 */
#include "util.h"
#include "core/text.h"
#include "core/util.h"
#include "data.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/strings.h"
#include "user_data.h"
#include <unicode/uchar.h>

namespace K7DAzi::Util {
using namespace InfozLib;
using Link::_;
using Pos = VDL_UINOTI_POS;

// -- The server's clock

int64_t NowEpoch() { return Clock::Utc().seconds + Clock::Server().time; }
static DateTime OnTheServersWall(const DateTime& utc) {
    // Local adds the device's zone, and the stored zone is the difference from there to the
    // server's, so together they give the server's wall time.
    auto time = Clock::Local(utc);
    time.seconds += Clock::Server().zone;
    return time;
}
DateTime GetServerTime() {
    auto now = Clock::Utc();
    now.seconds += Clock::Server().time;
    return OnTheServersWall(now);
}
DateTime GetServerTime(int64_t nTheEpoch) {
    // Clamped so that a damaged or extreme epoch still falls within the years the calendar can
    // show.
    return OnTheServersWall({std::clamp<int64_t>(nTheEpoch, 0, Clock::kYear9999)});
}
void SetServerTime(int64_t nTheEpoch, int64_t nTheZoneSec) {
    // Clamped before the subtraction below, so that an absurd zone cannot overflow it.
    nTheZoneSec = std::clamp(nTheZoneSec, -Clock::kYear9999, Clock::kYear9999);
    // Both values are stored as differences to the device. With the server at UTC+9 and the device
    // at UTC+1, the zone kept is 32400 - 3600 = 28800, to which OnTheServersWall adds the device's
    // 3600 again.
    Clock::SetServer({nTheEpoch - Clock::Utc().seconds, nTheZoneSec - Clock::ZoneSec(nTheEpoch)});
}

int32_t DayOfYear(const DateTime& t) {
    DateTime newYear = Calendar(Calendar(t).year, 1, 1);
    // Whole days since New Year plus one, so 1 January is day 1.
    return static_cast<int32_t>((t.seconds - newYear.seconds) / 86400) + 1;
}
int32_t Today() { return DayOfYear(GetServerTime()); }
bool IsToday(int64_t nTheEpoch) { return DayOfYear(GetServerTime(nTheEpoch)) == Today(); }

static constexpr int64_t kWeek = 7 * 86400, kMonday = 4 * 86400; // 1970 began on a Thursday
// Seasons run from Monday to Monday on the server's wall clock, and number 0 began on 5 January
// 1970, the first Monday after the Thursday. At the very start of a season the whole week remains,
// so the time left is not 0.
int64_t GetVDLPVPSeason() { return (GetServerTime().seconds - kMonday) / kWeek; }
int32_t GetVDLPVPRemainSeasonSec() { return static_cast<int32_t>(kWeek - (GetServerTime().seconds - kMonday) % kWeek); }

bool CheckChargeTimer(int32_t& nCnt, int64_t& nStartEpoch, int32_t nTheMax, int64_t nTheTermSec, bool bIsDailyReset) {
    // A count at or above the maximum is left alone, bought extras included.
    if (nCnt >= nTheMax) return false;
    bool bIsNewDay = bIsDailyReset && !IsToday(nStartEpoch);
    // A term of 0 or less means no charging by time and also avoids a division by zero.
    auto nTerms = nTheTermSec > 0 ? (NowEpoch() - nStartEpoch) / nTheTermSec : 0;
    // A start of 0 lies so far back that the count is filled at once. Whoever lowers a full count
    // therefore has to set the start, as UsePVPTicket does.
    if (bIsNewDay || nTerms >= nTheMax - nCnt) {
        nCnt = nTheMax;
        nStartEpoch = 0;
    } else if (nTerms > 0) {
        nCnt += static_cast<int32_t>(nTerms);
        // The start moves by whole terms and not to now, so waiting already done is kept. With a
        // maximum of 5, a count of 2, a term of 600 and 1300 seconds passed, the count becomes 4
        // and 100 seconds stay on the clock.
        nStartEpoch += nTerms * nTheTermSec;
    }
    // Tells of a daily refill, not of a charge by time.
    return bIsNewDay;
}
int32_t SecondsUntilCharge(int64_t nTheStartEpoch, int64_t nTheTermSec) {
    constexpr int64_t kDay = 86400;
    // The next midnight on the server's wall, as an epoch: at 23:00 it is now plus 3600. It is set
    // against the end of the term, and the earlier one counts.
    const auto nMidnight = NowEpoch() + kDay - GetServerTime().seconds % kDay;
    return SecondsUntil(std::min(nTheStartEpoch + nTheTermSec, nMidnight));
}

// -- Names and chat

// Some letters take room and draw nothing, such as wide blanks and those of no width.
static bool HasVisibleLetter(std::string_view szTheText) {
    constexpr char32_t kBrailleBlank = 0x2800;
    while (!szTheText.empty()) {
        const auto c = TakeChar(szTheText);
        const auto code = static_cast<UChar32>(c);
        // One test is not enough: the Hangul filler is a letter by category and the braille blank
        // a symbol, so u_isgraph lets both pass.
        if (u_isgraph(code) && !u_hasBinaryProperty(code, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) && c != kBrailleBlank)
            return true;
    }
    return false;
}

bool CheckNickNameLength(std::string_view szTheNickName) {
    // Visibility is asked of the text as given, while the length is counted in bytes after
    // trimming, so letters outside ASCII use up more of the limit.
    return HasVisibleLetter(szTheNickName)
           && _Preset::Util::Between(_Preset::Util::GetByteCount(Trim(szTheNickName)), GlobalValue::nMinNickNameLen,
                                     GlobalValue::nMaxNickNameLen);
}

// A capital after a small letter begins a word, too.
static bool IsEndOfWord(std::string_view szTheText, size_t nAt) {
    // nAt is a byte, and the letter after it is read whole. The answer has meaning where nAt is
    // the last byte of a letter, which is where HasWord asks at the end of a match.
    auto rest = szTheText.substr(nAt + 1);
    const auto next = rest.empty() ? 0 : static_cast<UChar32>(TakeChar(rest));
    const bool bIsSmall = szTheText[nAt] >= 'a' && szTheText[nAt] <= 'z';
    return !u_isalpha(next) || (bIsSmall && u_isupper(next));
}

// Blanks in the text don't help. A word with a dot counts only where a word of the text ends with it.
template <class Row> static bool HasWord(std::string_view szTheText, Text Row::*szWord) {
    std::string szJoined;
    std::vector<bool> ends;
    for (size_t i = 0; i < szTheText.size(); ++i) {
        if (szTheText[i] == ' ') continue;
        szJoined += szTheText[i];
        // One flag goes with each byte of szJoined. It is taken from the text with its blanks, so
        // a word followed by a blank still ends there after the blank is gone.
        ends.push_back(IsEndOfWord(szTheText, i));
    }
    for (auto* row : Sheet<Row>()) {
        std::string_view szBad = row->*szWord;
        // A row "cat." is found in "my cat" but not in "category", while a row "cat" is found in
        // both.
        const bool bEndsWord = szBad.ends_with('.');
        if (bEndsWord) szBad.remove_suffix(1);
        // A blank word would be found in any text, so it is skipped.
        if (szBad.empty()) continue;
        // The search goes on one byte after each hit, because a later hit may end a word where the
        // first did not.
        for (auto at = szJoined.find(szBad); at != szJoined.npos; at = szJoined.find(szBad, at + 1))
            if (!bEndsWord || ends[at + szBad.size() - 1]) return true;
    }
    return false;
}
bool CheckProhibitionChat(std::string_view szTheText) { return !HasWord(szTheText, &ProhibitionChat::szPohibChat); }
// True means allowed. A name has to pass the chat words as well as those for names.
bool CheckProhibitionName(std::string_view szTheText) {
    return CheckProhibitionChat(szTheText) && !HasWord(szTheText, &ProhibitionName::szPohibName);
}

template <class Row> static std::string RandomText() {
    Sheet<Row> sheet;
    return sheet.empty() ? "" : InfozMgr::Instance().GetLangString(sheet[GetRandomArrayIdx(sheet.size())]);
}
std::string GetRandomNickName() {
    auto first = RandomText<NickNameStringInfo>(), last = RandomText<LastNameStringInfo>();
    // If either half is missing there is no name at all, not half of one.
    return first.empty() || last.empty() ? "" : first + last;
}

// -- What the stage has opened

static bool Opens(const SystemOpenRewardInfo* row, Pos nThePos) {
    // Some positions share a gate: BOSS is looked up as WORLDBOSS and DUNGEON as DUNGEON_1, since
    // a row is matched by one position.
    if (nThePos == Pos::BOSS) nThePos = Pos::WORLDBOSS;
    if (nThePos == Pos::DUNGEON) nThePos = Pos::DUNGEON_1;
    return row->nUINotiPosEnum == Int(nThePos);
}

bool IsSystemOpen(Pos nThePos) {
    // Having a mercenary opens the system whatever the stage.
    if (nThePos == Pos::MERCENARY && _::mydata && _::mydata->GetMercenaryCnt() > 0) return true;
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (Opens(row, nThePos) && row->nStage > _::nBattleStage()) return false;
    // A position without a row has no gate and counts as open.
    return true;
}

int32_t GetSystemOpenStage(Pos nThePos) {
    // 0 means none found yet, and so also that the position has no gate.
    int32_t nLowest = 0;
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (Opens(row, nThePos) && (!nLowest || row->nStage < nLowest)) nLowest = row->nStage;
    return nLowest;
}

Pos GetSystemOpenUIPos(int32_t nTheBattleStage) {
    return Link::SystemOpenRewardDataMgr::GetOpenUINotiPos(nTheBattleStage);
}

bool TryGetNextSystemOpenReward(Link::SystemOpenRewardData& OutReward) {
    // Without a player the reward is blank, which makes the result false.
    OutReward = _::mydata ? Link::SystemOpenRewardDataMgr::GetNext(_::mydata->nSystemOpenRewardRecv())
                          : Link::SystemOpenRewardData{};
    return bool(OutReward);
}

Link::SystemOpenRewardData GetGoddessShoutSystemOpenData() {
    return Link::SystemOpenRewardDataMgr::TryGetByUINotiPos(Pos::GODDESS_SHOUT);
}

int32_t GetPotionOpenStage(int32_t nTheItemInfoIdx) {
    static constexpr std::pair<ITEMIDX, Pos> kPotions[] = {
        {ITEMIDX::HP_POTION, Pos::POTION},
        {ITEMIDX::EXP_POTION, Pos::EXP_POTION},
        {ITEMIDX::ATKBUFF_POTION, Pos::ATKBUFF_POTION},
        {ITEMIDX::MERCENARY_RESPAWN_POTION, Pos::MERCENARY_RESPAWN_POTION}};
    for (auto [nPotion, nPos] : kPotions)
        if (Int(nPotion) == nTheItemInfoIdx) return GetSystemOpenStage(nPos);
    return 0;
}

// Where a kind of goal is worked on.
struct Door {
    VDL_UI ui;
    Pos opens; // 0: always open
    std::initializer_list<VDL_QUEST_TYPE> goals;
};
static const Door* DoorTo(int32_t nTheGoalType) { // null: on the battlefield
    using enum VDL_QUEST_TYPE;
    // The doors are gone through in order and the first that lists the goal wins. Those with blank
    // braces for a position have no gate.
    static const Door doors[] = {
        {VDL_UI::WEAPONLAB, Pos::UPGRADE, {ITEMUPGRADECNT, EQUIPSLOTUPGRADESUM, JEWELMAXLEVEL, EQUIPSLOTPROMOTION}},
        {VDL_UI::FORGING, Pos::FORGING, {FORGINGCNT}},
        {VDL_UI::PVP, Pos::PVP, {PVPCNT, PVPWIN}},
        {VDL_UI::MERCENARY, Pos::MERCENARY, {MERCENARYCNT, MERCENARYSKILLUP}},
        {VDL_UI::INVENTORY, {}, {ITEMDISASSEMBLECNT}},
        {VDL_UI::QUICKCLEAR, {}, {FASTCHALLENGECNT}},
        {VDL_UI::SHOP, {}, {MERCENARYGACHACNT, SHOPBUYCNT}},
        {VDL_UI::IAP_CASH, {}, {CASHCHARGECNT}},
        {VDL_UI::SKILL, Pos::SKILLLAB, {SKILLLEVELUP}},
        {VDL_UI::GUARDIAN, Pos::GUARDIAN, {GUARDIANLEVELUP}},
        {VDL_UI::TIMEBOSS, Pos::TIMEBOSS, {TIMEBOSSJOIN}},
        {VDL_UI::DUNGEON, Pos::DUNGEON, {DUNGEONCLEAR}},
    };
    for (auto& door : doors)
        if (std::ranges::find(door.goals, VDL_QUEST_TYPE(nTheGoalType)) != door.goals.end()) return &door;
    return nullptr;
}
VDL_UI GoalType2UIShortCut(int32_t nTheGoalType) {
    auto* door = DoorTo(nTheGoalType);
    if (!door) return VDL_UI::FIELDBATTLE;
    // A door whose gate is still shut leads to BLOCK and not to its screen. Goals without a door
    // lead to the battlefield above.
    return door->opens == Pos() || IsSystemOpen(door->opens) ? door->ui : VDL_UI::BLOCK;
}
int32_t GetGoalOpenStage(int32_t nTheGoalType) {
    auto* door = DoorTo(nTheGoalType);
    return door && door->opens != Pos() ? GetSystemOpenStage(door->opens) : 0;
}

bool IsTimeBossOpen() {
    auto nHour = Calendar(GetServerTime()).hour;
    // Open from 17:00 to 18:59 on the server's wall clock, once the stage has opened it.
    return IsSystemOpen(Pos::TIMEBOSS) && (nHour == 17 || nHour == 18);
}

std::optional<Link::WorldBossNpcData> IsWorldBossOpen() {
    std::optional<Link::WorldBossNpcData> last;
    if (_::mydata && IsSystemOpen(Pos::WORLDBOSS))
        for (auto& boss : _::mydata->GetWorldBossData().bossNpcz())
            if (boss.nState() == BOSSDUNGEON_BOSS_STATE::OPEN) last = boss;
    return last;
}

int32_t GetFieldBossNpcInfoIdx() {
    auto* stage = Infoz<BattleStageInfo>(_::nBattleStage());
    return stage ? stage->nBossNPCInfoIdx : 0;
}

std::string GetSpawnPosition(int32_t nTheBattleMapIdx) {
    auto* map = Infoz<BattleMapInfo>(nTheBattleMapIdx);
    if (!map) return "";
    auto names = Split(map->szPositionName, ',');
    // The map holds its position names in one list parted by commas, and the roll runs from 0 to
    // the last index.
    return names[static_cast<size_t>(Dice::Show().Roll(0, static_cast<int32_t>(names.size()) - 1))];
}
std::string GetPlayerSpawnPosition(int32_t nTheBattleStage) {
    auto* stage = Infoz<BattleStageInfo>(nTheBattleStage);
    return stage ? GetSpawnPosition(stage->nMapStageIdx) : "";
}
}
