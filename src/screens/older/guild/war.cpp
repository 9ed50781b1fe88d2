// Guilds fight for the places of a small map. Each has an owner, and may have a challenger.
#include "war.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/older/guild_messages.h"
#include "screens/older/common/chat.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/recycled_list.h"
#include "screens/older/common/verbatim.h"
#include "screens/older/common/wing_header.h"
#include "screens/older/realm/fighters.h"
#include "social.h"
#include "state/data.h"
#include "tables/guild.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/realm.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// A place as the windows of the war read it. Anything of it may be unknown.
struct WingWarNode : FleetWarNodeData {
    static constexpr int32_t kTitle = Say::GuildWar;
    enum Side { OWNER, CHALLENGER };

    // Null if nothing is known of the place or if that side is empty; callers have to test it
    // before they read a name or a mark. The pointer belongs to the node's record and must not
    // outlive it.
    const _FleetBaseInfo* Wing(Side nSide) const {
        if (!fleetWarNodeInfo) return nullptr;
        return (nSide == OWNER ? fleetWarNodeInfo->ownerFleetInfo : fleetWarNodeInfo->challengerFleetInfo).get();
    }
    // The owner is tested first, so an unclaimed place is never ours, not even for a player whose
    // own index is -1.
    bool IsOurs() const { return Wing(OWNER) && Wing(OWNER)->nFleetIdx == OwnFleetIdx(); }
    // A challenger is enough, even if the state does not say war yet.
    bool IsFoughtOver() const { return nNodeState() == RVR_STATE::WAR || Wing(CHALLENGER); }

    // szNobody stands in for the name of an empty side. If Present returns three members the count
    // reads 3/6; with no record of the place the list is empty and it reads 0/6.
    void ShowSide(UI_BattleSide& side, Side nSide, const std::string& szNobody = {}) const {
        UI_PVP_ListItem_PlayerInfo::Players members;
        if (auto& p = fleetWarNodeInfo)
            members =
                UI_PVP_ListItem_PlayerInfo::Present(nSide == OWNER ? p->ownerFleetMemberz : p->challengerFleetMemberz);
        auto* pWing = Wing(nSide);
        side.SetSide(pWing ? std::string(pWing->szName) : szNobody, pWing ? WingMarkIcon(pWing->nMarkIdx) : "",
                     Format("{0}/6", members.size()), members);
    }

    // Entering takes two steps. This notes the place, resets the room and sends the request; the
    // mission is joined only when JoinIfLetIn sees a successful answer. The local state is set
    // before the request so that it is in place when the answer comes.
    static void Enter(int32_t nNodeIdx) {
        K7DAziMgr::nGuildWarIdx(nNodeIdx);
        K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
        _MsgMgr::ReqFleetWarEnter(nNodeIdx);
    }
    // To be called from DoMsg with every packet; other types and refusals pass without effect.
    static void JoinIfLetIn(const BasePacket* pThePacket) {
        if (auto* p = As<SM_K7_Req_FleetWarEnter>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
            _MsgMgr::Send_CM_K7_Req_MissionJoin(p->_id);
    }
};

// -- The map

class UI_Wing_War_NodeItem : public UI_Base {
    BOUND(UILabel, lbl_Wing_War_Level, lbl_Wing_War_Location, lbl_Wing_War_WingName);
    BOUND(UIButton, btn_Wing_War_NodeFrame);
    BOUND(UITexture, txr_Wing_War_Flag);

public:
    void SetFleetWarNodeData(const FleetWarNodeData* p) {
        // Not owned: it points into the shared list, and the map sets it again at each of its
        // refreshes.
        m_pFleetWarNodeData = p;
        RefreshUI(true);
    }

private:
    // Returns a copy, empty if the place is unknown, so callers test single fields and not the
    // pointer.
    WingWarNode Node() const { return {m_pFleetWarNodeData ? *m_pFleetWarNodeData : FleetWarNodeData{}}; }
    static bool IsMaster() { return OwnMemberType() == FLEET_MEMBERTYPE::MASTER; }

    void InitSetting() override {
        SetButtonEvent(btn_Wing_War_NodeFrame, [this] { OnClick_Btn_Wing_War_NodeFrame(); });
    }

