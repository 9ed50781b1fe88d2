// How a guild grows: by the points of its members, and by their dues.
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/older/guild_messages.h"
#include "screens/older/common/airplane_slots.h"
#include "screens/older/common/wing_header.h"
#include "social.h"
#include "tables/global_value.h"
#include "tables/guild.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// Takes a guild's dues through a popup and raises its level from one of two growth pages. Each of
// these windows keeps its own pointer to the guild, which TakeWing fills from arriving messages,
// so the views have to draw without one. Buttons only send a request or post a message; the result
// comes back through DoMsg, which marks the view for redrawing or tells the player how it went.
// The lobby's page sends the level-up request itself, while the older page posts a message that
// UI_Wing_Base turns into that request.
class UI_Wing_Donate_Popup : public UI_BasePopup<UI_Wing_Donate_Popup> {
    BOUND(UILabel, lbl_Wing_Donate, lbl_WingDues_Celebration, lbl_WingDues_Cost, lbl_WingDues_Cost_Value);
    BOUND(UILabel, lbl_Wing_Level_Text, lbl_Wing_Level_Point);
    BOUND_LIST(UILabel, m_lstItemNamez, "lbl_SlotItem0..2_ItemName");
    SUB_LIST(UI_SlotItem, m_lstSlotItemz, "pref_SlotItem0..2");
    SUB(UI_Flash, m_pDonate_Effect);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Cancel);
    Ptr<_FleetInfo> m_pFleetInfo;

public:
    static void SetPopup() {
        // Meant as the callback of the popup's loading: the message is posted only once there is
        // an instance to receive it, and DoMsg answers it with Show().
        if (CheckInstance()) Post<_Msg4Client_UI_Wing_Donate_Popup>();
    }

private:
    void FrameWorkInit() override {
        SetTitle(Say::GuildDues);
        // Confirming only sends the request. The popup stays open until the answer reaches DoMsg,
        // which closes it on success and failure alike.
        m_pFrameWork_Button_TypeC_Confirm->Set(Say::OK, _MsgMgr::ReqFleetMonthlyFee);
        m_pFrameWork_Button_TypeC_Cancel->Set(Say::Cancel, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Taken before the readiness check, so that a guild arriving while the popup is still
        // being set up is kept.
        if (TakeWing(pThePacket, m_pFleetInfo)) m_bNeedRefresh = true;
        if (!m_bIsReady) return;
        if (As<_Msg4Client_UI_Wing_Donate_Popup>(pThePacket)) Show();
        if (auto* p = As<SM_K7_Req_FleetMonthlyFee>(pThePacket)) {
            if (p->nErrCode == ERRCODE::SUCCESS) m_pDonate_Effect->Play();
            TellByCode(p->nErrCode, {{ERRCODE::SUCCESS, Say::DuesPaid}}, Say::DuesNotPaid);
            Hide();
        }
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_Wing_Donate, Say::PayDues},
                  {lbl_WingDues_Celebration, Say::ThanksForKeepingHallWarm},
                  {lbl_WingDues_Cost, Say::PriceOfDues}});
        SetLabelText(lbl_WingDues_Cost_Value, GlobalValue::nFleet_Monthly_FeeCash);
        // The order decides which slot shows which reward. There are three ids for the three slots
        // and three name labels, so a fourth would index past both lists.
        const int32_t nRewardz[] = {GlobalValue::nFleet_VIP_Reward_0_InfoIdx, GlobalValue::nFleet_VIP_Reward_1_InfoIdx,
                                    GlobalValue::nFleet_VIP_Reward_2_InfoIdx};
        for (size_t i = 0; i < std::size(nRewardz); ++i) {
            auto* pItem = Sheet<ItemInfo>().Find(nRewardz[i]);
            m_lstSlotItemz[i]->SetSlotItem(pItem);
            SetLabelText(m_lstItemNamez[i], pItem ? Lang(pItem->nName_Idx) : "");
        }
        auto& p = m_pFleetInfo;
        SetLabelText(lbl_Wing_Level_Text, p ? Format("LV {0}", p->fleetInfo().nLevel) : "");
        SetLabelText(lbl_Wing_Level_Point, p ? Format("{0} Point", p->fleetPointInfo().nFleetPoint) : "");
    }
};
WINDOW(UI_Wing_Donate_Popup)

// What the two pages of growth share: when the guild may grow.
class UI_BaseWingGrowth : public UI_Base {
protected:
    // Null until a message brings the guild. Now() and Next() may then be null too.
    Ptr<_FleetInfo> m_pFleetInfo;

