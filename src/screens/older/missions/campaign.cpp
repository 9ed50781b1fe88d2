// The campaign's map: one page for each area, with its four stages where the page's row puts them.
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "mission_popup.h"
#include "records/battle_room_messages.h"
#include "service/older_guides.h"
#include "sortie.h"
#include "tables/areas.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// -- What stands on a page

class UI_Mission_Icon_ListItem : public UI_Base {
    // The four flags are not exclusive by themselves: CheckButtonLockMain decides which of them
    // shows, from the progress of the player's side.
    BOUND(Transform, trn_Mission_Flag_Clear, trn_Mission_Flag_Clear_Alliance, trn_Mission_Flag_UnClear);
    BOUND(Transform, trn_Mission_Flag_Lock, trn_Mission_Flag_Play, trn_Mission_Clear_Reward, trn_Mission_Facts);
    BOUND(UILabel, lbl_Mission_Name, lbl_Mission_Fuel, lbl_Mission_Cost, lbl_Mission_RewardEXP);
    BOUND(UILabel, lbl_Mission_RewardEXPValue, lbl_Mission_RewardGhem, lbl_Mission_RewardGhemValue);
    BOUND(UIButton, btn_Mission_Icon);
    BOUND(UITexture, txr_Mission_Icon, txr_Mission_Clear_Reward_Airplane);

public:
    // An index without a row sets m_pAreaInfo to null and is logged. UpdateView_Main then returns
    // at once, so the card keeps what it showed before, while a press on it leads to the message
    // of OpenIfKnown.
    void SetDataInfo(int32_t nTheAreaInfoIdx) {
        m_pAreaInfo = Sheet<AreaInfoz_Origin>().Find(nTheAreaInfoIdx);
        if (!m_pAreaInfo)
            DebugEx::LogError("ERR~~!! UI_Mission_Icon_ListItem m_pAreaInfo == null {0}", nTheAreaInfoIdx);
        RefreshUI();
    }

private:
    void InitSetting() override {
        // The stage is read at the press and not when the button is wired, so a card that a later
        // page gives another stage opens the one it holds then.
        SetButtonEvent(btn_Mission_Icon, [this] { UI_Mission_Popup::OpenIfKnown(m_pAreaInfo); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Locks and clear flags are worked out only in UpdateView_Main, so new progress shows up
        // only once the card is drawn again.
        if (As<SM_K7_Req_MissionClearInfo>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        if (!m_pAreaInfo) return;
        auto& stage = *m_pAreaInfo;
        const Text szIcon = OfMySide(stage.szMissionIcon_Axis, stage.szMissionIcon_Allience, Text());
        // A side without a picture of its own leaves the texture that the card already has.
        if (!szIcon.empty()) SetTexture(txr_Mission_Icon, szIcon);
        SetActive(trn_Mission_Facts, true);
        SetLabelText(lbl_Mission_Name, StageName(&stage));
        SetTexts({{lbl_Mission_Fuel, Say::MissionFuel},
                  {lbl_Mission_RewardEXP, Say::MissionExperience},
                  {lbl_Mission_RewardGhem, Say::MissionGlimmer}});
        SetLabelText(lbl_Mission_Cost, stage.nFuel);
        SetLabelText(lbl_Mission_RewardEXPValue, stage.nSuccessExp);
        SetLabelText(lbl_Mission_RewardGhemValue, stage.nSuccessGhem);

        SetActive(trn_Mission_Clear_Reward,
                  stage.nActIdx_MK2 == 0 && stage.nArea == 0); // only the first area has gifts
        // Stages count from 0 and the pictures from 1: stage 2 on the Axis side takes
        // Mission_Clear_Reward_Mission03_Axis. Outside 0 to 3 the texture is left alone.
        if (stage.nStage_MK2 >= 0 && stage.nStage_MK2 <= 3)
            SetTexture(txr_Mission_Clear_Reward_Airplane,
                       Format("Mission_Clear_Reward_Mission0{0}_{1}", stage.nStage_MK2 + 1,
                              K7DAziMgr::bIsAxis() ? "Axis" : "Alliacne"));
        CheckButtonLockMain(stage);
    }
    // Two answers give the state of a card. Not open shows the lock and the unclear flag; open and
    // current shows the play flag; open but no longer current counts as cleared and shows the
    // clear flag of the player's side. With bOpen true and bNow false an Axis player sees
    // trn_Mission_Flag_Clear alone.
    void CheckButtonLockMain(const AreaInfoz_Origin& stage) {
        auto& gates = *K7DAziMgr::m_pContentMgr();
        const bool bOpen = gates.IsOpen_MissionStage(stage.nActIdx_MK2, stage.nArea, stage.nStage_MK2);
        const bool bNow = gates.IsNow_MissionStage(stage.nActIdx_MK2, stage.nArea, stage.nStage_MK2);
        SetButtonLockOn(btn_Mission_Icon, trn_Mission_Flag_Lock, !bOpen);
        SetActive(trn_Mission_Flag_UnClear, !bOpen);
        SetActive(trn_Mission_Flag_Play, bNow);
        SetActive(trn_Mission_Flag_Clear, bOpen && !bNow && K7DAziMgr::bIsAxis());
        SetActive(trn_Mission_Flag_Clear_Alliance, bOpen && !bNow && K7DAziMgr::bIsAlli());
    }
    // Points at a row of the sheet, which the card does not own. It stays null until SetDataInfo
    // finds one.
    const AreaInfoz_Origin* m_pAreaInfo = nullptr;
};
WINDOW(UI_Mission_Icon_ListItem)

class UI_Mission_Icon_GiveItem : public UI_Base {
    BOUND(UILabel, lbl_Mission_Icon_GiveItem_Context, lbl_Mission_Icon_GiveItem_ItemName);

    void UpdateView_Main() override {
        // Both texts are fixed, so the gift reads the same on each page. What a page changes is
        // its place, which UI_Mission_Icon_Pattern sets.
        SetTexts({{lbl_Mission_Icon_GiveItem_Context, Say::ThisMonthsGift},
                  {lbl_Mission_Icon_GiveItem_ItemName, Say::LampForWindow}});
    }
};
WINDOW(UI_Mission_Icon_GiveItem)

class UI_Mission_Icon_Arrow_ListItem : public UI_Base {
    // The order has to match kPieces in SetDataInfo, since a piece and its name are paired by
    // position alone.
    BOUND_LIST(Transform, m_lstPiecez,
               "trn_Miision_Icon_Arrow_Right trn_Miision_Icon_Arrow_Left trn_Miision_Icon_Arrow_UP "
               "trn_Miision_Icon_Arrow_Down trn_Miision_Icon_Arrow_Right_Angle trn_Miision_Icon_Arrow_Left_Angle "
               "trn_Miision_Icon_Arrow_UP_Angle trn_Miision_Icon_Arrow_Down_Angle");

public:
    void SetDataInfo(std::string_view szThePiece) {
        static constexpr const char* kPieces[] = {"Right",       "Left",       "UP",       "Down",
                                                  "Right_Angle", "Left_Angle", "UP_Angle", "Down_Angle"};
        // Compares the whole name, with its capital T and the capitals of UP:
        // "Trn_Miision_Icon_Arrow_Left" switches on the second piece and the other seven off. A
        // name that matches nothing hides the whole arrow, so a row can leave one out.
        for (size_t i = 0; auto* szPiece : kPieces)
            SetActive(m_lstPiecez[i++], szThePiece == Format("Trn_Miision_Icon_Arrow_{0}", szPiece));
    }
};
WINDOW(UI_Mission_Icon_Arrow_ListItem)

// -- The layers of a page

class UI_BaseMissionLayer : public UI_Base { // follows the tabs; at a page that has no row it stays as it was
protected:
    using Page = AreaMissionButtonPosInfo;
    // Called by TurnPage only when the page has a row, so a layer never has to deal with a missing
    // one.
    virtual void SetData(const Page&) = 0;
    static void Move(UIWidget* pPlace, vec3 to) {
        // The anchor has to let go before the widget is moved, or its next update could pull the
        // widget back from the place given by the row.
        pPlace->stopUpdateAnchor = true;
        pPlace->GetTransform().SetLocalPosition(to);
    }
    // Each layer keeps its own copy of the chosen tabs. The copies agree because all layers take
    // them from the same message.
    int32_t m_nSelectedMainTabIdx = 0, m_nSelectedSubTabIdx = 0;

private:
    // Draws the first page: 0_0, unless a tab message has already arrived and left other indices
    // here.
    void FrameWorkInit() override { TurnPage(); }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Mission_SelectTab>(pThePacket)) {
            m_nSelectedMainTabIdx = p->m_nSelectedMainTabIdx;
            m_nSelectedSubTabIdx = p->m_nSelectedSubTabIdx;
            // Before the layer is ready the indices are only stored; FrameWorkInit then turns to
            // that page. Turning earlier would reach for controls that are not set up yet.
            if (m_bIsReady) TurnPage();
        }
    }
    void TurnPage() {
        // The key joins both tabs: difficulty 1 and area 2 look for the row "1_2".
        const std::string szKey = Format("{0}_{1}", m_nSelectedMainTabIdx, m_nSelectedSubTabIdx);
        if (auto* pPage = Sheet<After_AreaMissionButtonPosInfoz>().Find(szKey)) return SetData(*pPage);
        // typeid(*this) names the derived class, so the log tells which of the layers found no
        // row.
        DebugEx::LogError("ERR~~!! {0} m_pAfter_AreaMissionButtonPosInfo == null {1}", ClassName(typeid(*this)), szKey);
    }
};

class UI_Mission_Icon_Pattern : public UI_BaseMissionLayer {
    SUB_LIST(UI_Mission_Icon_ListItem, m_lstMissionButtonz, "pref_Mission_Icon_ListItem00..03");
    SUB(UI_Mission_Icon_GiveItem, m_pMission_Icon_GiveItem);

