// The town: it enters a channel, and keeps an airplane and a name plate for everybody who is there.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "balloon_panels.h"
#include "controls.h"
#include "core/result_codes.h"
#include "engine/ui/screen.h"
#include "name_plate.h"
#include "scenes/older/lobby_scene.h"
#include "screens/older/common/chat.h"
#include "screens/older/common/guide_arrow.h"
#include "screens/older/common/lobby_screen.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "texts/town.h"
#include "town_player.h"
#include "town_view.h"
#include "ui/common_popup.h"
#include "ui/tip_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// Server messages fill and empty m_dicAirField_Playerz, and the scene with the cameras is loaded
// beside it by LoadRTT. Either may come first, so name plates are aimed both when a visitor is
// added and when the scene is ready.
class UI_AirField : public UI_BaseLobbyScreen {
    BOUND(Transform, trn_PlayerName, trn_Controls);
    BOUND(UILabel, lbl_AirField_Name);
    BOUND(UIButton, btn_TouchArea);
    BOUND(UITexture, txr_AirField_RTT);
    SUB(UI_AirField_Bottom_Button, m_pAirField_Bottom_Button);
    SUB(UI_AirField_Minimap, m_pAirField_Minimap);
    SUB(UI_AirField_GloryBallon_M, m_pAirField_GloryBallon_M);
    SUB(UI_AirField_Chatting, m_pAirField_Chatting);
    SUB(UI_AirField_ChattingList, m_pAirField_ChattingList);
    SUB(UI_AirField_MoveMode, m_pAirField_MoveMode);

    // The airplane in the scene and its plate on the screen belong together: Add_Town_Player
    // creates both and Dismiss destroys both.
    struct Visitor {
        Ref<UI_AirField_Player> pPlayer;
        Ref<UI_AirField_PlayerName> pName;
    };
    // The name under which the arrival routine is started, and by which ClearData4MoveChannel
    // stops it.
    static constexpr const char* kArrival = "AirFielde_PlayerReSourceLoad";
    static constexpr double kChannelPatience = 10;    // seconds of the spinner, if no answer comes
    std::map<int64_t, Visitor> m_dicAirField_Playerz; // by pilot
    Ref<UI_AirField_Base_RTT> m_pAirField_Base_RTT;
    // Raised when the old channel is cleared, lowered by EndChannelChange. While it is down, that
    // method leaves the spinner alone.
    bool m_bChangesChannel = false;
    int32_t nMoveModeChangeIdx = 0; // as last announced

public:
    void UpdateView() { // brings those who came later into the move mode
        // SetMoveMode reaches the planes present at the time of the call, so those added since the
        // announcement need it again.
        if (nMoveModeChangeIdx == 1) SetMoveMode(1);
    }
    static void OnClick_Btn_AirField_Ranking() { AskForPopup("UI_AirField_Ranking_Popup"); }

private:
    // -- Opening and closing

    Routine Initialize() override {
        // Town::VisitStall, for one, needs an instance of the stall popup to note whose stall is
        // awaited.
        for (auto* szPopup :
             {"UI_AirField_UserShop_Popup", "UI_AirField_UserInfo_Popup", "UI_AirField_Sales_Popup",
              "UI_AirField_Sales_Display_Popup", "UI_ItemSell_Notice_Popup", "UI_AirField_Ranking_Popup",
              "UI_AirField_Channel_Select_popup", "UI_AirField_UserInfomation_Popup", "UI_AirField_GloryBalloon_Popup"})
            _UIMgr::LoadLobbyPopup(szPopup);
        co_await UI_Base::Initialize();
        PointGuideAt(2);
        // Runs on its own, so the window can show itself while the square is still loading.
        StartRoutine(LoadRTT());
        Show(true);
        SoundMgr::PlaySoundEffect("tuto_airbase", kZero, 0.3f);
    }

