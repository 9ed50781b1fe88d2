// What the shopkeeper suggests unasked: more of what has run out, and the next of his parcels.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "core/dice.h"
#include "offer.h"
#include "platform/iap_mgr.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/guides.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// An offer comes in two ways: the lobby message names guide, row and item, while the sales message
// names only the guide and the rest is looked up from it. Both end in Offer, which alone decides
// whether the window shows and sets the three pointers together.
class UI_Sales_Popup : public UI_BasePopup<UI_Sales_Popup> {
    BOUND(UILabel, lbl_GuideChat, lbl_Sales_ItemInfo_Name, lbl_Sales_ItemInfo_Explan, lbl_Sales_ItemInfo_Product_Title,
          lbl_Sales_ItemInfo_Count);
    BOUND(UITexture, txr_Sales_NPC_Background);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_Sale_Marks, m_pSale_Marks);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

    const GuidePopupInfo* m_pGuidePopupInfo = nullptr;
    const ShopListInfo* m_pShopListInfo = nullptr;
    const ItemInfo* m_pItemInfo = nullptr;

    void FrameWorkInit() override {
        m_pFrameWork_Tip->Set(Say::TipTitleRunningOut, Say::TipRunningOut);
        // The purchase is requested only if OpenStoreIfShort did not step in; a player who is
        // short must not send a request as well.
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::Buy, [this] {
            Hide();
            if (m_pShopListInfo && !OpenStoreIfShort(ShopData(m_pShopListInfo)))
                _MsgMgr::ReqShopBuy(m_pShopListInfo->nShopInfoIdx, m_pShopListInfo->nIdx, -1, false);
        });
    }

    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        if (!msg.bIsOpen) return Hide();
        // Mind the order of the values: 2 is the guide, 0 the shop row and 1 the item.
        Offer(Sheet<GuidePopupInfo>().Find(msg.nValue_2), Sheet<ShopListInfo>().Find(msg.nValue_0), msg.nValue_1);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<_Msg4Client_UI_Sales_Popup_Open>(pThePacket);
        auto* pGuide = p ? Sheet<GuidePopupInfo>().Find(p->nGuidePopupInfoIdx) : nullptr;
        // Each lookup depends on the one before, so a failure at any step leaves pRow null and no
        // offer is made.
        auto* pRow = pGuide ? Sheet<ShopListInfo>().Find(pGuide->nBuyShopListInfozIdx) : nullptr;
        if (pRow) Offer(pGuide, pRow, pRow->nItemInfoIdx);
    }
    void Offer(const GuidePopupInfo* pGuide, const ShopListInfo* pRow, int32_t nItemInfoIdx) {
        if (!pGuide || pGuide->nApply != 1 || pGuide->nGuideType != 2) return;
        // fPercent is a share of 1, not of 100: with 0.25 a roll of 0.2 goes on and a roll of 0.6
        // ends the offer.
        if (pGuide->fPercent < Dice::Show().RollFloat(0, 1)) return;
        auto* pItem = Sheet<ItemInfo>().Find(nItemInfoIdx);
        if (!pRow || pRow->nItemType != GACHAITEM_TYPE::ITEM || !pItem) return;
        // Assigned only after all tests, so a rejected offer leaves the one on display untouched.
        m_pGuidePopupInfo = pGuide;
        m_pShopListInfo = pRow;
        m_pItemInfo = pItem;
        Show();
    }

    void UpdateView_Main() override {
        // Null until the first accepted offer. The guide and the row are set along with the item,
        // so this one test covers all three.
        if (!m_pItemInfo) return;
        SetTitle(Lang(Say::BuyMoreOf, Lang(m_pItemInfo->nName_Idx)));
        SetTexts({{lbl_GuideChat, m_pGuidePopupInfo->nDescIdx},
                  {lbl_Sales_ItemInfo_Name, m_pItemInfo->nName_Idx},
                  {lbl_Sales_ItemInfo_Explan, m_pItemInfo->nDesc_Idx},
                  {lbl_Sales_ItemInfo_Product_Title, Say::YouGet}});
        SetLabelText(lbl_Sales_ItemInfo_Count, Lang(Say::Pieces, m_pShopListInfo->nCnt));
        // Without a matching place the picture is cleared, or the background of an earlier offer
        // would remain.
        auto* pPlace = Sheet<NpcRenderTextureInfo>().Find(m_pGuidePopupInfo->nGuideIdx);
        SetTexture(txr_Sales_NPC_Background, pPlace ? pPlace->szBackground : "");
        m_pFrameWork_IconSlot->SetItemIcon(m_pItemInfo, false);
        // The tip is about running out, so it shows only when the player has none of the item
        // left.
        m_pFrameWork_Tip->SetViewState(m_pItemInfo->nIdx != Int(ITEMIDX::MERCENARY_SLOT) // a place is not used up
                                       && !K7DAziMgr::pUserData()->GetItemCnt(m_pItemInfo->nIdx));
        ShowPrice(*m_pFrameWork_Button_TypeD_Confirm, ShopData(m_pShopListInfo));
        m_pSale_Marks->Set(ShopData(m_pShopListInfo));
    }
};
WINDOW(UI_Sales_Popup)

