// The windows over an air combat, each loaded by hand over the battle of the road.
#include "app/option_value_mgr.h"
#include "battle/contents_loader.h"
#include "battle/older/launchers.h"
#include "battle/skills/skill_base.h"
#include "battle/windows/frame.h"
#include "engine/drawing/stage.h"
#include "fighter.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "records/older/friends.h"
#include "screens/older/flight/controller.h"
#include "screens/older/flight/kills.h"
#include "screens/older/flight/radar.h"
#include "screens/older/flight/radio.h"
#include "screens/older/flight/skill_notices.h"
#include "screens/older/flight/targets.h"
#include "service/battle_questions.h"
#include "state/older_user_data.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/guides.h"
#include "tables/missions.h"
#include "tables/skills.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/resource_mgr.h"

// The battle of the road supplies the units and the room, while each window is loaded alone over
// it. Messages are posted as if the room had sent them, and units are held still so that positions
// and life change only when a test changes them.
class Cockpit : public Fighter {
protected:
    void SetUp() override {
        Fighter::SetUp();
        // Tests take the first monster without asking, so there has to be one before they start.
        ASSERT_TRUE(WaitUntil([] { return !Monsters().empty(); }));
        SceneMgr_InGame::m_pInGameFrame()->Hide(); // the road's own windows, and its pause
        Freeze();
    }
    ~Cockpit() override { // a start only adds to the tables: the next test would find this one's rows
        // The battle is ended before its tables are dropped, since what still runs may read them.
        Quit();
        InfozMgr::SetInstance(nullptr);
    }
    // Reaches just the units that exist at this moment, which is why Spawn calls it again for each
    // newcomer.
    static void Freeze() {
        for (auto* pUnit : SceneMgr_InGame::GetUserList()) pUnit->m_bGameStart = false;
        for (auto* pUnit : Monsters()) pUnit->m_bGameStart = false;
    }
    static int64_t Me() { return K7DAziMgr::GetMyPilotIdx(); }

    // Asks the window to show itself and returns it whether it does or not; the large map and the
    // result, for instance, stay hidden until their own message comes.
    UI_Base& Shown(const std::string& szWindow) {
        auto& window = Load(szWindow);
        window.Show();
        Wait();
        return window;
    }
    template <class M> void Tell(auto fill) {
        Post<M>(fill);
        Wait();
    }
    // Counts over everything heard since the list was last cleared. A test that wants to count
    // from a certain point clears it there.
    template <class M> size_t Count() {
        return std::ranges::count_if(heard, [](auto& p) { return As<M>(p.get()) != nullptr; });
    }
    template <class T> T& Widget(std::string_view path) { return *Ref<T>(Find(path).Get<T>()); }
    bool Shows(std::string_view path, const char* szPicture) {
        return *Widget<UITexture>(path).mainTexture == ResourceMgr::GetResource<Texture>(szPicture);
    }

    static Ptr<_MissionObjKey> Key(int64_t nObjKey, bool bIsNpc = false) {
        auto pKey = Make<_MissionObjKey>();
        pKey->nObjKey = nObjKey;
        pKey->bIsNpc = bIsNpc;
        return pKey;
    }
    // nNowHp is the life left after the blow, so 0 means that it was the last one.
    static Ptr<_DmgInfo> Blow(Ptr<_MissionObjKey> from, Ptr<_MissionObjKey> to, int32_t nNowHp) {
        auto pBlow = Make<_DmgInfo>();
        pBlow->fromKey = from;
        pBlow->toKey = to;
        pBlow->nNowHp = nNowHp;
        return pBlow;
    }
    // Goals measured in life are given team 1 and the others team 2. Their text is looked up under
    // 7, which a test can fill with AddLine(7, ...).
    static Ptr<_MissionBoardInfo> Goal(const char* szGroup, int32_t nNow, int32_t nMax, bool bUseHpValue = false) {
        auto pGoal = Make<_MissionBoardInfo>();
        pGoal->szTargetGroup = szGroup;
        pGoal->nNow = nNow;
        pGoal->nMax = nMax;
        pGoal->bUseHpValue = bUseHpValue;
        pGoal->nTeam = bUseHpValue ? 1 : 2;
        pGoal->nMissionStringIdx = 7;
        return pGoal;
    }
    // The new pilot starts as a copy of the hero's record, so whatever is not set here equals the
    // hero's. He is known to the room after this but has no airplane until Spawn.
    static Ptr<_MissionPCInfo> AddPilot(int64_t nPilotIdx, const char* szName, int32_t nTeam = 1) {
        auto pPilot = Make<_MissionPCInfo>(*hero().m_pMissionPCInfo());
        pPilot->nPilotIdx = nPilotIdx;
        pPilot->szNickName = szName;
        pPilot->nTeam = nTeam;
        K7DAziMgr::AddMissionPCInfo(pPilot);
        return pPilot;
    }
    // The pilot must have been added first. The unit is built over several frames, so the wait
    // comes before anything touches it, and it is then declared alive by hand.
    Unit_Base& Spawn(const Ptr<_MissionPCInfo>& pPilot) {
        SceneMgr_InGame::m_pContentsLoader()->SpawnPlayer(pPilot);
        auto& unit = *Ref<Unit_Base>(SceneMgr_InGame::GetUser(pPilot->nPilotIdx));
        EXPECT_TRUE(WaitUntil([&] { return unit.m_bIsReady; }, 5));
        unit.m_bIsLive = true;
        Freeze();
        return unit;
    }
    static void AddLine(int32_t nGroup, int32_t nIdx, const std::string& szText) { // of this mission
        const std::string szMission = K7DAziMgr::GetMissionRoomClassifiedIdx();
        // The room is pointed at the mission's own index, so that the texts are looked for where
        // they are added below.
        K7DAziMgr::m_pMissionRoomInfo()->szBattleSetupIdx = szMission;
        auto* pTexts =
            const_cast<After_MissionStringInfoz*>(InfozLib::Sheet<After_MissionStringInfoz>().Find(szMission));
        if (!pTexts) pTexts = &InfozMgr::Instance().Add<After_MissionStringInfoz>(szMission);
        // Lines are kept by group and, within it, by number. A second call with the same pair
        // replaces the line.
        auto pLine = pTexts->_data[std::to_string(nGroup)][nIdx] = Make<MissionStringInfo>();
        pLine->nIdx = nIdx;
        pLine->szString_KOR = szText;
    }
    static void NameMission(const char* szName) {
        auto& area = InfozMgr::Instance().Add<After_AreaInfoz_Origin>(K7DAziMgr::GetMissionRoomClassifiedIdx());
        // Both sides get the same name, so the result does not depend on the nation the hero flies
        // for.
        area.nNameIdx_Axis = area.nNameIdx_Alliance = 1;
        InfozMgr::Instance().Add<MissionName>(1).szString_KOR = szName;
    }
    // Leaving takes a while, so up to ten seconds are allowed for the hero to vanish. The log is
    // taken as proof that the battle was really unloaded.
    void ExpectToLeave() {
        EXPECT_TRUE(WaitUntil([] { return !SceneMgr_InGame::pMainPlayer(); }, 10));
        EXPECT_THAT(TakeLog(), testing::Contains("Log ~~!! Unload()"));
    }
    // The tests below read these numbers back from the result: 125 seconds as 2:05, and 50 of 200
    // life as 25%. Wave 100 is a victory and 900 a defeat. Two of the stars are earned.
    void EndMission(int32_t nWaveIdx) {
        Tell<SM_K7_Msg_MissionEnd>([&](auto& msg) {
            msg.nWaveIdx = nWaveIdx;
            msg.nRewardGhem = 12500;
            msg.nRewardExp = 340;
            auto& rank = *(msg.missionClearRankInfo = Make<_MissionClearRankInfo>());
            rank.bClearStar = rank.bTimeStar = true;
            rank.nClearSec = 125;
            auto& mine = *(rank.missionRecordz[Me()] = Make<_MissionRecord>());
            mine.nRank = 1;
            mine.nTotalKillCnt = 14;
            mine.nTotalAttackDmg = 52000;
            mine.nRemainHP = 50;
            mine.nMaxHP = 200;
            mine.nTotalAttackedDmg = 1500;
            mine.nTotalAttackedCnt = 9;
            (rank.battleRewardz[Me()] = Make<_BattleReward>())->nItemInfoIdxz = {17023};
        });
    }
};

