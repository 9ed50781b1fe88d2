/*
 * Gives the members of a message their starting values from a table of text. Init finds the rows
 * with the message's name, splits them into members and values, and writes each one through the
 * record's own description, so no message needs code of its own here. A message without a row is
 * left as it is. Because names are plain text, a wrong member name shows up only when that message
 * is initialised.
 */
#include "message_init.h"
#include "core/record_forms.h"
#include "core/text.h"

namespace _Preset {

// A member by itself becomes zero or null; after "=" stands its value, as JSON. 1000 is FAIL.
static constexpr struct {
    // Spaces part the members and "=" parts a name from its value, so a value can contain neither.
    // Both names must match the declarations letter for letter.
    std::string_view message, members;
} kStarts[] = {
    {"Test_Msg_Packet", R"(szCmd1="" szCmd2="" szCmd3="")"},

    // The account
    {"CM_K7_PING_PONG", "nSendTime nPopQCnt nPushQCnt buffer"},
    {"CM_K7_Req_LogSave", "szLog"},
    {"SM_K7_Req_DevPacket", "strJsonData"},
    {"SM_K7_Req_ServerList", "serverListInfoz"},
    {"CM_K7_Login", "szChannelName szAppName szLoginKey szOSInfo szDeviceModel szProcessorType szAPPID szUDID"},
    {"SM_K7_Login", "PCInfo"},
    {"CM_K7_Req_AccountLink", R"(szChannelName="" szAppName="" szLoginKey="")"},
    {"CM_K7_CreateUserInfo", "szNickName nNationCode"},
    {"SM_K7_CreateUserInfo", "nErrCode=1000 PCInfo"},
    {"SM_K7_Msg_PilotRefresh", "PCInfo"},
    {"CM_K7_Req_NickNameCheck", "szNickName"},
    {"SM_K7_Req_NickNameCheck", "nErrCode=1000"},
    {"SM_K7_Msg_StoreAchievementCheck", "nStoreAchievementInfoIdxz"},
    {"CM_K7_Req_MedalRecv", "newMedalIdxz"},
    {"SM_K7_Req_MedalRecv", "medalItemInfoz"},
    {"SM_K7_Local_LoadList", "listData"},

    // Battle rooms
    {"CM_K7_Req_MissionStart", "szClassifiedMissionIdx bIsSoloPlay=true"},
    {"SM_K7_Req_MissionStart", "MissionRoomInfo bIsSoloPlay=true listQuestDo eventSync"},
    {"CM_K7_Req_MissionJoin", "_id"},
    {"SM_K7_Req_MissionJoin", "PCInfo_MissionRoomInfo MissionRoomInfo"},
    {"CM_K7_Req_MissionReady", "_id"},
    {"SM_K7_Req_MissionReady", "MissionRoomInfo"},
    {"CM_K7_Req_SelectMissionBranch", "_id nSelectBranch"},
    {"SM_K7_Req_SelectMissionBranch", "MissionRoomInfo"},
    {"SM_K7_Req_MissionClose", "missionPCInfo"},
    {"CM_K7_Req_Cheat_MissionEnd", "_id"},
    {"SM_K7_Msg_BattleServerInfo", "battleServerConnInfo"},
    {"SM_K7_Msg_MissionRespawn", "nWaveIdx NPCInfoz"},
    {"SM_K7_Msg_MissionUserRefresh", "missionPCInfo"},
    {"SM_K7_Msg_MissionMessage", "nMissionMsgInfoIdx"},
    {"SM_K7_Msg_MissionBoard", "MissionBoardInfoz"},
    {"SM_K7_Msg_MissionTimer", "nTimerSec"},
    {"SM_K7_Msg_MissionUserRespawn", "missionPCInfoz"},
    {"SM_K7_Req_MissionClearInfo", "listMissionClear"},
    {"SM_K7_Msg_MissionEnd", "nWaveIdx nRewardGhem nRewardExp nRewardItemInfoIdx=-1 missionClearRankInfo"},
    {"CM_K7_Msg_Relay", "packetBuffer"},
    {"CM_K7_Req_PVPEnter", "nRoomIdx"},
    {"SM_K7_Req_PVPEnter", "nErrCode=1000 MissionRoomInfo"},
    {"CM_K7_Req_PVPRoomList", "nBaseUpdateTime"},
    {"SM_K7_Req_PVPRoomList", "nErrCode=1000 nBaseUpdateTime roomList"},
    {"SM_K7_Msg_PVPRoomRefresh", "listPVPRoom"},
    {"CM_K7_Req_RaidStart", "szClassifiedMissionIdx bIsSoloPlay"},
    {"SM_K7_Req_RaidStart", "nErrCode=1000 MissionRoomInfo bIsSoloPlay"},

    // Combat
    {"CM_K7_Msg_MovingInfo", "_id MovingInfo"},
    {"CM_K7_Msg_NpcState", "_id NpcState"},
    {"CM_K7_Req_AttackUser2NPC", "_id NPCDmgInfoz"},
    {"SM_K7_Req_AttackUser2NPC", "nWaveIdx NPCInfoz"},
    {"CM_K7_Req_AttackNPC2User", "_id UserDmgInfoz nAltitude=1"},
    {"SM_K7_Req_AttackNPC2User", "UserDmgInfoz"},
    {"CM_K7_Req_AttackNPC2NPC", "_id szClassifiedObjectPerIdx NPCDmgInfoz"},
    {"SM_K7_Req_AttackNPC2NPC", "nWaveIdx NPCInfoz"},
    {"CM_K7_Req_AttackUser2User", "_id UserDmgInfoz"},
    {"SM_K7_Req_AttackUser2User", "UserDmgInfoz"},
    {"CM_K7_Req_Hit", "listHitInfo"},
    {"SM_K7_Req_Hit", "listDmgInfo"},
    {"SM_VD_Msg_NpcDie", "dieNpcz"},
    {"CM_K7_Req_LocalQuestDoInfoUpdate", "listQuestDo"},
    {"SM_K7_Req_LocalQuestDoInfoUpdate", "listQuestDoUpdate listQuestClearUpdate"},
    {"CM_K7_Req_SkillUse", "nSkillInfoIdx listTargetObjKey"},
    {"SM_K7_Req_SkillUse", "nErrCode=1000"},
    {"SM_K7_Msg_SkillEffectAdd", "nErrCode=1000 objKey listSkillEffect"},
    {"SM_K7_Msg_SkillEffectDel", "nErrCode=1000 objKey listEffInfoIdx"},
    {"SM_K7_Msg_Heal", "listHealInfo"},
    {"CM_K7_Req_NpcAIRange", "listRangeIn"},
    {"SM_K7_Msg_NpcAIControl", "listNpcAIMaster"},
};

// info must describe the class of msg, since it both selects the row and tells how the members are
// written.
void Init(const record::Info& info, BasePacket& msg) {
    for (auto& start : kStarts) {
        // The search does not stop at a match: a second row for the same message would be applied
        // after the first and win where both name a member.
        if (start.message != info.name) continue;
        for (auto& word : Split(start.members, ' ')) {
            // For SM_K7_Msg_MissionEnd, "nWaveIdx" gives one piece and "nRewardItemInfoIdx=-1"
            // gives two, the name and "-1".
            auto pieces = Split(word, '=');
            auto* member = info.Find(pieces[0]);
            // An unknown name is a mistake in the table, not in the data received, hence a
            // logic_error. Members earlier in the row have been written by then.
            if (!member) throw std::logic_error(Format("{0} has no member {1}", info.name, pieces[0]));
            // Parsed as JSON, so 1000 arrives as a number and true as a boolean. Without a value
            // an empty node is passed, which resets the member.
            auto value = pieces.size() > 1 ? record::ParseJson(pieces[1]) : record::Node();
            // Written under member->key, not under the name in the table, because a field can have
            // a shorter key, as nDBIdx has "di". Each call passes one field and relies on FromNode
            // to leave the others alone; otherwise a later member would undo an earlier one.
            record::FromNode(info, msg, record::Fields{{member->key, value}});
        }
    }
}

}
