/*
 * Puts the questions and notices that come up when an item is sold or a box is opened. Each popup
 * is opened by a static SetPopup, which posts a message with the item or ids; the popup's DoMsg
 * stores them and shows it, and UpdateView_Main draws from what was stored. Confirming a sale or a
 * box sends the request and closes the popup without waiting for the answer.
 */
#include "item_questions.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "tables/global_value.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/widgets/older_mounts.h"

namespace KVR7 {
WINDOW(UI_Inventory_SellItem_ListItem)
WINDOW(UI_ItemSell_Popup)
WINDOW(UI_ItemSell_Notice_Popup)
WINDOW(UI_RandomBox_Popup)

// -- Selling

void UI_Inventory_SellItem_ListItem::SetItemData(int64_t nDBIdx) { SetItemData(K7DAziMgr::GetMyItemData(nDBIdx)); }
void UI_Inventory_SellItem_ListItem::SetItemData(const ItemData& item) {
    // The row is stored and shown before the refresh, since UpdateView_Main may find nothing to
    // draw and hide it again.
    m_pItemData = item;
    Show();
    Bus().PostRefresh();
}
void UI_Inventory_SellItem_ListItem::UpdateView_Main() {
    auto* pRow = m_pItemData.infoItem;
    if (!m_pItemData || !pRow) return Hide();
    const Text& szName = m_pItemData.szName();
    const int32_t nUpgrade = m_pItemData.itemInfo->nUpgrade, nCnt = m_pItemData.nCnt();
    // Gear shows its level and other kinds their count. At level 0 the format takes just the
    // second argument, the name; at level 3 it gives a bold plus, then 3 and the name.
    if (std::ranges::any_of(kMounts, [&](auto& mount) { return pRow->*mount.bFits; }))
        SetLabelText(lbl_ItemName, Format(nUpgrade < 1 ? "{1}" : "[b]+[/b]{0} {1}", nUpgrade, szName));
    else if (pRow->bIsDecal || pRow->bIsGuildMark || pRow->bIsMedal || pRow->bIsSpecial || pRow->bIsTactician
             || pRow->bIsNationMark || pRow->bIsNoseArt)
        SetLabelText(lbl_ItemName, Format(nCnt < 1 ? "{0}" : "{0} [b]x[/b]{1}", szName, nCnt));
    else
        return Hide();
    m_pFrameWork_IconSlot->SetItemIcon(m_pItemData, false);
}

void UI_ItemSell_Popup::SetPopup(const List<int64_t>& lstItemDBIdxz) {
    // Posts only if CheckInstance agrees, so the popup has to be loaded first; callers do this
    // from the load callback.
    if (CheckInstance()) Post<_Msg4Client_UI_ItemSell_Popup>([&](auto& msg) { msg.lstItemDBIdxz = lstItemDBIdxz; });
}
void UI_ItemSell_Popup::FrameWorkInit() {
    SetTitle(Say::SellTitle);
    m_pFrameWork_Button_TypeD_Cancel->Set(Say::Cancel, [this] { Hide(); });
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::SellIt, [this] {
        // The request needs the ids, so it comes before the clear. The messages in between end the
        // picking in the lists without waiting for the answer.
        _MsgMgr::ReqItemSell(m_lstItemSellDBIdxz);
        Post<_Msg4Client_Switch_MyItem_SelectMode>();
        Post<_Msg4Client_MutiSelect_Sell_End>();
        m_lstItemSellDBIdxz.clear();
        Hide();
    });
}
void UI_ItemSell_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_ItemSell_Popup>(pThePacket)) {
        m_lstItemSellDBIdxz = p->lstItemDBIdxz;
        Show();
    }
}
void UI_ItemSell_Popup::UpdateView_Main() {
    int64_t nPrice = 0;
    // An id whose item has no row adds nothing. Two items at 100 and 250 give 350.
    for (int64_t nDBIdx : m_lstItemSellDBIdxz)
        if (auto* pRow = K7DAziMgr::GetMyItemData(nDBIdx).infoItem) nPrice += pRow->nSell_Ghem;
    SetLabelText(lbl_ItemSell_Popup_Price_Info, Lang(Say::GlimmerForAll, Amount(nPrice)));
    m_lstInventory_SellItem_ListItemz.Fill(m_lstItemSellDBIdxz, [](auto& row, int64_t n) { row.SetItemData(n); });
}

void UI_ItemSell_Notice_Popup::SetPopup(const Ptr<_ItemInfo>& pItem) {
    if (CheckInstance()) Post<_Msg4Client_UI_ItemSell_Notice_Popup>([&](auto& msg) { msg.pItemInfo = pItem; });
}
void UI_ItemSell_Notice_Popup::FrameWorkInit() {
    SetTitle(Say::SellTitle);
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
}
void UI_ItemSell_Notice_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_ItemSell_Notice_Popup>(pThePacket)) {
        m_pItemInfo = p->pItemInfo;
        Show();
    }
}
void UI_ItemSell_Notice_Popup::UpdateView_Main() {
    // Without an item there is nothing to explain, so it closes again.
    if (!m_pItemInfo) return Hide();
    m_pFrameWork_IconSlot->SetItemIcon(m_pItemInfo);
    SetTexts({{lbl_ItemSell_Notice_Description, Say::TakeOffBeforeSelling}});
}

// -- Opening a box

void UI_RandomBox_Popup::SetPopup(int64_t nTheDBIdx) {
    if (CheckInstance()) Post<_Msg4Client_UI_RandomBox_Popup>([&](auto& msg) { msg.nDBIdx = nTheDBIdx; });
}
void UI_RandomBox_Popup::FrameWorkInit() {
    SetTitle(Say::ASealedBox);
    m_pFrameWork_Button_TypeD_Cancel->Set(Say::DontOpenBoxNow, [this] { Hide(); });
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::OpenBox, [this] {
        // Opening a box is an ordinary special item use. A refusal is told by the hangar tab,
        // which listens for that answer.
        _MsgMgr::ReqSpecialItemUse(m_nDBIdx);
        Hide();
    });
}
void UI_RandomBox_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_RandomBox_Popup>(pThePacket)) {
        m_nDBIdx = p->nDBIdx;
        Show();
    }
}
void UI_RandomBox_Popup::UpdateView_Main() {
    SetTexts({{lbl_ContextBar_Text, Say::SomethingRattlesInThere}, {lbl_ContextBar_RandomBox_Title, Say::BoxPrice}});
    SetLabelText(lbl_ContextBar_RandomBox_Price, Lang(Say::PriceInAmber, GlobalValue::nBoxOpenPrice));
}
}
