/*
 * Shows what the airplane in use carries beside the player's own items, and turns clicks, drags
 * and server answers into equip, sell and use requests. Cells, slots and buttons mostly speak
 * through posted messages: DoMsg takes them in, changes the chosen item, the chosen slot or the
 * list of items picked for sale, and asks for a redraw, which UpdateView_Main does from the
 * current user data. An item and a slot can be chosen in either order, and TryEquipSelection runs
 * after each choice to see whether the two fit. Items are remembered by id and looked up again
 * when needed. Nothing is equipped locally: EquipItem sends a request, and the answer decides
 * whether the selection stays.
 */
#include "hangar_tab.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "item_questions.h"
#include "records/item_messages.h"
#include "screens/growth/item_use_popup.h"
#include "screens/older/common/airplane_slots.h"
#include "screens/older/common/guide_arrow.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/enums.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/item_popups.h"
#include "ui/widgets/older_mounts.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Hangar)

struct HangarSlot {
    int32_t nPos, nTextIdx; // what it is called while it is empty
};
// The order is that of m_lstEquipSlotz, and its first 16 rows are also that of
// m_lstEquipSlotTextz, since both are indexed by row. The last two rows have no label, so their -1
// also keeps UpdateView_Main from reading past the 16 labels.
inline constexpr HangarSlot kHangarSlots[] = {{10, Say::SlotWeapon},
                                              {11, Say::SlotSecondWeapon},
                                              {12, Say::SlotSecondWeapon},
                                              {13, Say::SlotOffHand},
                                              {30, Say::SlotArmour},
                                              {31, Say::SlotCloak},
                                              {32, Say::SlotBoots},
                                              {20, Say::SlotThrown},
                                              {21, Say::SlotHoming},
                                              {22, Say::SlotTrap},
                                              {23, Say::SlotFire},
                                              {24, Say::SlotLance},
                                              {50, Say::SlotSign1},
                                              {51, Say::SlotSign2},
                                              {52, Say::SlotSign3},
                                              {53, Say::SlotSign4},
                                              {40, -1},
                                              {41, -1}};

// -- Setting up and drawing

Routine UI_AirplaneStorage_Hangar::Initialize() {
    // The base has to finish first, as showing the tab and placing the guide arrow come after its
    // setup.
    co_await UI_Base::Initialize();
    Show();
    PointGuideAt(2);
}
void UI_AirplaneStorage_Hangar::InitSetting() {
    // These are loaded ahead with no callback. The calls that ask for one of them later name it
    // again and bring the callback that fills it.
    for (auto* szName : {"UI_ItemSell_Notice_Popup", "UI_ItemSell_Popup", "UI_ItemUse_Popup", "UI_Name_Change_Popup"})
        _UIMgr::LoadLobbyPopup(szName);
    SetButtonEvent(btn_Show_UsingItem, [] { _UIMgr::LoadLobbyPopup("UI_ItemUse_Popup", UI_ItemUse_Popup::SetPopup); });
    SetButtonEvent(btn_Auto_EquipAll, [this] { OnClick_Btn_Auto_EquipAll(); });
    SetButtonEvent(btn_Auto_UnequipAll, [] {
        if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Auto_UnequipAll")) Post<_Msg4Client_Hangar_UnequipAll>();
    });
    SetButtonEvent(btn_ItemSell, [this] { OnClick_Btn_ItemSell(); });
    SetButtonEvent(btn_ItemUse, [this] { OnClick_Btn_ItemUse(); });
    SetButtonEvent(btn_ItemSell_MultiSelect, [this] { SetMultiSelect(!m_bIsMultiSelectButton); });
}
void UI_AirplaneStorage_Hangar::FrameWorkInit() {
    // Each slot widget gets its position from the table row of the same index, so a widget added
    // to the list needs a row here too.
    for (size_t i = 0; i < m_lstEquipSlotz.size(); ++i) {
        m_lstEquipSlotz[i]->SetEquipPos(ITEM_EQUIPPOS(kHangarSlots[i].nPos));
        m_lstEquipSlotz[i]->SetDragable(true, true);
    }
    auto& grid = *m_pAirplanestorage_Hangar_WeaponList;
    UI_Airplanestorage_Hangar_TabFilter1_ScrollView::Serve(grid);
    for (auto* pSlot : grid.GetGameObject().GetInChildren<UI_FrameWork_MyItemSlot>(true))
        pSlot->SetDragable(true, true);
    // Turning a page drops the items picked for sale: the message comes back to DoMsg, which
    // empties the list.
    m_pFrameWork_PageButton->SetCallBack(
        [](int32_t) { Post<_Msg4Client_MutiSelect_Sell_End>(); }); // ticks are a cell's

    m_pFrameWork_SubTab->SetSubTabActive(4);
    m_pFrameWork_SubTab->SetSubTabLabel({Say::HeroesTab, Say::Gear, Say::Materials, Say::OtherThings});
    m_pFrameWork_SubTab->SetSubTabTexture({"Icon_Airplanestorage_Airplane", "Icon_Airplanestorage_Weapon",
                                           "Icon_Airplanestorage_Armor", "Icon_Airplanestorage_Special"});
    m_pFrameWork_SubTab->SetCallBack([this](int32_t nIdx) { OnCallback_FrameWork_SubTab(nIdx); });
}
void UI_AirplaneStorage_Hangar::OnShow() { Post<_Msg4Client_TakeOff_Motion>(); }

