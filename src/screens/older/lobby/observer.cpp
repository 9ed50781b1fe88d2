// A veil over the battle while the hero is down. No frame places it.
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "ui/ui_base.h"

namespace KVR7 {

class UI_Observer : public UI_Base {
    void LateUpdate() override {
        auto* pHero = SceneMgr_InGame::pMainPlayer();
        if (!pHero || SceneMgr_InGame::nPhase() != SceneMgr_InGame::Phase::Playing) return;
        if (m_bIsShow == pHero->m_bIsLive) SetViewState(!pHero->m_bIsLive);
    }
};
WINDOW(UI_Observer)
}
