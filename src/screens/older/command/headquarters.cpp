// The headquarters: their level, the supplies that they bring, and the tacticians.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "counter_screen.h"
#include "records/older/profile_messages.h"
#include "records/pilot.h"
#include "scenes/older/npc_standing.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tacticians.h"
#include "texts/town.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// Supplies only the size of the picture, 445 by 512, and the model's name; the drawing itself
// stays with UI_ModelView.
class UI_Command_Base_RTT : public UI_ModelView {
    int32_t m_nTextureWidth() const override { return 445; }
    int32_t m_nTextureHeight() const override { return 512; }
    void InitSetting() override { SetModel("Adviser_Keeper"); }
};
WINDOW(UI_Command_Base_RTT)

class UI_Command_Level : public UI_Base { // what the headquarters bring at one level
    BOUND(UILabel, lbl_Command_Base, lbl_Command_Level, lbl_Command_List, lbl_Command_Ghem, lbl_Command_GhemValue);
    BOUND_LIST(UILabel, m_lstItemz, "lbl_Command_Item0..2");
    BOUND_LIST(UILabel, m_lstItemValuez, "lbl_Command_ItemValue0..2");

public:
    // Writes each label on each call, so that nothing of an earlier row stays behind: a null pRow
    // gives "-" for the level and the amount and blanks the item lines. The command base calls it
    // twice in a refresh, so that level 3 gives one panel "Lv3" and the other "Lv4".
    void Set(int32_t nTheHeadingIdx, int32_t nTheLevel, const HeadquartersUpgrade* pRow) { // null: there is none such
        SetTexts({{lbl_Command_Base, nTheHeadingIdx},
                  {lbl_Command_List, Say::WhatCommandPostBrings},
                  {lbl_Command_Ghem, Say::CommandPostGlimmer}});
        SetLabelText(lbl_Command_Level, pRow ? Format("Lv{0}", nTheLevel) : "-");
        SetLabelText(lbl_Command_GhemValue, pRow ? Amount(pRow->nRewardGhem) : "-");
        using Row = HeadquartersUpgrade;
        // Goes through three pointers to members, so that one body serves the three item columns.
        // i is raised in the write of the second label, which therefore has to stay the last use
        // of it. A column without an item leaves its line blank and the others don't move up:
        // items in the first and third leave the middle line empty.
        for (size_t i = 0;
             auto nItem : {&Row::nRewardItemInfoIdx_0, &Row::nRewardItemInfoIdx_1, &Row::nRewardItemInfoIdx_2}) {
            auto* pItem = pRow ? Infoz<ItemInfo>(pRow->*nItem) : nullptr;
            SetLabelText(m_lstItemz[i], pItem ? Lang(Say::PieceOfGear) : "");
            SetLabelText(m_lstItemValuez[i++], pItem ? Lang(pItem->nName_Idx) : "");
        }
    }
};
WINDOW(UI_Command_Level)

class UI_Command_Supplies_ItemList : public UI_Base { // something that waits to be fetched
    BOUND(UILabel, lbl_Command_Supplies_Name, lbl_Command_Supplies_Date);
    BOUND(UITexture, txr_Command_Supplies_Icon);

public:
    // Assigned from outside when a page is filled; the row reads it at its next refresh.
    Ptr<_HeadquartersReward> m_pReward;

private:
    void UpdateView_Main() override {
        // An entry that is null or has the index -1 holds nothing to show and hides quietly. An
        // index that the item sheet doesn't know is logged first, since the answer and the sheet
        // then disagree.
        if (!m_pReward || m_pReward->nItemInfoIdx == -1) return Hide();
        auto* pItem = Sheet<ItemInfo>().Find(m_pReward->nItemInfoIdx);
        if (!pItem) {
            DebugEx::LogWarning(
                "Err~~!! UI_Command_Supplies_ItemList UpdateView if(m_ItemInfoz.ContainsKey(szTemp) == false) [{0}]",
                m_pReward->nItemInfoIdx);
            return Hide();
        }
        SetLabelText(lbl_Command_Supplies_Name, Lang(pItem->nName_Idx));
        SetTexture(txr_Command_Supplies_Icon, pItem->szIconName);
        // The time is turned into local time before it is split, so that all six fields belong to
        // the same converted moment. They are padded with zeros, as in 2031-04-07 09:05:03.
        const Calendar at(Clock::Local({m_pReward->nRecvUnixTime}));
        SetLabelText(lbl_Command_Supplies_Date, Format("{0:D4}-{1:D2}-{2:D2} {3:D2}:{4:D2}:{5:D2}", at.year, at.month,
                                                       at.day, at.hour, at.minute, at.second));
    }
};
WINDOW(UI_Command_Supplies_ItemList)