void UI_AirplaneStorage_Hangar::OnCallback_FrameWork_SubTab(int32_t nTheSelectIdx) {
    // The order of the two tests matters. While an animation plays, exchange is not reached, so
    // the old index stays and a later tap on the same tab still counts as a change. At the start
    // the stored index is -1, so a first call with 0 goes through, and a second call with 0
    // returns here.
    if (_gValueMgr::IsUIAnimationPlaying() || std::exchange(m_nSelectedTabIdx, nTheSelectIdx) == nTheSelectIdx) return;
    if (nTheSelectIdx == 0)
        Post<_Msg4Client_Make_ScrollView_Hangar>();
    else
        Post<_Msg4Client_Make_ScrollView_Hangar_TabFilter1>([&](auto& msg) { msg.m_nSelectedTabIdx = nTheSelectIdx; });
    // A page number left from the previous tab could lie past the end of the new list.
    m_pFrameWork_PageButton->SetNowPage(0, true);
}

void UI_AirplaneStorage_Hangar::UpdateView_Main() {
    auto* pMe = K7DAziMgr::pPCInfo();
    // Without player info there is no equipment either, and each labelled slot then shows its name
    // as if empty.
    const Ptr<_EquippedItem> pEquipped = pMe ? pMe->dicEquipped : nullptr;
    // The index is moved on by hand at the end of the body, so a continue added in this loop would
    // put later widgets out of step with their rows.
    for (size_t i = 0; auto [nPos, nTextIdx] : kHangarSlots) {
        m_lstEquipSlotz[i]->SetEquippedInfo(pEquipped);
        const bool bTaken = pEquipped && pEquipped->ContainsKey(ITEM_EQUIPPOS(nPos));
        if (nTextIdx != -1) SetLabelText(m_lstEquipSlotTextz[i], bTaken ? "" : Lang(nTextIdx));
        ++i;
    }
    const PlaneData plane = K7DAziMgr::GetMyPlane(-1);
    SetLabelText(lbl_Hangar_PlaneName, plane.szName());
    m_pPlane_Gauges->Set(PlaneStats(plane));
    SetActive(trn_ItemSell_MultiSelect_Check, m_bIsMultiSelectButton);
    SetTexts({{lbl_UsedItem_Text, Say::Effects},
              {lbl_AllEquip_Text, Say::WearIt},
              {lbl_AllUnplug_Text, Say::TakeOffAll},
              {lbl_ItemSell_Text, Say::SellSeveral},
              {lbl_ItemUse_Text, Say::UseIt},
              {lbl_MultiSelect_Text, Say::SelectSeveral}});

    auto show = [](UI_Base& window, bool bIsShow) { // a list that is shown again goes back to its top
        if (window.m_bIsShow != bIsShow) window.SetViewState(bIsShow);
    };
    auto& grid = *m_pAirplanestorage_Hangar_WeaponList;
    // The airplane list and the paged grid exclude each other: sub tab 0 shows the first, and the
    // others share the second along with its page button.
    const bool bItems = m_pFrameWork_SubTab->nSelectedIdx != 0;
    show(*m_pAirplanestorage_Hangar_AirplaneList, !bItems);
    show(grid, bItems);
    show(*m_pFrameWork_PageButton, bItems);
    // The page button learns the item count before its page is read, and the grid gets that page
    // before it redraws, so that the cells match the page the button shows.
    m_pFrameWork_PageButton->SetPageInfo(grid.m_nPageItemCnt, int32_t(grid.m_lstMyItemDataz.size()), false);
    grid.m_nPageIdx = m_pFrameWork_PageButton->nNowPage;
    grid.RefreshUI(true);
}

