// The stores of amber and glimmer: one counter, with other products and other words.
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "app/value_mgr.h"
#include "offer.h"
#include "platform/iap_mgr.h"
#include "records/pilot.h"
#include "records/shop_messages.h"
#include "state/user_data.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/popup.h"

namespace KVR7 {

// What sets one store apart from the other. The counter and its redraws hold it by pointer, so a
// kind must outlive them, as the static kKind members do.
struct StoreKind {
    int32_t nTitleIdx;
    int32_t nWordsIdx[2][2];   // by "the first purchase's parcel is still to come" and "is short"
    const char* szPassPicture; // of a product without one
    std::vector<const IAP4CashInfo*> (*Products)();

    // Row must derive from IAP4CashInfo, because both stores hand their products on as pointers to
    // that type. They point into the table and are not copies.
    template <class Row> static std::vector<const IAP4CashInfo*> Listed() {
        std::vector<const IAP4CashInfo*> products;
        for (auto* pRow : Sheet<Row>())
            if (pRow->bIsDisplay) products.push_back(pRow);
        // Stable, so products with the same nOrder stay in table order from one redraw to the
        // next.
        std::ranges::stable_sort(products, {}, &IAP4CashInfo::nOrder);
        return products;
    }
};

class UI_Store_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_ContextBar_Period, trn_ContextBar_DoubleCharge);
    BOUND(UILabel, lbl_ContextBar_Value, lbl_ContextBar_Price, lbl_ContextBar_Text, lbl_ContextBar_Period,
          lbl_ContextBar_DoubleCharge, lbl_Amount);
    BOUND(UITexture, txr_ContextBar_Icon);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Buy);

public:
    void SetIAPInfo(const IAP4CashInfo& product, const StoreKind& kind) {
        // The button keeps a reference to the product until the next call, so pass a row of the
        // table and never a temporary.
        m_pFrameWork_Button_Buy->Set(Say::Buy, [&product] { BuyProduct(&product); });
        SetTexts({{lbl_ContextBar_Value, product.nIAPNameIdx}, {lbl_ContextBar_Text, product.nIAPDescIdx}});
        const bool bIsPass = product.nMembershipMinute > 0; // its time stands there
        // Both kinds of value are added up: nIAPValue 100 with nGhem 0 and a bonus of 20 reads as
        // the amount 100, then " +" and 20. Without a bonus the second part is left off.
        const int32_t nAmount = product.nIAPValue + product.nGhem, nBonus = product.nIAPValueBonus + product.nGhemBonus;
        SetLabelText(lbl_Amount, bIsPass ? "" : Amount(nAmount) + (nBonus > 0 ? " +" + Amount(nBonus) : ""));
        SetLabelText(lbl_ContextBar_Price, _IAPMgr::PriceText(product));
        // Only "-" calls for the substitute picture; an empty name is passed on as it is.
        SetTexture(txr_ContextBar_Icon, product.szIconName == "-" ? kind.szPassPicture : product.szIconName);
        // The product's own flag is not enough: the mark goes away for all products once the
        // player has bought something.
        SetActive(trn_ContextBar_DoubleCharge, product.bIsFirstBuyGetBonus && HasNeverBought());
        SetLabelText(lbl_ContextBar_DoubleCharge, "x2");

        constexpr int32_t kDay = 86400;
        const int32_t nLeft = K7DAziMgr::pPCInfo() ? K7DAziMgr::pPCInfo()->nRemainMembershipSec() : 0;
        // From one day up only whole days are told: 172799 seconds still read as 1 day, while
        // 86399 are written out as a clock. Without pilot data the time is 0.
        const auto szLeft = nLeft >= kDay ? Lang(Say::Days, nLeft / kDay) : HoursMinutesSeconds(nLeft);
        SetActive(trn_ContextBar_Period, bIsPass);
        SetLabelText(lbl_ContextBar_Period, Format("{0} {1}", Lang(Say::PassLasts), szLeft));
    }
};
WINDOW(UI_Store_ListItem)

