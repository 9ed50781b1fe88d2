// The best of each side in the realm war: as a popup with a long list, and as a panel of six rows.
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "fighters.h"
#include "screens/older/common/airplane_slots.h"
#include "screens/older/common/main_screen.h"
#include "texts/realm.h"
#include "ui/popup.h"
#include "ui/ranking.h"

namespace KVR7 {

class UI_RVR_Ranking_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_RVR_User_NickName, lbl_RVR_User_Score, lbl_Airplane_Name);
    BOUND(UITexture, txr_RVR_UserAirPlane);
    SUB(UI_PlaceMark, m_pPlaceMark);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

public:
    void SetRankPCInfo(const Ptr<_RankPCInfo>& p) {
        // Keeps the entry and repaints from it. A null entry is allowed: UpdateView_Main then
        // hides the row.
        m_pRankPCInfo = p;
        RefreshUI(true);
    }

private:
    void DoMsg(const BasePacket* pThePacket) override {
        // UI_RVR_Ranking posts this message after it has replaced its list. The row only marks
        // itself for repainting and still draws from the entry it was last given.
        if (As<_Msg4Client_RVRRanking_NationChange>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        // Everything below reads the entry, so a row without one has to leave here.
        if (!m_pRankPCInfo) return Hide();
        m_pPlaceMark->SetRank(m_pRankPCInfo->nRanking);
        m_pFrameWork_FlagIcon->SetFlagInfo(m_pRankPCInfo.get());
        SetPlainText(lbl_RVR_User_NickName, m_pRankPCInfo->szNickName);
        SetLabelText(lbl_RVR_User_Score, Format("{0}: {1}", Lang(Say::OwnScore), m_pRankPCInfo->nPoint));
        SetLabelText(lbl_Airplane_Name, AirplaneName(m_pRankPCInfo->nPlaneInfoIdx));
        SetTexture(txr_RVR_UserAirPlane, AirplaneIcon(m_pRankPCInfo->nPlaneInfoIdx));
    }
    Ptr<_RankPCInfo> m_pRankPCInfo;
};
WINDOW(UI_RVR_Ranking_ListItem)

// What both have above their rows: the player's own standing, and the choice of a side.
class UI_RVR_Ranking_Head : public UI_Base {
    BOUND(Transform, trn_RVR_Ranking_Allies_Select, trn_RVR_Ranking_Axis_Select);
    BOUND(UILabel, lbl_Airplane_Class, lbl_Airplane_Name, lbl_Airplane_Level, lbl_RVR_Player_NickName);
    BOUND(UILabel, lbl_RVR_Player_Ranking, lbl_RVR_Player_Ranking_Name, lbl_RVR_ACE_Allies, lbl_RVR_Ranking_Axis);
    BOUND(UILabel, lbl_RVR_Player_Ranking_Score, lbl_RVR_Player_Ranking_Score_Name);
    BOUND(UIButton, btn_RVR_Ranking_Axis, btn_RVR_Ranking_Allies);
    BOUND(UITexture, txr_ListItem_Flag, txr_ListItem_AirplaneIcon);

public:
    // Called after a side has been chosen, without a test for being set, so the owner has to set
    // it before a button can be pressed. Both owners do so in FrameWorkInit: the popup rebuilds
    // its list, the panel asks for the rankings again.
    Dele_VoidCallback m_deleNationSelected;

