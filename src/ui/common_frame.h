// The one window that all scenes share: it holds the popups that must outlive them, and the blind under the top one.
#pragma once
#include "ui_base.h"

namespace KVR7 {

class UI_Common_Frame : public UI_Base {
    BOUND(Transform, trn_Common_Panel_Blind);

public:
    POPUPS(m_pCommon_FadeScreen, m_pCommon_Popup, m_pDisconnect_Popup, m_pCommon_Broadcast, m_pCommon_LevelUp,
           m_pCommon_Broadcast_Item, m_pCommon_Item_Compare_Popup, m_pGhem_Popup, m_pCash_Popup);
    POPUPS(m_pEvent, m_pGift, m_pShop_Popup, m_pWeaponLab_Popup, m_pInGame_SkillLab_Popup,
           m_pSpecialSkill_Upgrade_Popup, m_pDailyQuest_Popup, m_pDungeon, m_p7Day_Challenge);
    POPUPS(m_pPVP_Popup, m_pInGame_QuickClear_Popup, m_pForging_Popup, m_pQuest_Popup, m_pSystem_Notice_Popup,
           m_pInGame_FirstCharge_Popup, m_pSave_Popup, m_pCondition_Popup, m_pSave_Notice_Popup);

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int32_t m_nSortOrder = 0; // of the top window
};
}
