// What the player gets and spends: things, money, rewards.
#include "core/codes.h"
#include "core/numbers.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "data.h"
#include "older_user_data.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;
using namespace _MissionLib;

// -- Room

static const VDLInventoryExtendInfo* InventoryExtend(const _PCInfo& pc) {
    // The count of extensions bought is itself the row key, so one row gives both the added places
    // and the cash price. A count without a row gives null.
    return Infoz<VDLInventoryExtendInfo>(pc.nInventoryBuyCnt);
}
int32_t UserData::nInventoryTotalCnt() const {
    auto* extend = InventoryExtend(*pcinfo);
    // The gain comes from this one row and is not summed over lower counts, so nPlusCnt has to
    // hold the whole gain at that count.
    return GlobalValue::nInventoryDefaultCnt + (extend ? extend->nPlusCnt : 0);
}
int32_t UserData::GetInventoryExtendCashPrice() const {
    auto* extend = InventoryExtend(*pcinfo);
    // -1 means that no row exists for this count. IsInventoryExtendNoti depends on it being below
    // 1 when it asks for a price above 0.
    return extend ? extend->nCashPrice : -1;
}
int32_t UserData::nInventoryUseCnt() const {
    // Entries are counted, not amounts: a stack of 500 takes one place. So does a combined stack
    // that has dropped to 0, because UseItemCnt leaves it here with its state still OK.
    return static_cast<int32_t>(
        std::ranges::count_if(itemdic, [](auto& i) { return i.value->nState == ITEM_STATE::OK; }));
}
bool UserData::IsInventoryExtendNoti() const {
    auto nPrice = GetInventoryExtendCashPrice();
    return isInventoryFull() && nPrice > 0 && nCash() >= nPrice;
}
int32_t UserData::GetItemCnt(int32_t nTheInfoIdx) const {
    int64_t nCnt = 0;
    for (auto& [nDBIdx, item] : itemdic)
        if (item->nInfoIdx == nTheInfoIdx && item->nState == ITEM_STATE::OK) nCnt += item->nCnt;
    // Several entries can share an info index, so the sum runs in 64 bits and is capped here. Two
    // entries of 2,000,000,000 give 2,147,483,647 and not a negative number.
    return static_cast<int32_t>(std::min<int64_t>(nCnt, std::numeric_limits<int32_t>::max()));
}

// -- Getting things

static void SetOptions(_ItemInfo& item, const List<int32_t>& nTheOptIdxz) {
    // The grade decides how many options fit and the quality how strong they are. If either row is
    // missing the item keeps the options it has.
    auto* grade = Infoz<ItemGradeInfo>(item.nGrade);
    auto* quality = Infoz<ItemQualityValueInfo>(item.nQuality);
    if (!grade || !quality) return;
    for (auto nOptIdx : nTheOptIdxz) {
        // The size is read again before each addition and includes options the item already had.
        // With nOptCnt 2, a bare item and three indexes, the third is dropped.
        if (static_cast<int32_t>(item.SubOptz.size()) >= grade->nOptCnt) return;
        item.AddSubOpt(nOptIdx, quality->nOptValue);
    }
}

static Ptr<_ItemInfo> StackOf(const UserData& my, int32_t nInfoIdx) { // also one that is used up: it keeps its place
    for (auto& [nDBIdx, item] : my.itemdic)
        if (item->nInfoIdx == nInfoIdx && item->nState == ITEM_STATE::OK) return item;
    return nullptr;
}

int32_t UserData::PlacesFor(int32_t nTheInfoIdx, int32_t nTheCnt) const {
    auto* info = Infoz<ItemInfo>(nTheInfoIdx);
    // Money goes to a balance in AddItem and takes no place, so it counts 0 here, as do unknown
    // things and counts below 1.
    if (!info || nTheCnt < 1 || nTheInfoIdx == Int(ITEMIDX::GHEM) || nTheInfoIdx == Int(ITEMIDX::CASH)) return 0;
    // A combining item needs one new place, or none if its stack exists; other items need one for
    // each piece. Five pieces therefore cost 1 or 0 places in the first case and 5 in the second.
    return info->bIsCntCombine ? !StackOf(*this, nTheInfoIdx) : nTheCnt;
}

