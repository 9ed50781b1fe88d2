/*
 * Looks at intervals whether the server's hour lies in a row's span, posts that row's rewards and
 * keeps a key in the player's record, so that the same span doesn't pay twice in a day.
 */
#include "hot_time_reward.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/rewards.h"
#include "texts/contents.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

static constexpr int32_t kTitle = Say::PresentFromLanternguard; // of the letter

HotTimeRewardDataMgr& HotTimeRewardDataMgr::Instance() { return _::data->hotTimeReward; }

void HotTimeRewardDataMgr::OnTimer_CheckReward() {
    if (!m_timer.isExpire()) return;
    m_timer.Set(1000);
    Calendar now(_::mydata->GetVDLServerDateTime());
    for (auto* row : Sheet<HotTimeRewardInfo>()) {
        if (now.hour < row->nStartHour || now.hour > row->nEndHour) continue;
        auto& nLastKey = _::mypcinfo()->nLastHotTimeRewardKey;
        // The factor 100 leaves two digits for the start hour, so day and span fit in one key.
        if (auto nKey = K7DAzi::Util::Today() * 100 + row->nStartHour; nLastKey != nKey) {
            // The end hour counts in full: at 12:30:00 with end hour 13 this gives 5399 seconds,
            // up to 13:59:59.
            auto nRemainSec = (row->nEndHour - now.hour) * 3600 + (59 - now.minute) * 60 + 59 - now.second;
            PostDataMgr::Instance().MakePostBox(kTitle, RewardsOf(row), nRemainSec + 10);
            nLastKey = nKey;
        }
        return; // the player's record remembers one gift, so times that overlap give one
    }
}
}
