// The game from its first scene to its end: who hears messages first, and which scene is on.
#pragma once
#include "messages/scenes.h"
#include "singleton.h"

namespace KVR7 {
class InitScript;

class GameMgr : public Static_Singleton_GameObj<GameMgr> {
public:
    // Who hears messages; scripts use their own Add_Dele.
    using DoMsg_Delegate = KVR7::DoMsg_Delegate;
    static void Add_Dele(const DoMsg_Delegate& deleTheDoMsg) { Bus().Add(deleTheDoMsg); }
    static void Del_Dele(const DoMsg_Delegate& deleTheDoMsg) { Bus().Remove(deleTheDoMsg); }

    static int32_t GetSDKLevel();
    static int32_t GetDisplayCutout4Android() { return GetSDKLevel(); }

    void InitPassive(InitScript&); // begins the game, once bridge, resources and windows are there
    void DoMsg(const BasePacket*) override;
    void OnResume() override;
    void OnDestroy() override;

private:
    Routine Initialize(InitScript&);
    void MSG_Msg4Client_SceneChange(const _Msg4Client_SceneChange&);
    ENUM_SCENE_MGR m_nNowSceneIdx{};
};
}
