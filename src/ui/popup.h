// Windows of which there is one: popups, loaded by a frame and only ever shown and hidden, and single objects.
#pragma once
#include "app/singleton.h"
#include "framework.h"

namespace KVR7 {
struct _Msg4Client_UI_Lobby_OpenPopup;

struct PopupValues {
    bool bIsOpen = true, bOption = false;
    int32_t nValue_0 = -1, nValue_1 = -1, nValue_2 = -1;
};
// Also for popups of other folders. One that is not loaded is a warning, and one that is not ready yet stays closed.
void OpenPopup(std::string_view szName, PopupValues = {});
bool IsPopupShown(std::string_view szName);

class UI_BaseAnyPopup : public UI_Base { // all that need not be compiled for each class
public:
    static UI_BaseAnyPopup* Find(std::string_view szName); // ready or not; null: none is loaded
    void Show(bool = false) override;                      // on top of the others
    void SetViewState(bool) override;

protected:
    // What most popups have. A layout that wants neither leaves it out.
    SUB(UI_FrameWork_PopupTitle, m_pFrameWork_PopupTitle_TypeA);
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);
    void SetTitle(int32_t nTheStringIdx) { m_pFrameWork_PopupTitle_TypeA->SetTitle(nTheStringIdx); }
    void SetTitle(std::string szTheTitle) { m_pFrameWork_PopupTitle_TypeA->SetTitle(std::move(szTheTitle)); }

    bool Register(); // false: there is one of its class; this one stays inert
    virtual void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup&); // names it: shows or hides
    void Receive(const BasePacket*) override;

private:
    struct Loaded {
        explicit Loaded(World&) {}
        std::map<std::string, Ref<UI_BaseAnyPopup>, std::less<>> popups;
    };
};

template <class T> class UI_BasePopup : public UI_BaseAnyPopup {
public:
    static T* Instance() { return m_pInstance; }
    static bool CheckInstance() { return m_pInstance && m_pInstance->m_bIsReady; }
    static bool CheckIsShow() { return CheckInstance() && m_pInstance->m_bIsShow; }
    static void SetPopup(bool bIsOpen = true) { // one with other arguments declares its own
        if (m_pInstance) OpenPopup(m_pInstance->name, {bIsOpen});
    }
    void Awake() override {
        if (Register()) m_pInstance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> m_pInstance;
};

// The latest one counts, and ends the one before.
template <class T, class Base = UI_Base> class UI_BaseSingleObject : public Base {
public:
    static T* Instance() { return m_pInstance; } // null until somebody has loaded it
    void Awake() override {
        if (m_pInstance) {
            DebugEx::LogWarning("{0} is Duplicate. Destroy the previous one.", ClassName(typeid(T)));
            this->DestroyScript(m_pInstance);
        }
        m_pInstance = static_cast<T*>(this);
        Base::Awake();
    }

private:
    static inline Ref<T> m_pInstance;
};
}
