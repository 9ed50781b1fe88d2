/*
 * Starts the game and changes scenes by message. InitPassive registers the first handlers and
 * starts Initialize, which makes the managers, asks for the version check, waits for the windows
 * and then sends a scene change. That message comes back through DoMsg and runs the function
 * neighbours.scenes holds for the scene. The service's request must exist by then, as it is used
 * unchecked.
 */
#include "game_mgr.h"
#include "cool_time_mgr.h"
#include "device.h"
#include "engine/drawing/stage.h"
#include "k7dazi_mgr.h"
#include "messages/tests.h"
#include "neighbours.h"
#include "records/account_messages.h"
#include "records/notices.h"
#include "roles.h"
#include "service/request.h"
#include "spawn_pool_mgr.h"
#include "start_up.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/common.h"
#include "value_mgr.h"

namespace KVR7 {

int32_t GameMgr::GetSDKLevel() { return GetDevice().nSDKLevel; }

void GameMgr::InitPassive(InitScript& theStart) {
    _gValueMgr::SetAndroidVersion(GetSDKLevel());
    Stage::Of(GetWorld()).ambientFromSky = true;
    // The static Add_Dele of this class hides the one without arguments in the base, so the
    // delegate is written out. DoMsg is virtual, so the override below is what gets called.
    Add_Dele(DoMsg_Delegate::Of<&Custom_Behaviour::DoMsg>(*this));
    Add_Dele(DoMsg_Delegate::Of<&_gValueMgr::DoMsg>(*_gValueMgr::Instance()));
    Add_Dele(DoMsg_Delegate::Of<&_CoolTimeMgr::DoMsg>(*_CoolTimeMgr::Instance()));
    // Differs from the first scene, so the change that Initialize sends isn't taken for a repeat.
    m_nNowSceneIdx = ENUM_SCENE_MGR::SCENE_MGR_DUMMY;
    StartRoutine(Initialize(theStart));
}

Routine GameMgr::Initialize(InitScript& theStart) {
    // Until this instance exists, AddButtonTick refuses each press.
    DoubleButtonCheckMgr::CreateInstance();
    for (auto& make : neighbours.managers) Guard("a manager", make);
    K7DAziMgr::pRequest()->Send<CM_K7_Req_VersionCheck>(
        [](auto& msg) { msg.nMajorVersion = GlobalValue::nMajorVersion; });
    // The routine holds theStart by reference, so that object must outlive this wait.
    co_await theStart.WaitFor("windows", neighbours.windows, false);
    K7DAziMgr::AddPacketReceive<_Msg4Client_SceneChange>(
        [](auto& msg) { msg.nSceneIdx = ENUM_SCENE_MGR::SCENE_MGR_SELECT_SERVER; });
    if (neighbours.LoadTouchEffect) neighbours.LoadTouchEffect();
}

void GameMgr::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Msg_ConnectError>(pThePacket)) {
        auto quit = [] { World::Current()->quit = true; };
        roles.ShowCommonPopup(Say::Lanternguard, Say::LampHouseDoesNotAnswer, {}, quit);
    }
    if (auto* p = As<_Msg4Client_SceneChange>(pThePacket)) MSG_Msg4Client_SceneChange(*p);
    if (auto* p = As<_Msg4Client_Log_Msg>(pThePacket)) DebugEx::LogWarning(p->szMsg);
    if (As<_Msg4Client_Test_Dele_Check>(pThePacket)) {
        const auto names = Bus().HandlerNames();
        for (size_t i = 0; i < names.size(); ++i) DebugEx::LogToFile("[{0}] [{1}] [{2}]", names.size(), i, names[i]);
    }
}

// The new manager joins the handlers while this message is on its way, so it hears it too; the old one leaves.
void GameMgr::MSG_Msg4Client_SceneChange(const _Msg4Client_SceneChange& msg) {
    if (msg.nSceneIdx == m_nNowSceneIdx) return;
    // Set before the lookup, so a repeated message is dropped at the top even if the scene is
    // unknown, and the warning comes once.
    m_nNowSceneIdx = msg.nSceneIdx;
    if (auto scene = neighbours.scenes.find(msg.nSceneIdx); scene != neighbours.scenes.end())
        scene->second(msg.nOptionValue1, msg.nOptionValue2);
    else
        DebugEx::LogWarning("There is no scene {0}", msg.nSceneIdx);
    K7DAziMgr::bIsIntro(msg.nOptionValue1 == 100);
}

void GameMgr::OnResume() { _gValueMgr::Instance()->m_bIsNeedAd_ApplicationPause = true; }
void GameMgr::OnDestroy() { SpawnPoolMgr::DestroyInstance(); }
}
