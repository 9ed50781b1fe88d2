// The post box: the letters on the left, the chosen one open on the right.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/clock.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "gift_row.h"
#include "records/post.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// The wording that the list and the open letter share.
struct Letter {
    static std::string Title(const _PostBoxInfo& post) {
        return post.nTitleIdx < 0 ? post.szTitleMsg : Text(Lang(post.nTitleIdx));
    }
    static std::string Times(const _PostBoxInfo& post) { // when it came, and how long it stays
        const std::string szReceived = Format("{0} {1}", Lang(Say::LetterSent), DateText(post.nRecvUnixTime));
        // A letter without a limit has no closing time to count towards.
        if (post.isUnlimitPost()) return szReceived;
        return Format("{0}  ·  {1}", szReceived, UI_Gift_ListItem::GetCloseTime(post.nExpireUnixTime));
    }
};

class UI_Gift_Thumb_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Gift_Thumb_Select);
    BOUND(UILabel, lbl_Gift_Thumb_Title);
    BOUND(UIButton, btn_Gift_Thumb);

public:
    // The letter must not be null. The choice is made by the window, which hands it in with each
    // refresh.
    void SetPostBoxInfo(const Ptr<_PostBoxInfo>& pPost, bool bIsSelected) {
        SetPlainText(lbl_Gift_Thumb_Title, Letter::Title(*pPost));
        SetActive(trn_Gift_Thumb_Select, bIsSelected);
        // A tap only announces the letter. The window stores the choice and refreshes, which moves
        // the mark on all thumbs at once.
        SetButtonEvent(btn_Gift_Thumb,
                       [pPost] { Post<_Msg4Client_Gift_Thumb_Select>([&](auto& msg) { msg.p_PostBoxInfo = pPost; }); });
    }
};
WINDOW(UI_Gift_Thumb_ListItem)

class UI_Gift_Detail : public UI_Base {
    BOUND(Transform, trn_Gift_Item, trn_Gift_Airplane);
    BOUND(UILabel, lbl_Gift_SenderName, lbl_Gift_Message, lbl_Gift_Time, lbl_Gift_ListItem_Reward);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot00..04");

public:
    void Set(const Ptr<_PostBoxInfo>& pPost) { // null: the box is empty
        // Only a received or read letter is opened. One that was marked as dropped looks just like
        // an empty box.
        const bool bIsThere = pPost && (pPost->nState == POST_STATE::RECV || pPost->nState == POST_STATE::READ);
        SetPlainText(lbl_Gift_SenderName, bIsThere ? Letter::Title(*pPost) : Lang(Say::NoPost));
        SetPlainText(lbl_Gift_Message, bIsThere ? pPost->szMemo : Text(Lang(Say::GiftsWaitHere)));
        SetLabelText(lbl_Gift_Time, bIsThere ? Letter::Times(*pPost) : "");
        const bool bIsAirplane = bIsThere && pPost->nPostType == POST_TYPE::PLANE;
        SetActive(trn_Gift_Airplane, bIsAirplane);
        // An airplane has its own panel, so at most one of the two panels is seen, and neither for
        // a letter without rewards.
        SetActive(trn_Gift_Item, bIsThere && !bIsAirplane && !pPost->rewardItemz.empty());
        SetTexts({{lbl_Gift_ListItem_Reward, Say::Enclosed}});
        if (bIsThere) ShowRewards(m_lstIconSlotz, pPost->rewardItemz);
    }
};
WINDOW(UI_Gift_Detail)

