/*
 * Checks the rows of the game's tables against each other and against numbers the rules ask for,
 * and adds what is wrong to the caller's Problems. The generic passes come first: each column is
 * sorted by its name into rewards, references or assets, then the tables of ranges and wanted rows
 * are applied. The rules by subject follow, each reading the loaded sheets afresh. No check needs
 * the result of another, so a bad row doesn't stop the run, and their order only sets the order of
 * the messages. A rule that names a column its sheet doesn't have throws instead of adding a
 * problem.
 */
#include "check_tables.h"
#include "core/codes.h"
#include "core/text.h"
#include "tables/airplanes.h"
#include "tables/animations.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/pvp.h"
#include "tables/quests.h"
#include "tables/realm_war.h"
#include "tables/rewards.h"
#include "tables/settings.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include <map>
#include <set>

using namespace InfozLib;

namespace {

// Columns that name rows of another sheet, by number or as a list of numbers, whatever sheet they stand in. A column
// that ends in Idx must be here; "" is for those that count something of their own.
constexpr struct {
    // Names are separated by one space and compared whole. TargetOf() takes the first entry that
    // has the column, so a name listed twice would only count where it stands first.
    std::string_view columns, target;
} kReferences[] = {
    {"nName_Idx nDesc_Idx nNameIdx nDescIdx nTitleIdx nNoticeTitleIdx nNoticeDescIdx nAirplaneNameIdx nAirplaneDescIdx "
     "nItemNameIdx nIAPNameIdx nIAPDescIdx nPriceStringIdx nNameStringInfoIdx nInfoStringInfoIdx nDescStringInfoIdx "
     "nTitleStringInfoIdx nQuestDescStringInfoIdx nDescStingIdx nRankName_Idx nStringInfozIdx nGuideChatIdx nScriptIdx "
     "nNarrationIdx nNpcTalkIdx nOpenTermStringIdx nRoomNameIdx nRemodelNameIdx nTitleStringIdx nInfoStringIdx "
     "nStageName_Idx nClassNameIdx nDescSub_Idx nNameStrIdx nAchievementName_Idx",
     "StringInfo"},
    {"nItemInfoIdx nClearItemInfoIdx nRewardItemInfoIdx nMedalInfoIdx nFromItemInfoIdx nUseItemInfozIdx "
     "szRewardItemInfoIdxz szItemInfoIdxz fRewardItemInfoIdx nNormalRewardItemInfoIdx0 nNormalRewardItemInfoIdx1 "
     "nNormalRewardItemInfoIdx2 nNormalRewardItemInfoIdx3 nNormalRewardItemInfoIdx4",
     "ItemInfo"},
    {"nNPCInfoIdx nBossNPCInfoIdx nBossInfoIdx nAirplaneInfoIdx nAirplaneIdx szKillObjectIdxz", "AirplaneInfo"},
    {"nNPCGradeInfoIdx nBossNPCGradeInfoIdx", "NpcGradeInfo"},
    {"nSkillInfoIdx0 nSkillInfoIdx1 nSkillInfoIdx2 nSkillInfoIdx3 nSkillInfoIdx4", "SkillInfo"},
    {"nSkillWeightIdx", "SkillWeightInfo"},
    {"nSkillUpgradeInfoIdx", "After_SkillUpgradez"},
    {"nItemAttributeUpgradeInfoIdx", "After_ItemSubOptUpgradeInfoz"},
    {"nItemUpgradeInfoIdx", "After_ItemUpgradeInfoz"},
    {"nMainOptIdx szItemSubOptInfoIdxz", "ItemSubOptInfo"},
    {"nShopInfoIdx nShopListInfoIdx nPackageIdx nBuyShopListInfozIdx", "After_ShopListInfoz"},
    {"nIAPInfoIdx", "IAP4CashInfo"},
    {"szRewardBoxIdxz", "After_RewardInfoz"},
    {"nGuideIdx", "NpcRenderTextureInfo"},
    {"nEffectIdx", "MissionStringEffectInfo"},
    {"nQuestType nGoalType", "VDLQuestTypeInfo"},
    {"nIdx nWaveIdx nMissionStepIdx nGroupIdx nPathIdx nRewardIdx nObjectIdx nIAPIdx nMapStageIdx nUIGroupIdx "
     "nUIGroup_SubIdx nSortIdx nStepIdx nTapTypeIdx nListIdx nInfoIdx nLangEnumIdx nItemAttributeUpgradeIdx "
     "nItemUpgradeIdx nBoxInfoIdx nRewardBoxIdx nMsgIdx nGuideSubIdx nActIdx nAreaIdx nNodeIdx nMapIdx nNpcIdx "
     "nEventIdx nChallengeIdx szClassifiedObjectIdx szClassifiedMissionIdx szNextMakeStepIdxz",
     ""},
};
// Where the same name means something else.
constexpr struct {
    // Looked up before kReferences, and only for the sheet named here. An empty target switches
    // the generic check off for that column, so a rule further down has to do the work where one
    // is needed.
    std::string_view sheet, columns, target;
} kExceptions[] = {
    {"ShopListInfo", "nItemInfoIdx", ""}, // by nItemType, below
    {"RaidInfo", "nName_Idx", "RaidNameStringInfo"},
    {"ChallengeInfo", "nNameIdx", "ChallengeNameStringInfo"},
    {"RVRNodeInfo", "nNameIdx", "RVRNodeNameStringInfo"},
    {"QuestSetupInfo", "nQuestType", ""},
    {"QuestGoalMsgPatternInfo", "nQuestType", ""},
    {"QuestGoalMsgPatternInfo", "nMsgStringIdx", "QuestGoalMsgPatternStringInfo"},
    {"ChallengeStageInfo", "nNameIdx_Axis nNameIdx_Alliance", "MissionName"},
    {"AreaInfoz_Origin", "nNameIdx_Axis nNameIdx_Alliance", "MissionName"},
};

// Numbers that must lie between two others.
constexpr struct {
    // Each of the columns gets the same limits. A name the sheet doesn't have throws as soon as
    // the sheet has a row to read.
    std::string_view sheet, columns;
    // Both limits belong to the range. From 1e9 on, max also changes the message to "or more", see
    // Range().
    double min, max;
} kRanges[] = {
    {"AirplaneInfo", "nModelScale", 1, 3},
    {"ItemGradeInfo", "nIdx", 1, 1e9},
    {"ItemGradeInfo", "nOptCnt", 0, 4},
    {"ItemGradeInfo", "fGradeWeight", 0.01, 1e9},
    {"ItemTypeWeightInfo", "fMainOptWeight", 0.01, 1e9},
    {"LevelInfo", "nClass nDegreeExp", 1, 1e9},
    {"BattleStageInfo", "nMapStageIdx", 1, 9},
    {"BattleStageInfo", "nNPCInfoIdx nBossNPCInfoIdx nNPC_HP nBossNPC_HP", 1, 2147483647},
    {"BattleStageInfo", "nNPCItemDropPercent", 0, 10000},
    {"NpcGradeInfo", "nHP", 1, 2147483647},
    {"MercenaryInfo", "nAirplaneInfoIdx", 1, 1e9},
    {"MercenaryInfo", "fAtkWeight fDefWeight fHPWeight", 0.001, 1e9},
    // Factors of everything a hero gains: 1 is none, 0 would take it all.
    {"MercenaryInfo", "fExpBonus fGhemeBonus fWorldBossAtkBonus fFieldBossAtkBonus", 1, 100},
    {"MercenaryInfo", "nSkillCnt", 0, 4},
    {"MercenarySkillLevelUpInfo", "nGhemPrice", 1, 2147483647},
    {"VDLMercenarySlotInfo", "nCashPrice nSaleCashPrice", 1, 1e9},
    {"GuardianLevelUpInfo", "nGhemPrice", 1, 2147483647},
    {"VDLSkillUpgradeInfo", "nNeedPoint", 1, 1e9},
    {"EquipSlotUpgradePriceInfo", "nUpgradeGhemPrice", 1, 2147483647},
    {"DungeonInfo", "nMaxTicketCnt nTicketChargeSec nLimitBattleStage nClearItemInfoIdx", 1, 1e9},
    {"BossDungeonInfo", "nTicketPerSchedule nTicketChargeSec", 1, 1e9},
    {"VDLQuestInfo", "nGoalCnt", 1, 2147483647},
    {"VDLDailyQuestInfo", "nGoalCnt nAchievePoint", 1, 1e9},
    {"VDLDailyQuestAchieveRewardInfo", "nIdx", 0, 4},
    {"SystemOpenRewardInfo", "nStage", 2, 1e9},
    {"SevenDayChallengeInfo", "nDay", 1, 7},
    {"PromotionInfo", "fWeightAttack fWeightDef fWeightHP", 0.001, 1e9},
    {"HotTimeRewardInfo", "nStartHour nEndHour", 0, 23},
    {"MissionSetupInfo", "nMakeCnt", 1, 999},
    {"MissionSetupInfo", "nTotalMakeCnt", 0, 999}, // -1 would never end the wave
    {"MissionSetupInfo", "nMissionStepIdx", 0, 9999},
};

// Columns that name a picture or a sound, whatever sheet they stand in.
constexpr std::string_view kAssetColumns =
    "szIconName szIconName0 szIconName1 szIconName2 szIconName3 szIconThumb szThumbNail szPortraitTexture "
    "szSkillIconName szPortaitImage szPortaitBGImage szSystemThumbImage szBgTexture szBgTextureBottom szBtnBgTexture "
    "szBackground szImgName szSFXName";

// Rows that rules ask for by number.
constexpr struct {
    // Row numbers with one space between them. All() dereferences the parsed number without a
    // test, so each part must be a whole number.
    std::string_view sheet, rows;
} kWanted[] = {
    {"AirplaneInfo", "41 42 43"}, // the three heroes
    {"ItemInfo", "14074 14075 17001 17002 17004 17005 17009 17010 17022 17024 17025 17026 17029 17031 17032 17033"},
    {"ItemQualityValueInfo", "0"}, // without it slots that were never promoted are worth nothing
    {"ItemSubOptInfo", "41 42 43"},
    {"ItemTypeWeightInfo", "11 12 13 14 15 16 17 18 19"},
    {"MissionInfo", "1"},
    {"MercenaryInfo", "100002 100104 100163"},
    {"MercenaryUpgradeInfo", "2"},
    {"VDLMercenarySlotInfo", "0 1 2"},
    {"VDLInventoryExtendInfo", "0 1"},
    {"EquipSlotMinUpgradeSubOptInfo", "0 1"},
    {"DungeonInfo", "1"},
    {"BossDungeonInfo", "2 3 4"},
    {"VIPRewardInfo", "0"},
    {"PVPMissionInfo", "0"}, // what a new save holds
    {"ReturnValueInfo", "996 997 999 1000"},
    {"DragonRaidRewardInfo", "1"},
};

// MissionInfo's row 1 must name it, and Stages() looks for the waves of maps and dungeons under
// this key only.
constexpr std::string_view kMission = "Mission-01-00-00-0001"; // the one that heroes play

// Keeps nothing between checks but the reference to the problems. What a rule has to remember,
// such as numbers already seen, lives in sets local to its method.
class Checker {
public:
    explicit Checker(Problems& problems) : m_problems(problems) {}

