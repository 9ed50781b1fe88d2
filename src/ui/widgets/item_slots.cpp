/*
 * Draws the slots for what is worn and for what lies in the pack, and keeps them in step by
 * messages. A tap posts the choice, and slots of both kinds hear it and set or clear their own
 * mark. Choosing a pack item also makes the positions that can take it play an effect, and the
 * start of a drag marks those where it may be dropped. Both kinds hold a record, draw it through
 * an icon slot and pass requests to the server through _MsgMgr.
 */
#include "item_slots.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "older_mounts.h"
#include "records/equipment.h"
#include "records/item_messages.h"
#include "state/util.h"
#include "texts/common.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_FrameWork_EquipSlot)
WINDOW(UI_FrameWork_MyItemSlot)

// -- What is worn

void UI_FrameWork_EquipSlot::InitSetting() {
    SetButtonEvent(btn_EquipSlot, [this] { OnClick_Btn_EquipSlot(); });
}
void UI_FrameWork_EquipSlot::OnClick_Btn_EquipSlot() {
    Post<_Msg4Client_EquipSlot_Select>([&](auto& msg) {
        msg.nItemEquipPos = nEquipPos;
        msg.p_ItemInfo = pItemInfo;
        msg.pSkillItemInfo = pSkillItemInfo;
    });
}

void UI_FrameWork_EquipSlot::SetEquippedInfo(const Ptr<_EquippedItem>& pTheEquipped) {
    using enum ITEM_EQUIPPOS;
    // Both are cleared first, so at most one is set afterwards: the skill record for a skill
    // position, the item record for the others.
    pItemInfo = nullptr;
    pSkillItemInfo = nullptr;
    if (!pTheEquipped) return;
    if (nEquipPos >= SKILL1 && nEquipPos <= SKILL4)
        pSkillItemInfo = Cast<_SkillItemInfo>(pTheEquipped->GetWorn(nEquipPos));
    else if ((nEquipPos >= WEAPON01 && nEquipPos <= HEALSTONE) || Mount::At(nEquipPos)
             || (nEquipPos >= DECAL1 && nEquipPos <= DECAL4))
        pItemInfo = Cast<_ItemInfo>(pTheEquipped->GetWorn(nEquipPos));
    else
        DebugEx::LogWarning("ERR~!! SetEquippedInfo m_nEquipPos [{0}]", nEquipPos);
    // Needs both the caller's leave and an item. A skill leaves pItemInfo null, so it can't be
    // dragged.
    if (m_pDragableItem) m_pDragableItem->m_bDragable = m_bDragable && pItemInfo;
    SetViewState(true);
    RefreshUI(true);
}
void UI_FrameWork_EquipSlot::SetDragable(bool bTheActive, bool bTheCloneOnDrag, DragRestriction restriction) {
    // Made on first use; a slot that was never given this setting has none, hence the null check
    // in SetEquippedInfo.
    if (!m_pDragableItem) m_pDragableItem = &btn_EquipSlot->GetGameObject().Add<DragableItem>();
    // The slot keeps the caller's wish for itself, because SetEquippedInfo overwrites the
    // component's flag with each new piece.
    m_pDragableItem->m_bDragable = m_bDragable = bTheActive;
    m_pDragableItem->cloneOnDrag = bTheCloneOnDrag;
    m_pDragableItem->restriction = restriction;
}

std::string UI_FrameWork_EquipSlot::GetEquipIconName() const {
    using enum ITEM_EQUIPPOS;
    // Counts from 1: SKILL1 gives ItemSlot_Image_Number1.
    if (nEquipPos >= SKILL1 && nEquipPos <= SKILL4)
        return Format("ItemSlot_Image_Number{0}", Int(nEquipPos) - Int(SKILL1) + 1);
    auto* pMount = Mount::At(nEquipPos);
    // A position without a mount has an empty name, except UNKNOWN, which gets blank picture 0.
    return pMount ? BlankPicture(pMount->nBlankPicture) : nEquipPos == UNKNOWN ? BlankPicture(0) : "";
}

// Accepts only drags that come from a pack slot; the cast gives null for another widget or for
// none, and the answer is then false.
bool UI_FrameWork_EquipSlot::TakesDropOf(const UI_Base* pTheDragged) const {
    using enum ITEM_EQUIPPOS;
    auto* pSlot = dynamic_cast<const UI_FrameWork_MyItemSlot*>(pTheDragged);
    auto* pItem = pSlot ? pSlot->pItemInfo() : nullptr;
    auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    if (!pItem || !pPlane) return false;
    // bFits points to a member of the item, so each mount names the flag that the item must have.
    // The airplane must have the position as well.
    if (auto* pMount = Mount::At(nEquipPos))
        return pItem->*pMount->bFits && K7DAzi::Util::IsCheckPlaneEquipPos(*pPlane, nEquipPos);
    if (nEquipPos == DECAL1) return pItem->bIsNationMark;
    return nEquipPos == DECAL2 ? pItem->bIsNoseArt : (nEquipPos == DECAL3 || nEquipPos == DECAL4) && pItem->bIsDecal;
}

