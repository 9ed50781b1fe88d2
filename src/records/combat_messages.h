// Messages of a running battle: hits, skills, deaths, drops. `_id` is the room's.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _BattleEndSync;
struct _DmgInfo;
struct _EquippedItem;
struct _HealInfo;
struct _HitInfo;
struct _ItemInfo;
struct _MercenaryItemInfo;
struct _MissionDmgInfo;
struct _MissionMakeObj;
struct _MissionObjKey;
struct _MissionPCInfo;
struct _MissionUserDmgInfo;
struct _MovingInfo;
struct _NpcAIMaster;
struct _NpcState;
struct _QuestClearInfo;
struct _QuestDoInfo;
struct _SkillEffect;

// Units report their hits, at most 50 at once. The room answers if any did damage, and its figures count.
MESSAGE(CM_K7_Req_Hit, 415120) {
    Text FIELD(_id);
    List<Ptr<_HitInfo>> FIELD(listHitInfo);
};
MESSAGE(SM_K7_Req_Hit, 415121) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_DmgInfo>> FIELD(listDmgInfo);
    bool FIELD(bNeedCheckDropItem);
};
MESSAGE(SM_VD_Msg_NpcDie, 415123) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_MissionObjKey>> FIELD(dieNpcz);
};
MESSAGE(SM_K7_Msg_Heal, 415223) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_HealInfo>> FIELD(listHealInfo);
};
MESSAGE(CM_K7_Req_Bump, 415224){};
MESSAGE(SM_K7_Req_Bump, 415225) {
    ERRCODE FIELD(nErrCode);
    Ptr<_DmgInfo> FIELD(dmgInfo);
};
MESSAGE(CM_VD_Msg_MercenaryRespawn, 415036){};
MESSAGE(SM_VD_Msg_MercenaryRespawn, 415037) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPilotIdx); // whose they are
    List<Ptr<_MercenaryItemInfo>> FIELD(mercenaryz);
};

// Skills, and their lasting effects on the unit `objKey`
MESSAGE(CM_K7_Req_SkillUse, 415201) {
    Text FIELD(_id);
    int32_t FIELD(nSkillInfoIdx);
    List<Ptr<_MissionObjKey>> FIELD(listTargetObjKey);
};
MESSAGE(SM_K7_Req_SkillUse, 415202) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Msg_SkillEffectAdd, 415203){};
MESSAGE(SM_K7_Msg_SkillEffectAdd, 415204) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionObjKey> FIELD(objKey);
    List<Ptr<_SkillEffect>> FIELD(listSkillEffect);
};
MESSAGE(CM_K7_Msg_SkillEffectDel, 415205) {
    Text FIELD(_id);
    int32_t FIELD(nSkillEffectIdx);
};
MESSAGE(SM_K7_Msg_SkillEffectDel, 415206) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionObjKey> FIELD(objKey);
    List<int32_t> FIELD(listEffInfoIdx);
};

// Told by the player's own state while the battle runs
MESSAGE(SM_VD_Msg_RecommendEquipItem, 415142) { // a new item beats the one worn there
    ERRCODE FIELD(nErrCode);
    ITEM_EQUIPPOS FIELD(nEquipPos);
    Ptr<_ItemInfo> FIELDS(recommendItem, equippedItem); // equippedItem: null if nothing is
};
MESSAGE(SM_VD_Msg_PowerUp, 415369) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELDS(nFromPower, nToPower);
};

