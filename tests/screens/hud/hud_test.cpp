/*
 * Plays the battle's standing display from a new hero to one with all its features open, and
 * checks what it shows, where its buttons lead and which windows come up unasked. Three fixtures
 * set the starting point: Hud takes the start its base gives, HudLater stops before the battle so
 * that a test can change the hero first, and RichHud grows and strengthens him before he enters.
 * The tests change his records or post the messages a service would send, then let game time pass
 * and read labels, bars and dots. Windows opened on the way are closed before the display is
 * judged, since they would cover it.
 */
#include "app/cool_time_mgr.h"
#include "app/msg_mgr.h"
#include "app/option_value_mgr.h"
#include "battle_rules/mission_room.h"
#include "engine/ui/widgets.h"
#include "fighter.h"
#include "platform/ad_mgr.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/shop_messages.h"
#include "screens/hud/hud.h"
#include "screens/hud/notices.h"
#include "service/battle_questions.h"
#include "state/util.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "tables/rewards.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "ui/ui_mgr.h"

namespace {

class Hud : public Fighter {
protected:
    static UI_InGame_Base& hud() { return *UI_InGame_Base::Instance(); }
    // The filled part of a bar, from 0 for empty to 1 for full. The object must be there and carry
    // a sprite.
    float FillOf(const char* path) { return Find(path).Get<UIBasicSprite>()->fillAmount; }
    // Brings a notice as if the service had sent it. The extra word is the same for all codes; of
    // those used here, the maintenance text is checked for it.
    void Notify(SIMPLENOTI nCode) {
        Post<SM_K7_Msg_SimpleNoti>([=](auto& msg) {
            msg.nNotiCode = nCode;
            msg.szSubValue = "noon";
        });
        Wait();
    }
    void HideWhatPasses() { // these cover what they stand for
        for (auto* szPasses : {"UI_BattlePower_UP", "UI_InGame_Boss_Entrance"})
            if (Sees(szPasses)) Find(szPasses).Get<UI_Base>()->Hide();
    }
    // Windows and passing signs go first, or they would count as flaws. The display is measured at
    // 1600 by 900 and again at 1000 high, and the usual size is put back for whatever follows.
    void ExpectFlawlessHud(const std::string& szPicture) {
        CloseAll();
        HideWhatPasses();
        ExpectFlawless("UI_InGame_Base", szPicture);
        Resize(1600, 1000);
        EXPECT_THAT(Flaws("UI_InGame_Base"), IsEmpty()) << "1000 high";
        Picture(szPicture + "_high");
        Resize(1600, 900);
    }
};

// Stops after Begin, so that a test can change the hero's record before it calls Enter itself.
class HudLater : public Hud {
protected:
    void SetUp() override { Begin(); }
};

class RichHud : public Hud {
protected:
    void SetUp() override {
        Begin();
        Grow(K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::TIMEBOSS)); // the last feature
        Strengthen();
        Enter();
        // Clears away what opened on entering, so that the buttons are free from the first line of
        // a test.
        CloseAll();
    }
};
}

TEST_F(Hud, ANewHeroSeesWhatIsStillLockedAndCannotTapIt) {
    EXPECT_FALSE(Sees("UI_System_Notice"));
    EXPECT_FALSE(Sees("UI_InGame_BossMenu"));
    EXPECT_FALSE(Sees("trn_InGame_Base_SpecialSkill"));
    EXPECT_EQ(TextOf("btn_InGame_Base_Skill01"), Lang(Say::OpensAtStage, 2));
    EXPECT_EQ(TextOf("btn_InGame_Base_Skill04"), Lang(Say::OpensAtStage, 28));
    EXPECT_TRUE(Sees("trn_Skill_Lock01"));
    EXPECT_EQ(TextOf("btn_InGame_Base_Boss"), Lang(Say::OpensAtStage, 25));
    // A tap on the spot of a locked button must open nothing; the label with its stage is the
    // whole answer.
    TapAt("btn_InGame_Base_Boss");
    EXPECT_FALSE(Sees("UI_InGame_BossMenu"));
    EXPECT_EQ(TextOf("btn_InGame_Base_Dragon_Raid"),
              Lang(Say::OpensAtStage, K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::DRAGONRAID)));
    TapAt("btn_InGame_Base_Dragon_Raid");
    EXPECT_FALSE(IsPopupShown("UI_DragonRaid_Popup"));
    ASSERT_TRUE(WaitForBlow());
    ExpectFlawlessHud("hud_new");
}

TEST_F(Hud, PackAndSevenDaysHaveADotWhileSomethingWaitsThere) {
    EXPECT_FALSE(Sees("btn_InGame_Inventory/UI_Common_Notice"));
    Cheat("::dummyitemmake");
    EXPECT_TRUE(Sees("btn_InGame_Inventory/UI_Common_Notice"));
    // Once the better pieces are worn, nothing in the pack is news and the dot goes, until the
    // pack is full.
    req().ReqVDLItemFastEquip();
    Wait();
    EXPECT_FALSE(Sees("btn_InGame_Inventory/UI_Common_Notice"));
    EXPECT_EQ(TextOf("lbl_InGame_Inventory"), Lang(Say::Pack));
    while (!my().isInventoryFull()) my().AddItem(1101, 1, 1, 1);
    Wait(1);
    EXPECT_EQ(TextOf("lbl_InGame_Inventory"), Lang(Say::PackIsFull));
    EXPECT_TRUE(Sees("btn_InGame_Inventory/UI_Common_Notice"));

    EXPECT_FALSE(Sees("btn_InGame_Challenge/UI_Common_Notice"));
    // One stage past the goal, because the stage he stands on is not finished yet: a goal of 5
    // puts him on stage 6.
    GoTo(Infoz<SevenDayChallengeInfo>(101)->nGoalCnt + 1);
    EXPECT_TRUE(Sees("btn_InGame_Challenge/UI_Common_Notice"));
}

