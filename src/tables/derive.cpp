// The sheets that are made of others: the same rows by another key, or in groups. Packs hold them ready made; tables
// that come without them get them here.
#include "derive.h"
#include "airplanes.h"
#include "areas.h"
#include "core/record_forms.h"
#include "events.h"
#include "guides.h"
#include "guild.h"
#include "items.h"
#include "missions.h"
#include "progress.h"
#include "pvp.h"
#include "quests.h"
#include "realm_war.h"
#include "rewards.h"
#include "settings.h"
#include "shop.h"
#include "skills.h"

namespace InfozLib {
namespace {

class Deriver {
public:
    explicit Deriver(InfozMgr& mgr) : m_mgr(mgr) {}

    // Each row under another key, which is a column. Rows without that key have no place.
    template <class After, class Row, class K> void Rows(K Row::*key) {
        Rows<After, Row>([=](const Row& row) { return std::vector{Key(row.*key)}; });
    }
    template <class After, class Row> void Rows(std::function<std::vector<std::string>(const Row&)> keys) {
        auto* sheet = Begin<After, Row>();
        if (!sheet) return;
        for (auto* row : m_mgr.Of<Row>())
            for (auto& key : keys(*row)) {
                if (key.empty() || sheet->Find(key)) continue;
                auto copy = Make<After>();
                record::CopyByName(*copy, *row);
                sheet->Put(key, copy);
            }
    }

    // The rows that share a group, each under a key of its own, or as a list.
    template <class After, class Row, class G, class K> void Groups(G Row::*group, K Row::*key) {
        Groups<After, Row>([=](After& after, const Row& row, Ptr<Row> shared) { after._data[row.*key] = shared; },
                           group);
    }
    template <class After, class Row, class G> void Lists(G Row::*group) {
        Groups<After, Row>([](After& after, const Row&, Ptr<Row> shared) { after._data.push_back(shared); }, group);
    }
    template <class After, class Row, class G> void Groups(auto enter, G Row::*group) {
        auto* sheet = Begin<After, Row>();
        if (!sheet) return;
        for (auto& item : m_mgr.SheetOf(record::InfoOf<Row>()).items()) {
            auto shared = Cast<Row>(item.row);
            enter(GroupOf<After>(*sheet, Key((*shared).*group)), *shared, shared);
        }
    }

    // Wave setups: battle, then "nWaveIdx" + wave, then "nIdx" + step.
    template <class After, class Row> void Waves() {
        auto* sheet = Begin<After, Row>();
        if (!sheet) return;
        for (auto* row : m_mgr.Of<Row>()) {
            auto step = Make<BaseBattleSetupInfo>();
            record::CopyByName(*step, *row);
            auto& battle = GroupOf<After>(*sheet, row->szClassifiedMissionIdx);
            battle._data["nWaveIdx" + std::to_string(row->nWaveIdx)]["nIdx" + std::to_string(row->nMissionStepIdx)] =
                step;
        }
    }

private:
    static std::string Key(int32_t n) { return std::to_string(n); }
    static std::string Key(const Text& sz) { return sz; }

    // The sheet to fill, or null if it came with the tables or there is nothing to fill it from.
    template <class After, class Row> SheetData* Begin() {
        auto& sheet = m_mgr.SheetOf(record::InfoOf<After>());
        if (sheet.from == SheetData::From::Tables || !m_mgr.Of<Row>()) return nullptr;
        sheet.Clear();
        sheet.from = SheetData::From::OtherSheets;
        return &sheet;
    }
    template <class After> static After& GroupOf(SheetData& sheet, const std::string& key) {
        if (!sheet.Find(key)) sheet.Put(key, Make<After>());
        return static_cast<After&>(*sheet.Find(key));
    }

