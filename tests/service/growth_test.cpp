// What each request answers, and that a refused one takes nothing.
#include "game.h"
#include "records/events.h"
#include "records/item_messages.h"
#include "records/shop_messages.h"
#include "state/post_data.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "tables/strings.h"

using enum ERRCODE;

// A hero of level 10 with a million of both moneys and a thousand of each material, so that a
// request fails only for the reason a test sets up. Tests write straight into pcinfo to bring a
// limit near, then send the real request.
class Growth : public Game {
protected:
    // The base class has signed in by now, so a hero can be made. The messages are cleared last,
    // so that a test finds only what its own requests brought.
    Growth() {
        MakeHero();
        my().pcinfo->nLevel = 10;
        my().pcinfo->nGhem = my().pcinfo->nCash = 1'000'000;
        for (auto item : kMaterials) SetCnt(item, 1000);
        handler.messages.clear();
    }
    // Sets an exact count whatever was there: all that he has is used up first, then the new
    // number is given. Zero stops after the first step.
    void SetCnt(ITEMIDX item, int32_t nCnt) {
        my().UseItemCntByInfoIdx(Int(item), Cnt(item));
        if (nCnt) Give(item, nCnt);
    }
    Ptr<_VDLEquipSlot> Slot(Pos pos = Pos::WEAPON01) { return my().pcinfo->GetEquipSlot(pos); }

    // Everything that a request could take.
    std::vector<int64_t> Purse() {
        std::vector<int64_t> purse{my().nGhem(), my().nCash()};
        for (auto item : kMaterials) purse.push_back(Cnt(item));
        return purse;
    }
    // Takes a callable, not a result, because the purse has to be read before the request runs. It
    // runs exactly once, and only the purse is compared: levels and equipment are not.
    void Refuses(ERRCODE nErrCode, auto request) {
        auto before = Purse();
        EXPECT_EQ(request(), nErrCode);
        EXPECT_EQ(Purse(), before);
    }

    // Serves twice: as the starting gift and as the list that Purse() watches. A material added
    // here gets both.
    static constexpr ITEMIDX kMaterials[] = {ITEMIDX::SLOT_UPGRADE, ITEMIDX::SLOT_BUILDUP, ITEMIDX::SKILL_POINT,
                                             ITEMIDX::GUARDIAN_UPGRADE, ITEMIDX::MERCENARY_EXPUP};
};

TEST_F(Growth, SlotUpgrade) {
    auto upgrade = [&] { return req().ReqVDLEquipSlotUpgrade(Pos::WEAPON01); };
    Refuses(ITEMUPGRADE_FAIL_ITEM, [&] { return req().ReqVDLEquipSlotUpgrade(Pos::SKILL1); });
    // With the slot and the hero both at 10, his level is the limit. The build-up is set to 10 as
    // well, so that it isn't what is missing.
    Slot()->nUpgrade = Slot()->nBuildUp = 10;
    Refuses(ITEMUPGRADE_FAIL_OVERLEVEL, upgrade);
    my().pcinfo->nLevel = 30;
    // Level 30 lifts the first limit, and now the missing build-up stops an upgrade from 10. From
    // 9 it is not asked for, so the next two cases step back to reach the money and the oil.
    Slot()->nBuildUp = 0;
    Refuses(ITEMUPGRADE_FAIL_NEEDBUILDUP, upgrade);
    Slot()->nUpgrade = 9;
    my().pcinfo->nGhem = 0;
    Refuses(FAIL_GHEM, upgrade);
    my().pcinfo->nGhem = 1'000'000;
    SetCnt(ITEMIDX::SLOT_UPGRADE, 0);
    Refuses(ITEMUPGRADE_FAIL_MATERIALITEM, upgrade);

    // Going from 9 to 10 takes one of the three. The worn item must show the same level as its
    // slot.
    SetCnt(ITEMIDX::SLOT_UPGRADE, 3);
    EXPECT_EQ(upgrade(), SUCCESS);
    EXPECT_EQ(Cnt(ITEMIDX::SLOT_UPGRADE), 2);
    EXPECT_EQ(Slot()->nUpgrade, 10);
    EXPECT_EQ(Slot()->equippedItem->nUpgrade, 10);

    // The price is read beforehand, since it is worked out from the slot, which the build-up
    // changes.
    const int64_t nPrice = K7DAzi::Util::GetEquipSlotBuildUpGhemPrice(Slot()), nGhem = my().nGhem();
    EXPECT_GT(nPrice, 0);
    EXPECT_EQ(req().ReqVDLEquipSlotBuildUp(Pos::WEAPON01), SUCCESS);
    EXPECT_EQ(my().nGhem(), nGhem - nPrice);
    // One build-up is enough at level 10; a second is refused until the slot has been raised
    // further.
    Refuses(ITEMBUILDUP_FAIL_ITEM, [&] { return req().ReqVDLEquipSlotBuildUp(Pos::WEAPON01); });
    EXPECT_EQ(upgrade(), SUCCESS); // takes two from here on
    EXPECT_EQ(Cnt(ITEMIDX::SLOT_UPGRADE), 0);
}

