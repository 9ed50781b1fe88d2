// The scene in which the game stays: it loads the battle, tells the room that the player is ready, and is where units
// and windows find each other. All static functions also answer while there is no such scene.
#pragma once
#include "app/scene_mgr.h"
#include <map>
#include <set>

namespace _Preset {
struct _HitInfo;
struct _MissionPCInfo;
struct SM_K7_Msg_FlagUser;
struct SM_K7_Msg_NpcAIControl;
struct SM_K7_Req_MissionReady;
}
namespace InfozLib {
struct AirplaneInfo;
}

namespace KVR7 {
class ContentsLoader_InGame;
class Object_InGame_Camera;
class UI_Base;
class UI_InGame_Frame;
class Unit_Base;
class Unit_MainPlayer;

ENUM(WeaponKind, None = -1, Bomb, Bullet, BackgunBullet, Cannon, Flack, Missile, Rocket, Airmine, Torpedo);

class SceneMgr_InGame : public SceneMgr<SceneMgr_InGame, ENUM_SCENE_MGR::SCENE_MGR_IN_GAME> {
public:
    enum class Phase { None, Loading, Ready, Playing, Pause, Victory, Defeat, Result };

    // -- The mission
    static void StartMission(int32_t nTheMissionIdx, const std::string& szClassifiedMissionIdx, bool bTheSoloPlay);
    static void LoadLobbyScene(); // these two close it first
    static void LoadIntroScene();
    static Phase nPhase() { return Instance() ? Instance()->m_nPhase : Phase::None; }
    static int32_t nWaveIdx() { return Instance() ? Instance()->m_nWaveIdx : -1; }
    static int32_t nMissionTick() { return Instance() ? int32_t(Instance()->m_fMissionTick) : -1; } // seconds played
    static int64_t nMVPPilotIndex() { return Instance() ? Instance()->m_nMVPPilotIndex : -1; }
    static void nMVPPilotIndex(int64_t);
    static Routine PauseTime(); // until the message box is closed

    // -- Who and what is in it; null: none
    static ContentsLoader_InGame* m_pContentsLoader();
    static Object_InGame_Camera* m_pInGameCamera();
    static UI_InGame_Frame* m_pInGameFrame();
    static UI_Base* m_pBombing_RTT();
    static Unit_MainPlayer* pMainPlayer();
    static Unit_Base* GetUser(int64_t nThePilotIdx);
    static std::vector<Unit_Base*> GetUserList(); // heroes, the player's own among them
    static std::vector<Unit_Base*> GetNPCList();
    static Unit_Base* GetTargetUnit(int32_t nTheGroupIdx); // any of a group of monsters
    static const AirplaneInfo* GetTargetInfo(int32_t nTheGroupIdx);

    static void AddHitInfo(const Ptr<_HitInfo>&); // the room counts it at once
    static Transform* SpawnWeaponItem(WeaponKind, bool bThePlayer, int32_t nTheNum);

    bool bJoin = false;
    std::string szClassfiedIdx;
    std::set<int64_t> m_lstManagedNpcz; // monsters that this client moves

    void Update() override;
    void DoMsg(const BasePacket*) override;

private:
    Routine Initialize() override;
    void DestroyContents() override;
    void SpawnPlayer(const Ptr<_MissionPCInfo>&);
    void MSG_SM_K7_Req_MissionReady(const SM_K7_Req_MissionReady&);
    Routine StartPlay();
    void GoNextMission(bool bIsVictory);
    Routine CloseMission(ENUM_SCENE_MGR, int32_t nOption1, int32_t nOption2);
    void MSG_SM_K7_Msg_FlagUser(const SM_K7_Msg_FlagUser&);
    void MSG_SM_K7_Msg_NpcAIControl(const SM_K7_Msg_NpcAIControl&);
    Routine ReportRanges();
    static std::vector<Ref<Unit_Base>>* Group(int32_t nTheGroupIdx); // those that still exist

    Ref<ContentsLoader_InGame> _pContentsLoader;
    Ref<Object_InGame_Camera> _pInGameCamera;
    Ref<UI_Base> _pBombing_RTT;
    Phase m_nPhase = Phase::Loading;
    int32_t m_nWaveIdx = 0;
    double m_fMissionTick = 0;
    int64_t m_nMVPPilotIndex = -1;
    std::map<int32_t, std::vector<Ref<Unit_Base>>> m_dicMissionGroupz;
    std::map<int64_t, bool> m_dicNpcRangeState, m_dicPreNpcRangeState; // as it is; as the room knows it
    bool m_bSendNpcAIControl = false;                                  // a report is on its way
};
}
