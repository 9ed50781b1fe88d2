/*
 * Opens on the first row of a shop group, shows its price, sale and description, and pays for it
 * on confirmation. SetPopup sends a message instead of touching the window; its handler stores the
 * row, shows the window and announces the choice to the list rows. Each later choice comes in by
 * the same announcement and leads to a refresh. The confirm button hands products to the
 * platform's store and sends all other purchases to the server, after checking the purse and
 * whether the row can be bought.
 */
#include "purchase_popup.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "records/account_messages.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/widgets/item_popups.h"

namespace KVR7 {
WINDOW(UI_Purchase_Popup)
WINDOW(UI_Purchase_Popup_ListItem)

void UI_Purchase_Popup::SetPopup(const After_ShopListInfoz* pGroup, const ShopListInfo* pRow) {
    // Without an instance of the window no message is sent.
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Purchase_Popup>([&](auto& msg) {
        msg.pAfter_ShopListInfoz = pGroup;
        // Without a row the kind of shop is unknown, and -1 stands for that.
        msg.nShopType = pRow ? pRow->nShopType : -1;
        msg.nListType = pRow ? pRow->nListType : -1;
        msg.ShopData = ShopData(pRow);
    });
}

void UI_Purchase_Popup::FrameWorkInit() {
    m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::Buy, [this] { OnCallback_FrameWork_Button_TypeD_Confirm(); });
}

void UI_Purchase_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Purchase_Popup>(pThePacket)) MSG_Msg4Client_UI_Purchase_Popup(*p);
    if (auto* p = As<_Msg4Client_UI_Purchase_Popup_SelectItem>(pThePacket)) {
        // The window listens to its own announcement too, so a tapped list row and a fresh opening
        // take the same way.
        m_pSelectedShopListInfo = p->pShopListInfo;
        m_bNeedRefresh = true;
    }
    if (As<_Msg4Client_UI_Purchase_Popup_Close>(pThePacket)) Hide();
    // The purse may have changed, and with it how the price is shown.
    if (As<SM_K7_Msg_PilotRefresh>(pThePacket)) m_bNeedRefresh = true;
    // The comparison lasts as long as the icon is held: letting go sends an empty item, which
    // takes it away. A closed window ignores the press, as other windows have such icons too.
    if (auto* p = As<_Msg4Client_DragableItem_ButtonOnPress>(pThePacket); p && m_bIsShow)
        UI_Common_Item_Compare_Popup::SetCompareItem(p->bOnPress ? p->m_ItemData : ItemData());
}
void UI_Purchase_Popup::MSG_Msg4Client_UI_Purchase_Popup(const _Msg4Client_UI_Purchase_Popup& msg) {
    // The group's first row is what gets shown. The row given to SetPopup only told the kind of
    // shop.
    auto* pRow = FirstRowOf(msg.pAfter_ShopListInfoz);
    if (!pRow || !m_bIsReady) return;
    m_pSelectedShopListInfo = pRow;
    // For the black market this popup closes instead of opening; the choice is announced all the
    // same.
    if (msg.nShopType == Int(SHOP_TYPE::BLACKMARKET))
        Hide();
    else
        Show();
    // Tells the list rows which of them to mark.
    Post<_Msg4Client_UI_Purchase_Popup_SelectItem>([&](auto& select) { select.pShopListInfo = pRow; });
}

int32_t UI_Purchase_Popup::TitleOf(const ShopListInfo& row) {
    switch (SHOP_TYPE(row.nShopType)) {
        using enum SHOP_TYPE;
    case NORMAL:
    case GUILD:
        // Tested first, so a row that is wear and also has one of the flags below is titled as
        // wear. With no flag at all it is gear.
        if (row.bIsArmor || row.bIsPropeller || row.bIsEngine) return Say::ShopWear;
        return row.bIsDecal || row.bIsGuildMark || row.bIsMedal || row.bIsSpecial || row.bIsTactician
                       || row.bIsNationMark || row.bIsNoseArt
                   ? Say::ShopGoods
                   : Say::ShopGear;
    case NORMAL_RECOMMAND: return Say::WellChosen;
    case NORMAL_PACKAGE: return Say::ShopParcels;
    case GACHA: return Say::LuckyDip;
    case BLACKMARKET: return Say::Trader;
    // Products and everything else are titled like their buy button.
    default: return BuyCaption(row);
    }
}

void UI_Purchase_Popup::UpdateView_Main() {
    // A refresh can come before any row was chosen.
    if (!m_pSelectedShopListInfo) return;
    auto& row = *m_pSelectedShopListInfo;
    // Made anew at each refresh, so price and sale are those of this moment.
    const ShopData offer(&row);
    SetTitle(TitleOf(row));
    ShowPrice(*m_pFrameWork_Button_TypeD_Confirm, offer);
    m_pSale_Marks->Set(offer);

    const ItemData item = offer.itemData();
    // Not every row is an item. Glimmer has a fixed icon, and the others bring the name of theirs.
    if (item)
        m_pFrameWork_IconSlot->SetItemIcon(item);
    else
        m_pFrameWork_IconSlot->SetIcon(row.nItemType == GACHAITEM_TYPE::GHEM ? "item_icon_ghem" : offer.szIconName());
    // Only equipment can be pressed for a comparison, and not when it is part of a parcel. The
    // press itself does nothing here; the message for it is handled in DoMsg.
    m_pFrameWork_IconSlot->SetButtionEnable(item.isEquipItem() && row.nShopType != Int(SHOP_TYPE::NORMAL_PACKAGE),
                                            [] {});
    m_pFrameWork_IconSlot->SetDragableItem_ItemInfo(item);
    const std::string szName = item ? item.szOneLineName() : std::string(offer.szName());
    // The count is added to items from two on: 5 of one item end in "x5", a single one shows its
    // bare name.
    SetLabelText(lbl_Purchase_Information_Header_Title,
                 item && row.nCnt > 1 ? Format("{0} x{1}", szName, row.nCnt) : szName);
    SetLabelText(lbl_Options_Item_Info, item ? item.szDesc() : offer.szDesc());
}

