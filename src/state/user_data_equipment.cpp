/*
 * Keeps the worn planes, items, skills, medals and mercenaries in step with the stores they come
 * from. A thing's own nEquipPos says where it is worn, and SettingEquipment rebuilds dicEquipped
 * from those marks. EquipItem moves things in a single slot and leaves the rebuild, the sending
 * and the save to OnEquipChange, so a caller can gather several moves first. The rebuild ends in
 * RefreshMissionPCInfo, which renews the option sums and fills missionpcinfo from pcinfo.
 * Recommended items wait in a queue and then take the same path.
 */
#include "core/codes.h"
#include "core/result_codes.h"
#include "older_user_data.h"
#include "records/combat_messages.h"
#include "records/item_messages.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;
using namespace _MissionLib;
using Pos = ITEM_EQUIPPOS;

void UserData::Report(const ItemList& changed) {
    auto* req = Reporter();
    if (!req) return;
    req->SendLocalItemRefresh(changed);
    req->SendLocalPilotRefresh();
    req->LocalSave();
}

// -- The equipment set

bool UserData::IsDefaultPlane(int32_t nThePlaneInfoIdx) {
    return nThePlaneInfoIdx == GlobalValue::nDefaultPlaneInfoIdxAlli
           || nThePlaneInfoIdx == GlobalValue::nDefaultPlaneInfoIdxAxis;
}

// The plane is settled first because the items are judged against it, and the skills go on before
// their indexes are copied to the plane. changed receives what is taken off, not what stays on, so
// a caller that marks something as worn has to list it itself.
void UserData::SettingEquipment(ItemList& changed) {
    auto& equipped = *pcinfo->dicEquipped;
    equipped.Clear();
    auto takeOff = [&](const Ptr<_BaseItemInfo>& thing) {
        thing->nEquipPos = Pos::NOT_EQUIPPED;
        changed.push_back(thing);
    };
    // If two things claim one position, the later one in store order stays: with guns A and then B
    // both marked WEAPON_GUN, A becomes NOT_EQUIPPED and goes into changed. A thing that Add
    // refuses is taken off as well.
    auto putOn = [&](const Ptr<_BaseItemInfo>& thing) {
        auto pos = thing->nEquipPos;
        if (auto worn = equipped.GetWorn(pos)) {
            takeOff(worn);
            equipped.Remove(pos);
        }
        if (!equipped.Add(pos, thing)) takeOff(thing);
    };
    auto putOnAll = [&](auto& store) {
        for (auto& [key, thing] : store)
            if (thing->isEquipped()) putOn(thing);
    };

    putOnAll(planedic);
    // Without a plane hero would be null and the loop below would take off all items, so a default
    // plane steps in.
    if (!equipped.planeItem)
        for (auto& [nDBIdx, plane] : planedic)
            if (plane->isOK() && IsDefaultPlane(plane->nInfoIdx)) {
                plane->nEquipPos = Pos::AIRPLANE;
                equipped.Add(Pos::AIRPLANE, plane);
            }
    auto* hero = equipped.planeItem ? Infoz<AirplaneInfo>(equipped.planeItem->nInfoIdx) : nullptr;
    for (auto& [nDBIdx, item] : itemdic) {
        if (!item->isEquipped()) continue;
        auto* info = Infoz<ItemInfo>(item->nInfoIdx);
        if (hero && hero->nClass && info && K7DAzi::Util::IsCheckItemEquipPos(*info, item->nEquipPos))
            putOn(item);
        else
            takeOff(item);
    }
    putOnAll(skilldic);
    if (auto& plane = equipped.planeItem) {
        auto skillAt = [&](Pos pos) { return std::max(equipped.GetSkillSlot(pos)->nInfoIdx(), 0); };
        plane->nSkillInfoIdx0 = skillAt(Pos::SKILL1);
        plane->nSkillInfoIdx1 = skillAt(Pos::SKILL2);
        plane->nSkillInfoIdx2 = skillAt(Pos::SKILL3);
        plane->nSkillInfoIdx3 = skillAt(Pos::SKILL4);
    }
    putOnAll(older->medalDic);
    putOnAll(mercenaryDic);
    CalcSetItem(equipped);
    RefreshMissionPCInfo();
}

