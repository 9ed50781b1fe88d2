// What all rankings share: the mark of a place, and the pages of a ranking that the web keeps.
#pragma once
#include "framework.h"

namespace _Preset {
struct _RankPCInfo;
}

namespace KVR7 {

std::string PlaceText(int32_t nTheRank);             // the number, or that the player has no place yet
std::string PortraitOf(int32_t nTheAirplaneInfoIdx); // empty for a number that the tables do not know

// A medal for the first three, the number for the others, and a dash for none.
class UI_PlaceMark : public UI_Base {
    BOUND(UILabel, lbl_Place);
    BOUND(UITexture, txr_Medal);

public:
    void SetRank(int32_t nTheRank);
};

// Its place covers the rows and, below them, 60 units for the page buttons. It asks for the page shown whenever it is
// shown or turned, asks again while no answer fits, and says in the rows' stead why there are none. Its owner hands it
// the answers, is redrawn by it, and fills the rows from rankz().
class UI_RankingPages : public UI_Base {
    BOUND(Transform, trn_Waiting);
    BOUND(UILabel, lbl_NoRows);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    using Rankz = List<Ptr<_RankPCInfo>>;
    void Set(int32_t nRowsPerPage, int32_t nPlaces, std::function<void(int32_t nPage)> request);
    void Rewind();                          // another ranking: to its first page
    bool Take(int32_t nPage, const Rankz&); // false: it is not of the page shown
    const Rankz& rankz() const { return m_rankz; }

private:
    static constexpr double kPatience = 1.1; // the service drops a request within a second of the one before
    static constexpr int32_t kTries = 4;
    void Ask(int32_t nPage);
    void Redraw();
    void UpdateView_Main() override;

    std::function<void(int32_t)> m_request;
    Rankz m_rankz;
    int32_t m_nPage = -1;      // that was asked for last
    int32_t m_nUnanswered = 0; // requests for it
};
}
