/*
 * Keeps the tree of game objects and calls the hooks of their components. Transforms mark their
 * matrices as stale down the tree and build them again when asked. The world lists components by
 * the steps they take part in, and Call holds an exception back to the one hook that threw it.
 * Destroy only queues: EndFrame calls the OnDestroy hooks first, then lets every Ref to the ended
 * things read null, and frees the storage last, or leaves it to the last Pin.
 */
#include "scene.h"
#include "engine/platform/log.h"

namespace engine {
namespace {

struct Failed { // a script that throws in every frame must not fill the log
    explicit Failed(World&) {}
    // What has been logged already, by component and hook. The views stay valid because the hook
    // names are string literals.
    std::vector<std::pair<Ref<Component>, std::string_view>> hooks;
};

void Call(Component& c, void (Component::*hook)(), const char* name) {
    try {
        (c.*hook)();
    } catch (...) {
        auto& told = c.GetWorld().Own<Failed>().hooks;
        // Entries of dead components go, so the list does not grow with them.
        std::erase_if(told, [](auto& one) { return !one.first; });
        if (std::ranges::any_of(told, [&](auto& one) { return one.first == &c && one.second == name; })) return;
        told.emplace_back(&c, name);
        Log::Caught(c.GetGameObject().name + ": " + TypeName(typeid(c)) + "::" + name);
    }
}

vec3 Divide(vec3 a, vec3 b) { // by a scale, which can be zero
    // (2, 3, 4) by (2, 0, 1) gives (1, 0, 4).
    return {b.x ? a.x / b.x : 0, b.y ? a.y / b.y : 0, b.z ? a.z / b.z : 0};
}

// Siblings may share a name: for "A/B" with two A, of which only the second has a B, the search
// goes on to the second.
Transform* FindIn(const std::vector<Transform*>& all, std::string_view path) {
    auto slash = path.find('/');
    for (auto* t : all) {
        if (t->GetGameObject().name != path.substr(0, slash)) continue;
        if (slash == path.npos) return t;
        if (auto* found = FindIn(t->Children(), path.substr(slash + 1))) return found;
    }
    return nullptr;
}
}

// ---- Component, Transform

Object& Component::Storage() { return *m_pObject; }
// The component is the owner, so stopping by owner finds the routine, but the Pin holds the whole
// game object through Storage.
Task Component::StartRoutine(Routine routine, std::string tag) {
    return GetWorld().routines.Start(this, std::move(routine), std::move(tag));
}

void Transform::SetLocalPosition(vec3 v) {
    m_position = v;
    Changed();
}
void Transform::SetLocalRotation(quat q) {
    m_rotation = q;
    Changed();
}
void Transform::SetLocalScale(vec3 v) {
    m_scale = v;
    Changed();
}
// Below a stale transform all are stale, since Matrix brings the parents up to date before the
// child. So a marked branch is not walked again, and listeners hear of further moves only after
// somebody has read the matrix.
void Transform::Changed() {
    if (m_bChanged) return;
    m_bChanged = true;
    GetGameObject().Placed(false);
    for (auto* child : m_children) child->Changed();
}
// Goes through the whole branch, also where Changed stopped early because the matrices were stale.
void Transform::Rehung() {
    GetGameObject().Placed(true);
    for (auto* child : m_children) child->Rehung();
}

const mat4& Transform::Matrix() const {
    if (m_bChanged) {
        mat4 local = glm::mat4_cast(m_rotation);
        // Scaling the columns of the rotation means that a point is scaled first, then turned,
        // then moved.
        for (int i = 0; i < 3; ++i) local[i] *= m_scale[i];
        local[3] = vec4(m_position, 1);
        m_matrix = m_pParent ? m_pParent->Matrix() * local : local;
        m_bChanged = false;
    }
    return m_matrix;
}
quat Transform::Rotation() const { return m_pParent ? m_pParent->Rotation() * m_rotation : m_rotation; }
// The product for each axis, without regard to the rotations between.
vec3 Transform::Scale() const { return m_pParent ? m_pParent->Scale() * m_scale : m_scale; }
// Undoes the outermost parent first and this transform last. It divides by each scale instead of
// inverting the matrix, so a scale of zero gives 0 on that axis.
vec3 Transform::ToLocal(vec3 world) const {
    vec3 outer = m_pParent ? m_pParent->ToLocal(world) : world;
    return Divide(glm::conjugate(m_rotation) * (outer - m_position), m_scale);
}
void Transform::SetPosition(vec3 v) { SetLocalPosition(m_pParent ? m_pParent->ToLocal(v) : v); }
void Transform::SetRotation(quat q) {
    // The conjugate is the inverse of a unit quaternion; normalizing keeps rounding errors from
    // adding up over many calls.
    SetLocalRotation(m_pParent ? glm::normalize(glm::conjugate(m_pParent->Rotation()) * q) : q);
}

void Transform::SetParent(Transform* parent, bool keepWorld) {
    if (!Alive() || parent == m_pParent) return;
    // Refuses a parent that is this transform or lies below it, which would close a ring.
    if (parent && (!parent->Alive() || parent->IsWithin(*this))) return;
    // Read before the move, because they are worked out through the old parent.
    auto position = Position(), scale = Scale();
    auto rotation = Rotation();
    std::erase(m_pParent ? m_pParent->m_children : GetWorld().m_roots, this);
    (parent ? parent->m_children : GetWorld().m_roots).push_back(this);
    m_pParent = parent;
    Changed();
    if (keepWorld) {
        SetPosition(position);
        SetRotation(rotation);
        // A world scale of 4 under a parent of scale 2 becomes a local scale of 2.
        SetLocalScale(parent ? Divide(scale, parent->Scale()) : scale);
    }
    GetGameObject().RefreshActive();
    Rehung();
    // End has already collected the children of this parent and would miss the new one; queued
    // here, it goes in the same EndFrame.
    if (parent && parent->GetGameObject().m_bEnded) GetWorld().Destroy(&GetGameObject()); // came too late
}
bool Transform::IsWithin(const Transform& other) const {
    for (auto* t = this; t; t = t->m_pParent)
        if (t == &other) return true;
    return false;
}
Transform* Transform::Find(std::string_view path) const { return FindIn(m_children, path); }

// ---- GameObject

GameObject::GameObject(World& w, std::string n) : world(w) {
    name = std::move(n);
    transform.m_pObject = this;
}

void GameObject::Adopt(std::unique_ptr<Component> component, uint8_t steps) {
    auto& c = *component;
    c.m_pObject = this;
    // The component is dead at once and never awakes, but its storage stays with the object, so
    // the caller's reference holds until the last Pin goes.
    if (!Alive()) { // a routine went on after its end
        c.Die();
        m_gone.push_back(std::move(component));
        return;
    }
    m_components.push_back(std::move(component));
    // Objects without such a component skip the loop in Placed.
    m_bListens |= bool(steps & World::kPlaced);
    world.Added(c, steps);
}

void GameObject::SetActive(bool active) {
    m_bActive = active;
    RefreshActive();
}
void GameObject::RefreshActive() {
    // Reads the parent's result, so a parent must be settled before its children. Where nothing
    // changes, nothing below can change either, and the walk ends.
    bool active = m_bActive && (!transform.m_pParent || transform.m_pParent->GetGameObject().m_bInHierarchy);
    if (active == m_bInHierarchy) return;
    m_bInHierarchy = active;
    m_nActivations += active;
    Placed(false);
    for (auto* child : transform.m_children) child->GetGameObject().RefreshActive();
}
void GameObject::Placed(bool rehung) {
    if (m_bListens)
        for (auto& c : m_components) c->OnPlaced(rehung);
}
void GameObject::SetLayer(int nLayer, bool withChildren) {
    layer = nLayer;
    if (withChildren)
        for (auto* child : transform.m_children) child->GetGameObject().SetLayer(nLayer, true);
}
void GameObject::Unpinned() {
    // A living object only frees the components it lost while pinned; a dead one was left by
    // EndFrame to be deleted here.
    if (Alive())
        m_gone.clear();
    else
        delete this;
}

// ---- World

World::World() : m_pOuter(std::exchange(s_pCurrent, this)) {}
World::~World() {
    // An OnDestroy hook may create new roots, so this repeats until none is left. What was given
    // to AtEnd then runs, the latest first.
    while (!m_roots.empty()) {
        for (auto* t : m_roots) Destroy(&t->GetGameObject());
        EndFrame();
    }
    for (; !m_atEnd.empty(); m_atEnd.pop_back()) m_atEnd.back()();
    s_pCurrent = m_pOuter;
}
void World::AtEnd(std::function<void()> f) { m_atEnd.push_back(std::move(f)); }

GameObject& World::Create(std::string name, Transform* parent) {
    auto* o = new GameObject(*this, std::move(name));
    // A root at first, since SetParent takes it out of that list when there is a parent and
    // returns at once when there is none.
    m_roots.push_back(&o->transform);
    o->transform.SetParent(parent, false);
    return *o;
}

GameObject& World::Instantiate(const Template& t, Transform* parent) {
    auto& o = Create(t.name + "(Clone)", parent);
    ++m_nBuilding;
    Guard("template " + t.name, [&] { t.build(o); });
    // A template built inside another raises the count to 2 and leaves it at 1, so all Awakes wait
    // for the outermost one and find the whole tree. The list is taken out first because an Awake
    // may instantiate more.
    if (--m_nBuilding == 0)
        for (auto* c : std::exchange(m_awakes, {})) Call(*c, &Component::Awake, "Awake");
    return o;
}

void World::Added(Component& c, uint8_t steps) {
    if (steps & kStart) m_starts.push_back(&c);
    if (steps & kFixed) m_fixed.push_back(&c);
    if (steps & kUpdate) m_updates.push_back(&c);
    if (steps & kLate) m_lates.push_back(&c);
    // A component without a Start step counts as started, otherwise Step would pass it over for
    // good.
    c.m_bStarted = !(steps & kStart);
    if (m_nBuilding)
        m_awakes.push_back(&c);
    else
        Call(c, &Component::Awake, "Awake");
}

GameObject* World::Find(std::string_view path) const {
    // Skips one leading slash: "/UI/Tip" and "UI/Tip" find the same.
    auto* t = FindIn(m_roots, path.substr(path.starts_with('/')));
    return t ? &t->GetGameObject() : nullptr;
}
GameObject* World::FindTagged(std::string_view tag) const {
    auto search = [&](auto& self, const std::vector<Transform*>& all) -> GameObject* {
        for (auto* t : all) {
            auto& o = t->GetGameObject();
            // An inactive object hides its whole branch from the search.
            if (!o.ActiveInHierarchy()) continue;
            if (o.tag == tag) return &o;
            if (auto* found = self(self, t->Children())) return found;
        }
        return nullptr;
    };
    return search(search, m_roots);
}
int World::Layer(std::string_view name) {
    // The number is the place in the list; with three names known, a new one becomes 3.
    auto i = std::ranges::find(m_layers, name) - m_layers.begin();
    if (i == std::ssize(m_layers)) m_layers.emplace_back(name);
    return int(i);
}

void World::Start() {
    for (size_t i = 0; i < m_starts.size(); ++i) { // new ones too
        auto& c = *m_starts[i];
        // Stays in the list and is tried again in the next call.
        if (!c.Working()) continue;
        // Set before the call, so that a Start that throws is not repeated.
        c.m_bStarted = true;
        Call(c, &Component::Start, "Start");
    }
    std::erase_if(m_starts, [](auto* c) { return c->m_bStarted; });
}
void World::FixedUpdate() { Step(m_fixed, &Component::FixedUpdate, "FixedUpdate"); }
void World::Update() { Step(m_updates, &Component::Update, "Update"); }
void World::LateUpdate() { Step(m_lates, &Component::LateUpdate, "LateUpdate"); }
void World::Resume() {
    // Walks a copy of the roots, because a hook may create or move some.
    for (auto* root : std::vector(m_roots))
        for (auto* c : root->GetGameObject().GetInChildren<Component>(true)) Call(*c, &Component::OnResume, "OnResume");
}
void World::Step(std::vector<Component*>& all, void (Component::*hook)(), const char* name) {
    for (size_t i = 0, n = all.size(); i < n; ++i) // what is added now begins in the next frame
        if (auto& c = *all[i]; c.m_bStarted && c.Working()) Call(c, hook, name);
}

// May queue the same object twice; m_bEnded lets End take it once.
void World::Destroy(GameObject* o) {
    if (o && o->Alive()) m_endingObjects.push_back(o);
}
void World::Destroy(Component* c) {
    if (c && c->Alive()) m_endingComponents.push_back(c);
}

void World::End(GameObject& o, std::vector<GameObject*>& all) {
    if (std::exchange(o.m_bEnded, true)) return;
    // Parents come before their children in this list, and an object's own hooks run before those
    // of its children.
    all.push_back(&o);
    for (size_t i = 0; i < o.m_components.size(); ++i)
        if (auto& c = *o.m_components[i]; !std::exchange(c.m_bEnded, true)) Call(c, &Component::OnDestroy, "OnDestroy");
    for (bool found = true; found;) { // a hook may add children, or save them by moving them elsewhere
        found = false;
        // The copy keeps the loop valid while hooks change the children; the parent is tested
        // again for those that an earlier hook moved away.
        for (auto* t : std::vector(o.transform.m_children))
            if (t->m_pParent == &o.transform && !t->GetGameObject().m_bEnded) {
                End(t->GetGameObject(), all);
                found = true;
            }
    }
}

void World::EndFrame() {
    if (m_endingObjects.empty() && m_endingComponents.empty()) return;
    std::vector<GameObject*> objects;
    std::vector<Component*> components;
    while (!m_endingObjects.empty() || !m_endingComponents.empty()) { // hooks may destroy more
        for (auto* c : std::exchange(m_endingComponents, {}))
            if (!std::exchange(c->m_bEnded, true)) {
                components.push_back(c);
                Call(*c, &Component::OnDestroy, "OnDestroy");
            }
        for (auto* o : std::exchange(m_endingObjects, {})) End(*o, objects);
    }

    // Only the top of an ended branch has to leave a list that lives on. Everything dies before
    // anything is freed, so destructors find null in their Refs to other ended things.
    for (auto* o : objects) {
        auto& t = o->transform;
        if (!t.m_pParent)
            std::erase(m_roots, &t);
        else if (!t.m_pParent->GetGameObject().m_bEnded)
            std::erase(t.m_pParent->m_children, &t);
        for (auto& c : o->m_components) c->Die();
        t.Die();
        o->Die();
        o->m_bInHierarchy = false;
    }
    for (auto* c : components) c->Die();
    // These lists hold plain pointers and must lose the dead before the storage goes.
    for (auto* all : {&m_starts, &m_fixed, &m_updates, &m_lates})
        std::erase_if(*all, [](auto* c) { return !c->Alive(); });

    // Storage that a Pin keeps must not point to neighbours that are deleted below.
    for (auto* o : objects) {
        o->transform.m_pParent = nullptr;
        o->transform.m_children.clear();
    }
    // Has to come before the deletes, as it still reads the objects that ended in this frame.
    for (auto* c : components) { // those of objects that live on
        auto& o = *c->m_pObject;
        if (!o.Alive()) continue;
        auto i = std::ranges::find(o.m_components, c, [](auto& p) { return p.get(); });
        o.m_gone.push_back(std::move(*i));
        o.m_components.erase(i);
        // With a Pin on the object, a routine may still be using the component; Unpinned frees it
        // then.
        if (!o.Pinned()) o.m_gone.clear();
    }
    for (auto* o : objects)
        if (!o->Pinned()) delete o;
}
}
