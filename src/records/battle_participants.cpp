/*
 * Moves a player's data between the account records and the copy that a battle keeps. CopyPlayer
 * carries the common part, and each From method then adds the fields that its source is meant to
 * refresh.
 */
#include "battle_participants.h"
#include "core/codes.h"
#include "core/record_tables.h"
#include "hits.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(_MissionPCInfo, _PCInfo_MissionRoomInfo, _MovingInfo, _NpcState, _NpcAIMaster, _AggroData);

// A template, because both _PCInfo and _PCSimpleInfo are passed to it.
static int32_t PlaneInfoIdx(const auto& pc) {
    auto plane = pc.equippedPlaneItem();
    return plane ? plane->nInfoIdx : 0;
}

void _MissionPCInfo::From_PCInfo(const _PCInfo& pc) {
    CopyPlayer(*this, pc);
    nPromotion = pc.nPromotion;
    nAirplaneInfoIdx = PlaneInfoIdx(pc);
    dicItemEffect = pc.dicItemEffect;
    nBattleStage = pc.nBattleStage;
}

void _MissionPCInfo::From_MissionPCInfo(const _MissionPCInfo& pc) {
    CopyPlayer(*this, pc);
    dicItemEffect = pc.dicItemEffect;
    nBattleStage = pc.nBattleStage;
}

// Leaves dicItemEffect as it was; the constructor that calls this clears it afterwards.
void _MissionPCInfo::From_SimplePCInfo(const _PCSimpleInfo& pc) {
    CopyPlayer(*this, pc);
    nAirplaneInfoIdx = PlaneInfoIdx(pc);
}

// Gives back only what CopyPlayer carries; item effects, promotion and battle stage are not added
// here.
Ptr<_PCInfo> _MissionPCInfo::ToPCInfo() const {
    auto pc = Make<_PCInfo>();
    CopyPlayer(*pc, *this);
    return pc;
}

Ptr<_SkillItemInfo> _MissionPCInfo::isSkillEquipped(int32_t nTheSkillInfoIdx) const {
    // Slots are tried in this order and empty ones skipped, so the first match wins.
    for (auto& skill : {equippedSkill1(), equippedSkill2(), equippedSkill3(), equippedSkill4(), equippedGuardian()})
        if (skill && skill->nInfoIdx == nTheSkillInfoIdx) return skill;
    return nullptr;
}

VDL_CHARACTER_CLASS _MissionPCInfo::GetCharacterClass() const {
    auto hero = equippedCharacter();
    return Util::GetCharacterInfoIdx2Class(hero ? hero->nInfoIdx : 0);
}

_PCInfo_MissionRoomInfo::_PCInfo_MissionRoomInfo(const _MissionRoomInfo& room) {
    _id = room._id;
    szServerName = room.szServerName;
    szIP = room.szIP;
    nPort = room.nPort;
    nStartTime = room.nStartTime;
}

}
