// What a fall teaches: how the fight stood, what to raise, from which power the boss is worth waking, and that it helped.
#include "app/k7dazi_mgr.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_base.h"
#include "hud.h"
#include "records/battle_room.h"
#include "service/battle_questions.h"
#include "service/ui_noti.h"
#include "state/data.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "texts/battle.h"
#include "texts/hud.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

struct Advice {
    VDL_UINOTI_POS nPos; // of the button that leads there
    int32_t nTextIdx;
    const char* szPicture;
};
static constexpr const char* kBroth = "Item_17022"; // the picture of HP_POTION
// What helps most comes first. The last can always be done.
static constexpr Advice kAdvicez[] = {{VDL_UINOTI_POS::INVENTORY, Say::WearSomethingBetter, "Btn_Inventory"},
                                      {VDL_UINOTI_POS::UPGRADE, Say::RaiseALamp, "Btn_Upgrade"},
                                      {VDL_UINOTI_POS::SKILLLAB, Say::PractiseASkill, "Btn_SkillLab"},
                                      {VDL_UINOTI_POS::PROMOTION, Say::TakeTheNextOath, "Btn_Promotion"},
                                      {VDL_UINOTI_POS::POTION, Say::BringBroth, kBroth},
                                      {VDL_UINOTI_POS::POTION, Say::TwoBrothsAtOnce, kBroth},
                                      {VDL_UINOTI_POS::MERCENARY, Say::SeeToCompanions, "Btn_Mercenary"},
                                      {VDL_UINOTI_POS::GUARDIAN, Say::RaiseTheGuardian, "Btn_SpecialSkill"},
                                      {VDL_UINOTI_POS{}, Say::NextLevelHelps, "btn_ChallengeBoss"},
                                      {VDL_UINOTI_POS{}, Say::NextLevelHeals, "btn_ChallengeBoss"}};

Unit_Base* UI_InGame_Base::FindFieldBoss() {
    for (Unit_Base* p : SceneMgr_InGame::GetNPCList())
        if (p->m_bIsLive && p->m_MissionMakeObj && p->m_MissionMakeObj->IsFieldBoss()) return p;
    return nullptr;
}

// With less of life and shield than this, a fight with a boss says nothing about the hero.
static bool IsRested() {
    const auto& me = *K7DAziMgr::pUserData()->missionpcinfo;
    return (int64_t{me.nNowHP} + me.nNowDef) * 3 >= (int64_t{me.nMaxHP} + me.nMaxDef) * 2;
}

// Lamps can also lack oil or new glass, and then a level alone raises none.
static bool IsLampWaitingForLevel() {
    auto& my = *K7DAziMgr::pUserData();
    const int32_t nOil = my.GetItemCnt(Int(ITEMIDX::SLOT_UPGRADE));
    return K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::UPGRADE)
           && std::ranges::any_of(VDL_ITEM_TYPE::posz, [&](auto& position) {
                  const auto pSlot = my.pcinfo->GetEquipSlot(position.pos);
                  return pSlot->nUpgrade >= my.nLevel() && !pSlot->bIsNeedBuildUp()
                         && nOil >= K7DAzi::Util::GetEquipSlotUpgradeMaterialCnt(pSlot);
              });
}

bool UI_InGame_Base::CanBeDone(int32_t nAdviceTextIdx, VDL_UINOTI_POS nPos) const {
    using namespace K7DAzi::Util;
    const int32_t nBroths = K7DAziMgr::pUserData()->GetItemCnt(Int(ITEMIDX::HP_POTION));
    switch (nAdviceTextIdx) {
    case Say::NextLevelHelps: return IsLampWaitingForLevel();
    case Say::NextLevelHeals: return true;
    case Say::WearSomethingBetter: return IsVDLUINoti(VDL_UINOTI_POS::FASTEQUIP);
    case Say::BringBroth: return IsSystemOpen(nPos) && nBroths == 0;
    case Say::TwoBrothsAtOnce: return IsSystemOpen(nPos) && nBroths > 1 && !m_bCameRested;
    default: return IsVDLUINoti(nPos);
    }
}

void UI_InGame_Base::UpdateView_BossCall() {
    auto& my = *K7DAziMgr::pUserData();
    const bool bIsKnown = m_LostFight.nStage == my.nBattleStage();
    const bool bIsTooStrong = bIsKnown && my.GetVDLTotalPower() < m_LostFight.nWantedPower;
    const bool bIsTired = bIsKnown && !IsRested();
    SetActive(trn_ChallengeBoss_TooStrong, bIsTooStrong || bIsTired);
    int32_t nTextIdx = Say::WakeTheBoss;
    if (bIsTooStrong && !m_LostFight.bIsGuess) nTextIdx = Say::WakeTheBossFrom;
    if (!bIsTooStrong && bIsTired && K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::POTION))
        nTextIdx = Say::WakeTheBossRested;
    SetLabelText(lbl_ChallengeBoss, Lang(nTextIdx, Amount(m_LostFight.nWantedPower)));
}

void UI_InGame_Base::OnBossCame() { m_bCameRested = IsRested(); }

