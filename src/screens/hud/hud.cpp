/*
 * Ties the HUD's buttons to their actions and starts its repeating jobs. ListFeatures builds one
 * table of buttons, captions, locks and dots, and gives a handler to the rows that open a window;
 * InitSetting wires the rest. Handlers mostly send a request, open a window or set a flag, and ask
 * for a redraw through m_bNeedRefresh instead of drawing themselves. OnShow starts the timers for
 * notices and post, while the watch for an idle player starts once the buttons are wired.
 */
#include "hud.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/option_value_mgr.h"
#include "battle/units/unit_main_player.h"
#include "boss_menu.h"
#include "platform/ad_mgr.h"
#include "scenes/notices/system_notice.h"
#include "screens/shop/refills.h"
#include "service/request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/hud.h"
#include "texts/quests.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_InGame_Base)

void UI_InGame_Base::ListFeatures() {
    using enum VDL_UINOTI_POS;
    // A row with a null popup gets its handler in InitSetting: the bosses, the VIP button and the
    // four potions. Caption index -1 goes with a null label. Fields left out keep their defaults:
    // no lock, no item, no dot.
    m_lstFeaturez = {
        {btn_InGame_Inventory, "UI_Inventory_Popup", lbl_InGame_Inventory, Say::Pack, INVENTORY},
        {btn_InGame_Upgrade, "UI_WeaponLab_Popup", lbl_InGame_Upgrade, Say::HarnessButton, UPGRADE,
         trn_InGame_Upgrade_Lock},
        {btn_InGame_SkillLab, "UI_InGame_SkillLab_Popup", lbl_InGame_SkillLab, Say::SkillsButton, SKILLLAB,
         trn_InGame_SkillLab_Lock},
        {btn_InGame_Mercenary, "UI_Mercenary_Popup", lbl_InGame_Mercenary, Say::CompanionsButton, MERCENARY,
         trn_InGame_Mercenary_Lock},
        {btn_InGame_Forging, "UI_Forging_Popup", lbl_InGame_Forging, Say::Forge, FORGING, trn_InGame_Forging_Lock},
        {btn_InGame_Promotion, "UI_Character_Promotion_Popup", lbl_InGame_Promotion, Say::PromotionButton, PROMOTION,
         trn_InGame_Promotion_Lock},
        {btn_InGame_SpecialSkill_Upgrade, "UI_SpecialSkill_Upgrade_Popup", lbl_InGame_SpecialSkill_Upgrade,
         Say::YourGuardian, GUARDIAN},

        {btn_InGame_Base_Dungeon, "UI_Dungeon", lbl_InGame_Base_Dungeon, Say::Dungeons, DUNGEON,
         trn_InGame_Base_Dungeon_Lock},
        {btn_InGame_Base_PVP, "UI_PVP_Popup", lbl_InGame_Base_PVP, Say::RingButton, PVP, trn_InGame_Base_PVPLock},
        {btn_InGame_Base_Boss, nullptr, lbl_InGame_Base_Boss, Say::Bosses, BOSS, trn_InGame_Base_BossLock},
        {btn_InGame_Ranking, "UI_Ranking_Popup", lbl_InGame_Ranking, Say::Ranking, RANKING, trn_InGame_Ranking_Lock},
        {btn_InGame_Base_Dragon_Raid, "UI_DragonRaid_Popup", lbl_InGame_Base_Dragon_Raid, Say::HuntButton, DRAGONRAID,
         trn_InGame_Base_Dragon_Raid_Lock},
        {btn_InGame_QuickClear, "UI_InGame_QuickClear_Popup", lbl_InGame_QuickClear, Say::QuickMarch, FASTCOMBAT},

        {btn_InGame_Shop, "UI_Shop_Popup", lbl_InGame_Shop, Say::ShopButton, SHOP},
        {btn_InGame_Event, "UI_Event", lbl_InGame_Event, Say::EventsButton, EVENT},
        {btn_InGame_Gift, "UI_Gift", lbl_InGame_Gift, Say::PostButton, GIFT},
        {btn_InGame_DailyQuest, "UI_DailyQuest_Popup", lbl_InGame_DailyQuest, Say::DailyQuests, DAILY_QUEST},
        {btn_InGame_Challenge, "UI_7Day_Challenge", lbl_InGame_Challenge, Say::SevenDaysButton, CHALLENGE},
        {btn_InGame_System_Notice, "UI_System_Notice_Popup", lbl_InGame_System_Notice, Say::WhatsNew, SYSTEMOPENREWARD},
        {btn_InGame_FirstCharge, "UI_InGame_FirstCharge_Popup", lbl_InGame_FirstCharge, Say::FirstBuy, FIRSTCHARGE},
        {btn_InGame_MemberShip, "UI_InGame_MemberShip", lbl_InGame_MemberShip, Say::MembershipButton, MEMBERSHIP},
        {btn_InGame_Option, "UI_Option_Popup", nullptr, -1, OPTION},
        {btn_TopBar_Vip, nullptr, nullptr, -1, VIP_LEVELUP},

        {btn_InGame_Potion, nullptr, lbl_InGame_Potion_Count, Say::BrothLeft, POTION, trn_InGame_Potion_Lock,
         Int(ITEMIDX::HP_POTION)},
        {btn_InGame_EXP_Potion, nullptr, lbl_InGame_EXP_Potion_EXP, Say::TeaLeft, EXP_POTION,
         trn_InGame_EXP_Potion_Lock, Int(ITEMIDX::EXP_POTION)},
        {btn_InGame_ATK_Potion, nullptr, lbl_InGame_ATK_Potion_Count, Say::GingerFireLeft, ATKBUFF_POTION,
         trn_InGame_ATK_Potion_Lock, Int(ITEMIDX::ATKBUFF_POTION)},
        {btn_InGame_Mercenary_Resurrection_Potion, nullptr, lbl_InGame_Mercenary_Resurrection_Potion_Count,
         Say::SmellingSaltsLeft, MERCENARY_RESPAWN_POTION, trn_InGame_Mercenary_Resurrection_Potion_Lock,
         Int(ITEMIDX::MERCENARY_RESPAWN_POTION)}};
    for (auto& feature : m_lstFeaturez) {
        // The popup's name is copied into the handler, so the handler does not depend on the row
        // staying where it is in the vector.
        if (feature.szPopup) SetButtonEvent(feature.pButton, [szPopup = feature.szPopup] { OpenPopup(szPopup); });
        // The dot is found by its place in the layout, not by its name. If none lies within the
        // button pDot stays null, and if several do the last in the list wins.
        for (auto& dot : m_lstCommon_Noticez)
            if (dot.pref()->GetTransform().IsWithin(feature.pButton->GetTransform())) feature.pDot = dot;
    }
}

