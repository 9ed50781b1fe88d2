/*
 * Runs a battle scene from loading to closing. Initialize prepares the camera and then the
 * contents, and tells the server that this client is ready; the answer spawns the pilots and
 * starts play. DoMsg then passes each packet on to rooms, waves, groups, the flag and the control
 * of NPCs. Units reach the scene through static methods that give null or an empty list while
 * there is no scene or loader. CloseMission leads out again, and the phase, going from Loading
 * through Playing to Result, stops routines that have become late.
 */
#include "scene_in_game.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "battle/older/impacts.h"
#include "camera.h"
#include "contents_loader.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "markers.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "rooms.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/fade_screen.h"
#include "ui/resource_mgr.h"
#include "units/unit_main_player.h"
#include "windows/frame.h"

namespace KVR7 {

// -- From loading to playing

Routine SceneMgr_InGame::Initialize() {
    // From no pool, which would turn it straight: its template says which way the player looks at the maps.
    _pInGameCamera = &ResourceMgr::LoadPrefab(nullptr, "Object_InGame_Camera")->Add<Object_InGame_Camera>();
    // The loader is added only when the camera is ready, so the two are never prepared side by
    // side.
    co_await Until([this] { return _pInGameCamera->m_bIsReady; });
    _pContentsLoader = &GetGameObject().Add<ContentsLoader_InGame>();
    co_await Until([this] { return _pContentsLoader->m_bIsReady; });

    UI_Loading_Tip::Instance()->SetProgress_Gauge(0.92f);
    Post<_Msg4Client_InGame_CameraView>([](auto& msg) { msg.nViewType = InGameCamera_ViewType::RPG_Normal; });
    if (auto* pFrame = m_pInGameFrame()) pFrame->SetViewState(true);
    Post<_Msg4Client_Set_UI_Blind>([](auto& msg) { msg.nSortOrder = -1; });
    // Sent only now because the answer may start play, which needs both the camera and the
    // contents.
    _MsgMgr::Send_CM_K7_Req_MissionReady(K7DAziMgr::GetMissionRoomID());
    UI_Loading_Tip::Instance()->SetProgress_Gauge(1);
}

// Can come more than once, as pilots get ready one after another. Each time all listed pilots are
// handed to SpawnPlayer, but play starts only when this client's own pilot is marked ready. A
// failure leads back to the lobby, except in the story, where it is passed over.
void SceneMgr_InGame::MSG_SM_K7_Req_MissionReady(const SM_K7_Req_MissionReady& msg) {
    if (msg.nErrCode == ERRCODE::MISSIONREADY_FAIL && !K7DAziMgr::bIsIntro()) LoadLobbyScene();
    if (msg.nErrCode == ERRCODE::MISSIONREADY_FAIL || !msg.MissionRoomInfo) return;
    auto& pilots = msg.MissionRoomInfo->MissionPCInfoz;
    for (auto& [nPilotIdx, pPilot] : pilots) SpawnPlayer(pPilot);
    auto& pMine = pilots.get(K7DAziMgr::GetMyPilotIdx());
    if (m_nPhase != Phase::Playing && pMine && pMine->isReady) StartRoutine(StartPlay());
}

void SceneMgr_InGame::SpawnPlayer(const Ptr<_MissionPCInfo>& pPilot) {
    if (_pContentsLoader && _pContentsLoader->m_bIsReady)
        _pContentsLoader->SpawnPlayer(pPilot);
    else
        K7DAziMgr::AddMissionPCInfo(pPilot); // the loader finds it there
}

Routine SceneMgr_InGame::StartPlay() {
    co_await Seconds(1);
    // The phase stays Loading during the first second, so another MissionReady can start this
    // routine again. The later one finds Playing here and stops, as does one overtaken by
    // CloseMission, which sets Result.
    if (m_nPhase != Phase::Loading) co_return;
    m_fMissionTick = 0;
    m_nPhase = Phase::Playing;
    co_await Seconds(1);
    if (m_nPhase != Phase::Playing) co_return; // it closes already
    Post<_Msg4Client_Enable_EscapeButton>([](auto& msg) { msg.bEnabled = true; });
    _pInGameCamera->SetCameraActive(true);
    UI_Common_FadeScreen::Instance()->Hide();
    // The hero sets out when the board of events is closed, or at once if the player wants none today.
    auto* pBoard = UI_BaseAnyPopup::Find("UI_Event");
    if (pBoard && pBoard->m_bIsReady && !K7DAziMgr::pUserData()->IsEventPopupDailyClose())
        OpenPopup("UI_Event");
    else if (auto* pHero = pMainPlayer())
        pHero->m_bIsFisrtEnter = false;
    if (!K7DAziMgr::bIsPVP() && !K7DAziMgr::bIsRVR()) Post<_Msg4Client_Close_All_Close>();
}

void SceneMgr_InGame::Update() {
    // Loading and the closing of the mission do not count towards the mission time.
    if (m_nPhase == Phase::Playing) m_fMissionTick += GetWorld().delta;
}

// As gives null for a packet of another type, so each test stands alone and a packet walks through
// all of them. The early return for units that are neither NPC nor check point skips nothing that
// such a packet needs.
void SceneMgr_InGame::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_MissionStart>(pThePacket))
        JoinOrTell(p->nErrCode, p->MissionRoomInfo, Say::MissionCouldNotBegin, K7DAziMgr::m_nCurrentMissionIdx());
    HearBattleServer(pThePacket, szClassfiedIdx);
    if (auto* p = As<SM_K7_Req_MissionJoin>(pThePacket)) {
        K7DAziMgr::SetMissionRoomInfo(p->MissionRoomInfo, K7DAziMgr::m_nCurrentMissionIdx());
        bJoin = true;
    }
    if (auto* p = As<SM_K7_Req_MissionReady>(pThePacket)) MSG_SM_K7_Req_MissionReady(*p);
    if (auto* p = As<SM_K7_Msg_MissionUserRefresh>(pThePacket)) SpawnPlayer(p->missionPCInfo);
    // A wave already known is ignored, so a repeated message does no harm.
    if (auto* p = As<SM_K7_Msg_MissionRespawn>(pThePacket); p && p->nWaveIdx != m_nWaveIdx) {
        auto* pHero = pMainPlayer();
        // Must read the old wave before it is overwritten below: going from 0 to 1 spawns the hero
        // in RVR, going from 1 to 2 does not.
        if (K7DAziMgr::bIsRVR() && m_nWaveIdx == 0 && pHero && pHero->m_bIsReady) pHero->Spawn();
        m_nWaveIdx = p->nWaveIdx;
    }
    if (auto* p = As<SM_K7_Req_AttackUser2NPC>(pThePacket); p && !p->NPCInfoz.isNull()) m_nWaveIdx = p->nWaveIdx;
    if (auto* p = As<SM_K7_Msg_MissionEnd>(pThePacket)) {
        m_nWaveIdx = p->nWaveIdx;
        if (K7DAziMgr::bIsIntro()) LoadIntroScene();
    }
    if (auto* p = As<SM_K7_Req_MissionClose>(pThePacket)) {
        // The pilot who left may be another player; this client's own scene goes on.
        if (_pContentsLoader && p->missionPCInfo) _pContentsLoader->DespawnPlayer(p->missionPCInfo->nPilotIdx);
        K7DAziMgr::AddRefreshPacket();
    }
    if (auto* p = As<_Msg4Client_GO_NextMission>(pThePacket)) GoNextMission(p->bIsVictory);

    if (auto* p = As<SM_K7_Msg_FlagUser>(pThePacket)) MSG_SM_K7_Msg_FlagUser(*p);
    if (auto* p = As<SM_K7_Msg_NpcAIControl>(pThePacket)) MSG_SM_K7_Msg_NpcAIControl(*p);
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket); p && p->pUnit) {
        if (!p->pUnit->bIsNpc() && !p->pUnit->bIsCheckPoint()) return;
        // Groups are built from the units' own state messages. Destroyed units are dropped first,
        // and a unit that reports repeatedly is listed once.
        auto& group = m_dicMissionGroupz[p->pUnit->nGroupIdx()];
        std::erase(group, nullptr);
        if (std::ranges::count(group, p->pUnit.get(), &Ref<Unit_Base>::get) == 0) group.push_back(p->pUnit);
    }
    if (auto* p = As<_Msg4Client_InGame_Npc_AI_Target>(pThePacket)) {
        m_dicNpcRangeState[p->nObjectKey] = p->bInRange;
        // The first change starts the report and sets the flag; further changes within that second
        // only overwrite the state.
        if (!std::exchange(m_bSendNpcAIControl, true)) StartRoutine(ReportRanges());
    }
}

