/*
 * Redraws the HUD from the present state of hero, room and clocks. LateUpdate runs at most one
 * redraw a frame, when something has set m_bNeedRefresh; UpdateView_Main then switches the panels
 * by battle mode, draws the common parts through UpdateView_Base, and adds UpdateView_Dungeon when
 * the hero is away from the field. The parts read their values afresh and write them straight into
 * labels, gauges and pictures. Texts that depend on nothing but the language are set apart from
 * this, in FrameWorkSetting.
 */
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "battle/units/unit_npc_vehicle.h"
#include "hud.h"
#include "records/battle_room.h"
#include "service/battle_questions.h"
#include "service/ui_noti.h"
#include "state/main_quest.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/skills.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/hud.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// Any message may change what is shown, and a fight brings many in one frame: they share one redraw.
void UI_InGame_Base::LateUpdate() {
    // The order of the two tests counts: a hidden window keeps its request until it is shown. The
    // flag falls before the drawing, so a request made meanwhile is kept for the next frame.
    if (m_bIsShow && std::exchange(m_bNeedRefresh, false)) UpdateView_Main();
}

// What changes only with the language.
void UI_InGame_Base::FrameWorkSetting() {
    // Called when DoMsg sees the language change. The other texts follow with the redraw that the
    // same packet asks for.
    SetTexts({{lbl_TobBar_AttackPower, Say::HeroPower},
              {lbl_Skill_Name_AutoSkill, Say::SkillsByThemselves},
              {lbl_InGameBase_Special_Skill_Name, Say::Guardian},
              {lbl_InGame_Special_Skill_Charge, Say::OnYourCall},
              {lbl_InGame_Special_Skill_Auto, Say::GuardianByItself},
              {lbl_InGame_Special_Skill_QuickUse_Quick, Say::KeepWatch},
              {lbl_InGame_EXP_Potion_Percent, Say::TeaEffect},
              {lbl_InGame_ATK_Potion_Percent, Say::GingerFireEffect},
              {lbl_TimeBoss_Appear, Say::ClockmothIsIn},
              {lbl_WorldBoss_Appear, Say::GreatUnlitIsNear},
              {lbl_Dungeon_Exit, Say::LeaveDungeon},
              {lbl_Dungeon_Buff, Say::DungeonBlessing},
              {lbl_Dungeon_Buff_Recommand, Say::BlessingWorthIt},
              {lbl_DragonRaid_Damage, Say::DamageInHunt}});
}

void UI_InGame_Base::UpdateView_Main() {
    if (!m_bIsReady) return;
    using enum VDL_BATTLE_MODE;
    const auto nMode = K7DAziMgr::pUserData()->GetVDLCurrentBattleMode();
    // Modes are told apart by range, so the dungeons, and likewise the boss dungeons, have to stay
    // next to each other in the enum.
    const bool bIsDungeon = nMode >= DUNGEON_1 && nMode <= DUNGEON_5;
    const bool bIsBoss = nMode >= BOSSDUNGEON_1 && nMode <= BOSSDUNGEON_3;
    const bool bIsAway = bIsDungeon || bIsBoss || nMode == DRAGONRAID || nMode == PVP_NORMAL;
    SetActive(trn_InGame_Base_Menu, nMode == FIELDBATTLE);
    SetActive(trn_InGame_Base_Dungeon, bIsAway);
    SetActive(trn_Dungeon_Menu, bIsDungeon || bIsBoss);
    SetActive(trn_InGame_Base_Boss, bIsBoss);
    SetActive(trn_InGame_Base_DragonRaid, nMode == DRAGONRAID);
    UpdateView_Base();
    if (bIsAway) UpdateView_Dungeon();
}

// Runs in the field and away alike, so life, skills and potions stay right inside a dungeon too.
void UI_InGame_Base::UpdateView_Base() {
    UpdateView_Hero();
    UpdateView_Skills();
    UpdateView_Potions();
    UpdateView_Road();
    UpdateView_FieldBoss();
    UpdateView_Features();
}

