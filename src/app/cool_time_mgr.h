// Named cooldowns, and the guard against pressing a button twice. Both go by game time.
#pragma once
#include "core/message.h"
#include "singleton.h"
#include <unordered_map>

namespace KVR7 {

class CoolTimeData {
public:
    CoolTimeData(double fTheMaxTick, bool bIsFull); // seconds; full: it has run out
    void StartCoolTime();
    void SubtractCoolTime(double fTheSubtractSec) {
        m_fCurrentMaxTick -= fTheSubtractSec;
    } // shows from the next pass on
    void DoCoolTime();

    // As of the last pass
    double m_fRemainTick() const { return std::max(_fRemainTick, 0.0); }
    double m_fFillRate() const; // 0: just begun, 1: ready. One of no length never is

private:
    double m_fMaxTick, m_fCurrentMaxTick, _fRemainTick; // how long in all, until when, how long still
};

class _CoolTimeMgr : public CSingletonBase_Not_EngineComponent<_CoolTimeMgr> {
public:
    void AddCoolTime(const std::string& szTheName, double fTheMaxTick, bool bIsFull); // the first of a name stays
    void DelCoolTime(const std::string& szTheName) { m_CoolTimeMgr.erase(szTheName); }
    const CoolTimeData* GetCoolTime(const std::string& szTheName) const; // null: there is none, as for the next two
    bool StartCoolTime(const std::string& szTheName);
    bool SubtractCoolTime(const std::string& szTheName, int32_t nTheSubtractSec);
    void Update(); // the pass; once a second, by the windows of the battle

    void DoMsg(const BasePacket*);
    void OnReleaseSingleton() override;

private:
    CoolTimeData* Find(const std::string& szTheName);
    std::unordered_map<std::string, CoolTimeData> m_CoolTimeMgr;
};

class DoubleButtonCheckMgr : public Static_Singleton_GameObj<DoubleButtonCheckMgr> {
public:
    static bool AddButtonTick(const std::string& szTheName); // false: pressed within the last two seconds. Ignore it

private:
    std::unordered_map<std::string, double> m_DicButtonClickTickz; // when each was last accepted
    double m_fCheckTickValue = 0;                                  // when old ones were last forgotten
};
}
