/*
 * Keeps cooldowns by name as end times on the game clock; what remains of one is a snapshot that
 * DoCoolTime takes. Starting refreshes the snapshot at once, while subtracting waits for the next
 * Update. The second class stores when each button was last accepted and judges new presses by
 * that.
 */
#include "cool_time_mgr.h"
#include "core/clock.h"
#include "core/dice.h"
#include "messages/tests.h"

namespace KVR7 {

CoolTimeData::CoolTimeData(double fTheMaxTick, bool bIsFull)
    : m_fMaxTick(fTheMaxTick), m_fCurrentMaxTick(Clock::GameTime() + (bIsFull ? 0 : fTheMaxTick)) {
    DoCoolTime();
}
void CoolTimeData::StartCoolTime() {
    m_fCurrentMaxTick = Clock::GameTime() + m_fMaxTick;
    DoCoolTime();
}
void CoolTimeData::DoCoolTime() { _fRemainTick = m_fCurrentMaxTick - Clock::GameTime(); }
// With 10 seconds in all and 4 left this gives 0.6. Once the end has passed the remainder is
// negative, so the clamp holds the rate at 1; the zero test avoids a division by zero.
double CoolTimeData::m_fFillRate() const {
    return m_fMaxTick == 0 ? 0 : 1 - std::clamp(_fRemainTick / m_fMaxTick, 0.0, 1.0);
}

CoolTimeData* _CoolTimeMgr::Find(const std::string& szTheName) {
    auto i = m_CoolTimeMgr.find(szTheName);
    return i == m_CoolTimeMgr.end() ? nullptr : &i->second;
}
void _CoolTimeMgr::AddCoolTime(const std::string& szTheName, double fTheMaxTick, bool bIsFull) {
    m_CoolTimeMgr.try_emplace(szTheName, fTheMaxTick, bIsFull);
}
const CoolTimeData* _CoolTimeMgr::GetCoolTime(const std::string& szTheName) const {
    return const_cast<_CoolTimeMgr*>(this)->Find(szTheName);
}
bool _CoolTimeMgr::StartCoolTime(const std::string& szTheName) {
    auto* p = Find(szTheName);
    if (p) p->StartCoolTime();
    return p;
}
bool _CoolTimeMgr::SubtractCoolTime(const std::string& szTheName, int32_t nTheSubtractSec) {
    auto* p = Find(szTheName);
    if (p) p->SubtractCoolTime(nTheSubtractSec);
    return p;
}
void _CoolTimeMgr::Update() {
    for (auto& [szName, data] : m_CoolTimeMgr) data.DoCoolTime();
}

void _CoolTimeMgr::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_Test_CoolTimeMgr>(pThePacket);
    if (!p) return;
    if (p->szCmd == "Add") AddCoolTime(Format("CoolTime{0}", Dice::Show().Roll(1000, 9999)), 10, true);
    if (p->szCmd == "ReStartAll")
        for (auto& [szName, data] : m_CoolTimeMgr) data.StartCoolTime();
}
void _CoolTimeMgr::OnReleaseSingleton() { Bus().Remove(DoMsg_Delegate::Of<&_CoolTimeMgr::DoMsg>(*this)); }

bool DoubleButtonCheckMgr::AddButtonTick(const std::string& szTheName) {
    constexpr double kTwice = 2, kForget = 10, kCheck = 60; // seconds
    auto* pMgr = Instance();
    if (!pMgr) return false;
    const double fNow = Clock::GameTime();
    auto& tickz = pMgr->m_DicButtonClickTickz;
    if (fNow - pMgr->m_fCheckTickValue >= kCheck) {
        pMgr->m_fCheckTickValue = fNow;
        // kForget must not fall below kTwice, or the sweep could drop a press that still blocks
        // the next one.
        std::erase_if(tickz, [&](auto& tick) { return fNow - tick.second > kForget; });
    }
    auto [i, bNew] = tickz.try_emplace(szTheName, fNow);
    // A refused press leaves the stored time alone: accepted at 10, refused at 11.5, accepted
    // again at 12.5.
    if (!bNew && fNow - i->second <= kTwice) return false;
    i->second = fNow;
    return true;
}
}
