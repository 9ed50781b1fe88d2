/*
 * Shows the places of one area and flies the player's mark between them. A tapped place posts a
 * message, and the map with the same area index answers it by searching a way and starting a
 * flight over its first link. The end of a flight is a message too, and Arrive then starts the
 * next link or ends the journey. SetArea has to come first: it fills the node count, the links and
 * the bases, and until then HasNode refuses every index. Owners and states are looked up afresh on
 * each use, so a place that changes hands counts at once.
 */
#include "area_map.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "core/dice.h"
#include "core/older_enums.h"
#include "tables/realm_war.h"
#include "ui/ui_mgr.h"
#include "war_types.h"
#include <set>

namespace KVR7 {
WINDOW(UI_RVR_NodeItem)
WINDOW(UI_RVR_AreaMap)

// -- One place

void UI_RVR_NodeItem::InitSetting() {
    SetButtonEvent(btn_NodeIcon, [this] { OnClick_NodeIcon(); });
}

void UI_RVR_NodeItem::SetNodeInfo(int32_t nTheAreaIdx, int32_t nTheNodeIdx, bool bTheWorldMap) {
    m_nAreaIdx = nTheAreaIdx;
    m_nNodeIdx = nTheNodeIdx;
    m_bIsWorldMap = bTheWorldMap;
    RefreshUI(true);
}

// Searches the table for the first row with this pair of area and node, then fetches the live data
// by that row's own index. It does so on each call, so nobody has to keep the pointer.
const RVRNodeData* UI_RVR_NodeItem::Node() const {
    for (auto* pRow : Sheet<RVRNodeInfo>())
        if (pRow->nAreaIdx == m_nAreaIdx && pRow->nNodeIdx == m_nNodeIdx) return K7DAziMgr::GetRVRNodeData(pRow->nIdx);
    return nullptr;
}

// Marks the view only; UpdateView_Main asks Node() again for the new state.
void UI_RVR_NodeItem::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_RVRNodeList>(pThePacket) || As<SM_K7_Msg_RVRNodeRefresh>(pThePacket)) m_bNeedRefresh = true;
}

void UI_RVR_NodeItem::UpdateView_Main() {
    static constexpr const char* kRewards[] = {"RVR_Reward_DEF", "RVR_Reward_EXP", "RVR_Reward_ATK", "RVR_Reward_Ghem"};
    // The pictures stand in the order of the attribute numbers from 3 on: attribute 4 gives index
    // 1, RVR_Reward_EXP. Lower numbers, numbers past the list and a missing place leave the
    // picture empty.
    constexpr int32_t kFirstReward = 3; // of the attributes
    auto* pNode = Node();
    auto* pRow = pNode ? pNode->infoRVRNode() : nullptr;
    const RVR_STATE nState = pNode ? pNode->nState() : RVR_STATE::UNKNOWN;
    // Both flags are false for an unknown or neutral place. They also guard the calls of isBase()
    // below, which would otherwise go through a null pNode.
    const bool bBlue = pNode && pNode->nOwnerNation() == NATION::ALLI;
    const bool bRed = pNode && pNode->nOwnerNation() == NATION::AXIS;

    SetLabelText(lbl_NodeName, pNode && !m_bIsWorldMap ? pNode->szName() : Text());
    btn_NodeIcon->enabled = !m_bIsWorldMap;
    SetActive(trn_NodeIcon_BlueL, bBlue && pNode->isBase());
    SetActive(trn_NodeIcon_BlueS, bBlue && !pNode->isBase());
    SetActive(trn_NodeIcon_RedL, bRed && pNode->isBase());
    SetActive(trn_NodeIcon_RedS, bRed && !pNode->isBase());
    SetTexture(txr_Nation_Area, m_bIsWorldMap ? Text()
                                : bBlue       ? pRow->szNationTexture_Allience
                                : bRed        ? pRow->szNationTexture_Axis
                                              : Text());

    const int32_t nReward = pNode ? pNode->nAttribute() - kFirstReward : -1;
    SetTexture(txr_NodeAttribute, nReward >= 0 && nReward < std::ssize(kRewards) ? kRewards[nReward] : "");
    SetTexture(txr_NodeType, WarTypeOf(pRow ? pRow->nWarType : 0).szPicture);

    // A place that waits shows the colour of its attacker, a safe one that of its holder.
    auto attack = [this](bool bIsOn, Transform* pMark, const BoundList<Transform>& bombers) {
        SetActive(pMark, bIsOn);
        // Picks one of the two bombers, anew at each refresh. While the mark is off, -1 matches no
        // index and hides both.
        const int32_t nShown = bIsOn ? Dice::Show().Roll(0, 1) : -1;
        for (int32_t i = 0; i < std::ssize(bombers); ++i) SetActive(bombers[i], i == nShown);
    };
    attack(nState == RVR_STATE::WAIT && bBlue, trn_Wait_State_Red, m_trn_Bomberlist_Red);
    attack(nState == RVR_STATE::WAIT && bRed, trn_Wait_State_Blue, m_trn_Bomberlist_Blue);
    SetActive(trn_Safe_State_Red, nState == RVR_STATE::SAFE && bRed);
    SetActive(trn_Safe_State_Blue, nState == RVR_STATE::SAFE && bBlue);
    SetActive(trn_War_State, nState == RVR_STATE::WAR);
}