// -- To another mission, or another scene

void SceneMgr_InGame::StartMission(int32_t nTheMissionIdx, const std::string& szClassifiedMissionIdx,
                                   bool bTheSoloPlay) {
    if (Instance()) RequestMission(nTheMissionIdx, szClassifiedMissionIdx, bTheSoloPlay);
}

// Victory looks up the mission that follows for the player's nation. Otherwise the same mission is
// asked for again, with the classified index of the player's side.
void SceneMgr_InGame::GoNextMission(bool bIsVictory) {
    const int32_t nNow = K7DAziMgr::m_nCurrentMissionIdx();
    std::optional<InfozMgr::NextMission> next;
    if (bIsVictory)
        next = InfozMgr::Instance().GetNextMissionInfo(nNow, K7DAziMgr::GetNationCode());
    else if (auto* pRow = Infoz<AreaInfoz_Origin>(nNow))
        next = {nNow, std::string(K7DAziMgr::bIsAxis() ? pRow->szClassifiedMissionIdx_Axis
                                                       : pRow->szClassifiedMissionIdx_Alliance)};
    if (!next) return DebugEx::LogWarning("Log 다음 미션이 없다. [{0}] [{1}]", nNow, Int(K7DAziMgr::GetNationCode()));
    // The running mission is closed before StartMission, which sets the stored room to null.
    _MsgMgr::ReqMissionClose();
    StartMission(next->nIdx, next->szClassifiedIdx, K7DAziMgr::bIsSoloPlay());
}

