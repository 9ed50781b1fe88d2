// Everything solid in a world: its cameras and what they show, and what moves there from frame to frame.
#pragma once
#include "draw.h"
#include "engine/motion/paths.h"
#include "engine/scene/app.h"

namespace engine {

class Camera : public Listed<Camera> { // looks along its object's forward axis
public:
    Rect viewport{0, 0, 1, 1};  // part of the screen or of the target
    float fieldOfView = 60;     // from the lower to the upper edge, in degrees
    float orthographicSize = 0; // half the height of what it sees, in units: no perspective then
    float nearClip = 0.3f, farClip = 1000;
    float depth = 0;            // lower ones draw first
    uint32_t cullingMask = ~0u; // bit n: sees layer n
    Clear clear = Clear::Sky;
    Color background{0, 0, 0, 1};
    TexturePtr target; // null: the screen

    // In a viewport, (0, 0) is its lower left corner and (1, 1) its upper right one; z is the distance along the view.
    // What lies behind the camera has a negative z, and its x and y come out mirrored.
    vec3 WorldToViewport(vec3) const;
    vec3 ViewportToWorld(vec3) const;
    Ray ViewportToRay(vec2) const;
    Ray ScreenToRay(vec2 pixel) const; // origin bottom left, as the pointer has it
    float Aspect() const;              // width by height

    View Look() const;           // for a renderer
    static Camera* Main(World&); // the first active one tagged "MainCamera", or else the first that draws on the screen
};

struct Posteffect : Component { // beside a camera: tints, flashes or dissolves all that its viewport shows
    MaterialPtr effect;
};

// Shows meshes: one at its object, or a whole figure, whose parts hang on the objects below.
class MeshRenderer : public Listed<MeshRenderer> {
public:
    struct Part {
        MeshPtr mesh;
        std::string at; // path of the object below that carries it; empty: its own
    };
    std::vector<Part> parts;
    Color color{1, 1, 1, 1};
    bool facing = false; // always turned towards the camera

    MaterialPtr sharedMaterial;
    Material& OwnMaterial(); // a copy for this renderer alone: what scripts set there shows nowhere else

    void Show(Frame&) const;

private:
    MaterialPtr m_own;
    mutable std::vector<Ref<Transform>> m_carriers; // of the parts; found when it is first shown
};

// The sun of a place: shines along its object's forward axis. The first active one counts.
class Sunlight : public Listed<Sunlight> {
public:
    Color color{1, 0.97f, 0.9f, 1}, ambient{0.45f, 0.47f, 0.55f, 1};
};

class Stage {
public:
    static Stage& Of(World&); // ends with the world
    void Join(App&);          // bodies, agents, animation and particles take their places in the frame

    Fog fog;
    MaterialPtr sky;             // its sky colours; null: an ordinary day
    bool ambientFromSky = false; // where no sun says otherwise, what lies in the shade has the sky's colours
    Paths paths;
    void Draw(Frame&) const; // adds all that is active

private:
    friend class World;
    explicit Stage(World& world) : paths(world), m_world(world) {}
    World& m_world;
};
}