bool UserData::AddItem(int32_t nTheInfoIdx, int32_t nTheQuality, int32_t nTheGrade, int32_t nTheCnt,
                       const List<int32_t>& nTheOptIdxz, bool bIsCheckInventory, Ptr<_ItemInfo>* pOutItem) {
    // The caller's pointer is cleared first, so it stays null for money and on failure. When
    // several entries are made, it ends up with the last one.
    if (pOutItem) *pOutItem = nullptr;
    if (nTheCnt < 1) return false;
    if (nTheInfoIdx == Int(ITEMIDX::GHEM)) {
        // Ghem given as an item passes through the boost, so the balance may change by another
        // amount than nTheCnt. Cash below is added as it is.
        AddGhem(nTheCnt, true);
        return true;
    }
    if (nTheInfoIdx == Int(ITEMIDX::CASH)) {
        AddCash(nTheCnt);
        return true;
    }
    auto* info = Infoz<ItemInfo>(nTheInfoIdx);
    if (!info) return false;

    // An existing stack just grows, and the quality, grade and options passed in are ignored. This
    // comes before the inventory check, so a full inventory can still take more of a stack it
    // already holds, even one that is down to 0.
    if (auto item = info->bIsCntCombine ? StackOf(*this, nTheInfoIdx) : nullptr) {
        item->nCnt = Sum(item->nCnt, nTheCnt);
        itemRefreshRepo.push_back(item);
        if (pOutItem) *pOutItem = item;
        return true;
    }
    if (bIsCheckInventory && isInventoryFull()) return false;

    // A combining item gets one entry with the whole count, others get one entry per piece. For a
    // count of 3 that is one entry with nCnt 3, or three entries with nCnt 1.
    for (int32_t nLeft = info->bIsCntCombine ? 1 : nTheCnt; nLeft > 0; --nLeft) {
        auto item = Make<_ItemInfo>();
        item->Init();
        item->nDBIdx = MakeItemUniqIdx();
        item->nPilotIdx = nPilotIdx();
        item->nInfoIdx = nTheInfoIdx;
        item->nCnt = info->bIsCntCombine ? nTheCnt : 1;
        item->nRegUnixTimeStamp = Global::NowUnixTime();
        bool bIsEquipment = VDL_ITEM_TYPE::IsEquipItem(info->szItemType);
        item->nQuality = bIsEquipment ? std::max(nTheQuality, 1) : 0; // some rewards leave both open
        item->nGrade = bIsEquipment ? std::max(nTheGrade, 1) : 0;
        // A null list means that the caller left the options open, so they are rolled.
        if (bIsEquipment && nTheOptIdxz.isNull()) ItemData(item).SetRandomOption();
        // SetOptions looks up its rows by nGrade and nQuality, so both must be set before this
        // call.
        if (bIsEquipment) SetOptions(*item, nTheOptIdxz);
        // The entry has to be stored before the next round, because MakeItemUniqIdx finds a free
        // number by looking into itemdic.
        itemdic[item->nDBIdx] = item;
        itemRefreshRepo.push_back(item);
        if (pOutItem) *pOutItem = item;
        RecommendEquip(item, true);
    }
    return true;
}

void UserData::AddDefaultItem(VDL_CHARACTER_CLASS nTheClass) {
    using G = GlobalValue;
    // A class without a branch below leaves the list empty and gets just the materials. Parts of
    // the list that are no number, or not above 0, are skipped.
    std::string_view szItemz;
    if (nTheClass == VDL_CHARACTER_CLASS::WARRIOR) szItemz = G::szDefaultItem_Warrior;
    if (nTheClass == VDL_CHARACTER_CLASS::PALADIN) szItemz = G::szDefaultItem_Paladin;
    if (nTheClass == VDL_CHARACTER_CLASS::WIZARD) szItemz = G::szDefaultItem_Wizard;
    for (auto& szItem : Split(szItemz, ','))
        if (auto nInfoIdx = ParseNumber<int32_t>(szItem).value_or(0); nInfoIdx > 0) AddItem(nInfoIdx, 1, 1, 1);

    // These go to whatever class was chosen. A table value of 0 gives nothing, since AddItem
    // refuses counts below 1.
    for (auto [item, nCnt] : std::initializer_list<std::pair<ITEMIDX, int32_t>>{
             {ITEMIDX::SLOT_UPGRADE, G::nDefaultMaterial_Upgrade},
             {ITEMIDX::SLOT_BUILDUP, G::nDefaultMaterial_Buildup},
             {ITEMIDX::GUARDIAN_UPGRADE, G::nDefaultMaterial_GuardianUp},
             {ITEMIDX::MERCENARY_EXPUP, G::nDefaultMaterial_MercenaryExpItem},
             {ITEMIDX::SKILL_POINT, G::nDefaultMaterial_SkillPoint},
             {ITEMIDX::FORGING, G::nDefaultMaterial_ItemDisassemble},
             {ITEMIDX::DUNGEON1_CLEAR, G::nDungeon1ClearItemDeafult},
             {ITEMIDX::DUNGEON2_CLEAR, G::nDungeon2ClearItemDeafult},
             {ITEMIDX::DUNGEON3_CLEAR, G::nDungeon3ClearItemDeafult}})
        AddItem(Int(item), 1, 1, nCnt);
}

