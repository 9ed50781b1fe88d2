/*
 * Plays a pointer and a keyboard against widgets and checks which objects are told what, and in
 * which order. Pointer positions go through the fixture, which steps the engine after each press,
 * move or release, so every gesture takes several frames. A recording component writes events into
 * one shared string, which the tests empty as they compare it. On top of these plain events come
 * buttons, text fields, sliders, scroll views, grids, scrolling texts and dragged items.
 */
#include "core/text.h"
#include "ui_fixture.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct Told : UITouch { // tells what it hears
    // Shared by all recorders, so that events of different objects keep their order in one line.
    // It also outlives a test, hence the emptying in SetUp.
    static inline std::string s_trace;
    bool drags = false;
    void Tell(const std::string& what) { s_trace += GetGameObject().name + '.' + what + ' '; }
    void OnPress(bool pressed) override { Tell(pressed ? "press" : "release"); }
    void OnClick() override { Tell("click"); }
    void OnHover(bool over) override { Tell(over ? "over" : "out"); }
    // Decides what a long move means: a recorder that takes no drags still gets its click at the
    // end.
    bool TakesDrags() const override { return drags; }
    void OnDragStart() override { Tell("start"); }
    void OnDrag(vec2 way) override { Tell(Format("{0:0},{1:0}", way.x, way.y)); }
    void OnDragEnd() override { Tell("end"); }
};

struct UIPointer : testing::Test, Kit {
    Told& Button(const char* name, vec2 at, vec2 size = {100, 100}, int depth = 0, GameObject* parent = nullptr) {
        return Box(name, at, size, depth, parent).GetGameObject().Add<Told>();
    }
    // Returns what was recorded and empties it, so each comparison covers only the events since
    // the last one.
    std::string Trace() { return std::exchange(Told::s_trace, ""); }
    void SetUp() override { Trace(); }
};

TEST_F(UIPointer, TheTopmostIsHit) {
    Button("Low", {0, 0}, {300, 300});
    Button("High", {50, 0}, {100, 100}, 2);
    Box("Picture", {0, 0}, {400, 400}, 9); // takes no pointer
    auto& list = Make<UIPanel>("List", nullptr, {300, 0});
    // Row is 300 high, but only the 100 inside the region can be hit: (300, 49) does, (300, 100)
    // does not.
    list.clipping = Clipping::SoftClip;
    list.baseClipRegion = vec4(0, 0, 100, 100);
    Button("Row", {0, 0}, {100, 300}, 0, &list.GetGameObject());
    auto& turned = Button("Turned", {-400, 0}, {200, 20});
    // The widget's long side stands upright and is doubled, covering 20 x 400. So (-400, 190) is a
    // hit, and (-370, 100) passes beside it.
    turned.GetTransform().SetLocalRotation(Euler({0, 0, 90}));
    turned.GetTransform().SetLocalScale({2, 1, 1});
    // The collider's box replaces the widget's rectangle. It reaches from -325 to -275 across, so
    // the widget's own place at -400 no longer reacts.
    auto& area = Button("Area", {-400, 300}, {10, 10}).GetGameObject().Add<UIBoxCollider>();
    area.center = {100, 0};
    area.size = {50, 50};
    auto& popup = Make<UIPanel>("Popup", &root);
    popup.sortingOrder = 5;
    auto& cover = Button("Cover", {0, 0}, {1600, 100}, 0, &popup.GetGameObject());

    // The cover is 100 high over the full width and hides what lies between -50 and 50. Low ends
    // at 150, so (160, 160) finds nothing either way.
    struct {
        vec2 at;
        const char* open;   // with the popup's cover over the middle of the screen
        const char* closed; // without it
    } cases[] = {
        {{50, 0}, "Cover", "High"},
        {{-100, 0}, "Cover", "Low"},
        {{50, 100}, "Low", "Low"},
        {{160, 160}, "", ""},
        {{300, 49}, "Cover", "Row"},
        {{300, 100}, "", ""},
        {{-400, 190}, "Turned", "Turned"},
        {{-370, 100}, "", ""},
        {{-400, 300}, "", ""},
        {{-300, 300}, "Area", "Area"},
    };
    for (auto& c : cases) EXPECT_EQ(Under(c.at), c.open) << c.at.x << ' ' << c.at.y;
    cover.GetGameObject().SetActive(false);
    for (auto& c : cases) EXPECT_EQ(Under(c.at), c.closed) << c.at.x << ' ' << c.at.y;

    cover.GetGameObject().SetActive(true);
    // A panel moved in front of the camera takes no pointer, though it is active and sorted on
    // top.
    popup.GetTransform().SetLocalPosition({0, 0, -4000}); // not ready yet
    EXPECT_EQ(Under({50, 0}), "High");
    area.enabled = false;
    EXPECT_EQ(Under({-300, 300}), "");
    // Only layer 5 is heard now. High reacts again once the panel's layer is passed on to the
    // objects below it, which the second argument of SetLayer asks for.
    world.Find<UICamera>()->eventReceiverMask = 1u << 5;
    EXPECT_EQ(Under({50, 0}), "");
    panel->GetGameObject().SetLayer(5, true);
    EXPECT_EQ(Under({50, 0}), "High");
}

