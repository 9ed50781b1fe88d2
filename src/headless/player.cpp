/*
 * Plays the part of somebody who looks at the game from time to time and taps whatever is worth
 * it. One look goes through a fixed round: the pack is cleared, gifts are taken, skills chosen and
 * raised, companions led, the shop visited, and last a boss or a dungeon is begun. The steps share
 * the state of the user, which the requests change, so each one decides by what those before it
 * have left. Many requests are simply tried, and a refusal ends that step.
 */
#include "player.h"
#include "core/codes.h"
#include "core/text.h"
#include "service/battle_questions.h"
#include "service/linker.h"
#include "state/main_quest.h"
#include "state/promotion.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "tables/shop.h"
#include "tables/skills.h"

using namespace InfozLib;
using namespace K7DAzi::Util;
using Pos = ITEM_EQUIPPOS;

namespace headless {

// Again and again, as long as it works. Nothing works forever, but a fault could.
static void Repeat(auto request) {
    // The request has to return an ERRCODE. The first one that isn't SUCCESS ends the loop, so a
    // refusal is the normal way out.
    for (int nTimes = 0; nTimes < 1000 && request() == ERRCODE::SUCCESS;) ++nTimes;
}

Player::Player(Link::Request& theReq, Link::Data& theData) : req(theReq), data(theData), my(*theData._mydata) {}

void Player::Look() {
    Equip(); // first, as gifts and bosses give nothing into a full pack
    TakeGifts();
    ChooseSkills();
    Raise();
    LeadMercenaries();
    Shop();
    GoOn();
}

void Player::TakeGifts() {
    Ptr<_EventRewardInfo> reward;
    Repeat([&] { return Link::VDLQuestData::Instance().ReqRecvReward(reward); });
    Repeat([&] { return req.ReqVDLSystemOpenRewardRecv(); });
    Repeat([&] { return Link::PromotionMissionDataMgr::Instance().ReqPromotion(); });
    Repeat([&] { return data.timeReward.ReqRewardRecv(); });
    if (data.dailyQuest.IsNoti())
        for (auto& quest : data.dailyQuest.GetSortedDailyQuestDataz()) quest.ReqRewardRecv();
    for (auto& step : data.dailyQuest.achieveRewardDataz()) step.ReqRewardRecv();
    for (auto& stage : data.battleStageReward.TryGetRewardz()) stage.ReqRewardRecv();
    for (auto& day : my.sevenDayChallengeData.sevenDayz()) {
        for (auto& goal : day.goalz) goal.ReqReward();
        day.ReqDailyReward();
    }
    req.ReqAliveCheck(0);
    if (data.postBox.IsNoti()) req.ReqPostBoxOpenAll();
}

// -- Equipment

void Player::Equip() {
    if (my.IsFastEquipNoti()) req.ReqVDLItemFastEquip();
    List<int64_t> old; // which the forge makes new things of
    // Comes after the fast equip, so that pieces just put on are spared and those they replaced
    // are in the list.
    for (auto& [nDBIdx, item] : my.itemdic)
        if (!item->isEquipped() && Link::ItemData(item).isEquipItem()) old.push_back(nDBIdx);
    int32_t nDust;
    // Fewer than five are left in the pack until a later look finds enough of them.
    if (old.size() >= 5) req.ReqVDLItemDisassemble(old, nDust);

    if (!IsSystemOpen(VDL_UINOTI_POS::FORGING)) return;
    auto isAsked = [](const auto& quest) { return quest.nQuestType == VDL_QUEST_TYPE::FORGINGCNT && !quest.isClear(); };
    // An open quest for forging, be it the main one or a goal of the promotion, makes every offer
    // paid in items welcome. Otherwise only those with a notice are bought.
    bool bIsAsked = isAsked(Link::VDLQuestData::Instance())
                    || std::ranges::any_of(Link::PromotionMissionDataMgr::Instance().goalz, isAsked);
    for (auto& offer : data.forging.forgingz())
        if (offer.nPriceType == POST_TYPE::ITEM && (bIsAsked || offer.IsNoti())) offer.Buy();
    if (data.forging.IsRefreshNoti()) data.forging.ReqRefresh();
}

// -- Growth

void Player::Raise() {
    if (IsSystemOpen(VDL_UINOTI_POS::UPGRADE)) {
        auto buildUp = [&] {
            for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz)
                if (my.pcinfo->GetEquipSlot(pos)->bIsNeedBuildUp()) req.ReqVDLEquipSlotBuildUp(pos);
        };
        // The build-up is asked again before each upgrade, and once more after the last that
        // worked, as an upgrade can leave a slot in need of it.
        Repeat([&] {
            buildUp();
            return req.ReqVDLEquipSlotUpgradeAll();
        });
    }
    // With levels 7, 5, 5 and 9, all of them payable, the second is chosen: the comparison is
    // strict, so the first of equals stays. If none can be raised, FAIL ends the loop.
    Repeat([&] { // the lowest of the four
        auto next = Pos::UNKNOWN;
        for (auto pos : {Pos::SKILL1, Pos::SKILL2, Pos::SKILL3, Pos::SKILL4})
            if (my.CheckSkillUpgradeAble(pos)
                && (next == Pos::UNKNOWN
                    || my.pcinfo->GetSkillSlot(pos)->nUpgrade < my.pcinfo->GetSkillSlot(next)->nUpgrade))
                next = pos;
        Link::SkillData skill;
        return next == Pos::UNKNOWN ? ERRCODE::FAIL : req.ReqVDLSkillUpgrade(my.GetEquippedSkill(next).nDBIdx(), skill);
    });
    if (IsSystemOpen(VDL_UINOTI_POS::GUARDIAN)) {
        Repeat([&] { return req.ReqVDLGuardianUpgrade(); });
        // Only bought when none is running and the price is 0, so this never spends anything.
        if (!my.GetVDLGuardianAutoRemainSec() && !my.GetVDLGuardianAutoCashPrice()) my.ReqVDLGuardianAutoBuy();
    }
}

