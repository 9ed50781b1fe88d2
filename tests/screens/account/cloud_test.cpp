// No order of signing in, linking, saving, loading and quitting loses a hero.
#include "app/value_mgr.h"
#include "core/files.h"
#include "fighter.h"
#include "game_server/database.h"
#include "records/hero_messages.h"
#include "road.h"
#include "texts/account.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

// Each test begins as a guest with a new hero, Anna. Her save lies on the device; the copy in the
// cloud is a row in home/home.db, which some tests change directly to play another device. Message
// reads the popup on top and closes it without agreeing, so a question read that way is answered
// with no; Yes agrees.
class Cloud : public Road {
protected:
    void SetUp() override {
        FirstStart();
        Create("Anna");
    }
    void Press(const char* szButton) {
        Tap(Format("UI_Save_Popup/pref_FrameWork_Button_TypeD_{0}", szButton));
        Wait();
    }
    std::string SignIn() {
        Tap("btn_Save_Slot_Google_Login");
        Wait();
        return Message();
    }
    // Leaves the save window open, and callers press its buttons without opening it again. A
    // failed ASSERT_EQ ends only this helper and not the test that called it.
    void PutAnnaIntoTheCloud() {
        Open("UI_Save_Popup");
        SignIn();
        Press("Save");
        ASSERT_EQ(Message(), Lang(Say::WrittenDownSafely));
    }
    // Acts as a device that has lost its save. The path is asked for while the client still
    // exists, and the file is removed after Quit, because the game writes its save when it ends.
    // In these tests nAutoCheck is 1 once an account is linked and 3 for a guest who begins anew.
    void RestartWithoutSave(int32_t nAutoCheck) {
        client->settings.SetInt("KVR7.Login.AutoCheck", nAutoCheck);
        client->settings.Save();
        const auto path = client->packs.GetSaveDataPath();
        Quit();
        std::filesystem::remove(path);
        Restart();
    }
    // Does more than look: it first tries to save the current hero without asking, turns away
    // whatever question comes up and only then reads which hero the copy shows. A test that still
    // finds Anna here has shown that an automatic save did not replace her.
    std::string InTheCloud() {
        req().ReqVDLAutoSaveSetting(true);
        req().ReqVDLSaveUserData(true); // as after each stage
        Wait(1);
        Message();
        Open("UI_Save_Popup");
        Wait();
        return TextOf("pref_Save_Character01");
    }
};

TEST_F(Cloud, AGuestSignsInSavesAndGetsHisHeroBack) {
    Open("UI_Save_Popup");
    ExpectFlawless("UI_Save_Popup", "save_guest");
    // A guest cannot save by hand. The link alone uploads nothing, so Load still finds no game
    // until Save has been pressed.
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::SignInBeforeSaving));
    EXPECT_EQ(SignIn(), Lang(Say::YourAccountIsLinked));
    Press("Load");
    EXPECT_EQ(Message(), Lang(Say::NoSavedGameFound));
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::WrittenDownSafely));
    EXPECT_THAT(TextOf("lbl_Save_Slot_Google_Time"), HasSubstr("2023-11-14 12:00:"));
    Cheat("::level 7");
    ExpectFlawless("UI_Save_Popup", "save_linked");
    EXPECT_EQ(TextOf("pref_Save_Character01"), "Anna | " + Lang(Say::LevelOfHero, 1))
        << "the copy does not grow with the hero";
    EXPECT_EQ(TextOf("pref_Now_Character01"), "Anna | " + Lang(Say::LevelOfHero, 7));

    Restart();
    EXPECT_EQ(AutoCheck(), 1);
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));

    // The device has no save left but is still linked, so the start itself offers the copy in the
    // account.
    RestartWithoutSave(1);
    EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(Say::GoOnWithSavedGame)));
    Yes();
    GoOn();
    EXPECT_EQ(my().pcinfo->szNickName, "Anna");
}

TEST_F(Cloud, ALinkBeforeAHeroIsChosenKeepsTheHeroes) {
    Restart();
    Tap("btn_Character_Load_Google");
    // No hero is chosen yet, so there is nothing to save and the button must be missing.
    EXPECT_FALSE(Sees("pref_FrameWork_Button_TypeD_Save/btn_FrameWork_Button"));
    SignIn();
    Restart();
    EXPECT_EQ(AutoCheck(), 1);
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
}