    void OnClick_Btn_Wing_War_NodeFrame() {
        if (!m_pFleetWarNodeData) return;
        // The lambdas below capture this copy. The popup or the confirmation may come later, when
        // the shared list has already changed.
        const WingWarNode node = Node();
        // The order of the tests matters. A place with a challenger opens for every member,
        // whatever his rank; only without one do rank and ownership count, because then the tap
        // would declare war.
        if (node.Wing(node.CHALLENGER))
            return _UIMgr::LoadLobbyPopup("UI_Wing_Base_War_Popup", [node] {
                // The popup gets its place by message and not by argument; its DoMsg stores a
                // copy.
                Post<_Msg4Client_Wing_War_Popup>([&](auto& msg) { msg.m_pFleetWarNodeData = node; });
            });
        if (!IsMaster()) return UI_Common_Popup::SetPopup(node.kTitle, Say::OnlyHeadDeclaresWar);
        if (node.IsOurs()) return UI_Common_Popup::SetPopup(node.kTitle, Say::PlaceIsYoursAlready);
        if (auto* pOwner = node.Wing(node.OWNER))
            UI_Common_Popup::SetPopup(node.kTitle, Lang(Say::ChallengeForThisPlace, Verbatim(pOwner->szName)),
                                      WhileAlive([this, node] {
                                          // All items on the map hear the same answer. The flag
                                          // marks the one that asked, so the others do not enter
                                          // as well.
                                          bIsFleetWar = true;
                                          _MsgMgr::ReqFleetWarRequest(node.fleetWarNodeInfo->nNodeIdx);
                                      }));
    }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_FleetWarRequest>(pThePacket);
        // The packet type is tested before the exchange, so unrelated messages leave the flag
        // alone. Any answer to the request clears it, a refusal too, and a later answer to someone
        // else's request is then ignored.
        if (!p || !std::exchange(bIsFleetWar, false) || p->nErrCode != ERRCODE::SUCCESS) return;
        // Rank and owner are checked again, since either may have changed between the request and
        // its answer.
        if (IsMaster() && !Node().IsOurs()) WingWarNode::Enter(Node().infoFleetWarNode->nIdx);
    }

    void UpdateView_Main() override {
        const WingWarNode node = Node();
        // The table row and the owner can be missing independently, so level and location are
        // shown for an unclaimed place too.
        auto* pRow = node.infoFleetWarNode;
        auto* pOwner = node.Wing(node.OWNER);
        SetLabelText(lbl_Wing_War_Level, pRow ? Lang(Say::UpToLevel, pRow->nMaxLevel) : "");
        SetLabelText(lbl_Wing_War_Location, pRow ? Lang(pRow->nRoomNameIdx) : "");
        SetPlainText(lbl_Wing_War_WingName, pOwner ? std::string(pOwner->szName) : Lang(Say::Unclaimed));
        SetTexture(txr_Wing_War_Flag, pOwner ? WingMarkIcon(pOwner->nMarkIdx) : "");
    }

    const FleetWarNodeData* m_pFleetWarNodeData = nullptr; // in the shared list
    bool bIsFleetWar = false;                              // it has declared war, and waits for the answer
};
WINDOW(UI_Wing_War_NodeItem)

class UI_Wing_War_Map : public UI_Base {
    SUB_LIST(UI_Wing_War_NodeItem, m_lstNodeItemz, "pref_Node00..02");

    // The counterpart with false is sent by UI_Wing_Base_War_M when it is destroyed.
    void InitSetting() override { _MsgMgr::ReqFleetWarNodeOwner(true); }

    void DoMsg(const BasePacket* pThePacket) override {
        // The map is shown once the owners are known; later refresh messages only redraw it.
        if (auto* p = As<SM_K7_Req_FleetWarNodeOwner>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) Show();
        if (auto* p = As<SM_K7_Msg_FleetWarNodeRefresh>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
            m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        auto& nodes = K7DAziMgr::pData()->fleetwarlistdata.dicFleetWarNodeData;
        // The position of an item is the key of its place: pref_Node00 shows key 0, pref_Node02
        // key 2. A missing key gives null, and the item draws itself as unclaimed.
        for (int32_t i = 0; i < std::ssize(m_lstNodeItemz); ++i)
            m_lstNodeItemz[i]->SetFleetWarNodeData(nodes.contains(i) ? &nodes.at(i) : nullptr);
    }
};
WINDOW(UI_Wing_War_Map)

// -- The screen around it

class UI_Wing_War_Member_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Wing_Member_MemberType, lbl_Wing_Member_Level, lbl_Wing_Member_Name);
    BOUND(UITexture, txr_Wing_Member_Level_Icon, txr_Wing_War_Member_ListItem_VIP);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

public:
    void FleetMemberInfo(const Ptr<_FleetMemberInfo>& pSetupInfo) {
        m_pFleetMemberInfo = pSetupInfo;
        RefreshUI(true);
    }

