/*
 * Checks the random numbers and the conversion from floating point to whole numbers. A Dice
 * repeats its rolls after the same seed, and a test can put answers in front of them. Battle and
 * Game are separate dice that SeedAll seeds together. Trunc and Round take a number of any size
 * and stop at the limits of their type instead of overflowing.
 */
#include "core/dice.h"
#include "core/numbers.h"
#include <gtest/gtest.h>

TEST(Dice, SameSeedSameNumbers) {
    Dice dice(1);
    std::vector<int32_t> rolls;
    for (int i = 0; i < 8; ++i) rolls.push_back(dice.Roll(1, 100));
    // Fixed results, so a change of the generator or of the way its output is mapped to a range
    // fails here, even if the rolls stay fair.
    EXPECT_EQ(rolls, (std::vector{59, 47, 53, 74, 38, 61, 100, 100}));
    dice.Seed(1);
    EXPECT_EQ(dice.Roll(1, 100), rolls[0]);
}

TEST(Dice, BothBoundsAndNothingElse) {
    Dice dice(7);
    std::map<int32_t, int> seen;
    for (int i = 0; i < 30000; ++i) ++seen[dice.Roll(-1, 1)];
    EXPECT_EQ(seen.size(), 3);
    // 30000 rolls over three values make 10000 each. The usual spread is about 82, so 500 leaves
    // ample room for chance but not for a favoured bound.
    for (auto [roll, count] : seen) EXPECT_NEAR(count, 10000, 500) << roll;

    bool bLow = false, bHigh = false;
    for (int i = 0; i < 100; ++i) {
        // This range holds 2^32 values, one more than 32 bits can count. A size computed in 32
        // bits would wrap to 0.
        auto n = dice.Roll(INT32_MIN, INT32_MAX);
        (n < 0 ? bLow : bHigh) = true;
        auto f = dice.RollFloat(0.9f, 1.1f);
        EXPECT_TRUE(f >= 0.9f && f <= 1.1f);
    }
    EXPECT_TRUE(bLow && bHigh);
    EXPECT_EQ(dice.Roll(5, 5), 5);
    EXPECT_EQ(dice.Roll(5, 3), 5);
}

TEST(Dice, AnswersOfATest) {
    Dice::SeedAll(3);
    // Answers are used up in order and still drawn into the asked range: INT32_MAX becomes 10 in a
    // roll from 1 to 10. After the third, the seeded numbers begin.
    Dice::Battle().Answer({7, INT32_MAX, 0.5});
    EXPECT_EQ(Dice::Battle().Roll(1, 10), 7);
    EXPECT_EQ(Dice::Battle().Roll(1, 10), 10);
    EXPECT_EQ(Dice::Battle().RollFloat(0, 1), 0.5f);
    auto next = Dice::Battle().Roll(0, 1000000), game = Dice::Game().Roll(0, 1000000);
    EXPECT_NE(next, game);

    Dice::Battle().Answer({1});
    Dice::SeedAll(3);
    // The waiting answer 1 is gone, so seeding clears the queue. The roll equals next, which came
    // after three answers, so answers use up no seeded numbers.
    EXPECT_EQ(Dice::Battle().Roll(0, 1000000), next);
}

TEST(Numbers, SaturateAndRound) {
    constexpr double inf = std::numeric_limits<double>::infinity();
    struct {
        double f;
        int32_t trunc, round;
        int64_t trunc64;
    } cases[] = {
        {2.5, 2, 2, 2},
        {3.5, 3, 4, 3},
        {-2.5, -2, -2, -2},
        {-0.9, 0, -1, 0},
        {2147483646.9, 2147483646, INT32_MAX, 2147483646},
        {2147483648.0, INT32_MAX, INT32_MAX, 2147483648},
        {-2147483648.9, INT32_MIN, INT32_MIN, -2147483648},
        {1e300, INT32_MAX, INT32_MAX, INT64_MAX},
        {9223372036854775808.0, INT32_MAX, INT32_MAX, INT64_MAX},
        {-9223372036854775808.0, INT32_MIN, INT32_MIN, INT64_MIN},
        {inf, INT32_MAX, INT32_MAX, INT64_MAX},
        {-inf, INT32_MIN, INT32_MIN, INT64_MIN},
        {std::nan(""), 0, 0, 0},
    };
    // Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4 and -2.5 gives -2. Beyond the
    // limits the nearest limit is returned, and a value that is not a number gives 0.
    for (auto& c : cases) {
        EXPECT_EQ(Trunc(c.f), c.trunc) << c.f;
        EXPECT_EQ(Round(c.f), c.round) << c.f;
        EXPECT_EQ(Trunc<int64_t>(c.f), c.trunc64) << c.f;
    }
    EXPECT_EQ(Trunc(0.1f * 10), 1);
}
