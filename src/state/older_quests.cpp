/*
 * Turns a quest's table rows into the texts that a screen shows. The quest's number is the key to
 * its setup, name, message and closing text alike. The goal line has no text of its own: szGoalMsg
 * looks for the pattern that fits the setup, and ApplyKeyword then fills its placeholders, as it
 * does for szMsg. Name and closing text are shown without that step.
 */
#include "older_quests.h"
#include "core/older_enums.h"
#include "core/text.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"
#include "tables/strings.h"

namespace Link {
using namespace InfozLib;

template <class Row> static std::string TextOf(int32_t nIdx) {
    return InfozMgr::Instance().GetLangString(Sheet<Row>().Find(nIdx));
}

static void Replace(std::string& szText, std::string_view szWhat, const std::string& szBy) {
    // The search goes on behind the inserted text. Otherwise a replacement that contains the
    // placeholder would be found again and again without end.
    for (size_t i = 0; (i = szText.find(szWhat, i)) != szText.npos; i += szBy.size())
        szText.replace(i, szWhat.size(), szBy);
}

// Makes a record with just the number set, enough for looking up the setup and the texts of a
// quest that the player doesn't have.
BaseQuestData::BaseQuestData(int32_t nTheQuestIdx) : questInfo(Make<_BaseQuestInfo>()) {
    questInfo->nQuestIdx = nTheQuestIdx;
}

const QuestSetupInfo* BaseQuestData::infoQuestSetup() const { return Sheet<QuestSetupInfo>().Find(nQuestIdx()); }

// A quest without a setup row counts as off, and below as not daily.
bool BaseQuestData::bIsOnOff() const {
    auto* setup = infoQuestSetup();
    return setup && setup->nIsOnOff == 1;
}
bool BaseQuestData::bIsDailyQuest() const {
    auto* setup = infoQuestSetup();
    return setup && setup->nRecvPos == Int(QUEST_RECVPOS::DAILY_QUEST);
}
std::string BaseQuestData::szName() const { return TextOf<QuestNameStringInfo>(nQuestIdx()); }
std::string BaseQuestData::szMsg() const { return ApplyKeyword(TextOf<QuestMsgStringInfo>(nQuestIdx())); }
std::string BaseQuestData::szFinishMsg() const { return TextOf<QuestFinishMsgStringInfo>(nQuestIdx()); }

// The names of the units to destroy, "Fighter, Tank". What names none stays as it is.
static std::string KillTargets(const Text& szTheUnitz) {
    std::string szTargets;
    for (auto& szUnit : Split(szTheUnitz, ',')) {
        auto nUnit = ParseNumber<int32_t>(szUnit);
        auto* unit = nUnit ? Sheet<AirplaneInfo>().Find(*nUnit) : nullptr;
        auto* name = unit ? Sheet<StringInfo>().Find(unit->nAirplaneNameIdx) : nullptr;
        szTargets += (szTargets.empty() ? "" : ", ") + (name ? std::string(name->szString_KOR) : szUnit);
    }
    return szTargets;
}

std::string BaseQuestData::ApplyKeyword(std::string szTheMsg) const {
    auto* setup = infoQuestSetup();
    // Without a setup the placeholders stay in the text.
    if (!setup) return szTheMsg;
    Replace(szTheMsg, "<_docnt>", std::to_string(setup->nDoCnt));
    // Whole minutes, rounded down: 150 seconds give 2.
    Replace(szTheMsg, "<_playmin>", std::to_string(setup->nPlaySec / 60));
    auto& szMission = setup->szPlayClassfiedIdxPrefix;
    // The bare word "Mission" stands for no particular one and gets a general phrase. Longer
    // values are looked up as the key of an area, whose name depends on the quest's nation. If no
    // area is found, the placeholder stays.
    if (szMission.find("Mission") != szMission.npos) {
        if (szMission == "Mission")
            Replace(szTheMsg, "<_mission.name>", TextOf<QuestGoalMsgPatternStringInfo>(1));
        else if (auto* area = Sheet<After_AreaInfoz_Origin>().Find(szMission))
            Replace(szTheMsg, "<_mission.name>",
                    TextOf<MissionName>(setup->nNationCode == Int(NATION::AXIS) ? area->nNameIdx_Axis
                                                                                : area->nNameIdx_Alliance));
        if (auto& szUnitz = setup->szKillObjectIdxz; !szUnitz.empty() && szUnitz != "-")
            Replace(szTheMsg, "<_killtarget>", KillTargets(szUnitz));
        // Has an effect only if no units were listed, since the step above has otherwise used up
        // the placeholder.
        if (setup->nQuestType == 2) Replace(szTheMsg, "<_killtarget>", TextOf<QuestGoalMsgPatternStringInfo>(2));
    }
    Replace(szTheMsg, "<_usercnt>", std::to_string(setup->nPlayUserCnt));
    return szTheMsg;
}

// Each line is one condition, and a pattern may leave it open: "-" for the mode, -1 for the
// result, other values than those tested for the rest. The mode has to match only the beginning,
// whatever the case, so "mission" fits "Mission_3". nUserCnt 1 asks for a quest played alone, 2
// for one that needs at least two players.
static bool Fits(const QuestGoalMsgPatternInfo& pattern, const QuestSetupInfo& setup) {
    auto& szMode = pattern.szBattleMode;
    return pattern.nQuestType == setup.nQuestType
           && (szMode == "-" || ToLower(setup.szPlayClassfiedIdxPrefix).starts_with(ToLower(szMode)))
           && (pattern.nPlayResultType == -1 || pattern.nPlayResultType == setup.nPlayResultType)
           && (pattern.nUserCnt != 1 || setup.nMaxPlayUserCnt == 1)
           && (pattern.nUserCnt != 2 || setup.nPlayUserCnt >= 2)
           && (pattern.nIsPlayTimeLimit != 1 || setup.nPlaySec > 0)
           && (pattern.nIsBranchIdx != 1 || setup.nMissionBranchIdx > 0);
}

std::string BaseQuestData::szGoalMsg() const {
    auto* setup = infoQuestSetup();
    // The loop doesn't stop at the first match, so a later row wins over an earlier one. The order
    // of the table matters: a general pattern placed after a special one would hide it.
    const QuestGoalMsgPatternInfo* last = nullptr; // that fits
    if (setup)
        for (auto* pattern : Sheet<QuestGoalMsgPatternInfo>())
            if (Fits(*pattern, *setup)) last = pattern;
    return last ? ApplyKeyword(TextOf<QuestGoalMsgPatternStringInfo>(last->nMsgStringIdx)) : "";
}
}
