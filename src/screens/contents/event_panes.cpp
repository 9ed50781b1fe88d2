/*
 * Fills the three panes that present one event: by its picture, as days to sign for, or as things
 * to swap. A pane draws from its m_pEventBaseData, so that has to be set before the view is
 * updated; the attendance and exchange panes cast it to their own kind and leave the view alone
 * when it is another. Pictures come from the game's resources or from a download kept by address,
 * which redraws the pane once it has ended. The rows only send requests; the answers come back
 * through DoMsg, which marks the pane for a refresh and tells of failures.
 */
#include "event_panes.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "platform/iap_mgr.h"
#include "records/event_messages.h"
#include "state/data.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/download.h"
#include "ui/resource_mgr.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {
WINDOW(UI_Event_Context_Picture)
WINDOW(UI_Event_Context_TypeB)
WINDOW(UI_Event_Context_TypeC)

// -- Images

void UI_BaseEventPart::SetImage(UITexture* pTheTexture, const std::string& szName, const std::string& szDefaultName,
                                const std::string& szUrl) {
    // The lookup only finds out whether the named picture exists; if not, the default name is
    // used. This path never downloads.
    if (m_pEventBaseData.IsUseAssetBundle()) {
        SetTexture(pTheTexture, ResourceMgr::GetResource<Texture>(szName, false) ? szName : szDefaultName);
        return;
    }
    // try_emplace adds a null entry only for an address not met before, so bIsNew is true once for
    // each address and later redraws reuse what is there. A download that failed leaves its null
    // entry behind and is not started again by this object.
    auto [pDownload, bIsNew] = m_dicDownloadz.try_emplace(szUrl);
    SetTexture(pTheTexture, pDownload->second);
    if (bIsNew) Restart(szUrl, Download(szUrl));
}
void UI_BaseEventPart::SetMainImage(UITexture* pTheTexture) {
    auto& event = m_pEventBaseData;
    SetImage(pTheTexture, event.GetMainImgFileName(), event.GetDefaultMainImgFileName(), event.GetMainImgUrl());
}

// The address is taken by value because the routine can outlive the call that started it. The
// picture goes into a std::map, whose entries stay in place while other addresses are added during
// the wait.
Routine UI_BaseEventPart::Download(std::string szUrl) {
    co_await FetchPicture(szUrl, m_dicDownloadz[szUrl]);
    RefreshUI(true);
}

// -- An event by its picture

void UI_Event_Context_Picture::UpdateView_Main() {
    SetMainImage(txr_Event_Context);
    SetLabelText(lbl_Title, m_pEventBaseData.szTitle());
    SetLabelText(lbl_Text, Description());
    // Null for an event without a product. The price is then emptied, so that the one of an event
    // shown before doesn't stay.
    auto* pProduct = EventShopData(m_pEventBaseData).GetIAPInfoz();
    SetLabelText(lbl_Cash_Price, pProduct ? _IAPMgr::PriceText(*pProduct) : "");

    const bool bIsShop = m_pEventBaseData.nEventType() == EVENT_SCHEDULE_TYPE::SHOP;
    // Only a shop event can count as owned already, so the button of a first purchase is never
    // disabled below.
    const bool bHasIt = bIsShop && HasOfferedPlane();
    SetActive(trn_Button, bIsShop || m_pEventBaseData.nEventType() == EVENT_SCHEDULE_TYPE::FIRST_CASH_CHARGE);
    // bIsShop is copied into the callback, as the local is gone by the time of the click; Buy
    // reads the event again through this.
    m_pFrameWork_Button_TypeC->Set(bHasIt ? Say::YouHaveIt : Say::GetIt, [=, this] {
        if (bIsShop)
            Buy();
        else
            OpenStore(Currency::CASH, false);
    });
    m_pFrameWork_Button_TypeC->SetEnabled(!bHasIt);
}