    void SetData(const Page& page) override {
        // Gives card i its stage and then its place. The numbers after each field name in the row
        // are the positions in m_lstMissionButtonz, and as they are separate fields they are
        // written out instead of looped over.
        auto put = [this](size_t i, int32_t nAreaInfoIdx, vec3 at) {
            m_lstMissionButtonz[i]->SetDataInfo(nAreaInfoIdx);
            Move(m_lstMissionButtonz[i].pref(), at);
        };
        put(0, page.nMissionInfoIdx_0, {page.fButtonPosX_0, page.fButtonPosY_0, page.fButtonPosZ_0});
        put(1, page.nMissionInfoIdx_1, {page.fButtonPosX_1, page.fButtonPosY_1, page.fButtonPosZ_1});
        put(2, page.nMissionInfoIdx_2, {page.fButtonPosX_2, page.fButtonPosY_2, page.fButtonPosZ_2});
        put(3, page.nMissionInfoIdx_3, {page.fButtonPosX_3, page.fButtonPosY_3, page.fButtonPosZ_3});
        Move(m_pMission_Icon_GiveItem.pref(), {page.fGivItemX_0, page.fGivItemY_0, page.fGivItemZ_0});
    }
};
WINDOW(UI_Mission_Icon_Pattern)

class UI_Mission_Icon_Arrow : public UI_BaseMissionLayer {
    SUB_LIST(UI_Mission_Icon_Arrow_ListItem, m_lstMisstionArrowz, "pref_Mission_Icon_Arrow_ListItem00..02");

