/*
 * Puts airplane figures on models, for a portrait drawn into a texture and for the town drawn on
 * the screen. The base class keeps the chosen row and its refresh flags, and its UpdateView_Main
 * hands the row to the model. The town adds a model for each party slot, and messages either mark
 * it for a redraw or note an action for a slot. Its routines play stunts while the player is
 * alone, sharing the click count through _gValueMgr.
 */
#include "airplane_views.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/scenes.h"
#include "app/messages/tests.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/models.h"
#include "core/dice.h"
#include "core/older_enums.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "records/account_messages.h"
#include "records/item_messages.h"
#include "records/older/friends.h"
#include "state/data.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

void UI_BaseAirplaneView::SetAirplaneInfo(int32_t nTheAirplaneInfozIdx) {
    SetAirplaneInfo(Infoz<AirplaneInfo>(nTheAirplaneInfozIdx));
}
void UI_BaseAirplaneView::SetAirplaneInfo(const AirplaneInfo* pTheRow) {
    // Compared by nIdx, and before m_pAirplaneInfo is replaced, or the old and the new row would
    // always be equal.
    m_bRefreshModel = !pTheRow || !m_pAirplaneInfo || pTheRow->nIdx != m_pAirplaneInfo->nIdx;
    m_pAirplaneInfo = pTheRow;
    Show();
    Bus().PostRefresh();
}
// The item itself isn't used; the call only marks the decals as outdated and asks for a redraw.
void UI_BaseAirplaneView::SetEquippedItem(const Ptr<_EquippedItem>&) {
    m_bRefreshDecal = true;
    Show();
    Bus().PostRefresh();
}
void UI_BaseAirplaneView::UpdateView_Main() {
    m_pAirplane_Flying->SetFigure(m_pAirplaneInfo);
    // Cleared only after SetFigure, so the flags still stand while the model is being set.
    m_bRefreshModel = m_bRefreshDecal = false;
}
Model_Airplane_Flying* UI_BaseAirplaneView::AddModel(Transform* pTheAnchor) {
    return &ResourceMgr::LoadPrefab(pTheAnchor, "Model_Base")->Add<Model_Airplane_Flying>();
}

// -- The portrait. It is loaded among the windows, so its set stands apart, far under every map

class UI_Potrait_Airplane_RTT : public UI_BaseAirplaneView {
    // Loaded without a parent, so it doesn't go with the window: OnShow, OnHide and OnDestroy have
    // to carry it along.
    Ref<GameObject> m_pSet;

    void InitSetting() override {
        m_pSet = ResourceMgr::LoadPrefab(nullptr, "Set_Portrait");
        m_pSet->transform.SetPosition({0, -3000, 0});
        m_pSet->SetActive(false);
        SettingRenderTexture();
        // The texture has to be set up before this line, or the camera would get no target.
        m_pSet->GetInChildren<Camera>(true).front()->target = m_pRenderTexture;
        m_pAirplane_Flying = AddModel(m_pSet->transform.Find("Trn_Airplane_Flying"));
    }
    void OnShow() override { m_pSet->SetActive(true); }
    void OnHide() override { m_pSet->SetActive(false); }
    void OnDestroy() override {
        if (m_pSet) GetWorld().Destroy(m_pSet);
        UI_BaseAirplaneView::OnDestroy();
    }
};
WINDOW(UI_Potrait_Airplane_RTT)

// -- The town

UI_Main_Town_RTT* UI_Main_Town_RTT::Load() {
    return &ResourceMgr::LoadPrefab(nullptr, "Set_Main_Town_RTT")->Add<UI_Main_Town_RTT>();
}

Routine UI_Main_Town_RTT::Initialize() {
    // The camera draws only this object's own layer: layer 5 gives the mask 32.
    trn_Lobby_Base_Camera->GetGameObject().Get<Camera>()->cullingMask = 1u << GetGameObject().layer;
    m_PlaneAnim = trn_ModelPos->GetGameObject().GetInChildren<ClipPlayer>(true).front();
    m_pAirplane_Flying = AddModel(trn_AirPlane_Pos);
    // Anchors 01 to 04 get the slots 0 to 3, which later index memberSlotz directly.
    for (int32_t nSlot = 0; auto& pAnchor : m_lstPartyPosz)
        m_lstModel_Airplanez.emplace_back(AddModel(pAnchor))->m_nSlotPos = nSlot++;
    co_await UI_Base::Initialize();
    m_pAirplane_Flying->SetActive(false);
    SetRenderSetting();
}

