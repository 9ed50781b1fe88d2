/*
 * Keeps the events of the web and of the tables in one sorted list and answers what they show,
 * offer and multiply. Update empties the list, takes the web's events and then those built from
 * the sheets; Replace swaps single ones. Both go through Add, which filters and sorts. A view
 * casts the shared record to its kind and falls back to a neutral answer if the cast fails, so
 * callers may ask any event anything. Whether an event runs is worked out from the clock at each
 * question, so none has to be added or removed when its time comes or ends.
 */
#include "event_list.h"
#include "core/numbers.h"
#include "core/record_forms.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "shop_data.h"
#include "tables/events.h"
#include "tables/infoz_mgr.h"
#include "tables/shop.h"
#include "tables/strings.h"
#include "texts/contents.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

// -- One event

EVENT_SCHEDULE_TYPE EventBaseData::nEventType() const {
    return eventDataBase ? eventDataBase->nEventType() : EVENT_SCHEDULE_TYPE::UNKNOWN;
}
EVENT_SCHEDULE_STATE EventBaseData::nEventState() const {
    // An event without common info counts as stopped, so isRun and isDisplay are false for it.
    return Common() ? Common()->nEventState : EVENT_SCHEDULE_STATE::STOP;
}

const _EventSchedule* EventBaseData::Schedule() const { return Common() ? Common()->eventSchedule.get() : nullptr; }

// With weekdays, the hours of start and end hold on each of them.
bool EventBaseData::IsEventTime(const DateTime& now) const {
    auto* schedule = Schedule();
    // Both ends belong to the event: it still runs in the very second of EndDT.
    if (!schedule || now < schedule->StartDT || now > schedule->EndDT) return false;
    if (schedule->nWeekFilterz.empty()) return true;
    // Sunday is 0. Day 0 gives (0 + 4) % 7 = 4, a Thursday; day 3 gives 0, a Sunday.
    auto nWeekday = int32_t((now.seconds / 86400 + 4) % 7); // 1970 began on a Thursday
    // Seconds into the day, cut to the full minute: a start at 10:30:45 is 37845 and becomes
    // 37800. The start has to come before the end within one day, as hours from 22:00 to 02:00
    // would match no moment.
    auto minute = [](const DateTime& time) { return time.seconds % 86400 / 60 * 60; };
    DateTime nowInDay{now.seconds % 86400, now.nanoseconds};
    return schedule->nWeekFilterz.contains(nWeekday) && nowInDay >= DateTime{minute(schedule->StartDT)}
           && nowInDay <= DateTime{minute(schedule->EndDT)};
}

// By the clock that its schedule goes by.
static DateTime Now(const _EventSchedule* schedule) {
    // Every question about time must use this clock; mixing the two would let the remaining
    // seconds disagree with isRun.
    return schedule && schedule->bIsUniversal ? DateTime{K7DAzi::Util::NowEpoch()} : K7DAzi::Util::GetServerTime();
}

bool EventBaseData::isRun() const {
    // All states but STOP run, HIDDEN_RUN too: such an event still boosts and still changes
    // prices, and only isDisplay leaves it out.
    return nEventState() != EVENT_SCHEDULE_STATE::STOP && IsEventTime(Now(Schedule()));
}
bool EventBaseData::isDisplay() const { return isRun() && nEventState() != EVENT_SCHEDULE_STATE::HIDDEN_RUN; }

int64_t EventBaseData::GetRemainStartSec() const {
    // Without a schedule the answer is 0, not a negative number. Fractions of a second are
    // ignored.
    return Schedule() ? Schedule()->StartDT.seconds - Now(Schedule()).seconds : 0;
}
int64_t EventBaseData::GetRemainEndSec() const {
    return Schedule() ? Schedule()->EndDT.seconds - Now(Schedule()).seconds : 0;
}

std::string EventBaseData::szTitle() const {
    auto nTitleStringIdx = Common() ? Common()->nTitleStringIdx : 0;
    auto* title = nTitleStringIdx > 0 ? Infoz<StringInfo>(nTitleStringIdx) : nullptr;
    // A missing text shows up on screen with its number instead of as a blank title, so a wrong
    // index can be traced.
    return title ? std::string(title->szString_KOR) : Format("unknwon title idx : {0}", nTitleStringIdx);
}