TEST_F(Cloud, BetweenTwoTalesOnlyThePlayerChooses) {
    PutAnnaIntoTheCloud();
    // With 3 the game starts as for a new guest and does not look into Anna's account. Bert is
    // created without knowing of her, and signing in brings the two games together.
    RestartWithoutSave(3);
    Create("Bert");
    Open("UI_Save_Popup");
    EXPECT_EQ(SignIn(), Lang(Say::AccountHoldsGameAlready));
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::SaveOverGameInAccount)) << "and he says no";
    EXPECT_THAT(InTheCloud(), HasSubstr("Anna"));

    Press("Load");
    Yes();
    Back();
    EXPECT_TRUE(client->engine.world.quit) << "nothing is saved any more, so any key ends the game";
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
}

TEST_F(Cloud, ANewHeroDoesNotPushOutASaveThatWasLeftInTheCloud) {
    PutAnnaIntoTheCloud();
    RestartWithoutSave(1);
    // Keeps the answer that offered Anna's save, so that it can be posted a second time below.
    // Message then turns the offer down.
    const auto pOffer = Keep(*Last<SM_VD_Req_LoadUserDataInLoginStep>());
    Message();
    Tap("btn_Character_Create01");
    // The offer arrives again in the frame in which Bert is made. It must raise no question about
    // a choice that is already made, and Bert must not replace Anna in the cloud.
    Bus().Post(pOffer); // a slow answer, in the very frame
    req().ReqVDLMakeCharacter("Bert", 0);
    Wait(1);
    EXPECT_EQ(Message(), "");
    EXPECT_THAT(InTheCloud(), HasSubstr("Anna"));
}

TEST_F(Cloud, AnAccountThatFailsIsTriedAgainAndNotTurnedIntoAGuest) {
    PutAnnaIntoTheCloud();
    Quit();
    // Without its key the account fails at the start. The key returns while the popup is up, so
    // Yes can try again with success; a game that went on as a guest would not show Anna.
    std::filesystem::rename(folder / "account.key", folder / "away");
    Start();
    ASSERT_TRUE(Comes("UI_Common_Popup"));
    std::filesystem::rename(folder / "away", folder / "account.key");
    EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(Say::GameStaysClosed)));
    Yes();
    ASSERT_TRUE(Comes("UI_Character_Select"));
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
}

TEST_F(Cloud, WhoHasLostHisAccountBeginsAnewAndKeepsTheOldSave) {
    Open("UI_Save_Popup");
    SignIn();
    const auto path = client->packs.GetSaveDataPath();
    Quit();
    // Read after Quit, when the game has written its save for the last time, so that it can be
    // compared with the file put aside.
    const auto old = ReadFile(path);
    std::filesystem::remove(folder / "account.key");
    Start();
    ASSERT_TRUE(Comes("UI_Common_Popup"));
    ExpectFlawless("UI_Common_Popup", "account_lost");
    // Cancel gives up the account instead of trying it again. The old save cannot be opened
    // without it, which the second popup tells, and it is put aside byte for byte as .refused1
    // before Bert's save takes its place.
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Cancel");
    ASSERT_TRUE(Comes("UI_Common_Popup"));
    EXPECT_EQ(Message(), Lang(Say::SavedGameCouldNotOpen));
    Create("Bert");
    EXPECT_EQ(AutoCheck(), 3);
    EXPECT_EQ(ReadFile(path.string() + ".refused1"), old);
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Bert"));
    EXPECT_THAT(TakeLog(), Not(IsEmpty()));
}

TEST_F(Cloud, KeysLieWhereNeitherPatchesNorTheHomeServicesComeAndOlderOnesMoveThere) {
    Open("UI_Save_Popup");
    SignIn(); // the guest's key stays, too
    Quit();
    for (auto [szNow, szFormer] : {std::pair("guest.key", "res/guest.key"), {"account.key", "home/account.key"}}) {
        // First makes sure that new keys are written to the new places only, then moves both to
        // the former ones. The restart has to find them there and bring them back.
        ASSERT_TRUE(std::filesystem::exists(folder / szNow) && !std::filesystem::exists(folder / szFormer));
        std::filesystem::rename(folder / szNow, folder / szFormer);
    }
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
    EXPECT_TRUE(std::filesystem::exists(folder / "guest.key") && std::filesystem::exists(folder / "account.key"));
}

