// The older story, told around a battle of its own. The game of today never comes here.
#pragma once
#include "app/scene_mgr.h"

namespace KVR7 {
class UI_Base;

// Its first option is the step at which the story goes on.
class SceneMgr_Intro : public SceneMgr<SceneMgr_Intro, ENUM_SCENE_MGR::SCENE_MGR_INTRO> {
public:
    void DoMsg(const BasePacket*) override;

private:
    static constexpr int32_t kCover = -1, kBattle = 100; // steps
    Routine Initialize() override;
    void DestroyContents() override;
    Routine LoadGameScene();
    Ref<UI_Base> m_pIntroFrame;
};
}
