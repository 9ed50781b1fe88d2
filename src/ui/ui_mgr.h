// The window manager: the root of all windows, the stack of those that are open, and the back key.
#pragma once
#include "app/messages/scenes.h"
#include "app/singleton.h"

namespace engine {
class Camera;
class UITexture;
}

namespace KVR7 {
class UI_Base;
class UI_Common_Frame;

Camera& AddUIRoot(GameObject&); // makes it the root of all widgets, with the camera that shows them

class _UIMgr : public Static_Singleton_GameObj<_UIMgr> {
public:
    static Transform* GetTransform(); // scenes load their frames under it
    static Camera* m_pUICamera();
    static UI_Base* m_pNowOpenUI(); // the top window; null: none is open
    static bool IsShowingLevelUp();

    static void CloseUI(); // the top window, as the back key would
    void CloseAllUI();

    // The back tile, which covers all while no scene has anything to show.
    static Transform* m_trnPanel_BackTile();
    static void ActiveBlind(bool bTheValue);
    static void ChangeBlind(const std::string& szTheTextureName); // a built-in picture

    // Through the frame that owns them; nothing without one.
    static void LoadLobbyUI(const std::string& szTheUIName, Dele_VoidCallback onFinished, bool bTheSpinner,
                            bool bTheShow = false);
    static void LoadLobbyPopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow = true);
    static void LoadLobbyPopup(const std::string& szPopupName) { LoadLobbyPopup(szPopupName, {}, false); }
    static void LoadInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished = {}, bool bShow = true);

    bool m_bEnabledEscape = false;
    ENUM_SCENE_MGR m_nSceneType{};

    void DoMsg(const BasePacket*) override;
    void LateUpdate() override;

private:
    void Init() override;
    void MakeUIRoot();
    Routine LoadCommonUI();
    void Open(UI_Base*);
    void ForgetHidden();
    void PostBlind() const;
    void OnBackKey();

    Ref<Camera> _pUICamera;
    Ref<UI_Common_Frame> m_pCommon_Frame;
    Ref<UITexture> txr_BlackBG;
    std::vector<Ref<UI_Base>> m_stkOpenUIz; // the top one last
    double m_fCloseCheckInterval = 0;       // game time before which the back key does nothing
};
}
