/*
 * Builds the lobby's main screen, wires its buttons, and redraws the player's figures when
 * messages report a change. The buttons get their actions once during set-up, while names, money,
 * medal and plane are read afresh from K7DAziMgr at each redraw. Messages either raise the refresh
 * flag or act at once: they check locks, unfold what the guide points at, or ask about an
 * invitation. Most buttons only post the name of a window and leave the opening to the lobby's
 * frame.
 */
#include "lobby.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/older_town.h"
#include "app/messages/tests.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "engine/platform/window.h"
#include "records/account_messages.h"
#include "records/event_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/post.h"
#include "records/shop_messages.h"
#include "screens/contents/event_board.h"
#include "screens/older/common/lobby_popups.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/verbatim.h"
#include "service/older_guides.h"
#include "service/settings.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Lobby)

// -- Setting up

Routine UI_Lobby::Initialize() {
    constexpr int32_t kGrownLevel = 9; // needs no guide, and more of the menu
    // The town joins the sub UIs ahead of the base set-up, so it is already among them when
    // UI_Base::Initialize runs.
    AddSubUI(m_pMain_Town_RTT = UI_Main_Town_RTT::Load());
    co_await UI_Base::Initialize();
    // Reads the flag and clears it in one step. The first entry offers the event popup, unless the
    // player has closed it for the day; a later entry closes it.
    if (!std::exchange(_gValueMgr::Instance()->m_bIsFirstEnterLobby, false))
        UI_Event::ClosePopup();
    else if (!K7DAziMgr::pUserData()->IsEventPopupDailyClose())
        UI_Event::SetPopup();
    // A player of level 8 gets the airplane list and the guide missions; from level 9 on it is the
    // menu and no missions.
    const bool bIsGrown = K7DAziMgr::pPCInfo()->nLevel >= kGrownLevel;
    ShowBottomMenu(bIsGrown);
    SetActive(m_pLobby_GuideMission.pref(), !bIsGrown);
    K7DAziMgr::OnViewChangeMain();
    Post<_Msg4Client_CheckNotice>();
}

void UI_Lobby::InitSetting() {
    // The player's data is read at the tap, not when the button is bound, so the profile shows the
    // values of that moment.
    SetButtonEvent(btn_Lobby_Thumbnail, [] { OpenProfile(Make<_PCSimpleInfo>(*K7DAziMgr::pPCInfo())); });
    SetButtonEvent(btn_AD_Reward_List, [] {
        // Static, so that both lambdas can use the name without capturing it.
        static constexpr const char* kGifts = "UI_Lobby_ADReward_Popup";
        // The message is posted from the callback, once the popup has been loaded. Sent earlier,
        // it could find no window to hear it.
        _UIMgr::LoadLobbyPopup(
            kGifts, [] { Post<_Msg4Client_UI_Lobby_ADReward_Popup>([](auto& msg) { msg.szPopupName = kGifts; }); });
    });
    SetButtonEvent(btn_CashAdd, [] { OpenStore(Currency::CASH, false); });
    SetButtonEvent(btn_GhemAdd, [] { OpenStore(Currency::GHEM, false); });
    SetButtonEvent(btn_Siren, [] { OpenLobbyScreen("UI_RVR"); });
    SetButtonEvent(btn_TopBar_Chating, [] { AskForPopup("UI_Chatting_Popup"); });
    SetButtonEvent(btn_Lobby_Chatting, [] { AskForPopup("UI_Chatting_Popup"); });
    SetButtonEvent(btn_Bottom_Menu, [this] { ShowBottomMenu(true); });
    SetButtonEvent(btn_Bottom_Airplane_List_Menu, [this] { ShowBottomMenu(false); });
    SetButtonEvent(btn_Lobby_Status, [this] { ShowStatus(true); });
    SetButtonEvent(btn_Lobby_Airplane_Status_Close, [this] { ShowStatus(false); });
    SetButtonEvent(btn_Lobby_ViewModePlay, [this] { OnClick_Btn_Lobby_ViewModePlay(); });
    // Left in _gValueMgr for use outside this screen. It is a local position, so it holds only
    // relative to the button's parent.
    _gValueMgr::Instance()->m_v3Pos_IdleButton = btn_Lobby_ViewModePlay->GetTransform().LocalPosition();
    ShowStatus(false);
    SetActive(trn_Lobby_MovieAD, _gValueMgr::IsCanPlayMovieOnAndroid());
    _MsgMgr::ReqTownList();
}

