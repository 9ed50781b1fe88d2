/*
 * Runs the pack window: a doll with the worn gear, a paged grid in three tabs, a detail panel, and
 * buttons to equip items or break them down. Grid cells and doll slots post select messages; DoMsg
 * stores each choice and lets DoEquip try the pair, so the second tap sends the request. Choices,
 * page turns and news of the player set m_bNeedRefresh, and UpdateView_Main redraws from current
 * data. It draws the grid before the dots, because they read the button state and the page that
 * the grid step leaves behind.
 */
#include "inventory_popup.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "core/result_codes.h"
#include "equip_doll.h"
#include "growing.h"
#include "item_grid.h"
#include "item_use_popup.h"
#include "records/pilot.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/hud.h"
#include "ui/common_popup.h"
#include "ui/widgets/inventory_room.h"
#include "ui/widgets/model_view.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {
WINDOW(UI_Inventory_Popup)

void UI_Inventory_Popup::InitSetting() {
    SetButtonEvent(btn_Show_UsingItem, [] { UI_ItemUse_Popup::SetPopup(); });
    SetButtonEvent(btn_Auto_EquipAll, [] { K7DAziMgr::pRequest()->ReqVDLItemFastEquip(); });
    SetButtonEvent(btn_Inventory_Exetend, [] { UI_FrameWork_Item_Buy_Popup::SetPopup(true); });
}
void UI_Inventory_Popup::FrameWorkInit() {
    SetTitle(Say::Pack);
    m_pInventory_Tip->Set(Say::YourPack, Say::AboutPack);
    m_pItemUse->Set(Say::PutItOn, [this] { OnClick_Btn_ItemUse(); });
    m_pItemSell->Set(Say::SpareIntoFilings, [this] { OnClick_Btn_ItemSell(); });
    m_pFrameWork_SubTab->SetSubTabActive(3);
    m_pFrameWork_SubTab->SetSubTabLabel({Say::Gear, Say::Materials, Say::OtherThings});
    m_pFrameWork_SubTab->SetCallBack([this](int32_t nIdx) { OnCallback_FrameWork_SubTab(nIdx); });
    // Both this window and the grid hear the message: the grid takes over the page number, and the
    // window redraws to add up the yield of the page now on view.
    m_pFrameWork_PageButton->SetCallBack([](int32_t nPage) {
        Post<_Msg4Client_UI_Inventory_Popup_PageButton>([&](auto& msg) { msg.nPageIdx = nPage; });
    });
}

void UI_Inventory_Popup::OnShow() {
    m_bWasFull = false;
    SetActive(trn_Inventory_Decomposition, false);
    m_pFrameWork_SubTab->SelectSubTab(GEAR, true);
}
void UI_Inventory_Popup::OnCallback_FrameWork_SubTab(int32_t nTheIdx) {
    m_nSelectedTabIdx = nTheIdx;
    // The old page number belongs to the tab just left, which may have had more pages.
    m_pFrameWork_PageButton->SetNowPage(0, true);
    RefreshUI();
}

// Of an item and a slot that do not fit, the one that was chosen first is let go.
void UI_Inventory_Popup::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsShow) return; // the slots of other windows say the same as its own
    if (auto* pItem = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) {
        m_SelectedItemData = K7DAziMgr::GetMyItemData(pItem->nDBIdx);
        // The clearing message comes back through this same method. Testing that the choice is not
        // empty, here and in the slot branch, keeps two clearing messages from answering each
        // other without end.
        if (m_SelectedItemData && !DoEquip()) Post<_Msg4Client_EquipSlot_Select>();
        if (m_SelectedItemData.nInfoIdx() == Int(ITEMIDX::NICKNAME_CHANGE)) DoFx(trn_NickName_Change_Effect);
    } else if (auto* pSlot = As<_Msg4Client_EquipSlot_Select>(pThePacket)) {
        m_SelectedEquipSlotPos = pSlot->nItemEquipPos;
        if (m_SelectedEquipSlotPos != ITEM_EQUIPPOS::NOT_EQUIPPED && !DoEquip()) Post<_Msg4Client_MyItemSlot_Select>();
    } else if (!IsNewsOfPlayer(pThePacket) && !As<_Msg4Client_UI_Inventory_Popup_PageButton>(pThePacket)) {
        return;
    }
    m_bNeedRefresh = true;
}

// -- Drawing