    const GuildUpgrade* Now() const { return WingLevelRow(m_pFleetInfo); }
    const GuildUpgrade* Next() const { // at the top it is the present one
        // Falling back to the present row means that Next() is null only when Now() is. At the
        // top, both cards of the older page therefore show the same level.
        auto* pNext = WingLevelRow(m_pFleetInfo, 1);
        return pNext ? pNext : Now();
    }
    // With 1200 points and a need of 1000 this gives 200; with 800 it gives -200. Without a row it
    // gives -1, which reads as too few. The guild is dereferenced only after a row was found, so
    // this relies on WingLevelRow finding none for a null guild.
    int64_t SparePoints() const { // beyond the need; below 0 they don't suffice
        return Now() ? m_pFleetInfo->fleetPointInfo().nFleetPoint - Now()->nNeedGuildPoint : -1;
    }
    // Meeting the need exactly is enough: 1000 points of 1000 leave 0, which passes. A true result
    // also proves that Now(), and so Next(), is not null, which callers rely on.
    bool MayGrow() const {
        const FLEET_MEMBERTYPE nType = OwnMemberType();
        return SparePoints() >= 0 && (nType == FLEET_MEMBERTYPE::MASTER || nType == FLEET_MEMBERTYPE::SUBMASTER);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (TakeWing(pThePacket, m_pFleetInfo)) m_bNeedRefresh = true;
    }
};

// UI_Wing_Base_M asks for this view by its class name, written as a string, so a new name has to
// be changed there as well.
class UI_Wing_Growth_RTT : public UI_ModelView { // the keeper of the hall
    int32_t m_nTextureWidth() const override { return 626; }
    int32_t m_nTextureHeight() const override { return 442; }
    void OnShow() override { SetModel("Adviser_Keeper"); }
};
WINDOW(UI_Wing_Growth_RTT)

class UI_Wing_Growth_M : public UI_BaseWingGrowth {
    BOUND(UILabel, lbl_Wing_Now, lbl_Wing_Now_Population, lbl_Wing_Now_PopulationValue);
    BOUND(UILabel, lbl_Wing_Dues_Text, lbl_Wing_Growth_Text);
    BOUND(UIButton, btn_Wing_Detail_Dues, btn_Wing_Detail_Growth);
    BOUND(UITexture, txr_Wing_Title_PopulationIcon);
    SUB(UI_WingHeader, m_pWingHeader);
    SUB(UI_WingScores, m_pWingScores);
    SUB(UI_Wing_Growth_RTT, m_pWing_Growth_RTT);
    SUB(UI_Flash, m_pWing_Growth_Effect);
    static constexpr const char* kDuesPopup = "UI_Wing_Donate_Popup";

