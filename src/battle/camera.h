// The rig that looks at the battle from behind and above: it follows the hero, or stands over the place of a duel.
#pragma once
#include "app/messages/battle.h"
#include "ui/script_matching.h"

namespace engine {
class Camera;
class ClipPlayer;
}

namespace KVR7 {

class Object_InGame_Camera : public ScriptMatching {
    BOUND_LIST(Transform, m_lstPosz, "trn_Pos00..04"); // the camera glides to one of these
    BOUND(Transform, trn_MainCamera);

public:
    static Object_InGame_Camera* Instance() { return m_pInstance; }
    bool m_bIsReady = false;
    InGameCamera_ViewType m_nViewType = InGameCamera_ViewType::None; // only noted: the kind of battle makes the view
    Ref<Unit_Base> m_pCameraTarget;                                  // it stands still without one

    void SetCameraActive(bool bIsActive) { SetActive(trn_MainCamera, bIsActive); }
    void SetCameraPos(vec3 v3ThePos);
    void CameraPosSet(int32_t nThePosIdx);
    void CameraPosSet(Transform* trnTheTarget);
    void MSG_Msg4Client_Camera_Shake(const _Msg4Client_Camera_Shake* = nullptr);

    void Awake() override;
    void LateUpdate() override;
    void OnDestroy() override;
    void DoMsg(const BasePacket*) override;

private:
    Routine Initialize() override;
    Routine Glide(Ref<Transform> trnTheTarget);
    void SetUpCamera();
    void Follow(vec3 vAnchor, float fHeight);
    static constexpr vec3 m_vCameraInitPos{-21, 17, -21};
    static inline Ref<Object_InGame_Camera> m_pInstance;
    Ref<ClipPlayer> m_pShakeAnim;
};
}