void UI_Inventory_Popup::UpdateView_Main() {
    using K7DAzi::Util::IsVDLUINoti;
    if (!K7DAziMgr::pPCInfo()) return;
    SetTexts({{lbl_UsedItem_Text, Say::Effects},
              {lbl_AllEquip_Text, Say::WearTheBest},
              {lbl_Inventory_Exetend, Say::MoreRoom}});
    if (auto* pHero = K7DAziMgr::GetMyPlane(-1).infoAirplane)
        m_pAirplaneStorage_Hangar_RTT->SetModel(pHero->szModelFileName);
    m_pEquipDoll->Set(m_SelectedEquipSlotPos, false);
    UpdateView_Grid();
    UpdateView_Item();
    m_bWasFull |= IsVDLUINoti(VDL_UINOTI_POS::ITEM_DISASSEMBLE);
    // The dot invites a tap only if the page has something to break down and holds nothing better
    // than what is worn; with a better piece there, the tap would first raise a question.
    m_pCommon_Notice_Decomposition->SetDot(m_bWasFull && m_pItemSell->m_bEnabled && !HasBetterOnPage());
    m_pCommon_Notice_EquipAll->SetDot(IsVDLUINoti(VDL_UINOTI_POS::FASTEQUIP));
    m_pCommon_Notice_Inventory_Exetend->SetDot(IsVDLUINoti(VDL_UINOTI_POS::INVENTORYEXTEND));
}

// The page stays whatever the battle brings: one tap destroys what is on it.
void UI_Inventory_Popup::UpdateView_Grid() {
    auto& grid = *m_pAirplanestorage_Hangar_WeaponList;
    // A reference to the grid's own list: filling it is how the grid gets its data, and RefreshUI
    // below draws from it.
    auto& items = grid.m_lstMyItemDataz;
    const int32_t nTab = m_nSelectedTabIdx;
    items = K7DAziMgr::GetMyItemDataList(nTab == GEAR, nTab == MATERIAL, nTab == SPECIAL);
    // Stacks that are used up can still be in the list with a count of 0. Equipment stays whatever
    // its count.
    std::erase_if(items, [](auto& item) { return !item.isEquipItem() && item.nCnt() <= 0; });
    m_pFrameWork_PageButton->SetPageInfo(grid.m_nPageItemCnt, int32_t(items.size()), false);
    // Read after SetPageInfo has been told the new total, and handed over before the grid is
    // refreshed, so the bar and the cells agree on the page.
    grid.m_nPageIdx = m_pFrameWork_PageButton->nNowPage;
    grid.RefreshUI();
    // The texts for an empty tab follow one another in tab order, so MATERIAL, which is 1, takes
    // the one after NoGearInPack.
    SetLabelText(lbl_Empty, items.empty() ? Lang(Say::NoGearInPack + nTab) : "");

    int64_t nYield = 0; // of what is not worn
    // Relies on the cells that RefreshUI has just filled. Spare pieces worth 4, 4 and 7 give 15;
    // worn gear and anything that is not gear add nothing, so a page without spare gear disables
    // the button.
    for (int64_t nDBIdx : grid.m_lstCurrentViewItemDBIdxz())
        if (auto item = K7DAziMgr::GetMyItemData(nDBIdx); item.isEquipItem() && !item.isEquipped())
            nYield += item.GetDisassembleMaterialCnt();
    // The yield is passed as the price and also as the amount owned, so a sum the player is to
    // receive does not count as one he cannot pay.
    m_pItemSell->SetPrice(ItemData::Create(Int(ITEMIDX::FORGING), 1).szIconName(), nYield, nYield);
    m_pItemSell->SetEnabled(nYield > 0);
}

bool UI_Inventory_Popup::HasBetterOnPage() const { // than what is worn
    return std::ranges::any_of(m_pAirplanestorage_Hangar_WeaponList->m_lstCurrentViewItemDBIdxz(), [](int64_t nDBIdx) {
        const auto item = K7DAziMgr::GetMyItemData(nDBIdx);
        // A spare piece counts as better when the recommendation finds a place for it;
        // NOT_EQUIPPED means that it found none.
        return item.isEquipItem() && !item.isEquipped()
               && K7DAzi::Util::FindRecommendEquipPos(item.itemInfo, K7DAziMgr::pPCInfo()->dicEquipped)
                      != ITEM_EQUIPPOS::NOT_EQUIPPED;
    });
}