void UI_InGame_Base::UpdateView_Hero() {
    auto& my = *K7DAziMgr::pUserData();
    SetPlainText(lbl_TobBar_NickName, my.pcinfo->szNickName);
    SetLabelText(lbl_TopBar_Level, Lang(Say::Level, my.nLevel()));
    SetLabelText(lbl_InGame_Player_Vip, Lang(Say::VIPBadge, my.nVIPGrade()));
    SetLabelText(lbl_InGame_Player_Promotion, Lang(Say::RankAndTitle, my.nPromotion(), my.szPromotionClassName()));
    SetLabelText(lbl_TobBar_AttackPower_Value, Amount(my.GetVDLTotalPower()));
    SetLabelText(lbl_TobBar_Ghem, Amount(my.nGhem()));
    SetLabelText(lbl_TobBar_Cash, Amount(my.nCash()));
    SetLabelText(lbl_InGame_EXP, Lang(Say::PercentExperience, Amount(my.pcinfo->nExp)));
    if (auto* pLevel = Infoz<LevelInfo>(my.nLevel()))
        SetGauge(spr_ExpGraph_GraphBar, double(my.pcinfo->nLvExp), pLevel->nDegreeExp);
    else
        DebugEx::LogWarning("ERR~~!! TempLevelInfo == null [{0}]", my.nLevel());

    auto showPortrait = [this](UITexture* pPicture, const Unit_Base* pUnit) {
        auto* pInfo = pUnit ? pUnit->m_pAirplaneInfo() : nullptr;
        SetTexture(pPicture, pInfo ? pInfo->szPortraitTexture : Text());
    };
    auto* pHero = Unit_MainPlayer::Instance();
    showPortrait(txr_Chratar_Portait, pHero);
    // Number and bar as the room has them: a level or a new stage fills his life there first.
    const auto pLife = pHero ? pHero->m_pMissionPCInfo() : nullptr;
    // Without pLife the number goes to 0, while the bar keeps its last length.
    SetLabelText(lbl_InGame_HP, Lang(Say::HeroLife, Amount(pLife ? pLife->nNowHP : 0)));
    if (pLife) SetGauge(spr_HP_GraphBar, pLife->fNowHpRatio(), 1);
    for (size_t i = 0; i < m_lstMercenary_Portraitz.size(); ++i) {
        // Slot 0 is MERCENARY1 and slot 1 the value after it, so the enum must keep the
        // mercenaries in a row, and the other lists indexed here need at least as many entries as
        // the portraits.
        const auto nPos = ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + int32_t(i));
        const int32_t nSeconds = K7DAzi::Util::GetRemainMercenaryRespawnSec(nPos);
        auto* pMercenary = pHero ? pHero->m_Mercenaryz[i].get() : nullptr;
        if (pMercenary || nSeconds <= 0) showPortrait(m_lstMercenary_Portraitz[i], pMercenary); // a fallen one's stays
        SetActive(m_lstMercenary_Respawnz[i], nSeconds > 0);
        SetLabelText(m_lstMercenary_Respawn_Timez[i], Lang(Say::SecondsUntilBack, nSeconds));
    }
}

void UI_InGame_Base::ShowCoolTime(const CoolTimeData* pCoolTime, UIBasicSprite* pGauge, UILabel* pSeconds) {
    // Rounded, so the last half second shows no number while the gauge still fills: 2.4 reads 2,
    // 0.4 reads nothing. Without a clock the gauge is full and the label empty, as for a skill
    // that is ready.
    const auto nSeconds = pCoolTime ? std::lrint(pCoolTime->m_fRemainTick()) : 0; // halves to the even one
    pGauge->type = SpriteType::Filled;
    pGauge->fillDirection = FillDirection::Radial360;
    SetGauge(pGauge, pCoolTime ? pCoolTime->m_fFillRate() : 1, 1);
    SetLabelText(pSeconds, nSeconds ? std::to_string(nSeconds) : "");
}

// What is locked names the stage that opens it. In grey: faded letters would drown in their outline.
void UI_InGame_Base::SetCaption(UILabel* pCaption, const std::string& szName, VDL_UINOTI_POS nPos, bool bIsLocked) {
    SetLabelText(pCaption, bIsLocked ? Lang(Say::OpensAtStage, K7DAzi::Util::GetSystemOpenStage(nPos)) : szName);
    // Set in both cases, because the same caption is drawn again after its stage has been reached.
    pCaption->color = bIsLocked ? Color(0.72f, 0.69f, 0.78f, 1) : Color(0.96f, 0.91f, 0.8f, 1);
}

