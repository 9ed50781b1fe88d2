// What the managers of all scenes share: one is made when its scene is chosen, and leaves when another is.
#pragma once
#include "messages/scenes.h"
#include "singleton.h"

namespace KVR7 {

template <class T, ENUM_SCENE_MGR N> class SceneMgr : public Static_Singleton_GameObj<T> {
public:
    static constexpr ENUM_SCENE_MGR nSceneIdx = N;
    static void PrefLoadContents(int32_t nTheOptionValue1, int32_t nTheOptionValue2) {
        if (SceneMgr* p = T::Instance()) {
            p->m_nPreLoadOption1 = nTheOptionValue1;
            p->m_nPreLoadOption2 = nTheOptionValue2;
        }
    }
    static void Enter(int32_t nTheOptionValue1, int32_t nTheOptionValue2) { // for neighbours.scenes
        T::CreateInstance();
        T::PrefLoadContents(nTheOptionValue1, nTheOptionValue2);
    }

    void Start() override { this->StartRoutine(Initialize()); }
    void OnDestroy() override { // its routines end with it
        this->GetWorld().routines.Stop(*this);
        DestroyContents();
    }

protected:
    virtual Routine Initialize() = 0;   // loads the scene
    virtual void DestroyContents() = 0; // what it has loaded
    virtual void OnLeave() {}           // at once, when another scene is chosen

    void Init() override {
        Bus().Add(DoMsg_Delegate::Of<&SceneMgr::Receive>(*this));
        this->m_bIsReady = true;
    }
    int32_t m_nPreLoadOption1 = -1, m_nPreLoadOption2 = -1;

private:
    void Receive(const BasePacket* pThePacket) {
        if (T::Instance() != this) return; // it has left, and goes at the end of the frame
        if (auto* p = As<_Msg4Client_SceneChange>(pThePacket); p && p->nSceneIdx != N) {
            OnLeave();
            return T::DestroyInstance();
        }
        this->DoMsg(pThePacket);
    }
};
}
