// How the board presents an event: by its picture, as days to sign for, or as things to swap.
#pragma once
#include "state/event_list.h"
#include "ui/framework.h"

namespace KVR7 {
class UI_Event_Attendance_ListItem;
class UI_Event_Exchange_ListItem;

// A thumbnail or a pane: the board gives it its event.
class UI_BaseEventPart : public UI_Base {
public:
    EventBaseData m_pEventBaseData;

protected:
    // One of the game's own, in the player's language if there is one; or else the web's, hidden until it has come.
    void SetImage(UITexture*, const std::string& szName, const std::string& szDefaultName, const std::string& szUrl);
    void SetMainImage(UITexture*);

private:
    Routine Download(std::string szUrl);
    std::map<std::string, TexturePtr> m_dicDownloadz; // by address; null while it is on its way, or if it never came
};

// Boosts, offers, the first purchase, notices and sales.
class UI_Event_Context_Picture : public UI_BaseEventPart {
    BOUND(Transform, trn_Button);
    BOUND(UILabel, lbl_Title, lbl_Text, lbl_Cash_Price);
    BOUND(UITexture, txr_Event_Context);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    std::string Description() const;
    bool HasOfferedPlane() const;
    void Buy();
    void UpdateView_Main() override;
};

class UI_Event_Context_TypeC : public UI_BaseEventPart { // attendance
    BOUND(UILabel, lbl_Event_Context_TypeC_Title);
    BOUND(UITexture, txr_Event_Context_TypeC_BG);
    SUB_LIST(UI_Event_Attendance_ListItem, m_lstEvent_Attendance_ListItemz, "pref_Event_Attendance_ListItem00..13");

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};

class UI_Event_Context_TypeB : public UI_BaseEventPart { // exchange
    BOUND(UILabel, lbl_Event_Exchange_Title, lbl_Event_Exchange_Mycount);
    BOUND(UITexture, txr_Event_Context_TypeB, txr_Event_Exchange_Icon_My);
    SUB_LIST(UI_Event_Exchange_ListItem, m_lstEvent_Exchange_ListItemz, "pref_Event_Exchange_ListItem00..03");

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
