// What campaign, raids, challenges and quests have in common.
#pragma once
#include "app/k7dazi_mgr.h"
#include "scenes/older/npc_standing.h"
#include "screens/older/common/guide_arrow.h"
#include "screens/older/common/lobby_screen.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// A screen from which the player sets out. It shows itself once it is ready.
class UI_BaseSortieScreen : public UI_BaseLobbyScreen {
protected:
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_MyLevelInfo, m_pFrameWork_MyLevelInfo);
    SUB(UI_FrameWork_MyResource, m_pFrameWork_MyResource_Fuel);

    Routine Initialize() override;
    void InitSetting() override;
    void FrameWorkSetting() override;
};

int32_t MyLevel();
bool Admits(int32_t nMinLV); // if not, it says so

template <class Row> Text TextOfRow(int32_t nIdx) { return K7DAziMgr::GetLangString(Sheet<Row>().Find(nIdx)); }
template <class T> T OfMySide(const T& axis, const T& alliance, const T& neither) {
    return K7DAziMgr::bIsAxis() ? axis : K7DAziMgr::bIsAlli() ? alliance : neither;
}

void ShowPrize(UI_FrameWork_IconSlot*, int32_t nItemInfoIdx); // to be pressed; empty if there is no such item
void ComparePressedPrize(const UI_Base& screen, const BasePacket*);
}
