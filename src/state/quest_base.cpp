/*
 * Supplies what quests share: texts, shortcut and opening stage are looked up by quest type, while
 * the derived class supplies the count.
 */
#include "quest_base.h"
#include "core/util.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

VDLBaseQuestData::VDLBaseQuestData(int32_t nTheQuestType, int32_t nTheGoalCnt) : nGoalCnt(nTheGoalCnt) {
    _Preset::Util::TryEnumConvert(nTheQuestType, nQuestType);
}

// Capped in 64 bits before narrowing: a count of 5,000,000,000 with goal 10 gives 10, where
// casting first could give a wrong number.
int32_t VDLBaseQuestData::nNowCnt() const { return int32_t(std::min<int64_t>(GetNowCnt(), nGoalCnt)); }

std::string VDLBaseQuestData::szTitle() const {
    auto* type = Infoz<VDLQuestTypeInfo>(Int(nQuestType));
    return type ? LangString(type->nTitleStringInfoIdx) : "";
}

std::string VDLBaseQuestData::szDesc() const {
    auto* type = Infoz<VDLQuestTypeInfo>(Int(nQuestType));
    return type ? Format(LangString(type->nQuestDescStringInfoIdx), nNowCnt(), nGoalCnt) : "";
}

VDL_UI VDLBaseQuestData::nShortCut() const { return K7DAzi::Util::GoalType2UIShortCut(Int(nQuestType)); }
int32_t VDLBaseQuestData::nOpenStage() const { return K7DAzi::Util::GetGoalOpenStage(Int(nQuestType)); }
}
