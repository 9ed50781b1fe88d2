// The dungeons: choosing one, going in, and sweeping it with a letter.
#include "tables/dungeons.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "battle/map_mgr.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/items.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ticket_box.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// What a sweep has brought.
class UI_Dungeon_Reward_Popup : public UI_BasePopup<UI_Dungeon_Reward_Popup> {
    BOUND(Transform, trn_Dungeon_Reward_Effect, trn_Dungeon_Reward_One_Effect);
    BOUND(UILabel, lbl_Ticker_Remain);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot00..01");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Continue);

public:
    static bool Sweep(int32_t nTheDungeonIdx) { // and shows the rewards, or tells why not
        using enum ERRCODE;
        RewardList rewardz;
        // The request fills rewardz by reference. A refusal leaves before the popup is touched, so
        // a haul already on show stays as it was.
        if (!Succeeded(K7DAziMgr::pRequest()->ReqUseDungeonClearItem(nTheDungeonIdx, rewardz),
                       {{FAIL, Say::RunnerCameBack},
                        {USEDUNGEONCLEARITEM_FAIL, Say::RunnerCameBack},
                        {USEDUNGEONCLEARITEM_FAIL_NOITEM, Say::NoRunnersLeft},
                        {USEDUNGEONCLEARITEM_FAIL_NORECORD, Say::GoInOnceYourself},
                        {FAIL_INVENTORYFULL, Say::PackFullForReward}}))
            return false;
        // The haul and the dungeon are handed over before SetPopup(), because OnShow() picks its
        // effect by the number of rewards and the view reads both.
        if (auto* pPopup = Instance()) {
            pPopup->m_Rewardz = rewardz;
            pPopup->m_nDungeonIdx = nTheDungeonIdx;
        }
        SetPopup();
        return true;
    }

private:
    void FrameWorkInit() override {
        SetTitle(Say::TheHaul);
        // Sweeps the same dungeon as last time. The result can be ignored, as Sweep() has itself
        // shown the new haul or told the reason.
        m_pFrameWork_Button_TypeD_Continue->Set(Say::AnotherRunner, [this] { Sweep(m_nDungeonIdx); });
    }
    void OnShow() override {
        // The first effect is for exactly two rewards; any other number gets the second.
        Celebrate(m_Rewardz.size() == 2 ? trn_Dungeon_Reward_Effect : trn_Dungeon_Reward_One_Effect);
    }
    void UpdateView_Main() override {
        auto* pDungeon = K7DAziMgr::pUserData()->TryGetVDLDungeonPlayData(m_nDungeonIdx);
        // Without play data for the dungeon the count is taken as 0, which also turns the button
        // for another sweep off.
        const int32_t nLetters = pDungeon ? pDungeon->nRemainClearItemCnt() : 0;
        SetLabelText(lbl_Ticker_Remain, Lang(Say::RunnersLeft, nLetters));
        m_pFrameWork_Button_TypeD_Continue->SetEnabled(nLetters > 0);
        ShowRewards(m_lstIconSlotz, m_Rewardz);
    }

    RewardList m_Rewardz;
    // No dungeon until a sweep has set one; the lookup in UpdateView_Main() allows for finding
    // nothing.
    int32_t m_nDungeonIdx = -1;
};
WINDOW(UI_Dungeon_Reward_Popup)

// The chosen dungeon.
class UI_Dungeon_Context : public UI_Base {
    BOUND(Transform, trn_Dungeon_Clear_Effect);
    BOUND(UILabel, lbl_DunGeon_Name, lbl_DunGeon_Desc, lbl_DunGeon_Context_Title, lbl_DunGeon_Ranking_Title,
          lbl_DunGeon_Ranking_Context, lbl_DunGeon_Clear_Context, lbl_DunGeon_ClearTicket);
    BOUND(UITexture, txr_DunGeon_Context_BG, txr_Dungeon_Context_Bottom_BG, txr_ClearItem);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstFrameWork_IconSlotz, "pref_FrameWork_IconSlot01..04");
    SUB(UI_TicketBox, m_pTicketBox);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Ranking);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Enter);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Clear);
    SUB(UI_Common_Notice, m_pCommon_Notice_Enter);
    SUB(UI_Common_Notice, m_pCommon_Notice_Clear);

public:
    int32_t m_nDungeonIdx = 1;
    // The number has to be stored first, since the view and the ticket box both look the dungeon
    // up by it. Maps of dungeons are numbered from 101, so dungeon 3 prepares map 103. The ticket
    // box is refreshed on its own, after this view.
    void SetDungeonInfo(int32_t nTheDungeonIdx) {
        m_nDungeonIdx = nTheDungeonIdx;
        InGameMapMgr::PrepareMap(100 + nTheDungeonIdx);
        RefreshUI();
        m_pTicketBox->RefreshUI();
    }