// Texts about images and links hold one entry a language: "ENG=Event_Thumb&KOR=...".
static std::string OfLanguage(const Text& szTheTexts, bool bIsEnglish = false) {
    auto texts = _Preset::Util::ParseQueryString(szTheTexts);
    auto own = texts.find(std::string(EnumName(bIsEnglish ? LANG::ENG : InfozMgr::Instance().GetNowLang())));
    // A language without an entry gets the English one. With ENG=A&KOR=B, Korean reads B and any
    // third language reads A.
    return own != texts.end() ? own->second : texts["ENG"];
}

// The game's own images are named after the English one.
static std::string FileName(const Text& szTheTexts) {
    auto szName = OfLanguage(szTheTexts, true);
    auto nLang = InfozMgr::Instance().GetNowLang();
    // Event_Thumb stays as it is in English; in other languages an underscore and the language
    // follow. An empty name stays empty, so that no name consists of the ending alone.
    return szName.empty() || nLang == LANG::ENG ? szName : Format("{0}_{1}", szName, nLang);
}

bool EventBaseData::IsUseAssetBundle() const {
    // The comparison is in lower case and also matches https. An event without common info counts
    // as using the game's own images.
    return !Common() || !ToLower(Common()->szImgBaseUrl).starts_with("http");
}
std::string EventBaseData::GetMainImgFileName() const { return Common() ? FileName(Common()->szMainImgURL) : ""; }
// The English name without an ending, for when the file that GetMainImgFileName names does not
// exist.
std::string EventBaseData::GetDefaultMainImgFileName() const {
    return Common() ? OfLanguage(Common()->szMainImgURL, true) : "";
}
std::string EventBaseData::GetBannerImgFileName() const { return Common() ? FileName(Common()->szBannerImgURL) : ""; }
std::string EventBaseData::GetDefaultBannerImgFileName() const {
    return Common() ? OfLanguage(Common()->szBannerImgURL, true) : "";
}
std::string EventBaseData::GetMainImgUrl() const {
    // The text of the language is appended to the base address as it stands, with no slash put
    // between them and no language ending as in FileName.
    return Common() ? Common()->szImgBaseUrl + OfLanguage(Common()->szMainImgURL) : "";
}
std::string EventBaseData::GetBannerImgUrl() const {
    return Common() ? Common()->szImgBaseUrl + OfLanguage(Common()->szBannerImgURL) : "";
}
std::string EventBaseData::GetLinkUrl() const { return Common() ? OfLanguage(Common()->szLinkURL) : ""; }

// -- The kinds

float EventBoostData::Factor(float _EventBoost::*factor) const {
    auto boost = As<_EventBoost>();
    // 1 is the neutral value, because Boosted multiplies what comes from here.
    return boost ? (*boost).*factor : 1;
}
float EventBoostData::GetDungonReward(int32_t nTheDungonIdx) const {
    auto boost = As<_EventBoost>();
    // Dungeons count from 1, so dungeon 1 reads entry 0. For 0 or a negative number the unsigned
    // value becomes huge and fails the check of the size below, which gives 1.
    auto i = size_t(nTheDungonIdx) - 1;
    return boost && i < boost->fDungeonRewardz.size() ? boost->fDungeonRewardz[i] : 1;
}

void EventAttendData::GetMyStep(int32_t& nOutMyStep, int32_t& nOutLastYYMMDD) const {
    auto attend = As<_EventAttend>();
    auto step = attend ? attend->attendStep : nullptr;
    // Both results are written in every case, so the caller need not set them first; 0 and 0 mean
    // that no step is recorded.
    nOutMyStep = step ? step->nStep : 0;
    nOutLastYYMMDD = step ? step->nLastYYMMDD : 0;
}
List<Ptr<_EventAttendReward>> EventAttendData::GetAttendRewardList() const {
    auto attend = As<_EventAttend>();
    return attend ? attend->attendRewardz : List<Ptr<_EventAttendReward>>();
}
Ptr<_EventAttendReward> EventAttendData::GetAttendReward(int32_t nTheStepIdx) const {
    auto rewardz = GetAttendRewardList();
    // The place counts from 0 and is not the nStep of the reward. A negative place turns into a
    // huge unsigned one and gives null, like one past the end.
    return size_t(nTheStepIdx) < rewardz.size() ? rewardz[size_t(nTheStepIdx)] : nullptr;
}
Ptr<_EventAttendReward> EventAttendData::GetEndReward() const {
    auto attend = As<_EventAttend>();
    return attend ? attend->GetEndReward() : nullptr;
}