void UserData::CalcSetItem(_EquippedItem& equipped) {
    equipped.dicItemSetInfo.clear();
    for (auto& thing : equipped.ToList()) {
        auto* info = thing->isItem() ? Sheet<After_SetItemInfoz>().Find(thing->nInfoIdx) : nullptr;
        if (!info) continue;
        auto& set = equipped.dicItemSetInfo[info->nIdx];
        if (!set) set = Make<_ItemSetInfo>();
        set->nSetIdx = info->nIdx;
        auto bonuses = info->listSubOptInfoz();
        // The number of pieces counted so far picks the bonus. With bonuses -1, 7 and 9 the first
        // piece adds an option of (-1, 0), the second adds 7, the third 9, and a fourth is only
        // counted. Two worn pieces with the same nInfoIdx count twice.
        if (auto nBefore = set->equippedSetItemInfoIdxz.size(); nBefore < bonuses.size()) {
            auto& bonus = *bonuses[nBefore];
            set->SubOptz.push_back(bonus.nSubOptIdx < 0 ? Make<_ItemSubOpt>(-1, 0)
                                                        : Make<_ItemSubOpt>(bonus.nSubOptIdx, bonus.nSubOptUpgrade));
        }
        set->equippedSetItemInfoIdxz.push_back(thing->nInfoIdx);
    }
}

void UserData::RefreshEquippedOptPowerSum() { ItemCalc_VDL::TryGetOptPowerz(pcinfo->dicEquipped, itemOptPowerSumz); }

void UserData::RefreshMissionPCInfo() {
    RefreshEquippedOptPowerSum();
    missionpcinfo->From_PCInfo(*pcinfo);
    if (auto* req = Reporter()) req->ReqMissionPCInfoRefresh2MissionLib(missionpcinfo);
}

// The intro outfit goes into a set of its own that is handed to missionpcinfo alone, so the
// player's dicEquipped and stores stay as they are.
void UserData::RefreshIntroPCInfo() {
    auto equipped = Make<_EquippedItem>();
    auto putOn = [&](auto thing, int32_t nInfoIdx, Pos pos) {
        thing->nInfoIdx = nInfoIdx;
        thing->nEquipPos = pos;
        thing->nUpgrade = 1;
        equipped->Add(pos, thing);
    };
    putOn(Make<_ItemInfo>(), 1, Pos::WEAPON_GUN);
    putOn(Make<_ItemInfo>(), 3000, Pos::WEAPON_ROCKET);
    putOn(Make<_PlaneItemInfo>(), GlobalValue::nIntroPlaneInfoIdx, Pos::AIRPLANE);
    missionpcinfo->nAirplaneInfoIdx = GlobalValue::nIntroPlaneInfoIdx;
    missionpcinfo->dicEquipped = equipped;
}

float UserData::GetCritialPercent() const { return ItemCalc_VDL::GetCriticalPercent(pcinfo->dicEquipped); }
float UserData::GetAvoidPercent() const { return ItemCalc_VDL::GetAvoidPercent(pcinfo->dicEquipped, Dice::Show()); }

// -- Putting things on

ERRCODE UserData::EquipItem(int64_t nTheDBIdx, ITEM_EQUIPPOS nThePos, ItemList& changed) {
    // All tests come before the first change, so a refused item leaves the slot and changed as
    // they were.
    auto slot = pcinfo->GetEquipSlot(nThePos);
    if (!slot) return ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS;
    auto item = TryGetItemData(nTheDBIdx);
    if (!item.isOk()) return ERRCODE::ITEMEQUIP_FAIL;
    if (!item.CheckEquipClass(GetCharacterClass())) return ERRCODE::ITEMEQUIP_FAIL_PLANECLASS;
    if (!K7DAzi::Util::IsCheckItemEquipPos(*item.infoItem, nThePos)) return ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS;

    // The old item must lose its mark, or SettingEquipment would find two items for this position
    // and keep the one that comes later in the store.
    if (auto worn = slot->equippedItem) {
        slot->RemoveItem();
        worn->nEquipPos = Pos::NOT_EQUIPPED;
        worn->nEquippedPlaneDBIdx = -1;
        changed.push_back(worn);
    }
    slot->Put(item.itemInfo);
    item.itemInfo->nEquipPos = nThePos;
    item.itemInfo->nEquippedPlaneDBIdx = pcinfo->equippedPlaneItem() ? pcinfo->equippedPlaneItem()->nDBIdx : -1;
    changed.push_back(item.itemInfo);
    return ERRCODE::SUCCESS;
}

void UserData::OnEquipChange(ItemList& changed) {
    SettingEquipment(changed);
    Report(changed);
}