TEST_F(UIPointer, ClicksAndDrags) {
    auto& a = Button("a", {0, 0});
    Button("b", {200, 0});
    Press({0, 0});
    Release({10, 0});
    // The press comes before the hover, and the click comes last, after the release and the
    // leaving.
    EXPECT_EQ(Trace(), "a.press a.over a.release a.out a.click ");
    Press({0, 0});
    Release({200, 0});
    EXPECT_EQ(Trace(), "a.press a.over a.out b.over a.release b.out ") << "released elsewhere";
    Press({0, 0});
    Move({40, 0});
    Release({40, 0});
    EXPECT_EQ(Trace(), "a.press a.over a.release a.out a.click ") << "a pointer that slips still clicks";
    // The first move of 5 is too short to start a drag. The next one starts it and reports only
    // the way since the move before, 20 - 5 = 15. The drag stays with the object it began on while
    // others are hovered, and it ends without a click even though the pointer is back over it.
    a.drags = true;
    Press({0, 0});
    Move({5, 0});
    Move({20, 10});
    Move({200, 10});
    Release({0, 10});
    EXPECT_EQ(Trace(),
              "a.press a.over a.start a.15,10 a.180,0 a.out b.over a.-200,0 b.out a.over a.end a.release a.out ");
    Press({0, 0});
    // A deactivated object still hears the release and the leaving, so it is not stuck in its
    // pressed state, but gets no click.
    a.GetGameObject().SetActive(false);
    Release({0, 0});
    EXPECT_EQ(Trace(), "a.press a.over a.release a.out ") << "it went meanwhile";
    Press({200, 0});
    // A destroyed object hears nothing more, and the pointer has to forget it. The click on an
    // empty spot afterwards must not reach it either.
    world.Destroy(&world.Find("Root/Panel/b")[0]);
    Step();
    Release({200, 0});
    Click({700, 300});
    EXPECT_EQ(Trace(), "b.press b.over ");
}

TEST_F(UIPointer, Buttons) {
    auto& picture = Make<UITexture>("Button");
    picture.color = Color(1, 0, 0, 1);
    auto& button = picture.GetGameObject().Add<UIButton>();
    button.disabledColor = Color(0, 0, 1, 1);
    std::string clicks;
    button.onClick.Add([&] { clicks += "a"; });
    button.onClick.Add([&] { clicks += "b"; });
    Click({0, 0});
    EXPECT_EQ(clicks, "ab");
    // Set replaces both earlier handlers. The new one empties the list while it is being called
    // from it, which must do no harm, and the later clicks add just one "c".
    button.onClick.Set([&] {
        clicks += "c";
        button.onClick.Clear();
    });
    // The colour changes right away, without a step, and clicks are ignored until the button is
    // enabled again.
    button.SetEnabled(false);
    EXPECT_EQ(picture.color, Color(0, 0, 1, 1));
    Click({0, 0});
    EXPECT_EQ(clicks, "ab");
    button.SetEnabled(true);
    Press({0, 0});
    // Pressing darkens the red, and the release has to bring back exactly the original colour.
    EXPECT_LT(picture.color->r, 1);
    Release({0, 0});
    EXPECT_EQ(picture.color, Color(1, 0, 0, 1));
    Click({0, 0});
    EXPECT_EQ(clicks, "abc");
}