void UI_Lobby::FrameWorkInit() {
    m_pShop->SetScreen("Btn_Shop", Say::ShopButton, "UI_Shop");
    m_pGift->SetScreen("Btn_Gift", Say::PostButton, "UI_Gift");
    // The same window as m_pShop, at another tab. The frame's row for UI_Shop selects the asked
    // tab at each opening, so the two buttons do not inherit each other's page.
    m_pSkyGacha->SetScreen("Btn_SkyGacha", Say::LuckyDip, "UI_Shop", 2);
    m_pTrafficker->SetScreen("Btn_trafficker", Say::Trader, "UI_Trafficker");
    m_pAirField->SetScreen("btn_airfield", Say::TownSquare, "UI_AirField");
    m_pWing->SetScreen("btn_wing", Say::GuildButton, "UI_Wing_M");
    m_pRVR->SetScreen("Btn_RVR", Say::RealmWar, "UI_RVR");
    m_pMission->SetScreen("Btn_Mission", Say::Mission, "UI_Mission");
    m_pOption->Set("Btn_Option", Say::SettingsTitle, [] { AskForPopup("UI_Option_Popup"); });
    m_p7DayEvent->Set("Icon_7Day_Event", Say::TownEvents, [] { UI_Event::SetPopup(); });
    // The left menu makes room for the invitation popup. It comes back when DoMsg hears of lobby
    // button 3.
    m_pParty->Set("Btn_Squad", Say::Party, [this] {
        AskForPopup("UI_Lobby_Party_Invite_Popup");
        SetActive(trn_Lobby_Left_Menu, false);
    });
    m_pShareMovie->Set("Icon_Letter", Say::Share, [] {
        // The link and the request for the reward sit in the popup's callback, so a tap on the
        // button alone does neither.
        UI_Common_Popup::SetPopup(Say::OneMoreThing, Say::TellFriendsAboutUs, [] {
            OpenUrl(World::Current()->Service<ServiceSettings>()->shareAddress);
            _MsgMgr::ReqLinkShareReward();
        });
    });
    // m_pRVR can be locked as well but gets no hint, so while it is locked a tap on it tells
    // nothing.
    m_pTrafficker->SetHint(Say::TraderNotOpenYet);

    using enum ENUM_AD_POSITION;
    // The place of the advertisement is stored before the post, because the message is given only
    // the command.
    constexpr auto watch = [](ENUM_AD_POSITION nPos) {
        _gValueMgr::Instance()->m_CurrentAdPos = nPos;
        Post<_Msg4Client_AD>([](auto& msg) { msg.nAdCmd = ENUM_AD_CMD::VIDEO_ADS_REWARDEDVIDEO; });
    };
    m_pLobby_Buff_Atk->m_pButton->Set("Icon_Lobby_Buff_ATK", Say::MoreAttack, [=] { watch(AD_BUFF_ATTACK); });
    m_pLobby_Buff_Ghem->m_pButton->Set("Icon_Lobby_Buff_Ghem", Say::MoreGlimmer, [=] { watch(AD_BUFF_GHEM); });
    SetButtonEvent(btn_AD_Reward, [=] {
        // The tap does nothing until the wait for the next reward has run down to zero.
        if (K7DAziMgr::pUserData()->GetNextMovieAdReward().nRemainSec <= 0) watch(AD_COMMON_BUTTON);
    });

    m_pGift->m_pCommon_Notice->SetUINotiType(4);
    m_pRVR->m_pCommon_Notice->SetUINotiType(13);
    m_pWing->m_pCommon_Notice->SetUINotiType(1);
    m_pFrameWork_FlagIcon->SetFlagIcon(Int(K7DAziMgr::GetNationCode()));
    // Needs the hints and captions above, since setting a lock refreshes the button.
    CheckButtonLockMain();
    StartTimers();
}

void UI_Lobby::CheckButtonLockMain() {
    auto& gates = *K7DAziMgr::m_pContentMgr();
    m_pChallenge_Button->CheckLock();
    m_pTrafficker->SetLocked(!gates.IsOpen(CONTENTOPEN_IDX::BLACKMARKET));
    m_pRVR->SetLocked(!gates.IsOpen(CONTENTOPEN_IDX::RVR));
}

