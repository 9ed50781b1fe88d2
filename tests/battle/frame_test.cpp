// What lies over the battle, below the HUD.
#include "app/messages/battle.h"
#include "app/messages/tests.h"
#include "battle/windows/frame.h"
#include "battle/windows/pvp_ready.h"
#include "battle/windows/text_info.h"
#include "engine/drawing/stage.h"
#include "fighter.h"
#include "records/combat_messages.h"
#include "texts/battle.h"
#include "texts/contents.h"
#include "ui/resource_mgr.h"

// Sets up a quiet battle in which windows, numbers and marks appear only when a test asks for
// them, by a direct call or a posted message. Tests then wait, look for the widgets by name and
// read their text, colour or place. Many of these things vanish by themselves, so the waits are
// part of what is checked.
class BattleFrame : public Fighter {
protected:
    void SetUp() override { // nobody strikes
        Fighter::SetUp();
        // While this flag is set the stage's title is held back, so it can't lie over what the
        // other tests look at.
        hero().m_bIsFisrtEnter = true;
        Cheat("::nohit");
        for (auto* pMonster : Monsters()) pMonster->Hide();
        Wait(1);
    }
    // Fills only what the damage numbers read. A test that needs a striker or a victim has to add
    // the keys itself.
    static Ptr<_DmgInfo> Blow(int32_t nDmg, ITEM_EQUIPPOS nWeapon = {}, bool bIsCritical = false) {
        auto p = Make<_DmgInfo>();
        p->nDmg = nDmg;
        p->nWeaponEquipPos = nWeapon;
        p->bIsCritical = bIsCritical;
        return p;
    }
    // Takes shares of the screen, 0 to 1, and gives the point 20 in front of the camera as it
    // stands now; 1.1 lies just past the right edge.
    vec3 InWorld(float x, float y) { return Camera::Main(client->engine.world)->ViewportToWorld({x, y, 20}); }
};

TEST_F(BattleFrame, ANumberTellsWhatKindOfBlowItWas) {
    // A blow of 0 reads as missed even when it is marked critical. Otherwise the side struck
    // decides between white and orange, and a critical blow on the hero's side is red and has
    // words around its number.
    const struct {
        int32_t nDmg;
        bool bIsCritical, bOnMySide;
        std::string szText;
        Color color;
    } cases[] = {{7, false, false, "7", {1, 1, 1, 1}},
                 {7, false, true, "7", {1, 0.56f, 0, 1}},
                 {12, true, true, Lang(Say::CriticalBlow, 12), {1, 0, 0, 1}},
                 {0, true, false, Lang(Say::Missed), {1, 0.89f, 0.35f, 1}}};
    for (auto& c : cases) {
        UI_InGame_TextInfo::ShowDamage(Blow(c.nDmg, {}, c.bIsCritical), hero().position(), c.bOnMySide);
        Wait();
        EXPECT_EQ(TextOf("UI_InGame_DamageText"), c.szText);
        EXPECT_EQ(*Find("lbl_DamageText").Get<UILabel>()->color, c.color);
        // The number must be gone before the next case, which looks for it by the same name.
        Wait(0.7);
        EXPECT_FALSE(Sees("UI_InGame_DamageText"));
    }
}

