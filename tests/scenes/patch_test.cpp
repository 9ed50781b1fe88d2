// The patcher against the game's own server, on the start screen.
#include "app/neighbours.h"
#include "app/value_mgr.h"
#include "core/files.h"
#include "core/zip.h"
#include "game_server/game_server.h"
#include "player.h"
#include "scenes/patch/patch_mgr.h"
#include "scenes/patch/start_screen.h"
#include <thread>

namespace fs = std::filesystem;

namespace {

// Runs the client's start screen against a GameServer in the same process. A test puts files into
// the patch folder with Offer, calls Serve and then Start, and calls Agree for each notice the
// player confirms. Start and Agree both return only when the patcher has come to a stop, so the
// checks can follow at once.
class Patching : public Player {
protected:
    Patching() {
        settings.webKey = "a test's key";
        settings.patches = (folder / "patches").string();
        Offer(4, "first things.txt", "one");
        Offer(5, kPack, ReadFile(fs::path(CONTENT) / kPack).value());
    }
    // The client has to end here, while the server and its settings still exist: members are
    // destroyed after this body has run.
    ~Patching() override { Quit(); }

    void Offer(int nVersion, const std::string& szName, ByteView content) {
        WriteFile(folder / "patches" / std::to_string(nVersion) / szName, content);
    }
    // The old server goes before the new one opens the same database and port. The port it reports
    // is put into the settings, so the next server asks for the same one. Sizes and digests are
    // announced as the files are at this moment; a file offered later needs another Serve to be
    // announced.
    void Serve() { // again at the same address
        server.reset();
        server.emplace(folder / "server.db", settings);
        settings.port = server->Start();
    }
    void Start(float fPatience = 60) {
        Quit();
        Launch([&](Client& game) {
            game.service.patchAddress = Format("http://127.0.0.1:{0}", settings.port);
            game.service.webSeconds = fPatience;
            neighbours.scenes[ENUM_SCENE_MGR::SCENE_MGR_SELECT_SERVER] = [](int32_t, int32_t) {};
        });
        Settle();
    }
    // While a web request runs, the condition itself sleeps in steps of a millisecond of real
    // time, so nothing is judged before the answer is in. After that, a begun game, a notice and a
    // game about to quit all count as an end.
    void Settle() { // until it asks the player, or the game has begun
        Wait();
        EXPECT_TRUE(WaitUntil([this] {
            while (PatchMgr::Instance()->IsWaitingForWeb()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return HasBegun() || Sees(kNotice) || client->engine.world.quit;
        }));
    }
    void Agree() {
        TapAt("Btn_Basic_Apply");
        Settle();
    }
    bool HasBegun() { return Last<_Msg4Client_SceneChange>(); }
    // Takes in whatever lies in the folder, so a half-finished download left there would show up
    // in the comparisons too.
    std::map<std::string, Bytes> Kept() {
        std::map<std::string, Bytes> files;
        for (auto& entry : fs::directory_iterator(folder / "res"))
            files[entry.path().filename()] = ReadFile(entry).value();
        return files;
    }

    static constexpr const char *kPack = "infoz_lang.infoz", *kNotice = "Trn_Basic_Popup_Panel";
    ServerSettings settings;
    std::optional<GameServer> server;
};

TEST_F(Patching, FetchesWhatChangedOnceAndWhatWasLostAgain) {
    Serve();
    Start();
    EXPECT_THAT(TextOf(kNotice), HasSubstr(StartScreen::Words(8)));
    EXPECT_THAT(TextOf(kNotice), testing::ContainsRegex("[0-9][KM]B"));
    EXPECT_THAT(Flaws("InitScript"), testing::Each(HasSubstr("no text"))); // lines that have nothing to say yet
    Picture("start_question");
    // Slow answers keep the download half done long enough to look at it. The tap is made directly
    // because Agree would wait until it is over.
    server->SetFault(GameServer::Fault::Late);
    TapAt("Btn_Basic_Apply");
    EXPECT_TRUE(Sees("Non_ProgressBar_All"));
    EXPECT_THAT(TextOf("Lbl_State_Text"), HasSubstr("[50%]"));
    Picture("start_download");
    server->SetFault(GameServer::Fault::None);
    Settle();
    ASSERT_TRUE(HasBegun());
    EXPECT_EQ(Kept().size(), 2u);
    EXPECT_EQ(Kept()[kPack], ReadFile(fs::path(CONTENT) / kPack));
    EXPECT_THAT(client->packs.m_dicPatchFileNamez, ElementsAre("first things.txt", kPack));
    EXPECT_EQ(Settings(folder / "settings.json").GetInt("002VDL.PATCH"), 5);
    EXPECT_EQ(_gValueMgr::Instance()->m_szServerIP, "") << "it has no key for that server, and stays at home";

    Start();
    EXPECT_TRUE(HasBegun()) << "without a question";
    // The version in the settings is still 5, yet the missing file is noticed. The question names
    // 3 bytes, the length of "one", so only this file is to be fetched and not the pack.
    fs::remove(folder / "res/first things.txt");
    Start();
    EXPECT_THAT(TextOf(kNotice), HasSubstr("3byte"));
}

TEST_F(Patching, AFailedDownloadChangesNothingAndATapTriesAgain) {
    Serve();
    Start();
    Agree();
    const auto before = Kept();
    Offer(6, "first things.txt", "two");
    Serve();
    Start();
    using enum GameServer::Fault;
    // Each round begins with the question on the screen. The first Agree downloads and fails, the
    // second, with the fault gone, leads back to the question for the next round. That is why one
    // more Agree after the loop is needed to fetch version 6.
    for (auto fault : {BadDigest, Short, NotFound, Broken, Huge}) {
        SCOPED_TRACE(int(fault));
        server->SetFault(fault);
        Agree();
        EXPECT_THAT(TextOf(kNotice), HasSubstr(StartScreen::Words(13)));
        EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("patches: ")));
        EXPECT_EQ(Kept(), before);
        EXPECT_EQ(client->settings.GetInt("LastestVersion"), 5);
        server->SetFault(None);
        Agree();
    }
    Agree();
    EXPECT_TRUE(HasBegun());
    EXPECT_EQ(ByteView(Kept()["first things.txt"]).text(), "two");
}

