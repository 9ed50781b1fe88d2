/*
 * Calls a copy of the list, which keeps the loop valid when a callback adds or clears.
 */
#include "callbacks.h"
#include "engine/platform/log.h"

namespace engine {
void Callbacks::operator()() const {
    for (auto& f : std::vector(m_all)) Guard("a callback", f);
}
}
