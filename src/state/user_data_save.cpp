// The slot of a hero in the save file, written from the living records and put back among them.
#include "data.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

// The parts of a slot that are one record each, and where it lives. A part that a slot lacks starts anew.
static void EachRecord(_VDL_SaveData& slot, UserData& my, Data& data, auto f) {
    // One list serves both directions: TryGetSaveData copies the living record into the slot,
    // ApplySaveData the other way round. A record added here is therefore saved and loaded alike.
    f(slot.mainRecord, my.mainRecord);
    f(slot.battleRecord, my.battleRecord);
    f(slot.pvpSaveData, my.pvpSaveData);
    f(slot.movieAdRewardStep, my.movieAdRewardStep);
    f(slot.notiFlagData, my.notiFlagData);
    f(slot.potionSaveData, my.potionSaveData);
    f(slot.configSaveData, my.configSaveData);
    // From here on the records live in the shared Data and not in the user, which is why both
    // callers first check that this user is the current one.
    f(slot.dailyQuest, data.dailyQuest.dailyQuest);
    f(slot.timeRewardData, data.timeReward.timeRewardSaveData);
    f(slot.battleStageRewardData, data.battleStageReward.receivedStageData);
    f(slot.fastCombatSaveData, data.fastCombat.saveData);
    f(slot.postSaveData, data.postBox.postSaveData);
}

// The hero's own record finds the slot before his number does, which a damaged save may have twice.
static Ptr<_VDL_SaveData> SlotOf(const Ptr<_PCInfo>& hero, _VDL_SaveFileData& save) {
    for (auto& slot : save.saveSlotz)
        if (slot && slot->pcinfo == hero) return slot;
    for (auto& slot : save.saveSlotz)
        if (slot && slot->pcinfo && slot->pcinfo->nPilotIdx == hero->nPilotIdx) return slot;
    // The new slot joins the file while still blank; TryGetSaveData fills it right after.
    auto slot = Make<_VDL_SaveData>();
    save.saveSlotz.push_back(slot);
    return slot;
}

const Ptr<_VDL_SaveFileData>& UserData::TryGetSaveData() {
    // Before login, or for a user who is not the current one, the file is returned as it stands.
    // Writing on would mix his records with those of the shared Data.
    if (!bIsLogin || _::mydata != this) return _saveFileData;
    auto slot = SlotOf(pcinfo, *_saveFileData);
    slot->pcinfo = pcinfo;
    slot->mercenaryz = mercenaryDic;
    slot->itemz = itemdic;
    slot->skillz = skilldic;
    slot->planez = planedic;
    // Emptied first, so a dungeon that is no longer among the living ones does not linger in the
    // slot.
    slot->dungeonPlayData.clear();
    for (auto& [nDungeonIdx, dungeon] : dungeonPlayDataz) slot->dungeonPlayData[nDungeonIdx] = dungeon.playData;
    // The bosses are stored under their own dungeon index. ApplySaveData reads them back under the
    // fixed keys 3, 2 and 4, so those must agree with nDungeonIdx().
    for (BossDungeonData* boss : std::initializer_list<BossDungeonData*>{&m_worldBoss, &m_timeBoss, &m_dragonRaid})
        slot->bossDungeonPlayDataz[boss->nDungeonIdx()] = boss->playData;
    slot->forging = _::data->forging.TryGetSaveData();
    slot->sevenDayChallenge = sevenDayChallengeData.TryGetSaveData();
    EachRecord(*slot, *this, *_::data, [](auto& saved, auto& living) { saved = living; });
    return _saveFileData;
}

template <class K, class T> static List<Ptr<T>> Values(const Dict<K, Ptr<T>>& map) {
    List<Ptr<T>> values;
    for (auto& [key, value] : map) values.push_back(value);
    return values;
}

bool UserData::ApplySaveData(const Ptr<_VDL_SaveData>& slot) {
    // All refusals come before the first change, so a false leaves the current state as it was.
    if (!slot || !slot->pcinfo || _::mydata != this) return false;
    SetPCInfo(slot->pcinfo);
    SetItemList(Values(slot->itemz));
    SetPlaneList(Values(slot->planez));
    SetMercenaryList(Values(slot->mercenaryz));
    SetSkillList(Values(slot->skillz));
    // Both queues are emptied after the lists are in, so nothing queued before or during the load
    // is carried on.
    itemRefreshRepo.clear();
    m_recommendAutoEquipz.clear();

    SetDungeonPlayData(slot->dungeonPlayData);
    m_worldBoss = WorldBossDungeonData(slot->bossDungeonPlayDataz.get(3));
    m_timeBoss = TimeBossDungeonData(slot->bossDungeonPlayDataz.get(2));
    m_dragonRaid = DragonRaidData(slot->bossDungeonPlayDataz.get(4));
    EachRecord(*slot, *this, *_::data,
               []<class T>(Ptr<T>& saved, Ptr<T>& living) { living = saved ? saved : Make<T>(); });
    _::data->forging.SetSaveData(slot->forging);
    sevenDayChallengeData.SetSaveData(slot->sevenDayChallenge);

    ItemList changed;
    // Equipment is settled once the hero, items, planes, mercenaries and skills are in place. The
    // list of changes is needed for the call and then dropped.
    SettingEquipment(changed);
    CheckEquipSlotUpgradeAble();
    nStartBattleStageOnCurrentRun = nBattleStage();
    // This restarts the stay and its reward index in the record just loaded, so progress towards
    // stay rewards does not survive a load.
    InitStayConnectData();
    return true;
}

void UserData::SetDungeonPlayData(const Dict<int32_t, Ptr<_VDL_DungeonPlayData>>& playDataz) {
    dungeonPlayDataz.clear();
    // A null record is left out; TryGetVDLDungeonPlayData makes that dungeon anew, with full
    // tickets, when it is asked for.
    for (auto& [nDungeonIdx, playData] : playDataz)
        if (playData) dungeonPlayDataz.try_emplace(nDungeonIdx, nDungeonIdx, playData);
}

DungeonData* UserData::TryGetVDLDungeonPlayData(int32_t nTheDungeonIdx) {
    auto* info = Infoz<DungeonInfo>(nTheDungeonIdx);
    if (!info) return nullptr;
    // An existing entry is left alone. A new one gets its playData from the constructor, which is
    // handed null, and then starts with the full number of tickets.
    auto [dungeon, isNew] = dungeonPlayDataz.try_emplace(nTheDungeonIdx, nTheDungeonIdx, nullptr);
    if (isNew) dungeon->second.playData->nRemainTicket = info->nMaxTicketCnt;
    // Points into dungeonPlayDataz, so it must not be kept across SetDungeonPlayData, which clears
    // the map.
    return &dungeon->second;
}

std::vector<DungeonData*> UserData::TryGetDungeonDataList() {
    std::vector<DungeonData*> all;
    // Asking for a dungeon also creates its entry, so this call can add to the map that
    // TryGetSaveData writes out.
    for (auto* info : Sheet<DungeonInfo>()) all.push_back(TryGetVDLDungeonPlayData(info->nIdx));
    std::ranges::sort(all, {}, &DungeonData::nDungeonIdx);
    return all;
}
}