    Routine LoadRTT() {
        co_await Seconds(0.3);
        m_pAirField_Base_RTT = Town::Spawn<UI_AirField_Base_RTT>("Set_AirField");
        AddSubUI(m_pAirField_Base_RTT, Town::kView);
        co_await WaitFor(m_pAirField_Base_RTT);
        if (m_pAirField_Base_RTT) m_pAirField_Base_RTT->ShowOn(txr_AirField_RTT);
        for (auto& [nPilotIdx, visitor] : m_dicAirField_Playerz) Aim(visitor); // who came before there was a camera
        co_await Seconds(0.3);
        // Asked for only after the wait for the square, so that the players in the answer come to
        // a scene that has had its chance to load.
        _MsgMgr::ReqTownEnter(true);
        _UIMgr::LoadLobbyUI("UI_AirField_UnitMenu", {}, false);
    }

    void FrameWorkInit() override {
        btn_TouchArea->onClick.Set([this] { OnClick_Btn_TouchArea(); }); // the square has its own sounds
        m_pFrameWork_Tip->SetCallBack([] {
            _UIMgr::LoadLobbyPopup("UI_Tip_Popup",
                                   [] { UI_Tip_Popup::SetPopup(Say::MarketSquare, Say::AboutTownSquare); });
        });
        m_pFrameWork_Close->SetCallBack([this] {
            Post<_Msg4Client_Resource_Refresh>();
            Hide();
        });
        SetLabelText(lbl_AirField_Name, "");
    }

    void OnClick_Btn_TouchArea() {
        if (_gValueMgr::IsUIAnimationPlaying()) return;
        // Dividing by the screen's size gives a fraction from 0 to 1: a pointer at (960, 270) on a
        // screen of 1920 by 1080 becomes (0.5, 0.25). UI_AirField_Base_RTT::Touch sends a ray
        // through that point.
        const vec2 vViewport = Screen::Of(GetWorld()).Pointer() / GetWorld().screen;
        Post<_Msg4Client_UI_AirField_Touch>([&](auto& msg) { msg.vTouchViewport = {vViewport, 0}; });
    }

    void UpdateView_Main() override {
        m_pFrameWork_Title->SetTitleText(Say::MarketSquare);
        // If the player's channel is not in the list, the label keeps its text; the answer with
        // the town list asks for a refresh, which tries again.
        for (auto& pTown : _gValueMgr::Instance()->m_lstTownInfoz)
            if (pTown && pTown->nTownNum == K7DAziMgr::pUserData()->older->nTownNum)
                SetLabelText(lbl_AirField_Name, Town::ChannelName(pTown->nTownNum));
    }

    void OnHide() override { EndChannelChange(); }
    void OnDestroy() override {
        ClearData4MoveChannel();
        UI_BaseMain::OnDestroy();
    }