class UI_Command_Supply_ListItem : public UI_Base { // keeps one entry of each list of supplies, and shows nothing
public:
    // The place in the answer's list that this object keeps. It has to be set before the answer
    // comes, as DoMsg reads it only then.
    int32_t m_nIdx = 0;
    Ptr<_HeadquartersReward> m_pHeadquartersReward;

private:
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_HeadquartersRewardList>(pThePacket);
        // An index past the end clears the entry instead of keeping that of an earlier answer:
        // with m_nIdx 2, a list of three gives its third reward and a list of two gives null. The
        // cast turns a negative index into a huge one, which fails the same test.
        if (p)
            m_pHeadquartersReward = size_t(m_nIdx) < p->listRewardItemz.size() ? p->listRewardItemz[m_nIdx] : nullptr;
    }
};
WINDOW(UI_Command_Supply_ListItem)

class UI_Command_CommandBase : public UI_Base {
    BOUND(UILabel, lbl_Command_Portrait_Title, lbl_Command_RVRReward_Title, lbl_Command_RVRReward_Value,
          lbl_Command_Infor_SuppliesItem, lbl_Command_Infor_SuppliesLimit, lbl_Command_Receive_Ghem,
          lbl_Command_Receive_GhemValue, lbl_Empty);
    SUB(UI_Command_Base_RTT, m_pCommand_Base_RTT);
    SUB(UI_Flash, m_pCommand_Upgrade_Effect);
    SUB(UI_Command_Level, m_pCommand_Level_Now);
    SUB(UI_Command_Level, m_pCommand_Level_Next);
    SUB_LIST(UI_Command_Supplies_ItemList, m_lstListItemz, "pref_Command_Supplies_ItemList0..5");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_BaseUpgrade);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_BaseReceive);

    // Only the right-hand number of the label, as in "4/99"; the list is not cut to it here.
    static constexpr int32_t kMostSupplies = 99;
    List<Ptr<_HeadquartersReward>> m_lstHeadquartersRewardz; // of the last answer
    int64_t m_nRewardGhem = 0;

    // -1 while there is no player record; the callers have to reckon with it.
    static int32_t Level() { return K7DAziMgr::pPCInfo() ? K7DAziMgr::pPCInfo()->nHeadquartersUpgrade : -1; }

    void FrameWorkInit() override {
        m_pFrameWork_Button_BaseUpgrade->Set(Say::BuildCommandPost, [this] {
            // A tap while the effect plays sends nothing. The request names the level aimed at and
            // not the present one: at level 4 it asks for 5.
            if (!m_pCommand_Upgrade_Effect->m_bShowEffect) _MsgMgr::ReqHeadquartersUpgrade(Level() + 1);
        });
        m_pFrameWork_Button_BaseReceive->Set(Say::TakeSupplies, _MsgMgr::ReqHeadquartersRewardRecv);
        _MsgMgr::ReqHeadquartersRewardList();
    }
    // Asked again on each show, because the panel keeps only what the last answer held.
    void OnShow() override { _MsgMgr::ReqHeadquartersRewardList(); }

    void DoMsg(const BasePacket* pThePacket) override {
        // The list's answer alone changes what is kept here. The two others just lead to a redraw,
        // which reads the level and the amount owned afresh from K7DAziMgr. Any other message
        // returns before the flag is set, so that it costs no redraw.
        if (auto* p = As<SM_K7_Req_HeadquartersRewardList>(pThePacket)) {
            m_lstHeadquartersRewardz = p->listRewardItemz;
            m_nRewardGhem = p->nRewardGhem;
        } else if (auto* p = As<SM_K7_Req_HeadquartersUpgrade>(pThePacket)) {
            if (p->nErrCode == ERRCODE::SUCCESS && m_bIsShow) m_pCommand_Upgrade_Effect->Play();
        } else if (!As<SM_K7_Req_HeadquartersRewardRecv>(pThePacket)) {
            return;
        }
        m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Command_Portrait_Title, Say::CommandPostLevel},
                  {lbl_Command_RVRReward_Title, Say::CommandPostRealmWarPay},
                  {lbl_Command_Infor_SuppliesItem, Say::CommandPostSupplies},
                  {lbl_Command_Receive_Ghem, Say::GlimmerWon}});
        const int32_t nLevel = Level();
        auto* pNow = Sheet<HeadquartersUpgrade>().Find(nLevel);
        // Without a player record the level is -1, and -1 + 1 would look up level 0 and offer it
        // as the next one; hence the test.
        auto* pNext = nLevel < 0 ? nullptr : Sheet<HeadquartersUpgrade>().Find(nLevel + 1);
        if (!pNow || !pNext) DebugEx::LogError("No HeadquartersUpgrade for level {0} or {1}", nLevel, nLevel + 1);
        m_pCommand_Level_Now->Set(Say::LevelNow, nLevel, pNow);
        m_pCommand_Level_Next->Set(Say::LevelNext, nLevel + 1, pNext);
        SetLabelText(lbl_Command_RVRReward_Value, 0);
        // The price stands in the row of the level to be reached: at level 3 it is nUpgradeGhem of
        // row 4. Without a next row it is 0, which anyone can pay, so the button needs the test of
        // pNext as well.
        const int64_t nPrice = pNext ? pNext->nUpgradeGhem : 0, nOwned = K7DAziMgr::GetMyGhem();
        m_pFrameWork_Button_BaseUpgrade->SetPrice(pNext ? "MainFrame_Icon3" : "", nPrice, nOwned);
        m_pFrameWork_Button_BaseUpgrade->SetEnabled(pNext && nOwned >= nPrice);

        auto& supplies = m_lstHeadquartersRewardz;
        // The page button pairs rows with entries, and the lambda only stores the entry; the row
        // draws it in its own UpdateView_Main.
        m_pFrameWork_PageButton->Fill(m_lstListItemz, supplies, [](auto& row, auto& p) { row.m_pReward = p; });
        SetLabelText(lbl_Empty, supplies.empty() ? Lang(Say::CartBroughtNothingYet) : "");
        SetLabelText(lbl_Command_Infor_SuppliesLimit, Format("{0}/{1}", int32_t(supplies.size()), kMostSupplies));
        SetLabelText(lbl_Command_Receive_GhemValue, Amount(m_nRewardGhem));
        // The list alone decides this; the amount in m_nRewardGhem is not asked.
        m_pFrameWork_Button_BaseReceive->SetEnabled(!supplies.empty());
    }
};
WINDOW(UI_Command_CommandBase)

