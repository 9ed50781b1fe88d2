/*
 * Builds the UI root with its camera and back tile, then keeps the open windows in a stack whose
 * last entry is the top one. Messages push windows; LateUpdate drops hidden ones from the top and
 * passes the back key to what remains. When the stack changes, PostBlind tells listeners the sort
 * order of the new top window. The static functions work through Instance() or the current frame
 * and do nothing, or return null or false, while there is none.
 */
#include "ui_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "common_frame.h"
#include "common_popup.h"
#include "core/clock.h"
#include "engine/drawing/stage.h"
#include "resource_mgr.h"
#include "roles.h"
#include "texts/common.h"

namespace KVR7 {

// -- The root

void _UIMgr::Init() {
    Add_Dele();
    MakeUIRoot();
    StartRoutine(LoadCommonUI());
}

static GameObject& AddUIChild(const char* szName, GameObject& parent) {
    auto& child = parent.world.Create(szName, &parent.transform);
    child.layer = parent.layer;
    return child;
}

Camera& AddUIRoot(GameObject& root) {
    // The layer has to be set first: the camera mask below is built from it and AddUIChild copies
    // it to each child. Layer 5, for instance, gives the mask 1 << 5 = 32.
    root.layer = root.world.Layer("UI");
    root.Add<UIRoot>();
    auto& camera = AddUIChild("Camera", root).Add<Camera>();
    camera.clear = Clear::Depth;
    camera.cullingMask = 1u << root.layer;
    camera.orthographicSize = 1;
    camera.nearClip = UICamera::kNear;
    camera.farClip = UICamera::kFar;
    camera.depth = 3;
    camera.GetGameObject().Add<UICamera>().eventReceiverMask = camera.cullingMask;
    return camera;
}

void _UIMgr::MakeUIRoot() {
    _pUICamera = &AddUIRoot(GetGameObject());
    auto& panel = AddUIChild("Panel_BackTile", GetGameObject()).Add<UIPanel>();
    panel.sortingOrder = 1;
    txr_BlackBG = &AddUIChild("BackTile", panel.GetGameObject()).Add<UITexture>();
    txr_BlackBG->SetAnchor(&panel.GetTransform());
    // ChangeBlind reaches the tile through Instance() and uses txr_BlackBG unchecked, so this
    // comes after the tile is made.
    ChangeBlind("Local/BlackTile");
}

// Runs across frames: the loading picture replaces the black tile one frame later, and the common
// frame is loaded only once K7DAziMgr is ready. m_bIsReady comes last, so whoever waits for it
// finds m_pCommon_Frame ready too.
Routine _UIMgr::LoadCommonUI() {
    co_await NextFrame();
    ChangeBlind("Local/Loading_Img_01");
    co_await Until(K7DAziMgr::CheckIsReady);
    m_pCommon_Frame = ResourceMgr::LoadWindow<UI_Common_Frame>(transform());
    co_await Until([this] { return m_pCommon_Frame->m_bIsReady; });
    m_bIsReady = true;
}

Transform* _UIMgr::GetTransform() { return Instance() ? Instance()->transform() : nullptr; }
Camera* _UIMgr::m_pUICamera() { return Instance() ? Instance()->_pUICamera.get() : nullptr; }
Transform* _UIMgr::m_trnPanel_BackTile() {
    return Instance() ? Instance()->txr_BlackBG->GetTransform().Parent() : nullptr;
}

void _UIMgr::ActiveBlind(bool bTheValue) {
    if (auto* p = Instance()) p->SetActive(p->txr_BlackBG, bTheValue);
}
void _UIMgr::ChangeBlind(const std::string& szTheTextureName) {
    // A picture that can't be found leaves the present one in place.
    auto pTexture = ResourceMgr::GetLocalResource<Texture>(szTheTextureName);
    if (Instance() && pTexture) Instance()->txr_BlackBG->mainTexture = pTexture;
}

bool _UIMgr::IsShowingLevelUp() {
    // m_pCommon_Frame stays null until LoadCommonUI has loaded it, and until then the answer is
    // false.
    UI_Base* pPanel =
        Instance() && Instance()->m_pCommon_Frame ? Instance()->m_pCommon_Frame->m_pCommon_LevelUp.get() : nullptr;
    return pPanel && pPanel->m_bIsShow;
}

void _UIMgr::LoadLobbyUI(const std::string& szTheUIName, Dele_VoidCallback onFinished, bool bTheSpinner,
                         bool bTheShow) {
    // Without a frame onFinished is dropped uncalled, so a caller must not wait for it.
    if (auto* pFrame = UI_BaseLobbyFrame::Instance())
        pFrame->OpenLobbyUI(szTheUIName, std::move(onFinished), bTheSpinner, bTheShow);
}
void _UIMgr::LoadLobbyPopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) {
    if (auto* pFrame = UI_BaseLobbyFrame::Instance()) pFrame->OpenLobbyPopup(szPopupName, std::move(onFinished), bShow);
}
void _UIMgr::LoadInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) {
    if (auto* pFrame = UI_BaseInGameFrame::Instance())
        pFrame->OpenInGamePopup(szPopupName, std::move(onFinished), bShow);
}

