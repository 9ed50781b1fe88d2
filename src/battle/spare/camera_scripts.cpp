/*
 * Places things by the camera, draws the scene in coarse pixels and steers free cameras.
 * CameraLocationTracker finds the tagged camera and keeps its place, transform and aspect in
 * statics, which the scripts after it read. SetRes makes one small shared texture, other cameras
 * take it as their target, and GetRes shows it on a quad. The last scripts depend on none of this
 * and move only their own object.
 */
#include "core/text.h"
#include "engine/platform/input.h"
#include "engine/platform/mouse.h"
#include "scenery.h"

namespace KVR7 {

// -- Keeping to the camera. The screen may still change in a scene's first two seconds

void CameraLocationTracker::Track() {
    if (!CameraToTrack) CameraToTrack = GetWorld().FindTagged(RuntimeCamTag);
    if (auto* pCamera = CameraToTrack ? CameraToTrack->Get<Camera>() : nullptr) {
        FOV = pCamera->fieldOfView;
        Aspect = pCamera->Aspect();
    }
}

void CameraLocationTracker::LateUpdate() {
    // During the first two seconds the lens is read in each frame; afterwards only when the
    // tracked object is missing.
    if ((m_fAge += GetWorld().delta) < 2 || !CameraToTrack) Track();
    cameraLoc = CameraToTrack ? CameraToTrack->transform.Position() : kZero;
    if (!cameraTransform && CameraToTrack) cameraTransform = &CameraToTrack->transform;
    if (DebugReport)
        Log::Info(Format("The currently tracked Camera is located at: ({0}, {1}, {2})", cameraLoc.x, cameraLoc.y,
                         cameraLoc.z));
    ++frameCount;
}

void FaceCamera::LateUpdate() {
    if (!CameraLocationTracker::cameraTransform) return;
    auto& own = GetTransform();
    // Only the camera's direction counts here, not its place, so pictures side by side turn the
    // same way.
    const vec3 point = own.Position() - CameraLocationTracker::cameraTransform->Forward();
    const vec3 cameraDir = point - (own.Position() + kUp * 0.5f);
    own.LookAt({point.x, 0.3f, point.z});
    // 1 means that cameraDir points straight up, 0 that it is level, -1 straight down. The clamp
    // keeps rounding from pushing acos out of its range.
    const float fSteepness = (90 - glm::degrees(std::acos(std::clamp(glm::normalize(cameraDir).y, -1.f, 1.f)))) / 90;
    if (DebugReport)
        Log::Info(Format("({0}, {1}, {2})is the camera location, normalized Angle to camera is {3}", cameraDir.x,
                         cameraDir.y, cameraDir.z, fSteepness));
    // A steepness of 1/3 gives a height of 1, 2/3 gives 1.1875 and 1 gives 1.375.
    own.SetLocalScale({1, Lerp(1.f, 1.375f, 1.5f * fSteepness - 0.5f), 1});
}

void MirrorMainCamera::LateUpdate() {
    if (auto& pCamera = CameraLocationTracker::cameraTransform) GetTransform().SetRotation(pCamera->Rotation());
}

void AspectRatioFix::Start() {
    // Update scales from this place each time; scaling the current one would add up frame by
    // frame.
    StartLocation = GetTransform().LocalPosition();
    Log::Info(Format("{0}", CameraLocationTracker::Aspect));
}
void AspectRatioFix::Update() {
    // On a screen of aspect 2 with an initialAspect of 1.5, x grows by 1.05 * 2 / 1.5 = 1.4. y and
    // z stay.
    GetTransform().SetLocalPosition(StartLocation * vec3(1.05f * CameraLocationTracker::Aspect / initialAspect, 1, 1));
    enabled = (m_fAge += GetWorld().delta) < 2;
}

// -- Coarse pixels

void SetRes::Start() {
    const glm::ivec2 screen = GetWorld().screen;
    // Heights of 720, 1080 and 1440 are divided by 2, 3 and 4, and all give a picture 360 high.
    pixelScale = screen.y > 1400 ? 4 : screen.y > 1000 ? 3 : 2;
    SceneBuffer = std::make_shared<Texture>(screen.x / pixelScale, screen.y / pixelScale);
    SceneBuffer->name = "SceneBuffer";
    SceneBuffer->exact = true;
    // The buffer is static and would otherwise outlive the world it was made for.
    GetWorld().AtEnd([] { SceneBuffer = nullptr; });
}
void SetRes::Update() {
    auto* pOwn = GetGameObject().Get<Camera>();
    // Compared in each frame, so the target is put back if something else changes it.
    if (!pOwn || pOwn->target == SceneBuffer) return;
    pOwn->target = SceneBuffer;
    if (auto* pWindows = GetWorld().FindTagged("UICamera"); pWindows && pWindows->Get<Camera>())
        pWindows->Get<Camera>()->target = SceneBuffer;
}

void SetChild::Start() {
    // If SetRes has not started yet, this sets null, and the inherited Update fills it in later.
    if (auto* pOwn = GetGameObject().Get<Camera>()) pOwn->target = SetRes::SceneBuffer;
}
void SetSceneBuffer::Update() {
    if (auto* pOwn = GetGameObject().Get<Camera>(); pOwn && !pOwn->target) pOwn->target = SetRes::SceneBuffer;
}

void GetRes::Update() {
    auto* pQuad = GetGameObject().Get<MeshRenderer>();
    auto* pCamera = Camera::Main(GetWorld());
    // Tries again in the next frame until all three are there. After one full pass the script
    // turns itself off, so SceneBuffer must exist by then.
    if (!pQuad || !pQuad->sharedMaterial || !pCamera) return;
    pQuad->sharedMaterial->texture = SetRes::SceneBuffer;
    // Just beyond the near plane, so that the quad is not clipped. Its height fills the view
    // there: at 0.3 and 60 degrees, 2 * 0.3 * tan(30) is about 0.35. Both values are local, which
    // suits a quad hung under the main camera.
    const float fDistance = pCamera->nearClip + 0.01f;
    const float fHeight = 2 * fDistance * std::tan(glm::radians(pCamera->fieldOfView) / 2);
    GetTransform().SetLocalPosition(kForward * fDistance);
    GetTransform().SetLocalScale({fHeight * pCamera->Aspect(), fHeight, 0});
    enabled = false;
}

// -- Free cameras

void Blue_CameraControll::Update() {
    if (!new_Position) return;
    auto& own = GetTransform();
    // smooth_speed is a share per frame: 0.1 closes a tenth of the gap each time, and 0 never
    // moves.
    own.SetPosition(Lerp(own.Position(), new_Position->transform.Position() + offset_Vector, smooth_speed));
}

void CamControl2::Update() {
    const MouseState mouse = ReadMouse();
    SetCursor(mouse.right ? Cursor::Locked : Cursor::Free);
    Steer(mouse);
}
void CamControl2::Steer(const MouseState& mouse) {
    if (mouse.right) {
        xAngle -= mouse.moved.y * ySpeed;
        yAngle += mouse.moved.x * xSpeed;
    }
    // distance starts at 0, so the first pass lifts it to at least distanceMin.
    distance = std::max(distanceMin, std::min(distance - 10 * mouse.wheel, distanceMax));
    if (!target) return;
    GetTransform().SetRotation(Euler({xAngle, yAngle, 0}));
    // Forward() must be read after the new rotation is set, or the camera would lag behind its own
    // angle.
    GetTransform().SetPosition(target->Position() + kUp * height - GetTransform().Forward() * distance);
}

void Pointer2::Start() { SetCursor(Cursor::Hidden); }
void Pointer2::Update() {
    if (auto* pInput = GetWorld().Service<Input>()) GetTransform().SetPosition({pInput->pointer, 0});
}
}