// What a use of the skill is worth.
static float Worth(const Link::SkillData& skill) {
    // Weight times the number of entries in the list of attack times: 1.5 with "0.2,0.4,0.6" is
    // worth 4.5. An empty slot or a skill without a weight row is worth 0.
    auto* weight = skill.infoSkill ? Infoz<SkillWeightInfo>(skill.infoSkill->nSkillWeightIdx) : nullptr;
    return weight ? weight->fAtkWeight * static_cast<float>(Split(skill.infoSkill->szTime_Attack01, ',').size()) : 0;
}

void Player::ChooseSkills() {
    // Walks a copy, since equipping may change the dictionary under the loop.
    for (auto& [nDBIdx, item] : Dict(my.skilldic)) {
        Link::SkillData skill(item);
        auto slot = skill.GetSkillSlot();
        if (!slot || item->isEquipped() || skill.nSkillOpenState() != SKILL_STATE::OPEN) continue;
        // Strictly better, or two equal skills would take each other's place at every look.
        if (Worth(skill) > Worth(Link::SkillData(slot->equippedSkill)))
            req.ReqSkillEquip(nDBIdx, skill.GetSkillSlotPos());
    }
}

void Player::LeadMercenaries() {
    if (!IsSystemOpen(VDL_UINOTI_POS::MERCENARY)) return;

    // The strongest ones fight. A level costs the same for each, so those who fight get all.
    std::vector<Link::MercenaryData> own;
    for (auto& [nInfoIdx, mercenary] : my.mercenaryDic)
        if (Link::MercenaryData one(mercenary); one.IsOpen()) own.push_back(one);
    auto worth = [](auto& mercenary) { return mercenary.infoMercenary->fAtkWeight; };
    // Stable, so that companions of equal weight keep their order and don't swap places from look
    // to look.
    std::ranges::stable_sort(own, std::greater(), worth);
    own.resize(std::min(own.size(), static_cast<size_t>(my.GetMercenarySlotCnt())));
    for (size_t i = 0; i < own.size(); ++i) {
        // The strongest gets MERCENARY1, the next one MERCENARY2, and so on; the codes of the
        // places must follow each other.
        auto pos = Pos(Int(Pos::MERCENARY1) + static_cast<int32_t>(i));
        if (own[i].nEquipPos() != pos) req.ReqVDLMercenaryEquip(own[i].nInfoIdx(), pos);
        Repeat([&] { return req.ReqVDLMercenaryExpUpItemUse(own[i].nInfoIdx()); });
        req.ReqVDLMercenaryUpgarde(own[i].nInfoIdx());
        // A skill may cost less than a twentieth of the purse: with 10,000 ghem, 499 is paid and
        // 500 is not.
        if (own[i].GetSkillLevelUpGhemPrice(0) < my.nGhem() / 20) req.ReqVDLMercenarySkillLevelUp(own[i].nInfoIdx(), 0);
    }
}

