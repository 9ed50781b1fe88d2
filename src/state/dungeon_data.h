// Dungeons, the tickets for them, and sweeping: the rewards of the best run at once, for a clear item.
#pragma once
#include "records/hero_content.h"
#include "rewards.h"

namespace InfozLib {
struct DungeonInfo;
}

namespace Link {

// Tickets for a dungeon or a boss. They come back one by one, all of them on a new day, and more can be bought, each
// dearer than the one before on that day.
class TicketData {
public:
    Ptr<_VDL_DungeonPlayData> playData; // the save's own; never null

    virtual ~TicketData() = default;
    int32_t nDungeonIdx() const { return playData->nDungeonIdx; }
    virtual int32_t nMaxTicketCnt() const = 0; // that come back; bought ones can be more
    int32_t nRemainTicket();
    int32_t nRemainTicketFreeChargeSec(); // until the next one comes back; -1 while all are there
    int32_t nBuyTicketCnt();              // today
    virtual int32_t nTicketPrice() = 0;   // in cash; below 1: none can be bought
    int64_t nBastScore() const { return playData->nBastScore; }
    int32_t nBestKill() const { return playData->nBestKill; }
    void UseTicket();
    ERRCODE ReqBuyTicket();

protected:
    TicketData(int32_t nTheDungeonIdx, Ptr<_VDL_DungeonPlayData>); // null: never played
    virtual int32_t nTicketChargeSec() const = 0;
};

class DungeonData : public TicketData {
public:
    DungeonData(int32_t nTheDungeonIdx, Ptr<_VDL_DungeonPlayData>);

    const InfozLib::DungeonInfo* infoDungeon;
    int32_t nMaxTicketCnt() const override;
    int32_t nTicketPrice() override;
    int32_t nRemainClearItemCnt() const;
    const Text& szName() const;
    const Text& szDesc() const;
    bool IsEnterNoti() { return nRemainTicket() > 0; }
    bool IsClearItemNoti() const { return nRemainClearItemCnt() > 0 && nBestKill() > 0; }

    RewardList TryGetRewardList() const;          // what every run gives
    ERRCODE UseClearItem(RewardList& OutRewardz); // gives the rewards, too

protected:
    int32_t nTicketChargeSec() const override;
};
}