TEST_F(Growth, AllSlotsOnceAsFarAsTheMaterialGoes) {
    // Three oils for more than three slots: the first three go from 1 to 2 and WEAPON02 stays at
    // 1. Running out on the way is still SUCCESS; only a call that can raise nothing is refused.
    SetCnt(ITEMIDX::SLOT_UPGRADE, 3);
    // Taken before the call, while the slots stand at 1; the three raised slots cost the same, so
    // one price times three is the whole bill.
    auto nPrice = 3 * K7DAzi::Util::GetEquipSlotUpgradeGhemPrice(Slot());
    auto nGhem = my().nGhem();
    EXPECT_EQ(req().ReqVDLEquipSlotUpgradeAll(), SUCCESS);
    EXPECT_EQ(nGhem - my().nGhem(), nPrice);
    for (auto pos : {Pos::WEAPON01, Pos::NECKLESS, Pos::RING}) EXPECT_EQ(Slot(pos)->nUpgrade, 2);
    EXPECT_EQ(Slot(Pos::WEAPON02)->nUpgrade, 1);
    Refuses(ITEMUPGRADE_FAIL_MATERIALITEM, [&] { return req().ReqVDLEquipSlotUpgradeAll(); });
    Slot(Pos::BELT)->nUpgrade = my().nLevel(); // the last waits for his level, but the others for oil
    Refuses(ITEMUPGRADE_FAIL_MATERIALITEM, [&] { return req().ReqVDLEquipSlotUpgradeAll(); });
}

TEST_F(Growth, Guardian) {
    auto upgrade = [&] { return req().ReqVDLGuardianUpgrade(); };
    // The guardian may not pass the hero: both stand at 10.
    my().pcinfo->nGuardianLevel = 10;
    Refuses(GUARDIANUPGRADE_FAIL_OVERLEVEL, upgrade);
    my().pcinfo->nLevel = 20; // each tenth level needs pieces
    my().pcinfo->nGhem = 0;
    Refuses(FAIL_GHEM, upgrade);
    my().pcinfo->nGhem = 1'000'000;
    SetCnt(ITEMIDX::GUARDIAN_UPGRADE, 0);
    Refuses(GUARDIANUPGRADE_FAIL_MATERIAL, upgrade);
    SetCnt(ITEMIDX::GUARDIAN_UPGRADE, 1000);
    EXPECT_EQ(upgrade(), SUCCESS);
    EXPECT_EQ(my().nGuardianLevel(), 11);
    // The hero is put one level above the guardian, otherwise the level limit would answer first
    // and the end of the tables would not be reached.
    my().pcinfo->nLevel = my().pcinfo->nGuardianLevel = 100'000;
    my().pcinfo->nLevel++;
    Refuses(GUARDIANUPGRADE_FAIL, upgrade); // the tables end before
}

TEST_F(Growth, Skills) {
    my().OnBattleStageChange(2); // opens the first
    // This is a view of the shared skill record, not a snapshot: after the upgrade the same
    // variable reads 2.
    auto skill = my().GetEquippedSkill(Pos::SKILL1);
    ASSERT_TRUE(skill);
    auto upgrade = [&](int64_t nDBIdx) {
        SkillData out;
        return req().ReqVDLSkillUpgrade(nDBIdx, out);
    };
    // No skill has a negative id, so this is the answer for one that he doesn't own.
    Refuses(SKILLUPGRADE_FAIL_SKILLDBIDX, [&] { return upgrade(-5); });
    EXPECT_EQ(upgrade(skill.nDBIdx()), SUCCESS);
    EXPECT_EQ(skill.nUpgrade(), 2);
    SetCnt(ITEMIDX::SKILL_POINT, 0);
    Refuses(FLEET_SKILLUPGRADE_FAIL_POINT, [&] { return upgrade(skill.nDBIdx()); });
    // There are still no points, yet the answer is now the level: the limit is checked before the
    // price.
    my().pcinfo->nLevel = 2;
    Refuses(SKILLUPGRADE_FAIL_OVERLEVEL, [&] { return upgrade(skill.nDBIdx()); });

    // NOT_EQUIPPED as the place takes the skill off.
    EXPECT_EQ(req().ReqSkillEquip(skill.nDBIdx(), Pos::NOT_EQUIPPED), SUCCESS);
    EXPECT_FALSE(my().GetEquippedSkill(Pos::SKILL1));
    EXPECT_EQ(req().ReqSkillEquip(skill.nDBIdx(), Pos::SKILL1), SUCCESS);
    EXPECT_EQ(my().GetEquippedSkill(Pos::SKILL1).nUpgrade(), 2); // the slot has kept the level
    // The plane keeps its own note of the worn skill, which has to follow each change.
    EXPECT_EQ(my().pcinfo->dicEquipped->planeItem->nSkillInfoIdx0, skill.nInfoIdx());
    // These places exist but are not for skills. The weapon must still be worn after the refusals.
    for (auto pos : {Pos::WEAPON01, Pos::AIRPLANE, Pos::GUARDIAN})
        Refuses(ITEMEQUIP_FAIL_EQUIPPOS, [&] { return req().ReqSkillEquip(skill.nDBIdx(), pos); });
    EXPECT_TRUE(Slot()->isEquip());

    // Whichever came first, the one that is put on drives the other out.
    my().OnBattleStageChange(100);
    // Guardian skills are left out, so that what is found can go into SKILL1.
    auto isAnother = [&](auto& entry) {
        return entry.value != skill.skillInfo && !SkillData(entry.value).bIsGuardian();
    };
    auto another = std::ranges::find_if(my().skilldic, isAnother);
    ASSERT_NE(another, my().skilldic.end());
    // First the other one replaces the skill, then the skill replaces the other, so both orders in
    // the list are tried.
    for (SkillData next : {SkillData((*another).value), skill}) {
        EXPECT_EQ(req().ReqSkillEquip(next.nDBIdx(), Pos::SKILL1), SUCCESS);
        EXPECT_EQ(my().GetEquippedSkill(Pos::SKILL1).nDBIdx(), next.nDBIdx());
    }

    // One that is not worn has the limit and the price of its slot.
    req().ReqSkillEquip(skill.nDBIdx(), Pos::NOT_EQUIPPED);
    SetCnt(ITEMIDX::SKILL_POINT, 1000);
    // His level is still 2 from above and so is the slot's, which makes the limit bite even though
    // the skill is off.
    Refuses(SKILLUPGRADE_FAIL_OVERLEVEL, [&] { return upgrade(skill.nDBIdx()); });
    my().pcinfo->nLevel = 50;
    // The level is set on the slot and the skill is still charged by it: going from 40 to 41 costs
    // what row 40 says, the row of the level that is left.
    skill.GetSkillSlot()->SetUpgrade(40);
    EXPECT_EQ(upgrade(skill.nDBIdx()), SUCCESS);
    EXPECT_EQ(Cnt(ITEMIDX::SKILL_POINT), 1000 - Infoz<VDLSkillUpgradeInfo>(40)->nNeedPoint);
}