// -- Messages

void UI_AirplaneStorage_Hangar::DoMsg(const BasePacket* pThePacket) {
    using enum ERRCODE;
    // Messages that come before the tab is ready are dropped, not kept for later.
    if (!m_bIsReady || !pThePacket) return;
    m_bNeedRefresh = true; // whatever has happened
    // A message without an item ends the selection. It does not call TryEquipSelection, which
    // itself posts such messages, so the two do not keep calling each other.
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) {
        m_lstMultiSellDBIdxz.clear();
        m_nSelectedInvenItemDBIdx = p->p_ItemInfo ? p->p_ItemInfo->nDBIdx : -1;
        if (p->p_ItemInfo) TryEquipSelection(true);
    }
    // The position is stored even when it is NOT_EQUIPPED, which is how a slot choice is ended; a
    // real slot goes on to be matched with the chosen item.
    if (auto* p = As<_Msg4Client_EquipSlot_Select>(pThePacket))
        if ((m_SelectedEquipSlotPos = p->nItemEquipPos) != ITEM_EQUIPPOS::NOT_EQUIPPED) TryEquipSelection(false);
    if (auto* p = As<_Msg4Client_DragDropItem>(pThePacket); p && m_bIsShow) OnDrop(p->pDragItem, p->pDropItem);
    // Pressing hands over the item to compare, and letting go hands over an empty one.
    if (auto* p = As<_Msg4Client_DragableItem_ButtonOnPress>(pThePacket); p && m_bIsShow)
        UI_Common_Item_Compare_Popup::SetCompareItem(p->bOnPress ? p->m_ItemData : ItemData());
    if (auto* p = As<_Msg4Client_MutiSelect>(pThePacket)) PickForSale(p->nDBIdx, p->bIsSelect);
    if (As<_Msg4Client_MutiSelect_Sell_End>(pThePacket)) m_lstMultiSellDBIdxz.clear();
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket); p && p->nButtonIdx == 2000)
        m_pFrameWork_SubTab->SelectSubTab(1, true);

    if (auto* p = As<SM_K7_Req_ItemEquip>(pThePacket)) MSG_SM_K7_Req_ItemEquip(p->dicEquipped.get());
    if (auto* p = As<SM_K7_Req_ItemSell>(pThePacket))
        UI_Common_Popup::SetPopup(Say::SellTitle, p->nErrCode == SUCCESS ? Say::Sold : Say::ThatDidNotSell);
    // A successful use says nothing here; two refusals have their own text and the rest share one.
    if (auto* p = As<SM_K7_Req_SpecialItemUse>(pThePacket); p && p->nErrCode != SUCCESS)
        UI_Common_Popup::Tell(p->nErrCode == FAIL_INVENTORYFULL           ? Say::PackFull
                              : p->nErrCode == ITEMUSE_FAIL_NOT_IN_HANGAR ? Say::OnlyUsedAtHome
                                                                          : Say::CantBeUsed);
}
// Looked up afresh on each call, so an item that has changed since it was chosen is seen as it is
// now. Callers must expect an empty result, as the id is -1 while nothing is chosen.
ItemData UI_AirplaneStorage_Hangar::SelectedItem() const { return K7DAziMgr::GetMyItemData(m_nSelectedInvenItemDBIdx); }

// -- Equipping

