/*
 * Draws one group of shop rows as a card and starts its purchase. SetShopListInfoz keeps a pointer
 * to the group; a redraw takes title, price, lock and ownership from the first row, while a
 * package goes through all its rows for a picture. Packets only mark the card for a later redraw.
 * A click therefore reads the group anew and tests ownership again before it leads to a direct
 * purchase, the black market window or the purchase popup.
 */
#include "shop_card.h"
#include "app/k7dazi_mgr.h"
#include "purchase_popup.h"
#include "records/account_messages.h"
#include "records/shop_messages.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "tables/skills.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_Sales_ListItem)

void UI_Sales_ListItem::SetShopListInfoz(const After_ShopListInfoz* pGroup) {
    // A group without a first row is stored as null, so a kept pointer means that there was a row
    // to show.
    m_pShopListInfoz = FirstRowOf(pGroup) ? pGroup : nullptr;
    if (m_pShopListInfoz)
        RefreshUI(true);
    else
        Hide();
}
int32_t UI_Sales_ListItem::GetShopListInfozIdx() const {
    // The row is read without a test because SetShopListInfoz keeps no empty group; -1 stands for
    // no group.
    return m_pShopListInfoz ? FirstRowOf(m_pShopListInfoz)->nShopInfoIdx : -1;
}

void UI_Sales_ListItem::FrameWorkInit() {
    m_pFrameWork_Button_Buy->Set(Say::Buy, [this] { OnClick_Btn_Sales_Buy(); });
}
void UI_Sales_ListItem::DoMsg(const BasePacket* p) {
    if (As<SM_K7_Req_IAP>(p) || As<SM_K7_Req_ShopBuy>(p) || As<SM_K7_Msg_PilotRefresh>(p)) m_bNeedRefresh = true;
}

void UI_Sales_ListItem::UpdateView_Main() {
    // Indexed by nSalesLabel: 1 and 2 share a picture, and 0 has none.
    static constexpr const char* kStickers[] = {"", "ui_icon_shop_limited", "ui_icon_shop_limited", "ui_icon_shop_hot",
                                                "ui_icon_shop_new"};
    auto* pSample = FirstRowOf(m_pShopListInfoz);
    if (!pSample) return;
    const auto nListType = SHOPLIST_TYPE(pSample->nListType);
    const bool bIsSingle = nListType == SHOPLIST_TYPE::NORMAL;
    // ShowPackage only switches backgrounds on, so a card reused for another group would keep the
    // old one without this.
    for (auto& pBackground : m_lstBackgroundz) SetActive(pBackground, false);
    // Both helpers also fill the icon slot as they run, so they must be called even where their
    // text turns out empty.
    const std::string szPicture = bIsSingle                                 ? ""
                                  : nListType == SHOPLIST_TYPE::BLACKMARKET ? BlackMarketPicture(*pSample)
                                                                            : ShowPackage();
    SetLabelText(lbl_ListItem_Title, bIsSingle ? ShowSingle(*pSample) : Lang(pSample->nItemNameIdx));
    SetTexture(txr_Top_Full_Texture, szPicture);
    // The icon stands in for a missing picture, except on the black market, where it stays hidden
    // even then.
    m_pFrameWork_IconSlot->SetViewState(szPicture.empty() && nListType != SHOPLIST_TYPE::BLACKMARKET);
    // A label outside 0 to 4 gets no sticker; the signed size keeps the comparison right for
    // negative values.
    const bool bHasSticker = bIsSingle && pSample->nSalesLabel >= 0 && pSample->nSalesLabel < std::ssize(kStickers);
    SetTexture(txr_Item_Sticker, bHasSticker ? kStickers[pSample->nSalesLabel] : "");

    const ShopData offer(pSample);
    // A row that can't be bought any more counts as owned: the "complete" mark then takes the
    // place of the button.
    const bool bIsOwned = !K7DAziMgr::pUserData()->IsBuyAbleShpoList(pSample->nIdx);
    SetActive(trn_Airplane_Gacha_Complete, bIsOwned);
    m_pFrameWork_Button_Buy->SetViewState(!bIsOwned);
    SetTexts({{lbl_Complete, Say::YoursAlready}});
    ShowPrice(*m_pFrameWork_Button_Buy, offer);
    // The stage itself already opens the row: with nOpenStage 30, battle stage 29 is locked and 30
    // is not. Packages ask for stage 0.
    const int32_t nOpenStage = bIsSingle ? K7DAzi::Util::GetPotionOpenStage(pSample->nItemInfoIdx) : 0;
    const bool bIsLocked = nOpenStage > K7DAziMgr::pUserData()->nBattleStage();
    m_pFrameWork_Button_Buy->SetObstacle(bIsLocked ? Lang(Say::NeedsStage, nOpenStage) : "");
    m_pSale_Marks->Set(offer);
    ShowPity(offer.nGachaFailCnt());
}

