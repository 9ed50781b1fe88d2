// References to things that may be destroyed while somebody still holds them. Main thread only.
//     Ref<T>   eight bytes; reads as null once the object is destroyed
//     Pin      keeps an object's storage, not its life, for a routine that goes on after its object
#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace engine {

class Object { // game objects, components, assets
public:
    Object();
    virtual ~Object() { Die(); }
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    bool Alive() const { return m_bAlive; } // until the end of the frame in which it is destroyed

    std::string name;

protected:
    void Die(); // every Ref reads null from now on
    bool Pinned() const { return m_nPins; }
    virtual Object& Storage() { return *this; } // what a Pin on this object has to keep
    virtual void Unpinned() {}                  // the last Pin is gone

private:
    template <class> friend class Ref;
    friend class Pin;
    [[noreturn]] static void ThrowNull();
    struct Slot {
        Object* object;
        uint32_t use; // counts the objects that had this slot
    };
    static inline std::vector<Slot> s_slots{{nullptr, 0}}; // the first stands for null
    static inline std::vector<uint32_t> s_free;
    uint32_t m_nSlot, m_nPins = 0;
    bool m_bAlive = true;
};

template <class T> class Ref {
public:
    Ref(std::nullptr_t = nullptr) {}
    Ref(const T* p) : Ref(static_cast<const Object*>(p), p && p->Alive()) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& o) : m_nSlot(o.m_nSlot), m_nUse(o.m_nUse) {}

    T* get() const {
        const auto& slot = Object::s_slots[m_nSlot];
        return slot.use == m_nUse ? static_cast<T*>(slot.object) : nullptr;
    }
    T* operator->() const { return &**this; }
    T& operator*() const { // throws while there is none: that costs the script its step, not the player his game
        T* p = get();
        if (!p) Object::ThrowNull();
        return *p;
    }
    operator T*() const { return get(); }

private:
    template <class> friend class Ref;
    Ref(const Object* o, bool alive) {
        if (alive) m_nUse = Object::s_slots[m_nSlot = o->m_nSlot].use;
    }
    uint32_t m_nSlot = 0, m_nUse = 0;
};

class Pin {
public:
    explicit Pin(Object* o) : m_p(o ? &o->Storage() : nullptr) {
        if (m_p) ++m_p->m_nPins;
    }
    Pin(Pin&& o) noexcept : m_p(std::exchange(o.m_p, nullptr)) {}
    ~Pin() {
        if (m_p && --m_p->m_nPins == 0) m_p->Unpinned();
    }

private:
    Object* m_p;
};
}