    // The message if it brings both rankings, and keeps it then; else null.
    const SM_K7_Req_RVRNodeList* Take(const BasePacket* pThePacket) {
        // A message that lacks either list is ignored, and the answer kept before stays in use. A
        // list that is there but empty is not null, so it passes; UI_RVR_Ranking tests for that
        // case itself.
        auto* p = As<SM_K7_Req_RVRNodeList>(pThePacket);
        if (!p || p->rvrAlliRankPCInfoz.isNull() || p->rvrAxisRankPCInfoz.isNull()) return nullptr;
        m_pAnswer = Keep(*p);
        RefreshUI(true);
        // This is the message being handled, not the kept m_pAnswer, so callers use it only inside
        // their DoMsg.
        return p;
    }
    // The kept list of the chosen side, or an empty list before the first answer. One answer
    // brings both sides, so changing the side needs no new data here.
    List<Ptr<_RankPCInfo>> lstRankPCInfoz() const {
        if (!m_pAnswer) return {};
        return m_nSelectedIdx == NATION::ALLI ? m_pAnswer->rvrAlliRankPCInfoz : m_pAnswer->rvrAxisRankPCInfoz;
    }

private:
    void InitSetting() override {
        // Makes one click handler per side. The inner lambda holds its own copies of this and n,
        // because it runs long after InitSetting has returned. The side is set before the owner is
        // called, since the popup's callback reads lstRankPCInfoz(), which depends on it.
        auto chooser = [this](NATION n) {
            return [this, n] {
                m_nSelectedIdx = n;
                RefreshUI();
                m_deleNationSelected();
            };
        };
        SetButtonEvent(btn_RVR_Ranking_Allies, chooser(NATION::ALLI));
        SetButtonEvent(btn_RVR_Ranking_Axis, chooser(NATION::AXIS));
    }

    void UpdateView_Main() override {
        auto& me = *K7DAziMgr::pPCInfo();
        SetTexts({{lbl_RVR_Player_Ranking_Name, Say::RealmPlace},
                  {lbl_RVR_Player_Ranking_Score_Name, Say::RealmScore},
                  {lbl_RVR_ACE_Allies, Say::BestOfTheLanterns},
                  {lbl_RVR_Ranking_Axis, Say::BestOfTheShadows}});
        SetActive(trn_RVR_Ranking_Allies_Select, m_nSelectedIdx == NATION::ALLI);
        SetActive(trn_RVR_Ranking_Axis_Select, m_nSelectedIdx == NATION::AXIS);
        // The dash stands until an answer is kept, so a missing standing can't be mistaken for a
        // real number. The player's own place and points don't depend on the chosen side.
        SetLabelText(lbl_RVR_Player_Ranking, m_pAnswer ? Format("{0}", m_pAnswer->nMyRvRRank) : "–");
        SetLabelText(lbl_RVR_Player_Ranking_Score, m_pAnswer ? Format("{0}", m_pAnswer->nMyRvRRankPoint) : "–");
        SetPlainText(lbl_RVR_Player_NickName, me.szNickName);
        SetLabelText(lbl_Airplane_Level, Format("LV.{0}", me.nLevel));
        SetTexture(txr_ListItem_Flag, UI_FrameWork_FlagIcon::FlagOf(me.nNationCode));

        const PlaneData plane = K7DAziMgr::GetMyPlane(-1);
        // Without a plane the icon, class and name labels keep what they had. What doesn't depend
        // on the plane is therefore set above this return.
        if (!plane.infoAirplane) return;
        SetTexture(txr_ListItem_AirplaneIcon, K7DAziMgr::GetAirplaneIconPath(plane.infoAirplane));
        SetLabelText(lbl_Airplane_Class, AirplaneClassText(*plane.infoAirplane));
        SetPlainText(lbl_Airplane_Name, plane.szName());
    }

    NATION m_nSelectedIdx = NATION::ALLI;
    Ptr<SM_K7_Req_RVRNodeList> m_pAnswer;
};
WINDOW(UI_RVR_Ranking_Head)

