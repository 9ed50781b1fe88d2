/*
 * Tells the player of skills: a window that opens when the skill slot it stands for is unlocked,
 * and a list of effects at work with their remaining seconds. Messages add effects to the list and
 * remove them, a routine takes a second off each, and the redraw puts the first entries into the
 * frames there are. Effects of other pilots are kept out.
 */
#include "skill_notices.h"
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "tables/skills.h"
#include "texts/account.h"
#include "texts/common.h"

namespace KVR7 {
WINDOW(UI_InGame_Skill_Activation)
WINDOW(UI_Ingame_Skill_Notice)

void UI_InGame_Skill_Activation::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::OK, [this] { Hide(); });
}
void UI_InGame_Skill_Activation::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_VD_Msg_SkillSlotOpen>(pThePacket); p && p->nSlotPos == m_ITEM_EQUIPPOS) Show();
}

Routine UI_Ingame_Skill_Notice::Timer_Skill_Noti_1Sec() { // also while it is hidden
    for (;;) {
        co_await Seconds(1);
        // Only the seconds change here; an effect leaves the list through Remove().
        for (auto& effect : m_lstSkillEffectz) --effect.nPeriodSec;
        RefreshUI(true);
    }
}

void UI_Ingame_Skill_Notice::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Msg_SkillEffectAdd>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        for (auto& pEffect : p->listSkillEffect) {
            if (!pEffect || pEffect->nPeriodSec < 1 || IsOtherPilot(pEffect->objKey)) continue;
            // A renewed effect replaces its old entry: with 5 seconds left and 30 announced, one
            // entry with 30 remains, at the end of the list.
            Remove(pEffect->nInfoIdx);
            m_lstSkillEffectz.push_back({pEffect->nInfoIdx, pEffect->nPeriodSec});
        }
    if (auto* p = As<SM_K7_Msg_SkillEffectDel>(pThePacket);
        p && p->nErrCode == ERRCODE::SUCCESS && !IsOtherPilot(p->objKey))
        for (int32_t nInfoIdx : p->listEffInfoIdx) Remove(nInfoIdx);
}
// A missing key, or one that is not a pilot's, does not count as another pilot, so such effects
// are shown.
bool UI_Ingame_Skill_Notice::IsOtherPilot(const Ptr<_MissionObjKey>& pKey) {
    return pKey && pKey->bIsPilot() && pKey->nObjKey != K7DAziMgr::GetMyPilotIdx();
}
void UI_Ingame_Skill_Notice::Remove(int32_t nTheInfoIdx) {
    std::erase_if(m_lstSkillEffectz, [=](auto& effect) { return effect.nInfoIdx == nTheInfoIdx; });
    m_bNeedRefresh = true;
}

void UI_Ingame_Skill_Notice::UpdateView_Main() {
    // Frames past the end of the list are hidden; effects past the last frame wait unseen until
    // earlier ones go.
    for (size_t i = 0; i < m_lstFramez.size(); ++i) {
        SetActive(m_lstFramez[i], i < m_lstSkillEffectz.size());
        if (i < m_lstSkillEffectz.size()) UpdateView_Slot(i);
    }
}
void UI_Ingame_Skill_Notice::UpdateView_Slot(size_t i) {
    // At 9,000,000 seconds the count is still shown; beyond that it is left blank.
    constexpr int32_t kLongestCounted = 9'000'000;
    const auto [nInfoIdx, nSeconds] = m_lstSkillEffectz[i];
    auto* pSkill = Sheet<SkillInfo>().Find(nInfoIdx);
    if (!pSkill) return DebugEx::LogWarning("LOG TempSkillInfo == null [{0}]", nInfoIdx);
    SetTexture(m_lstIconz[i], pSkill->szSkillIconName);
    SetTexts(
        {{m_lstNamez[i], pSkill->nName_Idx}, {m_lstInfoz[i], pSkill->nDesc_Idx}, {m_lstContextz[i], Say::Another}});
    SetLabelText(m_lstCountz[i], nSeconds > kLongestCounted
                                     ? ""
                                     : Format("{0} {1}{2}", Lang(Say::Another), nSeconds, Lang(Say::SecondsShort)));
}
}
