// The world bosses: which of them is there, what it brings, and the way to it.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "battle/map_mgr.h"
#include "core/result_codes.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "texts/contents.h"
#include "texts/tips.h"
#include "ticket_box.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"
#include <ranges>

namespace KVR7 {

// Else a hero who may not fight it has left its stages behind.
static bool IsAhead(const WorldBossNpcData& boss) {
    // The limit itself is enough: with a limit of 50, a hero at stage 49 still has the boss ahead,
    // one at stage 50 does not. The callers use this for a boss that is closed, to tell "not yet"
    // from "gone".
    return K7DAziMgr::pUserData()->nBattleStage() < boss.nLimitBattleStage();
}

class UI_WorldBoss_ListItem : public UI_Base {
    BOUND(Transform, trn_WorldBoss_Lock, trn_WorldBoss_Select, trn_WorldBoss_Hunted, trn_WorldBoss_Survival);
    BOUND(UILabel, lbl_WorldBoss_Name, lbl_WorldBoss_State, lbl_WorldBoss_Level);
    BOUND(UIButton, btn_WorldBoss_Select);
    BOUND(UITexture, txr_WorldBoss_Portrait, txr_WorldBoss_BackTexture);

public:
    // Fills one row from a boss. The row keeps no boss as a field; whatever its button needs later
    // is captured in the event set here, so each refill must set that event anew.
    void SetData(const WorldBossNpcData& boss, bool bIsSelected) {
        using enum BOSSDUNGEON_BOSS_STATE;
        SetLabelText(lbl_WorldBoss_Name, boss.szName());
        SetLabelText(lbl_WorldBoss_Level, Lang(Say::NeedsStage, boss.nLimitBattleStage()));
        SetLabelText(lbl_WorldBoss_State, StateText(boss));
        SetTexture(txr_WorldBoss_Portrait, boss.infoAirplane->szPortraitTexture);
        SetTexture(txr_WorldBoss_BackTexture, boss.infoWorldBossNpcInfo->szBtnBgTexture);
        // At most one of these three marks shows. A boss in state OPEN gets none of them and is
        // told apart by its state text alone.
        SetActive(trn_WorldBoss_Lock, boss.nState() == CLOSE);
        SetActive(trn_WorldBoss_Survival, boss.nState() == ALIVE);
        SetActive(trn_WorldBoss_Hunted, boss.nState() == DIE);
        SetActive(trn_WorldBoss_Select, bIsSelected);
        // The boss is captured by value, so a click still has its data after the list that filled
        // the row is gone. The click changes nothing here: it posts a message, and UI_WorldBoss
        // picks the index out of it in DoMsg and redraws the rows.
        SetButtonEvent(btn_WorldBoss_Select, [boss] {
            Post<_Msg4Client_WorldBoss_Slot_Select>([&](auto& msg) { msg.m_WorldBossNpcData = boss; });
        });
    }

private:
    static std::string StateText(const WorldBossNpcData& boss) {
        switch (boss.nState()) {
        case BOSSDUNGEON_BOSS_STATE::ALIVE: return Lang(Say::BossAwake);
        case BOSSDUNGEON_BOSS_STATE::OPEN: return Lang(Say::BossWaiting);
        // A fallen boss shows the time left until it returns in place of a word.
        case BOSSDUNGEON_BOSS_STATE::DIE: return ClockText(boss.nRemainRespawn());
        default: return Lang(IsAhead(boss) ? Say::BossNotYet : Say::BossGone);
        }
    }
};
WINDOW(UI_WorldBoss_ListItem)

class UI_WorldBoss : public UI_BasePopup<UI_WorldBoss> {
    BOUND(UILabel, lbl_WorldBoss_RewardTime, lbl_WorldBoss_RewardContext, lbl_WorldBoss_Reward, lbl_WorldBoss_Share,
          lbl_WorldBoss_Name, lbl_WorldBoss_Recommand_Power, lbl_WorldBoss_OpenStage);
    BOUND(UITexture, txr_WorldBossBG);
    SUB_LIST(UI_WorldBoss_ListItem, m_lstWorldBoss_ListItemz, "pref_WorldBoss_ListItem01..05");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..05");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstShareSlotz, "pref_FrameWork_IconSlot_Share01..04");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_TicketBox, m_pTicketBox);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    static WorldBossDungeonData& Bosses() { return K7DAziMgr::pUserData()->GetWorldBossData(); }
    // The number serves twice: OnShow looks for the smallest to choose a boss, and ObstacleTo
    // picks its text by it. A change to the values must suit both.
    static int32_t StepsAway(const WorldBossNpcData& boss) { // 0: the hero can go there now; 1: it comes back
        using enum BOSSDUNGEON_BOSS_STATE;
        return boss.nState() == CLOSE ? 2 : boss.nState() == DIE ? 1 : 0;
    }
    // An empty text means that nothing stands in the way. Even a boss that is there can be out of
    // reach for want of a ticket, so step 0 still asks WaitForTicket, which gives the time to the
    // next one.
    static std::string ObstacleTo(const WorldBossNpcData& boss) {
        if (StepsAway(boss) == 0) return WaitForTicket(Bosses());
        if (StepsAway(boss) == 1) return Lang(Say::BackInSeconds, ClockText(boss.nRemainRespawn()));
        return IsAhead(boss) ? Lang(Say::NeedsStage, boss.nLimitBattleStage()) : Lang(Say::BossGone);
    }
    // The result goes back to the ticket box, which plays its effect only on true. FAIL and
    // BOSSDUNGEONTICKETBUY_FAIL share one text, while lacking cash and holding every ticket have
    // their own.
    static bool BuyTicket() {
        using enum ERRCODE;
        return Succeeded(Bosses().ReqBuyTicket(), {{FAIL_CASH, Say::NoAmberForBossTicket, true},
                                                   {FAIL, Say::NoBossTicketHad},
                                                   {BOSSDUNGEONTICKETBUY_FAIL, Say::NoBossTicketHad},
                                                   {BOSSDUNGEONTICKETBUY_FAIL_FULL, Say::AllBossTicketsHeld}});
    }

