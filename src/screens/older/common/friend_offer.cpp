/*
 * Shows one player and asks to follow him when the button is pressed. The button's frame starts
 * hidden, appears with a player and goes again once the answer names the same pilot.
 */
#include "friend_offer.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "records/older/friends.h"

namespace KVR7 {
WINDOW(UI_Friend_Recommand_ListItem)

void UI_Friend_Recommand_ListItem::InitSetting() {
    // The player is read at the press, so the one set last is followed.
    SetButtonEvent(btn_Friend_Recommand_Add, [this] { _MsgMgr::ReqFriendFollow(m_p_MissionPCInfo->nPilotIdx); });
    SetActive(trn_Friend_Recommand_Add_Frame, false);
}
void UI_Friend_Recommand_ListItem::SetRecommand_ListItem(const Ptr<_MissionPCInfo>& pThePlayer) {
    m_p_MissionPCInfo = pThePlayer;
    SetActive(trn_Friend_Recommand_Add_Frame, bool(pThePlayer));
    SetViewState(bool(pThePlayer));
    if (!pThePlayer) return;
    SetPlainText(lbl_Player_Name, pThePlayer->szNickName);
    SetLabelText(lbl_Player_Level, pThePlayer->nLevel);
    SetTexture(txr_Player_Airplane, K7DAziMgr::GetAirplaneIconPath(pThePlayer->nAirplaneInfoIdx));
}
void UI_Friend_Recommand_ListItem::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Req_FriendFollow>(pThePacket);
    // An answer without friendInfo, or about another pilot, changes nothing here.
    if (p && p->friendInfo && m_p_MissionPCInfo && p->friendInfo->nPilotIdx == m_p_MissionPCInfo->nPilotIdx)
        SetActive(trn_Friend_Recommand_Add_Frame, false);
}
}
