/*
 * Keeps what several screens need to know and refreshes it from messages: DoMsg tests each packet
 * against the types it cares about and stores the lists, tabs and indices it finds. Purchase
 * answers go on to MSG_SM_K7_Req_IAP, which closes the purchase with the store and thanks the
 * player. Work that belongs to other parts is called through the functions in roles, several of
 * which may be unset and are tested first. The rest picks the battle music, smooths the frame time
 * and answers questions about advertisements.
 */
#include "value_mgr.h"
#include "core/result_codes.h"
#include "engine/assets/assets.h"
#include "k7dazi_mgr.h"
#include "messages/contents.h"
#include "messages/scenes.h"
#include "messages/tests.h"
#include "records/event_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/older/town.h"
#include "records/shop_messages.h"
#include "roles.h"
#include "service/battle_questions.h"
#include "sound_mgr.h"
#include "state/data.h"
#include "tables/items.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/shop.h"

namespace KVR7 {

void _gValueMgr::Init() {
    // Line feeds and spaces are dropped, so that a text such as "OneStore" with a line feed after
    // it still compares cleanly.
    if (auto pText = Bundle::BuiltIn().Holds("PatchType") ? Bundle::BuiltIn().Load<TextAsset>("PatchType") : nullptr)
        for (char c : pText->text)
            if (c != '\n' && c != ' ') m_szPatchType += c;
}
void _gValueMgr::OnReleaseSingleton() { Bus().Remove(DoMsg_Delegate::Of<&_gValueMgr::DoMsg>(*this)); }

// -- Messages

void _gValueMgr::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_TownList>(pThePacket)) m_lstTownInfoz = p->townInfoz;
    // A failed answer leaves the last good list in place. The message is copied, so the list does
    // not depend on how long the packet lives.
    if (auto* p = As<SM_VD_Req_PVPRankList>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        m_SM_VD_Req_PVPRankList = Make<SM_VD_Req_PVPRankList>(*p);
    if (auto* p = As<SM_VD_Req_PVPTop10RankList>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        m_lstPVPTop10Rankz = p->rankz;
    // Only empties the cache; the next call of m_lstEventDataz() fills it again from the tables'
    // data.
    if (As<SM_K7_Req_EventList>(pThePacket)) _lstEventDataz.clear();
    if (auto* p = As<SM_K7_Req_IAP>(pThePacket)) MSG_SM_K7_Req_IAP(*p);
    if (auto* p = As<SM_K7_Msg_SimpleNoti>(pThePacket); p && p->nNotiCode == SIMPLENOTI::DISCONNECT_HACK) {
        auto quit = [] { World::Current()->quit = true; };
        roles.ShowCommonPopup(Say::Lanternguard, Say::GameHasBeenChanged, quit, quit);
    }

    if (auto* p = As<_Msg4Client_Lobby_Open_UI>(pThePacket)) m_szUIName = p->szUIName;
    if (As<_Msg4Client_Move_Lobby>(pThePacket)) m_szUIName.clear();
    if (auto* p = As<_Msg4Client_Mission_SelectTab>(pThePacket)) {
        m_nMainTabIdx = p->m_nSelectedMainTabIdx;
        m_nSubTabIdx = p->m_nSelectedSubTabIdx;
    }
    if (auto* p = As<_Msg4Client_UI_Character_Select>(pThePacket); p && p->bIsHaveData)
        m_VDL_SaveFileData4Now = p->m_VDL_SaveFileData;
    if (auto* p = As<_Msg4Client_VDL_SkillTest>(pThePacket)) m_nTestSkillIdx = p->nSkillInfoIdx;
}

// The hero has what was bought: now the store may close the purchase. If he had it before, the store has not heard so yet.
void _gValueMgr::MSG_SM_K7_Req_IAP(const SM_K7_Req_IAP& msg) {
    DebugEx::LogWarning("Log _gValueMgr SM_K7_Req_IAP szOrderId [{0}] [{1}] [{2}]", msg.szOrderId, Int(msg.nErrCode),
                        m_szPatchType);
    const bool bHadItBefore = msg.nErrCode == ERRCODE::IAP_FAIL_DUPLICATE_KEY;
    // A duplicate key goes on as well: the purchase must still be closed, only without a second
    // thank-you. Any other error leaves it open.
    if (msg.nErrCode != ERRCODE::SUCCESS && !bHadItBefore) return;
    const bool bIsOneStore = m_szPatchType.find("OneStore") != std::string::npos;
    // The two stores know a purchase by different things: OneStore by its receipt, the other by
    // its order id.
    if (auto& close = bIsOneStore ? roles.ConsumeOneStorePurchase : roles.ConfirmPurchase)
        close(bIsOneStore ? msg.szReceipt : msg.szOrderId);
    if (bHadItBefore) return; // and was thanked

    // Parcels have a text of their own.
    const int32_t n = msg.nIAPInfoIdx;
    // Numbers 8 to 17 map to ten texts in a row: 8 gives SecondParcelIsYours itself, 17 the one 9
    // further on, and 18 falls back to the general thanks. Those ten texts must stay consecutive.
    const int32_t nText = n == 7              ? Say::FirstParcelIsYours
                          : n >= 8 && n <= 17 ? Say::SecondParcelIsYours + n - 8
                                              : Say::ThankYouAllYours;
    roles.ShowCommonPopup(Say::Lanternguard, nText, {}, {});
}

// -- Windows, events, music

bool _gValueMgr::IsUIAnimationPlaying() { return CheckInstance() && Instance()->m_bAnimationPlaying; }
// False as long as roles.IsWindowOpen is not set, so nobody takes the battle for visible too
// early.
bool _gValueMgr::m_bIsViewInGameBase() const { return roles.IsWindowOpen && !roles.IsWindowOpen(); }
Rect _gValueMgr::m_RectSafeArea() const {
    auto* pWorld = World::Current();
    return pWorld ? Rect{0, 0, pWorld->screen.x, pWorld->screen.y} : Rect();
}

// Filled on demand and kept until an SM_K7_Req_EventList empties it. If no event is to be shown
// the result stays empty, and each call filters again. The reference points at the cache itself,
// so its elements must not be held across messages.
const std::vector<EventBaseData>& _gValueMgr::m_lstEventDataz() {
    if (auto* pData = _lstEventDataz.empty() ? K7DAziMgr::pData() : nullptr)
        std::ranges::copy_if(pData->eventlistdata.eventDataz(), std::back_inserter(_lstEventDataz),
                             &EventBaseData::isDisplay);
    return _lstEventDataz;
}

void _gValueMgr::DoBGM() {
    auto* pSound = SoundMgr::Instance();
    if (!pSound) return;
    // The flag falls only when this piece is found playing, so the exception is made once in a
    // run.
    if (m_bIsFirstBGM && pSound->IsPlayBGM("BGM_Enemy_1")) { // the story's last piece goes on into the first battle
        m_bIsFirstBGM = false;
        return;
    }
    using namespace K7DAzi::Util;
    if (IsVDLPVP()) return pSound->playBGM4PVP();
    if (IsVDLWorldBoss()) return pSound->playBGM4WorldBoss();
    if (IsVDLTimeBoss()) return pSound->playBGM4TimeBoss();
    if (IsVDLDungeon()) return pSound->playBGM4Dungeon();
    pSound->playBGM4NormalStage();
}

void _gValueMgr::Update() {
    auto* pWorld = World::Current();
    // A running mean: each call moves it a tenth of the way to the newest frame time. It starts
    // from 0, so the first values are far too high: with frames of 0.02 s the first call gives
    // 0.002 s and 500 frames per second, the second 0.0038 s and about 263, and only later does it
    // near 50.
    m_fFPS_DeltaTime += ((pWorld ? pWorld->realDelta : 0) - m_fFPS_DeltaTime) * 0.1;
    m_fFPS = m_fFPS_DeltaTime > 0 ? 1 / m_fFPS_DeltaTime : 0;
}

void _gValueMgr::AdInit() {
    if (roles.StartAdvertisements) roles.StartAdvertisements();
}
bool _gValueMgr::IsCanPlayMovieOnAndroid() {
    return CheckInstance() && Instance()->m_bIsCanPlayMovieOnAndroid && roles.StartAdvertisements;
}
void _gValueMgr::SetAndroidVersion(int32_t nTheVersion) {
    if (!CheckInstance()) return;
    Instance()->m_nAndroidVersion = nTheVersion;
    // Strictly greater: 21 gives false, 22 gives true.
    Instance()->m_bIsCanPlayMovieOnAndroid = nTheVersion > 21;
}
}
