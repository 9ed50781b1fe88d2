/*
 * Decides whether the red dot of a place shows. IsVDLUINoti is the centre: it turns down places
 * that aren't open, then asks the hero's data about the rest. Places such as INVENTORY, PVP and
 * DUNGEON call it again for their parts, so a part that is still closed can't light the dot above
 * it. Nothing is cached here, so each call asks anew.
 */
#include "ui_noti.h"
#include "core/codes.h"
#include "state/data.h"
#include "state/main_quest.h"
#include "state/promotion.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/shop.h"

namespace K7DAzi::Util {
using namespace Link;
using namespace InfozLib;

// The test is given open mercenaries only, so the callers needn't ask for that themselves.
static bool AnyMercenary(auto has) {
    return std::ranges::any_of(_::mydata->mercenaryDic, [&](auto& i) {
        MercenaryData mercenary(i.value);
        return mercenary.IsOpen() && has(mercenary);
    });
}
// nSlot counts from 0: with two slots, 2 > 2 fails and the third is not free. The sum relies on
// the mercenary positions following one another in ITEM_EQUIPPOS.
static bool IsMercenarySlotFree(int32_t nSlot) {
    auto& my = *_::mydata;
    return my.GetMercenarySlotCnt() > nSlot
           && !my.pcinfo->dicEquipped->dicEquippedMercenary.get(ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + nSlot));
}
static bool IsAnyMercenarySlotFree() {
    return IsMercenarySlotFree(0) || IsMercenarySlotFree(1) || IsMercenarySlotFree(2);
}

// An offer already seen gives no dot, nor does a mercenary without an offer or with one for other
// money than ghem. At a price of 500, 500 ghem are enough. Data of a mercenary may exist before he
// is open, so both are asked.
bool IsMercenaryHireNoti(const MercenaryInfo& info) {
    if (!IsAnyMercenarySlotFree() || _::data->mercenaryOffersSeen.contains(info.nIdx)) return false;
    auto& my = *_::mydata;
    auto own = my.TryGetMercenaryData(info.nIdx);
    auto* offer = Sheet<ShopListInfo>().Find(info.nShopListInfoIdx);
    return !(own && own.IsOpen()) && offer && offer->nPriceType == Int(PRICE_TYPE::GHEM) && my.nGhem() >= offer->nPrice;
}
bool IsMercenaryNoti(const MercenaryInfo& info) {
    auto own = _::mydata->TryGetMercenaryData(info.nIdx);
    if (!own || !own.IsOpen()) return IsMercenaryHireNoti(info);
    // This mercenary is open and unequipped, so MERCENARY_EQUIP adds the question whether a slot
    // is free. Asking through IsVDLUINoti also keeps the dot away while that place is closed.
    return own.IsNoti() || (!own.isEquipped() && IsVDLUINoti(VDL_UINOTI_POS::MERCENARY_EQUIP));
}
static bool IsAnyMercenaryHireNoti() {
    for (auto* info : Sheet<MercenaryInfo>())
        if (IsMercenaryHireNoti(*info)) return true;
    return false;
}

