/*
 * Checks the value types Text, Ptr, List and Dict. Small cases spell out how null differs from
 * empty, who owns a record and what a lookup of an absent key gives. List and Dict then go through
 * thousands of pseudo-random changes beside a standard vector, and both sides must agree after
 * each step. The seeds are fixed, so a failure comes back at the same step. Thing counts its
 * living instances, which shows whether the containers and pointers let go of what they held.
 */
#include "core/record.h"
#include "core/record_tables.h"
#include <gtest/gtest.h>
#include <numeric>

namespace {

RECORD(Thing) {
    int32_t FIELD(nCnt);
    // The copy constructor delegates to the one that counts, so copies are counted as well. The
    // counter is shared by the whole process, not reset for each test.
    static inline int s_nAlive = 0;
    explicit Thing(int n = 0) : nCnt(n) { ++s_nAlive; }
    Thing(const Thing& o) : Thing(o.nCnt) {}
    ~Thing() { --s_nAlive; }
};
RECORD(Tool, Thing) { Text FIELD(szName); };
RECORD_TABLES(Thing, Tool);

// The fixed underlying type makes it legal to hold numbers without a name, which the Dict test
// does with Slot(n - 100).
enum class Slot : int32_t { Hand = 1, Head = -2 };

TEST(Values, TextComparesLikeAStringAndKnowsNull) {
    Text none, empty = "", abc = "abc";
    const char* missing = nullptr;
    EXPECT_TRUE(none.isNull() && Text(missing).isNull() && !empty.isNull());
    // Comparison doesn't tell null from empty; isNull() alone does.
    EXPECT_TRUE(none == "" && none == empty && abc == "abc" && abc == std::string_view("abc") && "abc" == abc);
    EXPECT_EQ(none + "x" + abc, "xabc");
    // Appending to a null text makes it an ordinary one.
    none += "x";
    EXPECT_FALSE(none.isNull());
    abc.clear();
    EXPECT_TRUE(abc == "" && !abc.isNull());
    abc = nullptr;
    EXPECT_TRUE(abc.isNull());
    // This is a check at compile time: the two branches find a common type only if a literal
    // converts to Text and a Text doesn't convert back.
    EXPECT_EQ((true ? Text("a") : "b"), "a");
}

TEST(Values, PtrSharesARecordUntilTheLastOwnerGoes) {
    {
        auto tool = Make<Tool>();
        Ptr<Thing> thing = tool;
        Ptr<Thing> none;
        EXPECT_TRUE(thing == tool && thing == tool.get() && none == nullptr && thing != nullptr && !none);
        EXPECT_EQ(Cast<Tool>(thing), tool);
        // A cast to a type that the record doesn't have gives null instead of throwing.
        EXPECT_FALSE(Cast<Tool>(Make<Thing>()));
        auto copy = Make<Tool>(*tool); // a copy starts with owners of its own
        // The first Tool lives on through thing and the second through copy, which makes 2.
        tool = nullptr;
        EXPECT_EQ(Thing::s_nAlive, 2);
        // Here thing is the last owner of its record. Assigning it to itself must not let the
        // record go before taking it again.
        thing = std::as_const(thing);
        EXPECT_TRUE(thing);
    }
    EXPECT_EQ(Thing::s_nAlive, 0);
}

TEST(Values, ListKnowsNullFromEmpty) {
    // Plain empty braces would call the default constructor and give a null list, so the empty
    // initializer list is spelled out.
    List<int32_t> none, empty{std::initializer_list<int32_t>{}};
    EXPECT_TRUE(none.isNull() && !empty.isNull() && empty.empty() && none == empty);
    // A copy keeps the difference between null and empty.
    EXPECT_TRUE(!List<int32_t>(empty).isNull() && List<int32_t>(none).isNull());
    for (int i : none) FAIL() << i;
    // clear() turns a null list into an empty one, while reset() further down makes it null again.
    none.clear();
    EXPECT_FALSE(none.isNull());
    none.push_back(1);
    none.reset();
    EXPECT_TRUE(none.isNull());
}

// Makes the same random change to a List and a vector and compares them after each one. The
// caller's item(i) supplies the value for step i, so each kind of element meets the same sequence
// of changes.
template <class T> void CheckListAgainstVector(auto item) {
    List<T> list;
    std::vector<T> expected;
    uint32_t chance = 1;
    // The low bits of such a generator repeat after a short while, so the lowest 8 are dropped.
    // The multiplication wraps at 32 bits by design.
    auto roll = [&](size_t n) { return size_t((chance = chance * 1664525 + 1013904223) >> 8) % n; };
    for (int i = 0; i < 3000; ++i) {
        // at may equal the size, which means the end. count is cut to what is left: with 5 items
        // and at = 4, at most 1 can be erased.
        size_t at = roll(expected.size() + 1), count = std::min(roll(4), expected.size() - at);
        switch (roll(6)) {
        case 0:
        case 1:
            list.push_back(item(i));
            expected.push_back(item(i));
            break;
        case 2:
            list.insert(list.begin() + at, item(i));
            expected.insert(expected.begin() + long(at), item(i));
            break;
        case 3:
            list.erase(list.begin() + at, list.begin() + at + count);
            expected.erase(expected.begin() + long(at), expected.begin() + long(at + count));
            break;
        case 4:
            // Adds a copy of the list's own first item. T(...) makes the copy before push_back
            // runs, so growing can't pull the source away.
            list.push_back(T(list.empty() ? item(i) : list[0]));
            expected.push_back(expected.empty() ? item(i) : expected[0]);
            break;
        case 5: list = List<T>(list); break;
        }
        ASSERT_TRUE(std::equal(list.begin(), list.end(), expected.begin(), expected.end())) << i;
    }
    list.resize(3);
    // Item 4 can't be left from before, as the list was cut to 3 items. Growing must fill it with
    // a default value.
    list.resize(5);
    EXPECT_EQ(list[4], T());
}

TEST(Values, ListHoldsItsItemsThroughEveryChange) {
    CheckListAgainstVector<int32_t>([](int i) { return i; });
    CheckListAgainstVector<Text>(
        [](int i) { return Text(std::string(size_t(i % 30), 'a') + std::to_string(i)); }); // short and long
    CheckListAgainstVector<Ptr<Thing>>([](int i) {
        static auto t = Make<Thing>();
        // Every third item is null and the others share one record, so its owners are counted up
        // and down all the time.
        return i % 3 ? t : nullptr;
    });
    CheckListAgainstVector<List<Text>>([](int i) { return List<Text>{"a", std::to_string(i)}; });
    // The lists are gone; the one Thing left is the static t in the lambda above.
    EXPECT_EQ(Thing::s_nAlive, 1);
}

TEST(Values, ListWorksWithStandardAlgorithms) {
    List<int32_t> list{3, 1, 2, 1};
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (List<int32_t>{1, 1, 2, 3}));
    EXPECT_EQ(std::accumulate(list.begin(), list.end(), 0), 7);
    EXPECT_EQ(std::find(list.begin(), list.end(), 2) - list.begin(), 2);
    EXPECT_EQ(EraseIf(list, [](int n) { return n == 1; }), 2u);
    EXPECT_EQ(list, (List<int32_t>{2, 3}));
    EXPECT_TRUE(list.contains(3) && !list.contains(1));
    List<Text> texts{"b", "a rather long text that lies elsewhere", "a"};
    std::sort(texts.begin(), texts.end());
    EXPECT_EQ(texts.back(), "b");
}

