// The weapon lab: raises the levels of the hero's slots, one or all. What is worn in a slot has the slot's level.
#pragma once
#include "core/enums.h"
#include "ui/popup.h"

namespace _Preset {
// Only its name is needed for the declaration of SelectedSlot. Code that reads a field of the slot
// must include the full record.
struct _VDLEquipSlot;
}

namespace KVR7 {
// Declared by name alone, so a source file that calls into one of these widgets must include that
// widget's own header.
class UI_EquipDoll;
class UI_FrameWork_IconSlot;
class UI_Material_Need;
class UI_MyResources;
class UI_WeaponLab_ItemOptions;

class UI_WeaponLab_Popup : public UI_BasePopup<UI_WeaponLab_Popup> {
    BOUND(Transform, trn_Upgrade_Effect);
    BOUND(UILabel, lbl_Weaponlab_Item_UpgradeStep, lbl_Upgrade_Effect, lbl_Upgrade_Effect_Value,
          lbl_Upgrade_Effect_Progress, lbl_Upgrade_Effect_Critical, lbl_Upgrade_Effect_Critical_Value,
          lbl_Upgrade_Effect_Immune, lbl_Upgrade_Effect_Immune_Value);
    BOUND(UISprite, spr_Upgrade_Effect_Progress);
    SUB(UI_EquipDoll, m_pEquipDoll);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_WeaponLab_ItemOptions, m_pWeaponLab_ItemOptions);
    SUB(UI_Material_Need, m_pMaterial_Need);
    SUB(UI_Material_Need, m_pMaterial_Need_All);
    SUB(UI_FrameWork_Button, m_pExecution);
    SUB(UI_FrameWork_Button, m_pExecution_All);
    SUB(UI_Common_Notice, m_pCommon_Notice_Upgrade);
    SUB(UI_Common_Notice, m_pCommon_Notice_Upgrade_All);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_FrameWork_Tip, m_pWeaponLab_Tip);

    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void UpdateView_Detail();
    void UpdateView_All();

    Ptr<_VDLEquipSlot> SelectedSlot() const; // null: none, or the one in which nothing fits
    void SelectItem4Default();
    void SelectNextWithoutGlass();
    void OnClick_Btn_Execution();
    void OnClick_Btn_Execution_All();
    // The sound is a plain pointer that carries no ownership, so its text must outlive the call. A
    // string literal does.
    void Answer(ERRCODE, const char* szTheSound);
    // A result code is all that arrives here. The code does not say whether one slot or all of
    // them were asked for.
    void MSG_SM_K7_Req_ItemUpgrade(ERRCODE);

    // Starts on the value for no position, so SelectedSlot has no slot to give until a selection
    // is made.
    ITEM_EQUIPPOS m_Selected_ITEM_EQUIPPOS = ITEM_EQUIPPOS::NOT_EQUIPPED;
};
}
