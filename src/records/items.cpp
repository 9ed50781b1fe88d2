/*
 * Gives owned records their starting values, tells their kinds apart, copies them and sorts mixed
 * lists by kind. A record's class decides its kind, found by dynamic cast; no stored field says
 * it. The methods of _List_ItemBase go through EachList, so its order also decides how Item
 * numbers the entries. The Clone methods first copy the record, then replace the child records
 * that the copy would share with its source.
 */
#include "items.h"
#include "core/clock.h"
#include "core/record_tables.h"
#include "core/text.h"

namespace _Preset {

RECORD_TABLES(_BaseItemInfo, _ItemSubOpt, _ItemInfo, _PlaneRemodelSlot, _PlaneItemInfo, _SkillItemInfo);
RECORD_TABLES(_MercenaryItemInfo, _TacticianItemInfo, _MedalItemInfo, _CashItemInfo, _GhemInfo, _PointItemInfo);
RECORD_TABLES(_List_ItemBase, _ItemEffect, _ItemSetInfo, _ItemSellResult, _ItemLog, _ShopLog);

void _BaseItemInfo::Init() {
    nDBIdx = nPilotIdx = nInfoIdx = -1;
    nEquipPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
    nState = ITEM_STATE::OK;
    nExpireTimeEpoch = 0;
}

// Negative once the time has passed. It means nothing when nExpireTimeEpoch is 0, so ask
// isPeriod() first, as isOK does.
int64_t _BaseItemInfo::nRemainExpireSec() const { return nExpireTimeEpoch - Global::NowUnixTime(); }

// The last second is already too late: expiry at 1000 leaves 1 at 999 and is usable, but leaves 0
// at 1000 and is not.
bool _BaseItemInfo::isOK() const { return nState == ITEM_STATE::OK && (!isPeriod() || nRemainExpireSec() > 0); }

// Null when the record is of another class, which the callers below turn into false.
template <class T> static const T* As(const _BaseItemInfo* p) { return dynamic_cast<const T*>(p); }

static bool IsPoint(const _BaseItemInfo* p, POST_TYPE nThePointType) {
    auto* point = As<_PointItemInfo>(p);
    return point && point->nPointType == nThePointType;
}

bool _BaseItemInfo::isPlane() const { return As<_PlaneItemInfo>(this); }
bool _BaseItemInfo::isItem() const { return As<_ItemInfo>(this); }
bool _BaseItemInfo::isSkill() const { return As<_SkillItemInfo>(this); }
bool _BaseItemInfo::isTactician() const { return As<_TacticianItemInfo>(this); }
bool _BaseItemInfo::isMedal() const { return As<_MedalItemInfo>(this); }
bool _BaseItemInfo::isMercenary() const { return As<_MercenaryItemInfo>(this); }
bool _BaseItemInfo::isGhem() const { return As<_GhemInfo>(this); }
bool _BaseItemInfo::isCash() const { return As<_CashItemInfo>(this); }
bool _BaseItemInfo::isSkillPoint() const { return IsPoint(this, POST_TYPE::SKILLPOINT); }
bool _BaseItemInfo::isTechPoint() const { return IsPoint(this, POST_TYPE::TECHPOINT); }

bool _BaseItemInfo::isEquipped() const {
    // Looks at the stored state only, not at the expiry time.
    return nEquipPos > ITEM_EQUIPPOS::UNKNOWN && nState == ITEM_STATE::OK && !isGhem() && !isCash()
           && !As<_PointItemInfo>(this);
}

const char* _BaseItemInfo::strType() const {
    return isItem()                   ? "item"
           : isPlane()                ? "plane"
           : isSkill()                ? "skill"
           : isMercenary()            ? "mercenary"
           : isTactician()            ? "tactician"
           : isMedal()                ? "medal"
           : isGhem() || isCash()     ? "ghem"
           : As<_PointItemInfo>(this) ? "point"
                                      : "unknown";
}

std::string _BaseItemInfo::ToString() const {
    return Format("{0}, dbidx : {1}, infoidx : {2}", strType(), nDBIdx, nInfoIdx);
}

// nCnt is not set here, and isOK wants it above 0, so the caller has to give the count.
void _ItemInfo::Init() {
    _BaseItemInfo::Init();
    nUpgrade = nQuality = nGrade = 1;
    nBuildUp = 0;
    SubOptz.clear();
}

bool _ItemInfo::AddSubOpt(int32_t nTheOptIdx, int32_t nTheOptVal) {
    // Tested before adding: with three options the fourth still goes in, with four nothing
    // changes.
    if (SubOptz.size() > 3) return false;
    SubOptz.push_back(Make<_ItemSubOpt>(nTheOptIdx, nTheOptVal));
    return true;
}

Ptr<_ItemInfo> _ItemInfo::Clone() const {
    auto copy = Make<_ItemInfo>(*this);
    // Taken by reference, so that the copy's own pointers are replaced. No entry may be null.
    for (auto& opt : copy->SubOptz) opt = Make<_ItemSubOpt>(*opt);
    return copy;
}

void _PlaneItemInfo::Init() {
    _BaseItemInfo::Init();
    nUpgrade = 1;
    PlaneRemodelSlotz.clear();
}

Ptr<_PlaneItemInfo> _PlaneItemInfo::Clone() const {
    auto copy = Make<_PlaneItemInfo>(*this);
    // A null dictionary becomes an empty one in the copy.
    if (PlaneRemodelSlotz.isNull()) copy->PlaneRemodelSlotz.clear();
    for (auto& slot : copy->PlaneRemodelSlotz) slot.value = Make<_PlaneRemodelSlot>(*slot.value);
    return copy;
}

void _SkillItemInfo::Init() {
    _BaseItemInfo::Init();
    // Skills start at level 0, where items, planes, mercenaries and tacticians start at 1.
    nExp = nUpgrade = 0;
}

Ptr<_SkillItemInfo> _SkillItemInfo::LooseCopy() const {
    auto copy = Make<_SkillItemInfo>(*this);
    copy->nEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    // With an expiry of 0 the copy counts as lasting for ever. Its nDBIdx stays that of the
    // source.
    copy->nRegUnixTimeStamp = copy->nExpireTimeEpoch = 0;
    return copy;
}

void _MercenaryItemInfo::Init() {
    _BaseItemInfo::Init();
    // Starts with one star, since 0 would mean that only pieces are owned. Hit points are not set,
    // and isDie() holds while nNowHP is below 1.
    nUpgrade = nLevel = 1;
    nSkillUpgradez = {0, 0, 0};
}

void _TacticianItemInfo::Init() {
    _BaseItemInfo::Init();
    nUpgrade = 1;
}

// Calls f with each list of a mixed one, in the order in which it is read.
static void EachList(auto& all, auto f) {
    // A new kind of list must be added here too, or Add, Distinct, Count and ToList will pass over
    // it.
    f(all.listPlaneItemInfo);
    f(all.listItemInfo);
    f(all.listSkillItemInfo);
    f(all.listTacticianInfo);
    f(all.listGhemInfo);
    f(all.listMedalInfo);
    f(all.listCashInfo);
    f(all.listPointInfo);
    f(all.listMercenaryInfo);
}

_List_ItemBase::_List_ItemBase(const List<Ptr<_BaseItemInfo>>& items) {
    for (auto& item : items) Add(item);
}

void _List_ItemBase::Add(const Ptr<_BaseItemInfo>& item) {
    // T comes from each list's own type. The kinds are sibling classes, so a record fits one list
    // at most.
    EachList(*this, [&]<class T>(List<Ptr<T>>& list) {
        if (auto one = Cast<T>(item)) list.push_back(one);
    });
}

void _List_ItemBase::Distinct() {
    EachList(*this, [](auto& list) {
        // Takes the old list out and refills it in order, so a, b, a becomes a, b. A null list
        // stays null and an empty one stays empty.
        auto all = std::exchange(list, {});
        if (!all.isNull()) list.clear();
        for (auto& item : all)
            if (!list.contains(item)) list.push_back(item);
    });
}

int32_t _List_ItemBase::Count() const {
    size_t count = 0;
    EachList(*this, [&](auto& list) { count += list.size(); });
    return int32_t(count);
}

List<Ptr<_BaseItemInfo>> _List_ItemBase::ToList() const {
    List<Ptr<_BaseItemInfo>> all;
    // Makes the result an empty list, not a null one, when there is nothing to add.
    all.clear();
    EachList(*this, [&](auto& list) {
        for (auto& item : list) all.push_back(item);
    });
    return all;
}

Ptr<_BaseItemInfo> _List_ItemBase::Item(int32_t nTheAt) const {
    // Both ends are checked before the cast to size_t. With two planes and three items, 2 is the
    // first item and 5 throws. Each call builds the whole list anew, so a loop does better with
    // one ToList().
    if (nTheAt < 0 || nTheAt >= Count()) throw std::out_of_range(Format("no item {0} among {1}", nTheAt, Count()));
    return ToList()[size_t(nTheAt)];
}

int64_t _ItemLog::MakeLogGroupIdx() { return Global::NowUnixTime(); }
}
