/*
 * Small parts for windows: a button with a callback, a row of option icons for a player, and a
 * popup that opens and closes with a clip. The row is filled anew both by SetPlayer and by a
 * message. The popup runs its clip in a routine, and isPlaying keeps a second one from starting
 * meanwhile.
 */
#include "older_widgets.h"
#include "app/messages/items.h"
#include "engine/motion/animation.h"
#include "formulas/item_calc_origin.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/common.h"

namespace KVR7 {
WINDOW(UI_FrameWork_Button_TypeA)
WINDOW(UI_FrameWork_Button_Event)
WINDOW(UI_UserInfo_SubOpt_PVE)
WINDOW(UI_UserInfo_SubOpt_PVP)

void RefreshForAirplane(UI_Base& window, int32_t nTheAirplaneInfoIdx) {
    // An index without an entry in the table leaves the window as it is.
    if (Infoz<AirplaneInfo>(nTheAirplaneInfoIdx)) window.m_bNeedRefresh = true;
}

void UI_FrameWork_Button_TypeA::SetCallBack(Dele_VoidCallback callback) {
    SetButtonEvent(btn_FrameWork_Button, std::move(callback));
    SetEnabled(true);
}
void UI_FrameWork_Button_TypeA::SetEnabled(bool bTheValue) {
    SetButtonEnable(btn_FrameWork_Button, trn_FrameWork_Button_Abled, bTheValue);
    // Runs on every call, so it replaces a text that was put on this label before.
    SetTexts({{lbl_FrameWork_Button_Text, Say::AllRight}});
}

UI_BaseSubOptRow::UI_BaseSubOptRow() = default;
UI_BaseSubOptRow::~UI_BaseSubOptRow() = default;
void UI_BaseSubOptRow::SetPlayer(const Ptr<_MissionPCInfo>& pThePlayer) {
    m_pPlayer = pThePlayer;
    SetViewState(bool(m_pPlayer));
    SetSubOptIconz();
}
void UI_BaseSubOptRow::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_InGameSubOptIcon>(pThePacket)) SetSubOptIconz();
}
// Fills the pictures from the first on, without gaps. Of three options with the second unknown,
// two pictures are set and the others cleared. Options beyond the last picture are dropped.
void UI_BaseSubOptRow::SetSubOptIconz() {
    if (!m_pPlayer) return;
    auto icon = m_lstIconz.begin();
    for (int32_t nIdx : _MissionLib::ItemCalc_Origin::GetItemSubOptDistinctList(m_pPlayer->dicEquipped)) {
        auto* pOption = Sheet<ItemSubOptInfo>().Find(nIdx);
        if (!pOption) DebugEx::LogWarning("Log TempItemSubOptInfo == null [{0}]", nIdx);
        if (pOption && icon != m_lstIconz.end()) SetTexture(*icon++, pOption->szIconName);
    }
    while (icon != m_lstIconz.end()) SetTexture(*icon++, "");
}

void UI_Popup_Base::Init(GameObject& anchorTarget, int32_t nDepth) {
    auto& own = GetTransform();
    // The parent comes first, because the local values below count from it.
    own.SetParent(&anchorTarget.transform);
    own.SetLocalPosition(kZero), own.SetLocalRotation(kNoRotation), own.SetLocalScale(kOne);
    if (auto* pWidget = GetGameObject().Get<UIWidget>()) pWidget->SetAnchor(own.Parent()), pWidget->depth = nDepth;
}
void UI_Popup_Base::SetPopup(AnimType nType) {
    // A call while a clip plays is dropped, not queued, even if it asks for the opposite.
    if (std::exchange(isPlaying, true)) return;
    GetGameObject().SetActive(true);
    StartRoutine(Play(nType == AnimType::Popup_Open));
}
Routine UI_Popup_Base::Play(bool bOpen) {
    co_await NextFrame();
    // Without a ClipPlayer the popup reaches its final state right after the first frame.
    const Ref<ClipPlayer> pClips = GetGameObject().Get<ClipPlayer>();
    if (pClips) pClips->Play(bOpen ? "Popup_Open" : "Popup_Close");
    while (pClips && pClips->IsPlaying()) co_await NextFrame();
    // Settled before the object is switched, so that whatever runs on the switch finds the new
    // state.
    isPlaying = false, isOpen = bOpen;
    GetGameObject().SetActive(bOpen);
}
}
