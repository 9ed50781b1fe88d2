// The mercenaries: all there are, the three places beside the hero, and the levels of the chosen one. Choosing one
// that the player owns takes it along, if a place is free.
#pragma once
#include "ui/popup.h"

namespace InfozLib {
struct MercenaryInfo;
}

namespace KVR7 {
class UI_Mecenary_Info;
class UI_Mercenary_Employ;
class UI_Mercenary_ListItem;
class UI_Mercenary_Skill;
class UI_ModelView;
class UI_MyResources;

class UI_Mercenary_Popup : public UI_BasePopup<UI_Mercenary_Popup> {
    SUB_LIST(UI_Mercenary_ListItem, m_lstMercenary_ListItemz, "pref_Mercenary_ListItem01..05");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_ModelView, m_pMercenary_RTT);
    SUB(UI_Mecenary_Info, m_pMecenary_Info);
    SUB(UI_Mercenary_Skill, m_pMercenary_Skill);
    SUB(UI_Mercenary_Employ, m_pMercenary_Employ);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_Tip, m_pMercenary_Tip);

public:
    void Select(int32_t nTheInfoIdx);

private:
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void TurnTo(int32_t nTheInfoIdx); // the page of the list
    int32_t m_nSelectedInfoIdx = -1;
};
}