    void All() {
        // Sheets named After_ aren't checked themselves, but they still serve as targets:
        // nShopInfoIdx, for one, is looked up in After_ShopListInfoz.
        for (auto& sheet : InfozMgr::Instance().sheets())
            if (!IsDerived(sheet)) Columns(sheet);
        // A sheet without rows passes any range. Where a row has to exist, kWanted or Unbroken()
        // must ask for it.
        for (auto& rule : kRanges)
            for (auto& column : Split(rule.columns, ' ')) Range(Data(rule.sheet), column, rule.min, rule.max);
        // The subject rules skip a wanted row that isn't there, as it is reported here: Stages()
        // does so with the heroes 41 to 43 and Items() with its piles.
        for (auto& rule : kWanted)
            for (auto& row : Split(rule.rows, ' '))
                if (!Data(rule.sheet).Find(*ParseNumber<int32_t>(row)))
                    m_problems.Add(rule.sheet, "row " + row + " is missing");
        Constants();
        Items();
        Growth();
        Stages();
        Companions();
        Shop();
        Goals();
        Texts();
    }

private:
    // The class is dereferenced at once, so the name must be that of a known sheet. The names come
    // from the tables above and from literals, not from the data.
    static const SheetData& Data(std::string_view sheet) {
        return InfozMgr::Instance().SheetOf(InfozMgr::NumberOf(*InfozMgr::Class(sheet)));
    }
    static bool IsDerived(const SheetData& sheet) { return std::string_view(sheet.info.name).starts_with("After_"); }
    // Reads a cell of any numeric kind as a double. That is exact for Int32 and Float, while an
    // Int64 above 2^53 is rounded, so Growth() compares lMaxExp through the typed row instead. A
    // text cell gives 0.
    static double Number(const Record& row, const record::Member& m) {
        auto* value = record::At(row, m);
        switch (m.type->kind) {
        case record::Kind::Int32: return *static_cast<const int32_t*>(value);
        case record::Kind::Int64: return double(*static_cast<const int64_t*>(value));
        case record::Kind::Float: return *static_cast<const float*>(value);
        default: return 0;
        }
    }
    // The cast isn't checked: callers must know that the member holds a Text, from its kind or
    // from its name.
    static const Text& TextIn(const Record& row, const record::Member& m) {
        return *static_cast<const Text*>(record::At(row, m));
    }
    // An unknown column is a mistake in a rule and not in a row, so it throws and ends the check.
    static double Number(const SheetData& sheet, const Record& row, std::string_view column) {
        auto* member = sheet.info.Find(column);
        if (!member) throw record::Error(std::string(sheet.info.name) + " has no column " + std::string(column));
        return Number(row, *member);
    }

