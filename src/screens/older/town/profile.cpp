// A player's profile: his figure, and one of three panels with what he wears, what he has fought, and his medals.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "records/battle_results.h"
#include "records/equipment.h"
#include "records/item_messages.h"
#include "records/older/friends.h"
#include "records/older/profile_messages.h"
#include "screens/older/common/main_screen.h"
#include "screens/older/common/plane_gauges.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/town.h"
#include "town.h"
#include "ui/common_popup.h"
#include "ui/widgets/item_slots.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// Shows a player's profile: his plane as a model, his name and level, and one panel at a time with
// equipment, war record or medals. One opening message reaches both the model view, which looks up
// the plane, and the popup, which stores the player, clears the former one's record and medals,
// and asks the server for friends, war record and medals. Each answer comes back as a message, is
// stored and asks for a redraw. UpdateView_Main draws from what is stored at that moment, so the
// answers may come in any order.
class UI_AirField_UserInfo_Medal : public UI_BaseItem {
    BOUND(UITexture, txr_AirField_UserInfo_Medal_Icon);
    const ItemInfo* m_pMedalInfo = nullptr;

public:
    void SetItemData(const ItemInfo* pTheMedal) { m_pMedalInfo = pTheMedal; }

private:
    void UpdateView_Main() override {
        // A medal index that has no row in the item sheet reaches the cell as null, and the cell
        // hides.
        if (!m_pMedalInfo) return Hide();
        SetTexture(txr_AirField_UserInfo_Medal_Icon, m_pMedalInfo->szIconName);
    }
};
WINDOW(UI_AirField_UserInfo_Medal)

// While it is seen, the players on the square are not.
class UI_AirField_UserInfo_RTT : public UI_ModelView {
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<_Msg4Client_UI_AirField_OpenUserInfoPopup>(pThePacket);
        if (!p) return;
        // Without a record, a plane or a row for it in the sheet, the model name stays empty.
        const auto pPlane = p->pPCSimpleInfo ? p->pPCSimpleInfo->equippedPlaneItem() : nullptr;
        auto* pAirplane = pPlane ? Sheet<AirplaneInfo>().Find(pPlane->nInfoIdx) : nullptr;
        SetModel(pAirplane ? pAirplane->szModelFileName : Text());
    }
    void OnShow() override {
        Post<_Msg4Client_RTT_SetActive>([](auto& msg) { msg.bIsEnable = false; });
    }
    void OnHide() override { Town::CallForView(); }
};
WINDOW(UI_AirField_UserInfo_RTT)

