/*
 * Checks the records of a player: the full one, the copy used in battle and the short forms for
 * lists and rankings. Player() and Paladin() supply the full record, the constructors and From_
 * methods carry it into the other forms, and ToPCInfo() leads back. The forms share the things
 * worn but not the set that holds them. Further tests cover periods that run out, what may appear
 * in logs, and the counted statistics.
 */
#include "core/clock.h"
#include "core/record_forms.h"
#include "records/account_messages.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/pilot.h"
#include <gmock/gmock.h>

using namespace _Preset;
using testing::HasSubstr;
using testing::Not;

namespace {
// The numbers all differ, so that a form which mixes up two fields is noticed. There is no
// equipment at all, not even an empty set.
Ptr<_PCInfo> Player() {
    auto pc = Make<_PCInfo>();
    pc->nPilotIdx = 42;
    pc->szNickName = "Ada";
    pc->szLoginKey = "key-of-ada";
    pc->_id = "QORV_002Vdl_key-of-ada";
    pc->nNationCode = 1;
    pc->nCountryCode = 82;
    pc->nLevel = 7;
    pc->nFleetIdx = 5;
    pc->nFormationIdx = 6;
    pc->nPromotion = 3;
    pc->nBattleStage = 12;
    return pc;
}
Ptr<_PCInfo> Paladin() {
    auto pc = Player();
    auto hero = Make<_PlaneItemInfo>();
    // This number makes the player a paladin. That his pilot index is 42 too has no meaning.
    hero->nInfoIdx = 42;
    // Player() leaves the set null, so it has to be made before anything can be put on.
    pc->dicEquipped = Make<_EquippedItem>();
    pc->dicEquipped->Add(ITEM_EQUIPPOS::AIRPLANE, hero);
    return pc;
}
Ptr<_SkillItemInfo> Skill(int32_t nInfoIdx) {
    auto skill = Make<_SkillItemInfo>();
    skill->nInfoIdx = nInfoIdx;
    return skill;
}
}

TEST(Player, WithoutEquipmentThereIsNothing) {
    auto pc = Player();
    // The set itself is null here, and each of these questions has to bear that and answer with
    // nothing.
    EXPECT_FALSE(pc->slotWeapon1());
    EXPECT_FALSE(pc->equippedWeapon1());
    EXPECT_FALSE(pc->equippedGuardian());
    EXPECT_FALSE(pc->equippedCharacter());
    EXPECT_FALSE(pc->equippedMercenary1());
    EXPECT_FALSE(pc->GetSetItemInfo(1));
    EXPECT_FALSE(pc->IsEquippedItem(-1));
}

TEST(Player, PeriodsRunOut) {
    // The clock has to be set before the record is filled, since the start of the connection is
    // taken from it.
    ManualClock clock(1'000'000, 9);
    auto pc = Player();
    pc->nMembershipExpireEpoch = pc->nFleetVIPExpire = 1'000'010;
    pc->nStayConnectStartEpoch = Global::GetTickCount();
    EXPECT_TRUE(pc->isMembership() && pc->isFleetVIP());
    EXPECT_EQ(pc->nRemainMembershipSec(), 10);

    // Moves on past the end by 2.5 seconds. The remaining membership stops at 0, while the guild's
    // goes on to -2, so only the latter tells how long ago it ended.
    clock.Advance(12.5);
    EXPECT_FALSE(pc->isMembership() || pc->isFleetVIP());
    EXPECT_EQ(pc->nRemainMembershipSec(), 0);
    EXPECT_EQ(pc->nRemainFleetVIPSec(), -2);
    EXPECT_EQ(pc->nStayConnectSec(), 12);

    pc->nMembershipExpireEpoch = 10'000'000'000; // the year 2286
    // Almost ten billion seconds remain, too many for an int32_t, so the largest value is given.
    EXPECT_EQ(pc->nRemainMembershipSec(), INT32_MAX);
}

// Every form knows who the player is; a battle copy has its own set, which holds the same things.
TEST(Player, Forms) {
    auto pc = Paladin();
    auto battle = Make<_MissionPCInfo>(*pc);
    EXPECT_EQ(battle->nAirplaneInfoIdx, 42);
    EXPECT_EQ(battle->GetCharacterClass(), VDL_CHARACTER_CLASS::PALADIN);
    EXPECT_EQ(battle->nPromotion, 3);
    EXPECT_EQ(battle->equippedCharacter(), pc->equippedPlaneItem());
    battle->dicEquipped->Add(ITEM_EQUIPPOS::MERCENARY1, Make<_MercenaryItemInfo>());
    EXPECT_TRUE(battle->equippedMercenary1());
    EXPECT_FALSE(pc->equippedMercenary1());

    // Made once from the full record and once from the battle copy: both ways must lead back to
    // the same player.
    for (auto& simple : {Make<_PCSimpleInfo>(*pc), Make<_PCSimpleInfo>(*battle)}) {
        auto back = simple->ToPCInfo();
        EXPECT_EQ(back->ToString(), pc->ToString());
        EXPECT_EQ(back->nNationCode, 1);
        EXPECT_EQ(back->nCountryCode, 82);
        EXPECT_EQ(back->nFleetIdx, 5);
        EXPECT_EQ(back->nFormationIdx, 6);
        EXPECT_EQ(back->equippedPlaneItem(), pc->equippedPlaneItem());
        EXPECT_EQ(Make<_MicroPCInfo>(*simple)->nPlaneInfoIdx, 42);
    }

    _MicroPCInfo micro(*Player());
    EXPECT_EQ(micro.nNationCode, NATION::ALLI);
    // Without a plane the small form says -1, but the ranking form below says 0. Code that handles
    // both has to know both.
    EXPECT_EQ(micro.nPlaneInfoIdx, -1);
    _RankPCInfo rank(*Player(), 900);
    EXPECT_EQ(rank.nPlaneInfoIdx, 0);
    EXPECT_EQ(rank.nTotalPower, 900);
    EXPECT_EQ(_TotalRankPCInfo().nPilotIdx(), -1);
}

