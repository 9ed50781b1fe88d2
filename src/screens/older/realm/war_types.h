// The kinds of battle at the places of the realm war.
#pragma once
#include "texts/realm.h"
#include <cstdint>
#include <iterator>

namespace KVR7 {

struct WarType {
    const char* szPicture;
    int32_t nNameIdx; // -1: it is known by its picture alone
};

inline constexpr WarType kWarTypes[] = {{"RVR_Match_AirSuperiority", Say::LastOnesStanding},
                                        {"RVR_Match_OneBombing", Say::StormTheGate},
                                        {"RVR_Match_BothBombing", Say::GateAgainstGate},
                                        {"RVR_Match_SuddenDeath", -1},
                                        {"RVR_Match_BombingFlag", Say::CarryTheFlame}};

constexpr WarType WarTypeOf(int32_t n) { return n >= 0 && n < std::ssize(kWarTypes) ? kWarTypes[n] : WarType{"", -1}; }
}