TEST_F(HudLater, TheBattleBringsTheHerosOwnSwitchesAndHisPost) {
    my().configSaveData->bIsAutoSave = true; // he has come from another device
    // The device says no while the hero's own record says yes. On entering, the record must win
    // and the device's switch must follow it.
    OptionValueMgr::bIsAutoSave(false);
    Enter();
    EXPECT_TRUE(my().IsAutoSave());
    EXPECT_TRUE(OptionValueMgr::bIsAutoSave());
    EXPECT_TRUE(Sees("btn_InGame_Gift/UI_Common_Notice")) << "a letter has waited for him";
}

TEST_F(Hud, AWideNameIsCutWhereItWouldGetTooSmallToRead) {
    for (auto& [szName, bIsCut] : {std::pair(std::string(24, 'W'), true), {"Scarlett Featherington", false}}) {
        my().pcinfo->szNickName = szName;
        // The name was changed in the record directly, so the label has to be redrawn by hand.
        hud().UpdateView_Main();
        EXPECT_EQ(TextOf("lbl_TobBar_NickName") != szName, bIsCut);
        // Holds for both names: a long one may shrink to size 16, and only then is it cut.
        EXPECT_GE(Find("lbl_TobBar_NickName").Get<UILabel>()->Block().fontSize, 16);
    }
}

TEST_F(RichHud, NewsScrollWhereNothingIsReadOrTapped) {
    Post<SM_VD_Msg_ScrollNotice>(
        [](auto& msg) { msg.szNotice = "Bert struck the last blow against the Great Unlit."; });
    Wait(4);
    for (auto [nWidth, nHeight] : {std::pair{1280, 720}, {1600, 720}, {1600, 900}}) {
        Resize(nWidth, nHeight);
        // Pixels for each unit of the layout. Places are read in pixels but heights in units, so
        // the heights must be scaled before the two are compared.
        const float fPixels = client->engine.world.screen.x / client->engine.screen.Area().width;
        auto& band = Find("UI_Common_Broadcast/Band");
        for (auto* pWidget : Find("UI_InGame_Base").GetInChildren<UIWidget>()) {
            auto& o = pWidget->GetGameObject();
            auto* pLabel = dynamic_cast<UILabel*>(pWidget);
            // Only what can be tapped or read matters; pictures and empty labels may lie under the
            // band.
            if (!o.Get<UIButton>() && (!pLabel || pLabel->text->empty())) continue;
            // The centres must be further apart than half of both heights together: for 40 and 60
            // at one pixel a unit, more than 50. The added 1 forgives rounding by a pixel.
            EXPECT_GT(std::abs(PixelOf(o).y - PixelOf(band).y) + 1,
                      float(pWidget->height + band.Get<UIWidget>()->height) / 2 * fPixels)
                << PathOf(o);
        }
        Picture(Format("hud_news_{0}x{1}", nWidth, nHeight));
    }
    Resize(1600, 900);
}

TEST_F(Hud, ABannerComesAfterTwoMinutesWithoutATouchAndGoesWithTheNext) {
    // Without this the question for a review could open in the long wait and disturb the count.
    my().SetReviewConfirm();
    Wait(100);
    CloseAll();
    // This touch starts the two minutes again. Otherwise 100 and 115 seconds would add up to 215
    // and the banner would already be there; counted from the tap, 115 is too early and 122 is
    // enough.
    Tap("btn_InGame_Base_AutoSkill");
    Wait(115);
    EXPECT_FALSE(AdMobMgr::Instance()->m_bIsBannerShow);
    Wait(7);
    EXPECT_TRUE(AdMobMgr::Instance()->m_bIsBannerShow);
    TapAt("lbl_InGame_Step");
    EXPECT_FALSE(AdMobMgr::Instance()->m_bIsBannerShow);
}

TEST_F(Hud, ExperienceStartsAgainWithEachLevel) {
    Cheat("::level 30");
    EXPECT_EQ(TextOf("lbl_TopBar_Level"), Lang(Say::Level, 30));
    EXPECT_LT(FillOf("spr_ExpGraph_GraphBar"), 0.05f);
    // Half of what level 30 asks for fills half the bar, so the bar counts from the start of the
    // level, not from the hero's first day.
    my().AddExp(Infoz<LevelInfo>(30)->nDegreeExp / 2, true);
    Wait(1);
    EXPECT_NEAR(FillOf("spr_ExpGraph_GraphBar"), 0.5f, 0.05f);
}