// Picks the best candidate for each position first and puts them on afterwards, so all are
// compared against the same worn set. An item that EquipItem refuses is just absent from the
// result, which still needs OnEquipChange to be sent and saved.
ItemList UserData::ItemFastEquip() {
    std::map<Pos, ItemData> best;
    for (auto& [nDBIdx, item] : itemdic) {
        if (!item->isOK() || item->isEquipped()) continue;
        auto pos = K7DAzi::Util::FindRecommendEquipPos(item, pcinfo->dicEquipped);
        if (pos == Pos::NOT_EQUIPPED) continue;
        auto [kept, isFirst] = best.try_emplace(pos, item);
        if (!isFirst && ItemData(item).GetVDLPower() > kept->second.GetVDLPower()) kept->second = ItemData(item);
    }
    ItemList changed;
    for (auto& [pos, item] : best) EquipItem(item.nDBIdx(), pos, changed);
    return changed;
}

bool UserData::IsFastEquipNoti() const {
    return std::ranges::any_of(itemdic, [&](auto& i) {
        auto& item = i.value;
        return item->isOK() && !item->isEquipped()
               && K7DAzi::Util::FindRecommendEquipPos(item, pcinfo->dicEquipped) != Pos::NOT_EQUIPPED;
    });
}

// -- New things that are better than what is worn: the player is asked, and after a while they are put on anyway

void UserData::RecommendEquip(const Ptr<_ItemInfo>& item, bool bIsOnlyBetter) {
    auto* req = Reporter();
    if (!req) return;
    Ptr<_ItemInfo> worn;
    auto pos = K7DAzi::Util::FindRecommendEquipPos(item, pcinfo->dicEquipped, &worn);
    if (pos == Pos::NOT_EQUIPPED || (bIsOnlyBetter && !worn)) return;
    auto offer = Make<SM_VD_Msg_RecommendEquipItem>();
    offer->nErrCode = ERRCODE::SUCCESS;
    offer->nEquipPos = pos;
    offer->equippedItem = worn;
    offer->recommendItem = item;
    req->SendToLogic(offer);
    AddRecommendAutoEquip(item->nDBIdx);
}

// The wait keeps the nDBIdx and the item is looked up when the 5000 ticks are over, so it may
// vanish from itemdic in between.
void UserData::AddRecommendAutoEquip(int64_t nTheDBIdx) {
    auto wait = Make<_VDL_RecommendAutoEquipWaitInfo>();
    wait->nDBIdx = nTheDBIdx;
    wait->nWaitEndTick = Global::GetTickCount() + 5000;
    m_recommendAutoEquipz.push_back(wait);
}

void UserData::CheckRecommendAutoEquipWait() {
    if (!m_recommendAutoEquipTimer.isExpire()) return;
    m_recommendAutoEquipTimer.Set();
    ItemList changed;
    // Runs from the back so that an erase shifts only entries already visited: if 1 of 0, 1 and 2
    // is due, 2 moves to 1 and the loop goes on with 0.
    for (auto i = m_recommendAutoEquipz.size(); i-- > 0;) {
        auto wait = m_recommendAutoEquipz[i];
        if (wait->nWaitEndTick > Global::GetTickCount()) continue;
        m_recommendAutoEquipz.erase(m_recommendAutoEquipz.begin() + i);
        // The entry has left the queue by now, so it gets one try. The position is looked up
        // afresh, since the worn set may have changed since the offer.
        auto item = itemdic.get(wait->nDBIdx);
        if (item && !item->isEquipped())
            EquipItem(wait->nDBIdx, K7DAzi::Util::FindRecommendEquipPos(item, pcinfo->dicEquipped), changed);
    }
    if (!changed.empty()) OnEquipChange(changed);
}

// -- Mercenaries

static constexpr int32_t kMercenarySlots = MAX::MERCENARY_SLOT_CNT;

// NOT_EQUIPPED takes the mercenary off. Any other position has to lie within the usable slots:
// with one slot MERCENARY1 gives nSlot 0 and passes, the next position gives 1 and is refused. The
// moves gather in itemRefreshRepo and are not sent here.
ERRCODE UserData::EquipMercenary(int32_t nTheInfoIdx, ITEM_EQUIPPOS nThePos) {
    auto mercenary = TryGetMercenaryData(nTheInfoIdx);
    if (!mercenary || !mercenary.IsOpen()) return ERRCODE::ITEM_INVAILD;
    auto nSlot = Int(nThePos) - Int(Pos::MERCENARY1);
    if (nThePos != Pos::NOT_EQUIPPED && (nSlot < 0 || nSlot >= GetMercenarySlotCnt()))
        return ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS;

    if (auto before = pcinfo->dicEquipped->dicEquippedMercenary.get(nThePos)) {
        before->nEquipPos = Pos::NOT_EQUIPPED;
        itemRefreshRepo.push_back(before);
    }
    mercenary.mercenaryInfo->nEquipPos = nThePos;
    itemRefreshRepo.push_back(mercenary.mercenaryInfo);
    SettingEquipment(itemRefreshRepo);
    return ERRCODE::SUCCESS;
}

