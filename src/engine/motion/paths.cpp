/*
 * Turns the visible ground into a navigation mesh with Recast and lets a Detour crowd walk agents
 * on it. The ground is collected from the scene at once, while the mesh is built beside the frames
 * and awaited when first needed. In each step, agents that are gone leave the crowd, the others
 * are placed and told where to go, the crowd moves, and the results are written back to their
 * objects. An agent and the crowd know each other by a number, which counts only while the crowd's
 * entry for it points back to that agent.
 */
#include "paths.h"
#include "engine/drawing/stage.h"
#include "engine/platform/beside.h"
#include <glm/geometric.hpp>
#include <recastnavigation/DetourCrowd.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

namespace engine {
namespace {

constexpr float kCell = 0.4f, kCellHeight = 0.1f; // how finely ground is measured
constexpr float kRoom = 0.8f;                     // that a figure needs beside a wall
constexpr float kHeight = 3, kClimb = 0.5f;       // a higher step leads up on boats and heaps of gold
constexpr float kNear = 0.3f;                     // as good as there
constexpr int kMost = 128;                        // agents

using NavMesh = std::shared_ptr<dtNavMesh>;

// Laid out as Recast takes it: three corners for each triangle, as indices into points, and one
// area for each triangle.
struct Triangles {
    std::vector<vec3> points;
    std::vector<int> corners;
    std::vector<uint8_t> areas;
};

Triangles Collect(GameObject& ground) {
    Triangles all;
    for (MeshRenderer* renderer : ground.GetInChildren<MeshRenderer>()) {
        // What is see-through or has no material neither carries figures nor stands in their way.
        if (!renderer->sharedMaterial || renderer->sharedMaterial->blend != Material::Solid) continue;
        for (const MeshRenderer::Part& part : renderer->parts) {
            const Transform* at = part.at.empty() ? &renderer->GetTransform() : renderer->GetTransform().Find(part.at);
            if (!at || !part.mesh) continue;
            const mat4& m = at->Matrix();
            // Each mesh counts its vertices from 0, so its indices are shifted by the points
            // already collected.
            int first = int(all.points.size());
            for (const Mesh::Vertex& v : part.mesh->vertices) all.points.push_back(vec3(m * vec4(v.at, 1)));
            for (size_t i = 0; i < part.mesh->triangles.size(); i += 3) {
                vec3 up(0);
                for (size_t corner = 0; corner < 3; ++corner) {
                    uint32_t vertex = part.mesh->triangles[i + corner];
                    up += glm::normalize(glm::mat3(m) * part.mesh->vertices[vertex].normal);
                    all.corners.push_back(first + int(vertex));
                }
                // The sum of three unit normals is 3 on flat ground and 0 on a wall; 2.1 is an
                // average of 0.7, close to the cosine of 45 degrees. Steep triangles are kept
                // without being walkable, as they still block the way.
                all.areas.push_back(up.y > 2.1f ? RC_WALKABLE_AREA : RC_NULL_AREA); // up to 45 degrees
            }
        }
    }
    return all;
}

NavMesh MakeNavMesh(const Triangles& all, vec3 middle, float size) {
    if (all.points.empty()) return nullptr;
    const float* points = &all.points[0].x;
    int nPoints = int(all.points.size()), nTriangles = int(all.areas.size());

    rcContext log(false);
    rcConfig c{};
    rcCalcBounds(points, nPoints, c.bmin, c.bmax);
    // Only the sides are cut to the square; the height stays as the geometry has it.
    for (int axis : {0, 2}) {
        c.bmin[axis] = std::max(c.bmin[axis], middle[axis] - size / 2);
        c.bmax[axis] = std::min(c.bmax[axis], middle[axis] + size / 2);
    }
    rcCalcGridSize(c.bmin, c.bmax, kCell, &c.width, &c.height);
    // Recast counts these in cells: 30 high, 5 to climb and 2 of room.
    const int nHeight = int(kHeight / kCellHeight), nClimb = int(kClimb / kCellHeight), nRoom = int(kRoom / kCell);
    // Recast's objects need its own functions to free them. Held this way, they are released on
    // each early return too.
    std::unique_ptr<rcHeightfield, decltype(&rcFreeHeightField)> solid(rcAllocHeightfield(), rcFreeHeightField);
    std::unique_ptr<rcCompactHeightfield, decltype(&rcFreeCompactHeightfield)> open(rcAllocCompactHeightfield(),
                                                                                    rcFreeCompactHeightfield);
    std::unique_ptr<rcContourSet, decltype(&rcFreeContourSet)> contours(rcAllocContourSet(), rcFreeContourSet);
    std::unique_ptr<rcPolyMesh, decltype(&rcFreePolyMesh)> mesh(rcAllocPolyMesh(), rcFreePolyMesh);
    std::unique_ptr<rcPolyMeshDetail, decltype(&rcFreePolyMeshDetail)> detail(rcAllocPolyMeshDetail(),
                                                                              rcFreePolyMeshDetail);
    bool good = rcCreateHeightfield(&log, *solid, c.width, c.height, c.bmin, c.bmax, kCell, kCellHeight)
                && rcRasterizeTriangles(&log, points, nPoints, all.corners.data(), all.areas.data(), nTriangles, *solid,
                                        nClimb);
    if (!good) return nullptr;
    // The order matters: low obstacles first become ground that can be stepped on, and only then
    // are ledges and places with too little headroom taken out.
    rcFilterLowHangingWalkableObstacles(&log, nClimb, *solid);
    rcFilterLedgeSpans(&log, nHeight, nClimb, *solid);
    rcFilterWalkableLowHeightSpans(&log, nHeight, *solid);
    constexpr int kSmallest = 400; // cells: what lies on top of things is no ground
    // Each stage works on the result of the one before, so the first failure ends the chain.
    // Eroding takes the room beside walls off the mesh, which is why a path may later run right
    // along its edge. A mesh without polygons counts as failed.
    good = rcBuildCompactHeightfield(&log, nHeight, nClimb, *solid, *open) && rcErodeWalkableArea(&log, nRoom, *open)
           && rcBuildRegionsMonotone(&log, *open, 0, kSmallest, 20) && rcBuildContours(&log, *open, 1.3f, 30, *contours)
           && rcBuildPolyMesh(&log, *contours, 6, *mesh) && rcBuildPolyMeshDetail(&log, *mesh, *open, 1, 0.1f, *detail)
           && mesh->npolys;
    if (!good) return nullptr;
    // The default query filter passes only polygons with at least one flag set. Left at 0, no
    // polygon could be found or walked on.
    std::fill_n(mesh->flags, mesh->npolys, 1);

    dtNavMeshCreateParams p{};
    p.verts = mesh->verts;
    p.vertCount = mesh->nverts;
    p.polys = mesh->polys;
    p.polyAreas = mesh->areas;
    p.polyFlags = mesh->flags;
    p.polyCount = mesh->npolys;
    p.nvp = mesh->nvp;
    p.detailMeshes = detail->meshes;
    p.detailVerts = detail->verts;
    p.detailVertsCount = detail->nverts;
    p.detailTris = detail->tris;
    p.detailTriCount = detail->ntris;
    // Unlike the values given to Recast above, these are in world units, not in cells.
    p.walkableHeight = kHeight;
    p.walkableRadius = kRoom;
    p.walkableClimb = kClimb;
    std::copy_n(mesh->bmin, 3, p.bmin);
    std::copy_n(mesh->bmax, 3, p.bmax);
    p.cs = kCell;
    p.ch = kCellHeight;
    p.buildBvTree = true;
    unsigned char* data = nullptr;
    int nSize = 0;
    if (!dtCreateNavMeshData(&p, &data, &nSize)) return nullptr;
    NavMesh made(dtAllocNavMesh(), dtFreeNavMesh);
    // With this flag the mesh frees the data along with itself, but only once init has succeeded.
    // After a failure the data still has to be freed here.
    if (dtStatusFailed(made->init(data, nSize, DT_TILE_FREE_DATA))) {
        dtFree(data);
        made = nullptr;
    }
    return made;
}

}

struct Ground::Measuring {
    std::shared_future<NavMesh> mesh;
};

void Ground::Measure() {
    // Measured once only: later calls, also the one that FindGround makes in each step, keep the
    // first result.
    if (m_measuring) return;
    m_measuring = std::make_shared<Measuring>();
    // The captures are filled before the work is handed over, so the scene is read here by the
    // caller. The work itself uses only copies and doesn't touch the scene.
    m_measuring->mesh = Beside([all = Collect(GetGameObject()), middle = GetTransform().Position(), size = size] {
        return MakeNavMesh(all, middle, size);
    });
}

// ---- agents

void NavAgent::SetDestination(vec3 to) {
    // Set even when the same destination is repeated, since Place judges by it whether the order
    // came before or after the object was moved.
    m_since = GetTransform().Position();
    if (m_bWants && glm::distance(to, m_destination) < kNear) return; // scripts say it again in every frame
    m_destination = to;
    // A destination less than 0.3 away counts as reached, so no path is begun.
    m_bWants = glm::distance(to, m_since) > kNear;
}

// The crowd on one mesh, with what has to be known about each of its agents. It only points to the
// mesh, so Paths keeps that alive in m_ground.
struct Paths::Walk {
    dtCrowd crowd;
    dtNavMeshQuery query;
    dtQueryFilter everywhere;
    Ref<NavAgent> agents[kMost]; // by number in the crowd
    vec3 asked[kMost];           // where each was last sent

