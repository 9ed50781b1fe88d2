/*
 * Moves bodies by the forces gathered on them, finds which colliders begin and cease to touch, and
 * answers questions about balls and rays. A step moves the bodies first and compares the colliders
 * afterwards, so touches are judged by the new places. Whatever its class, a collider is turned
 * into a rounded box in the world, and touching, overlap and rays all work on that one shape. A
 * touching pair is remembered in m_touched of both colliders, and the two lists have to mirror
 * each other.
 */
#include "bodies.h"
#include "paths.h"
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <glm/matrix.hpp>

namespace engine {

// The offset is turned into the box's own axes, clamped there and turned back. That needs axes of
// unit length, which InWorld provides.
vec3 Collider::Shape::Nearest(vec3 p) const {
    return center + axes * glm::clamp((p - center) * axes, -half, half); // v * m turns by the transposed matrix
}

Collider::Shape Collider::InWorld() const {
    const mat4& m = GetTransform().Matrix();
    auto [half, round] = Measure();
    Shape shape{vec3(m * vec4(center, 1)), half, glm::mat3(m), round};
    float largest = 0;
    for (int i = 0; i < 3; ++i) {
        float scale = glm::length(shape.axes[i]);
        largest = std::max(largest, scale);
        shape.half[i] *= scale;
        // An axis squashed to nothing stays zero, as dividing by its length would give NaN. Its
        // half is zero by then too.
        if (scale > 0) shape.axes[i] /= scale;
    }
    // The rounding has one radius for all directions, so the largest scale counts: 0.5 under a
    // scale of (1, 2, 1) becomes 1.
    shape.round *= largest;
    return shape;
}

void Collider::OnDestroy() {
    while (!m_touched.empty()) Leave(*m_touched.back());
    Listed::OnDestroy();
}
void Collider::Leave(Collider& other) {
    // Both lists forget the pair before a hook runs. The loops that call this until m_touched is
    // empty rely on it.
    std::erase(m_touched, &other);
    std::erase(other.m_touched, this);
    GetGameObject().Call(&Component::OnTriggerExit, other);
    other.GetGameObject().Call(&Component::OnTriggerExit, *this);
}

// Between two boxes the nearest points are found by going to and fro.
static bool Touch(const Collider::Shape& a, const Collider::Shape& b) {
    vec3 p = b.center;
    // Both points lie in their boxes, so a yes is certain. What is still too far apart after eight
    // rounds counts as not touching.
    for (int i = 0; i < 8; ++i) {
        vec3 q = a.Nearest(p);
        p = b.Nearest(q);
        if (glm::distance(p, q) <= a.round + b.round) return true;
        // A ball has only its center to offer, so another round would repeat this one.
        if (b.half == kZero) return false;
    }
    return false;
}

static bool OfOneBody(const Collider& a, const Collider& b) {
    auto &first = a.GetTransform(), &second = b.GetTransform();
    if (first.IsWithin(second) || second.IsWithin(first)) return true;
    auto* body = a.GetGameObject().GetInParents<Rigidbody>();
    return body && body == b.GetGameObject().GetInParents<Rigidbody>();
}

static void Push(Rigidbody& body, vec3 way) {
    auto& o = body.GetGameObject();
    // An agent only saves the push up, and Paths::Lead applies it within the ground. Moved
    // directly, it would seem to have been put elsewhere and could lose its destination.
    if (auto* agent = o.Get<NavAgent>(); agent && agent->enabled)
        agent->Push(way);
    else
        o.transform.SetPosition(o.transform.Position() + way);
}

void Rigidbody::StepAll(World& world, float delta) {
    for (Rigidbody* body : world.All<Rigidbody>()) {
        // Taken also from a body that is off or kinematic, so that forces don't pile up until it
        // can move.
        vec3 force = std::exchange(body->m_force, kZero);
        if (!body->Working() || body->isKinematic) continue;
        body->velocity += force / body->mass * delta;
        if (glm::length(body->velocity) < 1e-3f) continue;
        Push(*body, body->velocity * delta);
        // With a drag of 5 and a step of 0.02 seconds, 0.9 of the velocity is left. The limit
        // keeps a strong drag from reversing it.
        body->velocity *= std::max(1 - body->drag * delta, 0.f);
    }
}

void Collider::StepAll(World& world) {
    struct Present {
        Collider* collider;
        Collider::Shape shape;
        float from, to; // along x
    };
    static std::vector<Present> present;
    static uint32_t nEntries = 0;
    present.clear();
    auto& colliders = world.All<Collider>();
    for (size_t i = 0; i < colliders.size(); ++i) { // a hook may add more
        Collider& c = *colliders[i];
        uint32_t nActivations = c.GetGameObject().Activations();
        // A changed activation count shows that it was switched off and on between two steps,
        // which ends its touches just as being off does.
        if (!c.Working() || c.m_nActivations != nActivations) {
            while (!c.m_touched.empty()) c.Leave(*c.m_touched.back());
            c.m_nEntry = ++nEntries;
            c.m_nActivations = nActivations;
        }
        if (!c.Working()) continue;
        Collider::Shape shape = c.InWorld();
        // Half the diagonal holds however the box is turned: half sides of 1 reach about 1.73.
        float reach = glm::length(shape.half) + shape.round;
        present.push_back({&c, shape, shape.center.x - reach, shape.center.x + reach});
    }
    std::ranges::sort(present, {}, &Present::from);

    using Pair = std::pair<Collider*, Collider*>; // the one that came earlier first
    static std::vector<Pair> touching, parted, met;
    touching.clear();
    parted.clear();
    met.clear();
    for (size_t i = 0; i < present.size(); ++i) {
        // Sorted by where they begin, the first one beyond this one's end rules out all that
        // follow.
        for (size_t j = i + 1; j < present.size() && present[j].from <= present[i].to; ++j) {
            Collider *a = present[i].collider, *b = present[j].collider;
            if (!(a->trigger || b->trigger || a->sensor || b->sensor) || (a->sensor && b->sensor)) continue;
            if (!Touch(present[i].shape, present[j].shape)) continue;
            touching.push_back(a->m_nEntry < b->m_nEntry ? Pair(a, b) : Pair(b, a));
        }
    }
    // In the order of their entry, so that the same fight goes the same way again.
    auto order = [](const Pair& p) { return std::pair(p.first->m_nEntry, p.second->m_nEntry); };
    // The binary search below needs this order too.
    std::ranges::sort(touching, {}, order);
    for (auto& [collider, shape, from, to] : present) {
        for (Collider* other : collider->m_touched) {
            Pair pair(collider, other);
            // Both colliders list the pair, so only the one with the lower number reports it.
            if (collider->m_nEntry < other->m_nEntry && !std::ranges::binary_search(touching, order(pair), {}, order))
                parted.push_back(pair);
        }
    }
    std::ranges::sort(parted, {}, order);
    for (auto [a, b] : touching) {
        if (std::ranges::find(a->m_touched, b) == a->m_touched.end() && !OfOneBody(*a, *b)) met.push_back({a, b});
    }
    for (auto [a, b] : parted) a->Leave(*b);
    for (auto [a, b] : met) {
        a->m_touched.push_back(b);
        b->m_touched.push_back(a);
        a->GetGameObject().Call(&Component::OnTriggerEnter, *b);
        b->GetGameObject().Call(&Component::OnTriggerEnter, *a);
    }
}

void StepBodies(World& world, double seconds) {
    Rigidbody::StepAll(world, float(seconds));
    Collider::StepAll(world);
}

static bool Seen(const Collider& c, uint32_t layers) {
    // A mask of 8 lets layer 3 through, since 8 >> 3 & 1 is 1.
    return c.Working() && !c.sensor && layers >> c.GetGameObject().layer & 1;
}

int OverlapSphere(World& world, vec3 center, float radius, std::span<Ref<Collider>> found, uint32_t layers) {
    size_t nFound = 0;
    for (Collider* c : world.All<Collider>()) {
        // With more colliders than room, the first in the world's order are kept, not the nearest.
        if (nFound == found.size()) break;
        if (!Seen(*c, layers)) continue;
        Collider::Shape shape = c->InWorld();
        if (glm::distance(shape.Nearest(center), center) <= radius + shape.round) found[nFound++] = c;
    }
    return int(nFound);
}

// All shapes are convex: the ray can go on as far as the plane that touches the shape where it is nearest.
RayHit Raycast(World& world, const Ray& ray, float reach, uint32_t layers) {
    RayHit hit{nullptr, kZero, reach};
    for (Collider* c : world.All<Collider>()) {
        if (!Seen(*c, layers)) continue;
        Collider::Shape shape = c->InWorld();
        const Ray local{(ray.from - shape.center) * shape.axes, ray.direction * shape.axes};
        float far = 0;
        // Nothing behind the nearest hit so far is of interest, so that distance also limits the
        // search in later colliders.
        for (int i = 0; i < 100 && far <= hit.distance; ++i) {
            vec3 p = local.At(far), away = p - glm::clamp(p, -shape.half, shape.half);
            float free = glm::length(away) - shape.round;
            if (free < 1e-3f) {
                if (far > 0) hit = {c, ray.At(far), far}; // it passes through what it begins in
                break;
            }
            float closing = -glm::dot(local.direction, glm::normalize(away));
            // Moving along the plane or away from it, the ray can't meet a convex shape any more.
            if (closing <= 0) break;
            // If 2 are free and the ray closes in by 0.5 per unit, it can go on by 4 without
            // passing the surface.
            far += free / closing;
        }
    }
    if (!hit) hit.distance = 0;
    return hit;
}
}
