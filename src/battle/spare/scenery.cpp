/*
 * Registers the scripts by class name, with the members that a template may set, so that they can
 * be made from data alone. A script or member left out here cannot be reached that way.
 */
#include "scenery.h"
#include "battle/markers.h"
#include "battle/windows/damage_text.h"
#include "core/record.h"

namespace KVR7 {

// Starts with a comma so that it can follow the class name. SCRIPT(Hologram, gameObject) thus
// passes "Hologram", "gameObject" and &T::gameObject, where T is the class. Renaming a class or
// member therefore also changes the name that templates must use.
#define MEMBER_(name) , #name, &T::name
#define SCRIPT(Class, ...)                                                                                             \
    [&]<class T = Class>() { registry.Add<T>(#Class __VA_OPT__(EACH_(MEMBER_, __VA_ARGS__))); }                        \
    ()

void AddSceneryScripts(ComponentRegistry& registry) {
    SCRIPT(CameraLocationTracker, RuntimeCamTag, DebugReport);
    SCRIPT(FaceCamera, DebugReport);
    SCRIPT(MatchOrientation);
    SCRIPT(MirrorMainCamera);
    SCRIPT(AspectRatioFix, initialAspect);
    SCRIPT(SetRes);
    SCRIPT(SetChild);
    SCRIPT(SetSceneBuffer);
    SCRIPT(GetRes);
    SCRIPT(Posteffect, effect);
    SCRIPT(Blue_CameraControll, new_Position, offset_Vector, smooth_speed);
    SCRIPT(CamControl2, target, height, distanceMin, distanceMax, xSpeed, ySpeed);
    SCRIPT(Pointer2);
    // The members are spread over two calls under one name. The shadow and ambient switches are in
    // neither: they are static, shared by all instances.
    SCRIPT(LightingControl, AdvancedFog, LitProbe, AmbientProbe, EdgeLitProbe, SkyBoxMap);
    SCRIPT(LightingControl, LitMat, AmbientMat, EdgeLitMat, SkyboxMat, modifiedMaterials, mainSceneLight);
    SCRIPT(Hologram, gameObject, speedOffset);
    SCRIPT(ObjShininess, renderObj);
    SCRIPT(RandomRotation, rotSpeed, driftSpeed);
    SCRIPT(ColliderTurnOff, timer);
    SCRIPT(ProjectorMaterialChanger, Timer, opacity, PlusAndMinus);
    SCRIPT(PathFindingDrawer, m_goMoveTarget, m_lstPathFinderPosz, m_bDoMove);
    SCRIPT(TouchParticle, m_nEffectCnt, m_nCircleCnt, bStop);
    SCRIPT(UI_Basic_Popup);
    SCRIPT(Object_Damage_Text);
    SCRIPT(Part_InGame_GuideArrow);
}

#undef SCRIPT
#undef MEMBER_
}
