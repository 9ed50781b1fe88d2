/*
 * Turns incoming packets into what the player hears and sees: sounds, popups, effects and a
 * passing line about a boss. Receive hands a packet to DoMsg once the window is ready and asks for
 * a redraw, which LateUpdate then does. Server notices take two paths: a few codes open their
 * popup at once, the rest join m_lstWaitingNoticez. OpenNextNotice takes those out again one by
 * one, held back by the times in m_fBusyAt, m_fNoticeAt and m_fParcelAt.
 */
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/items.h"
#include "app/messages/scenes.h"
#include "app/messages/tests.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/units/unit_main_player.h"
#include "battle/windows/pvp_ready.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "engine/platform/window.h"
#include "hud.h"
#include "notices.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/shop_messages.h"
#include "scenes/notices/system_notice.h"
#include "screens/shop/refills.h"
#include "service/battle_questions.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/contents.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/item_popups.h"

namespace KVR7 {

// Before m_bIsReady a packet gets no reaction of its own and is not kept for later, but it still
// asks for a redraw.
void UI_InGame_Base::Receive(const BasePacket* pThePacket) {
    if (m_bIsReady) DoMsg(pThePacket);
    m_bNeedRefresh = true;
}

// The tests are no else-chain: a packet passes all of them, and TellBossDamage gets it whatever
// its type, because it watches three of them.
void UI_InGame_Base::DoMsg(const BasePacket* pThePacket) {
    using enum ERRCODE;
    if (As<_Msg4Client_Change_Lan>(pThePacket)) FrameWorkSetting();
    if (auto* p = As<SM_K7_Msg_SimpleNoti>(pThePacket)) MSG_SM_K7_Msg_SimpleNoti(*p);
    if (auto* p = As<SM_VD_Req_StartBossDungeon>(pThePacket)) MSGSM_VD_Req_StartBossDungeon(p->nErrCode);
    if (auto* p = As<SM_VD_Req_StartPVP>(pThePacket); p && p->nErrCode == SUCCESS)
        if (auto* pReady = UI_InGame_PVP_Ready::Instance()) pReady->StartCountDown();
    if (auto* p = As<SM_VD_Msg_PowerUp>(pThePacket)) UI_BattlePower_UP::Tell(p->nFromPower, p->nToPower);
    if (auto* p = As<SM_VD_Req_SaveUserDataToServer>(pThePacket); p && p->nErrCode == SUCCESS && p->bIsAutoSave)
        Do_AutoSave_Noti();

    // Has to run as the fight begins: it notes whether the hero came rested, and DescribeFight
    // relies on that when he falls.
    if (As<SM_VD_Msg_FieldBossStart>(pThePacket)) OnBossCame();
    if (auto* p = As<SM_VD_Msg_BattleStageBossClear>(pThePacket)) OnBossFell(p->nClearBattleStage);
    TellBossDamage(pThePacket);
    if (As<_Msg4Client_VDL_Potion_Use>(pThePacket)) DoFx_Potion_UseEffect();
    if (As<SM_VD_Msg_PotionUse>(pThePacket)) {
        DoFx_Potion_UseEffect();
        if (auto* pHero = Unit_MainPlayer::Instance()) pHero->Do_Fx("InGame_Effect_Potion");
    }

    if (auto* p = As<SM_VD_Req_MovieAdCashReward>(pThePacket))
        UI_Common_Popup::Tell(Lang(Say::AmberForWatching, p->nRewardCash));
    if (auto* p = As<SM_K7_Req_MovieAdReward>(pThePacket)) {
        const auto& pGift = p->recvReward;
        UI_Common_Popup::Tell(
            pGift ? Lang(Say::RewardForYou, Amount(pGift->nCnt), ItemData::Create(*pGift).szOneLineName())
                  : Lang(Say::NothingToWatchJustNow));
    }

    // Letting go hands over an empty ItemData, which takes the place of the item that was pressed.
    if (auto* p = As<_Msg4Client_DragableItem_ButtonOnPress>(pThePacket); p && m_bIsShow)
        UI_Common_Item_Compare_Popup::SetCompareItem(p->bOnPress ? p->m_ItemData : ItemData());
    if (auto* p = As<_Msg4Client_Test_BuyPopup>(pThePacket))
        for (auto& offer : Offers::kOfGrowth)
            if (offer.nGuidePopupInfoIdx == p->nType) offer.Open();
}

void UI_InGame_Base::MSGSM_VD_Req_StartBossDungeon(ERRCODE nErrCode) {
    switch (nErrCode) {
    case ERRCODE::SUCCESS: return PlaySound("Boss_Appear", 1.9f);
    case ERRCODE::FAIL:
    case ERRCODE::BOSSDUNGEONSTART_FAIL: return UI_Common_Popup::Refuse(Say::NobodyIsThere);
    case ERRCODE::BOSSDUNGEONSTART_FAIL_TICKET: return UI_Common_Popup::Refuse(Say::HuntTicketNeeded);
    case ERRCODE::BOSSDUNGEONSTART_FAIL_TIME: return UI_Common_Popup::Refuse(Say::ClockmothComesInEvening);
    default: DebugEx::LogWarning("Log SM_VD_Req_StartBossDungeon [{0}]", Int(nErrCode));
    }
}

// A shared boss who is still standing when the time is up, or the hero lies, has no result.
void UI_InGame_Base::TellBossDamage(const BasePacket* pThePacket) {
    // m_nBossDamage at -1 means a result has come; live info that arrives after it is then ignored
    // until the hero is back in the field.
    if (As<SM_VD_Req_DungeonResult>(pThePacket)) m_nBossDamage = -1;
    auto* pLive = As<SM_VD_Msg_BossDungeonLiveInfo>(pThePacket);
    // The newest points replace the old, they are not added up. Live info of 500 and then 800,
    // followed by the return to the field, tells of 800; with a result in between, nothing is
    // told.
    if (pLive && pLive->myRank && m_nBossDamage >= 0) m_nBossDamage = pLive->myRank->nPoint;
    if (!As<SM_VD_Msg_PlayerPositionChange>(pThePacket) || !K7DAzi::Util::IsVDLFieldBattle()) return;
    // Back to 0 on arrival whatever it was, so that a -1 does not silence the next hunt.
    if (const int64_t nDamage = std::exchange(m_nBossDamage, 0); nDamage > 0)
        ShowLine(Lang(Say::DamageDealt, Amount(nDamage)));
}

// -- Notices

static void VisitStore() { OpenUrl(_gValueMgr::Instance()->m_szInstallUrl); } // the page of this build

void UI_InGame_Base::MSG_SM_K7_Msg_SimpleNoti(const SM_K7_Msg_SimpleNoti& msg) {
    constexpr int32_t kTitle = UI_Common_Popup::kUsualTitle;
    constexpr auto quit = [] { World::Current()->quit = true; };
    constexpr auto update = [=] {
        VisitStore();
        quit();
    };
    switch (msg.nNotiCode) {
    case SIMPLENOTI::DISCONNECT_BANNED: return UI_Common_Popup::Tell(Say::AccountIsLockedOut);
    // These two leave no choice, so they have one button, and the back key is no way around it.
    case SIMPLENOTI::LIMITVERSION: return UI_Common_Popup::SetPopup(kTitle, Say::ThereIsANewerVersion, {}, update);
    case SIMPLENOTI::MAINTENANCE:
        return UI_Common_Popup::SetPopup(kTitle, Lang(Say::LampsAreBeingCleaned, msg.szSubValue), {}, quit);
    default:
        // A code that is already waiting is not queued twice; once taken out it can join again.
        if (std::ranges::count(m_lstWaitingNoticez, msg.nNotiCode) == 0) m_lstWaitingNoticez.push_back(msg.nNotiCode);
    }
}

bool UI_InGame_Base::IsToldOfFeature() const {
    return std::ranges::any_of(m_lstSystem_Noticez, [](auto& p) { return p->m_bIsShow; });
}

// Looks each second. The others wait until the player has nothing else before him, and come one at a time. A parcel is
// for sale: it leaves whoever has just come, or just seen another, in peace for a while.
void UI_InGame_Base::OpenNextNotice() {
    constexpr double kPause = 3, kPauseBetween = 60, kParcelPause = 5 * 60; // seconds
    const double fNow = Clock::GameTime();
    const bool bIsParcelWelcome = fNow - m_fParcelAt >= kParcelPause;
    const bool bIsInRun = K7DAzi::Util::missionRoom() && !K7DAzi::Util::IsVDLFieldBattle(); // whose seconds are few
    // Moves on with each look that finds the player busy, so kPause runs from the last such look.
    if (_UIMgr::m_pNowOpenUI() || m_pItem_Get_Result->m_bIsShow || IsToldOfFeature() || bIsInRun) m_fBusyAt = fNow;
    // Order matters: the flag has to fall before it is tested below. While the notice is open
    // m_fNoticeAt follows the clock, so the pause runs from its closing: last seen open at 129,
    // the next may come at 189, however early it was opened.
    m_bIsNoticeOpen = m_bIsNoticeOpen && _UIMgr::m_pNowOpenUI();
    if (m_bIsNoticeOpen) m_fNoticeAt = fNow;
    if (fNow - m_fBusyAt < kPause || fNow - m_fNoticeAt < kPauseBetween) return;
    // A parcel that has to wait is stepped over and keeps its place, so it does not hold up those
    // behind it.
    const auto next = std::ranges::find_if(m_lstWaitingNoticez, [&](SIMPLENOTI nNotice) {
        return nNotice != SIMPLENOTI::RECOMMEND_PACKAGE_POPUP || bIsParcelWelcome;
    });
    if (next == m_lstWaitingNoticez.end()) return;
    // Copied first, since erase makes the iterator invalid. The notice is spent even if OpenNotice
    // finds no reason to open a window, and the pause between notices begins all the same.
    const SIMPLENOTI nNotice = *next;
    m_lstWaitingNoticez.erase(next);
    if (nNotice == SIMPLENOTI::RECOMMEND_PACKAGE_POPUP) m_fParcelAt = fNow;
    OpenNotice(nNotice);
    m_fNoticeAt = fNow;
    m_bIsNoticeOpen = true;
}

// Conditions are asked here and not when the code was queued, because they may have changed while
// it waited.
void UI_InGame_Base::OpenNotice(SIMPLENOTI nNotice) {
    constexpr int32_t kParcels = 10; // each is sold once
    switch (nNotice) {
    case SIMPLENOTI::MERCENARYSLOT_BUY_POPUP: return Offers::kMercenarySlot.Open();
    case SIMPLENOTI::RECOMMEND_PACKAGE_POPUP:
        if (!K7DAziMgr::pUserData()->IsBuyRecommendIAPPopup(kParcels)) OpenPopup("UI_Limited_Item_Popup");
        return;
    case SIMPLENOTI::GODDESS_SHOUT:
        if (K7DAzi::Util::GetLamplighterVisit()) OpenPopup("UI_Guardian_Help_Popup");
        return;
    case SIMPLENOTI::AUTOSAVE_CHECK: return OpenPopup("UI_AutoSave_Notice_Popup");
    case SIMPLENOTI::REQREVIEWPOPUP:
        if (K7DAziMgr::pUserData()->IsReviewConfirm()) return;
        return UI_Common_Popup::SetPopup(Say::AWordFromYou, Say::WouldYouTellOthers, [] {
            _MsgMgr::ReqReviewConfirm();
            VisitStore();
        });
    default: return;
    }
}

void UI_InGame_Base::Do_AutoSave_Noti() {
    const Calendar now(Clock::Local());
    auto two = [](int32_t n) { return Format("{0:D2}", n); };
    SetLabelText(lbl_Auto_Save_Complete, Lang(Say::WrittenDownAt, two(now.hour), two(now.minute), two(now.second)));
    SetActive(trn_Auto_Save_Complete, true);
    After(
        30, [this] { SetActive(trn_Auto_Save_Complete, false); }, "Do_AutoSave_Noti");
}

void UI_InGame_Base::DoFx_Potion_UseEffect() {
    PlaySound("heal_3");
    DoFx(trn_InGame_Potion_UseEffect);
}
}
