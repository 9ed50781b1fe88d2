// The map of one area of the realm war: its places, and the player's mark, which flies from one to the next.
#pragma once
#include "core/enums.h"
#include "ui/ui_base.h"

namespace Link {
struct RVRNodeData;
}

namespace KVR7 {

class UI_RVR_NodeItem : public UI_BaseItem {
    BOUND(Transform, trn_NodeIcon_RedL, trn_NodeIcon_RedS, trn_NodeIcon_BlueL, trn_NodeIcon_BlueS);
    BOUND(Transform, trn_Wait_State_Red, trn_Wait_State_Blue, trn_Safe_State_Red, trn_Safe_State_Blue, trn_War_State);
    BOUND_LIST(Transform, m_trn_Bomberlist_Red, "trn_Wait_State_Bomber_Red_00..01");
    BOUND_LIST(Transform, m_trn_Bomberlist_Blue, "trn_Wait_State_Bomber_Blue_00..01");
    BOUND(UIButton, btn_NodeIcon);
    BOUND(UILabel, lbl_NodeName);
    BOUND(UITexture, txr_NodeAttribute, txr_NodeType, txr_Nation_Area);

public:
    // On a world map it has no name and no ground, and takes no tap.
    void SetNodeInfo(int32_t nTheAreaIdx, int32_t nTheNodeIdx, bool bTheWorldMap);
    const Link::RVRNodeData* Node() const; // null: nothing is known of it

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnClick_NodeIcon();
    int32_t m_nAreaIdx = 0, m_nNodeIdx = 0;
    bool m_bIsWorldMap = false;
};

class UI_RVR_AreaMap : public UI_Base {
    BOUND(Transform, trn_UserPos);
    BOUND(UITexture, txr_Map, txr_Map_Node);
    SUB_LIST(UI_RVR_NodeItem, m_lstNodeItemz, "pref_Node00..27");

public:
    void SetArea(RVR_AREA);
    // With the fewest steps, and only over places of the player's side. Empty: there is no way.
    std::vector<int32_t> CheckPathFinder(int32_t nTheStartIdx, int32_t nTheTargetIdx) const;

private:
    void OnShow() override;
    void OnHide() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;

    void SelectNode(int32_t nTarget);
    void Arrive(int32_t nNodeIdx);
    Routine MovePlane(int32_t nFromNodeIdx, int32_t nToNodeIdx);
    Routine Turn(quat from, vec3 towards, float fSpeed);
    Routine Ease(float fSpeed, std::function<void(float)> step); // from 0 to 1, at speed 1 in a second
    static quat Heading(vec3 direction);
    static void OpenNodePopup(const Link::RVRNodeData&);

    bool HasNode(int32_t n) const { return n >= 0 && n < m_nNodeCnt; }
    const Link::RVRNodeData* NodeAt(int32_t n) const { return HasNode(n) ? m_lstNodeItemz[n]->Node() : nullptr; }
    bool IsOurs(int32_t nNodeIdx) const;
    vec3 PlaceOf(int32_t nNodeIdx) const; // in the mark's own space

    int32_t m_nAreaIdx = -1, m_nNodeCnt = 0;
    std::map<int32_t, std::vector<int32_t>> m_dicRVRNodeLinkIdx;
    std::vector<int32_t> m_lstBaseNodeIdxz; // of the player's side
    std::vector<int32_t> m_lstMovePathIdxz;
    int32_t m_nNowNodeIdx = 0; // where the mark stands, or stood last
    bool m_bMoving = false;
    bool m_bNodeMove = false; // false: the mark must first fly back to where it stood last
};
}
