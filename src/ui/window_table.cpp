/*
 * Finds a window's class by name in the current world's table, and gives null without a world,
 * table or match.
 */
#include "window_table.h"

namespace KVR7 {

const WindowClass* WindowTable::Find(std::string_view szName) {
    auto* pTable = World::Current() ? World::Current()->Service<WindowTable>() : nullptr;
    if (!pTable) return nullptr;
    auto found = std::ranges::find(pTable->classes, szName, &WindowClass::szName);
    return found == pTable->classes.end() ? nullptr : &*found;
}
}
