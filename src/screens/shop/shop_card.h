// One group of the shop's rows as a card, in the hero's shop and in those of the older game.
#pragma once
#include "offer.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_Sales_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Airplane_Gacha_Complete, trn_Airplane_Gacha_Confirmation, trn_Airplane_Gacha_Weight);
    BOUND(UILabel, lbl_ListItem_Title, lbl_Complete);
    BOUND(UITexture, txr_Item_Sticker, txr_Top_Full_Texture, txr_Airplane_Gach_Weight);
    BOUND_LIST(Transform, m_lstBackgroundz, "trn_Sales_List_Item_BG00..02");
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_Sale_Marks, m_pSale_Marks);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_Buy);

public:
    bool m_bIsBlackMarket = false;
    void SetShopListInfoz(const After_ShopListInfoz*); // without a row in it the card hides
    const After_ShopListInfoz* GetShopListInfoz() const { return m_pShopListInfoz; }
    int32_t GetShopListInfozIdx() const;
    static std::string BlackMarketPicture(const ShopListInfo&);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    std::string ShowSingle(const ShopListInfo&); // returns the title
    std::string ShowPackage();                   // returns the picture; "": the icon stands for it
    void ShowPity(int32_t nFailCnt);
    void OnClick_Btn_Sales_Buy();
    const After_ShopListInfoz* m_pShopListInfoz = nullptr;
};
}