void UI_Purchase_Popup::OnCallback_FrameWork_Button_TypeD_Confirm() {
    if (!m_pSelectedShopListInfo) return;
    auto& row = *m_pSelectedShopListInfo;
    // Products come first, because they are paid in the store and the purse plays no part.
    if (IsProduct(row)) return BuyProduct(ProductOf(row)); // it closes when the store has answered
    // This window stays open behind the store, so the purchase can be confirmed again with a
    // fuller purse.
    if (OpenStoreIfShort(ShopData(&row))) return;
    if (row.bIsTactician && K7DAziMgr::FindItemData(row.nShopInfoIdx))
        UI_Common_Popup::SetPopup(Say::AMessage, Say::YouHaveThatAlready);
    else if (K7DAzi::Util::CheckShopListBuyAble(row))
        _MsgMgr::ReqShopBuy(row.nShopInfoIdx, row.nIdx, -1, false);
    else
        UI_Common_Popup::SetPopup(Say::AMessage, Say::YouHaveSomeAlready);
    // Reached after a request and after both refusals alike. Products and a short purse have
    // returned before.
    Hide();
}

// -- A row

void UI_Purchase_Popup_ListItem::InitSetting() {
    // Set up once. The row is read at the tap, so the handler fits whatever the entry shows by
    // then.
    SetButtonEvent(btn_Purchase_Popup_ListItem, [this] {
        if (m_pShopListInfo)
            Post<_Msg4Client_UI_Purchase_Popup_SelectItem>([this](auto& msg) { msg.pShopListInfo = m_pShopListInfo; });
    });
}
void UI_Purchase_Popup_ListItem::SetShopListInfo(const ShopListInfo* pRow) {
    m_pShopListInfo = pRow;
    // The pointer serves as a yes or no: null hides the entry.
    SetViewState(pRow);
    RefreshUI(true);
}
void UI_Purchase_Popup_ListItem::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Purchase_Popup_SelectItem>(pThePacket)) {
        // Every entry hears every choice and compares it with its own row, so marking one clears
        // the others. A choice without a row becomes -1.
        m_nSelectedIdx = p->pShopListInfo ? p->pShopListInfo->nIdx : -1;
        m_bNeedRefresh = true;
    }
}

void UI_Purchase_Popup_ListItem::UpdateView_Main() {
    if (!m_pShopListInfo) return Hide();
    auto& row = *m_pShopListInfo;
    const auto nType = row.nItemType;
    // Products, store rows and airplanes are chosen by a tap on the entry. For all others the icon
    // takes the tap instead, so exactly one of the two is enabled.
    const bool bIsChosen = IsProduct(row) || row.nShopType == Int(SHOP_TYPE::IAP) || nType == GACHAITEM_TYPE::AIRPLANE;
    SetButtonEnable(btn_Purchase_Popup_ListItem, bIsChosen); // the others are only looked at
    m_pFrameWork_IconSlot->SetButtionEnable(!bIsChosen, [] {});
    SetActive(trn_Popup_ListItem_Select, row.nIdx == m_nSelectedIdx);

    // The count is the default; airplanes drop it, and items sold as products replace it. A kind
    // not handled below keeps an empty name.
    std::string szName, szCount = Format("x{0}", row.nCnt);
    if (nType == GACHAITEM_TYPE::AIRPLANE) {
        auto* pAirplane = Infoz<AirplaneInfo>(row.nItemInfoIdx);
        // A dash in the table means no icon, just like an empty cell; then the airplane's own
        // picture is used.
        if (row.szIconName.empty() || row.szIconName == "-")
            m_pFrameWork_IconSlot->SetAirplaneIcon(pAirplane);
        else
            m_pFrameWork_IconSlot->SetShopIcon(&row, "item_bg_5");
        // An unknown airplane is looked up as -1 rather than read through null.
        szName = Lang(pAirplane ? pAirplane->nAirplaneNameIdx : -1);
        szCount.clear();
    } else if (nType == GACHAITEM_TYPE::GHEM) {
        m_pFrameWork_IconSlot->SetItemIcon(14074);
        szName = Lang(Say::Glimmer);
    } else if (nType == GACHAITEM_TYPE::ITEM) {
        const auto item = ItemData::Create(row.nItemInfoIdx, 1);
        m_pFrameWork_IconSlot->SetItemIcon(item.infoItem);
        m_pFrameWork_IconSlot->SetDragableItem_ItemInfo(item);
        szName = item.szOneLineName();
        // For a product the count is an amount of currency: 500 in an IAP_CASH row reads as 500
        // amber, in an IAP_GHEM row as 500 glimmer.
        if (IsProduct(row))
            szCount = Lang(row.nShopType == Int(SHOP_TYPE::IAP_CASH) ? Say::OfAmber : Say::OfGlimmer, row.nCnt);
    }
    SetLabelText(lbl_Popup_ListItem_Name, szName);
    SetLabelText(lbl_Popup_ListItem_Count, szCount);
}
}