void UserData::AddPlane(int32_t nThePlaneInfoIdx, ITEM_EQUIPPOS nThePos) {
    // This must come before the lookup with [], which creates an entry: an unknown plane would
    // otherwise leave a null record in planedic.
    if (!Infoz<AirplaneInfo>(nThePlaneInfoIdx)) return;
    // A reference into the map, so assigning to it below stores the new record. A plane the player
    // already has keeps its record and its nEquipPos.
    auto& plane = planedic[nThePlaneInfoIdx];
    if (!plane) {
        plane = Make<_PlaneItemInfo>();
        plane->Init();
        plane->nDBIdx = plane->nInfoIdx = nThePlaneInfoIdx;
        plane->nPilotIdx = nPilotIdx();
        plane->nRegUnixTimeStamp = Global::NowUnixTime();
        plane->nEquipPos = nThePos;
    }
    // This stands outside the block above, so adding an owned plane again with this position still
    // equips it.
    if (nThePos == ITEM_EQUIPPOS::AIRPLANE) pcinfo->dicEquipped->Add(nThePos, plane);
}

// Pieces can be collected before the mercenary is owned: the record is then made with nUpgrade 0,
// and AddMercenary is what lifts it to 1.
MercenaryData UserData::AddMercenaryPiece(int32_t nTheInfoIdx, int32_t nTheCnt) {
    auto mercenary = mercenaryDic.get(nTheInfoIdx);
    if (!mercenary) {
        mercenary = Make<_MercenaryItemInfo>();
        mercenary->Init();
        mercenary->nDBIdx = mercenary->nInfoIdx = nTheInfoIdx;
        mercenary->nPilotIdx = nPilotIdx();
        mercenary->nUpgrade = 0;
        UpdateMercenary(mercenary);
    }
    mercenary->nPieceCnt += nTheCnt;
    itemRefreshRepo.push_back(mercenary);
    return MercenaryData(mercenary);
}

MercenaryData UserData::AddMercenary(int32_t nTheInfoIdx) {
    // Adding 0 pieces finds or makes the record and queues it for the refresh without changing the
    // piece count.
    auto mercenary = AddMercenaryPiece(nTheInfoIdx, 0);
    // Level 0 becomes 1, while a mercenary already at level 5 stays at 5.
    mercenary.mercenaryInfo->nUpgrade = std::max(mercenary.mercenaryInfo->nUpgrade, 1);
    return mercenary;
}

// Builds the record without storing it, which is left to the caller, as AddGuardianItem does. The
// info index also serves as DB index, so there is one record per skill.
Ptr<_SkillItemInfo> UserData::MakeSkill(int32_t nTheInfoIdx, int32_t nTheUpgrade) const {
    auto skill = Make<_SkillItemInfo>();
    skill->Init();
    skill->nDBIdx = skill->nInfoIdx = nTheInfoIdx;
    skill->nPilotIdx = nPilotIdx();
    skill->nUpgrade = nTheUpgrade;
    skill->nRegUnixTimeStamp = GetVDLServerTimeEpoch();
    return skill;
}

bool UserData::AddGuardianItem(int32_t nTheInfoIdx, Ptr<_SkillItemInfo>* pOutSkill) {
    if (pOutSkill) *pOutSkill = nullptr;
    // An owned guardian is left untouched, and the caller learns of it by false and a null
    // pOutSkill.
    if (skilldic.contains(nTheInfoIdx)) return false;
    auto skill = skilldic[nTheInfoIdx] = MakeSkill(nTheInfoIdx, 1);
    itemRefreshRepo.push_back(skill);
    if (pOutSkill) *pOutSkill = skill;
    return true;
}

