/*
 * Deals out numbers from three separately seeded streams that live for the whole program. The
 * first use of one creates them all from the system's random device; SeedAll then makes them
 * repeatable. A roll takes a prepared answer if there is one and otherwise advances its stream.
 */
#include "dice.h"
#include <random>

namespace {
struct Streams {
    Dice game{0}, battle{0}, show{0};
    Streams() {
        std::random_device device;
        Seed(uint64_t(device()) << 32 | device());
    }
    void Seed(uint64_t nSeed) {
        // Seed 7 gives the streams 7, 8 and 9.
        game.Seed(nSeed);
        battle.Seed(nSeed + 1);
        show.Seed(nSeed + 2);
    }
};
Streams& All() {
    static Streams streams;
    return streams;
}
}

Dice& Dice::Game() { return All().game; }
Dice& Dice::Battle() { return All().battle; }
Dice& Dice::Show() { return All().show; }
void Dice::SeedAll(uint64_t nSeed) { All().Seed(nSeed); }

void Dice::Seed(uint64_t nSeed) {
    m_nState = nSeed;
    m_nState = Next(); // neighbouring seeds must not give the same numbers one step apart
    // Prepared answers don't outlive a new seed.
    m_answers.clear();
}

void Dice::Answer(std::initializer_list<double> answers) {
    m_answers.insert(m_answers.end(), answers.begin(), answers.end());
}

// SplitMix64 by Sebastiano Vigna: a counter, well stirred.
uint64_t Dice::Next() {
    uint64_t z = m_nState += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    return z ^ z >> 31;
}

int32_t Dice::Roll(int32_t nMin, int32_t nMax) {
    // With no choice, neither an answer nor a number is used up.
    if (nMax <= nMin) return nMin;
    if (!m_answers.empty()) {
        auto answer = std::clamp<double>(m_answers.front(), nMin, nMax);
        m_answers.erase(m_answers.begin());
        return static_cast<int32_t>(answer);
    }
    // Numbers from the last, incomplete round would favour the low results.
    uint64_t sides = uint64_t(int64_t(nMax) - nMin) + 1, fair = UINT64_MAX - UINT64_MAX % sides, n;
    // 64 bits hold even the 4294967296 sides of the full int32_t range.
    do n = Next();
    while (n >= fair);
    return static_cast<int32_t>(nMin + int64_t(n % sides));
}

float Dice::RollFloat(float fMin, float fMax) {
    if (!m_answers.empty()) {
        auto answer = std::clamp<double>(m_answers.front(), fMin, std::max(fMin, fMax));
        m_answers.erase(m_answers.begin());
        return static_cast<float>(answer);
    }
    // The upper 24 bits run from 0 to last, so the quotient reaches both 0 and 1.
    constexpr double last = (1 << 24) - 1;
    return static_cast<float>(fMin + (double(fMax) - fMin) * (double(Next() >> 40) / last));
}
