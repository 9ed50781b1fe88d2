/*
 * Short-lived windows over the fight: the count of risen power, the offer of better gear, the boss
 * banner and the advice after a death. The last three wait for a server message or for being
 * shown, fill their labels and close by a timer. The power count is a coroutine started through
 * Tell, and the gear offer calls it when the hero's total has grown since the offer came. Timers
 * and routines go by name, so whoever shows a window again must mind what is still running under
 * that name.
 */
#include "notices.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "core/result_codes.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "texts/battle.h"
#include "texts/hud.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

WINDOW(UI_BattlePower_UP)

void UI_BattlePower_UP::Tell(int64_t nTheOldTotalPower, int64_t nTheNewTotalPower) {
    // With no instance the news is simply dropped. The routine goes by a fixed name, so a second
    // call takes the place of the first and two counts never write to the same label.
    if (auto* p = Instance())
        p->Restart("Do_UI_BattlePower_UP_Show", p->Do_UI_BattlePower_UP_Show(nTheOldTotalPower, nTheNewTotalPower));
}
Routine UI_BattlePower_UP::Do_UI_BattlePower_UP_Show(int64_t nTheOldTotalPower, int64_t nTheNewTotalPower) {
    constexpr int64_t kSteps = 10;
    const int64_t nPlusPower = nTheNewTotalPower - nTheOldTotalPower;
    Show();
    SetTexts({{lbl_BattlePower, Say::HeroPower}});
    SetLabelText(lbl_BattlePower_Up_value, Amount(nPlusPower));
    for (int64_t i = 1; i <= kSteps; ++i) {
        // Multiplying before dividing makes the last step land on the new total. From 1000 to 1025
        // the first step shows 1000 + 25 * 1 / 10 = 1002 and the tenth 1025; dividing first would
        // stop at 1020. Ten waits of 0.1 make up the second.
        SetLabelText(lbl_BattlePower_Value, Amount(nTheOldTotalPower + nPlusPower * i / kSteps));
        co_await Seconds(0.1);
    }
    Hide();
}

// Offers to put on a thing that is better than what the hero wears. Five seconds of silence count as yes.
class UI_InGame_Item_Gain : public UI_Base {
    BOUND(Transform, trn_InGame_Item_Gain, trn_Item_Gain_Stat_My_Plus);
    BOUND(UILabel, lbl_SlotItem, lbl_ItemGain_Stat_My_Plus);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    // Only its database index is used later. The item is looked up anew when the offer is taken,
    // since the pack may have changed by then.
    ItemData m_RecommendItemData;
    int64_t m_nOldTotalPower = 0; // as the offer came: the service may be quicker with putting it on

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC->Set(Say::PutItOn, [this] { OnCallback_FrameWork_Button_TypeC(); });
    }
    void OnHide() override { SetActive(trn_InGame_Item_Gain, false); }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_VD_Msg_RecommendEquipItem>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            // A missing record is looked up as -1. That matters for the worn one, as the place may
            // be empty.
            auto owned = [](auto& pItem) { return K7DAziMgr::pUserData()->TryGetItemData(pItem ? pItem->nDBIdx : -1); };
            const ItemData item = owned(p->recommendItem), worn = owned(p->equippedItem);
            // Offer has to agree before the icon and the number are touched. An item the user data
            // doesn't hold, or a window that isn't ready, ends it here with nothing shown.
            if (!item || !Offer(item, item.szName())) return;
            m_pFrameWork_IconSlot->SetItemIcon(item);
            // The gain over what is worn: 1200 against 900 shows 300. With nothing worn the item's
            // whole power counts as gain.
            SetLabelText(lbl_ItemGain_Stat_My_Plus, Amount(item.GetVDLPower() - (worn ? worn.GetVDLPower() : 0)));
        }
        // This way in carries no owned item, so Offer gets an empty one and hides the line with
        // the gain.
        if (auto* p = As<_Msg4Client_InGame_Gain>(pThePacket); p && Offer(ItemData(), "테스트 아이템"))
            m_pFrameWork_IconSlot->SetItemIcon(p->nItemInfo);
    }

    // Returns false when the window isn't ready, and callers then leave the widgets alone. The
    // item and the old total are stored before the timer starts, because its callback reads both.
    bool Offer(const ItemData& item, std::string_view szName) {
        if (!m_bIsReady) return false;
        m_RecommendItemData = item;
        m_nOldTotalPower = K7DAziMgr::pUserData()->GetVDLTotalPower();
        Show();
        DoFx(trn_InGame_Item_Gain);
        SetActive(trn_Item_Gain_Stat_My_Plus, bool(item));
        SetLabelText(lbl_SlotItem, szName);
        PlaySound("Get_Item1");
        // Silence runs the same callback as the button, so both ways equip, tell and hide alike.
        After(
            5, [this] { OnCallback_FrameWork_Button_TypeC(); }, "Timer_Hide");
        return true;
    }

    // Something still better may have been put on meanwhile.
    void OnCallback_FrameWork_Button_TypeC() {
        auto& my = *K7DAziMgr::pUserData();
        if (const ItemData item = my.TryGetItemData(m_RecommendItemData.nDBIdx())) {
            // The place is worked out against what is worn now and not what was worn when the
            // offer came. NOT_EQUIPPED means that no place wants the item any more, and then no
            // request goes out.
            const auto nPos = K7DAzi::Util::FindRecommendEquipPos(item.itemInfo, my.pcinfo->dicEquipped);
            if (!item.isEquipped() && nPos != ITEM_EQUIPPOS::NOT_EQUIPPED)
                K7DAziMgr::pRequest()->ReqVDLItemEquip(item.nDBIdx(), nPos);
        }
        // Compares with the total kept by Offer: 5000 then and 5300 now counts up from 5000. An
        // equal or lower total is passed over in silence, and the window closes either way.
        if (my.GetVDLTotalPower() > m_nOldTotalPower) UI_BattlePower_UP::Tell(m_nOldTotalPower, my.GetVDLTotalPower());
        Hide();
    }
};
WINDOW(UI_InGame_Item_Gain)

