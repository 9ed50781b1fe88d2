// Something that any number of subscribers hear of, in the order in which they came.
#pragma once
#include <functional>
#include <map>

namespace _MissionLib {

template <class... A> class Event {
public:
    int Add(std::function<void(A...)> subscriber) { // the number that removes it
        m_subscribers[++m_nLast] = std::move(subscriber);
        return m_nLast;
    }
    void Remove(int nSubscriber) { m_subscribers.erase(nSubscriber); }
    void operator()(A... args) const {
        for (auto& [n, subscriber] : std::map(m_subscribers)) subscriber(args...); // they may come and go meanwhile
    }

private:
    std::map<int, std::function<void(A...)>> m_subscribers;
    int m_nLast = 0;
};
}
