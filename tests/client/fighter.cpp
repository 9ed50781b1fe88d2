/*
 * Takes a hero straight into the battle's scene and steers him there for the tests. LoadScene
 * changes the scene and starts a mission, and Enter builds on it. Strengthen, GoTo and StartDuel
 * then change him or his surroundings through cheats and requests. The WaitFor methods play on
 * until something has happened and return false when the time runs out, so a caller has to check
 * their result.
 */
#include "fighter.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "service/battle_questions.h"
#include "tables/enums.h"
#include "tables/items.h"
#include "ui/fade_screen.h"
#include "ui/ui_mgr.h"

void Fighter::LoadScene() {
    _UIMgr::ActiveBlind(false);
    // The wait below ends once this screen is gone. It has to be up before the change of scene, or
    // the wait could end before anything has loaded.
    UI_Common_FadeScreen::Instance()->Show();
    Post<_Msg4Client_SceneChange>([](auto& msg) { msg.nSceneIdx = ENUM_SCENE_MGR::SCENE_MGR_IN_GAME; });
    Frame();
    SceneMgr_InGame::StartMission(1, "Mission-01-00-00-0001", true);
    ASSERT_TRUE(WaitUntil([] { return !UI_Common_FadeScreen::Instance()->m_bIsShow; }, 20))
        << "the battle does not load";
    Wait();
}

void Fighter::Enter() {
    // A failed ASSERT leaves only the function it stands in. This wrapper makes Enter stop as well
    // when LoadScene has failed.
    ASSERT_NO_FATAL_FAILURE(LoadScene());
    if (IsPopupShown("UI_Event")) UI_BaseAnyPopup::Find("UI_Event")->Hide();
    Wait();
}

std::vector<Unit_Base*> Fighter::Monsters() {
    // This is a copy of the list, so dropping the dead leaves the scene's own untouched.
    auto all = SceneMgr_InGame::GetNPCList();
    std::erase_if(all, [](Unit_Base* p) { return !p->m_bIsLive; });
    return all;
}

void Fighter::Strengthen() {
    my().pcinfo->nMercenarySlotBuyCnt = 3;
    for (auto* szWord : {"::guardianadd", "::dummymercenarymake"}) Cheat(szWord);
    // The cheats above come first, since only mercenaries who are already in mercenaryDic get the
    // hero's level.
    for (auto& [nInfoIdx, pMercenary] : my().mercenaryDic) pMercenary->nLevel = my().pcinfo->nLevel;
    Cheat("::mercenaryequiptest");
    // The insert comes last in the condition, so a piece that he cannot wear does not use up its
    // kind.
    std::set<std::string_view> kinds; // one piece of each: by chance, each new item in the tables would dress him anew
    for (auto* pItem : InfozLib::Sheet<ItemInfo>())
        if (VDL_ITEM_TYPE::IsEquipItem(pItem->szItemType) && ItemData::Create(pItem->nIdx, 1).bIsEquipAble()
            && kinds.insert(pItem->szItemType).second)
            my().AddItem(pItem->nIdx, 25, 1, 1);
    req().ReqVDLItemFastEquip();
    for (auto nItem : {ITEMIDX::SLOT_UPGRADE, ITEMIDX::SLOT_BUILDUP}) my().AddItem(Int(nItem), 1, 1, 1'000'000);
    // Slots that need building up get it before each round of upgrades. The loop ends with the
    // first round that is not a success.
    do {
        for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz)
            if (my().pcinfo->GetEquipSlot(pos)->bIsNeedBuildUp()) req().ReqVDLEquipSlotBuildUp(pos);
    } while (req().ReqVDLEquipSlotUpgradeAll() == ERRCODE::SUCCESS);
    Wait();
}

void Fighter::CloseAll() {
    // The bound keeps a popup that will not close, or that calls up another, from holding the test
    // forever.
    for (int i = 0; i < 5 && _UIMgr::m_pNowOpenUI(); ++i) {
        _UIMgr::m_pNowOpenUI()->Hide();
        Wait();
    }
}

void Fighter::GoTo(int32_t nStage) {
    Grow(nStage);
    Cheat(Format("::stage {0}", nStage));
}

void Fighter::StartDuel(int32_t nClass) {
    UserData other;
    other.MakeDummyCharacter("Bert", nClass, 1001, my().pcinfo->nLevel, my().nBattleStage());
    auto pOpponent = Make<_PVPRankPCInfo>();
    pOpponent->pcinfo = Make<_PCSimpleInfo>(*other.pcinfo);
    req().ReqVDLPVPStart(pOpponent);
    ASSERT_TRUE(WaitUntil(K7DAzi::Util::IsVDLPVP, 10));
    Wait();
}

bool Fighter::WaitForStage(int32_t nStage, double seconds) {
    return WaitUntil(
        [&] {
            // Asked at each check, so a boss who becomes ready during the wait is called as well.
            if (K7DAzi::Util::IsFieldBossWaveStartAble()) _MsgMgr::ReqStartBossWave();
            return my().nBattleStage() >= nStage;
        },
        seconds);
}

bool Fighter::WaitForBlow(double seconds) {
    // Messages are told apart by address. Keep holds on to the old one, so that the next blow
    // cannot turn up at the same address and go unnoticed.
    const auto pBefore = Last<SM_K7_Req_Hit>() ? Keep(*Last<SM_K7_Req_Hit>()) : nullptr;
    return WaitUntil([&] { return Last<SM_K7_Req_Hit>() && Last<SM_K7_Req_Hit>() != pBefore.get(); }, seconds);
}

bool Fighter::WaitForRoad(double seconds) { return WaitUntil(K7DAzi::Util::IsVDLFieldBattle, seconds); }