    // Builds the key the way sheets spell it, "nIdx41", so that typed rows and the rows of generic
    // passes give the same message.
    template <class T> void Add(const T& row, std::string_view column, std::string_view what) {
        Add(record::InfoOf<T>().name, "nIdx" + std::to_string(row.nIdx), column, what);
    }
    // "AirplaneInfo", "nIdx41" and "nModelScale" become "AirplaneInfo, row 41, nModelScale". A key
    // without the prefix is shown as it is.
    void Add(std::string_view sheet, std::string_view key, std::string_view column, std::string_view what) {
        if (key.starts_with("nIdx")) key.remove_prefix(4);
        m_problems.Add(std::string(sheet) + ", row " + std::string(key) + ", " + std::string(column), what);
    }
    // The arguments are evaluated even if ok is true. A message must therefore not dereference
    // what the condition has just tested for null.
    void Expect(bool ok, const auto& row, std::string_view column, std::string_view what) {
        if (!ok) Add(row, column, what);
    }

    // References and rewards, column by column.

    static std::optional<std::string_view> TargetOf(std::string_view sheet, std::string_view column) {
        // Compares whole names, so nNameIdx doesn't match nNameIdx_Axis. The answer has three
        // forms: a sheet's name, "" for a column that needs no lookup, and no value for a column
        // that neither table knows.
        auto has = [&](std::string_view columns) {
            for (auto& c : Split(columns, ' '))
                if (c == column) return true;
            return false;
        };
        // Must come before kReferences: nNameIdx of ChallengeInfo would otherwise be looked up in
        // StringInfo instead of ChallengeNameStringInfo.
        for (auto& e : kExceptions)
            if (e.sheet == sheet && has(e.columns)) return e.target;
        for (auto& r : kReferences)
            if (has(r.columns)) return r.target;
        // Not the same as "": References() reports such a column once a row uses it.
        return {};
    }

    // Sends a column to one check at most, and the order decides which. nRewardType0 goes to
    // Rewards(), which also reads nRewardInfoIdx0, so that one is kept out of References().
    // nRewardItemInfoIdx lacks the unbroken "RewardInfoIdx" and is an ordinary reference to
    // ItemInfo.
    void Columns(const SheetData& sheet) {
        if (sheet.items().empty()) return;
        // A sheet is recognised here by the address of its info, not by its name.
        for (auto& member : sheet.info.members) {
            std::string_view column = member.name;
            if (column.find("RewardType") != column.npos && &sheet.info != &record::InfoOf<MembershipDailyRewardInfo>())
                Rewards(sheet, member);
            else if (column.find("Idx") != column.npos && !IsOfReward(column))
                References(sheet, member);
            else if (std::ranges::count(Split(kAssetColumns, ' '), column)
                     && &sheet.info != &record::InfoOf<LanguageInfo>()) // whose szImgName is a word
                Assets(sheet, member);
        }
    }

    // Looks names up in lower case, so "Icon_A" needs the row "icon_a" in After_AssetBundleList.
    // The member must be a text column, which is why numeric columns must stay out of
    // kAssetColumns.
    void Assets(const SheetData& sheet, const record::Member& member) {
        auto& made = Data("After_AssetBundleList");
        if (made.items().empty()) return; // tables can be checked before anything is made
        for (auto& [key, row] : sheet.items()) {
            auto& name = TextIn(*row, member);
            // Both an empty cell and "-" stand for no asset.
            if (!name.empty() && name != "-" && !made.Find(ToLower(name)))
                Add(sheet.info.name, key, member.name, "nobody has made " + std::string(name));
        }
    }

    // Both spellings occur as column names. What the number means depends on the kind of reward
    // beside it, so it can't be looked up in one fixed sheet.
    static bool IsOfReward(std::string_view column) {
        return column.find("RewardInfoIdx") != column.npos || column.find("RewadInfoIdx") != column.npos;
    }

