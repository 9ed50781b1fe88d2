// The quests of one giver, and the chosen one with what can be done about it.
#pragma once
#include "ui/widgets/icon_slot.h"

namespace InfozLib {
// Declared but not defined, which is enough for the pointers and references below. Whatever reads
// a field of it has to stand in the .cpp file, as GetQuestSetupInfozIdx() does.
struct QuestSetupInfo;
}

namespace KVR7 {

// The order carries meaning: DrawQuest() uses the value as an index into its button texts.
enum class QuestStep { NOT_ACCEPTED, IN_PROGRESS, CLEARED, COMPLETED }; // completed: its reward is taken

// One row of the list. It finds the step of its quest anew at each redraw and learns of the
// selection by message, so it needs no link back to the list.
class UI_Quest_ListView_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_SelectListItem, trn_TextureBG_Enabled, trn_TextureBG_Disabled, trn_TextureBG_Clear);
    BOUND(Transform, trn_Quest_Recommand, trn_Quest_Difficulty, trn_Quest_Easy);
    BOUND(UILabel, lbl_Diffuculty, lbl_Title, lbl_Level, lbl_Area);
    BOUND(UILabel, lbl_Quest_Recommand, lbl_Quest_Difficulty, lbl_Quest_Easy);
    BOUND(UIButton, btn_Frame);
    BOUND(UITexture, txr_TextureBG, txr_TextureBG_Enabled, txr_TextureBG_Clear);

public:
    void SetQuestSetupInfoz(const QuestSetupInfo* pQuest) {
        // The record is borrowed and not freed here, so it must outlive its use by the row. Null
        // is allowed and makes the row hide at its next redraw.
        m_pQuestSetupInfo = pQuest;
        RefreshUI(true);
    }
    void SetQuestSetupInfoz(int32_t nTheQuestIdx);
    const QuestSetupInfo* GetQuestSetupInfo() const { return m_pQuestSetupInfo; }
    int32_t GetQuestSetupInfozIdx() const; // -1: it has none
    // True just while the quest is under way; a cleared or completed one gives false.
    bool GetIsAccepted() const;
    void OnClick_Btn_Frame();

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const QuestSetupInfo* m_pQuestSetupInfo = nullptr;
    int32_t m_nSelectedInfoIdx = -1; // the chosen quest, whichever row shows it
};

// The screen around the rows: the quests taken on against the most allowed, and the details,
// prizes and button of the chosen quest.
class UI_Quest_ListView : public UI_Base {
    BOUND(Transform, trn_UIScrollText, trn_Quest_Detail);
    BOUND(UILabel, lbl_Quest_Title, lbl_Quest_LimitLevel, lbl_Quest_Goal, lbl_Quest_Goal_Contents, lbl_Quest_Desc);
    BOUND(UILabel, lbl_Reward_Title, lbl_Reward_Ghem, lbl_Reward_Ghem_Value, lbl_Reward_SkillPoint);
    BOUND(UILabel, lbl_Reward_SkillPoint_Value, lbl_Reward_Exp, lbl_Reward_Exp_Value, lbl_Accept_Text);
    BOUND(UILabel, lbl_Quest_Area_Title, lbl_Quest_Proceedng, lbl_Proceeding_Value, lbl_Quest_Count, lbl_Count_Value);
    BOUND(UILabel, lbl_Quest_None);
    BOUND(UIButton, btn_Quest_Accept);
    BOUND(UISprite, spr_Proceeding_Gauge, spr_Proceeding_Gauge_Count);
    // The number of slots sets how many prizes of a quest are shown; DrawQuest() fits its list to
    // it.
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot00..02");

public:
    SUB_LIST(UI_Quest_ListView_ListItem, m_pListItemz, "pref_Quest_ListView_ListItem00..09");
    // Borrowed records, replaced as a whole by SetSelectedMainTab(). When it is empty the screen
    // says that there is nothing to do here.
    std::vector<const QuestSetupInfo*> questInfoz;
    void SetSelectedMainTab(int32_t nTheRecvPos); // lists that giver's quests, with none chosen

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void UpdateView_Main() override;
    void DrawQuest(const QuestSetupInfo&);
    void OnClick_Btn_Quest_Accept();
    // Null while none is chosen, which hides the detail part and makes the button's handler do
    // nothing. It is set from the selection message.
    const QuestSetupInfo* m_pSelectedQuestSetupInfoz = nullptr;
};
}