// The numbers themselves are the counters: each new thing takes the next free one.
int64_t UserData::MakeItemUniqIdx() {
    // Bound by reference, so the search moves the hero's own counter on. The number returned is
    // not reserved: a second call before the item is in itemdic returns the same one.
    auto& n = pcinfo->nItemUniqIdxInc;
    while (itemdic.contains(n)) ++n;
    return n;
}
int64_t UserData::MakePostUniqIdx() {
    auto& n = pcinfo->nPostUniqIdxInc;
    // Unlike item numbers, these are used up by the call itself. A counter at or below kFirstOwn
    // jumps to kFirstOwn + 1, and the following call gives kFirstOwn + 2.
    return n = std::max(n, _PostBoxInfo::kFirstOwn) + 1;
}

// -- Using them

bool UserData::UseItemCnt(const Ptr<_ItemInfo>& item, int32_t nTheCnt) {
    // Too small a count refuses the whole use and takes nothing. Using 0 is allowed and still
    // queues a refresh.
    if (!item || nTheCnt < 0 || item->nCnt < nTheCnt) return false;
    item->nCnt -= nTheCnt;
    itemRefreshRepo.push_back(item);
    auto* info = Infoz<ItemInfo>(item->nInfoIdx);
    // A combining stack stays in itemdic at 0, where StackOf finds it again and it keeps its DB
    // index. Other items go, and so does one whose table row is missing.
    if (item->nCnt == 0 && !(info && info->bIsCntCombine)) {
        // The state is set before the erase because item may refer to the dictionary's own entry,
        // which is gone afterwards. The refresh list got its pointer above.
        item->nState = ITEM_STATE::USE_DEL;
        itemdic.erase(item->nDBIdx);
    }
    return true;
}

bool UserData::UseItemCntByInfoIdx(int32_t nTheInfoIdx, int32_t nTheCnt) {
    // The total is checked before the first stack is touched, so either the full count is taken or
    // nothing.
    if (nTheCnt < 0 || GetItemCnt(nTheInfoIdx) < nTheCnt) return false;
    // The stacks are collected first because UseItemCnt may erase from itemdic, which must not
    // happen while a loop runs over it.
    List<Ptr<_ItemInfo>> stacks;
    for (auto& [nDBIdx, item] : itemdic)
        if (item->nInfoIdx == nTheInfoIdx && item->nState == ITEM_STATE::OK && item->nCnt > 0) stacks.push_back(item);
    for (auto& item : stacks) {
        // A count of 5 over stacks of 3 and 4 takes 3 from the first and 2 from the second, then
        // stops.
        auto nUse = std::min(item->nCnt, nTheCnt);
        UseItemCnt(item, nUse);
        if ((nTheCnt -= nUse) == 0) break;
    }
    return true;
}

// -- Money

// What would not fit any more changes nothing.
static void AddTo(int64_t& nBalance, int64_t nTheAmount) {
    if (int64_t nSum; !__builtin_add_overflow(nBalance, nTheAmount, &nSum)) nBalance = nSum;
}

int64_t UserData::BoostedGhem(int64_t nTheGhem) const {
    auto fBoost = ItemCalc_VDL::CalcGhemBonus(pcinfo->dicEquipped);
    // The equipment bonus and the event factor multiply: 1.5 and 2 turn 100 into 300. Without
    // global data the equipment bonus counts alone.
    if (_::data) fBoost *= _::data->eventlistdata.GetBoostEventValue().fGhem;
    return Trunc<int64_t>(fBoost * static_cast<float>(nTheGhem));
}
void UserData::AddGhem(int64_t nTheGhem, bool bIsApplyBoost) {
    AddTo(pcinfo->nGhem, bIsApplyBoost ? BoostedGhem(nTheGhem) : nTheGhem);
}
void UserData::AddCash(int64_t nTheCash) { AddTo(pcinfo->nCash, nTheCash); }

bool UserData::UseGhem(int64_t nTheGhem) {
    // A negative amount is refused because subtracting it would raise the balance.
    if (nTheGhem < 0 || nGhem() < nTheGhem) return false;
    pcinfo->nGhem -= nTheGhem;
    mainRecord->nUseGhem += nTheGhem;
    return true;
}
bool UserData::UseCash(int64_t nTheCash) {
    if (nTheCash < 0 || nCash() < nTheCash) return false;
    pcinfo->nCash -= nTheCash;
    mainRecord->nUseCash += nTheCash;
    // Spent cash earns VIP points one for one, so 300 cash adds 300 points. UseGhem has no such
    // step.
    AddVIPPoint(Trunc(static_cast<double>(nTheCash)));
    return true;
}

