// The screen of the realm war: the maps under their tabs, and beside them the clock, the shares, the bonuses and the tax.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "area_map.h"
#include "core/dice.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/older/town.h"
#include "screens/older/common/lobby_popups.h"
#include "screens/older/common/lobby_screen.h"
#include "screens/older/common/war_clock.h"
#include "texts/realm.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// For each area: how many places each side holds, and which are fought over.
class UI_RVR_All : public UI_Base {
    // Index 0 to 2 means the same area in all these lists, in kPictures and in RVR_AREA. A new
    // order in one of them has to be made in the others as well.
    BOUND_LIST(UIButton, m_lstMapButtonz, "btn_AreaMap0..2");
    BOUND_LIST(UITexture, m_lstMapz, "txr_Map0..2");
    BOUND_LIST(UILabel, m_lstTitlez, "lbl_NodeList_All0..2");
    BOUND_LIST(UILabel, m_lstAllianceZonez, "lbl_RVR_Alliance_Zone0..2");
    BOUND_LIST(UILabel, m_lstAllianceCountz, "lbl_RVR_Alliance_Count0..2");
    BOUND_LIST(UILabel, m_lstAxisZonez, "lbl_RVR_Axis_Zone0..2");
    BOUND_LIST(UILabel, m_lstAxisCountz, "lbl_RVR_Axis_Count0..2");
    BOUND_LIST(UILabel, m_lstBattleZonez, "lbl_BattleZone0..2");
    BOUND_LIST(UILabel, m_lstBattleZone_Contextz, "lbl_BattleZone_Context0..2");

public:
    // Receives the area, 0 to 2, and not the number of its tab. UI_RVR sets it, and the map
    // buttons call it without a test.
    std::function<void(int32_t nAreaIdx)> m_deleAreaSelected;
    static int32_t nSetWARStateCount(const std::vector<RVRNodeData>& nodes) { // how many are about to be fought over
        return int32_t(std::ranges::count(nodes, RVR_STATE::WAIT, &RVRNodeData::nState));
    }

private:
    static constexpr const char* kPictures[] = {"RVR_Img_Europe", "RVR_Img_Africa", "RVR_Img_Pacific"};

    void InitSetting() override {
        for (int32_t i = 0; i < std::ssize(kPictures); ++i) {
            SetTexture(m_lstMapz[i], kPictures[i]);
            // Each handler copies its own i, so button 1 still reports area 1 after the loop has
            // ended.
            SetButtonEvent(m_lstMapButtonz[i], [this, i] { m_deleAreaSelected(i); });
        }
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // Only the whole list sets m_bHasList. A node refresh repaints, but if it comes before the
        // first list the counts stay dashes.
        if (As<SM_K7_Req_RVRNodeList>(pThePacket)) m_bHasList = m_bNeedRefresh = true;
        if (As<SM_K7_Msg_RVRNodeRefresh>(pThePacket)) m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        for (int32_t i = 0; i < std::ssize(kPictures); ++i) {
            // Adding i works only while the three area names stand one after another among the
            // texts, in the order of the areas.
            SetTexts({{m_lstTitlez[i], Say::RealmNorth + i},
                      {m_lstAllianceZonez[i], Say::LanternsLand},
                      {m_lstAxisZonez[i], Say::ShadowsLand},
                      {m_lstBattleZonez[i], Say::FoughtOver}});
            int32_t nAlli = 0, nAxis = 0;
            std::string szWaiting;
            // The places of all areas lie in one dictionary, so it is walked once for each area
            // and the others are skipped.
            for (auto& [nIdx, node] : K7DAziMgr::pData()->rvrlistdata.rvrNodeDataDic) {
                if (!node.isArea(RVR_AREA(i))) continue;
                // Each comparison adds 1 or 0. A place that belongs to neither side is counted in
                // neither sum.
                nAlli += node.nOwnerNation() == NATION::ALLI;
                nAxis += node.nOwnerNation() == NATION::AXIS;
                // The stroke goes before each name but the first, so two waiting places A and B
                // give "A/B", and none gives an empty text.
                if (node.nState() == RVR_STATE::WAIT) szWaiting += (szWaiting.empty() ? "" : "/") + node.szName();
            }
            // Before the first list a sum of 0 would only mean that nothing is known yet, so a
            // dash is shown instead.
            SetLabelText(m_lstAllianceCountz[i], m_bHasList ? Format("{0}", nAlli) : "–");
            SetLabelText(m_lstAxisCountz[i], m_bHasList ? Format("{0}", nAxis) : "–");
            SetLabelText(m_lstBattleZone_Contextz[i], m_bHasList ? szWaiting : "");
        }
    }

