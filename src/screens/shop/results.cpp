// What the hero has just got: by a purchase, and from a stage's boss. Both open by themselves.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "records/hero_messages.h"
#include "records/older/guild_messages.h"
#include "records/shop_messages.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_BuyResult_Popup : public UI_BasePopup<UI_BuyResult_Popup> {
    BOUND(Transform, trn_Gacha_Effect);
    BOUND(UILabel, lbl_BuyResult_Name, lbl_BuyResult_Description);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

    static constexpr int32_t kPurchase = Say::YouGotThis, kSupply = Say::Supplies, kExchange = Say::SwapTitle; // titles
    int32_t m_nTitleIdx = kPurchase;
    Ptr<_BaseItemInfo> m_pSelectBaseItemInfo;

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            if (!Take(p->itemInfoList, p->IsFromExchangeEvent() ? kExchange
                                       : p->IsFromAttendEvent() ? kSupply
                                                                : kPurchase))
                return;
            if (p->nFromCMD == CM_K7_Req_ShopBuy::_CMD) CountOnlyWhatWasBought(p->nShopListIdx);
            Show();
            Celebrate(trn_Gacha_Effect);
        }
        if (auto* p = As<SM_K7_Req_FleetSupplyRecv>(pThePacket)) {
            if (p->nErrCode == ERRCODE::FAIL_INVENTORYFULL) return UI_Common_Popup::Refuse(Say::PackFull);
            m_bNeedRefresh = Take(p->listSupplyItem, kSupply);
        }
    }
    bool Take(const Ptr<_List_ItemBase>& pThings, int32_t nTitleIdx) { // false: there is nothing to show
        const auto things = pThings ? pThings->ToList() : List<Ptr<_BaseItemInfo>>();
        if (things.empty() || !things[0]) return false;
        m_pSelectBaseItemInfo = things[0];
        m_nTitleIdx = nTitleIdx;
        return true;
    }
    void CountOnlyWhatWasBought(int32_t nShopListIdx) { // the answer holds the whole stack that it has joined
        auto* pRow = Sheet<ShopListInfo>().Find(nShopListIdx);
        const ItemData item(Cast<_ItemInfo>(m_pSelectBaseItemInfo));
        if (pRow && item && item.infoItem->bIsCntCombine && item.infoItem->nIdx == pRow->nItemInfoIdx)
            m_pSelectBaseItemInfo = ItemData::Create(pRow->nItemInfoIdx, pRow->nCnt).itemInfo;
    }

    void UpdateView_Main() override {
        const auto& pThing = m_pSelectBaseItemInfo;
        auto tell = [this](const std::string& szName, const std::string& szDescription) {
            SetLabelText(lbl_BuyResult_Name, szName);
            SetLabelText(lbl_BuyResult_Description, szDescription);
        };
        SetTitle(m_nTitleIdx);
        m_pFrameWork_IconSlot->SetThingIcon(pThing);
        if (auto p = Cast<_ItemInfo>(pThing)) return tell(ItemData(p).szOneLineName(), ItemData(p).szDesc());
        if (auto p = Cast<_MercenaryItemInfo>(pThing))
            return tell(MercenaryData(p).szName(), MercenaryData(p).szDesc());
        if (auto p = Cast<_SkillItemInfo>(pThing)) return tell(SkillData(p).szName(), SkillData(p).szDesc());
        if (auto p = Cast<_GhemInfo>(pThing)) return tell(Lang(Say::OfGlimmer, p->nGhem), Lang(Say::GotGlimmer));
        if (auto p = Cast<_CashItemInfo>(pThing)) return tell(Lang(Say::OfAmber, p->nCash), Lang(Say::GotAmber));
        if (auto p = Cast<_PointItemInfo>(pThing)) {
            m_pFrameWork_IconSlot->SetIcon(p->nPointType == POST_TYPE::SKILLPOINT ? "MainFrame_Icon4"
                                                                                  : "MainFrame_Icon5");
            return tell(Amount(p->nCnt),
                        Lang(p->nPointType == POST_TYPE::SKILLPOINT ? Say::GotSkillPoints : Say::GotLorePoints));
        }
        tell("", "");
    }
};
WINDOW(UI_BuyResult_Popup)

// It takes no tap and holds nothing up.
class UI_Item_Get_Result : public UI_Base {
    BOUND(Transform, trn_Item_Get_Result);
    BOUND(UILabel, lbl_Item_Get_Countdown);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..04");

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_VD_Msg_BattleStageBossClear>(pThePacket);
        if (!p || !m_bIsReady) return;
        Show();
        ShowRewards(m_lstIconSlotz, p->rewardz);
        DoFx(trn_Item_Get_Result);
        CountDown(lbl_Item_Get_Countdown, Say::ClosesIn, 7, [this] { Hide(); });
    }
};
WINDOW(UI_Item_Get_Result)
}