// -- Controls

TEST_F(Cockpit, TheControllerFollowsTheWeaponsOfThePlane) {
    // The row in the table itself is changed, so it must be done before the panel is loaded and
    // reads which weapons the airplane carries.
    auto& row = const_cast<AirplaneInfo&>(*hero().m_pAirplaneInfo());
    row.bIsBomb = row.bIsTorpedo = row.bIsBomberHeavy = true;
    // Of the weapons the airplane may carry, the torpedoes alone get a launcher here. The bomb
    // button therefore has to show its disabled picture.
    auto* pTorpedoes = Launcher_Base::Mount(hero(), ITEM_EQUIPPOS::WEAPON_TORPEDO);
    auto& panel = Load<UI_InGame_Controller>();
    hero().SendMsg_UnitState(false);
    Wait();
    EXPECT_FALSE(panel.m_bIsShow);
    hero().SendMsg_UnitState();
    Wait();
    EXPECT_EQ(panel.GetButtonIconName(ITEM_EQUIPPOS::WEAPON_BOMB), "Vantor_Bomb_Disabled") << "it has no launcher";
    EXPECT_EQ(panel.GetCrosshairIconName(1), "UI_Crosshair_SubWeapon_Torpedo");
    EXPECT_TRUE(Shows("txr_Button_Icon1", "Vantor_Torpedo") && Sees("trn_Button6") && !Sees("trn_Button2"));
    // The number on the button follows the launcher without a message.
    pTorpedoes->_nMagazineCnt = 2;
    Wait();
    EXPECT_EQ(TextOf("lbl_Button1"), "2");
    EXPECT_FLOAT_EQ(Widget<UITexture>("txr_Gauge_Value1").fillAmount, pTorpedoes->fCooling());
    ExpectFlawless("UI_InGame_Controller", "cockpit_controller");
    // There is no button 7, and the call must pass without touching another.
    panel.SetButtonLabel(7, "no such button");
    panel.SetButtonActive(UI_InGame_Controller::BOOST, false);
    EXPECT_FALSE(Sees("txr_Button_Icon3"));

    Tell<_Msg4Client_CoolTime>([](auto&) {});
    EXPECT_TRUE(hero().m_pSkill_MainPlayer()->m_bCoolingRemove4Test);
    Tell<_Msg4Client_InGame_MainPlayer_AutoPlay>([](auto& msg) { msg.bDoAuto = true; });
    EXPECT_FALSE(Sees("trn_TouchStickControl"));
    EndMission(100);
    // News of the hero's life would otherwise bring the panel up; after the end of the mission it
    // must not.
    Tell<_Msg4Client_InGame_MainPlayerHp>([](auto& msg) { msg.nNowHp = 5; });
    EXPECT_FALSE(panel.m_bIsShow);
}

TEST_F(Cockpit, FlyingByItselfTradesTheButtonsForTheDragArea) {
    auto& buttons = Shown("UI_Controller");
    Shown("UI_InGame_AutoPlay");
    auto& area = static_cast<UI_InGame_TouchPanel&>(Shown("UI_InGame_TouchPanel"));
    // Whether there is a stick depends on the player's option, so the test compares with it and
    // holds for either setting.
    EXPECT_EQ(Sees("trn_TouchStickControl"), OptionValueMgr::bControlJoyStick());
    ExpectFlawless("UI_Controller", "cockpit_simple");
    EXPECT_FALSE(Sees("trn_TouchPanel"));
    Tap("btn_AutoPlay");
    EXPECT_TRUE(Sees("trn_AutoPlay_On") && !buttons.m_bIsShow);

    // Ten units are too little to count as a drag, so nothing may be sent for them.
    Drag("trn_TouchPanel", {10, 0});
    EXPECT_EQ(Count<_Msg4Client_InGame_TouchDrag>(), 0u);
    const float fBefore = area.m_fDirection_X;
    Drag("trn_TouchPanel", {300, 0});
    ASSERT_GT(Count<_Msg4Client_InGame_TouchDrag>(), 1u);
    // The last message holds the whole turn since the drag began and not just the step of the last
    // frame.
    EXPECT_NEAR(Last<_Msg4Client_InGame_TouchDrag>()->fDirection_X, area.m_fDirection_X - fBefore, 1e-4);

    // A click reported by the guide ends the flight by itself and gives the buttons back.
    Tell<_Msg4Client_Tutorial_Guide_ButtonClicked>([](auto& msg) { msg.nButtonIdx = 9001; });
    EXPECT_TRUE(buttons.m_bIsShow && !Sees("trn_TouchPanel") && !Sees("trn_AutoPlay_On"));
}

