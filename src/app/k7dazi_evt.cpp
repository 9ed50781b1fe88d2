/*
 * Turns the service's callbacks into what the rest of the game can see: flags in K7DAziMgr,
 * messages, redraws, popups and files. The save goes to one path each time, and refused ones are
 * kept beside it under numbered names.
 */
#include "k7dazi_evt.h"
#include "core/files.h"
#include "core/result_codes.h"
#include "k7dazi_mgr.h"
#include "records/battle_room.h"
#include "roles.h"
#include "tables/packer_mgr.h"
#include "texts/account.h"
#include "texts/common.h"
#include "value_mgr.h"

namespace KVR7 {

void K7DAziEvt::OnRecvUnhandledMsg(const Ptr<_PacketBox>& pThePacket) { K7DAziMgr::AddBasePacket(pThePacket); }

void K7DAziEvt::OnException(const std::exception& e) { Log::Warning(Format("The service: {0}", e.what())); }

void K7DAziEvt::OnDisconn(SERVER_TYPE) {
    // The end of the line to any server counts, and the popup's callback ends the program.
    roles.ShowDisconnectPopup(Say::Lanternguard, Say::LineGoneQuiet, ENUM_VACATION_TYPE::VACATION_TYPE_DISCONNECT,
                              [] { World::Current()->quit = true; });
}
void K7DAziEvt::OnConnectDone(SERVER_TYPE nServer) {
    // Only the list server has this flag; OnConnectError takes it back.
    if (nServer == SERVER_TYPE::LIST) K7DAziMgr::Set(&K7DAziMgr::m_bIsConnect_ListSer, true);
}
void K7DAziEvt::OnConnectError(SERVER_TYPE nServer) {
    if (nServer == SERVER_TYPE::LIST) K7DAziMgr::Set(&K7DAziMgr::m_bIsConnect_ListSer, false);
}

void K7DAziEvt::OnLoginDone(ERRCODE nErrCode, const Ptr<_PCInfo>&) {
    _gValueMgr::Instance()->m_SM_VD_Req_PVPRankList = nullptr; // it knows the place of the hero before
    // Written for each outcome, so a failed login also clears an earlier success.
    K7DAziMgr::Set(&K7DAziMgr::m_bLogin, nErrCode == ERRCODE::SUCCESS);
}
void K7DAziEvt::OnPilotMakeReq() { K7DAziMgr::bMakePilot(true); }
void K7DAziEvt::OnPilotMakeDone(ERRCODE nErrCode, const Ptr<_PCInfo>&) {
    // A failure keeps the flag up, because the pilot still has to be made.
    K7DAziMgr::bMakePilot(nErrCode != ERRCODE::SUCCESS);
}
void K7DAziEvt::OnRVREnter(ERRCODE nErrCode, const Ptr<_MissionRoomInfo>& pTheRoom) {
    // A failed entry passes null, whatever room came with the answer.
    K7DAziMgr::SetMissionRoomInfo(nErrCode == ERRCODE::SUCCESS ? pTheRoom : nullptr, 1);
}

// The result isn't looked at, here and in the next five: windows redraw after a failure, too.
void K7DAziEvt::OnItemEquipDone(ERRCODE) { K7DAziMgr::AddRefreshPacket(); }
void K7DAziEvt::OnItemUpgradeDone(ERRCODE) { K7DAziMgr::AddRefreshPacket(); }
void K7DAziEvt::OnItemBuildUpDone(ERRCODE) { K7DAziMgr::AddRefreshPacket(); }
void K7DAziEvt::OnShopBuyDone(ERRCODE, const List<Ptr<_ItemInfo>>&) { K7DAziMgr::AddRefreshPacket(); }
void K7DAziEvt::OnPlaneEquipDone(ERRCODE) { K7DAziMgr::AddRefreshPacket(); }
void K7DAziEvt::OnRVRNodeList(ERRCODE, const List<Ptr<_RVRNode>>&) { K7DAziMgr::AddRefreshPacket(); }

// -- The save

static std::filesystem::path SavePath() {
    auto* pPacks = World::Current()->Service<PackerMgr>();
    if (!pPacks) throw std::runtime_error("there is no place for the save");
    return pPacks->GetSaveDataPath();
}

// A second name for the file takes no room, which a full disk would not have.
static void PutAside(const Bytes& save, const std::filesystem::path& path) {
    std::error_code error;
    // A link is tried only while the save on disk holds the same bytes. Its error is ignored
    // because the next line reads the file back and writes a full copy if the bytes aren't there.
    if (ReadFile(SavePath()) == save) std::filesystem::create_hard_link(SavePath(), path, error);
    if (ReadFile(path) != save) WriteFile(path, save);
}

void K7DAziEvt::OnLocalSave(const Text&, const Bytes& TheSave) { WriteFile(SavePath(), TheSave); }

// The notice comes back if another takes its place.
void K7DAziEvt::OnSaveFailed() {
    roles.ShowCommonPopup(Say::Lanternguard, Say::DiskTakesNothing, {}, [] {});
}

void K7DAziEvt::OnSaveRefused(const Text&, const Bytes& TheSave) {
    // If .refused1 holds other bytes and .refused2 is free, the save goes to .refused2. Finding
    // the same bytes ends the search, so a save refused twice is kept once, and an older one is
    // not overwritten.
    for (int n = 1;; ++n) { // under the next free name
        auto path = SavePath();
        path += Format(".refused{0}", n);
        auto old = ReadFile(path);
        if (!old) PutAside(TheSave, path);
        if (!old || *old == TheSave) return;
    }
}
}