TEST_F(Cloud, WhoseCopyIsDamagedHearsThatHeNeedsANewOne) {
    const auto database = folder / "home/home.db";
    // Quit comes before the database is overwritten, so that the running game does not hold it
    // open. The new file knows nothing of earlier copies, so whether the player had one must be
    // known from the device.
    auto damage = [&] {
        req().SaveDataWrite(); // as when the game ends
        Quit();
        WriteFile(database, ByteView("no database"));
        Restart();
        EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("database")));
    };
    damage();
    EXPECT_EQ(Message(), "") << "he had none";
    // Anna goes on and makes a copy, so the same damage now costs her something. She is told at
    // the next start and not again at the one after.
    GoOn();
    PutAnnaIntoTheCloud();
    damage();
    ExpectFlawless("UI_Common_Popup", "copy_damaged");
    EXPECT_EQ(Message(), Lang(Say::CopyPutAside));
    Restart();
    EXPECT_EQ(Message(), "") << "once";
}

TEST_F(Cloud, AGuestsCopyIsOfferedWhenHisSaveIsDamaged) {
    // A guest who never signed in has a copy as well, made by the automatic save.
    req().ReqVDLAutoSaveSetting(true);
    req().ReqVDLSaveUserData(true);
    Wait();
    const auto path = client->packs.GetSaveDataPath();
    Quit();
    WriteFile(path, ByteView("damaged"));
    Restart();
    EXPECT_EQ(Message(), Lang(Say::SavedGameCouldNotOpen));
    Wait();
    // Two popups follow each other: the save on the device does not open, then the copy is
    // offered. Turning it down and creating Bert must leave the copy as it is, and saving by hand
    // has to ask first.
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::GoOnWithSavedGame))) << "and he says no";
    Create("Bert");
    EXPECT_THAT(InTheCloud(), HasSubstr("Anna"));
    ExpectFlawless("UI_Save_Popup", "save_guests_copy");
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::SaveOverGameInAccount));
    Press("Load");
    Yes();
    Message();
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
    EXPECT_THAT(TakeLog(), Not(IsEmpty()));
}

TEST_F(Cloud, ADeviceThatFellBehindAsksBeforeItSavesOverTheOther) {
    PutAnnaIntoTheCloud();
    const auto path = client->packs.GetSaveDataPath();
    // Keeps the save as it was at level 1. Level 7 then goes to the cloud, and putting the old
    // file back makes this a device that has missed the later progress.
    req().SaveDataWrite();
    const auto old = ReadFile(path).value();
    Cheat("::level 7");
    Press("Save");
    Message();
    Quit();
    WriteFile(path, old);
    Restart();
    GoOn();
    req().ReqVDLAutoSaveSetting(true);
    // The automatic save must not overwrite level 7 with level 1. It opens the save window
    // instead, which shows the newer copy, and even then Save asks once more.
    req().ReqVDLSaveUserData(true);
    ASSERT_TRUE(Comes("UI_Save_Popup"));
    ExpectFlawless("UI_Common_Popup", "save_of_another_device");
    EXPECT_EQ(Message(), Lang(Say::GameOfAnotherDevice));
    EXPECT_EQ(TextOf("pref_Save_Character01"), "Anna | " + Lang(Say::LevelOfHero, 7));
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::SaveOverGameInAccount));
}

TEST_F(Cloud, WhatAnotherDeviceWritesBehindTheWindowIsNotSavedOverUnasked) {
    PutAnnaIntoTheCloud();
    // A later epoch makes the copy look like one written by another device since the window was
    // drawn.
    Database(folder / "home/home.db").Do("UPDATE saves SET epoch = epoch + 5");
    // Takes three steps: the first press only tells of the other game and shows it, the second
    // asks, and the copy is replaced after Yes.
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::GameOfAnotherDevice));
    Press("Save");
    EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(Say::SaveOverGameInAccount)));
    Yes();
    Wait();
    EXPECT_EQ(Message(), Lang(Say::WrittenDownSafely));
}