TEST_F(UIPointer, TypedText) {
    // Limits and backspaces count characters, not bytes: three Korean letters pass a limit of 3
    // although they take nine bytes. Surplus backspaces on an empty field do nothing. A minus is
    // accepted only in front, and a number takes one point, so "1.2.3" becomes "1.23".
    struct {
        Validation validation;
        int limit;
        const char *typed, *value;
    } cases[] = {
        {Validation::None, 0, "Grüße, 김!", "Grüße, 김!"},
        {Validation::None, 3, "김철수입니다", "김철수"},
        {Validation::None, 0, "김철\b\bab\b\b\b", ""},
        {Validation::None, 0, "tab\t and \x7F", "tab and "},
        {Validation::None, 0, "no\U0001F469\u200D\U0001F680 font has it", "no font has it"},
        {Validation::Integer, 0, "-12-3.5x", "-1235"},
        {Validation::Integer, 3, "9999", "999"},
        {Validation::Float, 0, "1.2.3", "1.23"},
        {Validation::Alphanumeric, 0, "a b_c-1", "abc1"},
        {Validation::Username, 0, "a b_c-1!", "ab_c-1"},
        {Validation::Name, 0, " Ann  Lee3", "Ann Lee"},
        {Validation::Filename, 0, "a/b\\c:d.txt", "abcd.txt"},
    };
    for (auto& c : cases) {
        auto& field = Box("Field", {0, 0}, {300, 40}).GetGameObject().Add<UIInput>();
        field.validation = c.validation;
        field.characterLimit = c.limit;
        Click({0, 0});
        input.Type(c.typed);
        Step();
        EXPECT_EQ(field.Value(), c.value);
        field.Set("");
        field.Set(c.typed);
        // Text set by code passes the same filter as typed text. Rows with a backspace are
        // excused, since there the two may differ.
        EXPECT_TRUE(field.Value() == c.value || std::strchr(c.typed, '\b')) << "set, not typed: " << field.Value();
        // The fields lie in the same place, so the old one must be gone before the next row clicks
        // there.
        world.Destroy(&field.GetGameObject());
        Step();
    }
}

TEST_F(UIPointer, TextFields) {
    auto& field = Box("Field", {0, 0}, {300, 40}).GetGameObject().Add<UIInput>();
    auto& label = Make<UILabel>("Label", &field.GetGameObject());
    label.maxLineCount = 1;
    field.SetDefaultText("Your name");
    std::string trace;
    field.onChange.Set([&] { trace += "[" + field.Value() + "]"; });
    field.onSubmit.Set([&] { trace += "submit "; });
    Step();
    EXPECT_EQ(label.text, "Your name");
    // Without a selected field the text goes nowhere and must not turn up later.
    input.Type("lost");
    Step();
    EXPECT_FALSE(input.wantsText);

    Click({0, 0});
    EXPECT_TRUE(input.wantsText);
    // The two corners add up to the screen size only if the field's rectangle lies around the
    // middle.
    EXPECT_EQ(input.fieldLow + input.fieldHigh, world.screen) << "in the middle";
    EXPECT_GT(input.fieldHigh.y, input.fieldLow.y);
    EXPECT_EQ(label.text, "");
    input.Type("Ann");
    Step();
    EXPECT_EQ(label.text, "Ann") << "the cursor is no part of it";
    EXPECT_EQ(label.cursor, "|");
    // The line break submits and deselects, so the rest of the same input is dropped.
    input.Type("a\nmore");
    Step();
    Step();
    EXPECT_EQ(trace, "[Ann][Anna]submit ");
    EXPECT_FALSE(field.IsSelected());
    EXPECT_EQ(label.cursor, "");

    Click({0, 0});
    // Now the line break is part of the text and the field stays selected.
    field.onReturnKey = OnReturnKey::NewLine;
    input.Type("\nx");
    Step();
    EXPECT_EQ(field.Value(), "Anna\nx");
    input.Back();
    Step();
    EXPECT_FALSE(field.IsSelected());
    // The field uses up the back key, so that whoever asks afterwards does not react to it as
    // well.
    EXPECT_FALSE(input.back) << "the first one only closes the keyboard";
    Click({0, 0});
    Click({700, 0});
    EXPECT_FALSE(field.IsSelected()) << "a tap elsewhere";

    trace.clear();
    field.inputType = InputType::Password;
    // One star for each character, though the first takes three bytes. The second argument says
    // whether onChange is told, which is why the trace holds only the later empty value.
    field.Set("김ab", false);
    EXPECT_EQ(label.text, "***");
    field.Set("", true);
    EXPECT_EQ(label.text, "Your name");
    EXPECT_EQ(trace, "[]");
}

