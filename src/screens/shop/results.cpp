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

// Holds one thing and its title. The messages fill both through Take, and the refresh turns them
// into icon, name and description.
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
            // An exchange is asked about before attendance, and what is neither counts as a
            // purchase. If the answer holds nothing to show, the popup stays as it was and does
            // not open.
            if (!Take(WhatWasBought(*p), p->IsFromExchangeEvent() ? kExchange
                                         : p->IsFromAttendEvent() ? kSupply
                                                                  : kPurchase))
                return;
            Show();
            Celebrate(trn_Gacha_Effect);
        }
        if (auto* p = As<SM_K7_Req_FleetSupplyRecv>(pThePacket)) {
            if (p->nErrCode == ERRCODE::FAIL_INVENTORYFULL) return UI_Common_Popup::Refuse(Say::PackFull);
            m_bNeedRefresh = Take(FirstOf(p->listSupplyItem), kSupply);
        }
    }
    // On null both fields keep their old values, so title and thing always belong to the same
    // message.
    bool Take(const Ptr<_BaseItemInfo>& pThing, int32_t nTitleIdx) { // false: there is nothing to show
        if (!pThing) return false;
        m_pSelectBaseItemInfo = pThing;
        m_nTitleIdx = nTitleIdx;
        return true;
    }
    // Only the first thing is shown, however many came. A missing list and an empty one both give
    // null.
    static Ptr<_BaseItemInfo> FirstOf(const Ptr<_List_ItemBase>& pThings) {
        const auto things = pThings ? pThings->ToList() : List<Ptr<_BaseItemInfo>>();
        return things.empty() ? nullptr : things[0];
    }
    // The answer holds the whole stack that a thing has joined, and nothing for a place at the campfire.
    static Ptr<_BaseItemInfo> WhatWasBought(const SM_K7_Req_ShopBuy& answer) {
        const auto pThing = FirstOf(answer.itemInfoList);
        // Other commands are answered with the same packet. Their list index is not looked up as a
        // shop row.
        const bool bIsFromShop = answer.nFromCMD == CM_K7_Req_ShopBuy::_CMD;
        auto* pRow = bIsFromShop ? Sheet<ShopListInfo>().Find(answer.nShopListIdx) : nullptr;
        // Only rows that sell an item can need the replacement below. The rest is shown as it was
        // answered.
        if (!pRow || pRow->nItemType != GACHAITEM_TYPE::ITEM) return pThing;
        const ItemData item(Cast<_ItemInfo>(pThing));
        // Both must hold: the item is one that stacks, and it is the very item that the row sells.
        const bool bIsInStack = item && item.infoItem->bIsCntCombine && item.infoItem->nIdx == pRow->nItemInfoIdx;
        // Someone with 40 potions who buys 5 gets the stack of 45 back as an answer. The popup
        // shows an item made from the row instead, so it tells of the 5 and not of the 45. An
        // empty answer is filled the same way.
        return !pThing || bIsInStack ? ItemData::Create(*pRow).itemInfo : pThing;
    }

    void UpdateView_Main() override {
        const auto& pThing = m_pSelectBaseItemInfo;
        auto tell = [this](const std::string& szName, const std::string& szDescription) {
            SetLabelText(lbl_BuyResult_Name, szName);
            SetLabelText(lbl_BuyResult_Description, szDescription);
        };
        SetTitle(m_nTitleIdx);
        m_pFrameWork_IconSlot->SetThingIcon(pThing);
        // The kinds are tried one after another, and the first that fits writes both labels and
        // ends the refresh. A null thing fits none of them.
        if (auto p = Cast<_ItemInfo>(pThing)) return tell(ItemData(p).szOneLineName(), ItemData(p).szDesc());
        if (auto p = Cast<_MercenaryItemInfo>(pThing))
            return tell(MercenaryData(p).szName(), MercenaryData(p).szDesc());
        if (auto p = Cast<_SkillItemInfo>(pThing)) return tell(SkillData(p).szName(), SkillData(p).szDesc());
        if (auto p = Cast<_GhemInfo>(pThing)) return tell(Lang(Say::OfGlimmer, p->nGhem), Lang(Say::GotGlimmer));
        if (auto p = Cast<_CashItemInfo>(pThing)) return tell(Lang(Say::OfAmber, p->nCash), Lang(Say::GotAmber));
        if (auto p = Cast<_PointItemInfo>(pThing)) {
            // Points replace the icon set above, since skill points and lore points share one
            // record type and differ only by nPointType.
            m_pFrameWork_IconSlot->SetIcon(p->nPointType == POST_TYPE::SKILLPOINT ? "MainFrame_Icon4"
                                                                                  : "MainFrame_Icon5");
            return tell(Amount(p->nCnt),
                        Lang(p->nPointType == POST_TYPE::SKILLPOINT ? Say::GotSkillPoints : Say::GotLorePoints));
        }
        // Clears both labels, or the words for the previous thing would stand beside the new icon.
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
        // The message can come before the window has been built, and then there are no slots to
        // fill.
        if (!p || !m_bIsReady) return;
        Show();
        ShowRewards(m_lstIconSlotz, p->rewardz);
        DoFx(trn_Item_Get_Result);
        // Counts down from 7 and then closes. Since nothing here can be tapped, this is the
        // window's own way to go.
        CountDown(lbl_Item_Get_Countdown, Say::ClosesIn, 7, [this] { Hide(); });
    }
};
WINDOW(UI_Item_Get_Result)
}
