// The player's tacticians: one of them is appointed, and gets better with each promotion.
#pragma once
#include "screens/older/common/flash.h"
#include "ui/framework.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_Tactician_Effects : public UI_Base { // what he makes better, as six gauges
    BOUND_LIST(UILabel, m_lstCaptionz, "lbl_Effect0..5");
    SUB_LIST(UI_FrameWork_Gauge, m_lstGaugez, "pref_FrameWork_Gauge0..5");

public:
    void SetEffects(const TacticianUpgrade* pTheNow, const TacticianUpgrade* pTheNext = nullptr); // null: nothing
};

class UI_Command_EmployList_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_SelectList);
    BOUND(UILabel, lbl_TacticianInfor_Level, lbl_TacticianInfor_Name);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_Tactician_Effects, m_pTactician_Effects);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Mandate);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_UnMandate);

public:
    std::function<void(int64_t nDBIdx)> m_onMandate; // before the request goes out
    void SetTacticianData(const TacticianData&, bool bTheSelected);

private:
    void FrameWorkInit() override;
    void UpdateView_Main() override;
    TacticianData m_pTacticianData;
};

// All of them, beside one at his level and the next. The headquarters show the appointed one, and mark all of his
// kind. The storage shows and marks the one that was chosen last, before any answer.
class UI_Command_Tactician : public UI_Base {
    BOUND(UILabel, lbl_Tactician_Portrait_Title, lbl_Tactician_Portrait_Name, lbl_Tactician_Ability,
          lbl_Tactician_Now_Now, lbl_Tactician_Next_Next, lbl_Tactician_Now_LV, lbl_Tactician_Next_LV, lbl_Empty);
    BOUND(UITexture, txr_Tactician_Portrait_Texture);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB_LIST(UI_Command_EmployList_ListItem, m_lstListItemz, "pref_Command_EmployList_ListItem0..3");
    SUB(UI_Tactician_Effects, m_pTactician_Effects_Now);
    SUB(UI_Tactician_Effects, m_pTactician_Effects_Next);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Promote);
    SUB(UI_Flash, m_pCommand_Upgrade_Effect);

public:
    void ServeStorage();

private:
    static int64_t EquippedDBIdx(); // -1: nobody is appointed
    static void PostSelect(int64_t nTheDBIdx);
    TacticianData Current() const;
    std::string PortraitOf(const TacticianData&) const;
    void FrameWorkInit() override;
    void OnShow() override { m_pFrameWork_PageButton->SetNowPage(0, false); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    bool m_bInStorage = false;
    int64_t m_nSelectedIdx = -1; // in the storage
};
}
