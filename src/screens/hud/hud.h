// The HUD. The game never leaves the battle, so all else is reached from here and opens over it.
#pragma once
#include "battle/hud_role.h"
#include "core/enums.h"
#include <set>

namespace _Preset {
struct SM_K7_Msg_SimpleNoti;
}

namespace KVR7 {
class CoolTimeData;
class UI_FrameWork_IconSlot;
class UI_InGame_BossMenu;
class UI_System_Notice;
class Unit_Base;
struct Offer;

class UI_InGame_Base : public UI_BaseInGameHud {
    // The panels of the battle modes
    BOUND(Transform, trn_InGame_Base_Menu, trn_InGame_Base_Dungeon, trn_Dungeon_Menu, trn_InGame_Base_Boss,
          trn_InGame_Base_DragonRaid);

    // Hero, mercenaries, purse
    BOUND(UILabel, lbl_TobBar_NickName, lbl_TopBar_Level, lbl_TobBar_AttackPower, lbl_TobBar_AttackPower_Value,
          lbl_InGame_Player_Vip, lbl_InGame_Player_Promotion, lbl_InGame_HP, lbl_InGame_EXP, lbl_TobBar_Cash,
          lbl_TobBar_Ghem, lbl_Auto_Save_Complete);
    BOUND(UIButton, btn_CashAdd, btn_GhemAdd, btn_TopBar_Vip, btn_Pause);
    BOUND(UITexture, txr_Chratar_Portait);
    BOUND(UISprite, spr_HP_GraphBar, spr_ExpGraph_GraphBar);
    BOUND(Transform, trn_Auto_Save_Complete);
    BOUND_LIST(UITexture, m_lstMercenary_Portraitz, "txr_Mercenary_Portrait01..03");
    BOUND_LIST(Transform, m_lstMercenary_Respawnz, "trn_Mercenary_Respawn_CoolTime01..03");
    BOUND_LIST(UILabel, m_lstMercenary_Respawn_Timez, "lbl_Mercenary_Respawn_TimeValue01..03");

    // Skills and guardian
    BOUND_LIST(UIButton, m_lstSkill_Buttonz, "btn_InGame_Base_Skill01..04");
    BOUND_LIST(UITexture, m_lstSkill_Iconz, "txr_Skill_Icon01..04");
    BOUND_LIST(UITexture, m_lstSkill_Gaugez, "txr_Skill_CoolTime_Gauge01..04");
    BOUND_LIST(Transform, m_lstSkill_Lockz, "trn_Skill_Lock01..04");
    BOUND_LIST(UILabel, m_lstSkill_Namez, "lbl_Skill_Name_01..04");
    BOUND_LIST(UILabel, m_lstSkill_CoolTimez, "lbl_Skill_CoolTime_01..04");
    BOUND(Transform, trn_InGame_Base_AutoSkill, trn_Skill_AutoSkill_On, trn_Skill_AutoSkill_Off,
          trn_InGame_Base_SpecialSkill, trn_InGame_Special_Skill_Use, trn_InGame_Special_Skill_Charge,
          trn_InGame_Special_Skill_QuickUse_Effect, trn_InGame_Special_Skill_Effect_Position);
    BOUND(UIButton, btn_InGame_Base_AutoSkill, btn_InGame_Special_Skill, btn_InGame_Special_Skill_QuickUse);
    BOUND(UITexture, txr_InGame_Special_Skill, txr_InGame_Special_Skill_Gauge);
    BOUND(UILabel, lbl_Skill_Name_AutoSkill, lbl_InGameBase_Special_Skill_Name, lbl_InGameBase_Special_Skill_CoolTime,
          lbl_InGame_Special_Skill_Charge, lbl_InGame_Special_Skill_Auto, lbl_InGame_Special_Skill_QuickUse_Time,
          lbl_InGame_Special_Skill_QuickUse_Quick);

