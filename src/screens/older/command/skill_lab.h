// The lobby's skill lab: a tree of skills, the places where they are worn, and the one that is looked at. They know
// of each other through messages alone. The wing's skill screens are made of the same pieces.
#pragma once
#include "screens/older/common/tree.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/skill_slot.h"

namespace KVR7 {

// Makes the slot a mere picture of a skill, or of none. One that is not learned is grey.
void ShowSkill(UI_SlotItem_Skill&, const SkillInfo*, const _SkillItemInfo* pTheLevel = nullptr,
               bool bTheLearned = true);

// A tap on it chooses its skill. A drag carries the skill off if the player has it, and else moves the tree.
class UI_BaseSkillCell : public UI_BaseTreeCell {
    BOUND(Transform, trn_SkillTree_ListItem_Select, trn_Block);
    BOUND(UIButton, btn_SkillTree_ListItem);
    SUB(UI_SlotItem_Skill, m_pSlotItem_Skill);

protected:
    int32_t m_nSelectedSkillIdx = 0;
    virtual TreePlace Place4Skill() const { return GetPlace(); }
    virtual const _SkillItemInfo* Learned() const = 0; // null: it is not
    virtual void OnClick_Btn_SkillTree_ListItem() = 0;
    const SkillInfo* m_pSkillInfo() const; // null: the cell has lines at most
    SkillData m_pSkillData() const;        // the player's

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;

private:
    void InitSetting() override;
    void OnShow() override {
        m_bCarriedOff = false;
        RefreshUI();
    }
    void OnDragStart() override;
    void OnDragEnd() override;
    bool m_bCarriedOff = false;
};

// The skill that is looked at, and the sign over it that tells how an upgrade went.
class UI_BaseSkillSelectSlot : public UI_Base {
    BOUND(Transform, trn_Upgrade_Effect);
    BOUND(UITexture, txr_Upgrade_Success_Texture, txr_Upgrade_Failed_Texture);

public:
    int32_t m_nSelectedSkillIdx = 0;
    bool m_bShowEffect = false;
    void ShowUpgradeEffect(bool bTheResult); // one at a time

protected:
    explicit UI_BaseSkillSelectSlot(double fSuspense) : m_fSuspense(fSuspense) {}
    SUB(UI_SlotItem_Skill, m_pSlotItem_Skill);
    const SkillInfo* m_pSkillInfo = nullptr;
    void Select(int32_t nTheSkillIdx);

private:
    Routine PlayEffect(bool bTheResult);
    const double m_fSuspense; // seconds before the sign comes
};

class UI_AirplaneStorage_SkillLab_EquipSlot : public UI_Base {
    BOUND(Transform, trn_EquipSlot_Select);
    BOUND(UIButton, btn_EquipSlot);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void SetEquipPos(ITEM_EQUIPPOS);
    void SetSkillIcon(); // of the skill that is worn there
    const SkillData& pSkillData() const { return m_pSkillData; }
    int64_t nSkillDataDBIdx() const { return m_pSkillData.nDBIdx(); }

private:
    Routine Initialize() override;
    void InitSetting() override;
    void OnShow() override { UpdateView_Main(); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnClick_Btn_EquipSlot();
    void OnDragStart();
    void OnDragEnd();
    Routine WaitForDrop(SkillData);
    Routine WaitUnEquipedSkill();
    bool IsUnderPointer() const;
    static void PostEquip(ITEM_EQUIPPOS, const SkillData&);

    ITEM_EQUIPPOS m_nEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    SkillData m_pSkillData, m_pSelectedSkillData;
    int32_t m_nSelectedSkillIdx = 0;
    bool m_bCarriedOff = false;
};

class UI_AirplaneStorage_SkillLab : public UI_BasePopup<UI_AirplaneStorage_SkillLab> {
    BOUND_LIST(UILabel, m_lstLevelz, "lbl_Skill_Level01..04");
    BOUND_LIST(UILabel, m_lstLightz, "lbl_SkillLab_Bottom_Light01..04");
    SUB_LIST(UI_SlotItem_Skill, m_lstSlotItem_Skillz, "pref_SlotItem_Skill01..04");

    void UpdateView_Main() override;
};
}
