// Damaged bytes must end in record::Error or in some other value, never in a crash or in memory that they don't account
// for. Hands every reader copies that are cut off, that lie about a number, and that chance has changed: for a moment,
// or for a minute in long tests.
#pragma once
#include "core/record.h"
#include <chrono>
#include <gtest/gtest.h>
#include <sys/resource.h>

inline long MostMemory() { // ever used, in MB
    rusage u;
    getrusage(RUSAGE_SELF, &u);
    return u.ru_maxrss / 1024;
}

template <class... Readers> void TryDamaged(const Bytes& whole, const Readers&... readers) {
    using namespace std::chrono;
    auto tryOne = [](const Bytes& bytes, auto& reader) {
        try {
            reader(bytes);
        } catch (const record::Error&) {}
    };
    auto tryAll = [&](const Bytes& bytes) { (tryOne(bytes, readers), ...); };

    tryAll(whole);
    auto memory = MostMemory();
    for (size_t i = 0; i < whole.size(); ++i) {
        tryAll({whole.begin(), whole.begin() + long(i)});
        for (int32_t lie : {-2, -1, 0, 1, 12, 100, int32_t(whole.size()), INT32_MAX / 8, INT32_MAX, INT32_MIN}) {
            auto bytes = whole;
            std::memcpy(&bytes[i], &lie, std::min<size_t>(4, bytes.size() - i));
            tryAll(bytes);
        }
    }
#ifdef __SANITIZE_ADDRESS__ // which keeps what was freed
    EXPECT_LT(MostMemory() - memory, 1000);
#else
    EXPECT_LT(MostMemory() - memory, 20);
#endif

    auto end = steady_clock::now() + (getenv("LANTERN_LONG_TESTS") ? seconds(60) : milliseconds(200));
    uint64_t chance = 1;
    auto roll = [&](size_t n) {
        return size_t((chance = chance * 6364136223846793005 + 1442695040888963407) >> 33) % n;
    };
    while (steady_clock::now() < end) {
        auto bytes = whole;
        for (auto n = 1 + roll(8); n--;) {
            auto at = roll(bytes.size()), from = roll(bytes.size());
            switch (roll(4)) {
            case 0: bytes[at] = uint8_t(roll(256)); break;
            case 1: bytes[at] ^= uint8_t(1 << roll(8)); break;
            case 2:
                std::memmove(&bytes[at], &bytes[from], std::min(roll(64), bytes.size() - std::max(at, from)));
                break;
            case 3: bytes.resize(1 + roll(bytes.size())); break;
            }
        }
        tryAll(bytes);
    }
}
