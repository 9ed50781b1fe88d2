/*
 * The windows over the battle are loaded here as children of one frame, which also keeps what they
 * share: who is alive, the hero's life and whether the fight has begun. Messages drive it through
 * DoMsg, where some change those fields and others open a popup. Popups are loaded by a routine
 * that shows the spinner meanwhile, creates the window on first demand and then calls back.
 */
#include "frame.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/units/unit_base.h"
#include "core/clock.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "service/battle_questions.h"
#include "service/settings.h"
#include "state/util.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "ui/common_popup.h"
#include "ui/loading.h"
#include "ui/resource_mgr.h"
#include "ui/safe_area.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

class UI_InGame_Spinner : public UI_Base {}; // while the frame loads a popup

WINDOW(UI_InGame_Spinner)
WINDOW(UI_InGame_Frame)

// -- Setting up

Routine UI_InGame_Frame::Initialize() {
    GetGameObject().Add<UtilSafeArea>();
    for (std::string szName :
         {"UI_InGame_MissionTitle", "UI_InGame_Item_Gain", "UI_InGame_Spinner", "UI_InGame_TextInfo",
          "UI_InGame_DamagedEffect_M", "UI_InGame_DamagedOilEffect", "UI_InGame_ScreenEffect", "UI_InGame_Base"}) {
        if (!WindowTable::Find(szName)) continue; // the battle can do without any of them
        auto* pWindow = ResourceMgr::LoadWindow(transform(), szName);
        AddSubUI(pWindow, szName);
        // These two are kept because other methods ask for them. Either may be absent from the
        // table, which is why its users test for null.
        if (szName == "UI_InGame_MissionTitle") m_pInGame_MissionTitle = pWindow;
        if (szName == "UI_InGame_Spinner") m_pInGame_Spinner = pWindow;
    }
    co_await UI_Base::Initialize();
    UI_Loading_Tip::Instance()->SetProgress_Gauge(0.68f);
}

void UI_InGame_Frame::InitSetting() {
    auto& input = SetUpChatInput(*trn_Chatting_Input, lbl_Chatting_Text, *btn_Chatting_Send, _MsgMgr::ReqBattleChat);
    input.SetDefaultText("::stage 10"); // an example of what it takes
    // No other player is in the room, and no window shows the lines: only a developer's words have an effect.
    auto* pSettings = GetWorld().Service<ServiceSettings>();
    SetActive(trn_InGame_Chat, pSettings && pSettings->bDeveloper);

    auto* pFade = txr_InGame_Vignette->GetGameObject().Get<TweenAlpha>();
    // The picture switches itself off when its fade ends, and Do_Vignette plays it anew in its
    // next round.
    pFade->onFinished.Set([this] { SetActive(txr_InGame_Vignette, false); });
    Restart("Timer_ETC_3Sec_Do_Vignette", Do_Vignette());
}

void UI_InGame_Frame::SetViewState(bool bTheValue) {
    UI_Base::SetViewState(bTheValue);
    // This has to follow the base call, which shows the spinner along with the other windows
    // though nothing is loading.
    if (m_pInGame_Spinner) m_pInGame_Spinner->Hide();
}

// The edges of the screen darken and clear, like the light of a lantern.
Routine UI_InGame_Frame::Do_Vignette() {
    // The loop has no end of its own. Large stands in the list twice, so it comes up in half of
    // the rolls.
    for (constexpr const char* kSizes[] = {"Large", "Medium", "Small", "Large"};;) {
        SetTexture(txr_InGame_Vignette, Format("Ingame_Vignette_{0}", kSizes[Dice::Show().Roll(0, 3)]));
        DoFx(&txr_InGame_Vignette->GetTransform());
        co_await Seconds(4);
    }
}

// -- Messages

void UI_InGame_Frame::DoMsg(const BasePacket* pThePacket) {
    // Of all the players in the room only the entry of this one counts. ShowPausePopup waits for
    // the flag it sets.
    if (auto* p = As<SM_K7_Req_MissionReady>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS && p->MissionRoomInfo)
        if (auto& pMine = p->MissionRoomInfo->MissionPCInfoz.get(K7DAziMgr::GetMyPilotIdx()))
            m_bGameStart = pMine->isReady;
    if (As<SM_K7_Msg_MissionEnd>(pThePacket)) SetActive(trn_InGame_Chat, false);
    if (auto* p = As<SM_K7_Req_BattleChat>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        m_lstChatting_Info.Add(p->szNickName, p->szChat);
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket); p && p->pUnit) AddUnitState(*p->pUnit, p->bIsLive);
    if (auto* p = As<_Msg4Client_InGame_MainPlayerHp>(pThePacket)) m_fHpGaugeValue = p->fHpPercent;
    // Restart keeps a second request from leaving two routines waiting, which would open the popup
    // twice.
    if (As<_Msg4Client_InGame_DoPause>(pThePacket) && m_bIsShow) Restart("ShowPausePopup", ShowPausePopup());
    // The flag is copied into the callback, since the packet may be gone by the time the popup is
    // loaded.
    if (auto* p = As<_Msg4Client_UI_InGame_NextStage_Popup>(pThePacket))
        _UIMgr::LoadInGamePopup("UI_InGame_NextStage_Popup", [bIsVictory = p->bIsVictory] {
            OpenPopup("UI_InGame_NextStage_Popup", {.bOption = bIsVictory});
        });
    if (As<_Msg4Client_Refresh_FitAnchor>(pThePacket)) SetFitAnchorLoop();
}

