// A tap brings just what the window said it would. Each figure of gain has its row in the table below; a window that tells a
// new one gets a new row.
#include "fighter.h"
#include "formulas/item_calc_vdl.h"
#include "records/equipment.h"
#include "state/daily_quest.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/progress.h"

namespace {

// The figures and preparations below are plain functions, because the table stores them as
// function pointers. They reach the hero through this instead of through a fixture.
UserData& Me() { return *K7DAziMgr::pUserData(); }

// -- What can rise

double Power() { return double(Me().GetVDLTotalPower()); }
double PowerInPack() {
    double fAll = 0;
    for (auto& item : K7DAziMgr::GetMyItemDataList(true, false, false)) fAll += item.GetVDLPower();
    return fAll;
}
double Lamp() { return Me().pcinfo->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->nUpgrade; }
double CriticalHits() { return Me().GetEquipSlotMinUpgradeSubOption().nCriticalValue; }
double LessDamage() { return Me().GetEquipSlotMinUpgradeSubOption().nAntiDemageValue; }
double Blessing() { return Me().GetPVPAttackBuffValue(); }
// The ability is a template argument, so each one yields a function without parameters that fits
// into Gain::figure.
template <auto nAbility> double Companion() {
    return MercenaryData(Me().pcinfo->equippedMercenary1()).GetNowAbility().*nAbility;
}
// These are indexes into f in RankFactor, where each names the place that its weight is written
// to.
enum { ATTACK, DEFENCE, LIFE };
template <int nWhich> double RankFactor() {
    float f[3];
    _MissionLib::ItemCalc_VDL::TryGetPormotionWeight(Me().nPromotion(), f[ATTACK], f[DEFENCE], f[LIFE]);
    return f[nWhich];
}
double Glimmer() { return double(Me().nGhem()); }
double Experience() { return double(Me().pcinfo->nExp); }
double Stars() { return VDLDailyQuestDataMgr::Instance().nNowAchievePoint(); }
// The end is kept in seconds, so an end that moves 1800 seconds further is a gain of 30 minutes.
double WickMinutes() { return double(Me().pcinfo->nSpecialSkillAutoEndEpoch) / 60; }
double Room() { return Me().nInventoryTotalCnt(); }
double Filings() { return Me().GetItemCnt(Int(ITEMIDX::FORGING)); }
double Things() { // of all kinds, in the pack
    double fAll = 0;
    for (auto& [nDBIdx, pItem] : Me().itemdic) fAll += pItem->nCnt;
    return fAll;
}
// The sign is turned so that use counts as a rise: from 500 things to 480 is from -500 to -480, a
// gain of 20.
double ThingsUsed() { return -Things(); }
// A reward may come as things or as cash. The sum rises by the told number in either case.
double ThingsAndAmber() { return Things() + double(Me().nCash()); }

// -- What must have happened before

void Nothing() {}
void FindWeapon(int32_t nBetter) { // than the one in his hand
    const ItemData worn(Me().pcinfo->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->equippedItem);
    // Number and grade stay those of the worn weapon, so only the quality tells the two apart. It
    // stops at 1: a worn quality of 5 gives 14 for FindBetter, and 1 instead of -4 for FindWorse.
    Me().AddItem(worn.nInfoIdx(), std::max(worn.nQuality() + nBetter, 1), worn.nGrade(), 1);
    Me().Report();
}
void FindBetter() { FindWeapon(9); }
void FindWorse() { FindWeapon(-9); }
void UseUpOil() { Me().UseItemCntByInfoIdx(Int(ITEMIDX::SLOT_UPGRADE), Me().GetItemCnt(Int(ITEMIDX::SLOT_UPGRADE))); }
// The points are set to their maximum by hand, so the rewards for activity do not depend on how
// many quests the kills complete.
void DoQuests() {
    auto& day = VDLDailyQuestDataMgr::Instance();
    day.OnDone(VDL_QUEST_TYPE::NPCKILL, 1000);
    day.Today().nAchievePoint = day.nMaxAchievePoint();
}

// -- The table

enum class Tells { JUST_THAT, PERCENT, NO_GAIN };

// A label names a text in the window, and figure reads the matching value from the hero's data.
// With two labels, parted by a space, their texts are joined into one "before after".
struct Gain {
    std::string szLabels; // one, or those of now and of then
    double (*figure)();
    Tells tells = Tells::JUST_THAT;
};
// Prepare runs before each row, so a row does not build on the gains of another. Both szButtons
// and Gain::szLabels are split at spaces, so no single path may contain one.
struct Row {
    std::string szWindow;
    VDL_UINOTI_POS nFeature; // nobody sees the window before he has reached that
    std::string szButtons;   // one, and those that ask again
    std::vector<Gain> gains;
    // Runs once the window is loaded but before it is opened, so the window shows what this has
    // changed.
    void (*before)() = Nothing;
    // Tapped before the labels are read. Where it names the button that raises something, the row
    // therefore tests the second tap and not the first.
    std::string szWay = {}; // a button that leads to where it is told
};

using enum VDL_UINOTI_POS;
using Ability = MercenaryData::Ability;
constexpr VDL_UINOTI_POS ALWAYS{}; // open from the start

// clang-format off
const Row kRows[] = {
    {"UI_InGame_Item_Gain", ALWAYS, "pref_FrameWork_Button_TypeC",
        {{"lbl_ItemGain_Stat_My_Plus", Power}}, FindBetter},
    {"UI_Inventory_Popup", ALWAYS, "pref_ItemUse",
        {{"lbl_Item_Power_Value", Power}}, FindBetter, "pref_FrameWork_MyItemSlot09"}, // behind the nine that he wears
    {"UI_Inventory_Popup", ALWAYS, "pref_ItemSell",
        {{"pref_ItemSell/lbl_Price", Filings}}, FindWorse},
    {"UI_FrameWork_Item_Buy_Popup", ALWAYS, "pref_FrameWork_Button_TypeC_Confirm",
        {{"lbl_Inventory_Value_Now lbl_Inventory_Value_Next", Room}}},
    {"UI_Forging_Popup", FORGING, "pref_Forging_ListItem01/pref_FrameWork_Button_TypeD",
        {{"pref_Forging_ListItem01/lbl_Item_Battle_Power_Value", PowerInPack}}},
    {"UI_WeaponLab_Popup", UPGRADE, "pref_Execution",
        {{"lbl_UpgradeLevel_Value", Lamp},
         {"lbl_ItemOption_Value_Basic", Power},
         {"lbl_ItemOption_BattlePower_Value", Power}}},
    {"UI_WeaponLab_Popup", UPGRADE, "pref_Execution_All",
        {{"lbl_Upgrade_Effect_Critical_Value", CriticalHits},
         {"lbl_Upgrade_Effect_Immune_Value", LessDamage}}},
    {"UI_WeaponLab_Popup", UPGRADE, "pref_Execution", // then it needs new glass
        {{"lbl_ItemOption_BattlePower_Value", Power, Tells::NO_GAIN},
         {"pref_Material_Need/lbl_Material_Consume_Value", ThingsUsed}}, Nothing, "pref_Execution"},
    {"UI_WeaponLab_Popup", UPGRADE, "UI_Sales_Popup/pref_FrameWork_Button_TypeD_Confirm",
        {{"lbl_Sales_ItemInfo_Count", Things}}, UseUpOil, "pref_Execution"},
    {"UI_InGame_SkillLab_Popup", ALWAYS, "btn_SkillLab_Upgrade",
        {{"lbl_SkillLab_Info_Skill_Value_Before01 lbl_SkillLab_Info_Skill_Value_After01", Power}}},
    {"UI_SpecialSkill_Upgrade_Popup", GUARDIAN, "pref_FrameWork_Button_TypeD_Upgrade",
        {{"lbl_SpecialSkill_Damage", Power}}},
    {"UI_Special_Skill_QuickUse_Popup", GUARDIAN, "UI_Special_Skill_QuickUse_Popup/pref_FrameWork_Button_TypeD",
        {{"lbl_Special_Skill_QuickUse_Gain", WickMinutes}}},
    {"UI_Mercenary_Popup", MERCENARY, "pref_Mecenary_LevelUP",
        {{"lbl_Mercenary_HP_Value", Companion<&Ability::nHP>},
         {"lbl_Mercenary_ATK_Value", Companion<&Ability::nAtk>},
         {"lbl_Mercenary_DEF_Value", Companion<&Ability::nDef>}}},
    {"UI_Character_Promotion_Popup", PROMOTION, "pref_FrameWork_Button_TypeD_Promotion",
        {{"lbl_Promotion_BattlePower_Value", RankFactor<ATTACK>, Tells::PERCENT},
         {"lbl_Promotion_BattlePower_Value", RankFactor<DEFENCE>, Tells::PERCENT}}},
    {"UI_InGame_QuickClear_Popup", ALWAYS, "pref_FrameWork_Button_TypeD",
        {{"lbl_QuickClear_Ghem_Value", Glimmer},
         {"lbl_QuickClear_EXP_Value", Experience},
         {"lbl_QuickClear_Item_Get_Value", Things}}},
    {"UI_DailyQuest_Popup", ALWAYS, "pref_DailyQuest_ListItem00/pref_FrameWork_Button_TypeD_Receipt",
        {{"pref_DailyQuest_ListItem00/lbl_Upgrade", ThingsAndAmber},
         {"pref_DailyQuest_ListItem00/lbl_Activity", Stars}}, DoQuests},
    {"UI_DailyQuest_Popup", ALWAYS, "btn_Activity_Reward_00",
        {{"btn_Activity_Reward_00/lbl_Upgrade", ThingsAndAmber}}, DoQuests},
    {"UI_DailyQuest_Popup", ALWAYS, "btn_Activity_Reward_04",
        {{"btn_Activity_Reward_04/lbl_Upgrade", ThingsAndAmber}}, DoQuests},
    {"UI_System_Notice_Popup", ALWAYS, "UI_System_Notice_Popup/pref_FrameWork_Button_TypeD_Confirm",
        {{"UI_System_Notice_Popup/pref_FrameWork_IconSlot01/lbl_Upgrade", ThingsAndAmber}}},
    {"UI_Shop_Popup", ALWAYS,
        "pref_Sales_ListItem00/pref_FrameWork_Button_Buy UI_Purchase_Popup/pref_FrameWork_Button_TypeD_Confirm",
        {{"pref_Sales_ListItem00/lbl_ListItem_Title", Things}}},
    {"UI_PVP_Popup", PVP, "UI_PVP_Buff_Popup/pref_FrameWork_Button_TypeD",
        {{"lbl_PVP_Buff_Damage_Before lbl_PVP_Buff_Damage_After", Blessing}}, Nothing, "btn_PVP_Buff"},
};
// clang-format on

class Gains : public Fighter, public testing::WithParamInterface<int32_t> {
protected:
    // The level is the next full ten above the stage: 8 gives 10, 45 gives 50 and 90 gives 100.
    const int32_t nStage = GetParam(), nLevel = nStage / 10 * 10 + 10;