// -- Spending

bool Player::IsWanted(const ShopListInfo& offer) const {
    using enum VDL_UINOTI_POS;
    // A drink is wanted while fewer than nEnough are there: with 9 healing potions one more offer
    // is taken, with 10 none.
    static constexpr struct {
        ITEMIDX drink;
        VDL_UINOTI_POS feature;
        int32_t nEnough;
    } kDrinks[] = {{ITEMIDX::HP_POTION, POTION, 10},
                   {ITEMIDX::EXP_POTION, EXP_POTION, 1},
                   {ITEMIDX::ATKBUFF_POTION, ATKBUFF_POTION, 1}};
    auto nItem = offer.nItemInfoIdx;
    auto mercenary = my.TryGetMercenaryData(nItem);
    // One that is known but not open yet is still wanted.
    if (offer.nItemType == GACHAITEM_TYPE::MERCENARY)
        return IsSystemOpen(MERCENARY) && !(mercenary && mercenary.IsOpen());
    if (offer.nItemType == GACHAITEM_TYPE::GUARDIAN) return IsSystemOpen(GUARDIAN) && !my.skilldic.contains(nItem);
    return std::ranges::any_of(kDrinks, [&](auto& drink) {
        return nItem == Int(drink.drink) && IsSystemOpen(drink.feature) && my.GetItemCnt(nItem) < drink.nEnough;
    });
}

// Amber opens places for companions first. Of glimmer only a part is spent here.
void Player::Shop() {
    if (IsSystemOpen(VDL_UINOTI_POS::MERCENARY)) req.ReqVDLMercenarySlotBuy();
    bool bHasPlaces = my.pcinfo->nMercenarySlotBuyCnt >= MAX::MERCENARY_SLOT_CNT;
    // Fast combat waits until the last place is bought, as do the offers for amber below.
    if (bHasPlaces && IsSystemOpen(VDL_UINOTI_POS::FASTCOMBAT)) {
        Ptr<VDL_FastCombatResult> result;
        data.fastCombat.ReqFastCombat(result);
    }
    for (auto* offer : Sheet<ShopListInfo>()) {
        // Worked out anew for each offer, so the limit shrinks with the purse: of 1000 ghem 250
        // may go, and after that 187. A purse of 0 still lets offers through that cost nothing.
        auto nPurse = offer->nPriceType == Int(PRICE_TYPE::GHEM) ? my.nGhem() / 4 : bHasPlaces ? my.nCash() : 0;
        if (offer->bUse && offer->nPrice <= nPurse && IsWanted(*offer))
            req.ReqShopBuy(offer->nShopInfoIdx, offer->nIdx);
    }
}

// -- The road

void Player::GoOn() {
    // A dungeon or a boss wave is only begun from the field, so a look in the middle of one
    // changes nothing here.
    if (!IsVDLFieldBattle()) return;
    if (IsFieldBossWaveStartAble()) { // it was too strong. Now and then the hero tries again, and once in full strength
        static constexpr int64_t kPatience = 5 * 60'000;
        auto& me = *my.missionpcinfo;
        // The condition picks one of two timers, 0 for weak and 1 for full strength. A hero who
        // has just tried in vain while weak needn't wait the five minutes again once he is strong.
        auto& nLastTry = m_nLastTry[me.fNowHpRatio() > 0.9f && me.nNowDef > me.nMaxDef / 2];
        if (auto nNow = _Preset::Global::GetTickCount(); nNow - nLastTry > kPatience) {
            nLastTry = nNow;
            // Leaves at once, so that no dungeon is begun on top of the boss.
            return req.ReqStartBossWave();
        }
    }
    for (auto* dungeon : my.TryGetDungeonDataList()) {
        Link::RewardList rewardz;
        // Clear items are used up first; a ticket still left is then played for. The first dungeon
        // that starts ends the round, as the hero has left the field.
        Repeat([&] { return req.ReqUseDungeonClearItem(dungeon->nDungeonIdx(), rewardz); });
        if (dungeon->nRemainTicket() > 0 && req.ReqStartDungeon(dungeon->nDungeonIdx()) == ERRCODE::SUCCESS) return;
    }
}
}
