// The base of every script of the game: its object's pose and state, the message bus, and waiting for windows and units
// to get ready. All of it may be called after the object's end, as routines do; then there is no pose and no effect.
#pragma once
#include "core/text.h"
#include "engine/platform/log.h"
#include "engine/scene/scene.h"
#include "message_bus.h"

namespace KVR7 {

struct Layer { // by index or name
    Layer(int32_t nTheIndex) : index(nTheIndex) {}
    Layer(const char* szTheName) : index(World::Current()->Layer(szTheName)) {}
    int32_t index;
};

class Custom_Behaviour : public Component {
public:
    // Without an object: zero, no rotation, scale one, the world's axes.
    Transform* transform() const { return Alive() ? &GetTransform() : nullptr; }
    vec3 position() const { return Alive() ? GetTransform().Position() : kZero; }
    vec3 localPosition() const { return Alive() ? GetTransform().LocalPosition() : kZero; }
    quat rotation() const { return Alive() ? GetTransform().Rotation() : kNoRotation; }
    quat localRotation() const { return Alive() ? GetTransform().LocalRotation() : kNoRotation; }
    vec3 localScale() const { return Alive() ? GetTransform().LocalScale() : kOne; }
    vec3 forward() const { return rotation() * kForward; }
    vec3 right() const { return rotation() * kRight; }
    vec3 up() const { return rotation() * kUp; }
    void position(vec3 v) { GetTransform().SetPosition(v); }
    void localPosition(vec3 v) { GetTransform().SetLocalPosition(v); }
    void rotation(quat q) { GetTransform().SetRotation(q); }
    void localRotation(quat q) { GetTransform().SetLocalRotation(q); }
    void localScale(vec3 v) { GetTransform().SetLocalScale(v); }

    void SetActive(bool bTheActive) { SetActive(&GetGameObject(), bTheActive); }
    virtual void SetActive(GameObject*, bool);
    virtual void SetActive(Component*, bool); // its object
    virtual void SetParent(GameObject*);      // keeps the place in the world; null: to the top
    virtual void SetParent(Transform*);
    void SetParent(std::nullptr_t) { SetParent(static_cast<Transform*>(nullptr)); }
    void SetLayer(Layer layer, bool bTheRecursively = false) { SetLayer(layer, &GetGameObject(), bTheRecursively); }
    void SetLayer(Layer, Transform*, bool bTheRecursively = false);
    void SetLayer(Layer, GameObject*, bool bTheRecursively = false);

    virtual void DoMsg(const BasePacket*) {} // every message of the game, and null to refresh, once registered

protected:
    static constexpr float WAITING_TIME = 0; // seconds; until the next frame
    static constexpr float WAITING_TIME_1 = 0.1f;
    static constexpr float WAITING_TIME_2 = 0.2f;

    void Add_Dele() { Bus().Add(DoMsg_Delegate::Of<&Custom_Behaviour::DoMsg>(*this)); }
    void Del_Dele() { Bus().Remove(DoMsg_Delegate::Of<&Custom_Behaviour::DoMsg>(*this)); }
    void DestroyScript(Component*); // with its object

    // co_await WaitingUI(m_pFrame): until its m_bIsReady is set or it is gone. Gives up after 45 seconds (a unit: 15).
    template <class T>
    Routine WaitingUI(Ref<T> ui, std::string_view szTheName = {}, float fTheWaitTime = 15, int32_t nTheWaitCount = 3) {
        return Waiting([ui] { return !ui || ui->m_bIsReady; },
                       Format("[WaitingUI] <b>{0}</b> Waiting too long..",
                              szTheName.empty() ? TypeName(typeid(T)) : std::string(szTheName)),
                       fTheWaitTime, nTheWaitCount);
    }
    template <class T>
    Routine WaitingUnit(Ref<T> unit, std::string_view szTheFileName = {}, float fTheWaitTime = 5,
                        int32_t nTheWaitCount = 3) {
        return Waiting([unit] { return !unit || unit->m_bIsReady; },
                       Format("[WaitingUnit] [b]{0}[/b] [{1}]  Waiting too long.. Break waiting", TypeName(typeid(T)),
                              szTheFileName),
                       fTheWaitTime, nTheWaitCount);
    }

private:
    static Routine Waiting(std::function<bool()> isReady, std::string szWarning, float fTheWaitTime,
                           int32_t nTheWaitCount);
};
}
