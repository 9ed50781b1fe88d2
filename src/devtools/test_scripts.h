// Scripts for trying things out. No code adds them: each acts where a template carries it, by its class name. Those that
// would draw guides in an editor hand out their lines instead.
#pragma once
#include "app/client.h"
#include "engine/scene/registry.h"
#include <map>

namespace KVR7 {

void AddTestScripts(ComponentRegistry&);

struct FX : Component {              // shows its effects one at a time, the next at each press
    std::vector<Ref<GameObject>> fx; // none: its children
    int num = 0;
    void Start() override;
    void Next();
};
struct TestScript : Component { // two buttons, sized after the screen
    float fMargin = 50, fWidth = 200, fHeight = 150;
    void Start() override;
};
struct ReflectionAssembly : Component { // tells the compiler, and in which file some types lie
    void Start() override;
};
struct TestQuillo : Component { // texts are measured and cut by characters, not by bytes
    void Start() override { test3(); }
    void test1();
    void test3();
};
struct _Test : Component { // a routine hands a value to the one that waits for it
    int32_t nResult = 0;
    void Start() override;
};

// -- Contacts and clips, told to the log

struct TestCube : Component {
    const char* szName = "Cube";
    void OnTriggerEnter(Collider&) override { Log::Info(std::string(szName) + " OnTriggerEnter"); }
    void OnTriggerExit(Collider&) override { Log::Info(std::string(szName) + " OnTriggerExit"); }
};
struct TestSphere : TestCube {
    TestSphere() { szName = "Sphere"; }
};
struct TestAnimationEvent : TestCube {
    void OnAnimationEvent(const AnimationEvent&) override;
};
struct TestAnimEvent : Component {
    void OnAnimationEvent(const AnimationEvent&) override;
};

struct TestBox2 : Component { // hurts what it meets, and is gone
    struct Target : Component {
        virtual void ApplyDamage(float) = 0;
        virtual void PointHit(vec3) = 0;
    };
    float damage = 0;
    void OnTriggerEnter(Collider&) override;
};

// -- Guides, in the world's units

struct Guide {
    enum Shape { Line, Box, Sphere } shape;
    vec3 at, to; // a line's two ends; else the middle and the size
    vec4 color{1};
    bool bWire = true;
};
using Guides = std::vector<Guide>;

struct SplineColliderDraw : Component {
    bool draw = false;
    Guides Draw() const; // in its own units
};
struct SplineTester : Component { // thrown forwards; its guide is the way that it would fly
    float initSpeed = 0, accelScale = 0, gravityForce = -25;
    Ref<Transform> accelDirection;
    int predictionLength = 80, predictionStep = 5; // fixed steps
    void Start() override;
    Guides Draw() const;
};
struct PathDrawer : Component {
    float m_fGizmosSize = 1;
    bool m_bDrawWire = false;
    std::vector<Ref<Transform>> m_dicPosz;
    std::vector<std::map<int, Ref<Transform>>> m_dicMidz; // paths that end where they began
    Guides Draw() const;
};
}