// The menu and the airplane list share one place, so one is hidden whenever the other is shown,
// and the tab markers go with them. The list is told to build its scroll view only after it has
// been made active.
void UI_Lobby::ShowBottomMenu(bool bIsMenu) {
    SetActive(m_pLobby_Bottom_Buttons.pref(), bIsMenu);
    SetActive(trn_Bottom_Menu_Select, bIsMenu);
    SetActive(m_pLobby_Bottom_AirplaneList.pref(), !bIsMenu);
    SetActive(trn_AirPlane_List_Select, !bIsMenu);
    if (!bIsMenu) Post<_Msg4Client_Make_ScrollView_Lobby>();
}
// The panel and the button that opens it trade places, so one of them is there to tap at any time.
void UI_Lobby::ShowStatus(bool bIsShown) {
    SetActive(trn_AirPlane_Info, bIsShown);
    SetActive(btn_Lobby_Status, !bIsShown);
}

// -- Messages

void UI_Lobby::DoMsg(const BasePacket* pThePacket) {
    // Messages that come before the screen is ready are dropped, not kept.
    if (!m_bIsReady) return;
    // These change something that UpdateView_Main draws. They only raise the flag, so several in a
    // row ask for nothing more than one does.
    if (As<SM_K7_Msg_PilotRefresh>(pThePacket) || As<SM_K7_Req_PlaneEquip>(pThePacket)
        || As<SM_K7_Req_MovieAdReward>(pThePacket) || As<SM_K7_Req_MovieAdBuff>(pThePacket)
        || As<SM_K7_Req_LinkShareReward>(pThePacket) || As<SM_K7_Req_IdleRewardStep>(pThePacket)
        || As<_Msg4Client_Resource_Refresh>(pThePacket))
        m_bNeedRefresh = true;
    if (As<SM_K7_Req_PostBox>(pThePacket)) {
        K7DAziMgr::m_pUIGuideMgr()->CheckUINoti(UIVIEW::LOBBY);
        Post<_Msg4Client_CheckNotice>();
    }
    auto tellOfPurchase = [this](ERRCODE nCode) { // in a battle the store speaks for itself
        if (m_bIsShow)
            UI_Common_Popup::Tell(nCode == ERRCODE::SUCCESS ? Say::ThankYouAllYours : Say::NothingWasCharged);
    };
    if (auto* p = As<SM_K7_Req_IAP>(pThePacket)) tellOfPurchase(p->nErrCode);
    if (auto* p = As<SM_K7_Req_IAPGhem>(pThePacket)) tellOfPurchase(p->nErrCode);
    if (auto* p = As<SM_K7_Req_Chat>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) DoInsertChat();
    if (As<_Msg4Client_UI_Chat_ReOpen>(pThePacket)) DoInsertChat();
    if (auto* p = As<SM_K7_Msg_FormationInvite>(pThePacket)) MSG_SM_K7_Msg_FormationInvite(*p);
    if (auto* p = As<SM_K7_Msg_UIGuide>(pThePacket)) MSG_SM_K7_Msg_UIGuide(*p);
    if (auto* p = As<_Msg4ClickedButton_Lobby>(pThePacket); p && p->nButton == 3) SetActive(trn_Lobby_Left_Menu, true);
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket)) {
        // Press passes over the lock, so the guide can lead into RVR or the trader while their
        // gates are still shut.
        if (p->nButtonIdx == 1002) m_pMission->Press();
        if (p->nButtonIdx == 1006) m_pRVR->Press();
        if (p->nButtonIdx == 1014) m_pTrafficker->Press();
    }
    if (As<_Msg4Client_Test_All_Menu_Open>(pThePacket)) CheckButtonLockMain();
    if (As<_Msg4Client_Move_Lobby>(pThePacket)) {
        // Gates may have opened while the player was elsewhere, so the locks are checked before
        // the guide is told of the view.
        CheckButtonLockMain();
        K7DAziMgr::m_pUIGuideMgr()->OnViewChange(UIVIEW::LOBBY);
        PointGuideAt(1);
        SetVoices(true);
    }
    if (auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket); // the town is called for, or something in its place
        p && p->bIsEnable == (p->szRTTName == UI_Main_Town_RTT::kName))
        SetVoices(p->bIsEnable);
}