    // Reads a cell as a list of row numbers, one for a numeric column and several for a text such
    // as "3, 7", and looks each up in the sheet that the column names.
    void References(const SheetData& sheet, const record::Member& member) {
        auto target = TargetOf(sheet.info.name, member.name);
        // An unknown column goes on from here, because it only matters if some row holds a number
        // other than 0 or -1.
        if (target && target->empty()) return;
        for (auto& [key, row] : sheet.items()) {
            std::vector<int32_t> numbers;
            if (member.type->kind == record::Kind::Text) {
                auto& text = TextIn(*row, member);
                // A part that is no number becomes -2. Unlike 0 and -1 that doesn't mean none, so
                // it is looked up like a row and shows in the message instead of passing silently.
                if (!text.empty() && text != "-")
                    for (auto& part : Split(text, ','))
                        numbers.push_back(ParseNumber<int32_t>(Trim(part)).value_or(-2));
            } else {
                numbers.push_back(int32_t(Number(*row, member)));
            }
            for (auto n : numbers) {
                if (n == 0 || n == -1) continue; // none
                // Leaves the whole column after one message, as the cure is an entry in the tables
                // above and not a change to each row.
                if (!target)
                    return Add(sheet.info.name, key, member.name,
                               "check_tables.cpp doesn't know what this column names");
                if (!Data(*target).Find(n))
                    Add(sheet.info.name, key, member.name,
                        "there is no " + std::string(*target) + " " + std::to_string(n));
            }
        }
    }

    // A reward is a kind, a row and a count: "nRewardType0" with "nRewardInfoIdx0" and "nRewardCnt0".
    void Rewards(const SheetData& sheet, const record::Member& type) {
        // Finds the neighbour of a type column by swapping the 10 letters of "RewardType":
        // nBossRewardType0 gives nBossRewardInfoIdx0. Null if the sheet has no such column.
        // Columns() has made sure that the letters are there, otherwise replace() would throw.
        auto other = [&](std::string_view middle) -> const record::Member* {
            std::string name = type.name;
            name.replace(name.find("RewardType"), 10, middle);
            return sheet.info.Find(name);
        };
        // Falls back from the numbered column to the other spelling and then to a plain nInfoIdx,
        // with nCnt likewise for the count. If nothing is found the pointer stays null and that
        // part of the check is left out.
        auto* info = other("RewardInfoIdx");
        if (!info) info = other("RewadInfoIdx");
        if (!info) info = sheet.info.Find("nInfoIdx");
        auto* count = other("RewardCnt");
        if (!count) count = sheet.info.Find("nCnt");
        for (auto& [key, row] : sheet.items()) {
            auto kind = int32_t(Number(*row, type));
            // Tested before the row and the count, so that leftovers beside a reward of -1 don't
            // matter. A 0 is not none: it is reported as a kind that isn't paid.
            if (kind == -1) continue;
            // This runs for each type column, so a 0 in nBossRewardType0 takes all the reward
            // columns of that row out of the check.
            if (std::string_view(sheet.info.name) == "BattleStageInfo" && !Number(sheet, *row, "nBossRewardType0"))
                continue; // the fixed rewards
            if (kind != 10 && kind != 20 && kind != 21 && kind != 26)
                Add(sheet.info.name, key, type.name,
                    "only 10 (item), 20 (ghem), 21 (cash) and 26 (experience) are paid; -1 is none");
            // Only kind 10 names a row. For the others the number beside the kind isn't looked at.
            if (kind == 10 && info && !Data("ItemInfo").Find(int32_t(Number(*row, *info))))
                Add(sheet.info.name, key, info->name, "there is no such item");
            // Applies to each kind that isn't skipped above, also to one just reported as unpaid,
            // so a row can give more than one message.
            if (count && Number(*row, *count) < 1) Add(sheet.info.name, key, count->name, "the reward needs a count");
        }
    }

    // With the limits 0 and 4 a 5 gives "5 must be from 0 to 4". With 1 and 2147483647 a 0 gives
    // "0 must be 1 or more", as such a maximum would only clutter the message.
    void Range(const SheetData& sheet, std::string_view column, double min, double max) {
        for (auto& [key, row] : sheet.items()) {
            auto x = Number(sheet, *row, column);
            if (x < min || x > max)
                Add(sheet.info.name, key, column,
                    Format("{0:0.###} must be {1}", x,
                           max < 1e9 ? Format("from {0:0.###} to {1:0.###}", min, max)
                                     : Format("{0:0.###} or more", min)));
        }
    }

    // Rows must be numbered without a gap: the first that is missing ends what a player can reach.
    template <class T> int32_t Unbroken(int32_t from) {
        // Returns the last number of the unbroken run, or from - 1 if even the first row is
        // missing, so a loop up to the result finds each row. Rows 1, 2 and 4 stop n at 3, row 4
        // proves the gap, "row 3 is missing" is reported and 2 returned. Rows 1 to 3 return 3 and
        // report nothing.
        auto n = from;
        while (Sheet<T>().Find(n)) ++n;
        for (auto* row : Sheet<T>())
            if (row->nIdx > n) {
                // One message is enough, however many rows lie beyond the gap. An empty sheet has
                // none beyond it and gives no message, so a caller that needs rows must test the
                // result.
                m_problems.Add(record::InfoOf<T>().name, "row " + std::to_string(n) + " is missing");
                break;
            }
        return n - 1;
    }

    // The rules, by subject.

