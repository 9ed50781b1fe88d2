// A quick look at a tapped player, beside a list of those in town that can be narrowed to who keeps a stall.
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "screens/older/common/main_screen.h"
#include "screens/older/common/pilot.h"
#include "texts/town.h"
#include "town.h"
#include "ui/popup.h"

namespace KVR7 {

// Shows one player of the town in brief, with his equipment and the name of his stall, beside a
// list of players. The message that opens the popup names the player and brings the popup up;
// another message replaces the whole roster. BuildList copies from that roster the players who
// pass the stall check box, and the scroll view hands them to the rows. A tapped row posts its
// record back as a message, and the popup takes it as the new choice without rebuilding the rows.
class UI_AirField_User_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_AirField_User_Medal_Name);
    BOUND(UIButton, btn_AirField_User_List);
    SUB(UI_PilotLine, m_pPilotLine);
    Ptr<_TownPCInfo> m_pTownPCInfo;

public:
    void SetItemData(const Ptr<_TownPCInfo>& pTheRecord) { m_pTownPCInfo = pTheRecord; }

private:
    void FrameWorkInit() override {
        m_pPilotLine->m_bShowLastLogin = false;
        SetButtonEvent(btn_AirField_User_List, [this] {
            Post<_Msg4Client_UI_AirField_User_Select_ListItem>([this](auto& msg) { msg.pTownPCInfo = m_pTownPCInfo; });
        });
    }
    void UpdateView_Main() override {
        // A row without a record, or whose record has no pilot data, hides itself, and the lines
        // below can then use the pilot freely.
        if (!m_pTownPCInfo || !m_pTownPCInfo->pcinfo) return Hide();
        const auto& pPilot = m_pTownPCInfo->pcinfo;
        m_pPilotLine->SetPilot(pPilot);
        auto* pMedal = Town::MedalOf(*pPilot);
        SetLabelText(lbl_AirField_User_Medal_Name, pMedal ? Lang(pMedal->nName_Idx) : "");
    }
};
WINDOW(UI_AirField_User_ListItem)

class UI_AirField_UserInfomation_Popup : public UI_BasePopup<UI_AirField_UserInfomation_Popup> {
    BOUND(Transform, trn_Shop_CheckBox_Check);
    BOUND(UILabel, lbl_AirField_User_ShopName, lbl_UserInfomation_ShopList, lbl_Shop_Check, lbl_NoUser);
    BOUND(UIButton, btn_Shop_Check);
    SUB_LIST(UI_AirField_User_ListItem, m_lstUserList, "pref_AirField_User_ListItem00..09");
    SUB(UI_PilotLine, m_pPilotLine);
    SUB(UI_PilotEquipment, m_pPilotEquipment);
    SUB(UI_FrameWork_Button, m_pAirField_User_FriendInvite);
    SUB(UI_FrameWork_Button, m_pAirField_User_InfoView);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);
    Ptr<_TownPCInfo> m_pTownPCInfo;                             // the chosen one
    List<Ptr<_TownPCInfo>> m_lstTownUserInfo, m_lstTownPCInfoz; // all; those in the list
    bool m_bIsShopOpenCheck = false;
    Ref<UI_PopupScrollViewMain> m_ScrollViewMain;

    // Null both when nobody is chosen and when the chosen record has no pilot data, so the buttons
    // test it before they act.
    Ptr<_PCSimpleInfo> Chosen() const { return m_pTownPCInfo ? m_pTownPCInfo->pcinfo : nullptr; }

    void FrameWorkInit() override {
        SetTitle(Say::Profile);
        m_pPilotLine->m_bShowLastLogin = false;
        m_pFrameWork_Button_TypeC->Set(Say::CloseNearby, [this] { Hide(); });
        m_pAirField_User_FriendInvite->Set(Say::FollowPlayer, [this] {
            if (Chosen()) _MsgMgr::ReqFriendFollow(Chosen()->nPilotIdx);
        });
        m_pAirField_User_InfoView->Set(Say::Profile, [this] {
            if (Chosen()) {
                OpenProfile(Chosen());
                Hide();
            }
        });
        SetButtonEvent(btn_Shop_Check, [this] {
            m_bIsShopOpenCheck = !m_bIsShopOpenCheck;
            // The rows come first, because the redraw decides from the narrowed list whether to
            // say that nobody is to be seen.
            BuildList();
            RefreshUI();
        });
        m_ScrollViewMain =
            &UI_PopupScrollViewMain::Serve(*this, PopupType::AIRFIELDUSER, m_lstUserList, m_lstTownPCInfoz,
                                           [](auto& row, auto& pRecord) { row.SetItemData(pRecord); });
    }
    // BuildList raises this flag again before it asks for new rows.
    void OnHide() override { m_ScrollViewMain->m_bListenMsg = false; }

    void BuildList() {
        m_lstTownPCInfoz.clear();
        // Null records are dropped here. With the box unticked the rest pass; with it ticked only
        // those with a stall do.
        for (auto& pRecord : m_lstTownUserInfo)
            if (pRecord && (!m_bIsShopOpenCheck || Town::HasStall(pRecord))) m_lstTownPCInfoz.push_back(pRecord);
        m_ScrollViewMain->m_bListenMsg = true;
        Post<_Msg4Client_Make_ScrollView_Popup>([](auto& msg) { msg.pType = PopupType::AIRFIELDUSER; });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (!m_bIsReady) return;
        // A record without pilot data does not open the popup. The choice and the rows are set
        // before Show.
        if (auto* p = As<_Msg4Client_UI_AirField_UserInfo_PopupOpen>(pThePacket);
            p && p->pTownPCInfo && p->pTownPCInfo->pcinfo) {
            m_pTownPCInfo = p->pTownPCInfo;
            BuildList();
            Show();
        }
        if (auto* p = As<_Msg4Client_UI_AirField_User_ListItem>(pThePacket)) // the rows follow when next they are built
        {
            m_lstTownUserInfo = p->lstTownPCInfo;
            m_bNeedRefresh = true;
        }
        if (auto* p = As<_Msg4Client_UI_AirField_User_Select_ListItem>(pThePacket)) {
            m_pTownPCInfo = p->pTownPCInfo;
            m_bNeedRefresh = true;
        }
        // What the message says of the players is not read here; a successful change only asks for
        // a redraw.
        if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
            m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        m_pPilotLine->SetPilot(Chosen());
        m_pPilotEquipment->SetPilot(Chosen());
        SetPlainText(lbl_AirField_User_ShopName, m_pTownPCInfo ? m_pTownPCInfo->szShopName : Text());
        SetTexts({{lbl_Shop_Check, Say::OnlyWithAStall}});
        // Counted over the whole roster and not over the rows, so the check box does not move it:
        // of 8 players with 3 stalls it reads 3, ticked or not.
        SetLabelText(lbl_UserInfomation_ShopList, int64_t(std::ranges::count_if(m_lstTownUserInfo, Town::HasStall)));
        SetActive(trn_Shop_CheckBox_Check, m_bIsShopOpenCheck);
        SetLabelText(lbl_NoUser, m_lstTownPCInfoz.empty() ? Lang(Say::NobodyToBeSeen) : "");
    }
};
WINDOW(UI_AirField_UserInfomation_Popup)
}
