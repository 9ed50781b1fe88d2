// The guild's affairs: what it says to members and strangers, and who is let in.
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "records/older/guild_messages.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/wing_header.h"
#include "social.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// Each row stands for one record that UI_Wing_Management hands it. A tap only sends requests and
// never changes the row, which goes or stays with the next member list.
class UI_Wing_Management_MemberListItem : public UI_BaseItem { // one who asks to join
    BOUND(UILabel, lbl_Wing_Member_Confirm, lbl_Wing_Member_exile_Text);
    BOUND(UIButton, btn_Wing_Member_Confirm, btn_Wing_Member_exile);
    SUB(UI_PilotLine, m_pPilotLine);
    Ptr<_FleetMemberInfo> m_pFleetMemberInfo;

public:
    void SetMemberInfo(const Ptr<_FleetMemberInfo>& pTheMemberInfo) {
        m_pFleetMemberInfo = pTheMemberInfo;
        RefreshUI(true);
    }

private:
    void FrameWorkInit() override {
        m_pPilotLine->m_szLevelFormat = "LV{0}";
        SetButtonEvent(btn_Wing_Member_Confirm, [this] { Decide(FLEET_MEMBERTYPE::MEMBER); });
        SetButtonEvent(btn_Wing_Member_exile, [this] { Decide(FLEET_MEMBERTYPE::NONE); });
    }
    // Both buttons end here: letting in sends MEMBER, refusing sends NONE. The player's own rank
    // is read at the tap, not when the row is filled, so anyone but the head gets a message and no
    // request goes out.
    void Decide(FLEET_MEMBERTYPE nType) {
        if (OwnMemberType() != FLEET_MEMBERTYPE::MASTER)
            return UI_Common_Popup::SetPopup(Say::AMessage, Say::OnlyHeadDecides);
        _MsgMgr::ReqFleetMemberTypeSet(m_pFleetMemberInfo->nPilotIdx(), nType);
        // The waiting list is rebuilt only from a member list message, so one is asked for after
        // the change. Without it the row would still show someone already decided on.
        _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
    }
    void UpdateView_Main() override {
        // The buttons read the record without testing it, so a row without one must not stay in
        // sight.
        if (!m_pFleetMemberInfo) return Hide();
        m_pPilotLine->SetPilot(m_pFleetMemberInfo->simplePCInfo);
        SetTexts({{lbl_Wing_Member_Confirm, Say::LetMemberIn}, {lbl_Wing_Member_exile_Text, Say::RefuseMember}});
    }
};
WINDOW(UI_Wing_Management_MemberListItem)

class UI_Wing_Management : public UI_BaseWingList {
    BOUND(Transform, trn_Wing_Management_Setting, trn_Wing_Management_Growth, trn_Wing_Management_Member);
    BOUND(UISprite, spr_Wing_Management_Notice, spr_Wing_Management_Announcement);
    BOUND(UILabel, lbl_Wing_Management_Text, lbl_Wing_Management_Announce_Text, lbl_Empty);
    BOUND(UILabel, lbl_Wing_Management_Notice, lbl_Wing_Management_Announcement, lbl_Wing_Management_Growth);
    SUB_LIST(UI_Wing_Management_MemberListItem, m_lstWing_Management_MemberListItem,
             "pref_Wing_Management_MemberListItem0..7");
    SUB(UI_WingJoinType, m_pWingJoinType);
    SUB(UI_WingHeader, m_pWingHeader);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Setting);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_MemberJoin);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);

    Ref<UIInput> m_pWing_Management, m_pWing_Announcement; // the notice and the greeting
    // Null until a guild info answer has been taken. Until then saving does nothing.
    Ptr<_FleetInfo> m_pFleetInfo;
    std::vector<Ptr<_FleetMemberInfo>> lstFleetMemberInfoz; // who wait

public:
    UI_ScrollViewSetupInfo Listing() const override {
        return ListOf(m_lstWing_Management_MemberListItem, lstFleetMemberInfoz);
    }
    // The index goes straight into lstFleetMemberInfoz, so it must come from a layout made for the
    // present list. That is why a new list is followed by AskForLayout.
    void SetupListItem(UI_BaseItem& row, int32_t i) override {
        static_cast<UI_Wing_Management_MemberListItem&>(row).SetMemberInfo(lstFleetMemberInfoz[i]);
    }
    void OnCallback_FrameWork_Button_TypeC_Growth() { ShowPanel(trn_Wing_Management_Growth); } // no button leads there