class UI_RVR_Ranking_Popup : public UI_BasePopup<UI_RVR_Ranking_Popup> {
    BOUND(UILabel, lbl_Ranking_NoRows);
    SUB(UI_RVR_Ranking_Head, m_pRanking_Head);
    SUB_LIST(UI_RVR_Ranking_ListItem, m_lstUserList, "pref_RVR_Ranking_ListItem00..09");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    void FrameWorkInit() override {
        SetTitle(Say::RealmBest);
        m_pFrameWork_Button_TypeC->Set(Say::CloseScores, [this] { Hide(); });
        // The head keeps both sides of the last answer, so a change of side is served from there
        // without asking again.
        m_pRanking_Head->m_deleNationSelected = [this] { MakeList(); };
        // Hands over the rows, the list and the way to put one entry into one row. Later MakeList
        // only replaces m_lstRankPCInfoz and posts a message with the same PopupType::RANK.
        m_ScrollViewMain = &UI_PopupScrollViewMain::Serve(*this, PopupType::RANK, m_lstUserList, m_lstRankPCInfoz,
                                                          [](auto& row, auto& pEntry) { row.SetRankPCInfo(pEntry); });
    }
    // Shows what the head has kept, including an answer that came while the popup was hidden. The
    // popup sends no request of its own.
    void OnShow() override { MakeList(); }
    void OnHide() override { m_ScrollViewMain->m_bListenMsg = false; }

    void DoMsg(const BasePacket* pThePacket) override {
        // The order of the tests matters: Take runs whether the popup is shown or not, so the head
        // holds the newest answer when it opens. With m_bIsShow first, answers that come while it
        // is hidden would be lost.
        if (m_bIsReady && m_pRanking_Head->Take(pThePacket) && m_bIsShow) MakeList();
    }

    // Copies the chosen side's list, then asks for the scroll view to be built. Listening is
    // switched on before the message is posted, as OnHide leaves it switched off.
    void MakeList() {
        m_lstRankPCInfoz = m_pRanking_Head->lstRankPCInfoz();
        m_ScrollViewMain->m_bListenMsg = m_bNeedRefresh = true;
        Post<_Msg4Client_Make_ScrollView_Popup>([](auto& msg) { msg.pType = PopupType::RANK; });
    }
    void UpdateView_Main() override {
        // The text also appears before the first answer, because the list is empty then too.
        SetLabelText(lbl_Ranking_NoRows, m_lstRankPCInfoz.empty() ? Lang(Say::NobodyOnListYet) : "");
    }

    List<Ptr<_RankPCInfo>> m_lstRankPCInfoz;
    Ref<UI_PopupScrollViewMain> m_ScrollViewMain;
};
WINDOW(UI_RVR_Ranking_Popup)

// Asks for the rankings itself, and appears when they come.
class UI_RVR_Ranking : public UI_Base {
    SUB(UI_RVR_Ranking_Head, m_pRanking_Head);
    SUB_LIST(UI_RVR_Ranking_ListItem, m_lstUserList, "pref_RVR_Ranking_ListItem00..05");
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

    void FrameWorkInit() override {
        m_pFrameWork_FlagIcon->SetFlagInfo(GetDevice().szLanguage);
        // Unlike the popup, the panel sends a new request for each choice of a side.
        m_pRanking_Head->m_deleNationSelected = [] { _MsgMgr::ReqRVRNodeList(true); };
        _MsgMgr::ReqRVRNodeList(true);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = m_bIsReady ? m_pRanking_Head->Take(pThePacket) : nullptr;
        if (!p) return;
        // Cleared first, so that the early return below leaves no rows of an older answer.
        m_lstRankPCInfoz = {};
        // Both sides must have entries before the panel appears. With six on one side and none on
        // the other it gets no rows, whichever side is chosen, and Show() is not reached.
        if (p->rvrAlliRankPCInfoz.empty() || p->rvrAxisRankPCInfoz.empty()) return void(m_bNeedRefresh = true);
        m_lstRankPCInfoz = m_pRanking_Head->lstRankPCInfoz();
        Post<_Msg4Client_RVRRanking_NationChange>();
        Show();
    }

    void UpdateView_Main() override {
        m_lstUserList.Fill(m_lstRankPCInfoz, [](auto& row, auto& pEntry) { row.SetRankPCInfo(pEntry); });
    }

    List<Ptr<_RankPCInfo>> m_lstRankPCInfoz;
};
WINDOW(UI_RVR_Ranking)
}