    void SetData(const Page& page) override {
        // Three arrows join four stages. Here the row also names the piece to show, so the
        // direction of an arrow and its place both come from the table.
        auto put = [this](size_t i, const Text& szPiece, vec3 at) {
            m_lstMisstionArrowz[i]->SetDataInfo(szPiece);
            Move(m_lstMisstionArrowz[i].pref(), at);
        };
        put(0, page.szArrowImg_0, {page.fArrowPosX_0, page.fArrowPosY_0, page.fArrowPosZ_0});
        put(1, page.szArrowImg_1, {page.fArrowPosX_1, page.fArrowPosY_1, page.fArrowPosZ_1});
        put(2, page.szArrowImg_2, {page.fArrowPosX_2, page.fArrowPosY_2, page.fArrowPosZ_2});
    }
};
WINDOW(UI_Mission_Icon_Arrow)

class UI_Mission_Panel : public UI_BaseMissionLayer {
    BOUND(UILabel, lbl_Mission_Next, lbl_Mission_Previous);
    BOUND(UIButton, btn_Mission_Arrow_Next, btn_Mission_Previous);
    BOUND(UITexture, txr_Mission_BG);
    SUB(UI_Mission_Icon_Pattern, m_pMission_Icon_Pattern);
    SUB(UI_Mission_Icon_Arrow, m_pMission_Icon_Arrow);

public:
    // Bounds Step and also sets the number of sub tabs in UI_Mission. The labels and textures
    // given there must keep to the same count, as must the areas in the table.
    static constexpr int32_t kAreas = 4;

private:
    void InitSetting() override {
        SetButtonEvent(btn_Mission_Arrow_Next, [this] { Step(1); });
        SetButtonEvent(btn_Mission_Previous, [this] { Step(-1); });
    }
    // Stops at both ends instead of going round: from area 3 a step of 1 gives 4, and from area 0
    // a step of -1 gives -1, and both are dropped.
    void Step(int32_t nBy) {
        const int32_t nArea = m_nSelectedSubTabIdx + nBy;
        if (nArea < 0 || nArea >= kAreas) return;
        _MsgMgr::ReqMissionClearInfo();
        // The panel does not change its own index here. It only asks for the move, and the page
        // turns when a _Msg4Client_Mission_SelectTab comes back with the new tabs.
        Post<_Msg4Client_Mission_MoveNextPreviousSubTab>([&](auto& msg) { msg.nSubTabIdx = nArea; });
    }
    // Only the background is set here. The cards and arrows are layers themselves and hear the
    // same tab message, so passing the page on to them would place them twice.
    void SetData(const Page& page) override { SetTexture(txr_Mission_BG, page.szAreaBGImg); }
    void UpdateView_Main() override {
        SetTexts({{lbl_Mission_Previous, Say::PreviousMissions}, {lbl_Mission_Next, Say::NextMissions}});
    }
};
WINDOW(UI_Mission_Panel)

// -- The screen

class UI_Mission : public UI_BaseSortieScreen {
    SUB(UI_Mission_Panel, m_pMission_Panel);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);

