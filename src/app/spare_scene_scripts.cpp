/*
 * Fetches the sign-in component through a hook when its object starts, and keeps a first-in,
 * first-out queue of names behind one mutex.
 */
#include "spare_scene_scripts.h"

namespace KVR7 {

void _gInit::Start() {
    if (GetLoginMgr) GPGMgr = GetLoginMgr();
}

void _LoadMgr::AddQ(std::string szTheName) {
    std::lock_guard lock(m_CS);
    m_LoadQ.push(std::move(szTheName));
}
std::string _LoadMgr::PopQ() {
    std::lock_guard lock(m_CS);
    // Checked under the same lock as the pop, since front() of an empty queue is undefined.
    if (m_LoadQ.empty()) throw std::out_of_range("nothing waits to be loaded");
    auto szName = std::move(m_LoadQ.front());
    m_LoadQ.pop();
    return szName;
}
}