int32_t EventExchangeData::GetEventItemInfoIdx() const {
    auto exchange = As<_EventExchange>();
    return exchange ? exchange->nNeedInfoIdx : -1;
}
List<Ptr<_EventExchangeReward>> EventExchangeData::GetExchangeList() const {
    auto exchange = As<_EventExchange>();
    return exchange ? exchange->rewardz : List<Ptr<_EventExchangeReward>>();
}

int32_t EventShopData::nShopInfoIdx() const {
    auto shop = As<_EventShop>();
    return shop ? shop->nShopInfoIdx : -1;
}

std::vector<ShopData> EventShopData::shopDataz() const {
    std::vector<ShopData> shops;
    // The views are made anew at each call, from the entries of the group that the event names. If
    // there is no such group, the list is empty.
    if (auto* group = Infoz<After_ShopListInfoz>(nShopInfoIdx()))
        for (auto& entry : group->_data) shops.emplace_back(entry.value.get());
    return shops;
}

const IAP4CashInfo* EventShopData::GetIAPInfoz() const {
    auto shops = shopDataz();
    return shops.empty() ? nullptr : shops[0].infoIAP4Cash();
}

bool EventShopData::IsIAPShop() const {
    auto shops = shopDataz();
    // The first offer speaks for the whole group, as in GetIAPInfoz; an empty group is no IAP
    // shop.
    return !shops.empty() && shops[0].bIsIAPShop();
}

ERRCODE EventShopData::CheckBuyAble() const {
    // Whatever makes the group not buyable, the caller hears of a duplicate.
    return _::mydata->IsBuyAbleShpoList(nShopInfoIdx()) ? ERRCODE::SUCCESS : ERRCODE::SHOPBUY_FAIL_DUPLICATE;
}

// -- Events of the tables

// Null: switched off, not for this store, or not to be understood.
static Ptr<_EventCommonInfo> ConvertEventCommonInfo(const gInfo_EventBaseInfo& row,
                                                    EVENT_SCHEDULE_TYPE nTheEventType) try {
    auto common = Make<_EventCommonInfo>();
    // The state is converted straight into the new record. A state of 0 switches the row off even
    // where the conversion accepts it.
    if (!_Preset::Util::TryEnumConvert(row.nEvtState, common->nEventState) || !row.nEvtState
        || _Preset::Util::InSplitString(row.szBlockStorez, _::nStore, ','))
        return nullptr;
    // A schedule that cannot be read throws record::Error; the catch below then drops this one
    // row, and the rest of the sheet still loads.
    common->eventSchedule = _EventSchedule::Read(row.szStartDT, row.szEndDT, row.szWeekFilterz);
    common->nEventIdx = row.nIdx;
    common->nEventType = nTheEventType;
    common->nManualKey = row.nManualKey;
    common->nOrder = row.nOrder;
    common->nTitleStringIdx = row.nTitleStringIdx;
    common->nTargetNationCode = -1;
    common->szMainImgURL = row.szMainSubUrlz;
    common->szBannerImgURL = row.szBannerSubUrlz;
    return common;
} catch (const record::Error&) { return nullptr; }

// Each row of a sheet as an event; `fill` adds what only this kind has.
template <class Event, class Row>
static void Load(EventListData::Eventz& events, EVENT_SCHEDULE_TYPE nType, auto fill) {
    for (auto* row : Sheet<Row>())
        if (auto common = ConvertEventCommonInfo(*row, nType)) {
            // The record must have the type of its kind, since the views find out by a cast what
            // an event is; nEventType alone would not do.
            auto event = Make<Event>();
            event->commonInfo = common;
            // Runs after commonInfo is in place and before the event joins the list. Returning
            // early from it still leaves the event in, only with less filled in.
            fill(*event, *row);
            events.push_back(event);
        }
}