// Pictures have no words in them.
std::string UI_Event_Context_Picture::Description() const {
    constexpr int32_t kStandingNotice = Say::NewsFromTheRoad;
    // The notice is known by its displayed title, so this holds only while the event's title reads
    // exactly as Lang gives it. Such an event tells of the lanterns and skips the boosts.
    if (m_pEventBaseData.szTitle() == Lang(kStandingNotice)) {
        const int32_t nBurning = K7DAzi::Util::GetLanternsBurning();
        // 0 picks the first text, 1 to 8 the second, and 9 or more the third.
        return Lang(nBurning < 1   ? Say::NineLanternsAreOut
                    : nBurning < 9 ? Say::SomeLanternsBurn
                                   : Say::NineLanternsBurn,
                    nBurning);
    }
    const EventBoostData boost(m_pEventBaseData);
    // A boost is a multiplier: 1.5 is told as 50, and 1 or less adds nothing. lround matters
    // because 1.15 is stored slightly too low, and cutting off would make it 14 instead of 15.
    // Without boosts the text stays empty.
    std::string szAll;
    for (auto [nTextIdx, fFactor] : {std::pair{Say::MoreExperienceBy, boost.fExp()},
                                     {Say::MoreGlimmerBy, boost.fGhem()},
                                     {Say::MoreFindsBy, boost.fDrop()},
                                     {Say::MoreAnvilLuckBy, boost.fUpgrade()}})
        if (fFactor > 1) szAll += (szAll.empty() ? "" : "     ") + Lang(nTextIdx, std::lround((fFactor - 1) * 100));
    return szAll;
}

// One owned plane among the goods is enough. An offer that the sheet lacks counts as not owned, so
// the button stays enabled and Buy has to decide.
bool UI_Event_Context_Picture::HasOfferedPlane() const {
    auto* pOffer = Sheet<After_ShopListInfoz>().Find(EventShopData(m_pEventBaseData).nShopInfoIdx());
    return pOffer && std::ranges::any_of(pOffer->_data, [](auto& goods) {
               return goods.value->nItemType == GACHAITEM_TYPE::AIRPLANE
                      && K7DAziMgr::pUserData()->GetPlaneItemInfoByInfoIdx(goods.value->nItemInfoIdx);
           });
}

void UI_Event_Context_Picture::Buy() {
    const EventShopData shop(m_pEventBaseData);
    auto* pProduct = shop.GetIAPInfoz();
    if (!pProduct) return DebugEx::LogWarning("ERR~~!! m_pIAP4CashInfo == null [{0}]", shop.nEventIdx());
    // The store is asked only after CheckBuyAble has succeeded.
    if (Succeeded(shop.CheckBuyAble(), {{ERRCODE::SHOPBUY_FAIL_DUPLICATE, Say::BoughtAlready}}))
        _IAPMgr::Buy(*pProduct);
}

// -- Attendance

class UI_Event_Attendance_ListItem : public UI_Base {
    BOUND(Transform, trn_Event_Attendance_ListItem_Today, trn_Event_Attendance_ListItem_Receive);
    BOUND(UILabel, lbl_Day, lbl_Event_Attendance_Button);
    BOUND(UIButton, btn_Event_Attendance_ListItem);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void SetData(const _EventAttendReward& reward, const _EventAttend& event) {
        // attendStep holds the last step signed and its day; it is null before the first. Steps
        // count from 0, the days shown from 1.
        auto& pStep = event.attendStep;
        // With step 2 signed on an earlier day, step 3 is today's. Once step 3 is signed today,
        // the stored day is no longer smaller and no row is marked. Without a record, step 0 is
        // today's.
        const bool bIsToday = pStep
                                  ? reward.nStep == pStep->nStep + 1 && pStep->nLastYYMMDD < Data::GetNowAttendYYMMDD()
                                  : reward.nStep == 0;
        SetActive(trn_Event_Attendance_ListItem_Today, bIsToday);
        SetActive(trn_Event_Attendance_ListItem_Receive, pStep && reward.nStep <= pStep->nStep);
        SetLabelText(lbl_Day, reward.nStep + 1);
        SetTexts({{lbl_Event_Attendance_Button, Say::SignTheList}});
        auto pReward = reward.ToEventRewardInfo();
        if (pReward)
            m_pFrameWork_IconSlot->SetItemIcon(*pReward);
        else
            m_pFrameWork_IconSlot->SetIcon("");
        // The request names the event but no step, so every row sends the same one. Only the index
        // is copied, so the callback doesn't depend on the event object.
        SetButtonEvent(btn_Event_Attendance_ListItem,
                       [nIdx = event.nEventIdx()] { _MsgMgr::ReqAttendEventReward(nIdx); });
    }
};
WINDOW(UI_Event_Attendance_ListItem)

