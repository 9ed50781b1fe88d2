/*
 * Shows notices in three banner windows. Each window's DoMsg turns packets into texts and hands
 * them to Queue, which opens the window and starts ShowNotice if it is idle. ShowNotice takes the
 * notices in order through TakeNotice, which sets the label and calls OnNotice, where a window
 * reacts to the mark with a siren or a button. The base class scrolls each text across the screen,
 * while the realm war's banner has its own ShowNotice.
 */
#include "broadcasts.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/option_value_mgr.h"
#include "core/older_enums.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/realm_war.h"
#include "state/data.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/items.h"
#include "tables/strings.h"
#include "texts/realm.h"
#include "texts/town.h"

namespace KVR7 {

// -- What all three share

void UI_BaseBroadcast::Queue(std::string szText, bool bIsMarked) {
    m_queueNotiz.push_back({std::move(szText), bIsMarked});
    // While the window shows, the notice just waits in the queue; starting the routine again would
    // cut off the text now scrolling.
    if (!m_bIsReady || m_bIsShow) return;
    Show();
    Restart("ShowNotice", ShowNotice());
}

void UI_BaseBroadcast::QueueWarNotices(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Common_Broadcast>(pThePacket)) Queue(p->szNotice, p->bRVRStart);
    auto* p = As<SM_K7_Msg_RVRNoti>(pThePacket);
    // News of nodes is taken up only when nothing is shown or waiting, so repeated reports don't
    // pile up.
    if (!p || m_bIsShow || !m_queueNotiz.empty()) return;
    // Announces just the first waiting node that has table data; the return ends the search.
    for (auto& pNode : p->listRVRNodeInfo)
        if (auto* pData = pNode ? K7DAziMgr::GetRVRNodeData(pNode->nIdx) : nullptr;
            pData && pNode->nState == RVR_STATE::WAIT)
            return Queue(Lang(Say::CallsForHelp, pData->szName()), true);
}

void UI_BaseBroadcast::TakeNotice() {
    // Moved out before pop_front destroys the element. The queue must not be empty here.
    const Notice notice = std::move(m_queueNotiz.front());
    m_queueNotiz.pop_front();
    SetPlainText(lbl_Notice, notice.szText); // it may name players
    OnNotice(notice.bIsMarked);
}

void UI_BaseBroadcast::SoundSiren(Component* pSiren, bool bIsOn) {
    SetActive(pSiren, bIsOn);
    if (bIsOn) PlaySound("ui_warstart");
}

Routine UI_BaseBroadcast::ShowNotice() {
    constexpr float fTextSpeed = 0.25f; // halves of the screen's height a second
    // Freed from its anchor, the label can be moved by hand. With the pivot at the left, x is the
    // text's left edge, and the free overflow lets the width follow the text.
    lbl_Notice->SetAnchor(nullptr);
    lbl_Notice->pivot = Pivot::Left;
    lbl_Notice->overflowMethod = Overflow::Free;
    auto& text = lbl_Notice->GetTransform();
    auto& screen = Screen::Of(GetWorld());
    while (!m_queueNotiz.empty()) {
        TakeNotice();
        // Runs from the right edge until the text has left on the other side. With a width of 1280
        // and a text of 300, x goes from 640 to -940. The area is read anew each frame, so a
        // resized window is followed.
        for (float x = screen.Area().width / 2; x > -screen.Area().width / 2 - float(lbl_Notice->width);) {
            text.SetLocalPosition({x, 0, 0});
            co_await NextFrame();
            // Scaled by the frame time, so the speed doesn't depend on the frame rate: a height of
            // 720 gives 90 units a second.
            x -= fTextSpeed * screen.Area().height / 2 * float(GetWorld().delta);
        }
    }
    Hide();
}

// -- News of the service and of the realm war

class UI_Common_Broadcast : public UI_BaseBroadcast {
    BOUND(UITexture, txr_Siren);

    void OnNotice(bool bIsMarked) override { SoundSiren(txr_Siren, bIsMarked); }
    void DoMsg(const BasePacket* pThePacket) override {
        // With notices switched off, packets are dropped, not kept for later.
        if (!pThePacket || !OptionValueMgr::bIsNotiEnable()) return;
        if (auto* p = As<SM_VD_Msg_ScrollNotice>(pThePacket)) Queue(p->szNotice, false);
        QueueWarNotices(pThePacket);
    }
};
WINDOW(UI_Common_Broadcast)

// -- What other players do

