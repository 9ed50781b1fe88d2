// Volumes in the scene: who is inside of whom, what a ray or a ball meets, and bodies that can be pushed.
#pragma once
#include "engine/scene/scene.h"
#include <span>

namespace engine {

// Where two colliders begin to touch and one of them is a trigger, all components of both objects get OnTriggerEnter
// with the other collider; OnTriggerExit when they part, also because one is switched off or destroyed. Switched on
// again, it enters anew. Colliders of one body ignore each other, and so do those of an object and of what is above it.
class Collider : public Listed<Collider> {
public:
    bool trigger = false;
    bool sensor = false; // a trigger that notices others while nobody notices it: no other sensor, no ray, no ball
    vec3 center{0, 0, 0};

    void OnDestroy() override;

    // A box with its edges rounded off: with no size a ball, with a height alone a capsule.
    struct Shape {
        vec3 center, half; // without the rounding
        glm::mat3 axes;
        float round;
        vec3 Nearest(vec3) const; // point of the unrounded box
    };
    Shape InWorld() const;

protected:
    struct Local {
        vec3 half;
        float round;
    };
    virtual Local Measure() const = 0;

private:
    friend void StepBodies(World&, double);
    static void StepAll(World&);
    void Leave(Collider& other);
    uint32_t m_nEntry = 0, m_nActivations = 0; // a new number with each activation
    std::vector<Collider*> m_touched;
};

class SphereCollider : public Collider {
public:
    float radius = 0.5f;

protected:
    Local Measure() const override { return {kZero, radius}; }
};
class BoxCollider : public Collider {
public:
    vec3 size{1, 1, 1};

protected:
    Local Measure() const override { return {size * 0.5f, 0}; }
};
class CapsuleCollider : public Collider { // upright
public:
    float radius = 0.5f, height = 2;

protected:
    Local Measure() const override { return {{0, std::max(height / 2 - radius, 0.f), 0}, radius}; }
};

// Moves by pushes only: there is no gravity, and it passes through everything. One that walks stays on its ground.
class Rigidbody : public Listed<Rigidbody> {
public:
    float mass = 1;
    float drag = 0;           // share of its speed that it loses in a second
    bool isKinematic = false; // true: pushes do nothing
    vec3 velocity{0, 0, 0};
    void AddForce(vec3 force) { m_force += force; } // for one fixed step

private:
    friend void StepBodies(World&, double);
    static void StepAll(World&, float delta);
    vec3 m_force{0, 0, 0};
};

void StepBodies(World&, double seconds); // every fixed step

constexpr uint32_t kAllLayers = ~0u;
// Colliders that a ball touches, as many as there is room for; answers how many. Bit n of layers: those on layer n.
int OverlapSphere(World&, vec3 center, float radius, std::span<Ref<Collider>> found, uint32_t layers = kAllLayers);

struct RayHit {
    Collider* collider = nullptr; // null: nothing met
    vec3 at{0, 0, 0};
    float distance = 0;
    explicit operator bool() const { return collider; }
};
RayHit Raycast(World&, const Ray&, float reach, uint32_t layers = kAllLayers); // the nearest
}
