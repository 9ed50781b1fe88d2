// One bus carries whatever is said in the game: answers and pushes of the service, and what screens, scenes and units
// tell each other. Anyone posts, from any thread; once a frame every handler gets every message, in the order in which
// the handlers came. There is no addressing: a handler looks at the message's type. Null is the refresh tick, which
// makes windows redraw.
#pragma once
#include "client.h"
#include "core/message.h"
#include "engine/scene/object.h"
#include <mutex>
#include <vector>

namespace KVR7 {

class DoMsg_Delegate { // one method of one object
public:
    template <auto Method, class T> static DoMsg_Delegate Of(T& object) {
        DoMsg_Delegate d;
        d.m_pObject = &object;
        d.m_pType = &typeid(object);
        d.m_call = [](void* p, const BasePacket* pThePacket) { (static_cast<T*>(p)->*Method)(pThePacket); };
        if constexpr (std::derived_from<T, Object>) {
            d.m_bScript = true;
            d.m_pScript = &object;
        }
        return d;
    }
    explicit operator bool() const { return m_pObject && (!m_bScript || m_pScript); } // false once its script is gone
    void operator()(const BasePacket* pThePacket) const { m_call(m_pObject, pThePacket); }
    bool operator==(const DoMsg_Delegate& o) const { return m_pObject == o.m_pObject && m_call == o.m_call; }
    const std::type_info& Type() const { return *m_pType; } // of the object

private:
    void* m_pObject = nullptr;
    const std::type_info* m_pType = &typeid(void);
    void (*m_call)(void*, const BasePacket*) = nullptr;
    bool m_bScript = false;
    Ref<Object> m_pScript;
};

class MessageBus {
public:
    // Any thread.
    void Post(Ptr<BasePacket>);
    void PostRefresh(); // unless something waits already: any message refreshes

    // The bridge to the service switches these as it comes, gets ready and goes.
    enum class State {
        CLOSED,  // messages are lost
        HOLDING, // messages wait
        OPEN
    };
    void SetState(State);

    // Main thread.
    void Add(const DoMsg_Delegate&); // one that comes during a delivery gets that message too
    void Remove(const DoMsg_Delegate&);
    void RemoveAll();
    std::vector<std::string> HandlerNames() const; // their classes, in their order
    void Deliver();                  // what was posted until now; what the handlers post comes in the next frame
    void Deliver(const BasePacket*); // this one to every handler

private:
    std::mutex m_lock; // guards the next two
    std::vector<Ptr<BasePacket>> m_queue;
    State m_state = State::CLOSED;

    void Compact();
    std::vector<DoMsg_Delegate> m_handlers; // removed ones keep their place during a delivery: no neighbour misses it
    int m_nDelivering = 0;
};

MessageBus& Bus(); // the game's
}