void UserData::AddVIPPoint(int32_t nThePoint) {
    pcinfo->nVIPPoint = Sum(pcinfo->nVIPPoint, nThePoint);
    Sheet<VIPRewardInfo> grades;
    // Grades are climbed one by one, so a large payment can pass several: from grade 2, with
    // points enough for 3 and 4, it ends at 4. The loop stops at the first grade that has no row
    // or is not reached yet.
    for (auto* next = grades.Find(nVIPGrade() + 1); next && nVIPPoint() >= next->nNeedPoint;
         next = grades.Find(nVIPGrade() + 1)) {
        pcinfo->nVIPGrade = next->nIdx;
        notiFlagData->bIsVIPNoti = true;
    }
}

// -- Rewards

ERRCODE UserData::AddEventRewardz(const RewardList& rewardz, bool bIsCheckInventory) {
    if (rewardz.isNull()) return ERRCODE::FAIL;
    // Places are added up for the whole list before anything is given, so too little room refuses
    // the list as a whole and no part of it is handed out.
    int64_t nPlaces = 0;
    for (auto& reward : rewardz)
        if (reward->nRewardType == POST_TYPE::ITEM) nPlaces += PlacesFor(reward->nInfoIdx, reward->nCnt);
    if (bIsCheckInventory && nPlaces > nInventoryRemainSlotCnt()) return ERRCODE::FAIL_INVENTORYFULL;
    // A reward with a count below 1 is turned into NONE and falls to the default branch. Such
    // rewards are skipped without changing the SUCCESS at the end.
    for (auto& reward : rewardz) switch (reward->nCnt > 0 ? reward->nRewardType : POST_TYPE::NONE) {
        case POST_TYPE::ITEM:
            // The room was settled above, so AddItem is told not to check it again.
            AddItem(reward->nInfoIdx, reward->nQuality, reward->nGrade, reward->nCnt, {}, false);
            break;
        case POST_TYPE::GHEM: AddGhem(reward->nCnt, true); break;
        case POST_TYPE::CASH: AddCash(reward->nCnt); break;
        case POST_TYPE::EXP: AddExpOfManyLevels(reward->nCnt); break;
        default: break;
        }
    // One refresh covers the whole list, after the last reward is in.
    if (auto* req = Reporter()) req->SendLocalItemRefresh();
    return ERRCODE::SUCCESS;
}

ERRCODE UserData::AddEventReward(const Ptr<_EventRewardInfo>& reward) { return AddEventRewardz({reward}); }

// -- The shop

bool UserData::IsBuyAbleShpoList(int32_t nTheShopListIdx) const {
    auto* list = Infoz<After_ShopListInfoz>(nTheShopListIdx);
    if (!list || list->_data.empty()) return false;
    // The first offer speaks for the whole list as to its kind; the offers are gone through one by
    // one further down.
    auto& first = *list->_data.begin()->value;
    // These kinds can be bought repeatedly, so what the player already has is not looked at.
    if (first.nListType == Int(SHOPLIST_TYPE::GACHA) || first.nListType == Int(SHOPLIST_TYPE::BLACKMARKET)
        || first.nShopType == Int(SHOP_TYPE::IAP_GHEM) || first.nShopType == Int(SHOP_TYPE::IAP_CASH))
        return true;
    return std::ranges::none_of(list->_data, [&](auto& i) { // something that one has only once, and has
        auto& offer = *i.value;
        switch (offer.nItemType) {
        case GACHAITEM_TYPE::ITEM: return older->medalDic.contains(offer.nItemInfoIdx);
        case GACHAITEM_TYPE::AIRPLANE: return bool(GetPlaneItemInfoByInfoIdx(offer.nItemInfoIdx));
        case GACHAITEM_TYPE::GUARDIAN: return skilldic.contains(offer.nItemInfoIdx);
        case GACHAITEM_TYPE::MERCENARY: {
            // A record is not enough, because AddMercenaryPiece makes one for mere pieces. Such a
            // mercenary can still be bought until IsOpen says otherwise.
            auto own = TryGetMercenaryData(offer.nItemInfoIdx);
            return own && own.IsOpen();
        }
        default: return false;
        }
    });
}
}