void UI_InGame_Base::InitSetting() {
    // The handlers below capture the request object itself through this reference, not the local
    // name. They remain valid after this method returns, for as long as that object lives.
    auto& req = *K7DAziMgr::pRequest();
    ListFeatures();
    SetButtonEvent(btn_InGame_Quest, [] { OpenPopup("UI_Quest_Popup"); });
    SetButtonEvent(btn_InGame_Special_Skill_QuickUse, [] { OpenPopup("UI_Special_Skill_QuickUse_Popup"); });
    SetButtonEvent(btn_Dungeon_Buff, [] { OpenPopup("UI_PVP_Buff_Popup", {.bOption = false}); }); // not the arena's
    SetButtonEvent(btn_CashAdd, [] { OpenStore(Currency::CASH, false); });
    SetButtonEvent(btn_GhemAdd, [] { OpenStore(Currency::GHEM, false); });
    SetButtonEvent(btn_TopBar_Vip, [&req] {
        // Reports the VIP dot as seen before the window opens.
        req.ReqUINotiChecked(VDL_UINOTI_POS::VIP_LEVELUP);
        OpenPopup("UI_VIP_Popup");
    });
    SetButtonEvent(btn_Pause, [] {
        UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, Say::LeaveTheRoad,
                                  [] { World::Current()->quit = true; });
    });

    // The slot number is captured by value, since the loop variable is gone by the time of a tap.
    for (size_t i = 0; i < m_lstSkill_Buttonz.size(); ++i)
        SetButtonEvent(m_lstSkill_Buttonz[i], [this, i] { OnClick_Btn_InGame_Base_Skill(i); });
    SetButtonEvent(btn_InGame_Base_AutoSkill, [this] {
        m_bAutoSkill = !m_bAutoSkill;
        m_bNeedRefresh = true;
    });
    SetButtonEvent(btn_InGame_Special_Skill, [] {
        // The tap only leaves a flag on the hero. With no hero on the field it is lost.
        if (auto* pHero = Unit_MainPlayer::Instance()) pHero->m_bIsGuardianAttack = true;
    });
    SetPotionEvent(btn_InGame_Potion, Offers::kPotion, [&req] { req.ReqVDLPotionUse(); });
    SetPotionEvent(btn_InGame_EXP_Potion, Offers::kExpPotion, [&req] { req.ReqVDLExpPotionUse(); });
    SetPotionEvent(btn_InGame_ATK_Potion, Offers::kAttackPotion, [&req] { req.ReqVDLAtkBuffPotionUse(); });
    SetButtonEvent(btn_InGame_Mercenary_Resurrection_Potion, [this] { m_bNeedRefresh = true; }); // they drink it alone

    SetButtonEvent(btn_ChallengeBoss, _MsgMgr::ReqStartBossWave);
    SetButtonEvent(btn_InGame_Base_Boss, [this] { m_pInGame_BossMenu->Toggle(); });
    SetButtonEvent(btn_TimeBoss_Appear, [&req] {
        // The boss is asked for at the tap and not at the last redraw, so a button left over from
        // a closed boss starts nothing.
        if (K7DAzi::Util::IsTimeBossOpen()) req.ReqStartTimeBossDungeon();
    });
    SetButtonEvent(btn_WorldBoss_Appear, [&req] {
        // The open boss also supplies the index for the request, so the result is kept and not
        // just tested.
        if (auto boss = K7DAzi::Util::IsWorldBossOpen()) req.ReqStartWorldBossDungeon(boss->nBossIdx());
    });
    SetButtonEvent(btn_Dungeon_Exit, [&req] { req.ReqCloseDungeon(); });

    // Registered before the button gets its handler, because OnClick_Btn_AD_Reward looks the
    // cooldown up by this name and does nothing without it.
    _CoolTimeMgr::Instance()->AddCoolTime(m_szCoolTime_AD_Reward_Gauge, 90, true);
    SetButtonEvent(btn_AD_Reward, [this] { OnClick_Btn_AD_Reward(); });
    SetButtonEvent(btn_AD_Reward_02, [] { // hidden. It pays whatever the last advertisement paid
        Post<_Msg4Client_AD>([](auto& msg) { msg.nAdCmd = ENUM_AD_CMD::VIDEO_ADS_REWARDEDVIDEO; });
        // Both advertisement buttons share this cooldown, so a tap here makes the other one wait
        // too.
        _CoolTimeMgr::Instance()->StartCoolTime(m_szCoolTime_AD_Reward_Gauge);
    });

    auto& my = *K7DAziMgr::pUserData();
    // Copies the player's saved choices into the option values, so that both agree from the start.
    OptionValueMgr::bIsEXPPortionAutoUse(my.IsExpPotionAuto());
    OptionValueMgr::bIsATKBUFPortionAutoUse(my.IsAtkBuffPotionAuto());
    // This choice is saved as a number and not as a yes or no: 0 means off, anything above it on.
    OptionValueMgr::bIsHpPortionAutoUse(my.GetHPPotionAutoUseHPCfg() > 0);
    OptionValueMgr::bIsAutoSave(my.IsAutoSave());
    _gValueMgr::Instance()->m_trnTarget4SpecialSkill = trn_InGame_Special_Skill_Effect_Position;
    req.ReqVDLPVPList();
    Restart("Timer_Idle_Ads", Timer_Idle_Ads());
}

