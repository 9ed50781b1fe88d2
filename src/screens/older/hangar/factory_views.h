// The two ways in which the factory offers airplanes: the research tree of a nation, or those that the player owns.
#pragma once
#include "screens/older/common/main_screen.h"
#include "screens/older/common/plane_row.h"
#include "screens/older/common/tree.h"
#include "ui/framework.h"

namespace InfozLib {
struct AirplaneTreeInfo;
}

namespace KVR7 {

struct FactoryTab {
    static constexpr int32_t kTrees = 5, kPremium = 5, kOwned = 7, kCount = 8;
    static constexpr int32_t kOwnedType = 1000, kOwnedPerStep = 3;
    static int32_t TypeOf(int32_t nTheSubTab); // for the player's side; of a tree it is its PLANE_TREE_TAB. -1: none
    static bool Lists(int32_t nTheSubTab, const PlaneData&);
};

class UI_AirplaneStorage_Factory_AirplaneTree_StepList_ListItem : public UI_BaseTreeCell {
    BOUND(Transform, trn_AirplaneTree_ListItem_Select, trn_AirplaneTree_ListItem_Block, trn_AirplaneTree_Effect,
          trn_AirplaneTree_ListItem_Hide);
    BOUND(UIButton, btn_AirplaneTree_ListItem);
    SUB(UI_Plane_Card, m_pPlane_Card);

    struct Node {
        const AirplaneTreeInfo* pAirplaneTreeInfo = nullptr;
        const AirplaneInfo* pAirplaneInfo = nullptr;
        PlaneData pPlaneData = PlaneData(); // if the player owns it
    };
    Node GetNode() const;
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnHide() override { SetActive(trn_AirplaneTree_Effect, false); }
    const AirplaneInfo* m_pSelectedAirplane = nullptr;
};

class UI_AirplaneStorage_Factory_AirplaneTree : public UI_BaseTree {
public:
    UI_AirplaneStorage_Factory_AirplaneTree()
        : UI_BaseTree({Kind::AIRPLANES, "UI_AirplaneStorage_Factory_AirplaneTree_StepList_ListItem", {240, 150}}) {}

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int32_t m_nSelectedTabIdx = -1;
};

class UI_AirplaneStorage_Factory_AirplaneAll : public UI_Base {
    BOUND(UILabel, lbl_Empty);
    SUB_LIST(UI_Bottom_AirplaneList_ListItem, m_lstStepList_ListItemz, "pref_Bottom_AirplaneList_ListItem00..11");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    std::vector<PlaneData> m_lstMyPlanez() const; // of its tab

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int32_t m_nSelectedTabIdx = -1;
};

// Lies on the same object, for a list that scrolls instead. It hears what that one would show, and nobody makes one.
class UI_AirplaneStorage_Factory_AirplaneAll_ScrollView : public UI_BaseMain {
public:
    bool m_bListenMsg = true;
    int32_t m_nSelectedTabIdx = -1;
    std::vector<PlaneData> m_lstMyPlanez() const; // also those that are not ready

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) override;
};
}
