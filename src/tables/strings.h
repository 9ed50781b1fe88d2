// Texts, languages and forbidden words.
#pragma once
#include "row.h"

namespace InfozLib {

RECORD(LanguageInfo) {
    Text FIELDS(szImgName, szLangFileName);
    int32_t FIELDS(nIdx, nLangEnumIdx);
};

RECORD(ProhibitionChat) {
    Text FIELD(szPohibChat);
    int32_t FIELD(nIdx);
};

RECORD(ProhibitionName) {
    int32_t FIELD(nIdx);
    Text FIELD(szPohibName);
};

RECORD(BaseStringInfo) {
    Text FIELDS(szString_GER, szString_POL, szString_POR, szString_SWE, szString_ESP, szString_FRA, szString_TWN);
    Text FIELDS(szString_IRI, szString_TUR, szString_THA, szString_ITA);
    int32_t FIELD(nIdx);
    Text FIELDS(szString_KOR, szString_PHI, szString_FIN, szString_RAU, szString_CHN, szString_NED, szString_JPN);
    Text FIELDS(szString_VIE, szString_ENG, szString_RUS, szString_HUN, szString_IND, szString_INA);
};

RECORD(StringInfo, BaseStringInfo){};

RECORD(UIStringInfo, BaseStringInfo){};

RECORD(QuestMsgStringInfo, BaseStringInfo){};

RECORD(QuestNameStringInfo, BaseStringInfo){};

RECORD(RVRNodeNameStringInfo, BaseStringInfo){};

RECORD(GachaInfoStringInfo) {
    Text FIELDS(szString_GER, szString_POL, szString_POR, szString_SWE, szString_ESP, szString_FRA, szString_TWN);
    Text FIELDS(szString_IRI, szString_TUR, szString_THA, szString_ITA);
    int32_t FIELD(nIdx);
    Text FIELDS(szString_KOR, szString_PHI, szString_FIN, szString_RAU, szString_CHN, szString_NED, szString_JPN);
    Text FIELDS(szString_VIE, szString_ENG, szString_RUS, szString_HUN, szString_IND, szString_INA);
};

RECORD(GachaNameStringInfo) {
    Text FIELDS(szString_GER, szString_POL, szString_POR, szString_SWE, szString_ESP, szString_FRA, szString_TWN);
    Text FIELDS(szString_IRI, szString_TUR, szString_THA, szString_ITA);
    int32_t FIELD(nIdx);
    Text FIELDS(szString_KOR, szString_PHI, szString_FIN, szString_RAU, szString_CHN, szString_NED, szString_JPN);
    Text FIELDS(szString_VIE, szString_ENG, szString_RUS, szString_HUN, szString_IND, szString_INA);
};

RECORD(PatchViewStringInfo, BaseStringInfo){};

RECORD(QuestFinishMsgStringInfo, BaseStringInfo){};

RECORD(QuestGoalMsgPatternStringInfo, BaseStringInfo){};

RECORD(RaidInfoStringInfo, BaseStringInfo){};

RECORD(RaidNameStringInfo, BaseStringInfo){};

RECORD(ChallengeInfoStringInfo, BaseStringInfo){};

RECORD(ChallengeNameStringInfo, BaseStringInfo){};

RECORD(LastNameStringInfo, BaseStringInfo){};

RECORD(MissionInfoStringInfo, BaseStringInfo){};

RECORD(MissionName, BaseStringInfo){};

RECORD(NickNameStringInfo, BaseStringInfo){};

RECORD(ShopListInfoStringInfo, BaseStringInfo){};

RECORD(ShopListNameStringInfo, BaseStringInfo){};

}
