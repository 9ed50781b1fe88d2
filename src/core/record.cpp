/*
 * Builds and searches the member tables of record classes, and copies or clears values whose type
 * is known only at run time. An Info takes over its base's table and numbers its own members after
 * it, so the base's Info has to be complete first. Cases picks the class that a union stores an
 * object as, and Registry finds an Info by name or by an object's class.
 */
#include "record.h"
#include "record_registry.h"
#include <cstdlib>
#include <cstring>
#include <cxxabi.h>
#include <memory>

namespace record {

// The own entries end at one with neither name nor offset. If the base ends at index 2, the first
// own member gets 3; a gap of 2 behind it makes the next one 6.
Info::Info(const char* name, const std::type_info& type, const Info* base, const Member* own, Record* (*create)())
    : name(name), type(type), base(base), create(create) {
    if (base) members = base->members;
    int next = members.empty() ? 0 : base->last + 1;
    for (; own->name || own->offset; ++own) {
        if (!own->name) { // a gap: its offset is the number of indices
            next += int(own->offset);
        } else if (!own->type) { // an inherited member that is left out; its index stays free
            std::erase_if(members, [&](auto& m) { return m.offset == own->offset; });
        } else {
            members.push_back(*own);
            members.back().index = next++;
        }
    }
    if (!members.empty()) last = members.back().index;
}

const Member* Info::Find(std::string_view name) const {
    for (auto& m : members)
        if (name == m.name) return &m;
    return nullptr;
}

bool Info::Is(const Info& kind) const { return this == &kind || (base && base->Is(kind)); }

const Info& Cases::Of(const Record& r) const {
    for (auto& c : all)
        if (c.holds(r)) return c.info();
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(typeid(r).name(), nullptr, nullptr, &status),
                                                std::free);
    std::string name = full ? full.get() : typeid(r).name();
    // Turns "a::b" into "a.b": the body removes one colon, the step overwrites the other.
    for (size_t i; (i = name.find("::")) != name.npos; name[i] = '.') name.erase(i, 1);
    throw Error("Unknown subtype of Union:" + name);
}

const Info* Cases::Find(std::string_view key) const {
    for (auto& c : all)
        if (key == c.info().name) return &c.info();
    return nullptr;
}

// Both sides have to be living values of type t. Kinds with an assignment of their own go through
// it; only the remaining ones are copied as bytes.
void Assign(const Type& t, void* to, const void* from) {
    if (t.kind == Kind::Pair) {
        Assign(*t.key, to, from);
        Assign(*t.item, static_cast<char*>(to) + t.valueAt, static_cast<const char*>(from) + t.valueAt);
    } else if (t.kind == Kind::Text) {
        *static_cast<Text*>(to) = *static_cast<const Text*>(from);
    } else if (t.kind == Kind::Record || t.kind == Kind::Union) {
        *static_cast<PtrBase*>(to) = *static_cast<const PtrBase*>(from);
    } else if (t.kind == Kind::List || t.kind == Kind::Dict) {
        *static_cast<ListBase*>(to) = *static_cast<const ListBase*>(from);
    } else {
        std::memcpy(to, from, t.size);
    }
}

void Reset(const Type& t, void* value) {
    if (t.kind == Kind::Pair) {
        Reset(*t.key, value);
        Reset(*t.item, static_cast<char*>(value) + t.valueAt);
    } else if (t.kind == Kind::Text) {
        *static_cast<Text*>(value) = nullptr;
    } else if (t.kind == Kind::Record || t.kind == Kind::Union) {
        *static_cast<PtrBase*>(value) = {};
    } else if (t.kind == Kind::List || t.kind == Kind::Dict) {
        static_cast<ListBase*>(value)->reset();
    } else {
        std::memset(value, 0, t.size);
    }
}

Registry::Registry(std::initializer_list<const Info& (*)()> classes) {
    for (auto* info : classes) Add(info());
}

void Registry::Add(const Info& i) {
    // Throws before the other two tables are touched. They all keep pointers, so each Info has to
    // outlive the registry.
    if (!m_byName.emplace(i.name, &i).second) throw std::logic_error(std::string("two records are called ") + i.name);
    m_byClass.emplace(i.type, &i);
    m_all.push_back(&i);
}

const Info* Registry::Find(std::string_view name) const {
    auto i = m_byName.find(name);
    return i != m_byName.end() ? i->second : nullptr;
}

// Goes by the exact class of the object: one of an unlisted derived class gives null, even if its
// base is listed.
const Info* Registry::Find(const Record& r) const {
    auto i = m_byClass.find(typeid(r));
    return i != m_byClass.end() ? i->second : nullptr;
}
}
