// Players and mercenaries as a battle room sees them.
#pragma once
#include "battle_room.h"
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EquippedItem;
struct _ItemEffect;
struct _SkillEffect;

RECORD(_MissionPCInfo) {
    int64_t FIELD(nPilotIdx);
    Text FIELD(szNickName);
    int32_t FIELDS(nAirplaneInfoIdx, nAirplaneUpLevel, nNationCode, nCountryCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
    int32_t FIELD(nLevel);
    int64_t FIELDS(nFleetIdx, nFormationIdx);
    bool FIELD(isReady);
    int32_t FIELDS(nGunAttack, nMaxHP, nNowHP, nTeam, nRespawnCnt, nReapawnPos);
    Dict<int32_t, Ptr<_SkillEffect>> FIELD(dicSkillEffect);
    Dict<int32_t, Ptr<_ItemEffect>> FIELD(dicItemEffect);
    int32_t FIELDS(nKillCnt, nBattleStage, nMaxDef, nNowDef, nPromotion);
    int64_t nDieTick = 0;               // not stored
    Dict<int64_t, int32_t> dicHitUserz; // not stored
    List<int32_t> nPotionRemainCntz;    // not stored
};

RECORD(_PCInfo_MissionRoomInfo) {
    Text FIELDS(_id, szServerName, szIP);
    int32_t FIELD(nPort);
    int64_t FIELD(nStartTime);
};

RECORD(_MovingInfo) {
    bool FIELD(bIsPlayer);
    int64_t FIELD(nPilotIdx);
    float FIELDS(fSpeed, fPosX, fPosY, fPosZ, fRotX, fRotY, fRotZ, fRotW);
    bool FIELDS(bAttack1, bAttack2, bAttack3);
};

RECORD(_NpcState, _MissionObjKey) { int32_t FIELDS(nGroupIdx, nState); };

RECORD(_NpcAIMaster) { int64_t FIELDS(nNpcIdx, nPilotIdx); };

RECORD(_AggroData) {
    int64_t FIELD(nPilotIdx);
    int32_t FIELD(nAggroPoint);
    bool FIELD(bIsRangeIn);
};

}
