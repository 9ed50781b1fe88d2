// A skill of the hero: closed, for sale, or his. A tap puts it on and posts _Msg4Client_VDL_SkillSlot_Select.
#pragma once
#include "state/item_data.h"
#include "ui/framework.h"

namespace KVR7 {

class UI_SlotItem_Skill : public UI_Base {
    BOUND(Transform, trn_SlotItem_Select, trn_SkillSlot_Block, trn_SkillSlot_Unlock_Cash, trn_SlotItem_Skill_Effect);
    BOUND(UILabel, lbl_SlotItem_Skill_Level, lbl_SlotItem_Skill_Name, lbl_SkillSlotBlock, lbl_Unlock_Price);
    BOUND(UIButton, btn_SlotIem_Skill, btn_Unlock_Cash);
    BOUND(UITexture, txr_SlotItem_Skill_Icon);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    const SkillInfo* m_SkillInfo = nullptr;
    SkillData m_SkillData() const; // the hero's; false: he has none of it
    void SetSkillInfo(const SkillInfo*);
    void OnClick_Btn_SlotIem_Skill();
    void OnClick_Btn_Unlock_Cash();

    // For screens that fill it by hand.
    void SetSkillName(const std::string& szTheName) { SetLabelText(lbl_SlotItem_Skill_Name, szTheName); }
    void SetSkillLevel(const std::string& szTheLevel) { SetLabelText(lbl_SlotItem_Skill_Level, szTheLevel); }
    void SetTexture(std::string_view szTheName) { UI_Base::SetTexture(txr_SlotItem_Skill_Icon, szTheName); }
    void SetTextureColor(const Color& color) { txr_SlotItem_Skill_Icon->color = color; }
    Color GetTextureColor() const { return txr_SlotItem_Skill_Icon->color; }

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    bool HasSkill() const; // or else says so
    void PostSelect() const;
};
}
