// What a quest has brought. It opens by itself when the reward comes.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "records/items.h"
#include "records/older/quests.h"
#include "state/older_quests.h"
#include "tables/quests.h"
#include "texts/common.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/scroll_text.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// One item of the reward: its icon, name and type. It holds the item handed to it and hides when
// that is empty.
class UI_QuestResult_Popup_ListItem : public UI_Base {
    BOUND(UILabel, lbl_QuestResult_Popup_ListItem_ContextBar_ItemName);
    BOUND(UILabel, lbl_QuestResult_Popup_ListItem_ContextBar_ItemType);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void SetListItem(const ItemData& item) {
        m_pItemData = item;
        RefreshUI(true);
    }

private:
    void UpdateView_Main() override {
        // Leaves before the icon and the texts are touched, so an empty item is not asked for its
        // name or type.
        if (!m_pItemData) return Hide();
        m_pFrameWork_IconSlot->SetItemIcon(m_pItemData, false);
        SetLabelText(lbl_QuestResult_Popup_ListItem_ContextBar_ItemName, m_pItemData.szName());
        SetLabelText(lbl_QuestResult_Popup_ListItem_ContextBar_ItemType, m_pItemData.strType());
    }
    ItemData m_pItemData;
};
WINDOW(UI_QuestResult_Popup_ListItem)

class UI_QuestResult_Popup : public UI_BasePopup<UI_QuestResult_Popup> {
    BOUND(Transform, trn_UIScrollText);
    BOUND(UILabel, lbl_QuestResult_Popup_Reward_Title_Text, lbl_QuestResult_Popup_Reward_Explan_Text);
    BOUND(UILabel, lbl_QuestResult_Popup_Reward_SkillPoint_Text, lbl_QuestResult_Popup_Reward_SkillPoint_Value);
    BOUND(UILabel, lbl_QuestResult_Popup_Reward_Gham_Text, lbl_QuestResult_Popup_Reward_Gham_Value);
    BOUND(UILabel, lbl_QuestResult_Popup_Reward_EXP_Text, lbl_QuestResult_Popup_Reward_EXP_Value);
    SUB_LIST(UI_QuestResult_Popup_ListItem, m_lstQuestResult_Popup_ListItemz, "pref_QuestResult_Popup_ListItem00..04");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

    void FrameWorkInit() override {
        SetTitle(Say::QuestReward);
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_QuestReward>(pThePacket);
        if (!p) return;
        // A refusal is told in a small message and leaves the popup and its contents as they were.
        // The quest list keeps silent on it, so the player is told once.
        if (p->nErrCode != ERRCODE::SUCCESS)
            return UI_Common_Popup::Tell(p->nErrCode == ERRCODE::FAIL_INVENTORYFULL ? Say::PackFullForQuest
                                                                                    : Say::RewardNotHandedOver);
        // Emptied first, or the items of the reward before would be listed again with the new
        // ones.
        m_lstItemDBIdxz.clear();
        // The packet may come without a list, and the list may hold null entries or things that
        // are not items; all of these are passed over. A reward of money alone thus leaves no rows
        // but still opens the popup.
        if (p->listRewardItem)
            for (auto& pThing : p->listRewardItem->ToList())
                if (pThing && pThing->isItem()) m_lstItemDBIdxz.push_back(pThing->nDBIdx);
        // Without quest info the search is for -1. If no quest is found the popup hides, since it
        // would have no title and no amounts to show.
        m_pQuestSetupInfo = Sheet<QuestSetupInfo>().Find(p->questCompleteInfo ? p->questCompleteInfo->nQuestIdx : -1);
        // Both fields are filled by now, so the drawing that follows from Show() finds the new
        // reward.
        if (m_pQuestSetupInfo)
            Show();
        else
            Hide();
    }
    void OnShow() override { CheckScrollText(trn_UIScrollText, true); }
    void UpdateView_Main() override {
        // The ids are turned into items at drawing time, from what the player holds at that
        // moment. The rows are filled before the quest is checked, so they follow the id list even
        // when there is no quest.
        m_lstQuestResult_Popup_ListItemz.Fill(
            m_lstItemDBIdxz, [](auto& row, int64_t nDBIdx) { row.SetListItem(K7DAziMgr::GetMyItemData(nDBIdx)); });
        if (!m_pQuestSetupInfo) return;
        auto& quest = *m_pQuestSetupInfo;
        const BaseQuestData texts(quest.nIdx);
        SetLabelText(lbl_QuestResult_Popup_Reward_Title_Text, texts.szName());
        SetLabelText(lbl_QuestResult_Popup_Reward_Explan_Text, texts.szFinishMsg());
        CheckScrollText(trn_UIScrollText, false);
        SetTexts({{lbl_QuestResult_Popup_Reward_Gham_Text, Say::GlimmerWon},
                  {lbl_QuestResult_Popup_Reward_SkillPoint_Text, Say::QuestSkillPoints},
                  {lbl_QuestResult_Popup_Reward_EXP_Text, Say::ExperienceWon}});
        // The amounts the table promises for the quest; the packet's own list is not added up
        // here.
        SetLabelText(lbl_QuestResult_Popup_Reward_Gham_Value, Amount(quest.nRewardGhem));
        SetLabelText(lbl_QuestResult_Popup_Reward_SkillPoint_Value, Amount(quest.nRewardSkillPoint));
        SetLabelText(lbl_QuestResult_Popup_Reward_EXP_Value, Amount(quest.nRewardExp));
    }
    std::vector<int64_t> m_lstItemDBIdxz; // of the reward's items, without its money
    // A borrowed table row, null until a reward has come or when its quest was not found.
    const QuestSetupInfo* m_pQuestSetupInfo = nullptr;
};
WINDOW(UI_QuestResult_Popup)
}