// Bought slots replace the free one: none bought gives 1 while free time lasts and 0 after it, and
// one bought still gives 1.
int32_t UserData::GetMercenarySlotCnt() const {
    if (pcinfo->nMercenarySlotBuyCnt > 0) return std::min(pcinfo->nMercenarySlotBuyCnt, kMercenarySlots);
    return GetMercenarySlotFreeSec() > 0 ? 1 : 0;
}
int32_t UserData::GetMercenarySlotFreeSec() const {
    if (pcinfo->nMercenarySlotBuyCnt > 0) return 0;
    return K7DAzi::Util::SecondsUntil(pcinfo->nRegEpoch + GlobalValue::nMercenarySlotFreeSec);
}
// The row is the number of slots bought so far, so row 0 prices the first. The sale price needs
// free time left, which ends with the first purchase. A missing row gives -1, since 0 counts as a
// price.
int32_t UserData::GetMercenarySlotExtendCashPrice() const {
    auto* price = Sheet<VDLMercenarySlotInfo>().Find(pcinfo->nMercenarySlotBuyCnt);
    if (!price) return -1;
    return GetMercenarySlotFreeSec() > 0 ? price->nSaleCashPrice : price->nCashPrice;
}
bool UserData::IsMercenarySlotExtendNoti() const {
    auto nPrice = GetMercenarySlotExtendCashPrice();
    return nPrice >= 0 && nCash() >= nPrice;
}

bool UserData::MercenarySlotExtend() {
    if (pcinfo->nMercenarySlotBuyCnt >= kMercenarySlots) return false;
    // Counted up first, because EquipMercenary checks the position against the slot count. No cash
    // is taken here.
    ++pcinfo->nMercenarySlotBuyCnt;
    if (GetMercenarySlotCnt() == 1 && !pcinfo->equippedMercenary1()) // somebody takes the first at once
        for (auto& [nInfoIdx, mercenary] : mercenaryDic)
            if (mercenary->isOK() && !mercenary->isEquipped()
                && EquipMercenary(mercenary->nInfoIdx, Pos::MERCENARY1) == ERRCODE::SUCCESS) {
                Report();
                break;
            }
    if (auto* req = Reporter()) req->SendLocalMercenaryOpen();
    return true;
}

bool UserData::IsMercenaryGhemBonus() const { return ItemCalc_VDL::CalcGhemBonus(pcinfo->dicEquipped) > 1; }
bool UserData::IsMercenaryExpBonus() const { return ItemCalc_VDL::CalcExpBonus(pcinfo->dicEquipped) > 1; }

// -- Skills

void UserData::CheckSkillOpen() {
    static constexpr int32_t kAnyHero = 10; // guardians
    ItemList changed;
    for (auto* info : Sheet<SkillInfo>()) {
        if (info->nOpenAtBattleStage < 1 || info->nOpenAtBattleStage > nBattleStage()
            || (info->nClass != kAnyHero && info->nClass != Int(GetCharacterClass())))
            continue;
        auto skill = skilldic.get(info->nIdx);
        // A skill with an unlock price starts at level 0, which keeps it out of the slot below; a
        // free one starts at 1 and may be worn at once.
        if (!skill) skilldic[info->nIdx] = skill = MakeSkill(info->nIdx, info->nUnlockCashPrice < 1 ? 1 : 0);
        changed.push_back(skill);

        auto pos = SkillData(skill).GetSkillSlotPos();
        auto slot = pcinfo->GetSkillSlot(pos);
        // A filled slot is left alone, so a skill that is already worn is not pushed out.
        if (skill->nUpgrade < 1 || !slot || slot->isEquip()) continue;
        skill->nEquipPos = pos;
        slot->Put(skill);
        if (auto* req = Reporter()) {
            auto answer = Make<SM_K7_Req_SkillEquip>();
            answer->nErrCode = ERRCODE::SUCCESS;
            answer->nEquipPos = pos;
            answer->dicEquipped = pcinfo->dicEquipped;
            req->SendToLogic(answer);
        }
    }
    if (changed.empty()) return;
    RefreshMissionPCInfo();
    if (auto* req = Reporter()) {
        req->SendLocalItemRefresh(changed);
        req->SendLocalPilotRefresh();
    }
}
}
