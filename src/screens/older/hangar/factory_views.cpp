/*
 * Shows airplanes as a research tree or as a list of owned ones, and reports which tree cell was
 * pressed. The chosen sub-tab arrives by message; the tree turns it into a type with
 * FactoryTab::TypeOf, while the lists filter the player's airplanes with FactoryTab::Lists. A cell
 * stores no airplane of its own but looks it up through GetNode whenever it is drawn or pressed.
 * The selection it posts is heard by the cells too, which is how the mark moves from one to
 * another.
 */
#include "factory_views.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/windows.h"
#include "records/item_messages.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "texts/contents.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Factory_AirplaneTree_StepList_ListItem)
WINDOW(UI_AirplaneStorage_Factory_AirplaneTree)
WINDOW(UI_AirplaneStorage_Factory_AirplaneAll)
using AirplaneTreeCell = UI_AirplaneStorage_Factory_AirplaneTree_StepList_ListItem;

int32_t FactoryTab::TypeOf(int32_t nTheSubTab) {
    // One row for each side, chosen by using the bool as an index, with the columns in the order
    // of the sub-tabs. Tab 0 gives 10, or 60 for the Axis, while the last three types are the same
    // for both.
    static constexpr int32_t kTypes[2][kCount] = {{10, 20, 30, 40, 50, 800, 900, kOwnedType},
                                                  {60, 70, 80, 90, 100, 800, 900, kOwnedType}};
    return nTheSubTab >= 0 && nTheSubTab < kCount ? kTypes[K7DAziMgr::bIsAxis()][nTheSubTab] : -1;
}
bool FactoryTab::Lists(int32_t nTheSubTab, const PlaneData& plane) {
    // Only tabs 5 and 7 list anything, so for any other tab the result is empty.
    return nTheSubTab == kOwned || (nTheSubTab == kPremium && K7DAzi::Util::IsPremiumPlane(plane.nInfoIdx()));
}

// -- The tree

auto AirplaneTreeCell::GetNode() const -> Node {
    if (m_nTapType() == FactoryTab::kOwnedType) { // in the three inner columns
        auto* pMy = K7DAziMgr::pUserData();
        if (!pMy || m_nLineIdx < 1 || m_nLineIdx > FactoryTab::kOwnedPerStep) return {};
        for (int32_t nLeft = m_nStepIdx * FactoryTab::kOwnedPerStep + m_nLineIdx;
             auto& [nDBIdx, pPlane] : pMy->planedic)
            if (--nLeft == 0) return {nullptr, PlaneData(pPlane).infoAirplane, PlaneData(pPlane)};
        return {};
    }
    auto* pNode = Sheet<AirplaneTreeInfo>().Find(GetPlace().nIdx);
    auto* pRow = pNode ? Sheet<AirplaneInfo>().Find(pNode->nAirplaneInfoIdx) : nullptr;
    // GetMyPlane is asked only with a real row, since -1 would bring back the airplane in use.
    return {pNode, pRow, pRow ? K7DAziMgr::GetMyPlane(pRow->nIdx) : PlaneData()};
}
void AirplaneTreeCell::InitSetting() {
    SetDragButton(btn_AirplaneTree_ListItem);
    SetButtonEvent(btn_AirplaneTree_ListItem, [this] {
        const Node node = GetNode();
        // Cells of the owned view have no tree node, so pressing them selects nothing, as with
        // nodes that are not in use.
        if (!node.pAirplaneTreeInfo || !node.pAirplaneTreeInfo->bIsUse) return;
        Post<_Msg4Client_AirplaneStorage_Factory_SelectListItem>([&](auto& msg) {
            msg.pAirplaneInfo = node.pAirplaneInfo;
            msg.pAirplaneTreeInfo = node.pAirplaneTreeInfo;
            msg.pPlaneData = node.pPlaneData;
        });
    });
}
void AirplaneTreeCell::DoMsg(const BasePacket* pThePacket) {
    constexpr double kEffectSeconds = 12;
    // A message without an airplane is ignored and the former mark stays.
    if (auto* p = As<_Msg4Client_AirplaneStorage_Factory_SelectListItem>(pThePacket); p && p->pAirplaneInfo) {
        m_pSelectedAirplane = p->pAirplaneInfo;
        m_bNeedRefresh = true;
    }
    if (As<SM_K7_Req_PlaneEquip>(pThePacket)) m_bNeedRefresh = true;
    if (auto* p = As<SM_K7_Req_PlaneTreeMake>(pThePacket); p && p->planeItem && m_bIsShow) {
        auto* pRow = GetNode().pAirplaneInfo;
        // Each visible cell hears the answer, but only the one that shows the new airplane plays
        // the effect.
        if (!pRow || pRow->nIdx != p->planeItem->nInfoIdx) return;
        DoFx(trn_AirplaneTree_Effect);
        // Switched off after twelve seconds, or by OnHide if the cell is hidden sooner.
        After(
            kEffectSeconds, [this] { SetActive(trn_AirplaneTree_Effect, false); }, "TreeMakeEffect");
        m_bNeedRefresh = true;
    }
}
void AirplaneTreeCell::UpdateView_Main() {
    const auto [pNode, pRow, plane] = GetNode();
    const int32_t nLineFlag = GetPlace().nLineFlag;
    // A cell without an airplane is still needed where connecting lines run through it. It is
    // hidden only when it has neither.
    if (!pRow && !nLineFlag) return Hide();
    m_pTree_Lines->SetLines(nLineFlag);
    m_pPlane_Card->Set(pRow, bool(plane), IsEquippedPlane(plane));
    SetActive(btn_AirplaneTree_ListItem, pRow);
    SetActive(trn_AirplaneTree_ListItem_Select, pRow == m_pSelectedAirplane);
    SetActive(trn_AirplaneTree_ListItem_Block, !plane);
    SetActive(trn_AirplaneTree_ListItem_Hide, pNode && !pNode->bIsUse);
}

