/*
 * Creates the player, makes this object the one that `_` leads to, and answers questions about
 * server time, server names and the realm war. The clocks differ: server dates use nServerGMT, the
 * attendance day uses local time, and each war schedule uses the zone of its own row.
 */
#include "data.h"
#include "core/numbers.h"
#include "core/text.h"
#include "tables/infoz_mgr.h"
#include "tables/realm_war.h"
#include "tables/strings.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

Data::Data() : _mydata(std::make_unique<UserData>()) {
    _::data = this;
    // Both pointers are set before MakeDummy(), so whatever it calls can already use them.
    _::mydata = _mydata.get();
    eventlistdata.MakeDummy();
}

Data::~Data() {
    // If a newer Data has taken over, the end of the older one must not clear the newer one's
    // pointers.
    if (_::data != this) return;
    _::data = nullptr;
    _::mydata = nullptr;
}

int32_t Data::GetServerYYMMDD() const { return Global::NowYYMMDD(nServerGMT); }
DateTime Data::GetServerDateTime() const { return Global::NowDateTime(nServerGMT); }

int32_t Data::GetNowAttendYYMMDD() {
    auto now = Clock::Local();
    // Moved back nine hours, 08:59 still falls on the day before and 09:00 starts the new one.
    now.seconds -= 9 * 3600;
    return _Preset::Util::GetYYMMDD(now);
}

std::string Data::ConvertServerKey2Name(const Text& szTheServerKey) {
    auto parts = Split(szTheServerKey, ':');
    // The fourth part is the row of the name: "a:b:c:120" looks up row 120. If that fails, the key
    // itself is returned.
    auto nStringInfoIdx = parts.size() > 3 ? ParseNumber<int32_t>(parts[3]) : std::nullopt;
    auto* name = nStringInfoIdx ? Infoz<StringInfo>(*nStringInfoIdx) : nullptr;
    return name ? name->szString_KOR : szTheServerKey;
}

std::string Data::ConvertServerKey2ServiceGroup(const Text& szTheServerKey) { return Split(szTheServerKey, ':')[0]; }

Dict<Text, Ptr<_ServerListInfo>> Data::GetRecommendServerz(const Dict<Text, Ptr<_ServerListInfo>>& servers) {
    auto recommended = servers;
    if (servers.size() > 2) recommended.erase(recommended.begin() + 2, recommended.end());
    return recommended;
}

bool Data::IsRVRTimeNow() const { return InfozMgr::Instance().IsRVRTimeNow(strServiceGroup); }
std::string Data::GetNextRVRTimeString() const { return InfozMgr::Instance().GetNextRVRTimeString(strServiceGroup); }

// Seconds until the next time that the clock of some schedule shows the given end of it; -1: there is none.
static int64_t NextSec(const Text& szTheServiceGroup, int32_t RVRScheduleInfo::*nHourMinute) {
    auto* group = Sheet<After_RVRScheduleInfoz>().Find(szTheServiceGroup);
    int64_t nNextSec = -1;
    if (group)
        for (auto& [key, row] : group->_data) {
            auto n = row.get()->*nHourMinute;
            // 1930 becomes 70200 seconds of the day. 2400 and above become 86399, its last second,
            // so that the end stays within the day.
            auto nDaySec = n >= 2400 ? 86399 : n / 100 * 3600 + n % 100 * 60;
            auto nSec = nDaySec - Global::NowDateTime(row->nGMT).seconds % 86400;
            // A time already past today means tomorrow: at 20:00, 19:30 is -1800 seconds away and
            // becomes 84600.
            if (nSec < 0) nSec += 86400;
            if (nNextSec < 0 || nSec < nNextSec) nNextSec = nSec;
        }
    return nNextSec;
}

int64_t Data::NextRVRSecond() const {
    return IsRVRTimeNow() ? 0 : NextSec(strServiceGroup, &RVRScheduleInfo::nStartTime);
}
int64_t Data::GetUpgradeStartTimeRemainSec() const { return NextSec(strServiceGroup, &RVRScheduleInfo::nEndTime); }

bool Data::IsUpgradeTimeNow(float& fOutBoost) const {
    fOutBoost = eventlistdata.GetUpgradeEventValue();
    return fOutBoost > 1;
}

int64_t Data::GetUpgradeEndTimeRemainSec() const {
    int64_t nRemainEndSec;
    eventlistdata.GetUpgradeEventValue(&nRemainEndSec);
    return nRemainEndSec;
}
}