TEST_F(Cockpit, ThePauseWaitsForTheBattleAndLeavesWithoutAResult) {
    auto& result = Load("UI_InGame_Result");
    Shown("UI_PauseButton");
    ExpectFlawless("UI_PauseButton", "cockpit_pause");
    // Before the room has said that the battle is ready, the button must do nothing.
    Tap("btn_PauseButton");
    EXPECT_FALSE(Sees("UI_Common_Popup"));
    Tell<SM_K7_Req_MissionReady>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.MissionRoomInfo = K7DAziMgr::m_pMissionRoomInfo();
    });
    EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(Say::GiveUpThisFight)));
    // A duel and a front each have a question of their own. The type is swapped just for the tap
    // and put back after it, so that the rest of the test goes on with the battle it began with.
    for (auto [nType, nQuestion] :
         {std::pair{BATTLE_TYPE::PVP, Say::LeaveTheDuel}, {BATTLE_TYPE::RVR, Say::LeaveTheFront}}) {
        Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Cancel");
        const BATTLE_TYPE nBefore = std::exchange(K7DAziMgr::m_pMissionRoomInfo()->nBattleType, nType);
        Tap("btn_PauseButton");
        EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(nQuestion)));
        K7DAziMgr::m_pMissionRoomInfo()->nBattleType = nBefore;
    }
    // While the question stands, the end of the mission must not open the result over it.
    Tell<_Msg4Client_InGame_DoPause_Check>([](auto& msg) { msg.bDoPauseCheck = true; });
    EndMission(100);
    EXPECT_FALSE(result.m_bIsShow);
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_EQ(Count<_Msg4Client_InGame_DoPause_Check>(), 2u);
    ExpectToLeave();
}

TEST_F(Cockpit, ASkillButtonCountsItsCooldownInWholeSeconds) {
    auto& row = const_cast<AirplaneInfo&>(*hero().m_pAirplaneInfo());
    row.bIsGun = true;
    auto pSkill = Make<_SkillItemInfo>();
    pSkill->nInfoIdx = 201;
    pSkill->nUpgrade = 1;
    // The skill has to be in its slot before the hero's skills are set up from his equipment.
    hero().m_pMissionPCInfo()->dicEquipped->Add(ITEM_EQUIPPOS::SKILL1, pSkill);
    auto& skills = *hero().m_pSkill_MainPlayer();
    skills.SetSkillInfo(&hero());
    Load("UI_InGame_Controller");
    hero().SendMsg_UnitState();
    Wait();
    // The next slot has no skill and shows the disabled picture.
    EXPECT_TRUE(Sees("trn_Button_Effect4") && Shows("txr_Button_Icon5", "Vantor_Skill_Disabled"));
    // The cooldown starts when the effect ends, so the effect is added and taken away at once.
    skills.AddSkillState(201, Make<_SkillEffect>());
    skills.DelSkillState(201);
    ASSERT_TRUE(WaitUntil([&] { return skills.fSkill1_CoolTimer() < 1.5f; }));
    EXPECT_TRUE(TextOf("lbl_Button4") == "1" && !Sees("trn_Button_Effect4"));
    Picture("cockpit_cooldown");
    // From less than 1.5 seconds, 0.8 later less than 0.7 is left. That is 0 in whole seconds, so
    // the button already shows itself ready.
    Wait(0.8);
    EXPECT_TRUE(!Sees("trn_Gauge_Back4") && Sees("trn_Button_Effect4"));
}

// -- Notices

TEST_F(Cockpit, EffectsCountDownWithoutTouchingTheRoomsRecord) {
    auto& notice = Shown("UI_Ingame_Skill_Notice");
    // Hands the effect straight to the notice, so no other window takes part, and returns the
    // record so that the test can see whether it was changed.
    auto add = [&](int32_t nSkill, int32_t nSeconds, int64_t nOn) {
        auto pEffect = Make<_SkillEffect>();
        pEffect->nInfoIdx = nSkill;
        pEffect->nPeriodSec = nSeconds;
        pEffect->objKey = Key(nOn);
        auto pMsg = Make<SM_K7_Msg_SkillEffectAdd>();
        pMsg->nErrCode = ERRCODE::SUCCESS;
        pMsg->listSkillEffect = {pEffect};
        static_cast<Custom_Behaviour&>(notice).DoMsg(pMsg.get());
        return pEffect;
    };
    auto pFirst = add(201, 30, Me());
    add(202, 0, Me());
    // This one lies on another pilot.
    add(203, 30, Me() + 1);
    add(207, 9'100'000, Me());
    add(205, 40, Me());
    add(206, 50, Me());
    // Refreshing ten times in a row must not take time off the count. After three seconds 30 has
    // become 27.
    for (int i = 0; i < 10; ++i) notice.RefreshUI();
    Wait(3);
    EXPECT_EQ(TextOf("lbl_Ingame_Skill_Notice_Count00"),
              Format("{0} 27{1}", Lang(Say::Another), Lang(Say::SecondsShort)));
    // The record belongs to the room, so the notice has to count on a number of its own.
    EXPECT_EQ(pFirst->nPeriodSec, 30);
    EXPECT_FALSE(Sees("lbl_Ingame_Skill_Notice_Count01"));
    ExpectFlawless("UI_Ingame_Skill_Notice", "cockpit_effects");
    Tell<SM_K7_Msg_SkillEffectDel>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.objKey = Key(Me());
        msg.listEffInfoIdx = {201};
    });
    // With 201 gone the rows close up, and 206 moves to the third place.
    EXPECT_EQ(TextOf("lbl_Ingame_Skill_Notice_Name02"), Lang(Infoz<SkillInfo>(206)->nName_Idx));

    Load<UI_InGame_Skill_Activation>().SetITEM_EQUIPPOS(ITEM_EQUIPPOS::SKILL2);
    // The window was bound to the second slot, so news of the first must leave it shut.
    for (auto nSlot : {ITEM_EQUIPPOS::SKILL1, ITEM_EQUIPPOS::SKILL2}) {
        Tell<SM_VD_Msg_SkillSlotOpen>([&](auto& msg) { msg.nSlotPos = nSlot; });
        EXPECT_EQ(Sees("UI_InGame_Skill_Activation"), nSlot == ITEM_EQUIPPOS::SKILL2);
    }
    ExpectFlawless("UI_InGame_Skill_Activation", "cockpit_slot");
    Tap("UI_InGame_Skill_Activation/btn_FrameWork_Button");
    EXPECT_FALSE(Sees("UI_InGame_Skill_Activation"));
}

// -- Maps