TEST_F(UIPointer, Sliders) {
    // The slider is 200 x 40, so x = 50 gives (50 + 100) / 200 = 0.75 and y = 10 gives (10 + 20) /
    // 40 = 0.75. Five steps allow 0, 0.25, 0.5, 0.75 and 1, and 0.85 goes to the nearest. One step
    // counts as none. Positions beyond the end are held at 1.
    struct {
        SliderDirection direction;
        int steps;
        vec2 at;
        float value;
    } cases[] = {
        {SliderDirection::LeftToRight, 0, {50, 0}, 0.75f}, {SliderDirection::RightToLeft, 0, {50, 0}, 0.25f},
        {SliderDirection::BottomToTop, 0, {0, 10}, 0.75f}, {SliderDirection::TopToBottom, 0, {0, 10}, 0.25f},
        {SliderDirection::LeftToRight, 5, {70, 0}, 0.75f}, {SliderDirection::LeftToRight, 1, {40, 0}, 0.7f},
        {SliderDirection::LeftToRight, 0, {900, 0}, 1},
    };
    for (auto& c : cases) {
        auto& slider = Box("Slider", {0, 0}, {200, 40}).GetGameObject().Add<UISlider>();
        auto& bar = Make<UITexture>("Bar", &slider.GetGameObject());
        auto& thumb = Box("Thumb", {0, 0}, {20, 20}, 1, &slider.GetGameObject());
        slider.SetForeground(&bar);
        slider.SetThumb(&thumb.GetTransform());
        slider.fillDirection = c.direction;
        slider.numberOfSteps = c.steps;
        int changes = 0, ends = 0;
        slider.onChange.Set([&] { ++changes; });
        slider.onDragFinished = [&] { ++ends; };
        Press({0, 0});
        EXPECT_NEAR(slider.Value(), 0.5f, 0.001f);
        Move(c.at);
        // The second move to the same place changes nothing, so onChange is called just twice: for
        // the press and for the first move.
        Move(c.at);
        Release(c.at);
        EXPECT_NEAR(slider.Value(), c.value, 0.001f);
        EXPECT_EQ(bar.fillAmount, slider.Value());
        EXPECT_EQ(changes, 2);
        EXPECT_EQ(ends, 1);
        vec3 at = thumb.GetTransform().LocalPosition();
        // Heights are multiplied by 5 to bring the 40 units of an upright slider to the same range
        // of -100 to 100. With steps, the thumb stands at the snapped value and not under the
        // pointer.
        EXPECT_NEAR(c.direction < SliderDirection::BottomToTop ? at.x : at.y * 5,
                    std::clamp(c.steps ? c.value * 200 - 100 : c.at.x + c.at.y * 5, -100.f, 100.f), 0.1f);
        world.Destroy(&slider.GetGameObject());
        Step();
    }
}

// ---- scroll views

struct UIScroll : UIPointer {
    // Has to come before the view, which is added to this panel's object.
    UIPanel& clip = Make<UIPanel>("Clip");
    UIScrollView& view = clip.GetGameObject().Add<UIScrollView>();
    void Rows(int count) { // of 300 x 100, from the top of a region of 300 x 250
        clip.clipping = Clipping::SoftClip;
        clip.baseClipRegion = vec4(0, 0, 300, 250);
        view.movement = UIScrollView::Movement::Vertical;
        // The region reaches from -125 to 125, and the first row from 25 to 125, flush with its
        // top. Ten rows are 1000 high, so the content can move 1000 - 250 = 750 at most.
        for (int i = 0; i < count; ++i) {
            auto& row = Box("Row", {0, 75 - 100 * i}, {300, 100}, 0, &clip.GetGameObject());
            row.GetGameObject().Add<UIDragScrollView>();
            row.GetGameObject().Add<Told>();
        }
        Step();
    }
    float Y() { return clip.GetTransform().LocalPosition().y; }
};

