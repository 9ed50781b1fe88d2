/*
 * Keeps four records of kills on the screen, each fed in its own way: by totals in refresh
 * messages, by direct calls, by lists of monsters and by hit messages. The counters show
 * m_nNowCount, and two of them compare against an m_nTargetCount to tell new kills from old ones.
 * The kill effect queues names instead and plays them one at a time.
 */
#include "kills.h"
#include "app/k7dazi_mgr.h"
#include "core/clock.h"
#include "records/battle_participants.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "texts/battle.h"

namespace KVR7 {
WINDOW(UI_KillCounter)
WINDOW(UI_InGame_KillCount)
WINDOW(UI_InGame_KillCount_Mission)
WINDOW(UI_KillCount)
WINDOW(UI_InGame_KillEffect)

// -- Counters

void UI_KillCounter::Set(int32_t nCount, const std::string& szCaption) {
    SetTexture(txr_KillCount, "img_hitcombo_bg");
    SetLabelText(lbl_Count, nCount);
    SetLabelText(lbl_Kill, szCaption);
}

void UI_InGame_KillCount::DoMsg(const BasePacket* pThePacket) {
    auto isMine = [](auto& pPilot) { return pPilot && pPilot->nPilotIdx == K7DAziMgr::GetMyPilotIdx(); };
    // Only the shown count starts again, because the target is compared with a total for the whole
    // battle: after a target of 5, a total of 6 shows 1.
    if (auto* p = As<SM_K7_Msg_MissionUserRespawn>(pThePacket); p && std::ranges::any_of(p->missionPCInfoz, isMine))
        m_nNowCount = 0;
    if (auto* p = As<SM_K7_Msg_MissionUserRefresh>(pThePacket); p && m_bIsReady && isMine(p->missionPCInfo)) {
        if (m_nTargetCount < p->missionPCInfo->nKillCnt) {
            m_nTargetCount = p->missionPCInfo->nKillCnt;
            ++m_nNowCount;
            Show();
        }
        StartRoutine(HideSoon());
    }
}
Routine UI_InGame_KillCount::HideSoon() {
    co_await Seconds(2);
    Hide();
}

void UI_InGame_KillCount_Mission::DoAddKillCount() {
    ++m_nNowCount;
    Show();
    RefreshUI(true);
    Restart("Do_UI_InGame_KillCount_Mission_Tween", Pop());
}
Routine UI_InGame_KillCount_Mission::Pop() {
    while (!m_bIsReady) co_await NextFrame();
    m_pKillCounter->Pop();
}

void UI_KillCount::KillCounting(int32_t nTheTick, const List<Ptr<_MissionMakeObj>>& lstInNPCz) {
    constexpr int32_t kTicksApart = 10;
    for (auto& pNpc : lstInNPCz) {
        if (!pNpc || pNpc->nNowHP != 0) continue;
        // A new key starts at -10, so that it counts even in tick 0. A monster counted in tick 100
        // is then passed over until tick 110, however often it is listed in between.
        auto& nLastTick = dicKillTimez.try_emplace(pNpc->nObjKey, -kTicksApart).first->second;
        if (nTheTick - nLastTick >= kTicksApart) {
            nLastTick = nTheTick;
            ++m_nTargetCount;
        }
    }
    if (!m_bCounting && m_nNowCount < m_nTargetCount) StartRoutine(CountUp());
}
Routine UI_KillCount::CountUp() {
    constexpr double kSecondsShown = 3;
    // SetViewState goes by this flag and not by its argument, so it is set before Show and cleared
    // before Hide. It also keeps KillCounting from starting a second routine.
    m_bCounting = true;
    for (double fLeft = kSecondsShown; fLeft > 0; fLeft -= GetWorld().delta) {
        if (m_nNowCount != m_nTargetCount) {
            ++m_nNowCount;
            // Every step renews the 3 seconds: four new kills take four frames, and the window
            // closes 3 seconds after the last.
            fLeft = kSecondsShown;
            Show();
            RefreshUI(true);
        }
        co_await NextFrame();
    }
    m_bCounting = false;
    Hide();
}

// -- Another player falls

void UI_InGame_KillEffect::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Req_Hit>(pThePacket);
    if (!p) return;
    for (auto& pDamage : p->listDmgInfo)
        if (pDamage && pDamage->nNowHp < 1 && pDamage->fromKey && pDamage->toKey) AddKill(*pDamage);
    // Names queued before the window is ready wait for a later hit message; while it is shown, the
    // running routine takes them.
    if (!m_bIsReady || m_bIsShow || m_queueKillz.empty()) return;
    m_bPlayEffect = true;
    Show();
    Restart("ShowKillEffect", ShowKillEffect());
}

void UI_InGame_KillEffect::AddKill(const _DmgInfo& kill) {
    constexpr double kSecondsApart = 2; // several blows may hit it as it falls
    if (kill.fromKey->bIsNpc || kill.toKey->bIsNpc || kill.fromKey->nObjKey != K7DAziMgr::GetMyPilotIdx()) return;
    auto pVictim = K7DAziMgr::GetMissionPCInfoz(kill.toKey->nObjKey);
    if (!pVictim) return;
    auto& fLastTime = m_dicCheckOverlap[kill.toKey->nObjKey];
    // The time moves only when a name is queued, so further blows don't prolong the wait: of blows
    // at 10, 11.5 and 12.1 seconds, the first and the third are queued.
    if (Clock::RealTime() - fLastTime < kSecondsApart) return;
    fLastTime = Clock::RealTime();
    m_queueKillz.emplace_back(pVictim->szNickName);
}

Routine UI_InGame_KillEffect::ShowKillEffect() {
    static constexpr int32_t kComments[] = {Say::OneDown, Say::TwoDown, Say::ThreeDown,
                                            Say::DownLikeWheat}; // by how many wait at the start
    // Needs at least one name, which DoMsg makes sure of, or the index would wrap round. Six names
    // give min(6, 4) - 1 = 3, the last comment. Names that join later are played too, but don't
    // change it.
    SetLabelText(lbl_Kill_Chain, Lang(kComments[std::min(m_queueKillz.size(), std::size(kComments)) - 1]));
    for (; !m_queueKillz.empty(); m_queueKillz.pop_front()) {
        SetPlainText(lbl_UserName, m_queueKillz.front());
        DoFx(trn_Kill_Effect);
        while (trn_Kill_Effect->GetGameObject().Get<TweenAlpha>()->enabled) co_await NextFrame();
    }
    m_bPlayEffect = false;
    Hide();
}
}
