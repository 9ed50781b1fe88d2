/*
 * Posts numbered messages to a bus, delivers them by hand and compares the trace that the handlers
 * leave. BusTest has a bus of its own, opened before its handlers join in the order a, b, c, which
 * the expected traces rely on. The last test uses the shared Bus() with scripts in a real App, and
 * must leave that bus closed and empty again.
 */
#include "app/custom_behaviour.h"
#include "core/record_tables.h"
#include "engine/scene/app.h"
#include <gmock/gmock.h>
#include <thread>

using namespace KVR7;
using testing::ElementsAre;
using testing::HasSubstr;

namespace TestMessages {
using namespace _Preset;
MESSAGE(Said, 990001) { int32_t FIELDS(nThread, nNumber); };
RECORD_TABLES(Said);
}
using TestMessages::Said;

namespace {

Ptr<Said> Say(int32_t nNumber, int32_t nThread = 0) {
    auto p = Make<Said>();
    p->nNumber = nNumber;
    p->nThread = nThread;
    return p;
}

struct Handler { // writes its name and the message's number, "-" for the refresh tick
    MessageBus& bus;
    std::string& trace;
    char name;
    std::function<void(const BasePacket*)> then = [](auto*) {};
    // Made afresh on each call, so Add and Remove have to recognise a handler by its object and
    // method. It is bound to this address: a Handler must not move while it is on the bus.
    DoMsg_Delegate Delegate() { return DoMsg_Delegate::Of<&Handler::DoMsg>(*this); }
    void DoMsg(const BasePacket* pThePacket) {
        auto* p = As<Said>(pThePacket);
        trace += name + (p ? std::to_string(p->nNumber) : "-") + ' ';
        // Comes after the trace is written, so a handler that throws or removes itself here has
        // still left its mark.
        then(pThePacket);
    }
};

struct BusTest : testing::Test {
    MessageBus bus;
    std::string trace;
    Handler a{bus, trace, 'a'}, b{bus, trace, 'b'}, c{bus, trace, 'c'};
    std::string Deliver() {
        // Each result shows one delivery, not the ones before.
        trace.clear();
        bus.Deliver();
        return trace;
    }
    void SetUp() override {
        bus.SetState(MessageBus::State::OPEN);
        for (auto* h : {&a, &b, &c}) bus.Add(h->Delegate());
    }
};

TEST_F(BusTest, EveryHandlerGetsEveryMessageInOrderAndRepliesComeInTheNextFrame) {
    a.then = [&](auto* p) {
        // The cast gives null for a refresh tick; this test posts none, so the result is used
        // unchecked.
        if (As<Said>(p)->nNumber == 1) bus.Post(Say(3));
    };
    bus.Add(a.Delegate()); // twice is once
    bus.Post(Say(1));
    bus.Post(Say(2));
    EXPECT_EQ(Deliver(), "a1 b1 c1 a2 b2 c2 ");
    bus.Post(Say(4));
    // The reply 3 was posted while 1 was being delivered. It waited for this delivery and goes
    // before 4, which was posted later.
    EXPECT_EQ(Deliver(), "a3 b3 c3 a4 b4 c4 ");
    EXPECT_EQ(Deliver(), "");
}

TEST_F(BusTest, ARefreshTickOnlyWhenNothingElseWaits) {
    bus.PostRefresh();
    bus.PostRefresh();
    EXPECT_EQ(Deliver(), "a- b- c- ");
    bus.Post(Say(1));
    bus.PostRefresh();
    // No "-" follows: with a message waiting, the tick is dropped rather than delivered after it.
    EXPECT_EQ(Deliver(), "a1 b1 c1 ");
}

TEST_F(BusTest, LostWhileClosedKeptWhileHolding) {
    bus.SetState(MessageBus::State::CLOSED);
    bus.Post(Say(1));
    bus.PostRefresh();
    bus.SetState(MessageBus::State::HOLDING);
    bus.Post(Say(2));
    // Message 1 was lost on the closed bus. Message 2 is kept but held back until the bus opens.
    EXPECT_EQ(Deliver(), "");
    bus.SetState(MessageBus::State::OPEN);
    EXPECT_EQ(Deliver(), "a2 b2 c2 ");
}

TEST_F(BusTest, NothingIsLostFromOtherThreads) {
    constexpr int32_t kThreads = 4, kMessages = 2000;
    // For each thread, the number expected from it next. Order is promised within a thread, not
    // between threads.
    std::vector<int32_t> next(kThreads);
    bool inOrder = true;
    bus.RemoveAll();
    a.then = [&](auto* p) {
        auto* said = As<Said>(p);
        inOrder &= said->nNumber == next[size_t(said->nThread)]++;
    };
    bus.Add(a.Delegate());
    std::vector<std::jthread> threads;
    for (int32_t t = 0; t < kThreads; ++t)
        threads.emplace_back([&, t] {
            for (int32_t i = 0; i < kMessages; ++i) bus.Post(Say(i, t));
        });
    // These deliveries can overlap with the posting, which is the point of the test.
    for (int i = 0; i < 20; ++i) bus.Deliver();
    // Destroying a jthread joins it. Without that, the last delivery could come before the last
    // post, and the counts would fall short of 2000.
    threads.clear(); // waits
    bus.Deliver();
    EXPECT_TRUE(inOrder);
    EXPECT_EQ(next, std::vector(kThreads, kMessages));
}

TEST_F(BusTest, HandlersComeAndGoDuringADelivery) {
    Handler late{bus, trace, 'l'};
    bus.Post(Say(1));
    bus.Post(Say(2));
    a.then = [&](auto*) {
        bus.Remove(a.Delegate()); // costs its neighbour nothing
        bus.Remove(c.Delegate());
        bus.Add(late.Delegate());
    };
    // a hears message 1 and removes itself, yet b is not skipped. c is removed before its turn and
    // hears nothing, while the handler just added still gets message 1.
    EXPECT_EQ(Deliver(), "a1 b1 l1 b2 l2 ");
}

TEST_F(BusTest, AHandlerThatFailsIsReportedAndCostsTheOthersNothing) {
    std::vector<std::string> lines;
    int id = Log::Listen([&](auto text, auto, LogType) { lines.emplace_back(text); });
    a.then = [](auto*) { throw std::runtime_error("broken"); };
    bus.Post(Say(1));
    bus.PostRefresh();
    EXPECT_EQ(Deliver(), "a1 b1 c1 ");
    bus.PostRefresh();
    // Throwing did not take a off the bus: it is called again for the tick.
    EXPECT_EQ(Deliver(), "a- b- c- ");
    // The listener writes to a local vector, so it has to go before the test ends.
    Log::Unlisten(id);
    EXPECT_THAT(lines, ElementsAre(HasSubstr("Said: broken"), HasSubstr("refresh tick: broken")));
}

// Scripts that destroy themselves, their neighbour or their object while a message is on its way.
TEST(ScriptsOnTheBus, MayGoDuringADelivery) {
    struct Script : Custom_Behaviour {
        std::string* trace = nullptr;
        std::function<void()> then = [] {};
        void Awake() override { Add_Dele(); }
        void DoMsg(const BasePacket*) override {
            *trace += GetGameObject().name;
            then();
        }
    };
    engine::App app;
    std::string trace;
    Script* scripts[3];
    for (int i = 0; i < 3; ++i) scripts[i] = &app.world.Create(std::string(1, char('a' + i))).Add<Script>();
    for (auto* p : scripts) p->trace = &trace;
    scripts[0]->then = [&] {
        // One script loses its component, the other its whole object. Both still count until later
        // in the frame, so the first tick reaches all three and gives "abc"; the second finds c
        // alone.
        app.world.Destroy(scripts[1]);
        app.world.Destroy(&scripts[0]->GetGameObject());
    };
    Bus().SetState(MessageBus::State::OPEN);
    app.At(Phase::Input, [](double) { Bus().Deliver(); });
    for (int i = 0; i < 2; ++i) {
        Bus().PostRefresh();
        app.Step(0.01);
    }
    EXPECT_EQ(trace, "abcc"); // none of them left the bus by itself
    // The shared bus outlives this app, and c is still on it.
    Bus().SetState(MessageBus::State::CLOSED);
    Bus().RemoveAll();
}
}
