/*
 * Turns a pilot's record into what rows and equipment panels show. UI_PilotLine keeps the record
 * and redraws its labels and pictures from it. UI_PilotEquipment gives its slots their positions
 * in FrameWorkInit, and its SetPilot then relies on these: each slot fetches the item at its own
 * position. A missing pilot, item or table row ends in an empty text or a blank picture.
 */
#include "pilot.h"
#include "app/k7dazi_mgr.h"
#include "core/clock.h"
#include "records/equipment.h"
#include "tables/progress.h"
#include "texts/guild.h"
#include "ui/widgets/older_mounts.h"

namespace KVR7 {
WINDOW(UI_PilotLine)
WINDOW(UI_FriendItemSlot)
WINDOW(UI_PilotEquipment)

std::string LastLoginText(int64_t nTheLastUpdateUnixEpoch) {
    constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;
    // Whole units, rounded down: 7500 seconds are 2 hours, 90000 are 1 day, and less than a minute
    // gives 0 minutes.
    const int64_t nAgo = _Preset::Util::NowUnixTime() - nTheLastUpdateUnixEpoch;
    if (nAgo >= kDay) return Lang(Say::DaysAgo, nAgo / kDay);
    return nAgo >= kHour ? Lang(Say::HoursAgo, nAgo / kHour) : Lang(Say::MinutesAgo, nAgo / kMinute);
}
std::string ClassIconOf(int32_t nTheLevel) {
    auto* pLevel = Sheet<LevelInfo>().Find(nTheLevel);
    // Picture numbers start one below nClass: class 3 gives "ic_level02", while 0 and 1 both give
    // "ic_level00".
    return pLevel ? Format("ic_level{0:D2}", std::max(pLevel->nClass - 1, 0)) : "";
}
std::string PlaneIconOf(const _PCSimpleInfo* pThePilot) {
    const auto pPlane = pThePilot ? pThePilot->equippedPlaneItem() : nullptr;
    return pPlane ? K7DAziMgr::GetAirplaneIconPath(pPlane->nInfoIdx) : "";
}

// -- Who he is

void UI_PilotLine::SetPilot(const Ptr<_PCSimpleInfo>& pThePilot) {
    m_pPilot = pThePilot;
    UpdateView_Main();
}
void UI_PilotLine::UpdateView_Main() {
    const _PCSimpleInfo* p = m_pPilot.get();
    SetTexture(txr_Pilot_Airplane, PlaneIconOf(p));
    SetTexture(txr_Pilot_Flag, p ? UI_FrameWork_FlagIcon::FlagOf(p->nNationCode) : "");
    SetTexture(txr_Pilot_Class, p ? ClassIconOf(p->nLevel) : "");
    SetPlainText(lbl_Pilot_Name, p ? p->szNickName : Text());
    SetLabelText(lbl_Pilot_Level, p ? Format(m_szLevelFormat, p->nLevel) : "");
    SetLabelText(lbl_Pilot_LastConnect,
                 p && m_bShowLastLogin ? Lang(Say::LastSeen) + ": " + LastLoginText(p->nLastUpdateUnixEpoch) : "");
}

// -- What he carries

void UI_FriendItemSlot::SetItemInfo(const Ptr<_PCSimpleInfo>& pThePilot) {
    const ITEM_EQUIPPOS nPos = m_nItemEquipPos;
    // The pilot is asked for an item just at positions with a mount and at the four decals;
    // elsewhere the slot is blank. The range test needs DECAL1 to DECAL4 to stay in one run in the
    // enum.
    const bool bHoldsItems = Mount::At(nPos) || (nPos >= ITEM_EQUIPPOS::DECAL1 && nPos <= ITEM_EQUIPPOS::DECAL4);
    SetItemInfo(pThePilot && bHoldsItems ? pThePilot->GetEquippedItem<_ItemInfo>(nPos) : Ptr<_ItemInfo>());
}
void UI_FriendItemSlot::SetItemInfo(const Ptr<_ItemInfo>& pTheItem) {
    m_pItemInfo = pTheItem;
    RefreshUI();
}
int32_t UI_FriendItemSlot::GetEmptyIconIdx() const {
    auto* pMount = Mount::At(m_nItemEquipPos);
    return pMount ? pMount->nBlankPicture : -1;
}
void UI_FriendItemSlot::UpdateView_Main() {
    // An item may have no row in the table. It still counts as an item here: the blank picture
    // isn't used, the name is empty and the grade is shown.
    auto* pInfo = m_pItemInfo ? Sheet<ItemInfo>().Find(m_pItemInfo->nInfoIdx) : nullptr;
    if (m_pItemInfo)
        m_pSlotItem->SetSlotItem(pInfo);
    else
        m_pSlotItem->SetEmptySlot(GetEmptyIconIdx());
    SetLabelText(lbl_SlotItem_ItemName, pInfo ? Lang(pInfo->nName_Idx) : "");
    SetLabelText(lbl_SlotItem_ItemGrade, m_pItemInfo ? std::to_string(m_pItemInfo->nUpgrade) : "");
}

void UI_PilotEquipment::FrameWorkInit() {
    using enum ITEM_EQUIPPOS;
    constexpr ITEM_EQUIPPOS kPositions[] = {WEAPON_GUN,  WEAPON_CANNON, WEAPON_ROCKET, WEAPON_MISSILE,
                                            WEAPON_BOMB, ARMOR,         ENGINE,        PROP};
    // Positions go to the slots in order, so "pref_FriendItemSlot00" is the gun and 07 the
    // propeller. The pointer has no end check: the array needs at least as many entries as the
    // list has slots.
    for (auto* pPos = kPositions; auto& pSlot : m_lstSlotItemz) pSlot->SetItemEquipPos(*pPos++);
}
void UI_PilotEquipment::SetPilot(const Ptr<_PCSimpleInfo>& pThePilot) {
    for (auto& pSlot : m_lstSlotItemz) pSlot->SetItemInfo(pThePilot);
}
}