TEST_F(Growth, RewardsNeedRoomOnlyForWhatIsNew) {
    auto nSword = Slot()->nInfoIdx(), nPoints = Int(ITEMIDX::SKILL_POINT);
    auto reward = [](POST_TYPE nType, int32_t nInfoIdx, int32_t nCnt) {
        return Make<_EventRewardInfo>(nType, nInfoIdx, nCnt, 1, 1);
    };
    // Each sword fills a place of its own, so this leaves exactly one free. Two more are then
    // refused together, without the first being handed out, and one fits.
    my().AddItem(nSword, 1, 1, my().nInventoryRemainSlotCnt() - 1);
    Refuses(FAIL_INVENTORYFULL, [&] { return my().AddEventReward(reward(POST_TYPE::ITEM, nSword, 2)); });
    EXPECT_EQ(my().AddEventReward(reward(POST_TYPE::ITEM, nSword, 1)), SUCCESS);
    Refuses(FAIL_INVENTORYFULL,
            [&] { return my().AddEventReward(reward(POST_TYPE::ITEM, Int(ITEMIDX::NICKNAME_CHANGE), 1)); });
    // The bag is full now, but the points join the pile he has (1000 and 5 make 1005) and the cash
    // goes to the purse, so neither needs a place.
    EXPECT_EQ(
        my().AddEventRewardz({reward(POST_TYPE::ITEM, nPoints, 5), reward(POST_TYPE::ITEM, Int(ITEMIDX::CASH), 1)}),
        SUCCESS);
    EXPECT_EQ(Cnt(ITEMIDX::SKILL_POINT), 1005);

    auto before = Purse();
    // Negative amounts must not turn a reward into a charge. The answer is not looked at, only
    // that the purse is unchanged.
    my().AddEventRewardz({reward(POST_TYPE::CASH, 0, -5000), reward(POST_TYPE::GHEM, 0, -5000),
                          reward(POST_TYPE::ITEM, Int(ITEMIDX::CASH), -5000)});
    EXPECT_EQ(Purse(), before);
}

TEST_F(Growth, Equipment) {
    Ptr<_ItemInfo> sword, foreign;
    // Picks the first weapon of the hero's class and the first of another, and puts both in the
    // bag. AddItem fills in found, which then stops further ones of that kind.
    for (auto* info : Sheet<ItemInfo>()) {
        if (info->szItemType != VDL_ITEM_TYPE::WEAPON01) continue;
        auto& found = info->nItemEquipType == Int(my().GetCharacterClass()) ? sword : foreign;
        if (!found) my().AddItem(info->nIdx, 5, 3, 1, {}, false, &found);
    }
    Refuses(ITEMEQUIP_FAIL, [&] { return req().ReqVDLItemEquip(-5, Pos::WEAPON01); });
    Refuses(ITEMEQUIP_FAIL_EQUIPPOS, [&] { return req().ReqVDLItemEquip(sword->nDBIdx, Pos::HELMET); });
    Refuses(ITEMEQUIP_FAIL_PLANECLASS, [&] { return req().ReqVDLItemEquip(foreign->nDBIdx); });
    // Held here because the slot lets go of it at the change; its place and its worth are checked
    // later.
    auto worn = Slot()->equippedItem;
    EXPECT_EQ(req().ReqVDLItemEquip(sword->nDBIdx), SUCCESS);
    EXPECT_EQ(Slot()->equippedItem, sword);
    EXPECT_EQ(worn->nEquipPos, Pos::NOT_EQUIPPED);

    // What is worn, or isn't there, stays out.
    int32_t nCnt;
    // The worth is asked while the item still exists.
    auto nDust = Cnt(ITEMIDX::FORGING), nWorth = ItemData(worn).GetDisassembleMaterialCnt();
    // The old sword is listed twice, the new one is being worn and -5 is nobody's: only the old
    // sword counts, and once. The call succeeds with what is left of the list.
    EXPECT_EQ(req().ReqVDLItemDisassemble({worn->nDBIdx, sword->nDBIdx, worn->nDBIdx, -5}, nCnt), SUCCESS);
    EXPECT_EQ(nCnt, nWorth);
    EXPECT_EQ(Cnt(ITEMIDX::FORGING), nDust + nWorth);
    EXPECT_FALSE(my().itemdic.contains(worn->nDBIdx));
    EXPECT_TRUE(my().itemdic.contains(sword->nDBIdx));
}