bool IsVDLUINoti(VDL_UINOTI_POS nThePos) {
    using enum VDL_UINOTI_POS;
    // This comes first because everything below uses the hero's data.
    if (!_::mydata || !IsSystemOpen(nThePos)) return false;
    auto& my = *_::mydata;
    auto& data = *_::data;
    switch (nThePos) {
    case SKILLLAB: return my.CheckSkillUpgradeAble();
    case SKILLLAB_SLOT_1: return my.CheckSkillUpgradeAble(ITEM_EQUIPPOS::SKILL1);
    case SKILLLAB_SLOT_2: return my.CheckSkillUpgradeAble(ITEM_EQUIPPOS::SKILL2);
    case SKILLLAB_SLOT_3: return my.CheckSkillUpgradeAble(ITEM_EQUIPPOS::SKILL3);
    case SKILLLAB_SLOT_4: return my.CheckSkillUpgradeAble(ITEM_EQUIPPOS::SKILL4);
    case UPGRADE:
        return std::ranges::any_of(VDL_ITEM_TYPE::posz, [&](auto& p) { return my.IsEquipSlotUpgradeAble(p.pos); });
    case GUARDIAN: return my.IsGuardianUpgradeAble();
    case INVENTORY: return IsVDLUINoti(FASTEQUIP) || IsVDLUINoti(INVENTORYEXTEND) || IsVDLUINoti(ITEM_DISASSEMBLE);
    case FASTEQUIP: return my.IsFastEquipNoti();
    case INVENTORYEXTEND: return my.IsInventoryExtendNoti();
    case ITEM_DISASSEMBLE: return my.IsInventoryDisassembleNoti();
    case FORGING: return data.forging.IsNoti() || data.forging.IsRefreshNoti();

    case MERCENARY:
        // The conditions are asked directly, not through the MERCENARY_ places below, so whether
        // those are open doesn't matter here.
        return AnyMercenary([](auto& m) { return m.IsNoti() || m.IsUpgradeAble(); }) || my.IsMercenarySlotExtendNoti()
               || IsAnyMercenaryHireNoti();
    case MERCENARY_SKILLUP: return AnyMercenary([](auto& m) { return m.IsSkillUpgradeNoti(); });
    case MERCENARY_LEVELUP: return AnyMercenary([](auto& m) { return m.IsLevelUpNoti(); });
    case MERCENARY_PROMOTION: return AnyMercenary([](auto& m) { return m.IsUpgradeAble(); });
    // Needs both a free slot and somebody to put in it. The three slot places below show their dot
    // for a free slot alone.
    case MERCENARY_EQUIP: return IsAnyMercenarySlotFree() && AnyMercenary([](auto& m) { return !m.isEquipped(); });
    case MERCENARY_SLOT_1: return IsMercenarySlotFree(0);
    case MERCENARY_SLOT_2: return IsMercenarySlotFree(1);
    case MERCENARY_SLOT_3: return IsMercenarySlotFree(2);

    case GIFT: return data.postBox.IsNoti();
    case DAILY_QUEST: return data.dailyQuest.IsNoti();
    case PROMOTION: return PromotionMissionDataMgr::Instance().IsAllClear();
    case VIP_LEVELUP: return my.notiFlagData->bIsVIPNoti;
    case SYSTEMOPENREWARD: {
        SystemOpenRewardData next;
        // next is read only if the call has succeeded in filling it.
        return TryGetNextSystemOpenReward(next) && next.bIsRewardAble();
    }
    case CHALLENGE:
    case SEVENDAY_REWARD:
        return std::ranges::any_of(my.sevenDayChallengeData.sevenDayz(), &SevenDayDailyData::IsUINoti);

    case PVP: return IsVDLUINoti(PVPMISSION) || IsVDLUINoti(PVPDAILYREARD) || IsVDLUINoti(PVPTIMEREWARD);
    case PVPMISSION: return VDLPVPMissionData::Instance().isClear();
    // A waiting time of 0 is not enough: without a rank there is no dot. The same goes for the
    // time reward.
    case PVPDAILYREARD: return data.nMyPVPRank && my.GetPVPDailyRewardRemainSec() == 0;
    case PVPTIMEREWARD: return data.nMyPVPRank && my.GetPVPTimeRewardRemainSec() == 0;
    case PVPBUFF: return my.IsPVPBuffNoti();

    case DUNGEON: return IsVDLUINoti(DUNGEON_1) || IsVDLUINoti(DUNGEON_2) || IsVDLUINoti(DUNGEON_3);
    case DUNGEON_1:
    case DUNGEON_2:
    case DUNGEON_3: {
        // Dungeons are numbered from 1: DUNGEON_2 gives 1 + 1 = 2. The three values must stay
        // consecutive and in this order. A dungeon without play data has no dot.
        auto* dungeon = my.TryGetVDLDungeonPlayData(Int(nThePos) - Int(DUNGEON_1) + 1);
        return dungeon && (dungeon->IsEnterNoti() || dungeon->IsClearItemNoti());
    }
    case FASTCOMBAT: return data.fastCombat.IsNoti();
    case WORLDBOSS: return my.GetWorldBossData().IsNoti();
    case DRAGONRAID: return my.GetDragonRaidData().nRemainTicket() > 0;
    // A new place stays without a dot until it gets a case here.
    default: return false;
    }
}
}
