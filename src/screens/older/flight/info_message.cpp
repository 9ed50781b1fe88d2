/*
 * Reads out mission messages line by line and offers a choice between two branches. DoMsg passes a
 * message's index to SetMissionMessage, which fills the queue m_lstMsgz, and the routine
 * MissionMessage empties it from the front. The choice runs apart from this: SetMissionSelect
 * opens the panel, and Choose sends the key of the pressed button and closes the panel again.
 */
#include "info_message.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "service/battle_questions.h"
#include "tables/missions.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_InfoMessage)

Routine UI_InfoMessage::Initialize() {
    SetParent(_UIMgr::GetTransform());
    co_await UI_Base::Initialize();
    SetActive(trn_MessagePanel, false);
    SetActive(trn_SelectPanel, false);
    Show();
}

void UI_InfoMessage::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Msg_MissionMessage>(pThePacket)) SetMissionMessage(p->nMissionMsgInfoIdx);
    // A new wave withdraws a choice that was offered in another one; a respawn within the same
    // wave leaves it open.
    if (auto* p = As<SM_K7_Msg_MissionRespawn>(pThePacket); p && p->nWaveIdx != m_nWaveIdx)
        SetActive(trn_SelectPanel, false);
}

// -- Lines

SpokenLine::SpokenLine(const MissionStringInfo& row) : szText(K7DAziMgr::GetLangString(&row)) {
    for (size_t i; (i = szText.find("/n")) != szText.npos;) szText.replace(i, 2, "\n");
    // In UTF-8 the bytes 10xxxxxx continue a character, so leaving them out counts characters and
    // not bytes: "é" has two bytes and counts as one letter.
    nLetters = int32_t(std::ranges::count_if(szText, [](char c) { return (c & 0xC0) != 0x80; }));
}

void UI_InfoMessage::SetMissionMessage(int32_t nTheMissionMsgInfoIdx) {
    _MissionRoomInfo mission; // by its own name, also where it borrows the waves of another
    mission.szBattleSetupIdx = K7DAziMgr::GetMissionRoomClassifiedIdx();
    const bool bWasSilent = m_lstMsgz.empty();
    for (auto* pLine : K7DAzi::Util::GetMissionStringInfoz(mission, nTheMissionMsgInfoIdx)) m_lstMsgz.push_back(pLine);
    // A line stays in the queue until its time is up, so a queue that wasn't empty means that the
    // routine is still running and will reach the new lines by itself.
    if (bWasSilent && !m_lstMsgz.empty()) Restart("MissionMessage", MissionMessage());
}

Routine UI_InfoMessage::MissionMessage() {
    constexpr double kSecondsALetter = 0.15;
    SetActive(trn_MessagePanel, true);
    for (; !m_lstMsgz.empty(); m_lstMsgz.pop_front()) {
        SetLabelText(lbl_Message, "");
        co_await NextFrame();
        auto* pEffect = Infoz<MissionStringEffectInfo>(m_lstMsgz.front()->nEffectIdx);
        const int32_t nSpeaker = pEffect ? pEffect->nPictureNum : 1;
        SetActive(trn_Picture1, nSpeaker == 1);
        SetActive(trn_Picture2, nSpeaker == 2);

        const SpokenLine line(*m_lstMsgz.front());
        SetLabelText(lbl_Message, line.szText);
        PlaySound("radio_missionmassage");
        // Twenty letters stay for 3 seconds. Only then does the loop take the line off the queue.
        co_await Seconds(kSecondsALetter * line.nLetters);
    }
    SetActive(trn_MessagePanel, false);
}

// -- The choice

void UI_InfoMessage::SetMissionSelect(const std::string& szMsgA, int32_t nKeyA, const std::string& szMsgB,
                                      int32_t nKeyB) {
    if (!m_bIsReady) return;
    SetLabelText(lbl_SelectA, szMsgA);
    SetLabelText(lbl_SelectB, szMsgB);
    SetButtonEvent(btn_SelectA, [this, nKeyA] { Choose(nKeyA); });
    SetButtonEvent(btn_SelectB, [this, nKeyB] { Choose(nKeyB); });
    bShowSelect = true;
    bSelect = false;
    m_nWaveIdx = SceneMgr_InGame::nWaveIdx();
    SetActive(trn_SelectPanel, true);
}

void UI_InfoMessage::Choose(int32_t nKey) {
    // Each offer takes one answer. A fallen hero can't choose, but a missing one doesn't block the
    // choice.
    if (auto* pHero = SceneMgr_InGame::pMainPlayer(); bSelect || (pHero && !pHero->m_bIsLive)) return;
    bSelect = true;
    _MsgMgr::Send_CM_K7_Req_SelectMissionBranch(nKey);
    After(0.5, [this] { SetActive(trn_SelectPanel, bShowSelect = false); });
}
}