private:
    void UpdateView_Main() override {
        // A row gets null when its index lies past the end of the list, and then hides instead of
        // showing its former member.
        if (!m_pFleetMemberInfo || !m_pFleetMemberInfo->simplePCInfo) return Hide();
        auto& pilot = *m_pFleetMemberInfo->simplePCInfo;
        // RankTag puts the rank in square brackets, which must be shown as they are, so the label
        // is set as plain text.
        SetPlainText(lbl_Wing_Member_MemberType, RankTag(m_pFleetMemberInfo->nMemberType));
        SetLabelText(lbl_Wing_Member_Level, Format("Lv{0}", pilot.nLevel));
        SetPlainText(lbl_Wing_Member_Name, pilot.szNickName);
        SetTexture(txr_Wing_Member_Level_Icon, ClassIconOf(pilot.nLevel));
        SetTexture(txr_Wing_War_Member_ListItem_VIP, VipBadge(m_pFleetMemberInfo->isFleetVIP));
        // The flag is given a pointer into the member's record, which m_pFleetMemberInfo keeps
        // alive.
        m_pFrameWork_FlagIcon->SetFlagInfo(&pilot);
    }

    Ptr<_FleetMemberInfo> m_pFleetMemberInfo;
};
WINDOW(UI_Wing_War_Member_ListItem)

class UI_Wing_Base_War_M : public UI_Base {
    BOUND(UILabel, lbl_Wing_War_Member_Title);
    // These rows are reused while scrolling; the list of members may be longer than they are.
    SUB_LIST(UI_Wing_War_Member_ListItem, m_lstWing_War_Member_ListItem, "pref_Wing_War_Member_ListItem0..20");
    SUB(UI_AirField_Chatting, m_pAirField_Chatting);
    SUB(UI_Wing_War_Map, m_pWing_War_Map);
    SUB(UI_AirField_ChattingList, m_pAirField_ChattingList);

public:
    void OnDestroy() override {
        // Sent before the base tears the window down, to end what the map asked for with true.
        _MsgMgr::ReqFleetWarNodeOwner(false);
        UI_Base::OnDestroy();
    }

private:
    void InitSetting() override { _MsgMgr::ReqFleetMemberList(OwnFleetIdx()); }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_FleetMemberList>(pThePacket);
        // A null list brings no members, so the rows that are shown stay as they are.
        if (!p || p->listFleetMember.isNull()) return;
        lstFleetMemberInfoz = p->listFleetMember;
        m_bNeedRefresh = true;
        Post<_Msg4Client_Make_ScrollView>();
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Wing_War_Member_Title, Say::MembersAtWar}});
        auto& rows = m_lstWing_War_Member_ListItem;
        const UI_ScrollViewSetupInfo setup{{rows.begin(), rows.end()}, int32_t(lstFleetMemberInfoz.size())};
        // The scroll view is made once, at the first refresh, and only built again after that with
        // the new number of entries.
        if (!m_pScrollView) m_pScrollView = UI_ScrollViewInfo::Make(setup);
        m_pScrollView->Build(setup, [this](UI_BaseItem& row, int32_t i) {
            // The cast holds because setup is given rows of this one class.
            static_cast<UI_Wing_War_Member_ListItem&>(row).FleetMemberInfo(
                i < std::ssize(lstFleetMemberInfoz) ? lstFleetMemberInfoz[i] : nullptr); // it may have shrunk meanwhile
        });
    }

    List<Ptr<_FleetMemberInfo>> lstFleetMemberInfoz;
    Ref<UI_ScrollViewInfo> m_pScrollView;
};
WINDOW(UI_Wing_Base_War_M)

// -- One place with both its sides: as a popup, and as a row

class UI_Wing_Base_War_Popup : public UI_BasePopup<UI_Wing_Base_War_Popup> {
    SUB(UI_BattleSide, m_pBlueTeam);
    SUB(UI_BattleSide, m_pRedTeam);
    SUB(UI_FrameWork_Item_AutoEquip, m_pFrameWork_Item_AutoEquip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

    void FrameWorkInit() override {
        SetTitle(WingWarNode::kTitle);
        m_pFrameWork_Button_TypeD_Apply->Set(Say::EnterGuildWar, [this] {
            // The button can be pressed at any time, but it enters only a known place that is
            // fought over. Declaring war is left to the map and to the rows.
            if (m_node.infoFleetWarNode && m_node.IsFoughtOver()) WingWarNode::Enter(m_node.fleetWarNodeInfo->nNodeIdx);
        });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::AllRight, [this] { Hide(); });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Wing_War_Popup>(pThePacket)) {
            // A copy, so the popup keeps showing the place as it was when this message was sent;
            // refreshes of the shared list do not reach it.
            m_node = {p->m_pFleetWarNodeData};
            m_bNeedRefresh = true;
        }
        WingWarNode::JoinIfLetIn(pThePacket);
    }

    void UpdateView_Main() override {
        // Blue is the owner and red the challenger. No name is given for an empty side, so it
        // stays blank.
        m_node.ShowSide(*m_pBlueTeam, WingWarNode::OWNER);
        m_node.ShowSide(*m_pRedTeam, WingWarNode::CHALLENGER);
    }

    WingWarNode m_node{};
};
WINDOW(UI_Wing_Base_War_Popup)