    void FrameWorkInit() override {
        auto& remembered = *_gValueMgr::Instance();
        m_pFrameWork_MainTab->SetActiveCount(2, 5);
        m_pFrameWork_MainTab->SetMainTabLabel(
            {Say::MissionEasy, Say::MissionHard, Say::MissionHarder, Say::MissionHardest, Say::MissionSpecial});
        m_pFrameWork_MainTab->SelectMainTab(remembered.m_nMainTabIdx, false);
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) { Select(m_nSelectedMainTabIdx, nTab); });
        // One sub tab for each area, so a sub tab's index is directly the second half of the
        // page's key.
        m_pFrameWork_SubTab->SetSubTabActive(UI_Mission_Panel::kAreas);
        m_pFrameWork_SubTab->SetSubTabLabel({Say::Part1, Say::Part2, Say::Part3, Say::Part4});
        m_pFrameWork_SubTab->SetSubTabTexture({"FrameWork_BackTexture_01", "FrameWork_BackTexture_02",
                                               "FrameWork_BackTexture_03", "FrameWork_BackTexture_05"});
        m_pFrameWork_SubTab->SelectSubTab(remembered.m_nSubTabIdx, false);
        m_pFrameWork_SubTab->SetCallBack([this](int32_t nTab) {
            // A press during an animation is dropped by this screen and not kept for later.
            if (!_gValueMgr::IsUIAnimationPlaying()) Select(m_nSelectedSubTabIdx, nTab);
        });
        m_pFrameWork_Tip->Set(Say::Mission, Say::AboutMissions);
        m_pFrameWork_NpcStanding->SetViewInfo(11);
        // Loaded ahead, so that the popup is there by the time a stage is pressed.
        _UIMgr::LoadLobbyPopup("UI_Mission_Popup");
        _MsgMgr::ReqMissionClearInfo();
    }
    // Serves both rows of tabs, which is why the index comes by reference. std::exchange stores
    // the new tab and returns the old one, so pressing the current tab again sends nothing.
    void Select(int32_t& nSelectedIdx, int32_t nTab) {
        if (std::exchange(nSelectedIdx, nTab) == nTab) return;
        _MsgMgr::ReqMissionClearInfo();
        // Both indices go out although only one has changed, because the layers need the pair for
        // their key. With difficulty 1 chosen, a press on area 2 sends 1 and 2, and the layers
        // look up "1_2".
        Post<_Msg4Client_Mission_SelectTab>([this](auto& msg) {
            msg.m_nSelectedMainTabIdx = m_nSelectedMainTabIdx;
            msg.m_nSelectedSubTabIdx = m_nSelectedSubTabIdx;
        });
    }
    // Tells the sub tabs which one is chosen each time the screen appears. The same message comes
    // back to DoMsg below, where it marks the screen for drawing.
    void OnShow() override {
        Post<_Msg4Client_UI_FrameWork_SubTab_Select>(
            [this](auto& msg) { msg.nTabIdx = m_pFrameWork_SubTab->nSelectedIdx; });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_UI_FrameWork_SubTab_Select>(pThePacket)) m_bNeedRefresh = true;
        // A guided press opens the stage of row 1 directly, whatever page is in view.
        if (IsGuidedPress(pThePacket, 3001)) UI_Mission_Popup::Open(Sheet<AreaInfoz_Origin>().Find(1));
    }
    void UpdateView_Main() override {
        m_pFrameWork_Title->SetTitleText(Say::Mission);
        PointGuideAt(2);
    }
    // The screen's own copy of the tabs, from which Select fills each message to the layers.
    int32_t m_nSelectedMainTabIdx = 0, m_nSelectedSubTabIdx = 0;
};
WINDOW(UI_Mission)
}