void UI_AirplaneStorage_Hangar::EquipItem(int64_t nTheItemDBIdx, ITEM_EQUIPPOS nThePos) {
    // An id that is not among the owned items sends nothing, which also covers an id of -1.
    if (K7DAziMgr::GetMyItemData(nTheItemDBIdx)) _MsgMgr::ReqItemEquip(nTheItemDBIdx, nThePos);
}
ITEM_EQUIPPOS UI_AirplaneStorage_Hangar::CheckEquipPos(const ItemData& item) {
    using enum ITEM_EQUIPPOS;
    auto* pRow = item.infoItem;
    auto* pMe = K7DAziMgr::pPCInfo();
    if (!pRow || !pMe) return UNKNOWN;
    auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    // A further machine gun goes to the back, if the airplane has a back gun and the main gun is
    // taken: with the first back gun place free it gets WEAPON_BACKGUN1, else WEAPON_BACKGUN2.
    // This has to be asked before the mounts below, where the first fit ends the search.
    if (pRow->bIsMachineGun && pPlane && (pPlane->bIsBackGun1 || pPlane->bIsBackGun2) && pMe->equippedGun())
        return pMe->equippedBackGun1() ? WEAPON_BACKGUN2 : WEAPON_BACKGUN1;
    // Each mount points to the flag in the item row that it accepts, and the first one set wins,
    // so the order of kMounts counts.
    for (auto& mount : kMounts)
        if (pRow->*mount.bFits) return mount.nPos;
    if (pRow->bIsNationMark) return DECAL1;
    if (pRow->bIsNoseArt) return DECAL2;
    // Other decals fill the third place first. Once that is taken they get the fourth, whether or
    // not it is free.
    return !pRow->bIsDecal ? UNKNOWN : pMe->equippedDecal3() ? DECAL4 : DECAL3;
}