// The expected order is kept in a plain vector: a new key goes to the end, a known key keeps its
// place, and an erased key closes the gap.
template <class K> void CheckDictAgainstList(auto key) {
    Dict<K, Text> dict;
    std::vector<std::pair<K, Text>> expected;
    uint32_t chance = 7;
    for (int i = 0; i < 6000; ++i) {
        // One number gives both choices: the key, 0 to 199, from bit 8 up, and the action, 0 to 7,
        // from bit 4 up.
        int n = int((chance = chance * 1664525 + 1013904223) >> 8) % 200, what = int(chance >> 4) % 8;
        // Setting this bit leaves actions 4 to 7, of which only 4 writes. Writes drop from 5 in 8
        // to 1 in 4, so erasing wins.
        if (i > 3000) what |= 4; // shrinks again
        K k = key(n);
        auto at = std::find_if(expected.begin(), expected.end(), [&](auto& x) { return x.first == k; });
        ASSERT_EQ(dict.contains(k), at != expected.end());
        if (what < 5) {
            dict[k] = std::to_string(i);
            if (at == expected.end())
                expected.emplace_back(k, std::to_string(i));
            else
                at->second = std::to_string(i);
        } else {
            ASSERT_EQ(dict.erase(k), at != expected.end());
            if (at != expected.end()) expected.erase(at);
        }
        // Now and then the test goes on with a copy, which must have kept the order and must take
        // further changes.
        if (i % 97 == 0) dict = Dict<K, Text>(dict);
        ASSERT_EQ(dict.size(), expected.size());
        ASSERT_TRUE(std::equal(dict.begin(), dict.end(), expected.begin(),
                               [](auto& a, auto& b) { return a.key == b.first && a.value == b.second; }));
    }
}

TEST(Values, DictKeepsTheOrderInWhichKeysCame) {
    CheckDictAgainstList<int32_t>([](int n) { return n * 1000 - 5; });
    // These keys differ only above bit 40, so a hash that looked at the lower half alone would see
    // them all as equal.
    CheckDictAgainstList<int64_t>([](int n) { return int64_t(n) << 40; });
    CheckDictAgainstList<Slot>([](int n) { return Slot(n - 100); });
    CheckDictAgainstList<Text>([](int n) { return Text("key with some length " + std::to_string(n)); });
}

TEST(Values, DictComforts) {
    // A repeated key takes the later value, so b ends as 3.
    Dict<Text, int32_t> dict{{"b", 1}, {"a", 2}, {"b", 3}};
    EXPECT_EQ(dict, (Dict<Text, int32_t>{{"b", 3}, {"a", 2}}));
    EXPECT_EQ(dict.get("a"), 2);
    EXPECT_EQ(dict.get("c"), 0);
    EXPECT_FALSE(dict.contains("c")); // asking adds nothing
    // Each key has one letter, so b becomes 4 and a becomes 3. The next line then removes b alone.
    for (auto& [key, value] : dict) value += int(key.size());
    EXPECT_EQ(EraseIf(dict, [](auto& i) { return i.value == 4; }), 1u);
    EXPECT_EQ(dict.find("b"), dict.end());
    EXPECT_EQ(dict.find("a")->value, 3);
    Dict<int32_t, Ptr<Thing>> none;
    // A null Dict can be searched and erased from like an empty one.
    EXPECT_TRUE(none.isNull() && none.find(1) == none.end() && !none.erase(1));
}
}