void UI_InGame_Base::UpdateView_Skills() {
    auto& my = *K7DAziMgr::pUserData();
    auto& coolTimes = *_CoolTimeMgr::Instance();
    for (size_t i = 0; i < m_lstSkill_Buttonz.size(); ++i) {
        auto* pSkill = my.GetEquippedSkill(ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::SKILL1) + int32_t(i))).infoSkill;
        // Icon and gauge get the same picture, and ShowCoolTime below then cuts the gauge's to the
        // share that has recovered.
        for (auto& pPicture : {m_lstSkill_Iconz[i], m_lstSkill_Gaugez[i]})
            SetTexture(pPicture, pSkill ? std::string_view(pSkill->szSkillIconName) : "Skill_Slot_Empty");
        const auto nSlot = VDL_UINOTI_POS(Int(VDL_UINOTI_POS::SKILLSLOT_1) + int32_t(i));
        // A skill that hangs there makes the hook count as open, whatever IsSystemOpen says.
        const bool bIsLocked = !pSkill && !K7DAzi::Util::IsSystemOpen(nSlot);
        SetActive(m_lstSkill_Lockz[i], bIsLocked);
        // The empty hooks have their texts in a row: the third, with i at 2, reads EmptyHook + 2.
        SetCaption(m_lstSkill_Namez[i], Lang(pSkill ? pSkill->nName_Idx : Say::EmptyHook + int32_t(i)), nSlot,
                   bIsLocked);
        ShowCoolTime(coolTimes.GetCoolTime(m_szCoolTime_Skill_Gaugez[i]), m_lstSkill_Gaugez[i],
                     m_lstSkill_CoolTimez[i]);
    }
    SetActive(trn_InGame_Base_AutoSkill, K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::SKILLLAB));
    SetActive(trn_Skill_AutoSkill_On, m_bAutoSkill);
    SetActive(trn_Skill_AutoSkill_Off, !m_bAutoSkill);

    const SkillData guardian(my.pcinfo->dicEquipped->equippedGuardian());
    const bool bIsGuardianHere = guardian && !K7DAzi::Util::IsVDLPVP(); // none strikes in the ring
    SetActive(trn_InGame_Base_SpecialSkill, bIsGuardianHere);
    if (!bIsGuardianHere) return;
    for (UITexture* pPicture : {txr_InGame_Special_Skill.get(), txr_InGame_Special_Skill_Gauge.get()})
        SetTexture(pPicture, guardian.infoSkill ? guardian.infoSkill->szPortaitImage : Text());
    ShowCoolTime(coolTimes.GetCoolTime(m_szCoolTime_SpecialSkill_Gauge), txr_InGame_Special_Skill_Gauge,
                 lbl_InGameBase_Special_Skill_CoolTime);
    // Three cases follow from this. Above 0 the guardian acts by itself and the label counts down;
    // below 1 the call button can show, and the label says Free with a dot if the next hour costs
    // 0, or stays empty if it has a price.
    const int32_t nAutoSeconds = my.GetVDLGuardianAutoRemainSec();
    // Reads the fill that ShowCoolTime has just written, so it has to come after that call. With
    // an older fill the button would lag a redraw behind.
    SetActive(trn_InGame_Special_Skill_Use, nAutoSeconds < 1 && *txr_InGame_Special_Skill_Gauge->fillAmount == 1);
    SetActive(trn_InGame_Special_Skill_Charge, nAutoSeconds < 1);
    SetActive(trn_InGame_Special_Skill_QuickUse_Effect, nAutoSeconds > 0);
    const bool bIsNextHourFree = nAutoSeconds < 1 && my.GetVDLGuardianAutoCashPrice() == 0;
    const std::string szNextHour = bIsNextHourFree ? Lang(Say::Free) : "";
    SetLabelText(lbl_InGame_Special_Skill_QuickUse_Time,
                 nAutoSeconds > 0 ? HoursMinutesSeconds(nAutoSeconds) : szNextHour);
    m_pCommon_Notice_QuickUse->SetDot(bIsNextHourFree);
}

void UI_InGame_Base::UpdateView_Potions() {
    auto& my = *K7DAziMgr::pUserData();
    SetActive(trn_InGame_Potion_Auto, // also once its stage has switched it on
              my.GetHPPotionAutoUseHPCfg() > 0 && !K7DAzi::Util::IsVDLPVP());
    SetActive(trn_InGame_Mercenary_Resurrection_Potion_Auto, my.IsMercenaryRespawnPotionAuto());
    SetActive(trn_EXP_Potion_Label, K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::EXP_POTION));
    SetActive(trn_InGame_EXP_Potion_Auto, my.GetExpPotionRemainSec() > 0);
    SetLabelText(lbl_InGame_EXP_Potion_Time, HoursMinutesSeconds(my.GetExpPotionRemainSec()));
    SetActive(trn_ATK_Potion_Label, K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::ATKBUFF_POTION));
    SetActive(trn_InGame_ATK_Potion_Auto, my.GetAtkBuffPotionRemainSec() > 0);
    SetLabelText(lbl_InGame_ATK_Potion_Time, HoursMinutesSeconds(my.GetAtkBuffPotionRemainSec()));
}

