/*
 * Keeps a list of flying particles for each system, moves them every step and turns them into
 * models for the frame. Step handles a new activation first, then ages and moves what flies, drops
 * what is too old and at last emits what is due. Particles are stored in world space, so they
 * don't follow their object once they are out. Each computes the present look from age alone, and
 * Show draws from that.
 */
#include "particles.h"
#include "core/dice.h"
#include "mesh.h"
#include <glm/gtc/constants.hpp>

namespace engine {

static float Between(vec2 range) { return Dice::Show().RollFloat(range.x, range.y); }

// What is left of its last use goes. True: it has become active since it was last asked.
bool ParticleSystem::Wake() {
    const uint32_t nActivations = GetGameObject().Activations();
    // The new count is stored while comparing, so a second call within the same activation gives
    // false.
    if (std::exchange(m_nActivations, nActivations) == nActivations) return false;
    m_particles.clear();
    return true;
}

void ParticleSystem::Play() {
    m_bPlaying = true;
    m_fTime = m_fDue = 0;
    Emit(burst);
}
void ParticleSystem::Stop() { m_bPlaying = false; }

void ParticleSystem::Emit(int count) {
    // Leftovers must go before new particles come, or the next Step would clear these too.
    Wake();
    const mat4& m = GetTransform().Matrix();
    float scale = glm::length(vec3(m[1]));
    for (int i = 0; i < count; ++i) {
        // An even choice of height spreads directions evenly over the cap of a sphere: cone 180
        // gives -1 to 1, the whole sphere, and cone 0 straight up.
        float turn = Between({0, glm::two_pi<float>()}), rise = Between({std::cos(glm::radians(cone)), 1});
        float side = std::sqrt(1 - rise * rise);
        vec3 from(Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}));
        vec3 way(side * std::cos(turn), rise, side * std::sin(turn));
        m_particles.push_back({vec3(m * vec4(from * spread, 1)), glm::mat3(m) * way * Between(speed), 0, Between(life),
                               Between(size) * scale});
    }
}

void ParticleSystem::Step(float seconds) {
    if (Wake() && playOnAwake) Play();
    for (Particle& p : m_particles) {
        p.age += seconds;
        // Speed changes before place, so pull already acts on this step's movement.
        p.way += pull * seconds;
        p.at += p.way * seconds;
    }
    std::erase_if(m_particles, [](const Particle& p) { return p.age >= p.life; });
    if (!m_bPlaying) return;
    m_fTime += seconds;
    // Parts carry over: at rate 30 and steps of 1/60 second, 0.5 is due each time, and every
    // second step emits one.
    m_fDue += rate * seconds;
    Emit(int(m_fDue));
    m_fDue -= std::floor(m_fDue);
    if (m_fTime < duration) return;
    if (loop)
        Play();
    else
        Stop();
}

void ParticleSystem::Each(const std::function<void(vec3, float, const Color&)>& show) const {
    for (const Particle& p : m_particles) {
        float share = p.age / p.life;
        Color shown = Lerp(color, endColor, share);
        // With fadeIn 0 this is never true, so nothing is divided by 0. With 0.2, a share of 0.1
        // halves the alpha.
        if (share < fadeIn) shown.a *= share / fadeIn;
        show(p.at, p.size * Lerp(1.f, endSize, share), shown);
    }
}

void ParticleSystem::Show(Frame& frame) const {
    // One plate serves all systems; being static, it outlives the plain pointers put into frames.
    static const MeshPtr plate = MakePlate();
    if (!material) return;
    Each([&](vec3 at, float now, const Color& shown) {
        // Columns in turn: size on the diagonal, then the place. There is no rotation, so the
        // plate keeps facing -z.
        mat4 place(now, 0, 0, 0, 0, now, 0, 0, 0, 0, now, 0, at.x, at.y, at.z, 1);
        frame.models.push_back({plate.get(), material.get(), place, shown, GetGameObject().layer, true});
    });
}

void StepParticles(World& world, double seconds) {
    for (ParticleSystem* system : world.All<ParticleSystem>())
        if (system->Working()) system->Step(float(seconds));
}
}
