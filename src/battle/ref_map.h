// A few objects by key, in the order of their coming. One that was destroyed keeps its place and reads as null.
#pragma once
#include "app/client.h"
#include "engine/scene/object.h"
#include <algorithm>

namespace KVR7 {

// Keeps entries in a plain vector and searches it from the front, so iteration follows insertion
// and each lookup costs a pass over the entries, which suits small counts.
template <class K, class T> class RefMap {
public:
    struct Entry {
        K key;
        Ref<T> value;
    };
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    size_t size() const { return m_entries.size(); }
    bool empty() const { return m_entries.empty(); }
    void clear() { m_entries.clear(); }

    bool contains(const K& key) const { return Find(key) != end(); }
    Ref<T> get(const K& key) const { return contains(key) ? Find(key)->value : nullptr; }
    Ref<T>& operator[](const K& key) {
        // A missing key is added at the end with a null value. The reference holds only until the
        // next insertion or removal, since the vector may move its entries.
        return contains(key) ? m_entries[size_t(Find(key) - begin())].value : m_entries.emplace_back(Entry{key}).value;
    }
    bool erase(const K& key) {
        // True if the key was there.
        return std::erase_if(m_entries, [&](auto& entry) { return entry.key == key; });
    }
    void ForgetDestroyed() {
        // Removes the places that destroyed objects still hold, so size() and begin() may change.
        std::erase_if(m_entries, [](auto& entry) { return !entry.value; });
    }

private:
    auto Find(const K& key) const { return std::ranges::find(m_entries, key, &Entry::key); }
    std::vector<Entry> m_entries;
};
}
