// Unfolds from the HUD's boss button, and leads to the two kinds of great bosses.
#pragma once
#include "core/enums.h"
#include "texts/hud.h"
#include "ui/framework.h"

namespace KVR7 {

class UI_InGame_BossMenu : public UI_Base {
    BOUND_LIST(UIButton, m_lstButtonz, "btn_WorldBoss btn_TimeBoss");
    BOUND_LIST(UILabel, m_lstNamez, "lbl_WorldBoss lbl_TimeBoss");
    BOUND_LIST(Transform, m_lstLockz, "trn_WorldBoss_Lock trn_TimeBoss_Lock");
    BOUND_LIST(UILabel, m_lstLock_Stagez, "lbl_WorldBoss_Lock lbl_TimeBoss_Lock");
    SUB_LIST(UI_Common_Notice, m_lstCommon_Noticez, "pref_Common_Notice_WorldBoss pref_Common_Notice_TimeBoss");

public:
    // Another tap on the HUD's boss button therefore closes the menu.
    void Toggle() { SetViewState(!m_bIsShow); }

private:
    struct Boss {
        VDL_UINOTI_POS nPos;
        int32_t nBossDungeonInfoIdx, nNameIdx;
        // The log name appears only in the warning about a missing record.
        const char *szPopup, *szLogName;
    };
    // The order must match the names in the five lists above: row 0 drives btn_WorldBoss, row 1
    // btn_TimeBoss. Another boss needs a widget in each list as well.
    static constexpr Boss kBosses[] = {
        {VDL_UINOTI_POS::WORLDBOSS, 3, Say::GreatUnlitButton, "UI_WorldBoss", "월드보스"},
        {VDL_UINOTI_POS::TIMEBOSS, 2, Say::ClockmothButton, "UI_TimeBoss", "한정보스"}};
    void OnClick_Btn_Boss(const Boss&);
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    // Locks and dots may have changed while the menu was hidden, so each opening reads them again.
    void OnShow() override { UpdateView_Main(); }
    void UpdateView_Main() override;
};
}
