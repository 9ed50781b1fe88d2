/*
 * Creates heroes, takes in records from a save or a server, and answers questions about the player
 * and the current battle. A new hero starts as a fresh save slot that is applied first and then
 * filled with a plane, items and equipment; an arena opponent is filled in much the same way, but
 * gets no slot. Lists from outside replace a whole store, while single updates add, replace or
 * remove one entry. Both share the same test of what still counts as owned, though skills and
 * medals have rules of their own.
 */
#include "user_data.h"
#include "core/codes.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "core/util.h"
#include "forging_data.h"
#include "older_user_data.h"
#include "promotion.h"
#include "records/older/profile_messages.h"
#include "records/older/town.h"
#include "records/shop_messages.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

// OlderUserData gets *this before the body below has run, when mainRecord and the records after it
// are still null, so its constructor can't use them yet.
UserData::UserData()
    : pcinfo(Make<_PCInfo>()), missionpcinfo(Make<_MissionPCInfo>()), older(std::make_unique<OlderUserData>(*this)) {
    pcinfo->dicEquipped = Make<_EquippedItem>();
    mainRecord = Make<_VDL_Record>();
    battleRecord = Make<_VDL_BattleRecord>();
    pvpSaveData = Make<_VDL_PVPSaveData>();
    movieAdRewardStep = Make<_MovieADRewardStep>();
    notiFlagData = Make<_VDL_NotiFlagData>();
    potionSaveData = Make<_VDL_PotionSaveData>();
    configSaveData = Make<_VDL_ConfigSaveData>();
    _saveFileData = Make<_VDL_SaveFileData>();
    _saveFileData->saveSlotz.clear();
}
// Defined here because unique_ptr needs the whole OlderUserData type to delete it, and the header
// only declares the name.
UserData::~UserData() = default;

std::string UserData::_id() const { return pcinfo->szChannelName + pcinfo->szAppName + pcinfo->szLoginKey; }

VDL_CHARACTER_CLASS UserData::GetCharacterClass() const {
    auto hero = pcinfo->equippedPlaneItem();
    // Without a hero the class is looked up for row 0.
    return Util::GetCharacterInfoIdx2Class(hero ? hero->nInfoIdx : 0);
}

std::string UserData::szPromotionClassName() const { return PromotionMissionDataMgr::Instance().szClassName(); }

// -- New heroes

static constexpr int32_t kHeroes[] = {41, 42, 43}; // rows of the warrior, the paladin and the wizard

// Gives both the index into kHeroes and the class number: 1 leads to row 42, 2 to row 43, and
// anything else, negative numbers too, to 0 and row 41.
static size_t HeroOf(int32_t nTheCharacterIdx) {
    return nTheCharacterIdx == 1 || nTheCharacterIdx == 2 ? static_cast<size_t>(nTheCharacterIdx) : 0;
}

Ptr<_PCInfo> UserData::MakePCInfo(const Text& szTheNickName, int64_t nThePilotIdx, int32_t nTheLevel) const {
    auto pc = Make<_PCInfo>();
    // The new hero belongs to the same account as the present one, so these three, which make up
    // _id(), are carried over.
    pc->szChannelName = pcinfo->szChannelName;
    pc->szAppName = pcinfo->szAppName;
    pc->szLoginKey = pcinfo->szLoginKey;
    pc->nPilotIdx = nThePilotIdx;
    pc->szNickName = szTheNickName;
    pc->nLevel = nTheLevel;
    pc->nNationCode = Int(NATION::ALLI);
    pc->nRegEpoch = GetVDLServerTimeEpoch();
    pc->dicEquipped = Make<_EquippedItem>();
    pc->nItemUniqIdxInc = 1;
    // Counts from the registration time, so nRegEpoch must be set before this.
    pc->nSpecialSkillAutoEndEpoch = pc->nRegEpoch + GlobalValue::nDefaultGuardianAutoSec;
    pc->nSpeicalSkillAutoBuyDayOfYear = K7DAzi::Util::Today();
    return pc;
}

