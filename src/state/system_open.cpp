/*
 * Looks up the table row for a battle stage or a notice position, and pays its reward once the
 * player's stage is high enough. The finders return a thin wrapper round a row pointer, which is
 * null when nothing fits, so callers test it before they use the row. What was taken before isn't
 * known here: the caller passes that in as a stage, or notes it in `taken`.
 */
#include "system_open.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "core/util.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"

namespace Link {
using namespace InfozLib;

int32_t SystemOpenRewardData::nOpenStage() const { return infoSystemOpenReward ? infoSystemOpenReward->nStage : -1; }
const Text& SystemOpenRewardData::szTitle() const {
    return LangString(infoSystemOpenReward ? infoSystemOpenReward->nTitleIdx : -1);
}
std::string SystemOpenRewardData::szDesc() const {
    return Format(LangString(infoSystemOpenReward ? infoSystemOpenReward->nDescIdx : -1), nOpenStage());
}
// These columns start with nGoal, such as nGoalRewardType0; the grade is 1.
RewardList SystemOpenRewardData::rewardz() const { return RewardsOf(infoSystemOpenReward, 1, "nGoal"); }
bool SystemOpenRewardData::bIsRewardAble() const { return infoSystemOpenReward && _::nBattleStage() >= nOpenStage(); }
ERRCODE SystemOpenRewardData::ReqRewardRecv(const std::function<void()>& taken) {
    return bIsRewardAble() ? PayOut(rewardz(), taken) : ERRCODE::FAIL;
}

template <class Fits> static SystemOpenRewardData First(Fits fits) {
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (fits(*row)) return {row};
    return {};
}

SystemOpenRewardData SystemOpenRewardDataMgr::Get(int32_t nTheBattleStage) {
    return First([&](auto& row) { return row.nStage == nTheBattleStage; });
}

SystemOpenRewardData SystemOpenRewardDataMgr::GetNext(int32_t nTheBeforeRecv) {
    SystemOpenRewardData next{};
    // The table needn't be sorted. With notices at stages 50, 10 and 30 and nTheBeforeRecv 10, the
    // loop takes 50, skips 10 and ends with 30.
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (row->bIsNoticePopup && row->nStage > nTheBeforeRecv && (!next || row->nStage < next.nOpenStage()))
            next.infoSystemOpenReward = row;
    return next;
}

SystemOpenRewardData SystemOpenRewardDataMgr::TryGetByUINotiPos(VDL_UINOTI_POS nTheUIPos) {
    return First([&](auto& row) { return row.nUINotiPosEnum == Int(nTheUIPos); });
}

VDL_UINOTI_POS SystemOpenRewardDataMgr::GetOpenUINotiPos(int32_t nTheBattleStage) {
    auto opened = Get(nTheBattleStage);
    // Zero stays the answer when no row has this stage.
    VDL_UINOTI_POS nPos{};
    if (opened) _Preset::Util::TryEnumConvert(opened.infoSystemOpenReward->nUINotiPosEnum, nPos);
    return nPos;
}
}
