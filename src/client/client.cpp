/*
 * Wires the parts of the game to each other and sees it through its start and its end. The
 * constructor fills the global tables of functions through which scenes, windows, patches and
 * resources are reached, and lends its own members to the engine's world. Start then checks that
 * saving is possible and creates the first scripts, which take over from there. At the end MayEnd
 * saves and may turn the engine's quit flag back, so whoever runs the engine has to call it after
 * each run.
 */
#include "client.h"
#include "app/k7dazi_mgr.h"
#include "app/neighbours.h"
#include "app/roles.h"
#include "app/spawn_pool_mgr.h"
#include "app/start_up.h"
#include "battle/older/flight_scripts.h"
#include "battle/scene_in_game.h"
#include "battle/spare/scenery.h"
#include "core/files.h"
#include "devtools/test_scripts.h"
#include "devtools/viewer.h"
#include "platform/managers.h"
#include "platform/services.h"
#include "scenes/older/intro_scene.h"
#include "scenes/older/lobby_scene.h"
#include "scenes/patch/patch_mgr.h"
#include "scenes/patch/start_screen.h"
#include "scenes/select_server_scene.h"
#include "scenes/touch_effect.h"
#include "service/request.h"
#include "tables/infoz_mgr.h"
#include "texts/account.h"
#include "ui/common_popup.h"
#include "ui/disconnect_popup.h"
#include "ui/resource_mgr.h"
#include "ui/template_scripts.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

static void IntroduceNeighbours() {
    // Both tables outlive a client, so they are emptied first; a second client in the same process
    // would otherwise inherit entries from the first.
    neighbours = {};
    roles = {};
    neighbours.patches = {PatchMgr::CreateInstance, PatchMgr::IsFinished};
    neighbours.resources = {ResourceMgr::Load, ResourceMgr::CheckIsReady};
    neighbours.windows = {_UIMgr::CreateInstance, _UIMgr::CheckIsReady};

    neighbours.scenes[SceneMgr_SelectServer::nSceneIdx] = SceneMgr_SelectServer::Enter;
    neighbours.scenes[SceneMgr_InGame::nSceneIdx] = SceneMgr_InGame::Enter;
    neighbours.scenes[SceneMgr_Lobby::nSceneIdx] = SceneMgr_Lobby::Enter;
    neighbours.scenes[SceneMgr_Intro::nSceneIdx] = SceneMgr_Intro::Enter;

    SpawnPoolMgr::GetTemplate = ResourceMgr::GetTemplate;
    AddTemplateScripts = [](auto& registry) {
        AddSceneryScripts(registry);
        AddFlightScripts(registry);
        AddTestScripts(registry);
    };
    roles.GetSound = [](auto& szName) { return ResourceMgr::GetResource<SoundClip>(szName); };
    roles.IsWindowOpen = [] { return _UIMgr::m_pNowOpenUI() != nullptr; };
    roles.ShowCommonPopup = [](int32_t nTheTitleIdx, int32_t nTheContextIdx, auto apply, auto cancel) {
        UI_Common_Popup::SetPopup(nTheTitleIdx, nTheContextIdx, std::move(apply), std::move(cancel));
    };
    neighbours.LoadTouchEffect = UI_Common_TouchEffect::Load;
    IntroducePlatform();
    roles.ShowDisconnectPopup = UI_Disconnect_Popup::SetPopup;
}

// Better to know now than at the first save. A full disk still takes an empty file.
static void CheckWritable(const std::filesystem::path& folder) try {
    // Writes 256 KiB of real content, 262144 bytes, so that missing space shows as well as missing
    // rights.
    WriteFile(folder / ".writable", Bytes(256 << 10));
    // A failing removal throws a std::system_error too and ends in the same message.
    std::filesystem::remove(folder / ".writable");
} catch (const std::system_error& e) {
    constexpr int32_t kCannotSave = 14; // "The game can't save in {0}: {1} ..."
    throw std::runtime_error(Format(StartScreen::Words(kCannotSave), folder.string(), e.code().message()));
}

Client::Client(const ClientFolders& folders)
    : settings(folders.data / "settings.json"), packs(folders.content, folders.data),
      service(ReadSettings(folders.data / "service.json")) {
    // Only blanks are filled in: what service.json names is kept.
    if (service.homeFolder.empty()) service.homeFolder = (folders.data / "home").string();
    if (service.homeContent.empty()) service.homeContent = (folders.content / "server.json").string();
    InfozLib::InfozMgr::OutputLog = Log::Warning; // a missing row is somebody's slip
    Bundle::OpenBuiltIn(folders.content / "built_in.gab");
    auto& world = engine.world;
    world.Provide(settings);
    world.Provide(packs);
    world.Provide(service);
    world.Provide(device);
    world.Provide(windows);
    IntroduceNeighbours();
}
Client::~Client() = default;

void Client::Start() {
    // Comes first, since CheckWritable takes its message from these words.
    StartScreen::LoadWords();
    const auto saves = packs.GetSaveDataPath().parent_path();
    // The folder above the saves is tried as well as the save folder itself, and both before
    // MoveFormerKeys and the scripts get to work.
    CheckWritable(saves.parent_path());
    CheckWritable(saves);
    MoveFormerKeys();
    if (service.bDeveloper) engine.world.Create("ConsoleViewer").Add<QorvDevConsole::ConsoleViewer>();
    auto& start = engine.world.Create("InitScript");
    start.Add<StartScreen>();
    start.Add<InitScript>();
}

bool Client::IsUnsaved() const { return K7DAziMgr::pRequest() && K7DAziMgr::pRequest()->IsSaveFailing(); }

bool Client::MayEnd() {
    if (auto* pRequest = K7DAziMgr::pRequest()) pRequest->SaveDataWrite();
    // Three ways to say yes: all is saved, no popup can be shown, or the player was asked before.
    // The exchange notes the question as it is asked, so a second closing gets through.
    if (!IsUnsaved() || !UI_Common_Popup::CheckInstance() || std::exchange(m_bLeavesUnsaved, true)) return true;
    engine.world.quit = false;
    auto leave = [this] { engine.world.quit = true; };
    // Trying again also quits, but takes the note back: the next MayEnd saves anew and, if that
    // fails, asks again. Leaving anyway keeps the note, so that call returns true.
    auto tryAgain = [this, leave] {
        m_bLeavesUnsaved = false;
        leave();
    };
    UI_Common_Popup::Choose(Say::LeaveUnwritten, {Say::TryAgain, tryAgain}, {Say::LeaveAnyway, leave});
    return false;
}
}