void UI_RVR_NodeItem::OnClick_NodeIcon() {
    if (m_bIsWorldMap || !DoubleButtonCheckMgr::AddButtonTick("OnClick_NodeIcon")) return;
    auto* pNode = Node();
    // The base of another side cannot be chosen, not even as a goal. Any other known place is
    // passed on, and SelectNode decides whether it can be reached.
    if (!pNode || (pNode->isBase() && pNode->nOwnerNation() != K7DAziMgr::GetNationCode())) return;
    Post<_Msg4Client_UI_RVR_SelectNodeItem>([this](auto& msg) {
        msg.nAreaIdx = m_nAreaIdx;
        msg.nTargetNodeIdx = m_nNodeIdx;
    });
}

// -- The map

void UI_RVR_AreaMap::SetArea(RVR_AREA nTheArea) {
    // The order is that of RVR_AREA, whose value is the index here. No count may exceed the 28
    // items of m_lstNodeItemz, because NodeAt relies on HasNode alone before it indexes them.
    static constexpr struct {
        int32_t nNodes;
        const char *szMap, *szLines;
    } kAreas[] = {{27, "RVR_MapEurope", "RVR_MapEurope_Node"},
                  {16, "RVR_MapAfrica", "RVR_MapAfrica_Node"},
                  {28, "RVR_MapPacific", "map_line_pacific"}};
    auto& area = kAreas[m_nAreaIdx = Int(nTheArea)];
    m_nNodeCnt = area.nNodes;
    SetTexture(txr_Map, area.szMap);
    SetTexture(txr_Map_Node, area.szLines);
    EnableAnchor(trn_UserPos->GetGameObject().Get<UIRect>());
    for (int32_t i = 0; auto& pItem : m_lstNodeItemz) {
        SetActive(pItem.pref(), HasNode(i));
        pItem->SetNodeInfo(m_nAreaIdx, i++, false);
    }
    for (auto* pRow : Sheet<RVRNodeInfo>()) {
        if (pRow->nAreaIdx != m_nAreaIdx || !HasNode(pRow->nNodeIdx)) continue;
        // The first row of a node wins: emplace leaves an existing entry alone, and bIsFirst keeps
        // a repeated row from listing its base twice.
        const bool bIsFirst =
            m_dicRVRNodeLinkIdx.emplace(pRow->nNodeIdx, K7DAziMgr::ParseStringToIntList(pRow->szLinkedNodez, ","))
                .second;
        // This is the owner written in the table, not the live one that IsOurs reads.
        if (bIsFirst && pRow->nAttribute == Int(RVR_ATTRIBUTE::BASE)
            && NATION(pRow->nOwner) == K7DAziMgr::GetNationCode())
            m_lstBaseNodeIdxz.push_back(pRow->nNodeIdx);
    }
}

void UI_RVR_AreaMap::OnShow() {
    // Without a base for the player's side the mark stays at the node it had, at first node 0.
    if (m_lstBaseNodeIdxz.empty()) return;
    m_nNowNodeIdx = m_lstBaseNodeIdxz[Dice::Show().Roll(0, int32_t(m_lstBaseNodeIdxz.size()) - 1)];
}
void UI_RVR_AreaMap::OnHide() {
    StopRoutine("MovePlane");
    // Has to be cleared along with the flight, or UpdateView_Main would no longer put the mark on
    // its node.
    m_bMoving = false;
}

