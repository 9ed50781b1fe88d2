// Two managers that no scene of today has.
#pragma once
#include "app/singleton.h"
#include "battle_start.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// The base for a scene that lives as long as its object, whatever scene is chosen.
class SceneMgr_Base : public Custom_Behaviour {
public:
    void Awake() override { Add_Dele(); }
    void Start() override { StartRoutine(Initialize()); }
    void OnDestroy() override {
        Del_Dele();
        DestroyContents();
    }

protected:
    virtual Routine Initialize() = 0;
    virtual void DestroyContents() = 0;
};

// A black frame between two battles.
class SceneMgr_Empty4NextMission : public Static_Singleton_GameObj<SceneMgr_Empty4NextMission> {
public:
    void Start() override { StartRoutine(Initialize()); }

private:
    void Init() override {
        _UIMgr::ActiveBlind(true);
        m_bIsReady = true;
    }
    static Routine Initialize() {
        co_await NextFrame();
        ChangeScene(ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, 0, 0);
    }
};
}