// The chosen item, or else what is worn in the chosen slot.
void UI_Inventory_Popup::UpdateView_Item() {
    // Read again by index, as the item may have changed or gone since the tap. The local copy may
    // fall back to the worn piece below, while m_SelectedItemData stays the true choice, so
    // looking at a slot never makes its piece the one to equip.
    auto item = m_SelectedItemData = K7DAziMgr::GetMyItemData(m_SelectedItemData.nDBIdx());
    auto worn = [](ITEM_EQUIPPOS nPos) {
        auto& pSet = K7DAziMgr::pPCInfo()->dicEquipped;
        return ItemData(pSet ? Cast<_ItemInfo>(pSet->GetWorn(nPos)) : nullptr);
    };
    if (!item) item = worn(m_SelectedEquipSlotPos);
    const bool bIsNew = item.isEquipItem() && !item.isEquipped() && item.bIsEquipAble();
    m_pItemUse->SetButtonLabel(!item || item.isEquipItem() ? Say::PutItOn : Say::UseIt);
    m_pItemUse->SetEnabled(bIsNew || item.nInfoIdx() == Int(ITEMIDX::NICKNAME_CHANGE));
    SetLabelText(lbl_Item_Hint, item ? "" : Lang(Say::TapPieceToLook));
    SetActive(trn_Item, bool(item));
    SetActive(trn_Item_Gear, item.isEquipItem());
    SetLabelText(lbl_Item_Name, item.szOneLineName());
    SetLabelText(lbl_Item_Context, item.isEquipItem() ? "" : std::string(item.szDesc()));
    if (!item.isEquipItem()) return;

    const int32_t nPower = item.GetVDLPower();
    const auto rival = worn(VDL_ITEM_TYPE::ToEquipPos(item.szItemType()));
    // An empty place counts as 0, so a first piece of power 300 reads as a gain from 0 to 300.
    const int32_t nWornPower = rival ? rival.GetVDLPower() : 0;
    SetTexts({{lbl_Item_Power, Say::Power}});
    SetLabelText(lbl_Item_Grade, item.szClassName());
    // A tie counts as a gain. A loss, say 500 worn against 420, is written out here with the new
    // number in a colour of its own.
    const auto szChange = nPower >= nWornPower ? Gain(Amount(nWornPower), Amount(nPower))
                                               : Format("{0} → [FF6A58]{1}[-]", Amount(nWornPower), Amount(nPower));
    SetLabelText(lbl_Item_Power_Value, bIsNew ? szChange : Amount(nPower));
    m_pItemOption_Rows->Set(item);
}

// -- Taps

bool UI_Inventory_Popup::DoEquip() {
    auto* pInfo = m_SelectedItemData.infoItem;
    if (!pInfo || m_SelectedEquipSlotPos == ITEM_EQUIPPOS::NOT_EQUIPPED
        || !K7DAzi::Util::IsCheckItemEquipPos(*pInfo, m_SelectedEquipSlotPos))
        return false;
    if (K7DAziMgr::pRequest()->ReqVDLItemEquip(m_SelectedItemData.nDBIdx(), m_SelectedEquipSlotPos) == ERRCODE::SUCCESS)
        PlaySound("EquipSlot_0", 0.9f);
    // Both choices are cleared even if the request was refused, so the next tap starts a new pair.
    // The result true therefore says that the pair fitted, not that the item was put on.
    Post<_Msg4Client_MyItemSlot_Select>();
    Post<_Msg4Client_EquipSlot_Select>();
    return true;
}

void UI_Inventory_Popup::OnClick_Btn_ItemUse() {
    if (m_SelectedItemData.nInfoIdx() == Int(ITEMIDX::NICKNAME_CHANGE)) return OpenPopup("UI_Name_Change_Popup");
    // No slot is passed, which leaves the place to the request.
    if (K7DAziMgr::pRequest()->ReqVDLItemEquip(m_SelectedItemData.nDBIdx()) == ERRCODE::SUCCESS)
        PlaySound("EquipSlot_0", 0.9f);
}

void UI_Inventory_Popup::OnClick_Btn_ItemSell() {
    if (trn_Inventory_Decomposition->GetGameObject().Active()) return; // a second tap would take a page not yet seen
    // As he saw them: what drops while the question stands is not meant.
    const auto nDBIdxz = m_pAirplanestorage_Hangar_WeaponList->m_lstCurrentViewItemDBIdxz();
    if (HasBetterOnPage())
        UI_Common_Popup::SetPopup(Say::SpareIntoFilings, Say::BetterOnesIntoFilings,
                                  [=, this] { IntoFilings(nDBIdxz); });
    else
        IntoFilings(nDBIdxz);
}
void UI_Inventory_Popup::IntoFilings(const List<int64_t>& nDBIdxz) {
    constexpr double kSecondsOfResult = 1.5;
    int32_t nMaterialCnt = 0;
    if (!Succeeded(K7DAziMgr::pRequest()->ReqVDLItemDisassemble(nDBIdxz, nMaterialCnt),
                   {{ERRCODE::FAIL, Say::NothingToTurnIntoFilings}}))
        return;
    SetLabelText(lbl_Inventory_Decomposition, Lang(Say::WorthFilings, Amount(nMaterialCnt)));
    DoFx(trn_Inventory_Decomposition);
    PlaySound("EquipSlot_1", 0.9f);
    // While this node is active, OnClick_Btn_ItemSell ignores taps, so the delay also sets how
    // soon the next page can be broken down.
    After(kSecondsOfResult, [this] { SetActive(trn_Inventory_Decomposition, false); });
    // Choosing the same tab again goes back to page 0 and redraws, since the page just emptied may
    // no longer exist.
    OnCallback_FrameWork_SubTab(m_nSelectedTabIdx);
}
}