    bool m_bHasList = false;
};
WINDOW(UI_RVR_All)

// One wheel of the tax counter: its digit between the next and the one before.
class UI_RVR_RewardGhem_ListItem : public UI_Base {
    BOUND(Transform, trn_RVR_RewardGhem_Wheel);
    BOUND(UILabel, lbl_RVR_RewardGhem_Number00, lbl_RVR_RewardGhem_Number01, lbl_RVR_RewardGhem_Number02);

public:
    // Takes a digit from 0 to 9. The remainder makes the wheel go round: 9 is followed by 0, and
    // adding 9 instead of subtracting 1 keeps the digit before 0 from being negative. So 0 gives
    // 0, 1, 9 and 9 gives 9, 0, 8. The effect runs on every call while the wheel is shown, even if
    // the digit is the same.
    void SelectRewardGhem(int32_t nDigit) {
        SetLabelText(lbl_RVR_RewardGhem_Number00, nDigit);
        SetLabelText(lbl_RVR_RewardGhem_Number01, (nDigit + 1) % 10);
        SetLabelText(lbl_RVR_RewardGhem_Number02, (nDigit + 9) % 10);
        if (m_bIsShow) DoFx(trn_RVR_RewardGhem_Wheel);
    }

private:
    // The wheels stand at 0 until UI_RVR::ShowTax has a figure to show.
    void InitSetting() override { SelectRewardGhem(0); }
    // SelectRewardGhem leaves the effect out while the wheel is hidden, so it is started here when
    // the wheel appears.
    void OnShow() override { DoFx(trn_RVR_RewardGhem_Wheel); }
};
WINDOW(UI_RVR_RewardGhem_ListItem)

class UI_RVR : public UI_BaseLobbyScreen {
    BOUND(Transform, trn_RVR_Time_Start, trn_RVR_Time_Remaing, trn_RVR_Graph_Slider, trn_RVR_Graph_Spark);
    BOUND(UISprite, spr_RVR_Graph_Allies, spr_RVR_Graph_Axis);
    BOUND(UILabel, lbl_RVR_Percent_Allies, lbl_RVR_Percent_Axis, lbl_Reward_Wining, lbl_Reward_Title);
    BOUND(UILabel, lbl_RVR_Ranking_Text, lbl_RVR_Chatting_New_Text, lbl_RVR_Time_Start);
    BOUND(UILabel, lbl_RVR_Time_Remaining, lbl_RVR_Time_Remaining_Value, lbl_RVR_Time_Remaining_Start);
    BOUND_LIST(UILabel, m_lstBonus_Textz, "lbl_Bonus_Text0..4");
    BOUND_LIST(UILabel, m_lstBonus_Valuez, "lbl_Bonus_Value0..4");
    BOUND_LIST(UITexture, m_lstBonus_Iconz, "txr_Bonus_Icon0..4");
    BOUND(UIButton, btn_RVR_Ranking, btn_RVR_Chatting_New);
    SUB(UI_RVR_All, m_pRVR_All);
    SUB_LIST(UI_RVR_AreaMap, m_lstAreaMapz, "pref_RVR_Europe pref_RVR_Africa pref_RVR_Pacific");
    SUB_LIST(UI_RVR_RewardGhem_ListItem, m_lstRewardGhem, "pref_RVR_RewardGhem_ListItem00..06");
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab); // after the maps: it chooses among them as it appears

public:
    // Tab 0 is the overview and tabs 1 to 3 are the maps. Before the screen is ready the call does
    // nothing.
    void SetSelectedMainTab(int32_t nSelectedIdx) {
        if (m_bIsReady) m_pFrameWork_MainTab->SelectMainTab(nSelectedIdx, true);
    }

    void Hide() override { // from a map it only goes back to the overview
        // From a map the first call leaves the screen open, and only the next one closes it. Code
        // that must have the end-of-showing steps done can't rely on a single Hide().
        if (m_bIsShow && m_pFrameWork_MainTab->m_nSelectedIdx != 0)
            SetSelectedMainTab(0);
        else
            UI_BaseMain::Hide();
    }

    void OnDestroy() override {
        // A screen destroyed while shown still has to send the request that OnHide makes. OnHide
        // is called directly because Hide() might only change the tab.
        if (m_bIsShow) OnHide();
        UI_BaseMain::OnDestroy();
    }