TEST_F(UIScroll, DragsMoveTheContentWithinItsBounds) {
    Rows(10);
    view.dragEffect = UIScrollView::DragEffect::Momentum;
    Press({0, 0});
    Move({30, 50});
    EXPECT_NEAR(Y(), 50, 0.1f);
    // The offset runs against the panel's movement, and so the visible region stands still while
    // the rows pass through it.
    EXPECT_NEAR(clip.clipOffset->y, -50, 0.1f) << "the region stays where it was";
    EXPECT_EQ(clip.GetTransform().LocalPosition().x, 0);
    Move({30, -400});
    EXPECT_NEAR(Y(), 0, 0.1f) << "no further than the first row";
    // The first move asks for more than the content has left and stops at 750. Going back 120 and
    // forward 120 again ends there too.
    Move({30, 420});
    Move({30, 300});
    Move({30, 420});
    EXPECT_NEAR(Y(), 750, 0.1f) << "nor the last";
    Trace();
    Release({30, 420});
    EXPECT_EQ(Trace(), "Row.end Row.release ") << "a drag is no click";
    view.ResetPosition();
    EXPECT_NEAR(Y(), 0, 0.1f);

    // Several moves of equal length give the content a speed, which outlasts the release. After
    // two seconds of steps it must have come to a full stop, with no drift left.
    Press({0, 0});
    Move({0, 20});
    Move({0, 40});
    Move({0, 60});
    Release({0, 60});
    float there = Y();
    Step(100);
    EXPECT_GT(Y(), there + 50) << "it goes on";
    there = Y();
    Step();
    EXPECT_EQ(Y(), there) << "and stops";
}

TEST_F(UIScroll, SpringsBack) {
    Rows(10);
    Press({0, 0});
    Move({0, -20});
    // No drag effect is set here, and the content may be pulled past its edge.
    Move({0, -100});
    EXPECT_LT(Y(), -40);
    Move({0, -100});
    Release({0, -100});
    EXPECT_LT(Y(), 0);
    Step(100);
    EXPECT_NEAR(Y(), 0, 0.1f);
}

TEST_F(UIScroll, WhatFitsStays) {
    // Two rows are 200 high in a region of 250. With dragging disabled for content that fits, the
    // whole gesture remains a click on the row.
    Rows(2);
    view.disableDragIfFits = true;
    Trace();
    Press({0, 30});
    Move({0, 100});
    Release({0, 90});
    EXPECT_EQ(Y(), 0);
    EXPECT_EQ(Trace(), "Row.press Row.over Row.release Row.out Row.click ");
    // Moves by code are not held back. Restricting then reports true because there is something to
    // correct and brings the content back over the next frames; once it is in place the answer is
    // false.
    view.MoveRelative({0, 70});
    EXPECT_TRUE(view.RestrictWithinBounds(false));
    Step(100);
    EXPECT_NEAR(Y(), 0, 0.1f);
    EXPECT_FALSE(view.RestrictWithinBounds(true));
}

TEST_F(UIPointer, Grids) {
    struct {
        UIGrid::Arrangement arrangement;
        int perLine;
        bool hideInactive;
        std::vector<vec2> places;
    } cases[] = {
        {UIGrid::Arrangement::Horizontal, 0, false, {{0, 0}, {10, 0}, {20, 0}, {30, 0}}},
        {UIGrid::Arrangement::Horizontal, 2, false, {{0, 0}, {10, 0}, {0, -20}, {10, -20}}},
        {UIGrid::Arrangement::Vertical, 3, false, {{0, 0}, {0, -20}, {0, -40}, {10, 0}}},
        {UIGrid::Arrangement::Horizontal, 2, true, {{0, 0}, {10, 0}, {0, -20}}},
    };
    for (auto& c : cases) {
        auto& grid = Make<UIGrid>("Grid");
        // The second cell is inactive. It keeps its place unless hideInactive is set, and then the
        // others close the gap and three places remain.
        for (int i = 0; i < 4; ++i) world.Create("Cell", &grid.GetTransform()).SetActive(i != 1);
        grid.arrangement = c.arrangement;
        grid.maxPerLine = c.perLine;
        grid.hideInactive = c.hideInactive;
        grid.cellWidth = 10;
        grid.cellHeight = 20;
        Step();
        std::vector<vec2> places;
        for (auto* t : grid.GetChildList()) places.emplace_back(t->LocalPosition());
        EXPECT_EQ(places, c.places);
    }
}