WINDOW(UI_Wing_Base_War_ListItem_M)

void UI_Wing_Base_War_ListItem_M::InitSetting() {
    SetButtonEvent(btn_EnterWar, [this] {
        if (!m_WarNodeInfo) return;
        // One button does both: it enters a war that is on, and otherwise declares one. A place
        // without server data counts as quiet, and the index is then taken from the table row,
        // which does not need that data.
        const bool bIsOn = m_pFleetWarNodeData && WingWarNode{*m_pFleetWarNodeData}.IsFoughtOver();
        if (bIsOn)
            WingWarNode::Enter(m_WarNodeInfo->nIdx);
        else
            _MsgMgr::ReqFleetWarRequest(m_WarNodeInfo->nIdx);
    });
}

void UI_Wing_Base_War_ListItem_M::DoMsg(const BasePacket* pThePacket) {
    // This handles the answer to Enter; the messages below only cause a redraw, whatever their
    // code, as the view reads the shared data again.
    WingWarNode::JoinIfLetIn(pThePacket);
    if (As<SM_K7_Req_FleetWarNodeOwner>(pThePacket) || As<SM_K7_Req_FleetWarRequest>(pThePacket)
        || As<SM_K7_Msg_FleetWarNodeRefresh>(pThePacket))
        m_bNeedRefresh = true;
}

void UI_Wing_Base_War_ListItem_M::UpdateView_Main() {
    const WingWarNode node{m_pFleetWarNodeData ? *m_pFleetWarNodeData : FleetWarNodeData{}};
    const std::string szName = m_WarNodeInfo ? Lang(m_WarNodeInfo->nRoomNameIdx) : "";
    auto* pOwner = node.Wing(node.OWNER);
    // The header names the owner and falls back to the place's name when there is none.
    SetPlainText(lbl_Wing_Base_War_Header_Title, pOwner ? std::string(pOwner->szName) : szName);
    SetLabelText(lbl_Wing_Base_War_Map_Name, szName);
    SetLabelText(lbl_Wing_Base_War_Map_LV, m_WarNodeInfo ? Lang(Say::UpToLevel, m_WarNodeInfo->nMaxLevel) : "");
    SetTexture(txr_Wing_Base_War_Map_Texture, m_WarNodeInfo ? m_WarNodeInfo->szWarThumbImg : Text());
    SetTexts({{lbl_EnterWar_Text, Say::EnterGuildWar}});
    node.ShowSide(*m_pAllyTeam, node.OWNER, Lang(Say::OurGuild));
    node.ShowSide(*m_pEnemyTeam, node.CHALLENGER, Lang(Say::TheirGuild));
}

// -- The older tab

WINDOW(UI_Wing_Base_War_ListItem)
WINDOW(UI_Wing_Base_War)

void UI_Wing_Base_War_ListItem::UpdateView_Main() {
    auto* pRow = m_WarNodeInfo;
    SetTexts({{lbl_EnterWar_Text, WingWarNode::kTitle}});
    SetLabelText(lbl_Wing_Title_Text, pRow ? Format("{0}", pRow->nRoomNameIdx) : Lang(Say::Unclaimed));
    // Levels 10 and 20 read "LV 10~20"; without a row the label is emptied.
    SetLabelText(lbl_Wing_WarLimit_Text, pRow ? Format("LV {0}~{1}", pRow->nMinLevel, pRow->nMaxLevel) : "");
    SetLabelText(lbl_Wing_WarType, pRow ? pRow->szMapObjName : Text());
    SetLabelText(lbl_Wing_Middle_Date, pRow ? pRow->szPathName : Text());
}

void UI_Wing_Base_War::FrameWorkInit() {
    // The counter lives across the loop and numbers the rows from 0, so m_nSelectedListItemIdx is
    // a position in m_pListItemz and not the index of a place.
    for (int32_t i = 0; auto& pRow : m_pListItemz)
        pRow->SetListItemIdx(i++, [this](int32_t nIdx) { m_nSelectedListItemIdx = nIdx; });
}
}