void UI_Event_Context_TypeC::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Req_AttendEventReward>(pThePacket);
    if (!p) return;
    // Set before the error is looked at, so a refusal redraws the days too.
    m_bNeedRefresh = true;
    if (p->nErrCode != ERRCODE::SUCCESS)
        UI_Common_Popup::Tell(p->nErrCode == ERRCODE::FAIL_INVENTORYFULL ? Say::PackFull : Say::NothingForYouThere);
}

void UI_Event_Context_TypeC::UpdateView_Main() {
    auto pEvent = m_pEventBaseData.As<_EventAttend>();
    if (!pEvent) return;
    SetTexts({{lbl_Event_Context_TypeC_Title, Say::ComeByEveryDay}});
    SetMainImage(txr_Event_Context_TypeC_BG);
    m_lstEvent_Attendance_ListItemz.Fill(pEvent->attendRewardz,
                                         [&](auto& row, auto& pReward) { row.SetData(*pReward, *pEvent); });
}

// -- Exchange

class UI_Event_Exchange_ListItem : public UI_Base {
    BOUND(UILabel, lbl_Event_Exchange_ItemName);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pEvent_Exchange_Button);

public:
    void SetData(const _EventExchangeReward& reward, int64_t nEventIdx, const Text& szTokenIcon, int32_t nTokens) {
        auto* pItem = Infoz<ItemInfo>(reward.nInfoIdx);
        SetLabelText(lbl_Event_Exchange_ItemName, pItem ? Lang(pItem->nName_Idx) : "");
        m_pFrameWork_IconSlot->SetItemIcon(pItem);
        // The reward's index is copied out, since the reference may no longer hold when the button
        // is clicked.
        m_pEvent_Exchange_Button->Set(Say::SwapReward, [=, nRewardIdx = reward.nRewardIdx] {
            _MsgMgr::ReqExchangeEventReward(nEventIdx, nRewardIdx);
        });
        m_pEvent_Exchange_Button->SetPrice(szTokenIcon, reward.nNeedCnt, nTokens);
    }
};
WINDOW(UI_Event_Exchange_ListItem)

void UI_Event_Context_TypeB::DoMsg(const BasePacket* pThePacket) {
    using enum ERRCODE;
    auto* p = As<SM_K7_Req_ExchangeEventReward>(pThePacket);
    if (!p) return;
    m_bNeedRefresh = true;
    // The last entry has the received code itself as its key, so it fits whatever came; the
    // particular ones stand before it.
    Succeeded(p->nErrCode, {{EVENT_EXCHANGE_FAIL, Say::CantBeSwapped},
                            {EVENT_EXCHANGE_FAIL_REWARD, Say::RewardIsYoursAlready},
                            {EVENT_EXCHANGE_FAIL_COST, Say::TooLittleToSwap},
                            {FAIL_INVENTORYFULL, Say::PackFull},
                            {p->nErrCode, Say::NothingForYouThere}}); // any other
}

void UI_Event_Context_TypeB::UpdateView_Main() {
    auto pEvent = m_pEventBaseData.As<_EventExchange>();
    if (!pEvent) return;
    auto* pToken = Infoz<ItemInfo>(pEvent->nNeedInfoIdx);
    const Text szTokenIcon = pToken ? pToken->szIconName : Text("Event_TypeB_Icon_Material");
    // Counted once and handed to each row, so the amount on top and the prices below agree.
    const int32_t nTokens = K7DAziMgr::pUserData()->GetItemCnt(pEvent->nNeedInfoIdx);
    SetLabelText(lbl_Event_Exchange_Title, m_pEventBaseData.szTitle());
    SetLabelText(lbl_Event_Exchange_Mycount, Amount(nTokens));
    SetTexture(txr_Event_Exchange_Icon_My, szTokenIcon);
    SetMainImage(txr_Event_Context_TypeB);
    m_lstEvent_Exchange_ListItemz.Fill(pEvent->rewardz, [&](auto& row, auto& pReward) {
        row.SetData(*pReward, pEvent->nEventIdx(), szTokenIcon, nTokens);
    });
}
}
