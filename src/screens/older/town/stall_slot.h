// One of the ten places of a stall, the player's own or another's: an item, how many of it, and its price.
#pragma once
#include "records/older/town.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_BaseStallSlot : public UI_BaseItem { // m_nListItemIdx is its place
protected:
    BOUND(UILabel, lbl_Sales_Slot_Price);
    BOUND(UIButton, btn_Sales_Slot);
    BOUND(UITexture, txr_SoldOut_Mark);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

    void Draw(const Ptr<_UserShopItem>& pGoods) { // null: empty
        SetLabelText(lbl_Sales_Slot_Price, pGoods ? Amount(pGoods->nPrice) : "-");
        SetActive(txr_SoldOut_Mark, IsSold(pGoods));
        m_pFrameWork_IconSlot->SetItemIcon(pGoods ? Offered(*pGoods) : Ptr<_ItemInfo>());
    }

public:
    static bool IsSold(const Ptr<_UserShopItem>& pGoods) { return pGoods && pGoods->nState == ITEM_STATE::SELL; }
    static Ptr<_ItemInfo> Offered(const _UserShopItem& goods) { // as much of the item as is for sale
        auto pItem = Make<_ItemInfo>(*goods.itemInfo);
        pItem->nCnt = goods.nSellCnt;
        pItem->nState = goods.nState;
        return pItem;
    }
    static Ptr<_UserShopItem> GoodsAt(const Ptr<_UserShopInfo>& pStall, int32_t nSlotIdx) { // null: none
        if (!pStall) return nullptr;
        for (auto& [nDBIdx, pGoods] : pStall->sellItemz)
            if (pGoods && pGoods->itemInfo && pGoods->nSlotIdx == nSlotIdx) return pGoods;
        return nullptr;
    }
};
}