class UI_Gift : public UI_BasePopup<UI_Gift> {
    SUB_LIST(UI_Gift_Thumb_ListItem, m_lstGift_Thumbz, "pref_Gift_Thumb_ListItem00..04");
    SUB(UI_Gift_Detail, m_pGift_Detail);
    SUB(UI_Common_Notice, m_pCommon_Notice_GiftAccept);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Delect);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Accept);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_AcceptAll);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

    // An index and not a pointer, because each answer brings new records for the same letters.
    // Empty means that the next refresh picks one.
    std::optional<int64_t> m_nPostIdx; // of the chosen one

    // The list lives in the value manager, not in this window, so it outlasts the popup and is
    // shared with whoever else reads it there.
    static List<Ptr<_PostBoxInfo>>& Posts() { return _gValueMgr::Instance()->m_lstPostInfoz; }
    Ptr<_PostBoxInfo> Selected() const {
        for (auto& pPost : Posts())
            if (pPost->nPostIdx == m_nPostIdx) return pPost;
        return nullptr;
    }
    // Takes over the server's list whole. The chosen index stays, so the same letter is still open
    // if it is in the new list.
    void SetPosts(const List<Ptr<_PostBoxInfo>>& posts) {
        Posts().clear();
        for (auto& pPost : posts)
            if (pPost) Posts().push_back(pPost);
        m_bNeedRefresh = true;
    }
    static void CheckNotices() {
        K7DAziMgr::OnViewChangeMain(UIVIEW::LOBBY, false);
        Post<_Msg4Client_CheckNotice>();
    }

    void FrameWorkInit() override {
        // Makes a button handler out of a request. The letter is looked up at the tap and not
        // here, since nothing is chosen yet when the buttons are set up.
        auto forSelected = [this](void (*request)(int64_t)) {
            return [=, this] {
                if (Selected()) {
                    request(*m_nPostIdx);
                    // The answer to the request concerns one letter, so the whole box is asked for
                    // right after it.
                    _MsgMgr::ReqPostBox();
                }
            };
        };
        SetTitle(Say::Post);
        m_pFrameWork_Button_TypeD_Accept->Set(Say::TakeGift, forSelected(_MsgMgr::ReqPostBoxOpen));
        m_pFrameWork_Button_TypeD_Delect->Set(Say::ThrowAway, forSelected(_MsgMgr::ReqPostBoxDrop));
        // Needs no choice and no second request: its answer brings the new list along.
        m_pFrameWork_Button_TypeD_AcceptAll->Set(Say::TakeAll, _MsgMgr::ReqPostBoxOpenAll);
        // Selected() searches the whole box. Without the reset the choice would stay on a letter
        // of the page that was left, and the new page would show no mark.
        m_pFrameWork_PageButton->SetCallBack([this](int32_t) { // to its first one
            m_nPostIdx.reset();
            RefreshUI();
        });
    }
    void OnShow() override {
        m_nPostIdx.reset();
        // Set before the answer arrives, so that the new list is laid out from the first page.
        m_pFrameWork_PageButton->nNowPage = 0;
        _MsgMgr::ReqPostBox();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_PostBox>(pThePacket)) SetPosts(p->listPostBox);
        if (auto* p = As<SM_K7_Req_PostBoxOpen>(pThePacket)) MSG_SM_K7_Req_PostBoxOpen(*p);
        if (auto* p = As<SM_K7_Req_PostBoxAllOpen>(pThePacket)) MSG_SM_K7_Req_PostBoxAllOpen(*p);
        if (auto* p = As<SM_K7_Req_PostBoxDrop>(pThePacket)) MSG_SM_K7_Req_PostBoxDrop(*p);
        // The message names a window, and each one compares it with its own name.
        if (auto* p = As<_Msg4Client_Lobby_Open_UI>(pThePacket); p && p->szUIName == name) Show();
        if (auto* p = As<_Msg4Client_Gift_Thumb_Select>(pThePacket); p && p->p_PostBoxInfo) {
            m_nPostIdx = p->p_PostBoxInfo->nPostIdx;
            m_bNeedRefresh = true;
        }
        if (auto* p = As<_Msg4Client_Gift_Select_Fisrt>(pThePacket)) {
            // The index may belong to a letter that is not in the list. Then Selected() finds
            // nothing and the next refresh takes the first of the page.
            m_nPostIdx = p->nPostIdx;
            m_bNeedRefresh = true;
        }
    }
    void MSG_SM_K7_Req_PostBoxOpen(const SM_K7_Req_PostBoxOpen& msg) {
        // The gift rows send the same request, and the answer reaches this window even while it is
        // closed. Only an open window with a choice reacts.
        if (!msg.postBox || !m_nPostIdx || !m_bIsShow) return;
        // Comes before the comparison below: any opened letter can change the notices, but only
        // the chosen one gets a popup.
        CheckNotices();
        if (msg.postBox->nPostIdx != m_nPostIdx) return;
        UI_Common_Popup::Tell(msg.nErrCode == ERRCODE::SUCCESS              ? Say::AllStowedAway
                              : msg.nErrCode == ERRCODE::FAIL_INVENTORYFULL ? Say::PackFull
                                                                            : Say::NothingForYouThere);
        if (msg.nErrCode == ERRCODE::SUCCESS) PlaySound("Get_Item1");
    }
    void MSG_SM_K7_Req_PostBoxAllOpen(const SM_K7_Req_PostBoxAllOpen& msg) {
        using enum ERRCODE;
        // A copy, because the code may be corrected below before the text is chosen.
        auto nCode = msg.nErrCode;
        const bool bAnyOpened = !msg.listOpenedPostBox.empty();
        // A letter that is still new and still holds rewards was left behind.
        auto holdsRewards = [](auto& pPost) { return pPost && pPost->isNew() && !pPost->rewardItemz.empty(); };
        // With two letters of which one was opened and one still holds its rewards, SUCCESS
        // becomes FAIL_INVENTORYLACK: some did not fit. If none was opened, it becomes
        // FAIL_INVENTORYFULL.
        if (nCode == SUCCESS && std::ranges::any_of(msg.listPostBox, holdsRewards)) // the service calls that a success
            nCode = bAnyOpened ? FAIL_INVENTORYLACK : FAIL_INVENTORYFULL;
        const int32_t nTextIdx = nCode == SUCCESS                      ? Say::AllStowedAway
                                 : nCode == FAIL_INVENTORYFULL         ? Say::PackFull
                                 : nCode == FAIL_INVENTORYLACK         ? Say::SomeDidNotFit
                                 : nCode == POSTBOX_DROP_FAIL_NOTEMPTY ? Say::LetterStillHoldsSomething
                                                                       : Say::NothingForYouThere;
        // The fallback text stands for all codes not named above. Their list is not taken over,
        // and the box keeps what it had.
        if (nTextIdx != Say::NothingForYouThere) SetPosts(msg.listPostBox);
        // The list above is stored even for a closed window; popup and sound are only for an open
        // one.
        if (!m_bIsShow) return;
        // A success that opened nothing stays silent, as there was nothing to take.
        if (nCode != SUCCESS || bAnyOpened) UI_Common_Popup::Tell(nTextIdx);
        if (bAnyOpened) PlaySound("Get_Item1");
    }
    void MSG_SM_K7_Req_PostBoxDrop(const SM_K7_Req_PostBoxDrop& msg) {
        // Fetched before the choice is reset, since the lines below still need the letter.
        const auto pPost = Selected();
        if (!pPost) return;
        // The choice is given up even if the letter could not be dropped; the refresh then chooses
        // the first of the page.
        m_nPostIdx.reset();
        m_bNeedRefresh = true;
        if (msg.nErrCode == ERRCODE::POSTBOX_DROP_FAIL_NOTEMPTY)
            return UI_Common_Popup::Tell(Say::LetterStillHoldsSomething);
        if (msg.nPostIdx == pPost->nPostIdx) {
            // This is the record in the list itself. Until the new list arrives the letter still
            // stands there, and if the refresh chooses it again, it opens as empty with its
            // buttons off.
            pPost->nState = POST_STATE::DROP;
            Post<_Msg4Client_MyItemSlot_Select>([&](auto& select) { select.p_PostBoxInfo = pPost; });
        }
        CheckNotices();
        UI_Common_Popup::Tell(Say::LetterThrownAway);
    }

    void UpdateView_Main() override {
        // Fill hands over the letters of the current page one by one, and the choice may be made
        // on the way.
        m_pFrameWork_PageButton->Fill(m_lstGift_Thumbz, Posts(), [this](auto& thumb, auto& pPost) {
            // Only the first call can find nothing chosen; from then on Selected() finds that
            // letter. It has to happen before the thumb is set, or the first one would miss its
            // mark.
            if (!Selected()) m_nPostIdx = pPost->nPostIdx; // the first of the page
            thumb.SetPostBoxInfo(pPost, pPost->nPostIdx == m_nPostIdx);
        });
        // Looked up only after Fill, which may just have made the choice.
        const auto pPost = Selected();
        m_pGift_Detail->Set(pPost);
        // False for an empty box as well, which switches off all three buttons, the one for taking
        // everything included.
        const bool bIsNew = pPost && pPost->nState != POST_STATE::READ && pPost->nState != POST_STATE::DROP;
        for (auto& button :
             {m_pFrameWork_Button_TypeD_Accept, m_pFrameWork_Button_TypeD_AcceptAll, m_pFrameWork_Button_TypeD_Delect})
            button->SetEnabled(bIsNew);
        // bIsNew is tested first and guarantees that there is a letter to look into. Plain
        // messages and letters without a type get no dot.
        m_pCommon_Notice_GiftAccept->SetDot(bIsNew && pPost->nPostType != POST_TYPE::NONE
                                            && pPost->nPostType != POST_TYPE::MSG);
    }
};
WINDOW(UI_Gift)
}
