// The board of events: their thumbnails, and the chosen one in the pane of its kind. It greets the player in each battle,
// and his hero waits until it has been closed once.
#pragma once
#include "state/event_list.h"
#include "ui/popup.h"

namespace KVR7 {
class UI_Event_Context_Picture;
class UI_Event_Context_TypeB;
class UI_Event_Context_TypeC;
class UI_Event_Thumb_ListItem;

class UI_Event : public UI_BasePopup<UI_Event> {
    BOUND(Transform, trn_Event_Show_CheckBox, trn_Event_Button_Next, trn_Event_Button_End);
    BOUND(UILabel, lbl_Event_Show_CheckBox, lbl_NoEvents);
    BOUND(UIButton, btn_Event_Show_CheckBox);
    SUB_LIST(UI_Event_Thumb_ListItem, m_lstEvent_Thumb_ListItemz, "pref_Event_Thumb_ListItem00..06");
    SUB(UI_Event_Context_Picture, m_pEvent_Context_Picture);
    SUB(UI_Event_Context_TypeB, m_pEvent_Context_TypeB);
    SUB(UI_Event_Context_TypeC, m_pEvent_Context_TypeC);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Next);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_End);

public:
    static void SetPopup(int32_t nEVENT_MANUAL_KEY = -1); // at the event with this key, or else at the first
    static void ClosePopup();

private:
    std::span<const EventBaseData> Events() const; // as many as there are thumbnails
    void Select(int32_t nTheSlotIdx);
    void OnShopBuy(ERRCODE);

    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void OnHide() override;
    void UpdateView_Main() override;

    int32_t m_nSelectedSlotIdx = 0;
    int32_t m_nEVENT_MANUAL_KEY = -1; // until the player chooses: its event may only come with the web's list
    EventBaseData m_pEventBaseData;   // the one that is shown
};
}