ERRCODE UserData::MakeNewLocalCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx) {
    // Three slots at most. This and the name are checked before anything changes.
    if (_saveFileData->saveSlotz.size() > 2) return ERRCODE::MAKEPILOT_FAIL_ALREADY_MAKE;
    if (!K7DAzi::Util::CheckNickNameLength(szTheNickName)) return ERRCODE::MAKEPILOT_FAIL_NICKNAME_LEN;

    // Numbers below 1 stand for heroes whose own number is still to come from the service.
    auto isTaken = [&](int64_t nPilotIdx) {
        return std::ranges::any_of(_saveFileData->saveSlotz, [&](auto& slot) {
            return slot && slot->pcinfo && slot->pcinfo->nPilotIdx == nPilotIdx;
        });
    };
    // Takes the first free number downwards: with -1 and -2 in the slots the new hero gets -3,
    // with -1 and -3 it gets -2.
    int64_t nPilotIdx = -1;
    while (isTaken(nPilotIdx)) --nPilotIdx;

    auto slot = Make<_VDL_SaveData>(); // which has nothing of former heroes
    slot->pcinfo = MakePCInfo(std::string(Trim(szTheNickName)), nPilotIdx, 1);
    slot->pcinfo->_id = _id();
    slot->pcinfo->nGhem = GlobalValue::nDefaultGhem;
    slot->pcinfo->nCash = GlobalValue::nDefaultCash;
    // Must come before the plane and the items, because the calls below add to the current player,
    // not to `slot`.
    if (!ApplySaveData(slot)) return ERRCODE::MAKEPILOT_FAIL;

    auto nHero = HeroOf(nTheCharacterIdx);
    AddPlane(kHeroes[nHero], ITEM_EQUIPPOS::AIRPLANE);
    AddDefaultItem(VDL_CHARACTER_CLASS(nHero));
    auto changed = ItemFastEquip();
    // ItemFastEquip only swaps what is in the slots, as EquipItem does. This does the rest and
    // adds what was taken off to the same list.
    SettingEquipment(changed);
    // Null unless this is the game's own player; others ask for no number.
    if (auto* req = Reporter()) {
        ForgingDataMgr::Instance().Refresh();
        req->ReqVDLGetPilotIdx();
    }
    return ERRCODE::SUCCESS;
}

void UserData::MakeDummyCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx, int64_t nThePilotIdx,
                                  int32_t nTheLevel, int32_t nTheBaseBattleStage) {
    // Replaces the hero directly, without a save slot; the caller chooses the number.
    SetPCInfo(MakePCInfo(szTheNickName, nThePilotIdx, nTheLevel));
    pcinfo->nPotionAutoUseHPCfg = 30;
    auto nHero = HeroOf(nTheCharacterIdx);
    AddPlane(kHeroes[nHero], ITEM_EQUIPPOS::AIRPLANE);
    AddDefaultItem(VDL_CHARACTER_CLASS(nHero));

    auto& equipped = pcinfo->dicEquipped;
    for (auto& [nDBIdx, item] : itemdic) {
        // The quality is drawn before the place is sought, so that the comparison with what is
        // worn can see it.
        item->nQuality = K7DAzi::Util::GetRandItemQuality(nTheBaseBattleStage);
        auto pos = K7DAzi::Util::FindRecommendEquipPos(item, equipped);
        if (pos == ITEM_EQUIPPOS::NOT_EQUIPPED) continue;
        // What was worn there loses its place, or two things would claim the same one.
        if (auto worn = equipped->GetWorn(pos)) worn->nEquipPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
        item->nEquipPos = pos;
        equipped->Add(pos, item);
    }
    for (auto& [pos, slot] : equipped->dicEquipItemSlot) {
        slot->nUpgrade = K7DAzi::Util::GetRandom(0, nTheLevel);
        // The slot gets its own item once more, now that its level has changed.
        slot->Put(slot->equippedItem);
    }

    static constexpr int32_t kMercenaries[] = {100163, 100002, 100104};
    auto mercenary = AddMercenary(kMercenaries[K7DAzi::Util::GetRandomArrayIdx(std::size(kMercenaries))]).mercenaryInfo;
    mercenary->nLevel = K7DAzi::Util::GetRandom(0, nTheLevel);
    // The place is noted on the mercenary as well as in the equipment, and the two must agree.
    mercenary->nEquipPos = ITEM_EQUIPPOS::MERCENARY1;
    equipped->Add(ITEM_EQUIPPOS::MERCENARY1, mercenary);
    CheckSkillOpen();
}

