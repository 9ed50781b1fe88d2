// Whoever plays on while the disk is full knows it, and leaves nothing behind unasked.
#include "player.h"
#include "texts/account.h"

class FullDisk : public Hero {
protected:
    // A folder lies where the next save is written.
    void Fill() { std::filesystem::create_directory(Next()); }
    // This removes the folder only while it is empty, as Fill leaves it.
    void Clear() { std::filesystem::remove(Next()); }
    // The suffix is joined to the file's name without a separator, so the path lies beside the
    // save and not below it.
    std::filesystem::path Next() { return client->packs.GetSaveDataPath() += ".new"; }
};

TEST_F(FullDisk, IsToldOfAndAgainBeforeTheGameEnds) {
    Fill();
    Cheat("::level 7");
    req().SaveDataWrite();
    Wait();
    ExpectFlawless("UI_Common_Popup", "disk_full");
    EXPECT_EQ(Message(), Lang(Say::DiskTakesNothing));
    Wait(30);
    EXPECT_EQ(Message(), "") << "once";

    auto& bQuits = client->engine.world.quit;
    EXPECT_FALSE(client->MayEnd());
    Wait();
    ExpectFlawless("UI_Common_Popup", "disk_full_at_the_end");
    // Going back counts as trying again: it sets quit, and the next MayEnd, with the disk still
    // full, refuses and takes quit back.
    Back();
    EXPECT_TRUE(bQuits) << "to try again is the first answer";
    EXPECT_FALSE(client->MayEnd());
    EXPECT_FALSE(bQuits);
    Wait();
    // The way is cleared before the tap, so this time the save succeeds. The level after Restart
    // proves that it was written.
    Clear();
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_TRUE(bQuits && client->MayEnd() && !client->IsUnsaved());
    EXPECT_THAT(TakeLog(), testing::Each(HasSubstr("cannot write")));
    Restart();
    EXPECT_EQ(my().pcinfo->nLevel, 7);
}

TEST_F(FullDisk, KeepsNobodyWhoWantsToLeave) {
    Fill();
    EXPECT_FALSE(client->MayEnd());
    Wait();
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Cancel");
    // Here the game may end although the save is still missing.
    EXPECT_TRUE(client->engine.world.quit && client->MayEnd());
    EXPECT_TRUE(client->IsUnsaved());
    Quit();
    EXPECT_THAT(TakeLog(), testing::Each(HasSubstr("cannot write")));
}
