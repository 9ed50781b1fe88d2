/*
 * Keeps one selected airplane and lets the player research it, remodel it, take it into use or
 * reset the research. The selection is held as a table row, a tree node and the player's own
 * record, and these three must mean the same airplane. Tree cells change it by message, while the
 * tab's buttons only open popups or send requests, so ownership and equipment change here when the
 * answers reach DoMsg. The handlers mostly set m_bNeedRefresh and leave the drawing to
 * UpdateView_Main. A change of sub-tab is passed on to the tree and the lists by message.
 */
#include "factory_tab.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "remodel_popup.h"
#include "screens/older/common/guide_arrow.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/item_popups.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Factory)

PlaneData MadePlane(const SM_K7_Req_PlaneTreeMake& answer) {
    return K7DAziMgr::GetMyPlane(answer.planeItem ? answer.planeItem->nInfoIdx : -1);
}
// The database index still finds the airplane after its record was replaced, so it serves as the
// key. The plane is tested first, so an empty one is never asked for its index.
PlaneData CurrentRecordOf(const PlaneData& plane) {
    auto* pMy = K7DAziMgr::pUserData();
    return PlaneData(pMy && plane ? pMy->planedic.get(plane.nDBIdx()) : nullptr);
}

// -- Tabs

auto UI_AirplaneStorage_Factory::NationOf(int32_t nTab) -> Nation {
    static constexpr Nation kNations[2][3] = {
        {{Say::DoorstepOfLanterns, "UK"}, {Say::HarvestOfLanterns, "USA"}, {Say::FerryOfLanterns, "USSR"}},
        {{Say::DoorstepOfShadows, "Germany"}, {Say::HarvestOfShadows, "Japan"}, {Say::FerryOfShadows, "Italy"}}};
    const bool bAxis = K7DAziMgr::bIsAxis();
    // The first three tabs have a nation for each side, and the later ones share the picture of
    // the side. Their texts are counted on from HammerHeroes, so tab 5 takes HammerHeroes + 2 and
    // those ids must stay consecutive. nTab must not be negative, because it indexes the table
    // directly.
    return nTab < 3 ? kNations[bAxis][nTab] : Nation{Say::HammerHeroes + nTab - 3, bAxis ? "Axis" : "Allies"};
}
void UI_AirplaneStorage_Factory::FrameWorkInit() {
    m_pFrameWork_SubTab->SetSubTabActive(FactoryTab::kCount);
    m_pFrameWork_SubTab->SetCallBack([this](int32_t nTab) { OnCallback_FrameWork_SubTab(nTab); }); // also as it appears
    m_pPlane_Gauges->m_nCaptionz = {Say::HeroGaugeAttack, Say::HeroGaugeLife, Say::HeroGaugeNimbleness,
                                    Say::HeroGaugePace};
}
void UI_AirplaneStorage_Factory::FrameWorkSetting() {
    std::vector<Wording> labels;
    std::vector<std::string> flags;
    for (int32_t i = 0; i < FactoryTab::kCount; ++i) {
        labels.push_back(NationOf(i).nTextIdx);
        // Before the first tab is chosen the index is -1, which matches no tab, so every flag
        // takes its disabled picture.
        flags.push_back(Format(i == m_nSelectedTabIdx ? "Flag_{0}" : "Flag_{0}_disable", NationOf(i).szName));
    }
    m_pFrameWork_SubTab->SetSubTabLabel(std::move(labels));
    m_pFrameWork_SubTab->SetSubTabTexture(flags);
}
void UI_AirplaneStorage_Factory::OnCallback_FrameWork_SubTab(int32_t nTab) {
    // The new index is stored before anything is posted, so a refresh caused by the messages sees
    // it. Tabs 0 to 4 show the tree and 5 to 7 the list.
    const bool bList = (m_nSelectedTabIdx = nTab) >= FactoryTab::kTrees;
    SetTexture(txr_Factory_AirPlaneTree_Back, Format("Factory_{0}_Texture", NationOf(nTab).szName));
    SetActive(trn_Airplane_Tree, !bList);
    SetActive(trn_Airplane_All, bList);
    if (bList) Post<_Msg4Client_Make_ScrollView_PlaneAll>([&](auto& msg) { msg.nSelectedTabIdx = nTab; });
    Post<_Msg4Client_UI_FrameWork_SubTab_Select>([&](auto& msg) { msg.nTabIdx = nTab; });
}