private:
    // Looked up at each use and not kept, so it follows the chosen number. It can be null, and
    // callers have to check.
    DungeonData* GetDedoenData() const { return K7DAziMgr::pUserData()->TryGetVDLDungeonPlayData(m_nDungeonIdx); }

    void FrameWorkInit() override {
        // Both callbacks read m_nDungeonIdx when they are called, so they are set once and still
        // serve whichever dungeon is chosen later.
        m_pTicketBox->Set([this] { return GetDedoenData(); }, [this] { return BuyTicket(); });
        m_pFrameWork_Button_TypeD_Ranking->Set(Say::ShowRanking, [] { OpenPopup("UI_Ranking_Popup"); });
        m_pFrameWork_Button_TypeD_Enter->Set(Say::Enter, [this] { Enter(); });
        m_pFrameWork_Button_TypeD_Clear->Set(Say::SendWord, [this] {
            // Sweep() opens the window with the haul by itself; the effect here plays only if it
            // succeeded. The refresh after it brings the count of letters and the dots up to date.
            if (UI_Dungeon_Reward_Popup::Sweep(m_nDungeonIdx)) DoFx(trn_Dungeon_Clear_Effect);
            RefreshUI();
        });
    }
    // True only if the ticket was bought, which is what the ticket box gets back. General and
    // specific codes for the same trouble share a wording; a full stock has its own.
    bool BuyTicket() const {
        using enum ERRCODE;
        return Succeeded(K7DAziMgr::pRequest()->ReqBuyDungeonTicket(m_nDungeonIdx),
                         {{FAIL, Say::NoDungeonTicketHad},
                          {DUNGEONTICKETBUY_FAIL, Say::NoDungeonTicketHad},
                          {FAIL_CASH, Say::NoAmberForDungeonTicket},
                          {DUNGEONTICKETBUY_FAIL_CASH, Say::NoAmberForDungeonTicket},
                          {DUNGEONTICKETBUY_FAIL_FULL, Say::AllDungeonTicketsHeld}});
    }
    void Enter() const {
        using enum ERRCODE;
        Succeeded(K7DAziMgr::pRequest()->ReqStartDungeon(m_nDungeonIdx),
                  {{FAIL, Say::DoorDidNotOpen},
                   {DUNGEONSTART_FAIL, Say::DoorDidNotOpen},
                   {DUNGEONSTART_FAIL_TICKET, Say::DungeonTicketNeeded}});
        // The window around this part is closed by name: UI_Dungeon::DoMsg() compares the name
        // with its own and hides.
        Post<_Msg4Client_UI_Lobby_ClosePopup>([](auto& msg) { msg.szPopupName = "UI_Dungeon"; });
    }

    void UpdateView_Main() override {
        auto* pDungeon = GetDedoenData();
        // With no data there is nothing to draw, and the labels stay as they were.
        if (!pDungeon) return;
        auto& info = *pDungeon->infoDungeon;
        SetTexture(txr_DunGeon_Context_BG, info.szBgTexture);
        SetTexture(txr_Dungeon_Context_Bottom_BG, info.szBgTextureBottom);
        SetLabelText(lbl_DunGeon_Name, pDungeon->szName());
        SetLabelText(lbl_DunGeon_Desc, pDungeon->szDesc());
        // The line about sweeping depends on a kill on record. Without one it gives the same
        // advice as the refusal in Sweep().
        SetTexts({{lbl_DunGeon_Context_Title, Say::WhatWaitsThere},
                  {lbl_DunGeon_Ranking_Title, Say::YourBest},
                  {lbl_DunGeon_Clear_Context,
                   pDungeon->nBestKill() > 0 ? Say::RunnerBringsBestHaul : Say::GoInOnceYourself}});
        SetLabelText(lbl_DunGeon_Ranking_Context, Lang(Say::PlaceInDungeon, Amount(pDungeon->nBastScore())));
        SetLabelText(lbl_DunGeon_ClearTicket, Lang(Say::RunnersCount, pDungeon->nRemainClearItemCnt()));
        // The letter is an item of its own, named by the dungeon's table row. If it isn't found,
        // the picture gets an empty name.
        auto* pLetter = Infoz<ItemInfo>(info.nClearItemInfoIdx);
        SetTexture(txr_ClearItem, pLetter ? pLetter->szIconName : Text());
        m_lstFrameWork_IconSlotz.Fill(pDungeon->TryGetRewardList(),
                                      [](auto& slot, auto& pReward) { slot.SetItemIcon(pReward->nInfoIdx); });
        // The limit itself is enough: with a limit of 30, stage 29 is locked and stage 30 is open.
        const bool bIsLocked = K7DAziMgr::pUserData()->nBattleStage() < info.nLimitBattleStage;
        // A lock is told before a missing ticket, since waiting for a ticket would not open the
        // door.
        m_pFrameWork_Button_TypeD_Enter->SetObstacle(bIsLocked ? Lang(Say::NeedsStage, info.nLimitBattleStage)
                                                               : WaitForTicket(*pDungeon));
        // The button and its dot ask the same question, so the dot never points to a button that
        // is off.
        m_pFrameWork_Button_TypeD_Clear->SetEnabled(pDungeon->IsClearItemNoti());
        // IsEnterNoti() alone is not enough: a locked dungeon must not call for attention.
        m_pCommon_Notice_Enter->SetDot(!bIsLocked && pDungeon->IsEnterNoti());
        m_pCommon_Notice_Clear->SetDot(pDungeon->IsClearItemNoti());
    }
};
WINDOW(UI_Dungeon_Context)

