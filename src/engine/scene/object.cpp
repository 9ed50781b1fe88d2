/*
 * Gives each object a slot in one shared table and frees that slot at its death.
 */
#include "object.h"

namespace engine {

Object::Object() {
    if (s_free.empty()) {
        m_nSlot = uint32_t(s_slots.size());
        s_slots.push_back({this, 1});
    } else {
        m_nSlot = s_free.back();
        s_free.pop_back();
        s_slots[m_nSlot].object = this;
    }
}

void Object::Die() {
    if (!std::exchange(m_bAlive, false)) return;
    s_slots[m_nSlot].object = nullptr;
    // A Ref taken at use 1 no longer fits once this is 2, even when a new object has the slot.
    ++s_slots[m_nSlot].use;
    s_free.push_back(m_nSlot);
}

void Object::ThrowNull() { throw std::runtime_error("an object is used that is not there"); }
}
