// A hero among the older game's windows, with the test in the place of its servers.
#pragma once
#include "player.h"
#include "service/older_wire.h"

class Older : public Hero {
protected:
    Older() {
        OlderWire::OnSent = [this](auto& msg) { sent.push_back(msg); };
    }
    ~Older() override { OlderWire::OnSent = {}; }

    template <class M> const M* Sent() const { // the latest of its kind; null: none
        for (auto i = sent.rbegin(); i != sent.rend(); ++i)
            if (auto* p = As<M>(i->get())) return p;
        return nullptr;
    }
    template <class M> void Answer(auto fill) { // through the service, which keeps the state up to date
        auto msg = Make<M>();
        fill(*msg);
        OlderWire::Receive(msg);
        Wait();
    }

    std::vector<Ptr<BasePacket>> sent;
};
