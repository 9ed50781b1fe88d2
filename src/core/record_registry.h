// A closed list of record classes that stored names can stand for:
//     const auto kRows = record::Registry::Of<ItemInfo, SoundInfo, ...>();
// Nothing outside the list can be made from a name that comes from a file or a peer.
#pragma once
#include "record.h"
#include <typeindex>
#include <unordered_map>

namespace record {

class Registry {
public:
    template <class... R> static Registry Of() { return {InfoOf<R>...}; }
    Registry(std::initializer_list<const Info& (*)()> classes);
    void Add(const Info&);
    const Info* Find(std::string_view name) const; // null if it is not in the list
    const Info* Find(const Record&) const;         // of the object's own class
    const std::vector<const Info*>& all() const { return m_all; }

private:
    std::vector<const Info*> m_all; // in the order of the list
    std::unordered_map<std::string_view, const Info*> m_byName;
    std::unordered_map<std::type_index, const Info*> m_byClass;
};
}