    void Constants() {
        // Works from both sides: each row of GlobalInfo must name a constant the game has, and
        // then the constants themselves, as they stand in GlobalValue, must keep limits that often
        // tie several of them together.
        std::set<std::string_view> names;
        for (auto& c : GlobalValue::All()) names.insert(c.name);
        for (auto* row : Sheet<GlobalInfo>()) {
            auto& name = row->szVariableName;
            Expect(names.contains(name), *row, "szVariableName", "the game has no constant " + name);
            // The prefix of the name tells the type: what starts with sz may hold any text, the
            // rest must parse as a number.
            Expect(name.starts_with("sz") || ParseNumber<double>(row->szValue), *row, "szValue",
                   name + " needs a number");
        }
        using G = GlobalValue;
        // Unlike Expect() this names no row, as a rule here can concern several constants.
        auto expect = [&](bool ok, std::string_view what) {
            if (!ok) m_problems.Add("GlobalInfo", what);
        };
        expect(G::nMinNickNameLen >= 1 && G::nMinNickNameLen <= G::nMaxNickNameLen,
               "nMinNickNameLen must be 1 or more and not above nMaxNickNameLen");
        expect(G::nInventoryDefaultCnt >= 30,
               "nInventoryDefaultCnt must be 30 or more: the first things a hero owns take a slot each");
        expect(G::nMercenarySlotFreeSec > 0, "nMercenarySlotFreeSec must be above 0");
        expect(G::nForgingFreeRefreshCnt == 3, "nForgingFreeRefreshCnt must be 3, the rules count on it");
        expect(G::nForgingFreeRefreshChargeTermSec >= 1, "nForgingFreeRefreshChargeTermSec must be 1 or more");
        expect(G::nPVPTicketFreeChargeTermSec >= 1, "nPVPTicketFreeChargeTermSec must be 1 or more");
        // Stages() asks each map for the waves 1 to 6, so this upper limit and that loop must
        // agree.
        expect(G::nFieldWaveCnt >= 1 && G::nFieldWaveCnt <= 6, "nFieldWaveCnt must be from 1 to 6");
        expect(G::nCriticalBaseMin <= G::nCriticalBaseMax, "nCriticalBaseMin must not be above nCriticalBaseMax");
        expect(G::fVDLAttackDivideValue > 0, "fVDLAttackDivideValue must be above 0");
        // The smallest of the nine stands for all of them, so the message can't tell which one is
        // wrong.
        expect(std::min({G::fWarriorHpWeight, G::fWarriorDefWeight, G::fWarriorAtkWeight, G::fPaladinHpWeight,
                         G::fPaladinDefWeight, G::fPaladinAtkWeight, G::fWizardHpWeight, G::fWizardDefWeight,
                         G::fWizardAtkWeight})
                   > 0,
               "the weights of the three classes must be above 0");
        expect(std::min({G::nDungeon1NpcPowerStageTerm, G::nDungeon2NpcPowerStageTerm, G::nDungeon3NpcPowerStageTerm})
                   >= 1,
               "nDungeon1NpcPowerStageTerm to 3 must be 1 or more");
        for (auto n : {G::nIntroPlaneInfoIdx, G::nDefaultPlaneInfoIdxAlli, G::nDefaultPlaneInfoIdxAxis})
            expect(Sheet<AirplaneInfo>().Find(n),
                   "there is no AirplaneInfo " + std::to_string(n) + " for the default planes");
    }

    // 0 is for a type without a row in ItemTypeWeightInfo. It lies outside 11 to 19, so such an
    // item never counts as something to wear.
    static int32_t KindOf(const ItemInfo& item) { // 11 to 19 are worn
        auto* weight = InfozMgr::Instance().TryGetInfoItemTypeWeight(item.szItemType);
        return weight ? weight->nIdx : 0;
    }
    // -1 fits each class.
    static bool Fits(const ItemInfo& item, int32_t nClass) {
        return item.nItemEquipType == -1 || item.nItemEquipType == nClass;
    }

    // Two kinds of rules: what each class needs in order to be dressed, and what the draw of
    // grades and options needs in order to work out.
    void Items() {
        for (int32_t nClass = 0; nClass < 3; ++nClass) {
            std::set<int32_t> kinds;
            for (auto* item : Sheet<ItemInfo>())
                if (Fits(*item, nClass)) kinds.insert(KindOf(*item));
            for (int32_t kind = 11; kind <= 19; ++kind)
                if (!kinds.contains(kind))
                    m_problems.Add("ItemInfo", Format("class {0} has nothing of kind {1} to wear", nClass, kind));
            // Indexed by nClass, so the order must stay 0 warrior, 1 paladin, 2 wizard. Pointers
            // are kept because the settings are read when the check runs, not when this array is
            // made.
            static constexpr std::string_view* kDefault[] = {&GlobalValue::szDefaultItem_Warrior,
                                                             &GlobalValue::szDefaultItem_Paladin,
                                                             &GlobalValue::szDefaultItem_Wizard};
            std::set<int32_t> options;
            for (auto& part : Split(*kDefault[nClass], ',')) {
                // A part that is no number becomes -1 and ends up in the same message as an item
                // that doesn't exist or belongs to another class.
                auto* item = Sheet<ItemInfo>().Find(ParseNumber<int32_t>(Trim(part)).value_or(-1));
                if (!item || !Fits(*item, nClass)) {
                    m_problems.Add("GlobalInfo", Format("class {0} can't start with \"{1}\"", nClass, part));
                    continue;
                }
                // Collects the main options of the starting gear. 41 and 42 must both be among
                // them, whichever items bring them.
                if (auto* weight = Sheet<ItemTypeWeightInfo>().Find(KindOf(*item))) options.insert(weight->nMainOptIdx);
            }
            if (!options.contains(41) || !options.contains(42))
                m_problems.Add("GlobalInfo",
                               Format("class {0} must start with a weapon and something that gives life", nClass));
        }
        // These are rows that kWanted asks for too, so one that is missing is passed over here
        // without a second message.
        for (auto n :
             {14074, 14075, 17001, 17002, 17004, 17005, 17009, 17010, 17022, 17024, 17025, 17026, 17029, 17032, 17033})
            if (auto* item = Sheet<ItemInfo>().Find(n))
                Expect(item->bIsCntCombine, *item, "bIsCntCombine", "must be 1: the rules keep one pile of it");
        for (auto n : {17029, 17032})
            if (auto* item = Sheet<ItemInfo>().Find(n))
                Expect(item->nEffectPeriodMinute >= 1, *item, "nEffectPeriodMinute", "must be 1 or more");

        // The chances are counted in ten-thousandths, so grades of 7000, 2500 and 500 add up to
        // the 10000 asked for. options becomes the largest number of options that a grade gives.
        int32_t percent = 0, options = 0;
        for (auto* grade : Sheet<ItemGradeInfo>()) {
            percent += grade->nRandPercent;
            options = std::max(options, grade->nOptCnt);
        }
        if (percent != 10000)
            m_problems.Add("ItemGradeInfo", Format("nRandPercent adds up to {0}, not to 10000", percent));
        // Counts, for each kind of gear, the option rows in use whose nTargetType has the bit of
        // that kind. The += also makes an entry when it adds 0, so a kind without a single row is
        // reported too. With a grade of 4 options, a kind with 3 rows fails.
        std::map<std::string_view, int32_t> usable; // by kind of gear
        for (auto* option : Sheet<ItemSubOptInfo>()) {
            Expect(option->fMinValue <= option->fMaxValue, *option, "fMinValue", "is above fMaxValue");
            for (auto& kind : VDL_ITEM_TYPE::posz)
                usable[kind.code] += option->nIsUse == 1 && (option->nTargetType & Int(kind.bit));
        }
        for (auto& [kind, count] : usable)
            if (count < options)
                m_problems.Add("ItemSubOptInfo",
                               Format("{0} can draw {1} rows, and a grade has {2} options", kind, count, options));
        // The defence boost is a factor of the damage.
        if (auto* defence = Sheet<ItemSubOptInfo>().Find(int32_t(IDX_ITEMSUBOPT::DEFENCE_BUFF)))
            for (auto* level : Sheet<ItemSubOptUpgradeInfo>())
                if (level->nItemAttributeUpgradeIdx == defence->nItemAttributeUpgradeInfoIdx)
                    Expect(level->fApplyValue0 <= 1, *level, "fApplyValue0",
                           "more than 1 would raise the damage taken");
    }

