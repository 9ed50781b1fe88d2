/*
 * Holds what the mission screens share: a base screen that shows itself once it is set up, and
 * helpers for level limits and prize slots. The base shows the level and fuel displays just while
 * the adviser is hidden. ShowPrize() fills a slot, and a press on it comes back as a message that
 * ComparePressedPrize() turns into the comparison popup.
 */
#include "sortie.h"
#include "app/messages/items.h"
#include "records/pilot.h"
#include "tables/items.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/widgets/item_popups.h"

namespace KVR7 {

Routine UI_BaseSortieScreen::Initialize() {
    co_await UI_BaseMain::Initialize();
    Show(true);
    m_pFrameWork_NpcStanding->SetViewState(false); // until the next showing
}
void UI_BaseSortieScreen::InitSetting() {
    m_pFrameWork_MyResource_Fuel->SetResourceType(UI_FrameWork_MyResource::FUEL);
}
void UI_BaseSortieScreen::FrameWorkSetting() { // the adviser brings these two along, in the same corner
    for (auto* pPlace : {m_pFrameWork_MyLevelInfo.pref(), m_pFrameWork_MyResource_Fuel.pref()})
        SetActive(pPlace, !m_pFrameWork_NpcStanding->m_bIsShow);
}

int32_t MyLevel() { return K7DAziMgr::pPCInfo()->nLevel; }
bool Admits(int32_t nMinLV) {
    if (MyLevel() < nMinLV) UI_Common_Popup::Tell(Say::LevelTooLow);
    return MyLevel() >= nMinLV;
}

void ShowPrize(UI_FrameWork_IconSlot* pSlot, int32_t nItemInfoIdx) {
    auto* pItem = Sheet<ItemInfo>().Find(nItemInfoIdx);
    pSlot->SetItemIcon(pItem);
    // An unknown item leaves an empty one here, so nothing from the slot's previous prize remains
    // to compare.
    pSlot->SetDragableItem_ItemInfo(pItem ? ItemData::Create(nItemInfoIdx, 1) : ItemData());
    pSlot->SetButtionEnable(true, [] {}); // it is the press that counts
}
void ComparePressedPrize(const UI_Base& screen, const BasePacket* pThePacket) {
    // Letting go sends an empty item in place of the pressed one. Hidden screens ignore the
    // message.
    if (auto* p = As<_Msg4Client_DragableItem_ButtonOnPress>(pThePacket); p && screen.m_bIsShow)
        UI_Common_Item_Compare_Popup::SetCompareItem(p->bOnPress ? p->m_ItemData : ItemData());
}
}
