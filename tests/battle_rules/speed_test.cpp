// An hour of battle, with all that a hero can have. Whole days are played to balance the game, so it must not take
// long.
#include "../budget.h"
#include "battle.h"

// Measures how long the rules take for 7200 ticks of 501 ms, about an hour of battle. The hero
// gets three mercenaries, more items with added options and stronger enemies first, so the costly
// parts of a blow are in use; the watch starts after that. In each tick the loop updates its list
// of living monsters from the room's messages and sends the blows of both sides as one request.
// Lower limits on blows and kills make sure that the time belongs to a real fight.
TEST_F(Battle, SpeedOfAnHour) {
    auto& info = tables.Add<MercenaryInfo>(100163);
    // A weak attack and a life weight of 1, so that the mercenaries take part without ending the
    // fights too soon.
    info.fAtkWeight = 0.01f;
    info.fHPWeight = 1;
    info.fExpBonus = info.fGhemeBonus = info.fFieldBossAtkBonus = info.fWorldBossAtkBonus = 1;
    for (auto pos : {Pos::MERCENARY1, Pos::MERCENARY2, Pos::MERCENARY3}) {
        auto mercenary = Make<_MercenaryItemInfo>();
        mercenary->Init();
        mercenary->nInfoIdx = 100163;
        mercenary->nLevel = 1;
        me->dicEquipped->Add(pos, mercenary);
    }
    for (auto pos : {Pos::WEAPON02, Pos::GLOVES, Pos::BOOTS, Pos::NECKLESS, Pos::RING, Pos::BELT}) Wear(*me, pos, 13);
    for (auto& [pos, slot] : me->dicEquipped->dicEquipItemSlot)
        if (slot->equippedItem)
            for (int32_t nOption : {41, 42, 43}) slot->equippedItem->AddSubOpt(nOption, 1);
    for (int32_t nStage : {1, 2}) tables.Edit<BattleStageInfo>(nStage)->nNPC_HP = 500;
    GlobalValue::nFieldWaveCnt = 6;

    Start();
    auto hit = [](const Key& from, const Key& to, Pos weapon, Pos toMercenary) {
        auto blow = Make<_HitInfo>();
        blow->fromKey = from;
        blow->toKey = to;
        blow->nWeaponEquipPos = weapon;
        blow->nToMercenaryPos = toMercenary;
        blow->bIsToMercenary = toMercenary != Pos::UNKNOWN;
        return blow;
    };
    const Stopwatch watch;
    int64_t nBlows = 0;
    std::vector<Monster> monsters;
    auto key = MyKey();
    for (int i = 0; i < 7200; ++i) { // each half second everybody strikes once
        // Without this the messages of an hour would pile up, and monsters already in the list
        // would be added again.
        service.messages.clear();
        Tick();
        // The old wave's monsters are dropped before the newcomers are added; the other way round,
        // the new ones would be lost.
        if (service.Last<SM_K7_Msg_WaveChange>()) monsters.clear();
        for (auto* msg : service.All<SM_K7_Msg_MissionRespawn>())
            monsters.insert(monsters.end(), msg->NPCInfoz.begin(), msg->NPCInfoz.end());
        std::erase_if(monsters, [](auto& monster) { return !monster->IsAlive(); });
        if (monsters.empty()) continue;
        Request<CM_K7_Req_Hit>([&](auto& msg) {
            msg._id = room->_id();
            for (auto weapon : {Pos::WEAPON01, Pos::MERCENARY1, Pos::MERCENARY2, Pos::MERCENARY3})
                msg.listHitInfo.push_back(hit(key, monsters[0], weapon, Pos::UNKNOWN));
            for (auto& monster : monsters)
                msg.listHitInfo.push_back(hit(monster, key, Pos::UNKNOWN, i % 2 ? Pos::MERCENARY1 : Pos::UNKNOWN));
            nBlows += static_cast<int64_t>(msg.listHitInfo.size());
        });
    }
    AtMost("an hour of the battle's rules", watch.Ms(), 1000, "ms");
    // A room that got stuck would finish quickly and pass the limit of time. With four blows of
    // the hero's side and at least one monster striking back, 30000 needs up to 6000 ticks with a
    // fight.
    EXPECT_GT(nBlows, 30000);
    EXPECT_GT(kills.size(), 500);
}
