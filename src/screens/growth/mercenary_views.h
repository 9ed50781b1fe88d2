// What tells of one mercenary: a row of the list, or a view of the chosen one.
#pragma once
#include "growing.h"

namespace KVR7 {

class UI_BaseMercenary : public UI_Base {
protected:
    int32_t m_nInfoIdx = -1;
    MercenaryData m_SelectedMercenaryData() const; // as the table has it; false: none
    MercenaryData m_HaveMercenaryData() const;     // the player's; false: he has not even a piece of it
    bool IsOwned() const;
    bool IsLocked() const; // not owned, and too few pieces to make it so
    bool Promote();        // pieces make a star; the first star makes it the player's
};

// Follows the choice, and the player's state.
class UI_BaseMercenaryView : public UI_BaseMercenary {
protected:
    void DoMsg(const BasePacket*) override;
};

class UI_Mecenary_Info : public UI_BaseMercenaryView {
    BOUND(Transform, trn_Mercenary_LevelUp_Effect, trn_Mercenary_Statue_Hide);
    BOUND(UILabel, lbl_Mercenary_Name, lbl_Mercenary_Level, lbl_Mercenary_Level_Percent, lbl_Mercenary_HP,
          lbl_Mercenary_ATK, lbl_Mercenary_DEF, lbl_Mercenary_HP_Value, lbl_Mercenary_ATK_Value,
          lbl_Mercenary_DEF_Value);
    SUB(UI_Material_Need, m_pMaterial_Need);
    SUB(UI_FrameWork_Button, m_pMecenary_LevelUP);
    SUB(UI_Common_Notice, m_pCommon_Notice_Levelup);

    void FrameWorkInit() override;
    void UpdateView_Main() override;
    void OnClick_Btn_Mecenary_LevelUP();
};

class UI_Mercenary_Skill_ListItem : public UI_BaseMercenaryView {
    BOUND(Transform, trn_SkillSlot_Usable, trn_SkillSlot_Block, trn_SkillSlot_Unlock, trn_Mercenary_Skill_Effect);
    BOUND(UILabel, lbl_SlotItem_Skill_Name, lbl_SlotItem_Skill_Level, lbl_SkillSlotBlock, lbl_SkillSlotUnlock);
    BOUND(UITexture, txr_SlotItem_Skill_Icon);
    SUB(UI_FrameWork_Button, m_pMercenary_Skill);
    SUB(UI_FrameWork_Button, m_pMercenary_Skill_Slot_Buy);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    int32_t m_SlotIdx = 0;

private:
    void FrameWorkInit() override;
    void UpdateView_Main() override;
    void OnClick_Btn_Mercenary_Skill();
    void OnClick_Btn_Mercenary_Skill_Slot_Buy();
    void Celebrate();
};

class UI_Mercenary_Skill : public UI_BaseMercenaryView {
    SUB_LIST(UI_Mercenary_Skill_ListItem, m_UI_Mercenary_Skill_ListItemz, "pref_Mercenary_Skill_ListItem00..03");

public:
    void DoSillInit(); // all back to level 1, for what they have cost. No button leads here

private:
    void FrameWorkInit() override;
    void UpdateView_Main() override;
};

// No window has it: pieces, which stars cost, are not to be found in the game.
class UI_Mercenary_Promotion : public UI_BaseMercenaryView {
    BOUND(Transform, trn_Mercenary_Unlock, trn_Mercenary_Promotion, trn_Mercenary_Promotion_Effect);
    BOUND_LIST(Transform, m_lstMercenary_Grade_Starz, "trn_Mercenary_Grade_Star01..06");
    BOUND(UILabel, lbl_Mercenary_Next_Grade, lbl_Mercenary_Next_BattlePower, lbl_Mercenary_Next_BattlePower_Value,
          lbl_Mercenary_Piece_Value, lbl_Mercenary_Unlock);
    BOUND(UITexture, txr_Mercenary_Piece);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override;
    void UpdateView_Main() override;
};
}