TEST_F(Patching, AWholeFileWaitsForTheOthers) {
    Serve();
    // The pack changes after Serve has announced it, so it no longer matches. The other file
    // arrives whole, but must not reach the folder either: files move there together or not at
    // all.
    Offer(5, kPack, "not what was announced");
    Start();
    Agree();
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("came damaged")));
    EXPECT_THAT(Kept(), IsEmpty());
}

TEST_F(Patching, AServiceOutOfReachOrSilentIsTold) {
    Serve();
    server->SetFault(GameServer::Fault::Late);
    // A fifth of a second is less than the late server takes, so the patcher gives up on a server
    // that does exist. The second Start finds nobody at the address.
    Start(0.2f);
    EXPECT_THAT(TextOf(kNotice), HasSubstr(StartScreen::Words(13)));
    server.reset();
    Start();
    EXPECT_THAT(TextOf(kNotice), HasSubstr("127.0.0.1"));
    Picture("start_failure");
    EXPECT_EQ(TakeLog().size(), 2u);
    Serve();
    // The first Agree asks the service again and brings up the question, the second accepts the
    // download.
    Agree();
    Agree();
    EXPECT_TRUE(HasBegun());
}

TEST_F(Patching, NoPatchCanReplaceTheSave) {
    WriteFile(folder / "res/qorv.infoz", "mine");
    // The name of the save makes the patcher refuse the whole list, before anything is fetched.
    Offer(6, "qorv.infoz", "theirs");
    Serve();
    Start();
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("makes no sense")));
    EXPECT_EQ(ByteView(Kept()["qorv.infoz"]).text(), "mine");
}

TEST_F(Patching, AnOldBuildOrAClosedServiceEndsTheGame) {
    settings.lowestBuild = 3;
    Serve();
    Start();
    Agree();
    EXPECT_TRUE(HasBegun());

    // The log shows that this client is build 3. A lowest build of 3 let it in above, so only a
    // higher one shuts it out.
    settings.lowestBuild = 4;
    Serve();
    Start();
    EXPECT_THAT(TextOf(kNotice), HasSubstr(StartScreen::Words(11)));
    EXPECT_THAT(TakeLog(), ElementsAre("Log Limit Version [3] [4]"));
    Agree();
    EXPECT_TRUE(client->engine.world.quit);

    // The lowest build is still 4 here, but the player reads about the maintenance.
    server->SetMaintenance("noon");
    Start();
    EXPECT_THAT(TextOf(kNotice), HasSubstr("Back at noon"));
    Agree();
    EXPECT_TRUE(client->engine.world.quit && !HasBegun());
}