TEST_F(Growth, PiecesMakeACompanion) {
    constexpr int32_t nInfoIdx = 100002;
    // Three pieces are too few. Adding a full set to them gives more than enough, and only the
    // upgrade then opens the companion.
    my().AddMercenaryPiece(nInfoIdx, 3);
    Refuses(MERCENARYUPGRADE_FAIL_MATERIALITEM, [&] { return req().ReqVDLMercenaryUpgarde(nInfoIdx); });
    my().AddMercenaryPiece(nInfoIdx, my().TryGetMercenaryData(nInfoIdx).nMaxPieceCnt());
    EXPECT_EQ(req().ReqVDLMercenaryUpgarde(nInfoIdx), SUCCESS);
    EXPECT_TRUE(my().TryGetMercenaryData(nInfoIdx).IsOpen());
}

TEST_F(Growth, TheSlotThatNothingFitsTakesNothing) {
    // Money, oil and level are enough here, so the refusal comes from the slot itself.
    Refuses(ITEMUPGRADE_FAIL_ITEM, [&] { return req().ReqVDLEquipSlotUpgrade(Pos::HEALSTONE); });
}

TEST_F(Growth, WhatIsPaidIsToldAndSaved) {
    my().AddMercenary(100163).mercenaryInfo->nLevel = 5;
    Give(ITEMIDX::FORGING, 100'000);
    const std::pair<const char*, std::function<ERRCODE()>> rules[] = {
        {"guardian", [&] { return req().ReqVDLGuardianUpgrade(); }},
        {"guardian's hour", [&] { return my().ReqVDLGuardianAutoBuy(); }},
        {"companion's skill", [&] { return req().ReqVDLMercenarySkillLevelUp(100163, 0); }},
        {"forge", [&] { return ForgingDataMgr::Instance().forgingz()[0].Buy(); }}};
    // Messages and saves are reset for each rule, so that none passes on the strength of the one
    // before. The clock moves without OnTimer, so the save must come from the purchase and not
    // from a tick.
    for (auto& [name, rule] : rules) {
        clock.Advance(60);
        handler.messages.clear();
        handler.nSaves = 0;
        EXPECT_EQ(rule(), SUCCESS) << name;
        EXPECT_THAT(handler.Commands(), testing::Contains(410503)) << name; // the hero's purse
        EXPECT_GT(handler.nSaves, 0) << name;
    }
}

TEST_F(Growth, TheForgeSellsWhatItShowsAfterARestart) {
    Give(ITEMIDX::FORGING, 100'000);
    // The offer is changed by hand and written to the save, so that the restarted game has
    // something particular to bring back.
    ForgingDataMgr::Instance().forgingz()[0].itemData.itemInfo->nGrade = 5;
    req().SaveDataWrite();
    // The new service reads that save, but a hero is in play only once he is selected; the offer
    // has to be looked up again after that.
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    auto& offer = ForgingDataMgr::Instance().forgingz()[0];
    auto shown = offer.itemData.itemInfo;
    // Without this an empty list would match any item that has no options, and the test would
    // prove nothing.
    ASSERT_FALSE(shown->SubOptz.empty());
    ASSERT_EQ(offer.Buy(), SUCCESS);
    // Compares which options they are and in what order, but not the values rolled for them.
    EXPECT_TRUE(std::ranges::any_of(my().itemdic, [&](auto& item) {
        return std::ranges::equal(item.value->SubOptz, shown->SubOptz,
                                  [](auto& a, auto& b) { return a->nOptIdx == b->nOptIdx; });
    }));
}

TEST_F(Growth, NamesAreTrimmedAndInkIsForSale) {
    req().ReqShopBuy(24, 24);
    // Trimming leaves nothing of the five blanks, so the name counts as too short, and the ticket
    // bought above remains for the next request.
    Refuses(NICKCHANGE_FAIL_NICKNAME_LEN, [&] { return req().ReqNickNameChange("     "); });
    EXPECT_EQ(req().ReqNickNameChange("  Berta "), SUCCESS);
    EXPECT_EQ(my().pcinfo->szNickName, "Berta");
    EXPECT_EQ(Cnt(ITEMIDX::NICKNAME_CHANGE), 0);

    // A new hero's name goes through the same trimming and the same limit. After a success my() is
    // the new hero.
    EXPECT_EQ(MakeHero("     "), MAKEPILOT_FAIL_NICKNAME_LEN);
    EXPECT_EQ(MakeHero(" Cleo  "), SUCCESS);
    EXPECT_EQ(my().pcinfo->szNickName, "Cleo");
}

TEST_F(Growth, PeopleMayBeCalledWhatTheyAreCalled) {
    using namespace K7DAzi::Util;
    // Letters of many scripts must pass, and so must names that merely contain the forbidden word,
    // such as Ignazio or Nazire.
    for (auto* szName : {"Александр", "Екатерина", "عبدالرحمن", "राजेश्वरी", "นักเดินทาง", "Gümüşçüoğlu", "Szőlősgyöngyör",
                         "Ignazio", "Nazif", "Nazire", "NAZIRE", "Immaginazione", "Scarlett O'Hara"})
        EXPECT_TRUE(CheckNickNameLength(szName) && CheckProhibitionName(szName)) << szName;
    // The first five show nothing on screen: wide, zero-width and filler characters and soft
    // hyphens don't count as a name. The last has 15 characters like Scarlett O'Hara above, so the
    // limit is not a plain count of characters.
    for (auto* szName :
         {"\u3000\u3000", "\u200b\u200d", "\u3164\u3164", "\u2800\u2800", "\u00ad \u00ad", "Дмитрий Донской"})
        EXPECT_FALSE(CheckNickNameLength(szName)) << szName;
    // Capitals, spacing, decoration, an invisible character or a joined word must not hide a
    // forbidden one, which is why a plain comparison would not do.
    for (auto* szName : {"Nazi", "N a z i", "xX_nazi_Xx", "NaziKing", "Neonazi", "Nazis", "NAZISAU", "Nazi★",
                         "Nazi\u200c", "Not Admin"})
        EXPECT_FALSE(CheckProhibitionName(szName)) << szName;
}

TEST_F(Growth, EveryLanguageMakesUpNamesThatAreTaken) {
    const PackerMgr packs{CONTENT};
    auto text = [](auto* row) { return std::string(InfozMgr::Instance().GetLangString(row)); };
    for (auto* language : Sheet<LanguageInfo>()) {
        // Replaces the texts for the whole process, while the rows stay the same; text() therefore
        // looks each one up anew.
        LoadLanguage(packs, language->nIdx);
        for (auto* first : Sheet<NickNameStringInfo>())
            for (auto* last : Sheet<LastNameStringInfo>()) {
                // The two parts are joined without a blank, so a forbidden word or too great a
                // length can arise where they meet. Hence each pair is tried and not each part.
                const std::string szName = text(first) + text(last);
                EXPECT_TRUE(K7DAzi::Util::CheckNickNameLength(szName) && K7DAzi::Util::CheckProhibitionName(szName))
                    << szName;
            }
    }
    // Back to the first language for the tests that follow. The checks above are EXPECT and not
    // ASSERT, so a failure doesn't leave before this line.
    LoadLanguage(packs, 0);
}

TEST_F(Growth, AGuardianIsSoldOnce) {
    constexpr int32_t nOffer = 2101;
    // Has to be true first, so that the false below is the work of the purchase.
    EXPECT_TRUE(my().IsBuyAbleShpoList(nOffer));
    req().ReqShopBuy(nOffer, nOffer);
    EXPECT_FALSE(my().IsBuyAbleShpoList(nOffer));
}

TEST_F(Growth, Mercenaries) {
    constexpr int32_t nOwn = 100163, nPiecesOnly = 100002, nUnknown = 5;
    auto own = my().AddMercenary(nOwn);
    my().AddMercenaryPiece(nPiecesOnly, 3);
    // A companion of whom he has only pieces is known to the game but can't be put on.
    Refuses(ITEM_INVAILD, [&] { return req().ReqVDLMercenaryEquip(nPiecesOnly, Pos::MERCENARY1); });
    // One place bought opens MERCENARY1 and not yet MERCENARY2.
    my().pcinfo->nMercenarySlotBuyCnt = 1;
    Refuses(ITEMEQUIP_FAIL_EQUIPPOS, [&] { return req().ReqVDLMercenaryEquip(nOwn, Pos::MERCENARY2); });
    EXPECT_EQ(req().ReqVDLMercenaryEquip(nOwn, Pos::MERCENARY1), SUCCESS);
    EXPECT_TRUE(own.isEquipped());

    Refuses(MERCENARYEXPUPITEM_FAIL_MERCENARY, [&] { return req().ReqVDLMercenaryExpUpItemUse(nUnknown); });
    auto nLevel = own.nLevel();
    // One item is worth exactly one level, and the view from AddMercenary shows it at once.
    EXPECT_EQ(req().ReqVDLMercenaryExpUpItemUse(nOwn), SUCCESS);
    EXPECT_EQ(own.nLevel(), nLevel + 1);
    Refuses(MERCENARYUPGRADE_FAIL_MERCENARY, [&] { return req().ReqVDLMercenaryUpgarde(nUnknown); });

    own.mercenaryInfo->nLevel = 5;
    for (auto nSlot : {1, 9}) Refuses(FAIL, [&] { return req().ReqVDLMercenarySkillLevelUp(nOwn, nSlot); });
    Refuses(FAIL, [&] { return req().ReqVDLMercenarySkillLevelUp(nPiecesOnly, 0); });
    Refuses(FAIL_FULL, [&] { return req().ReqVDLMercenarySkillSlotBuy(nOwn); });
    // Raising the skill costs glimmer and resetting it returns the whole sum, so the purse ends
    // where it started.
    auto nGhem = my().nGhem();
    EXPECT_EQ(req().ReqVDLMercenarySkillLevelUp(nOwn, 0), SUCCESS);
    EXPECT_LT(my().nGhem(), nGhem);
    EXPECT_EQ(req().ReqVDLMercenarySkillInit(nOwn), SUCCESS);
    EXPECT_EQ(my().nGhem(), nGhem);

    // One place was set by hand above; two more make three, and that is the most there are.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(req().ReqVDLMercenarySlotBuy(), SUCCESS);
    Refuses(FAIL_FULL, [&] { return req().ReqVDLMercenarySlotBuy(); });
}

TEST_F(Growth, ACompanionsNewLevelReachesTheBattle) {
    auto own = my().AddMercenary(100163);
    my().pcinfo->nMercenarySlotBuyCnt = 1;
    ASSERT_EQ(req().ReqVDLMercenaryEquip(100163, Pos::MERCENARY1), SUCCESS);
    StartBattle();
    // Read after the battle has begun, so that the comparison below shows the effect of the level
    // alone.
    const auto nLife = own.mercenaryInfo->nMaxHp, nLevel = own.nLevel();
    // Exactly the experience that the present level asks for, so he rises by one level and no
    // more.
    my().AddMercenaryExp(int32_t(Infoz<LevelInfo>(nLevel)->lMaxExp));
    EXPECT_EQ(own.nLevel(), nLevel + 1);
    EXPECT_GT(own.mercenaryInfo->nMaxHp, nLife);
}

TEST_F(Growth, MoreRoomInTheBag) {
    auto nPlaces = my().nInventoryTotalCnt();
    my().pcinfo->nCash = 0;
    Refuses(INVENTORY_EXTEND_FAIL_CASH, [&] { return req().ReqInventoryExtend(); });
    // A refusal for lack of cash still sends the purse, and then the answer. Both the codes and
    // their order are checked.
    EXPECT_THAT(handler.Commands(), ElementsAre(410503, 502018));
    my().pcinfo->nCash = 1'000'000;
    EXPECT_EQ(req().ReqInventoryExtend(), SUCCESS);
    EXPECT_GT(my().nInventoryTotalCnt(), nPlaces);
    // More purchases than there are prices for. The list is cleared after the success above, so
    // that the single answer is this refusal's: here the purse is not sent.
    my().pcinfo->nInventoryBuyCnt = 100'000;
    handler.messages.clear();
    Refuses(FAIL, [&] { return req().ReqInventoryExtend(); });
    EXPECT_THAT(handler.Commands(), ElementsAre(502018));
}

TEST_F(Growth, Potions) {
    my().OnBattleStageChange(20);
    Give(ITEMIDX::EXP_POTION, 5);
    // Switched off, so that until further notice only the requests below drink.
    req().ReqVDLAutoExpPostionSetting(false);
    auto nCnt = Cnt(ITEMIDX::EXP_POTION);
    // Fells one monster and returns the experience it really added, which need not be the 400
    // named in the event.
    auto felled = [&] { // what a monster brings
        const auto nExp = my().pcinfo->nExp;
        service->boxlinker.NpcKillHandler({.nPilotIdx = my().nPilotIdx(), .nRewardExp = 400});
        return my().pcinfo->nExp - nExp;
    };
    felled(); // the first also mends his experience, which is behind his level
    const auto nPlain = felled();
    EXPECT_EQ(req().ReqVDLExpPotionUse(), SUCCESS);
    // Were the plain gain 400, this would ask for 540; the 2 allows for rounding.
    EXPECT_NEAR(static_cast<double>(felled()), static_cast<double>(nPlain) * 1.35, 2);
    // No time passes between the two potions, so the second must add its full length to the first
    // exactly.
    auto nOnce = my().GetExpPotionRemainSec();
    EXPECT_EQ(req().ReqVDLExpPotionUse(), SUCCESS);
    EXPECT_EQ(my().GetExpPotionRemainSec(), 2 * nOnce);
    EXPECT_EQ(Cnt(ITEMIDX::EXP_POTION), nCnt - 2);

    // By itself, shortly before the end.
    req().ReqVDLAutoExpPostionSetting(true);
    Play(2);
    EXPECT_EQ(Cnt(ITEMIDX::EXP_POTION), nCnt - 2);
    // Two seconds were already played, so 29 are left of the two potions. With 2 * nOnce - 2 to go
    // nothing was drunk; now one is, and just one in the four ticks.
    clock.Advance(2 * nOnce - 31);
    Play(2);
    EXPECT_EQ(Cnt(ITEMIDX::EXP_POTION), nCnt - 3);

    SetCnt(ITEMIDX::ATKBUFF_POTION, 5);
    // No attack potion is working yet, so one goes at the first tick and no second one follows
    // while it lasts.
    req().ReqVDLAutoAtkBuffPostionSetting(true);
    Play(2);
    EXPECT_EQ(Cnt(ITEMIDX::ATKBUFF_POTION), 4);
    EXPECT_GT(my().GetAtkBuffPotionRemainSec(), 30);
}

// -- The shop

TEST_F(Growth, ShopAnswers) {
    // By default no price is named. A buyer who names one must hit the real price, as the case
    // with nPrice + 1 shows.
    auto buy = [&](int32_t nList, int32_t nItem, int32_t nPrice = -1) {
        req().ReqShopBuy(nList, nItem, nPrice);
        return handler.Last<SM_K7_Req_ShopBuy>()->nErrCode;
    };
    const ShopListInfo *forGhem = nullptr, *forCash = nullptr, *bundle = nullptr;
    for (auto* row : Sheet<ShopListInfo>()) {
        // Rows that sell a plain item and head their own list, so that the same number serves for
        // list and item.
        bool bIsThing = row->nItemType == GACHAITEM_TYPE::ITEM && row->nIdx == row->nShopInfoIdx;
        if (!bIsThing || !row->bUse) continue;
        if (row->nPriceType == Int(PRICE_TYPE::GHEM) && !forGhem) forGhem = row;
        if (row->nPriceType == Int(PRICE_TYPE::CASH) && row->nShopType == Int(SHOP_TYPE::VDL_GROCERY)) forCash = row;
        if (row->nPriceType == Int(PRICE_TYPE::IAP)) bundle = row;
    }
    ASSERT_TRUE(forCash && bundle);

    Refuses(SHOPBUY_FAIL_LISTIDX, [&] { return buy(-7, -7); });
    // A reference into the shared tables, which outlive this test. Refuses doesn't leave the test
    // on failure, so the line that restores it is still reached.
    auto& bIsSold = InfozMgr::Instance().Edit<ShopListInfo>(forCash->nIdx)->bUse;
    bIsSold = false;
    Refuses(SHOPBUY_FAIL_NOT_SELL, [&] { return buy(forCash->nIdx, forCash->nIdx); });
    bIsSold = true; // the other tests buy it
    Refuses(SHOPBUY_FAIL_ITEMIDX, [&] { return buy(forCash->nIdx, -7); });
    Refuses(SHOPBUY_FAIL_GHEM, [&] { return buy(forCash->nIdx, forCash->nIdx, forCash->nPrice + 1); });
    Refuses(SHOPBUY_FAIL, [&] { return buy(bundle->nIdx, bundle->nIdx); }); // only the app stores sell it
    // One coin short, and further down exactly the price, which leaves zero: both sides of the
    // limit.
    my().pcinfo->nCash = forCash->nPrice - 1;
    Refuses(SHOPBUY_FAIL_CASH, [&] { return buy(forCash->nIdx, forCash->nIdx); });

    my().pcinfo->nCash = forCash->nPrice;
    auto nCnt = my().GetItemCnt(forCash->nItemInfoIdx);
    EXPECT_EQ(buy(forCash->nIdx, forCash->nIdx, forCash->nPrice), SUCCESS);
    EXPECT_EQ(my().nCash(), 0);
    EXPECT_EQ(my().GetItemCnt(forCash->nItemInfoIdx), nCnt + forCash->nCnt);
    EXPECT_EQ(handler.Last<SM_K7_Req_ShopBuy>()->itemInfoList->Count(), 1);
}

TEST_F(Growth, AFullPackBuysOnlyMoreOfWhatItHolds) {
    // Swords don't pile up, so this fills the last free place.
    my().AddItem(Slot()->nInfoIdx(), 1, 1, my().nInventoryRemainSlotCnt());
    int32_t nBought = 0, nRefused = 0;
    for (auto* row : Sheet<ShopListInfo>()) {
        if (!row->bUse || row->nShopType != Int(SHOP_TYPE::VDL_GROCERY)) continue;
        auto buy = [&] {
            req().ReqShopBuy(row->nShopInfoIdx, row->nIdx);
            return handler.Last<SM_K7_Req_ShopBuy>()->nErrCode;
        };
        // What he already holds joins its pile and can be bought; what is new would need a place
        // and is refused without payment.
        if (my().GetItemCnt(row->nItemInfoIdx)) {
            EXPECT_EQ(buy(), SUCCESS) << row->nIdx;
            ++nBought;
        } else {
            Refuses(FAIL_INVENTORYFULL, buy);
            ++nRefused;
        }
    }
    // If the tables had only one of the two kinds, half of the test would have passed without
    // running.
    EXPECT_TRUE(nBought && nRefused);
}

TEST_F(Growth, ASecondMembershipAddsToTheFirst) {
    const IAP4CashInfo* pass = nullptr;
    for (auto* row : Sheet<IAP4CashInfo>())
        if (row->nMembershipMinute > 0) pass = row;
    ASSERT_TRUE(pass);
    // The clock stands still, so the remainder must be exact: the minutes of the pass times 60,
    // then twice that.
    for (int64_t n : {1, 2}) {
        req().AddBuyIAPItem(*pass);
        EXPECT_EQ(my().pcinfo->nRemainMembershipSec(), n * pass->nMembershipMinute * 60);
    }
}

TEST_F(Growth, APassPaysOnThirtyEvenings) {
    req().AddBuyIAPItem(*Infoz<IAP4CashInfo>(17));
    auto& letters = PostDataMgr::Instance().postBoxz();
    const auto nBefore = letters.size();
    for (int nDay = 0; nDay < 30; ++nDay) {
        // A day goes by before each look, and nBefore was counted after the purchase, so each of
        // the thirty days must bring one letter, the last one too.
        clock.Advance(86400);
        my().CheckMembershipReward();
    }
    EXPECT_EQ(letters.size(), nBefore + 30);
}

TEST_F(Growth, AVideoTellsWhatItHasPaid) {
    static constexpr int32_t kPica = 100104; // finds more glimmer
    my().AddMercenary(kPica);
    my().EquipMercenary(kPica, ITEM_EQUIPPOS::MERCENARY1);
    const auto nGhem = my().nGhem();
    EXPECT_EQ(req().ReqMovieAdReward(), SUCCESS);
    // The companion's bonus lifts the payment above the table's number, and the message has to
    // name the raised sum, not the one from the table.
    EXPECT_GT(my().nGhem(), nGhem + Infoz<MovieAdRewardInfo>(0)->nCnt);
    EXPECT_EQ(my().nGhem(), nGhem + handler.Last<SM_K7_Req_MovieAdReward>()->recvReward->nCnt);
}

TEST_F(Growth, ASaleTakesWhatItShows) {
    const ShopListInfo* offer = nullptr;
    for (auto* row : Sheet<ShopListInfo>())
        if (row->bUse && row->nIdx == row->nShopInfoIdx && row->nItemType == GACHAITEM_TYPE::ITEM
            && row->nShopType == Int(SHOP_TYPE::VDL_GROCERY) && row->nPriceType == Int(PRICE_TYPE::CASH))
            offer = row;
    ASSERT_TRUE(offer);
    auto sale = Make<_EventSale>();
    sale->commonInfo = Make<_EventCommonInfo>();
    sale->commonInfo->nEventType = EVENT_SCHEDULE_TYPE::SALE;
    sale->commonInfo->nEventState = EVENT_SCHEDULE_STATE::RUN;
    sale->commonInfo->eventSchedule = Make<_EventSchedule>();
    // The test clock stands in November 2023, well inside these dates.
    sale->commonInfo->eventSchedule->StartDT = Calendar(2020, 1, 1);
    sale->commonInfo->eventSchedule->EndDT = Calendar(2030, 1, 1);
    // Refers to the item within the sale, so each case rewrites the same sale instead of building
    // a new one.
    auto& terms = *(sale->saleItemz[offer->nIdx] = Make<_EventSaleItem>());
    const struct {
        int32_t nUse, nPrice, nOnePlusOne;
        ERRCODE nErrCode;
        int32_t nPaid, nTimes;
    } cases[] = {{1, offer->nPrice / 2, 0, SUCCESS, offer->nPrice / 2, 1},
                 {1, offer->nPrice * 2, 0, SUCCESS, offer->nPrice, 1},
                 {1, offer->nPrice, 1, SUCCESS, offer->nPrice, 2},
                 {0, offer->nPrice / 2, 0, SHOPBUY_FAIL_NOT_SELL, 0, 0}};
    for (auto& c : cases) {
        terms.nUse = c.nUse;
        terms.nPrice = c.nPrice;
        terms.nOnePlusOne = c.nOnePlusOne;
        // Handed over anew after each change of the terms, so that the service works with the
        // current ones.
        service->data.eventlistdata.Replace({sale});
        const auto nCash = my().nCash();
        const auto nCnt = my().GetItemCnt(offer->nItemInfoIdx);
        req().ReqShopBuy(offer->nIdx, offer->nIdx);
        EXPECT_EQ(handler.Last<SM_K7_Req_ShopBuy>()->nErrCode, c.nErrCode);
        EXPECT_EQ(my().nCash(), nCash - c.nPaid);
        EXPECT_EQ(my().GetItemCnt(offer->nItemInfoIdx), nCnt + c.nTimes * offer->nCnt);
    }
}

TEST_F(Growth, TheLamplighterGivesForEachOfHerVisitsHoweverLateItIsTaken) {
    const auto pGift = K7DAzi::Util::GetGoddessShoutSystemOpenData().rewardz()[0];
    auto take = [&] { return req().ReqVDLGoddessShoutRewardRecv(); };
    // The cases build on one another, since visits already taken stay taken: none by stage 8, four
    // by 42, six more by 100, and a last one once the road is walked, eleven in all.
    for (auto [nStage, bIsRoadWalked, nVisits] :
         {std::tuple(8, false, 0), {42, false, 4}, {100, false, 6}, {100, true, 1}}) {
        my().pcinfo->nBattleStage = nStage; // nobody looked on the way there
        my().notiFlagData->bIsRoadWalked = bIsRoadWalked;
        const int32_t nBefore = my().GetItemCnt(pGift->nInfoIdx);
        // Each call hands out one visit, so he calls as often as visits are due; the next call
        // must be refused.
        for (int i = 0; i < nVisits; ++i) EXPECT_EQ(take(), SUCCESS);
        Refuses(FAIL_ALREADY, take);
        EXPECT_EQ(my().GetItemCnt(pGift->nInfoIdx), nBefore + nVisits * pGift->nCnt);
    }
}

TEST_F(Growth, WhatFindsNoRoomTheLamplighterLeavesAtThePost) {
    // Stage 8 has no visit yet, and 9 has the first.
    my().pcinfo->nBattleStage = 9;
    my().AddItem(Slot()->nInfoIdx(), 1, 1, my().nInventoryRemainSlotCnt());
    // The code says that the bag is full, but the visit counts as taken all the same: asking again
    // gives FAIL_ALREADY, and the gifts are found in the letter.
    EXPECT_EQ(req().ReqVDLGoddessShoutRewardRecv(), FAIL_INVENTORYFULL);
    Refuses(FAIL_ALREADY, [&] { return req().ReqVDLGoddessShoutRewardRecv(); });
    const auto gift = K7DAzi::Util::GetGoddessShoutSystemOpenData().rewardz();
    // One letter holds all the gifts of the visit. ASSERT is needed because the next line reads
    // the first entry.
    ASSERT_THAT(service->data.postBox.postBoxz(), SizeIs(1));
    EXPECT_THAT(service->data.postBox.postBoxz()[0]->rewardItemz, SizeIs(gift.size()));
}
