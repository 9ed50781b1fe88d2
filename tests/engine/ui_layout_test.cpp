/*
 * Lays out widgets on the fixture's screen and checks rectangles, drawing order, label sizes and
 * the quads handed to the renderer. Most tests set fields, run Step so that the layout takes them
 * up, and then read the result; a few read without a step because the value has to be right at
 * once. Rectangles are in units of a design 1600 wide, with y pointing up. The last test reads
 * widgets from JSON templates instead of making them in code.
 */
#include "engine/scene/template.h"
#include "ui_fixture.h"
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;

namespace engine {
// Has to stand in the namespace of Rect, since the test library finds it by the type of its
// argument when it prints a failed comparison.
void PrintTo(const Rect& r, std::ostream* out) { *out << r.x << ',' << r.y << ' ' << r.width << 'x' << r.height; }
}

namespace {

struct UILayout : testing::Test, Kit {
    // Adds the local position to the widget's own area. Scale and rotation are left out, so it
    // fits only widgets that have neither.
    static Rect Where(const UIWidget& w) { // in its parent's units
        auto area = w.Area();
        vec3 at = w.GetTransform().LocalPosition();
        return {area.x + at.x, area.y + at.y, area.width, area.height};
    }
    // Keeps the order of the panel's list, which the tests compare as the drawing order, lowest
    // first.
    std::vector<std::string> Drawn(const UIPanel& p) {
        std::vector<std::string> names;
        for (auto* w : p.Widgets()) names.push_back(w->GetGameObject().name);
        return names;
    }
};

TEST_F(UILayout, TheRootFitsTheDesignWidth) {
    Step();
    // Stands on the right edge of the design, so it has to fall on viewport x = 1 at whatever
    // resolution.
    auto& unit = Make<UIWidget>("Unit", nullptr, {800, 0});
    for (vec2 pixels : {vec2(1600, 900), {1920, 1080}, {800, 1000}}) {
        world.screen = pixels;
        Step();
        EXPECT_NEAR(camera.WorldToViewport(unit.GetTransform().Position()).x, 1, 1e-5f);
        // The width stays at 1600 and the height follows the screen: 800 x 1000 pixels give 1600 *
        // 1000 / 800 = 2000 units, starting at -1000.
        EXPECT_EQ(panel->Area(), (Rect{-800, -800 * pixels.y / pixels.x, 1600, 1600 * pixels.y / pixels.x}));
    }
}

TEST_F(UILayout, Anchors) {
    // A frame of 400 x 200 around (100, 50), with a hollow object between it and the widget.
    auto& frame = Box("Frame", {100, 50}, {400, 200});
    auto& hollow = world.Create("Hollow", &frame.GetTransform());
    hollow.transform.SetLocalPosition({10, 20, 0});
    // World positions below this object all collapse into one point, so the layout cannot find the
    // anchored rectangles by way of them.
    hollow.transform.SetLocalScale(vec3(0)); // opens with a zoom
    Transform *on = &frame.GetTransform(), *below = &hollow.transform;
    // Seen from the hollow object, the frame reaches from -210 to 190 across and from -120 to 80
    // up. "With distances" therefore gives -210 + 5 = -205 on the left and 190 - 15 = 175 on the
    // right, a width of 380. A single anchored side moves the widget and keeps its size: 190 - 60
    // = 130 for the right side. When the sides cross, the width is 0 and never negative.
    struct {
        const char* what;
        Anchor left, right, bottom, top;
        Rect expected; // in the hollow object's units
    } cases[] = {
        {"the whole of it", {on, 0}, {on, 1}, {on, 0}, {on, 1}, {-210, -120, 400, 200}},
        {"with distances", {on, 0, 5}, {on, 1, -15}, {on, 0, 10}, {on, 1, -30}, {-205, -110, 380, 160}},
        {"left half", {on, 0}, {on, 0.5f}, {on, 0}, {on, 1}, {-210, -120, 200, 200}},
        {"left side only: keeps its width", {on, 0, 8}, {}, {}, {}, {-202, -20, 60, 40}},
        {"right and top sides only", {}, {on, 1}, {}, {on, 1, -2}, {130, 38, 60, 40}},
        {"on an object without a rectangle: that above it", {below, 0}, {below, 1}, {}, {}, {-210, -20, 400, 40}},
        {"sides crossed", {on, 1}, {on, 0}, {}, {}, {190, -20, 0, 40}},
        {"free", {}, {}, {}, {}, {-30, -20, 60, 40}},
    };
    for (auto& c : cases)
        for (auto pivot : {Pivot::Center, Pivot::TopLeft, Pivot::BottomRight}) {
            vec2 point = PointOf(pivot);
            // Shifts the position by the pivot's share of the size, so that the rectangle starts
            // as {-30, -20, 60, 40} for each pivot. Centre, for example, gives position (0, 0).
            auto& w = Box(c.what, vec2(-30, -20) + point * vec2(60, 40), {60, 40}, 0, &hollow);
            w.pivot = pivot;
            w.leftAnchor = c.left;
            w.rightAnchor = c.right;
            w.bottomAnchor = c.bottom;
            w.topAnchor = c.top;
            // Assigning the anchor fields alone moves nothing; they are read in the next step.
            EXPECT_EQ(Where(w), (Rect{-30, -20, 60, 40})) << "not before the layout";
            Step();
            EXPECT_EQ(Where(w), c.expected) << c.what;
        }
}

TEST_F(UILayout, AnchorsFollowChanges) {
    auto& outer = Box("Outer", {0, 0}, {400, 200});
    auto& middle = Box("Middle", {0, 0}, {1, 1}, 0, &outer.GetGameObject());
    auto& inner = Box("Inner", {0, 0}, {1, 1}, 0, &middle.GetGameObject());
    auto& beside = Box("Beside", {500, 0}, {50, 50});
    auto& screenWide = Make<UIWidget>("Wide", &root);
    Transform* on = &outer.GetTransform();
    middle.leftAnchor = {on, 0, 20};
    middle.rightAnchor = {on, 1, -20};
    middle.bottomAnchor = {on, 0, 20};
    middle.topAnchor = {on, 1, -20};
    // Unlike the assignments above, this call applies the anchors immediately, and it has to
    // settle the middle widget first. The middle is 400 - 40 = 360 wide, the inner one 360 - 20 =
    // 340.
    inner.SetAnchor(&middle.GetTransform(), 10, 10, -10, -10);
    EXPECT_EQ(Where(inner), (Rect{-170, -70, 340, 140})) << "at once, whatever it hangs on first";
    screenWide.SetAnchor(&root.transform);
    // Anchors may point at a widget that is no parent: the right edge of the outer one is at 200,
    // plus 5 gives 205.
    beside.leftAnchor = {&outer.GetTransform(), 1, 5};
    Step();
    EXPECT_EQ(Where(inner), (Rect{-170, -70, 340, 140}));
    EXPECT_EQ(Where(beside).x, 205);
    EXPECT_EQ(Where(screenWide), (Rect{-800, -450, 1600, 900})) << "nothing there has a rectangle: the whole screen";

    // The new right edge is 10 + 300 = 310, so the neighbour goes to 315. The inner widget becomes
    // 600 - 40 - 20 = 540 wide.
    outer.width = 600;
    outer.GetTransform().SetLocalPosition({10, 0, 0});
    world.screen = {1600, 1000};
    Step();
    EXPECT_EQ(Where(inner).width, 540);
    EXPECT_EQ(Where(beside).x, 315);
    EXPECT_EQ(Where(screenWide).height, 1000);

    // The middle widget keeps its 560 from the last layout although its anchors still name the
    // outer one, which shrinks.
    middle.stopUpdateAnchor = true;
    outer.width = 100;
    Step();
    EXPECT_EQ(Where(middle).width, 560);
    outer.leftAnchor = {&beside.GetTransform(), 0}; // each on the other: it must end
    Step();
}

TEST_F(UILayout, AspectRatio) {
    auto& w = Box("Wide", {0, 0}, {300, 10});
    // Width divided by height: 300 / 2 = 150, and the other way round 40 * 2 = 80.
    w.aspectRatio = 2;
    w.keepAspectRatio = AspectRatio::BasedOnWidth;
    Step();
    EXPECT_EQ(w.height, 150);
    w.keepAspectRatio = AspectRatio::BasedOnHeight;
    w.height = 40;
    Step();
    EXPECT_EQ(w.width, 80);
}

TEST_F(UILayout, WidgetsBelongToTheNearestPanel) {
    auto& window = Box("Window", {0, 0}, {100, 100});
    // Row and Icon share depth 3, so the order in which they were made decides between them. Back
    // lies below Window in spite of being its descendant, because depth counts for more than the
    // tree.
    auto& row = Box("Row", {0, 0}, {50, 50}, 3, &window.GetGameObject());
    Box("Icon", {0, 0}, {50, 50}, 3, &row.GetGameObject());
    Box("Back", {0, 0}, {50, 50}, -1, &row.GetGameObject());
    Step();
    EXPECT_THAT(Drawn(*panel), ElementsAre("Back", "Window", "Row", "Icon")) << "by depth, then the newer above";
    // The panel takes over the widget on its own object as well as those below it.
    auto& list = window.GetGameObject().Add<UIPanel>(); // in the midst of them
    Step();
    EXPECT_THAT(Drawn(*panel), ElementsAre());
    EXPECT_THAT(Drawn(list), ElementsAre("Back", "Window", "Row", "Icon"));
    // Icon and Back move along with their parent and change panels too.
    row.GetTransform().SetParent(&panel->GetTransform());
    row.depth = -2;
    Step();
    EXPECT_THAT(Drawn(*panel), ElementsAre("Row", "Back", "Icon"));
    window.GetGameObject().SetActive(false);
    // The panel component is destroyed while its object is inactive. Once active again, Window has
    // to find the next panel further up.
    world.Destroy(&list);
    Step();
    EXPECT_THAT(Drawn(*panel), ElementsAre("Row", "Back", "Icon"));
    window.GetGameObject().SetActive(true);
    Step();
    EXPECT_EQ(Drawn(*panel).size(), 4u) << "its panel is gone";
    world.Destroy(&row.GetGameObject());
    Step();
    EXPECT_THAT(Drawn(*panel), ElementsAre("Window"));
}

TEST_F(UILayout, LabelsKnowTheirSize) {
    auto& label = Make<UILabel>("Label");
    label.overflowMethod = Overflow::Height;
    label.width = 200;
    label.text = "one";
    // Reading the height measures the text on the spot, so no step is needed. The checks after
    // each change below rely on this.
    int line = label.height;
    EXPECT_NEAR(line, 20, 2);
    label.text = "a text that is much too long for one line of two hundred units";
    EXPECT_GT(label.height, line * 2) << "at once, without a layout";
    label.maxLineCount = 1;
    EXPECT_EQ(label.height, line);
    label.overflowMethod = Overflow::Free;
    EXPECT_GT(label.width, 400);
    label.text = "[FF0000]i[-]";
    EXPECT_LT(label.width, 15) << "markup takes no room";
    // With this method the box is fixed and the text has to give way. One unit is allowed for
    // rounding.
    label.overflowMethod = Overflow::Shrink;
    label.width = 50;
    label.height = 10;
    label.text = "shrinks and keeps its box";
    Step();
    EXPECT_EQ(label.width, 50);
    EXPECT_LE(label.PrintedSize().x, 51);
}

TEST_F(UILayout, TextIsSharpAtEverySize) {
    auto& label = Make<UILabel>("Label");
    label.text = "M";
    // Measures the glyph's width in the texture and not on the screen, so it tells how large the
    // letter was painted, whatever its scale. An empty label gives 0.
    auto drawn = [&] { // in pixels, as large as it was painted
        Step();
        if (label.Shown().quads.empty()) return 0.f;
        auto& q = label.Shown().quads[0].corners;
        return (q[2].uv.x - q[0].uv.x) * 1024;
    };
    // A label that opens from scale zero still has to be painted at its natural size.
    label.GetTransform().SetLocalScale(vec3(0));
    float natural = drawn();
    EXPECT_GT(natural, 10);
    for (float scale : {0.2f, 0.5f, 1.5f, 3.f}) { // each size drawn anew would cost more than it shows
        // The scale differs at each step of this loop, and the letter painted first is merely
        // stretched.
        label.GetTransform().SetLocalScale(vec3(scale));
        EXPECT_EQ(drawn(), natural) << scale;
    }
    // The scale has not changed since the step before, and now the letter is painted anew at three
    // times the size.
    EXPECT_NEAR(drawn(), natural * 3, 4) << "it stands still";
    world.screen *= 2;
    // Twice the pixels at scale 3 make six times the natural size.
    EXPECT_NEAR(drawn(), natural * 6, 12);
}

TEST_F(UILayout, BoundsOfAllBelow) {
    auto& map = Box("Map", {100, 0}, {100, 60});
    auto& mark = Box("Mark", {80, 0}, {20, 20}, 0, &map.GetGameObject());
    // The mark becomes 40 wide and spans 60 to 100 in the map's units. Together with the map's -50
    // to 50 that makes 150. The inactive widget at 500 must not count.
    mark.GetTransform().SetLocalScale(vec3(2));
    Box("Hidden", {500, 0}, {20, 20}, 0, &map.GetGameObject()).GetGameObject().SetActive(false);
    Step();
    auto all = WidgetBounds(map.GetTransform());
    EXPECT_NEAR(all.x, -50, 0.01f);
    EXPECT_NEAR(all.width, 150, 0.01f);
    EXPECT_NEAR(all.height, 60, 0.01f);
}

TEST_F(UILayout, DrawsWhatIsToBeSeen) {
    auto white = std::make_shared<Texture>(Image(10, 10, Pixel(255, 255, 255)));
    auto picture = [&](const char* name, UIPanel& on) -> UITexture& {
        auto& t = Make<UITexture>(name, &on.GetGameObject());
        t.mainTexture = white;
        return t;
    };
    // Alpha multiplies down the tree: 0.5 of 255 rounds to 128, and the child's 0.5 * 0.5 gives
    // 64.
    auto& faded = picture("Faded", *panel);
    auto& child = Make<UITexture>("Child", &faded.GetGameObject());
    child.mainTexture = white;
    faded.SetAlpha(0.5f);
    child.SetAlpha(0.5f);
    auto& list = Make<UIPanel>("List");
    list.clipping = Clipping::SoftClip;
    // Middle and size, unlike the sheet's clip rectangle, which starts at a corner: (0, 0, 200,
    // 100) becomes {-100, -50, 200, 100}.
    list.baseClipRegion = vec4(0, 0, 200, 100);
    list.sortingOrder = -5; // still over the panel that it lies in
    picture("Row", list);
    // Has no clipping of its own. Its parent's region, seen from 90 further right, starts at -100
    // - 90 = -190.
    auto& inner = Make<UIPanel>("Inner", &list.GetGameObject(), {90, 0});
    picture("Cut", inner);
    auto& late = Make<UIPanel>("Late", &root);
    late.sortingOrder = 1;
    picture("Top", late);
    auto& parked = Make<UIPanel>("Parked", &root);
    picture("Unready", parked);
    // The whole panel stands in front of the camera's near plane and must yield no sheet. The
    // widget below is moved the same way by itself and must yield no quad.
    parked.GetTransform().SetLocalPosition({0, 0, -4000});
    auto& waits = picture("Waits", *panel);
    waits.GetTransform().SetLocalPosition({0, 0, -4000});

    Step();
    Frame frame;
    screen.Draw(frame);
    // One sheet each for the main panel, List, Inner and Late, in drawing order.
    ASSERT_EQ(frame.sheets.size(), 4u);
    ASSERT_EQ(frame.sheets[0].canvas->quads.size(), 2u) << "what waits in front of the screen is not seen";
    EXPECT_EQ(frame.sheets[0].canvas->quads[0].corners[0].color.a, 128);
    EXPECT_EQ(frame.sheets[0].canvas->quads[1].corners[0].color.a, 64);
    EXPECT_EQ(frame.sheets[1].clip.rect, (Rect{-100, -50, 200, 100}));
    EXPECT_NEAR(frame.sheets[2].clip.rect.x, -190, 0.01f) << "cut by the panel around it";
    // The x axis is scaled by the screen's height too: 450 units make 1.
    EXPECT_NEAR(frame.sheets[3].transform[0][0], 2.f / 900, 1e-6f);

    // Disabling a widget hides only its own quad and its child stays. Alpha 0 on the list, by
    // contrast, takes the panel inside it away as well.
    faded.enabled = false;
    list.SetAlpha(0);
    // Emptied so that the count covers the second drawing alone.
    frame.sheets.clear();
    screen.Draw(frame);
    ASSERT_EQ(frame.sheets.size(), 2u) << "alpha works on panels below too";
    EXPECT_EQ(frame.sheets[0].canvas->quads.size(), 1u);
}

TEST_F(UILayout, SpriteTypes) {
    auto& sprite = Make<UITexture>("Sprite");
    sprite.mainTexture = std::make_shared<Texture>(Image(30, 30, Pixel(255, 255, 255)));
    sprite.width = 90;
    sprite.height = 60;
    // The widget is 90 x 60 and its picture 30 x 30 with a border of 10. Tiling takes 3 * 2 = 6
    // quads, slicing 3 * 3 = 9. The half gauge ends at 45, inside the middle column, which leaves
    // 2 * 3 = 6. Without the middle of 70 x 40 there are 8.
    struct {
        const char* what;
        SpriteType type;
        FillDirection direction;
        float amount;
        size_t quads;
        float area; // covered, as a part of the widget
    } cases[] = {
        {"simple", SpriteType::Simple, FillDirection::Horizontal, 1, 1, 1},
        {"half", SpriteType::Simple, FillDirection::Horizontal, 0.5f, 1, 0.5f},
        {"nothing", SpriteType::Filled, FillDirection::Vertical, 0, 0, 0},
        {"sliced", SpriteType::Sliced, FillDirection::Horizontal, 1, 9, 1},
        {"a sliced gauge", SpriteType::Sliced, FillDirection::Horizontal, 0.5f, 6, 0.5f},
        {"tiled", SpriteType::Tiled, FillDirection::Horizontal, 1, 6, 1},
        {"without its middle", SpriteType::Advanced, FillDirection::Horizontal, 1, 8, 1 - 70 / 90.f * 40 / 60},
        {"quarter turn of a full one", SpriteType::Filled, FillDirection::Radial360, 0.25f, 2, 0.25f},
        {"most of a turn", SpriteType::Filled, FillDirection::Radial360, 0.75f, 4, 0.75f},
        {"half of a half turn", SpriteType::Filled, FillDirection::Radial180, 0.5f, 2, 0.5f},
        {"half of a quarter turn", SpriteType::Filled, FillDirection::Radial90, 0.5f, 1, 0.5f},
    };
    sprite.border = {10, 10, 10, 10};
    sprite.centerType = PartType::Invisible;
    for (auto& c : cases)
        for (auto flip : {Flip::Nothing, Flip::Both}) {
            sprite.type = c.type;
            sprite.fillDirection = c.direction;
            sprite.fillAmount = c.amount;
            sprite.flip = flip;
            Step();
            float area = 0;
            for (auto& quad : sprite.Shown().quads)
                for (int i = 0; i < 4; ++i) {
                    vec2 a = quad.corners[i].at, b = quad.corners[(i + 1) % 4].at;
                    // The signed area of a polygon, summed edge by edge. It is positive for
                    // corners that run clockwise, so a flip that reversed the winding would fail
                    // here even with the right size.
                    area += (b.x * a.y - a.x * b.y) / 2;
                }
            EXPECT_EQ(sprite.Shown().quads.size(), c.quads) << c.what;
            EXPECT_NEAR(area / (90 * 60), c.area, 0.001f) << c.what;
        }
}

TEST_F(UILayout, WidgetsFromObjectTemplates) {
    ComponentRegistry registry;
    AddWidgets(registry);
    auto white = std::make_shared<Texture>(Image(8, 8, Pixel(255, 255, 255)));
    // Null for an unknown name, which makes the "Black" case below throw.
    auto assets = [&](const std::string& name) { return name == "White" ? white : nullptr; };
    auto read = [&](const char* json) {
        return MakeTemplate("Notice", nlohmann::ordered_json::parse(json), registry, assets);
    };
    auto notice = read(R"({"UITexture": {"mainTexture": "White", "width": 300, "color": "#ff000080"}, "children": {
        "Lbl_Text": {"UILabel": {"text": "Hello", "pivot": "TopLeft", "overflowMethod": "Free"}}}})");
    auto& o = world.Instantiate(*notice, &panel->GetTransform());
    Step();
    EXPECT_EQ(o.Get<UITexture>()->width, 300);
    EXPECT_EQ(o.Get<UITexture>()->Shown().quads.size(), 1u);
    auto* label = o.transform.Find("Lbl_Text")->GetGameObject().Get<UILabel>();
    EXPECT_EQ(label->pivot, Pivot::TopLeft);
    // The Free method takes the width from the text, so it must not remain at 100.
    EXPECT_GT(label->width, 30);
    EXPECT_NE(label->width, 100);
    // A wrong value or an unknown picture is reported while the template is read, before anything
    // is instantiated.
    EXPECT_THROW(read(R"({"UILabel": {"pivot": "Middle"}})"), std::runtime_error);
    EXPECT_THROW(read(R"({"UITexture": {"mainTexture": "Black"}})"), std::runtime_error);
}

}