private:
    void InitSetting() override {
        _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
        m_pWing_Management = &PlainInput(spr_Wing_Management_Notice->GetGameObject(), lbl_Wing_Management_Text);
        m_pWing_Announcement =
            &PlainInput(spr_Wing_Management_Announcement->GetGameObject(), lbl_Wing_Management_Announce_Text);
        m_pWing_Announcement->Set(" ");
        // Guild info may come before the inputs exist. DoMsg then only keeps it, and it is written
        // into them here; null says there is no earlier state, so both texts are set.
        if (m_pFleetInfo) FillInputs(nullptr);
    }
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC_Setting->Set(Say::GuildSettings, [this] { ShowPanel(trn_Wing_Management_Setting); });
        // The layout is asked for at once with the entries already held, and again when the
        // requested list arrives.
        m_pFrameWork_Button_TypeC_MemberJoin->Set(Say::AskingToJoin, [this] {
            ShowPanel(trn_Wing_Management_Member);
            _MsgMgr::ReqFleetMemberList(OwnFleetIdx());
            AskForLayout();
        });
        // The request carries the greeting first and the notice second. The mark is not edited in
        // this window, so its index is sent back as the held record has it.
        m_pFrameWork_Button_TypeC_Confirm->Set(Say::SaveGuildSettings, [this] {
            if (!m_pFleetInfo) return;
            _MsgMgr::ReqFleetInfoEdit(m_pWing_Announcement->Value(), m_pWing_Management->Value(),
                                      m_pFleetInfo->fleetInfo().nMarkIdx, m_pWingJoinType->m_bIsAutoJoin);
        });
        ShowPanel(trn_Wing_Management_Setting);
    }
    // Panels are compared by pointer, so just the one passed in becomes active. The growth panel
    // has no button here, and showing it leaves both buttons unselected.
    void ShowPanel(Transform* pShown) {
        for (auto* p : {&trn_Wing_Management_Setting, &trn_Wing_Management_Growth, &trn_Wing_Management_Member})
            SetActive(*p, p->get() == pShown);
        m_pFrameWork_Button_TypeC_Setting->SetSelected(pShown == trn_Wing_Management_Setting.get());
        m_pFrameWork_Button_TypeC_MemberJoin->SetSelected(pShown == trn_Wing_Management_Member.get());
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // An answer without a list leaves the old entries alone, while an empty list clears them.
        if (auto* p = As<SM_K7_Req_FleetMemberList>(pThePacket); p && !p->listFleetMember.isNull()) {
            lstFleetMemberInfoz.clear();
            // The answer holds the whole guild. Of ten entries with two in WAIT_GRANT, two rows
            // remain.
            for (auto& pMember : p->listFleetMember)
                if (pMember && pMember->nMemberType == FLEET_MEMBERTYPE::WAIT_GRANT)
                    lstFleetMemberInfoz.push_back(pMember);
            m_bNeedRefresh = true;
            if (m_bIsShow) AskForLayout(); // or one who was let in would keep his row
        }
        if (As<SM_K7_Req_FleetInfo>(pThePacket)) {
            // The old record is held before TakeWing may replace it, as FillInputs needs both to
            // see what changed.
            const auto pBefore = m_pFleetInfo;
            if (TakeWing(pThePacket, m_pFleetInfo) && m_bIsReady) FillInputs(pBefore);
        }
        // Saving does not touch the held record. The guild is asked for again, and its answer goes
        // through the branch above.
        if (As<SM_K7_Req_FleetInfoEdit>(pThePacket)) AskForOwnWing();
    }
    // What is being typed stays, unless the guild now says something else.
    void FillInputs(const Ptr<_FleetInfo>& pBefore) {
        // The two texts are compared separately: if only the greeting changed, a half-typed notice
        // stays while the greeting is overwritten. The join setting has no such test and follows
        // the guild each time.
        auto& wing = m_pFleetInfo->fleetInfo();
        if (!pBefore || pBefore->szNotice != m_pFleetInfo->szNotice) m_pWing_Management->Set(m_pFleetInfo->szNotice);
        if (!pBefore || pBefore->fleetInfo().szGreeting != wing.szGreeting) m_pWing_Announcement->Set(wing.szGreeting);
        m_pWingJoinType->SetAutoJoin(wing.nIsAutoJoin);
        m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Wing_Management_Notice, Say::GuildNotice},
                  {lbl_Wing_Management_Announcement, Say::WordsForThoseAtDoor},
                  {lbl_Wing_Management_Growth, Say::GuildManagesGrowth}});
        SetLabelText(lbl_Empty, lstFleetMemberInfoz.empty() ? Lang(Say::NobodyWaitingAtDoor) : "");
        m_pWingHeader->SetWing(m_pFleetInfo);
    }
};
WINDOW(UI_Wing_Management)
}