    // Potions
    BOUND(UIButton, btn_InGame_Potion, btn_InGame_EXP_Potion, btn_InGame_ATK_Potion,
          btn_InGame_Mercenary_Resurrection_Potion);
    BOUND(UILabel, lbl_InGame_Potion_Count, lbl_InGame_EXP_Potion_EXP, lbl_InGame_EXP_Potion_Time,
          lbl_InGame_EXP_Potion_Percent, lbl_InGame_ATK_Potion_Count, lbl_InGame_ATK_Potion_Time,
          lbl_InGame_ATK_Potion_Percent, lbl_InGame_Mercenary_Resurrection_Potion_Count);
    BOUND(Transform, trn_InGame_Potion_Auto, trn_InGame_Potion_Lock, trn_InGame_Potion_UseEffect,
          trn_InGame_EXP_Potion_Auto, trn_InGame_EXP_Potion_Lock, trn_EXP_Potion_Label, trn_InGame_ATK_Potion_Auto,
          trn_InGame_ATK_Potion_Lock, trn_ATK_Potion_Label, trn_InGame_Mercenary_Resurrection_Potion_Auto,
          trn_InGame_Mercenary_Resurrection_Potion_Lock);

    // The road: its stage, who calls there, the main quest, the advertisement that pays
    BOUND(UIButton, btn_ChallengeBoss, btn_TimeBoss_Appear, btn_WorldBoss_Appear, btn_InGame_Quest, btn_AD_Reward,
          btn_AD_Reward_02);
    BOUND(UILabel, lbl_InGame_Step, lbl_ChallengeBoss, lbl_TimeBoss_Appear, lbl_WorldBoss_Appear,
          lbl_InGame_Quest_MainTitle, lbl_InGame_Quest_MainContext, lbl_AD_Reward_Time_Value, lbl_AD_Reward_Cost_Value);
    BOUND(Transform, trn_ChallengeBoss_Able, trn_TimeBoss_Appear, trn_WorldBoss_Appear, trn_FieldBoss);
    BOUND(UISprite, spr_FieldBoss_HP);
    BOUND(UILabel, lbl_FieldBoss_HP);
    BOUND(UITexture, txr_WorldBoss_Portrait);
    BOUND(Transform, trn_ChallengeBoss_TooStrong);
    BOUND(UISprite, spr_AD_Button_CoolTime);

    // What a fall teaches
    BOUND(UIButton, btn_Fall);
    BOUND(UILabel, lbl_Fall, lbl_Fall_Advice);
    BOUND(UITexture, txr_Fall_Advice);

    // Features: to grow
    BOUND(UIButton, btn_InGame_Inventory, btn_InGame_Upgrade, btn_InGame_SkillLab, btn_InGame_Mercenary,
          btn_InGame_Forging, btn_InGame_SpecialSkill_Upgrade, btn_InGame_Promotion);
    BOUND(UILabel, lbl_InGame_Inventory, lbl_InGame_Upgrade, lbl_InGame_SkillLab, lbl_InGame_Mercenary,
          lbl_InGame_Forging, lbl_InGame_SpecialSkill_Upgrade, lbl_InGame_Promotion);
    BOUND(Transform, trn_InGame_Upgrade_Lock, trn_InGame_SkillLab_Lock, trn_InGame_Mercenary_Lock,
          trn_InGame_Forging_Lock, trn_InGame_Promotion_Lock);
    // ... to fight
    BOUND(UIButton, btn_InGame_Base_Dungeon, btn_InGame_Base_PVP, btn_InGame_Base_Boss, btn_InGame_Base_Dragon_Raid,
          btn_InGame_QuickClear, btn_InGame_Ranking);
    BOUND(UILabel, lbl_InGame_Base_Dungeon, lbl_InGame_Base_PVP, lbl_InGame_Base_Boss, lbl_InGame_Base_Dragon_Raid,
          lbl_InGame_QuickClear, lbl_InGame_Ranking);
    BOUND(Transform, trn_InGame_Base_Dungeon_Lock, trn_InGame_Base_PVPLock, trn_InGame_Base_BossLock,
          trn_InGame_Base_Dragon_Raid_Lock, trn_InGame_Ranking_Lock);
    // ... and gifts
    BOUND(UIButton, btn_InGame_Shop, btn_InGame_Event, btn_InGame_Gift, btn_InGame_DailyQuest, btn_InGame_Challenge,
          btn_InGame_System_Notice, btn_InGame_FirstCharge, btn_InGame_MemberShip, btn_InGame_Option);
    BOUND(UILabel, lbl_InGame_Shop, lbl_InGame_Event, lbl_InGame_Gift, lbl_InGame_DailyQuest, lbl_InGame_Challenge,
          lbl_InGame_System_Notice, lbl_InGame_FirstCharge, lbl_InGame_MemberShip);