// -- The selected airplane

void UI_AirplaneStorage_Factory::UpdateView_Main() {
    // Must come first: an answer may have replaced or removed the record, and the texts, the
    // exchange button and the remodel marks below all depend on it. If it is gone, the airplane
    // stays selected but counts as not owned.
    m_pPlaneData = CurrentRecordOf(m_pPlaneData);
    auto* pRow = m_pAirplaneInfo;
    auto* pMe = K7DAziMgr::pPCInfo();
    const bool bInUse = IsEquippedPlane(m_pPlaneData);
    SetTexts({{lbl_PlaneName, pRow ? pRow->nAirplaneNameIdx : Say::NobodyChosen},
              {lbl_Remodeling_Text, m_pPlaneData ? Say::TrainHeroFurther : Say::TrainHero},
              {lbl_Exchange_Text, Say::SwitchHero},
              {lbl_Remodeling_Context, Say::TrainingPointsNeeded},
              {lbl_Remodeling_Context_MyInfo, Say::TrainingPointsYouHave},
              {lbl_PlaneReSet_Tab_Text, Say::StartThisOver},
              {lbl_Reset_All_Text, Say::StartAllOver}});
    SetLabelText(lbl_PlaneType, pRow ? std::string(K7DAziMgr::GetAirplaneTypeString(pRow)) : Lang(Say::NoHero));
    // A selected airplane without a tree node, such as the one InitSetting picks, shows 0. With no
    // airplane at all the label is empty.
    SetLabelText(lbl_Remodeling_NeedPoint,
                 pRow ? Amount(m_pAirplaneTreeInfo ? m_pAirplaneTreeInfo->nTechPoint : 0) : "");
    SetLabelText(lbl_Remodeling_MyPoint, Amount(pMe ? pMe->nTechPoint : 0));
    SetActive(btn_PlaneExchange, bool(m_pPlaneData));
    // The button is shown for owned airplanes only, and disabled for the one already in use.
    SetButtonEnable(btn_PlaneExchange, !bInUse, trn_Abled_PlaneExchange, bInUse);
    UpdateView_Stats();
    UpdateView_Weapons();
    PointGuideAt(3);
}
void UI_AirplaneStorage_Factory::UpdateView_Stats() {
    // The gauges start from the airplane's own values, and each working remodel is added on top.
    PlaneStats stats(m_pAirplaneInfo);
    for (int32_t i = 0; UITexture * pMark : m_lstRemodelingIconz) {
        // The marks and the slots advance together, so mark 0 shows slot 0. Without an owned
        // airplane no slot is read and the marks are hidden.
        const auto pSlot = m_pPlaneData ? m_pPlaneData.planeInfo->PlaneRemodelSlotz.get(i++) : nullptr;
        auto* pRemodel = pSlot ? Sheet<AirplaneRemodelInfo>().Find(pSlot->nPlaneRemodelInfoIdx) : nullptr;
        // An empty or failed slot can still have a row in the table, so finding one is not enough.
        // Such a slot adds nothing and its mark stays grey.
        const bool bWorks = pRemodel && pRemodel->nIdx != kNoRemodel && pRemodel->nIdx != kFailedRemodel;
        if (bWorks) stats.Add(*pRemodel);
        SetActive(pMark, bool(m_pPlaneData));
        pMark->color = bWorks ? Color(1, 0.56f, 0, 1) : Color(0.6f, 0.6f, 0.6f, 1);
    }
    m_pPlane_Gauges->Set(stats);
}
void UI_AirplaneStorage_Factory::UpdateView_Weapons() {
    // The names, the values below and the two label lists are matched by position, so a new kind
    // of weapon must be put at the same place in each of them.
    static constexpr int32_t kNames[] = {Say::SlotWeapon, Say::SlotSecondWeapon, Say::SlotOffHand, Say::SlotHoming,
                                         Say::SlotThrown, Say::SlotFire,         Say::SlotArmour};
    auto has = [](bool bHas) { return Lang(bHas ? Say::Yes : Say::No); };
    auto count = [&](int32_t n) { return n >= 1 ? Lang(Say::HeroSlotCount, n) : has(false); };
    // Without an airplane these stay empty strings, so the names are shown with nothing beside
    // them. A count of 0 reads as "no", not as a number.
    std::array<std::string, std::size(kNames)> values;
    if (auto* p = m_pAirplaneInfo)
        values = {count(p->nMachineGunCount), count(p->nBackGunCount), has(p->bIsCannon), has(p->bIsMissile),
                  has(p->bIsRocket),          has(p->bIsBomb),         has(p->bIsArmor)};
    for (size_t i = 0; i < values.size(); ++i) {
        SetLabelText(m_lstWeaponNamez[i], Lang(kNames[i]));
        SetLabelText(m_lstWeaponValuez[i], values[i]);
    }
}
int32_t UI_AirplaneStorage_Factory::m_nAirPlane_Cnt() const {
    if (!m_pAirplaneTreeInfo) return 0;
    const auto wanted = K7DAziMgr::ParseStringToIntList(m_pAirplaneTreeInfo->szPrevAirplneInfoIdx, "");
    // Each listed airplane that the player does not own counts as one: with three listed and one
    // of them owned, the result is 2.
    return int32_t(std::ranges::count_if(wanted, [](int32_t nIdx) { return !K7DAziMgr::GetMyPlane(nIdx); }));
}

