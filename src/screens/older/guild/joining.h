// The guilds that a player without one can join.
#pragma once
#include "screens/older/common/wing_header.h"
#include "social.h"
#include "ui/widgets/inputs.h"

namespace KVR7 {

class UI_Wing_Join_ListItem : public UI_BaseItem {
    BOUND(UILabel, lbl_Wing_Join_Message, lbl_Wing_Join_Text, lbl_Wing_Join_Rank_Nember);
    BOUND(UITexture, txr_Wing_Join_Rank_Number);
    BOUND(UIButton, btn_WingJoin);
    SUB(UI_WingHeader, m_pWingHeader);

public:
    void SetWingInfo(const Ptr<_FleetInfo>&); // null hides it

private:
    void FrameWorkInit() override;
    void OnShow() override;
    void UpdateView_Main() override;
    Ptr<_FleetInfo> m_pFleetInfo;
};

// Gathers them page by page, as the player scrolls.
class UI_Wing_Join : public UI_BaseWingList {
    BOUND(UILabel, lbl_Empty);
    SUB_LIST(UI_Wing_Join_ListItem, m_pListItemz, "pref_Wing_Join_ListItem0..17");
    SUB(UI_FrameWork_SearchView, m_pFrameWork_SearchView);

public:
    void Rewind(); // forgets them, and asks for the first pages again
    UI_ScrollViewSetupInfo Listing() const override { return ListOf(m_pListItemz, m_lstItemDataz); }
    void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) override;

private:
    void InitSetting() override;
    void OnShow() override { AskForLayout(); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void Gather(const List<Ptr<_FleetInfo>>&);
    void OnJoinAnswer(ERRCODE);
    void SelectedListItem(int32_t nTheSelectedListItemIdx);

    std::vector<Ptr<_FleetInfo>> m_lstItemDataz;
    int32_t m_nSelectedListItemIdx = 1; // the page that scrolling has last asked for
};
}
