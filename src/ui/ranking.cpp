/*
 * Shows places in a ranking and gets its pages by request, with repeats. Showing or turning the
 * page buttons leads to Ask; the owner passes the answer to Take, and both have the pages and the
 * owner redrawn. m_nUnanswered steers the view: 0 is answered, 1 to kTries is waiting, and more
 * means given up.
 */
#include "ranking.h"
#include "records/pilot.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "texts/common.h"
#include "texts/contents.h"

namespace KVR7 {
WINDOW(UI_PlaceMark)
WINDOW(UI_RankingPages)

std::string PlaceText(int32_t nTheRank) { return nTheRank < 1 ? Lang(Say::NotInRankingYet) : Amount(nTheRank); }

std::string PortraitOf(int32_t nTheAirplaneInfoIdx) {
    auto* pInfo = Sheet<AirplaneInfo>().Find(nTheAirplaneInfoIdx);
    return pInfo ? pInfo->szPortraitTexture : Text();
}

void UI_PlaceMark::SetRank(int32_t nTheRank) {
    const bool bHasMedal = nTheRank >= 1 && nTheRank <= 3;
    SetTexture(txr_Medal, bHasMedal ? Format("Ranking_Texture_{0}", nTheRank) : "");
    SetLabelText(lbl_Place, bHasMedal ? "" : nTheRank < 1 ? "–" : Amount(nTheRank));
}

void UI_RankingPages::Set(int32_t nRowsPerPage, int32_t nPlaces, std::function<void(int32_t)> request) {
    m_request = std::move(request);
    // Passing false sends no request here; the first goes out when the widget is shown or turned.
    m_pFrameWork_PageButton->SetPageInfo(nRowsPerPage, nPlaces, false);
    m_pFrameWork_PageButton->SetCallBack([this](int32_t nPage) { Ask(nPage); });
}

void UI_RankingPages::Rewind() {
    // No page has this number, so the next Ask drops the old rows even if page 0 was the one
    // shown.
    m_nPage = -1;
    m_pFrameWork_PageButton->SetNowPage(0, m_bIsShow);
}

void UI_RankingPages::Ask(int32_t nPage) {
    if (std::exchange(m_nPage, nPage) != nPage) m_rankz = {};
    m_nUnanswered = 1;
    m_request(nPage);
    Every(kPatience, [this] {
        if (m_nUnanswered == 0 || m_nUnanswered > kTries) return;
        // Ask counts as 1. Three ticks send requests 2, 3 and 4; the fourth makes it 5, above
        // kTries, and shows the failure.
        if (++m_nUnanswered > kTries)
            RefreshUI();
        else
            m_request(m_nPage);
    });
    Redraw();
}

bool UI_RankingPages::Take(int32_t nPage, const Rankz& rankz) {
    if (nPage != m_nPage) return false;
    m_nUnanswered = 0;
    m_rankz = rankz;
    Redraw();
    return true;
}

void UI_RankingPages::Redraw() { // with the next message: the owner may be in the middle of being shown
    m_bNeedRefresh = true;
    if (m_pOwner) m_pOwner->m_bNeedRefresh = true;
    Bus().PostRefresh();
}

void UI_RankingPages::UpdateView_Main() {
    const bool bWaits = m_nUnanswered > 0 && m_nUnanswered <= kTries;
    SetActive(trn_Waiting, m_rankz.empty() && bWaits);
    SetLabelText(lbl_NoRows, !m_rankz.empty() || bWaits
                                 ? ""
                                 : Lang(m_nUnanswered > 0 ? Say::RankingOutOfReach : Say::NobodyStandsHereYet));
}
}
