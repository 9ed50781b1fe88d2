// Popups about one item.
#pragma once
#include "core/older_enums.h"
#include "icon_slot.h"
#include "ui/popup.h"

namespace KVR7 {
class UI_Item_Compare_Side;

// While a finger rests on an item: it, beside what the hero wears of its kind. It takes no place on the stack.
class UI_Common_Item_Compare_Popup : public UI_BaseSingleObject<UI_Common_Item_Compare_Popup> {
    SUB(UI_FrameWork_PopupTitle, m_pFrameWork_PopupTitle_TypeC);
    SUB(UI_Item_Compare_Side, m_pItem_Compare_Side_My);
    SUB(UI_Item_Compare_Side, m_pItem_Compare_Side_Other);

public:
    static void SetCompareItem(const ItemData& TheOther); // an empty one closes it

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    ItemData m_ItemData_My, m_ItemData_Other;
};

class UI_Common_ItemInfo_Popup : public UI_BasePopup<UI_Common_ItemInfo_Popup> { // a draft: each label says its name
    BOUND_LIST(UILabel, m_lstLabelz,
               "lbl_Common_ItemOption0..9 lbl_Common_ItemExplain lbl_Upgrade lbl_Name lbl_WeaponLab_Spec_ItemName "
               "lbl_ItemInfo_Text_Status lbl_ItemInfo_Value_Status lbl_ItemInfo_Text_Type lbl_ItemInfo_Value_Type "
               "lbl_ItemInfo_Text_LimitLevel lbl_ItemInfo_Value_LimitLevel");

public:
    static void SetPopup();

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};

// Takes back what was learned in a tree of skills or airplanes, for cash or for an item.
class UI_Common_Reset_Item_Popup : public UI_BasePopup<UI_Common_Reset_Item_Popup> {
    BOUND(Transform, trn_Common_Reset_Item, trn_Common_Reset_Cash, trn_Reset_Effect);
    BOUND(UILabel, lbl_Common_Reset_Item_Cost, lbl_Common_Reset_Item_Context);
    BOUND(UIButton, btn_Common_Reset_Item_Cost, btn_Common_Reset_Item_Item);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Cancel);

public:
    static void SetPopup(bool bIsSkillTree, bool bIsResetAll, SKILL_TAB_TYPE, PLANE_TREE_TAB);

private:
    struct Offer {
        int32_t nTextIdx, nShopListIdx, nItemInfoIdx;
        int32_t nPrice() const;
    };
    const Offer& GetOffer() const;
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void Confirm();
    bool m_bIsCash = true, m_bIsSkillTree = false, m_bIsResetAll = false;
    SKILL_TAB_TYPE nTheSKILL_TAB_TYPE = SKILL_TAB_TYPE::DUMMY;
    PLANE_TREE_TAB nThePLANE_TREE_TAB = PLANE_TREE_TAB::DUMMY;
};
}