    void FrameWorkInit() override {
        SetTitle(Say::GreatUnlit);
        m_pFrameWork_Tip->Set(Say::TipTitleGreatUnlit, Say::TipGreatUnlit);
        // The boss data is looked up again at each call, so the box holds no pointer to it between
        // redraws.
        m_pTicketBox->Set([] { return &Bosses(); }, BuyTicket);
        m_pFrameWork_Button_TypeD->Set(Say::FightGreatUnlit, [this] { // the HUD tells how the web answers
            // The index is read at the click, not when the button is set up, so it is the boss
            // chosen last. The window closes without waiting for an answer.
            K7DAziMgr::pRequest()->ReqStartWorldBossDungeon(m_nSelectedBossIdx);
            Hide();
        });
    }
    void OnShow() override {
        const auto bossz = Bosses().bossNpcz();
        const auto strongestFirst = bossz | std::views::reverse;
        // Among equals min_element returns the first, and the list is reversed, so the last boss
        // of the list wins. With steps 0, 0, 2 for the first, second and third boss, the search
        // sees 2, 0, 0 and takes the second.
        const auto pNext = std::ranges::min_element(strongestFirst, {}, StepsAway);
        m_nSelectedBossIdx = pNext == strongestFirst.end() ? -1 : pNext->nBossIdx();
        m_pFrameWork_PageButton->SetNowPage(0, false);
        // The choice above rests on the data already held; this asks for the current state each
        // time the window opens.
        K7DAziMgr::pRequest()->ReqVDLWorldBossState();
        InGameMapMgr::PrepareMap(203);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_WorldBoss_Slot_Select>(pThePacket); p && p->m_WorldBossNpcData) {
            m_nSelectedBossIdx = p->m_WorldBossNpcData->nBossIdx();
            m_bNeedRefresh = true;
        }
        // The result of a boss run means the states held here are out of date, so they are asked
        // for again.
        if (auto* p = As<SM_VD_Req_DungeonResult>(pThePacket); p && p->bIsBossDungeon) // it has fallen
            K7DAziMgr::pRequest()->ReqVDLWorldBossState();
    }

    void UpdateView_Main() override {
        m_pFrameWork_PageButton->Fill(m_lstWorldBoss_ListItemz, Bosses().bossNpcz(), [this](auto& row, auto& boss) {
            row.SetData(boss, boss.nBossIdx() == m_nSelectedBossIdx);
        });
        SetTexts({{lbl_WorldBoss_RewardTime, Say::EverybodyFightsSameBoss},
                  {lbl_WorldBoss_RewardContext, Say::ShareComesByPost},
                  {lbl_WorldBoss_Reward, Say::ForTheLastBlow},
                  {lbl_WorldBoss_Share, Say::ForEverybodyWhoHit}});
        // The index may be -1, or may no longer match a boss, so what comes back is tested before
        // each use below.
        const auto boss = Bosses().GetBossNpc(m_nSelectedBossIdx);
        m_pFrameWork_Button_TypeD->SetObstacle(boss ? ObstacleTo(*boss) : "");
        // Having no boss is not an obstacle with a text of its own, so the button is turned off
        // here, after the empty text has been set.
        if (!boss) m_pFrameWork_Button_TypeD->SetEnabled(false);
        m_pCommon_Notice->SetDot(boss && boss->IsNoti());
        if (boss) UpdateView_SelectedWorldBoss(*boss);
    }
    // Called only with a boss that was found. It fills two reward lists: one for the last blow,
    // one for everybody who took part.
    void UpdateView_SelectedWorldBoss(const WorldBossNpcData& boss) {
        SetLabelText(lbl_WorldBoss_Name, boss.szName());
        SetLabelText(lbl_WorldBoss_OpenStage, Lang(Say::BossOpensAtStage, boss.nLimitBattleStage()));
        const int64_t nPower = boss.nRecommendPower();
        // A power of zero or less counts as no suggestion and leaves the label blank.
        SetLabelText(lbl_WorldBoss_Recommand_Power, nPower > 0 ? Lang(Say::SuggestedPower, Amount(nPower)) : "");
        SetTexture(txr_WorldBossBG, boss.infoWorldBossNpcInfo->szBgTexture);
        ShowRewards(m_lstIconSlotz, boss.rewardz());
        ShowRewards(m_lstShareSlotz, boss.joinrewardz());
    }

    // -1 while no boss is chosen, which is also what OnShow sets when the list is empty.
    int32_t m_nSelectedBossIdx = -1;
};
WINDOW(UI_WorldBoss)
}