    explicit Walk(dtNavMesh& mesh) {
        query.init(&mesh, 512);
        // The 5 is the largest radius an agent may have, not a count.
        crowd.init(kMost, 5, &mesh);
        dtObstacleAvoidanceParams avoidance = *crowd.getObstacleAvoidanceParams(0);
        avoidance.adaptiveDivs = 5;
        avoidance.adaptiveRings = 2;
        avoidance.adaptiveDepth = 1;
        avoidance.horizTime = 0.3f; // seconds. Who looks further ahead stops short of a group that it wants to join
        // Set 0 is the one that all agents use, because Manner leaves their avoidance type at
        // zero.
        crowd.setObstacleAvoidanceParams(0, &avoidance);
    }
    dtPolyRef Ground(vec3& point) { // the nearest
        // The first try reaches 3 to the sides but 20 up and down, so that ground below or above
        // is preferred to ground far off to the side. If both fail, the point stays as it was and
        // the answer is 0.
        for (vec3 reach : {vec3(3, 20, 3), vec3(200, 200, 200)}) {
            dtPolyRef found = 0;
            vec3 at;
            query.findNearestPoly(&point.x, &reach.x, &everywhere, &found, &at.x);
            if (!found) continue;
            point = at;
            return found;
        }
        return 0;
    }
};

Paths::Paths(World& world) : m_world(world) {}
Paths::~Paths() = default;

bool Paths::FindGround() {
    auto& grounds = m_world.All<Ground>();
    auto found = std::ranges::find_if(grounds, [](Ground* g) { return g->Working(); });
    if (found == grounds.end()) return false;
    (*found)->Measure();
    // This waits until the mesh is finished. Calling Ground::Measure well ahead keeps the first
    // step from stalling.
    const NavMesh& mesh = (*found)->m_measuring->mesh.get();
    if (mesh && mesh != m_ground) {
        m_ground = mesh;
        // A new crowd starts empty, so Place finds no agent known and adds them all again.
        m_walk = std::make_unique<Walk>(*mesh);
    }
    return bool(mesh);
}

void Paths::Step(double seconds) {
    if (!FindGround()) return;
    auto& agents = m_world.All<NavAgent>();
    // Done before anybody is placed, so that numbers set free can be given out in the same step.
    for (int i = 0; i < kMost; ++i) {
        auto& agent = m_walk->agents[i];
        if (m_walk->crowd.getAgent(i)->active && (!agent || !agent->Working())) {
            m_walk->crowd.removeAgent(i);
            agent = nullptr;
        }
    }
    for (NavAgent* agent : agents) {
        if (!agent->Working()) continue;
        Place(*agent);
        Lead(*agent);
    }
    if (seconds > 0) m_walk->crowd.update(float(seconds), nullptr);
    // A number alone proves nothing: it is 0 in an agent that never got a place, and an old one
    // may belong to another by now.
    for (NavAgent* agent : agents)
        if (m_walk->agents[agent->m_nWalker] == agent) Follow(*agent, float(seconds));
}

bool Paths::IsOpen(const NavAgent& agent, vec3 to) const {
    if (!m_walk || m_walk->agents[agent.m_nWalker] != &agent) return false;
    const dtCrowdAgent& walker = *m_walk->crowd.getAgent(agent.m_nWalker);
    float reached = 0; // of the way; more than all of it without an edge
    vec3 edge;
    // The ray runs over the mesh, where other agents don't exist. An edge two fifths of the way
    // along gives 0.4.
    m_walk->query.raycast(walker.corridor.getFirstPoly(), walker.npos, &to.x, &m_walk->everywhere, &reached, &edge.x,
                          nullptr, nullptr, 0);
    return reached >= 1;
}

static dtCrowdAgentParams Manner(const NavAgent& agent) {
    // Everything not set below has to be zero, because Lead compares the whole struct byte by byte
    // to notice changes.
    dtCrowdAgentParams p{};
    p.radius = agent.radius;
    p.height = kHeight;
    p.maxSpeed = agent.speed;
    // Full speed is reached within an eighth of a second: a speed of 3.5 gives an acceleration of
    // 28.
    p.maxAcceleration = agent.speed * 8;
    p.collisionQueryRange = agent.radius * 6;
    p.pathOptimizationRange = agent.radius * 30;
    // The default priority of 50 gives a weight of 2, and 0 lets others push it aside not at all.
    p.separationWeight = float(agent.priority) / 25;
    p.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_SEPARATION | DT_CROWD_OPTIMIZE_VIS;
    if (agent.priority > 0) p.updateFlags |= DT_CROWD_OBSTACLE_AVOIDANCE; // else it shoulders its way through
    return p;
}

// Takes a new agent, or one that somebody has put elsewhere, to the ground nearest to it.
void Paths::Place(NavAgent& agent) {
    auto& number = agent.m_nWalker;
    vec3 position = agent.GetTransform().Position();
    bool known = m_walk->agents[number] == &agent;
    // Follow noted where it left the object. If it is still there, nobody has moved it and its
    // place in the crowd holds.
    if (known && glm::distance(position, agent.m_stands) < 0.01f) return;
    // An object put at a new place and then given a destination has m_since at that place and
    // keeps its order. Given first and moved afterwards, the order is dropped.
    if (glm::distance(position, agent.m_since) > 0.01f) agent.m_bWants = false; // told before it was put here
    if (known) {
        m_walk->crowd.removeAgent(number);
        m_walk->agents[number] = nullptr;
    }
    // Without ground the agent stays out of the crowd, and the next step tries again.
    if (!m_walk->Ground(position)) return;
    dtCrowdAgentParams manner = Manner(agent);
    int nGiven = m_walk->crowd.addAgent(&position.x, &manner);
    if (nGiven < 0) return; // too many: it stands still
    number = nGiven;
    m_walk->agents[number] = &agent;
    m_walk->asked[number] = position;
    agent.m_push = kZero;
}

void Paths::Lead(NavAgent& agent) {
    const int number = agent.m_nWalker;
    if (m_walk->agents[number] != &agent) return;
    dtCrowdAgent& walker = *m_walk->crowd.getEditableAgent(number);
    const dtCrowdAgentParams manner = Manner(agent);
    // Scripts may change speed, radius or priority at any time; this is how the crowd learns of
    // it.
    if (std::memcmp(&manner, &walker.params, sizeof manner) != 0) m_walk->crowd.updateAgentParameters(number, &manner);
    if (agent.m_push != kZero) {
        vec3 to = vec3(walker.npos[0], walker.npos[1], walker.npos[2]) + std::exchange(agent.m_push, kZero);
        // The corridor slides the point along the mesh and stops it at the edges, so the position
        // is taken from there and not from the push itself.
        walker.corridor.movePosition(&to.x, &m_walk->query, &m_walk->everywhere);
        std::copy_n(walker.corridor.getPos(), 3, walker.npos);
    }
    bool walks = walker.targetState != DT_CROWDAGENT_TARGET_NONE;
    if (!agent.HasPath()) {
        if (walks) m_walk->crowd.resetMoveTarget(number);
    } else if (!walks || m_walk->asked[number] != agent.m_destination) {
        // The destination is remembered as it was given, before Ground moves the point onto the
        // mesh. Remembering the moved point would make the two differ in each step and ask for the
        // path over and over.
        vec3 to = m_walk->asked[number] = agent.m_destination;
        if (dtPolyRef ground = m_walk->Ground(to)) m_walk->crowd.requestMoveTarget(number, ground, &to.x);
    }
}

void Paths::Follow(NavAgent& agent, float seconds) {
    const dtCrowdAgent& walker = *m_walk->crowd.getAgent(agent.m_nWalker);
    Transform& t = agent.GetTransform();
    // The height is left out of the direction, so that a figure stays upright on slopes.
    vec3 position(walker.npos[0], walker.npos[1], walker.npos[2]), way(walker.vel[0], 0, walker.vel[2]);
    if (position != agent.m_stands) t.SetPosition(position);
    // Read back from the transform, because that is what Place will compare it with.
    agent.m_stands = t.Position();
    if (!agent.HasPath()) return;
    // At a crawl the direction is little more than jitter, so the figure keeps facing as it did.
    if (glm::length(way) > agent.speed * 0.1f) {
        quat towards = LookRotation(way);
        // At 60 frames a second this makes a fifth of the remaining turn in each frame. The limit
        // keeps long frames from turning too far.
        t.SetRotation(glm::slerp(t.Rotation(), towards, std::min(seconds * 12, 1.f)));
    }
    const float* end = walker.corridor.getTarget();
    // Until the path is found, the corridor's end is not yet the new destination and could pass
    // for an arrival. The distance is taken to that end because the destination itself may lie off
    // the ground.
    if (walker.targetState == DT_CROWDAGENT_TARGET_VALID
        && glm::distance(vec2(position.x, position.z), vec2(end[0], end[2])) < kNear)
        agent.m_bWants = false;
}
}
