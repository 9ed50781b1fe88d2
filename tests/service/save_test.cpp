// A save comes back whole, or is refused and kept; nothing that was good is lost.
#include "game.h"
#include "records/hero_messages.h"
#include "tables/progress.h"

using enum ERRCODE;

// Each test starts signed in, with one hero called Anna. Tests that need a special save build its
// image with a SaveCipher made from these same settings.
class Save : public Game {
protected:
    Save() {
        // The keys are set before SignIn, so that the game and the ciphers made later in the tests
        // work from the same ones.
        settings.saveKeyStart = "a";
        settings.saveKeyEnd = "z";
        SignIn();
        MakeHero("Anna");
    }
};

TEST_F(Save, OfThisLoginOnly) {
    EXPECT_EQ(SignIn(), SUCCESS);
    ASSERT_THAT(slots, SizeIs(1));
    EXPECT_EQ(slots[0]->pcinfo->szNickName, "Anna");

    // Three images have to be refused: a good one under another login, one with a single bit
    // changed, and one cut in half.
    auto good = handler.save;
    auto damaged = good, half = good;
    // One flipped bit leaves the length as it was, so only a check of the content can notice it.
    damaged[damaged.size() / 2] ^= 1;
    half.resize(half.size() / 2);
    for (auto& [szLoginKey, image] :
         std::initializer_list<std::pair<const char*, Bytes>>{{"u2", good}, {"u1", damaged}, {"u1", half}}) {
        handler.save = image;
        // Emptied in each round, so that an image kept from the round before can't pass for this
        // one.
        handler.refused.clear();
        EXPECT_EQ(SignIn(szLoginKey), FAIL);
        EXPECT_THAT(slots, IsEmpty());
        EXPECT_EQ(handler.refused, image); // the game keeps it
        EXPECT_EQ(handler.save, image);    // nothing takes its place before there is a hero
        // Gives a save that might be waiting the time to go out. With no hero signed in, none may
        // replace the refused image.
        Play(30);
        EXPECT_EQ(handler.save, image);
    }
    // After three refusals the good image still opens, so a refusal leaves nothing behind that
    // blocks the login.
    handler.save = good;
    EXPECT_EQ(SignIn(), SUCCESS);
    EXPECT_THAT(slots, SizeIs(1));
}

TEST_F(Save, NotMoreOftenThanNeeded) {
    auto nSaves = handler.nSaves;
    // The last save is too recent for another, so these hundred requests write nothing at once and
    // melt into a single waiting save. The count goes n, n + 1 after the wait, still n + 1 after a
    // long quiet time, then n + 2 as soon as something asks again.
    for (int i = 0; i < 100; ++i) req().LocalSave();
    EXPECT_EQ(handler.nSaves, nSaves);
    Play(11);
    EXPECT_EQ(handler.nSaves, nSaves + 1); // what waited
    Play(60);
    EXPECT_EQ(handler.nSaves, nSaves + 1); // nothing has changed
    req().LocalSave();
    EXPECT_EQ(handler.nSaves, nSaves + 2); // at once, after so long
}

TEST_F(Save, KeepsWhatABattleBrings) {
    StartBattle();
    // Whatever the start of the battle has left waiting is written before the count is taken, so a
    // later rise comes from the fight.
    Play(30);
    auto nSaves = handler.nSaves;
    // Fights on until the experience differs. The loop has no other end, so the battle must be one
    // that gives experience.
    for (auto nExp = my().pcinfo->nExp; my().pcinfo->nExp == nExp;) Fight(1);
    // The test itself asks for no save here; the gain alone has to lead to one.
    Play(11);
    EXPECT_GT(handler.nSaves, nSaves);
}

TEST_F(Save, IsTriedAgainWhenTheDiskIsFull) {
    handler.bIsDiskFull = true;
    // The first exception comes from this direct write and the second from the retry during Play.
    // The player is still told only once, because both belong to the same run of failures.
    EXPECT_FALSE(req().SaveDataWrite());
    Play(11);
    EXPECT_THAT(handler.exceptions, SizeIs(2));
    EXPECT_EQ(handler.nFailuresTold, 1);
    EXPECT_TRUE(req().IsSaveFailing());
    handler.bIsDiskFull = false;
    auto nSaves = handler.nSaves;
    // The retry needs no new request. Its success also ends the failing state.
    Play(11);
    EXPECT_EQ(handler.nSaves, nSaves + 1);
    EXPECT_FALSE(req().IsSaveFailing());
    handler.bIsDiskFull = true;
    // A failure after a success counts as a new one, so the player is told a second time.
    req().SaveDataWrite();
    EXPECT_EQ(handler.nFailuresTold, 2);
}

