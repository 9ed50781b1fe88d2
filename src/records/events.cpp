#include "events.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_EventInfoBase, _EventCommonInfo, _EventSchedule, _EventAttend, _EventAttendReward, _EventAttendStep);
RECORD_TABLES(_EventBoost, _EventConnect, _EventExchange, _EventExchangeReward, _EventExtraClearReward, _EventSale);
RECORD_TABLES(_EventShop, _EventUnknown, _EventRewardInfo, _EventConnectReward, _EventSaleItem, _EventConnectStep);
RECORD_TABLES(_EventExchangeRecord);

}
