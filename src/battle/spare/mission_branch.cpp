/*
 * Gathers two choices for each wave from setup rows, and sends them as one message to show when a
 * packet names that wave. The rows must go through SetInfoz before that packet comes, because a
 * wave without an entry is passed over.
 */
#include "mission_branch.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "tables/missions.h"

namespace KVR7 {

void MissionBranch::SetInfoz(const BaseBattleSetupInfo& row) {
    if (row.nObjectType != 0) return;
    // The entry is made before the option is tested, so a wave with neither choice keeps isReady
    // false.
    auto& branch = missionBranch[row.nWaveIdx];
    if (row.nKeyOption != 1 && row.nKeyOption != 2) return;
    auto& choice = row.nKeyOption == 1 ? branch.A : branch.B;
    // The placeholder stays unless exactly one text is found below. The choice counts as set
    // either way, so a missing text does not hold up isReady.
    choice = {row.nIsNextWaveKey, Format("Not found index : {0}", row.nObjectIdx), true};

    auto* pTexts = Sheet<After_MissionStringInfoz>().Find(K7DAziMgr::GetMissionRoomClassifiedIdx());
    if (!pTexts || row.nObjectIdx < 0) return;
    if (auto& group = pTexts->_data.get(std::to_string(row.nObjectIdx)); group.size() == 1)
        choice.szMsg = K7DAziMgr::GetLangString(group.begin()->value.get());
}

bool MissionBranch::isReady() const {
    // True as well when there are no waves.
    return std::ranges::all_of(missionBranch, [](auto& wave) { return wave.second.A.bSet && wave.second.B.bSet; });
}

void MissionBranch::DoMsg(const BasePacket* pThePacket) {
    if (auto* pChosen = As<SM_K7_Req_SelectMissionBranch>(pThePacket); pChosen && pChosen->MissionRoomInfo)
        OpenSelectPopup(pChosen->MissionRoomInfo->nWaveIdx);
    if (auto* pWave = As<SM_K7_Msg_MissionRespawn>(pThePacket)) OpenSelectPopup(pWave->nWaveIdx);
    if (auto* pAttack = As<SM_K7_Req_AttackUser2NPC>(pThePacket)) OpenSelectPopup(pAttack->nWaveIdx);
}

void MissionBranch::OpenSelectPopup(int32_t nWaveIdx) {
    // Taken out of the map, so that later packets for the same wave offer nothing.
    auto wave = missionBranch.extract(nWaveIdx);
    if (!wave) return;
    K7DAziMgr::AddPacketReceive<_Msg4Client_InGame_ShowChoice>([&](auto& msg) {
        auto& [A, B] = wave.mapped();
        msg.szInfoA = A.szMsg;
        msg.nKeyA = A.nKey;
        msg.szInfoB = B.szMsg;
        msg.nKeyB = B.nKey;
    });
}

void MissionObject::SetParent(Transform* parent, bool initLocal) {
    // The parent comes first, since the local values below are relative to it.
    SetParent(parent);
    if (!initLocal) return;
    localPosition(kZero);
    localRotation(kNoRotation);
    localScale(kOne);
}
}
