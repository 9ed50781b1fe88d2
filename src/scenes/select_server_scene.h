// The first scene: the player signs in and chooses or makes a hero, who then sets out on the road.
#pragma once
#include "app/scene_mgr.h"
#include "battle_start.h"
#include "core/enums.h"

namespace KVR7 {
class UI_Base;

class SceneMgr_SelectServer : public SceneMgr<SceneMgr_SelectServer, ENUM_SCENE_MGR::SCENE_MGR_SELECT_SERVER> {
public:
    static void PrefLoadContents(int32_t, int32_t) {}
    void DoMsg(const BasePacket*) override;
    Routine ChangeToTitleScene(); // covers the scene, and stays in it
    NATION m_nNation = NATION::MIDDLE;

private:
    void Init() override;
    Routine Initialize() override;
    void OnLeave() override;
    void DestroyContents() override;
    Routine ChangeToLobbyScene();

    Ref<UI_Base> m_pUI_Login_Frame;
    BattleStart m_battleStart;
};
}