TEST_F(Cockpit, TheRadarShowsWhoIsWhere) {
    auto& radar = Shown("UI_InGame_RadarPanel");
    auto& monster = *Monsters()[0];
    // The radar draws no airplane until the units have announced themselves.
    EXPECT_FALSE(Sees("txr_Radar_PlaneIcon") || Sees("trn_Altimeter_Bar"));
    hero().SendMsg_UnitState();
    monster.SendMsg_UnitState();
    Tell<_Msg4Client_InGame_MainPlayerHp>([](auto& msg) { msg.fHpPercent = 0.3f; });
    Wait();
    EXPECT_EQ(*Widget<UISprite>("spr_HpGauge").color, Color(1, 0.6f, 0, 1));
    EXPECT_EQ(*Widget<UISprite>("spr_RadarMarker").color, Color(1, 0, 0, 1));
    ExpectFlawless("UI_InGame_RadarPanel", "cockpit_radar");

    auto& picture = Widget<UITexture>("txr_Radar_Minimap");
    // Gives a place as a share of the picture's width, counted from its middle.
    auto placeOf = [&](const char* szName) {
        return vec2(picture.GetTransform().ToLocal(Find(szName).transform.Position())) / float(*picture.width);
    };
    monster.position({600, 3, -600});
    hero().position({0, 250, 0});
    hero().rotation(Euler({0, 90, 0}));
    radar.RefreshUI();
    // 600 units from the centre of the world come out as 0.5, so the picture covers 1200 units
    // from edge to edge.
    EXPECT_LT(glm::distance(placeOf("spr_RadarMarker"), vec2(0.5f, -0.5f)), 0.01f);
    EXPECT_LT(glm::length(placeOf("txr_Radar_PlaneIcon")), 0.01f);
    EXPECT_NEAR(Find("txr_Radar_PlaneIcon").transform.Up().x, 1, 0.01) << "it points east";
    // A height of 250 puts the bar at 110.
    EXPECT_EQ(Find("trn_Altimeter_Bar").transform.LocalPosition().y, 110);

    monster.SendMsg_UnitState(false);
    Wait();
    EXPECT_FALSE(Sees("spr_RadarMarker"));

    Spawn(AddPilot(77, "Bert")).SendMsg_UnitState();
    Wait();
    // A mate is blue where the monster was red; colours go by team.
    EXPECT_EQ(*Widget<UISprite>("spr_RadarMarker").color, Color(0, 0, 1, 1));
    auto* pBlip = radar.GetGameObject().GetInChildren<UI_InGame_RadarMarker>().at(0);
    for (int64_t nCaster : {77, 78}) {
        auto pMsg = Make<SM_K7_Msg_SkillEffectAdd>();
        // The list holds a null after the real effect, and the marker must get past it. The skill
        // is its own only if the caster is the pilot it stands for: 77, not 78.
        pMsg->listSkillEffect = {Make<_SkillEffect>(), nullptr};
        pMsg->listSkillEffect[0]->fromObjKey = Key(nCaster);
        static_cast<Custom_Behaviour*>(pBlip)->DoMsg(pMsg.get());
        EXPECT_EQ(pBlip->m_bIsMySkill, nCaster == 77);
    }
}

TEST_F(Cockpit, ATapOnTheLargeMapMarksThatPlaceOfTheWorld) {
    NameMission("Over the orchard");
    Shown("UI_InGame_RadarPanel");
    auto& map = Shown("UI_InGame_Minimap");
    EXPECT_FALSE(map.m_bIsShow) << "only its activation opens it";
    hero().SendMsg_UnitState();
    Monsters()[0]->SendMsg_UnitState();
    Tap("btn_Radar");
    Wait();
    EXPECT_EQ(TextOf("UI_InGame_Minimap"), "Over the orchard | " + hero().m_szUnitName());

    // The point is 145 to the right of and below the middle of the map. The tap further down must
    // give 300 and -300 in the world, as for a map 580 wide that covers 1200 units.
    const vec2 quarter = client->engine.world.screen / 2.f + vec2(145, -24 - 145); // the map's middle lies lower
    client->engine.input.Press(quarter);
    Frame();
    client->engine.input.Release(quarter);
    Wait();
    ASSERT_TRUE(Last<_Msg4Client_InGame_Minimap_Touch>());
    const vec3 marked = Last<_Msg4Client_InGame_Minimap_Touch>()->vMarkedPos;
    // A pixel covers about two units here, so the place may be off by up to three.
    EXPECT_LT(glm::distance(marked, vec3(300, 100, -300)), 3);
    // The reference becomes empty when the object is destroyed. That is how the end of the test
    // sees that the pointer goes along with the map.
    Ref<GameObject> pPointer;
    for (auto* pRoot : client->engine.world.Roots())
        if (pRoot->GetGameObject().name.starts_with("EFF_Terrain_Pointer")) pPointer = &pRoot->GetGameObject();
    EXPECT_TRUE(pPointer->Active() && pPointer->transform.Position() == marked);
    ExpectFlawless("UI_InGame_Minimap", "cockpit_map");
    // Once the hero has arrived, both the pointer on the ground and the marker on the map have to
    // go.
    Tell<_Msg4Client_InGame_TargetMove_Finish>([](auto&) {});
    EXPECT_FALSE(pPointer->Active() || Sees("trn_Minimap_Marker"));

    Back();
    // Closing by the back key must also tell the others that the map is no longer active.
    EXPECT_FALSE(map.m_bIsShow || Last<_Msg4Client_InGame_Minimap_Activate>()->bActivate);
    client->engine.world.Destroy(&map.GetGameObject());
    Wait();
    EXPECT_FALSE(pPointer);
}

// -- Goals and scores

TEST_F(Cockpit, TheCountdownTakesTheFirstRowOfTheGoals) {
    AddLine(7, 1, "The mill");
    Shown("UI_InGame_TargetList");
    // Felled enemies, a goal measured in life and a finished one are mixed, so that each kind of
    // row is met in one message.
    auto board = [](auto& msg) {
        msg.MissionBoardInfoz = {Goal("TK1", 3, 10), Goal("1", 0, 10), Goal("2", 250, 1000, true), Goal("TK2", 1, 10),
                                 Goal("3", 5, 5)};
    };
    auto row = [&](int n) { return TextOf(Format("pref_InGame_TargetList_ListItem{0}", n)); };
    Tell<SM_K7_Msg_MissionBoard>(board);
    // Most rows read as now and maximum, but the goal measured in life shows 250 alone and leaves
    // the rest to its gauge, at 250 / 1000 = 0.25.
    EXPECT_EQ(row(0) + ", " + row(2) + ", " + row(4),
              Lang(Say::FelledByUs) + " | 3/10, The mill | 250, The mill | 5/5");
    // Of the five goals, 5/5 is the one that is reached.
    EXPECT_EQ(FindAll("UI_TargetList_Check").size(), 1u);
    EXPECT_EQ(*Widget<UISprite>("spr_Target_Gauge").fillAmount, 0.25f);

    // The clock takes row 0 and moves the goals down by one, so the fourth goal is now in row 4.
    Tell<SM_K7_Msg_MissionTimer>([](auto& msg) { msg.nTimerSec = 90; });
    Tell<SM_K7_Msg_MissionBoard>(board);
    // A little over 30 of the 90 seconds are gone, hence 00:59.
    Wait(30);
    EXPECT_EQ(row(0) + ", " + row(4),
              Format("{0} | 00:59, {1} | 1/10", Lang(Say::BattleTimeLeft), Lang(Say::FelledByThem)));
    ExpectFlawless("UI_InGame_TargetList", "cockpit_goals");
    // A shorter board removes the rows that are no longer needed.
    Tell<SM_K7_Msg_MissionBoard>([](auto& msg) { msg.MissionBoardInfoz = {Goal("TK1", 4, 10)}; });
    Tell<SM_K7_Msg_MissionBoard>([](auto& msg) { msg.MissionBoardInfoz.push_back(nullptr); }); // a gap changes no row
    // This is longer than the time left; the clock must stop at 00:00.
    Wait(61);
    EXPECT_EQ(TextOf("UI_InGame_TargetList"), Format("{0} | {1} | 00:00 | {2} | 4/10", Lang(Say::ToDo),
                                                     Lang(Say::BattleTimeLeft), Lang(Say::FelledByUs)));
}