void UI_InGame_Base::FrameWorkInit() {
    constexpr int32_t kRows[] = {0, 3, 2, 4, 5, 7, 8, 19, 1, 16, 17, 18, 6, 10, 24, 25, 26, 27}; // SystemOpenRewardInfo
    // The position in kRows picks the toast: the eighth entry, 19, goes to pref_System_Notice08.
    // There are 18 entries for 18 toasts, and a longer table would run past the list.
    for (size_t i = 0; i < std::size(kRows); ++i) m_lstSystem_Noticez[i]->SetData(kRows[i]);
}

void UI_InGame_Base::OnShow() {
    Every(
        1, [this] { OpenNextNotice(); }, "OpenNextNotice");
    Every(
        1, [this] { TellStrongerSkill(); }, "TellStrongerSkill");
    // The menu starts folded whenever the HUD is shown, even if it was open before.
    m_pInGame_BossMenu->Hide();
    // Both are put away here, so that neither stands on the screen before its moment comes.
    SetActive(trn_InGame_Potion_UseEffect, false);
    SetActive(trn_Auto_Save_Complete, false);
    _MsgMgr::ReqPostBox();                      // a letter may have waited for him
    Every(300, _MsgMgr::ReqPostBox, "PostBox"); // the rankings pay by post, and nobody knocks
    FrameWorkSetting();
    UpdateView_Main();
}

