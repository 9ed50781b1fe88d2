/*
 * Shows a long list with a few row objects that move to wherever the view is. Make builds the view
 * around the rows' parents, and Build lays the rows out from entry 0. Update then compares the
 * scrolled place with the first line held and lets ReArrange move rows that have fallen outside.
 * dicItemz maps entry index to row and must match where the rows stand. Settle and ReArrange go
 * through Run, so one routine works at a time, and bReArranging keeps Update from starting
 * another.
 */
#include "recycled_list.h"
#include "app/debug_ex.h"
#include "core/clock.h"

namespace KVR7 {

UI_ScrollViewInfo* UI_ScrollViewInfo::Make(const UI_ScrollViewSetupInfo& setup) {
    auto& rows = setup.m_ListItemz;
    auto above = [](Transform* p) { return p && p->Parent() ? p->Parent()->GetGameObject().Get<UIWidget>() : nullptr; };
    // Widgets are found upwards from the first row: its cell's parent is the grid, whose size is
    // that of one cell, and the grid's parent is the clip, whose size is that of the view.
    auto* pGrid = rows.empty() || !rows[0] ? nullptr : above(&rows[0]->m_goParent().transform);
    auto* pClip = pGrid ? above(&pGrid->GetTransform()) : nullptr;
    if (!pClip || pGrid->width <= 0 || pGrid->height <= 0) {
        DebugEx::LogWarning("MakeScrollView : the list has no rows, or its cells have no size");
        return nullptr;
    }
    pClip->enabled = pGrid->enabled = false; // they only give the sizes

    auto& object = pClip->GetGameObject();
    auto& view = object.Add<UI_ScrollViewInfo>();
    view.m_pClip = pClip;
    view.m_pGrid = pGrid;
    view.m_pRoom = above(&object.transform);
    view.m_cell = {*pGrid->width, *pGrid->height};
    view.m_bVertical = setup.m_eDirScroll != UIScrollView::Movement::Horizontal;
    view.nMaxItemPerLine = std::max(setup.m_nMaxItemPerLine, 1);
    view.m_nRows = int32_t(rows.size());
    view.m_Panel = &object.Add<UIPanel>();
    view.m_Panel->clipping = Clipping::SoftClip;
    // Fit reads the panel, direction, row count and items per line, so these must be set before
    // it.
    view.Fit();
    auto& scroll = object.Add<UIScrollView>();
    scroll.movement = setup.m_eDirScroll;
    scroll.dragEffect = UIScrollView::DragEffect::Momentum;
    scroll.disableDragIfFits = true;
    // Build makes this widget as large as the whole list, so the extent doesn't depend on the few
    // rows that exist.
    view.m_pGround = &pGrid->GetWorld().Create("Ground", &pGrid->GetTransform()).Add<UIWidget>();
    return &view;
}

void UI_ScrollViewInfo::Fit() {
    m_room = RoomSize();
    for (auto* pWidget : {m_pClip.get(), m_pGrid.get()}) {
        pWidget->stopUpdateAnchor = false;
        pWidget->UpdateAnchors();
        pWidget->stopUpdateAnchor = true; // scrolling moves them
    }
    // The unscrolled position, which ScrollTo measures from; it must be taken after the anchors
    // are updated.
    m_home = GetTransform().LocalPosition();
    m_Panel->baseClipRegion = vec4(0, 0, *m_pClip->width, *m_pClip->height);
    // One line is added for those cut off at the edges: a view of 500 with cells of 120 gives 4 +
    // 1 = 5.
    nLinePerPage = (m_bVertical ? m_pClip->height / m_pGrid->height : m_pClip->width / m_pGrid->width) + 1;
    const int32_t nAffordable = std::max(1, (m_nRows - 1) / (2 * nMaxItemPerLine));
    // Lines to keep before the middle one. With 5 lines a page and one item per line, 9 rows allow
    // min(4, 4) = 4, but 6 rows just min(4, 2) = 2.
    aProperWingLine = std::min(nLinePerPage - (nLinePerPage > 2), nAffordable);
    ScrollTo(m_Panel->clipOffset);
}
vec2 UI_ScrollViewInfo::RoomSize() const {
    return m_pRoom ? vec2(m_pRoom->Area().width, m_pRoom->Area().height) : vec2(0);
}

void UI_ScrollViewInfo::Build(UI_ScrollViewSetupInfo setup, Fill fill) {
    m_fill = std::move(fill);
    nInfoCount = setup.m_nInfoCount;
    nCurFirstIdx = 0;
    dicItemz.clear();
    ScrollTo({0, 0});
    // Rounded up: 10 entries at 4 per line need 3 lines.
    const int32_t nLines = (nInfoCount + nMaxItemPerLine - 1) / nMaxItemPerLine;
    const vec2 cells = m_bVertical ? vec2(nMaxItemPerLine, nLines) : vec2(nLines, nMaxItemPerLine);
    m_pGround->width = int(cells.x * m_cell.x);
    m_pGround->height = int(cells.y * m_cell.y);
    // Cell positions are centres and the first is at the origin, so the ground's centre is half of
    // the remaining cells away. With 4 by 3 cells of 100 by 50 that is (150, -50).
    m_pGround->GetTransform().SetLocalPosition(vec3((cells - 1.f) * m_cell * vec2(0.5f, -0.5f), 0));
    for (int32_t i = 0; auto* pRow : setup.m_ListItemz) {
        if (!pRow) continue;
        auto& cell = pRow->m_goParent(); // it drags the list, and so does every button on it
        cell.Get<UIWidget>()->stopUpdateAnchor = true;
        // Build runs again with the same rows, and this keeps the drag components from being added
        // twice.
        if (!cell.Get<UIDragScrollView>()) {
            cell.Add<UIDragScrollView>();
            for (auto* pButton : cell.GetInChildren<UIButton>(true)) // one that lies on another would keep its taps
                if (!pButton->GetTransform().Parent()->GetGameObject().GetInParents<UIButton>())
                    pButton->GetGameObject().Add<UIDragScrollView>();
        }
        Place(*pRow, i++);
    }
    Run(Settle(std::move(setup.m_onSetupFinished)));
}
Routine UI_ScrollViewInfo::Settle(Dele_VoidCallback onFinished) {
    co_await NextFrame();
    GetGameObject().Get<UIScrollView>()->RestrictWithinBounds(false);
    bReArranging = false;
    if (onFinished) onFinished();
}
void UI_ScrollViewInfo::Run(Routine routine) {
    // A ReArrange stopped halfway does no harm to dicItemz, since Place records each move at once.
    // The flag is raised before the start, because a routine with nothing to move can end without
    // waiting and must have the last word on it.
    GetWorld().routines.Stop(*this);
    bReArranging = true;
    StartRoutine(std::move(routine));
}

vec3 UI_ScrollViewInfo::GetItemLocalPos(int32_t i) const {
    // For entry 7 at 3 per line this is (1, 2): one cell right and two down in a vertical list,
    // two right and one down in a horizontal one.
    const vec2 cells(i % nMaxItemPerLine, i / nMaxItemPerLine);
    return {m_cell.x * cells[!m_bVertical], -m_cell.y * cells[m_bVertical], 0};
}
void UI_ScrollViewInfo::Place(UI_BaseItem& row, int32_t i) {
    // Indexes before the first or past the last entry are allowed: the row is filed under that
    // index but hidden, ready to be moved later.
    const bool bUsed = i >= 0 && i < nInfoCount;
    dicItemz[row.m_nInfoOrderIdx = i] = &row;
    row.m_goParent().transform.SetLocalPosition(GetItemLocalPos(i));
    row.m_goParent().SetActive(bUsed);
    if (!bUsed) return row.Hide();
    row.Show();
    m_fill(row, i);
    row.RefreshUI(true);
}
void UI_ScrollViewInfo::ScrollTo(vec2 offset) {
    // The object moves against the clip offset, so the window stays in place while the contents
    // slide.
    GetTransform().SetLocalPosition(m_home - vec3(offset, 0));
    m_Panel->clipOffset = offset;
}

void UI_ScrollViewInfo::Update() {
    constexpr double kInterval = 0.4;
    if (m_room != RoomSize()) Fit();
    if (bReArranging || Clock::RealTime() < m_fNextCheck) return;
    m_fNextCheck = Clock::RealTime() + kInterval;
    const Rect seen = m_Panel->Area();
    const float fScrolled = m_bVertical ? -m_Panel->clipOffset->y : m_Panel->clipOffset->x;
    const float fLength = m_bVertical ? seen.height : seen.width, fLine = m_bVertical ? m_cell.y : m_cell.x;
    auto lineAt = [&](float fUnits) { // from where the view begins
        const int32_t nLast = std::max(nInfoCount - 1, 0) / nMaxItemPerLine;
        return std::clamp(int32_t(std::floor((fScrolled + fUnits) / fLine)), 0, nLast);
    };
    // As many before the middle as after it; but where rows are few, those in sight come first.
    const int32_t nLines = int32_t(dicItemz.size()) / nMaxItemPerLine;
    // Measured one unit inside the edges, so a line that merely touches them doesn't count. In a
    // long list with cells of 100, a view of 450, 9 rows and 1000 scrolled, top, middle and bottom
    // are 10, 12 and 14; with 4 lines before the middle the first is 8. Near the start it can be
    // negative, which leaves hidden rows there.
    const int32_t nMiddle = lineAt(fLength / 2 - 1), nTop = lineAt(1), nBottom = lineAt(fLength - 1);
    const int32_t nFirstLine = std::min(std::max(nMiddle - aProperWingLine, nBottom - nLines + 1), nTop);
    if (nFirstLine != nCurFirstIdx / nMaxItemPerLine) Run(ReArrange(nFirstLine * nMaxItemPerLine));
}

Routine UI_ScrollViewInfo::ReArrange(int32_t nNewFirstIdx) { // one row a frame
    const auto nRows = int32_t(dicItemz.size());
    for (int32_t k = 0; k < nRows; ++k) {
        // Goes in the direction of the scroll. From 0 to 3 with 9 rows, entries 3 to 8 stay and
        // rows 0, 1 and 2 become 9, 10 and 11.
        const int32_t nTarget = nNewFirstIdx + (nNewFirstIdx > nCurFirstIdx ? k : nRows - 1 - k);
        if (dicItemz.contains(nTarget)) continue;
        // If a target is missing, some row must lie outside the new range, as there are as many
        // rows as targets. It is then at one end of the sorted map.
        auto spare = dicItemz.begin()->first < nNewFirstIdx ? dicItemz.begin() : std::prev(dicItemz.end());
        Place(*dicItemz.extract(spare).mapped(), nTarget);
        co_await NextFrame();
    }
    nCurFirstIdx = nNewFirstIdx;
    bReArranging = false;
}

void UI_ScrollViewInfo::MovePanelToItem(int32_t nTheInfoOrderIdx) {
    ScrollTo({0, GetItemLocalPos(nTheInfoOrderIdx).y});
    // Doesn't wait for the next check in Update. For entry 20 at one per line and 4 lines before
    // the middle, the rows begin at 17.
    Run(ReArrange((nTheInfoOrderIdx / nMaxItemPerLine + 1 - aProperWingLine) * nMaxItemPerLine));
}

int32_t UI_ScrollViewInfo::GetFirstActivatedBtnIndex() const {
    std::optional<int32_t> nFirst;
    // The map is sorted by entry, but recycled rows carry their own numbers in another order, so
    // the smallest has to be searched for. The result is a row's number, not an entry's; -1 if no
    // row is active.
    for (auto& [i, pRow] : dicItemz)
        if (pRow && pRow->IsActive()) nFirst = std::min(nFirst.value_or(INT32_MAX), pRow->m_nListItemIdx);
    return nFirst.value_or(-1);
}
}
