// The hub of the older screens. The game of today comes here only when its battle has no room.
#pragma once
#include "app/scene_mgr.h"
#include "scenes/battle_start.h"

namespace KVR7 {
class UI_BaseLobbyFrame;

// Its first option names the screen to open again: 1 missions, 2 challenges, 3 raids, 4 PVP, 5 the realm war.
class SceneMgr_Lobby : public SceneMgr<SceneMgr_Lobby, ENUM_SCENE_MGR::SCENE_MGR_LOBBY> {
public:
    // Each does nothing in another scene.
    static UI_BaseLobbyFrame* m_pLobbyFrame();
    static void SetEnableSpinner(bool bIsShow);
    static void StartMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay);
    static void StartRaid(const Text& szClassifiedRaidIdx);
    static void StartChallenge(); // the chosen one, at its next stage
    static void StartPVP(int32_t nTheIdx);
    static void StartRVR(int32_t nNodeIdx);
    static void StartGuildWar(int32_t nTheIdx);
    static Routine WaitStartGame(); // joins the room as soon as there is one

    void DoMsg(const BasePacket*) override;

private:
    Routine Initialize() override;
    void DestroyContents() override;
    std::string_view ScreenToReopen() const; // its class; "": none
    BattleStart m_battleStart;
};
}
