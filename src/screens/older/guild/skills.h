// The wing's skills: a tree to choose from, and the chosen one, which can be raised and carried.
#pragma once
#include "screens/older/command/skill_lab.h"
#include "texts/guild.h"

namespace _Preset {
struct _FleetInfo;
}

namespace KVR7 {

class WingSkills { // as the last answer told them
public:
    WingSkills();
    ~WingSkills();
    bool Hear(const BasePacket*);                     // true: they may have changed
    const _SkillItemInfo* Of(const SkillInfo*) const; // null: the wing does not have it

private:
    Ptr<_FleetInfo> m_pFleetInfo;
};

class UI_Wing_Base_Skill_SkillTree_StepList_ListItem : public UI_BaseSkillCell {
public:
    // Outside of a tree. A tap on it then goes to its list's callback.
    void SetSkillInfo(int32_t nTheSkillInfozIdx, const std::vector<int32_t>& nTheLinez);

private:
    TreePlace Place4Skill() const override { return m_ownPlace.value_or(GetPlace()); }
    const _SkillItemInfo* Learned() const override { return m_wing.Of(m_pSkillInfo()); }
    void OnClick_Btn_SkillTree_ListItem() override;
    void DoMsg(const BasePacket*) override;
    std::optional<TreePlace> m_ownPlace;
    WingSkills m_wing;
};

class UI_Wing_Base_Skill_SkillTree : public UI_BaseTree {
public:
    static constexpr float ITEM_HEIGHT = 160;
    UI_Wing_Base_Skill_SkillTree();

private:
    void OnShow() override { InitWingSkill(); }
    void InitWingSkill();
};

class UI_Wing_Base_Skill_SelectSlot : public UI_BaseSkillSelectSlot {
    BOUND(UIButton, btn_SlotItem_Skill);

public:
    UI_Wing_Base_Skill_SelectSlot() : UI_BaseSkillSelectSlot(0.5) {}

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override { ShowSkill(*m_pSlotItem_Skill, m_pSkillInfo, m_wing.Of(m_pSkillInfo)); }
    WingSkills m_wing;
};

class UI_BaseWingSkillPage : public UI_BaseSub {
protected:
    BOUND(UILabel, lbl_Header, lbl_Explanation);
    SUB(UI_Wing_Base_Skill_SkillTree, m_pWing_Base_Skill_SkillTree);
    SUB(UI_Wing_Base_Skill_SelectSlot, m_pWing_Base_Skill_SelectSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Upgrade);
    const SkillInfo* m_pSkillInfo = nullptr; // the chosen one

    void SetUpgradeButton(int32_t nTheLabelIdx);
    void Select(int32_t nTheSkillIdx);
    void DoMsg(const BasePacket*) override;
    void FrameWorkSetting() override;
};

class UI_Wing_Base_Skill : public UI_BaseWingSkillPage { // of the older hub
    void FrameWorkInit() override { SetUpgradeButton(Say::RaiseGuildCraft); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    WingSkills m_wing;
};

class UI_Wing_Skill_M : public UI_BaseWingSkillPage { // of the newer one, with the skill that the player carries
    BOUND(Transform, trn_Wing_Skill_DragItem);
    BOUND(UILabel, lbl_Wing_Skill_Equip_Header_Title, lbl_Wing_Skill_Info_SkillLevel_Text);
    SUB(UI_SlotItem_Skill, m_pSlotItem_Skill); // follows the finger
    SUB(UI_AirplaneStorage_SkillLab_EquipSlot, m_pAirplaneStorage_SkillLab_EquipSlot00);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Equip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_UnEquip);

    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    Routine FollowPointer();
    SkillData m_pSkillData;           // that was chosen in the equip slot
    bool m_bEquipSlotTouched = false; // last of all
};
}