void UI_FrameWork_EquipSlot::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_StartDragItem>(pThePacket)) {
        // The same mark serves for drop targets and for the tapped slot, so a drag replaces an
        // earlier selection.
        m_bSelect = TakesDropOf(p->pDragItem);
        m_bNeedRefresh = true;
    }
    // Hidden slots still take note of a drag, above, but ignore taps and the order to take
    // everything off.
    if (!m_bIsShow) return;
    if (auto* p = As<_Msg4Client_EquipSlot_Select>(pThePacket)) {
        m_bSelect = p->nItemEquipPos == nEquipPos;
        m_bNeedRefresh = true;
    }
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) {
        auto* pItem = ItemData(p->p_ItemInfo).infoItem;
        auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
        // The item must suit the position and the airplane must have it. This only plays the
        // effect and selects nothing.
        if (pItem && pPlane && K7DAzi::Util::IsCheckItemEquipPos(*pItem, nEquipPos)
            && K7DAzi::Util::IsCheckPlaneEquipPos(*pPlane, nEquipPos))
            DoFx(trn_EquipSlot_Noti);
    }
    // Each shown slot asks for its own piece alone, and only if the piece is still found among the
    // player's items. Skill slots have no pItemInfo and send nothing.
    if (As<_Msg4Client_Hangar_UnequipAll>(pThePacket) && pItemInfo && K7DAziMgr::GetMyItemData(pItemInfo->nDBIdx))
        _MsgMgr::ReqItemEquip(pItemInfo->nDBIdx, ITEM_EQUIPPOS::NOT_EQUIPPED);
}

void UI_FrameWork_EquipSlot::UpdateView_Main() {
    // SetEquippedInfo turns the slot visible before it redraws, so these two must be hidden here,
    // at each redraw.
    if (nEquipPos == ITEM_EQUIPPOS::SKILL3 || nEquipPos == ITEM_EQUIPPOS::SKILL4) return Hide(); // airplanes have two
    if (pItemInfo)
        m_pFrameWork_IconSlot->SetItemIcon(pItemInfo);
    else if (pSkillItemInfo)
        m_pFrameWork_IconSlot->SetSkillIcon(pSkillItemInfo);
    else
        m_pFrameWork_IconSlot->SetEquipIcon(GetEquipIconName());
    SetActive(trn_EquipSlot_Select, m_bSelect);
}

// -- What lies in the pack

void UI_FrameWork_MyItemSlot::InitSetting() {
    SetButtonEvent(btn_MyItemSlot, [this] { OnClick_Btn_MyItemSlot(); });
    m_pDragableItem = &btn_MyItemSlot->GetGameObject().Add<DragableItem>();
}
void UI_FrameWork_MyItemSlot::SetDragable(bool bTheActive, bool bTheEquipedDragable, DragRestriction restriction) {
    m_bDragable = bTheActive && bTheEquipedDragable;
    m_pDragableItem->m_bDragable = bTheActive;
    m_pDragableItem->restriction = restriction;
}

void UI_FrameWork_MyItemSlot::SetItemData(const ItemData& TheItemData, bool bTheCheck, bool bTheTemporary) {
    // Must be set before SetItemInfo, whose redraw reads it: a temporary item is kept as given,
    // while any other is looked up again by its index.
    m_bIsImsiItemData = bTheTemporary;
    SetItemInfo(TheItemData.itemInfo, bTheCheck);
}
void UI_FrameWork_MyItemSlot::SetItemData(int64_t nTheDBIdx) { SetItemData(K7DAziMgr::GetMyItemData(nTheDBIdx), true); }
void UI_FrameWork_MyItemSlot::SetItemInfo(const Ptr<_ItemInfo>& pTheRecord, bool bTheCheck) {
    p_ItemInfo = pTheRecord;
    m_bEquipedCanCheck = bTheCheck;
    // InitSetting makes the component, so a record may arrive before there is one.
    if (m_pDragableItem) m_pDragableItem->m_bDragable = m_bDragable && p_ItemInfo;
    SetViewState(true);
    RefreshUI(true);
}

void UI_FrameWork_MyItemSlot::OnClick_Btn_MyItemSlot() {
    // A set m_bRested uses up this click. The exchange clears it, so the next click counts again.
    if (std::exchange(m_pDragableItem->m_bRested, false)) return;
    if (!m_bMultiSelectON) {
        Post<_Msg4Client_MyItemSlot_Select>([&](auto& msg) {
            msg.p_ItemInfo = p_ItemInfo;
            msg.nDBIdx = nDBIdx();
        });
    } else {
        // Empty slots and worn items can't be ticked; they return before any message is posted.
        if (!p_ItemInfo || p_ItemInfo->isEquipped()) return;
        m_bMultiSelect = !m_bMultiSelect;
        Post<_Msg4Client_MutiSelect>([&](auto& msg) {
            msg.bIsSelect = m_bMultiSelect;
            msg.nDBIdx = nDBIdx();
        });
    }
    Post<_Msg4Client_VDL_Select_Slot_EquipPos>([&](auto& msg) { msg.m_ITEM_EQUIPPOS = m_ITEM_EQUIPPOS; });
    m_bNeedRefresh = true;
}

