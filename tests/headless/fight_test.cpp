/*
 * Plays ten minutes of a headless game and checks how quickly blows follow one another. Watched
 * overrides the game's message handler, lets Game do its work and notes the tick of each hit; the
 * test then compares neighbouring ticks.
 */
#include "headless/game.h"
#include "records/battle_room.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/packer_mgr.h"
#include <gtest/gtest.h>

using namespace headless;
using Pos = ITEM_EQUIPPOS;

// Notes when each attacker has struck, with each of its weapons.
struct Watched : Game {
    using Game::Game;
    void OnRecvUnhandledMsg(const Ptr<_PacketBox>& box) override {
        Game::OnRecvUnhandledMsg(box);
        if (auto* hits = As<SM_K7_Req_Hit>(box->packet.get()))
            for (auto& damage : hits->listDmgInfo)
                times[{damage->fromKey->nObjKey, damage->nWeaponEquipPos}].insert(Global::GetTickCount());
    }
    // Ticks by attacker and weapon. A set, so that one blow hitting several enemies in the same
    // tick counts once.
    std::map<std::pair<int64_t, Pos>, std::set<int64_t>> times;
};

TEST(Fight, EveryoneStrikesAtTheirOwnPace) {
    if (InfozLib::Sheet<InfozLib::ItemInfo>().empty()) InfozLib::LoadTables(PackerMgr(CONTENT));
    Watched game(Settings{});
    while (game.nPlayedSec() < 600) game.Frame();

    std::map<Pos, size_t> blows;
    for (auto& [attacker, times] : game.times) {
        auto nPos = attacker.second;
        blows[nPos] += times.size();
        if (nPos >= Pos::SKILL1 && nPos <= Pos::SKILL4) continue; // one use strikes several times
        int64_t nPace = nPos == Pos::MERCENARY1 ? 800 : 1000;     // 1.1 seconds, but not all blows are equally fast
        // An entry is created together with its first tick, so times is not empty and next is
        // valid from the start.
        for (auto i = times.begin(), next = std::next(i); next != times.end(); i = next++) EXPECT_GE(*next - *i, nPace);
    }
    for (auto nPos : {Pos::WEAPON_MISSILE, Pos::WEAPON_GUN, Pos::MERCENARY1, Pos::SKILL1}) // WEAPON_GUN: monsters
        EXPECT_GT(blows[nPos], 20) << EnumName(nPos);
}