class UI_Command : public UI_BaseCounterScreen {
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_Command_Tactician, m_pCommand_Tactician);
    SUB(UI_Command_CommandBase, m_pCommand_CommandBase);
    // The numbers are the places of the tabs. The labels below are given in the same order and the
    // callback compares against these names, so the two have to be changed together.
    enum Tab : int32_t { BASE, TACTICIANS, EMPTY, COUNT };

    Routine Initialize() override {
        _UIMgr::LoadLobbyPopup("UI_Command_Supplies_Popup"); // it has to be there when the supplies come
        // Show has to wait for the base's set-up, because it leads to OnShow, which selects a tab
        // and counts on the callback that FrameWorkInit sets.
        co_await UI_Base::Initialize();
        Show();
    }
    void FrameWorkInit() override {
        m_pFrameWork_MainTab->SetActiveCount(COUNT);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::CommandPost, Say::Advisers});
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) {
            // Both panels are set at each change, so that at most one is in view; a tab number
            // that is neither hides both.
            m_pCommand_CommandBase->SetViewState(nTab == BASE);
            m_pCommand_Tactician->SetViewState(nTab == TACTICIANS);
            Bus().PostRefresh();
        });
        m_pFrameWork_Tip->Set(Say::CommandPost, Say::AboutCommandPost);
        m_pFrameWork_NpcStanding->SetViewInfo(7);
    }
    // Each show selects this tab, whichever was open when the window was left.
    void OnShow() override { m_pFrameWork_MainTab->SelectMainTab(TACTICIANS, true); }
    void UpdateView_Main() override { m_pFrameWork_Title->SetTitleText(Say::CommandPost); }
};
WINDOW(UI_Command)
}