TEST_F(Cockpit, OnlyLivingEnemiesAreInRange) {
    auto& marker = Load<UI_InGame_Marker>();
    auto& fallen = Spawn(AddPilot(77, "Bert", 2));
    auto pMsg = Make<_Msg4Client_InGame_AttackRangeCheck>();
    // The hero himself, a null and a fallen enemy are in the list along with one living monster,
    // and just the last may be kept.
    pMsg->lstTargetz = {&hero(), nullptr, &fallen, Monsters()[0]};
    // Spawn declares its unit alive, so the fall has to come after it.
    fallen.m_bIsLive = false;
    static_cast<Custom_Behaviour&>(marker).DoMsg(pMsg.get());
    ASSERT_EQ(marker.m_lstTargetUnitz.size(), 1u);
    EXPECT_EQ(marker.m_lstTargetUnitz[0].get(), Monsters()[0]);
}

TEST_F(Cockpit, TheScoreOpensTheBoardOfBothSides) {
    auto pBert = AddPilot(77, "Bert", 2);
    pBert->nKillCnt = 1200;
    pBert->nRespawnCnt = 3;
    // Turns 0 into 1 and 1 into 0, so Bert flies for the other nation.
    pBert->nNationCode = 1 - hero().m_pMissionPCInfo()->nNationCode;
    Spawn(pBert);
    Shown("UI_MatchScore");
    Tell<SM_K7_Msg_MissionBoard>([](auto& msg) { msg.MissionBoardInfoz = {Goal("TK2", 5, 9), Goal("TK1", 3, 9)}; });
    // Until the clock has been set the scores stay at 0, though the board has already arrived.
    EXPECT_EQ(TextOf("UI_MatchScore"), "0 | 00:00 | 0");
    Tell<SM_K7_Msg_MissionTimer>([](auto& msg) { msg.nTimerSec = 90; });
    // Our own side stands on the left, whatever the order in the message.
    EXPECT_EQ(TextOf("UI_MatchScore"), "3 | 01:29 | 5");
    ExpectFlawless("UI_MatchScore", "cockpit_score");

    for (std::string szBoard : {"UI_InGame_PVP_Popup", "UI_InGame_RVR_Popup"}) {
        auto& board = Shown(szBoard);
        EXPECT_FALSE(board.m_bIsShow);
        Tap("btn_MatchScore_RVR_Popup");
        // In a duel the enemy is red. At a front the colour goes by nation, so Bert is red if he
        // flies for the axis and blue otherwise.
        const bool bIsRed = szBoard == "UI_InGame_PVP_Popup" || pBert->nNationCode == Int(NATION::AXIS);
        EXPECT_THAT(TextOf(szBoard + "/pref_InGame_ScoreSide_" + (bIsRed ? "Red" : "Blue")),
                    testing::ContainsRegex("\\[1/5\\].*Bert.*1,200 . 3$"));
        ExpectFlawless(szBoard, "cockpit_" + szBoard.substr(10, 3));
        Tap(szBoard + "/btn_FrameWork_Button");
        EXPECT_FALSE(board.m_bIsShow || Last<_Msg4Client_InGame_ScoreBoard_Activate>()->bActivate);
        // Both boards open on the same button, so the first has to go before the second is tried.
        client->engine.world.Destroy(&board.GetGameObject());
    }
}

TEST_F(Cockpit, TheFallenWatchTheirTeamMates) {
    auto& observer = Load("UI_InGame_Observer");
    hero().SendMsg_UnitState(false);
    Wait();
    EXPECT_FALSE(observer.m_bIsShow) << "nobody else is there";
    Spawn(AddPilot(77, "Bert"));
    Spawn(AddPilot(78, "Enemy", 2));
    Spawn(AddPilot(79, "Cora"));
    hero().SendMsg_UnitState(false);
    Wait();
    // Each tap goes on to the next mate and from the last back to the first. The enemy, spawned
    // between the two, is passed over.
    for (auto* szName : {"Bert", "Cora", "Bert"}) {
        Tap("UI_InGame_Observer/btn_FrameWork_Button");
        EXPECT_EQ(TextOf("lbl_Observer_UserID"), szName);
        EXPECT_EQ(Last<_Msg4Client_InGame_CameraTarget>()->pTarget->m_szUnitName(), szName);
    }
    ExpectFlawless("UI_InGame_Observer", "cockpit_observer");
}

TEST_F(Cockpit, InADuelTheFallenWatchWhoStruckLast) {
    auto& observer = Load("UI_InGame_Observer");
    Spawn(AddPilot(77, "Bert"));
    Spawn(AddPilot(78, "Enemy", 2));
    K7DAziMgr::m_pMissionRoomInfo()->nBattleType = BATTLE_TYPE::PVP;
    // The blow strikes neither the hero nor a mate, yet the one who dealt it is watched, and in a
    // duel that may be an enemy.
    Tell<SM_K7_Req_Hit>([](auto& msg) { msg.listDmgInfo = {Blow(Key(78), Key(99), 5)}; });
    hero().SendMsg_UnitState(false);
    Wait();
    EXPECT_EQ(TextOf("UI_InGame_Observer"), Lang(Say::Watching) + " | Enemy");
    // A frozen view would leave the watcher without a picture, so the observer answers it by
    // asking for the normal one.
    Tell<_Msg4Client_InGame_CameraView>([](auto& msg) { msg.nViewType = InGameCamera_ViewType::Freeze; });
    EXPECT_EQ(Last<_Msg4Client_InGame_CameraView>()->nViewType, InGameCamera_ViewType::Normal);
    hero().SendMsg_UnitState();
    Wait();
    EXPECT_FALSE(observer.m_bIsShow);
}