void UI_InGame_Base::OnHeroFell() {
    if (!K7DAzi::Util::IsVDLFieldBattle()) return;   // elsewhere the result tells
    K7DAziMgr::pData()->mercenaryOffersSeen.clear(); // now a companion is worth another look
    const std::string szFight = DescribeFight();
    const Advice& advice =
        *std::ranges::find_if(kAdvicez, [this](const Advice& a) { return CanBeDone(a.nTextIdx, a.nPos); });
    ShowLine(szFight, Lang(advice.nTextIdx), advice.szPicture, [this, &advice] {
        for (auto& feature : m_lstFeaturez)
            if (feature.nPos == advice.nPos) feature.pButton->onClick();
    });

    // The window shows ways to grow, and comes when there is another since the last time. Whoever reads or buys
    // something is not to be disturbed.
    constexpr VDL_UINOTI_POS kWays[] = {VDL_UINOTI_POS::UPGRADE, VDL_UINOTI_POS::FORGING, VDL_UINOTI_POS::PROMOTION};
    const auto nWays = std::ranges::count_if(kWays, K7DAzi::Util::IsSystemOpen);
    if (nWays <= m_nWaysShown || _UIMgr::m_pNowOpenUI()) return;
    m_nWaysShown = nWays;
    OpenPopup("UI_InGame_Death_Notice_Popup");
}

std::string UI_InGame_Base::DescribeFight() {
    // What he needs more of his power: some for a boss who has nearly fallen, and more for one who has lost nothing.
    constexpr float kLeast = 0.15f, kGrowth = 0.4f;
    constexpr float kFar = 0.8f; // who has left him more life than that can't say what it takes
    auto& my = *K7DAziMgr::pUserData();
    const auto* pBoss = FindFieldBoss();
    if (!pBoss) return Lang(Say::YouFell);
    const float fBossLife = pBoss->m_fRemainHp();
    if (m_LostFight.nStage != my.nBattleStage()) m_LostFight = {.nStage = my.nBattleStage()};
    const LostFight last = m_LostFight;
    m_LostFight.nBossLife = std::max(int32_t(fBossLife * 100), 1);
    m_LostFight.nPower = my.GetVDLTotalPower();
    if (m_bCameRested) {
        m_LostFight.nWantedPower = int64_t(double(m_LostFight.nPower) * (1 + kLeast + kGrowth * fBossLife));
        m_LostFight.bIsGuess = fBossLife > kFar;
    }
    const bool bHasGrown = m_LostFight.nPower > last.nPower; // else it was only the rest
    return bHasGrown && m_LostFight.nBossLife < last.nBossLife
               ? Lang(Say::BossKeptLess, m_LostFight.nBossLife, last.nBossLife)
               : Lang(Say::BossKept, m_LostFight.nBossLife);
}

void UI_InGame_Base::OnBossFell(int32_t nStage) {
    const int32_t nNextMap = K7DAzi::Util::GetMapOfStage(nStage + 1);
    if (nNextMap > K7DAzi::Util::GetMapOfStage(nStage))
        return ShowLine(Lang(Say::LanternBurnsBehindYou), Lang(Say::RattleOrchard + nNextMap - 2), "System_Thumb_14",
                        [] { OpenPopup("UI_Event"); });
    if (nStage != m_LostFight.nStage || K7DAziMgr::pUserData()->GetVDLTotalPower() <= m_LostFight.nPower) return;
    ShowLine(Lang(Say::BossFellAtLast));
}

void UI_InGame_Base::ShowLine(const std::string& szWhat, const std::string& szAdvice, const char* szPicture,
                              Dele_VoidCallback onTap) {
    SetLabelText(lbl_Fall, szWhat);
    SetLabelText(lbl_Fall_Advice, szAdvice);
    SetTexture(txr_Fall_Advice, szPicture);
    SetButtonEvent(btn_Fall, std::move(onTap));
    Restart("Do_ShowLine", Do_ShowLine());
}

// The player can read it for seven seconds: windows cover it, and it makes room for a boss's reward.
Routine UI_InGame_Base::Do_ShowLine() {
    constexpr double kStep = 0.1;
    m_bHasLine = true;
    SetActive(btn_Fall, false);
    co_await NextFrame(); // the reward is about to come
    for (double fRead = 0; fRead < 7;) {
        const bool bHasReward = m_pItem_Get_Result->m_bIsShow;
        SetActive(btn_Fall, !bHasReward);
        co_await Seconds(kStep);
        if (!bHasReward && !_UIMgr::m_pNowOpenUI()) fRead += kStep;
    }
    SetActive(btn_Fall, false);
    m_bHasLine = false;
}

// Skills open in silence for a hook where another hangs. Each is told of once in a session, when nothing else is said.
void UI_InGame_Base::TellStrongerSkill() {
    using enum ITEM_EQUIPPOS;
    if (m_bHasLine || _UIMgr::m_pNowOpenUI() || IsToldOfFeature() || !K7DAzi::Util::IsVDLFieldBattle()
        || !K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::SKILLLAB))
        return;
    auto& my = *K7DAziMgr::pUserData();
    for (auto nPos : {SKILL1, SKILL2, SKILL3, SKILL4}) {
        const SkillData skill = my.FindStrongerSkill(nPos);
        if (!skill || !m_SkillsTold.insert(skill.nInfoIdx()).second) continue;
        return ShowLine(Lang(Say::SkillOutgrows, skill.szName(), my.GetEquippedSkill(nPos).szName()),
                        Lang(Say::HangUpTheNewSkill), skill.szIconName().c_str(),
                        [] { OpenPopup("UI_InGame_SkillLab_Popup"); });
    }
}
}