TEST_F(Hud, NumberAndBarOfHisLifeAreTheRooms) {
    auto& record = *hero().m_pMissionPCInfo();
    // The most is raised fourfold and the present life set to half of it, so label and bar must
    // both follow the battle's record and not an older figure.
    record.nMaxHP *= 4; // as by a level
    record.nNowHP = record.nMaxHP / 2;
    hud().UpdateView_Main();
    EXPECT_EQ(TextOf("lbl_InGame_HP"), Lang(Say::HeroLife, Amount(record.nNowHP)));
    EXPECT_NEAR(FillOf("spr_HP_GraphBar"), 0.5f, 0.01f);
}

TEST_F(Hud, WhatOpensByItselfDisturbsNobody) {
    const char* szFall = "UI_InGame_Death_Notice_Popup";
    OpenPopup("UI_Option_Popup");
    Wait();
    Cheat("::userdie");
    // The notice of saving is asked for twice on purpose, with the review between; at the end it
    // must have been shown only once.
    for (auto nCode : {SIMPLENOTI::AUTOSAVE_CHECK, SIMPLENOTI::REQREVIEWPOPUP, SIMPLENOTI::AUTOSAVE_CHECK})
        Notify(nCode);
    // Neither the fall nor the notices may open over the options the player is reading.
    EXPECT_FALSE(WaitUntil([=] { return IsPopupShown(szFall) || IsPopupShown("UI_AutoSave_Notice_Popup"); }, 4));
    CloseAll();
    EXPECT_FALSE(IsPopupShown("UI_AutoSave_Notice_Popup")) << "there is a pause";
    ASSERT_TRUE(WaitUntil([] { return IsPopupShown("UI_AutoSave_Notice_Popup"); }, 5));
    // The pause before the next window must count from the closing of this one, not from its
    // opening: after 70 seconds of reading, the review still has to wait.
    Wait(70); // he takes his time to read it
    EXPECT_FALSE(Sees("UI_Common_Popup"));
    CloseAll();
    // Nothing for 50 seconds and then within 15 more, so the pause between two such windows is
    // about a minute.
    EXPECT_FALSE(WaitUntil([this] { return Sees("UI_Common_Popup"); }, 50)) << "nobody wants two in a row";
    EXPECT_TRUE(WaitUntil([this] { return Sees("UI_Common_Popup"); }, 15));
    CloseAll();
    EXPECT_FALSE(WaitUntil([] { return IsPopupShown("UI_AutoSave_Notice_Popup"); }, 5)) << "it has been told";
}

// Makes the hero whole, or leaves him 1 life and no defence so that the next blow fells him. The
// display is redrawn at once, because its call to the boss depends on his life.
static void SetLife(bool bIsWhole) {
    auto& record = *K7DAziMgr::pUserData()->missionpcinfo;
    record.nNowHP = bIsWhole ? record.nMaxHP : 1;
    record.nNowDef = bIsWhole ? record.nMaxDef : 0;
    UI_InGame_Base::Instance()->UpdateView_Main();
}

TEST_F(Hud, ABossWhoHasWonIsCalledByOneWhoMayBeatHim) {
    // Waits for the boss, sets how much life he keeps, and lets the hero fall to him. What he kept
    // decides what the call says afterwards.
    auto fall = [&](int32_t nBossLifePercent) {
        EXPECT_TRUE(WaitUntil([&] { return Sees("trn_FieldBoss"); }, 300));
        // The life is written both to the figure and to its record, so that the two agree when the
        // fall is told.
        for (auto* pMonster : Monsters())
            if (auto& info = *pMonster->m_MissionMakeObj; info.IsFieldBoss())
                pMonster->m_nNowHp = info.nNowHP = info.nMaxHP / 100 * nBossLifePercent;
        SetLife(false);
        EXPECT_TRUE(WaitUntil([&] { return Sees("btn_Fall"); }, 60));
        EXPECT_THAT(TextOf("btn_Fall"), testing::ContainsRegex(Lang(Say::BossKept, "[0-9]+")));
        Wait(); // for the window
    };
    my().SetReviewConfirm();
    EXPECT_FALSE(Sees("btn_ChallengeBoss"));
    GoTo(4);
    fall(95);
    ExpectFlawlessHud("hud_fall");

    // The call comes only when the hero stands again, so both are awaited together.
    ASSERT_TRUE(WaitUntil([&] { return hero().m_bIsLive && Sees("btn_ChallengeBoss"); }, 20));
    EXPECT_TRUE(Sees("trn_InGame_Potion_Auto")) << "potions came with this stage";
    EXPECT_TRUE(Sees("trn_ChallengeBoss_TooStrong"));
    EXPECT_EQ(TextOf("btn_ChallengeBoss"), Lang(Say::WakeTheBoss)) << "nobody knows how strong he must be";
    // Made whole first, since a wounded hero is told to rest and this one should go straight in.
    SetLife(true);
    Tap("btn_ChallengeBoss");
    EXPECT_FALSE(Sees("btn_ChallengeBoss"));
    // This time the boss keeps 60 percent instead of 95. That is enough to reckon from, so the
    // call now names a strength to reach.
    fall(60);
    ASSERT_TRUE(WaitUntil([&] { return hero().m_bIsLive && Sees("btn_ChallengeBoss"); }, 20));
    EXPECT_THAT(TextOf("btn_ChallengeBoss"), testing::ContainsRegex(Lang(Say::WakeTheBossFrom, "[0-9]+")));
    ExpectFlawlessHud("hud_boss_too_strong");

    Strengthen();
    // Strong enough now but nearly dead: the call must ask for rest, and become plain again as
    // soon as he is whole.
    SetLife(false);
    EXPECT_THAT(TextOf("btn_ChallengeBoss"), HasSubstr(Lang(Say::WakeTheBossRested)));
    SetLife(true);
    EXPECT_EQ(TextOf("btn_ChallengeBoss"), Lang(Say::WakeTheBoss));
    ExpectFlawlessHud("hud_boss_call");
    EXPECT_TRUE(WaitUntil([&] { return !Sees("btn_Fall"); }, 10)) << "the line of the last fall";
    // The fight has gone on during the wait, so his life is filled again before the boss is
    // called.
    SetLife(true);
    Tap("btn_ChallengeBoss");
    ASSERT_TRUE(WaitUntil([&] { return Sees("btn_Fall"); }, 120));
    EXPECT_THAT(TextOf("btn_Fall"), HasSubstr(Lang(Say::BossFellAtLast)));
}