    // Away from the road
    BOUND(Transform, trn_Dungeon_Record);
    BOUND(UIButton, btn_Dungeon_Exit, btn_Dungeon_Buff);
    BOUND(UILabel, lbl_Dungeon_KillCount, lbl_Dungeon_RewardCount, lbl_Dungeon_Time, lbl_Dungeon_Exit, lbl_Dungeon_Buff,
          lbl_Dungeon_Buff_Value, lbl_Dungeon_Buff_Recommand, lbl_DragonRaid_Name, lbl_DragonRaid_Damage,
          lbl_DragonRaid_Damage_Value, lbl_Boss_HP);
    BOUND(UITexture, txr_DragonRaid_Portrait, txr_DragonRaid_HP_Gauge, txr_Boss_HP_Gauge);
    BOUND_LIST(Transform, m_lstDungeon_ItemSlotz, "trn_Dungeon_ItemSlot_01..03");
    BOUND_LIST(UILabel, m_lstDungeon_Materialz, "lbl_Dungeon_Material_Value01..03");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..03");

    // Red dots, and the toasts that tell what a stage has opened
    SUB_LIST(UI_Common_Notice, m_lstCommon_Noticez,
             "pref_Common_Notice_Shop pref_Common_Notice_Event pref_Common_Notice_SkillLab "
             "pref_Common_Notice_FirstCharge pref_Common_Notice_Gift pref_Common_Notice_Ranking "
             "pref_Common_Notice_Challenge pref_Common_Notice_Upgrade pref_Common_Notice_Inventory "
             "pref_Common_Notice_Option pref_Common_Notice_Membership pref_Common_Notice_Forging "
             "pref_Common_Notice_Mercenary pref_Common_Notice_Promotion pref_Common_Notice_System_Notice "
             "pref_Common_Notice_Boss pref_Common_Notice_PVP pref_Common_Notice_Dungeon pref_Common_Notice_Potion "
             "pref_Common_Notice_DailyQuest pref_Common_Notice_SpecialSkill pref_Common_Notice_QuickClear "
             "pref_Common_Notice_VIP pref_Common_Notice_Dragon_Raid");
    SUB(UI_Common_Notice, m_pCommon_Notice_Quest);
    SUB(UI_Common_Notice, m_pCommon_Notice_QuickUse);
    SUB_LIST(UI_System_Notice, m_lstSystem_Noticez, "pref_System_Notice01..18");
    SUB(UI_InGame_BossMenu, m_pInGame_BossMenu);

    POPUPS(m_pBossDungeon_Menu, m_pInventory_Popup, m_pTimeBoss, m_pWorldBoss, m_pInGame_MemberShip, m_pOption_Popup,
           m_pSpecial_Skill_QuickUse_Popup, m_pPVP_Buff_Popup, m_pPVP_Reward_Popup, m_pPVP_Mission_Popup,
           m_pPVP_Top10_Popup, m_pTip_Popup, m_pItemUse_Popup, m_pMercenary_Popup, m_pDungeon_Result_Popup);
    POPUPS(m_pPVP_Result_Popup, m_pRanking_Popup, m_pInGame_Death_Notice_Popup, m_pInGame_QuickClear_Result_Popup,
           m_pCharacter_Promotion_Popup, m_pItem_Get_Result, m_pBattlePower_UP, m_pPurchase_Popup, m_pBuyResult_Popup,
           m_pLimited_Item_Popup, m_pDungeon_Reward_Popup, m_pInGame_Boss_Entrance, m_pName_Change_Popup);
    POPUPS(m_pDragonRaid_Popup, m_pAutoSave_Notice_Popup, m_pInGame_PVP_Ready, m_pVIP_Popup, m_pSales_Popup,
           m_pFrameWork_Item_Buy_Popup, m_pGuardian_Help_Popup);

public:
    static UI_InGame_Base* Instance() { return static_cast<UI_InGame_Base*>(UI_BaseInGameHud::Instance()); }
    static constexpr const char* m_szCoolTime_AD_Reward_Gauge = "m_szCoolTime_UI_InGame_Base_AD_Reward_Gauge";

