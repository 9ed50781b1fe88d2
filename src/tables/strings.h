// Texts and languages. A text row holds the current language in szString_KOR, whatever that language is.
#pragma once
#include "row.h"

namespace InfozLib {

// One text in all languages: base of the text sheets.
RECORD(BaseStringInfo) {
    Text FIELDS(szString_GER, szString_POL, szString_POR, szString_SWE, szString_ESP, szString_FRA, szString_TWN);
    Text FIELDS(szString_IRI, szString_TUR, szString_THA, szString_ITA);
    int32_t FIELD(nIdx);
    Text FIELDS(szString_KOR, szString_PHI, szString_FIN, szString_RAU, szString_CHN, szString_NED, szString_JPN);
    Text FIELDS(szString_VIE, szString_ENG, szString_RUS, szString_HUN, szString_IND, szString_INA);
};

bool IsText(const record::Info&); // derived from it

// The general texts: columns that name a text (nName_Idx, nDescIdx, nTitleStringInfoIdx ...) mean these rows.
RECORD(StringInfo, BaseStringInfo){};

// The languages to choose from.
RECORD(LanguageInfo) {
    Text FIELD(szImgName);      // its entry in the list
    Text FIELD(szLangFileName); // where its texts stand in infoz_lang.infoz
    int32_t FIELD(nIdx);
    int32_t FIELD(nLangEnumIdx); // LANG
};

// Names are drawn from the first sheet followed by the second.

RECORD(NickNameStringInfo, BaseStringInfo){};
RECORD(LastNameStringInfo, BaseStringInfo){};

// Words that chat and names, and that names alone must not contain.

RECORD(ProhibitionChat) {
    Text FIELD(szPohibChat);
    int32_t FIELD(nIdx);
};

RECORD(ProhibitionName) {
    int32_t FIELD(nIdx);
    Text FIELD(szPohibName);
};

// Texts of the campaign, its quests, raids and the realm war.

RECORD(MissionName, BaseStringInfo){};
RECORD(MissionInfoStringInfo, BaseStringInfo){};
RECORD(ChallengeNameStringInfo, BaseStringInfo){};
RECORD(ChallengeInfoStringInfo, BaseStringInfo){};
RECORD(RaidNameStringInfo, BaseStringInfo){};
RECORD(RaidInfoStringInfo, BaseStringInfo){};
RECORD(RVRNodeNameStringInfo, BaseStringInfo){};
RECORD(QuestNameStringInfo, BaseStringInfo){};
RECORD(QuestMsgStringInfo, BaseStringInfo){};
RECORD(QuestFinishMsgStringInfo, BaseStringInfo){};
RECORD(QuestGoalMsgPatternStringInfo, BaseStringInfo){};

// Nobody reads these.

RECORD(UIStringInfo, BaseStringInfo){};
RECORD(PatchViewStringInfo, BaseStringInfo){};
RECORD(ShopListNameStringInfo, BaseStringInfo){};
RECORD(ShopListInfoStringInfo, BaseStringInfo){};

RECORD(GachaNameStringInfo) {
    Text FIELDS(szString_GER, szString_POL, szString_POR, szString_SWE, szString_ESP, szString_FRA, szString_TWN);
    Text FIELDS(szString_IRI, szString_TUR, szString_THA, szString_ITA);
    int32_t FIELD(nIdx);
    Text FIELDS(szString_KOR, szString_PHI, szString_FIN, szString_RAU, szString_CHN, szString_NED, szString_JPN);
    Text FIELDS(szString_VIE, szString_ENG, szString_RUS, szString_HUN, szString_IND, szString_INA);
};

RECORD(GachaInfoStringInfo, GachaNameStringInfo){};

}