TEST_F(Save, ThreeHeroesStayApart) {
    // Set on the running hero without asking for a save. Making Ben must store it with Anna and
    // must not hand it on to him.
    my().pcinfo->nCash = 5;
    EXPECT_EQ(MakeHero("Ben", 1), SUCCESS);
    EXPECT_EQ(my().nCash(), GlobalValue::nDefaultCash);
    EXPECT_EQ(MakeHero("Cleo", 2), SUCCESS);
    // Three heroes are there already, so a fourth is refused, and the sign-in below still finds
    // three.
    EXPECT_EQ(MakeHero("Dora"), MAKEPILOT_FAIL_ALREADY_MAKE);
    SignIn();
    ASSERT_THAT(slots, SizeIs(3));
    EXPECT_EQ(req().ReqVDLSelectCharacter(slots[0]), SUCCESS);
    EXPECT_EQ(my().nCash(), 5);
    EXPECT_EQ(my().pcinfo->szNickName, "Anna");
}

TEST_F(Save, AnAdoptedOneIsNotOverwritten) {
    // The way through JSON gives a separate copy. If the records were shared, the new name below
    // would change the running game's hero too.
    auto theirs = record::FromJson<_SaveFile>(record::ToJson(static_cast<_SaveFile&>(*my()._saveFileData)));
    theirs->saveSlotz[0]->pcinfo->szNickName = "Zoe";
    EXPECT_EQ(req().ReqVDLApplyUserDataFromServer(theirs), SUCCESS);
    // The game still holds its old hero in memory. Neither a waiting save nor a direct write may
    // put that one over the adopted save, and so SaveDataWrite returns false.
    my().pcinfo->szNickName = "Anna";
    req().LocalSave();
    EXPECT_FALSE(req().SaveDataWrite());
    Play(30);
    SignIn();
    EXPECT_EQ(slots[0]->pcinfo->szNickName, "Zoe");
}

TEST_F(Save, GoesWithALinkedAccount) {
    // Linking moves the save to the new login: afterwards it is refused for u1 and opens for u9.
    req().ReqAccountLink("003", "QORV", "u9");
    EXPECT_EQ(SignIn("u1"), FAIL);
    EXPECT_EQ(SignIn("u9"), SUCCESS);
    EXPECT_THAT(slots, SizeIs(1));
}

TEST_F(Save, IsLinkedBeforeAHeroIsChosenOrNotAtAll) {
    // After this the heroes are only listed in slots and none is chosen, yet linking has to write
    // the save anew for u9.
    SignIn();
    handler.bIsDiskFull = true;
    // If the save can't be written, the login key must stay u1. Otherwise the game would go on
    // under a login that can't open the stored save.
    EXPECT_EQ(req().ReqAccountLink("003", "QORV", "u9"), FAIL);
    EXPECT_EQ(my().pcinfo->szLoginKey, "u1");
    handler.bIsDiskFull = false;
    EXPECT_EQ(req().ReqAccountLink("003", "QORV", "u9"), SUCCESS);
    EXPECT_EQ(SignIn("u9"), SUCCESS);
    EXPECT_THAT(slots, SizeIs(1));
}

TEST_F(Save, OfNoBytesIsADamagedOne) {
    // An empty image and no image are different things. Empty bytes mean that a save exists but is
    // damaged, so loading fails; nullopt means that there is none yet, which is a normal start and
    // succeeds.
    Ptr<_VDL_SaveFileData> heroes;
    EXPECT_EQ(req().ReqVDLSaveDataLoad("002", "QORV", "u1", Bytes(), heroes), FAIL);
    EXPECT_EQ(req().ReqVDLSaveDataLoad("002", "QORV", "u1", std::nullopt, heroes), SUCCESS);
}

TEST_F(Save, HasAllThatTheHeroWhoLeftHadGot) {
    auto nGift = Int(ITEMIDX::NICKNAME_CHANGE);
    // Anna gets one gift and Berta two, with a change of hero after each and no save asked for in
    // between. Both changes must carry the leaving hero's items into the save, so slot 0 ends with
    // 1 and slot 1 with 2.
    my().AddItem(nGift, 1, 1, 1);
    MakeHero("Berta");
    my().AddItem(nGift, 1, 1, 2);
    req().ReqVDLSelectCharacter(my()._saveFileData->saveSlotz[0]);
    req().SaveDataWrite();
    SignIn();
    for (int32_t i : {0, 1}) {
        req().ReqVDLSelectCharacter(slots[i]);
        EXPECT_EQ(my().GetItemCnt(nGift), i + 1);
    }
}

TEST_F(Save, KeepsTwoHeroesOfOneNumberApart) {
    auto nAnnas = my().nPilotIdx();
    MakeHero("Berta");
    // Both heroes now carry the same number. Had the save told them apart by it, one would have
    // taken the other's place.
    my().pcinfo->nPilotIdx = nAnnas;
    req().SaveDataWrite();
    SignIn();
    ASSERT_THAT(slots, SizeIs(2));
    EXPECT_EQ(slots[0]->pcinfo->szNickName, "Anna");
}