// -- Kills

TEST_F(Cockpit, KillsAreCountedInThreeWays) {
    auto& sinceRespawn = Load("UI_InGame_KillCount");
    // A copy, so that the counts reported here do not change the hero's own record.
    auto pMine = Make<_MissionPCInfo>(*hero().m_pMissionPCInfo());
    auto report = [&](int32_t nKills) {
        pMine->nKillCnt = nKills;
        Tell<SM_K7_Msg_MissionUserRefresh>([&](auto& msg) { msg.missionPCInfo = pMine; });
        return TextOf("UI_InGame_KillCount");
    };
    // The first report merely sets the starting point: from 1 to 3 makes 2. The respawn below sets
    // it again at 3, so 4 then counts as 1.
    report(1);
    EXPECT_EQ(report(3), "2 | KILL");
    Picture("cockpit_kills");
    Tell<SM_K7_Msg_MissionUserRespawn>([&](auto& msg) { msg.missionPCInfoz = {pMine}; });
    EXPECT_EQ(report(4), "1 | KILL");
    Wait(2);
    EXPECT_FALSE(sinceRespawn.m_bIsShow);

    auto& inMission = Load<UI_InGame_KillCount_Mission>();
    inMission.DoAddKillCount();
    inMission.DoAddKillCount();
    Wait(4);
    EXPECT_EQ(TextOf("UI_InGame_KillCount_Mission"), "2 | " + Lang(Say::Felled));

    auto& ofMonsters = Load<UI_KillCount>();
    auto pDead = Make<_MissionMakeObj>(), pLiving = Make<_MissionMakeObj>();
    // A life of 1 keeps this one from being counted; the other is left at its default life and
    // counts as dead.
    pLiving->nObjKey = pLiving->nNowHP = 1;
    // The same fallen monster is reported three times. Nine ticks after the first it is not
    // counted again, after ten it is.
    for (auto [nTick, szCount] : {std::pair{5, "1"}, {14, "1"}, {15, "2"}}) {
        ofMonsters.KillCounting(nTick, {pDead, pLiving});
        Wait();
        EXPECT_EQ(TextOf("UI_KillCount"), szCount);
    }
    Wait(3);
    EXPECT_FALSE(ofMonsters.m_bIsShow);
}

TEST_F(Cockpit, EachFallenPlayerIsCalledOnce) {
    AddPilot(77, "Bert");
    AddPilot(78, "Cora");
    AddPilot(79, "Dirk");
    auto& call = Load("UI_InGame_KillEffect");
    Tell<SM_K7_Req_Hit>([](auto& msg) {
        // Two falls are called out of six blows. Pilot 77 is struck twice but counts once, 79
        // keeps 1 life and is then felled by someone else, and 80 is nobody the room knows.
        msg.listDmgInfo = {Blow(Key(Me()), Key(77), 0), Blow(Key(Me()), Key(77), 0), Blow(Key(Me()), Key(79), 1),
                           Blow(Key(77), Key(79), 0),   Blow(Key(Me()), Key(80), 0), Blow(Key(Me()), Key(78), 0)};
    });
    EXPECT_EQ(TextOf("UI_InGame_KillEffect"), Lang(Say::TwoDown) + " | Bert");
    Picture("cockpit_call");
    // The names follow one another, each for less than 1.6 seconds, while the number stays that of
    // the whole message.
    Wait(1.6);
    EXPECT_EQ(TextOf("UI_InGame_KillEffect"), Lang(Say::TwoDown) + " | Cora");
    Wait(1.6);
    EXPECT_FALSE(call.m_bIsShow);
}

// -- Words

TEST_F(Cockpit, ChatLinesComeBackFromTheRoom) {
    auto& chat = Shown("UI_InGame_Chat");
    // The list is loaded but not shown, and still has to collect what is said in the meantime.
    auto& list = Load("UI_InGame_ChattingList");
    for (auto* szLine : {"one", "two", "three", "four", "five"}) {
        Type("UI_InGame_Chat/trn_Chatting_Input", szLine);
        Tap("UI_InGame_Chat/btn_Chatting_Send");
    }
    ExpectFlawless("UI_InGame_Chat", "cockpit_chat");
    list.Show();
    EndMission(100);
    EXPECT_FALSE(chat.m_bIsShow);
    EXPECT_EQ(TextOf("UI_InGame_ChattingList"),
              Format("{0} | five | {0} | four | {0} | three | {0} | two", hero().m_szUnitName()));
}

TEST_F(Cockpit, TheRadioTakesItsTimeForEachLine) {
    // The lines of group 1 are added in reverse, so the order in which they are spoken has to come
    // from their numbers.
    AddLine(1, 2, "Short.");
    AddLine(1, 1, "Thirty letters/nand no more now");
    AddLine(2, 3, "Never mind.");
    auto& radio = Load("UI_InGame_Message");
    auto say = [&](int32_t n) { Tell<SM_K7_Msg_MissionMessage>([&](auto& msg) { msg.nMissionMsgInfoIdx = n; }); };
    // There is no group 9, so the radio stays hidden.
    say(9);
    EXPECT_FALSE(radio.m_bIsShow);
    // Group 2 is cut short at once by group 1, and its line must not come up again later.
    say(2);
    say(1);
    Wait(5.6);
    // The two characters /n in the table stand for a line break. The longer line is still there
    // after 5.6 seconds, while the short one is gone much sooner.
    EXPECT_EQ(TextOf("UI_InGame_Message"), "Thirty letters\nand no more now");
    Picture("cockpit_radio");
    Wait(3);
    EXPECT_EQ(TextOf("UI_InGame_Message"), "Short.");
    Wait(0.7);
    EXPECT_FALSE(radio.m_bIsShow);
}