// The first option names the lobby screen to open: 1 for a mission, 2 a challenge, 3 a raid, 4
// PVP, 5 RVR, and -1 for none of these. The second carries the mission or challenge index, or -1.
void SceneMgr_InGame::LoadLobbyScene() {
    auto reopen = [](int32_t nScreen, int32_t nIdx = -1) {
        Instance()->StartRoutine(Instance()->CloseMission(ENUM_SCENE_MGR::SCENE_MGR_LOBBY, nScreen, nIdx));
    };
    if (!Instance()) return;
    if (K7DAziMgr::bIsMission()) return reopen(1, K7DAziMgr::m_nCurrentMissionIdx());
    if (K7DAziMgr::bIsChallenge()) return reopen(2, K7DAziMgr::nChallengeIdx());
    reopen(K7DAziMgr::bIsRaid() ? 3 : K7DAziMgr::bIsPVP() ? 4 : K7DAziMgr::bIsRVR() ? 5 : -1);
}
void SceneMgr_InGame::LoadIntroScene() {
    if (auto* p = Instance()) p->StartRoutine(p->CloseMission(ENUM_SCENE_MGR::SCENE_MGR_INTRO, 200, -1));
}

Routine SceneMgr_InGame::CloseMission(ENUM_SCENE_MGR nScene, int32_t nOption1, int32_t nOption2) {
    // Set before the first wait: it stops the mission clock and lets a StartPlay that is still
    // waiting give up.
    m_nPhase = Phase::Result;
    // The screen must be fully covered before the frame is hidden and units vanish, or the player
    // would see it.
    UI_Common_FadeScreen::Instance()->Show();
    while (!UI_Common_FadeScreen::Instance()->m_bIsShow) co_await Seconds(WAITING_TIME_1);
    co_await NextFrame();
    _MsgMgr::ReqMissionClose();
    // Hidden before unloading, since the frame is reached through the loader.
    if (auto* pFrame = m_pInGameFrame()) pFrame->Hide();
    // Unloading takes frames; the loader's ready flag falls when it is done, and only then may the
    // scene change.
    if (_pContentsLoader) _pContentsLoader->UnloadContents();
    while (_pContentsLoader && _pContentsLoader->m_bIsReady) co_await NextFrame();
    EnableBackKey(false);
    ChangeScene(nScene, nOption1, nOption2);
}

