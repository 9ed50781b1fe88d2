/*
 * Shared parts for the screens of guild and friends: who the player is in his guild, the guild
 * record from server answers, texts for ranks and result codes, and the pages behind a bar of
 * tabs. Windows pass packets to TakeWing, which replaces their kept record only on success, and
 * then draw from that record. TabPages owns its loaded pages; Load has to create a page before
 * ShowOnly can bring it up.
 */
#include "social.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "records/older/guild_messages.h"
#include "records/pilot.h"
#include "tables/guild.h"
#include "texts/guild.h"
#include "ui/common_popup.h"
#include "ui/resource_mgr.h"

namespace KVR7 {
WINDOW(UI_WingScores)
WINDOW(UI_WingJoinType)

// -- The player's own guild

int64_t OwnFleetIdx() { return K7DAziMgr::pPCInfo() ? K7DAziMgr::pPCInfo()->nFleetIdx : -1; }
FLEET_MEMBERTYPE OwnMemberType() {
    return K7DAziMgr::pPCInfo() ? K7DAziMgr::pPCInfo()->nFleetMemberType : FLEET_MEMBERTYPE::NONE;
}
void AskForOwnWing() {
    if (IsRegistered()) _MsgMgr::ReqFleetInfo(OwnFleetIdx());
}

bool TakeWing(const BasePacket* pThePacket, Ptr<_FleetInfo>& pKept) {
    auto take = [&](auto* p, const char* szName) {
        if (!p) return false;
        // Success without a record is logged like a refusal, and pKept keeps its earlier value. A
        // packet of another type returns above without a log entry.
        if (p->nErrCode == ERRCODE::SUCCESS && p->fleetInfo) {
            pKept = p->fleetInfo;
            return true;
        }
        DebugEx::LogError("Err - {0} : {1}", szName, EnumName(p->nErrCode));
        return false;
    };
    return take(As<SM_K7_Req_FleetInfo>(pThePacket), "SM_K7_Req_FleetInfo")
           || take(As<SM_K7_Req_FleetLevelUp>(pThePacket), "SM_K7_Req_FleetLevelUp");
}
const GuildUpgrade* WingLevelRow(const Ptr<_FleetInfo>& pWing, int32_t nLevelsAhead) {
    // For a wing of level 4, nLevelsAhead 1 finds the row of level 5. The result is null without a
    // wing as well as when the table has no such row, for instance past the last level.
    return pWing ? Sheet<GuildUpgrade>().Find(pWing->fleetInfo().nLevel + nLevelsAhead) : nullptr;
}

std::string RankTag(FLEET_MEMBERTYPE nRank) {
    using enum FLEET_MEMBERTYPE;
    for (auto [nNamed, nTextIdx] : {std::pair{MASTER, Say::GuildHead},
                                    {SUBMASTER, Say::GuildDeputy},
                                    {MEMBER, Say::GuildMember},
                                    {WAIT_GRANT, Say::AskingToBeMember}})
        if (nNamed == nRank) return Format("[{0}]", Lang(nTextIdx));
    // A rank that the list above does not name gets empty brackets.
    return "[]";
}

void TellByCode(ERRCODE nCode, std::initializer_list<std::pair<ERRCODE, int32_t>> texts, int32_t nOtherwiseIdx) {
    // The first matching pair wins if a code is listed twice.
    auto* pText = std::ranges::find(texts, nCode, &std::pair<ERRCODE, int32_t>::first);
    UI_Common_Popup::Tell(pText == texts.end() ? nOtherwiseIdx : pText->second);
}

// -- Screens and their pages

std::vector<Wording> TabPages::Labels(Tabs tabs) {
    std::vector<Wording> labels;
    for (auto& tab : tabs) labels.emplace_back(tab.nLabelIdx);
    return labels;
}
// Tabs is only a view of the caller's array. It is read again after each co_await, so the array
// must outlive the whole routine.
Routine TabPages::Load(Ref<Transform> pPlace, Tabs tabs) {
    for (auto& tab : tabs) {
        if (Find(tab.szPage)) continue;
        if (WindowTable::Find(tab.szPage))
            m_pages[tab.szPage] = ResourceMgr::LoadWindow(pPlace, tab.szPage);
        else
            DebugEx::LogError("Load SubUI Failed : {0}", tab.szPage);
    }
    // Waiting is a second loop so that all loads are started before the first wait; one slow page
    // does not hold back the start of the others.
    for (auto& tab : tabs)
        if (auto* pPage = Find(tab.szPage)) co_await pPage->WaitForReady();
}
UI_Base* TabPages::Find(std::string_view szPage) const {
    auto found = m_pages.find(szPage);
    return found == m_pages.end() ? nullptr : found->second.get();
}
void TabPages::ShowOnly(std::string_view szPage) {
    // The old page goes before the new one comes. Only pages whose state differs are switched, so
    // choosing the open tab again does not make its page appear anew.
    for (auto& [szName, pPage] : m_pages)
        if (pPage && pPage->m_bIsShow && szName != szPage) pPage->SetViewState(false);
    if (auto* pPage = Find(szPage); pPage && !pPage->m_bIsShow) pPage->SetViewState(true);
    Bus().PostRefresh();
}

// -- Widgets

void UI_WingScores::SetWing(const Ptr<_FleetInfo>& pTheWing) {
    const _FleetPointInfo none{}, &points = pTheWing ? pTheWing->fleetPointInfo() : none;
    // Entry i fills caption i and value i, so the order here must match the numbering of the
    // labels.
    const std::pair<int32_t, int64_t> lines[] = {
        {Say::GuildPlace, pTheWing ? points.nRank_FleetPoint : 0},
        {Say::GuildChallenges, points.nChallengePoint},
        {Say::GuildMissions, points.nMissionPoint},
        {Say::GuildRealmWar, points.nRVRPoint},
        {Say::GuildRealmWarPay, points.nRVRPoint}}; // it pays a point for a point
    for (size_t i = 0; i < std::size(lines); ++i) {
        SetLabelText(m_lstCaptionz[i], Lang(lines[i].first));
        SetLabelText(m_lstValuez[i], Amount(lines[i].second));
    }
}

void UI_WingJoinType::InitSetting() {
    SetButtonEvent(btn_Created_JoinCheck00, [this] { SetAutoJoin(1); });
    SetButtonEvent(btn_Created_JoinCheck01, [this] { SetAutoJoin(0); });
}
void UI_WingJoinType::UpdateView_Main() {
    SetTexts({{lbl_Wing_Created_JoinType00, Say::GuildDoorOpen}, {lbl_Wing_Created_JoinType01, Say::GuildAsksFirst}});
    // Both ticks compare with an exact number: a value other than 0 or 1 leaves both boxes empty.
    SetActive(trn_Created_CheckBox_JoinCheck00, m_bIsAutoJoin == 1);
    SetActive(trn_Created_CheckBox_JoinCheck01, m_bIsAutoJoin == 0);
}
}