// The banner of a stage's boss.
class UI_InGame_Boss_Entrance : public UI_Base {
    BOUND(Transform, trn_Boss_Entrance_Animation);
    BOUND(UILabel, lbl_Boss_Name, lbl_Boss_Stage);
    BOUND(UITexture, txr_Boss_Portrait);

    int32_t m_nBossInfoIdx = -1;

    void InitSetting() override {
        // The wait of 4.5 seconds begins when the scaling ends, so the banner stays up for the
        // length of the tween and the wait together.
        trn_Boss_Entrance_Animation->GetGameObject().Get<TweenScale>()->onFinished.Set([this] {
            After(
                4.5, [this] { Hide(); }, "DoFx_Anim");
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_VD_Msg_FieldBossStart>(pThePacket);
        if (!p || p->nErrCode != ERRCODE::SUCCESS) return;
        // Stored before Show, because UpdateView_Main looks the boss up by this index and not by
        // the packet.
        m_nBossInfoIdx = p->nBossInfoIdx;
        Show();
        // A wait left from an earlier boss would close this banner too soon: a second boss 4
        // seconds into it would be gone half a second later.
        StopRoutine("DoFx_Anim");
        PlaySound("Boss_Appear", 1.4f);
        DoFx(trn_Boss_Entrance_Animation);
    }
    void UpdateView_Main() override {
        auto* pBoss = Infoz<AirplaneInfo>(m_nBossInfoIdx);
        if (!pBoss)
            return DebugEx::LogWarning("ERR~~!! if (TempAirplaneInfo == null) m_nBossInfoIdx {0}", m_nBossInfoIdx);
        SetLabelText(lbl_Boss_Name, Lang(pBoss->nAirplaneNameIdx));
        // The stage number is the user's current one; the message is only asked for the boss.
        SetLabelText(lbl_Boss_Stage, Lang(Say::BossOfStage, K7DAziMgr::pUserData()->nBattleStage()));
        SetTexture(txr_Boss_Portrait, pBoss->szPortraitTexture);
    }
};
WINDOW(UI_InGame_Boss_Entrance)

// The hero has fallen: four ways to grow stronger.
class UI_InGame_Death_Notice_Popup : public UI_BasePopup<UI_InGame_Death_Notice_Popup> {
    BOUND(UILabel, lbl_Death_Notice_Context);
    BOUND_LIST(UIButton, m_lstButtonz,
               "btn_Notice_QuickClear btn_Notice_Upgrade btn_Notice_Promotion btn_Notice_Forging");
    BOUND_LIST(UILabel, m_lstCaptionz,
               "lbl_Notice_QuickClear lbl_Notice_Upgrade lbl_Notice_Promotion lbl_Notice_Forging");
    BOUND_LIST(Transform, m_lstLockz, "trn_Notice_Lock01..04");

    struct Way {
        const char* szPopup;
        int32_t nCaptionIdx;
        // Empty for a way that has no lock at all.
        std::optional<VDL_UINOTI_POS> nLockPos; // as on the HUD
    };
    // The index ties each entry to the button, caption and lock of the same number. A new or moved
    // way needs the same change in all three lists above.
    static constexpr Way kWays[] = {{"UI_InGame_QuickClear_Popup", Say::QuickMarch, {}},
                                    {"UI_WeaponLab_Popup", Say::TryHarness, VDL_UINOTI_POS::UPGRADE},
                                    {"UI_Character_Promotion_Popup", Say::TryPromotion, VDL_UINOTI_POS::PROMOTION},
                                    {"UI_Forging_Popup", Say::TryForge, VDL_UINOTI_POS::FORGING}};

    void InitSetting() override {
        SetTitle(Say::YouFell);
        for (size_t i = 0; i < std::size(kWays); ++i)
            SetButtonEvent(m_lstButtonz[i], [this, i] {
                OpenPopup(kWays[i].szPopup);
                Hide();
            });
    }
    void OnShow() override {
        After(
            5, [this] { Hide(); }, "DoClose");
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Death_Notice_Context, Say::SomebodyCarriedYouBack}});
        for (size_t i = 0; auto& way : kWays) {
            // The test for a value comes first, so the quick march, which has no lock position, is
            // never locked. For the same reason the dereference in the caption below is reached
            // only when there is a position.
            const bool bIsLocked = way.nLockPos && !K7DAzi::Util::IsSystemOpen(*way.nLockPos);
            SetButtonLockOn(m_lstButtonz[i], m_lstLockz[i], bIsLocked);
            // The index moves on here, at its last use in the round; the button and the lock above
            // still need the old value.
            SetLabelText(m_lstCaptionz[i++],
                         bIsLocked ? Lang(Say::OpensAtStage, K7DAzi::Util::GetSystemOpenStage(*way.nLockPos))
                                   : Lang(way.nCaptionIdx));
        }
    }
};
WINDOW(UI_InGame_Death_Notice_Popup)
}