// -- Looking things up

ItemData UserData::TryGetItemByInfoIdx(int32_t nTheInfoIdx) const {
    // The store also holds things in the state NOT_OPEN, so being in it isn't enough to be usable.
    for (auto& [nDBIdx, item] : itemdic)
        if (item->nInfoIdx == nTheInfoIdx && item->isOK()) return ItemData(item);
    return ItemData();
}

SkillData UserData::GetEquippedSkill(ITEM_EQUIPPOS nThePos) const {
    // Places outside the four skill slots never reach GetSkillSlot and give an empty result.
    bool bIsHeroSkill = nThePos >= ITEM_EQUIPPOS::SKILL1 && nThePos <= ITEM_EQUIPPOS::SKILL4;
    auto slot = bIsHeroSkill ? pcinfo->GetSkillSlot(nThePos) : nullptr;
    return slot ? TryGetSkillData(slot->nDBIdx()) : SkillData();
}

Ptr<_PlaneItemInfo> UserData::GetPlaneItemInfoByInfoIdx(int32_t nTheInfoIdx) const {
    for (auto& [nDBIdx, plane] : planedic)
        if (plane->nInfoIdx == nTheInfoIdx && plane->isOK()) return plane;
    return nullptr;
}

// -- Records from outside

static bool IsPresent(const _BaseItemInfo& thing) {
    // NOT_OPEN still counts as owned. In any other state but OK a thing leaves the store.
    return thing.nState == ITEM_STATE::OK || thing.nState == ITEM_STATE::NOT_OPEN;
}
static void Keep(auto& store, auto nTheKey, const auto& thing, bool bIsPresent) {
    if (bIsPresent)
        store[nTheKey] = thing;
    else
        store.erase(nTheKey);
}

void UserData::SetPCInfo(Ptr<_PCInfo> pc) {
    if (!pc) return;
    // Others use dicEquipped without a test, so a record that comes without one gets an empty one.
    if (!pc->dicEquipped) pc->dicEquipped = Make<_EquippedItem>();
    pcinfo = std::move(pc);
    // Reads from pcinfo, since `pc` is empty after the move.
    missionpcinfo->From_PCInfo(*pcinfo);
    bIsLogin = true;
}

template <class T> static void SetList(Dict<int64_t, Ptr<T>>& store, const List<Ptr<T>>& records, auto isKept) {
    // Whatever the new list lacks is gone afterwards. Null records are skipped, and of two with
    // the same nDBIdx the later stays.
    store.clear();
    for (auto& record : records)
        if (record && isKept(*record)) store[record->nDBIdx] = record;
}
void UserData::SetItemList(const List<Ptr<_ItemInfo>>& records) { SetList(itemdic, records, IsPresent); }
void UserData::SetPlaneList(const List<Ptr<_PlaneItemInfo>>& records) { SetList(planedic, records, IsPresent); }
void UserData::SetSkillList(const List<Ptr<_SkillItemInfo>>& records) {
    // Stricter than IsPresent: a skill that is NOT_OPEN isn't kept.
    SetList(skilldic, records, [](auto& skill) { return skill.nState == ITEM_STATE::OK; });
}
void UserData::SetMercenaryList(const List<Ptr<_MercenaryItemInfo>>& records) {
    // A mercenary whose row the table doesn't have is left out, even if its state is fine.
    SetList(mercenaryDic, records, [](auto& m) { return IsPresent(m) && Infoz<MercenaryInfo>(m.nInfoIdx); });
    for (auto& [nInfoIdx, mercenary] : mercenaryDic) MercenaryData(mercenary).FillSkillLevelz();
}
void UserData::SetTacticianList(const List<Ptr<_TacticianItemInfo>>& records) {
    SetList(older->tacticianDic, records, IsPresent);
}
void UserData::SetMedalList(const List<Ptr<_MedalItemInfo>>& records) {
    older->medalDic.clear();
    // Medals are kept by table row instead of nDBIdx, so of two with the same row the later stays.
    // Their state isn't checked.
    for (auto& medal : records) UpdateMedal(medal);
}

