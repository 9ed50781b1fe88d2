#include "recycled_list.h"
#include "core/clock.h"

namespace KVR7 {

UI_ScrollViewInfo* UI_ScrollViewInfo::Make(const UI_ScrollViewSetupInfo& setup) {
    auto& rows = setup.m_ListItemz;
    auto above = [](Transform* p) { return p && p->Parent() ? p->Parent()->GetGameObject().Get<UIWidget>() : nullptr; };
    auto* pGrid = rows.empty() || !rows[0] ? nullptr : above(&rows[0]->m_goParent().transform);
    auto* pClip = pGrid ? above(&pGrid->GetTransform()) : nullptr;
    if (!pClip || pGrid->width <= 0 || pGrid->height <= 0) {
        DebugEx::LogWarning("MakeScrollView : the list has no rows, or its cells have no size");
        return nullptr;
    }
    pClip->UpdateAnchors();
    pClip->stopUpdateAnchor = true;
    pClip->enabled = pGrid->enabled = false; // they only give the sizes

    auto& object = pClip->GetGameObject();
    auto& view = object.Add<UI_ScrollViewInfo>();
    view.m_home = object.transform.LocalPosition();
    view.m_cell = {*pGrid->width, *pGrid->height};
    view.m_bVertical = setup.m_eDirScroll != UIScrollView::Movement::Horizontal;
    view.nMaxItemPerLine = std::max(setup.m_nMaxItemPerLine, 1);
    view.nLinePerPage = (view.m_bVertical ? pClip->height / pGrid->height : pClip->width / pGrid->width) + 1;
    const int32_t nAffordable = std::max(1, (int32_t(rows.size()) - 1) / (2 * view.nMaxItemPerLine));
    view.aProperWingLine = std::min(view.nLinePerPage - (view.nLinePerPage > 2), nAffordable);

    view.m_Panel = &object.Add<UIPanel>();
    view.m_Panel->clipping = Clipping::SoftClip;
    view.m_Panel->baseClipRegion = vec4(0, 0, *pClip->width, *pClip->height);
    auto& scroll = object.Add<UIScrollView>();
    scroll.movement = setup.m_eDirScroll;
    scroll.dragEffect = UIScrollView::DragEffect::Momentum;
    scroll.disableDragIfFits = true;
    return &view;
}

void UI_ScrollViewInfo::Build(UI_ScrollViewSetupInfo setup, Fill fill) {
    m_fill = std::move(fill);
    nInfoCount = setup.m_nInfoCount;
    nCurFirstIdx = nCurCenterIdx = 0;
    dicItemz.clear();
    ScrollTo({0, 0});
    for (int32_t i = 0; auto* pRow : setup.m_ListItemz) {
        if (!pRow) continue;
        auto& cell = pRow->m_goParent(); // it drags the list, and so does every button on it
        cell.Get<UIWidget>()->stopUpdateAnchor = true;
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
    GetWorld().routines.Stop(*this);
    bReArranging = true;
    StartRoutine(std::move(routine));
}

vec3 UI_ScrollViewInfo::GetItemLocalPos(int32_t i) const {
    const vec2 cells(i % nMaxItemPerLine, i / nMaxItemPerLine);
    return {m_cell.x * cells[!m_bVertical], -m_cell.y * cells[m_bVertical], 0};
}
void UI_ScrollViewInfo::Place(UI_BaseItem& row, int32_t i) {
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
    GetTransform().SetLocalPosition(m_home - vec3(offset, 0));
    m_Panel->clipOffset = offset;
}

void UI_ScrollViewInfo::Update() {
    constexpr double kInterval = 0.4;
    if (bReArranging || Clock::RealTime() < m_fNextCheck) return;
    m_fNextCheck = Clock::RealTime() + kInterval;
    const auto corners = m_Panel->WorldCorners();
    const vec3 center = (corners[0] + corners[2]) / 2.f;
    int32_t nCenter = nCurCenterIdx;
    for (float fNearest = 1e30f; auto& [i, pRow] : dicItemz) {
        if (!pRow || !pRow->IsActive()) continue;
        const float fDistance = glm::length(pRow->m_goParent().transform.Position() - center);
        if (fDistance < fNearest) {
            fNearest = fDistance;
            nCenter = i;
        }
    }
    const int32_t nFirstLine = nCenter / nMaxItemPerLine - aProperWingLine;
    if (nCenter == nCurCenterIdx || nFirstLine == nCurFirstIdx / nMaxItemPerLine) return;
    nCurCenterIdx = nCenter;
    Run(ReArrange(nFirstLine * nMaxItemPerLine));
}

Routine UI_ScrollViewInfo::ReArrange(int32_t nNewFirstIdx) { // one row a frame
    const auto nRows = int32_t(dicItemz.size());
    for (int32_t k = 0; k < nRows; ++k) {
        const int32_t nTarget = nNewFirstIdx + (nNewFirstIdx > nCurFirstIdx ? k : nRows - 1 - k);
        if (dicItemz.contains(nTarget)) continue;
        auto spare = dicItemz.begin()->first < nNewFirstIdx ? dicItemz.begin() : std::prev(dicItemz.end());
        Place(*dicItemz.extract(spare).mapped(), nTarget);
        co_await NextFrame();
    }
    nCurFirstIdx = nNewFirstIdx;
    bReArranging = false;
}

void UI_ScrollViewInfo::MovePanelToItem(int32_t nTheInfoOrderIdx) {
    ScrollTo({0, GetItemLocalPos(nTheInfoOrderIdx).y});
    nCurCenterIdx = nTheInfoOrderIdx + nMaxItemPerLine;
    Run(ReArrange(nCurCenterIdx - aProperWingLine * nMaxItemPerLine));
}

int32_t UI_ScrollViewInfo::GetFirstActivatedBtnIndex() const {
    std::optional<int32_t> nFirst;
    for (auto& [i, pRow] : dicItemz)
        if (pRow && pRow->IsActive()) nFirst = std::min(nFirst.value_or(INT32_MAX), pRow->m_nListItemIdx);
    return nFirst.value_or(-1);
}
}