TEST_F(Cloud, AHeroWhomNobodyHasShownIsNotSavedOver) {
    PutAnnaIntoTheCloud();
    Restart();
    GoOn();
    Database db(folder / "home/home.db");
    // The extra letter in front makes the copy unreadable while the window looks for it. It is
    // removed once the window has given up, and since substr counts from 1, starting at 2 restores
    // the text exactly.
    db.Do("UPDATE saves SET userdata = 'x' || userdata, epoch = epoch + 5"); // another device's, and not to be had now
    Open("UI_Save_Popup");
    Wait();
    db.Do("UPDATE saves SET userdata = substr(userdata, 2)");
    EXPECT_EQ(TextOf("lbl_Save_State"), Lang(Say::AccountDoesNotAnswer));
    // The window has not been able to show this hero, so Save must not replace him. It looks
    // again, and now Anna appears.
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::GameOfAnotherDevice));
    EXPECT_THAT(TextOf("pref_Save_Character01"), HasSubstr("Anna"));
}

TEST_F(Cloud, OnesOwnFirstCopyIsNoOtherGame) {
    Open("UI_Save_Popup");
    // Keeps the real service from answering, so that the two answers can be posted by hand in the
    // order to be tested: first that the automatic save succeeded, then the load, which brings
    // back that very game. It must not be taken for somebody else's.
    req().Connect("http://127.0.0.1", 1); // nobody answers while he links
    SignIn();
    auto answer = [](auto pMessage) {
        pMessage->nErrCode = ERRCODE::SUCCESS;
        pMessage->saveFileData = my()._saveFileData;
        Bus().Post(pMessage);
    };
    auto pSaved = Make<SM_VD_Req_SaveUserDataToServer>();
    pSaved->bIsAutoSave = true;
    answer(pSaved);
    answer(Make<SM_VD_Req_LoadUserData>());
    Wait();
    EXPECT_THAT(TextOf("pref_Save_Character01"), HasSubstr("Anna"));
    EXPECT_EQ(Message(), "");
    TakeLog();
}

TEST_F(Cloud, NothingIsSavedOverACopyThatIsStillLookedFor) {
    PutAnnaIntoTheCloud();
    Back();
    OpenPopup("UI_Save_Popup");
    Frame(); // asks; the answer comes with the next
    // Clicks the button directly within the same frame, since one more frame would bring the
    // answer and end the state to be tested.
    Find("UI_Save_Popup/pref_FrameWork_Button_TypeD_Save/btn_FrameWork_Button").Get<UIButton>()->OnClick();
    Wait();
    EXPECT_EQ(Message(), Lang(Say::LookingForYourGame));
}

TEST_F(Cloud, WhoSavesIsAskedOnlyIfAnotherTaleMayLieThere) {
    PutAnnaIntoTheCloud();
    req().ReqVDLAutoSaveSetting(true);
    // This copy is newer than the one the window shows, but it comes from this device, so saving
    // by hand must not ask.
    req().ReqVDLSaveUserData(true); // after a stage, behind the window
    Wait();
    Press("Save");
    EXPECT_EQ(Message(), Lang(Say::WrittenDownSafely));

    Restart();
    GoOn();
    // With nobody to answer, Load and Save each have to say so. Save gets up to five seconds to
    // give up.
    req().Connect("http://127.0.0.1", 1); // nobody answers
    Open("UI_Save_Popup");
    Press("Load");
    EXPECT_EQ(Message(), Lang(Say::AccountDoesNotAnswer));
    Press("Save");
    WaitUntil([this] { return Sees("UI_Common_Popup"); }, 5);
    EXPECT_EQ(Message(), Lang(Say::GameNotSavedToAccount));
    TakeLog();
}

TEST_F(Cloud, ACopyThatNobodyCanReadIsSavedOverOnceThePlayerSaysSo) {
    PutAnnaIntoTheCloud();
    // The window is closed, so the automatic save has to raise the question by itself.
    Tap("UI_Save_Popup/btn_Close");
    Database db(folder / "home/home.db");
    db.Do("UPDATE saves SET userdata = 'QUJDREVGR0g=', epoch = epoch + 5");
    req().ReqVDLAutoSaveSetting(true);
    req().ReqVDLSaveUserData(true);
    Wait(1);
    EXPECT_EQ(TextOf("UI_Common_Popup/lbl_ContextBar_Text"), Lang(Say::CopyCannotBeRead));
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    Wait(1);
    // The text put in above has 12 characters; more than 100 show that a real save has taken its
    // place.
    EXPECT_GT(db.Number("SELECT length(userdata) FROM saves"), 100);
    EXPECT_EQ(Message(), Lang(Say::WrittenDownSafely));
}