TEST_F(Cockpit, AWayIsChosenByTapOrAfterTenSeconds) {
    AddLine(11, 1, "Along the river");
    AddLine(12, 1, "Over the hill");
    auto& choice = Load<UI_InGame_Choice>();
    // A deque does not move its elements when it grows, so the address of each row handed over
    // stays good while more are added.
    std::deque<BaseBattleSetupInfo> rows;
    // Waves 5001 and 5002 have two ways each. Wave 5003 has one, which leaves nothing to choose.
    for (auto [nWave, nOption] : {std::pair{5001, 1}, {5001, 2}, {5002, 1}, {5002, 2}, {5003, 1}}) {
        auto& row = rows.emplace_back();
        row.nWaveIdx = nWave;
        row.nKeyOption = nOption;
        row.nObjectIdx = 10 + nOption;
        row.nIsNextWaveKey = nWave == 5001 && nOption == 1 ? -1 : 7777; // the room answers, and stays where it is
        choice.SetInfoz(row);
    }
    // Announces the wave and then asks the window to show itself; it stays hidden if there is no
    // choice to make.
    auto offers = [&](int32_t nWave) {
        Tell<SM_K7_Msg_MissionRespawn>([&](auto& msg) { msg.nWaveIdx = nWave; });
        choice.Show();
        Wait();
        return choice.m_bIsShow;
    };
    auto answers = [&] { return Count<SM_K7_Req_SelectMissionBranch>(); };
    EXPECT_FALSE(offers(5003));
    ASSERT_TRUE(offers(5001));
    ExpectFlawless("UI_InGame_Choice", "cockpit_choice");
    Tap("btn_ChoiceB");
    EXPECT_EQ(answers(), 1u);
    // A way that has been chosen is not offered a second time.
    EXPECT_FALSE(offers(5001));
    ASSERT_TRUE(offers(5002));
    // Nine seconds bring no answer; with the tenth the window chooses by itself and closes.
    Wait(9);
    EXPECT_EQ(answers(), 1u);
    Wait(1);
    EXPECT_EQ(answers(), 2u);
    EXPECT_FALSE(choice.m_bIsShow);
}

TEST_F(Cockpit, TheLessonSpeaksFromEitherSide) {
    auto& lesson = Load<UI_InGame_Tutorial>();
    for (bool bLeft : {true, false}) {
        // The row is laid anew for each side, under the same number. On the left the hero speaks,
        // on the right the keeper.
        auto& step = InfozMgr::Instance().Add<UIGuideInfo>(1);
        step.nNpcTalkIdx = Say::ItGoesOn;
        step.bIsNPCLeft = bLeft;
        lesson.Show();
        lesson.SetETCData(1);
        Wait();
        EXPECT_EQ(TextOf("UI_InGame_Tutorial"),
                  Lang(bLeft ? Say::YouTheHero : Say::OldKeeper) + " | " + Lang(Say::ItGoesOn));
        ExpectFlawless("UI_InGame_Tutorial", bLeft ? "" : "cockpit_lesson");
        // There are two ways out: the arrow, and a step that has no row in the table.
        if (bLeft)
            Tap("btn_Tutorial_GuideArrow");
        else
            lesson.SetETCData(2);
        EXPECT_FALSE(lesson.m_bIsShow);
    }
}

TEST_F(Cockpit, ThePortraitShowsWhoSpeaks) {
    auto& view = Load<UI_InGame_Npc_RTT>();
    EXPECT_EQ(view.GetRenderTexture()->width, 512);
    // Picture 7 has no figure. It stands between two that have one, so the figure of the first
    // must be taken away and not left standing.
    for (auto [nPicture, szFigure] : {std::pair{2, "Adviser_Herald"}, {7, ""}, {1, "Adviser_Lamplighter"}}) {
        InfozMgr::Instance().Add<MissionStringEffectInfo>(nPicture).nPictureNum = nPicture;
        view.SetMissionStringEffectInfoz(nPicture);
        Wait();
        EXPECT_EQ(view.Model() ? view.Model()->name : "", szFigure);
    }
    view.SetMissionStringEffectInfoz(99);
    for (bool bIsActive : {false, true}) {
        view.SetCameraActive(bIsActive);
        // Switched off, the camera must not be among the children at all, so the flag equals the
        // number found.
        EXPECT_EQ(view.GetGameObject().GetInChildren<Camera>().size(), size_t(bIsActive));
    }
    // Number 99 has no row, and a figure is still shown: the clerk stands in.
    EXPECT_EQ(view.Model()->name, "Adviser_Clerk");
}

TEST_F(Cockpit, ThePlainLayersComeUp) {
    for (auto* szName : {"UI_InGame_SidePoint", "UI_InGame_Marker", "UI_InGame_Panel_PC", "UI_InGame_ChattingListItem",
                         "UI_InGame_IntroSkip"})
        EXPECT_TRUE(Shown(szName).m_bIsShow) << szName;
    ExpectFlawless("UI_InGame_IntroSkip", "cockpit_skip");
    // Skipping the intro also ends the field battle it belongs to.
    Tap("btn_InGame_IntroSkip");
    EXPECT_FALSE(K7DAzi::Util::IsVDLFieldBattle());
}

// -- The end

TEST(EndWave, NamesWhoHasWon) {
    // Wave 100 is won with no team given. 102 names its winner: a victory for team 2, a defeat for
    // team 1. The 200 and the waves from 900 on are defeats here.
    for (auto [nWave, nTeam, bIsVictory] : {std::tuple{100, -1, true},
                                            {102, 2, true},
                                            {102, 1, false},
                                            {105, -1, false},
                                            {200, 1, false},
                                            {900, 1, false},
                                            {901, 1, false}})
        EXPECT_EQ(IsVictoryWave(nWave, nTeam), bIsVictory) << nWave << " for team " << nTeam;
}

TEST_F(Hero, TheBannerOfAnAirCombatGivesWayToTheResult) {
    auto& banner = Load("UI_InGame_BriefResult");
    // Outside the intro the result is of type 1, and in the intro of type -1. A defeat in the
    // intro, wave 900, has no banner, so its result must come at once.
    for (auto [bIsIntro, nWave, bIsVictory, nType] :
         {std::tuple{false, 100, true, 1}, {false, 102, false, 1}, {true, 150, true, -1}, {true, 900, false, -1}}) {
        K7DAziMgr::bIsIntro(bIsIntro);
        // Cleared for each case, or the result of the one before would be found.
        heard.clear();
        Post<SM_K7_Msg_MissionEnd>([n = nWave](auto& msg) { msg.nWaveIdx = n; });
        Wait();
        ASSERT_EQ(banner.m_bIsShow, nWave != 900);
        if (banner.m_bIsShow) {
            EXPECT_EQ(*Find("txr_BriefResult").Get<UITexture>()->mainTexture,
                      ResourceMgr::GetResource<Texture>(bIsVictory ? "TextImage01" : "TextImage02"));
            EXPECT_EQ(TextOf("UI_InGame_BriefResult"), Lang(bIsVictory ? Say::BattleWon : Say::BattleLost));
            if (nWave == 102) Picture("cockpit_banner");
            // After 4.5 seconds the banner is gone but the result has not been called for; that
            // follows within 0.6 more.
            Wait(4.5);
            EXPECT_FALSE(banner.m_bIsShow || Last<_Msg4Client_InGame_ShowResult>());
            Wait(0.6);
        }
        auto* pDone = Last<_Msg4Client_InGame_ShowResult>();
        EXPECT_TRUE(pDone && pDone->bIsVictory == bIsVictory && pDone->nResultType == nType) << nWave;
    }
}