    // The curves of growth must have no gaps and must rise. Loops run up to what Unbroken()
    // returns, which is why their rows are used without a test for null.
    void Growth() {
        auto levels = Unbroken<LevelInfo>(1);
        int64_t total = 0;
        for (int32_t n = 1; n <= levels; ++n) {
            auto* level = Sheet<LevelInfo>().Find(n);
            // lMaxExp is a running sum: steps of 10, 20 and 30 need 10, 30 and 60.
            total += level->nDegreeExp;
            Expect(level->nLevelNum == n, *level, "nLevelNum", "must be the row's number");
            if (level->lMaxExp != total) {
                Add(*level, "lMaxExp", Format("must be {0}, the sum of nDegreeExp so far", total));
                // Goes on from the value in the table. If row 2 says 35 instead of 30 and row 3
                // builds on it with 65, only row 2 is reported.
                total = level->lMaxExp;
            }
        }
        // Gear, skills, guardian and companions take their worth from one curve, also that of the level to come.
        if (auto worth = Unbroken<ItemQualityValueInfo>(0); worth <= levels)
            m_problems.Add("ItemQualityValueInfo", Format("ends at {0}, but must go up to {1}", worth, levels + 1));
        // Called for their messages alone. The argument is the first row of the sheet's run: rows
        // below it aren't asked for.
        Unbroken<EquipSlotUpgradePriceInfo>(1);
        Unbroken<GuardianLevelUpInfo>(1);
        Unbroken<VDLSkillUpgradeInfo>(1);
        Unbroken<MercenaryUpgradeInfo>(2);
        Unbroken<MercenarySkillLevelUpInfo>(1);

        int32_t slots = 0;
        for (int32_t n = 0, last = Unbroken<VDLInventoryExtendInfo>(0); n <= last; ++n) {
            auto* row = Sheet<VDLInventoryExtendInfo>().Find(n);
            // Row 0 must hold 0 and each later row more than the one before: 0, 5, 10 passes,
            // while 0, 5, 5 is reported at row 2.
            Expect(n ? row->nPlusCnt > slots : !row->nPlusCnt, *row, "nPlusCnt",
                   "is everything bought so far: 0, then rising");
            slots = row->nPlusCnt;
        }
        // The -1 is never compared, since row 0 takes the other branch and must be exactly 0.
        int32_t points = -1;
        for (int32_t n = 0, last = Unbroken<VIPRewardInfo>(0); n <= last; ++n) {
            auto* row = Sheet<VIPRewardInfo>().Find(n);
            Expect(n ? row->nNeedPoint > points : !row->nNeedPoint, *row, "nNeedPoint", "starts at 0 and rises");
            points = row->nNeedPoint;
        }
        // insert() tells whether the stage is new, so the later of two equal rows is the one
        // reported.
        std::set<int32_t> stages;
        for (auto* row : Sheet<SystemOpenRewardInfo>())
            Expect(stages.insert(row->nStage).second, *row, "nStage", "another feature opens at this stage");
    }