void UserData::UpdateBaseItem(const Ptr<_BaseItemInfo>& thing) {
    // A cast to a type that doesn't fit gives null, so the record goes only to the updates for its
    // own type.
    if (auto plane = Cast<_PlaneItemInfo>(thing)) UpdatePlane(plane);
    if (auto item = Cast<_ItemInfo>(thing)) UpdateItem(item);
    if (auto skill = Cast<_SkillItemInfo>(thing)) UpdateSkill(skill);
    if (auto tactician = Cast<_TacticianItemInfo>(thing)) UpdateTactician(tactician);
    if (auto medal = Cast<_MedalItemInfo>(thing)) UpdateMedal(medal);
    if (auto mercenary = Cast<_MercenaryItemInfo>(thing)) UpdateMercenary(mercenary);
}

void UserData::UpdateItem(const Ptr<_ItemInfo>& item) {
    if (!item) return;
    // Both are worked out before Keep, which changes the store; asked afterwards, a new item would
    // look like an old one. A stack with a count of 0 counts as gone.
    bool bIsNew = !itemdic.contains(item->nDBIdx), bIsPresent = IsPresent(*item) && item->nCnt > 0;
    Keep(itemdic, item->nDBIdx, item, bIsPresent);
    // Only an item that has just come is recommended; a changed count of a known one isn't news.
    if (bIsNew && bIsPresent) RecommendEquip(item, false);
}
void UserData::UpdatePlane(const Ptr<_PlaneItemInfo>& plane) {
    if (plane) Keep(planedic, plane->nDBIdx, plane, IsPresent(*plane));
}
void UserData::UpdateSkill(const Ptr<_SkillItemInfo>& skill) {
    if (skill) Keep(skilldic, skill->nDBIdx, skill, skill->nState == ITEM_STATE::OK);
}
void UserData::UpdateMercenary(const Ptr<_MercenaryItemInfo>& mercenary) {
    if (!mercenary) return;
    mercenaryDic[mercenary->nInfoIdx] = mercenary;
    MercenaryData(mercenary).FillSkillLevelz();
}
void UserData::UpdateTactician(const Ptr<_TacticianItemInfo>& tactician) {
    if (tactician) Keep(older->tacticianDic, tactician->nDBIdx, tactician, IsPresent(*tactician));
}
void UserData::UpdateMedal(const Ptr<_MedalItemInfo>& medal) {
    if (medal) older->medalDic[medal->nInfoIdx] = medal;
}

// -- The world around

DateTime UserData::GetVDLServerDateTime() const { return K7DAzi::Util::GetServerTime(); }
int64_t UserData::GetVDLServerTimeEpoch() const { return K7DAzi::Util::NowEpoch(); }
DateTime UserData::GetVDLServerTimeEpochToDateTime(int64_t nTheEpoch) const {
    // Zero and negative times stand for no time at all.
    return nTheEpoch > 0 ? K7DAzi::Util::GetServerTime(nTheEpoch) : DateTime();
}

bool UserData::IsVDLPVPMode() const { return _::boxlinker && _::boxlinker->IsVDLPVPBattle(); }
VDL_BATTLE_MODE UserData::GetVDLCurrentBattleMode() const {
    // Without a battle host the answer is the ordinary field battle, so callers needn't test for
    // one. The methods below give -1, 0 and null in that case.
    return _::boxlinker ? _::boxlinker->GetVDLCurrentBattleMode() : VDL_BATTLE_MODE::FIELDBATTLE;
}
int32_t UserData::GetVDLCurrentDungeonIdx() const {
    return _::boxlinker ? _::boxlinker->GetVDLCurrentDungeonIdx() : -1;
}
int32_t UserData::GetRemainMissionTimerSec() const {
    return _::boxlinker ? _::boxlinker->GetRemainMissionTimerSec() : 0;
}
Ptr<_VDL_DungeonCurrentRecord> UserData::GetVDLCurrentDungeonRecordData() const {
    return _::boxlinker ? _::boxlinker->GetCurrentDungeonRecord() : nullptr;
}
}