TEST_F(BattleFrame, BlowsThatLandTogetherCanBeRead) {
    // Six blows on three places put two numbers on each spot; the fifth is critical, so its text
    // is longer than the rest.
    for (int32_t i = 0; i < 6; ++i) { // on three who stand side by side
        const vec3 aside(-1.2f * float(i % 3), 0, 0);
        UI_InGame_TextInfo::ShowDamage(Blow(28'886 + i, {}, i == 4), hero().position() + aside, false);
    }
    Wait();
    Picture("blows");
    const auto numbers = FindAll("lbl_DamageText");
    ASSERT_THAT(numbers, testing::SizeIs(6));
    for (auto* pOne : numbers)
        for (auto* pOther : numbers) {
            const vec2 way = glm::abs(PixelOf(*pOne) - PixelOf(*pOther));
            const vec2 size = (pOne->Get<UILabel>()->PrintedSize() + pOther->Get<UILabel>()->PrintedSize()) * 0.5f;
            // Two labels are clear of each other when their centres are further apart than half of
            // both sizes together: widths of 100 and 140 need more than 120. In height a fifth of
            // overlap is allowed.
            EXPECT_TRUE(pOne == pOther || way.x > size.x || way.y > size.y * 0.8f)
                << *pOne->Get<UILabel>()->text << " and " << *pOther->Get<UILabel>()->text;
        }
}

TEST_F(BattleFrame, ANumberKeepsToItsPlaceInTheWorld) {
    Resize(1600, 1000);
    UI_InGame_TextInfo::ShowDamage(Blow(5, ITEM_EQUIPPOS::WEAPON_MISSILE), InWorld(0.75f, 0.5f), false);
    Wait();
    // The point is a quarter of the screen right of the centre, and 480 is a quarter of 1920: the
    // place is counted in the panel's own units, not in the 1600 pixels. The number floats 30
    // above it.
    EXPECT_LT(glm::distance(Find("UI_InGame_DamageText").transform.LocalPosition(), vec3(480, 30, 0)), 1);
    Wait(0.7);

    const vec3 vOutside = InWorld(1.1f, 0.5f);
    UI_InGame_TextInfo::ShowDamage(Blow(6), vOutside, false);
    Wait();
    EXPECT_FALSE(Sees("UI_InGame_DamageText"));
    // Going part of the way brings the point into view while the number still lives. It must then
    // show its own 6, not the 5 of the number before.
    hero().PlaceAt(glm::mix(hero().position(), vOutside, 0.4f));
    Wait();
    EXPECT_EQ(TextOf("UI_InGame_DamageText"), "6") << "and not what it said before";
}

TEST_F(BattleFrame, TheHeroHasAPlate) {
    EXPECT_THAT(TextOf("UI_InGame_UnitName"), HasSubstr("Anna"));
    hero().m_pMissionPCInfo()->nNowHP = hero().m_pMissionPCInfo()->nMaxHP / 2;
    Wait();
    EXPECT_NEAR(*Find("spr_Unit_HpGauge").Get<UISprite>()->fillAmount, 0.5f, 0.02f);
}

TEST_F(BattleFrame, TheTitleNamesTheStageAndGoes) {
    hero().m_bIsFisrtEnter = true; // the loading picture or the board of events lies over it
    Post<_Msg4Client_VDL_ShowTitle>();
    // The message is posted once and not again after the flag is cleared, so the title has to wait
    // for its moment and not be lost.
    Wait(5);
    EXPECT_FALSE(Sees("lbl_MissionTitle_Title"));
    hero().m_bIsFisrtEnter = false;
    Wait(1);
    EXPECT_THAT(TextOf("UI_InGame_MissionTitle"),
                testing::MatchesRegex(Lang(Say::DungeonStage, 1) + " . " + Lang(Say::WhoStandsThere, ".+")));
    EXPECT_THAT(Flaws("UI_InGame_MissionTitle"), IsEmpty());
    Picture("battle_title");
    K7DAziMgr::pUserData()->pcinfo->nBattleStage = 100; // she fell in the stage before
    Post<_Msg4Client_VDL_ShowTitle>();
    Wait(1);
    EXPECT_THAT(TextOf("UI_InGame_MissionTitle"), testing::EndsWith(Lang(Say::WhoForgotWhoWon, "")));
    Wait(1.5);
    EXPECT_FALSE(Sees("UI_InGame_MissionTitle"));
}

TEST_F(BattleFrame, WarningsAndMarksComeAndGo) {
    auto life = [&](float fShare) {
        Post<_Msg4Client_InGame_MainPlayerHp>([&](auto& msg) { msg.fHpPercent = fShare; });
        Wait();
        return Sees("txr_LowHpWarning");
    };
    // The limit itself doesn't warn; the share has to fall below 0.3.
    EXPECT_FALSE(life(0.3f));
    EXPECT_TRUE(life(0.29f));

    auto marks = [&](const char* szWindow) { return Find(szWindow).GetInChildren<UITexture>().size(); };
    // A blow of 0 leaves no mark. Oil comes on top only at half life or less: 51 of 100 is still
    // too much, 50 is enough. Only whether there are marks is asked, not how many.
    auto hurt = [&](int32_t nDamage) {
        for (int i = 0; i < 60; ++i) Post<_Msg4Client_InGame_MainPlayer_Damaged>([&](auto& m) { m.nDamage = nDamage; });
        Wait();
        return std::pair(marks("UI_InGame_DamagedEffect_M") > 0, marks("UI_InGame_DamagedOilEffect") > 0);
    };
    hero().m_nMaxHp = 100;
    hero().m_nNowHp = 51;
    EXPECT_EQ(hurt(0), std::pair(false, false));
    EXPECT_EQ(hurt(1), std::pair(true, false));
    hero().m_nNowHp = 50;
    EXPECT_EQ(hurt(1), std::pair(true, true));
    Picture("battle_hurt");
    Wait(2);
    EXPECT_EQ(hurt(0), std::pair(false, false));
}

// The popup opens, but the phase stays at Playing, so the battle goes on beneath it.
TEST_F(BattleFrame, TheBackKeyAsksNothing) {
    Back();
    ExpectFlawless("UI_Common_Popup", "battle_pause");
    EXPECT_EQ(Message(), Lang(Say::TakeYourTime));
    EXPECT_EQ(SceneMgr_InGame::nPhase(), SceneMgr_InGame::Phase::Playing);
}

// A line is sent by the button or by its line break. The list keeps four, newest first, so after
// five letters e is at the front, b at the back and a is gone.
TEST_F(BattleFrame, ADeveloperTypesHisWordsIntoTheChat) {
    Type("trn_Chatting_Input", "::cash 77");
    Tap("btn_Chatting_Send");
    EXPECT_EQ(K7DAziMgr::GetMyCash(), 77);
    for (auto* szLine : {"a\n", "b\n", "c\n", "d\n", "e\n"}) Type("trn_Chatting_Input", szLine);
    auto& lines = UI_InGame_Frame::Instance()->m_lstChatting_Info;
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines.front().szChat + lines.back().szChat, "eb");
}

TEST_F(BattleFrame, TheCountdownShowsEachNumberForItsSecond) {
    auto& window = Load<UI_InGame_PVP_Ready>();
    window.StartCountDown();
    // This puts each look at 0.4 of a second into its picture, away from the change. The start
    // picture stands for two seconds, hence twice in the list.
    Wait(0.4);
    for (auto* szPicture : {"RVR_Reward_Number_5", "RVR_Reward_Number_4", "RVR_Reward_Number_3", "RVR_Reward_Number_2",
                            "RVR_Reward_Number_1", "PVP_GameStart", "PVP_GameStart"}) {
        EXPECT_EQ(*Find("txr_PVP_Ready_CountDown").Get<UITexture>()->mainTexture,
                  ResourceMgr::GetResource<Texture>(szPicture));
        EXPECT_EQ(TextOf("UI_InGame_PVP_Ready"), Lang(Say::GetReady));
        Wait(1);
    }
    EXPECT_FALSE(window.m_bIsShow);
}

TEST_F(BattleFrame, AfterAMissionItOffersTheNextOrTheSame) {
    Post<_Msg4Client_UI_InGame_NextStage_Popup>([](auto& msg) { msg.bIsVictory = false; });
    Wait(1);
    ExpectFlawless("UI_InGame_NextStage_Popup", "battle_next_stage");
    EXPECT_EQ(TextOf("pref_FrameWork_Button_TypeC_Next"), Lang(Say::OnceMore));
    EXPECT_FALSE(Sees("UI_InGame_Spinner"));
    Tap("pref_FrameWork_Button_TypeC_Lobby");
    EXPECT_TRUE(Last<_Msg4Client_GO_TO_LOBBY>());

    UI_BaseAnyPopup::Find("UI_InGame_NextStage_Popup")->Hide();
    Load("UI_Result_Fail_Notice").Show();
    ExpectFlawless("UI_Result_Fail_Notice", "battle_fail_notice");
    // The camera is looked for among switched-off objects too, and it must draw into a target of
    // its own.
    EXPECT_TRUE(Load("Object_InGame_Camera_Bombing").GetGameObject().GetInChildren<Camera>(true).at(0)->target);
}

// One message carries an empty entry and the same blow twice; the first must be skipped and the
// pair listed once. A blow that leaves 1 life lists nobody. The wait of 1.1 seconds passes the
// limit, so the same victim may be listed again.
TEST_F(BattleFrame, AVictimIsListedOnceASecond) {
    Load("UI_InList").Show();
    auto kill = [&](int32_t nNowHp) {
        auto pBlow = Blow(1, ITEM_EQUIPPOS::WEAPON_MISSILE);
        pBlow->fromKey = hero().m_pMissionObjKey();
        pBlow->toKey = Make<_MissionObjKey>(4711, 2, true);
        pBlow->nNowHp = nNowHp;
        Post<SM_K7_Req_Hit>([&](auto& msg) { msg.listDmgInfo = {nullptr, pBlow, pBlow}; });
        Wait(1.1);
        return FindAll("UI_InList_ListItem").size();
    };
    EXPECT_EQ(kill(1), 0u);
    EXPECT_EQ(kill(0), 1u);
    EXPECT_THAT(TextOf("UI_InList"), HasSubstr("Anna"));
    EXPECT_EQ(kill(0), 2u);
}

// Angles run clockwise from 0 up to 360, so left is 270 and not -90.
TEST(BattleAngles, GoOnceRound) {
    for (auto [target, fAngle] : {std::pair(kRight, 90), {-kRight, 270}, {kForward, 0}, {-kForward, 180}})
        EXPECT_NEAR(UI_InGame_Frame::ConvertAngle(kForward, target), fAngle, 0.01);
}
