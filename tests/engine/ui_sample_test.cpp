/*
 * Draws a screen that mixes many kinds of interface widgets and checks a few of its pixels, then
 * times a screen of two hundred. The atlas is painted in code; Sample puts it into the world, and
 * its helpers build widgets that name regions of it. The first test builds its widgets, plays
 * pointer, keys and time through the kit, and after that draws and takes the picture. Order counts
 * there, for the steps add up to the moment at which the tweens are halfway. The second repeats
 * step and draw, with and without changed widgets.
 */
#include "../budget.h"
#include "core/text.h"
#include "picture.h"
#include "ui_fixture.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Folds p into one quarter about the middle and measures how far it lies past the centre of the
// corner's circle. With size 64, 64 and round 14, the point 0, 0 gives q = 14, 14 and a length of
// 19.8, so it is outside; 0, 32 gives 14, -18, of which max keeps the 14, so it is just inside.
// Callers use the result as alpha or as a condition.
float Inside(vec2 p, vec2 size, float round) { // 1 within a rounded rectangle, 0 outside
    vec2 q = glm::abs(p - size * 0.5f) - size * 0.5f + round;
    return glm::length(glm::max(q, 0.f)) <= round;
}

// One picture with a frame, a button, a bar, a star and a tile.
UIAtlas& MakeAtlas(World& world) {
    auto& atlas = world.Create("Atlas").Add<UIAtlas>();
    Image image(256, 128, [](float x, float y) {
        vec2 p(x, y);
        // The second shape is moved in by 3 and has the radius 11 = 14 - 3, so the edge is equally
        // wide along sides and corners.
        if (x < 64 && y < 64) { // frame
            Color inner(0.12f, 0.14f, 0.22f, 0.92f), edge(0.85f, 0.7f, 0.4f, 1);
            return !Inside(p, {64, 64}, 14) ? Color(0) : Inside(p - 3.f, {58, 58}, 11) ? inner : edge;
        }
        // Shades from 0.95 at y = 70 to 0.7 at y = 118. The branch also covers the rows beyond,
        // which Inside makes transparent.
        if (y >= 70 && x < 64) return Color(vec3(0.95f - 0.25f * (y - 70) / 48), Inside(p - vec2(0, 70), {64, 48}, 12));
        if (y >= 70 && x >= 70 && x < 102) return Color(1, 1, 1, Inside(p - vec2(70, 70), {32, 16}, 8));
        if (x >= 70 && x < 134 && y < 64) { // star
            vec2 q = (p - vec2(102, 32)) / 32.f;
            // The angle is 0 toward smaller y, where the cosine peaks, so one of the five points
            // lies there. The reach swings between 0.38 and 0.98 of 32 pixels, which keeps the
            // star within its square.
            float turn = std::atan2(q.x, -q.y), reach = 0.68f + 0.3f * std::cos(5 * turn);
            return Color(1, 0.85f, 0.3f, glm::length(q) < reach);
        }
        // Cells of 16 pixels are aligned to the tile at 152, 20, whose 32 pixels hold two of them
        // each way, one whole period of the pattern.
        if (x >= 140) // tiles, also beyond the edge, so that they join
            return (int(x - 136) / 16 + int(y + 12) / 16) % 2 ? Color(0.2f, 0.24f, 0.4f, 1)
                                                              : Color(0.3f, 0.34f, 0.5f, 1);
        return Color(0);
    });
    atlas.spriteMaterial = std::make_shared<Material>();
    atlas.spriteMaterial->texture = std::make_shared<Texture>(std::move(image));
    // The rectangles repeat the numbers of the painter above and must change with them. For frame
    // and button the last four numbers are 2 more than the corner's radius (16 to 14, 14 to 12),
    // so the round part lies wholly within them.
    atlas.spriteList = {{"frame", 0, 0, 64, 64, 16, 16, 16, 16},
                        {"button", 0, 70, 64, 48, 14, 14, 14, 14},
                        {"bar", 70, 70, 32, 16, 8, 8, 7, 7},
                        {"star", 70, 0, 64, 64},
                        {"tile", 152, 20, 32, 32}};
    return atlas;
}

