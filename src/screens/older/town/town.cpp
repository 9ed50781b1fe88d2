#include "town.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/town.h"
#include "ui/popup.h"
#include "ui/ui_mgr.h"

namespace KVR7::Town {

int64_t PilotOf(const Ptr<_TownPCInfo>& p) { return p && p->pcinfo ? p->pcinfo->nPilotIdx : -1; }
Ptr<_TownPCInfo> Find(const List<Ptr<_TownPCInfo>>& playerz, int64_t nThePilotIdx) {
    for (auto& p : playerz)
        if (p && p->pcinfo && p->pcinfo->nPilotIdx == nThePilotIdx) return p;
    return nullptr;
}
bool IsMine(int64_t nThePilotIdx) { return nThePilotIdx == K7DAziMgr::GetMyPilotIdx(); }
std::string ChannelName(int32_t nTheTownNum) { return Format("{0} {1}", Lang(1000049), nTheTownNum); }

void Open(const std::string& szPopupName) {
    _UIMgr::LoadLobbyPopup(szPopupName, [szPopupName] { OpenPopup(szPopupName); });
}
void OpenProfile(const Ptr<_PCSimpleInfo>& pThePilot) {
    if (!pThePilot) return;
    _UIMgr::LoadLobbyPopup("UI_AirField_UserInfo_Popup", [pThePilot] {
        Post<_Msg4Client_UI_AirField_OpenUserInfoPopup>(
            [&](auto& msg) { msg.pPCSimpleInfo = pThePilot, msg.nPilotIdx = pThePilot->nPilotIdx; });
    });
}
}
