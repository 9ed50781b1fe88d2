// The quest board: two rooms with three givers each. A tap on one lists what that one has to offer.
#include "app/messages/contents.h"
#include "app/messages/older_lobby.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "core/dice.h"
#include "core/older_enums.h"
#include "quest_list.h"
#include "sortie.h"
#include "texts/quests.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// The values are used as numbers twice: as the first index into kGivers and in comparison with the
// selected tab. Reordering them means reordering both.
enum class QuestRoom { OPERATION_BASE, BAR }; // in the order of the tabs

class UI_Quest_RTT : public UI_ModelView { // who keeps the room
    BOUND(UITexture, txr_BriefingMap);

public:
    void SetRoom(QuestRoom nRoom) {
        // The inn returns early and keeps its texture; only the other room hangs up a map.
        if (nRoom == QuestRoom::BAR) return SetModel("Adviser_Trader");
        SetModel(OfMySide<std::string>("Adviser_Keeper", "Adviser_Lamplighter", ""));
        // Another map is drawn by lot each time the room is set. A roll of 7 gives Briefing_07.
        SetTexture(txr_BriefingMap, Format("Briefing_{0:D2}", Dice::Show().Roll(1, 16)));
    }

private:
    int32_t m_nTextureWidth() const override { return 1980; }
    int32_t m_nTextureHeight() const override { return 1030; }
};
WINDOW(UI_Quest_RTT)

class UI_Quest_Panel : public UI_Base {
    BOUND_LIST(UIButton, m_lstGiverz, "btn_Giver0..2");
    BOUND_LIST(UILabel, m_lstNamez, "lbl_Giver0..2");
    BOUND_LIST(UITexture, m_lstPortraitz, "txr_Giver0..2");
    SUB_LIST(UI_Common_Notice, m_lstCommon_Noticez, "pref_Common_Notice0..2");
    SUB(UI_Quest_RTT, m_pQuest_RTT);

