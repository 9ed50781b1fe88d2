// Who takes part in a battle: each player's copy, their movements, and whom the monsters are after.
#pragma once
#include "battle_room.h"
#include "core/enums.h"
#include "core/message.h"
#include "equipment.h"
#include "equipment_getters.h"

namespace _Preset {

struct _PCInfo;
struct _PCSimpleInfo;
struct _SkillEffect;

// A player's battle copy. The room owns hit points, defence, team, effects and all that follows from them.
RECORD(_MissionPCInfo, WearsEquipment<_MissionPCInfo>) {
    int64_t FIELD(nPilotIdx);
    Text FIELD(szNickName);
    int32_t FIELD(nAirplaneInfoIdx); // the hero's item; 0: none
    int32_t FIELDS(nAirplaneUpLevel, nNationCode, nCountryCode);
    Ptr<_EquippedItem> FIELD(dicEquipped);
    int32_t FIELD(nLevel);
    int64_t FIELDS(nFleetIdx, nFormationIdx);
    bool FIELD(isReady);
    int32_t FIELDS(nGunAttack, nMaxHP, nNowHP, nTeam, nRespawnCnt, nReapawnPos);
    Dict<int32_t, Ptr<_SkillEffect>> FIELD(dicSkillEffect); // by nInfoIdx
    Dict<int32_t, Ptr<_ItemEffect>> FIELD(dicItemEffect);
    int32_t FIELDS(nKillCnt, nBattleStage, nMaxDef, nNowDef, nPromotion); // nKillCnt: players
    int64_t nDieTick = 0;                                                 // 0: alive
    Dict<int64_t, int32_t> dicHitUserz;                                   // damage taken, by pilot
    List<int32_t> nPotionRemainCntz;                                      // heal steps left, for each running potion

    _MissionPCInfo() = default;
    explicit _MissionPCInfo(const _PCInfo& pc) { From_PCInfo(pc); }
    explicit _MissionPCInfo(const _PCSimpleInfo& pc) {
        From_SimplePCInfo(pc);
        dicItemEffect.clear();
    }

    // Refresh what comes from elsewhere and leave the rest, so a player keeps hit points, team and effects.
    void From_PCInfo(const _PCInfo&);
    void From_MissionPCInfo(const _MissionPCInfo&); // without nPromotion and nAirplaneInfoIdx
    void From_SimplePCInfo(const _PCSimpleInfo&);
    Ptr<_PCInfo> ToPCInfo() const;

    Ptr<_SkillItemInfo> isSkillEquipped(int32_t nTheSkillInfoIdx) const; // null: no
    VDL_CHARACTER_CLASS GetCharacterClass() const;
    bool isDie() const { return nNowHP < 1; }
    float fNowHpRatio() const { return nMaxHP ? static_cast<float>(nNowHP) / static_cast<float>(nMaxHP) : 0; }
};

// What a player who joins learns of the room.
RECORD(_PCInfo_MissionRoomInfo) {
    Text FIELDS(_id, szServerName, szIP);
    int32_t FIELD(nPort);
    int64_t FIELD(nStartTime);

    _PCInfo_MissionRoomInfo() = default;
    explicit _PCInfo_MissionRoomInfo(const _MissionRoomInfo&);
};

RECORD(_MovingInfo) {
    bool FIELD(bIsPlayer);
    int64_t FIELD(nPilotIdx);
    float FIELDS(fSpeed, fPosX, fPosY, fPosZ, fRotX, fRotY, fRotZ, fRotW);
    bool FIELDS(bAttack1, bAttack2, bAttack3);
};

RECORD(_NpcState, _MissionObjKey) {
    int32_t FIELD(nGroupIdx);
    int32_t FIELD(nState); // 0 idle, 1 chase, 2 return
};

// The player whose client moves a monster from now on.
RECORD(_NpcAIMaster) { int64_t FIELDS(nNpcIdx, nPilotIdx); };

// How much a monster minds a player.
RECORD(_AggroData) {
    int64_t FIELD(nPilotIdx);
    int32_t FIELD(nAggroPoint);
    bool FIELD(bIsRangeIn);

    void AddAggroPoint(int32_t nThePoint) { nAggroPoint += nThePoint; }
    void MinusAggroPoint(int32_t nThePoint) { nAggroPoint = std::max(nAggroPoint - nThePoint, 0); }
};

}