    void SetUp() override {
        // Whole division picks the class: 8 gives 0, 45 gives 1 and 90 gives 2. Enter is not
        // called, so LoadScene's mission does not run beside the checks.
        Begin(nStage / 40); // a warrior, a paladin, a wizard
        for (auto* szPopup : {"UI_Purchase_Popup", "UI_BuyResult_Popup", "UI_Sales_Popup", "UI_PVP_Buff_Popup",
                              "UI_InGame_QuickClear_Result_Popup"})
            Load(szPopup);
        Grow(nStage);
        // Stages 8, 45 and 90 give the ranks 0, 3 and 7.
        Cheat(Format("::promotion {0}", nStage / 12));
        for (int i = 0; i < 40; ++i) {
            auto pFound = K7DAzi::Util::GetRandEquipItem(nStage);
            my().AddItem(pFound->nInfoIdx, pFound->nQuality, pFound->nGrade, 1);
        }
        req().ReqVDLItemFastEquip();
    }

    // Each row has a hero who can raise whatever he has by one: to his own level, after which lamps want new glass. The next
    // monster makes him rise himself. His pack holds what he wears, and materials.
    void Prepare() {
        // Check leaves its windows open, so those of the row before are closed first.
        CloseAll();
        auto& hero = *my().pcinfo;
        hero.nLevel = nLevel;
        hero.nExp = hero.nLvExp = 0;
        // Two points are left to the LevelInfo row's nDegreeExp. Both counters are set to zero
        // before, or what earlier rows brought would be added.
        my().AddExp(Infoz<LevelInfo>(nLevel)->nDegreeExp - 2, true);
        hero.nGuardianLevel = nLevel - 1;
        for (auto& [nPos, pSlot] : hero.dicEquipped->dicSkillSlot) pSlot->SetUpgrade(nLevel - 1);
        for (auto& [nPos, pSlot] : hero.dicEquipped->dicEquipItemSlot) {
            pSlot->nUpgrade = pSlot->nBuildUp = nLevel - 1;
            pSlot->Put(pSlot->equippedItem);
        }
        for (auto& [nInfoIdx, pCompanion] : my().mercenaryDic) MercenaryData(pCompanion).SetLevel(nLevel - 1, false);

        // The keys are gathered first, so that itemdic is not walked while the request takes
        // things out of it.
        List<int64_t> pack;
        for (auto& [nDBIdx, pItem] : my().itemdic) pack.push_back(nDBIdx);
        int32_t nFilings;
        req().ReqVDLItemDisassemble(pack, nFilings);
        // These come after the taking apart, so the list above cannot include them.
        for (auto nItem : {ITEMIDX::SLOT_UPGRADE, ITEMIDX::SLOT_BUILDUP, ITEMIDX::GUARDIAN_UPGRADE,
                           ITEMIDX::MERCENARY_EXPUP, ITEMIDX::SKILL_POINT, ITEMIDX::FORGING})
            my().AddItem(Int(nItem), 1, 1, 5000);
        my().Report();
    }

