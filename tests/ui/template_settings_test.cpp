/*
 * Checks how template records become live components on the objects of a window. The fixture holds
 * a small world with a font, an atlas and a sheet of sprites; a test fills records through Add,
 * makes the scene objects with Child and then calls Apply, which hands both to ApplyTemplate.
 * Records and scene objects meet by name, so a name has to be spelled alike in both. Log texts
 * land in warnings as they come, which lets a test check complaints next to results.
 */
#include "engine/platform/log.h"
#include "engine/scene/app.h"
#include "ui/template_settings.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace KVR7;
using testing::ElementsAre;

namespace {

struct SettingsTest : testing::Test {
    App app;
    World& world = app.world;
    ComponentRegistry registry;
    GameObject& window = world.Create("UI_Demo");
    UIAtlas& atlas = world.Create("Atlas").Add<UIAtlas>();
    std::shared_ptr<Font> font = std::make_shared<Font>();
    // 5 cannot turn into a SpritePtr, so the braces mean count and value: five nulls. The
    // constructor then gives each place its own sprite, which lets MovingParts tell sheet[0] from
    // null.
    std::vector<SpritePtr> sheet{5, nullptr};
    TemplateAssets assets{[this](const std::string& name) { return name == "Font" ? font : nullptr; },
                          [this](const std::string& name) { return name == "Atlas" ? &atlas : nullptr; },
                          [this](const std::string&) { return sheet; }};
    UITemplate::UIObjects objects;
    std::vector<std::string> warnings;
    // Declared after warnings, which the callback fills. The destructor takes it off the log
    // before the members go, so no later message reaches a dead fixture.
    const int listener = Log::Listen([this](auto text, auto, LogType) { warnings.emplace_back(text); });
    ~SettingsTest() override { Log::Unlisten(listener); }
    SettingsTest() {
        AddWidgets(registry);
        for (auto& sprite : sheet) sprite = std::make_shared<Sprite>();
    }