// Drops and ends of battles, reported to the servers of the older game
MESSAGE(CM_K7_Msg_ItemDropInfo, 415130){};
MESSAGE(SM_K7_Msg_ItemDropInfo, 415131) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPilotIdx);
    Ptr<_ItemInfo> FIELD(itemInfo);
};
MESSAGE(CM_K7_Req_LocalDropItem, 415132) {
    Text FIELDS(_id, szClassifiedMissionIdx);
    int32_t FIELD(nItemInfoIdx);
};
MESSAGE(SM_K7_Req_LocalDropItem, 415133) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_DropItemCheck, 415134) { Text FIELD(szRoom_id); };
MESSAGE(CM_K7_Req_EquipDropItem, 415135) {
    int64_t FIELD(nItemDBIdx);
    ITEM_EQUIPPOS FIELD(nEquipPos);
};
MESSAGE(SM_K7_Req_EquipDropItem, 415136) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPilotIdx);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
MESSAGE(SM_K7_Msg_EquipDropItem, 415137) { // into the room
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPilotIdx);
    Ptr<_EquippedItem> FIELD(dicEquipped);
};
MESSAGE(CM_K7_Req_LocalMissionEnd, 415175) {
    Text FIELD(_id);
    Ptr<_BattleEndSync> FIELD(battleEndSync);
};
MESSAGE(SM_K7_Req_LocalMissionEnd, 415176) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_LocalQuestDoInfoUpdate, 415177) { List<Ptr<_QuestDoInfo>> FIELD(listQuestDo); };
MESSAGE(SM_K7_Req_LocalQuestDoInfoUpdate, 415178) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_QuestDoInfo>> FIELD(listQuestDoUpdate);
    List<Ptr<_QuestClearInfo>> FIELD(listQuestClearUpdate);
};

// Movement and monsters, where the players' clients share the work
MESSAGE(CM_K7_Msg_MovingInfo, 415100) {
    Text FIELD(_id);
    Dict<int64_t, Ptr<_MovingInfo>> FIELD(MovingInfo); // by pilot
};
MESSAGE(CM_K7_Msg_NpcState, 415110) {
    Text FIELD(_id);
    Dict<Text, Ptr<_NpcState>> FIELD(NpcState);
};
MESSAGE(CM_K7_Req_NpcAIRange, 415301) { List<int64_t> FIELDS(listRangeIn, listRangeOut); }; // monsters near the player
MESSAGE(CM_K7_Msg_NpcAIControl, 415303){};
MESSAGE(SM_K7_Msg_NpcAIControl, 415304) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_NpcAIMaster>> FIELD(listNpcAIMaster);
};

// Attacks as the older game reports them: damage that the attacker's client worked out
MESSAGE(CM_K7_Req_AttackUser2NPC, 415112) {
    Text FIELD(_id);
    List<Ptr<_MissionDmgInfo>> FIELD(NPCDmgInfoz);
};
MESSAGE(SM_K7_Req_AttackUser2NPC, 415113) { // answers NPC2NPC too
    int32_t FIELD(nWaveIdx);
    List<Ptr<_MissionMakeObj>> FIELD(NPCInfoz);
};
MESSAGE(CM_K7_Req_AttackNPC2User, 415114) {
    Text FIELD(_id);
    List<Ptr<_MissionUserDmgInfo>> FIELD(UserDmgInfoz);
    ALTITUDE FIELD(nAltitude);
};
MESSAGE(SM_K7_Req_AttackNPC2User, 415115) { List<Ptr<_MissionPCInfo>> FIELD(UserDmgInfoz); };
MESSAGE(CM_K7_Req_AttackNPC2NPC, 415116) {
    Text FIELDS(_id, szClassifiedObjectPerIdx);
    List<Ptr<_MissionDmgInfo>> FIELD(NPCDmgInfoz);
};
MESSAGE(SM_K7_Req_AttackNPC2NPC, 415117) {
    int32_t FIELD(nWaveIdx);
    List<Ptr<_MissionMakeObj>> FIELD(NPCInfoz);
};
MESSAGE(CM_K7_Req_AttackUser2User, 415118) {
    Text FIELD(_id);
    List<Ptr<_MissionUserDmgInfo>> FIELD(UserDmgInfoz);
};
MESSAGE(SM_K7_Req_AttackUser2User, 415119) { List<Ptr<_MissionPCInfo>> FIELD(UserDmgInfoz); };

}