TEST_F(Cloud, ARestoredFolderOfTheSaveBringsItsOwnKey) {
    Quit();
    // Puts the true key next to the save, as a restored folder would have it, while another key
    // lies in the usual place. The one beside the save has to win, and the other is kept as
    // guest.key.old.
    std::filesystem::rename(folder / "guest.key", folder / "res/guest.key");
    WriteFile(folder / "guest.key", ByteView("of another game"));
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
    EXPECT_TRUE(ReadFile(folder / "guest.key.old"));
}

TEST_F(Cloud, DamagedSettingsCostNoHero) {
    Quit();
    WriteFile(folder / "settings.json", ByteView("{"));
    // Start and not Restart, because with the settings gone the terms, the notice and the intro
    // come again. The hero must still be there, as his save and key are files of their own.
    Start();
    AcceptTerms();
    AcceptNotice();
    Tap("btn_IntroSkip");
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("settings")));
}

TEST_F(Cloud, ALinkThatWasCutOffIsFinishedByTheNextStart) {
    Open("UI_Save_Popup");
    SignIn();
    // Plays a game that ended after the account was linked but before the settings said so. The
    // next start has to put the 1 back.
    client->settings.SetInt("KVR7.Login.AutoCheck", 3);
    client->settings.Save();
    Restart();
    EXPECT_THAT(TextOf("btn_Character_01"), HasSubstr("Anna"));
    EXPECT_EQ(AutoCheck(), 1);
}

TEST_F(Cloud, ASaveThatDoesNotOpenIsToldOf) {
    std::filesystem::remove(folder / "guest.key");
    Restart();
    EXPECT_EQ(Message(), Lang(Say::SavedGameCouldNotOpen));
    EXPECT_THAT(TakeLog(), Not(IsEmpty()));
}

TEST_F(Cloud, TheNoticeOfTheTenthStageSwitchesSavingOnOnlyByItsButton) {
    Open("UI_AutoSave_Notice_Popup");
    ExpectFlawless("UI_AutoSave_Notice_Popup", "auto_save_notice");
    // Closing the notice is no consent: saving stays off until Apply is pressed.
    Tap("UI_AutoSave_Notice_Popup/btn_Close");
    EXPECT_FALSE(my().IsAutoSave());
    Open("UI_AutoSave_Notice_Popup");
    Tap("UI_AutoSave_Notice_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_TRUE(my().IsAutoSave());
}

class CloudInBattle : public Fighter {};

TEST_F(CloudInBattle, FromTheTenthStageOnEachStageIsUploadedAndAFetchEndsTheGame) {
    Strengthen();
    // Starts one stage short, so that the tenth is reached by fighting and brings up the notice.
    // The upload is then expected when the following stage is reached.
    GoTo(9);
    ASSERT_TRUE(WaitForStage(10));
    ASSERT_TRUE(WaitForNotice("UI_AutoSave_Notice_Popup"));
    Wait();
    Picture("auto_save_in_battle");
    Tap("UI_AutoSave_Notice_Popup/pref_FrameWork_Button_TypeD_Apply");
    ASSERT_TRUE(WaitForStage(my().nBattleStage() + 1));
    EXPECT_TRUE(WaitUntil([&] { return Last<SM_VD_Req_SaveUserDataToServer>(); }, 5));

    // Closes what lies on top, five windows at most, so that one that does not close cannot hold
    // the loop for ever.
    for (int i = 0; i < 5 && _UIMgr::m_pNowOpenUI(); ++i) Back();
    Tap("btn_InGame_Option");
    Tap("btn_Option_Account_Linked_Google");
    Wait();
    Message();
    Tap("UI_Option_Popup/pref_FrameWork_Button_TypeD_Save");
    Wait();
    Tap("UI_Save_Popup/pref_FrameWork_Button_TypeD_Save");
    Wait();
    Message();
    Picture("save_in_battle");
    Tap("UI_Save_Popup/pref_FrameWork_Button_TypeD_Load");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    Wait(30);
    // An error comes in after the fetched game has been announced. It may lie on top, so it is
    // what Message reads first, but the announcement has to be there again underneath, and the
    // game must end.
    UI_Common_Popup::SetErrorPopup(ERRCODE::FAIL);
    Wait(); // a late answer
    EXPECT_NE(Message(), Lang(Say::YourGameIsHere));
    Wait();
    EXPECT_EQ(Message(), Lang(Say::YourGameIsHere));
    EXPECT_TRUE(client->engine.world.quit);
}
