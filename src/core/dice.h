// Chance. The same seed gives the same numbers on every machine.
#pragma once
#include <cstdint>
#include <vector>

class Dice {
public:
    // Each use has its own row of numbers, so what is only seen or heard never changes how a battle ends.
    static Dice& Game();   // rewards, offers, names
    static Dice& Battle(); // hits, criticals, drops
    static Dice& Show();   // which sound, which gesture
    static void SeedAll(uint64_t nSeed);

    explicit Dice(uint64_t nSeed) { Seed(nSeed); }
    void Seed(uint64_t nSeed);
    int32_t Roll(int32_t nMin, int32_t nMax); // both included
    float RollFloat(float fMin, float fMax);  // both included

    // For tests: what the next rolls answer. An answer outside of a roll's bounds counts as the nearest one inside.
    void Answer(std::initializer_list<double> answers);

private:
    uint64_t Next();
    uint64_t m_nState;
    std::vector<double> m_answers;
};