    // All that sets one giver apart: the name, the key by which quests are listed, the figure
    // shown beside the list, the kind of notice mark, and the portrait.
    struct Giver {
        int32_t nNameIdx;
        QUEST_RECVPOS nQuestRecvIdx;
        int32_t nGuideChatIdx, nUINotiType;
        const char* szPortrait;
    };
    // kSinger is a position in the inn's row of kGivers and has to move along with the singer.
    static constexpr size_t kGiversOfRoom = 3, kSinger = 0;
    static constexpr Giver kGivers[][kGiversOfRoom] = {
        {{Say::KeeperOfTheMap, QUEST_RECVPOS::OFFICER, 16, 8, "NPC_Keeper"},
         {Say::CaptainOfTheWatch, QUEST_RECVPOS::COMMANDER, 4, 6, "NPC_Lamplighter"},
         {Say::ClerkOfSmallThings, QUEST_RECVPOS::DAILY_QUEST, 20, 1, "NPC_Clerk"}},
        {{Say::Singer, QUEST_RECVPOS::PUB_SINGER, 5, 12, "NPC_Keeper_Glad"},
         {Say::Sergeant, QUEST_RECVPOS::PUB_OFFICER, 15, 11, "NPC_Herald"},
         {Say::Innkeeper, QUEST_RECVPOS::PUB_MASTER, 14, 10, "NPC_Trader"}}};

public:
    // Has to run before the panel is used, as it picks the room's row in the table and wires the
    // buttons. Each button keeps its position i by value, since the loop variable is gone when it
    // is pressed.
    void SetRoom(QuestRoom nRoom) {
        m_nRoom = nRoom;
        m_pQuest_RTT->SetRoom(nRoom);
        for (size_t i = 0; i < kGiversOfRoom; ++i) {
            m_lstCommon_Noticez[i]->SetUINotiType(GiverAt(i).nUINotiType);
            SetTexture(m_lstPortraitz[i], GiverAt(i).szPortrait);
            SetButtonEvent(m_lstGiverz[i], [this, i] { Choose(i); });
        }
    }

private:
    const Giver& GiverAt(size_t i) const { return kGivers[size_t(m_nRoom)][i]; }
    // Only announces the giver. UI_Quest receives the message and opens the list, so the panel
    // knows nothing about quests.
    void Choose(size_t i) const {
        Post<_Msg4Client_Quest_Npc_Select>([&](auto& msg) {
            msg.nQuestRecvIdx = Int(GiverAt(i).nQuestRecvIdx);
            msg.nGuideChatIdx = GiverAt(i).nGuideChatIdx;
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Both panels hear each message. Without the test for the room, the other panel would
        // answer the guided press as well, with its own first giver.
        if (m_nRoom == QuestRoom::BAR && IsGuidedPress(pThePacket, 4002)) Choose(kSinger);
    }
    void UpdateView_Main() override {
        for (size_t i = 0; i < kGiversOfRoom; ++i) SetTexts({{m_lstNamez[i], GiverAt(i).nNameIdx}});
    }

    void OnShow() override {
        // Only the watch house has a typewriter to hear, so the inn starts no routine.
        if (m_nRoom == QuestRoom::OPERATION_BASE) Restart("Timer_PlaySFX_TypeWriter", TypeNowAndThen());
    }
    // The routine has no end of its own, so without this it would go on sounding after the room is
    // hidden.
    void OnHide() override { StopRoutine("Timer_PlaySFX_TypeWriter"); }
    // The first sound comes after half a second; from then on each pause is rolled anew between 4
    // and 7 seconds.
    static Routine TypeNowAndThen() {
        for (double fPause = 0.5;; fPause = Dice::Show().Roll(4, 7)) {
            co_await Seconds(fPause);
            PlaySound("typewriter");
        }
    }
    QuestRoom m_nRoom{};
};
WINDOW(UI_Quest_Panel)

class UI_Quest : public UI_BaseLobbyScreen {
    SUB(UI_Quest_ListView, m_pQuest_ListView);
    SUB(UI_Quest_Panel, m_pQuest_Panel_Bar);
    SUB(UI_Quest_Panel, m_pQuest_Panel_OperationBase);
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding); // with the player's level and resources
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);         // last: as it appears, it hides all but one room

public:
    void SelectMainTab(int32_t nTheMainTabIdx) override { m_pFrameWork_MainTab->SelectMainTab(nTheMainTabIdx, true); }
    void Hide() override { // from a list it only goes back to the room
        // Leaving a list takes the same path as a press on a tab: the notices are checked, the
        // list closes and the room returns. Only the next Hide closes the screen.
        if (m_bListViewOpen) return OnCallback_FrameWork_MainTab();
        UI_BaseMain::Hide();
        Post<_Msg4Client_Resource_Refresh>();
    }

private:
    void FrameWorkInit() override {
        // The rooms are set before the tabs, so that givers and buttons are in place when a tab
        // shows one of them.
        m_pQuest_Panel_OperationBase->SetRoom(QuestRoom::OPERATION_BASE);
        m_pQuest_Panel_Bar->SetRoom(QuestRoom::BAR);
        m_pFrameWork_MainTab->SetActiveCount(2, 3);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::WatchHouse, Say::Inn});
        // The tab's number is ignored because SetListViewOpen reads the selected one itself. A
        // press on a tab therefore also closes an open list.
        m_pFrameWork_MainTab->SetCallBack([this](int32_t) { OnCallback_FrameWork_MainTab(); });
        m_pFrameWork_Tip->Set(Say::Quests, Say::AboutQuests);
        m_pFrameWork_Close->SetCallBack([this] {
            Hide();
            Post<_Msg4Client_Resource_Refresh>();
        });
        _UIMgr::LoadLobbyPopup("UI_QuestResult_Popup"); // it has to be there when a reward comes
        CheckNotices();
        _MsgMgr::ReqQuestMyList();
        PointGuideAt(2);
    }
    static void CheckNotices() {
        K7DAziMgr::OnViewChangeMain(UIVIEW::LOBBY);
        Post<_Msg4Client_CheckNotice>();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // A giver chosen while the screen is hidden is ignored, as its list would open out of
        // sight.
        if (auto* p = As<_Msg4Client_Quest_Npc_Select>(pThePacket); p && m_bIsShow) ListQuests(*p);
        ComparePressedPrize(*this, pThePacket);
    }
    void UpdateView_Main() override { m_pFrameWork_Title->SetTitleText(Say::Quests); }

    void OnCallback_FrameWork_MainTab() {
        CheckNotices();
        SetListViewOpen(false);
    }
    void SetListViewOpen(bool bOpen) {
        // The flag is stored even while the screen is hidden, but the views are only touched when
        // it is visible; otherwise a room could appear over another screen.
        m_bListViewOpen = bOpen;
        if (!m_bIsShow) return;
        const auto nRoom = QuestRoom(m_pFrameWork_MainTab->m_nSelectedIdx);
        // With the list closed, the room of the selected tab shows and the other hides. With it
        // open, both rooms hide and the list appears together with the standing figure.
        m_pQuest_Panel_OperationBase->SetViewState(!bOpen && nRoom == QuestRoom::OPERATION_BASE);
        m_pQuest_Panel_Bar->SetViewState(!bOpen && nRoom == QuestRoom::BAR);
        m_pQuest_ListView->SetViewState(bOpen);
        m_pFrameWork_NpcStanding->SetViewState(bOpen);
        Bus().PostRefresh();
    }

    void ListQuests(const _Msg4Client_Quest_Npc_Select& giver) {
        // The list learns its giver first, because the number of rows is taken from questInfoz
        // further down.
        m_pQuest_ListView->SetSelectedMainTab(giver.nQuestRecvIdx);
        m_pFrameWork_NpcStanding->RequestModelSetActive(false);
        m_pFrameWork_NpcStanding->SetViewInfo(giver.nGuideChatIdx);
        SetListViewOpen(true);
        auto& rows = m_pQuest_ListView->m_pListItemz;
        // Handed to the scroll routine to press the first active row, so that a quest is chosen
        // without a tap. An index of -1 means there is no such row. rows refers to the list view's
        // own member and so outlives this call.
        auto chooseFirst = [this, &rows] {
            if (const int32_t i = m_ScrollView()->GetFirstActivatedBtnIndex(); i != -1) rows[i]->OnClick_Btn_Frame();
        };
        const auto nQuests = int32_t(m_pQuest_ListView->questInfoz.size());
        // Started under a fixed name, so that choosing another giver replaces a filling still
        // under way instead of running beside it.
        Restart("MakeScrollView", MakeScrollView({{rows.begin(), rows.end()}, nQuests, chooseFirst}));
    }
    // Fills one row from the quest with the same order number. An index past the end leaves the
    // row as it is. The cast holds because the rows handed to MakeScrollView come from the list
    // view's m_pListItemz.
    void SetupListItem(UI_BaseItem& row, int32_t nInfoOrderIdx) override {
        if (auto& quests = m_pQuest_ListView->questInfoz; nInfoOrderIdx < std::ssize(quests))
            static_cast<UI_Quest_ListView_ListItem&>(row).SetQuestSetupInfoz(quests[nInfoOrderIdx]);
    }
    // Tells Hide whether to step back to the room or to leave. It is changed only in
    // SetListViewOpen, which keeps it in step with the views.
    bool m_bListViewOpen = false;
};
WINDOW(UI_Quest)
}