struct Sample : Kit {
    using Kit::Kit;
    // Needs world, which the base class has made by the time this member is initialised.
    UIAtlas& atlas = MakeAtlas(world);

    // The name serves twice, for the object and as the key into the atlas, so it has to be one of
    // the names in spriteList. Fractions of the size are cut off.
    UISprite& Sprite(const char* name, vec2 at, vec2 size, int depth, GameObject* parent = nullptr,
                     SpriteType type = SpriteType::Sliced) {
        auto& s = Make<UISprite>(name, parent, at);
        s.atlas = &atlas;
        s.spriteName = name;
        s.type = type;
        s.width = int(size.x);
        s.height = int(size.y);
        s.depth = depth;
        return s;
    }
    // No sprite here has a depth above 9, so the fixed 10 keeps text in front of the sprites of
    // its panel.
    UILabel& Label(const std::string& text, vec2 at, vec2 size, int fontSize, GameObject* parent = nullptr,
                   Pivot pivot = Pivot::Left) {
        auto& l = Make<UILabel>("Label", parent, at);
        l.pivot = pivot;
        l.text = text;
        l.fontSize = fontSize;
        l.width = int(size.x);
        l.height = int(size.y);
        l.depth = 10;
        return l;
    }
    // The text is a child of the sprite, so a tween that moves, turns or scales the button takes
    // it along.
    UISprite& Button(const std::string& text, vec2 at, Color color, GameObject* parent = nullptr) {
        auto& s = Sprite("button", at, {180, 60}, 5, parent);
        s.color = color;
        s.GetGameObject().Add<UIButton>();
        Label(text, {0, 0}, {160, 50}, 26, &s.GetGameObject(), Pivot::Center).effectStyle = TextEffect::Outline;
        return s;
    }
};