TEST_F(Hud, TheWindowOfAFallComesOnceAndItsLineLeadsToWhatHelps) {
    const char* szWindow = "UI_InGame_Death_Notice_Popup";
    // The line of an earlier fall must be gone first, or the check after the blow would find the
    // old one and pass too soon.
    auto fall = [&] {
        EXPECT_TRUE(WaitUntil([&] { return hero().m_bIsLive && !Sees("btn_Fall") && !Sees("UI_System_Notice"); }, 60));
        hero().m_pMissionPCInfo()->nNowHP = 1;
        hero().m_pMissionPCInfo()->nNowDef = 0;
        EXPECT_TRUE(WaitUntil([&] { return Sees("btn_Fall"); }, 60));
        Wait();
    };
    GoTo(3);
    my().AddItem(17002, 1, 1, 1000); // oil for the lamps
    fall();
    EXPECT_TRUE(IsPopupShown(szWindow));
    CloseAll();
    // The second fall brings only the line, not the window. With oil in the pack its advice is to
    // raise a lamp, and a tap leads to the place for it.
    fall();
    EXPECT_FALSE(IsPopupShown(szWindow));
    EXPECT_EQ(TextOf("lbl_Fall_Advice"), Lang(Say::RaiseALamp));
    CloseAll();
    Tap("btn_Fall");
    EXPECT_TRUE(IsPopupShown("UI_WeaponLab_Popup"));
}

TEST_F(Hud, AFallenHeroHearsOfHisLampsOnlyIfTheyWaitForHisLevel) {
    GoTo(8);
    // No potion may be drunk by itself and no amber may pay for help, so that the advice can rest
    // only on what the pack holds.
    my().pcinfo->nPotionAutoUseHPCfg = 0;
    my().pcinfo->nCash = 0;
    // The comparison gives 1 for the broth and 0 for all else that is not worn.
    for (auto& [nDBIdx, pItem] : my().itemdic) // one broth, and nothing to raise anything with
        if (!pItem->isEquipped()) pItem->nCnt = pItem->nInfoIdx == Int(ITEMIDX::HP_POTION);
    my().Report();
    Wait();
    auto advice = [&] {
        // Emptied before each fall, as the battle keeps bringing glimmer, which would change the
        // advice.
        my().pcinfo->nGhem = 0;
        hud().OnHeroFell();
        EXPECT_TRUE(WaitUntil([&] { return Sees("btn_Fall"); }, 10));
        return TextOf("lbl_Fall_Advice");
    };
    EXPECT_EQ(advice(), Lang(Say::NextLevelHeals));
    my().AddItem(Int(ITEMIDX::SLOT_UPGRADE), 1, 1, 100);
    // Every slot is brought to the hero's own level. There is oil now, but a raise has to wait for
    // him, and the advice points to the next level.
    for (auto& [nPos, pSlot] : my().pcinfo->dicEquipped->dicEquipItemSlot) pSlot->nUpgrade = my().nLevel();
    EXPECT_EQ(advice(), Lang(Say::NextLevelHelps));
}

TEST_F(Hud, ANewMapBeginsWithAWord) {
    // A map has eleven stages: clearing 10 stays on the first, 11 opens the second, 22 the third
    // and 88 the ninth.
    for (auto [nStage, nMap] : {std::pair(10, 1), {11, 2}, {22, 3}, {88, 9}}) {
        Post<SM_VD_Msg_BattleStageBossClear>([=](auto& msg) { msg.nClearBattleStage = nStage; });
        Wait();
        EXPECT_FALSE(Sees("btn_Fall")) << "the boss's reward comes first";
        ASSERT_TRUE(WaitUntil([&] { return !Sees("UI_Item_Get_Result"); }, 20));
        Wait(0.2);
        EXPECT_EQ(Sees("btn_Fall"), nStage != 10);
        // The names follow one another in the texts from the second map on, so map 2 takes the
        // first and map 9 the one seven further. Stage 10 opens no map and must show no line.
        EXPECT_EQ(Sees("btn_Fall") ? TextOf("lbl_Fall_Advice") : "",
                  nMap > 1 ? Lang(Say::RattleOrchard + nMap - 2) : "");
    }
    ExpectFlawlessHud("hud_new_map");
    Tap("btn_Fall");
    EXPECT_TRUE(IsPopupShown("UI_Event")) << "the board counts the lanterns";
}