    // A component of an object, to be filled in before Apply.
    template <class R> R& Add(const char* object, const char* type, const char* nameSpace = "-") {
        if (!objects.contains(object)) {
            auto o = Make<UITemplate::UIObject>();
            o->szItemName = object;
            o->fRotW = o->fScaleX = o->fScaleY = o->fScaleZ = 1;
            objects[object] = o;
        }
        auto script = Make<R>();
        script->szNameSpace = nameSpace;
        script->szType = type;
        // The key is built from the type name, so adding one type twice to an object leaves the
        // later record. The class R is not compared with that name, which is how a test can make a
        // UIGadget.
        objects[object]->ScriptList[std::string("UITemplate.") + type] = script;
        return *script;
    }
    GameObject& Child(const char* name, GameObject* parent = nullptr) {
        return world.Create(name, &(parent ? parent : &window)->transform);
    }
    void Apply() { ApplyTemplate(window, objects, registry, assets); }
};

TEST_F(SettingsTest, Colours) {
    // The digits are red, green, blue and alpha, after an optional 0x or #: the 80 at the end is
    // 128 of 255. Text of another length or with a letter beyond F gives opaque black.
    EXPECT_EQ(GetColorFromHexCode("FF000080"), Color(1, 0, 0, 128 / 255.f));
    EXPECT_EQ(GetColorFromHexCode("0x00FF00FF"), Color(0, 1, 0, 1));
    EXPECT_EQ(GetColorFromHexCode("#0000FFFF"), Color(0, 0, 1, 1));
    for (const char* other : {"", "FF0000", "GG0000FF"}) EXPECT_EQ(GetColorFromHexCode(other), Color(0, 0, 0, 1));
}

TEST_F(SettingsTest, ObjectsGetTheirPlaceAndComponents) {
    GameObject& label = Child("lbl_Title");
    auto& text = Add<UITemplate::UILabel>("lbl_Title", "UILabel");
    text.nWidth = 300;
    text.nHeight = 40;
    text.nPivotSource = 3;
    text.nFontSize = 30;
    text.szFontName = "Font";
    text.szColorTint = "FF0000FF";
    text.nMaxLine = 1;
    // A record under the window's own name goes to the window itself, not to a child.
    Add<UITemplate::UIPanel>("UI_Demo", "UIPanel").nSortOrder = 25;
    // No child is called gone, and the single warning expected below shows that such a record is
    // passed over in silence.
    Add<UITemplate::UISprite>("gone", "UISprite");
    Add<UITemplate::UIButton>("lbl_Title", "UIGadget"); // nobody knows it
    objects["lbl_Title"]->fPosX = 7;
    Apply();
    auto* made = label.Get<UILabel>();
    ASSERT_TRUE(made);
    EXPECT_EQ(made->width, 300);
    EXPECT_EQ(*made->pivot, Pivot::Left);
    EXPECT_EQ(*made->font, font);
    EXPECT_EQ(*made->color, Color(1, 0, 0, 1));
    EXPECT_EQ(label.transform.LocalPosition(), vec3(7, 0, 0));
    EXPECT_EQ(window.Get<UIPanel>()->sortingOrder, 25);
    EXPECT_THAT(warnings, ElementsAre("pTempType == null [UI_Demo] [UIGadget]"));

    text.szFontName = "-";
    warnings.clear();
    SetInitInfo(*made, text, assets);
    EXPECT_EQ(*made->font, font) << "it keeps what it has";
    EXPECT_THAT(warnings, ElementsAre("pTempFont == null : -"));
}

TEST_F(SettingsTest, AnchorsHangOnTheNextRectangleAbove) {
    GameObject &frame = Child("Frame"), &holder = Child("Holder", &frame), &bar = Child("Bar", &holder);
    auto& around = Add<UITemplate::UIWidget>("Frame", "UIWidget");
    around.nWidth = 400;
    around.nHeight = 200;
    around.nPivotSource = 4;
    // Bar hangs in Holder, and Holder in Frame. With left and right anchored, the recorded width
    // of 50 has to give way to the distance between the anchors.
    auto& anchored = Add<UITemplate::UISprite>("Bar", "UISprite");
    anchored.bAnchorL = anchored.bAnchorR = true;
    anchored.fRelativeR = 1;
    anchored.nWidth = 50;
    anchored.nHeight = 20;
    anchored.szAtlasName = "Atlas";
    anchored.szSpriteName = "bar";
    // The lookup in assets knows Atlas alone, so None gives null and the name bar is not taken
    // over.
    auto& lost = Add<UITemplate::UISprite>("Holder", "UISprite");
    lost.szAtlasName = "None";
    lost.szSpriteName = "bar";
    Apply();
    auto* sprite = bar.Get<UISprite>();
    EXPECT_EQ(sprite->leftAnchor->target, &frame.transform) << "the holder has no rectangle yet";
    EXPECT_NE(sprite->width, 50) << "its anchors decide";
    EXPECT_EQ(*sprite->spriteName, "bar");
    EXPECT_EQ(*holder.Get<UISprite>()->spriteName, "") << "without an atlas there is no sprite";
}

TEST_F(SettingsTest, MovingParts) {
    GameObject& o = Child("trn_Fx");
    auto& tween = Add<UITemplate::TweenScale>("trn_Fx", "TweenScale");
    tween.fTweenDuration = 2;
    tween.fToX = 3;
    tween.nTweenStyle = 2;
    for (int i : {0, 1}) {
        auto key = Make<UITemplate::UIDataKeyframe>();
        key->fTime = key->fValue = float(i);
        tween.Keyframe[i] = key;
    }
    auto& frames = Add<UITemplate::UI2DSpriteAnimation>("trn_Fx", "UI2DSpriteAnimation");
    frames.nFrame = 3;
    // i counts the frames while sprite runs over the indices. The sheet ends at 4, so -1 and 7
    // both become null frames, and the animation still has three.
    for (int i = 0; int sprite : {0, -1, 7}) {
        auto frame = Make<UITemplate::UIDataSprite>();
        frame->nSpriteIdx = sprite;
        frames.Frame[i++] = frame;
    }
    Apply();
    auto* scale = o.Get<TweenScale>();
    EXPECT_EQ(scale->style, TweenStyle::PingPong);
    EXPECT_EQ(scale->to, vec3(3, 0, 0));
    EXPECT_EQ(scale->animationCurve.keys.size(), 2u);
    EXPECT_THAT(o.Get<UI2DSpriteAnimation>()->frames, ElementsAre(sheet[0], nullptr, nullptr));
}
}
