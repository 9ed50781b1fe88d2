/*
 * Draws the small picture slots and equips the player's airplane with the owned items of the
 * highest stat value. The setters of a plain slot all end in Set, which stores the type, picks the
 * textures and shows the slot; OnShow hides one that has nothing to show. The panel asks for one
 * item per mount that Choose could fill, and redraws its mounts from the player's data when an
 * equip answer arrives.
 */
#include "airplane_slots.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "texts/town.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/older_mounts.h"

namespace KVR7 {
WINDOW(UI_SlotItem)
WINDOW(UI_SlotItem_Equied)
WINDOW(UI_Slot_Equip)
WINDOW(UI_FrameWork_Item_AutoEquip)

// -- Any one thing

void UI_SlotItem::Set(SlotType nType, std::string_view szTheThumbnail, std::string_view szTheStar) {
    m_nSlotType = nType;
    // SetEmptySlot stores its number before it calls this, so the number has to survive for None.
    // Real content clears it, which also empties the blank picture.
    if (nType != SlotType::None) m_nEmptySlotIdx = -1;
    SetTexture(txr_Thumbnail, szTheThumbnail);
    SetTexture(txr_Thumbnail_BlankSlot, m_nEmptySlotIdx >= 0 ? BlankPicture(m_nEmptySlotIdx) : "");
    // Skills and airplanes have no star and get the default "1"; an item whose star is empty falls
    // back to the same "item_bg_1".
    SetTexture(txr_Background, Format("item_bg_{0}", szTheStar.empty() ? "1" : szTheStar));
    SetViewState(true);
}
void UI_SlotItem::OnShow() {
    // An empty place numbered 0 or above stays visible with its blank picture; only None with a
    // negative number means that there is nothing to show.
    if (m_nSlotType == SlotType::None && m_nEmptySlotIdx < 0) Hide();
}
void UI_SlotItem::SetEmptySlot(int32_t nTheIdx) {
    m_nEmptySlotIdx = nTheIdx;
    Set(SlotType::None, "");
}
void UI_SlotItem::SetSlotItem(const ItemInfo* p) {
    if (p)
        Set(SlotType::Item, p->szIconName, p->szStar);
    else
        SetEmptySlot(-1);
}
void UI_SlotItem::SetSlotSkill(const SkillInfo* p) {
    if (p)
        Set(SlotType::Skill, p->szSkillIconName);
    else
        SetEmptySlot(-1);
}
void UI_SlotItem::SetSlotAirplane(const AirplaneInfo* p, const std::string& szTheIconPath) {
    if (!p) return SetEmptySlot(-1);
    Set(SlotType::Airplane, szTheIconPath.empty() ? std::string(p->szPortraitTexture) : szTheIconPath);
}
void UI_SlotItem::SetSlotItem(int32_t nTheInfoIdx) { SetSlotItem(Infoz<ItemInfo>(nTheInfoIdx)); }
void UI_SlotItem::SetSlotSkill(int32_t nTheInfoIdx) { SetSlotSkill(Infoz<SkillInfo>(nTheInfoIdx)); }
void UI_SlotItem::SetSlotAirplane(int32_t nTheInfoIdx) { SetSlotAirplane(Infoz<AirplaneInfo>(nTheInfoIdx)); }

std::string UI_SlotItem::GetAirplaneNationPath(int32_t nTheAirplaneIdx) {
    static constexpr const char* kNations[] = {"UK", "USA", "USSR", "GER", "JPN", "ITA", "FRA", "ETC"};
    // The thousands of the number are the nation: 3012 gives 3 and so
    // "50713_Texture_PlaneIcon_GER". From 8000 on it stays at 7, "ETC". So does -1000 or less,
    // which turns into a huge unsigned number.
    const uint32_t nNation = std::min(uint32_t(nTheAirplaneIdx / 1000), 7u);
    return Format("5071{0}_Texture_PlaneIcon_{1}", int32_t(nNation), kNations[nNation]);
}

// -- A mount

void UI_SlotItem_Equied::SetEquippedInfo(const Ptr<_EquippedItem>& pTheEquipped) {
    // A position that is no mount keeps the item stored before; a null equipment empties the
    // mount.
    if (Mount::At(m_nEquipPos))
        m_pEquipedItemInfo = pTheEquipped ? pTheEquipped->GetEquippedItem<_ItemInfo>(m_nEquipPos) : nullptr;
    SetViewState(true);
    RefreshUI(true);
}
std::string UI_SlotItem_Equied::GetEquipIconName() const {
    auto* pMount = Mount::At(m_nEquipPos);
    return pMount ? BlankPicture(pMount->nBlankPicture) : "";
}
void UI_SlotItem_Equied::UpdateView_Main() {
    auto* pInfo = ItemData(m_pEquipedItemInfo).infoItem;
    SetTexture(txr_Thumbnail, pInfo ? std::string(pInfo->szIconName) : "");
    // The background has two uses: the star's frame behind an item, or the mount's own blank
    // picture when it carries nothing.
    SetTexture(txr_Background, pInfo ? Format("item_bg_{0}", pInfo->szStar) : GetEquipIconName());
}

// -- A row to drag

void UI_Slot_Equip::InitSetting() {
    SetButtonEvent(btn_Slot, [this] {
        if (m_deleItemSelected) m_deleItemSelected(m_nListItemIdx);
    });
}
void UI_Slot_Equip::SetItemData(const ItemData& TheItemData) {
    m_pItemData = TheItemData;
    SetButtonEnable(btn_Slot, bool(m_pItemData));
    m_pFrameWork_IconSlot->SetItemIcon(m_pItemData);
}
void UI_Slot_Equip::SetItemData(int64_t nTheDBIdx) { SetItemData(K7DAziMgr::GetMyItemData(nTheDBIdx)); }
// Unlike the item setters this only stores the skill and draws nothing.
void UI_Slot_Equip::SetSkillData(int64_t nTheDBIdx) { m_pSkillData = K7DAziMgr::GetMySkillData(nTheDBIdx); }

// -- All mounts at once

void UI_FrameWork_Item_AutoEquip::FrameWorkInit() {
    // Slots take their positions in table order, the first slot from the first row, so kMounts
    // needs at least as many rows as there are slots.
    for (auto* pMount = kMounts; auto& pSlot : m_lstListItem_EquipSlot) pSlot->SetEquipPos(pMount++->nPos);
    m_pFrameWork_Button_TypeD_Equip->Set(Say::WearIt, [this] { EquipTheBest(); });
}
void UI_FrameWork_Item_AutoEquip::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_ItemEquip>(pThePacket)) m_bNeedRefresh = true;
}

