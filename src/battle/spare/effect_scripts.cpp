/*
 * Drives looks and motion frame by frame: most scripts here add up the frame time and turn it into
 * material values, a pose or a switch. Values are written by name into a material, where its
 * shader can use them. ProjectorMaterialChanger and PathFindingDrawer work in stages, and each
 * resets its clock when one stage ends.
 */
#include "core/dice.h"
#include "engine/motion/bodies.h"
#include "scenery.h"

namespace KVR7 {

void LightingControl::UpdateLighting() {
    const std::pair<MaterialPtr, TexturePtr> probes[] = {
        {LitMat, LitProbe}, {AmbientMat, AmbientProbe}, {EdgeLitMat, EdgeLitProbe}, {SkyboxMat, SkyBoxMap}};
    // Only the material is tested; a null probe clears its texture.
    for (auto& [pMaterial, pProbe] : probes)
        if (pMaterial) pMaterial->texture = pProbe;
    for (auto& pMaterial : modifiedMaterials) {
        if (!pMaterial) continue;
        auto& values = pMaterial->values;
        values["SHADOW_ON"] = EnableShadows;
        values["ADVAMBIENT_ON"] = EnableAdvancedAmbient;
        values["ADVFOG_ON"] = AdvancedFog;
        values["ADVFOG_OFF"] = !AdvancedFog;
        if (mainSceneLight) mainSceneLight->SetActive(EnableShadows);
    }
}

void Hologram::Update() {
    auto* pCamera = Camera::Main(GetWorld());
    offset += speedOffset * float(GetWorld().delta);
    for (auto& pRenderer : gameObject) {
        if (!pRenderer) continue;
        auto& values = pRenderer->OwnMaterial().values;
        values["_MainTex.x"] = offset.x;
        values["_MainTex.y"] = offset.y;
        values["_NormalMap.x"] = offset.z;
        values["_NormalMap.y"] = offset.w;
        // Measured from this script's object, so its renderers share one distance. Without a
        // camera the last value stays.
        if (pCamera)
            values["_CamDistance"] = glm::distance(pCamera->GetTransform().Position(), GetTransform().Position());
    }
}

void ObjShininess::Shine() {
    // A new flash has to wait until a random pause has run out, so quick repeated calls give one
    // flash. Both the pause and the shine run down only in UpdateShine, which must be called
    // regularly.
    if (dotShineTime <= 0) {
        dotShineTime = Dice::Show().RollFloat(0.03f, 0.1f);
        shine = 1;
    }
}
void ObjShininess::UpdateShine(float dt) {
    // Falling by 12 a second, a flash is gone after a twelfth of a second.
    if (shine > 0 && renderObj) renderObj->OwnMaterial().values["_Shine"] = shine = std::max(shine - 12 * dt, 0.f);
    if (dotShineTime > 0) dotShineTime -= float(GetWorld().delta);
}

void RandomRotation::Start() {
    auto& dice = Dice::Show();
    randomSpinSpeed = dice.RollFloat(-10, 10);
    const float fHeight = dice.RollFloat(-1, 1); // even over the ball
    // The angle comes from an even height, 0.5 giving 30 degrees; an even angle would crowd
    // directions at the poles.
    randomDir = Euler({glm::degrees(std::asin(fHeight)), dice.RollFloat(0, 360), 0}) * kForward;
}
void RandomRotation::Update() { // by frames, not by time
    auto& own = GetTransform();
    // Multiplied on the right, so it spins about its own z axis: by 0.5 degrees a frame at a spin
    // of 10 and a rotSpeed of 1.
    own.SetRotation(own.Rotation() * Euler({0, 0, rotSpeed * randomSpinSpeed / 20}));
    own.SetPosition(own.Position() + randomDir * driftSpeed / 150.f);
}

void ColliderTurnOff::Update() {
    if ((m_fAge += GetWorld().delta) < timer) return;
    for (auto* pBox : GetGameObject().GetAll<BoxCollider>()) pBox->enabled = false;
}

void ProjectorMaterialChanger::Update() {
    auto* pMark = GetGameObject().Get<MeshRenderer>();
    // A fade runs once. A ring runs twice, as check() sets the clock back for the way down: 4
    // seconds in all with a Timer of 2.
    if (!pMark || TimeRate > Timer || (opacity && Undo)) return;
    auto& values = pMark->OwnMaterial().values;
    const float fShare = (TimeRate += float(GetWorld().delta)) / Timer;
    if (opacity) {
        // With PlusAndMinus it rises over the first tenth, 0.05 giving 0.5, and is at 0 from a
        // share of 0.9, where the max below holds it.
        const float fValue = !PlusAndMinus ? 1 - fShare : fShare < 0.1f ? fShare / 0.1f : 1 - fShare / 0.9f;
        values["_Opacity"] = std::max(fValue, 0.f);
        return;
    }
    values["_MoveCirle"] = Undo ? Lerp(4.f, 0.01f, fShare) : Lerp(0.01f, 4.f, fShare);
    if (!Undo && TimeRate >= Timer) check();
}

void PathFindingDrawer::Update() {
    if (!m_bDoMove || !m_goMoveTarget || m_bArrived || m_bPathFinding || m_lstPathFinderPosz.empty()) return;
    auto& target = m_goMoveTarget->transform;
    auto& i = m_nPathFinderIdx;
    // Starts where the object is now, so a new curve never makes it jump. Point repeats the last
    // point past the end: with 5 points and i = 3 the curve uses points 3, 4 and 4.
    if (!m_pBezierCurve) m_pBezierCurve = {target.Position(), Point(i), Point(i + 1), Point(i + 2)};
    // Each full curve takes five seconds, whatever its length.
    const float t = m_fLerpTime = std::min(1.f, m_fLerpTime + 0.2f * float(GetWorld().delta));
    const auto& [a, b, c, d] = *m_pBezierCurve;
    // The last two points of the Bezier construction; the line between them is the tangent, which
    // gives the heading below.
    const vec3 from = Lerp(Lerp(a, b, t), Lerp(b, c, t), t), to = Lerp(Lerp(b, c, t), Lerp(c, d, t), t);
    target.SetPosition(Lerp(from, to, t));
    target.SetRotation(LookRotation(to - from));

    // Coming within 3 of the middle point moves on by one and cuts the curve short; running to its
    // end moves on by two.
    const size_t nPassed = glm::distance(target.Position(), Point(i + 1)) < 3 ? 1 : t >= 1 ? 2 : 0;
    if (nPassed == 0) return;
    m_bArrived = (i += nPassed) >= m_lstPathFinderPosz.size();
    m_pBezierCurve.reset();
    m_fLerpTime = 0;
}
}
