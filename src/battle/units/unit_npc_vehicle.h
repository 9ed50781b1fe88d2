// A monster or a mercenary. Monsters go for the player's hero; a mercenary keeps to its owner and takes the nearest enemy.
#pragma once
#include "unit_npc.h"

namespace _Preset {
struct _MercenaryItemInfo;
struct SM_K7_Msg_MissionRespawn;
struct SM_VD_Msg_NpcDie;
}

namespace KVR7 {
class Move_Npc_Vehicle;

class Unit_Npc_Vehicle : public Unit_Npc {
public:
    // Who takes one from a pool calls these two, for a monster then SetNpcInfoz, and Spawn.
    void DoInitializePassive(int32_t nTheMercenaryNum); // -1: a monster
    void SetBattleSetupInfoSync(int32_t nTheAirplaneInfoIdx, const Ptr<_MissionMakeObj>&, int32_t nTheMakeIdx);
    using Unit_Npc::Spawn;
    void Spawn() override;
    void Despawn() override; // it falls, and is gone after a while
    void ReturnToPool(const std::string& szThePoolName);
    Routine SpawnPositionSetting() override; // for one with a movement: it is set when that has found its way
    Ref<Move_Npc_Vehicle> m_pNpcVehicleMove;
    Routine ChangeMaterial_New(); // red for a second
    void FrameMove_Idle() { m_pAttackTarget = nullptr; }
    void DoAnimEvent_Attack(int32_t) override;
    void DoMsg(const BasePacket*) override;
    void OnDestroy() override;

    // Of a mercenary
    void ReSpawn4Mercenary(const _MercenaryItemInfo&);
    void DoHitMsg4Mercenary(const Ptr<_DmgInfo>&);
    bool IsDying() const { return GetWorld().routines.Running(m_CrtDoKill); }
    bool m_bIsBonusMercenary() const { return m_nAirplaneInfoIdx == 100104; } // it scatters coins
    std::string m_szCoolTime_ReSpawn4Mercenary() const;
    std::string m_szCoolTime_BonusMercenary_Drop() const;
    Transform* GetTargetPos4DragonRaid_PVP() const; // null in battles without posts
    int32_t m_nMercenaryNum = -1;

    BOUND(Transform, trn_Model_Vehicle);

private:
    Routine InitializePassive();
    void DoInit();
    void FrameMove() override;
    void FrameMove_Normal();
    void FrameMove_Mercenary();
    bool IsMercenaryAwake() const;
    void ShowPointer(bool bVisible);
    bool IsMe(const Ptr<_MissionObjKey>&) const;
    bool IsStoodIn() const;
    void GiveUpKey();
    void TakeHit(const Ptr<_DmgInfo>&);
    Routine DoKill();
    Routine Resize(float fFrom, float fTo, float fSeconds);
    Routine DoDropItem(int32_t nGhemCnt, int32_t nStarCnt, bool bIsBonusMercenary);
    void MSG_SM_K7_Msg_MissionRespawn(const SM_K7_Msg_MissionRespawn&);
    void MSGSM_VD_Msg_NpcDie(const SM_VD_Msg_NpcDie&);
    void DoTestMsg(const BasePacket*);

    Task m_CrtDoKill;
    std::string m_szRespawnKey; // as it was added: the owner may go first
};
}