void UI_Lobby::MSG_SM_K7_Msg_FormationInvite(const SM_K7_Msg_FormationInvite& msg) {
    // Both pilots must be in the message, and the invitation must be for this player; otherwise it
    // is ignored without a word.
    if (!msg.FromPCInfo || !msg.ToPCInfo || msg.ToPCInfo->nPilotIdx != K7DAziMgr::GetMyPilotIdx()) return;
    if (K7DAziMgr::pData()->formationdata.isFormation()) return;
    // The player answers long after this handler has returned, so the callback holds on to the
    // message through Keep instead of a reference.
    UI_Common_Popup::SetPopup(
        Say::AMessage, Lang(Say::InvitesYouToParty, Verbatim(msg.FromPCInfo->szNickName)),
        [p = Keep(msg)] { _MsgMgr::ReqFormationInviteAccept(p->nFormationIdx, p->FromPCInfo->nPilotIdx); });
}

void UI_Lobby::MSG_SM_K7_Msg_UIGuide(const SM_K7_Msg_UIGuide& msg) { // brings up what its arrow points at
    constexpr int32_t kInBottomMenu[] = {1, 2, 6, 11, 13, 14, 17, 18};
    if (msg.nErrCode != ERRCODE::SUCCESS) return;
    // A sub guide goes on inside a window that is open, so only a main step clears the screen.
    if (!msg.bIsSubGuide) Post<_Msg4Client_Close_All_Close>();
    if (std::ranges::count(kInBottomMenu, msg.nUIGuideIdx) && !_gValueMgr::IsUIAnimationPlaying()) ShowBottomMenu(true);
    // Steps 22 to 24. Unfold clears the opened flag before it presses, so the toggle ends open
    // even if the menu was open already.
    if (UI_MainButton_Challenge_Menu::IsOfferedBy(msg.nUIGuideIdx)) m_pChallenge_Button->Unfold();
}

// -- Drawing

void UI_Lobby::DoInsertChat() {
    // Asks for as many lines as the preview has rows. The invitation to chat shows only when there
    // is no history to fill them.
    const bool bHasAny = UI_Chatting_Popup_ListItem::ShowHistory(m_lstChatz, CHAT_TYPE::ALL, m_lstChatz.size());
    SetLabelText(lbl_Chatting_Hint, bHasAny ? "" : Lang(Say::TapHereToChat));
}

void UI_Lobby::UpdateView_Main() {
    auto& me = *K7DAziMgr::pPCInfo();
    const PlaneData plane = K7DAziMgr::GetMyPlane(-1);
    SetLabelText(lbl_Hangar_PlaneName, plane.infoAirplane ? Lang(plane.infoAirplane->nAirplaneNameIdx) : "");
    m_pPlane_Gauges->Set(PlaneStats(plane));

    // A level without a row in the table gives a maximum of 0, so 12 units of fuel would read
    // 12/0.
    auto* pLevel = Infoz<LevelInfo>(me.nLevel);
    SetLabelText(lbl_TobBar_Ghem, Amount(me.nGhem));
    SetLabelText(lbl_TobBar_Cash, Amount(me.nCash));
    SetLabelText(lbl_TobBar_Fuel, Format("{0}/{1}", me.nFuel, pLevel ? pLevel->nMaxFuel : 0));
    SetPlainText(lbl_TobBar_NickName, me.szNickName);
    SetLabelText(lbl_TopBar_Level, Format("Lv.{0}", me.nLevel));
    SetTexture(txr_Classes_Texture, ClassIconOf(me.nLevel));
    // Null both when no medal is worn and when its item is not in the table; either way name and
    // icon are emptied.
    auto* pMedal = me.equippedMedal() ? Sheet<ItemInfo>().Find(me.equippedMedal()->nInfoIdx) : nullptr;
    SetLabelText(lbl_TobBar_MedalName, pMedal ? Lang(pMedal->nName_Idx) : "");
    SetTexture(txr_Lobby_MedalIcon, pMedal ? std::string_view(pMedal->szIconName) : "");

    SetTexts({{lbl_Bottom_Menu_Text, Say::Menu}, {lbl_Airplane_List_Text, Say::HeroList}});
    // The reply to the share reward raises the refresh flag, so the button goes at that redraw
    // once the reward can no longer be had.
    SetActive(m_pShareMovie.pref(), K7DAziMgr::pUserData()->older->IsAbleLinkShareReward());
    DoInsertChat();
    UpdateAds();
    UpdateIdleGauge();
    UpdateClocks();
    PointGuideAt(1);
}
}