TEST_F(Hud, AStrongerSkillIsToldOfOnceAndItsLineLeadsToIt) {
    my().SetReviewConfirm();
    GoTo(21); // a warrior's second one for the second hook
    // Windows that come with the stage hold the line back, so they are closed each second until it
    // appears, for twenty seconds at most.
    for (int nSeconds = 0; nSeconds < 20 && !Sees("btn_Fall"); ++nSeconds) {
        CloseAll(); // what comes with a new stage
        Wait(1);
    }
    EXPECT_THAT(TextOf("lbl_Fall"), testing::MatchesRegex(Lang(Say::SkillOutgrows, ".+", ".+")));
    Picture("hud_stronger_skill");
    Tap("btn_Fall");
    EXPECT_TRUE(IsPopupShown("UI_InGame_SkillLab_Popup"));
}

TEST_F(Hud, NumbersAreWrittenAsInThePlayersLanguage) {
    EXPECT_EQ(Amount(-1234567), "-1,234,567");
    // The stray digits of a float must not reach the screen.
    EXPECT_EQ(Factor(8.200001f), "× 8.2");
    // German swaps the signs: points group the thousands and a comma stands before the fraction.
    // Numbers below a thousand get no point.
    Speak("GER");
    EXPECT_EQ(Amount(-1234567), "-1.234.567");
    EXPECT_EQ(Factor(1.2f), "× 1,2");
    EXPECT_EQ(Amount(999), "999");
}

TEST_F(Hud, TheLifeOfAStagesBossIsSeenWhileHeStands) {
    my().SetReviewConfirm();
    EXPECT_FALSE(Sees("trn_FieldBoss"));
    // The boss comes only after the stage's other monsters, hence the long limit.
    ASSERT_TRUE(WaitUntil([&] { return Sees("trn_FieldBoss"); }, 300));
    EXPECT_EQ(FillOf("spr_FieldBoss_HP"), 1);
    ASSERT_TRUE(WaitUntil([&] { return FillOf("spr_FieldBoss_HP") < 0.9f; }));
    CloseAll();
    // Shown on purpose, so that the picture has the news of greater power together with the boss's
    // bar; it is hidden before flaws are sought.
    UI_BattlePower_UP::Tell(1'200'000, 1'234'567);
    Wait(0.3);
    Picture("hud_boss_life");
    HideWhatPasses();
    EXPECT_THAT(Flaws("UI_InGame_Base"), IsEmpty());
    ASSERT_TRUE(WaitForStage(2));
    Wait();
    EXPECT_FALSE(Sees("trn_FieldBoss"));
}

TEST_F(RichHud, TheLightOfATapFliesToTheGuardian) {
    // Begin and end are the same point, which makes it a tap and not a drag.
    Touch({500, 300}, {500, 300});
    // Long enough for the light to be near the button and short enough for it still to be there.
    Wait(1.4);
    const vec2 button = PixelOf(Find("btn_InGame_Special_Skill"));
    const vec2 light = PixelOf(Find("GodPower_FX"));
    EXPECT_LT(glm::distance(light, button), 200);
    Picture("hud_light");
    EXPECT_TRUE(WaitUntil([&] { return !Sees("GodPower_FX"); }, 5));
}

TEST_F(RichHud, TheNamesOfAllSkillsFit) {
    for (auto* pLanguage : InfozLib::Sheet<InfozLib::LanguageInfo>()) {
        Speak(EnumName(LANG(pLanguage->nLangEnumIdx)));
        auto& label = *Find("lbl_Skill_Name_01").Get<UILabel>();
        for (auto* pSkill : InfozLib::Sheet<SkillInfo>()) {
            // Skills of higher classes are passed over; the rest are tried in every language on
            // the first skill's label.
            if (pSkill->nClass > 2) continue;
            label.text = Lang(pSkill->nName_Idx);
            // The text must be whole and not smaller than size 16, or a name would be cut or too
            // small to read on the button.
            EXPECT_TRUE(label.Block().complete && label.Block().fontSize >= 16) << *label.text;
        }
    }
}

