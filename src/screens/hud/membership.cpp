// The three passes of the store, which pay every day. What follows a purchase is the store's to tell.
#include "core/result_codes.h"
#include "platform/iap_mgr.h"
#include "records/shop_messages.h"
#include "screens/shop/offer.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/popup.h"

namespace KVR7 {

// One row of the window. SetSlotIdx picks its record once, and the drawing, the buying and the
// answer to a purchase read that record afterwards.
class UI_InGame_MemberShip_ListItem : public UI_Base {
    BOUND(UILabel, lbl_MemberShip_Name, lbl_MemberShip_CashNotice, lbl_MemberShip_CashValue,
          lbl_MemberShip_Resource_Title, lbl_MemberShip_Purchase, lbl_MemberShip_Price);
    BOUND(UIButton, btn_MemberShip_Purchase);
    BOUND(UITexture, txr_InGame_MemberShip_BG);
    BOUND(Transform, trn_MemberShip_Effect);
    BOUND_LIST(Transform, m_lstResourcez, "trn_MemberShip_Resource01..04");
    BOUND_LIST(UITexture, m_lstResource_Iconz, "txr_Resource_Icon_01..04");
    BOUND_LIST(UILabel, m_lstResource_Namez, "lbl_Resource_Name01..04");
    BOUND_LIST(UILabel, m_lstResource_Valuez, "lbl_Resource_Value01..04");

public:
    // The slot number is itself the key into the table: the third row asks for record 2. When
    // there is no such record, a warning is logged and UpdateView_Main returns early, so the row
    // keeps whatever its frame came with.
    void SetSlotIdx(int32_t nTheSlotIdx) {
        m_MembershipDailyRewardInfo = Infoz<MembershipDailyRewardInfo>(nTheSlotIdx);
        if (!m_MembershipDailyRewardInfo) DebugEx::LogWarning("ERR~~!! SetSlotIdx(int nTheSlotIdx) [{0}]", nTheSlotIdx);
        RefreshUI(true);
    }

private:
    // Points into the table and is not owned here. It is null before SetSlotIdx and after a failed
    // lookup, so each user tests it first.
    const MembershipDailyRewardInfo* m_MembershipDailyRewardInfo = nullptr;

    void InitSetting() override {
        // The record is read at the tap and not when the handler is set, so it doesn't matter that
        // the slot number may come later.
        SetButtonEvent(btn_MemberShip_Purchase, [this] {
            if (!m_MembershipDailyRewardInfo) return;
            if (auto* pProduct = Infoz<IAP4CashInfo>(m_MembershipDailyRewardInfo->nIAPInfoIdx)) _IAPMgr::Buy(*pProduct);
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_IAP>(pThePacket);
        if (!p) return;
        // An answer for another product, or a failed one, still asks for a redraw, because the
        // doubled cash below hangs on HasNeverBought(). Only the effect is kept for this row's own
        // success while it is on show.
        m_bNeedRefresh = true;
        auto* pPass = m_MembershipDailyRewardInfo;
        if (m_bIsShow && p->nErrCode == ERRCODE::SUCCESS && pPass && pPass->nIAPInfoIdx == p->nIAPInfoIdx) DoFx();
    }
    void DoFx() { UI_Base::DoFx(trn_MemberShip_Effect); }
    void UpdateView_Main() override {
        if (!m_MembershipDailyRewardInfo) return;
        auto& pass = *m_MembershipDailyRewardInfo;
        SetTexts({{lbl_MemberShip_Name, pass.nNameIdx},
                  {lbl_MemberShip_CashNotice, Say::RightAway},
                  {lbl_MemberShip_Resource_Title, Say::EveryDayForMonth},
                  {lbl_MemberShip_Purchase, Say::Buy}});
        auto* pProduct = Infoz<IAP4CashInfo>(pass.nIAPInfoIdx);
        // Without a product record there is no store price to ask for, so the pass's own price
        // string stands in.
        SetLabelText(lbl_MemberShip_Price, pProduct ? _IAPMgr::PriceText(*pProduct) : Lang(pass.nPriceStringIdx));
        // A pass of 500 cash reads 1000 as long as HasNeverBought() holds, and 500 afterwards.
        SetLabelText(lbl_MemberShip_CashValue, pass.nCashValue * (HasNeverBought() ? 2 : 1));
        SetTexture(txr_InGame_MemberShip_BG, pass.szIconThumb);
        ShowResource(0, pass.nRewardInfoIdx0, pass.nRewardCnt0, pass.szIconName0);
        ShowResource(1, pass.nRewardInfoIdx1, pass.nRewardCnt1, pass.szIconName1);
        ShowResource(2, pass.nRewardInfoIdx2, pass.nRewardCnt2, pass.szIconName2);
        ShowResource(3, pass.nRewardInfoIdx3, pass.nRewardCnt3, pass.szIconName3);
    }
    // The item decides whether place i shows at all. An index without an item hides the place and
    // returns before the name is read through a null pointer.
    void ShowResource(size_t i, int32_t nItemInfoIdx, int32_t nCnt, const Text& szIconName) {
        auto* pItem = Infoz<ItemInfo>(nItemInfoIdx);
        SetActive(m_lstResourcez[i], pItem != nullptr);
        if (!pItem) return;
        SetTexture(m_lstResource_Iconz[i], szIconName);
        SetLabelText(m_lstResource_Namez[i], Lang(pItem->nName_Idx));
        SetLabelText(m_lstResource_Valuez[i], nCnt);
    }
};
WINDOW(UI_InGame_MemberShip_ListItem)

class UI_InGame_MemberShip : public UI_BasePopup<UI_InGame_MemberShip> {
    SUB_LIST(UI_InGame_MemberShip_ListItem, m_lstListItemz, "pref_InGame_MemberShip_ListItem01..03");

    void FrameWorkInit() override {
        SetTitle(Say::Membership);
        for (int32_t i = 0; auto& row : m_lstListItemz) row->SetSlotIdx(i++);
    }
};
WINDOW(UI_InGame_MemberShip)
}
