/*
 * Queues messages from any thread and hands them out on the main thread. The lock covers the queue
 * and the state; the handler list has none and belongs to the main thread.
 */
#include "message_bus.h"
#include "engine/platform/log.h"

namespace KVR7 {

void MessageBus::Post(Ptr<BasePacket> pThePacket) {
    std::lock_guard lock(m_lock);
    if (m_state != State::CLOSED) m_queue.push_back(std::move(pThePacket));
}
void MessageBus::PostRefresh() {
    std::lock_guard lock(m_lock);
    if (m_state != State::CLOSED && m_queue.empty()) m_queue.emplace_back();
}
void MessageBus::SetState(State state) {
    std::lock_guard lock(m_lock);
    m_state = state;
    // What was still waiting must not turn up after the next opening.
    if (state == State::CLOSED) m_queue.clear();
}

void MessageBus::Add(const DoMsg_Delegate& handler) {
    if (std::ranges::none_of(m_handlers, [&](auto& h) { return h && h == handler; })) m_handlers.push_back(handler);
}
void MessageBus::Remove(const DoMsg_Delegate& handler) {
    // Blanked, not erased, so that the indexes of a running delivery stay valid.
    std::ranges::replace(m_handlers, handler, DoMsg_Delegate());
    Compact();
}
void MessageBus::RemoveAll() {
    std::ranges::fill(m_handlers, DoMsg_Delegate());
    Compact();
}
std::vector<std::string> MessageBus::HandlerNames() const {
    std::vector<std::string> names;
    for (auto& handler : m_handlers)
        if (handler) names.push_back(TypeName(handler.Type()));
    return names;
}
void MessageBus::Compact() {
    if (!m_nDelivering) std::erase_if(m_handlers, [](auto& h) { return !h; });
}

void MessageBus::Deliver() {
    std::vector<Ptr<BasePacket>> messages;
    {
        std::lock_guard lock(m_lock);
        // Swapped out under the lock and delivered after it, because a handler that posts would
        // otherwise lock the same mutex again.
        if (m_state == State::OPEN) messages.swap(m_queue);
    }
    for (auto& message : messages) Deliver(message.get());
}

void MessageBus::Deliver(const BasePacket* pThePacket) {
    // A count, not a flag: a handler may call Deliver itself, and only the outermost delivery may
    // compact.
    ++m_nDelivering;
    for (size_t i = 0; i < m_handlers.size(); ++i) {
        auto handler = m_handlers[i]; // the list may grow meanwhile
        if (!handler) continue;
        try {
            handler(pThePacket);
        } catch (...) {
            // One failing handler does not keep the message from the rest.
            Log::Caught("handler of " + (pThePacket ? TypeName(typeid(*pThePacket)) : "the refresh tick"));
        }
    }
    --m_nDelivering;
    Compact();
}

MessageBus& Bus() {
    static MessageBus bus;
    return bus;
}
}