    // Ties together the sheets that a fight needs. Stages and dungeons each lead to a map and to
    // waves by fixed sums of their numbers, so a new map or dungeon needs rows at exactly these
    // places.
    void Stages() {
        for (auto n : {41, 42, 43})
            if (auto* hero = Sheet<AirplaneInfo>().Find(n))
                Expect(hero->nClass != 0, *hero, "nClass", "a hero of class 0 loses all gear");
        // The two sheets share their numbers: fighter 41 needs row 41 in AnimInfo.
        for (auto* fighter : Sheet<AirplaneInfo>())
            Expect(Sheet<AnimInfo>().Find(fighter->nIdx), *fighter, "nIdx", "never strikes without a row in AnimInfo");
        // An empty sheet gives 0 here and is caught by this test, as Unbroken() itself would stay
        // silent.
        if (Unbroken<BattleStageInfo>(1) < 2) m_problems.Add("BattleStageInfo", "two stages are the least");
        if (auto* mission = Sheet<MissionInfo>().Find(1))
            Expect(mission->szClassifiedMissionIdx == kMission, *mission, "szClassifiedMissionIdx",
                   "must be " + std::string(kMission));

        // Can be null if the mission has no steps at all. Each call of wave() then reports its
        // wave as missing.
        auto waves = Sheet<After_MissionSetupInfoz>().Find(kMission);
        // Asks for a wave of kMission and, unless word is empty, for at least one step in it that
        // has the word in szSubKeyOption.
        auto wave = [&](int32_t n, std::string_view word) {
            auto* steps = waves ? waves->_data.find("nWaveIdx" + std::to_string(n)) : nullptr;
            if (!steps || steps == waves->_data.end())
                return m_problems.Add("MissionSetupInfo", Format("wave {0} is missing", n));
            bool found = word.empty();
            for (auto& [key, step] : steps->value) found |= HasWord(step->szSubKeyOption, word);
            if (!found) m_problems.Add("MissionSetupInfo", Format("wave {0} needs a row with {1}", n, word));
        };
        auto map = [&](int32_t n) {
            auto* row = Sheet<BattleMapInfo>().Find(n);
            if (!row || row->szMapName.empty() || row->szPositionName.empty())
                m_problems.Add("BattleMapInfo", Format("row {0} needs szMapName and szPositionName", n));
        };
        // A set, so that a map shared by many stages is checked once. Map 3 needs row 3 in
        // BattleMapInfo, wave 3000 with FBT, waves 3001 to 3006 with any step, and wave 3099 with
        // FB.
        std::set<int32_t> maps;
        for (auto* stage : Sheet<BattleStageInfo>()) maps.insert(stage->nMapStageIdx);
        for (auto m : maps) {
            map(m);
            wave(m * 1000, "FBT");
            for (int32_t step = 1; step <= 6; ++step) wave(m * 1000 + step, ""); // half of the stages run backwards
            wave(m * 1000 + 99, "FB");
        }
        // Dungeon 1 needs map 101, wave 101000 with DGT and wave 101001 with any step.
        for (auto* dungeon : Sheet<DungeonInfo>()) {
            map(100 + dungeon->nIdx);
            wave(100000 + 1000 * dungeon->nIdx, "DGT");
            wave(100001 + 1000 * dungeon->nIdx, "");
            // Compares only how many parts the two lists have, as they belong together by
            // position.
            Expect(Split(dungeon->szRewardItemInfoIdxz, ',').size() == Split(dungeon->szRewardPercent, ',').size(),
                   *dungeon, "szRewardPercent", "must have a part for each item");
        }
        // Boss dungeon 2 needs map 202 and wave 202000 with BDB.
        for (auto* dungeon : Sheet<BossDungeonInfo>()) {
            map(200 + dungeon->nIdx);
            wave(200000 + 1000 * dungeon->nIdx, "BDB");
            for (auto& period : Split(dungeon->szSchedule, ',')) {
                auto ends = Split(period, '~');
                // The size is tested first, so ends[1] is only read if it exists.
                // "0~1200,1800~2359" passes as two periods.
                Expect(ends.size() == 2 && ParseNumber<int32_t>(Trim(ends[0])) && ParseNumber<int32_t>(Trim(ends[1])),
                       *dungeon, "szSchedule", "must be like 0~2359");
            }
        }
        map(301);

        // A step is identified by mission, wave and step number together, so the same step number
        // may return in another wave.
        std::set<std::tuple<std::string, int32_t, int32_t>> steps;
        std::set<std::string> timers;
        for (auto* row : Sheet<MissionSetupInfo>()) {
            bool first = steps.emplace(row->szClassifiedMissionIdx, row->nWaveIdx, row->nMissionStepIdx).second;
            Expect(first, *row, "nMissionStepIdx", "another row of the wave has this step");
            // The && keeps empty names out of the set, so two clocks without a name are both
            // reported for that and not as doubles.
            if (row->nObjectType == 1)
                Expect(!row->szClassifiedObjectIdx.empty() && timers.insert(row->szClassifiedObjectIdx).second, *row,
                       "szClassifiedObjectIdx", "a clock needs a name of its own");
            if (row->nObjectType != 10) continue;
            Expect(row->nTotalMakeCnt >= 1, *row, "nTotalMakeCnt", "must be 1 or more");
            // The waves of stages stay below 10000: kRanges allows maps 1 to 9, and 9 * 1000 + 99
            // is 9099. Dungeons start above 100000 and don't need the key.
            Expect(row->nWaveIdx >= 10000 || row->nIsNextWaveKey > 0, *row, "nIsNextWaveKey",
                   "the stage would stop here");
            // kReferences leaves nObjectIdx alone, because only rows of nObjectType 10 are held to
            // name a fighter with it.
            Expect(Sheet<AirplaneInfo>().Find(row->nObjectIdx), *row, "nObjectIdx", "there is no such AirplaneInfo");
            if (HasWord(row->szSubKeyOption, "BDB"))
                Expect(row->nMaxHP > 0, *row, "nMaxHP", "this boss brings its own life");
        }
    }
    // Compares whole parts, so "FBT" doesn't count as "FB". Parts aren't trimmed: a space after
    // the comma would keep a word from being found.
    static bool HasWord(const Text& words, std::string_view word) {
        for (auto& w : Split(words, ','))
            if (w == word) return true;
        return false;
    }

    // Companions' bonuses and the skills of the classes. A part of szDungeonRewardBonus that is no
    // number counts as 0 and so fails.
    void Companions() {
        for (auto* m : Sheet<MercenaryInfo>())
            for (auto& part : Split(m->szDungeonRewardBonus, ','))
                Expect(ParseNumber<float>(Trim(part)).value_or(0) >= 1, *m, "szDungeonRewardBonus",
                       "must hold factors of 1 or more, one for each dungeon");
        std::set<int32_t> classes;
        for (auto* skill : Sheet<SkillInfo>()) {
            // A skill out of use may be incomplete, and it doesn't count as a skill its class
            // gets.
            if (!skill->bIsUse) continue;
            if (skill->nOpenAtBattleStage >= 1) classes.insert(skill->nClass);
            // The upgrades are grouped by number. Both the group and its level 1 must exist, and
            // the null test must come first.
            auto* group = Sheet<After_SkillUpgradez>().Find(skill->nSkillUpgradeInfoIdx);
            Expect(group && group->_data.contains(1), *skill, "nSkillUpgradeInfoIdx",
                   "without a first level the skill does nothing");
            auto* weight = Sheet<SkillWeightInfo>().Find(skill->nSkillWeightIdx);
            Expect(weight && weight->fAtkWeight > 0, *skill, "nSkillWeightIdx",
                   "without a weight the skill does nothing");
        }
        // A class is only in the set if a skill in use opens at stage 1 or later, so skills with a
        // lower number there don't help it.
        for (auto n : {0, 1, 2, 10})
            if (!classes.contains(n)) m_problems.Add("SkillInfo", Format("class {0} never gets a skill", n));
    }