// -- The stack

UI_Base* _UIMgr::m_pNowOpenUI() {
    return Instance() && !Instance()->m_stkOpenUIz.empty() ? Instance()->m_stkOpenUIz.back().get() : nullptr;
}

void _UIMgr::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Managed_UI>(pThePacket)) Open(p->pTargetUI);
    if (auto* p = As<_Msg4Client_SceneChange>(pThePacket)) m_nSceneType = p->nSceneIdx;
    if (auto* p = As<_Msg4Client_Enable_EscapeButton>(pThePacket)) m_bEnabledEscape = p->bEnabled;
    if (As<_Msg4Client_Close_All_Close>(pThePacket)) {
        ForgetHidden();
        PostBlind();
    }
}

// Clears entries at any depth, whereas LateUpdate stops at the first shown window from the top.
void _UIMgr::ForgetHidden() {
    std::erase_if(m_stkOpenUIz, [](auto& p) { return !p || !p->m_bIsShow; });
}

void _UIMgr::Open(UI_Base* pWindow) {
    if (!pWindow) return;
    // Hidden windows go first, so that the new one is lifted over a window that is really shown.
    // The window itself is erased next, or it could be lifted over itself or stand in the stack
    // twice. With A, B, C open, opening A again gives B, C, A. LiftOver gets null when nothing
    // else is open.
    ForgetHidden();
    std::erase(m_stkOpenUIz, pWindow);
    pWindow->LiftOver(m_pNowOpenUI());
    m_stkOpenUIz.push_back(pWindow);
    PostBlind();
}

void _UIMgr::PostBlind() const {
    auto* pTop = m_pNowOpenUI();
    // -1 stands for no open window.
    Post<_Msg4Client_Set_UI_Blind>([&](auto& msg) { msg.nSortOrder = pTop ? pTop->m_nBaseSortOrder : -1; });
}

void _UIMgr::LateUpdate() {
    constexpr double kBackKeyRest = 0.5; // seconds: one press must not close two windows
    const size_t nOpen = m_stkOpenUIz.size();
    while (!m_stkOpenUIz.empty() && !(m_stkOpenUIz.back() && m_stkOpenUIz.back()->m_bIsShow)) m_stkOpenUIz.pop_back();
    // A smaller stack means that the top window was closed, perhaps by its own button. The back
    // key then rests as well: after a close at 10.0 it is ignored until 10.5.
    if (m_stkOpenUIz.size() != nOpen) {
        m_fCloseCheckInterval = Clock::GameTime() + kBackKeyRest;
        PostBlind();
    }
    auto* pInput = GetWorld().Service<Input>();
    if (pInput && pInput->back && Clock::GameTime() >= m_fCloseCheckInterval) {
        m_fCloseCheckInterval = Clock::GameTime() + kBackKeyRest;
        OnBackKey();
    }
}

// UI_Event is looked up by name and hidden before the stack is considered. The two popups named
// below swallow the key. The guide message at the end goes out in each of these cases.
void _UIMgr::OnBackKey() {
    if (IsPopupShown("UI_Event"))
        UI_BaseAnyPopup::Find("UI_Event")->Hide();
    else if (!m_pNowOpenUI())
        Post<_Msg4Client_InGame_DoPause>();
    else if (!IsPopupShown("UI_Condition_Popup") && !IsPopupShown("UI_Save_Notice_Popup")) // these want an answer
        CloseUI();
    Post<_Msg4Client_UI_Lobby_Tutorial_GuideDirection>([](auto& msg) { msg.nPhase = -1; });
}

// Asks the top window to handle the back key but does not pop it; its entry goes when LateUpdate
// finds it hidden.
void _UIMgr::CloseUI() {
    auto* p = Instance();
    if (!p || !p->m_bEnabledEscape) return;
    if (auto* pTop = m_pNowOpenUI()) {
        if (pTop->GetGameObject().name == "UI_AirField_UserInfo_Popup") Post<_Msg4Client_Move_Lobby>();
        pTop->OnBackKey();
    } else if (p->m_nSceneType == ENUM_SCENE_MGR::SCENE_MGR_IN_GAME) {
        Post<_Msg4Client_InGame_DoPause>();
    } else {
        UI_Common_Popup::SetPopup(Say::LeaveGame, UI_Common_Popup::kQuitQuestion,
                                  [] { World::Current()->quit = true; });
    }
}

void _UIMgr::CloseAllUI() {
    // With escape disabled CloseUI would do nothing, yet the loop would still empty the stack of
    // windows that are on screen.
    if (!m_bEnabledEscape) return;
    for (; !m_stkOpenUIz.empty(); m_stkOpenUIz.pop_back())
        if (m_pNowOpenUI()) CloseUI();
    PostBlind();
}
}