TEST_F(RichHud, FitsWithEverythingOn) {
    my().AddCash(1'234'500'000);
    for (int32_t nPotion : {17022, 17029, 17032}) my().AddItem(nPotion, 1, 1, 12);
    Tap("btn_InGame_EXP_Potion");
    Tap("btn_InGame_ATK_Potion");
    EXPECT_TRUE(Sees("trn_InGame_EXP_Potion_Auto"));
    EXPECT_TRUE(Sees("trn_InGame_ATK_Potion_Auto"));
    req().ReqVDLWorldBossState();
    // From noon to five o'clock, when the button of the time boss has to appear beside all the
    // rest.
    Skip(5 * 3600); // the time boss's hour
    ASSERT_TRUE(WaitForBlow());
    EXPECT_TRUE(Sees("btn_TimeBoss_Appear"));
    ExpectFlawlessHud("hud_rich");
}

TEST_F(RichHud, APotionIsDrunkWithSparks) {
    my().AddItem(17022, 1, 1, 5);
    my().missionpcinfo->nNowHP -= 100; // who is whole drinks none
    const int32_t nOwned = my().GetItemCnt(17022);
    EXPECT_FALSE(Sees("trn_InGame_Potion_UseEffect"));
    Tap("btn_InGame_Potion");
    EXPECT_EQ(TextOf("lbl_InGame_Potion_Count"), Lang(Say::BrothLeft, nOwned - 1));
    EXPECT_TRUE(Sees("trn_InGame_Potion_UseEffect"));
}

TEST_F(RichHud, EachButtonAsksForItsWindow) {
    const std::pair<const char*, const char*> kButtons[] = {
        {"btn_InGame_Inventory", "UI_Inventory_Popup"},
        {"btn_InGame_Upgrade", "UI_WeaponLab_Popup"},
        {"btn_InGame_SkillLab", "UI_InGame_SkillLab_Popup"},
        {"btn_InGame_Mercenary", "UI_Mercenary_Popup"},
        {"btn_InGame_Forging", "UI_Forging_Popup"},
        {"btn_InGame_Promotion", "UI_Character_Promotion_Popup"},
        {"btn_InGame_SpecialSkill_Upgrade", "UI_SpecialSkill_Upgrade_Popup"},
        {"btn_InGame_Special_Skill_QuickUse", "UI_Special_Skill_QuickUse_Popup"},
        {"btn_InGame_Base_Dungeon", "UI_Dungeon"},
        {"btn_InGame_Base_PVP", "UI_PVP_Popup"},
        {"btn_InGame_Ranking", "UI_Ranking_Popup"},
        {"btn_InGame_Base_Dragon_Raid", "UI_DragonRaid_Popup"},
        {"btn_InGame_QuickClear", "UI_InGame_QuickClear_Popup"},
        {"btn_InGame_Quest", "UI_Quest_Popup"},
        {"btn_InGame_Shop", "UI_Shop_Popup"},
        {"btn_InGame_Event", "UI_Event"},
        {"btn_InGame_Gift", "UI_Gift"},
        {"btn_InGame_DailyQuest", "UI_DailyQuest_Popup"},
        {"btn_InGame_Challenge", "UI_7Day_Challenge"},
        {"btn_InGame_System_Notice", "UI_System_Notice_Popup"},
        {"btn_InGame_FirstCharge", "UI_InGame_FirstCharge_Popup"},
        {"btn_InGame_MemberShip", "UI_InGame_MemberShip"},
        {"btn_InGame_Option", "UI_Option_Popup"},
        {"btn_TopBar_Vip", "UI_VIP_Popup"},
        {"btn_CashAdd", "UI_Cash_Popup"},
        {"btn_GhemAdd", "UI_Ghem_Popup"},
        {"btn_InGame_EXP_Potion", "UI_Sales_Popup"}};
    my().UseItemCntByInfoIdx(17029, my().GetItemCnt(17029)); // or its button would drink one
    for (auto [szButton, szPopup] : kButtons) {
        Tap(std::string("UI_InGame_Base/") + szButton);
        EXPECT_TRUE(IsPopupShown(szPopup)) << szButton;
        CloseAll();
    }
}

TEST_F(RichHud, SkillsWaitForATapOnceTheyDoNotGoByThemselves) {
    // Index 2 is the third skill, the button ending in 03. A fill of 1 means it has cooled.
    auto isReady = [] {
        return _CoolTimeMgr::Instance()->GetCoolTime(UI_InGame_Base::m_szCoolTime_Skill_Gaugez[2])->m_fFillRate() == 1;
    };
    // While skills go by themselves a tap must leave no wish behind, or it would fire once they
    // are switched to waiting.
    Tap("btn_InGame_Base_Skill03");
    EXPECT_FALSE(hud().m_bClicked_Skillz[2]);
    Tap("btn_InGame_Base_AutoSkill");
    EXPECT_TRUE(Sees("trn_Skill_AutoSkill_Off"));
    ASSERT_TRUE(WaitUntil(isReady));
    // Five seconds with the skill ready and nobody tapping: it must still be ready, with no
    // cooling shown.
    Wait(5);
    CloseAll();
    EXPECT_TRUE(isReady());
    EXPECT_FALSE(Sees("lbl_Skill_CoolTime_03"));

    Tap("btn_InGame_Base_Skill03");
    ASSERT_TRUE(WaitUntil([&] { return Sees("lbl_Skill_CoolTime_03"); }, 30));
    EXPECT_LT(FillOf("txr_Skill_CoolTime_Gauge03"), 0.5f);
    // The skill has just been used, so this tap falls into its cooling and must be forgotten, not
    // kept for later.
    CloseAll();
    Tap("btn_InGame_Base_Skill03");
    EXPECT_FALSE(hud().m_bClicked_Skillz[2]) << "a tap while it cools is not remembered";

    EXPECT_TRUE(Sees("trn_InGame_Special_Skill_QuickUse_Effect")) << "its first hour is free";
    // The guardian acts by himself through his free hour. Only when it is over does his button
    // wait for a tap.
    Skip(3600);
    ASSERT_TRUE(WaitUntil([&] { return Sees("trn_InGame_Special_Skill_Use"); }));
    CloseAll();
    Tap("btn_InGame_Special_Skill");
    EXPECT_TRUE(WaitUntil([&] { return Sees("lbl_InGameBase_Special_Skill_CoolTime"); }, 30));
    EXPECT_FALSE(Sees("trn_InGame_Special_Skill_Use"));
}

TEST_F(RichHud, TheBossMenuFoldsAndLeadsToBoth) {
    Tap("btn_InGame_Base_Boss");
    ExpectFlawless("UI_InGame_BossMenu", "hud_boss_menu");
    Tap("btn_InGame_Base_Boss");
    EXPECT_FALSE(Sees("UI_InGame_BossMenu"));
    for (auto [szButton, szPopup] : {std::pair("btn_WorldBoss", "UI_WorldBoss"), {"btn_TimeBoss", "UI_TimeBoss"}}) {
        // Opened again for each boss, since a choice folds the menu.
        Tap("btn_InGame_Base_Boss");
        Tap(std::string("UI_InGame_BossMenu/") + szButton);
        EXPECT_TRUE(IsPopupShown(szPopup));
        EXPECT_FALSE(Sees("UI_InGame_BossMenu"));
        CloseAll();
    }
}

TEST_F(RichHud, InADungeonItCountsTheHaulAndLeadsOut) {
    _MsgMgr::ReqStartDungeon(1);
    ASSERT_TRUE(
        WaitUntil([] { return K7DAzi::Util::IsVDLDungeon() && my().GetVDLCurrentDungeonRecordData()->nKillCnt > 2; }));
    Wait();
    EXPECT_FALSE(Sees("trn_InGame_Base_Menu"));
    EXPECT_EQ(TextOf("lbl_Dungeon_KillCount"),
              Lang(Say::MonstersFelledSoFar, my().GetVDLCurrentDungeonRecordData()->nKillCnt));
    ExpectFlawlessHud("hud_dungeon");

    // A count stands under its item, in whatever order things fell.
    const auto itemz = K7DAziMgr::ParseStringToIntList(Infoz<DungeonInfo>(1)->szRewardItemInfoIdxz, ",");
    // Put in against the table's order: the second item first with 5, then the first with 70. The
    // first place must still show 70, and the total 5 + 70 = 75.
    my().GetVDLCurrentDungeonRecordData()->rewardz = {Make<_EventRewardInfo>(POST_TYPE(10), itemz[1], 5),
                                                      Make<_EventRewardInfo>(POST_TYPE(10), itemz[0], 70)};
    hud().UpdateView_Main();
    EXPECT_EQ(TextOf("lbl_Dungeon_Material_Value01"), "70");
    EXPECT_EQ(TextOf("lbl_Dungeon_RewardCount"), Lang(Say::HaulSoFar, 75));

    // Asked for during the run, the notice must be held back, not lost: the last line finds it on
    // the road.
    Notify(SIMPLENOTI::AUTOSAVE_CHECK);
    EXPECT_FALSE(WaitUntil([] { return IsPopupShown("UI_AutoSave_Notice_Popup"); }, 10)) << "a run's seconds are few";
    Tap("btn_Dungeon_Buff");
    EXPECT_TRUE(IsPopupShown("UI_PVP_Buff_Popup"));
    // With the time over, the window that sells the blessing must close by itself, and the service
    // must refuse a purchase too, without taking amber.
    K7DAzi::Util::missionRoom()->SetVDLStageBackTimer(5); // its time is up
    Wait(0.5);
    EXPECT_FALSE(IsPopupShown("UI_PVP_Buff_Popup")) << "no blow counts any more";
    EXPECT_FALSE(Sees("btn_Dungeon_Buff"));
    const int64_t nCash = my().nCash();
    EXPECT_EQ(req().ReqVDLDungeonAttackBuffLevelUpBuy(), ERRCODE::FAIL);
    EXPECT_EQ(my().nCash(), nCash);
    CloseAll(); // his result
    Tap("btn_Dungeon_Exit");
    ASSERT_TRUE(WaitForRoad(20));
    Wait();
    EXPECT_TRUE(Sees("trn_InGame_Base_Menu"));
    EXPECT_TRUE(WaitForNotice("UI_AutoSave_Notice_Popup"));
}

TEST_F(RichHud, AWorldBossCallsFromTheTop) {
    // The state of the world boss has to be asked for before the button that calls to him shows.
    req().ReqVDLWorldBossState();
    Wait(1);
    CloseAll();
    Tap("btn_WorldBoss_Appear");
    ASSERT_TRUE(WaitUntil(K7DAzi::Util::IsVDLWorldBoss, 10));
    Wait(6);
    EXPECT_TRUE(Sees("trn_InGame_Base_Boss"));
    EXPECT_TRUE(Sees("btn_Dungeon_Exit"));
    ExpectFlawlessHud("hud_world_boss");
}

TEST_F(RichHud, TheTimeBossCallsInHisHour) {
    EXPECT_FALSE(Sees("btn_TimeBoss_Appear"));
    Skip(5 * 3600);
    CloseAll();
    Tap("btn_TimeBoss_Appear");
    ASSERT_TRUE(WaitUntil(K7DAzi::Util::IsVDLTimeBoss, 10));
    Wait(6);
    ExpectFlawlessHud("hud_time_boss");
}

TEST_F(RichHud, InTheRaidTheDamageRises) {
    req().ReqStartDragonRaid();
    Wait(1);
    EXPECT_THAT(TextOf("UI_InGame_MissionTitle"), HasSubstr(Lang(Infoz<BossDungeonInfo>(4)->nNameStringInfoIdx)));
    // The first damage is awaited, since the label can only be compared once there is something to
    // count.
    ASSERT_TRUE(WaitUntil([] { return K7DAzi::Util::GetDragonRaidTotalDamage() > 0; }));
    Wait();
    EXPECT_EQ(TextOf("lbl_DragonRaid_Damage_Value"), Amount(K7DAzi::Util::GetDragonRaidTotalDamage()));
    EXPECT_TRUE(Sees("txr_DragonRaid_Portrait"));
    EXPECT_FALSE(Sees("trn_Dungeon_Menu"));
    ExpectFlawlessHud("hud_raid");
}

TEST_F(RichHud, ADuelIsCountedDown) {
    // The duel is looked at while it is being made ready: its clock runs, but neither the way out
    // nor the helpers from the road are there.
    StartDuel(2);
    EXPECT_TRUE(Sees("UI_InGame_PVP_Ready"));
    EXPECT_TRUE(Sees("lbl_Dungeon_Time"));
    EXPECT_FALSE(Sees("trn_Dungeon_Menu"));
    EXPECT_FALSE(Sees("trn_InGame_Base_SpecialSkill")) << "the guardian stays outside";
    EXPECT_FALSE(Find("btn_InGame_Potion").Get<UIButton>()->IsEnabled()) << "and so does the broth";
    ExpectFlawlessHud("hud_duel");
}

TEST_F(Hud, TellsWhatTheServiceSays) {
    Post<SM_K7_Req_MovieAdReward>([](auto& msg) { msg.nErrCode = ERRCODE(9021); });
    Wait();
    EXPECT_EQ(Message(), Lang(Say::NothingToWatchJustNow));
    Post<SM_VD_Req_StartBossDungeon>([](auto& msg) { msg.nErrCode = ERRCODE::BOSSDUNGEONSTART_FAIL_TICKET; });
    Wait();
    EXPECT_EQ(Message(), Lang(Say::HuntTicketNeeded));

    // A window asked for sooner would be held back, and the tap below would find nothing.
    Wait(4); // it comes when nothing else has been open for a while
    Notify(SIMPLENOTI::REQREVIEWPOPUP);
    Wait(1);
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_TRUE(my().IsReviewConfirm());
    CloseAll();
    // Once the review is confirmed, the same request must pass in silence.
    Notify(SIMPLENOTI::REQREVIEWPOPUP);
    EXPECT_EQ(Message(), "");

    // The pause button only asks whether to leave; the game must still be running after the
    // question.
    Tap("btn_Pause");
    EXPECT_EQ(Message(), Lang(Say::LeaveTheRoad));
    EXPECT_FALSE(client->engine.world.quit);
    // Maintenance ends the game after its message, so nothing can be tested behind it.
    Notify(SIMPLENOTI::MAINTENANCE);
    EXPECT_EQ(Message(), Lang(Say::LampsAreBeingCleaned, "noon"));
    EXPECT_TRUE(client->engine.world.quit);
}

TEST_F(Hud, TheNoteOfASaveStaysForHalfAMinuteAfterTheLast) {
    // The two saves are 20 seconds apart. After the loop the first is 40 seconds old and the
    // second 20, so the note still stands only because the second renewed it; 11 more make 31, and
    // it goes.
    for (int i = 0; i < 2; ++i) {
        Post<SM_VD_Req_SaveUserDataToServer>([](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.bIsAutoSave = true;
        });
        Wait(20);
    }
    EXPECT_THAT(TextOf("trn_Auto_Save_Complete"),
                testing::MatchesRegex(Lang(Say::WrittenDownAt, 12, "00", "[2-3][0-9]")));
    Wait(11);
    EXPECT_FALSE(Sees("trn_Auto_Save_Complete"));
}

TEST_F(Hud, AnAdvertisementPaysAndThenRests) {
    EXPECT_FALSE(Sees("lbl_AD_Reward_Time_Value"));
    Tap("btn_AD_Reward");
    ASSERT_TRUE(WaitUntil([&] { return Last<SM_K7_Req_MovieAdReward>(); }, 30));
    Wait(1);
    EXPECT_EQ(Message(), Lang(Say::RewardForYou, Amount(Infoz<MovieAdRewardInfo>(0)->nCnt), Lang(Say::Glimmer)));
    // Only the leading number is read, whatever unit follows it. The label must begin with a
    // number, or the conversion throws.
    EXPECT_GT(std::stoi(TextOf("lbl_AD_Reward_Time_Value")), 90) << "the reward's own rest is the longer one";
    while (my().GetNextMovieAdReward().infoReward) my().SetMovieAdView();
    // The day's rewards have just been used up in the record. A little over a second lets the
    // button notice; it must then speak of tomorrow and count no time.
    Wait(1.1);
    EXPECT_EQ(TextOf("lbl_AD_Reward_Cost_Value"), Lang(Say::MoreToWatchTomorrow));
    EXPECT_FALSE(Sees("lbl_AD_Reward_Time_Value"));
    ExpectFlawless("UI_InGame_Base", "hud_no_more_gifts");
}