// A ladder of ten: buying one brings the next.
class UI_Limited_Item_Popup : public UI_BasePopup<UI_Limited_Item_Popup> {
    BOUND(Transform, trn_System_Notice_Effect);
    BOUND(UILabel, lbl_NPC_Context, lbl_Limited_Package_Notice, lbl_Limited_Package_Title, lbl_Limited_Item_Name_01,
          lbl_Cash_Price, lbl_Price_Discount_Value);
    BOUND(UITexture, txr_Limited_Sale_NPC);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstItemz, "pref_FrameWork_IconSlot02..15");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Buy);

    // Steps run from 0 to 9 and products from 7 on without a gap: step 0 sells product 7 and step
    // 9 sells product 16.
    static constexpr int32_t kLastStep = 9, kFirstProduct = 7;
    // A player who is past the end stays on the last step instead of reaching beyond the products.
    static int32_t Step() { return std::clamp(K7DAziMgr::pUserData()->GetRecommendIAPPopupBuyStep(), 0, kLastStep); }
    // A step without a row of its own borrows the presenter of the last step; null comes back only
    // if that row is missing too.
    static const Limited_ItemInfo* Presenter() {
        auto* pRow = Sheet<Limited_ItemInfo>().Find(Step());
        return pRow ? pRow : Sheet<Limited_ItemInfo>().Find(kLastStep);
    }
    static const IAP4CashInfo* Product() { return Infoz<IAP4CashInfo>(kFirstProduct + Step()); }

    void FrameWorkInit() override {
        SetTitle(Say::AParcelForYou);
        // The product is looked up at the click and not captured, because the step moves on while
        // the button stays the same.
        m_pFrameWork_Button_TypeD_Buy->Set(Say::BuyParcel, [this] {
            BuyProduct(Product());
            PlaySound("EquipSlot_0", 0.9f);
            Hide();
        });
    }
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        if (!msg.bIsOpen) return Hide();
        // Checked before Show, since UpdateView_Main would otherwise leave the window open with
        // nothing filled in.
        if (!Presenter()) return DebugEx::LogWarning("ERR~~!! m_pLimited_ItemInfo == null [{0}]", Step());
        Show();
        // Played at the opening and not in UpdateView_Main, so a redraw does not start it again.
        DoFx(trn_System_Notice_Effect);
    }

    void UpdateView_Main() override {
        auto* pProduct = Product();
        if (!pProduct || !Presenter()) return;
        // Titles and words are found by adding the step to the first text, so the texts of all ten
        // steps must follow one another without a gap: step 4 takes ForTheRoad + 4.
        SetTexts({{lbl_Limited_Package_Notice, Say::EachParcelSoldOnce},
                  {lbl_Limited_Package_Title, Say::ForTheRoad + Step()},
                  {lbl_NPC_Context, Say::WordsForTheRoad + Step()}});
        // The labels are named the other way round from what they hold: this one gets the price to
        // pay, lbl_Cash_Price the higher or lower worth worked out below.
        SetLabelText(lbl_Price_Discount_Value, _IAPMgr::PriceText(*pProduct));
        // Worth is the price times the ratio: a price of 10 with a ratio of 3 is shown as worth
        // 30.
        const float fWorth = float(pProduct->nPrice) * pProduct->fPrice4LimitedRatio;
        SetLabelText(lbl_Cash_Price, Lang(Say::WorthMoney, pProduct->szPriceUnit, fWorth));
        SetTexture(txr_Limited_Sale_NPC, Presenter()->szImgName);

        std::vector<ItemData> items;
        MercenaryData mercenary;
        K7DAzi::Util::TryGetLimitedSaleItemInfoz(Step(), items, mercenary);
        // A first purchase doubles the amber: nIAPValue 500 is shown as 1000. It is added last, so
        // it stands behind the parcel's items, and an amount of 0 takes no slot.
        if (const int32_t nAmber = pProduct->nIAPValue * (HasNeverBought() ? 2 : 1); nAmber > 0)
            items.push_back(ItemData::Create(_EventRewardInfo(POST_TYPE::CASH, -1, nAmber)));
        m_lstItemz.Fill(items, [](auto& slot, auto& item) { slot.SetItemIcon(item); });
        // Not each parcel has a companion; the label is emptied so that the name from an earlier
        // step does not stay.
        SetLabelText(lbl_Limited_Item_Name_01, mercenary ? mercenary.szName() : "");
    }
};
WINDOW(UI_Limited_Item_Popup)
}
