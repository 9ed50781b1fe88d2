/*
 * Helpers that scripts use to switch, move, layer and destroy objects, and the polling loop behind
 * WaitingUI and WaitingUnit. Overloads pass on to the one that does the work, and null is ignored
 * except by SetParent, where it means the top level.
 */
#include "custom_behaviour.h"
#include "core/clock.h"
#include "debug_ex.h"

namespace KVR7 {

void Custom_Behaviour::SetActive(GameObject* pTheObject, bool bTheActive) {
    if (pTheObject && pTheObject->Active() != bTheActive) pTheObject->SetActive(bTheActive);
}
void Custom_Behaviour::SetActive(Component* pTheComponent, bool bTheActive) {
    if (pTheComponent) SetActive(&pTheComponent->GetGameObject(), bTheActive);
}

void Custom_Behaviour::SetParent(GameObject* pTheParent) { SetParent(pTheParent ? &pTheParent->transform : nullptr); }
void Custom_Behaviour::SetParent(Transform* pTheParent) { GetTransform().SetParent(pTheParent); }

void Custom_Behaviour::SetLayer(Layer layer, Transform* pTheTarget, bool bTheRecursively) {
    if (pTheTarget) SetLayer(layer, &pTheTarget->GetGameObject(), bTheRecursively);
}
void Custom_Behaviour::SetLayer(Layer layer, GameObject* pTheObject, bool bTheRecursively) {
    if (pTheObject) pTheObject->SetLayer(layer.index, bTheRecursively);
}

void Custom_Behaviour::DestroyScript(Component* pTheScript) {
    if (!pTheScript) return;
    GetWorld().Destroy(pTheScript);
    GetWorld().Destroy(&pTheScript->GetGameObject());
}

Routine Custom_Behaviour::Waiting(std::function<bool()> isReady, std::string szWarning, float fTheWaitTime,
                                  int32_t nTheWaitCount) {
    double stamp = Clock::RealTime();
    // The first check comes before any wait, so what is ready ends this at once. Each span longer
    // than fTheWaitTime restarts the stamp and counts once: with 5 seconds and a count of 3 it
    // gives up after about 15. The caller isn't told which way it ended.
    for (int32_t nCount = 0; !isReady();) {
        co_await Seconds(WAITING_TIME);
        if (Clock::RealTime() - stamp <= fTheWaitTime) continue;
        stamp = Clock::RealTime();
        if (++nCount < nTheWaitCount) continue;
        DebugEx::LogWarning(szWarning);
        co_return;
    }
}
}