TEST(UISample, EveryKindOfWidget) {
    PictureTaker taker({1600, 900});
    Sample kit;
    auto& tiles = kit.Sprite("tile", {0, 0}, {1600, 900}, -10, nullptr, SpriteType::Tiled);
    tiles.SetAnchor(&kit.panel->GetTransform());
    // Returns the frame's object as a parent, so positions inside a window count from its middle.
    // The title's middle is 30 below the upper edge, at 210 for a height of 480.
    auto window = [&](const std::string& title, vec2 at, vec2 size) -> GameObject* {
        auto& frame = kit.Sprite("frame", at, size, 0);
        auto& label =
            kit.Label(title, {0, size.y / 2 - 30}, {size.x - 40, 40}, 28, &frame.GetGameObject(), Pivot::Center);
        label.applyGradient = true;
        label.gradientTop = Color(1, 0.95f, 0.7f, 1);
        label.gradientBottom = Color(0.95f, 0.65f, 0.25f, 1);
        label.effectStyle = TextEffect::Shadow;
        label.effectDistance = vec2(2);
        return &frame.GetGameObject();
    };

    // Texts
    auto* texts = window("Texts · 글자 · ตัวอักษร", {-530, 190}, {500, 480});
    float y = 150;
    for (const char* line :
         {"Gold [FFD700]1,234,567[-] and [b]bold[/b] text", "전사가 마을을 지킵니다", "魔法使いの塔 · 法师之塔",
          "Đường đến ngọn hải đăng", "ผู้พิทักษ์โคมไฟ", "Страж фонаря · Φύλακας"}) {
        kit.Label(line, {-225, y}, {450, 30}, 24, texts);
        y -= 36;
    }
    kit.Label("Shrinks until all of this long line fits", {-225, y}, {200, 24}, 24, texts).maxLineCount = 1;
    kit.Label("Right", {225, y}, {200, 30}, 24, texts, Pivot::Right).fontStyle = FontStyle::Italic;
    // Six lines of 36 have brought y from 150 to -66, so this text begins at -86. Its pivot is the
    // top left corner and its height of 10 is just a start: it grows downward, away from the lines
    // above.
    auto& wrapped = kit.Label("Wraps where its width ends, and is as high as it needs to be: a lantern for everyone "
                              "who comes home late.",
                              {-225, y - 20}, {450, 10}, 20, texts, Pivot::TopLeft);
    wrapped.overflowMethod = Overflow::Height;
    wrapped.spacingY = 4;

    // Pictures
    auto* pictures = window("Pictures", {0, 190}, {500, 480});
    // Puts two stars on one spot: a grey one at depth 3 and, before it, one filled in part, so the
    // picture also shows what the fill leaves out.
    auto star = [&](vec2 at, FillDirection direction, float amount) {
        auto& s = kit.Sprite("star", at, {90, 90}, 3, pictures, SpriteType::Filled);
        s.color = Color(0.4f, 0.4f, 0.4f, 0.6f);
        auto& part = kit.Sprite("star", at, {90, 90}, 4, pictures, SpriteType::Filled);
        part.fillDirection = direction;
        part.fillAmount = amount;
    };
    star({-180, 120}, FillDirection::Horizontal, 0.5f);
    star({-60, 120}, FillDirection::Radial90, 0.5f);
    star({60, 120}, FillDirection::Radial180, 0.6f);
    star({180, 120}, FillDirection::Radial360, 0.7f);
    auto& turned = kit.Sprite("star", {-180, 10}, {70, 70}, 4, pictures, SpriteType::Simple);
    // The star looks the same after 72 degrees, so 36 is the turn that differs most from none.
    turned.GetTransform().SetLocalRotation(Euler({0, 0, 36}));
    auto& flipped = kit.Make<UITexture>("Texture", pictures, {-60, 10});
    // Red grows with x, green with y, and alpha changes at the diagonal, so the picture tells
    // along which axis it was flipped.
    flipped.mainTexture = std::make_shared<Texture>(
        Image(64, 64, [](float x, float y) { return Color(x / 64, y / 64, 0.5f, x > y ? 1 : 0.3f); }));
    flipped.flip = Flip::Vertically;
    flipped.width = 80;
    flipped.height = 80;
    auto& hollow = kit.Sprite("frame", {60, 10}, {100, 80}, 4, pictures, SpriteType::Advanced);
    hollow.centerType = PartType::Invisible;
    auto& blink = kit.Make<UI2DSprite>("Frames", pictures, {180, 10});
    blink.width = blink.height = 80;
    auto& frames = blink.GetGameObject().Add<UI2DSpriteAnimation>();
    for (int i = 0; i < 2; ++i) {
        auto sprite = std::make_shared<engine::Sprite>();
        sprite->texture = kit.atlas.spriteMaterial->texture;
        // Frame 0 is the button's rectangle, frame 1 the star's. They share the atlas's texture,
        // and the numbers have to follow spriteList.
        sprite->rect = i ? Rect{70, 0, 64, 64} : Rect{0, 70, 64, 48};
        frames.frames.push_back(sprite);
    }
    frames.framesPerSecond = 10;
    auto& track = kit.Sprite("bar", {0, -80}, {400, 24}, 3, pictures);
    track.color = Color(0.3f, 0.3f, 0.35f, 1);
    auto& bar = kit.Sprite("bar", {0, -80}, {400, 24}, 4, pictures);
    bar.color = Color(0.9f, 0.25f, 0.25f, 1);
    auto& slider = track.GetGameObject().Add<UISlider>();
    auto& thumb = kit.Sprite("star", {0, -80}, {40, 40}, 5, pictures, SpriteType::Simple);
    slider.SetForeground(&bar);
    slider.SetThumb(&thumb.GetTransform());
    // The value is set once bar and thumb are attached. The "65%" below is plain text, not tied to
    // the slider, so change both together.
    slider.Set(0.65f);
    kit.Label("65%", {0, -80}, {100, 24}, 18, pictures, Pivot::Center).effectStyle = TextEffect::Outline;
    kit.Button("Fight", {-120, -170}, Color(0.95f, 0.6f, 0.2f, 1), pictures);
    kit.Button("Closed", {120, -170}, Color(0.5f, 0.5f, 0.5f, 1), pictures)
        .GetGameObject()
        .Get<UIButton>()
        ->SetEnabled(false);

    // A list
    auto* list = window("List", {530, 190}, {500, 480});
    auto& clip = kit.Make<UIPanel>("Clip", list, {0, -25});
    clip.clipping = Clipping::SoftClip;
    // Middle and size of the visible region. The panel's middle is at height 190 - 25 = 165, so
    // the region spans -25 to 355, which is rows 95 to 475 of the picture; the checks at the end
    // rely on this.
    clip.baseClipRegion = vec4(0, 0, 450, 380);
    clip.clipSoftness = vec2(0, 20);
    auto& view = clip.GetGameObject().Add<UIScrollView>();
    view.movement = UIScrollView::Movement::Vertical;
    // Rows of 86 at a distance of 92 leave gaps of 6. The first reaches up to 145 + 43 = 188, just
    // within the region's 190; the eighth has its middle at -499, far below it, so there is
    // something to scroll.
    for (int i = 0; i < 8; ++i) {
        auto& row = kit.Sprite("frame", {0, 145 - 92 * i}, {440, 86}, 0, &clip.GetGameObject());
        row.GetGameObject().Add<UIDragScrollView>();
        kit.Sprite("star", {-180, 0}, {56, 56}, 1, &row.GetGameObject(), SpriteType::Simple);
        kit.Label(Format("Potion of patience {0}", i + 1), {-140, 14}, {330, 30}, 24, &row.GetGameObject());
        auto& price =
            kit.Label(Format("{0:#,##0} gold", 1500 * (i + 1)), {-140, -18}, {330, 24}, 18, &row.GetGameObject());
        price.color = Color(0.7f, 0.8f, 1, 1);
    }

    // Below
    auto& field = kit.Sprite("frame", {-530, -150}, {500, 70}, 0);
    auto& typed = kit.Label("", {-230, 0}, {460, 40}, 28, &field.GetGameObject());
    typed.maxLineCount = 1;
    auto& entry = field.GetGameObject().Add<UIInput>();
    entry.SetLabel(&typed);
    auto& empty = kit.Sprite("frame", {-530, -235}, {500, 70}, 0);
    auto& hint = kit.Label("", {-230, 0}, {460, 40}, 28, &empty.GetGameObject());
    hint.color = Color(1, 1, 1, 0.4f);
    hint.maxLineCount = 1;
    // This field is not clicked below, so it keeps its default text, while the one above receives
    // the typed text.
    auto& search = empty.GetGameObject().Add<UIInput>();
    search.SetLabel(&hint);
    search.SetDefaultText("Search");
    auto* moves = window("Tweens at their middle", {130, -255}, {780, 300});
    // Generic because the ends differ in type: vec3, float, Color or int. A duration of 4 puts the
    // middle at 2 seconds, which the steps below aim for.
    auto tween = [&](auto& t, auto from, auto to) {
        t.from = from;
        t.to = to;
        t.duration = 4;
    };
    auto& a = kit.Button("Position", {-260, 20}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    // Halfway this puts the button at height 0, whatever the 20 it was made with.
    tween(a.Add<TweenPosition>(), vec3(-260, 40, 0), vec3(-260, -40, 0));
    auto& b = kit.Button("Rotation", {-60, 0}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    tween(b.Add<TweenRotation>(), vec3(0), vec3(0, 0, 30));
    auto& c = kit.Button("Scale", {130, 0}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    tween(c.Add<TweenScale>(), vec3(0.2f), vec3(1));
    auto& d = kit.Button("Alpha", {280, 50}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    tween(d.Add<TweenAlpha>(), 0.f, 1.f);
    auto& e = kit.Button("Colour", {280, -20}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    tween(e.Add<TweenColor>(), Color(1, 0, 0, 1), Color(1, 1, 0, 1));
    auto& f = kit.Button("Width", {280, -90}, Color(0.5f, 0.7f, 1, 1), moves).GetGameObject();
    tween(f.Add<TweenWidth>(), 100, 200);
    auto& corner = kit.Sprite("star", {0, 0}, {60, 60}, 9, nullptr, SpriteType::Simple);
    // The star is 60 wide and its middle is 40 in from both edges, which leaves 10 free.
    corner.GetGameObject().Add<UIAnchor>().side = UIAnchor::Side::BottomRight;
    corner.GetGameObject().Get<UIAnchor>()->pixelOffset = {-40, 40};

    kit.Step();
    // Pointer positions are pixels from the lower left: 1330, 500 is 530, 50 from the middle of
    // the screen, inside the list. Ten moves of 6 end at 560, where it is released, so the list is
    // dragged upward over several frames.
    kit.input.Press({1330, 500});
    kit.Step();
    for (int i = 1; i <= 10; ++i) {
        kit.input.Move({1330, 500 + i * 6});
        kit.Step();
    }
    kit.input.Release({1330, 560});
    kit.Step();
    kit.Click({-530, -150});
    kit.input.Type("Lanternguard 김");
    kit.Step();
    // Sixteen frames of 0.02 seconds have passed, 0.32 in sum, and one step of 1.68 completes the
    // 2 seconds. Whoever adds or removes a frame above has to adapt the 16, or the tweens miss
    // their middle.
    kit.Step(1, 2 - 0.02 * 16);
    // Two frames that take no time, so the widgets can follow the last changes while the tweens
    // stand still.
    kit.Step(2, 0);

    Frame frame;
    frame.views.push_back(kit.camera.Look());
    kit.screen.Draw(frame);
    Image image = taker.Take("widgets", frame);
    // Looks at red alone, in one column, from the row "from" up to but not including "to".
    auto brightest = [&](int x, int from, int to) {
        int most = 0;
        for (int y = from; y < to; ++y) most = std::max<int>(most, image.at(x, y).r);
        return most;
    };
    // The list's middle is at 800 + 530 = 1330 and a row is 440 wide, so rows begin at 1110 and
    // 1111 lies in their edge of 3 pixels. Its red is 0.85 * 255, about 216, against about 30
    // inside a frame; 180 and 60 tell them apart.
    constexpr int kEdge = 1111; // of the list's rows
    EXPECT_GT(brightest(kEdge, 120, 450), 180);
    // This strip and the next lie just outside the visible region, where the window's dark inside
    // has to show instead of a row's edge.
    EXPECT_LT(brightest(kEdge, 60, 95), 60) << "cut off above";
    EXPECT_LT(brightest(kEdge, 475, 490), 60) << "and below";
}

// Two hundred widgets, of which none or a tenth changes in a frame. The fastest frame counts: others share the machine.
TEST(UISample, SpeedOfAFullScreen) {
    Sample kit;
    std::vector<UILabel*> labels;
    std::vector<UISprite*> gauges;
    // Ten columns by five rows with four widgets in a cell make the two hundred.
    for (int i = 0; i < 50; ++i) {
        vec2 at(i % 10 * 150 - 680, i / 10 * 150 - 300);
        auto& frame = kit.Sprite("frame", at, {140, 140}, 0);
        kit.Sprite("star", {0, 10}, {80, 80}, 1, &frame.GetGameObject());
        gauges.push_back(&kit.Sprite("bar", {0, -40}, {120, 16}, 2, &frame.GetGameObject()));
        labels.push_back(&kit.Label("", {0, -40}, {120, 20}, 16, &frame.GetGameObject(), Pivot::Center));
        labels.back()->effectStyle = TextEffect::Outline;
    }
    int n = 0;
    // Counts n on from call to call, so ten labels and their gauges change in a frame, and all
    // fifty have had their turn after five.
    auto cost = [&](bool changes) {
        double best = 1e9;
        for (int frame = 0; frame < 100; ++frame) {
            // Writing the texts, the step and the drawing all fall within the measured time.
            const Stopwatch watch;
            for (int i = 0; i < 10 && changes; ++i, ++n) {
                // The factor scatters the numbers: n = 1 gives 7919, n = 2 gives 15838 % 9999 =
                // 5839, so a label gets another number at its next turn. The remainder is taken
                // before the division, which keeps the fill below 1.
                labels[n % 50]->text = Format("{0:#,##0} / 9,999", n * 7919 % 9999);
                gauges[n % 50]->fillAmount = n * 7919 % 9999 / 9999.f;
            }
            kit.Step();
            Frame picture;
            kit.screen.Draw(picture);
            best = std::min(best, watch.Ms());
        }
        return best;
    };
    // A run whose result is dropped, so that work done just the first time does not count below.
    cost(true);
    AtMost("a screen of widgets of which a tenth change, at best", cost(true), 1, "ms");
    AtMost("... of which none does", cost(false), 0.02, "ms");
}

}