class UI_Store_Counter : public UI_Base {
    BOUND(UILabel, lbl_Purchase_NPC_Text);
    SUB_LIST(UI_Store_ListItem, m_lstListItemz, "pref_Store_ListItem00..05");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    const StoreKind* m_pKind = nullptr;
    bool m_bIsNotMuch = false; // it was opened because the purse is short

private:
    void OnShow() override {
        // The first flag is up just as long as the counter is shown, since OnHide lowers it. The
        // second is cleared here and OnHide does not bring it back.
        _gValueMgr::Instance()->m_bIsNeedAd_IAPPopup = true;
        _gValueMgr::Instance()->m_bIsNeedAd_ApplicationPause = false;
        // The counter object stays between openings, so the page of the last visit has to be
        // reset.
        m_pFrameWork_PageButton->nNowPage = 0;
        Every(1, [this] { RefreshUI(); }); // a pass runs out
    }
    void OnHide() override { _gValueMgr::Instance()->m_bIsNeedAd_IAPPopup = false; }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Req_IAP>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        // The store that owns the counter sets the kind in its FrameWorkInit; until then there is
        // nothing to draw.
        if (!m_pKind) return;
        // The flag tells that the reward was given, so it is turned round here. With the parcel
        // still due and the purse not short, nWordsIdx[1][0] is taken, the greeting for a first
        // purchase.
        const bool bIsParcelDue = !K7DAziMgr::pUserData()->notiFlagData->bIsFirstChargeReward;
        SetTexts({{lbl_Purchase_NPC_Text, m_pKind->nWordsIdx[bIsParcelDue][m_bIsNotMuch]}});
        m_pFrameWork_PageButton->Fill(m_lstListItemz, m_pKind->Products(),
                                      [this](auto& row, auto* pProduct) { row.SetIAPInfo(*pProduct, *m_pKind); });
        // Turning pages makes sense only from two pages on, so the control is hidden for a single
        // one.
        m_pFrameWork_PageButton->SetViewState(m_pFrameWork_PageButton->nMaxPage > 1);
        m_pFrameWork_PageButton->RefreshUI(true);
    }
};
WINDOW(UI_Store_Counter)

template <class T> class UI_BaseStore : public UI_BasePopup<T> {
    using UI_Base::AddPlace;
    SUB(UI_Store_Counter, m_pStore_Counter);

    // T is the derived store itself and must offer a static kKind. The kind is handed over here,
    // before the counter has anything to draw.
    void FrameWorkInit() override {
        this->SetTitle(T::kKind.nTitleIdx);
        m_pStore_Counter->m_pKind = &T::kKind;
    }
    // The option is stored before the base handles the message, so that a redraw caused by the
    // opening already finds the right words. Each message overwrites it, and an ordinary visit
    // thus clears "is short".
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        m_pStore_Counter->m_bIsNotMuch = msg.bOption;
        UI_BaseAnyPopup::MSG_Msg4Client_UI_Lobby_OpenPopup(msg);
    }
};

struct UI_Cash_Popup : UI_BaseStore<UI_Cash_Popup> {
    static constexpr StoreKind kKind{
        Say::AmberStore,
        {{Say::AmberGreeting, Say::AmberRunOut}, {Say::AmberGreetingFirstBuy, Say::AmberRunOutFirstBuy}},
        "Texture_Monthly",
        StoreKind::Listed<IAP4CashInfo>};
};
WINDOW(UI_Cash_Popup)

struct UI_Ghem_Popup : UI_BaseStore<UI_Ghem_Popup> {
    // These products come from another table but are handled as IAP4CashInfo, so the counter needs
    // no case of its own for them.
    static constexpr StoreKind kKind{
        Say::GlimmerStore,
        {{Say::GlimmerGreeting, Say::GlimmerRunOut}, {Say::GlimmerGreetingFirstBuy, Say::GlimmerRunOutFirstBuy}},
        "Texture_MonthlyGham",
        StoreKind::Listed<IAP4GhemInfo>};
};
WINDOW(UI_Ghem_Popup)
}
