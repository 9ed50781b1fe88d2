// What the service tells the game, always on the main thread. The game overrides what it needs.
#pragma once
#include "core/bytes.h"
#include "core/enums.h"
#include "core/envelope.h"

namespace _Preset {
struct _ChallengePlay;
struct _HeadquartersReward;
struct _ItemInfo;
struct _MissionRoomInfo;
struct _PCInfo;
struct _QuestClearInfo;
struct _RVRNode;
}

namespace Link {
using namespace _Preset;

class IEventHandler {
public:
    virtual ~IEventHandler() = default;

    // What went wrong, and what is worth a line in the log. Errors are those of web calls: their status, -1 if no reply
    // came, or 0 and the reply if it can't be read.
    virtual void OnError(int32_t /*nCode*/, const std::string& /*szMsg*/) {}
    virtual void PacketLog(bool /*bIsSend*/, const Ptr<_PacketBox>&) {}
    virtual void OnLog(std::string_view) {}
    virtual void OnException(const std::exception&) {}

    // Every answer and every push. The game lives by them.
    virtual void OnRecvUnhandledMsg(const Ptr<_PacketBox>&) {}

    // Connections to servers; this service has none.
    virtual void OnDisconn(SERVER_TYPE) {}
    virtual void OnConnectDone(SERVER_TYPE) {}
    virtual void OnConnectError(SERVER_TYPE) {}
    virtual void OnMaintenance() {}

    // The player
    virtual void OnLoginDone(ERRCODE, const Ptr<_PCInfo>&) {}
    virtual void OnPilotMakeReq() {} // there is no hero yet
    virtual void OnPilotMakeDone(ERRCODE, const Ptr<_PCInfo>&) {}
    virtual void OnPilotRefresh(const Ptr<_PCInfo>&) {}

    // How single requests of the older game ended
    virtual void OnInventoryList() {}
    virtual void OnItemEquipDone(ERRCODE) {}
    virtual void OnItemUpgradeDone(ERRCODE) {}
    virtual void OnItemBuildUpDone(ERRCODE) {}
    virtual void OnPlaneRemodelDone(ERRCODE) {}
    virtual void OnPlaneRemodelResetDone(ERRCODE) {}
    virtual void OnShopBuyDone(ERRCODE, const List<Ptr<_ItemInfo>>&) {}
    virtual void OnPlaneEquipDone(ERRCODE) {}
    virtual void OnPlaneTreeMakeDone(ERRCODE) {}
    virtual void OnSkillUpgradeDone(ERRCODE) {}
    virtual void OnSkillEquipDone(ERRCODE) {}
    virtual void OnRVRNodeList(ERRCODE, const List<Ptr<_RVRNode>>&) {}
    virtual void OnRVRMovePathCheckDone(ERRCODE, const List<int32_t>&) {}
    virtual void OnRVRMoveArrivalDone(ERRCODE) {}
    virtual void OnRVREnter(ERRCODE, const Ptr<_MissionRoomInfo>&) {}
    virtual void OnChallengeStart(ERRCODE, const Ptr<_MissionRoomInfo>&) {}
    virtual void OnChallengeReset(ERRCODE, const Ptr<_ChallengePlay>&) {}
    virtual void OnChallengePlayState(ERRCODE, const Dict<int32_t, Ptr<_ChallengePlay>>&) {}
    virtual void OnQuestRecvDone(ERRCODE) {}
    virtual void OnQuestMyListDone(ERRCODE) {}
    virtual void OnQuestClear(const Ptr<_QuestClearInfo>&) {}
    virtual void OnQuestRewardDone(ERRCODE) {}
    virtual void OnHeadQuartersRewardListDone(ERRCODE, const List<Ptr<_HeadquartersReward>>&) {}
    virtual void OnHeadQuartersUpgradeDone(ERRCODE) {}
    virtual void OnTacticianUpgradeDone(ERRCODE) {}
    virtual void OnTacticianEquipDone(ERRCODE) {}
    virtual void OnChatRecv(int64_t /*nPilotIdx*/, const Text& /*szNickName*/, const Text& /*szChat*/) {}

    // The save, enciphered. What this throws counts as not saved. The game writes it beside the old one (WriteFile).
    virtual void OnLocalSave(const Text& /*szLoginKey*/, const Bytes&) {}
    // The player has to know: what he does from now on is lost unless a later save succeeds. Told once until one does.
    virtual void OnSaveFailed() {}
    // The save that the game has can't be read with this login, and the next one will take its place. It may be
    // somebody else's: the game keeps it under another name.
    virtual void OnSaveRefused(const Text& /*szLoginKey*/, const Bytes&) {}
};
}
