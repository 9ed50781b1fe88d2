/*
 * Small scripts that try out one part of the engine each: buttons over the screen, cutting of
 * texts, routines, contacts, clip events and guide lines. AddTestScripts makes them known by name,
 * and from then on they act through the usual calls such as Start and OnTriggerEnter. The ones
 * with buttons share AddTestButton, which also clears its button away when the script is gone. The
 * Draw methods change nothing and work out their shapes anew at each call.
 */
#include "test_scripts.h"
#include "app/debug_ex.h"
#include "engine/motion/animation.h"
#include "engine/motion/bodies.h"
#include "log_mgr.h"
#include "records/account_messages.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "ui/framework.h"
#include "ui/resource_mgr.h"
#include <dlfcn.h>

namespace KVR7 {

void AddTestScripts(ComponentRegistry& registry) {
    registry.Add<FX>("FX");
    registry.Add<TestScript>("TestScript");
    registry.Add<ReflectionAssembly>("ReflectionAssembly");
    registry.Add<TestQuillo>("TestQuillo");
    registry.Add<_Test>("_Test");
    registry.Add<TestCube>("TestCube");
    registry.Add<TestSphere>("TestSphere");
    registry.Add<TestAnimationEvent>("TestAnimationEvent");
    registry.Add<TestAnimEvent>("TestAnimEvent");
    // Where more follows the class name, a field's name is paired with its member.
    registry.Add<TestBox2>("TestBox2", "damage", &TestBox2::damage);
    registry.Add<SplineColliderDraw>("SplineColliderDraw", "draw", &SplineColliderDraw::draw);
    registry.Add<SplineTester>("SplineTester", "initSpeed", &SplineTester::initSpeed, "accelScale",
                               &SplineTester::accelScale);
    registry.Add<PathDrawer>("PathDrawer");
    registry.Add<gMgr>("gMgr");
}

// Over all windows, as long as its script lives. The place counts from the upper left corner of the screen.
static void AddTestButton(Component& script, const char* szCaption, Rect place, Dele_VoidCallback onClick) {
    auto& screen = Screen::Of(script.GetWorld());
    // The button hangs under the screen's root and not under the script's object, so it wouldn't
    // vanish with the script by itself. The routine at the end sees to that.
    auto& o = script.GetWorld().Create(std::string("btn_") + szCaption, screen.Root());
    if (screen.Root()) o.layer = screen.Root()->GetGameObject().layer;
    const vec2 corner(screen.Area().x, -screen.Area().y);
    // A place names its upper left corner and counts downwards, but the transform wants the middle
    // and counts upwards. For {10, 10, 150, 75} the middle lies 85 right of the screen's corner
    // and 47.5 below it.
    o.transform.SetLocalPosition({corner + vec2(place.x + place.width / 2, -place.y - place.height / 2), 0});
    o.Add<UIPanel>().sortingOrder = 8000;
    auto& label = o.Add<UILabel>();
    label.text = szCaption;
    label.width = int(place.width);
    label.height = int(place.height);
    // TestScript gives no callback. An empty one is replaced, so that a press has something to
    // call.
    o.Add<UIButton>().onClick.Add(onClick ? onClick : [] {});
    // Both references are arguments, which a coroutine keeps in its own frame. Captures would sit
    // in the lambda, a temporary that is gone after this statement.
    script.StartRoutine([](Ref<Component> pScript, Ref<GameObject> pButton) -> Routine {
        while (pScript) co_await NextFrame();
        if (pButton) pButton->world.Destroy(pButton);
    }(&script, &o));
}

void FX::Start() {
    if (fx.empty())
        for (auto* pChild : GetTransform().Children()) fx.push_back(&pChild->GetGameObject());
    Next();
    AddTestButton(*this, "Next", {10, 10, 150, 75}, [self = Ref<FX>(this)] { self->Next(); });
}
// Between calls num is the place of the shown effect counted from 1, and 0 before the first. With
// three effects and num at 3, it hides fx[2], wraps to 0, shows fx[0] and leaves num at 1. The
// test for an empty list also keeps the modulo from dividing by zero.
void FX::Next() {
    if (fx.empty()) return;
    if (num > 0) fx[num - 1]->SetActive(false);
    num %= int(fx.size());
    fx[num++]->SetActive(true);
}

void TestScript::Start() {
    const Rect all = Screen::Of(GetWorld()).Area();
    // An area of 1000 by 800 gives a margin of 80 and buttons of 400 by 240. The second then
    // starts at 240 + 2 * 80 = 400 from the top.
    fMargin = 0.1f * std::min(all.width, all.height);
    fWidth = 0.4f * all.width;
    fHeight = 0.6f * fWidth;
    AddTestButton(*this, "Test", {fMargin, fMargin, fWidth, fHeight}, {});
    AddTestButton(*this, "Show", {fMargin, fHeight + 2 * fMargin, fWidth, fHeight}, {});
}

void ReflectionAssembly::Start() {
    Log::Info(__VERSION__);
    // dladdr finds the loaded program or library that holds the address of the type's description.
    // It returns 0 when none does, and that type is passed over.
    for (auto* pType : {&typeid(CM_K7_Login), &typeid(_Local_SaveListInfo), &typeid(ITEMIDX), &typeid(InfozMgr)})
        if (Dl_info where; dladdr(pType, &where)) _LogMgr::Logs("{0}: {1}", TypeName(*pType), where.dli_fname);
}

void TestQuillo::test1() {
    for (int n : {1, 2}) _LogMgr::Logs("{0}", n);
}
void TestQuillo::test3() {
    // Drops n characters from a copy of the view and returns what was dropped, by the difference
    // in bytes. If n is more than the text has, the whole text comes back.
    auto first = [](std::string_view text, int n) {
        auto rest = text;
        while (n-- > 0 && !rest.empty()) TakeChar(rest);
        return text.substr(0, text.size() - rest.size());
    };
    auto length = [](std::string_view text) {
        int n = 0;
        for (; !text.empty(); ++n) TakeChar(text);
        return n;
    };
    constexpr std::string_view szTemp1 = "01234567", szTemp2 = "가나다라마";
    DebugEx::LogWarning("szTemp1 : {0}", length(szTemp1));
    DebugEx::LogWarning("szTemp2 : {0}", length(szTemp2));
    DebugEx::LogWarning("자르기 : {0}", first(szTemp1, 5));
    // Two Korean letters are six bytes in UTF-8, so this logs "가나", where a cut after two bytes
    // would split the first letter.
    DebugEx::LogWarning("자르기 : {0}", first(szTemp2, 2));
}

void _Test::Start() {
    static constexpr auto inner = [](std::shared_ptr<QorvRef<int32_t>> pOut) -> Routine {
        co_await NextFrame();
        pOut->value = 10;
    };
    // The waiting routine and the inner one share pOut, so the value outlives the inner one's end.
    // nResult stays 0 until inner has waited a frame and set 10. self is an argument for the same
    // reason as in AddTestButton.
    StartRoutine([](_Test* self) -> Routine {
        auto pOut = std::make_shared<QorvRef<int32_t>>();
        co_await inner(pOut);
        self->nResult = pOut->value;
    }(this));
}

// -- Contacts and clips

void TestAnimationEvent::OnAnimationEvent(const AnimationEvent& event) {
    if (event.function == "OnAnimEvent") Log::Info("OnAnimEvent " + event.text);
}
void TestAnimEvent::OnAnimationEvent(const AnimationEvent& event) {
    if (event.function == "Attack_AnimationEvent")
        DebugEx::LogWarning("Attack_AnimationEvent GameMgr [{0}]", event.value);
}

void TestBox2::OnTriggerEnter(Collider& other) {
    // One object may carry several targets, and each gets the full damage and the point of the
    // collider nearest to this box. The box goes away afterwards even if it met no target.
    for (auto* pTarget : other.GetGameObject().GetAll<Target>()) {
        pTarget->ApplyDamage(damage);
        pTarget->PointHit(other.InWorld().Nearest(GetTransform().Position()));
    }
    GetWorld().Destroy(&GetGameObject());
}

// -- Guides

Guides SplineColliderDraw::Draw() const {
    if (!draw) return {};
    // A capsule is drawn as the box around it: radius 0.5 and height 2 give 1 by 2 by 1. It goes
    // before a BoxCollider when the object has both.
    if (auto* p = GetGameObject().Get<CapsuleCollider>())
        return {{Guide::Box, kZero, {2 * p->radius, p->height, 2 * p->radius}}};
    return GetGameObject().Get<BoxCollider>() ? Guides{{Guide::Box, kZero, kOne}} : Guides{};
}

void SplineTester::Start() {
    if (auto* pBody = GetGameObject().Get<Rigidbody>()) pBody->velocity = GetTransform().Forward() * initSpeed;
}
Guides SplineTester::Draw() const {
    // A step of 0 or less would keep the loop below from ever reaching its end.
    if (!accelDirection || predictionStep <= 0) return {};
    const float fSeconds = float(App::kFixedStep) * predictionStep;
    const vec3 pull = kUp * gravityForce + accelDirection->Forward() * accelScale;
    vec3 point = GetTransform().Position(), velocity = GetTransform().Forward() * initSpeed;
    Guides lines;
    for (int n = 0; n < predictionLength; n += predictionStep) {
        // The speed changes before the point moves, and one line covers predictionStep fixed
        // steps. With 80 and 5 that makes 16 lines, each starting where the last ended.
        velocity += pull * fSeconds;
        lines.push_back({Guide::Line, point, point + velocity * fSeconds});
        point = lines.back().to;
    }
    return lines;
}

Guides PathDrawer::Draw() const {
    constexpr vec4 kGreen{0, 1, 0, 1}, kYellow{1, 0.92f, 0, 1}, kGrey{0.5f, 0.5f, 0.5f, 1};
    Guides all;
    for (auto& pPlace : m_dicPosz)
        all.push_back({Guide::Box, pPlace->Position(), vec3(m_fGizmosSize), kGreen, m_bDrawWire});
    for (auto& path : m_dicMidz)
        for (auto& [k, pPoint] : path) {
            const vec3 at = pPoint->Position();
            // The size is the full width, so m_fGizmosSize is the radius of a sphere but the edge
            // of a box above.
            all.push_back({Guide::Sphere, at, vec3(2 * m_fGizmosSize), kYellow, m_bDrawWire});
            if (path.contains(k + 1)) all.push_back({Guide::Line, at, path.at(k + 1)->Position()});
            if (k == int(path.size()) - 1 && path.contains(0))
                all.push_back({Guide::Line, at, path.at(0)->Position(), kGrey});
        }
    return all;
}
}