TEST_F(Patching, ADamagedPackIsNamedOnTheStartScreen) {
    // Announced and delivered alike, so the download itself succeeds; the pack is found to be
    // unreadable only when it is opened.
    Offer(6, "infoz.infoz", "rubbish");
    Serve();
    Start();
    Agree();
    EXPECT_THAT(TextOf(kNotice), HasSubstr("infoz.infoz"));
    EXPECT_EQ(TakeLog().size(), 1u);
    Picture("start_damaged");
}

TEST_F(Patching, ZipsStayInTheirFolderAndOwnFilesAreKnown) {
    Serve();
    Start();
    Agree();
    const auto zip = folder / "patch.zip";
    // "good" comes before the bad name, yet must not be unpacked: one bad name spoils the whole
    // archive, which then stays where it is. An archive that was unpacked is deleted.
    WriteFile(zip, MakeZip({{"good", Bytes{1}}, {"z/../../evil", Bytes{2}}}));
    EXPECT_THROW(PatchMgr::Instance()->UnZipPatch(zip), std::runtime_error);
    EXPECT_TRUE(fs::exists(zip) && !Kept().contains("good"));
    WriteFile(zip, MakeZip({{"good", Bytes{1}}}));
    PatchMgr::Instance()->UnZipPatch(zip);
    EXPECT_TRUE(!fs::exists(zip) && Kept().contains("good"));

    const auto own = ReadFile(fs::path(CONTENT) / "res/maps.gab").value();
    // A file that ships with the game need not be fetched if size and digest match. The same size
    // with another digest is not enough.
    EXPECT_TRUE(PatchMgr::IsLatestFile_ResourcesPath({1, "maps.gab", int32_t(own.size()), PatchMgr::GetMd5Hash(own)}));
    EXPECT_FALSE(PatchMgr::IsLatestFile_ResourcesPath({1, "maps.gab", int32_t(own.size()), "other"}));
    EXPECT_TRUE(PatchMgr::IsLatestFile_ResourcesPath({1, kPack, int32_t(Kept()[kPack].size()), ""}));
}

TEST(PatchReply, ListsWhatIsNewer) {
    PatchLib::Patch patch;
    ASSERT_TRUE(patch.LoadPatchData(R"({"server": {"url": "https://h/p", "last": "5"}, "fileinfoz": [
        {"v": 5, "n": "a?b"}, {"v": 3, "n": "old"}, {"v": 4, "n": "c"}, {"v": 4, "n": "c"}]})"));
    EXPECT_TRUE(patch.IsService());
    // Newer than 3 means 4 and 5 but not 3 itself, and "c" is listed once although the reply names
    // it twice. In the address, the version is the folder, and the question mark is escaped
    // because it would otherwise begin a query.
    EXPECT_THAT(patch.GetPatchFileNamez(3), ElementsAre("a?b", "c"));
    EXPECT_THAT(patch.GetPatchList(5), IsEmpty());
    EXPECT_EQ(patch.GetFullUrl(patch.GetPatchList(4).at(0)), "https://h/p/5/a%3Fb");
    // A unit is left only above 1024 of it, and fractions are dropped: 1024 stays in bytes, 1025
    // becomes 1KB, 1048576 is still 1024KB, and 3500000 / 1048576 = 3.3 becomes 3MB.
    for (auto [nBytes, szSize] : {std::pair{1024, "1024byte"}, {1025, "1KB"}, {1048576, "1024KB"}, {3500000, "3MB"}})
        EXPECT_EQ(PatchMgr::GetFileSize(nBytes), szSize);
}

TEST(PatchReply, IsRefusedIfItIsHostileOrBroken) {
    std::vector<std::string> replies = {"<html>",
                                        "{}",
                                        R"({"server": {"last": []}})",
                                        R"({"server": {"installurl": "file:///bin/sh"}})",
                                        R"({"server": {"gameserverurl": "ftp://h"}})",
                                        R"({"server": {}, "fileinfoz": [{"n": "a", "s": -1}]})"};
    // The backslashes pass through C++ and then JSON: the four end as one in the name, and "a\\n"
    // ends as a line break. QORV.infoz shows that the name of the save is refused in capitals,
    // too.
    for (std::string szName : {"", "..", "../a", "/etc/a", "a\\\\b", "C:a", "a\\n", "QORV.infoz", ".incoming"})
        replies.push_back(R"({"server": {}, "fileinfoz": [{"n": ")" + szName + "\"}]}");
    for (auto& szReply : replies) {
        PatchLib::Patch patch;
        int nTold = 0;
        patch.fnCallbackException = [&](auto&) { ++nTold; };
        EXPECT_FALSE(patch.LoadPatchData(szReply)) << szReply;
        EXPECT_EQ(nTold, 1);
    }
}
}
