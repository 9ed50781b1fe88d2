// What the battle asks of the HUD, which lives in a folder above. The battle runs without one, too: the hero then uses
// its skills by itself.
#pragma once
#include "ui/popup.h"
#include <array>

namespace InfozLib {
struct AirplaneInfo;
}

namespace KVR7 {

class UI_BaseInGameHud : public UI_BaseSingleObject<UI_BaseInGameHud> {
public:
    // The hero keeps these cooldowns: it adds them, renews one when its slot gets another skill, and starts them.
    static constexpr const char* m_szCoolTime_Skill_Gaugez[] = {
        "m_szCoolTime_UI_InGame_Base_Skill_Gauge01", "m_szCoolTime_UI_InGame_Base_Skill_Gauge02",
        "m_szCoolTime_UI_InGame_Base_Skill_Gauge03", "m_szCoolTime_UI_InGame_Base_Skill_Gauge04"};
    static constexpr const char* m_szCoolTime_SpecialSkill_Gauge = "m_szCoolTime_UI_InGame_Base_SpecialSkill_Gauge";

    bool m_bAutoSkill = true;
    std::array<bool, 4> m_bClicked_Skillz{}; // by slot; the hero clears one when it uses that skill

    virtual void UpdateView_Main() = 0;
    // The hero alone calls _CoolTimeMgr::Update, once a second, and then this: what is drawn here is never behind.
    virtual void OnSecond() = 0;
    virtual void SetDragonRaidBoss(const AirplaneInfo&) = 0; // for its name and portrait
    virtual void OnHeroFell() = 0;
};
}