TEST_F(UIPointer, ScrollingTexts) {
    auto& box = Make<UIPanel>("Text");
    box.clipping = Clipping::SoftClip;
    box.baseClipRegion = vec4(0, 0, 400, 200);
    auto& scroll = box.GetGameObject().Add<UIScrollText>();
    auto& label = Make<UILabel>("Label", &box.GetGameObject());
    label.overflowMethod = Overflow::Height;
    label.width = 380;
    auto& area = Box("Touch", {0, 0}, {400, 200}, 0, &box.GetGameObject()).GetGameObject().Add<UIBoxCollider>();
    label.text = "short";
    scroll.CheckScroll(true, 30, 30);
    EXPECT_FALSE(area.enabled) << "it fits";
    std::string text;
    for (int i = 0; i < 20; ++i) text += "line\n";
    label.text = text;
    scroll.CheckScroll(false, 30, 30);
    EXPECT_TRUE(area.enabled);
    // The hidden part of the text plus both margins: its height less the 200 of the region, plus
    // 30 + 30.
    EXPECT_EQ(scroll.m_fLimitMaxY, label.height - 200 + 60);
    vec2 at(0, 70);
    Press(at);
    Move(at + vec2(0, 50));
    EXPECT_NEAR(label.GetTransform().LocalPosition().y, 50, 0.01f);
    Move(at + vec2(0, 10));
    // The release itself does not drag, though it happens elsewhere, and moves after it no longer
    // count. The text stays at 10.
    Release(at);
    Move(at + vec2(0, 90));
    EXPECT_NEAR(label.GetTransform().LocalPosition().y, 10, 0.01f);
    scroll.CheckScroll(false, 30, 30);
    EXPECT_NEAR(label.GetTransform().LocalPosition().y, 10, 0.01f) << "the same text stays where it is";
    // A changed text starts from the top again.
    label.text = text + "more";
    scroll.CheckScroll(false, 30, 30);
    EXPECT_EQ(label.GetTransform().LocalPosition().y, 0);
}

// ---- dragged items

struct Item : UIDragDropItem {
    // Each override notes its call and then hands on to the base class, which does the actual
    // dragging.
    std::string trace;
    void OnDragDropStart() override {
        trace += "start ";
        UIDragDropItem::OnDragDropStart();
    }
    void OnDragDropRelease(GameObject* under) override {
        trace += "on " + (under ? under->name : "nothing") + ' ';
        UIDragDropItem::OnDragDropRelease(under);
    }
    void OnDragDropEnd() override {
        trace += "end ";
        UIDragDropItem::OnDragDropEnd();
    }
};

TEST_F(UIPointer, DraggedItems) {
    auto& icon = Make<UITexture>("Icon");
    icon.mainTexture = std::make_shared<Texture>(Image(8, 8, Pixel(255, 255, 255)));
    auto& item = icon.GetGameObject().Add<Item>();
    // Lies beneath the icon, so it can be reported only if the dragged picture itself is passed
    // over.
    Button("Bag", {0, 0}, {200, 200}, -1);
    Button("Slot", {300, 0});
    // Turns the left corner of each visible quad back into units: the sheet's transform makes 450
    // units 1, and 50 is half the icon's width. The result is the picture's middle.
    auto shown = [&] { // where pictures are to be seen
        Frame frame;
        screen.Draw(frame);
        std::vector<int> places;
        for (auto& sheet : frame.sheets)
            for (auto& quad : sheet.canvas->quads)
                if (quad.corners[0].color.a)
                    places.push_back(int(std::lround((sheet.transform * vec4(quad.corners[0].at, 0, 1)).x * 450)) + 50);
        return places;
    };
    Press({0, 0});
    Move({20, 0});
    Move({100, 5});
    EXPECT_THAT(shown(), ElementsAre(100));
    item.cloneOnDrag = false;
    Release({300, 5});
    Step();
    // Slot does not take the item in, so the item returns to where it was.
    EXPECT_THAT(shown(), ElementsAre(0)) << "back in its place";
    EXPECT_EQ(std::exchange(item.trace, ""), "start on Slot end ");

    item.cloneOnDrag = true;
    Press({0, 0});
    Move({0, 30});
    Move({0, 200});
    // The original stays and a copy follows the pointer. Both are at x = 0, as the drag goes
    // straight up.
    EXPECT_THAT(shown(), ElementsAre(0, 0));
    Release({0, 300});
    EXPECT_EQ(std::exchange(item.trace, ""), "start on nothing end ");
    // A drag that begins upwards is not taken at all, one that begins sideways is.
    item.restriction = DragRestriction::Horizontal;
    Press({0, 0});
    Move({0, 30});
    Release({0, 90});
    EXPECT_EQ(item.trace, "");
    Press({0, 0});
    Move({30, 0});
    Release({40, 0});
    EXPECT_EQ(std::exchange(item.trace, ""), "start on Bag end ") << "never itself";
    Press({0, 0});
    Move({30, 0});
    // The icon goes in the middle of a drag. Its copy has to vanish with it, and the release that
    // follows must cope with an item that no longer exists.
    world.Destroy(&icon.GetGameObject());
    Step(2);
    EXPECT_THAT(shown(), ElementsAre());
    Release({0, 0});
}

}
