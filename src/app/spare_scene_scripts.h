// Scripts that no code makes: they act where a scene carries them.
#pragma once
#include "singleton.h"
#include <mutex>
#include <queue>

namespace KVR7 {

// Brings up the manager of signing in.
class _gInit : public Component {
public:
    static inline std::function<Component*()> GetLoginMgr; // filled in by the room above that has it
    Ref<Component> GPGMgr;
    void Start() override;
};

// Names of what is still to be loaded; any thread.
class _LoadMgr : public Static_Singleton_GameObj<_LoadMgr> {
public:
    void AddQ(std::string szTheName);
    std::string PopQ(); // the oldest; std::out_of_range if there is none

private:
    std::mutex m_CS;
    std::queue<std::string> m_LoadQ;
};
}
