// What the service tells the game.
#pragma once
#include "client.h"
#include "service/event_handler.h"

namespace KVR7 {

// Implements the service's callbacks without fields of its own, so what an outcome changes is
// stored in K7DAziMgr, in _gValueMgr or on disk.
class K7DAziEvt final : public IEventHandler {
public:
    // Answers and pushes become messages of the game.
    void OnRecvUnhandledMsg(const Ptr<_PacketBox>&) override;

    void OnException(const std::exception&) override;
    void OnDisconn(SERVER_TYPE) override;
    void OnConnectDone(SERVER_TYPE) override;
    void OnConnectError(SERVER_TYPE) override;
    void OnLoginDone(ERRCODE, const Ptr<_PCInfo>&) override;
    // Raises the flag that a successful OnPilotMakeDone lowers.
    void OnPilotMakeReq() override;
    void OnPilotMakeDone(ERRCODE, const Ptr<_PCInfo>&) override;
    void OnRVREnter(ERRCODE, const Ptr<_MissionRoomInfo>&) override;

    // Windows redraw.
    void OnItemEquipDone(ERRCODE) override;
    void OnItemUpgradeDone(ERRCODE) override;
    void OnItemBuildUpDone(ERRCODE) override;
    void OnShopBuyDone(ERRCODE, const List<Ptr<_ItemInfo>>&) override;
    void OnPlaneEquipDone(ERRCODE) override;
    void OnRVRNodeList(ERRCODE, const List<Ptr<_RVRNode>>&) override;

    // Writes to the one save path, whatever the login key.
    void OnLocalSave(const Text& szLoginKey, const Bytes&) override;
    void OnSaveFailed() override;
    // Keeps the bytes in a file of their own and leaves the save as it is.
    void OnSaveRefused(const Text& szLoginKey, const Bytes&) override;
};
}
