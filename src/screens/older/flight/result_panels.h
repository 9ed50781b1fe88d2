// The three panels of a mission's score card. Each reads the mission's end by itself.
#pragma once
#include "records/battle_results.h"
#include "ui/widgets/icon_slot.h"
#include <array>

namespace _Preset {
struct SM_K7_Msg_MissionEnd;
}

namespace KVR7 {

// Time and life share the third star: either one wins it. The order is that of the widgets, which
// callers fill by position.
inline std::array<bool, 3> StarsOf(const _MissionClearRankInfo& rank) {
    return {rank.bClearStar, rank.bKillStar, rank.bTimeStar || rank.bRemainHPStar};
}

// Keeps what the mission's end brought, for the panels to draw later. The handler is private and
// the same for all three; a panel adds its part in OnMissionEnd().
class UI_BaseResultPanel : public UI_Base {
protected:
    // Called after the ranks and the record are stored, so an override may read them; by default
    // nothing more happens.
    virtual void OnMissionEnd(const SM_K7_Msg_MissionEnd&) {}
    // Null until a mission's end brings one.
    Ptr<_MissionClearRankInfo> m_p_MissionClearRankInfo;
    Ptr<_MissionRecord> m_p_MissionRecord; // the player's

private:
    void DoMsg(const BasePacket*) override;
};

class UI_InGame_Result_Goal : public UI_BaseResultPanel {
    BOUND(UILabel, lbl_Goal_Title, lbl_Goal00_Title, lbl_Goal01_Title, lbl_Goal01_Value, lbl_Goal02_Title,
          lbl_Goal02_Value);
    BOUND_LIST(UITexture, m_lstIconz, "txr_Goal00_Icon txr_Goal01_Icon txr_Goal02_Icon");

    void UpdateView_Main() override;
};

class UI_InGame_Result_PlayInfo : public UI_BaseResultPanel {
    BOUND_LIST(UILabel, m_lstTitlez, "lbl_PlayInfo_Title00..05");
    BOUND_LIST(UILabel, m_lstValuez, "lbl_PlayInfo_Value00..05");
    BOUND_LIST(UITexture, m_lstIconz, "txr_PlayInfo_Icon00..05");

    void OnMissionEnd(const SM_K7_Msg_MissionEnd&) override { Show(); }
    void UpdateView_Main() override;
};

class UI_InGame_Result_Reward : public UI_BaseResultPanel {
    BOUND(UILabel, lbl_Reward_Gem_Text, lbl_Reward_Gem_Value, lbl_Reward_Exp_Text, lbl_Reward_Exp_Value,
          lbl_Reward_Item_Text);
    SUB_LIST(UI_FrameWork_IconSlot, m_pFrameWork_IconSlotz, "pref_FrameWork_IconSlot_01..03");

    void OnMissionEnd(const SM_K7_Msg_MissionEnd&) override;
    void UpdateView_Main() override;
    int32_t m_nRewardGhem = 0, m_nRewardExp = 0;
};
}
