// For the marks that follow a unit.
#pragma once
#include "battle/units/unit_base.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"

namespace KVR7 {

// Whether the last effect of a skill in this message came from the unit's pilot. None: the message does not tell.
inline std::optional<bool> IsSkillOf(Unit_Base* pUnit, const BasePacket* pThePacket) {
    auto* pAdded = As<SM_K7_Msg_SkillEffectAdd>(pThePacket);
    auto pPilot = pAdded && pUnit ? pUnit->m_pMissionPCInfo() : nullptr;
    if (!pPilot) return {};
    std::optional<bool> bIsHis;
    for (auto& pEffect : pAdded->listSkillEffect) {
        if (!pEffect) continue;
        auto& pFrom = pEffect->fromObjKey;
        bIsHis = pFrom && pFrom->bIsPilot() && pFrom->nPilotIdx() == pPilot->nPilotIdx;
    }
    return bIsHis;
}
}