    void Shop() {
        // Says in which sheet nItemInfoIdx is looked up for each nItemType, since one column
        // serves several sheets here. A type that isn't listed passes without a lookup.
        static constexpr struct {
            int32_t nItemType;
            std::string_view target;
        } kGoods[] = {{0, "ItemInfo"}, {1, "AirplaneInfo"}, {21, "MercenaryInfo"}, {32, "SkillInfo"}};
        for (auto* row : Sheet<ShopListInfo>()) {
            if (!row->bUse) continue;
            // The heading is a row of the same sheet and is looked up whether or not it is in use
            // itself.
            auto* head = Sheet<ShopListInfo>().Find(row->nShopInfoIdx);
            Expect(head, *row, "nShopInfoIdx", "the list has no heading row of this number");
            // A NORMAL list has a price in each row, in other lists the heading has it for all. A
            // missing heading was reported just above, hence the test for null. A wrong price in a
            // heading is reported once for each row that relies on it.
            auto* priced = row->nListType == int32_t(SHOPLIST_TYPE::NORMAL) ? row : head;
            if (priced)
                Expect(priced->nPrice >= 1, *priced, "nPrice", "must be 1 or more, even for what a store sells");
            Expect(row->nIAPIdx == -1 || row->nIAPIdx > 0, *row, "nIAPIdx", "must be -1 for what no store sells");
            Expect(row->nCnt >= 1, *row, "nCnt", "must be 1 or more");
            for (auto& goods : kGoods)
                if (goods.nItemType == row->nItemType)
                    Expect(Data(goods.target).Find(row->nItemInfoIdx), *row, "nItemInfoIdx",
                           "there is no such " + std::string(goods.target));
        }
    }

    void Goals() {
        Unbroken<VDLQuestInfo>(1);
        // bIsUseTotalValue picks the set. Type 14 is only allowed without it and type 1 only with
        // it, while type 6 works both ways. A new type must be added here as soon as the game
        // keeps count of it.
        static const std::set<int32_t> counted{6, 8, 14, 15, 16, 18, 26}, totals{1, 2, 4, 5, 6, 8, 13, 15, 16};
        for (auto* quest : Sheet<VDLQuestInfo>()) {
            Expect((quest->bIsUseTotalValue ? totals : counted).contains(quest->nQuestType), *quest, "nQuestType",
                   quest->bIsUseTotalValue ? "nobody keeps a total of this" : "nobody counts this");
            Expect(quest->nRewardType1 != -1 && quest->nRewardType2 == -1, *quest, "nRewardType1",
                   "the first reward is paid, the second never");
        }
        // The text is found by a sum as well: goal type 5 needs row 2760005 in StringInfo.
        for (auto* goal : Sheet<PromotionMissionInfo>())
            Expect(totals.contains(goal->nGoalType) && Infoz<StringInfo>(2760000 + goal->nGoalType), *goal, "nGoalType",
                   "nobody keeps a total of this, or no text from 2760001 on asks for it");
        std::set<std::pair<int32_t, int32_t>> days;
        for (auto* row : Sheet<SevenDayChallengeInfo>())
            Expect(days.emplace(row->nDay, row->nOrderInDay).second, *row, "nOrderInDay",
                   "another row of the day has this place");
        // An empty sheet is accepted. Once there is any row, each of the seven days needs its row
        // with 99.
        for (int32_t day = 1; day <= 7 && !days.empty(); ++day)
            if (!days.contains({day, 99}))
                m_problems.Add("SevenDayChallengeInfo",
                               Format("day {0} has no gift for the whole day (nOrderInDay 99)", day));
        std::set<int32_t> hours;
        for (auto* row : Sheet<HotTimeRewardInfo>()) {
            // Both ends count: 10 to 12 takes the hours 10, 11 and 12, so another row that starts
            // at 12 clashes. A span over midnight fails the first test and takes no hours. It has
            // to be written as two rows, such as 22 to 23 and 0 to 1.
            Expect(row->nStartHour <= row->nEndHour, *row, "nEndHour", "is before nStartHour");
            for (auto h = row->nStartHour; h <= row->nEndHour; ++h)
                Expect(hours.insert(h).second, *row, "nStartHour", Format("another row has the hour {0}", h));
        }
    }

    // Languages may share a file as long as only the first of them has texts in StringInfo.
    void Texts() {
        if (Sheet<NickNameStringInfo>().empty() || Sheet<LastNameStringInfo>().empty())
            m_problems.Add("NickNameStringInfo", "random names need a row here and in LastNameStringInfo");
        if (Sheet<LanguageInfo>().empty()) m_problems.Add("LanguageInfo", "there must be a language");
        std::map<std::string, const LanguageInfo*> files; // the first language with a file is what the file holds
        for (auto* language : Sheet<LanguageInfo>()) {
            auto lang = EnumName(LANG(language->nLangEnumIdx));
            Expect(!lang.empty(), *language, "nLangEnumIdx", "is no language");
            Expect(!language->szLangFileName.empty(), *language, "szLangFileName", "must have a name");
            // emplace() keeps an entry that is already there, so first is either this language or
            // the earlier one with the same file. Names that differ only in case count as one
            // file.
            auto* first = files.emplace(ToLower(language->szLangFileName), language).first->second;
            // The owner of the file needs no further test, and a language without a name has no
            // column to look in.
            if (first == language || lang.empty()) continue;
            // The column is used without a test for null, so StringInfo must have an szString_
            // column for each language that shares a file.
            auto* column = record::InfoOf<StringInfo>().Find("szString_" + std::string(lang));
            bool own = false;
            for (auto* text : Sheet<StringInfo>()) own |= !TextIn(*text, *column).empty();
            Expect(!own, *language, "szLangFileName", "this language has texts, so it needs a file of its own");
        }
    }

    // Belongs to the caller and must outlive the checker, which CheckTables() makes for a single
    // call.
    Problems& m_problems;
};

}

void CheckTables(Problems& problems) { Checker(problems).All(); }