// -- Buttons

void UI_AirplaneStorage_Factory::InitSetting() {
    _UIMgr::LoadLobbyPopup("UI_AirplaneStorage_Factory_Popup");
    // The tab opens on the airplane in use, which -1 asks for. No tree node is known for it yet.
    m_pPlaneData = K7DAziMgr::GetMyPlane(-1);
    m_pAirplaneInfo = m_pPlaneData.infoAirplane;

    SetButtonEvent(btn_PlaneRemodeling, [this] { OnClick_Btn_PlaneRemodeling(); });
    SetButtonEvent(btn_PlaneExchange, [this] {
        // The tick comes last, so a press that is ruled out by the other tests is not counted as a
        // first press.
        if (m_pPlaneData && !IsEquippedPlane(m_pPlaneData)
            && DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_PlaneExchange"))
            _MsgMgr::ReqPlaneEquip(m_pPlaneData.nDBIdx());
    });
    SetButtonEvent(btn_PlaneReSet_Tab, [this] {
        // Only the five trees can be reset one by one. TypeOf turns the tab into the value for the
        // player's side, so tab 1 becomes 70 for the Axis and 20 otherwise.
        if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_PlaneReSet_Tab") && m_nSelectedTabIdx >= 0
            && m_nSelectedTabIdx < FactoryTab::kTrees)
            AskToReset(PLANE_TREE_TAB(FactoryTab::TypeOf(m_nSelectedTabIdx)));
    });
    SetButtonEvent(btn_PlaneReset_All, [] {
        if (DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_PlaneReset_All")) AskToReset(PLANE_TREE_TAB::ALL);
    });
}
// Whether it can be made is the server's to say.
void UI_AirplaneStorage_Factory::OnClick_Btn_PlaneRemodeling() {
    if (_gValueMgr::IsUIAnimationPlaying() || !DoubleButtonCheckMgr::AddButtonTick("OnClick_Btn_PlaneRemodeling"))
        return;
    // An owned airplane opens the remodelling popup, and one not yet owned is requested from the
    // server by its table index. With nothing selected the press has no effect.
    if (m_pPlaneData)
        _UIMgr::LoadLobbyPopup("UI_AirplaneStorage_Factory_Popup", UI_AirplaneStorage_Factory_Popup::SetPopup);
    else if (m_pAirplaneInfo)
        _MsgMgr::ReqPlaneTreeMake(m_pAirplaneInfo->nIdx);
}
void UI_AirplaneStorage_Factory::AskToReset(PLANE_TREE_TAB nTab) {
    // The tab is captured by value, because the popup may finish loading after this method has
    // returned.
    _UIMgr::LoadLobbyPopup("UI_Common_Reset_Item_Popup", [nTab] {
        UI_Common_Reset_Item_Popup::SetPopup(false, nTab == PLANE_TREE_TAB::ALL, SKILL_TAB_TYPE::DUMMY, nTab);
    });
}

// -- Messages

void UI_AirplaneStorage_Factory::DoMsg(const BasePacket* pThePacket) {
    using enum ERRCODE;
    if (!m_bIsReady) return;
    if (As<_Msg4Client_UI_FrameWork_SubTab_Select>(pThePacket)) m_bNeedRefresh = true;
    // The tutorial's click takes the same way as a real press, including the checks for a running
    // animation and a double press.
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket); p && p->nButtonIdx == 1007)
        OnClick_Btn_PlaneRemodeling();
    if (auto* p = As<_Msg4Client_AirplaneStorage_Factory_SelectListItem>(pThePacket)) {
        // Selecting the owned airplane that is already shown changes nothing. This also stops the
        // message posted further down, should it come back here.
        if (m_pPlaneData && m_pPlaneData.nDBIdx() == p->pPlaneData.nDBIdx()) return;
        m_pAirplaneInfo = p->pAirplaneInfo;
        m_pAirplaneTreeInfo = p->pAirplaneTreeInfo;
        m_pPlaneData = p->pPlaneData;
        m_bNeedRefresh = true;
    }

    // The error code is not read; the airplane now in use tells the outcome. If B was selected and
    // A is still in use, the selection returns to A, and the message lets the tree cells move
    // their mark as well.
    if (As<SM_K7_Req_PlaneEquip>(pThePacket)) {
        m_pPlaneData = K7DAziMgr::GetMyPlane(-1);
        m_bNeedRefresh = true;
        if (m_pPlaneData.infoAirplane != m_pAirplaneInfo) { // refused: panel, tree and remodels must mean the same one
            m_pAirplaneInfo = m_pPlaneData.infoAirplane;
            m_pAirplaneTreeInfo = nullptr;
            Post<_Msg4Client_AirplaneStorage_Factory_SelectListItem>([&](auto& msg) {
                msg.pAirplaneInfo = m_pAirplaneInfo;
                msg.pPlaneData = m_pPlaneData;
            });
        }
    }
    if (auto* p = As<SM_K7_Req_PlaneTreeInit>(pThePacket)) MSG_SM_K7_Req_PlaneTreeInit(p->nErrCode);
    if (auto* p = As<SM_K7_Req_PlaneTreeMake>(pThePacket)) {
        // With the new record in place, the refresh offers further training and shows the exchange
        // button. A failure leaves the selection as it was and only tells the reason.
        if (p->nErrCode == SUCCESS) {
            const PlaneData made = MadePlane(*p);
            if (made.infoAirplane == m_pAirplaneInfo) m_pPlaneData = made; // the player may look at another by now
            m_bNeedRefresh = true;
        } else
            UI_Common_Popup::Tell(p->nErrCode == PLANETREEMAKE_FAIL_PREVPLANE ? Say::TrainHeroBeforeFirst
                                  : p->nErrCode == PLANETREEMAKE_FAIL_TP      ? Say::TooFewLorePoints
                                                                              : Say::HeroNotTrained);
    }
}
void UI_AirplaneStorage_Factory::MSG_SM_K7_Req_PlaneTreeInit(ERRCODE nCode) {
    using enum ERRCODE;
    UI_Common_Popup::SetPopup(Say::QuestionTitle, nCode == SUCCESS                    ? Say::ForgottenAndPointsBack
                                                  : nCode == PLANETREE_INIT_FAIL_ITEM ? Say::TicketNeededToForget
                                                  : nCode == PLANETREE_INIT_FAIL_CASH ? Say::NoAmberForEvent
                                                                                      : Say::CouldNotBeForgotten);
    // If the reset took the selected airplane away, the next UpdateView_Main finds no record for
    // it and shows it as not owned.
    if (nCode == SUCCESS) m_pFrameWork_SubTab->SelectSubTab(m_nSelectedTabIdx, true);
}
}