    void InitSetting() override {
        // Loaded here without a callback, so nothing opens it yet. A press on the dues button
        // names the same popup again, this time with SetPopup, which posts the opening message.
        _UIMgr::LoadLobbyPopup(kDuesPopup);
        SetButtonEvent(btn_Wing_Detail_Growth, [this] { OnClick_Btn_Wing_Detail_Growth(); });
        SetButtonEvent(btn_Wing_Detail_Dues, [] {
            if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Wing_Detail_Dues"))
                _UIMgr::LoadLobbyPopup(kDuesPopup, UI_Wing_Donate_Popup::SetPopup);
        });
    }
    void OnClick_Btn_Wing_Detail_Growth() {
        // MayGrow() has to come before the next line, which dereferences both the guild and Next()
        // without checking them.
        if (!DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_Wing_Detail_Growth") || !MayGrow()) return;
        // Next() falls back to the present row at the top. If the highest row is 10, a guild at
        // level 10 compares 10 >= 10 and is told so, while one at level 9 compares 9 >= 10 and
        // goes on to the request.
        if (m_pFleetInfo->fleetInfo().nLevel >= Next()->nBuildUp) return UI_Common_Popup::Tell(Say::PieceAtItsHighest);
        _MsgMgr::ReqFleetLevelUp();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        using enum ERRCODE;
        // The base takes the guild from the message first, even before this page is ready. Only
        // the effect and the popups below wait for readiness.
        UI_BaseWingGrowth::DoMsg(pThePacket);
        if (As<_Msgz4Client_UI_Wing_Upgrade>(pThePacket)) m_bNeedRefresh = true;
        auto* p = As<SM_K7_Req_FleetLevelUp>(pThePacket);
        if (!p || !m_bIsReady) return;
        // Success is shown by the effect alone. Failures go to TellByCode, where a code missing
        // from the list gets the general text.
        if (p->nErrCode == SUCCESS) return m_pWing_Growth_Effect->Play();
        TellByCode(p->nErrCode,
                   {{FLEET_LEVELUP_FAIL_PONIT, Say::GuildNeedsMorePoints},
                    {FLEET_LEVELUP_FAIL_MEMBERTYPE, Say::OnlyHeadDecides}},
                   Say::GuildCouldNotGrow);
    }
    void UpdateView_Main() override {
        m_pWingHeader->SetWing(m_pFleetInfo);
        m_pWingScores->SetWing(m_pFleetInfo);
        SetTexture(txr_Wing_Title_PopulationIcon,
                   K7DAziMgr::bIsAxis() ? "Icon_RVR_RedPiont(L)" : "Icon_RVR_BluePoint(L)");
        SetLabelText(lbl_Wing_Now, Lang(Say::GuildLevelNumber, m_pFleetInfo ? m_pFleetInfo->fleetInfo().nLevel : 0));
        SetLabelText(lbl_Wing_Now_PopulationValue, Now() ? Now()->nMemberMaxCnt : 0);
        SetTexts({{lbl_Wing_Now_Population, Say::GuildRoomFor},
                  {lbl_Wing_Dues_Text, Say::GuildDues},
                  {lbl_Wing_Growth_Text, Say::GuildGrowth}});
    }
};
WINDOW(UI_Wing_Growth_M)

// -- The older hub's: this level beside the next

class UI_WingLevelCard : public UI_Base {
    BOUND(UILabel, lbl_Level, lbl_LevelValue, lbl_Supply, lbl_Population, lbl_PopulationValue);
    BOUND_LIST(UITexture, m_lstSupplyIconz, "txr_SupplyIcon00..04");
    BOUND_LIST(UILabel, m_lstSupplyCountz, "lbl_SupplyIcon00..04");

public:
    // Fills the card from one row of the guild table. A null row is replaced by an empty one, so
    // the card shows level 0 and no members instead of keeping the texts of an earlier guild.
    void SetLevel(const GuildUpgrade* pTheRow) {
        const GuildUpgrade none{}, &row = pTheRow ? *pTheRow : none;
        SetTexts({{lbl_Level, Say::GuildLevel}, {lbl_Supply, Say::Supplies}, {lbl_Population, Say::MembersOfAll}});
        SetLabelText(lbl_LevelValue, Lang(Say::GuildLevelNumber, row.nBuildUp));
        SetLabelText(lbl_PopulationValue, row.nMemberMaxCnt);
        // Gathers the numbered columns into pairs of item and count, so that one loop can fill the
        // slots. The position in this array is also the index of the icon and its label.
        const std::pair<int32_t, int32_t> supplies[] = {{row.nNormalRewardItemInfoIdx0, row.nNormalRewardCnt0},
                                                        {row.nNormalRewardItemInfoIdx1, row.nNormalRewardCnt1},
                                                        {row.nNormalRewardItemInfoIdx2, row.nNormalRewardCnt2},
                                                        {row.nNormalRewardItemInfoIdx3, row.nNormalRewardCnt3},
                                                        {row.nNormalRewardItemInfoIdx4, row.nNormalRewardCnt4}};
        for (size_t i = 0; i < std::size(supplies); ++i) {
            // An id that finds no item clears both the icon and the count, so unused slots stay
            // blank. A found item with a count of 3 reads "x3".
            auto* pItem = Sheet<ItemInfo>().Find(supplies[i].first);
            SetTexture(m_lstSupplyIconz[i], pItem ? pItem->szIconName : Text());
            SetLabelText(m_lstSupplyCountz[i], pItem ? Format("x{0}", supplies[i].second) : "");
        }
    }
};
WINDOW(UI_WingLevelCard)

class UI_Wing_Base_Growth : public UI_BaseWingGrowth {
    BOUND(UILabel, lbl_Wing_Growth_Text, lbl_GrowthPoint, lbl_GrowthPointValue);
    BOUND(UIButton, btn_WingGrowth);
    SUB(UI_WingLevelCard, m_pWing_Now);
    SUB(UI_WingLevelCard, m_pWing_Next);

    void InitSetting() override {
        SetButtonEvent(btn_WingGrowth, [this] {
            // Posts a wish instead of sending the request. UI_Wing_Base receives it and asks the
            // server, unless its upgrade effect is still playing.
            if (MayGrow()) Post<_Msgz4Client_UI_Wing_Upgrade>();
        });
    }
    void UpdateView_Main() override {
        m_pWing_Now->SetLevel(Now());
        m_pWing_Next->SetLevel(Next());
        SetTexts({{lbl_GrowthPoint, Say::GrowthPointsNeeded}, {lbl_Wing_Growth_Text, Say::GuildGrows}});
        // The need stands in the row of the present level, not in that of the next: it is what the
        // guild must have to leave this level.
        SetLabelText(lbl_GrowthPointValue, Amount(Now() ? Now()->nNeedGuildPoint : 0));
        SetButtonEnable(btn_WingGrowth, SparePoints() > 0);
    }
};
WINDOW(UI_Wing_Base_Growth)
}
