// Quests and challenges of the older game, with their messages. The hero's own quests are in hero_content.h.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Describes a quest's path from taken, through done, to rewarded, and the start and reset of
// challenges. _BaseQuestInfo holds what the quest states share; the derived types tell open quests
// from finished ones. Requests name a quest or challenge by its index, and the answers return the
// records that changed.
struct _BattleEventSync;
struct _ChallengePlay;
struct _List_ItemBase;
struct _MissionRoomInfo;

RECORD(_BaseQuestInfo) {
    int32_t FIELD(nQuestIdx, "i");
    int32_t FIELD(nDailyIdx, "d");
    QUEST_STATE FIELD(nState, "s");

    // An index of 0 or below means an ordinary quest; 1 is already a daily one.
    bool isDailyQuest() const { return nDailyIdx > 0; }
};
RECORD(_QuestDoInfo, _BaseQuestInfo) { int32_t FIELD(nDoCnt, "c"); }; // still to do
// Adds no field, but as a type of its own it keeps finished quests out of lists of open ones.
RECORD(_QuestClearInfo, _BaseQuestInfo){};                            // done

MESSAGE(CM_K7_Req_QuestRecv, 416201) {
    int32_t FIELD(nQuestIdx);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
};
MESSAGE(SM_K7_Req_QuestRecv, 416202) {
    ERRCODE FIELD(nErrCode);
    // A list, even though the request names a single quest.
    List<Ptr<_QuestDoInfo>> FIELD(listQuestDoInfo);
};
MESSAGE(CM_K7_Req_QuestMyList, 416203){};
MESSAGE(SM_K7_Req_QuestMyList, 416204) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_QuestDoInfo>> FIELD(listQuestDo);
    List<Ptr<_QuestClearInfo>> FIELDS(listQuestClear, listQuestComplete); // without and with the reward taken
};
// Has no request: it arrives by itself when a quest is done.
MESSAGE(SM_K7_Msg_QuestClear, 416206) {
    ERRCODE FIELD(nErrCode);
    Ptr<_QuestClearInfo> FIELD(questClearInfo);
};
MESSAGE(CM_K7_Req_QuestReward, 416207) { int32_t FIELD(nQuestIdx); };
MESSAGE(SM_K7_Req_QuestReward, 416208) {
    ERRCODE FIELD(nErrCode);
    // The same type as in the message above; with the reward taken, the quest belongs in
    // listQuestComplete and no longer in listQuestClear.
    Ptr<_QuestClearInfo> FIELD(questCompleteInfo);
    Ptr<_List_ItemBase> FIELD(listRewardItem);
};
MESSAGE(CM_K7_Req_QuestClose, 416209) { int32_t FIELD(nQuestIdx); };
MESSAGE(SM_K7_Req_QuestClose, 416210) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nQuestIdx);
};
MESSAGE(CM_K7_Req_QuestSlotExtend, 416211) { bool FIELD(bIsUseItem); };
MESSAGE(SM_K7_Req_QuestSlotExtend, 416212) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_K7_Req_ChallengeStart, 416101) {
    int32_t FIELDS(nChallengeIdx, nStage);
    bool FIELD(bIsSoloPlay);
};
MESSAGE(SM_K7_Req_ChallengeStart, 416102) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
    Ptr<_BattleEventSync> FIELD(eventSync);
};
MESSAGE(CM_K7_Req_ChallengeReset, 416103) { int32_t FIELD(nChallengeIdx); };
MESSAGE(SM_K7_Req_ChallengeReset, 416104) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nChallengeIdx);
    // The challenge's state after the reset, of the same type as the entries of challengePlayList.
    Ptr<_ChallengePlay> FIELD(challengePlay);
};
MESSAGE(CM_K7_Req_ChallengePlayState, 416105){};
MESSAGE(SM_K7_Req_ChallengePlayState, 416106) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_ChallengePlay>> FIELD(challengePlayList);
};
}
