// The managers that nothing in the running game drives, on a platform that takes notes.
#include "app/messages/tests.h"
#include "platform/achievements.h"
#include "platform/spare_harness.h"
#include "player.h"
#include "records/account_messages.h"
#include "tables/quests.h"
#include "tables/shop.h"

class Elsewhere : public Hero {
protected:
    // Puts a component into the world of the running client, where it is at work while the test
    // waits, and hands back a reference so that the test can go on with it, as with the login
    // button of gMain.
    template <class T> T& Carry() { return client->engine.world.Create("carrier").Add<T>(); }
};

TEST_F(Elsewhere, AchievementsAreReportedInOrderAndInWholePercent) {
    // Takes down key and percentage in the order of arrival. The callback is never called, so
    // nobody hears here whether a report succeeded.
    struct Notes : Social {
        void ReportProgress(const std::string& szKey, int32_t nPercent, std::function<void(bool)>) override {
            reports.push_back(Format("{0} {1}", szKey, nPercent));
        }
        void ReportScore(int64_t, const std::string&) override {}
        void ShowAchievements() override {}
        void ShowLeaderboard() override {}
        std::vector<std::string> reports;
    };
    auto* pNotes = new Notes;
    // The platform owns the notes from here on; pNotes only looks into them.
    Platform::Get().social.reset(pNotes);
    auto& tables = InfozMgr::Instance();
    tables.Add<StoreAchievementInfo>(1).szGoogleKey = "one";
    tables.Add<StoreAchievementInfo>(2).szGoogleKey = "two";
    auto& older = tables.Add<AchievementInfoz_S01>(1);
    older.nAchievementType = 10;
    older.nValue = 5;
    older.szAchievementID = "fifth";

    AchievementMgr::Instance()->Add_Dele();
    // There is no report for 9, which this test gives no row. 2 stands before 1 to show that the
    // order of the message counts, not that of the table.
    Post<SM_K7_Msg_StoreAchievementCheck>([](auto& msg) { msg.nStoreAchievementInfoIdxz = {2, 9, 1}; });
    Wait();
    // The row asks for 5, so 4 reports nothing and 5 reports "fifth 100".
    for (int32_t nMission : {4, 5}) _AchievementMgr::Do_Achievement_MissionClear(nMission);
    // 99.9 is cut to 99, not rounded: 100 would tell the player that he is done.
    AchievementMgr::SetAchievement("nearly", 99.9f);
    _LoginMgr::Test_Achievement();
    EXPECT_THAT(pNotes->reports, ElementsAre("two 100", "one 100", "fifth 100", "nearly 99", "lanternguard.test 100"));
}

TEST_F(Elsewhere, TheSecondStoreSellsAndItsPurchaseIsConsumed) {
    _gValueMgr::Instance()->m_szPatchType = "RELEASE_OneStore";
    InfozMgr::Instance().Edit<IAP4GhemInfo>(1)->szIAPKey_OneStore = "lanternguard.001";
    const auto nGhem = K7DAziMgr::GetMyGhem();
    // The result is dropped: the call is there so that the manager exists before the messages are
    // posted.
    _OneStoreIAPMgr::Instance();
    Post<_Msg4Client_Test_OneStore_Init>();
    Post<_Msg4Client_Test_OneStore_IAP>([](auto& msg) { msg.szOneStoreIAPKey = "lanternguard.001"; });
    Wait();
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    Wait(2);
    EXPECT_GE(K7DAziMgr::GetMyGhem(), nGhem + 100000);
    EXPECT_EQ(TakeLog().size(), 2u);
    _OneStoreIAPMgr::Instance()->Button_getPurchases(); // an open one would be reported, and answered in the log
    Wait();
}

TEST_F(Elsewhere, TheHarnessSignsInAndTheKeyStaysOutOfTheLog) {
    std::string szLog;
    // The listener holds szLog by reference, so it has to be removed before the string goes. It
    // starts before the managers do, or their sign-in would be missed.
    const int nListener = Log::Listen([&](std::string_view text, std::string_view, LogType) { szLog += text; });
    Carry<_FCMMgr>();
    Carry<GpgsMgr>();
    Wait();
    Carry<gMain>().Button_Login_Guest();
    Wait();
    Log::Unlisten(nListener);
    // The two lines that must be there also prove that the listener heard something: with an empty
    // log, the check for the user's ID would pass for nothing.
    EXPECT_THAT(szLog, testing::AllOf(HasSubstr("Authentication successful"), HasSubstr("Signed in"),
                                      Not(HasSubstr(Platform::Get().guest->UserID()))));
    TakeLog();
}
