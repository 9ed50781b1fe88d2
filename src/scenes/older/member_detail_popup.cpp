// Another member of the guild, and what the player's own rank lets him do with him.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/older_guild.h"
#include "app/messages/tests.h"
#include "core/older_enums.h"
#include "records/older/guild_messages.h"
#include "roles.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// A message brings the chosen member, SetDataFleetMemberInfo() stores him and hands him to the
// loaded parts, and the next refresh decides which part is seen. Only one part is in view at a
// time: a set of buttons that fits both ranks, or the gift or whisper frame opened in its place.
class UI_Common_Member_Detail_Popup : public UI_BasePopup<UI_Common_Member_Detail_Popup> {
    BOUND(Transform, trn_Common_DetailPopup_ContextBar, trn_Parts);
    BOUND(UILabel, lbl_Common_DetailPopup_PlaneName, lbl_Common_DetailPopup_PlayerLevel,
          lbl_Common_DetailPopup_Level_Context);
    BOUND(UILabel, lbl_Common_DetailPopup_PlayerName, lbl_Common_DetailPopup_Wing, lbl_Common_DetailPopup_WingName);
    BOUND(UITexture, txr_Common_DetailPopup_Airplane_Airplane);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);

    // The values index kParts and m_pPartz, and NONE is also their length. A new part must stand
    // before NONE, with its window name at the same position in kParts.
    enum Part { CHIEF, DEPUTY, MEMBER, GIFT, WHISPER, NONE };
    static constexpr const char* kParts[] = {"UI_Wing_DetailPopup_Button_Chief", "UI_Wing_DetailPopup_Button_Deputy",
                                             "UI_Wing_DetailPopup_Button_Member", "UI_Member_Detail_Gift_Frame",
                                             "UI_Member_Detail_Message_Frame"};
    std::array<Ref<UI_BaseMemberPart>, NONE> m_pPartz;
    // A row of the airplane table; null when the member has no known plane.
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    Ptr<_FleetMemberInfo> m_pFleetMemberInfo;
    Ptr<_FleetInfo> m_pFleetInfo;
    Part m_nFrame = NONE;     // that stands in the place of the buttons
    bool m_bIsFriend = false; // he comes from the list of friends: no rank counts

    Routine Initialize() override {
        for (int i = 0; i < NONE; ++i) {
            // A part without an entry in the window table is skipped and stays null, so every
            // later use tests the pointer.
            if (!WindowTable::Find(kParts[i])) continue;
            m_pPartz[i] = dynamic_cast<UI_BaseMemberPart*>(ResourceMgr::LoadWindow(trn_Parts, kParts[i]));
            AddSubUI(m_pPartz[i], kParts[i]);
        }
        co_await UI_Base::Initialize();
    }
    void FrameWorkInit() override {
        SetTitle(Say::FellowTraveller);
        m_pFrameWork_Button_TypeC_Confirm->Set(Say::AllRight, [this] { Hide(); });
    }
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup&) override { Show(); }

    void DoMsg(const BasePacket* pThePacket) override {
        // An answer without a guild keeps the one known before. The name is written at once,
        // because this branch asks for no refresh.
        if (auto* p = As<SM_K7_Req_FleetInfo>(pThePacket); p && p->fleetInfo) {
            m_pFleetInfo = p->fleetInfo;
            ShowGuildName();
        }
        if (auto* p = As<_Msgz4Client_UI_Wing_Member_Select_ListItem>(pThePacket)) {
            m_bIsFriend = false;
            SetDataFleetMemberInfo(p->pSelectedFleetMemberInfo);
        }
        if (auto* p = As<_Msgz4Client_UI_Friend_ListView_ListItem>(pThePacket)) {
            // A friend brings only his simple record. It is wrapped in a new member so that both
            // lists share one path; his guild rank is never set here, and m_bIsFriend keeps it
            // from being used.
            auto pFriend = Make<_FleetMemberInfo>();
            pFriend->simplePCInfo = p->pFriendInfo;
            m_bIsFriend = true;
            SetDataFleetMemberInfo(pFriend);
        }
        if (As<_Msg4Client_Test_PopUP>(pThePacket)) m_bNeedRefresh = true;
        if (auto* p = As<_Msg4Client_Guild_Whisper>(pThePacket)) OpenFrame(WHISPER, p->bIsOpen);
        if (auto* p = As<_Msg4Client_Guild_Gift>(pThePacket)) OpenFrame(GIFT, p->bIsOpen);
    }

    void SetDataFleetMemberInfo(const Ptr<_FleetMemberInfo>& pMember) {
        m_pFleetMemberInfo = pMember;
        // Choosing another member closes a gift or whisper frame that was open for the one before.
        m_nFrame = NONE;
        // A missing member, record or plane ends as a null airplane, and the parts are still told,
        // so that they do not keep the previous member.
        const auto pPlane = pMember && pMember->simplePCInfo ? pMember->simplePCInfo->equippedPlaneItem() : nullptr;
        m_pAirplaneInfo = pPlane ? Infoz<AirplaneInfo>(pPlane->nInfoIdx) : nullptr;
        for (auto& pPart : m_pPartz)
            if (pPart) pPart->SetData_Guild(m_pAirplaneInfo, pMember);
        m_bNeedRefresh = true;
    }

    // Opening takes effect at once, and OnOpened() runs when the part is already in view. Closing
    // only clears m_nFrame and leaves the rest to the refresh, which works out the buttons from
    // the ranks again. Closing does not look at which frame it was told of.
    void OpenFrame(Part nFrame, bool bIsOpen) {
        m_nFrame = bIsOpen ? nFrame : NONE;
        m_bNeedRefresh = true;
        if (!bIsOpen) return;
        ShowOnly(nFrame);
        if (m_pPartz[nFrame]) m_pPartz[nFrame]->OnOpened();
    }
    // The next showing begins with the buttons again.
    void OnHide() override { m_nFrame = NONE; }
    void ShowOnly(Part nPart) {
        // NONE matches no index, so it hides every part. SetViewState() is called only where the
        // state changes.
        for (int i = 0; i < NONE; ++i)
            if (m_pPartz[i] && m_pPartz[i]->m_bIsShow != (i == nPart)) m_pPartz[i]->SetViewState(i == nPart);
        // The bar stays for the buttons and for NONE; only the two frames take its place.
        SetActive(trn_Common_DetailPopup_ContextBar, nPart != GIFT && nPart != WHISPER);
    }

    // Picks the buttons from both ranks. A master gets CHIEF for a submaster or a member, but
    // nothing for another master. A submaster gets DEPUTY for a member, and only MEMBER for a
    // master or another submaster.
    static Part ActionsFor(FLEET_MEMBERTYPE me, FLEET_MEMBERTYPE them) {
        using Rank = FLEET_MEMBERTYPE;
        // Someone whose own entry is not yet granted, or whose rank is unknown, gets no buttons,
        // whoever is looking.
        if (them != Rank::MASTER && them != Rank::SUBMASTER && them != Rank::MEMBER) return NONE;
        switch (me) {
        case Rank::MASTER: return them == Rank::MASTER ? NONE : CHIEF;
        case Rank::SUBMASTER: return them == Rank::MEMBER ? DEPUTY : MEMBER;
        case Rank::MEMBER: return MEMBER;
        case Rank::WAIT_GRANT: return them == Rank::MEMBER ? MEMBER : NONE;
        default: return NONE;
        }
    }

    void ShowGuildName() {
        // The name comes from the stored guild, not from the member, so it is left empty for a
        // friend, who need not belong to it.
        const bool bKnown = m_pFleetInfo && !m_bIsFriend;
        SetLabelText(lbl_Common_DetailPopup_Wing, bKnown ? Lang(Say::HasGuild) : "");
        SetPlainText(lbl_Common_DetailPopup_WingName, bKnown ? m_pFleetInfo->fleetInfo().szName : Text());
    }
    void UpdateView_Main() override {
        // Without a member or the player's own record all parts are hidden and the labels keep
        // their old texts.
        if (!m_pFleetMemberInfo || !K7DAziMgr::pPCInfo()) return ShowOnly(NONE);
        auto& member = *m_pFleetMemberInfo;
        const Part nActions =
            m_bIsFriend ? MEMBER : ActionsFor(K7DAziMgr::pPCInfo()->nFleetMemberType, member.nMemberType);
        // An open frame goes before the buttons, so a refresh does not close it.
        ShowOnly(m_nFrame != NONE ? m_nFrame : nActions);
        ShowGuildName();
        SetPlainText(lbl_Common_DetailPopup_PlayerName, member.szNickName());
        SetTexts({{lbl_Common_DetailPopup_Level_Context, Say::LevelOfPlayer},
                  {lbl_Common_DetailPopup_PlaneName, m_pAirplaneInfo ? m_pAirplaneInfo->nAirplaneNameIdx : -1}});
        SetLabelText(lbl_Common_DetailPopup_PlayerLevel, member.simplePCInfo ? member.simplePCInfo->nLevel : 0);
        SetTexture(txr_Common_DetailPopup_Airplane_Airplane,
                   m_pAirplaneInfo ? K7DAziMgr::GetAirplaneIconPath(m_pAirplaneInfo) : "");
    }
};
WINDOW(UI_Common_Member_Detail_Popup)
}
