/*
 * Runs the lobby's guided lessons: arrows at its controls and a speech from one of two sides. A
 * fixed table ties each control's name to an arrow and, for some, to a step of the guide. The
 * steps are given out once in FrameWorkInit; showing the window then clears arrows and boxes and
 * asks for a refresh. A message sets the phase or ends the lesson, and SetETCData fills in the
 * speech of a step.
 */
#include "tutorial.h"
#include "app/debug_ex.h"
#include "app/messages/scenes.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "texts/shop.h"

namespace KVR7 {
WINDOW(UI_Lobby_GuideMission)
WINDOW(UI_Lobby_Tutorial_Guide_Base)

void UI_Lobby_GuideMission::UpdateView_Main() {
    SetTexts({{lbl_Lobby_GuideMission_Context, Say::SomebodyWantsToSeeYou},
              {lbl_Lobby_GuideMission_NPCName, Say::OldKeeper}});
}

struct GuidedControl {
    std::string_view szName;
    int32_t nUIGuideIdx = -1; // its step; -1: none
};
// clang-format off
constexpr GuidedControl kGuidedControls[42] = { // in the order of their arrows
    {"Banner", 1}, {"Airplane_List_Menu", 99999}, {"Cash", 99999}, {"Shop", 99999}, {"Gift", 99999},
    {"SkyGacha", 99999}, {"Quest", 7}, {"Trafficker", 25}, {"Mission", 4}, {"Challenge_Menu", 23}, {"RVR", 16},
    {"BottomMenu", 99999}, {"Hangar", 2}, {"AirField", 13}, {"Wing", 6}, {"Friend", 99999}, {"WeaponLab", 18},
    {"Event", 99999}, {"Etc", 99999}, {"PVP", 24}, {"Challenge", 99999}, {"Raid", 22},
    {"Factory"}, {"MissionList"}, {"Item_Upgrade"}, {"Tacticioan"}, {"Quest_NPC_Select"}, {"Medal"}, {"Skill_Equip"},
    {"Gun_Equip"}, {"AirPlaneTree"}, {"AirField_Donate"}, {"ItemUpgrade_Select"}, {"ItemUpgrade"}, {"Skill_Equip2"},
    {"Skill_Upgrade"}, {"Quest4"}, {"SubTab"}, {"MissionEnter"}, {"AirField_GloryBallon"}, {"Airplane_Remodel_Btn"},
    {"Airplane_Remodel"}};
// clang-format on

UI_Lobby_Tutorial_Guide* UI_Lobby_Tutorial_Guide_Base::Arrow(std::string_view szTheControl) const {
    // The place in the table is also the place in the arrow list, so neither can be reordered
    // alone: "Quest" is seventh and takes arrow 6. A name that is not in the table gives null.
    auto* pFound = std::ranges::find(kGuidedControls, szTheControl, &GuidedControl::szName);
    return pFound == std::end(kGuidedControls) ? nullptr : m_lstArrowz[pFound - kGuidedControls].get();
}

void UI_Lobby_Tutorial_Guide_Base::FrameWorkInit() {
    SetButtonEvent(btn_Tutorial_Skip, [] { PointGuideAt(-1); });
    for (auto& [szName, nUIGuideIdx] : kGuidedControls)
        if (nUIGuideIdx != -1) Arrow(szName)->SetData(nUIGuideIdx);
}

void UI_Lobby_Tutorial_Guide_Base::OnShow() {
    for (auto& pArrow : m_lstArrowz) pArrow->Hide();
    for (auto& pBack : m_lstBackz) SetActive(pBack, false);
    Bus().PostRefresh();
}

void UI_Lobby_Tutorial_Guide_Base::DoMsg(const BasePacket* pThePacket) {
    // The phase is stored from each such message by the assignment inside the test; -1 then closes
    // the window.
    if (auto* p = As<_Msg4Client_UI_Lobby_Tutorial_GuideDirection>(pThePacket); p && (nPhase = p->nPhase) == -1) Hide();
}

void UI_Lobby_Tutorial_Guide_Base::UpdateView_Main() {
    SetTexts({{lbl_InGame_IntroSkip, Say::SkipLesson},
              {lbl_Tutorial_Guide_Name_Left, Say::YouTheHero},
              {lbl_Tutorial_Guide_Name_Right, Say::OldKeeper}});
}

void UI_Lobby_Tutorial_Guide_Base::SetETCData(int32_t nTheUIGuideIdx) {
    auto* pStep = Sheet<UIGuideInfo>().Find(nTheUIGuideIdx);
    // An unknown step closes the window before any text is changed.
    if (!pStep) {
        DebugEx::LogError("ERR~!! pTempUIGuideInfo == null : {0}", nTheUIGuideIdx);
        return Hide();
    }
    // Brings back the last two of the boxes that OnShow turned off; the list must hold at least
    // two.
    for (auto& pBox : std::span(m_lstBackz).last(2)) SetActive(pBox, true);
    // Both sides get the same words, and the flag below decides which speaker is seen.
    SetTexts({{lbl_Tutorial_Left, pStep->nNpcTalkIdx}, {lbl_Tutorial_Right, pStep->nNpcTalkIdx}});
    SetActive(trn_Tutorial_Speaker_Left, pStep->bIsNPCLeft);
    SetActive(trn_Tutorial_Speaker_Right, !pStep->bIsNPCLeft);
}
}