// Takes the items by value because it sorts and erases them. Each mount gets the first, and so
// strongest, item of its type that is left. With two mounts of one type and items worth 50, 40 and
// 30, the first gets 50 and the second 40.
auto UI_FrameWork_Item_AutoEquip::Choose(const AirplaneInfo& plane, std::vector<ItemData> owned) -> Choice {
    std::ranges::stable_sort(owned, std::greater(), [](auto& item) { return K7DAziMgr::GetItemStatValue(item); });
    Choice choice;
    for (auto& mount : kMounts) {
        auto best = std::ranges::find_if(owned, [&](auto& item) { return item.szItemType() == mount.szItemType; });
        // A mount that this plane lacks is skipped before the erase, so its item stays available
        // to later mounts.
        if (best == owned.end() || !K7DAzi::Util::IsCheckPlaneEquipPos(plane, mount.nPos)) continue;
        choice.emplace_back(best->nDBIdx(), mount.nPos);
        owned.erase(best);
    }
    return choice;
}
void UI_FrameWork_Item_AutoEquip::EquipTheBest() {
    auto* pPlane = K7DAziMgr::GetMyPlane(-1).infoAirplane;
    if (!pPlane) return;
    std::vector<ItemData> owned;
    for (auto& [nDBIdx, pItem] : K7DAziMgr::pUserData()->itemdic) owned.emplace_back(pItem);
    for (auto [nDBIdx, nPos] : Choose(*pPlane, std::move(owned))) _MsgMgr::ReqItemEquip(nDBIdx, nPos);
    RefreshUI();
}

std::string AirplaneClassText(const AirplaneInfo& airplane) {
    static constexpr std::string_view kClasses[] = {"전투기-속도형", "전투기-공격형", "폭격기-중폭", "폭격기-급폭",
                                                    "폭격기-뇌격",   "관제기-치유",   "관제기-공격"};
    auto* pClass = std::ranges::find(kClasses, std::string(airplane.szClassName));
    // The place in kClasses is added to the first text's number, so both must keep the same order:
    // "폭격기-급폭" is the fourth and gives ClassScout + 3.
    return pClass == std::end(kClasses) ? "" : Lang(Say::ClassScout + int32_t(pClass - kClasses));
}

void UI_FrameWork_Item_AutoEquip::UpdateView_Main() {
    auto* pMe = K7DAziMgr::pPCInfo();
    const PlaneData plane = K7DAziMgr::GetMyPlane(-1);
    // Without a player or a plane the panel keeps what it showed last.
    if (!pMe || !plane.infoAirplane) return;
    for (auto& pSlot : m_lstListItem_EquipSlot) pSlot->SetEquippedInfo(pMe->dicEquipped);
    SetLabelText(lbl_Airplane_Class, AirplaneClassText(*plane.infoAirplane));
    SetLabelText(lbl_Airplane_Name, plane.szName());
    SetLabelText(lbl_Airplane_Level, Format("LV.{0}", pMe->nLevel));
    SetTexture(txr_ListItem_AirplaneIcon, K7DAziMgr::GetAirplaneIconPath(plane.infoAirplane));
    SetTexture(txr_ListItem_Flag, UI_FrameWork_FlagIcon::FlagOf(pMe->nNationCode));
    m_pCommon_Notice->SetDot(K7DAzi::Util::TryCheckBetterEquip(*K7DAziMgr::pUserData()));
}
}
