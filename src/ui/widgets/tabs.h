// Rows of up to ten tabs, which share the width of their place. Each tells its window of a choice, and again whenever
// it is shown.
#pragma once
#include "ui/framework.h"

namespace KVR7 {

class UI_BaseTabs : public UI_Base {
public:
    static constexpr int32_t kTabs = 10;
    void SetCallBack(std::function<void(int32_t nSelectedIdx)> callback) { m_deleCallback = std::move(callback); }

protected:
    void Spread(const BoundList<UIButton>&, int32_t nTheUsed, int32_t nTheSlots);
    void Mark(const BoundList<Transform>& markers, int32_t nTheIdx);
    void Tell(int32_t nTheIdx) const;
    std::vector<Wording> m_lstWordingz;

private:
    std::function<void(int32_t)> m_deleCallback;
};

class UI_FrameWork_MainTab : public UI_BaseTabs {
    BOUND_LIST(Transform, m_lstTransformz, "trn_Select0..9");
    BOUND_LIST(Transform, m_lstLockz, "trn_Lock0..9");
    BOUND_LIST(UILabel, m_lstLabelz, "lbl_Tab0..9");
    BOUND_LIST(UIButton, m_lstButtonz, "btn_Tab0..9");

public:
    SUB_LIST(UI_Common_Notice, m_lstCommon_Notice_MainTabz, "pref_Common_Notice_MainTab0..9");
    int32_t m_nSelectedIdx = -1;

    void SetActiveCount(int32_t nTheUsed) { SetActiveCount(nTheUsed, nTheUsed); }
    void SetActiveCount(int32_t nTheUsed, int32_t nTheSlots); // with more slots than tabs, the right stays free
    void SetMainTabLabel(std::vector<Wording>);
    void SetEnable(const std::vector<bool>&); // those beyond it are disabled
    void SetEnable(int32_t nTheFirstFew);
    void SetMainTabUINotiType(const std::vector<int32_t>&);
    void SetLockTab(int32_t nTheIdx, bool bTheLock);
    void SelectMainTab(int32_t nTheIdx, bool bTheRefresh); // true: and tells it

private:
    void InitSetting() override;
    void OnShow() override { Tell(m_nSelectedIdx); }
    void UpdateView_Main() override;
    int32_t m_nUsed = 0;
};

class UI_FrameWork_SubTab : public UI_BaseTabs { // unlike the main one, it also tells of a tap on the chosen tab
    BOUND_LIST(Transform, m_lstSubTab_Selectz, "trn_SubTab0..9_Select");
    BOUND_LIST(UILabel, m_lstSubTab_Textz, "lbl_SubTab0..9_Text");
    BOUND_LIST(UIButton, m_lstSubTab_Buttonz, "btn_SubTab0..9");
    BOUND_LIST(UITexture, m_lstSubTab_Texturez, "txr_SubTab0..9_Back_Texture");

public:
    int32_t nSelectedIdx = 0;

    void SetSubTabActive(int32_t nTheCount);
    void SetSubTabLabel(std::vector<Wording>);
    void SetSubTabTexture(const std::vector<std::string>& szTheNamez);
    void SetSubTabEnable(const std::vector<bool>&);
    void SelectSubTab(int32_t nTheIdx, bool bTheRefresh); // true: and tells it

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override { Tell(nSelectedIdx); }
    void UpdateView_Main() override;
};
}