// With an item and a slot that fit, both choices end. Else that of the side which was not just chosen does.
void UI_AirplaneStorage_Hangar::TryEquipSelection(bool bFromItem) {
    auto* pRow = SelectedItem().infoItem;
    auto* pMount = Mount::At(m_SelectedEquipSlotPos);
    // Positions with a mount compare item types, and the rest ask the shared check. With no item
    // chosen nothing fits, so tapping a slot first keeps that slot and waits for an item.
    const bool bFits = pRow
                       && (pMount ? pRow->szItemType == pMount->szItemType
                                  : K7DAzi::Util::IsCheckItemEquipPos(*pRow, m_SelectedEquipSlotPos));
    // The request goes out before the posts, because those lead DoMsg to clear the two members
    // read here.
    if (bFits) EquipItem(m_nSelectedInvenItemDBIdx, m_SelectedEquipSlotPos);
    if (bFits || !bFromItem) Post<_Msg4Client_MyItemSlot_Select>();
    if (bFits || bFromItem) Post<_Msg4Client_EquipSlot_Select>();
}
void UI_AirplaneStorage_Hangar::OnDrop(const UI_Base* pDragged, const UI_Base* pTarget) {
    auto* pSlot = dynamic_cast<const UI_FrameWork_EquipSlot*>(pTarget);
    // Anything that is not a slot, null included, counts as NOT_EQUIPPED. A worn item dropped
    // there is therefore taken off, one dropped on another slot is sent to it, and one dropped
    // back on its own slot does nothing. An item from the grid needs a real slot.
    const ITEM_EQUIPPOS nPos = pSlot ? pSlot->nEquipPos : ITEM_EQUIPPOS::NOT_EQUIPPED;
    if (auto* p = dynamic_cast<const UI_FrameWork_MyItemSlot*>(pDragged); p && pSlot) EquipItem(p->nDBIdx(), nPos);
    if (auto* p = dynamic_cast<const UI_FrameWork_EquipSlot*>(pDragged); p && p->nEquipPos != nPos)
        EquipItem(p->nDBIdx(), nPos);
}
void UI_AirplaneStorage_Hangar::OnClick_Btn_Auto_EquipAll() {
    auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    // The airplane is tested first, so a press without one does not use up the button's tick.
    if (!pPlane || !DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Auto_EquipAll")) return;
    std::vector<ItemData> owned;
    for (auto& [nDBIdx, pItem] : K7DAziMgr::pUserData()->itemdic) owned.emplace_back(pItem);
    for (auto [nDBIdx, nPos] : UI_FrameWork_Item_AutoEquip::Choose(*pPlane, std::move(owned))) EquipItem(nDBIdx, nPos);
}
void UI_AirplaneStorage_Hangar::MSG_SM_K7_Req_ItemEquip(const _EquippedItem* pTheEquipped) {
    // UNKNOWN stays if the answer has no equipment or does not contain the selected item, for
    // instance after it was taken off.
    m_nSelectEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    if (pTheEquipped)
        for (auto& [nPos, pItem] : pTheEquipped->dicEquippedItem)
            if (pItem && pItem->nDBIdx == m_nSelectedInvenItemDBIdx) m_nSelectEquipPos = nPos;
    // The selection is dropped only when the item was not found. If item 7 was selected, the id
    // becomes -1 and the message is posted; at the next such answer exchange returns -1 and
    // nothing is posted again.
    if (m_nSelectEquipPos == ITEM_EQUIPPOS::UNKNOWN && std::exchange(m_nSelectedInvenItemDBIdx, -1) != -1 && m_bIsShow)
        Post<_Msg4Client_MyItemSlot_Select>(); // so that its mark goes too
}

// -- Selling and using

void UI_AirplaneStorage_Hangar::SetMultiSelect(bool bIsOn) {
    m_bIsMultiSelectButton = bIsOn;
    // Either mode starts with nothing chosen, so picks and selections never carry over from one to
    // the other.
    m_lstMultiSellDBIdxz.clear();
    Post<_Msg4Client_MyItemSlot_Select>();
    Post<_Msg4Client_EquipSlot_Select>();
    Post<_Msg4Client_MutiSelect_On>([&](auto& msg) { msg.bIsOn = bIsOn; });
}
void UI_AirplaneStorage_Hangar::PickForSale(int64_t nTheDBIdx, bool bIsPicked) {
    // Erasing first keeps each id in the list once: picking 5 with {5, 8} gives {8, 5}, and
    // unpicking it then leaves {8}.
    std::erase(m_lstMultiSellDBIdxz, nTheDBIdx);
    if (bIsPicked) m_lstMultiSellDBIdxz.push_back(nTheDBIdx);
}
void UI_AirplaneStorage_Hangar::OnClick_Btn_ItemSell() {
    if (!DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_ItemSell")) return;
    const ItemData item = SelectedItem();
    // A worn item gets a notice and ends the sale here, before it can join the picks.
    if (item.isEquipped())
        return _UIMgr::LoadLobbyPopup("UI_ItemSell_Notice_Popup",
                                      [item] { UI_ItemSell_Notice_Popup::SetPopup(item.itemInfo); });
    // The single selected item joins the picks, so one item and several go through the same popup.
    if (item) PickForSale(item.nDBIdx(), true);
    if (m_lstMultiSellDBIdxz.empty()) return UI_Common_Popup::Tell(Say::ChooseWhatToSellFirst);
    // The callback holds its own copy, as it may run after the picks have changed.
    const List<int64_t> list(m_lstMultiSellDBIdxz.begin(), m_lstMultiSellDBIdxz.end());
    _UIMgr::LoadLobbyPopup("UI_ItemSell_Popup", [list] { UI_ItemSell_Popup::SetPopup(list); });
}
void UI_AirplaneStorage_Hangar::OnClick_Btn_ItemUse() {
    constexpr int32_t kNameTicket = Int(ITEMIDX::NICKNAME_CHANGE);
    const ItemData item = SelectedItem();
    // The row is needed below to tell what kind of item this is, so an item without one stops
    // here.
    if (!item || !DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_ItemUse") || !item.infoItem) return;
    if (!item.infoItem->bIsSpecial)
        EquipItem(item.nDBIdx(), CheckEquipPos(item));
    else if (item.nInfoIdx() == kNameTicket)
        _UIMgr::LoadLobbyPopup("UI_Name_Change_Popup", [] { Post<_Msg4Client_UI_Name_Change_Popup>(); });
    else if (InfozMgr::Instance().IsSpecialBoxItem(item.nInfoIdx()))
        _UIMgr::LoadLobbyPopup("UI_RandomBox_Popup", [item] { UI_RandomBox_Popup::SetPopup(item.nDBIdx()); });
    else
        _MsgMgr::ReqSpecialItemUse(item.nDBIdx());
}
}