void UI_RVR_AreaMap::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsShow) return;
    if (auto* p = As<_Msg4Client_UI_RVR_SelectNodeItem>(pThePacket); p && p->nAreaIdx == m_nAreaIdx)
        SelectNode(p->nTargetNodeIdx);
    if (auto* p = As<_Msg4Client_UI_RVR_MovePlane>(pThePacket); p && p->nAreaIdx == m_nAreaIdx) Arrive(p->nToIdx);
}

void UI_RVR_AreaMap::UpdateView_Main() {
    // During a flight MovePlane sets the position; a refresh in between would throw the mark back
    // to its last node.
    if (!m_bMoving) trn_UserPos->SetLocalPosition(PlaceOf(m_nNowNodeIdx));
}

bool UI_RVR_AreaMap::IsOurs(int32_t nNodeIdx) const {
    auto* pNode = NodeAt(nNodeIdx);
    return pNode && pNode->nOwnerNation() == K7DAziMgr::GetNationCode();
}
vec3 UI_RVR_AreaMap::PlaceOf(int32_t nNodeIdx) const {
    // Goes by way of world space, since the result is meant for the mark's SetLocalPosition. The
    // index is not checked here, so it must be one of the items.
    return trn_UserPos->Parent()->ToLocal(m_lstNodeItemz[nNodeIdx].pref()->GetTransform().Position());
}

// -- Where the player wants to go

void UI_RVR_AreaMap::SelectNode(int32_t nTarget) {
    auto* pTarget = NodeAt(nTarget);
    if (!pTarget || !NodeAt(m_nNowNodeIdx)) return;
    // A tap on the place where the mark stands opens the popup, provided that it is an enemy's and
    // no base, and that neither the player nor the place is neutral.
    if (nTarget == m_nNowNodeIdx) {
        const bool bHasSides =
            K7DAziMgr::GetNationCode() != NATION::MIDDLE && pTarget->nOwnerNation() != NATION::MIDDLE;
        if (bHasSides && !pTarget->isBase() && !IsOurs(nTarget)) OpenNodePopup(*pTarget);
        return;
    }
    // One end must be ours. The search tests only the places between, so from enemy to enemy would
    // otherwise pass.
    if (!IsOurs(nTarget) && !IsOurs(m_nNowNodeIdx)) return;
    m_lstMovePathIdxz = CheckPathFinder(m_nNowNodeIdx, nTarget);
    if (m_lstMovePathIdxz.empty()) return DebugEx::Log("Path Find Fail ({0} -> {1})", m_nNowNodeIdx, nTarget);
    m_bMoving = true;
    // Further than one unit from its last node, the mark was caught in mid-flight by a new tap.
    // MovePlane then takes it back first, because the new way begins at that node.
    m_bNodeMove = glm::distance(trn_UserPos->LocalPosition(), PlaceOf(m_nNowNodeIdx)) < 1;
    // A way that was found holds the start and at least one more node, so index 1 exists.
    Restart("MovePlane", MovePlane(m_nNowNodeIdx, m_lstMovePathIdxz[1]));
}

// Breadth first and in the order of the links, so that of two ways the one over the earlier link wins.
std::vector<int32_t> UI_RVR_AreaMap::CheckPathFinder(int32_t nTheStartIdx, int32_t nTheTargetIdx) const {
    auto& links = m_dicRVRNodeLinkIdx;
    if (!links.contains(nTheStartIdx) || !links.contains(nTheTargetIdx)) return {};
    std::vector<std::vector<int32_t>> ways{{nTheStartIdx}};
    std::set<int32_t> reached{nTheStartIdx};
    // Counts by index because ways grows inside the loop. With links 1 to 2 and 3, and both of
    // these to 4, the ways {1}, {1,2} and {1,3} are queued, and {1,2} then yields {1,2,4}.
    for (size_t i = 0; i < ways.size(); ++i)
        for (int32_t nNext : links.at(ways[i].back())) {
            auto way = ways[i];
            way.push_back(nNext);
            // The goal is tested before its owner, so an enemy place can be reached but not
            // crossed.
            if (nNext == nTheTargetIdx) return way;
            // Only nodes with links of their own are queued, which keeps links.at() from throwing;
            // reached ends the search where links run in circles.
            if (links.contains(nNext) && IsOurs(nNext) && reached.insert(nNext).second) ways.push_back(way);
        }
    return {};
}

