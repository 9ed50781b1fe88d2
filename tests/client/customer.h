// A hero with things to spend, before the windows that take them.
#pragma once
#include "player.h"
#include "tables/enums.h"

class Customer : public Hero {
protected:
    void SetUp() override { // with those that the HUD would hold
        Begin();
        for (auto* szPopup :
             {"UI_Purchase_Popup", "UI_BuyResult_Popup", "UI_Sales_Popup", "UI_FrameWork_Item_Buy_Popup"})
            Load(szPopup);
    }
    static int32_t Count(ITEMIDX nItem) { return my().GetItemCnt(Int(nItem)); }
    static int64_t Ghem() { return K7DAziMgr::GetMyGhem(); }
    static int64_t Cash() { return K7DAziMgr::GetMyCash(); }
    // Sets the count rather than adding to it: with 3 in the pack, asking for 5 uses up the 3 and
    // adds 5. Zero just empties it.
    void Have(ITEMIDX nItem, int32_t nCnt) {
        if (Count(nItem)) my().UseItemCntByInfoIdx(Int(nItem), Count(nItem));
        if (nCnt) my().AddItem(Int(nItem), 1, 1, nCnt, {}, false);
        Report();
    }
    // The balances are written straight into the record, past any purchase, so Report has to
    // follow before a test looks at a window.
    void Purse(int64_t nGhem, int64_t nCash) {
        my().pcinfo->nGhem = nGhem;
        my().pcinfo->nCash = nCash;
        Report();
    }
    void Report() {
        my().Report();
        Wait();
    }
    void Confirm(const std::string& szPopup) { Tap(szPopup + "/pref_FrameWork_Button_TypeD_Confirm"); }
};