// The camera was loaded without a parent, so it has to be destroyed by hand.
void SceneMgr_InGame::DestroyContents() { DestroyScript(_pInGameCamera); } // the loader sits on the same object

// Ends once no common popup is showing; it does not stop the clock itself.
Routine SceneMgr_InGame::PauseTime() {
    while (UI_Common_Popup::CheckIsShow()) co_await NextFrame();
}
void SceneMgr_InGame::nMVPPilotIndex(int64_t nThePilotIdx) {
    if (auto* p = Instance()) p->m_nMVPPilotIndex = nThePilotIdx;
}

// -- Who and what is in it

ContentsLoader_InGame* SceneMgr_InGame::m_pContentsLoader() {
    return Instance() ? Instance()->_pContentsLoader.get() : nullptr;
}
Object_InGame_Camera* SceneMgr_InGame::m_pInGameCamera() {
    return Instance() ? Instance()->_pInGameCamera.get() : nullptr;
}
UI_InGame_Frame* SceneMgr_InGame::m_pInGameFrame() {
    return m_pContentsLoader() ? m_pContentsLoader()->m_pInGame_Frame.get() : nullptr;
}
UI_Base* SceneMgr_InGame::m_pBombing_RTT() {
    auto* p = Instance();
    // Searched for on first use, and again as long as none was found or the one found has been
    // destroyed.
    if (p && !p->_pBombing_RTT) p->_pBombing_RTT = p->GetWorld().Find<UI_BaseBombingView>();
    return p ? p->_pBombing_RTT.get() : nullptr;
}

Unit_MainPlayer* SceneMgr_InGame::pMainPlayer() {
    // Null also when the unit under this pilot index is not a Unit_MainPlayer.
    return dynamic_cast<Unit_MainPlayer*>(GetUser(K7DAziMgr::GetMyPilotIdx()));
}
Unit_Base* SceneMgr_InGame::GetUser(int64_t nThePilotIdx) {
    return m_pContentsLoader() ? m_pContentsLoader()->GetPlayerUnit(nThePilotIdx) : nullptr;
}
std::vector<Unit_Base*> SceneMgr_InGame::GetUserList() {
    auto* pLoader = m_pContentsLoader();
    return pLoader ? pLoader->ListOf(pLoader->m_dicPlayerUnitz) : std::vector<Unit_Base*>();
}
std::vector<Unit_Base*> SceneMgr_InGame::GetNPCList() {
    auto* pLoader = m_pContentsLoader();
    return pLoader ? pLoader->ListOf(pLoader->m_dicNpcUnitz) : std::vector<Unit_Base*>();
}

// Gives null for -1, for an unknown group and for one whose units are all destroyed. A group that
// is returned therefore has at least one living unit, on which the roll and the front() below
// rely.
std::vector<Ref<Unit_Base>>* SceneMgr_InGame::Group(int32_t nTheGroupIdx) {
    if (!Instance() || nTheGroupIdx == -1) return nullptr;
    auto& group = Instance()->m_dicMissionGroupz[nTheGroupIdx];
    std::erase(group, nullptr);
    return group.empty() ? nullptr : &group;
}
Unit_Base* SceneMgr_InGame::GetTargetUnit(int32_t nTheGroupIdx) {
    auto* pGroup = Group(nTheGroupIdx);
    // In a group of three the roll runs from 0 to 2. It uses the battle dice, not the ones for
    // show.
    return pGroup ? (*pGroup)[size_t(Dice::Battle().Roll(0, int32_t(pGroup->size()) - 1))].get() : nullptr;
}
const AirplaneInfo* SceneMgr_InGame::GetTargetInfo(int32_t nTheGroupIdx) {
    auto* pGroup = Group(nTheGroupIdx);
    // The first unit left stands for the whole group.
    return pGroup ? pGroup->front()->m_pAirplaneInfo() : nullptr;
}

