// The parts of the popup about another member: the buttons of each rank, a gift, and a whisper.
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/items.h"
#include "records/older/friends.h"
#include "records/older/guild_messages.h"
#include "scenes/older/roles.h"
#include "screens/older/common/chat.h"
#include "screens/older/hangar/lists.h"
#include "social.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// Keeps the record for the button sets, the gift and the whisper. It may be null, so the parts
// test it before use.
class UI_BaseMemberAction : public UI_BaseMemberPart {
protected:
    Ptr<_FleetMemberInfo> m_pFleetMemberInfo; // whom it is about

private:
    void SetData_Guild(const AirplaneInfo*, const Ptr<_FleetMemberInfo>& pMember) override {
        m_pFleetMemberInfo = pMember;
        RefreshUI();
    }
};

// The layout of a rank leaves out what that rank may not do.
class UI_BaseMemberButtons : public UI_BaseMemberAction {
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_appointment);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Ban);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Mandate);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Gift_Wing);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Message_Wing);

    using Rank = FLEET_MEMBERTYPE;
    // Without a member this is false, and the button then offers to make a deputy.
    bool IsDeputy() const { return m_pFleetMemberInfo && m_pFleetMemberInfo->nMemberType == Rank::SUBMASTER; }

    void FrameWorkInit() override {
        // The same two messages open and close the frames. The cancel buttons there post them
        // without setting this flag.
        auto open = [](auto& msg) { msg.bIsOpen = true; };
        m_pFrameWork_Button_TypeC_appointment->Set(Say::MakeDeputy, [this] { Appoint(); });
        m_pFrameWork_Button_TypeC_Ban->Set(
            Say::SendMemberAway, [this] { AskThenMake(Rank::REFUSAL, Say::SendAwayTitle, Say::SendThisMemberAway); });
        m_pFrameWork_Button_TypeC_Mandate->Set(
            Say::HandGuildOver, [this] { AskThenMake(Rank::MASTER, Say::HandGuildOver, Say::HandGuildOverQuestion); });
        m_pFrameWork_Button_TypeC_Gift_Wing->Set(Say::GuildGift, [open] { Post<_Msg4Client_Guild_Gift>(open); });
        m_pFrameWork_Button_TypeC_Message_Wing->Set(Say::Whisper, [open] { Post<_Msg4Client_Guild_Whisper>(open); });
    }
    // Works as a switch: a deputy becomes a member again, and any other rank becomes a deputy.
    // Unlike the two changes that go through AskThenMake, it asks no question first.
    void Appoint() {
        if (!m_pFleetMemberInfo) return;
        const int64_t nPilotIdx = m_pFleetMemberInfo->nPilotIdx();
        // The player's own rank cannot be changed by this button; a message is shown instead of a
        // request.
        if (nPilotIdx == K7DAziMgr::GetMyPilotIdx()) return UI_Common_Popup::SetPopup(Say::AMessage, Say::OneMoment);
        _MsgMgr::ReqFleetMemberTypeSet(nPilotIdx, IsDeputy() ? Rank::MEMBER : Rank::SUBMASTER);
    }
    void AskThenMake(Rank nRank, int32_t nTitleIdx, int32_t nQuestionIdx) {
        if (!m_pFleetMemberInfo) return;
        // The pilot index is copied into the answer's callback. If the popup has moved on to
        // another member by then, the request still concerns the one who was asked about.
        UI_Common_Popup::SetPopup(nTitleIdx, nQuestionIdx, [nRank, nPilotIdx = m_pFleetMemberInfo->nPilotIdx()] {
            _MsgMgr::ReqFleetMemberTypeSet(nPilotIdx, nRank);
        });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_FleetMemberTypeSet>(pThePacket);
        if (!p || !p->fleetMemberInfo || !m_pFleetMemberInfo) return;
        // The answer may be about someone else, so the pilot index decides. The whole record is
        // swapped, and IsDeputy then sees the new rank.
        if (p->fleetMemberInfo->nPilotIdx() == m_pFleetMemberInfo->nPilotIdx()) {
            m_pFleetMemberInfo = p->fleetMemberInfo;
            m_bNeedRefresh = true;
        }
    }
    void FrameWorkSetting() override {
        // Label and action both rest on IsDeputy, so the button says what Appoint will do. A new
        // condition belongs there and not in one of the two.
        m_pFrameWork_Button_TypeC_appointment->SetButtonLabel(IsDeputy() ? Say::MakeMember : Say::MakeDeputy);
    }
};
// These three types add nothing of their own, so a change in the base reaches the buttons of all
// three ranks.
class UI_Wing_DetailPopup_Button_Chief : public UI_BaseMemberButtons {};
class UI_Wing_DetailPopup_Button_Deputy : public UI_BaseMemberButtons {};
class UI_Wing_DetailPopup_Button_Member : public UI_BaseMemberButtons {};
WINDOW(UI_Wing_DetailPopup_Button_Chief)
WINDOW(UI_Wing_DetailPopup_Button_Deputy)
WINDOW(UI_Wing_DetailPopup_Button_Member)

