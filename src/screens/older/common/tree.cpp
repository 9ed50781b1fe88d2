/*
 * Builds a draggable grid of cells from a sheet and fills it anew for whichever tab is picked.
 * Initialize reads the tabs to learn how many steps the longest has and makes cells for that many.
 * SetTab then keeps one tab's steps in m_steps, from which the cells draw through GetPlace, and
 * works out the limits for Move. Drags travel as messages: a grip posts that one has begun or
 * ended, Receive turns this into m_bDragging, and the grips move the tree only while that is set.
 */
#include "tree.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "tables/airplanes.h"
#include "tables/skills.h"
#include "ui/resource_mgr.h"

namespace KVR7 {
WINDOW(UI_Tree_Lines)

// -- Lines

int32_t UI_Tree_Lines::FlagsOf(const std::vector<int32_t>& nHourz) {
    int32_t nFlags = None;
    // Hours become bits that add up: {3, 6} gives Right | Bottom, 2 + 4 = 6. Other numbers add
    // nothing, and an hour given twice counts once.
    for (int32_t n : nHourz) nFlags |= n == 3 ? Right : n == 6 ? Bottom : n == 9 ? Left : n == 12 ? Top : None;
    return nFlags;
}
void UI_Tree_Lines::InitSetting() {
    constexpr int kHalf = 4;
    // In the order of m_lstLinez and of the bits in LineFlag: left, right, bottom, top. SetLines
    // tests bit i for line i, so the three must stay in step.
    const vec2 ends[] = {{0, 0.5f}, {1, 0.5f}, {0.5f, 0}, {0.5f, 1}};
    for (size_t i = 0; i < m_lstLinez.size(); ++i) {
        UISprite& line = *m_lstLinez[i];
        Transform* pCell = line.GetTransform().Parent();
        // A line spans from the middle to one edge: for the left one, low is (0, 0.5) and high
        // (0.5, 0.5). The offsets of 4 either way make it 8 thick and let lines meet in the middle
        // without a gap.
        const vec2 low = glm::min(ends[i], vec2(0.5f)), high = glm::max(ends[i], vec2(0.5f));
        line.leftAnchor = {pCell, low.x, -kHalf};
        line.rightAnchor = {pCell, high.x, kHalf};
        line.bottomAnchor = {pCell, low.y, -kHalf};
        line.topAnchor = {pCell, high.y, kHalf};
    }
    SetLines(None);
}
void UI_Tree_Lines::SetLines(int32_t nTheLineFlag) {
    for (size_t i = 0; i < m_lstLinez.size(); ++i) SetActive(m_lstLinez[i], nTheLineFlag & (1 << i));
}

// -- Dragging

class TreeGrip : public UIEventTrigger {
public:
    Ref<UI_BaseTree> pTree;
    void OnDrag(vec2 units) override {
        if (pTree && pTree->m_bDragging) pTree->Move(units);
    }
};

void UI_BaseTreeCell::SetDragButton(UIButton* pTheButton) {
    auto& grip = pTheButton->GetGameObject().Add<TreeGrip>();
    grip.pTree = m_pTree;
    grip.onDragStart.Set([this] { OnDragStart(); });
    grip.onDragEnd.Set([this] { OnDragEnd(); });
}
void UI_BaseTreeCell::OnDragStart() {
    if (m_pTree) m_pTree->PostDrag(true);
}
void UI_BaseTreeCell::OnDragEnd() {
    if (m_pTree) m_pTree->PostDrag(false);
}

void UI_BaseTree::PostDrag(bool bIsDrag) const {
    auto fill = [&](auto& msg) { msg.bIsDrag = bIsDrag; };
    if (m_shape.nKind == Kind::SKILLS)
        Post<_Msg4Client_UI_SkillTree_Drag>(fill);
    else
        Post<_Msg4Client_UI_AirplaneTree_Drag>(fill);
}
void UI_BaseTree::Receive(const BasePacket* pThePacket) {
    const bool bSkills = m_shape.nKind == Kind::SKILLS;
    // PostDrag names no tree in the message, so a tree heeds those of its own kind and leaves the
    // others.
    if (auto* p = As<_Msg4Client_UI_SkillTree_Drag>(pThePacket); p && bSkills) m_bDragging = p->bIsDrag;
    if (auto* p = As<_Msg4Client_UI_AirplaneTree_Drag>(pThePacket); p && !bSkills) m_bDragging = p->bIsDrag;
    UI_Base::Receive(pThePacket);
}
void UI_BaseTree::Move(vec2 units) {
    m_vTarget = glm::clamp(m_vTarget + units, vec2(m_fLimitMinX, 0), vec2(m_fLimitMaxX, m_fLimitMaxY));
    // The cells hang down from the scroll's origin, so half the view's height lifts the first step
    // to the top edge: in a view 600 high it rests at y = 300.
    if (m_trnScroll) m_trnScroll->SetLocalPosition({m_vTarget.x, m_vTarget.y + ViewSize().y / 2, 0});
}
vec2 UI_BaseTree::ViewSize() const {
    auto& area = *trn_TouchArea->GetGameObject().Get<UIWidget>();
    area.UpdateAnchors();
    return {*area.width, *area.height};
}

// -- What stands where

std::map<int32_t, UI_BaseTree::Steps> UI_BaseTree::ReadTabs() const {
    std::map<int32_t, Steps> tabs;
    auto read = [&](auto sheet, auto indexesOf) {
        for (size_t i = 0; i < sheet.size(); ++i) {
            // A sheet whose key is not a number goes under tab -1.
            auto& steps = tabs[ParseNumber<int32_t>(sheet.key(i)).value_or(-1)];
            for (auto& [nStep, pRow] : sheet[i]->_data) {
                const Text* lines[] = {&pRow->szLine0, &pRow->szLine1, &pRow->szLine2, &pRow->szLine3, &pRow->szLine4};
                for (int32_t c = 0; int32_t nIdx : indexesOf(*pRow)) {
                    // Index and lines are paired by position, so both arrays must list the columns
                    // from 0 to 4 in the same order.
                    steps[nStep][c] = {nIdx, UI_Tree_Lines::FlagsOf(K7DAziMgr::ParseStringToIntList(*lines[c], ","))};
                    ++c;
                }
            }
        }
    };
    if (m_shape.nKind == Kind::SKILLS)
        read(Sheet<After_SkillUIInfoz>(), [](auto& r) {
            return std::array{r.nSkillInfoIdx0, r.nSkillInfoIdx1, r.nSkillInfoIdx2, r.nSkillInfoIdx3, r.nSkillInfoIdx4};
        });
    else
        read(Sheet<After_AirplaneTreeUIInfoz>(), [](auto& r) {
            return std::array{r.nAirplaneTreeInfoInIdx0, r.nAirplaneTreeInfoInIdx1, r.nAirplaneTreeInfoInIdx2,
                              r.nAirplaneTreeInfoInIdx3, r.nAirplaneTreeInfoInIdx4};
        });
    return tabs;
}

Routine UI_BaseTree::Initialize() {
    auto child = [&](const std::string& szName, Transform& parent) -> GameObject& {
        auto& object = GetWorld().Create(szName, &parent);
        object.layer = GetGameObject().layer;
        return object;
    };
    auto& grip = trn_TouchArea->GetGameObject().Add<TreeGrip>();
    grip.pTree = this;
    grip.onDragStart.Set([this] { PostDrag(true); });
    grip.onDragEnd.Set([this] { PostDrag(false); });

    auto& panel = child("trn_ScrollPanel", *trn_TouchArea).Add<UIPanel>();
    panel.clipping = Clipping::SoftClip;
    panel.SetAnchor(trn_TouchArea);
    m_trnScroll = &child("trn_Scroll", panel.GetTransform()).transform;

    int32_t nSteps = 0; // of the longest tab
    for (auto& [nTab, steps] : ReadTabs())
        if (!steps.empty()) nSteps = std::max(nSteps, steps.rbegin()->first + 1);
    // One set of cells serves all the tabs. If the last step of the longest tab is 6, that makes 7
    // * 5 = 35 cells.
    for (int32_t i = 0; i < nSteps * kColumns; ++i) {
        const int32_t nStep = i / kColumns, nColumn = i % kColumns;
        auto& place = child(Format("Cell{0}_{1}", nStep, nColumn), *m_trnScroll).Add<UIWidget>();
        place.width = int(m_shape.cell.x);
        place.height = int(m_shape.cell.y);
        // Columns are counted from the middle one: column 0 stands two cells to the left, column 4
        // two to the right. Steps go downwards, the first one centred half a cell below the
        // origin.
        place.GetTransform().SetLocalPosition({m_shape.cell * vec2(nColumn - kColumns / 2, -0.5f - float(nStep)), 0});
        auto* pCell = static_cast<UI_BaseTreeCell*>(ResourceMgr::LoadUIPrefab(&place, m_shape.szCellClass));
        if (!pCell) break;
        pCell->m_pTree = this;
        pCell->m_nStepIdx = nStep;
        pCell->m_nLineIdx = nColumn;
        m_lstListItemz.push_back(pCell);
        AddSubUI(pCell);
    }
    co_await UI_Base::Initialize();
}

bool UI_BaseTree::SetTab(int32_t nTheTapType) {
    auto tabs = ReadTabs();
    // Asked before the next line, because tabs[...] adds an empty entry for an unknown tab. Such a
    // tab leaves the tree without steps.
    const bool bKnown = tabs.contains(m_nTapType = nTheTapType);
    m_steps = std::move(tabs[nTheTapType]);

    // It moves sideways only towards an outer column that holds something.
    auto uses = [&](int32_t c) {
        return std::ranges::any_of(m_steps, [&](auto& s) { return s.second[c].nIdx != -1; });
    };
    // Half of what five cells exceed the view by: cells 200 wide in a view of 800 give (1000 -
    // 800) / 2 = 100. A view that holds them all gives 0.
    const float fOverhang = std::max(0.f, (m_shape.cell.x * kColumns - ViewSize().x) / 2);
    m_fLimitMinX = uses(kColumns - 1) ? -fOverhang : 0;
    m_fLimitMaxX = uses(0) ? fOverhang : 0;
    SetLastStep(m_steps.empty() ? 0 : m_steps.rbegin()->first);
    // Back to the start, once the new limits are set: zero lies within them whatever they are.
    Move(-m_vTarget);
    for (auto& pCell : m_lstListItemz)
        if (pCell && m_bIsShow) {
            pCell->Show();
            pCell->RefreshUI();
        }
    return bKnown;
}
void UI_BaseTree::SetLastStep(int32_t nTheStepIdx) {
    // If the last step is 6 and cells are 150 high, they fill 7 * 150 = 1050, so a view 600 high
    // can be moved by 450. A tab that fits gives 0.
    m_fLimitMaxY = std::max(0.f, float(nTheStepIdx + 1) * m_shape.cell.y - ViewSize().y);
}

int32_t UI_BaseTreeCell::m_nTapType() const { return m_pTree ? m_pTree->m_nTapType : -1; }
TreePlace UI_BaseTreeCell::GetPlace() const {
    // Cells beyond the end of a shorter tab get the default place, with index -1 and no lines.
    return m_pTree && m_pTree->m_steps.contains(m_nStepIdx) ? m_pTree->m_steps.at(m_nStepIdx)[m_nLineIdx] : TreePlace();
}
}