// -- What units tell the room, and the room them

void SceneMgr_InGame::AddHitInfo(const Ptr<_HitInfo>& pTheHitInfo) {
    if (!Instance() || !pTheHitInfo) return;
    if (K7DAziMgr::bIsIntro() && pTheHitInfo->toKey && pTheHitInfo->toKey->bIsPilot())
        return; // nobody dies in the story
    _MsgMgr::ReqHit({pTheHitInfo});
}

Transform* SceneMgr_InGame::SpawnWeaponItem(WeaponKind nTheWeapon, bool bThePlayer, int32_t nTheNum) {
    if (!Instance()) return nullptr;
    // The number is padded to two digits: 3 gives a name that ends in "_03".
    return SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_InGame(),
                                   Format("{0}_{1}_{2:D2}", bThePlayer ? "Player" : "Npc", nTheWeapon, nTheNum));
}

// Updates the set of NPCs that this client moves. A pilot index of -1 leaves the NPC to the main
// AI master. An NPC given to someone else is removed, and one that the message does not list keeps
// its state.
void SceneMgr_InGame::MSG_SM_K7_Msg_NpcAIControl(const SM_K7_Msg_NpcAIControl& msg) {
    const int64_t nMe = K7DAziMgr::GetMyPilotIdx();
    for (auto& p : msg.listNpcAIMaster) {
        if (p->nPilotIdx == nMe || (p->nPilotIdx == -1 && K7DAziMgr::GetMainAIMaster() == nMe))
            m_lstManagedNpcz.insert(p->nNpcIdx);
        else
            m_lstManagedNpcz.erase(p->nNpcIdx);
    }
}

Routine SceneMgr_InGame::ReportRanges() {
    co_await Seconds(1); // all changes of this second go into one report
    List<int64_t> in, out;
    for (auto& [nKey, bInRange] : m_dicNpcRangeState) {
        // An NPC not reported before is sent whatever its state. A known one is sent only if it
        // differs from the last report: one that leaves and comes back within the second causes
        // nothing.
        auto [told, bIsNew] = m_dicPreNpcRangeState.try_emplace(nKey, bInRange);
        if (bIsNew || std::exchange(told->second, bInRange) != bInRange) (bInRange ? in : out).push_back(nKey);
    }
    if (!in.empty() || !out.empty()) _MsgMgr::ReqNpcAIRange(in, out);
    // Nothing waits between the loop and this line, so no change can slip in unreported; the next
    // one starts a new report.
    m_bSendNpcAIControl = false;
}

// Takes the flag from all players first, so at most one pointer shows it afterwards. For a holder
// of the player's own team the colour follows the player's nation, for an opponent the other one:
// an Axis player sees an opposing holder marked as Alliance.
void SceneMgr_InGame::MSG_SM_K7_Msg_FlagUser(const SM_K7_Msg_FlagUser& msg) {
    for (auto* pUnit : GetUserList())
        if (pUnit->m_pInGame_Pointer) pUnit->m_pInGame_Pointer->SetFlag(false, true);
    // The colour tells the holder's nation.
    if (auto* pHolder = GetUser(msg.nFlatHavePilotIdx); pHolder && pHolder->m_pInGame_Pointer)
        pHolder->m_pInGame_Pointer->SetFlag(true, pHolder->m_nTeam() == K7DAziMgr::GetMyTeam() ? K7DAziMgr::bIsAlli()
                                                                                               : K7DAziMgr::bIsAxis());
    // Also switches the hero's flag off when somebody else, or nobody, holds it.
    if (auto* pHero = pMainPlayer()) pHero->EnableRVRFlag(msg.nFlatHavePilotIdx == K7DAziMgr::GetMyPilotIdx());
}
}