void UI_RVR_AreaMap::Arrive(int32_t nNodeIdx) {
    auto& path = m_lstMovePathIdxz;
    const auto here = std::ranges::find(path, nNodeIdx);
    if (!HasNode(nNodeIdx) || (here == path.end() && !path.empty())) return; // of a way that was given up meanwhile
    m_nNowNodeIdx = nNodeIdx;
    // On the way {1,2,4}, arriving at 2 leaves two entries and starts the flight from 2 to 4;
    // arriving at 4 leaves one and ends the journey.
    if (m_bNodeMove && path.end() - here > 1) return Restart("MovePlane", MovePlane(here[0], here[1]));

    StopRoutine("MovePlane");
    m_bMoving = false;
    m_bNeedRefresh = true;
    auto* pNode = NodeAt(nNodeIdx);
    if (!pNode || K7DAziMgr::GetNationCode() == NATION::MIDDLE || pNode->nOwnerNation() == NATION::MIDDLE) return;
    // On landing, a waiting place opens the popup whoever holds it, a quiet one only if it is not
    // ours.
    if (pNode->nState() == RVR_STATE::WAIT || (pNode->nState() == RVR_STATE::NORMAL && !IsOurs(nNodeIdx)))
        OpenNodePopup(*pNode);
}

void UI_RVR_AreaMap::OpenNodePopup(const RVRNodeData& node) {
    // The place is captured by value, so the callback does not depend on the caller's reference.
    _UIMgr::LoadLobbyPopup(
        "UI_RVR_Popup", [node] { Post<_Msg4Client_UI_RVR_Popup_Open>([&](auto& msg) { msg.pRVRNodeData = node; }); });
}

// -- The flight

// A turn of up to a second, and a second's flight however far it is.
Routine UI_RVR_AreaMap::MovePlane(int32_t nFromNodeIdx, int32_t nToNodeIdx) {
    Transform* pMark = trn_UserPos;
    const vec3 from = PlaceOf(nFromNodeIdx), to = PlaceOf(nToNodeIdx);
    const quat before = pMark->LocalRotation();
    // The dot product is the cosine of half the angle. Its sign is dropped because a quaternion
    // and its negative are the same rotation, and the limit of 1 keeps rounding from making acos
    // return NaN.
    const float fDegrees = glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(before, Heading(to - from))), 1.f)));
    // A turn of 4 degrees gets speed 6 and takes a sixth of a second; from 9 degrees on the speed
    // is 1.
    const float fTurnSpeed = 10 - std::min(fDegrees, 9.f);
    // Starts from wherever the mark is in each frame, so it closes in faster than evenly; the last
    // step has t = 1 and lands on the node.
    const std::function<void(float)> back = [=](float t) {
        pMark->SetLocalPosition(Lerp(pMark->LocalPosition(), from, t));
    };
    const std::function<void(float)> forth = [=](float t) { pMark->SetLocalPosition(Lerp(from, to, t)); };
    PlaySound("UI_Defeat");
    if (!m_bNodeMove) {
        co_await Turn(before, from, fTurnSpeed);
        co_await Ease(1, back);
        m_bNodeMove = true;
    }
    co_await Turn(before, to, fTurnSpeed);
    co_await Ease(1, forth);
    Post<_Msg4Client_UI_RVR_MovePlane>([&](auto& msg) {
        msg.nAreaIdx = m_nAreaIdx;
        msg.nFromIdx = nFromNodeIdx;
        msg.nToIdx = nToNodeIdx;
    });
}

Routine UI_RVR_AreaMap::Turn(quat from, vec3 towards, float fSpeed) {
    // The heading is taken from the mark's position at the moment of the call, so a turn has to be
    // requested after the flight before it has ended.
    const quat to = Heading(towards - trn_UserPos->LocalPosition());
    return Ease(fSpeed, [this, from, to](float t) { trn_UserPos->SetLocalRotation(glm::slerp(from, to, t)); });
}

Routine UI_RVR_AreaMap::Ease(float fSpeed, std::function<void(float)> step) {
    for (float t = 0; t < 1;) {
        co_await NextFrame();
        // The limit makes the last step exactly 1, so each movement ends on its goal. At speed 1
        // and a quarter second per frame the steps are 0.25, 0.5, 0.75 and 1; 0 is never passed.
        step(t = std::min(t + float(GetWorld().delta) * fSpeed, 1.f));
    }
}

// Turns in the plane of the map and ignores z. Right is no rotation, up is 90 degrees, and a zero
// direction gives no rotation either.
quat UI_RVR_AreaMap::Heading(vec3 direction) { return glm::angleAxis(std::atan2(direction.y, direction.x), kForward); }
}