class UI_Member_Detail_Gift_Frame : public UI_BaseMemberAction {
    BOUND(Transform, trn_Lists);
    BOUND(UILabel, lbl_Member_Gift_Text, lbl_Member_Gift_Title, lbl_Member_Gift_Item);
    BOUND(UISprite, spr_Member_Gift_Message);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot_Gift);
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton); // of the gear
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Gift_Send);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Gift_Cancel);

    // The position in this table is the tab index, and the textures and filter messages follow the
    // same order. Gear has to stay first, because ShowGear casts the page of entry 0 to the weapon
    // list.
    static constexpr TabPages::Tab kTabs[] = {{Say::Gear, "UI_Airplanestorage_Hangar_WeaponList"},
                                              {Say::Materials, "UI_Airplanestorage_Hangar_ArmorList"},
                                              {Say::OtherThings, "UI_Airplanestorage_Hangar_SpecialList"}};
    TabPages m_lists;
    Ref<UIInput> m_pChatting_Input;
    int32_t m_nSelectedTabIdx = -1;
    // What will be sent. It is set only by a selection message, and null means that nothing is
    // chosen.
    Ptr<_ItemInfo> m_ItemInfo;

public:
    void OnOpened() override { m_pFrameWork_SubTab->SelectSubTab(1, true); }