std::string UI_Sales_ListItem::ShowSingle(const ShopListInfo& row) {
    auto& slot = *m_pFrameWork_IconSlot;
    // Both an empty name and "-" mean that the row brings no icon of its own.
    const bool bHasOwnIcon = !row.szIconName.empty() && row.szIconName != "-";
    switch (row.nItemType) {
        using namespace GACHAITEM_TYPE;
    case ITEM: {
        // A row tied to a store product takes name and icon from the product, and the item table
        // is not asked.
        if (auto* pProduct = ProductOf(row)) {
            slot.SetIcon(pProduct->szIconName, "");
            return Lang(pProduct->nIAPNameIdx);
        }
        auto* pItem = Infoz<ItemInfo>(row.nItemInfoIdx);
        slot.SetItemIcon(pItem, false);
        const std::string szName = Lang(pItem ? pItem->nName_Idx : -1);
        // A count of 5 gives "Name x5"; a count of 1 or less leaves the bare name.
        return row.nCnt > 1 ? Format("{0} x{1:n0}", szName, row.nCnt) : szName;
    }
    case AIRPLANE:
    case MERCENARY: {
        auto* pFigure = Infoz<AirplaneInfo>(row.nItemInfoIdx);
        if (bHasOwnIcon)
            slot.SetIcon(row.szIconName, "item_bg_5");
        else
            slot.SetAirplaneIcon(pFigure, false);
        return Lang(pFigure ? pFigure->nAirplaneNameIdx : -1);
    }
    case GUARDIAN: {
        auto* pSkill = Infoz<SkillInfo>(row.nItemInfoIdx);
        if (bHasOwnIcon)
            slot.SetIcon(row.szIconName, "item_bg_5");
        else
            slot.SetSkillIcon(pSkill, false);
        return Lang(pSkill ? pSkill->nName_Idx : -1);
    }
    default: slot.SetIcon(row.nItemType == GHEM ? "item_icon_ghem" : "", ""); return Lang(row.nItemNameIdx);
    }
}

std::string UI_Sales_ListItem::ShowPackage() {
    std::string szPicture;
    // Later rows overwrite earlier ones: the last ITEM row decides the icon, and the last AIRPLANE
    // or GHEM row the picture, even if its thumbnail is empty.
    for (auto& [nIdx, pRow] : m_pShopListInfoz->_data) {
        if (!pRow) continue;
        const auto nType = pRow->nItemType;
        if (nType == GACHAITEM_TYPE::ITEM) m_pFrameWork_IconSlot->SetItemIcon(pRow->nItemInfoIdx);
        if (nType != GACHAITEM_TYPE::AIRPLANE && nType != GACHAITEM_TYPE::GHEM) continue;
        szPicture = pRow->szThumbNail;
        // The prefab name must match exactly, with two digits: index 2 stands for
        // "UI_Sales_ListItem_BG02". Other names switch nothing on.
        for (size_t i = 0; i < m_lstBackgroundz.size(); ++i)
            if (pRow->szBgPrefab == Format("UI_Sales_ListItem_BG{0:D2}", i)) SetActive(m_lstBackgroundz[i], true);
    }
    return szPicture;
}

std::string UI_Sales_ListItem::BlackMarketPicture(const ShopListInfo& row) {
    static constexpr std::pair<const char*, int32_t> kPictures[] = {
        {"00-00-00", 1},  {"00-00-01", 2},  {"00-00-02", 3},  {"00-00-03", 5}, {"00-00-04", 8},  {"00-00-05", 9},
        {"00-00-06", 10}, {"00-00-07", 13}, {"00-00-08", 11}, {"00-01-00", 7}, {"00-01-01", 12}, {"00-01-02", 6}};
    // Type "00-00-03" is paired with 5 and gives "Texture_Sales_Trafficker05". A type that is not
    // listed falls through to "".
    for (auto& [szType, nPicture] : kPictures)
        if (row.szItemType == szType) return Format("Texture_Sales_Trafficker{0:D2}", nPicture);
    return "";
}

// Each draw that missed makes the next one likelier, until it is certain.
void UI_Sales_ListItem::ShowPity(int32_t nFailCnt) {
    // With 4 misses the picture is Icon_Gatcha_Weight50, with 9 it is Icon_Gatcha_Weight100. From
    // 10 on only the confirmation mark is left, and up to 3 neither shows.
    const bool bIsRising = nFailCnt > 3 && nFailCnt < 10;
    SetActive(trn_Airplane_Gacha_Confirmation, nFailCnt > 3);
    SetActive(trn_Airplane_Gacha_Weight, bIsRising);
    if (bIsRising) SetTexture(txr_Airplane_Gach_Weight, Format("Icon_Gatcha_Weight{0}", (nFailCnt + 1) * 10));
}

void UI_Sales_ListItem::OnClick_Btn_Sales_Buy() {
    auto* pSample = FirstRowOf(m_pShopListInfoz);
    if (!pSample) return;
    // The button disappears only at a redraw, so a click may still come for a row that has been
    // bought meanwhile.
    if (!K7DAziMgr::pUserData()->IsBuyAbleShpoList(pSample->nIdx)) return UI_Common_Popup::Refuse(Say::BoughtAlready);
    auto* pProduct = ProductOf(*pSample);
    // A product with nPackageIdx of 1 or more is not bought directly: its contents are shown in a
    // window first. A product row whose product isn't found counts as bought at once.
    const bool bIsBoughtAtOnce = IsProduct(*pSample) && (!pProduct || pProduct->nPackageIdx < 1);
    if (bIsBoughtAtOnce) BuyProduct(pProduct);
    if (m_bIsBlackMarket)
        Post<_Msg4Client_UI_Trafficker_Popup>([this](auto& msg) { msg.pAfter_ShopListInfoz = m_pShopListInfoz; });
    else if (!bIsBoughtAtOnce)
        UI_Purchase_Popup::SetPopup(m_pShopListInfoz, pSample);
}
}