    // -- Who is there

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        if (auto* p = As<SM_K7_Req_TownEnter>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            m_bNeedRefresh = true;
            StartRoutine(AirFielde_PlayerReSourceLoad(p->listTownPC), kArrival);
        }
        if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            // Arrivals are handled before departures, so a pilot named in both lists ends up gone.
            for (auto& pRecord : p->listTownEnterPC) Add_Town_Player(pRecord);
            // Extracting a pilot who isn't in the map gives an empty handle, which counts as
            // false, so unknown departures are passed over.
            for (int64_t nPilotIdx : p->listTownExitPC)
                if (auto gone = m_dicAirField_Playerz.extract(nPilotIdx)) Dismiss(gone.mapped());
        }
        if (auto* p = As<_Msg4Client_AirField_MoveModeChange>(pThePacket))
            SetMoveMode(nMoveModeChangeIdx = p->nMoveModeChangeIdx);

        if (As<_Msg4Client_TownChange_Clear>(pThePacket)) {
            ClearData4MoveChannel();
            m_bChangesChannel = true;
            // Ends the wait if no answer does. Once an answer has lowered the flag, a further call
            // of EndChannelChange has no effect.
            After(kChannelPatience, [this] { EndChannelChange(); });
        }
        if (As<SM_K7_Req_TownList>(pThePacket)) {
            EndChannelChange();
            m_bNeedRefresh = true;
        }
        if (auto* p = As<SM_K7_Req_TownChange>(pThePacket)) {
            EndChannelChange();
            if (p->nErrCode == ERRCODE::TOWNCHANGE_FAIL_NOWTOWN) UI_Common_Popup::Tell(Say::OnThatSquareAlready);
            if (p->nErrCode == ERRCODE::TOWNCHANGE_FAIL) UI_Common_Popup::Tell(Say::SquareNotReached);
        }
    }

    // The list is taken by value because the routine pauses before it reads it. A reference could
    // outlive the message that held the list.
    Routine AirFielde_PlayerReSourceLoad(List<Ptr<_TownPCInfo>> recordz) {
        for (int32_t i = 0; i < 3; ++i) co_await NextFrame();
        for (auto& pRecord : recordz) Add_Town_Player(pRecord);
    }

    void Add_Town_Player(const Ptr<_TownPCInfo>& pRecord) {
        if (!pRecord || !pRecord->pcinfo) return;
        const int64_t nPilotIdx = Town::PilotOf(pRecord);
        // Creates the entry if there is none. Should the spawn fail, the entry stays with empty
        // pointers, and the pilot's next record tries again; that is why SetMoveMode tests
        // pPlayer.
        auto& visitor = m_dicAirField_Playerz[nPilotIdx];
        // A pilot who is already here keeps his plane and plate, so a repeated record adds no
        // second pair. Changes to his data reach him through UI_AirField_Player::DoMsg.
        if (!visitor.pPlayer) {
            if (!(visitor.pPlayer = Town::Spawn<UI_AirField_Player>("Set_AirField_Player"))) return;
            // Set before the message below goes out and before GetPCSimpleInfo is asked, since the
            // plane has no pilot until then.
            visitor.pPlayer->m_pTownPCInfo = pRecord;
            visitor.pName = ResourceMgr::LoadWindow<UI_AirField_PlayerName>(trn_PlayerName);
            // The new plate was loaded last; this brings the controls back over it.
            for (auto* pWidget : trn_Controls->GetGameObject().GetInChildren<UIWidget>(true)) pWidget->ToFront();
            Post<_Msg4Client_AirField_UnitState>([&](auto& msg) { msg.m_pAirField_player = visitor.pPlayer; });
            Aim(visitor);
        }
        if (Town::IsMine(nPilotIdx)) m_pAirField_Bottom_Button->SetPlayerInfo(visitor.pPlayer->GetPCSimpleInfo());
    }
    void Aim(const Visitor& visitor) {
        // Null until LoadRTT has the scene; it then calls Aim again for everybody in the map.
        auto* pCamera = m_pAirField_Base_RTT ? m_pAirField_Base_RTT->GetPlayerCamera() : nullptr;
        if (visitor.pName) visitor.pName->SetTargetModel(visitor.pPlayer, pCamera);
    }
    void Dismiss(const Visitor& visitor) {
        DestroyScript(visitor.pPlayer);
        DestroyScript(visitor.pName);
    }

    void SetMoveMode(int32_t nMode) {
        for (auto& [nPilotIdx, visitor] : m_dicAirField_Playerz)
            if (visitor.pPlayer) visitor.pPlayer->SetMoveMode(nMode);
    }

    void ClearData4MoveChannel() {
        // Stopped first: a routine still counting its frames would otherwise add the old channel's
        // players to the emptied map.
        StopRoutine(kArrival);
        // The member is empty before the first script is destroyed, so code that looks into it
        // meanwhile finds no dying visitor.
        for (auto& [nPilotIdx, visitor] : std::exchange(m_dicAirField_Playerz, {})) Dismiss(visitor);
    }
    void EndChannelChange() {
        // Several ways lead here: an answer, the timer, hiding the window. The exchange lets the
        // first one after a clearing switch the spinner off and makes the rest do nothing.
        if (std::exchange(m_bChangesChannel, false)) SceneMgr_Lobby::SetEnableSpinner(false);
    }
};
WINDOW(UI_AirField)
}