// Monsters wear no plates, but the fight with a stage's boss is long enough to ask how it stands.
void UI_InGame_Base::UpdateView_FieldBoss() {
    // Looked up again at each redraw and not kept, so a boss who has died since is not touched.
    const auto* pBoss = FindFieldBoss();
    SetActive(trn_FieldBoss, pBoss);
    if (!pBoss) return;
    SetGauge(spr_FieldBoss_HP, pBoss->m_fRemainHp(), 1);
    SetLabelText(lbl_FieldBoss_HP, Lang(Say::HeroLife, Amount(pBoss->m_nNowHp)));
}

void UI_InGame_Base::UpdateView_Road() {
    auto& my = *K7DAziMgr::pUserData();
    SetLabelText(lbl_InGame_Step, Lang(Say::PresentStage, my.nBattleStage()));
    SetActive(trn_ChallengeBoss_Able, K7DAzi::Util::IsFieldBossWaveStartAble());
    UpdateView_BossCall();
    SetActive(trn_TimeBoss_Appear, K7DAzi::Util::IsTimeBossOpen());
    // Empty when no world boss is there; and one that is there may still lack infoAirplane, which
    // is asked separately.
    const auto boss = K7DAzi::Util::IsWorldBossOpen();
    SetActive(trn_WorldBoss_Appear, boss.has_value());
    SetTexture(txr_WorldBoss_Portrait, boss && boss->infoAirplane ? boss->infoAirplane->szPortraitTexture : Text());

    const auto quest = VDLQuestData::Instance();
    SetActive(btn_InGame_Quest, quest.infoQuest != nullptr);
    SetLabelText(lbl_InGame_Quest_MainTitle, quest.szTitle());
    SetLabelText(lbl_InGame_Quest_MainContext, quest.szDesc());
    m_pCommon_Notice_Quest->SetDot(quest.bIsRewardAble());

    // The button rests after a tap, the reward after it was paid: the player waits for the later of the two.
    const auto next = my.GetNextMovieAdReward();
    auto* pRest = _CoolTimeMgr::Instance()->GetCoolTime(m_szCoolTime_AD_Reward_Gauge);
    // With 30 of 120 seconds left the bar stands at 0.75. If the button itself has 40 seconds to
    // rest, those win and bring their own fill. The two max calls keep a negative wait out and
    // prevent a division by 0.
    double fSeconds = std::max(next.nRemainSec, 0), fFull = 1 - fSeconds / std::max(next.nCoolTimeSec, 1);
    if (pRest && pRest->m_fRemainTick() > fSeconds) {
        fSeconds = pRest->m_fRemainTick();
        fFull = pRest->m_fFillRate();
    }
    auto* pGift = next.infoReward; // null: that was the last one of the day
    SetLabelText(lbl_AD_Reward_Cost_Value,
                 pGift ? Lang(Say::AmberToGain, Amount(pGift->nCnt)) : Lang(Say::MoreToWatchTomorrow));
    SetLabelText(lbl_AD_Reward_Time_Value, pGift && fSeconds > 0 ? std::to_string(std::lrint(fSeconds)) : "");
    SetGauge(spr_AD_Button_CoolTime, pGift ? fFull : 0, 1);
}

void UI_InGame_Base::UpdateView_Features() {
    using namespace K7DAzi::Util;
    for (auto& feature : m_lstFeaturez) {
        auto holds = [&](bool (*rule)(VDL_UINOTI_POS)) { // the bosses' button stands for both of them
            using enum VDL_UINOTI_POS;
            // BOSS is not asked itself: it is open, or has a dot, as soon as WORLDBOSS or TIMEBOSS
            // is.
            return feature.nPos == BOSS ? rule(WORLDBOSS) || rule(TIMEBOSS) : rule(feature.nPos);
        };
        // A feature without a lock widget counts as open.
        const bool bIsLocked = feature.pLock && !holds(IsSystemOpen);
        const bool bIsIdle = feature.nPos == VDL_UINOTI_POS::POTION && IsVDLPVP(); // there is no broth in the ring
        // An idle button is switched off without being locked, which is why bIsLocked is passed
        // once more by itself.
        SetButtonEnable(feature.pButton, !bIsLocked && !bIsIdle, feature.pLock, bIsLocked);
        if (feature.pDot) feature.pDot->SetDot(holds(IsVDLUINoti));
        if (!feature.pCaption) continue;
        // Below 0 nItemInfoIdx stands for no item to count, and such a caption does not turn red
        // for want of one.
        const int32_t nCnt = feature.nItemInfoIdx < 0 ? 0 : K7DAziMgr::pUserData()->GetItemCnt(feature.nItemInfoIdx);
        const bool bIsPackFull = feature.nPos == VDL_UINOTI_POS::INVENTORY && K7DAziMgr::pUserData()->isInventoryFull();
        std::string szCaption = Lang(bIsPackFull ? Say::PackIsFull : feature.nCaptionIdx, nCnt);
        if (bIsPackFull || (feature.nItemInfoIdx >= 0 && !nCnt))
            szCaption = "[FF6A58]" + szCaption + "[-]"; // as a price too high
        // For a locked feature SetCaption drops this text and names the stage, red or not.
        SetCaption(feature.pCaption, szCaption, feature.nPos, bIsLocked);
    }
}