    void UpdateView_Main() override;
    void OnSecond() override { m_bNeedRefresh = true; }
    void SetDragonRaidBoss(const AirplaneInfo& info) override { m_pDragonRaidBoss = &info; }
    void OnHeroFell() override;
    void LateUpdate() override;

private:
    // -- hud.cpp: what there is, and what a tap does
    struct Feature {
        UIButton* pButton;
        const char* szPopup; // that it opens; null: it has a handler of its own
        UILabel* pCaption;
        int32_t nCaptionIdx; // with the count, if it has an item
        VDL_UINOTI_POS nPos; // opens it, and gives it its red dot
        Transform* pLock = nullptr;
        int32_t nItemInfoIdx = -1;
        UI_Common_Notice* pDot = nullptr; // the one that the layout puts on the button
    };
    void InitSetting() override;
    void FrameWorkInit() override;
    void ListFeatures();
    void OnShow() override;
    void OnClick_Btn_InGame_Base_Skill(size_t nSlot);
    void OnClick_Btn_AD_Reward();
    void SetPotionEvent(UIButton*, const Offer&, Dele_VoidCallback drink);
    Routine Timer_Idle_Ads();
    std::vector<Feature> m_lstFeaturez;

    // -- hud_view.cpp
    void FrameWorkSetting() override;
    void UpdateView_Base();
    void UpdateView_Hero();
    void UpdateView_Skills();
    void UpdateView_Potions();
    void UpdateView_FieldBoss();
    void UpdateView_Road();
    void UpdateView_Features();
    void UpdateView_Dungeon();
    void ShowCoolTime(const CoolTimeData*, UIBasicSprite* pGauge, UILabel* pSeconds);
    void SetCaption(UILabel*, const std::string& szName, VDL_UINOTI_POS, bool bIsLocked);
    const AirplaneInfo* m_pDragonRaidBoss = nullptr;

    // -- hud_falls.cpp
    struct LostFight {                     // the last against a stage's boss
        int32_t nStage = 0, nBossLife = 0; // percent that were left
        int64_t nPower = 0;                // of the hero
        int64_t nWantedPower = 0;          // with which he may be beaten; 0: nobody knows
        bool bIsGuess = false;             // that power: he was far from it
    };
    static Unit_Base* FindFieldBoss(); // who stands, or null
    void UpdateView_BossCall();
    bool CanBeDone(int32_t nAdviceTextIdx, VDL_UINOTI_POS) const;
    std::string DescribeFight();
    void OnBossCame();
    void OnBossFell(int32_t nStage);
    // What a fight taught, above the skills, for some seconds
    void ShowLine(const std::string& szWhat, const std::string& szAdvice = "",
                  const char* szPicture = "btn_ChallengeBoss", Dele_VoidCallback onTap = {});
    Routine Do_ShowLine();
    bool m_bHasLine = false; // it is there, or waits
    void TellStrongerSkill();
    bool IsToldOfFeature() const; // by a notice with its gift
    std::set<int32_t> m_SkillsTold;
    LostFight m_LostFight;
    bool m_bCameRested = false; // to the last boss
    int64_t m_nWaysShown = 0;

    // -- hud_messages.cpp
    void Receive(const BasePacket*) override;
    void DoMsg(const BasePacket*) override;
    void MSGSM_VD_Req_StartBossDungeon(ERRCODE);
    void MSG_SM_K7_Msg_SimpleNoti(const SM_K7_Msg_SimpleNoti&);
    void OpenNextNotice();
    void OpenNotice(SIMPLENOTI);
    void TellBossDamage(const BasePacket*);
    void Do_AutoSave_Noti();
    void DoFx_Potion_UseEffect();
    std::vector<SIMPLENOTI> m_lstWaitingNoticez; // windows that would open by themselves
    double m_fBusyAt = -1e9;                     // game time at which something else was last there,
    double m_fNoticeAt = -1e9;                   // at which the last of them was there,
    double m_fParcelAt = 0;                      // and the last parcel came; the start of the game counts as one
    bool m_bIsNoticeOpen = false;
    int64_t m_nBossDamage = 0; // to a shared boss; -1: its result has told it
};
}
