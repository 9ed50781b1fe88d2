// Live events: those of the web and those of the tables, and what they change while they run.
#pragma once
#include "locator.h"
#include "records/events.h"

namespace InfozLib {
struct IAP4CashInfo;
}

namespace Link {

class ShopData;

// An event, as screens ask about it. What it offers, the view of its kind tells: EventAttendData(event).
class EventBaseData {
public:
    EventBaseData() = default; // none
    explicit EventBaseData(Ptr<_EventInfoBase> p) : eventDataBase(std::move(p)) {}

    Ptr<_EventInfoBase> eventDataBase;
    explicit operator bool() const { return bool(eventDataBase); }
    template <class T> Ptr<T> As() const { return Cast<T>(eventDataBase); }
    int64_t nEventIdx() const { return eventDataBase ? eventDataBase->nEventIdx() : -1; }
    int32_t nManualKey() const { return eventDataBase ? eventDataBase->nManualKey() : -1; }
    int32_t nOrder() const { return eventDataBase ? eventDataBase->nOrder() : -1; }
    EVENT_SCHEDULE_TYPE nEventType() const;
    EVENT_SCHEDULE_STATE nEventState() const;

    bool IsEventTime(const DateTime&) const;
    bool isRun() const;     // now, by the server's clock
    bool isDisplay() const; // is in lists; some events run without that
    bool isHidden() const { return !isDisplay(); }
    int64_t GetRemainStartSec() const; // negative once it is over
    int64_t GetRemainEndSec() const;

    std::string szTitle() const;
    // Images come from the game's own, by name, or from the web, by address.
    bool IsUseAssetBundle() const;
    std::string GetMainImgFileName() const;
    std::string GetDefaultMainImgFileName() const; // for languages without one of their own
    std::string GetBannerImgFileName() const;
    std::string GetDefaultBannerImgFileName() const;
    std::string GetMainImgUrl() const;
    std::string GetBannerImgUrl() const;
    std::string GetLinkUrl() const;

private:
    const _EventCommonInfo* Common() const { return eventDataBase ? eventDataBase->commonInfo.get() : nullptr; }
    const _EventSchedule* Schedule() const;
};

class EventBoostData : public EventBaseData { // factors; 1 for an event of another kind
public:
    explicit EventBoostData(const EventBaseData& event) : EventBaseData(event) {}
    float fExp() const { return Factor(&_EventBoost::fExp); }
    float fGhem() const { return Factor(&_EventBoost::fGhem); }
    float fDrop() const { return Factor(&_EventBoost::fDrop); }
    float fUpgrade() const { return Factor(&_EventBoost::fUpgrade); }
    float GetDungonReward(int32_t nTheDungonIdx) const;

private:
    float Factor(float _EventBoost::*) const;
};

class EventAttendData : public EventBaseData { // a reward a day; null where there is none
public:
    explicit EventAttendData(const EventBaseData& event) : EventBaseData(event) {}
    void GetMyStep(int32_t& nOutMyStep, int32_t& nOutLastYYMMDD) const;
    List<Ptr<_EventAttendReward>> GetAttendRewardList() const;
    Ptr<_EventAttendReward> GetAttendReward(int32_t nTheStepIdx) const; // by its place in that list
    Ptr<_EventAttendReward> GetEndReward() const;
};

class EventExchangeData : public EventBaseData { // tokens buy rewards
public:
    explicit EventExchangeData(const EventBaseData& event) : EventBaseData(event) {}
    int32_t GetEventItemInfoIdx() const; // the token; -1: none
    List<Ptr<_EventExchangeReward>> GetExchangeList() const;
};

class EventShopData : public EventBaseData { // an event that shows offers of the shop
public:
    explicit EventShopData(const EventBaseData& event) : EventBaseData(event) {}
    int32_t nShopInfoIdx() const;
    std::vector<ShopData> shopDataz() const;
    bool IsIAPShop() const;
    const InfozLib::IAP4CashInfo* GetIAPInfoz() const; // of the first offer, or null
    ERRCODE CheckBuyAble() const;
};

class EventListData {
public:
    using Eventz = List<Ptr<_EventInfoBase>>;

    void Update(const Eventz& TheEventz);  // all that the web has; those of the tables join them
    void Replace(const Eventz& TheEventz); // single ones, by number
    void MakeDummy();                      // a notice for the time before the web has answered

    std::vector<EventBaseData> eventDataz() const; // as lists show them
    EventBaseData FindEventByManualKey(int32_t nTheManualKey) const;
    Ptr<_EventSaleItem> GetEventSale(int32_t nTheShopIdx) const; // the offer that a running sale changes, or null

    // Factors of all running events together; never below 1.
    struct Boost {
        float fExp = 1, fGhem = 1, fDrop = 1;
        bool bIsRun = false; // any boost event, whatever its factors
    };
    Boost GetBoostEventValue() const;
    float GetDungeonRewardEventValue(int32_t nTheDungeonIdx) const;
    float GetUpgradeEventValue(int64_t* pOutRemainEndSec = nullptr) const; // and until when

private:
    void Add(const Eventz&);
    std::vector<EventBaseData> _eventDataz;
};
}
