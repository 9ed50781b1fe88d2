// A draft of a week's gifts: it shows sample contents, and only its close button does anything.
#include "screens/older/common/main_screen.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/framework.h"

namespace KVR7 {

// One day of the week. What it shows follows from the day number alone, not from any record.
class UI_7Day_Event_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_7Day_Event_Accept);
    BOUND(UILabel, lbl_ListItem_Day, lbl_ListItem_ItemName, lbl_7Day_Event_Accept);
    BOUND(UIButton, btn_7Day_Event);
    BOUND(UITexture, txr_ListItem_Item, txr_ListItem_Item_BG);

public:
    static constexpr int32_t kLastDay = 7;
    // Days 1 to 6 build their names from the number: day 3 shows "Text Item 3", "item_img_gun03"
    // and "item_bg_3". The last day has fixed names of its own, among them "item_bg_5s". Only day
    // 1 is marked as taken.
    void SetDayString(int32_t nDay) {
        const bool bIsLast = nDay == kLastDay;
        SetLabelText(lbl_ListItem_Day, Format("Day {0}", nDay));
        SetLabelText(lbl_ListItem_ItemName, bIsLast ? "Text item 7" : Format("Text Item {0}", nDay));
        SetTexture(txr_ListItem_Item, bIsLast ? "item_icon_torpedo02" : Format("item_img_gun0{0}", nDay));
        SetTexture(txr_ListItem_Item_BG, bIsLast ? "item_bg_5s" : Format("item_bg_{0}", nDay));
        SetActive(trn_7Day_Event_Accept, nDay == 1);
    }

private:
    void InitSetting() override {
        SetButtonEvent(btn_7Day_Event, [] {}); // it clicks, and that is all
    }
    void UpdateView_Main() override { SetTexts({{lbl_7Day_Event_Accept, Say::GiftTaken}}); }
};
WINDOW(UI_7Day_Event_ListItem)

class UI_7Day_Event_Detail : public UI_Base {
    // The order of the names matters, because the place in the list becomes the day: the six
    // common rows come first and the special one last, where it gets day 7.
    SUB_LIST(UI_7Day_Event_ListItem, m_lst7Day_Event_ListItem,
             "pref_7Day_Event_ListItem00..05 pref_7Day_Event_ListItem_7Day");

    void FrameWorkInit() override {
        // The index counts from 0 and the day from 1, so the increment has to stand between the
        // two calls. The first row gets index 0 and day 1, the seventh index 6 and day 7.
        for (int32_t i = 0; auto& pRow : m_lst7Day_Event_ListItem) {
            pRow->SetListItemIdx(i);
            pRow->SetDayString(++i);
        }
    }
};
WINDOW(UI_7Day_Event_Detail)

class UI_7Day_Event : public UI_BaseMain {
    SUB(UI_7Day_Event_Detail, m_p7Day_Event_Detail);
    SUB(UI_FrameWork_Title, m_pFrameWork_Title);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    Routine Initialize() override {
        // The base has to finish first, since Show() would otherwise run on a window that is not
        // set up yet.
        co_await UI_BaseMain::Initialize();
        Show();
    }
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC->Set(Say::AllRight, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The message is shared by lobby windows, so the name is compared and requests for others
        // are ignored.
        if (auto* p = As<_Msg4Client_Lobby_Open_UI>(pThePacket); p && p->szUIName == "UI_7Day_Event") Show();
    }
    void FrameWorkSetting() override { m_pFrameWork_Title->SetTitleText(Say::SevenDaysEvent); }
};
WINDOW(UI_7Day_Event)
}
