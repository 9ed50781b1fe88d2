// Scripts that no code adds: each acts where a template carries it, by its class name and with these members. None of
// today's templates does. What a script tells a material by name is kept among the material's values.
#pragma once
#include "app/client.h"
#include "engine/drawing/stage.h"
#include "engine/scene/registry.h"

namespace engine {
class ParticleSystem;
class UILabel;
struct MouseState;
}

namespace KVR7 {

void AddSceneryScripts(ComponentRegistry&);

// -- camera_scripts.cpp: things that keep to a camera

struct CameraLocationTracker : Component { // tells the next four where it is
    std::string RuntimeCamTag = "RenderCamera";
    bool DebugReport = false;
    static inline vec3 cameraLoc = kZero;
    static inline Ref<Transform> cameraTransform;
    static inline Ref<GameObject> CameraToTrack;
    static inline int frameCount = 0;
    static inline float Aspect = 0, FOV = 0;
    void Start() override { Track(); }
    void LateUpdate() override;

private:
    void Track();
    double m_fAge = 0;
};
struct FaceCamera : Component { // a flat picture that stands upright, and is taller when seen from the side
    bool DebugReport = false;
    void LateUpdate() override;
};
struct MatchOrientation : Component {
    void LateUpdate() override { GetTransform().SetPosition(CameraLocationTracker::cameraLoc); }
};
struct MirrorMainCamera : Component {
    void LateUpdate() override;
};
struct AspectRatioFix : Component { // further out on a wider screen
    float initialAspect = 1.5f;
    void Start() override;
    void Update() override;

private:
    vec3 StartLocation = kZero;
    double m_fAge = 0;
};

// The scene in coarse pixels: cameras draw into one small picture, which a quad shows to the main camera.
struct SetSceneBuffer : Component {
    void Update() override;
};
struct SetChild : SetSceneBuffer {
    void Start() override;
};
struct SetRes : Component {
    static inline int pixelScale = 1;
    static inline TexturePtr SceneBuffer;
    void Start() override;
    void Update() override;
};
struct GetRes : Component {
    void Update() override;
};

struct Blue_CameraControll : Component { // trails an object
    Ref<GameObject> new_Position;
    vec3 offset_Vector = kZero;
    float smooth_speed = 0;
    void Update() override;
};
struct CamControl2 : Component { // circles an object, by the right mouse button and the wheel
    Ref<Transform> target;
    float height = 0, distanceMin = 0, distanceMax = 0, xSpeed = 0, ySpeed = 0;
    void Update() override;
    void Steer(const MouseState&);

private:
    float distance = 0, xAngle = 0, yAngle = 0;
};
struct Pointer2 : Component { // stands in for the mouse's own
    void Start() override;
    void Update() override;
};

// -- effect_scripts.cpp: light, shine and motion

struct LightingControl : Component {
    static inline bool EnableShadows = true, EnableAdvancedAmbient = true;
    bool AdvancedFog = true;
    TexturePtr LitProbe, AmbientProbe, EdgeLitProbe, SkyBoxMap;
    MaterialPtr LitMat, AmbientMat, EdgeLitMat, SkyboxMat;
    std::vector<MaterialPtr> modifiedMaterials;
    Ref<GameObject> mainSceneLight;
    void Start() override { UpdateLighting(); }
    void UpdateLighting();
};
struct Hologram : Component {
    std::vector<Ref<MeshRenderer>> gameObject;
    vec4 speedOffset{0};
    void Update() override;

private:
    vec4 offset{0};
};
struct ObjShininess : Component {
    Ref<MeshRenderer> renderObj;
    void Shine();
    void UpdateShine(float dt);

private:
    float shine = 0, dotShineTime = 0;
};
struct RandomRotation : Component {
    float rotSpeed = 1, driftSpeed = 1;
    void Start() override;
    void Update() override;

private:
    float randomSpinSpeed = 0;
    vec3 randomDir = kZero;
};
struct ColliderTurnOff : Component {
    float timer = 6; // seconds
    void Update() override;

private:
    double m_fAge = 0;
};
struct ProjectorMaterialChanger : Component { // a mark on the ground that fades, or a ring that grows and shrinks
    float Timer = 2;
    bool opacity = false, PlusAndMinus = false;
    void check() {
        Undo = true;
        TimeRate = 0;
    }
    void Update() override;

private:
    float TimeRate = 0;
    bool Undo = false;
};
struct PathFindingDrawer : Component { // carries an object through points, in curves
    Ref<GameObject> m_goMoveTarget;
    std::vector<vec3> m_lstPathFinderPosz;
    bool m_bDoMove = false, m_bArrived = false, m_bPathFinding = false;
    void Update() override;

private:
    vec3 Point(size_t i) const { return m_lstPathFinderPosz[std::min(i, m_lstPathFinderPosz.size() - 1)]; }
    std::optional<std::array<vec3, 4>> m_pBezierCurve;
    size_t m_nPathFinderIdx = 0;
    float m_fLerpTime = 0;
};

// -- touch_scripts.cpp: what answers a finger

struct TouchParticle : Component {          // sparks where the finger meets the plane z = 0
    Ref<Camera> m_Camera;                   // the first at or below it
    Ref<ParticleSystem> m_Effect, m_Circle; // the first two
    int m_nEffectCnt = 0, m_nCircleCnt = 0;
    bool bStop = false;
    void Start() override;
    void Update() override;
};

// Says that there is a new version, and needs none of the windows' managers for it.
struct UI_Basic_Popup : Component {
    bool m_bIsReady = false, m_bIsShow = false;
    std::string m_szUrl; // that its button opens
    void SetPopup(int32_t nTheLang, std::string szTheUrl);
    void Awake() override;

private:
    void SetText(std::string_view szLabel, const std::string& szText);
};
}
