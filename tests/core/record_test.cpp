// Member tables, the indexed bytes and the views over them.
#include "core/record_forms.h"
#include "core/record_registry.h"
#include "core/record_view.h"
#include "record_samples.h"
#include <gtest/gtest.h>

namespace {
using namespace samples;
using record::Error, record::FromBytes, record::InfoOf, record::RecordView, record::ToBytes;

// Up to three bytes at the end that do not fill a number are left out. Text shows up as a number
// too: "wide" is 0x65646977 in little-endian order, or 1701079415.
std::string Hex(const Bytes& bytes) { // as 32-bit numbers, which most values are
    std::string s;
    for (size_t i = 0; i + 4 <= bytes.size(); i += 4) {
        int32_t n;
        std::memcpy(&n, &bytes[i], 4);
        s += (i ? " " : "") + std::to_string(n);
    }
    return s;
}

// Only exceptions of type E are turned into their message; others go on and fail the test. If
// nothing is thrown, the fixed text makes the comparison fail in a readable way.
template <class E> std::string Message(auto f) {
    try {
        f();
    } catch (const E& e) { return e.what(); }
    return "nothing was thrown";
}

TEST(Record, TableKnowsIndicesKeysAndBases) {
    // Prints the name and the last index, then index, name and key of each member, with "-" where
    // there is no key.
    auto list = [](const record::Info& info) {
        std::string s = std::string(info.name) + " " + std::to_string(info.last);
        for (auto& m : info.members) s += " " + std::to_string(m.index) + m.name + "=" + (m.key ? m.key : "-");
        return s;
    };
    // Members of the base come first and keep their indices. GAP(2) skips 2 and 3, so fSize gets
    // 4.
    EXPECT_EQ(list(InfoOf<Wheel>()), "Wheel 4 0nCnt=c 1szName=n 4fSize=fSize");
    // UNSTORED takes nCnt out of the table but does not move the others up: index 0 stays empty.
    EXPECT_EQ(list(InfoOf<Slot>()), "Slot 2 1szName=n 2part=part");
    EXPECT_EQ(list(InfoOf<_Preset::BasePacket>()), "BasePacket 0");
    EXPECT_EQ(InfoOf<Everything>().Find("szOwn")->key, nullptr);
    EXPECT_EQ(InfoOf<Everything>().Find("nUnstored"), nullptr);
    // Comparing addresses is enough, as a record type has a single Info.
    EXPECT_EQ(InfoOf<Wheel>().base, &InfoOf<Part>());
}

TEST(Record, RegistryHoldsAClosedList) {
    auto records = record::Registry::Of<Part, Wheel>();
    EXPECT_EQ(records.Find("Wheel"), &InfoOf<Wheel>());
    // The lookup goes by the actual class of the object, and an unlisted class is not replaced by
    // a listed base: Slot below is not found although Part is.
    EXPECT_EQ(records.Find(*Make<Wheel>()), &InfoOf<Wheel>());
    EXPECT_EQ(records.Find("Slot"), nullptr);
    EXPECT_EQ(records.Find(*Make<Slot>()), nullptr);
    EXPECT_THROW((record::Registry::Of<Part, Part>()), std::logic_error);
}

TEST(Record, BytesFollowTheLayout) {
    Wheel wheel;
    wheel.nCnt = 5;
    wheel.szName = "wide";
    wheel.fSize = 0;
    // size, last index, offsets with a gap of two, values
    EXPECT_EQ(Hex(ToBytes(wheel)), "44 4 28 32 0 0 40 5 4 1701079415 0");
    EXPECT_EQ(Hex(ToBytes(_Preset::BasePacket())), "12 0 0"); // no members
    // A null record is just -1 in place of its size.
    EXPECT_EQ(Hex(ToBytes(Ptr<Part>())), "-1");
    EXPECT_EQ(Hex(ToBytes(Dict<int32_t, Ptr<Part>>{{7, nullptr}})), "1 7 -1");

    // A derived record in a member of its base's type is cut to the base's members.
    Slot slot;
    slot.szName = "";
    slot.part = Make<Wheel>(wheel);
    // The nested record starts at 24 with its own size of 28 and ends with the outer one at 52.
    // Its offsets 16 and 20 count from its own start, not from that of the Slot, so it can be
    // moved as a block.
    EXPECT_EQ(Hex(ToBytes(slot)), "52 2 0 20 24 0 28 1 16 20 5 4 1701079415");

    Bytes used(100, 0xEE); // what was in a buffer never shows through a gap
    record::Write(used, InfoOf<Wheel>(), wheel);
    EXPECT_EQ(used, ToBytes(wheel));
}

TEST(Record, EverythingComesBack) {
    auto all = Filled();
    auto bytes = ToBytes(*all);
    auto back = FromBytes<Everything>(bytes);
    EXPECT_EQ(ToBytes(*back), bytes);
    EXPECT_EQ(back->nLong, all->nLong);
    EXPECT_EQ(back->when, all->when);
    EXPECT_EQ(back->texts, all->texts);
    EXPECT_TRUE(back->texts[1].isNull() && !back->texts[2].isNull());
    EXPECT_TRUE(back->shelves.get("high").isNull());
    EXPECT_EQ(back->counts.get(-5), 2);
    EXPECT_EQ(back->shelves.get("low").get(Colour::Red)->szName, "three");

    Everything nothing; // null everywhere, and it replaces what was there
    // Read fills an existing record, so every former value has to give way to null; none may
    // survive because the bytes hold nothing for it.
    record::Read(ToBytes(nothing), InfoOf<Everything>(), *back);
    EXPECT_TRUE(back->szText.isNull() && back->numbers.isNull() && back->counts.isNull() && !back->part);
    EXPECT_FALSE(FromBytes<Part>(ToBytes(Ptr<Part>())));
}

TEST(Record, UnionsKeepTheClass) {
    auto back = FromBytes<Everything>(ToBytes(*Filled()));
    EXPECT_EQ(Cast<Circle>(back->shapes.get(1))->fRadius, 2);
    EXPECT_EQ(back->shapes.get(2), nullptr);
    EXPECT_TRUE(Cast<Square>(back->shapes.get(3))); // a class without a record goes as its base

    // The static type is Ptr<Shape>, so the writer has to find the case from the object, and Line
    // is not among them.
    Ptr<Shape> line = Make<Line>();
    EXPECT_EQ(Message<Error>([&] { ToBytes(line); }), "Unknown subtype of Union:samples.Line");
    auto bytes = ToBytes(Ptr<Shape>(Make<Circle>()));
    // Byte 8 is the first letter of the stored class name, which becomes "Xircle".
    bytes[8] = 'X';
    EXPECT_EQ(Message<Error>([&] { FromBytes<Ptr<Shape>>(bytes); }), "Unknown unionKey type of Union: Xircle");
}

TEST(Record, DamagedTextIsMended) {
    Part part;
    // The literal is split because b is a hex digit and would otherwise join the escape. A stray
    // byte and a character cut off after two of its three bytes each become one replacement mark.
    part.szName = "a\xFF"
                  "b\xEA\xB0";
    EXPECT_EQ(FromBytes<Part>(ToBytes(part))->szName, "a\uFFFDb\uFFFD");
}

TEST(Record, ErrorsNameThePlace) {
    auto bytes = ToBytes(*NewPart(1, "abc"));
    bytes.at(20) = 100; // the text's count
    // Only the first 31 characters are compared, up to and including the space after 100, so the
    // rest of the message may change freely.
    EXPECT_EQ(Message<Error>([&] { FromBytes<Part>(bytes); }).substr(0, 31), "Part.szName has a count of 100 ");
    auto dict = ToBytes(Dict<int32_t, int32_t>{{1, 1}, {2, 2}});
    // Count, key and value take 12 bytes, so the second key starts here and becomes 1 like the
    // first.
    dict.at(12) = 1;
    EXPECT_EQ(Message<Error>([&] { FromBytes<Dict<int32_t, int32_t>>(dict); }), "has a key twice");
    // A thousand million nanoseconds make a full second, one more than the fraction may hold.
    EXPECT_THROW(FromBytes<DateTime>(ToBytes(DateTime{1, 1'000'000'000})), Error);
}

TEST(RecordView, ReadsWithoutChanging) {
    auto all = Filled();
    auto bytes = ToBytes(*all), before = bytes;
    RecordView<Everything> view(bytes);
    EXPECT_EQ(view.get<&Everything::nLong>(), all->nLong);
    EXPECT_EQ(view.get<&Everything::colour>(), Colour::Blue);
    EXPECT_EQ(view.get<&Everything::when>(), all->when);
    EXPECT_EQ(view.get<&Everything::szText>(), all->szText);
    EXPECT_EQ(view.get<&Everything::part>().get<&Part::nCnt>(), 1);
    // Reading numbers, texts and nested views is no change, so the bytes come out exactly as they
    // went in.
    EXPECT_FALSE(view.changed());
    EXPECT_EQ(view.ToBytes(), before);
    auto null = ToBytes(Ptr<Part>());
    EXPECT_FALSE(RecordView<Part>(null));
}

TEST(RecordView, NumbersAreSetInTheCallersBytes) {
    auto bytes = ToBytes(*Filled());
    RecordView<Everything> view(bytes);
    // A number keeps its size, so it is written straight into the bytes without moving any offset.
    // That is why changed() stays false, and why the caller sees the new value in his own buffer,
    // even from the nested view.
    view.set<&Everything::nInt>(77);
    view.get<&Everything::part>().set<&Part::nCnt>(78);
    EXPECT_FALSE(view.changed());
    EXPECT_EQ(FromBytes<Everything>(bytes)->nInt, 77);
    EXPECT_EQ(FromBytes<Everything>(bytes)->part->nCnt, 78);
}

TEST(RecordView, ChangesClimbToTheOutermostView) {
    auto all = Filled();
    // Each case makes the same change to the view and to the plain record, whose fresh bytes are
    // the expected result. Getting a list already counts as a change, because the caller receives
    // one he can modify.
    struct {
        const char* what;
        void (*change)(RecordView<Everything>&, Everything&);
    } cases[] = {
        {"a text", [](auto& v, auto& r) { v.template set<&Everything::szText>(r.szText = "new"); }},
        {"a list, only read", [](auto& v, auto&) { v.template get<&Everything::parts>(); }},
        {"inside a list",
         [](auto& v, auto& r) { v.template get<&Everything::parts>()[0]->nCnt = r.parts[0]->nCnt = 5; }},
        {"a nested text",
         [](auto& v, auto& r) {
             v.template get<&Everything::part>().template set<&Part::szName>(r.part->szName = "n");
         }},
        {"a record", [](auto& v, auto& r) { v.template set<&Everything::part>(r.part = NewPart(9, "nine")); }},
        {"no record", [](auto& v, auto& r) { v.template set<&Everything::part>(r.part = nullptr); }},
    };
    for (auto& c : cases) {
        auto bytes = ToBytes(*all);
        RecordView<Everything> view(bytes);
        // The record is not reset between cases, so each starts from bytes that include the
        // changes of the former ones.
        c.change(view, *all);
        EXPECT_TRUE(view.changed()) << c.what;
        EXPECT_EQ(view.ToBytes(), ToBytes(*all)) << c.what; // as if written anew
    }
}

// A message travels so in an envelope that knows only what all messages have.
TEST(RecordView, ARecordSetAsAViewKeepsAllItsBytes) {
    Wheel wheel;
    wheel.fSize = 2;
    auto message = ToBytes(wheel), envelope = ToBytes(Slot());
    RecordView<Slot> view(envelope);
    // A Wheel held as a record would be cut to the members of Part here; as a view it keeps its
    // bytes whole, fSize included.
    view.set<&Slot::part>(RecordView<Wheel>(message));
    auto written = view.ToBytes();
    RecordView<Slot> back(written);
    // A new text forces the outer record to be written anew, which must still copy the nested
    // bytes unaltered.
    back.set<&Slot::szName>("changed");
    EXPECT_EQ(back.get<&Slot::part>().ToBytes(), message);
    auto again = back.ToBytes();
    // part has the highest index of Slot, so its bytes come last.
    EXPECT_TRUE(std::ranges::equal(std::span(again).last(message.size()), message));

    auto null = ToBytes(Ptr<Part>());
    back.set<&Slot::part>(RecordView<Part>(null));
    EXPECT_FALSE(back.get<&Slot::part>());
    EXPECT_FALSE(back.Copy()->part);
}

TEST(RecordView, ANestedViewOutlivesItsReplacement) {
    auto bytes = ToBytes(*Filled());
    RecordView<Everything> view(bytes);
    auto former = view.get<&Everything::part>();
    // Replaced twice, so that the former view must hold on to its bytes through more than the
    // latest change.
    view.set<&Everything::part>(NewPart(8, "eight"));
    view.set<&Everything::part>(NewPart(9, "nine"));
    EXPECT_EQ(former.get<&Part::nCnt>(), 1);
    EXPECT_EQ(view.Copy()->part->nCnt, 9);
}

// Stored by a program whose Wheel ended, or went on, elsewhere.
TEST(RecordView, OlderAndNewerBytes) {
    auto older = ToBytes(*NewPart(3, "abc"));
    Wheel expected;
    expected.nCnt = 3;
    expected.szName = "abc";
    RecordView<Wheel> view(older);
    // The bytes end at index 1 and fSize has index 4, so it reads as 0. Writing brings them up to
    // the full table of Wheel.
    EXPECT_EQ(view.get<&Wheel::fSize>(), 0);
    EXPECT_EQ(view.ToBytes(), ToBytes(expected));
    view.set<&Wheel::fSize>(expected.fSize = 4);
    EXPECT_EQ(view.ToBytes(), ToBytes(expected));

    auto newer = ToBytes(expected);
    RecordView<Part> part(newer);
    // While nothing changes, bytes with more members than Part knows pass through whole. Once a
    // text is set, the record is written from the table of Part and fSize is dropped.
    EXPECT_EQ(part.ToBytes(), newer);
    part.set<&Part::szName>("ab");
    EXPECT_EQ(part.ToBytes(), ToBytes(*NewPart(3, "ab")));
}

TEST(RecordView, ANumberTheNestedBytesLackIsNotLost) {
    Slot slot;
    slot.part = NewPart(1, "x");
    auto bytes = ToBytes(slot);
    int32_t nothing = 0;
    // The Slot header takes 20 bytes and the null text 4, so the nested record starts at 24 and
    // its first offset lies at 32.
    std::memcpy(&bytes.at(32), &nothing, 4); // no offset for the nested nCnt
    RecordView<Slot> view(bytes);
    auto part = view.get<&Slot::part>();
    EXPECT_EQ(part.get<&Part::nCnt>(), 0);
    // There is no place in the bytes to put this number, so it cannot be set directly as others
    // are; it still has to reach the outer view.
    part.set<&Part::nCnt>(6);
    EXPECT_EQ(view.Copy()->part->nCnt, 6);
}

TEST(RecordView, ADamagedListSpoilsNothingElse) {
    auto all = Filled();
    auto bytes = ToBytes(*all);
    auto damage = [](Bytes& b) {
        int32_t at, count = INT32_MAX;
        // Looks up where the list starts in the offset table, which begins at byte 8 with four
        // bytes per index, and then overwrites the count that stands first there.
        std::memcpy(&at, &b.at(8 + 4 * size_t(InfoOf<Everything>().Find("parts")->index)), 4);
        std::memcpy(&b.at(size_t(at)), &count, 4);
    };
    damage(bytes);
    RecordView<Everything> view(bytes);
    // Tried twice, because a failed first read must not leave a half-read list behind for the
    // second to return.
    for (int tries = 0; tries < 2; ++tries) EXPECT_THROW(view.get<&Everything::parts>(), Error);
    EXPECT_TRUE(view.changed());
    view.set<&Everything::szText>(all->szText = "new");
    auto expected = ToBytes(*all);
    // The damaged list is carried over as it stands, so the expected bytes need the same damage.
    damage(expected);
    EXPECT_EQ(view.ToBytes(), expected);
}

// A buffer can hold more than its values: writers of old left parts of former ones behind.
TEST(RecordView, OldRemainsAreNotCarriedAlong) {
    auto bytes = ToBytes(*NewPart(3, "secret"));
    int32_t count = 1;
    std::memcpy(&bytes.at(20), &count, 4); // the text is "s" now, with the rest behind it
    RecordView<Slot> view(bytes);          // which lacks an index and so writes itself anew
    auto written = view.ToBytes();
    EXPECT_EQ(std::string(written.begin(), written.end()).find("ecret"), std::string::npos);
    EXPECT_EQ(view.Copy()->szName, "s");
}
}