void UI_AirplaneStorage_Factory_AirplaneTree::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_FrameWork_SubTab_Select>(pThePacket); p && p->nTabIdx != m_nSelectedTabIdx) {
        m_nSelectedTabIdx = p->nTabIdx;
        m_bNeedRefresh = true;
    }
    if (As<SM_K7_Req_PlaneTreeInit>(pThePacket)) m_bNeedRefresh = true;
}
void UI_AirplaneStorage_Factory_AirplaneTree::UpdateView_Main() {
    // The type has to be set before the next line reads it. With 7 owned airplanes the last step
    // is 7 / 3 = 2, and steps 0 to 2 hold three, three and one, as GetNode counts them.
    SetTab(FactoryTab::TypeOf(m_nSelectedTabIdx));
    if (auto* pMy = K7DAziMgr::pUserData(); pMy && m_nTapType == FactoryTab::kOwnedType)
        SetLastStep(int32_t(pMy->planedic.size()) / FactoryTab::kOwnedPerStep);
}

// -- The list

std::vector<PlaneData> UI_AirplaneStorage_Factory_AirplaneAll::m_lstMyPlanez() const {
    auto planes = MyReadyPlanes();
    std::erase_if(planes, [&](auto& plane) { return !FactoryTab::Lists(m_nSelectedTabIdx, plane); });
    return planes;
}
void UI_AirplaneStorage_Factory_AirplaneAll::InitSetting() {
    GetGameObject().Add<UI_AirplaneStorage_Factory_AirplaneAll_ScrollView>();
}
void UI_AirplaneStorage_Factory_AirplaneAll::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_FrameWork_SubTab_Select>(pThePacket); p && m_bIsReady) {
        m_nSelectedTabIdx = p->nTabIdx;
        m_bNeedRefresh = true;
        // The new tab may have fewer pages than the one left, so it starts again from the first.
        m_pFrameWork_PageButton->SetNowPage(0, false);
    }
}
void UI_AirplaneStorage_Factory_AirplaneAll::UpdateView_Main() {
    const auto planes = m_lstMyPlanez();
    SetLabelText(lbl_Empty, planes.empty() ? Lang(Say::NobodyOfThisKind) : "");
    m_pFrameWork_PageButton->Fill(m_lstStepList_ListItemz, planes, [](auto& row, auto& plane) { row.SetData(plane); });
}

std::vector<PlaneData> UI_AirplaneStorage_Factory_AirplaneAll_ScrollView::m_lstMyPlanez() const {
    std::vector<PlaneData> planes;
    if (auto* pMy = K7DAziMgr::pUserData())
        for (auto& [nDBIdx, pPlane] : pMy->planedic)
            if (PlaneData plane(pPlane); FactoryTab::Lists(m_nSelectedTabIdx, plane)) planes.push_back(plane);
    return planes;
}
Routine UI_AirplaneStorage_Factory_AirplaneAll_ScrollView::Initialize() {
    m_bIsReady = true;
    co_return;
}
void UI_AirplaneStorage_Factory_AirplaneAll_ScrollView::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Make_ScrollView_PlaneAll>(pThePacket); p && m_bListenMsg)
        m_nSelectedTabIdx = p->nSelectedTabIdx;
}
void UI_AirplaneStorage_Factory_AirplaneAll_ScrollView::SetupListItem(UI_BaseItem& row, int32_t i) {
    // The list is built anew for each row and may have become shorter since the layout, so an
    // index past its end leaves the row untouched.
    if (const auto planes = m_lstMyPlanez(); i < std::ssize(planes))
        static_cast<UI_Bottom_AirplaneList_ListItem&>(row).SetData(planes[size_t(i)]);
}
}
