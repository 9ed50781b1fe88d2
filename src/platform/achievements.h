// Achievements, leaderboards and push messages.
#pragma once
#include "app/singleton.h"
#include "services.h"

namespace KVR7 {

class AchievementMgr : public Static_Singleton_GameObj<AchievementMgr> {
public:
    static void SetAchievement(const std::string& strTheAchieveKey, float fTheStep); // in whole percent
    static void SetLeaderboard(int32_t nTheScore, const std::string& strTheLeaderboardKey) {
        Platform::Get().social->ReportScore(nTheScore, strTheLeaderboardKey);
    }
    static void ShowAchievement() { Platform::Get().social->ShowAchievements(); }
    static void ShowLeaderboard() { Platform::Get().social->ShowLeaderboard(); }

    using Custom_Behaviour::Add_Dele; // only then it reports what the service has found
    void DoMsg(const BasePacket*) override;
};

class _AchievementMgr : public Static_Singleton_GameObj<_AchievementMgr> { // the older game's
public:
    static void Do_Achievement_MissionClear(int32_t nTheMissionIdx);
    static void Do_Achievement_Login() { AchievementMgr::SetAchievement("lanternguard.login", 100); }
};

// Logs who comes and goes, and what is pushed. It works where a scene holds one.
class _FCMMgr : public Custom_Behaviour {
public:
    void Awake() override;

private:
    void AuthStateChanged();
    bool m_bHasUser = false;
};
}