void UI_FrameWork_MyItemSlot::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) {
        // Compares indexes, not pointers, because a redraw may replace the record. A message
        // without a record clears the mark.
        m_bSelect = p->p_ItemInfo && p_ItemInfo && p->p_ItemInfo->nDBIdx == nDBIdx();
    } else if (auto* pMode = As<_Msg4Client_MutiSelect_On>(pThePacket)) {
        // Ticks are dropped both when the mode starts and when it ends.
        m_bMultiSelect = false;
        m_bMultiSelectON = pMode->bIsOn;
    } else if (As<_Msg4Client_MutiSelect_Sell_End>(pThePacket)) {
        m_bMultiSelect = false;
    } else if (auto* pUse = As<SM_K7_Req_SpecialItemUse>(pThePacket)) {
        if (pUse->nErrCode == ERRCODE::FAIL_INVENTORYFULL) UI_Common_Popup::Refuse(Say::PackFull);
    } else if (auto* pFirst = As<_Msg4Client_UI_WeaponLab_Default_Item_Select>(pThePacket)) {
        if (p_ItemInfo && pFirst->nDBIdx == nDBIdx()) {
            SetViewState(true);
            // Runs the same path as a tap, so the other slots hear of the choice too.
            OnClick_Btn_MyItemSlot();
        }
    } else if (!As<SM_K7_Msg_ItemRefresh>(pThePacket) && !As<SM_K7_Req_ItemEquip>(pThePacket)
               && !As<_Msg4Client_Switch_MyItem_SelectMode>(pThePacket) && !As<_Msg4Client_EquipSlot_Select>(pThePacket)
               && !As<_Msg4Client_UI_AirField_Display_Sales_Close>(pThePacket)) {
        // The packets in the condition above change no field here but can change what is drawn,
        // such as the worn mark. Any other packet causes no redraw.
        return;
    }
    m_bNeedRefresh = true;
}

// True also when there is nothing to object to: the check is off, there is no airplane, or the
// item belongs to no weapon mount. On false it also writes the reason into the label, unless
// nMissingIdx is -1.
bool UI_FrameWork_MyItemSlot::AirplaneEquipCanItemCheck() {
    auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    auto* pMount = std::ranges::find(kMounts, std::string(ItemData(p_ItemInfo).szItemType()), &Mount::szItemType);
    if (!m_bEquipedCanCheck || !pPlane || pMount == std::end(kMounts) || !pMount->IsWeapon()) return true;
    if (K7DAzi::Util::IsCheckPlaneEquipPos(*pPlane, pMount->nPos)) return true;
    if (pMount->nMissingIdx != -1) SetTexts({{lbl_ItemSlot_NotAttach_Context, pMount->nMissingIdx}});
    return false;
}

void UI_FrameWork_MyItemSlot::UpdateView_Main() {
    // Fetches the current record, so an item that is no longer found leaves the slot blank.
    if (p_ItemInfo && !m_bIsImsiItemData) p_ItemInfo = K7DAziMgr::GetMyItemData(nDBIdx()).itemInfo;
    const ItemData item(p_ItemInfo);
    if (item)
        m_pFrameWork_IconSlot->SetItemIcon(item);
    else
        m_pFrameWork_IconSlot->SetEquipIcon(BlankPicture(0));
    m_pDragableItem->Set_ItemInfo(item);

    // Must follow the lookup above, since the check reads p_ItemInfo.
    const bool bOwned = item && !m_bIsImsiItemData, bCarried = AirplaneEquipCanItemCheck();
    SetActive(trn_MyItemSlot_Select, item && m_bSelect);
    SetActive(trn_Checkbox, item && m_bMultiSelectON);
    SetActive(trn_Checkbox_Mark, m_bMultiSelect);
    SetActive(trn_Item_EquipMark, item.isEquipped());
    SetActive(txr_MyItemSlot_SaleMark, item && K7DAziMgr::CheckUserShopRegistered(nDBIdx()));
    // The whole && is the condition: for owned equipment bIsEquipAble decides, for everything else
    // bCarried does.
    SetActive(trn_ItemSlot_NotAttach, bOwned && item.isEquipItem() ? !item.bIsEquipAble() : !bCarried);
    // A difference of 0 shows no mark; it takes at least 1, on an owned piece that can be worn and
    // isn't.
    SetActive(trn_Item_Stats_UP,
              bOwned && !item.isEquipped() && item.bIsEquipAble() && item.DiffEquippedItemPower() >= 1);
}
}
