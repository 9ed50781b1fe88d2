/*
 * Runs four windows for a mission: spoken messages, a fork between two ways, a lesson and a
 * portrait. A message's lines are shown in turn by a routine that closes the window at the end.
 * Choices are sorted by wave at the start and offered when their wave respawns; a press and the
 * countdown both end in SelectChoice. The lesson and the portrait are filled by calls that name a
 * row of a table.
 */
#include "radio.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "core/dice.h"
#include "engine/drawing/stage.h"
#include "info_message.h"
#include "records/battle_room_messages.h"
#include "service/battle_questions.h"
#include "tables/guides.h"
#include "tables/missions.h"
#include "texts/battle.h"
#include "texts/shop.h"

namespace KVR7 {
WINDOW(UI_InGame_Message)
WINDOW(UI_InGame_Choice)
WINDOW(UI_InGame_Tutorial)
WINDOW(UI_InGame_Npc_RTT)

// -- Messages

void UI_InGame_Message::InitSetting() {
    SetTexture(txr_Character, "Tutorial_Npc_01");
    SetTexture(txr_BG, "UI_InfoMessage_BG00");
    m_bShowMessage = false;
}

void UI_InGame_Message::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Msg_MissionMessage>(pThePacket);
    if (!p) return;
    std::vector<const MissionStringInfo*> lines;
    // Without a room the list stays empty, and the routine closes the window as soon as it is
    // ready.
    if (auto pRoom = K7DAziMgr::m_pMissionRoomInfo())
        lines = K7DAzi::Util::GetMissionStringInfoz(*pRoom, p->nMissionMsgInfoIdx);
    SetLabelText(lbl_Message, "");
    m_bShowMessage = true;
    Show();
    // A new message breaks off the one being read. The routine goes on after this call has
    // returned, so it gets the list as its own.
    Restart("UI_InGame_Message", ShowMessage(std::move(lines)));
}

Routine UI_InGame_Message::ShowMessage(std::vector<const MissionStringInfo*> lines) {
    constexpr double kSecondsALetter = 0.2, kShortest = 3, kLongest = 10;
    while (!m_bIsReady) co_await NextFrame();
    for (auto* pLine : lines) {
        co_await NextFrame();
        // Effect 1 leads to picture Tutorial_Npc_03, effect 2 to 02 and anything else to 01.
        const int32_t nSpeaker = pLine->nEffectIdx == 1 ? 3 : pLine->nEffectIdx == 2 ? 2 : 1;
        const SpokenLine line(*pLine);
        SetTexture(txr_Character, Format("Tutorial_Npc_{0:D2}", nSpeaker));
        SetLabelText(lbl_Message, line.szText);
        PlaySound("radio_missionmassage");
        // Ten letters would take 2 seconds and get 3, forty take 8, and sixty would take 12 and
        // get 10.
        co_await Seconds(std::clamp(kSecondsALetter * line.nLetters, kShortest, kLongest));
        SetLabelText(lbl_Message, "");
        co_await NextFrame();
    }
    m_bShowMessage = false;
    Hide();
}

// -- The choice

void UI_InGame_Choice::InitSetting() {
    SetButtonEvent(btn_ChoiceA, [this] { SelectChoice(1); });
    SetButtonEvent(btn_ChoiceB, [this] { SelectChoice(2); });
    SetTexture(txr_Character, "Tutorial_Npc_00");
    SetTexture(txr_BG, "UI_InfoMessage_BG00");
    if (auto* pSetup = K7DAziMgr::pAfter_BaseBattleSetupInfoz())
        for (auto& [szWave, rows] : pSetup->_data)
            for (auto& [szStep, pRow] : rows)
                if (pRow) SetInfoz(*pRow);
}

void UI_InGame_Choice::SetInfoz(const BaseBattleSetupInfo& row) {
    // Only rows of object type 0 can be options. Where a wave has several with the same
    // nKeyOption, the last one read stays. The rows are kept by pointer, so the table has to
    // outlive their use here.
    if (row.nObjectType != 0) return;
    if (row.nKeyOption == 1) m_dicChoicez[row.nWaveIdx].pA = &row;
    if (row.nKeyOption == 2) m_dicChoicez[row.nWaveIdx].pB = &row;
}

void UI_InGame_Choice::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Msg_MissionRespawn>(pThePacket);
    if (!p || !m_bIsReady) return;
    auto wave = m_dicChoicez.find(p->nWaveIdx);
    // Both options have to be there, because UpdateView_Main reads both rows without asking.
    if (wave == m_dicChoicez.end() || !wave->second.pA || !wave->second.pB) return;
    // Taken out of the map, so that a second respawn of the same wave doesn't offer the choice
    // again.
    m_pShowChoice = m_dicChoicez.extract(wave).mapped();
    Restart("Do_AutoSelect", Do_AutoSelect());
    m_bNeedRefresh = true;
}

Routine UI_InGame_Choice::Do_AutoSelect() {
    co_await Seconds(10);
    // A roll of up to 49 takes A, and one from 50 on takes B.
    SelectChoice(Dice::Game().Roll(0, 99) > 49 ? 2 : 1);
}

