// Sparks, dust, falling leaves: small pictures that come out of an object, fly and fade.
#pragma once
#include "draw.h"
#include "engine/scene/scene.h"

namespace engine {

class ParticleSystem : public Listed<ParticleSystem> {
public:
    float duration = 1; // seconds in which it gives particles, from the beginning again when it loops
    bool loop = false;
    bool playOnAwake = false; // plays as soon as its object is active
    float rate = 0;           // particles a second
    int burst = 0;            // that come at once at the beginning

    // Of each particle. Two numbers: something in between.
    vec2 life{0.5f, 1}, speed{1, 2}, size{0.2f, 0.4f};
    float endSize = 0; // share of its size that is left at the end
    Color color{1, 1, 1, 1}, endColor{1, 1, 1, 0};
    float fadeIn = 0;     // share of its life in which it appears
    vec3 spread{0, 0, 0}; // they begin anywhere in a box of this size
    float cone = 180;     // degrees between their way and the object's up axis, at most
    vec3 pull{0, 0, 0};   // what draws them away, like gravity or wind, in units a second each second
    MaterialPtr material;

    void Play();                                                          // from the beginning; those that fly go on
    void Stop();                                                          // gives no more
    void Emit(int count);                                                 // at once, playing or not
    bool IsPlaying() const { return m_bPlaying || !m_particles.empty(); } // until the last one is gone

    void Step(float seconds);
    void Each(const std::function<void(vec3 at, float size, const Color&)>&) const; // as they look now, in the world
    void Show(Frame&) const;

private:
    bool Wake();
    struct Particle {
        vec3 at, way;
        float age, life, size;
    };
    std::vector<Particle> m_particles;
    bool m_bPlaying = false;
    float m_fTime = 0, m_fDue = 0; // since the beginning; particles that are due, in parts
    uint32_t m_nActivations = 0;
};

void StepParticles(World&, double seconds);
}