void UI_InGame_Frame::AddUnitState(Unit_Base& unit, bool bTheIsLive) {
    if (unit.bIsMainPlayer()) {
        // The index outlives the hero's death, while the transform is cleared with it.
        if (bTheIsLive) m_nMainPlayerPilotIdx = unit.m_nPilotIdx();
        m_trnMainPlayerTransform = bTheIsLive ? unit.transform() : nullptr;
        return;
    }
    auto& known = unit.bIsPilot() ? m_dicPlayerz : m_dicNpcz;
    // Units destroyed without a report of their death are dropped first. A new unit under the same
    // key then finds the place free, whereas an entry still in existence is kept.
    known.ForgetDestroyed();
    if (!bTheIsLive)
        known.erase(unit.nObjKey());
    else if (!known.get(unit.nObjKey()))
        known[unit.nObjKey()] = &unit;
}

// -- Popups

// Nothing stands still behind it, and both its buttons only close it.
Routine UI_InGame_Frame::ShowPausePopup() {
    while (!m_bGameStart) co_await NextFrame();
    // Reached only after m_bGameStart is set: a pause asked for earlier is held back and opens
    // then.
    auto close = [] { Post<_Msg4Client_Set_UI_Blind>([](auto& msg) { msg.nSortOrder = -1; }); };
    UI_Common_Popup::SetPopup(
        Say::ABreather, K7DAzi::Util::IsVDLFieldBattle() ? Say::TakeYourTime : Say::FightWaitsForNobody, close, close);
}

void UI_InGame_Frame::OpenInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) {
    StartRoutine(_OpenLobbyPopup(ToLower(szPopupName), std::move(onFinished), bShow));
}

// Name and callback are taken by value because the routine goes on long after the caller has
// returned.
Routine UI_InGame_Frame::_OpenLobbyPopup(std::string szName, Dele_VoidCallback onFinished, bool bShow) {
    // "ui_ingame_nextstage_popup" loses its first three letters and its last six, which leaves
    // "ingame_nextstage". The short form is accepted as well.
    if (szName.starts_with("ui_")) szName.erase(0, 3);
    if (szName.ends_with("_popup")) szName.resize(szName.size() - 6);
    m_bIsLoading = true;
    if (m_pInGame_Spinner) m_pInGame_Spinner->Show();
    // One frame lets the spinner appear before the loading starts.
    co_await NextFrame();
    if (szName == "ingame_nextstage") {
        auto& pPopup = m_pInGame_NextStage_Popup;
        // The window is created once and kept. With bShow false it is loaded but stays hidden.
        if (!pPopup) pPopup = ResourceMgr::LoadWindow(transform(), "UI_InGame_NextStage_Popup");
        co_await WaitFor(pPopup);
        if (bShow)
            pPopup->Show();
        else
            pPopup->Hide();
    }
    co_await NextFrame();
    if (m_pInGame_Spinner) m_pInGame_Spinner->Hide();
    m_bIsLoading = false;
    // An unknown name comes here too, without any window having been loaded, so the callback
    // proves only that the attempt is over.
    if (onFinished) onFinished();
}

void UI_InGame_Frame::OnClick_Btn_Auto_Premium() {
    constexpr const char* kOffer = "UI_InGame_AutoPremium_Popup";
    if (_gValueMgr::IsUIAnimationPlaying()) return;
    _UIMgr::LoadInGamePopup(kOffer, [] {
        // Loading can end without a window, hence the search before it is opened.
        if (UI_BaseAnyPopup::Find(kOffer)) OpenPopup(kOffer, {.nValue_0 = 5070});
    });
}

// -- Angles

int32_t UI_InGame_Frame::AngleDirection(vec3 forward, vec3 target, vec3 up) {
    // The sign tells the side: forward (0, 0, 1) and target (1, 0, 0) give a cross product of (0,
    // 1, 0), so 1, to the right. Straight ahead and straight behind both give 0.
    const float fSide = glm::dot(glm::cross(forward, target), up);
    return (fSide > 0) - (fSide < 0);
}
float UI_InGame_Frame::ConvertAngle(vec3 forward, vec3 target) {
    // The arctangent of both products needs no unit vectors and yields 0 to 180. A target at (-1,
    // 0, 0) from forward (0, 0, 1) gives 90, and being on the left it becomes 270.
    float fAngle = glm::degrees(std::atan2(glm::length(glm::cross(forward, target)), glm::dot(forward, target)));
    if (AngleDirection(forward, target, kUp) == -1) fAngle = 360 - fAngle;
    // A hair short of a full turn counts as about zero, so that straight ahead does not jump
    // between 0 and 360.
    return fAngle > 359.9999f ? fAngle - 360 : fAngle;
}
}
