// What the older weapon lab is made of.
#pragma once
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// What may be spent on a try, one for each level of the item. A tap chooses it, or takes that back.
class UI_WeaponLab_Extra : public UI_Base {
    BOUND(Transform, trn_UseMark, trn_Blind);
    BOUND(UILabel, lbl_Text, lbl_Own, lbl_Cost, lbl_Notice);
    BOUND(UIButton, btn_Extra);
    BOUND(UITexture, txr_Texture);

public:
    enum Kind { STABILIZER, PROTECTANT };
    Kind m_nKind = STABILIZER;
    bool m_bUse = false;

    void SetLevel(int32_t nTheUpgrade) {
        m_nLevel = nTheUpgrade;
        RefreshUI(true);
    }
    int32_t nSpentCnt() const { return m_bUse ? m_nLevel : 0; }
    int32_t nOwnedCnt() const;

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    int32_t m_nLevel = 0;
};

class UI_Weaponlab_ItemInfo : public UI_Base { // an item now, and a level higher
    BOUND(UILabel, lbl_ItemInfo_Value_Type);
    BOUND_LIST(UILabel, m_lstBeforez,
               "lbl_WeaponLab_Spec_ItemName_Before lbl_ItemInfo_Text_Status_Before lbl_ItemInfo_Value_Status_Before "
               "lbl_ItemInfo_Text_Type_Before lbl_ItemInfo_Value_Type_Before");
    BOUND_LIST(UILabel, m_lstAfterz,
               "lbl_WeaponLab_Spec_ItemName_After lbl_ItemInfo_Text_Status_After lbl_ItemInfo_Value_Status_After "
               "lbl_ItemInfo_Text_Type_After lbl_ItemInfo_Value_Type_After");

public:
    static constexpr int32_t kHighestLevel = 9;
    void SetItemInfo(const Ptr<_ItemInfo>& pTheItem) {
        m_p_ItemInfo_Before = pTheItem;
        RefreshUI(true);
    }
    void SetItemInfo(const ItemData& item) { SetItemInfo(item.itemInfo); }
    void SetItemInfo(int32_t nTheIdx); // an item of another row is dropped

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void DrawSide(const BoundList<UILabel>&, const Ptr<_ItemInfo>&, bool bIsColored);
    Ptr<_ItemInfo> m_p_ItemInfo_Before;
};

class UI_Weaponlab_Effect : public UI_Base {};

// An item with all its figures, and a try that asks nothing first. No screen places it.
class UI_WeaponLab_CenterFrame : public UI_Base {
    BOUND(UILabel, lbl_WeaponLab_Spec_ItemName, lbl_WeaponLab_Spec_ItemStat, lbl_WeaponLab_Spec_ItemStatValue,
          lbl_WeaponLab_Spec_ItemType, lbl_WeaponLab_Spec_ItemTypeValue, lbl_WeaponLab_Spec_LimitLevel,
          lbl_WeaponLab_Spec_LimitLevelValue, lbl_WeaponLab_ItemExplain, lbl_WeaponLab_Ghem_Text,
          lbl_WeaponLab_Ghem_Own, lbl_WeaponLab_Ghem_Cost, lbl_Execution_Text);
    BOUND_LIST(UILabel, lbl_OptionLevelz, "lbl_WeaponLab_OptionLV0..9");
    BOUND_LIST(UILabel, lbl_OptionValuez, "lbl_WeaponLab_ItemOption0..9");
    BOUND(UIButton, btn_Execution);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_WeaponLab_Extra, m_pWeaponLab_Extra_Stabilizer);
    SUB(UI_WeaponLab_Extra, m_pWeaponLab_Extra_Protectant);

public:
    int32_t m_nSelectTabIdx = 0;
    void SetSelectedMainTab(int32_t nTheMainTabIdx) {
        m_nSelectTabIdx = nTheMainTabIdx;
        Bus().PostRefresh();
    }
    void SetSelectItem(const Ptr<_ItemInfo>& pTheItem) {
        m_pSelectedItemInfo = pTheItem;
        RefreshUI(true);
    }
    void SetSelectItem(const ItemData& item) { SetSelectItem(item.itemInfo); }

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void UpdateView_Options();
    Ptr<_ItemInfo> m_pSelectedItemInfo;
};

bool IsForTheLab(const ItemInfo*);       // marks, medals and special items are not
void TakeCurrentRecord(Ptr<_ItemInfo>&); // of the same owned item; one that is gone stays
}
