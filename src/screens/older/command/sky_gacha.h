// Boxes of chance: the screen that sells them, and the popup in which one is opened.
#pragma once
#include "counter_screen.h"
#include "scenes/older/npc_standing.h"
#include "screens/shop/shop_card.h"

namespace KVR7 {

class UI_SkyGacha : public UI_BaseCounterScreen {
    SUB_LIST(UI_Sales_ListItem, m_pListItemz, "pref_Sales_ListItem00..05");
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    void SelectedListItem(int32_t nTheSelectedListItemIdx);

private:
    Routine Initialize() override;
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const ShopListInfo* m_pChosen = nullptr; // of the box last asked about: a card opens that question by itself
};

// The box, and the trader behind it. Each stage plays the tweens that its layout gives it.
class UI_SkyGacha_Popup_RTT : public UI_ModelView {
    BOUND(Transform, trn_Gatcha_Box_Ready, trn_Gatcha_Box_Start, trn_Item_Effect_Yellow, trn_Item_Effect_Blue,
          trn_Item_Effect_Purple);

public:
    enum Phase : int32_t { SHOWN, CHOOSING, OPENING, OVER };
    Phase nGachaPhase = SHOWN;
    int32_t m_nSelectIdx = -1;
    void SelectGachItem(int32_t nThePosIdx) {
        m_nSelectIdx = nThePosIdx;
        nGachaPhase = OPENING;
    }
    void Finish();
    void SetItemEffect(std::string_view ItemStar);

private:
    int32_t m_nTextureWidth() const override { return 1980; }
    int32_t m_nTextureHeight() const override { return 1030; }
    void InitSetting() override;
    void OnShow() override;
    void OnHide() override;
    Routine DoGacha();
};

class UI_SkyGacha_Popup : public UI_BasePopup<UI_SkyGacha_Popup> {
    BOUND(Transform, trn_Gatcha_Button_Position);
    BOUND(UILabel, lbl_Skip);
    BOUND(UIButton, btn_Skip);
    BOUND_LIST(UIButton, m_lstPositionz, "btn_Position0..4");
    BOUND_LIST(UITexture, m_lstArrowz, "txr_Arrow0..4");
    BOUND_LIST(UITexture, m_lstQuestrionMarkz, "txr_QuestionMark00..04");
    BOUND_LIST(UITexture, m_lstQuestrionMarkBGz, "txr_Background00..04");
    SUB(UI_SkyGacha_Popup_RTT, m_pSkyGacha_Popup_RTT);

public:
    static void SetPopup(int32_t nTheListIdx, const List<Ptr<_BaseItemInfo>>& lstTheItemz);
    void SelectItem(int32_t nThePosIdx);

private:
    struct Icon {
        std::string szName, szBackground;
    };
    void InitSetting() override;
    void OnShow() override { Restart("DoGacha", DoGacha()); }
    void OnHide() override { StopRoutine("DoGacha"); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void AddRemainItems(const List<Ptr<_BaseItemInfo>>& lstTheWonz, bool bTheSetEffect);
    void SetItemIcon(bool bTheReveal);
    Routine DoGacha();

    const After_ShopListInfoz* m_pAfter_ShopListInfoz = nullptr; // that was bought
    int32_t m_nShopType = 0, m_nListType = 0;
    std::vector<Icon> m_lstRemainItemz; // what else was in the box
};
}