// A tab for each dungeon of the table. A locked one can be looked at.
class UI_Dungeon : public UI_BasePopup<UI_Dungeon> {
    BOUND_LIST(UIButton, m_lstTabz, "btn_Dungeon_List01..05");
    BOUND_LIST(Transform, m_lstSelectz, "trn_Dungeon_Select_01..05");
    BOUND_LIST(Transform, m_lstLockz, "trn_Dungeon_Lock_01..05");
    BOUND_LIST(UILabel, m_lstNamez, "lbl_Dungeon_Name01..05");
    BOUND_LIST(UILabel, m_lstLockTextz, "lbl_Dungeon_Lock_01..05");
    BOUND_LIST(UITexture, m_lstThumbz, "txr_Dungeon_01..05");
    SUB_LIST(UI_Common_Notice, m_lstNoticez, "pref_Common_Notice_01..05");
    SUB(UI_Dungeon_Context, m_pDungeon_Context);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);

    // The entry at position i names dungeon i + 1. The loop in UpdateView_Main() runs over this
    // list and uses the same index for the widgets, so a new name also needs a sixth widget in
    // each of them.
    static constexpr int32_t kNames[] = {Say::CellarOfNames, Say::GrindingMill, Say::DarkHives, Say::FourthDoor,
                                         Say::FifthDoor};

    void FrameWorkInit() override {
        SetTitle(Say::DungeonsTitle);
        m_pFrameWork_Tip->Set(Say::TipTitleDungeons, Say::TipDungeons);
        // Each handler captures its own number: n++ hands over the value before the step, so the
        // first tab gets 1 and the fifth gets 5. A capture by reference would outlive the loop's
        // counter.
        for (int32_t n = 1; auto& pTab : m_lstTabz) SetButtonEvent(pTab, [this, n = n++] { SetDungeonInfo(n); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Lobby_ClosePopup>(pThePacket); p && p->szPopupName == name) Hide();
    }
    void OnShow() override {
        // Each opening starts at the first dungeon, whichever was chosen before.
        SetDungeonInfo(1);
        Every(1, [this] { RefreshUI(); }); // the dots follow tickets and letters
    }
    // The inner part comes first, because this window keeps no choice of its own:
    // UpdateView_Main() reads the number from there to mark the selected tab.
    void SetDungeonInfo(int32_t nTheDungeonIdx) {
        m_pDungeon_Context->SetDungeonInfo(nTheDungeonIdx);
        RefreshUI();
    }
    void UpdateView_Main() override {
        using namespace K7DAzi::Util;
        for (int32_t i = 0; i < std::ssize(kNames); ++i) {
            // Relies on the notice positions of the dungeons following one another in the enum:
            // for i = 2 it is the one two after DUNGEON_1.
            const auto nPos = VDL_UINOTI_POS(Int(VDL_UINOTI_POS::DUNGEON_1) + i);
            // A dungeon missing from the table loses its tab, but the tabs behind it keep their
            // places and numbers.
            SetActive(m_lstTabz[i], Sheet<DungeonInfo>().Find(i + 1) != nullptr);
            SetActive(m_lstSelectz[i], m_pDungeon_Context->m_nDungeonIdx == i + 1);
            // Only shows the lock. The tab can still be pressed, and the stage limit is applied to
            // the button for entering.
            SetActive(m_lstLockz[i], !IsSystemOpen(nPos));
            SetLabelText(m_lstNamez[i], Lang(kNames[i]));
            SetLabelText(m_lstLockTextz[i], Lang(Say::DungeonOpensAtStage, GetSystemOpenStage(nPos)));
            // Two digits with a leading zero, counted from 1: i = 0 gives btn_Dungeon_Thumb01.
            SetTexture(m_lstThumbz[i], Format("btn_Dungeon_Thumb{0:D2}", i + 1));
            m_lstNoticez[i]->SetDot(IsVDLUINoti(nPos));
        }
    }
};
WINDOW(UI_Dungeon)
}
