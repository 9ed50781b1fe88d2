/*
 * Shows the running events one at a time, with a strip of thumbnails to choose from and a pane
 * that suits the kind of event. Thumbnails, panes and outside callers don't call the board
 * directly but post messages, which DoMsg() turns into a new slot, a purchase or a close. Handlers
 * mostly change the slot or the wanted key and ask for a refresh; UpdateView_Main() then settles
 * which event is shown and hands it to the panes. The list itself belongs to _gValueMgr and is
 * read anew at each update, so an answer from the server needs only a redraw.
 */
#include "event_board.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/units/unit_main_player.h"
#include "core/result_codes.h"
#include "event_panes.h"
#include "records/event_messages.h"
#include "records/shop_messages.h"
#include "state/user_data.h"
#include "texts/account.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {

class UI_Event_Thumb_ListItem : public UI_BaseEventPart {
    BOUND(Transform, trn_Event_Thumb_Select);
    BOUND(UILabel, lbl_Event_Thumb_Title);
    BOUND(UIButton, btn_Event_Thumb);
    BOUND(UITexture, txr_Event_Thumb_Icon);

public:
    int32_t m_nEventIdx = -1; // its slot
    bool m_bSelected = false;

private:
    void InitSetting() override {
        SetButtonEvent(btn_Event_Thumb, [this] {
            // The board goes by the slot number alone when it handles this.
            Post<_Msg4Client_Select_Event_Slot>([this](auto& msg) {
                msg.m_pEventBaseData = m_pEventBaseData;
                msg.m_nEventIdx = m_nEventIdx;
            });
        });
    }
    void UpdateView_Main() override {
        auto& event = m_pEventBaseData;
        SetImage(txr_Event_Thumb_Icon, event.GetBannerImgFileName(), event.GetDefaultBannerImgFileName(),
                 event.GetBannerImgUrl());
        SetLabelText(lbl_Event_Thumb_Title, event.szTitle());
        SetActive(trn_Event_Thumb_Select, m_bSelected);
    }
};

WINDOW(UI_Event_Thumb_ListItem)
WINDOW(UI_Event)

void UI_Event::SetPopup(int32_t nEVENT_MANUAL_KEY) {
    if (!CheckInstance()) return;
    UI_BasePopup::SetPopup();
    // Posted after the popup is shown, for two reasons: OnShow() selects slot 0 and so clears the
    // key, and DoMsg() ignores everything while the board is hidden.
    Post<_Msg4Client_UI_Event>([&](auto& msg) { msg.nEVENT_MANUAL_KEY = nEVENT_MANUAL_KEY; });
}
void UI_Event::ClosePopup() {
    if (CheckInstance()) Post<_Msg4Client_UI_Event_Popup_Close>();
}

std::span<const EventBaseData> UI_Event::Events() const {
    const std::span all(_gValueMgr::Instance()->m_lstEventDataz());
    // No more events than there are thumbnails: 12 events and 8 thumbnails give the first 8. It is
    // a view into the shared list, so fetch it again and don't keep it.
    return all.first(std::min(all.size(), m_lstEvent_Thumb_ListItemz.size()));
}

void UI_Event::FrameWorkInit() {
    SetTitle(Say::EventsOnTheRoad);
    // May step past the end; UpdateView_Main() brings the slot back into range.
    m_pFrameWork_Button_TypeD_Next->Set(Say::NextEvent, [this] { Select(m_nSelectedSlotIdx + 1); });
    m_pFrameWork_Button_TypeD_End->Set(Say::OffWeGo, [this] { Hide(); });
    SetButtonEvent(btn_Event_Show_CheckBox, [this] {
        _MsgMgr::ReqEventPopupDailyClose(!K7DAziMgr::pUserData()->IsEventPopupDailyClose());
        RefreshUI();
    });
    for (int32_t nSlot = 0; auto& pThumb : m_lstEvent_Thumb_ListItemz) pThumb->m_nEventIdx = nSlot++;
}

void UI_Event::OnShow() {
    _MsgMgr::ReqEventList();
    // Draws what is already known at once; the answer to the request above brings another refresh.
    Select(0);
}
void UI_Event::OnHide() {
    if (auto* pHero = Unit_MainPlayer::Instance()) pHero->m_bIsFisrtEnter = false;
}

void UI_Event::Select(int32_t nTheSlotIdx) {
    m_nSelectedSlotIdx = nTheSlotIdx;
    // A choice by hand ends the wish for a certain event. With the key left in place, the next
    // update would jump back to it.
    m_nEVENT_MANUAL_KEY = -1;
    RefreshUI();
}

