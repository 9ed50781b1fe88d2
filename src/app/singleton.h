// The game's managers: one object of a type, found by the type.
//     Static_Singleton_GameObj<T>           a script; exists from CreateInstance to DestroyInstance
//     SingletonClass<T>                     a script; found or made by the first Instance
//     CSingletonBase_Not_EngineComponent<T> no script; made by the first Instance
// Each world begins without any.
#pragma once
#include "custom_behaviour.h"
#include "debug_ex.h"

namespace KVR7 {

std::string ClassName(const std::type_info&); // without its namespace
// An empty object for a manager: from the pool "Normal", for the manager of the pools a new one. Null without either.
GameObject* NewManagerObject(const std::type_info&, bool bNamed);

template <class T> class Static_Singleton_GameObj : public Custom_Behaviour {
public:
    static T* Instance() { return m_pInstance; }
    static bool CheckIsReady() { return CheckInstance() && m_bIsReady; }
    static T* CreateInstance() { // the present one, if there was no DestroyInstance
        if (!m_bInstanceIsNull) return m_pInstance;
        auto* pObject = NewManagerObject(typeid(T), true);
        return pObject ? &pObject->template Add<T>() : nullptr;
    }
    static void DestroyInstance() {
        m_bInstanceIsNull = true;
        if (T* pOld = m_pInstance) pOld->DestroyScript(pOld);
        m_pInstance = nullptr;
    }

    void Awake() override {
        if (!m_bInstanceIsNull || m_pInstance) {
            DebugEx::LogWarning("{0} managed error. Instance is already exist", ClassName(typeid(T)));
            return;
        }
        m_bInstanceIsNull = false;
        m_pInstance = static_cast<T*>(this);
        GetWorld().AtEnd([] {
            m_bInstanceIsNull = true;
            m_bIsReady = false;
        });
        Init();
    }

protected:
    static bool CheckInstance() { return m_pInstance; }
    virtual void Init() { m_bIsReady = true; } // one that gets ready later sets it later

    static inline bool m_bInstanceIsNull = true; // may be made; still false when it was destroyed by other means
    static inline Ref<T> m_pInstance;
    static inline bool m_bIsReady = false; // stays through DestroyInstance
};

template <class T> class SingletonClass : public Custom_Behaviour {
public:
    static T* Instance() { return Find(false); }
    static T* CreateInstance() { // also after the last one's end
        bDestroyed = false;
        return T::Instance();
    }

    void Awake() override {
        bDestroyed = false;
        if (!pInstance) pInstance = static_cast<T*>(this);
        GetWorld().AtEnd([] { bDestroyed = false; });
    }
    void OnDestroy() override {
        if (pInstance && static_cast<T*>(pInstance) != this) return; // a second one goes unnoticed
        bDestroyed = true;
        pInstance = nullptr;
    }

protected:
    static T* Find(bool bNamed) {
        if (bDestroyed) return nullptr;
        if (!pInstance && World::Current()) pInstance = World::Current()->Find<T>();
        if (!pInstance)
            if (auto* pObject = NewManagerObject(typeid(T), bNamed)) pInstance = &pObject->template Add<T>();
        return pInstance;
    }
    static inline Ref<T> pInstance;
    static inline bool bDestroyed = false; // there is none until one is made on purpose
};

template <class T> class Singleton_KeepAcrossScenes : public SingletonClass<T> { // the latest object counts
public:
    static T* Instance() { return SingletonClass<T>::Find(true); }
    void Awake() override {
        SingletonClass<T>::Awake();
        SingletonClass<T>::pInstance = static_cast<T*>(this);
    }
};

template <class T> class CSingletonBase_Not_EngineComponent {
public:
    static T* Instance() {
        if (!m_pInstance) {
            m_pInstance = std::make_unique<T>();
            if (auto* pWorld = World::Current()) pWorld->AtEnd(DoReleaseSingleton);
            m_pInstance->OnMakeSingleton();
        }
        return m_pInstance.get();
    }
    static void DoReleaseSingleton() {
        if (m_pInstance) m_pInstance->OnReleaseSingleton();
        m_pInstance.reset();
    }
    virtual ~CSingletonBase_Not_EngineComponent() = default;
    virtual void OnMakeSingleton() {}
    virtual void OnReleaseSingleton() {}

protected:
    static bool CheckInstance() { return m_pInstance != nullptr; }

private:
    static inline std::unique_ptr<T> m_pInstance;
};
}
