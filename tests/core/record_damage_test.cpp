/*
 * Feeds damaged bytes of a filled record to the full reader and to the view, which may refuse them
 * with an error or read them.
 */
#include "../damage.h"
#include "core/record_view.h"
#include "record_samples.h"

namespace {
using namespace samples;

TEST(RecordDamage, IsRefusedOrRead) {
    TryDamaged(
        record::ToBytes(*Filled()),
        [](const Bytes& bytes) {
            if (auto r = record::FromBytes<Everything>(bytes)) record::ToBytes(*r);
        },
        [](Bytes bytes) {
            // The view writes numbers into the bytes it stands on, so this callback takes its own
            // copy.
            record::RecordView<Everything> view(bytes);
            if (!view) return;
            view.get<&Everything::szText>();
            if (auto part = view.get<&Everything::part>()) part.set<&Part::szName>("x");
            view.get<&Everything::shelves>();
            view.set<&Everything::nInt>(5);
            view.ToBytes();
        });
}

// Offsets that all lead to one value would let a few bytes stand for any number of records.
TEST(RecordDamage, ValuesDoNotShareBytes) {
    auto bytes = record::ToBytes(*NewPart(1, "abc"));
    // Bytes 8 and 12 begin the offsets of nCnt and szName; now both say 16.
    bytes.at(12) = bytes.at(8);
    EXPECT_THROW(record::FromBytes<Part>(bytes), record::Error);
    EXPECT_THROW(record::RecordView<Part>{bytes}, record::Error);
}
}