    InfozMgr& m_mgr;
};

}

void Derive(InfozMgr& mgr) {
    Deriver d(mgr);

    // By another key
    d.Rows<After_GlobalInfo>(&GlobalInfo::szVariableName);
    d.Rows<After_ReturnValueInfoz>(&ReturnValueInfo::nRetVal);
    d.Rows<After_ServerInfoz>(&ServerInfo::nIdx);
    d.Rows<After_ItemAirplaneWeightInfoz>(&ItemAirplaneWeightInfo::nClass);
    d.Rows<After_ItemBuildupAttributeInfoz>(&ItemBuildupAttributeInfo::szStar);
    d.Rows<After_AirplaneTreeInfoz>(&AirplaneTreeInfo::nAirplaneInfoIdx);
    d.Rows<After_AirplaneRemodelTechPointInfoz>(&AirplaneRemodelTechPointInfo::szStar);
    d.Rows<After_AreaInfoz_S01>(&AreaInfoz_S01::szClassifiedMissionIdx);
    d.Rows<After_AreaMissionButtonPosInfoz>(&AreaMissionButtonPosInfo::szAfterKey);
    d.Rows<After_AreaInfoz_Origin, AreaInfoz_Origin>([](auto& row) {
        return std::vector<std::string>{row.szClassifiedMissionIdx_Axis, row.szClassifiedMissionIdx_Alliance};
    });
    d.Rows<After_ItemInfoz_Medal, ItemInfo>(
        [](auto& row) { return std::vector<std::string>{row.bIsMedal ? std::to_string(row.nIdx) : ""}; });
    d.Rows<After_SetItemInfoz, SetItemInfo>([](auto& row) { // a set stands under each of its items
        std::vector<std::string> items;
        for (auto n : InfozMgr::TryStingToIntList(row.szItemInfoIdxz)) items.push_back(std::to_string(n));
        return items;
    });

    // Levels and steps of a group
    d.Groups<After_SkillUpgradez>(&SkillUpgrade::nItemAttributeUpgradeIdx, &SkillUpgrade::nUpgrade);
    d.Groups<After_TacticianUpgradez>(&TacticianUpgrade::nItemAttributeUpgradeIdx, &TacticianUpgrade::nBuildUp);
    d.Groups<After_ItemUpgradeInfoz>(&ItemUpgrade::nItemUpgradeIdx, &ItemUpgrade::nUpgrade);
    d.Groups<After_ItemSubOptUpgradeInfoz>(&ItemSubOptUpgradeInfo::nItemAttributeUpgradeIdx,
                                           &ItemSubOptUpgradeInfo::nBuildUp);
    d.Groups<After_AirplaneAbility_S01>(&AirplaneAbility_S01::nAirplaneIdx, &AirplaneAbility_S01::nUpLevel);
    d.Groups<After_SkillUIInfoz>(&SkillUIInfo::nTapTypeIdx, &SkillUIInfo::nStepIdx);
    d.Groups<After_AirplaneTreeUIInfoz>(&AirplaneTreeUIInfo::nTapTypeIdx, &AirplaneTreeUIInfo::nStepIdx);
    d.Groups<After_ChallengeStageInfoz>(&ChallengeStageInfo::nChallengeIdx, &ChallengeStageInfo::nStage);
    d.Groups<After_GuideChatz>(&GuideChat::nGuideIdx, &GuideChat::nGuideSubIdx);
    d.Groups<After_RVRNodeInfoz>(&RVRNodeInfo::nAreaIdx, &RVRNodeInfo::nNodeIdx);
    d.Groups<After_AttackWeightInfoz>(&AttackWeightInfo::nClass, &AttackWeightInfo::szItemType);
    d.Groups<After_RewardProbabilityInfoz>(&RewardProbabilityInfo::szMissionStar, &RewardProbabilityInfo::szNPCStar);

    // What belongs together, by the rows' own numbers
    d.Groups<After_ShopListInfoz>(&ShopListInfo::nShopInfoIdx, &ShopListInfo::nIdx);
    d.Groups<After_BoxItemInfoz>(&BoxItemInfo::nBoxInfoIdx, &BoxItemInfo::nIdx);
    d.Groups<After_MedalAchievementInfoz_ClearType>(&MedalAchievementInfo::nClearType, &MedalAchievementInfo::nIdx);
    d.Groups<After_RVRScheduleInfoz, RVRScheduleInfo>(
        [](auto& after, auto& row, auto shared) { after._data[std::to_string(row.nIdx)] = shared; },
        &RVRScheduleInfo::szServiceGroup);
    d.Groups<After_AreaInfoz_Origin_Stage, AreaInfoz_Origin>(
        [](auto& after, auto& row, auto shared) { after._data[row.nArea][row.nStage_MK2] = shared; },
        &AreaInfoz_Origin::nActIdx_MK2);
    d.Groups<After_MissionStringInfoz, MissionStringInfo>(
        [](auto& after, auto& row, auto shared) { after._data[std::to_string(row.nMsgIdx)][row.nIdx] = shared; },
        &MissionStringInfo::szClassifiedMissionIdx);
    d.Groups<After_RewardStayConnectedInfoz, RewardStayConnectedInfo>(
        [](auto& after, auto& row, auto shared) { after._data[row.nListIdx][row.nIdx] = shared; },
        &RewardStayConnectedInfo::nGroupIdx);
    d.Groups<After_IdleRewardInfoz, IdleRewardInfo>(
        [](auto& after, auto& row, auto shared) { after._data[row.nListIdx][row.nIdx] = shared; },
        &IdleRewardInfo::nGroupIdx);

    // Lists
    d.Lists<After_RewardInfoz>(&RewardInfo::nRewardBoxIdx);
    d.Lists<After_DropItemPercentInfoz>(&DropItemPercentInfo::szMissionStar);
    d.Lists<After_ItemStarGroupForDropInfoz>(&ItemInfo::szStar);
    d.Lists<After_gInfo_AttendEventRewardInfoz>(&gInfo_AttendEventRewardInfo::nEventIdx);
    d.Lists<After_UIGuideInfoz>(&UIGuideInfo::nView);
    d.Lists<After_IntroSettingInfoz>(&IntroSettingInfo::szPrefabName);

    // Battles
    d.Waves<After_MissionSetupInfoz, MissionSetupInfo>();
    d.Waves<After_RaidSetupInfoz, RaidSetupInfo>();
    d.Waves<After_RVRSetupInfoz, RVRSetupInfo>();
    d.Waves<After_PVPSetupInfoz, PVPSetupInfo>();
    d.Waves<After_FleetWarSetupInfoz, FleetWarSetupInfo>();
}

}
