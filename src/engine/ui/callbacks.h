// What is to happen at a click, a change, an end: functions, called in the order in which they were added.
//     btn_Close->onClick.Set([this] { Hide(); });
#pragma once
#include <functional>
#include <vector>

namespace engine {

class Callbacks {
public:
    void Add(std::function<void()> f) {
        if (f) m_all.push_back(std::move(f));
    }
    void Set(std::function<void()> f) { // the only one
        Clear();
        Add(std::move(f));
    }
    void Clear() { m_all.clear(); }
    bool Empty() const { return m_all.empty(); }
    void operator()() const; // they may change the list; one that throws costs the others nothing

private:
    std::vector<std::function<void()>> m_all;
};
}