// Null if the set has no Sunlight; the search runs anew at each call.
Component* UI_Main_Town_RTT::m_Light() {
    const auto lights = GetGameObject().GetInChildren<Sunlight>(true);
    return lights.empty() ? nullptr : lights.front();
}
void UI_Main_Town_RTT::SetRenderSetting() {
    // The stage belongs to the world, not to this view, so other scenes may change it and the
    // lobby has to set it again on return.
    auto& stage = Stage::Of(GetWorld());
    stage.sky = nullptr;
    stage.ambientFromSky = true;
    SetActive(m_Light(), true);
}
void UI_Main_Town_RTT::SetCameraRect() {
    SetActive(trn_Lobby_Base_Camera, true);
    SetActive(trn_MainTown_Plane, true);
    const Rect safe = _gValueMgr::Instance()->m_RectSafeArea();
    const vec2 screen = GetWorld().screen;
    // The viewport is in fractions of the screen: a safe area 1800 wide that starts at x = 100 on
    // a screen 2000 wide gives x = 0.05 and width = 0.9.
    trn_Lobby_Base_Camera->GetGameObject().Get<Camera>()->viewport = {safe.x / screen.x, safe.y / screen.y,
                                                                      safe.width / screen.x, safe.height / screen.y};
}
// The name is kept because CheckWaitIdlePlay must tell a stunt from the other clips.
void UI_Main_Town_RTT::Play(std::string szClip) { m_PlaneAnim->Play(m_szClip = std::move(szClip)); }

void UI_Main_Town_RTT::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsReady) return;
    if (As<SM_K7_Msg_PilotRefresh>(pThePacket) || As<SM_K7_Req_PlaneEquip>(pThePacket)) {
        // With null here, UpdateView_Main asks for the player's present plane again; otherwise it
        // would redraw the old one.
        m_pAirplaneInfo = nullptr; // he may be another now
        m_bNeedRefresh = true;
    }
    if (auto* p = As<SM_K7_Msg_FormationPilotRefresh>(pThePacket)) MSG_SM_K7_Msg_FormationPilotRefresh(*p);
    if (As<SM_K7_Req_FormationInviteAccept>(pThePacket)) SetPlane4Party(nullptr, FORMATION_ACTION::JOIN);
    if (As<_Msg4Lobby_ChangePlane>(pThePacket)) MSG_Msg4Lobby_ChangePlane();
    if (As<_Msg4Client_Move_Lobby>(pThePacket)) MSG_Msg4Client_Move_Lobby();
    if (As<_Msg4Client_TurnOffLight_Lobby>(pThePacket)) SetActive(m_Light(), false);
    // Motions count from 1 and the array from 0, so 3 plays kIdle. The range check keeps the index
    // inside the array.
    if (auto* p = As<_Msg4Test_ChangePlaneMotion>(pThePacket); p && p->nMotion >= 1 && p->nMotion <= 4) {
        constexpr const char* kMotions[] = {"Main_Airplane_Select_00", "Main_Airplane_Select_02", kIdle,
                                            "Main_Airplane_Select_Bomber"};
        Play(kMotions[p->nMotion - 1]);
    }
    if (auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket)) {
        m_bIsActive = p->bIsEnable;
        // Only switching on is done at once. Switching off is just noted in m_bIsActive, which
        // CheckWaitIdlePlay applies when the stunt is over.
        if (m_bIsActive && p->szRTTName == kName) SetActive(true);
    }
}

void UI_Main_Town_RTT::UpdateView_Main() {
    auto& party = K7DAziMgr::pData()->formationdata;
    if (!m_pAirplaneInfo) m_pAirplaneInfo = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    UI_BaseAirplaneView::UpdateView_Main();
    // Must follow the base call, which has just set the solo model's figure.
    if (party.isFormation()) m_pAirplane_Flying->SetActive(false); // he stands among them
    for (auto& pModel : m_lstModel_Airplanez) {
        auto& pMember = party.memberSlotz[pModel->m_nSlotPos];
        // An empty slot, a member without a plane or no formation at all gives null, and the model
        // gets no figure.
        const auto pPlane = pMember && party.isFormation() ? pMember->equippedPlaneItem() : nullptr;
        pModel->SetFigure(pPlane ? Infoz<AirplaneInfo>(pPlane->nInfoIdx) : nullptr);
    }
}

void UI_Main_Town_RTT::MSG_Msg4Client_Move_Lobby() {
    Post<_Msg4Client_TakeOff_Motion>();
    SetActive(true);
    // Idle starts only where no clip is running, so coming back to the lobby doesn't cut off a
    // motion. In a formation each anchor has a player of its own, found among its parents.
    if (K7DAziMgr::pData()->formationdata.isFormation()) {
        for (auto& pAnchor : m_lstPartyPosz)
            if (auto* pAnim = pAnchor->GetGameObject().GetInParents<ClipPlayer>(); !pAnim->IsPlaying())
                pAnim->Play(kIdle);
    } else if (!m_PlaneAnim->IsPlaying()) {
        Play(kIdle);
    }
    if (m_bIsShow) SetRenderSetting(); // the sky of a battle is not its own
}

