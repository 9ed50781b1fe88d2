// Three ways to count what the player has shot down, and the call for another player's fall.
#pragma once
#include "cockpit.h"
#include "texts/battle.h"
#include <deque>
#include <map>

namespace _Preset {
struct _DmgInfo;
struct _MissionMakeObj;
}

namespace KVR7 {

class UI_KillCounter : public UI_Base { // what all three show
    BOUND(Transform, trn_Frame);
    BOUND(UILabel, lbl_Count, lbl_Kill);
    BOUND(UITexture, txr_KillCount);

public:
    void Set(int32_t nCount, const std::string& szCaption = {});
    void Pop() { DoFx(trn_Frame); }
};

class UI_BaseKillCount : public UI_BaseCockpit {
protected:
    SUB(UI_KillCounter, m_pKillCounter);
    int32_t m_nNowCount = 0; // shown
};

class UI_InGame_KillCount : public UI_BaseKillCount { // players, since the own plane last came back
    void DoMsg(const BasePacket*) override;
    Routine HideSoon();
    void UpdateView_Main() override { m_pKillCounter->Set(m_nNowCount, "KILL"); }
    int32_t m_nTargetCount = 0; // in the whole battle
};

class UI_InGame_KillCount_Mission : public UI_BaseKillCount { // as often as it is told; it stays
public:
    void DoAddKillCount();

private:
    Routine Pop();
    void UpdateView_Main() override { m_pKillCounter->Set(m_nNowCount, Lang(Say::Felled)); }
};

class UI_KillCount : public UI_BaseKillCount { // the dead among the monsters that it is given, one more each frame
public:
    void KillCounting(int32_t nTheTick, const List<Ptr<_MissionMakeObj>>& lstInNPCz);
    void SetViewState(bool) override { UI_Base::SetViewState(m_bCounting); }

private:
    Routine CountUp();
    void UpdateView_Main() override { m_pKillCounter->Set(m_nNowCount); }
    std::map<int64_t, int32_t> dicKillTimez; // by monster: the tick in which it was last counted
    int32_t m_nTargetCount = 0;
    bool m_bCounting = false;
};

class UI_InGame_KillEffect : public UI_Base {
    BOUND(Transform, trn_Kill_Effect);
    BOUND(UILabel, lbl_Kill_Chain, lbl_UserName);
    BOUND(UITexture, txr_Kill_Chain_BackTexture);

public:
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_bPlayEffect); }

private:
    void InitSetting() override { SetTexture(txr_Kill_Chain_BackTexture, "img_hitcombo_bg"); }
    void DoMsg(const BasePacket*) override;
    void AddKill(const _DmgInfo&);
    Routine ShowKillEffect();
    std::deque<std::string> m_queueKillz;        // names
    std::map<int64_t, double> m_dicCheckOverlap; // by victim: the real time at which it was last queued
    bool m_bPlayEffect = false;
};
}
