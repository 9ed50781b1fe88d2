// A hero before one of the windows of growth.
#pragma once
#include "player.h"
#include "tables/enums.h"

class GrowingHero : public Hero {
protected:
    static int32_t Count(ITEMIDX nItem) { return my().GetItemCnt(Int(nItem)); }
    // Sets the count, whatever was there: the old stock is used up first, then nCnt is added. With
    // 0 nothing is added and none remains.
    void Have(ITEMIDX nItem, int32_t nCnt) {
        if (Count(nItem)) my().UseItemCntByInfoIdx(Int(nItem), Count(nItem));
        if (nCnt) my().AddItem(Int(nItem), 1, 1, nCnt, {}, false);
        Report();
    }
    void Purse(int64_t nGhem, int64_t nCash) { my().pcinfo->nGhem = nGhem, my().pcinfo->nCash = nCash, Report(); }
    void Report() { my().Report(), Wait(); }

};
