/*
 * Gathers the shared managers under one object and holds a locked queue of names to load. A maker
 * function that is not set leaves its global pointer untouched.
 */
#include "scene_scripts.h"
#include "msg_mgr.h"

namespace KVR7 {

void _gInit::Start() {
    if (GetLoginMgr) GPGMgr = GetLoginMgr();
}

void gMgr::Awake() {
    SingletonClass::Awake();
    auto adopt = [this](Component* pManager) {
        if (pManager) pManager->GetTransform().SetParent(transform());
        return pManager;
    };
    if (GetLog) gLog = adopt(GetLog());
    gMsgMgr = adopt(_MsgMgr::Instance());
    if (GetTestConsoleCmd) gTestConsoleCmd = adopt(GetTestConsoleCmd());
}

void _LoadMgr::AddQ(std::string szTheName) {
    std::lock_guard lock(m_CS);
    m_LoadQ.push(std::move(szTheName));
}
// Throws when empty, so callers must be ready for it. Test and removal share one lock, so two
// threads can't take the same entry.
std::string _LoadMgr::PopQ() {
    std::lock_guard lock(m_CS);
    if (m_LoadQ.empty()) throw std::out_of_range("nothing waits to be loaded");
    auto szName = std::move(m_LoadQ.front());
    m_LoadQ.pop();
    return szName;
}
}