private:
    // Entry i belongs to the text, value and icon widgets with index i. fShare is a pointer to a
    // member, which lets one loop read a different field of the bonus record for each row.
    static constexpr struct {
        const char* szIcon;
        int32_t nTextIdx;
        float _RVRBonusStat::*fShare;
    } kBonuses[] = {{"RVR_Reward_ATK", Say::RealmAttack, &_RVRBonusStat::fPlusAttack},
                    {"RVR_Reward_DEF", Say::RealmDefence, &_RVRBonusStat::fPlusDefence},
                    {"RVR_Reward_EXP", Say::RealmExperience, &_RVRBonusStat::fPlusExp},
                    {"RVR_Reward_Sell", Say::RealmSelling, &_RVRBonusStat::fShopSale},
                    {"RVR_Reward_Ghem", Say::RealmGlimmer, &_RVRBonusStat::fPlusGhem}};

    Routine Initialize() override {
        // Show() has to wait for the base to finish, because showing the screen leads to requests
        // and to drawing on its widgets.
        co_await UI_BaseMain::Initialize();
        Show();
    }

    void InitSetting() override {
        // The handler keeps only the pointer to the name. That is enough because the names passed
        // are string literals, which last as long as the program.
        auto opener = [](const char* szPopup) { return [szPopup] { AskForPopup(szPopup); }; };
        SetButtonEvent(btn_RVR_Ranking, opener("UI_RVR_Ranking_Popup"));
        SetButtonEvent(btn_RVR_Chatting_New, opener("UI_Chatting_Popup"));
        _UIMgr::LoadLobbyPopup("UI_RVR_Popup");
        // The ranking popup doesn't ask for its lists but picks up the answer to this screen's
        // request, so it has to exist by the time that answer comes.
        _UIMgr::LoadLobbyPopup("UI_RVR_Ranking_Popup");
        Restart("Timer_PlaySFX_RVR", SoundTheHorn());
        for (size_t i = 0; i < std::size(kBonuses); ++i) SetTexture(m_lstBonus_Iconz[i], kBonuses[i].szIcon);
    }

    void FrameWorkInit() override {
        // The maps are numbered in the order of their prefabs: Europe is area 0, Africa 1 and
        // Pacific 2.
        for (int32_t i = 0; auto& pMap : m_lstAreaMapz) pMap->SetArea(RVR_AREA(i++));
        // Tab 0 is the overview, so area 0 lies under tab 1.
        m_pRVR_All->m_deleAreaSelected = [this](int32_t nAreaIdx) { SetSelectedMainTab(nAreaIdx + 1); };
        m_pFrameWork_MainTab->SetActiveCount(4);
        m_pFrameWork_MainTab->SetMainTabLabel(
            {Say::RealmEverywhere, Say::RealmNorth, Say::RealmSouth, Say::RealmIslands});
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        // Shows the view of the chosen tab and hides the others; while the screen is hidden, all
        // of them are off. With tab 2 the overview goes off and the maps are compared with 1, 2
        // and 3, so only the second one is shown.
        m_pFrameWork_MainTab->SetCallBack([this](int32_t nTab) {
            m_pRVR_All->SetViewState(m_bIsShow && nTab == 0);
            for (int32_t i = 1; auto& pMap : m_lstAreaMapz) pMap->SetViewState(nTab == i++ && m_bIsShow);
            Bus().PostRefresh();
        });
        m_pFrameWork_Tip->Set(Say::RealmWar, Say::AboutRealmWar);
    }

    // Has no end of its own. The two seconds are waited before every sound and not just the first,
    // so after a roll of 300 the next one comes 302 seconds later.
    Routine SoundTheHorn() {
        for (;;) {
            co_await Seconds(2);
            PlaySound("ui_warstart");
            co_await Seconds(Dice::Show().Roll(300, 419));
        }
    }

    // Asks for the nodes and the tax on each showing, and draws the last known tax at once. The
    // timers send nothing: every ten seconds the wheels are set again from m_nTax, and every
    // second the clock is worked out anew.
    void OnShow() override {
        _MsgMgr::ReqRVRNodeList(true);
        _MsgMgr::ReqTaxInfo();
        ShowTax();
        Every(
            10, [this] { ShowTax(); }, "UI_RVR");
        Every(
            1, [this] { ShowClock(); }, "Timer_UI_RVR_1Sec");
    }
    // The counterpart of the request with true in OnShow.
    void OnHide() override { _MsgMgr::ReqRVRNodeList(false); }

    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Req_RVRNodeList>(pThePacket)) m_bNeedRefresh = true;
        // Only a full battle and a wrong state are told to the player here; other codes pass
        // without a word.
        if (auto* p = As<SM_K7_Req_RVREnter>(pThePacket)) {
            if (p->nErrCode == ERRCODE::RVRENTER_FAIL_FULL) UI_Common_Popup::Tell(Say::NoRoomLeft);
            if (p->nErrCode == ERRCODE::RVRENTER_FAIL_STATE) UI_Common_Popup::Tell(Say::NoWarThereNow);
        }
        // The sound is for a place that is now at peace and belongs to the player's side. Empty
        // entries are skipped, and each place that fits calls for the sound once.
        if (auto* p = As<SM_K7_Msg_RVRNoti>(pThePacket))
            for (auto& pNode : p->listRVRNodeInfo)
                if (pNode && pNode->nState == RVR_STATE::SAFE && pNode->nOwnerNation == K7DAziMgr::GetNationCode())
                    PlaySound("UI_Victory");
        // Only stored: the wheels take it up at the next ShowTax. A negative tax becomes 0,
        // because in C++ the remainder of a negative number is negative too and would be no digit
        // for a wheel.
        if (auto* p = As<SM_K7_Req_TaxInfo>(pThePacket)) m_nTax = std::max<int64_t>(p->nTax, 0);
    }

    void UpdateView_Main() override {
        auto& war = K7DAziMgr::pData()->rvrlistdata;
        m_pFrameWork_Title->SetTitleText(Say::RealmWar);
        SetTexts({{lbl_RVR_Time_Remaining, Say::TheNextWar},
                  {lbl_RVR_Time_Remaining_Start, Say::BeginsIn},
                  {lbl_RVR_Time_Start, Say::ItIsWarNow},
                  {lbl_RVR_Ranking_Text, Say::RealmBest},
                  {lbl_RVR_Chatting_New_Text, Say::Talk},
                  {lbl_Reward_Title, Say::RealmReward},
                  {lbl_Reward_Wining, Say::ForTheWinners}});
        for (size_t i = 0; i < std::size(kBonuses); ++i) {
            SetTexts({{m_lstBonus_Textz[i], kBonuses[i].nTextIdx}});
            // The bonuses are kept as fractions, so 0.05 is shown as 5.0%.
            SetLabelText(m_lstBonus_Valuez[i], Format("{0:0.0}%", 100 * (*war.rvrBonusStat).*kBonuses[i].fShare));
        }

        float fAllies, fAxis;
        // Fills in both values on a scale of 0 to 100. The labels show them as they are, while the
        // slider takes a fraction: 62.5 sets it to 0.625.
        war.GetNationPercent(fAllies, fAxis);
        SetLabelText(lbl_RVR_Percent_Allies, Format("{0:0.0}", fAllies));
        SetLabelText(lbl_RVR_Percent_Axis, Format("{0:0.0}", fAxis));
        auto& slider = *trn_RVR_Graph_Slider->GetGameObject().Get<UISlider>();
        slider.SetForeground(spr_RVR_Graph_Allies);
        slider.SetThumb(trn_RVR_Graph_Spark);
        slider.Set(fAllies / 100, false);
        SetActive(spr_RVR_Graph_Axis, fAxis > 0); // the rest of the bar
        // Brings the clock up to date with the rest, without waiting for the next second.
        ShowClock();
    }

    // The two signs are switched separately: one by whether it is war now, the other by whether
    // there is a text for the next war.
    void ShowClock() {
        auto& data = *K7DAziMgr::pData();
        const std::string szNextWar = NextWarText(data);
        SetActive(trn_RVR_Time_Start, data.IsRVRTimeNow());
        SetActive(trn_RVR_Time_Remaing, !szNextWar.empty());
        SetLabelText(lbl_RVR_Time_Remaining_Value, szNextWar);
    }

    // Fills the wheels from the last to the first, taking off one digit each time. With seven
    // wheels 305 becomes 0000305, and 1234567890 shows 4567890. Without a figure the wheels stay
    // as they are.
    void ShowTax() { // its last seven digits
        if (!m_nTax) return;
        int64_t nRest = *m_nTax;
        for (size_t i = m_lstRewardGhem.size(); i-- > 0; nRest /= 10)
            m_lstRewardGhem[i]->SelectRewardGhem(int32_t(nRest % 10));
    }

    // Empty until the first answer, which keeps an unknown tax apart from a tax of 0.
    std::optional<int64_t> m_nTax;
};
WINDOW(UI_RVR)
}