void UI_InGame_Base::SetPotionEvent(UIButton* pButton, const Offer& offer, Dele_VoidCallback drink) {
    // Offer and action are copied into the handler, which outlives this call.
    SetButtonEvent(pButton, [this, offer, drink = std::move(drink)] {
        // The count is read at the tap, so the last potion still gets drunk and the next tap opens
        // the offer instead. With a count of 1 the drink runs; with 0 the offer opens.
        if (K7DAziMgr::pUserData()->GetItemCnt(offer.nItemInfoIdx) < 1)
            offer.Open();
        else
            drink();
        m_bNeedRefresh = true;
    });
}

// A tap on a skill that is not ready is not remembered. A slot without a skill has no cooldown.
void UI_InGame_Base::OnClick_Btn_InGame_Base_Skill(size_t nSlot) {
    auto* pCoolTime = _CoolTimeMgr::Instance()->GetCoolTime(m_szCoolTime_Skill_Gaugez[nSlot]);
    // The tap only sets a flag for its slot, and only while auto skill is off. The gauge must be
    // exactly full: at 0.9 the tap is dropped.
    if (!m_bAutoSkill && pCoolTime && pCoolTime->m_fFillRate() == 1) m_bClicked_Skillz[nSlot] = true;
}

void UI_InGame_Base::OnClick_Btn_AD_Reward() {
    auto& coolTimes = *_CoolTimeMgr::Instance();
    auto* pCoolTime = coolTimes.GetCoolTime(m_szCoolTime_AD_Reward_Gauge);
    // The order matters: Watch comes last, so no advertisement is asked for while the cooldown
    // runs. The cooldown starts again only if Watch returns true, so a failed attempt costs no
    // wait.
    if (pCoolTime && pCoolTime->m_fRemainTick() <= 0 && _AdMgr::Watch(ENUM_AD_POSITION::AD_COMMON_BUTTON))
        coolTimes.StartCoolTime(m_szCoolTime_AD_Reward_Gauge);
}

// The next touch takes the banner away again.
Routine UI_InGame_Base::Timer_Idle_Ads() {
    constexpr double kIdleSeconds = 120;
    // The first look comes after the full idle time, since the player cannot have been idle for
    // longer than that before; from then on there is one each second. The loop has no end of its
    // own.
    for (co_await Seconds(kIdleSeconds);; co_await Seconds(1)) {
        auto* pAds = AdMobMgr::Instance();
        // Counts from the last touch in game time. After a touch at 50 the player is still active
        // at 169 and idle from 170 on.
        const bool bIsIdle = Clock::GameTime() - _gValueMgr::Instance()->m_fScreenClickTime >= kIdleSeconds;
        // The manager is fetched anew on each round and may be null. The check of the banner keeps
        // a long idle spell from asking for it every second.
        if (bIsIdle && pAds && !pAds->m_bIsBannerShow) pAds->ShowBannerAd();
    }
}
}
