// The guardian is the hero's special attack. There are several, one goes along, and all share one level.
#pragma once
#include "state/item_data.h"
#include "ui/popup.h"

namespace KVR7 {
class UI_Material_Need;
class UI_MyResources;
class UI_SpecialSkill_ListItem;

// Raises that level, and chooses or buys a guardian.
class UI_SpecialSkill_Upgrade_Popup : public UI_BasePopup<UI_SpecialSkill_Upgrade_Popup> {
    BOUND(Transform, trn_Upgrade_Effect, trn_SpecialSkill_Equip, trn_SpecialSkill_Buy);
    BOUND(UILabel, lbl_SpecialSkill_Name, lbl_SpecialSkill_Context, lbl_SpecialSkill_LevelUP, lbl_SpecialSkill_Level,
          lbl_SpecialSkill_Power, lbl_SpecialSkill_Damage, lbl_SpecialSkill_OpenAt, lbl_SpecialSkill_Auto_Notice);
    BOUND(UITexture, txr_SpecialSkill, txr_SpecialSkill_BG);
    SUB_LIST(UI_SpecialSkill_ListItem, m_lstSpecialSkillz, "pref_SpecialSkill_ListItem00..04");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_Material_Need, m_pMaterial_Need);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Upgrade);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Equip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Buy);
    SUB(UI_Common_Notice, m_pCommon_Notice);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_Tip, m_pSpecialSkill_Tip);

    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void UpdateView_Detail(const SkillData&);
    void OnCallback_FrameWork_Button_TypeD_Upgrade();
    void OnCallback_FrameWork_Button_TypeD_Equip();
    void OnCallback_FrameWork_Button_TypeD_Buy();

    SkillData m_SelectedSkillData() const; // as it is now: a purchase makes another record of it
    int32_t m_nSelectedInfoIdx = -1;
};

// Sells time in which the guardian strikes by itself.
class UI_Special_Skill_QuickUse_Popup : public UI_BasePopup<UI_Special_Skill_QuickUse_Popup> {
    BOUND(Transform, trn_Special_Skill_Buy_Effect);
    BOUND(UILabel, lbl_Special_Skill_QuickUse_Context, lbl_Special_Skill_QuickUse_Time,
          lbl_Special_Skill_QuickUse_Time_Value, lbl_Special_Skill_QuickUse_Gain);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_Tip, m_pSpecial_Skill_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override;
    void OnShow() override;
    void UpdateView_Main() override;
    void OnCallback_FrameWork_Button_TypeD();
};
}
