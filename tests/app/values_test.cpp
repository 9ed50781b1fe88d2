/*
 * These tests hand messages straight to _gValueMgr and look at what it keeps and whom it calls,
 * then try small helpers for meshes, texts, debug lines and music. The fixture puts recorders in
 * the place of the popup and the two stores: texts and stores list the calls in their order, and
 * apply keeps the last popup's confirmation so that a test can press it. Tests that expect other
 * behaviour from a role replace it before they act.
 */
#include "app/sound_mgr.h"
#include "app/spare_lookups.h"
#include "app/value_mgr.h"
#include "client.h"
#include "engine/drawing/stage.h"
#include "engine/ui/label.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/shop_messages.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/shop.h"

namespace {

struct Values : Client {
    // Bound while the fixture is constructed, thus before SetUp: the instance must exist once
    // Client's constructor is done.
    _gValueMgr& values = *_gValueMgr::Instance();
    std::vector<int32_t> texts; // of popups
    std::vector<std::string> stores;
    Dele_VoidCallback apply;

    void SetUp() override {
        roles.ShowCommonPopup = [this](int32_t, int32_t nText, Dele_VoidCallback onApply, Dele_VoidCallback) {
            texts.push_back(nText);
            apply = onApply;
        };
        // The prefix tells which of the two stores was called.
        roles.ConfirmPurchase = [this](auto& szOrder) { stores.push_back("first: " + szOrder); };
        roles.ConsumeOneStorePurchase = [this](auto& szReceipt) { stores.push_back("second: " + szReceipt); };
    }
    void Buy(int32_t nProduct, ERRCODE nErrCode = ERRCODE::SUCCESS) {
        SM_K7_Req_IAP answer;
        answer.nErrCode = nErrCode;
        answer.nIAPInfoIdx = nProduct;
        answer.szOrderId = "order";
        answer.szReceipt = "receipt";
        values.DoMsg(&answer);
    }
};

TEST_F(Values, StoresLearnThatTheHeroHasWhatWasBought) {
    Buy(7, ERRCODE::FAIL);
    EXPECT_THAT(stores, IsEmpty());
    for (int32_t nProduct : {7, 8, 17, 18}) Buy(nProduct);
    EXPECT_THAT(texts, ElementsAre(Say::FirstParcelIsYours, Say::SecondParcelIsYours, Say::MembershipHasBegun,
                                   Say::ThankYouAllYours));
    // The patch type chooses the store: the front entry comes from product 7, bought before this
    // line, and the back one from product 1.
    values.m_szPatchType = "KR_OneStore";
    Buy(1);
    EXPECT_EQ(stores.front(), "first: order");
    EXPECT_EQ(stores.back(), "second: receipt");

    stores.clear();
    texts.clear();
    Buy(1, ERRCODE::IAP_FAIL_DUPLICATE_KEY); // the game was closed before the store heard of it
    EXPECT_THAT(stores, ElementsAre("second: receipt"));
    EXPECT_THAT(texts, IsEmpty()) << "he was thanked then";
}

TEST_F(Values, APurchaseIsToldAlsoWithoutItsStore) {
    // Both roles may be unset, so they must be tested before they are called; the popup comes
    // regardless.
    roles.ConfirmPurchase = roles.ConsumeOneStorePurchase = nullptr;
    Buy(7);
    values.m_szPatchType = "OneStore";
    Buy(8);
    EXPECT_THAT(texts, ElementsAre(Say::FirstParcelIsYours, Say::SecondParcelIsYours));
}

TEST_F(Values, OldSystemsPlayNoAdvertisements) {
    // With this role set, the answer depends on the version alone; 22 is the first that may play.
    roles.StartAdvertisements = [] {};
    _gValueMgr::SetAndroidVersion(21);
    EXPECT_FALSE(_gValueMgr::IsCanPlayMovieOnAndroid());
    _gValueMgr::SetAndroidVersion(22);
    EXPECT_TRUE(_gValueMgr::IsCanPlayMovieOnAndroid());
}

TEST_F(Values, AnObjectReachesAsFarAsItsLargestMesh) {
    auto& object = app->world.Create("object");
    EXPECT_EQ(SpareLookups::GetMeshBoundMax(nullptr), 1);
    EXPECT_EQ(SpareLookups::GetMeshBoundMax(&object), 1);
    auto mesh = std::make_shared<Mesh>();
    // The largest x, y and z are 3, 4 and 0, taken from different corners, and the length of (3,
    // 4, 0) is 5. The -9s must not count.
    mesh->vertices = {{.at = {3, -9, 0}}, {.at = {0, 4, -9}}};
    app->world.Create("part", &object.transform).Add<MeshRenderer>().parts = {{mesh, ""}};
    EXPECT_FLOAT_EQ(SpareLookups::GetMeshBoundMax(&object), 5);
}

TEST_F(Values, TheScreenShowsTheLastDebugLines) {
    // Twenty lines are kept, so the 21st pushes out the first.
    for (int i = 1; i <= 21; ++i) DebugEx::Log4WidgetDebug("line {0}", i);
    std::string szText = app->world.Find<UILabel>()->text;
    EXPECT_THAT(szText, testing::AllOf(testing::StartsWith("line 2\n"), testing::EndsWith("line 21\n")));
}

TEST_F(Values, AChangedGameEnds) {
    SM_K7_Msg_SimpleNoti notice;
    notice.nNotiCode = SIMPLENOTI::DISCONNECT_BANNED;
    values.DoMsg(&notice);
    EXPECT_THAT(texts, IsEmpty());
    notice.nNotiCode = SIMPLENOTI::DISCONNECT_HACK;
    values.DoMsg(&notice);
    ASSERT_THAT(texts, ElementsAre(Say::GameHasBeenChanged));
    // Confirming the popup is what ends the game, not the notice itself.
    apply();
    EXPECT_TRUE(app->world.quit);
}

TEST_F(Values, OnlyGoodAnswersAreKept) {
    SM_VD_Req_PVPRankList answer;
    answer.nErrCode = ERRCODE::FAIL;
    values.DoMsg(&answer);
    EXPECT_FALSE(values.m_SM_VD_Req_PVPRankList);
    answer.nErrCode = ERRCODE::SUCCESS;
    answer.nMyRank = 12;
    values.DoMsg(&answer);
    EXPECT_EQ(values.m_SM_VD_Req_PVPRankList->nMyRank, 12);
    K7DAziEvt().OnLoginDone(ERRCODE::SUCCESS, nullptr);
    EXPECT_FALSE(values.m_SM_VD_Req_PVPRankList) << "the next hero has another place";
}

TEST_F(Values, TextsForChatAndNames) {
    // The limit counts bytes of UTF-8. A Hangul syllable takes 3; the flame takes 4, so with the
    // "a" before it 5 are needed, and a limit of 4 leaves just the "a".
    auto trim = SpareLookups::TrimStringWithLengthOfByte;
    EXPECT_EQ(trim("abc", 2), "ab");
    EXPECT_EQ(trim("등불", 3), "등");
    EXPECT_EQ(trim("a🔥b", 4), "a"); // never half a letter
    EXPECT_EQ(trim("a🔥b", 6), "a🔥b");
    EXPECT_EQ(trim("", 0), "");
    GlobalValue::szColor_FLEET = "00FF00";
    EXPECT_EQ(_gValueMgr::FormatChatColor("hi", CHAT_TYPE::FLEET), "[00FF00]hi[-]");
    EXPECT_EQ(_gValueMgr::FormatChatColor("hi", CHAT_TYPE::CHEAT), "hi");
}

TEST_F(Values, TheMusicFitsTheBattle) {
    // The map lives in the lambda, hence mutable. The same name gives the same clip again, as from
    // a real store of sounds.
    roles.GetSound = [clips = std::map<std::string, SoundClipPtr>()](auto& szName) mutable {
        auto& clip = clips[szName];
        if (!clip) (clip = std::make_shared<SoundClip>(""))->name = szName;
        return clip;
    };
    SpawnPoolMgr::CreateInstance();
    auto& sound = *SoundMgr::Instance();
    sound.playBGM4Intro(true);
    Step(1, 3);
    values.DoBGM(); // the story's piece goes on
    Step(1, 3);
    EXPECT_TRUE(sound.IsPlayBGM("BGM_Enemy_1"));
    // The first call spared the intro's piece; the second one moves on to the music of the stage.
    values.DoBGM();
    Step(1, 3);
    EXPECT_THAT(sound.BGMSource->clip->name, testing::StartsWith("VDL_NormalStage_"));
}
}
