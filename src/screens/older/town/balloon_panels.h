// The two sides fill their balloons with ghem: how far they are, and what that brings.
#pragma once
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// Each side's gauge and, while it runs, its boost. It has no clock: the time left is that of its last redraw.
class UI_AirField_GloryBallon_M : public UI_Base {
    BOUND_LIST(UISprite, m_lstGaugez, "spr_GloryBallon_Gauge0..1"); // all by NATION
    BOUND_LIST(UILabel, m_lstPercentz, "lbl_GloryBallon_Percent0..1");
    BOUND_LIST(Transform, m_lstEventz, "trn_GloryBallon_Event0..1");
    BOUND_LIST(UILabel, m_lstNoticez, "lbl_GloryBallon_EventNotice0..1");
    BOUND_LIST(UILabel, m_lstTimerz, "lbl_GloryBallon_EventTimer0..1");
    BOUND(UILabel, lbl_GloryBallon_ADReward);
    BOUND(UIButton, btn_AirField_GloryBallon, btn_AirField_ADReword);

    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    std::array<int64_t, 2> m_nTotalDonationz{};
};

class UI_GloryBallon_Reward_ListItem : public UI_Base { // of one of the first three donors
    BOUND(UILabel, lbl_GloryBallon_Reward);
    SUB_LIST(UI_FrameWork_IconSlot, m_pFrameWork_IconSlotz, "pref_FrameWork_IconSlot_00..02");

public:
    void SetData(int32_t nTheRank);

private:
    void UpdateView_Main() override;
    int32_t m_nRank = -1;
};

class UI_AirField_GloryBallon_Reward : public UI_Base {
    BOUND(UILabel, lbl_GloryBallon_Buff_Exp, lbl_GloryBallon_Buff_Ghem, lbl_GloryBallon_Buff_Title);
    SUB_LIST(UI_GloryBallon_Reward_ListItem, m_lstListItemz, "pref_GloryBallon_Reward_ListItem00..02");

public:
    void SetData(int32_t) { m_bNeedRefresh = true; }

private:
    void FrameWorkInit() override;
    void UpdateView_Main() override;
};

class UI_AirField_GloryBalloon : public UI_Base { // three names for each side
    BOUND_LIST(UILabel, m_lstAlliez, "lbl_GloryBalloon_Allies_User00..02");
    BOUND_LIST(UILabel, m_lstAxiz, "lbl_GloryBalloon_Axis_User00..02");

public:
    using Names = std::array<std::string_view, 3>;
    void SetAlliesUserBalloon(const Names& names) { Write(m_lstAlliez, names); }
    void SetAxisUserBalloon(const Names& names) { Write(m_lstAxiz, names); }

private:
    void InitSetting() override;
    void Write(const BoundList<UILabel>&, const Names&);
};
}