static EventListData::Eventz LoadFromInfoz() {
    EventListData::Eventz events;
    Load<_EventBoost, gInfo_BoostEventInfo>(events, EVENT_SCHEDULE_TYPE::BOOST, [](auto& event, auto& row) {
        event.fExp = row.fExpBoost;
        event.fGhem = row.fGhemBoost;
        event.fDrop = row.fDropBoost;
        // The sheet has no factor for upgrades, so the neutral one is set here.
        event.fUpgrade = 1;
        // An entry that is no number counts as 1 but keeps its place, because the place stands for
        // the dungeon: 1.5,x,2 gives dungeon 3 its 2.
        for (auto& szBoost : Split(row.szDungeonRewardz, ','))
            event.fDungeonRewardz.push_back(ParseNumber<float>(szBoost).value_or(1));
    });
    Load<_EventAttend, gInfo_AttendEventInfo>(events, EVENT_SCHEDULE_TYPE::ATTEND, [](auto& event, auto& row) {
        event.nIsRepeat = row.nIsRepeat;
        event.nEndRewardType = -1;
        event.nEndRewardInfoIdx = 1;
        auto* rewards = Sheet<After_gInfo_AttendEventRewardInfoz>().Find(row.nIdx);
        // Without rewards it remains an event, with an empty list.
        if (!rewards) return;
        // Rewards of a type that ToRewardType does not know are left out.
        for (auto& reward : rewards->_data)
            if (auto nType = ToRewardType(reward->nRewardType); nType != POST_TYPE::NONE) {
                auto step = Make<_EventAttendReward>();
                step->nStep = reward->nStep;
                step->nRewardType = nType;
                step->nInfoIdx = reward->nRewardInfoIdx;
                step->nCnt = reward->nRewardCnt;
                event.attendRewardz.push_back(step);
            }
        // GetAttendReward goes by place, so the list has to be in the order of the steps whatever
        // the order of the rows.
        std::stable_sort(event.attendRewardz.begin(), event.attendRewardz.end(),
                         [](auto& a, auto& b) { return a->nStep < b->nStep; });
    });
    Load<_EventInfoBase, gInfo_PatchNoteEventInfo>(events, EVENT_SCHEDULE_TYPE::PATCH_NOTE, [](auto&, auto&) {});
    Load<_EventShop, gInfo_ShopEventInfo>(events, EVENT_SCHEDULE_TYPE::SHOP,
                                          [](auto& event, auto& row) { event.nShopInfoIdx = row.nShopInfoIdx; });
    return events;
}

// -- All events

void EventListData::Add(const Eventz& events) {
    using enum EVENT_SCHEDULE_TYPE; // nothing shows the others
    static constexpr EVENT_SCHEDULE_TYPE known[] = {BOOST, ATTEND, EXCHANGE, SHOP, FIRST_CASH_CHARGE, PATCH_NOTE, SALE};
    for (auto& event : events) {
        if (!event || std::find(std::begin(known), std::end(known), event->nEventType()) == std::end(known)) continue;
        record::DropNulls(record::CasesOf<_EventInfoBase>().Of(*event), *event); // windows expect all of its rewards
        _eventDataz.emplace_back(event);
    }
    // The highest order first; of equals, what ends first.
    std::stable_sort(_eventDataz.begin(), _eventDataz.end(), [](auto& a, auto& b) {
        // The sides are swapped for the order only: 5 against 3 compares (3, ...) with (5, ...),
        // so 5 goes first. With equal orders, 10 seconds left go before 20. Full ties keep the
        // order in which they were added.
        return std::pair(b.nOrder(), a.GetRemainEndSec()) < std::pair(a.nOrder(), b.GetRemainEndSec());
    });
}

void EventListData::Update(const Eventz& TheEventz) {
    _eventDataz.clear();
    // The web's events go in first, so in a full tie they stand before those of the tables.
    Add(TheEventz);
    Add(LoadFromInfoz());
}

void EventListData::Replace(const Eventz& TheEventz) {
    for (auto& event : TheEventz) {
        if (!event) continue;
        // Removes every event of that number, those of the tables included. If Add then turns the
        // new one down for its kind, the old one is gone all the same.
        std::erase_if(_eventDataz, [&](auto& known) { return known.nEventIdx() == event->nEventIdx(); });
        Add({event});
    }
}

