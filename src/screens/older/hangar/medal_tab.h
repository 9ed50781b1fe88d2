// The storage's third tab: all medals, and the one that is worn beside the one that is chosen.
#pragma once
#include "ui/framework.h"

namespace InfozLib {
// Declared only, as this header needs no more than pointers and references. Code that passes a
// medal on as an ItemInfo, as the tab does for its panels, needs the full types from
// tables/items.h.
struct After_ItemInfoz_Medal;
struct ItemInfo;
}

namespace KVR7 {

class UI_AirplaneStorage_Medal_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Medal_Name);
    BOUND(UIButton, btn_Medal);
    BOUND(UITexture, txr_Medal_Icon);

public:
    // Keeps the pointer, not a copy, so the row must outlive the cell. The redraw it asks for
    // hides the cell if the row is null.
    void SetMedalInfoz(const After_ItemInfoz_Medal* pRow) {
        m_pAfter_ItemInfoz_Medal = pRow;
        RefreshUI(true);
    }

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    const After_ItemInfoz_Medal* m_pAfter_ItemInfoz_Medal = nullptr;
};

class UI_Medal_Panel : public UI_Base {
    BOUND(UILabel, lbl_Medal_Header_Title, lbl_Medal_Name, lbl_Medal_Info, lbl_Medal_Effect);
    BOUND(UITexture, txr_Medal_Icon);

public:
    static std::string EffectLines(const ItemInfo&);
    void Set(int32_t nTheTitleIdx, const ItemInfo*, const Color& tint); // null: the title alone
};

class UI_AirplaneStorage_Medal : public UI_Base {
    BOUND(UILabel, lbl_Medal_List_Header);
    SUB(UI_Medal_Panel, m_pMedal_Panel_Equip);
    SUB(UI_Medal_Panel, m_pMedal_Panel_Select);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeB_Use);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeB_Unuse);

public: // the storage screen makes the list of these
    SUB_LIST(UI_AirplaneStorage_Medal_ListItem, lstListItemz, "pref_AirplaneStorage_Medal_ListItem00..29");

private:
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    // Null until a medal is chosen; the Use button sends nothing till then. It is kept apart from
    // the worn medal, which is read from the player's data at each redraw.
    const After_ItemInfoz_Medal* m_pAfter_ItemInfoz_Medal = nullptr;
};
}