void UI_Event::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsShow) return;
    if (auto* p = As<_Msg4Client_UI_Event>(pThePacket)) {
        m_nEVENT_MANUAL_KEY = p->nEVENT_MANUAL_KEY;
        m_bNeedRefresh = true;
    }
    if (auto* p = As<_Msg4Client_Select_Event_Slot>(pThePacket)) Select(p->m_nEventIdx);
    if (As<SM_K7_Req_EventList>(pThePacket) || As<_Msg4Client_UI_Event_UpdateView>(pThePacket)) m_bNeedRefresh = true;
    if (As<_Msg4Client_UI_Event_Popup_Close>(pThePacket)) Hide();
    if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket)) OnShopBuy(p->nErrCode);
    if (auto* p = As<_Msg4Client_UI_Event_Slot_Button>(pThePacket)) {
        if (p->nButtonType == ENUM_BUTTON_TYPE::BUTTON_TYPE_CANCEL) Hide();
        // The index is -1 if the shown event sells nothing, and then confirming sends no purchase.
        const int32_t nShop = EventShopData(m_pEventBaseData).nShopInfoIdx();
        if (p->nButtonType == ENUM_BUTTON_TYPE::BUTTON_TYPE_CONFIRM && nShop != -1)
            _MsgMgr::ReqShopBuy(nShop, nShop, -1, false);
    }
}

void UI_Event::OnShopBuy(ERRCODE nCode) {
    using enum ERRCODE;
    // Set before the early return, so that a success is redrawn too.
    m_bNeedRefresh = true;
    if (nCode == SUCCESS) return;
    UI_Common_Popup::Refuse(nCode == SHOPBUY_FAIL_CASH          ? Say::NoAmberForEvent
                            : nCode == EVENT_EXCHANGE_FAIL_COST ? Say::TooLittleToSwap
                                                                : Say::EventPurchaseFailed);
    if (nCode == SHOPBUY_FAIL_CASH) OpenStore(Currency::CASH, true);
}

void UI_Event::UpdateView_Main() {
    const auto events = Events();
    const int32_t nLast = int32_t(events.size()) - 1;
    // Only these two keys can steer the board. The key is kept after the search, so an event that
    // isn't in the list yet is still found when the list arrives.
    if (const auto key = EVENT_MANUAL_KEY(m_nEVENT_MANUAL_KEY);
        key == EVENT_MANUAL_KEY::SEVENDAY_ATTEND || key == EVENT_MANUAL_KEY::FIRST_CHARGE)
        if (auto found = std::ranges::find(events, Int(key), &EventBaseData::nManualKey); found != events.end())
            m_nSelectedSlotIdx = int32_t(found - events.begin());
    // The order is needed for an empty list: nLast is then -1, min gives -1 and max lifts it to 0.
    // std::clamp would not allow an upper bound below the lower one.
    m_nSelectedSlotIdx = std::max(std::min(m_nSelectedSlotIdx, nLast), 0);
    m_pEventBaseData = events.empty() ? EventBaseData() : events[size_t(m_nSelectedSlotIdx)];

    m_lstEvent_Thumb_ListItemz.Fill(events, [this](auto& thumb, auto& event) {
        thumb.m_pEventBaseData = event;
        thumb.m_bSelected = thumb.m_nEventIdx == m_nSelectedSlotIdx;
    });
    // Called for each pane at every update, so those not wanted are hidden and emptied and don't
    // keep the event shown before.
    const auto offer = [this](UI_BaseEventPart* pPane, bool bIsOfItsKind) {
        pPane->m_pEventBaseData = bIsOfItsKind ? m_pEventBaseData : EventBaseData();
        pPane->SetViewState(bIsOfItsKind);
        pPane->RefreshUI(true);
    };
    const bool bIsAttend = bool(m_pEventBaseData.As<_EventAttend>());
    const bool bIsExchange = bool(m_pEventBaseData.As<_EventExchange>());
    offer(m_pEvent_Context_TypeC, bIsAttend);
    offer(m_pEvent_Context_TypeB, bIsExchange);
    // Takes any event that is of neither kind. The first test keeps it hidden when there is no
    // event at all.
    offer(m_pEvent_Context_Picture, m_pEventBaseData && !bIsAttend && !bIsExchange);
    SetLabelText(lbl_NoEvents, events.empty() ? Lang(Say::NothingIsGoingOn) : "");

    // With three events, slots 0 and 1 offer the next one and slot 2 the end. With none, 0 is not
    // below -1, so the end button shows.
    SetActive(trn_Event_Button_Next, m_nSelectedSlotIdx < nLast);
    SetActive(trn_Event_Button_End, m_nSelectedSlotIdx >= nLast);
    SetTexts({{lbl_Event_Show_CheckBox, Say::NotAgainToday}});
    SetActive(trn_Event_Show_CheckBox, K7DAziMgr::pUserData()->IsEventPopupDailyClose());
}
}