    // The order matters: before, opening, szWay, reading, tapping, comparing. A text read after
    // the tap could already tell of the next gain.
    void Check(const Row& row) {
        Load(row.szWindow);
        row.before();
        Wait();
        // The window may have come up by itself after before(), and is then used as it stands.
        if (!Sees(row.szWindow)) Open(row.szWindow);
        if (!row.szWay.empty()) Tap(row.szWay);

        // All texts and figures of the row are taken before the first tap, since one tap may
        // change several of them.
        std::vector<std::pair<std::string, double>> told;
        for (auto& gain : row.gains) {
            std::string szText;
            for (auto& szLabel : Split(gain.szLabels, ' ')) szText += TextOf(szLabel) + " ";
            told.emplace_back(szText, gain.figure());
        }
        for (auto& szButton : Split(row.szButtons, ' ')) Tap(szButton);
        // A message here would mean that the game had something to object to.
        EXPECT_EQ(Message(), "");
        for (size_t i = 0; i < told.size(); ++i) Compare(row.gains[i], told[i].first, told[i].second);
    }

    // Checks one gain after the tap. An ASSERT that fails ends only this call, so the row's other
    // gains are still compared.
    static void Compare(const Gain& gain, const std::string& szText, double fBefore) {
        SCOPED_TRACE(gain.szLabels + ": " + szText);
        const auto figures = FiguresOf(szText);
        ASSERT_FALSE(figures.empty());
        const bool bIsChange = figures.size() > 1; // "2,346 → 2,546" tells 200, "Lamp Oil x100" 100
        // A change is the last figure less the first, whatever stands between them.
        const double fTold = bIsChange ? figures.back() - figures[0] : figures[0], fRise = gain.figure() - fBefore;
        // For PERCENT the rise is set against the old value: from 1.2 to 1.5 is 100 * 0.3 / 1.2 =
        // 25, and the label has to say 25.
        const double fGain = gain.tells == Tells::PERCENT ? 100 * fRise / fBefore : fRise;
        // At a limit the window shows a single figure, and the tap must leave the value as it was.
        // The return skips the checks below, which demand a gain.
        if (gain.tells == Tells::NO_GAIN) {
            EXPECT_FALSE(bIsChange);
            EXPECT_EQ(fGain, 0);
            return;
        }
        // Without this a window that promises 0 and gives nothing would pass. The margin of 0.01
        // below allows for fractions that are not exact.
        EXPECT_GT(fTold, 0);
        EXPECT_GT(fGain, fTold - 0.01);
        EXPECT_LT(fGain, fTold + 0.01);
    }
    // The text is taken by value because it is changed in place. Commas go first, or "2,346" would
    // fall apart into 2 and 346. Then each byte other than a digit or a dot becomes a space, among
    // them all bytes of an arrow and also a minus, so no figure is negative.
    static std::vector<double> FiguresOf(std::string szText) {
        std::erase(szText, ',');
        for (char& c : szText)
            if (c != '.' && (c < '0' || c > '9')) c = ' ';
        std::vector<double> all;
        for (auto& szWord : Split(szText, ' '))
            if (auto f = ParseNumber<double>(szWord)) all.push_back(*f);
        return all;
    }
};
}

TEST_P(Gains, AreWhatTheWindowTold) {
    for (auto& row : kRows) {
        SCOPED_TRACE(row.szWindow + " " + row.szButtons);
        // A row whose feature is still closed is passed over, but only the hero of stage 8 may
        // meet one. For the others it is a failure, so that no row drops out unseen.
        if (!K7DAzi::Util::IsSystemOpen(row.nFeature)) {
            EXPECT_EQ(nStage, 8) << "the others have reached everything";
            continue;
        }
        Prepare();
        try {
            Check(row);
        } catch (const std::runtime_error& error) { // the others are to be looked at, too
            ADD_FAILURE() << error.what();
        }
    }
}
// Each value brings another class through nStage / 40 in SetUp. A value of 120 or more would ask
// for class 3.
INSTANTIATE_TEST_SUITE_P(, Gains, testing::Values(8, 45, 90));
