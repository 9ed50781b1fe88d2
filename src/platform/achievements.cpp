/*
 * Passes achievements on to the platform's social service and logs sign-ins and pushed messages.
 * Achievements arrive as messages with row numbers or as the number of a cleared mission; either
 * way a table gives the key, and SetAchievement reports it as complete.
 */
#include "achievements.h"
#include "app/messages/tests.h"
#include "records/account_messages.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"

namespace KVR7 {

void AchievementMgr::SetAchievement(const std::string& strTheAchieveKey, float fTheStep) {
    Platform::Get().social->ReportProgress(strTheAchieveKey, int32_t(fTheStep), [](bool bSuccess) {
        Log::Info(bSuccess ? "Android Achievement성공" : "Achievement실패");
    });
}

void AchievementMgr::DoMsg(const BasePacket* pThePacket) {
    // Returns the row so that the test message below can tell an unknown number; the regular check
    // passes over such numbers silently.
    auto report = [](int32_t nIdx) {
        auto* pRow = Sheet<StoreAchievementInfo>().Find(nIdx);
        if (pRow) SetAchievement(pRow->szGoogleKey, 100);
        return pRow;
    };
    if (auto* p = As<SM_K7_Msg_StoreAchievementCheck>(pThePacket))
        for (int32_t nIdx : p->nStoreAchievementInfoIdxz) report(nIdx);
    if (auto* p = As<_Msg4Client_Test_AchievementMgr>(pThePacket); p && !report(p->nOption))
        DebugEx::LogWarning("Log TempStoreAchievementInfo == null [{0}]", p->nOption);
}

void _AchievementMgr::Do_Achievement_MissionClear(int32_t nTheMissionIdx) {
    constexpr int32_t ACHIEVEMENT_TYPE_MISSION_CLEAR = 10;
    // Only the first row that fits is reported.
    for (auto* pRow : Sheet<AchievementInfoz_S01>())
        if (pRow->nAchievementType == ACHIEVEMENT_TYPE_MISSION_CLEAR && pRow->nValue == nTheMissionIdx)
            return AchievementMgr::SetAchievement(pRow->szAchievementID, 100);
}

void _FCMMgr::Awake() {
    auto& platform = Platform::Get();
    platform.push.onToken = [] { DebugEx::LogWarning("Received a registration token"); };
    platform.push.onMessage = [](auto& szFrom, auto& szMessageId) {
        DebugEx::LogWarning("Received a message from [{0}] [{1}]", szFrom, szMessageId);
    };
    // The platform may call this after the object is gone, so the reference is checked first.
    platform.guest->onStateChanged = [self = Ref<_FCMMgr>(this)] {
        if (self) self->AuthStateChanged();
    };
    // Asked once by hand, for a user who was signed in before the callback was set.
    AuthStateChanged();
}
void _FCMMgr::AuthStateChanged() { // without the id: it is the key of the save
    // Compares with the state before, so a start without a user logs nothing.
    const bool bHadUser = std::exchange(m_bHasUser, Platform::Get().guest->IsAuthenticated());
    if (m_bHasUser || bHadUser) Log::Info(m_bHasUser ? "Signed in" : "Signed out");
}
}
