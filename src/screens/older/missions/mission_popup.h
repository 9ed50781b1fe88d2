// A stage of the campaign, before the player sets out for it.
#pragma once
#include "screens/older/common/airplane_slots.h"
#include "ui/popup.h"

namespace InfozLib {
struct AreaInfoz_Origin;
}

namespace KVR7 {
class UI_Mission_Enemies;

Text StageName(const AreaInfoz_Origin*); // for the player's side

class UI_Mission_Popup : public UI_BasePopup<UI_Mission_Popup> {
    BOUND(Transform, trn_Mission_Popup_Stage, trn_Mission_Popup_CheckBox_Mark);
    BOUND(UILabel, lbl_Mission_Popup_CheckBox, lbl_Mission_Popup_Info, lbl_Mission_Popup_ItemReward);
    BOUND(UIButton, btn_Mission_Popup_CheckBox);
    SUB(UI_Mission_Enemies, m_pMission_Enemies);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Item_AutoEquip, m_pFrameWork_Item_AutoEquip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

public:
    static void SetPopup(const AreaInfoz_Origin*);
    static void SetPopup(int32_t nTheAreaInfoIdx);    // nothing without that row
    static void Open(const AreaInfoz_Origin*);        // through the lobby's frame, which loads it first
    static void OpenIfKnown(const AreaInfoz_Origin*); // or says that the stage is not

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnCallback_FrameWork_Button_TypeD_Apply();
    const AreaInfoz_Origin* m_pAreaInfo = nullptr;
    bool m_bMultiPlay = false; // stays from one stage to the next
};

// A stage as a row, which opens the popup. No list has such rows: the map has taken its place.
class UI_Mission_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Mission_Lock);
    BOUND(UILabel, lbl_Mission_Title, lbl_Mission_Cost, lbl_Mission_RewardEXP, lbl_Mission_RewardEXPValue);
    BOUND(UILabel, lbl_Mission_RewardGhem, lbl_Mission_RewardGhemValue);
    BOUND(UIButton, btn_Frame);
    BOUND(UITexture, txr_Mission_Thumb);
    SUB(UI_Mission_Enemies, m_pMission_Enemies);

public:
    void SetAreaInfo(const AreaInfoz_Origin*);

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    bool IsLocked() const;
    const AreaInfoz_Origin* m_pAreaInfoz = nullptr;
};
}
