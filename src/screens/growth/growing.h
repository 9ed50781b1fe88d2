// What the windows of growth have in common.
#pragma once
#include "screens/shop/offer.h"
#include "state/item_data.h"
#include "tables/enums.h"
#include "ui/framework.h"
#include "ui/widgets/icon_slot.h"

namespace InfozLib {
struct After_ShopListInfoz;
}

namespace KVR7 {

// The player's things, purse or level have changed: by a tap, or in the battle behind the window.
bool IsNewsOfPlayer(const BasePacket*);
// A material has run out: the shop offers more of it.
void OfferMaterial(ITEMIDX);

// What a step uses up, and how much of it the player has.
class UI_Material_Need : public UI_Base {
    BOUND(UILabel, lbl_Material_Name, lbl_Material_Consume, lbl_Material_Consume_Value, lbl_Material_My,
          lbl_Material_My_Value);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot_Material);

public:
    void Set(ITEMIDX, int32_t nTheNeedCnt);
};

// The sub options of an item, up to four.
class UI_ItemOption_Rows : public UI_Base {
    BOUND_LIST(UILabel, m_lstItemOption_Textz, "lbl_ItemOption_Text01..04");
    BOUND_LIST(UILabel, m_lstItemOption_Valuez, "lbl_ItemOption_Value01..04");
    BOUND(UILabel, lbl_ItemOption_None);

public:
    void Set(const ItemData&);
};

// How the shop sells a guardian or a mercenary. False: it does not.
class ShopOffer {
public:
    explicit ShopOffer(int32_t nTheShopListInfoIdx);
    explicit operator bool() const { return m_pShopListInfoSample; }
    void ShowPrice(UI_FrameWork_Button&) const;
    void Open() const; // the purchase popup

private:
    const After_ShopListInfoz* m_pShopListInfoz;
    const ShopListInfo* m_pShopListInfoSample;
};
}
