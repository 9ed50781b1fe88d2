/*
 * Checks the number schemes of waves and dungeons and the codes of item types. Wave numbers carry
 * their group in the upper digits and the step in the lower ones, so most checks sit on the
 * borders between groups. Item codes are strings that are mapped to places, bits and grades, with
 * a special value for those that have none.
 */
#include "core/codes.h"
#include <gtest/gtest.h>

using namespace _Preset;

TEST(Codes, Waves) {
    using namespace MISSION_WAVEIDX;
    EXPECT_TRUE(IsFieldBossWave(MISSION_WAITING));
    EXPECT_EQ(GetBossWaveIdx(1203), 1299);
    for (int32_t step = 1; step <= 6; ++step) {
        // The steps run in a ring of six: 1206 is followed by 1201, and the one before 1201 is
        // 1206 again.
        auto next = GetFieldNextWaveIdx(1200 + step);
        EXPECT_EQ(next, step < 6 ? 1201 + step : 1201);
        EXPECT_EQ(GetFieldBeforeWaveIdx(next), 1200 + step);
    }
    EXPECT_EQ(GetDungeonStartWaveIdx(3), 103000);
    // Dungeon 3 starts at 100000 + 3 * 1000, and the lower three digits do not count on the way
    // back.
    EXPECT_EQ(GetDungeonIdx(103004), 3);
    EXPECT_EQ(GetBossDungeonIdx(GetBossDungeonStartWaveIdx(4)), 4);
    EXPECT_TRUE(IsTimeBossDungeon(202500) && !IsTimeBossDungeon(302500) && !IsTimeBossDungeon(203000));
    EXPECT_TRUE(IsDragonRaid(204000) && IsWorldBossDungeon(203999));
    EXPECT_TRUE(Util::IsPVPWinWaveIdx(2, 102));
    for (int32_t n : {100, 199, 900, 999}) EXPECT_TRUE(Util::IsEndWaveIdx(n)) << n;
    for (int32_t n : {99, 200, 899, 1000}) EXPECT_FALSE(Util::IsEndWaveIdx(n)) << n;
}

TEST(Codes, ItemTypes) {
    using namespace VDL_ITEM_TYPE;
    EXPECT_EQ(ToEquipPos("VD-01-19"), ITEM_EQUIPPOS::BELT);
    EXPECT_EQ(ToEquipPos(HEALSTONE), ITEM_EQUIPPOS::NOT_EQUIPPED);
    EXPECT_EQ(ToBit(HEALSTONE), VDL_ITEM_BIT::NONE);
    EXPECT_TRUE(IsArmorItem("VD-02-17") && !IsArmorItem(WEAPON02) && !IsArmorItem(MATERIAL));
    EXPECT_TRUE(Util::IsCheckEquipTypeEquipPos(RING, ITEM_EQUIPPOS::RING));
    // HEALSTONE maps to NOT_EQUIPPED, as shown above, so a plain comparison would say yes. The
    // check has to refuse it all the same.
    EXPECT_FALSE(Util::IsCheckEquipTypeEquipPos(HEALSTONE, ITEM_EQUIPPOS::NOT_EQUIPPED));
    EXPECT_EQ(Util::GetEquipPos("01-00-00"), ITEM_EQUIPPOS::DECAL3);
    EXPECT_EQ(Util::GetEquipPos(RING), ITEM_EQUIPPOS::UNKNOWN);
    EXPECT_TRUE(PLANE_CLASS::isBuilding(4096) && !PLANE_CLASS::isShip(2048));
    EXPECT_EQ(ITEM_LOG_TYPE::GACHA_BUY, "GACHA_BUY");

    struct {
        const char* stars;
        int32_t grade;
    } cases[] = {{"5s", 6}, {"6", 7}, {"4", 4}, {"", 0}, {"many", 0}};
    for (auto& c : cases) EXPECT_EQ(Util::ItemStart2Grade(c.stars), c.grade) << c.stars;
}