void EventListData::MakeDummy() {
    auto notice = Make<_EventInfoBase>();
    auto& common = *(notice->commonInfo = Make<_EventCommonInfo>());
    common.eventSchedule = Make<_EventSchedule>();
    common.eventSchedule->StartDT = Calendar(2019, 1, 1);
    common.eventSchedule->EndDT = Calendar(2099, 12, 31);
    common.nEventIdx = 1;
    common.nEventState = EVENT_SCHEDULE_STATE::RUN;
    common.nEventType = EVENT_SCHEDULE_TYPE::PATCH_NOTE;
    common.nManualKey = -1;
    common.nTargetNationCode = -1;
    common.nTitleStringIdx = Say::NewsFromTheRoad;
    common.szBannerImgURL = "ENG=Event_TypeB_Thumb";
    common.szMainImgURL = "ENG=Event_TypeNotice_BackTexture_01";
    // Going through Replace keeps a second call from adding a second notice. The next Update
    // clears it with everything else.
    Replace({notice});
}

std::vector<EventBaseData> EventListData::eventDataz() const {
    std::vector<EventBaseData> shown;
    // The copies share their records with the list and keep its order.
    std::copy_if(_eventDataz.begin(), _eventDataz.end(), std::back_inserter(shown),
                 [](auto& event) { return event.isDisplay(); });
    return shown;
}

EventBaseData EventListData::FindEventByManualKey(int32_t nTheManualKey) const {
    // Looks through all events, also stopped and hidden ones; the caller has to ask isRun or
    // isDisplay. Of several with the same key, the first in the sorted order is taken.
    for (auto& event : _eventDataz)
        if (event.nManualKey() == nTheManualKey) return event;
    return {};
}

Ptr<_EventSaleItem> EventListData::GetEventSale(int32_t nTheShopIdx) const {
    // If two running sales hold the same offer, the one that comes first in the list wins, which
    // is the one with the higher order.
    for (auto& event : _eventDataz)
        if (auto sale = event.As<_EventSale>(); sale && sale->saleItemz.contains(nTheShopIdx) && event.isRun())
            return sale->saleItemz.get(nTheShopIdx);
    return nullptr;
}

// All factors of running events, multiplied. A factor below 1 takes nothing away.
static float Boosted(const std::vector<EventBaseData>& events, auto factor) {
    // Factors of 1.5, 0.8 and 2 make 1.5 * 1 * 2 = 3. Events of other kinds pass through as 1.
    float fBoost = 1;
    for (auto& event : events)
        if (event.isRun()) fBoost *= std::max(std::invoke(factor, EventBoostData(event)), 1.f);
    return fBoost;
}

EventListData::Boost EventListData::GetBoostEventValue() const {
    return {Boosted(_eventDataz, &EventBoostData::fExp), Boosted(_eventDataz, &EventBoostData::fGhem),
            Boosted(_eventDataz, &EventBoostData::fDrop),
            std::ranges::any_of(_eventDataz,
                                [](const EventBaseData& event) { return event.As<_EventBoost>() && event.isRun(); })};
}

float EventListData::GetDungeonRewardEventValue(int32_t nTheDungeonIdx) const {
    return Boosted(_eventDataz, [&](const EventBoostData& boost) { return boost.GetDungonReward(nTheDungeonIdx); });
}

float EventListData::GetUpgradeEventValue(int64_t* pOutRemainEndSec) const {
    if (pOutRemainEndSec) {
        *pOutRemainEndSec = 0;
        // Takes the longest time left among events that really raise the factor. With ends in 100
        // and 500 seconds it tells 500, although the factor drops after 100. Without such an event
        // it stays 0.
        for (auto& event : _eventDataz)
            if (auto boost = event.As<_EventBoost>(); boost && boost->fUpgrade > 1 && event.isRun())
                *pOutRemainEndSec = std::max(*pOutRemainEndSec, event.GetRemainEndSec());
    }
    return Boosted(_eventDataz, &EventBoostData::fUpgrade);
}
}
