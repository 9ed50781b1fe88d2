// A tree of airplanes or skills: steps of five cells with lines between them, which the player drags about.
//
// A tree derives from UI_BaseTree and says what shape it has; its layout has the line `trn_TouchArea fill plain`. Its
// cell derives from UI_BaseTreeCell, has `pref_Tree_Lines fill` as its first line, and draws GetPlace().
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {
class UI_BaseTree;

class UI_Tree_Lines : public UI_Base { // from the middle of a cell to its edges
    BOUND_LIST(UISprite, m_lstLinez, "spr_Line_Left spr_Line_Right spr_Line_Bottom spr_Line_Top");

public:
    enum LineFlag : int32_t { None = 0, Left = 1, Right = 2, Bottom = 4, Top = 8 };
    static int32_t FlagsOf(const std::vector<int32_t>& nHourz); // of a clock: 3, 6, 9, 12
    void SetLines(int32_t nTheLineFlag);

private:
    void InitSetting() override;
};

struct TreePlace {
    int32_t nIdx = -1; // of "AirplaneTreeInfo" or of "SkillInfo"
    int32_t nLineFlag = UI_Tree_Lines::None;
};

class UI_BaseTreeCell : public UI_BaseItem {
public:
    SUB(UI_Tree_Lines, m_pTree_Lines);
    int32_t m_nStepIdx = 0, m_nLineIdx = 0; // row and column
    int32_t m_nTapType() const;
    TreePlace GetPlace() const; // in the tab that the tree shows

protected:
    void SetDragButton(UIButton*); // drags that begin on it call the two below, which move the tree
    virtual void OnDragStart();
    virtual void OnDragEnd();

private:
    friend class UI_BaseTree;
    Ref<UI_BaseTree> m_pTree;
};

class UI_BaseTree : public UI_Base {
    BOUND(Transform, trn_TouchArea);

public:
    static constexpr int32_t kColumns = 5;
    using Step = std::array<TreePlace, kColumns>;
    enum class Kind { AIRPLANES, SKILLS }; // which sheet it reads, and which message tells of its drags
    struct Shape {
        Kind nKind;
        const char* szCellClass;
        vec2 cell; // size
    };

    int32_t m_nTapType = -1;
    bool m_bDragging = false;
    float m_fLimitMinX = 0, m_fLimitMaxX = 0, m_fLimitMaxY = 0;
    vec2 m_vTarget{0, 0}; // how far it has been dragged

    bool SetTab(int32_t nTheTapType); // from its top; the cells show and redraw. False: the sheet has no such tab
    void Move(vec2 units);            // within the limits
    void PostDrag(bool bIsDrag) const;

protected:
    explicit UI_BaseTree(Shape shape) : m_shape(shape) {}
    Routine Initialize() override;
    void Receive(const BasePacket*) override;
    void SetLastStep(int32_t nTheStepIdx); // that can be dragged into sight
    std::vector<Ref<UI_BaseTreeCell>> m_lstListItemz;

private:
    friend class UI_BaseTreeCell;
    using Steps = std::map<int32_t, Step>;
    std::map<int32_t, Steps> ReadTabs() const;
    vec2 ViewSize() const;

    const Shape m_shape;
    Steps m_steps; // of its tab
    Ref<Transform> m_trnScroll;
};
}