TEST_F(Cockpit, AVictoryIsToldStepByStep) {
    NameMission("Over the orchard");
    AddPilot(77, "Bert");
    AddPilot(78, "Cora");
    auto& result = Shown("UI_InGame_Result");
    EXPECT_FALSE(result.m_bIsShow);
    // The hero follows Bert already, so the list of suggested friends further down may name Cora
    // but not him.
    Tell<SM_K7_Req_FriendList>([](auto& msg) {
        msg.listFollow = {Make<_FriendInfo>()};
        msg.listFollow[0]->nPilotIdx = 77;
    });
    EndMission(100);
    EXPECT_EQ(TextOf("UI_InGame_Result"), Lang(Say::MissionComplete));
    Wait(0.5);
    Picture("cockpit_won");
    Wait(3.5);
    // The separators are written as dots, since a bar would mean a choice in the pattern.
    EXPECT_THAT(TextOf("trn_MVPInfo"),
                testing::MatchesRegex(Format("{0} . {1}.*{2} . 14 . {3} . 52,000", Lang(Say::BestOfTheBattle),
                                             hero().m_szUnitName(), Lang(Say::FelledByBest), Lang(Say::DamageDone))));
    // The hero holds rank 1 and so is the one the camera turns to.
    EXPECT_EQ(Last<_Msg4Client_InGame_CameraTarget>()->pTarget.get(), &hero());
    Wait(5);
    EXPECT_THAT(TextOf("trn_Friend_Recommand"), testing::AllOf(HasSubstr("Cora"), Not(HasSubstr("Bert"))));
    Picture("cockpit_best");
    Wait(2);
    // A tap during the telling must not leave the battle; about a second later the whole result
    // stands, and the same tap leaves.
    Tap("btn_Result_Panel");
    ASSERT_TRUE(result.m_bIsShow) << "too early";
    Wait(1);
    EXPECT_EQ(TextOf("UI_InGame_Result_Goal"), Format("{0} | {1} | {2} | 14 | {3} | 125", Lang(Say::BattleGoals),
                                                      Lang(Say::FinishIt), Lang(Say::Felled), Lang(Say::BattleTime)));
    EXPECT_EQ(TextOf("UI_InGame_Result_PlayInfo"),
              Format("{0} | 2:05 | {1} | 14 | {2} | 52,000 | {3} | 25% | {4} | 1,500 | {5} | 9", Lang(Say::BattleTime),
                     Lang(Say::Felled), Lang(Say::DamageDone), Lang(Say::LifeLeft), Lang(Say::DamageSuffered),
                     Lang(Say::TimesHit)));
    // The mission's reward holds one item, so there is one slot.
    EXPECT_EQ(FindAll("UI_InGame_Result_Reward/UI_FrameWork_IconSlot_Line").size(), 1u);
    EXPECT_NE(TextOf("UI_InGame_Result_Reward/lbl_Name"), "");
    EXPECT_TRUE(Shows("txr_ResultScore_Star1", "Icon_Result_Star_Gray") && Shows("txr_ResultScore_Star2", "Icon_Star"));
    ExpectFlawless("UI_InGame_Result", "cockpit_result");
    Tap("btn_Result_Panel");
    ExpectToLeave();
}

TEST_F(Cockpit, TheResultOffersTheNextMission) {
    // The next mission is found through the act: the present one is put in act 7, and that act is
    // given a stage with a mission in it.
    InfozMgr::Instance().Add<AreaInfoz_Origin>(K7DAziMgr::m_nCurrentMissionIdx()).nActIdx_MK2 = 7;
    InfozMgr::Instance().Add<After_AreaInfoz_Origin_Stage>("7")._data[0][1] = Make<AreaInfoz_Origin>();
    // SetUp has hidden this frame, and the offer needs it back.
    SceneMgr_InGame::m_pInGameFrame()->Show();
    Load("UI_InGame_Result");
    EndMission(100);
    // The offer comes between 14.5 and 16 seconds after the end, when the result has been told.
    Wait(14.5);
    EXPECT_FALSE(Sees("UI_InGame_NextStage_Popup"));
    Wait(1.5);
    EXPECT_THAT(TextOf("UI_InGame_NextStage_Popup"), HasSubstr(Lang(Say::TheLampBurnsAgain)));
    Picture("cockpit_next");
    Tap("UI_InGame_NextStage_Popup/pref_FrameWork_Button_TypeC_Lobby");
    ExpectToLeave();
}

TEST_F(Cockpit, AfterADefeatTheCameraStaysWithTheWinnerAndTheResultClosesItself) {
    auto& area = InfozMgr::Instance().Add<AreaInfoz_Origin>(K7DAziMgr::m_nCurrentMissionIdx());
    // The stage and the two earlier losses are set before the end. They lead to the popup that
    // must stand four seconds into this defeat.
    area.nStage_MK2 = 3;
    ((my().older->recordPilotBattle = Make<_Record_PilotBattle>())->missionRecord = Make<_BattleMissionRecord>())
        ->nLose = 2;
    auto* pWinner = Monsters().back();
    Ref<UI_Base> pResult = &Load("UI_InGame_Result");
    EndMission(900);
    EXPECT_EQ(TextOf("trn_BriefResult"), Lang(Say::BattleLost));
    Picture("cockpit_defeat");
    // The best pilot is named after the end but before the camera turns, and here it is a monster.
    SceneMgr_InGame::nMVPPilotIndex(pWinner->nObjKey());
    Wait(4);
    EXPECT_EQ(Last<_Msg4Client_InGame_CameraTarget>()->pTarget.get(), pWinner);
    EXPECT_TRUE(Sees("UI_Common_Popup") && my().IsReviewConfirm());
    // Cleared so that the count below covers just what follows.
    heard.clear();
    Wait(18.2);
    EXPECT_EQ(Count<_Msg4Client_InGame_FinishDirection>(), 1u);
    // The popup was never tapped and has to be gone by itself, so that the notice of defeat is not
    // covered.
    EXPECT_TRUE(Sees("UI_Result_Fail_Notice") && Sees("trn_Result_Exit") && !Sees("UI_Common_Popup"));
    ExpectFlawless("UI_InGame_Result", "cockpit_lost");
    // Nobody taps here. The result stays for 25 more seconds and then leaves within the ten that
    // ExpectToLeave allows.
    Wait(25);
    EXPECT_TRUE(pResult->m_bIsShow);
    ExpectToLeave();
}
