// While the player's plane is down, the camera is with another's.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "cockpit.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "screens/older/common/plane_row.h"
#include "texts/battle.h"
#include "ui/framework.h"

namespace KVR7 {

// Opens when the player's own plane falls and closes when it lives again, as the unit states
// report. Each refresh decides whom to watch, sends the camera there and fills in the labels: in a
// duel the sender of the latest blow, otherwise the picked team mate or another player. The button
// changes only the pick and then asks for a refresh.
class UI_InGame_Observer : public UI_BaseMissionPanel {
    BOUND(Transform, trn_Observer_Side);
    BOUND(UILabel, lbl_Observer_Text, lbl_Observer_UserID, lbl_Observer_Side_AirplaneName, lbl_Observer_Side_UserLevel,
          lbl_Observer_Side_UserHP, lbl_Observer_KillCombo);
    BOUND(UITexture, txr_Observer_KillCombo);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    std::vector<Ref<Unit_Base>> m_lstUserz; // the other players; nobody in a duel
    Ref<Unit_Base> pTempUnit;               // of these, the team mate whom the button has picked
    Ptr<_DmgInfo> m_pDmgInfo;               // the latest blow

    void FrameWorkInit() override {
        SetTexture(txr_Observer_KillCombo, "img_hitcombo_bg");
        m_pFrameWork_Button_TypeC->Set(Say::WatchNext, [this] { PickNextTeamMate(); });
        SetActive(trn_Observer_Side, false);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // An empty list is passed over, so the last known blow is kept and back() has something to
        // return.
        if (auto* p = As<SM_K7_Req_Hit>(pThePacket); p && !p->listDmgInfo.empty()) m_pDmgInfo = p->listDmgInfo.back();
        if (As<SM_K7_Msg_MissionEnd>(pThePacket)) SetWarningZoneEvent();
        if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket);
            p && p->pUnit && !p->pUnit->bIsNpc() && p->nPilotIdx() == K7DAziMgr::GetMyPilotIdx())
            SetViewState(!p->bIsLive);
        // The Normal message posted here fails this same test, so the answer can't set off
        // another.
        if (auto* p = As<_Msg4Client_InGame_CameraView>(pThePacket); p && p->nViewType == InGameCamera_ViewType::Freeze)
            Post<_Msg4Client_InGame_CameraView>([](auto& msg) { msg.nViewType = InGameCamera_ViewType::Normal; });
    }
    static void SetWarningZoneEvent() { Post<_Msg4Client_InGame_MainPlayer_Event>(); } // takes the warnings away

    void PickNextTeamMate() {
        auto mates = m_lstUserz;
        std::erase_if(mates, [](auto& p) { return !p || !p->m_bIsLive || p->m_nTeam() != K7DAziMgr::GetMyTeam(); });
        auto next = std::ranges::find(mates, pTempUnit.get(), &Ref<Unit_Base>::get);
        // Goes round: after C in A, B, C comes A. A pick that has fallen or was never made isn't
        // found, and the first mate is taken. Without mates begin() is also the end, hence the
        // test for empty before it is read.
        if (next == mates.end() || ++next == mates.end()) next = mates.begin();
        pTempUnit = mates.empty() ? nullptr : next->get();
        RefreshUI();
    }

    Unit_Base* LastAttacker() const {
        if (!m_pDmgInfo) return nullptr;
        auto* pAttacker = m_pDmgInfo->fromKey ? SceneMgr_InGame::GetUser(m_pDmgInfo->fromKey->nObjKey) : nullptr;
        // A blow without a sender, or from one who isn't found among the users, falls back on the
        // list of users.
        return pAttacker ? pAttacker : AnyOf(SceneMgr_InGame::GetUserList());
    }
    Unit_Base* AnotherPlayer() {
        auto others = SceneMgr_InGame::GetUserList();
        std::erase_if(others, [](auto* p) { return p->m_nPilotIdx() == K7DAziMgr::GetMyPilotIdx(); });
        // The button finds its mates in this list, which is renewed with every refresh outside a
        // duel.
        m_lstUserz.assign(others.begin(), others.end());
        // Somebody taken by AnyOf isn't stored as the pick, so the button then begins with the
        // first mate.
        return pTempUnit && pTempUnit->m_bIsLive ? pTempUnit.get() : AnyOf(others);
    }

    void UpdateView_Main() override {
        const bool bIsPVP = K7DAziMgr::bIsPVP();
        if (!bIsPVP) SetActive(trn_Observer_Side, true);
        SetTexts({{lbl_Observer_Text, Say::Watching}});
        auto* pUnit = bIsPVP ? LastAttacker() : AnotherPlayer();
        // With nobody to watch the panel closes, but in a duel it stays and merely gets no new
        // target.
        if (!pUnit && !bIsPVP) Hide();
        if (!pUnit) return;

        Post<_Msg4Client_InGame_CameraTarget>([&](auto& msg) {
            msg.pTarget = pUnit;
            msg.Pos = pUnit->position();
        });
        SetWarningZoneEvent();
        SetTexts({{lbl_Observer_Side_UserHP, Say::WatchedLife}, {lbl_Observer_KillCombo, Say::Felled}});
        SetPlainText(lbl_Observer_UserID, pUnit->m_szUnitName());
        SetLabelText(lbl_Observer_Side_UserLevel, Format("Lv.{0}", pUnit->nUserLevel()));
        SetLabelText(lbl_Observer_Side_AirplaneName, AirplaneName(pUnit->m_pAirplaneInfo()));
    }
};

WINDOW(UI_InGame_Observer)
}
