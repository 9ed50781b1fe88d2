/*
 * Equips the hero's mercenaries, buys places for them and for their skills, and raises their
 * upgrade, level and skills. Most requests look the mercenary up by its info index, test what
 * could refuse them, take the price, make the change and hand it to Report. The tests stand before
 * anything is taken, so a refusal costs the player nothing. Where upgrade, level or skills change,
 * RefreshMissionPCInfo has to run before Report.
 */
#include "core/codes.h"
#include "core/result_codes.h"
#include "request.h"
#include "state/user_data.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"

namespace Link {
using namespace InfozLib;

ERRCODE Request::ReqVDLMercenaryEquip(int32_t nTheInfoIdx, ITEM_EQUIPPOS nThePos) {
    auto result = my.EquipMercenary(nTheInfoIdx, nThePos);
    // Reported whatever the result is, a refusal too.
    my.Report();
    return result;
}

ERRCODE Request::ReqVDLMercenarySlotBuy() {
    auto nPrice = my.GetMercenarySlotExtendCashPrice();
    // A negative price or the full number of bought slots ends here, before any cash is touched. A
    // price of 0 is let through.
    if (nPrice < 0 || my.pcinfo->nMercenarySlotBuyCnt >= MAX::MERCENARY_SLOT_CNT) return ERRCODE::FAIL_FULL;
    if (!my.UseCash(nPrice)) return ERRCODE::FAIL_CASH;
    my.MercenarySlotExtend();
    my.Report();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMercenaryUpgarde(int32_t nTheInfoIdx) {
    auto mercenary = my.TryGetMercenaryData(nTheInfoIdx);
    int32_t nNeedPieceCnt, nNeedLevel;
    // The two needs are filled by GetNeedInfo4Upgrade and are read only if it succeeds.
    if (!mercenary || !mercenary.GetNeedInfo4Upgrade(nNeedPieceCnt, nNeedLevel))
        return ERRCODE::MERCENARYUPGRADE_FAIL_MERCENARY;
    if (mercenary.nLevel() < nNeedLevel) return ERRCODE::MERCENARYUPGRADE_FAIL_LEVEL;
    if (mercenary.nPieceCnt() < nNeedPieceCnt) return ERRCODE::MERCENARYUPGRADE_FAIL_MATERIALITEM;
    ++mercenary.mercenaryInfo->nUpgrade;
    // Pieces beyond the need stay: 45 with a need of 30 leaves 15.
    mercenary.mercenaryInfo->nPieceCnt -= nNeedPieceCnt;
    my.RefreshMissionPCInfo();
    my.Report({mercenary.mercenaryInfo});
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMercenaryExpUpItemUse(int32_t nTheInfoIdx) {
    auto mercenary = my.TryGetMercenaryData(nTheInfoIdx);
    if (!mercenary) return ERRCODE::MERCENARYEXPUPITEM_FAIL_MERCENARY;
    if (mercenary.nLevel() >= my.nLevel()) return ERRCODE::MERCENARYEXPUPITEM_FAIL_OVERMAINLEVEL;
    // The need is read before the level rises, so the price is that of the present level. Having
    // no item at all is told before a lack of ghem, having too few only after it.
    auto nNeedCnt = mercenary.nNeedExpUpItemCnt(), nCnt = my.GetItemCnt(Int(ITEMIDX::MERCENARY_EXPUP));
    if (!nCnt) return ERRCODE::MERCENARYEXPUPITEM_FAIL_MATERIALITEM;
    if (my.nGhem() < GlobalValue::nMercenaryExpUpItemGhem) return ERRCODE::FAIL_GHEM;
    if (nCnt < nNeedCnt) return ERRCODE::MERCENARYEXPUPITEM_FAIL_MATERIALITEM;
    // SetLevel can refuse, so it runs before the payment. Both amounts have been tested above,
    // which is why the results of the two payments aren't looked at.
    if (!mercenary.SetLevel(mercenary.nLevel() + 1, true)) return ERRCODE::MERCENARYEXPUPITEM_FAIL;
    my.UseItemCntByInfoIdx(Int(ITEMIDX::MERCENARY_EXPUP), nNeedCnt);
    my.UseGhem(GlobalValue::nMercenaryExpUpItemGhem);
    my.RefreshMissionPCInfo();
    my.Report({mercenary.mercenaryInfo});
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMercenarySkillLevelUp(int32_t nTheInfoIdx, int32_t nTheSlot) {
    auto mercenary = my.TryGetMercenaryData(nTheInfoIdx);
    // Slots count from 0, so with 3 of them 0 to 2 are valid.
    if (!mercenary || !mercenary.IsOpen() || nTheSlot < 0 || nTheSlot >= mercenary.GetSkillSlotCnt())
        return ERRCODE::FAIL;
    if (mercenary.GetSkillLevel(nTheSlot) >= mercenary.nLevel()) return ERRCODE::MERCENARYSKILLUP_FAIL_OVERLEVEL;
    // Pays as it tests, at the price of the level before the upgrade, so nothing after it may
    // refuse.
    if (!my.UseGhem(mercenary.GetSkillLevelUpGhemPrice(nTheSlot))) return ERRCODE::MERCENARYSKILLUP_FAIL_GHEM;
    my.CheckPowerUpMsgStart();
    mercenary.SkillUpgrade(nTheSlot);
    my.RefreshMissionPCInfo();
    my.CheckPowerUpMsgEnd();
    _::OnMercenarySkillLevelUp();
    my.Report({mercenary.mercenaryInfo});
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMercenarySkillInit(int32_t nTheInfoIdx) {
    auto mercenary = my.TryGetMercenaryData(nTheInfoIdx);
    if (!mercenary) return ERRCODE::MERCENARYSKILLINIT_FAIL;
    // Whatever SkillUpgradeInit returns is credited to the player as ghem.
    my.AddGhem(mercenary.SkillUpgradeInit(), false);
    my.RefreshMissionPCInfo();
    my.Report({mercenary.mercenaryInfo});
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLMercenarySkillSlotBuy(int32_t nTheInfoIdx) {
    auto mercenary = my.TryGetMercenaryData(nTheInfoIdx);
    if (!mercenary) return ERRCODE::FAIL;
    auto nPrice = mercenary.GetSkillSlotExtendCashPrice();
    // Here even a price of 0 means that there is no slot left to buy, unlike in
    // ReqVDLMercenarySlotBuy.
    if (nPrice < 1) return ERRCODE::FAIL_FULL;
    if (!my.UseCash(nPrice)) return ERRCODE::FAIL_CASH;
    mercenary.ReqSkillSlotExtend();
    my.Report({mercenary.mercenaryInfo});
    return ERRCODE::SUCCESS;
}
}