class UI_AirField_UserInfo_Popup : public UI_BasePopup<UI_AirField_UserInfo_Popup> {
    BOUND(Transform, trn_AirField_UserInfo_Friend);
    BOUND(UILabel, lbl_UserInfo_Name, lbl_TopBar_Level, lbl_Hangar_PlaneName, lbl_AirField_UserInfo_Equip,
          lbl_AirField_UserInfo_Score, lbl_AirField_UserInfo_Medal, lbl_AirField_UserInfo_Friend, lbl_NoMedal);
    BOUND(UIButton, btn_AirField_UserInfo_Message, btn_AirField_UserInfo_Friend);
    BOUND_LIST(UIButton, m_lstTabz,
               "btn_AirField_UserInfo_Equip btn_AirField_UserInfo_Score btn_AirField_UserInfo_Medal");
    BOUND_LIST(Transform, m_lstTabMarkz, "trn_Tab_Select1..3");
    BOUND_LIST(Transform, m_lstPanelz, "trn_User_EquipSlot trn_User_Score trn_User_Medal");
    // These 16 captions follow the first 16 rows of kPositions; the last two rows, for the skills,
    // have none.
    BOUND_LIST(UILabel, m_lstTypeStringz,
               "lbl_TypeString10..13 lbl_TypeString20..24 lbl_TypeString30..32 lbl_TypeString50..53");
    BOUND_LIST(UILabel, m_lstModez, "lbl_ScoreSlot_Title0..4");
    BOUND_LIST(UILabel, m_lstCountNamez, "lbl_ScoreSlot_Name0..3");
    // Five modes of four counts each, row by row: cell 09 is the third mode, second count.
    BOUND_LIST(UILabel, m_lstCountz, "lbl_ScoreSlot_Count00..19");
    // The names stand in the order of kPositions, 4 + 5 + 3 + 4 + 2 = 18 of them. FrameWorkInit
    // walks both in step, so a slot added here needs its row at the same place in the table.
    SUB_LIST(UI_FrameWork_EquipSlot, m_lstListItemz,
             "pref_Slot10..13 pref_Slot20..24 pref_Slot30..32 pref_Slot50..53 pref_Slot40..41");
    SUB_LIST(UI_AirField_UserInfo_Medal, m_lstAirField_UserInfo_Medal, "pref_AirField_UserInfo_Medal01..12");
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);
    SUB(UI_AirField_UserInfo_RTT, m_pAirField_UserInfo_RTT);

    // The panels count from 1 because 0 means that none is open; the lists of tabs, marks and
    // panels are therefore indexed by panel minus 1.
    enum Panel : int32_t { NO_PANEL, EQUIPMENT, WAR_RECORD, MEDALS };
    struct Position {
        int32_t nPos, nCaptionIdx = -1;
    };
    static constexpr Position kPositions[] = {// in the order of the slots; the skills have no caption
                                              {10, Say::SlotWeapon},
                                              {11, Say::SlotSecondWeapon},
                                              {12, Say::SlotSecondWeapon},
                                              {13, Say::SlotOffHand},
                                              {20, Say::SlotThrown},
                                              {21, Say::SlotHoming},
                                              {22, Say::SlotTrap},
                                              {23, Say::SlotFire},
                                              {24, Say::SlotLance},
                                              {30, Say::SlotArmour},
                                              {31, Say::SlotCloak},
                                              {32, Say::SlotBoots},
                                              {50, Say::SlotSign1},
                                              {51, Say::SlotSign2},
                                              {52, Say::SlotSign3},
                                              {53, Say::SlotSign4},
                                              {40, -1},
                                              {41, -1}};

    Ptr<_PCSimpleInfo> m_pPCSimpleInfo;
    std::string szNickName; // of one who comes without a record
    int64_t m_nPilotIdx = 0;
    int32_t nSelectInfoButtonIdx = NO_PANEL;
    Ptr<_Record_PilotBattle> m_pbattleRecord;
    List<Ptr<_FriendInfo>> m_listFollower; // whom the local player follows
    std::vector<const ItemInfo*> m_lstMedalInfoz;
    Ref<UI_PopupScrollViewMain> m_ScrollViewMain;

    void FrameWorkInit() override {
        for (auto* pPosition = kPositions; auto& slot : m_lstListItemz) {
            slot->SetEquipPos(ITEM_EQUIPPOS(pPosition++->nPos));
            slot->SetEnable(false);
        }
        for (int32_t nPanel = EQUIPMENT; nPanel <= MEDALS; ++nPanel)
            SetButtonEvent(m_lstTabz[nPanel - 1], [this, nPanel] { Select(nPanel); });
        SetButtonEvent(btn_AirField_UserInfo_Message,
                       [] { UI_Common_Popup::SetPopup(Say::AMessage, Say::NoLettersFromHere); });
        // The index is read when the button is pressed, so the request goes out for whoever is
        // shown then.
        SetButtonEvent(btn_AirField_UserInfo_Friend, [this] { _MsgMgr::ReqFriendFollow(m_nPilotIdx); });
        m_pFrameWork_Close->SetCallBack([this] {
            // Only this button also posts the move to the lobby; hiding the popup in another way
            // posts just the closing message from OnHide.
            Post<_Msg4Client_Move_Lobby>();
            Hide();
        });
        m_ScrollViewMain = &UI_PopupScrollViewMain::Serve(
            *this, PopupType::AIRFIELDMEDAL, m_lstAirField_UserInfo_Medal, m_lstMedalInfoz,
            [](auto& cell, const ItemInfo* pMedal) { cell.SetItemData(pMedal); });
    }
    void OnHide() override {
        nSelectInfoButtonIdx = NO_PANEL;
        Post<_Msg4Client_UI_AirField_CloseUserInfoPopup>();
    }

    void Select(int32_t nPanel) {
        // A second tap on the open tab closes its panel: MEDALS on MEDALS gives NO_PANEL, while
        // MEDALS on WAR_RECORD switches over and lays out the medals.
        nSelectInfoButtonIdx = nPanel == nSelectInfoButtonIdx ? NO_PANEL : nPanel;
        if (nSelectInfoButtonIdx == MEDALS) ListMedals();
        RefreshUI();
    }
    void ListMedals() {
        // The scroll view is made to listen before the message that asks it to build the cells
        // goes out.
        m_ScrollViewMain->m_bListenMsg = true;
        Post<_Msg4Client_Make_ScrollView_Popup>([](auto& msg) { msg.pType = PopupType::AIRFIELDMEDAL; });
    }

    void Open(const _Msg4Client_UI_AirField_OpenUserInfoPopup& msg) {
        m_pPCSimpleInfo = msg.pPCSimpleInfo;
        m_nPilotIdx = msg.nPilotIdx;
        szNickName = msg.szNickName;
        // What belongs to the former player is cleared before the requests, so his record and
        // medals are not shown under the new name while the answers are awaited. The list of
        // followed players stays, since it is the local player's own and holds for whoever is
        // shown.
        m_pbattleRecord = nullptr;
        m_lstMedalInfoz.clear();
        _MsgMgr::ReqFriendList();
        _MsgMgr::ReqUserWarRecord(m_nPilotIdx);
        _MsgMgr::ReqUserMedalList(m_nPilotIdx);
        nSelectInfoButtonIdx = WAR_RECORD;
        Show();
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* pOpen = As<_Msg4Client_UI_AirField_OpenUserInfoPopup>(pThePacket)) {
            Open(*pOpen);
        } else if (auto* pFriends = As<SM_K7_Req_FriendList>(pThePacket)) {
            m_listFollower = pFriends->listFollow;
        } else if (auto* pRecord = As<SM_K7_Req_UserWarRecord>(pThePacket)) {
            m_pbattleRecord = pRecord->battleRecord;
        } else if (auto* pMedals = As<SM_K7_Req_UserMedalList>(pThePacket); pMedals && !pMedals->nMedalIdxz.isNull()) {
            // An answer whose list is null falls through to the last branch, so it neither clears
            // the medals nor asks for a redraw.
            m_lstMedalInfoz.clear();
            for (int32_t nIdx : pMedals->nMedalIdxz) m_lstMedalInfoz.push_back(Sheet<ItemInfo>().Find(nIdx));
            // If the medal panel is already open, its cells must be laid out anew now; otherwise
            // Select does it when the tab is tapped.
            if (nSelectInfoButtonIdx == MEDALS) ListMedals();
        } else {
            return;
        }
        m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_AirField_UserInfo_Equip, Say::Pack},
                  {lbl_AirField_UserInfo_Score, Say::ProfileScore},
                  {lbl_AirField_UserInfo_Medal, Say::ProfileMedals},
                  {lbl_AirField_UserInfo_Friend, Say::FollowPlayer}});
        SetPlainText(lbl_UserInfo_Name, m_pPCSimpleInfo ? std::string(m_pPCSimpleInfo->szNickName) : szNickName);
        SetLabelText(lbl_TopBar_Level, m_pPCSimpleInfo ? Format("Lv.{0}", m_pPCSimpleInfo->nLevel) : "-");
        // Nobody can follow himself, so the button is missing from the player's own profile.
        SetActive(trn_AirField_UserInfo_Friend, !Town::IsMine(m_nPilotIdx));
        // The button is dead if the player is already among those followed. It depends on the
        // friend list, and is worked out again when that arrives.
        SetButtonEnable(btn_AirField_UserInfo_Friend, std::ranges::none_of(m_listFollower, [this](auto& p) {
                            return p && p->nPilotIdx == m_nPilotIdx;
                        }));
        for (int32_t nPanel = EQUIPMENT; nPanel <= MEDALS; ++nPanel) {
            SetActive(m_lstPanelz[nPanel - 1], nPanel == nSelectInfoButtonIdx);
            SetActive(m_lstTabMarkz[nPanel - 1], nPanel == nSelectInfoButtonIdx);
        }
        SetLabelText(lbl_NoMedal, m_lstMedalInfoz.empty() ? Lang(Say::NoMedalsYet) : "");
        DrawEquipment();
        DrawWarRecord();

        const PlaneData myPlane = K7DAziMgr::GetMyPlane(-1); // the viewer's own, whoever is shown
        SetLabelText(lbl_Hangar_PlaneName, myPlane.infoAirplane ? Lang(myPlane.infoAirplane->nAirplaneNameIdx) : "");
        m_pPlane_Gauges->Set(PlaneStats(myPlane));
    }

    void DrawEquipment() {
        const auto pWorn = m_pPCSimpleInfo ? m_pPCSimpleInfo->dicEquipped : nullptr;
        for (auto& slot : m_lstListItemz) {
            // Null when there is no record, and then the captions below are blank too.
            slot->SetEquippedInfo(pWorn);
            slot->RefreshUI();
        }
        // The loop ends with the captions, two rows before the end of the table, so the -1 of the
        // skills is not used as a text index.
        for (auto* pPosition = kPositions; auto& pCaption : m_lstTypeStringz) {
            const auto [nPos, nCaptionIdx] = *pPosition++;
            // A caption is shown only over a position in which something is worn.
            SetLabelText(pCaption, pWorn && pWorn->ContainsKey(ITEM_EQUIPPOS(nPos)) ? Lang(nCaptionIdx) : "");
        }
    }

    void DrawWarRecord() {
        // The order of these members is the order of the columns, and must agree with the four
        // column names set below.
        constexpr int64_t _BattleRecord::*kCounts[] = {&_BattleRecord::nWin, &_BattleRecord::nLose,
                                                       &_BattleRecord::nKill, &_BattleRecord::nDeath};
        // Until the answer comes an empty record takes its place, so the table can be built
        // without testing for null. The table holds bare pointers into it, and pAll keeps them
        // valid to the end of the method.
        const auto pAll = m_pbattleRecord ? m_pbattleRecord : Make<_Record_PilotBattle>();
        const struct {
            const _BattleRecord* pRecord;
            int32_t nCounts; // only against players do falls count
        } modes[] = {{pAll->missionRecord.get(), 3},
                     {pAll->raidRecord.get(), 3},
                     {pAll->rvrRecord.get(), 4},
                     {pAll->pvpRecord.get(), 4},
                     {pAll->challengeRecord.get(), 3}};
        // The names are taken by counting on from the first text, four for the columns and five
        // for the modes, so those texts must stay consecutive and in this order.
        for (int32_t i = 0; auto& pName : m_lstCountNamez) SetTexts({{pName, Say::ProfileMissionsDone + i++}});
        for (int32_t i = 0; auto& pTitle : m_lstModez) SetTexts({{pTitle, Say::ProfileMissions + i++}});
        // The cell moves on even where a count is left blank, or the later rows would slip. With 7
        // won, 2 lost and 30 felled in missions, cells 0 to 2 read 7, 2 and 30, cell 3 is blank
        // and the raids begin at cell 4. A mode without a record shows "-" in the counts that
        // apply to it.
        for (auto pCell = m_lstCountz.begin(); auto [pRecord, nCounts] : modes)
            for (int32_t i = 0; i < std::ssize(kCounts); ++i)
                SetLabelText(*pCell++, i >= nCounts ? "" : pRecord ? std::to_string(pRecord->*kCounts[i]) : "-");
    }
};
WINDOW(UI_AirField_UserInfo_Popup)
}
