/*
 * Runs a real game server beside the client, with the lowest build set to 3, and leads a new
 * player from the title into the battle. The server must be started before the client, because its
 * port goes into the service file in the test's folder.
 */
#include "core/files.h"
#include "game_server/game_server.h"
#include "road.h"
#include "scenes/patch/patch_mgr.h"
#include <thread>

// The patcher lets this build pass, so the services that it names must not send it away later.
TEST_F(Road, TheLowestBuildThatMayRunReachesTheBattle) {
    ServerSettings settings;
    settings.webKey = "key";
    settings.lowestBuild = 3;
    std::filesystem::create_directories(folder);
    GameServer server(folder / "server.db", settings);
    WriteFile(folder / "service.json",
              R"({"webKey": "key", "patchAddress": "http://127.0.0.1:)" + std::to_string(server.Start()) + "\"}");
    bWithBattle = true;
    Start();
    while (PatchMgr::Instance()->IsWaitingForWeb()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    AcceptTerms();
    AcceptNotice();
    Tap("btn_IntroSkip");
    Create("Anna");
    Wait(10);
    EXPECT_FALSE(std::filesystem::exists(folder / "home"));
    EXPECT_GT(req().nHeroNumber(), 0) << "the server has given him his number";
    // Ten seconds into the battle no fade, popup or quit may have stopped him.
    EXPECT_FALSE(Sees("UI_Common_FadeScreen") || Sees("UI_Common_Popup") || client->engine.world.quit);
    Quit();
}
