// The players of a room, and how much life they and the others have.
#include "core/codes.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "formulas/item_calc_vdl.h"
#include "mission_room.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "state/user_data.h"

namespace _MissionLib {

bool MissionRoom::IsMe(int64_t nThePilotIdx) { return Link::_::mydata && Link::_::mydata->nPilotIdx() == nThePilotIdx; }
Pilot MissionRoom::Me() const { return Link::_::mydata ? GetPC(Link::_::mydata->nPilotIdx()) : nullptr; }

Pilot MissionRoom::GetPC(int64_t nThePilotIdx) const { return m_RoomInfo->MissionPCInfoz.get(nThePilotIdx); }

// The list is a copy, so callers can filter it, or let players leave during a loop, without
// disturbing the room.
std::vector<Pilot> MissionRoom::GetPCz() const {
    std::vector<Pilot> pilots;
    for (auto& [n, pilot] : m_RoomInfo->MissionPCInfoz) pilots.push_back(pilot);
    return pilots;
}

Pilot MissionRoom::FirstPC() const {
    auto& pilots = m_RoomInfo->MissionPCInfoz;
    return pilots.empty() ? nullptr : pilots.begin()->value;
}

// Gives the number of players after joining, or -1 if the pilot is null, already in the room or
// refused by OnJoin.
int32_t MissionRoom::AddPC(const Pilot& pilot) {
    auto& pilots = m_RoomInfo->MissionPCInfoz;
    if (!pilot || pilots.contains(pilot->nPilotIdx)) return -1;
    if (pilot->equippedPlaneItem()) {
        UserHPReset(*pilot);
        AllMercenaryHPReset(*pilot);
    }
    // OnJoin runs before the pilot is stored. It sees only the others, and a refusal leaves the
    // room untouched.
    if (!OnJoin(*pilot)) return -1;
    // Everyone starts with full life, also a pilot without a plane, whose maximum was not worked
    // out above and is used as it came.
    pilot->nNowHP = pilot->nMaxHP;
    pilot->nNowDef = pilot->nMaxDef;
    pilot->nDieTick = 0;
    pilots[pilot->nPilotIdx] = pilot;
    UserCountChangeHandler(*this, &pilots, true, pilot);
    if (m_RoomInfo->nMainAIMaster < 1) m_RoomInfo->nMainAIMaster = FirstPC()->nPilotIdx; // who may have no number yet
    auto record = GetRecord(pilot->nPilotIdx);
    record->nMaxHP = pilot->nMaxHP;
    record->nRemainHP = pilot->nNowHP;
    return static_cast<int32_t>(pilots.size());
}

void MissionRoom::DelPC(const Pilot& pilot, bool bIsSendBroadcast) {
    if (!pilot) return;
    // The pilot has to be gone before OnLeave, which looks at whether the room, or a team, is now
    // empty.
    m_RoomInfo->MissionPCInfoz.erase(pilot->nPilotIdx);
    // The sync is built before OnLeave, which may end the battle, so the one who leaves is told
    // how it stood at that moment.
    if (IsDoing()) SendMsg(pilot, MakeBattleEndSync());
    if (IsDoing()) OnLeave(*pilot);
    UserCountChangeHandler(*this, &m_RoomInfo->MissionPCInfoz, false, pilot);
    if (!bIsSendBroadcast) return;
    auto msg = Make<SM_K7_Req_MissionClose>();
    msg->missionPCInfo = pilot;
    SendBroadcast(msg);
}

void MissionRoom::OnLeave(const _MissionPCInfo&) {
    if (m_RoomInfo->MissionPCInfoz.empty()) StartWave(MISSION_WAVEIDX::FAIL);
}

bool MissionRoom::SetReadyPCInfo(int64_t nThePilotIdx) {
    auto pilot = GetPC(nThePilotIdx);
    if (pilot) pilot->isReady = true;
    return bool(pilot);
}

void MissionRoom::UpdateMissionPCInfo(int64_t nThePilotIdx, const Pilot& pilot) {
    if (!pilot) return;
    // The new record replaces the old one whole, with the current life it brings. Only the maxima
    // are worked out again.
    m_RoomInfo->MissionPCInfoz[nThePilotIdx] = pilot; // who was first stays first
    SetMaxHP(*pilot);
    if (pilot->dicEquipped)
        for (auto& [pos, mercenary] : Dict(pilot->dicEquipped->dicEquippedMercenary)) {
            // No save knows when a mercenary fell, so no timer would bring back one who was dead in it.
            bool bIsNew = !mercenary->nMaxHp || (IsMe(nThePilotIdx) && !mercenary->nDieTick);
            // bIsNew has to be read before this line, which fills in the maximum whose absence
            // marks a new mercenary.
            SetMaxHP(mercenary);
            // Only new ones are brought back to life here. One who fell during the battle stays
            // down, so that an update cannot be used as a quick revival.
            if (!bIsNew || !mercenary->isDie()) continue;
            MercenaryHPReset(mercenary);
            SendBroadCast_MercenaryRespawn(nThePilotIdx, {mercenary});
        }
    SendBroadcast_MissionUserRefresh(pilot);
}

Pilot MissionRoom::UpdateEquippedItem(int64_t nThePilotIdx, const Ptr<_EquippedItem>& equipped) {
    auto pilot = GetPC(nThePilotIdx);
    if (!pilot) return nullptr;
    pilot->dicEquipped = equipped;
    SendBroadcast_MissionUserRefresh(pilot);
    return pilot;
}

// Asking is enough to create a record, so the caller never gets null. DelPC does not remove it, so
// what a player did still counts after leaving.
Ptr<_MissionRecord> MissionRoom::GetRecord(int64_t nThePilotIdx) {
    auto& record = m_Recordz[nThePilotIdx];
    if (!record) record = Make<_MissionRecord>();
    return record;
}

void MissionRoom::OnLevelUp(int64_t nThePilotIdx) {
    auto pilot = GetPC(nThePilotIdx);
    if (!pilot) return;
    if (pilot->isDie())
        SetMaxHP(*pilot); // one who has fallen still goes back to the start of the stage
    else
        UserHPReset(*pilot);
    SendBroadcast_MissionUserRefresh(pilot);
}

// Only the maxima change. Current life and shield stay as they are, even above a maximum that has
// become lower, so callers who want them full use UserHPReset.
void MissionRoom::SetMaxHP(_MissionPCInfo& pilot) {
    float fAtk, fDef, fHP;
    // All three weights are filled in, but only the one for defence is used. Life takes its factor
    // from CalcItemHPBoost instead.
    ItemCalc_VDL::TryGetPormotionWeight(pilot.nPromotion, fAtk, fDef, fHP);
    pilot.nMaxHP =
        Trunc(ItemCalc_Origin::CalcItemHPBoost(pilot) * static_cast<float>(ItemCalc_VDL::GetMaxHP(pilot.dicEquipped)));
    pilot.nMaxDef = Trunc(fDef * static_cast<float>(ItemCalc_VDL::GetMaxDef(pilot.dicEquipped)));
}

void MissionRoom::UserHPReset(_MissionPCInfo& pilot) {
    SetMaxHP(pilot);
    pilot.nNowHP = pilot.nMaxHP;
    pilot.nNowDef = pilot.nMaxDef;
}

void MissionRoom::SetMaxHP(const Mercenary& mercenary) {
    mercenary->nMaxHp = ItemCalc_VDL::GetMercenaryMaxHP(mercenary);
    mercenary->nMaxDef = ItemCalc_VDL::GetMercenaryMaxDef(mercenary);
}

void MissionRoom::MercenaryHPReset(const Mercenary& mercenary) {
    SetMaxHP(mercenary);
    mercenary->nNowHP = mercenary->nMaxHp;
    mercenary->nNowDef = mercenary->nMaxDef;
    // Zero marks a mercenary who has not fallen. UpdateMissionPCInfo relies on this to tell the
    // two apart.
    mercenary->nDieTick = 0;
}

// The mercenaries come back as a list so that the caller can announce them. Without equipment it
// is empty.
List<Mercenary> MissionRoom::AllMercenaryHPReset(const _MissionPCInfo& pilot) {
    List<Mercenary> mercenaryz;
    if (pilot.dicEquipped)
        for (auto& [pos, mercenary] : pilot.dicEquipped->dicEquippedMercenary) {
            MercenaryHPReset(mercenary);
            mercenaryz.push_back(mercenary);
        }
    return mercenaryz;
}

// What is more than the life that is missing mends the shield.
Ptr<_HealInfo> MissionRoom::UserHeal(const Pilot& pilot, int64_t nTheHeal, const Key& from) {
    // Null means that nothing changed and nothing need be sent. The dead cannot be healed back to
    // life.
    if (pilot->isDie() || (pilot->nNowHP >= pilot->nMaxHP && pilot->nNowDef >= pilot->nMaxDef)) return nullptr;
    // The heal has 64 bits, so the sum does too, and a huge heal cannot overflow before it is cut
    // down to the maximum.
    auto nHP = pilot->nNowHP + nTheHeal;
    pilot->nNowHP = static_cast<int32_t>(std::min<int64_t>(nHP, pilot->nMaxHP));
    // With life 900 of 1000, shield 50 of 100 and a heal of 130, the sum is 1030: life becomes
    // 1000 and the other 30 bring the shield to 80.
    if (nHP > pilot->nMaxHP && pilot->nNowDef < pilot->nMaxDef)
        pilot->nNowDef = static_cast<int32_t>(std::min(pilot->nNowDef + nHP - pilot->nMaxHP, int64_t{pilot->nMaxDef}));
    auto heal = Make<_HealInfo>();
    heal->fromKey = from;
    heal->toKey = Make<_MissionObjKey>(*pilot);
    // The whole heal is reported, even if part of it was lost at the maximum. The two values after
    // it tell what the pilot really has.
    heal->nHeal = Trunc(static_cast<double>(nTheHeal));
    heal->nNowHp = pilot->nNowHP;
    heal->nNowDef = pilot->nNowDef;
    return heal;
}

// A monster's shield does not mend.
Ptr<_HealInfo> MissionRoom::NpcHeal(const Monster& monster, int32_t nTheHeal, const Key& from) {
    // A monster at full life gives null even if its shield is damaged.
    if (!monster->IsAlive() || monster->nNowHP >= monster->nMaxHP) return nullptr;
    monster->nNowHP = std::min(Sum(monster->nNowHP, nTheHeal), monster->nMaxHP);
    auto heal = Make<_HealInfo>();
    heal->fromKey = from;
    heal->toKey = Make<_MissionObjKey>(*monster);
    heal->nHeal = nTheHeal;
    heal->nNowHp = monster->nNowHP;
    return heal;
}

// All that live, life and shield alike.
void MissionRoom::MercenaryHeal(const _MissionPCInfo& owner, int32_t nTheHeal, List<Ptr<_HealInfo>>& heals) {
    if (!owner.dicEquipped) return;
    for (auto& [pos, mercenary] : owner.dicEquipped->dicEquippedMercenary) {
        if (mercenary->isDie()) continue;
        mercenary->nNowHP = std::min(Sum(mercenary->nNowHP, nTheHeal), mercenary->nMaxHp);
        // Unlike in UserHeal, nothing is carried over from one to the other: a heal of 100 gives
        // up to 100 life and up to 100 shield as well.
        mercenary->nNowDef = std::min(Sum(mercenary->nNowDef, nTheHeal), mercenary->nMaxDef);
        auto heal = Make<_HealInfo>();
        // Mercenaries have no key of their own here, so the owner stands for both sides, and the
        // flag and position below tell which one is meant.
        heal->fromKey = heal->toKey = Make<_MissionObjKey>(owner);
        heal->nHeal = nTheHeal;
        heal->nNowHp = mercenary->nNowHP;
        heal->nNowDef = mercenary->nNowDef;
        heal->bIsToMercenary = true;
        heal->nToMercenaryPos = pos;
        // Entries are added to the caller's list, so heals from several sources can go out in one
        // message. A mercenary who was already at full strength gets one too.
        heals.push_back(heal);
    }
}
}
