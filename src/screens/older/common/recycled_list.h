// A long list of few rows: those that scroll out at one end come back in at the other, with other entries.
// In a layout it is a `list` whose cells are the rows' places. UI_BaseMain::MakeScrollView makes one.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

struct UI_ScrollViewSetupInfo {
    std::vector<UI_BaseItem*> m_ListItemz; // the rows: {rows.begin(), rows.end()} of a SUB_LIST
    int32_t m_nInfoCount = 0;              // entries
    Dele_VoidCallback m_onSetupFinished;
    int32_t m_nMaxItemPerLine = 1;
    int32_t m_nSelectedMainTabIdx = 0;
    UIScrollView::Movement m_eDirScroll = UIScrollView::Movement::Vertical;
};

class UI_ScrollViewInfo : public Component { // on the object that cuts the list off
public:
    using Fill = std::function<void(UI_BaseItem&, int32_t nInfoOrderIdx)>;
    static UI_ScrollViewInfo* Make(const UI_ScrollViewSetupInfo&); // null, with a warning: no rows, or cells of no size
    void Build(UI_ScrollViewSetupInfo, Fill);                      // cells and lines stay as they were made

    vec3 GetItemLocalPos(int32_t nTheInfoOrderIdx) const;
    void MovePanelToItem(int32_t nTheInfoOrderIdx); // brings it to the top
    int32_t GetFirstActivatedBtnIndex() const;      // the lowest list index of a row in use; -1: none is

    int32_t nInfoCount = 0, nLinePerPage = 0;
    int32_t aProperWingLine = 1; // lines that are kept before the one in the middle
    int32_t nCurFirstIdx = 0;    // the entry of the first row; may lie before the list
    bool bReArranging = false;
    std::map<int32_t, Ref<UI_BaseItem>> dicItemz; // by their entries

    void Update() override;

private:
    void Place(UI_BaseItem&, int32_t nTheInfoOrderIdx);
    void ScrollTo(vec2 offset);
    void Fit(); // to the room around it, which changes with the screen
    vec2 RoomSize() const;
    void Run(Routine); // in place of what was under way
    Routine Settle(Dele_VoidCallback onFinished);
    Routine ReArrange(int32_t nNewFirstIdx);

    Fill m_fill;
    Ref<UIPanel> m_Panel;
    Ref<UIWidget> m_pClip, m_pGrid, m_pRoom;
    vec2 m_room{0, 0};
    int32_t m_nRows = 0;
    Ref<UIWidget> m_pGround; // as large as the whole list, so that it scrolls to rows that have yet to come
    vec3 m_home = kZero;     // where the panel stands before it is scrolled
    vec2 m_cell{0, 0};
    bool m_bVertical = true;
    int32_t nMaxItemPerLine = 1;
    double m_fNextCheck = 0;
};
}