private:
    // The pages are loaded before the base goes on, since ShowGear uses the found gear page
    // without testing it.
    Routine Initialize() override {
        co_await m_lists.Load(trn_Lists, kTabs);
        co_await UI_Base::Initialize();
    }
    void FrameWorkInit() override {
        m_pChatting_Input = &PlainInput(spr_Member_Gift_Message->GetGameObject(), lbl_Member_Gift_Text);
        m_pChatting_Input->Set("Gift for you");
        // Submitting the text does the same as the send button, so both pass the same tests in
        // Send.
        SetInputSubmit(m_pChatting_Input, [this] { Send(); });
        m_pFrameWork_SubTab->SetSubTabActive(int32_t(std::size(kTabs)));
        m_pFrameWork_SubTab->SetSubTabLabel(TabPages::Labels(kTabs));
        m_pFrameWork_SubTab->SetSubTabTexture(
            {"Icon_Airplanestorage_Weapon", "Icon_Airplanestorage_Armor", "Icon_Airplanestorage_Special"});
        m_pFrameWork_SubTab->SetCallBack([this](int32_t nIdx) { OnCallback_FrameWork_SubTab(nIdx); });
        m_pFrameWork_Button_TypeC_Gift_Send->Set(Say::SendGuildGift, [this] { Send(); });
        m_pFrameWork_Button_TypeC_Gift_Cancel->Set(Say::CancelGuildGift, [] { Post<_Msg4Client_Guild_Gift>(); });
    }
    void OnHide() override {
        // OnCallback_FrameWork_SubTab skips a tab that is already current. Closing on tab 1 and
        // opening on tab 1 again would otherwise show no list.
        m_nSelectedTabIdx = -1; // a list that is shown again wants to be told again
        m_lists.ShowOnly("");
    }

    void OnCallback_FrameWork_SubTab(int32_t nIdx) {
        if (nIdx == m_nSelectedTabIdx) return;
        // Anything but 1 or 2 becomes 0, so the index always fits kTabs; 7, for instance, gives 0.
        m_nSelectedTabIdx = nIdx == 1 || nIdx == 2 ? nIdx : 0;
        if (nIdx == 0) Post<_Msg4Client_Make_ScrollView_Hangar_TabFilter1>();
        if (nIdx == 1) Post<_Msg4Client_Make_ScrollView_Hangar_TabFilter2>();
        if (nIdx == 2) Post<_Msg4Client_Make_ScrollView_Hangar_TabFilter3>();
        m_lists.ShowOnly(kTabs[m_nSelectedTabIdx].szPage);
        m_bNeedRefresh = true;
    }
    // Runs at every view update, whichever tab is open. The page button is seen only with the
    // gear, but the grid behind it is kept up to date all the same.
    void ShowGear() { // the other two lists fill and scroll themselves
        SetActive(m_pFrameWork_PageButton.pref(), m_nSelectedTabIdx == 0);
        auto& grid = static_cast<UI_Airplanestorage_Hangar_WeaponList&>(*m_lists.Find(kTabs[0].szPage));
        grid.m_lstMyItemDataz = MyItemsOf(ItemKind::EQUIPMENT);
        m_pFrameWork_PageButton->SetPageInfo(grid.m_nPageItemCnt, int32_t(grid.m_lstMyItemDataz.size()), false);
        // The page is read after SetPageInfo has been given the new item count, so the grid takes
        // the page that the button holds for the present list and not for the one before.
        grid.m_nPageIdx = m_pFrameWork_PageButton->nNowPage;
        grid.RefreshUI(true);
    }

    // A gift needs a text, an item and a member. If one is missing, nothing happens and the text
    // stays.
    void Send() {
        const std::string szMessage = m_pChatting_Input->Value();
        if (szMessage.empty() || !m_ItemInfo || !m_pFleetMemberInfo) return;
        // The message was copied above, so the input can be emptied before the request. That also
        // stops a quick second tap: it finds no text and returns, and one gift is not sent twice.
        m_pChatting_Input->Set("");
        _MsgMgr::ReqGiftSend(m_pFleetMemberInfo->nPilotIdx(), szMessage, m_ItemInfo->nDBIdx, 1);
        // This says only that the request has gone out. Whether it succeeded is told by a second
        // popup when SM_K7_Req_GiftSend arrives.
        UI_Common_Popup::Tell(Say::GiftIsOnItsWay);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // Other windows post this message too, such as the one for guild signs, so it counts only
        // while the frame is shown. A choice without an owned item sets null, and Send then does
        // nothing.
        if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket); p && m_bIsShow) {
            m_ItemInfo = p->p_ItemInfo;
            m_bNeedRefresh = true;
        }
        // The gear is read from the player's items at each update, so a refresh is enough to show
        // an item that came or went.
        if (As<SM_K7_Req_ItemList>(pThePacket) || As<SM_K7_Msg_ItemRefresh>(pThePacket)) m_bNeedRefresh = true;
        if (auto* p = As<SM_K7_Req_GiftSend>(pThePacket))
            UI_Common_Popup::SetPopup(Say::QuestionTitle,
                                      p->nErrCode == ERRCODE::SUCCESS ? Say::GiftSent : Say::GiftNotSent);
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Member_Gift_Title, Say::Gifts}, {lbl_Member_Gift_Item, Say::TapWhatToSend}});
        m_pFrameWork_IconSlot_Gift->SetItemIcon(m_ItemInfo);
        ShowGear();
    }
};
WINDOW(UI_Member_Detail_Gift_Frame)

class UI_Member_Detail_Message_Frame : public UI_BaseMemberAction {
    SUB(UI_AirField_Chatting, m_pAirField_Chatting);
    SUB_LIST(UI_AirField_Chatting_ListItem, m_lstListItemz, "pref_AirField_Chatting_ListItem0..9");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Message_Cancel);
    static constexpr size_t MAX_SAVE_CHAT = 10;
    // The log keeps as many lines as there are rows to show them. The two numbers have to change
    // together.
    ChatLog m_lstChatting_Info{MAX_SAVE_CHAT};

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC_Message_Cancel->Set(Say::CancelGuildGift, [] { Post<_Msg4Client_Guild_Whisper>(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_Whisper>(pThePacket);
        // The name and the text are in separate records, and a line needs both. Failed whispers
        // leave no trace in the log.
        if (!p || p->nErrCode != ERRCODE::SUCCESS || !p->fromPCInfo || !p->whisperInfo) return;
        m_lstChatting_Info.Add(p->fromPCInfo->szNickName, p->whisperInfo->szChat);
        m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        // The chat is given the chosen member as the one to whisper to, or null while nobody is
        // chosen.
        m_pAirField_Chatting->SetPCSimpleInfo(m_pFleetMemberInfo ? m_pFleetMemberInfo->simplePCInfo : nullptr,
                                              ENUM_CHAT_TYPE::CHAT_TYPE_WHISPER);
        UI_AirField_Chatting_ListItem::ShowLog(m_lstListItemz, m_lstChatting_Info);
    }
};
WINDOW(UI_Member_Detail_Message_Frame)
}