// -- The party in it

void UI_Main_Town_RTT::MSG_SM_K7_Msg_FormationPilotRefresh(const SM_K7_Msg_FormationPilotRefresh& msg) {
    using enum FORMATION_ACTION;
    m_bEffectPlane_Party = true;
    // A new master changes no airplane, so no model has to act.
    if (msg.nAction == CHANGE_MASTER) return;
    if (msg.nAction != JOIN && msg.nAction != LEAVE && msg.nAction != CHANGE_PLANE)
        return DebugEx::LogError("ERR~!! pTheMsg.nAction : {0}", msg.nAction);
    for (auto& pMember : msg.simplePCInfoz)
        if (pMember) SetPlane4Party(pMember.get(), msg.nAction);
}

void UI_Main_Town_RTT::SetPlane4Party(const _PCSimpleInfo* pTheMember, FORMATION_ACTION nTheAction) {
    m_bNeedRefresh = true;
    auto& members = K7DAziMgr::pData()->formationdata.memberSlotz;
    Post<_Msg4Client_UI_Party_Info>([&](auto& msg) { msg.PCSimpleInfoz = members; });
    // Looks at all the slots, even for a single member, so a model whose slot has become empty is
    // switched off whoever the message was about.
    for (auto& pModel : m_lstModel_Airplanez) {
        auto& pMember = members[pModel->m_nSlotPos];
        // For a filled slot, emplace adds nothing if an entry is already waiting there, so the
        // first action stands: after a JOIN for slot 2, a CHANGE_PLANE is ignored until that entry
        // is removed.
        if (!pMember)
            pModel->SetActive(false);
        else if (!pTheMember || pTheMember->nPilotIdx == pMember->nPilotIdx)
            if (m_dicParty_Model_AirplaneQz.emplace(pModel->m_nSlotPos, pMember).second)
                pModel->m_nAction = Int(nTheAction);
    }
}

void UI_Main_Town_RTT::MSG_Msg4Lobby_ChangePlane() {
    SetActive(trn_ModelPos, true);
    SetActive(trn_ModelPos_Party, true);
    // Drops the actions still waiting; in a formation the player's own entry, made below, is then
    // the only one.
    m_dicParty_Model_AirplaneQz.clear();
    if (!K7DAziMgr::pData()->formationdata.isFormation()) return;
    m_pAirplane_Flying->m_nAction = Int(FORMATION_ACTION::CHANGE_PLANE);
    m_dicParty_Model_AirplaneQz[m_pAirplane_Flying->m_nSlotPos] = Make<_PCSimpleInfo>(*K7DAziMgr::pPCInfo());
}

void UI_Main_Town_RTT::PartyFlyingClearPoint(Model_Airplane_Flying& model, int32_t nPartyFlyingPointInfoIdx) {
    if (nPartyFlyingPointInfoIdx == -1) model.SetActive(false);
}

// -- Stunts

Routine UI_Main_Town_RTT::DoIdlePlayMain() {
    for (auto& values = *_gValueMgr::Instance();;) {
        // Waiting comes first in the loop, so neither continue can spin without giving up the
        // frame.
        co_await NextFrame();
        if (K7DAziMgr::pData()->formationdata.isFormation()) continue;
        if (values.m_nIdleClickCnt < GlobalValue::nIdleModeTouchGaugeMax) continue;
        values.m_RoutineHandle_DoIdlePlay = StartRoutine(DoIdlePlay(), "DoIdlePlay");
        co_await GetWorld().routines.End(values.m_RoutineHandle_DoIdlePlay);
        // Reset after the stunt, not before it, so clicks counted meanwhile don't lead straight to
        // the next one.
        values.m_nIdleClickCnt = 0;
    }
}
Routine UI_Main_Town_RTT::DoIdlePlay() {
    // kStunt ends in 0, so a roll of 3 gives the clip Main_Airplane_Idle_Lobby_ViewMode03.
    Play(Format("{0}{1}", kStunt, Dice::Show().Roll(1, 4)));
    while (m_PlaneAnim->IsPlaying()) co_await NextFrame();
    Play(kIdle);
    // Asked for only here, at the end: if the routine is stopped during the clip, no request goes
    // out.
    _MsgMgr::ReqIdleRewardStep();
}
Routine UI_Main_Town_RTT::CheckWaitIdlePlay() {
    while (m_PlaneAnim->IsPlaying() && m_szClip.starts_with(kStunt)) co_await NextFrame();
    // The wait above ends when the clip does or when another is given; kIdle doesn't start with
    // kStunt, so it holds nothing up. m_bIsActive is read only now and may have changed meanwhile.
    SetActive(m_bIsActive);
}
}