class UI_Common_Broadcast_Item : public UI_BaseBroadcast {
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);
    BATTLE_TYPE nBattleType{}; // of the last invitation
    Text szRoom_id;

    static bool IsAgainstPlayers(BATTLE_TYPE nType) { return nType == BATTLE_TYPE::PVP || nType == BATTLE_TYPE::RVR; }
    // Also false during a battle against other players, so no invitation or lucky draw disturbs
    // it.
    static bool IsWanted() { return OptionValueMgr::bIsNotiEnable() && !IsAgainstPlayers(K7DAziMgr::nBattleType()); }

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeC->Set(Say::ComeAlong, [this] {
            // Someone already in that room sends no request; the window just closes.
            if (K7DAziMgr::GetMissionRoomID() != szRoom_id) _MsgMgr::ReqAcceptInvite(nBattleType, szRoom_id);
            Hide();
        });
    }
    // Invitations alone are marked here, so the button stays away for lucky draws.
    void OnNotice(bool bIsMarked) override { m_pFrameWork_Button_TypeC->SetViewState(bIsMarked); }

    void DoMsg(const BasePacket* pThePacket) override {
        auto entered = [this](auto* p) {
            // The pointer is null for a packet of another type, so each call below acts on its own
            // message alone.
            if (p && p->MissionRoomInfo && IsAgainstPlayers(p->MissionRoomInfo->nBattleType)) Hide();
        };
        entered(As<SM_K7_Req_MissionJoin>(pThePacket));
        entered(As<SM_K7_Req_MissionReady>(pThePacket));
        // The button reads nBattleType and szRoom_id when pressed, so a new invitation must not
        // replace them while the window shows.
        if (auto* p = As<SM_K7_Msg_InviteRecentPlayer>(pThePacket); p && IsWanted() && !m_bIsShow) Invite(*p);
        if (auto* p = As<SM_K7_Msg_UserGachaNoti>(pThePacket); p && IsWanted()) {
            // Type 0 is looked up among the items and type 1 among the airplanes; if neither is
            // found, the name index is -1.
            auto* pItem = p->nItemType == 0 ? Infoz<ItemInfo>(p->nInfoIdx) : nullptr;
            auto* pPlane = p->nItemType == 1 ? Infoz<AirplaneInfo>(p->nInfoIdx) : nullptr;
            Queue(Lang(Say::DrewFromLuckyDip, p->szNickName,
                       Lang(pItem    ? pItem->nName_Idx
                            : pPlane ? pPlane->nAirplaneNameIdx
                                     : -1)),
                  false);
        }
    }

    void Invite(const SM_K7_Msg_InviteRecentPlayer& msg) {
        nBattleType = msg.nBattleType;
        szRoom_id = msg.szRoom_id;
        if (nBattleType != BATTLE_TYPE::MISSION || !msg.fromPCInfo) return;
        auto* pArea = Infoz<After_AreaInfoz_Origin>(msg.szClassifiedIdx());
        // The same area has a name for each side, chosen by the player's own.
        const int32_t nName = !pArea ? -1 : K7DAziMgr::bIsAxis() ? pArea->nNameIdx_Axis : pArea->nNameIdx_Alliance;
        Queue(Lang(Say::AsksYouAlong, msg.fromPCInfo->szNickName, K7DAziMgr::GetLangString(Infoz<MissionName>(nName)),
                   pArea ? pArea->nActIdx_MK2 + 1 : 0, pArea ? pArea->nArea + 1 : 0),
              true);
    }
};
WINDOW(UI_Common_Broadcast_Item)

// -- The realm war's own banner, which flashes its last notice and fades

class UI_Common_Broadcast_RVR : public UI_BaseBroadcast {
    BOUND(Transform, trn_BroadCast_Animation);
    BOUND(UITexture, txr_Siren_Texture);

    void OnNotice(bool bIsMarked) override { SoundSiren(txr_Siren_Texture, bIsMarked); }
    // Empties the queue without waiting between notices, so the last one's text and siren remain
    // for the animation.
    Routine ShowNotice() override {
        while (!m_queueNotiz.empty()) TakeNotice();
        DoFx(trn_BroadCast_Animation);
        Ref pFade = trn_BroadCast_Animation->GetGameObject().Get<TweenAlpha>();
        // The window may close only once the fade has switched itself off.
        co_await Until([pFade] { return !pFade->enabled; });
        Hide();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Unlike UI_Common_Broadcast, this window doesn't ask whether notices are enabled.
        QueueWarNotices(pThePacket);
        if (auto* p = As<SM_K7_Msg_RankerConnect>(pThePacket); p && p->pcinfo)
            Queue(Lang(NATION(p->pcinfo->nNationCode) == NATION::AXIS ? Say::ShadowOfRankingIsHere
                                                                      : Say::LanternOfRankingIsHere,
                       p->nRank, p->pcinfo->szNickName),
                  false);
    }
};
WINDOW(UI_Common_Broadcast_RVR)
}
