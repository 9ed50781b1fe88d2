/*
 * Builds sheets out of the rows of other sheets, under a different key or gathered into groups.
 * Derive walks the rules, works out the keys of each source row and hands the row to Enter, which
 * either copies it into a flat sheet or follows the group's _data down to the row's place. Columns
 * are found by name and the shape of a group by its type, both at run time, so another sheet of
 * these kinds takes a rule and no new code. The sources must be filled before Derive runs.
 */
#include "derive.h"
#include "areas.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "items.h"

using record::Kind, record::Type;

namespace InfozLib {
namespace {

using Keys = std::vector<std::string>;

// A source column whose value serves as a key. The prefix goes before numbers only; a text is
// taken as it stands.
struct Column {
    const char* szName = nullptr;
    const char* szPrefix = ""; // stands before its numbers
};

// How one sheet is made from another. Enter uses one of the later keys for each dictionary level
// of the group's _data, so a rule needs as many of them as that type has levels; a list needs
// none.
struct Rule {
    const char *szSheet, *szFrom;
    Column keys[3];                         // the row's key in the sheet; then its places in the group, if it has one
    Keys (*pKeys)(const Record&) = nullptr; // in place of the first, for rows with several keys, or none
};

// One row serves a mission of each nation and is entered under both. If one of them is empty,
// Enter skips that key and the other still counts. The cast is right only for rows of
// AreaInfoz_Origin.
Keys OfBothNations(const Record& row) {
    auto& area = static_cast<const AreaInfoz_Origin&>(row);
    return {area.szClassifiedMissionIdx_Axis, area.szClassifiedMissionIdx_Alliance};
}
// Works as a filter: a medal keeps its own nIdx as key, and any other item gets no key and so
// never reaches Enter.
Keys IfMedal(const Record& row) {
    auto& item = static_cast<const ItemInfo&>(row);
    return item.bIsMedal ? Keys{std::to_string(item.nIdx)} : Keys();
}
// A set of three items gives three keys, so that the set can be found from each of its items.
Keys OfEachItem(const Record& row) {
    Keys items;
    for (auto n : InfozMgr::TryStingToIntList(static_cast<const SetItemInfo&>(row).szItemInfoIdxz))
        items.push_back(std::to_string(n));
    return items;
}
// Shared by the battle rules. Wave 2 and step 5 of a mission become "nWaveIdx2" and "nIdx5", so
// the dictionaries of these groups need text keys: Place could not read such a key as a number.
constexpr Column kMission{"szClassifiedMissionIdx"}, kWave{"nWaveIdx", "nWaveIdx"}, kStep{"nMissionStepIdx", "nIdx"};

// A sheet has rows like those that it is made of, or groups of them: lists or dictionaries.
const Rule kRules[] = {
    // By another key
    {"After_GlobalInfo", "GlobalInfo", {{"szVariableName"}}},
    {"After_ReturnValueInfoz", "ReturnValueInfo", {{"nRetVal"}}},
    {"After_ServerInfoz", "ServerInfo", {{"nIdx"}}},
    {"After_ItemAirplaneWeightInfoz", "ItemAirplaneWeightInfo", {{"nClass"}}},
    {"After_ItemBuildupAttributeInfoz", "ItemBuildupAttributeInfo", {{"szStar"}}},
    {"After_AirplaneTreeInfoz", "AirplaneTreeInfo", {{"nAirplaneInfoIdx"}}},
    {"After_AirplaneRemodelTechPointInfoz", "AirplaneRemodelTechPointInfo", {{"szStar"}}},
    {"After_AreaInfoz_S01", "AreaInfoz_S01", {{"szClassifiedMissionIdx"}}},
    {"After_AreaMissionButtonPosInfoz", "AreaMissionButtonPosInfo", {{"szAfterKey"}}},
    {"After_AreaInfoz_Origin", "AreaInfoz_Origin", {}, OfBothNations},
    {"After_ItemInfoz_Medal", "ItemInfo", {}, IfMedal},
    {"After_SetItemInfoz", "SetItemInfo", {}, OfEachItem},

    // Levels, steps and parts of something
    {"After_SkillUpgradez", "SkillUpgrade", {{"nItemAttributeUpgradeIdx"}, {"nUpgrade"}}},
    {"After_TacticianUpgradez", "TacticianUpgrade", {{"nItemAttributeUpgradeIdx"}, {"nBuildUp"}}},
    {"After_ItemUpgradeInfoz", "ItemUpgrade", {{"nItemUpgradeIdx"}, {"nUpgrade"}}},
    {"After_ItemSubOptUpgradeInfoz", "ItemSubOptUpgradeInfo", {{"nItemAttributeUpgradeIdx"}, {"nBuildUp"}}},
    {"After_AirplaneAbility_S01", "AirplaneAbility_S01", {{"nAirplaneIdx"}, {"nUpLevel"}}},
    {"After_SkillUIInfoz", "SkillUIInfo", {{"nTapTypeIdx"}, {"nStepIdx"}}},
    {"After_AirplaneTreeUIInfoz", "AirplaneTreeUIInfo", {{"nTapTypeIdx"}, {"nStepIdx"}}},
    {"After_ChallengeStageInfoz", "ChallengeStageInfo", {{"nChallengeIdx"}, {"nStage"}}},
    {"After_GuideChatz", "GuideChat", {{"nGuideIdx"}, {"nGuideSubIdx"}}},
    {"After_RVRNodeInfoz", "RVRNodeInfo", {{"nAreaIdx"}, {"nNodeIdx"}}},
    {"After_AttackWeightInfoz", "AttackWeightInfo", {{"nClass"}, {"szItemType"}}},
    {"After_RewardProbabilityInfoz", "RewardProbabilityInfo", {{"szMissionStar"}, {"szNPCStar"}}},
    {"After_ShopListInfoz", "ShopListInfo", {{"nShopInfoIdx"}, {"nIdx"}}},
    {"After_BoxItemInfoz", "BoxItemInfo", {{"nBoxInfoIdx"}, {"nIdx"}}},
    {"After_MedalAchievementInfoz_ClearType", "MedalAchievementInfo", {{"nClearType"}, {"nIdx"}}},
    {"After_RVRScheduleInfoz", "RVRScheduleInfo", {{"szServiceGroup"}, {"nIdx"}}},
    {"After_AreaInfoz_Origin_Stage", "AreaInfoz_Origin", {{"nActIdx_MK2"}, {"nArea"}, {"nStage_MK2"}}},
    {"After_MissionStringInfoz", "MissionStringInfo", {{"szClassifiedMissionIdx"}, {"nMsgIdx"}, {"nIdx"}}},
    {"After_RewardStayConnectedInfoz", "RewardStayConnectedInfo", {{"nGroupIdx"}, {"nListIdx"}, {"nIdx"}}},
    {"After_IdleRewardInfoz", "IdleRewardInfo", {{"nGroupIdx"}, {"nListIdx"}, {"nIdx"}}},

    // Lists
    {"After_RewardInfoz", "RewardInfo", {{"nRewardBoxIdx"}}},
    {"After_DropItemPercentInfoz", "DropItemPercentInfo", {{"szMissionStar"}}},
    {"After_ItemStarGroupForDropInfoz", "ItemInfo", {{"szStar"}}},
    {"After_gInfo_AttendEventRewardInfoz", "gInfo_AttendEventRewardInfo", {{"nEventIdx"}}},
    {"After_UIGuideInfoz", "UIGuideInfo", {{"nView"}}},
    {"After_IntroSettingInfoz", "IntroSettingInfo", {{"szPrefabName"}}},

    // Battles
    {"After_MissionSetupInfoz", "MissionSetupInfo", {kMission, kWave, kStep}},
    {"After_RaidSetupInfoz", "RaidSetupInfo", {kMission, kWave, kStep}},
    {"After_RVRSetupInfoz", "RVRSetupInfo", {kMission, kWave, kStep}},
    {"After_PVPSetupInfoz", "PVPSetupInfo", {kMission, kWave, kStep}},
    {"After_FleetWarSetupInfoz", "FleetWarSetupInfo", {kMission, kWave, kStep}},
};

// Only Text and int32_t columns can be keys, since whatever is not Text is read as int32_t.
std::string Key(const SheetData::Item& item, const record::Info& info, const Column& column) {
    auto* member = info.Find(column.szName);
    // A misspelt or renamed column in a rule ends here with both names in the message.
    if (!member) throw std::logic_error(std::string(info.name) + " has no column " + column.szName);
    auto* value = record::At(*item.row.record(), *member);
    if (member->type->kind == Kind::Text) return *static_cast<const Text*>(value);
    return column.szPrefix + std::to_string(*static_cast<const int32_t*>(value));
}

// The value at this key of a dictionary, which gets the key if it lacks it.
void* Place(const Type& dict, void* value, const Text& key) {
    auto& list = *static_cast<ListBase*>(value);
    auto& pair = *dict.item;
    // Keys arrive as text. For a dictionary with number keys "12" is turned back into 12, and stoi
    // throws if the text does not begin with a number.
    bool bText = pair.key->kind == Kind::Text;
    auto n = bText ? 0 : std::stoi(key);
    auto at = bText ? list.find(std::string_view(key)) : list.find(int64_t(n));
    // A missing key is answered with the size, which is also the index that the added entry will
    // have.
    bool bNew = at == list.size();
    if (bNew) list.resize(pair, at + 1);
    // Taken after resize, because growing may move the entries.
    auto* item = static_cast<char*>(list.data()) + at * pair.size;
    if (bNew) {
        record::Assign(*pair.key, item, bText ? static_cast<const void*>(&key) : &n);
        list.link(at);
    }
    // The value can itself be a dictionary, which the next call then searches. The pointer is good
    // only until this dictionary grows again.
    return item + pair.valueAt;
}

// For a target of another class than the source: makes a new record and fills the columns that
// both have by name.
Ptr<Record> Copy(const record::Info& toInfo, const record::Info& info, const Record& row) {
    Ptr<Record> copy(toInfo.create());
    record::CopyByName(toInfo, *copy, info, row);
    return copy;
}

// Puts one row under one key. A flat sheet keeps the first row of a key, while a group takes in
// every row that comes.
void Enter(SheetData& sheet, const std::string& key, const SheetData::Item& item, const record::Info& info,
           const Column* inGroup) {
    auto* group = sheet.info.Find("_data");
    if (!group) {
        // With two rows of key "7" the earlier one stays; an empty key is dropped.
        if (!key.empty() && !sheet.Find(key)) sheet.Put(key, Copy(sheet.info, info, *item.row));
        return;
    }
    // The first row of a key makes the empty group; later rows find it and add to it.
    if (!sheet.Find(key)) sheet.Put(key, Ptr<Record>(sheet.info.create()));
    auto* place = record::At(*sheet.Find(key), *group);
    auto* type = group->type;
    // Goes one dictionary deeper with each column. In After_AreaInfoz_Origin_Stage the act is the
    // sheet's key, then area 0 and stage 3 lead to _data[0][3].
    for (; type->kind == Kind::Dict; type = type->item->item) place = Place(*type, place, Key(item, info, *inGroup++));
    // A list grows by one for each row and keeps the order of the source. Without a list, a later
    // row with the same places replaces the earlier one.
    if (type->kind == Kind::List) {
        auto& list = *static_cast<ListBase*>(place);
        type = type->item;
        list.resize(*type, list.size() + 1);
        place = static_cast<char*>(list.data()) + (list.size() - 1) * type->size;
    }
    // If the group wants the source's own class, it shares the row, and a change made through the
    // group shows in the source sheet too. Only another class gets a copy.
    auto& wanted = type->info();
    *static_cast<PtrBase*>(place) = &wanted == &info ? item.row : Copy(wanted, info, *item.row);
}

}

// Can run again: sheets that it made before are rebuilt from the present rows of their sources.
void Derive(InfozMgr& mgr) {
    for (auto& rule : kRules) {
        auto& sheet = mgr.SheetOf(*InfozMgr::Class(rule.szSheet));
        auto& from = mgr.SheetOf(*InfozMgr::Class(rule.szFrom));
        // A sheet that came with the tables wins over one made here. If the source was never
        // loaded, the target is left as it is, not emptied.
        if (sheet.from == SheetData::From::Tables || from.from == SheetData::From::Nowhere) continue;
        // Enter adds to what it finds, so without this a second run would double the lists and
        // keep old rows in flat sheets.
        sheet.Clear();
        sheet.from = SheetData::From::OtherSheets;
        for (auto& item : from.items())
            for (auto& key : rule.pKeys ? rule.pKeys(*item.row) : Keys{Key(item, from.info, rule.keys[0])})
                Enter(sheet, key, item, from.info, rule.keys + 1);
    }
}

}