void UI_InGame_Choice::SelectChoice(int32_t nTheChoice) {
    // Ends the countdown, so that it doesn't answer again after a press.
    StopRoutine("Do_AutoSelect");
    // The offer is emptied as it is read: a second press finds no options, sends nothing and only
    // hides the window.
    const Options options = std::exchange(m_pShowChoice, {}).value_or(Options());
    auto* pChosen = nTheChoice == 1 ? options.pA : nTheChoice == 2 ? options.pB : nullptr;
    // An option whose key is -1 can be chosen, but nothing is sent for it.
    if (pChosen && pChosen->nIsNextWaveKey != -1) _MsgMgr::Send_CM_K7_Req_SelectMissionBranch(pChosen->nIsNextWaveKey);
    Hide();
}

void UI_InGame_Choice::UpdateView_Main() {
    auto* pTexts = Sheet<After_MissionStringInfoz>().Find(K7DAziMgr::GetMissionRoomClassifiedIdx());
    if (!pTexts) return;
    auto textOf = [&](const BaseBattleSetupInfo& option) {
        // The texts are grouped by nObjectIdx written as a string. Only the first line of a group
        // is used, and an empty group shows a dash.
        auto& group = pTexts->_data.get(std::to_string(option.nObjectIdx));
        return group.empty() ? "-" : std::string(K7DAziMgr::GetLangString(group.begin()->value.get()));
    };
    SetTexts({{lbl_Choice_Title, Say::WhichWay}});
    SetLabelText(lbl_ChoiceA_Text, "A");
    SetLabelText(lbl_ChoiceB_Text, "B");
    SetLabelText(lbl_ChoiceA_Info, textOf(*m_pShowChoice->pA));
    SetLabelText(lbl_ChoiceB_Info, textOf(*m_pShowChoice->pB));
}

// -- The lesson

void UI_InGame_Tutorial::InitSetting() {
    SetButtonEvent(btn_Tutorial_GuideArrow, [this] { Hide(); });
    SetTexture(txr_Tutorial_Npc_Left, "Tutorial_Npc_00");
    SetTexture(txr_Tutorial_Npc_Right, "Tutorial_Npc_01");
    ShowSpeakers(false, false);
}

void UI_InGame_Tutorial::SetViewState(bool bTheValue) {
    UI_Base::SetViewState(bTheValue);
    // The guides and their backs are switched off for either value, so showing the window doesn't
    // bring old ones back.
    for (auto& pGuide : m_lstGuidez)
        if (pGuide) pGuide->SetViewState(false);
    for (auto& pBack : m_lstGuideBackz) SetActive(pBack, false);
}

void UI_InGame_Tutorial::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Lobby_Tutorial_GuideDirection>(pThePacket)) nPhase = p->nPhase;
}

void UI_InGame_Tutorial::SetETCData(int32_t nTheUIGuideIdx) {
    auto* pGuide = Sheet<UIGuideInfo>().Find(nTheUIGuideIdx);
    if (!pGuide) {
        DebugEx::LogError("There is no UIGuideInfo {0}", nTheUIGuideIdx);
        return Hide();
    }
    // Both sides get the same text, since ShowSpeakers then leaves only one of them visible.
    SetTexts({{lbl_Tutorial_Left, pGuide->nNpcTalkIdx},
              {lbl_Tutorial_Right, pGuide->nNpcTalkIdx},
              {lbl_Tutorial_Guide_Name_Left, Say::YouTheHero},
              {lbl_Tutorial_Guide_Name_Right, Say::OldKeeper}});
    ShowSpeakers(pGuide->bIsNPCLeft, !pGuide->bIsNPCLeft);
}

void UI_InGame_Tutorial::ShowSpeakers(bool bLeft, bool bRight) {
    auto show = [this](bool bIsOn, std::initializer_list<UIWidget*> parts) {
        for (auto* pPart : parts) SetActive(pPart, bIsOn);
    };
    show(bLeft, {txr_Tutorial_Npc_Left, lbl_Tutorial_Guide_Name_Left, lbl_Tutorial_Left});
    show(bRight, {txr_Tutorial_Npc_Right, lbl_Tutorial_Guide_Name_Right, lbl_Tutorial_Right});
}

// -- The portrait

Routine UI_InGame_Npc_RTT::Initialize() {
    co_await UI_Base::Initialize();
    SettingRenderTexture();
    Show();
    RefreshUI();
}

void UI_InGame_Npc_RTT::SetMissionStringEffectInfoz(int32_t nTheIndex) {
    SetMissionStringEffectInfoz(Sheet<MissionStringEffectInfo>().Find(nTheIndex));
}
void UI_InGame_Npc_RTT::SetMissionStringEffectInfoz(const MissionStringEffectInfo* pTheInfo) {
    m_pMissionStringEffectInfo = pTheInfo;
    RefreshUI(true);
}
void UI_InGame_Npc_RTT::SetCameraActive(bool bIsActive) {
    for (auto* pCamera : GetGameObject().GetInChildren<Camera>(true)) SetActive(pCamera, bIsActive);
}

void UI_InGame_Npc_RTT::UpdateView_Main() {
    // Without an info the number counts as Dummy and the clerk is chosen; a number that has no
    // case of its own goes to default instead.
    switch (m_pMissionStringEffectInfo ? m_pMissionStringEffectInfo->nPictureNum : Dummy) {
    case Dummy: return SetModel("Adviser_Clerk");
    case General_00: return SetModel("Adviser_Lamplighter");
    case Common_Pilot: return SetModel("Adviser_Herald");
    default: return SetModel("");
    }
}
}
