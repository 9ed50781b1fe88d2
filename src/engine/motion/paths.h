// The ground that figures walk on, and who walks there.
#pragma once
#include "engine/scene/scene.h"

namespace engine {

// What its object and all below show is ground to walk on, with everything that stands there in the way. The first
// active one counts. It is measured when it is first used and must not move afterwards.
class Ground : public Listed<Ground> {
public:
    float size = 64; // of the square around it on which they walk
    void Measure();  // ahead of its use: that goes on beside the game's frames

private:
    friend class Paths;
    struct Measuring;
    std::shared_ptr<Measuring> m_measuring;
};

// Walks to its destination, round obstacles and others, and turns its object the way it goes. To put the object
// elsewhere, just do so: the agent then stands on the ground nearest to there, and forgets where it wanted to go
// before.
class NavAgent : public Listed<NavAgent> {
public:
    float speed = 3.5f, radius = 0.5f;
    int priority = 50; // 0 to 99: the higher, the more it gives way to others

    void SetDestination(vec3);
    bool HasPath() const { return m_bWants && !m_bStopped; } // it is on its way
    void Stop() { m_bStopped = true; }
    void Resume() { m_bStopped = false; }
    bool IsStopped() const { return m_bStopped; }
    void Push(vec3 way) { m_push += way; } // shoves it, as far as the ground reaches

private:
    friend class Paths;
    vec3 m_destination{0, 0, 0}, m_since{0, 0, 0}; // m_since: where it stood when it was told
    vec3 m_stands{0, 0, 0}, m_push{0, 0, 0};
    bool m_bWants = false, m_bStopped = false;
    int m_nWalker = 0; // its number among those who walk
};

class Paths {
public:
    explicit Paths(World&);
    ~Paths();
    void Step(double seconds);                   // once a frame
    bool IsOpen(const NavAgent&, vec3 to) const; // ground all the way there, in a straight line. Others don't count

private:
    struct Walk;
    bool FindGround();
    void Place(NavAgent&);
    void Lead(NavAgent&);
    void Follow(NavAgent&, float seconds);
    World& m_world;
    std::shared_ptr<void> m_ground; // in use
    std::unique_ptr<Walk> m_walk;   // on it
};
}
