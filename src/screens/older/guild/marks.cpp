/*
 * Lets the player pick a sign for a guild that exists or is about to be founded. When shown, the
 * popup gathers table rows into one list and has the shared scroll view hand them to its sign
 * rows. A tapped row posts a selection message, which the rows use to move their marker and the
 * popup to remember the choice. Confirming only posts the choice onward. The scroll view has to be
 * set up in FrameWorkInit before OnShow fills the list.
 */
#include "marks.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "core/older_enums.h"
#include "records/items.h"
#include "social.h"
#include "tables/guild.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_WingMark_ListItem)
WINDOW(UI_Wing_Mark_Change_Popup)

// -- One sign

void UI_WingMark_ListItem::InitSetting() {
    SetButtonEvent(btn_WingMark_Fame, [this] {
        Post<_Msg4Client_MyItemSlot_Select>([this](auto& msg) {
            msg.p_ItemInfo = m_p_ItemInfo;
            msg.pItemInfo = m_pItemInfo;
        });
    });
}
void UI_WingMark_ListItem::SetItemData(const ItemInfo* pTheIteminfo) {
    // Rows are reused. An owned item left here would make UpdateView_Main put its own table row
    // over the new one.
    m_p_ItemInfo = nullptr;
    m_pItemInfo = pTheIteminfo;
    RefreshUI(true);
}
void UI_WingMark_ListItem::SetItemData(int64_t nTheDBIdx) { SetItemData(K7DAziMgr::GetMyItemData(nTheDBIdx)); }
void UI_WingMark_ListItem::SetItemInfo(const Ptr<_ItemInfo>& pTheItem) {
    m_p_ItemInfo = pTheItem;
    m_pItemInfo = ItemData(pTheItem).infoItem;
    RefreshUI(true);
}

void UI_WingMark_ListItem::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket);
    // Other windows listen to the same message for items, so it counts here only while the popup
    // is open.
    if (!p || !UI_Wing_Mark_Change_Popup::CheckIsShow())
        return; // also a row out of sight may show the chosen one later
    // A sign chosen from the tables has no owned item: with nIdx 40 it leaves -1 and 40 here.
    m_nSelectedItemDBIdx = p->p_ItemInfo ? p->p_ItemInfo->nDBIdx : -1;
    m_nSelectedItemidx = p->pItemInfo ? p->pItemInfo->nIdx : -1;
    m_bNeedRefresh = true;
}
void UI_WingMark_ListItem::UpdateView_Main() {
    // The item is looked up anew at each update, so the row shows its present state.
    if (m_p_ItemInfo) { // it may be gone by now
        const ItemData item = K7DAziMgr::GetMyItemData(m_p_ItemInfo->nDBIdx);
        m_p_ItemInfo = item.itemInfo;
        m_pItemInfo = item.infoItem;
    }
    if (!m_pItemInfo) return Hide();
    SetTexture(txr_WingMark, m_pItemInfo->szIconName);
    SetTexts({{lbl_WingMark_Title, m_pItemInfo->nName_Idx}});
    // Owned items are told apart by database index, so of two alike with 7 and 8 only the tapped
    // one is marked.
    SetActive(trn_WingMark_Select,
              m_p_ItemInfo ? m_p_ItemInfo->nDBIdx == m_nSelectedItemDBIdx : m_pItemInfo->nIdx == m_nSelectedItemidx);
}

// -- The popup

void UI_Wing_Mark_Change_Popup::SetPopup() {
    if (CheckInstance()) Post<_Msg4Client_Wing_MarkChange_Popup>();
}
// SetPopup does nothing without an instance, so it runs as the callback of the load.
void UI_Wing_Mark_Change_Popup::LoadAndOpen() { _UIMgr::LoadLobbyPopup("UI_Wing_Mark_Change_Popup", SetPopup); }
// Without a guild there is no head yet, so whoever is founding one may choose.
bool UI_Wing_Mark_Change_Popup::MayChoose() { return !IsRegistered() || OwnMemberType() == FLEET_MEMBERTYPE::MASTER; }

void UI_Wing_Mark_Change_Popup::FrameWorkInit() {
    SetTitle(Say::SignOfTheGuild);
    m_pFrameWork_Button_TypeE_Confirm->Set(Say::OK, [this] { OnCallback_FrameWork_Button_TypeE_Confirm(); });
    m_pFrameWork_Button_TypeE_Cancel->Set(Say::Cancel, [this] { Hide(); });
    m_ScrollViewMain =
        &UI_PopupScrollViewMain::Serve(*this, PopupType::GuildMark, m_lstWingMark_Popup_ListItemz, m_lstGuildMarkInfo,
                                       [](UI_WingMark_ListItem& row, const ItemInfo* p) { row.SetItemData(p); });
}
void UI_Wing_Mark_Change_Popup::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_Wing_MarkChange_Popup>(pThePacket) && m_bIsReady) Show();
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket); p && m_bIsShow) m_pItemInfoz = p->pItemInfo;
}
void UI_Wing_Mark_Change_Popup::OnShow() {
    SetActive(trn_WingMark_Authority, !MayChoose());
    if (MayChoose()) GetGuildMarkList();
}

void UI_Wing_Mark_Change_Popup::GetGuildMarkList() {
    // The list is gathered at each permitted showing and would otherwise grow by its own length.
    m_lstGuildMarkInfo.clear();
    for (auto* pMark : Sheet<GuildInitMark>()) m_lstGuildMarkInfo.push_back(Infoz<ItemInfo>(pMark->nItemInfoIdx));
    for (auto& item : K7DAziMgr::GetMyItemDataList(false, false, true))
        if (item.infoItem && item.infoItem->bIsGuildMark) m_lstGuildMarkInfo.push_back(item.infoItem);
    // The view has to be listening before the next message asks it to build the list.
    m_ScrollViewMain->m_bListenMsg = true;
    Post<_Msg4Client_Make_ScrollView_Popup>([](auto& msg) { msg.pType = PopupType::GuildMark; });
}

void UI_Wing_Mark_Change_Popup::OnCallback_FrameWork_Button_TypeE_Confirm() {
    Hide();
    // The right is tested again because the player's rank may have changed while the popup was
    // open.
    if (!m_pItemInfoz || !MayChoose()) return;
    if (IsRegistered())
        Post<_Msg4Client_Wing_MarkChange>([this](auto& msg) { msg.pItemInfo = m_pItemInfoz; });
    else
        Post<_Msgz4Client_UI_Wing_Create_Select_ListItem>([this](auto& msg) { msg.nSelectedIdx = m_pItemInfoz->nIdx; });
}
}