TEST(Player, RefreshKeepsTheBattle) {
    auto battle = Make<_MissionPCInfo>();
    battle->nNowHP = 30;
    battle->nTeam = 2;
    // Takes over what belongs to the player and leaves hit points and team, or a refresh in
    // mid-battle would heal him or change his side.
    battle->From_PCInfo(*Player());
    EXPECT_EQ(battle->nNowHP, 30);
    EXPECT_EQ(battle->nTeam, 2);
    EXPECT_EQ(battle->nBattleStage, 12);
    EXPECT_EQ(battle->nAirplaneInfoIdx, 0);
    // No plane gives index 0, and that counts as a warrior.
    EXPECT_EQ(battle->GetCharacterClass(), VDL_CHARACTER_CLASS::WARRIOR);
    EXPECT_TRUE(battle->slotWeapon1()); // an empty set, but a set

    battle->nPromotion = 9;
    battle->nAirplaneInfoIdx = 41;
    // Between two battle copies, promotion and plane index stay as well: 9 and 41 remain, though
    // the source has 3 and 42. The equipment does come over.
    battle->From_MissionPCInfo(_MissionPCInfo(*Paladin()));
    EXPECT_EQ(battle->nPromotion, 9);
    EXPECT_EQ(battle->nAirplaneInfoIdx, 41);
    EXPECT_TRUE(battle->equippedPlaneItem());
}

TEST(Player, EquippedSkill) {
    // The battle copy has a set even though Player() has none, so things can be put on at once.
    _MissionPCInfo pc(*Player());
    auto first = Skill(5), second = Skill(5);
    pc.dicEquipped->Add(ITEM_EQUIPPOS::GUARDIAN, second);
    EXPECT_EQ(pc.isSkillEquipped(5), second);
    // Both skills have the number 5. The one in the skill slot is found before the guardian,
    // although it was put on later.
    pc.dicEquipped->Add(ITEM_EQUIPPOS::SKILL2, first);
    EXPECT_EQ(pc.isSkillEquipped(5), first);
    EXPECT_FALSE(pc.isSkillEquipped(6));
}

TEST(Player, LoginKeyStaysOutOfLogsAndJson) {
    auto login = Make<SM_K7_Login>();
    login->PCInfo = Player();
    login->szConnSession = "session-of-ada";
    auto text = record::ToText(*login) + login->PCInfo->ToString();
    EXPECT_THAT(text, HasSubstr("\n* _PCInfo *\n"));
    EXPECT_THAT(text, HasSubstr("\nszNickName : Ada\n"));
    // Login key, session and id all end in these letters, so one check covers the three.
    EXPECT_THAT(text, Not(HasSubstr("of-ada")));

    auto json = record::ToJson(*Player());
    EXPECT_THAT(json, HasSubstr(R"("id":"QORV_002Vdl_key-of-ada","rd":0)"));
    EXPECT_THAT(json, HasSubstr(R"("nPromotion":3)"));
    EXPECT_THAT(json, Not(HasSubstr("szLoginKey")));
}

TEST(Player, Statistics) {
    _Record_Pilot pilot;
    EXPECT_EQ(pilot.nTotalUpgrade(), 0);
    pilot.nShopBuyCnt = pilot.nUserShopSellCnt = 4;
    // Clears the purchases but not the sales between users, which stay at 4. It also readies the
    // upgrade counters written below.
    pilot.Init();
    EXPECT_EQ(pilot.nShopBuyCnt, 0);
    EXPECT_EQ(pilot.nUserShopSellCnt, 4);
    // The first and the last of ten counters. Beyond either end, at 10 or -1, the answer is 0.
    pilot.nUpgradeSuccessz[0] = 1;
    pilot.nUpgradeSuccessz[9] = 20;
    EXPECT_EQ(pilot.nTotalUpgrade(), 21);
    EXPECT_EQ(pilot.GetUpgradeSuccess(9), 20);
    EXPECT_EQ(pilot.GetUpgradeSuccess(10), 0);
    EXPECT_EQ(pilot.GetUpgradeSuccess(-1), 0);
    // Leaves out the one success at index 0 and counts the 20 at index 9.
    EXPECT_EQ(pilot.GetUpgradeSuccessBiggerThen(1), 20);

    _Record_PilotBattle battles;
    // Both partial records are still null and are passed over.
    EXPECT_EQ(battles.nTotalKDRatio(), 0);
    battles.missionRecord = Make<_BattleMissionRecord>();
    battles.missionRecord->nKill = 2;
    battles.rvrRecord = Make<_BattleRecord>();
    battles.rvrRecord->nKill = battles.rvrRecord->nWin = 3;
    EXPECT_EQ(battles.nRVRJoin(), 3);
    // The kills of both records are added, 2 + 3, and without deaths they are the ratio.
    EXPECT_EQ(battles.fTotalKDRatio(), 5);
    battles.rvrRecord->nDeath = 2;
    EXPECT_EQ(battles.fTotalKDRatio(), 2); // whole numbers only
    // Worked out from the ratio already cut to 2, so it is 20000 and not 25000.
    EXPECT_EQ(battles.nTotalKDRatio(), 20000);
}
