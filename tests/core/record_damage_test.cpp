// Damaged bytes end in record::Error or in some other record, never in a crash or in memory that they don't account
// for.
#include "core/record_forms.h"
#include "core/record_view.h"
#include "record_samples.h"
#include <chrono>
#include <gtest/gtest.h>
#include <sys/resource.h>

namespace {
using namespace samples;

void Try(record::Bytes bytes) {
    try {
        auto r = record::FromBytes<Everything>(bytes);
        if (r) record::ToBytes(*r);
    } catch (const record::Error&) {}
    try {
        record::RecordView<Everything> view(bytes);
        if (!view) return;
        view.get<&Everything::szText>();
        if (auto part = view.get<&Everything::part>()) part.set<&Part::szName>("x");
        view.get<&Everything::shelves>();
        view.set<&Everything::nInt>(5);
        view.ToBytes();
    } catch (const record::Error&) {}
}

#ifdef __SANITIZE_ADDRESS__ // which keeps what was freed
constexpr long kMemory = 1000;
#else
constexpr long kMemory = 20;
#endif
long MostMemory() { // ever used, in MB
    rusage u;
    getrusage(RUSAGE_SELF, &u);
    return u.ru_maxrss / 1024;
}

TEST(RecordDamage, CutsAndLies) {
    auto whole = record::ToBytes(*Filled());
    auto memory = MostMemory();
    for (size_t i = 0; i < whole.size(); ++i) {
        Try({whole.begin(), whole.begin() + long(i)});
        for (int32_t lie : {-2, -1, 0, 1, 12, 100, int32_t(whole.size()), INT32_MAX / 8, INT32_MAX, INT32_MIN}) {
            auto bytes = whole;
            std::memcpy(&bytes[i], &lie, std::min<size_t>(4, bytes.size() - i));
            Try(bytes);
        }
    }
    EXPECT_LT(MostMemory() - memory, kMemory);
}

TEST(RecordDamage, ChanceChanges) {
    using namespace std::chrono;
    auto end = steady_clock::now() + (getenv("LANTERN_LONG_TESTS") ? seconds(60) : milliseconds(200));
    auto whole = record::ToBytes(*Filled());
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
        Try(bytes);
    }
}

// Offsets that all lead to one value would let a few bytes stand for any number of records.
TEST(RecordDamage, ValuesDoNotShareBytes) {
    auto bytes = record::ToBytes(*NewPart(1, "abc"));
    bytes.at(12) = bytes.at(8);
    EXPECT_THROW(record::FromBytes<Part>(bytes), record::Error);
    EXPECT_THROW(record::RecordView<Part>{bytes}, record::Error);
}
}