void UI_InGame_Base::UpdateView_Dungeon() {
    auto& my = *K7DAziMgr::pUserData();
    SetLabelText(lbl_Dungeon_Time, Lang(Say::SecondsLeft, my.GetRemainMissionTimerSec()));

    // If both stay 0, the gauges get 1 as their maximum and stand empty, and the label is blank
    // instead of 0 / 0.
    int32_t nNowHp = 0, nMaxHp = 0;
    K7DAzi::Util::GetDragonRaidBossRemainHP(nNowHp, nMaxHp);
    for (auto& pGauge : {txr_DragonRaid_HP_Gauge.get(), txr_Boss_HP_Gauge.get()})
        SetGauge(pGauge, nNowHp, std::max(nMaxHp, 1));
    SetLabelText(lbl_Boss_HP, nMaxHp ? Format("{0} / {1}", Amount(nNowHp), Amount(nMaxHp)) : "");
    SetLabelText(lbl_DragonRaid_Damage_Value, Amount(K7DAzi::Util::GetDragonRaidTotalDamage()));
    SetLabelText(lbl_DragonRaid_Name, m_pDragonRaidBoss ? Lang(m_pDragonRaidBoss->nAirplaneNameIdx) : "");
    SetTexture(txr_DragonRaid_Portrait, m_pDragonRaidBoss ? m_pDragonRaidBoss->szPortraitTexture : Text());

    const auto pRecord = my.GetVDLCurrentDungeonRecordData(); // against a boss nothing is counted, and nothing blessed
    SetActive(trn_Dungeon_Record, bool(pRecord));
    if (!pRecord) return;
    // Without an index it adds up the whole haul, with one just that item. For 3 of item 5, 2 of
    // item 7 and 4 more of item 5, count({}) gives 9 and count(5) gives 7.
    auto count = [&](std::optional<int32_t> nItemInfoIdx) {
        int64_t nCnt = 0;
        for (auto& pReward : pRecord->rewardz)
            if (!nItemInfoIdx || pReward->nInfoIdx == nItemInfoIdx) nCnt += pReward->nCnt;
        return Amount(nCnt);
    };
    SetActive(btn_Dungeon_Buff, !K7DAzi::Util::IsVDLDungeonOver());
    // What the next blessing adds, not what it comes to: from 0.1 to 0.25 reads 15.
    const float fBlessing = my.GetNextDungeonAttackBuffValue() - my.GetDungeonAttackBuffValue();
    SetLabelText(lbl_Dungeon_Buff_Value, Lang(Say::BlessedAttack, std::lrint(fBlessing * 100)));
    SetLabelText(lbl_Dungeon_KillCount, Lang(Say::MonstersFelledSoFar, Amount(pRecord->nKillCnt)));
    SetLabelText(lbl_Dungeon_RewardCount, Lang(Say::HaulSoFar, count({})));
    auto* pDungeon = Infoz<DungeonInfo>(my.GetVDLCurrentDungeonIdx());
    const auto itemz = K7DAziMgr::ParseStringToIntList(pDungeon ? pDungeon->szRewardItemInfoIdxz : Text(), ",");
    // More items than slots are logged and not shown: with 4 slots and 6 items, i runs over 4 and
    // 5. With fewer items the spare slots are hidden below.
    for (size_t i = m_lstIconSlotz.size(); i < itemz.size(); ++i) DebugEx::LogWarning("ERR~~!! switch (i) [{0}]", i);
    for (size_t i = 0; i < m_lstIconSlotz.size(); ++i) {
        SetActive(m_lstDungeon_ItemSlotz[i], i < itemz.size());
        if (i >= itemz.size()) continue;
        m_lstIconSlotz[i]->SetItemIcon(itemz[i], false);
        SetLabelText(m_lstDungeon_Materialz[i], count(itemz[i]));
    }
}
}