TEST_F(Save, IsReadWithoutTheHolesInItsLists) {
    auto& slot = *my().TryGetSaveData()->saveSlotz[0];
    // Puts an empty entry into two lists and an empty value into a dictionary, as a stored save
    // might hold them.
    slot.forging->itemz.push_back(nullptr);
    slot.dailyQuest->questz.push_back(nullptr);
    slot.itemz[777] = nullptr;
    // The image is made by hand from the running data, so the holes reach the reader as they are.
    handler.save = SaveCipher(settings, "u1").Encipher(record::ToJson(*Cast<_SaveFile>(my()._saveFileData)));
    EXPECT_EQ(SignIn(), SUCCESS);
    EXPECT_EQ(req().ReqVDLSelectCharacter(slots[0]), SUCCESS);
    // The kill and the list of forgings work on the loaded data; the empty forging must not be
    // among the three.
    _::OnNpcKill();
    EXPECT_THAT(ForgingDataMgr::Instance().forgingz(), SizeIs(3));
}

// Older games stored what the clock on the server's wall showed, which is nine hours ahead here.
TEST_F(Save, TimesOfOlderGamesArePutRightOnce) {
    auto nNow = K7DAzi::Util::NowEpoch();
    auto& pc = *my().pcinfo;
    // Read as it stands, this is 33 hours ahead. With the nine hours taken off, 24 remain, the
    // 86400 seconds expected below.
    pc.nMembershipExpireEpoch = nNow + (9 + 24) * 3600;
    my().potionSaveData->nExpPotionEndEpoch = nNow + 9 * 3600 + 1800;
    // Zero stands for no time at all and must stay zero, not become nine hours before it. The same
    // goes for the expiry of the letter called forever.
    pc.nForgingChargeStartEpoch = 0;
    auto letter = Make<_PostBoxInfo>(), forever = Make<_PostBoxInfo>(), fromServer = Make<_PostBoxInfo>();
    // Numbers from kFirstOwn on belong to letters the game wrote itself, whose times need the nine
    // hours taken off. Number 5 lies below, so that letter's time must stay as it is.
    letter->nPostIdx = forever->nPostIdx = _PostBoxInfo::kFirstOwn + 1000;
    letter->nRecvUnixTime = letter->nExpireUnixTime = nNow + 9 * 3600;
    fromServer->nPostIdx = 5;
    fromServer->nExpireUnixTime = nNow;
    service->data.postBox.postBoxz() = {letter, forever, fromServer};
    auto save = Cast<_SaveFile>(my().TryGetSaveData());
    // Marks the save as one from an older game, which is what calls for the correction.
    save->bIsUniversal = false;
    handler.save = SaveCipher(settings, "u1").Encipher(record::ToJson(*save));
    // The first round corrects the times and writes them back; the second reads the corrected
    // save. A second correction would show at once, as the membership would then have 86400 -
    // 32400 = 54000 seconds left.
    for (int i = 0; i < 2; ++i) {
        ASSERT_EQ(SignIn(), SUCCESS);
        req().ReqVDLSelectCharacter(slots[0]);
        EXPECT_EQ(my().pcinfo->nRemainMembershipSec(), 86400);
        EXPECT_EQ(my().GetExpPotionRemainSec(), 1800);
        EXPECT_EQ(my().pcinfo->nForgingChargeStartEpoch, 0);
        auto& letters = service->data.postBox.postBoxz();
        ASSERT_THAT(letters, SizeIs(testing::Ge(3)));
        EXPECT_EQ(letters[0]->nRecvUnixTime, nNow);
        EXPECT_EQ(letters[0]->nExpireUnixTime, nNow);
        EXPECT_EQ(letters[1]->nExpireUnixTime, 0);
        EXPECT_EQ(letters[2]->nExpireUnixTime, nNow);
        req().SaveDataWrite();
    }
}

TEST_F(Save, AMercenaryWhoWasDeadInItComesBack) {
    auto nInfoIdx = (*Sheet<MercenaryInfo>().begin())->nIdx;
    auto fallen = my().AddMercenary(nInfoIdx).mercenaryInfo;
    fallen->nEquipPos = Pos::NOT_EQUIPPED;
    fallen->nMaxHp = 100;
    // Saved without health and out of the team. After loading, the hero must be able to take the
    // mercenary into a running battle alive.
    fallen->nNowHP = 0;
    my().pcinfo->nMercenarySlotBuyCnt = 1;
    req().SaveDataWrite();
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    StartBattle();
    ASSERT_EQ(req().ReqVDLMercenaryEquip(nInfoIdx, Pos::MERCENARY1), SUCCESS);
    EXPECT_FALSE(my().TryGetMercenaryData(nInfoIdx).mercenaryInfo->isDie());
}
