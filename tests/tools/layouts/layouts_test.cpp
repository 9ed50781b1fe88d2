// From the declaration of a window to one that can be seen and clicked.
#include "../../engine/library.h"
#include "../../engine/picture.h"
#include "../../engine/ui_fixture.h"
#include "core/files.h"
#include "sample_windows.h"
#include "ui/template_settings.h"
#include "windows.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace samples;
using testing::HasSubstr;

namespace {

// Follows a window from its declaration to a click. FindWindows reads the classes from a header,
// WindowMaker joins them with layout texts and a style into templates and a catalogue, and Open
// turns one of those into live objects with a bound script. The plain tests look at the made data
// and at the faults that Make throws. Those on WindowsTest share one Made for the whole suite but
// have a Kit each, in which they press, drag and measure in screen pixels.
const std::filesystem::path kLayouts = TEST_DATA "/layouts", kWindows = TEST_DATA "/../tools/layouts/sample_windows.h",
                            kAssets = TEST_DATA "/../../assets";

WindowMaker Maker() {
    std::map<std::string, std::string> texts;
    // The key of a text is its file name without the ending, and that is how a layout finds its
    // window, so renaming a file parts the two.
    for (auto& file : std::filesystem::directory_iterator(kLayouts))
        texts[file.path().stem().string()] = ByteView(*ReadFile(file.path())).text();
    return WindowMaker(FindWindows(kWindows), texts, Style::Of(kAssets));
}

// Compares the fields of a real T, in the order that Fields gives them, with those read from the
// header, so a swapped pair fails as well. A name that is not in the map ends this helper before
// at could throw, but the calling test goes on.
template <class T> void ExpectFound(const std::map<std::string, WindowClass>& windows, const std::string& name) {
    std::vector<std::string> fields;
    T window;
    for (auto& field : window.Fields()) fields.push_back(field.name);
    ASSERT_TRUE(windows.contains(name));
    EXPECT_EQ(windows.at(name).fields, fields);
}

TEST(WindowClasses, AreReadAsTheCompilerReadsThem) {
    auto windows = FindWindows(kWindows);
    // Only the five samples count. Their bases are left out, as are Order and Refund, which are
    // defined outside the shop under its name, and the BOUND in a comment and in a raw string adds
    // no field.
    EXPECT_EQ(windows.size(), 5u);
    ExpectFound<UI_Sample_Shop_Row>(windows, "UI_Sample_Shop_Row");
    ExpectFound<UI_Sample_Shop>(windows, "UI_Sample_Shop");
    ExpectFound<UI_Sample_Battle>(windows, "UI_Sample_Battle");
    ExpectFound<UI_Sample_Question>(windows, "UI_Sample_Question");
    ExpectFound<UI_Sample_Hall>(windows, "UI_Sample_Hall");
    // The shop derives from UI_BasePopup with itself as template argument, and the base is known
    // by its bare name all the same.
    EXPECT_TRUE(windows.at("UI_Sample_Shop").Is("UI_BasePopup"));
}

// Makes a small world of one class with three fields, whose layout is the given text. UI_A_Small
// is a second layout that borrows the class and places only lbl_A.
WindowMaker MakerOf(const std::string& text) {
    Style style{{}, {"button"}, {}};
    // These words serve the tests below: lbl and btn give the usual sizes by prefix, and round and
    // loop stand for each other so that using one can be refused. The style knows the look button
    // and no other, which is why a tree is not found.
    style.ReadWords("lbl x30\nbtn 200x60 look button\nloud font 40 loud\nround loop\nloop round");
    return WindowMaker({{"UI_A", {"UI_A", {"UI_Base"}, {"lbl_A", "btn_B", "btn_C"}}}},
                       {{"UI_A", text}, {"UI_A_Small", "part 90x30 of UI_A\n  lbl_A fill"}}, style);
}

TEST(Layouts, ArrangeWhatTheyName) {
    auto made = MakerOf("popup 600x400 pad 10\n"
                        "  lbl_A top 20\n"
                        "  row gap 10 # below\n"
                        "    btn_B\n"
                        "    rest")
                    .Make();
    auto catalogue = UITemplate::UISerializer::Descrialize<Ptr<UITemplate::UIList>>(made.catalogue);
    auto& objects = catalogue->GetUIObject("UI_A");
    // Heights count from the middle of the popup: half of 400, less the 20 from the top, less half
    // of the label's 30, gives 165. The padding has no part in it, and as lbl sets no width the
    // label gets the full 600.
    EXPECT_EQ(objects.get("lbl_A")->fPosY, 200 - 20 - 15);
    auto label = Cast<UITemplate::UILabel>(objects.get("lbl_A")->ScriptList.get("UITemplate.UILabel"));
    EXPECT_EQ(label->nWidth, 600);
    // Here the padding does count: the row starts at -300 + 10, and the middle of a button 200
    // wide lies 100 further, at -190.
    EXPECT_EQ(objects.get("btn_B")->fPosX, -290 + 100);
    EXPECT_EQ(
        made.templates["UI_A"]["children"]["trn_UIObj"]["children"]["Frame"]["children"]["row1"]["children"].size(),
        2u);
    EXPECT_TRUE(objects.contains("btn_C")) << "among the rest";
    EXPECT_TRUE(catalogue->GetUIObject("UI_A_Small").contains("btn_C")) << "code may ask for it";
}

TEST(Layouts, FaultsAreNamed) {
    for (auto [text, fault] : std::map<std::string, std::string>{
             {"", "a layout begins with"},
             {"lbl_A", "a layout begins with"},
             {"popup\n  lbl_A blue", "UI_A.layout, line 2: nobody knows \"blue\""},
             {"popup\n  lbl_A at 5", "line 2: a number is missing"},
             {"popup\n  lbl_A look tree", "line 2: there is no tree"},
             {"popup\n  lbl_A color #12", "line 2: no colour: #12"},
             {"popup\n  lbl_A round", "stands for itself"},
             {"popup\n  lbl_Typo", "line 2: UI_A binds no lbl_Typo"},
             {"popup\n  lbl_A\n  lbl_A", "line 3: UI_A binds no lbl_A, or it stands there twice"},
             {"popup\n  Frame1\n  Frame1", "line 3: a second Frame1"},
             {"popup\n  pref_Row07..03", "no row of names"},
             {"popup\n    lbl_A\n  btn_B", "line 3"}}) {
        try {
            MakerOf(text).Make();
            // Reached only when Make has thrown nothing, which is a failure too; without it a
            // fault that goes unnoticed would pass.
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& e) { EXPECT_THAT(e.what(), HasSubstr(fault)); }
    }
}

// Makes windows as the game does: from their template, with their settings, then bound to their script.
struct WindowsTest : testing::Test {
    // The order of the members matters: catalogue is read from windows, so it has to be declared
    // after it. AddWidgets runs last, but before Open first hands the registry to MakeTemplate.
    struct Made {
        Library library;
        WindowMaker::Made windows = Maker().Make();
        Ptr<UITemplate::UIList> catalogue =
            UITemplate::UISerializer::Descrialize<Ptr<UITemplate::UIList>>(windows.catalogue);
        Made() { AddWidgets(library.registry); }
    };
    // Made once before the first test of the suite and let go after the last. The fixture's
    // constructor and the lookups in assets already use it, so it can't be made in a test.
    static inline std::unique_ptr<Made> s_made;
    static void SetUpTestSuite() { s_made = std::make_unique<Made>(); }
    static void TearDownTestSuite() { s_made.reset(); }

    Kit kit;
    // The atlas lives in the world of the kit and the lookups below point to it, so kit has to
    // stay the first of these members.
    UIAtlas& atlas = kit.world.Create("Atlas_UI").Add<UIAtlas>();
    // The lookups that ApplyTemplate is given: fonts come from the library, the one atlas is known
    // by its name and any other gives null, and the third has no sprites to offer.
    KVR7::TemplateAssets assets{
        [](const std::string& name) { return std::dynamic_pointer_cast<Font>(s_made->library.Load(name)); },
        [this](const std::string& name) { return name == "Atlas_UI" ? &atlas : nullptr; },
        [](const std::string&) { return std::vector<SpritePtr>(); }};

    WindowsTest() {
        auto about = Json::parse(Get<TextAsset>("Atlas_UI_TextAsset")->text).at("Atlas_UI");
        atlas.spriteMaterial = Get<Material>(about.at("Material"));
        for (auto& s : about.at("spriteList")) {
            // The left border stands for all four sides, which fits sprites whose borders are
            // even.
            int border = s.at("nBorderLeft");
            atlas.spriteList.push_back({s.at("szSpriteName"), s.at("nX"), s.at("nY"), s.at("nWidth"), s.at("nHeight"),
                                        border, border, border, border});
        }
        // The kit's camera sees the UI layer alone. The battle test gives the opposite mask to its
        // second camera, so that nothing is drawn by both.
        kit.camera.cullingMask = 1u << kit.world.Layer("UI");
    }
    template <class T> std::shared_ptr<T> Get(const std::string& name) {
        return std::dynamic_pointer_cast<T>(s_made->library.Load(name));
    }

    // Builds one window under place, or under the root when there is none. A name without a
    // template throws from at. The steps depend on each other: the objects come first, their
    // settings are found by the template's name, the anchor is tied to the parent they now have,
    // and BindFields comes last because it looks for the fields in the finished tree.
    template <class T> T& Open(const std::string& name, Transform* place = nullptr) {
        auto make = MakeTemplate(name, s_made->windows.templates.at(name), s_made->library.registry,
                                 [](const std::string& asset) { return s_made->library.Load(asset); });
        GameObject& o = kit.world.Instantiate(*make, place ? place : &kit.root.transform);
        KVR7::ApplyTemplate(o, s_made->catalogue->GetUIObject(TemplateName(o)), s_made->library.registry, assets);
        o.Get<UIRect>()->SetAnchor(o.transform.Parent());
        T& script = o.Add<T>();
        script.BindFields(o);
        return script;
    }
    // Every text is on the screen, large enough, and none lies on another.
    void ExpectReadable(Component& window) {
        kit.Step(2);
        std::vector<std::pair<std::string, Rect>> texts;
        for (auto* label : window.GetGameObject().GetInChildren<UILabel>()) {
            if (label->text->empty()) continue;
            std::string name = label->GetGameObject().name;
            // Pixel gives the middle of the label, so at becomes the lower left corner of a text
            // that is centred. Other alignments shift it by half the unused width: 80 of text in a
            // label of 200 around x 500 starts at 460, and aligned left at 400.
            vec2 size = label->PrintedSize(), at = Pixel(*label) - size / 2.f;
            if (*label->alignment == Align::Left) at.x -= (*label->width - size.x) / 2;
            if (*label->alignment == Align::Right) at.x += (*label->width - size.x) / 2;
            EXPECT_GT(size.y, 12) << name;
            EXPECT_TRUE(at.x >= 0 && at.y >= 0 && at.x + size.x <= 1600 && at.y + size.y <= 900) << name;
            // Each text is held against those before it, so a pair is tested once. Texts that
            // merely touch are let through, as the comparisons are strict.
            for (auto& [other, r] : texts)
                EXPECT_FALSE(at.x < r.x + r.width && r.x < at.x + size.x && at.y < r.y + r.height
                             && r.y < at.y + size.y)
                    << name << " lies on " << other;
            texts.push_back({name, {at.x, at.y, size.x, size.y}});
        }
    }
    // The height of the screen spans -1 to 1 in the world, and x uses the same scale. On 1600 by
    // 900 the origin lands on (800, 450) and a y of 1 on 900, so pixels count upwards from the
    // bottom.
    vec2 Pixel(Component& c) {
        return (vec2(c.GetTransform().Position()) * kit.world.screen.y + kit.world.screen) / 2.f;
    }
    // Press and release fall into separate steps, as they do for a finger. The place is asked for
    // again at the release, so a button that moves when pressed is still met.
    void Click(Component& c) {
        kit.Step();
        kit.input.Press(Pixel(c));
        kit.Step();
        kit.input.Release(Pixel(c));
        kit.Step();
    }
    void Take(const std::string& name, Frame frame = {}) {
        PictureTaker taker({1600, 900});
        kit.Step(3);
        // The window's view goes behind those already in the frame, so a world handed in by the
        // caller comes first and the window is drawn over it.
        frame.views.push_back(kit.camera.Look());
        kit.screen.Draw(frame);
        taker.Take(name, frame);
    }
};

TEST_F(WindowsTest, AShopWithRowsThatScroll) {
    auto& shop = Open<UI_Sample_Shop>("UI_Sample_Shop");
    shop.lbl_Title->text = "Berrin's Odds and Ends";
    shop.lbl_Purse->text = "12,480";
    shop.txr_Keeper->mainTexture = Get<Texture>("Portrait_Mercenary_Berrin");
    struct {
        const char *icon, *name, *about;
        int price;
    } const goods[] = {{"Item_17001", "Jar of morning", "Open before noon.", 2600},
                       {"Item_17002", "Lamp oil", "Burns for a night, or for one long story.", 120},
                       {"Item_17004", "Somebody else's fire", "Carry it carefully. It is used to it.", 900},
                       {"Item_17005", "Whetstone", "Has never lost an argument.", 75},
                       {"Item_17009", "Honey", "The bees send their regards.", 340},
                       {"Item_17010", "Odds", "The ends are sold separately.", 1800},
                       {"Item_17022", "Soup", "Still soup.", 30},
                       {"Item_17023", "Quill", "Knows three letters by heart.", 450}};
    UIWidget* places[] = {shop.pref_Sample_Shop_Row00, shop.pref_Sample_Shop_Row01, shop.pref_Sample_Shop_Row02,
                          shop.pref_Sample_Shop_Row03, shop.pref_Sample_Shop_Row04, shop.pref_Sample_Shop_Row05,
                          shop.pref_Sample_Shop_Row06, shop.pref_Sample_Shop_Row07};
    auto& room = shop.trn_ScrollView->GetGameObject();
    auto& panel = room.Add<UIPanel>();
    auto* size = room.Get<UIWidget>();
    panel.clipping = Clipping::SoftClip;
    // The clip region is a middle and a size, here the whole of the widget, so rows outside it are
    // cut off.
    panel.baseClipRegion = vec4(0, 0, *size->width, *size->height);
    room.Add<UIScrollView>().movement = UIScrollView::Movement::Vertical;
    std::vector<UI_Sample_Shop_Row*> rows;
    int bought = 0;
    for (int i = 0; auto* place : places) {
        auto& row = *rows.emplace_back(&Open<UI_Sample_Shop_Row>("UI_Sample_Shop_Row", &place->GetTransform()));
        row.lbl_Name->text = goods[i].name;
        row.lbl_About->text = goods[i].about;
        row.lbl_Price->text = Format("{0:#,##0}", goods[i].price);
        row.txr_Icon->mainTexture = Get<Texture>(goods[i].icon);
        // The price is copied because i has moved on by the time of a click, while bought is the
        // test's own sum and is added to through the reference.
        row.btn_Buy->onClick.Set([&bought, price = goods[i].price] { bought += price; });
        // A drag can begin on the button or on the row, and both have to pass it on to the scroll
        // view, or the list would stand still under the finger.
        row.btn_Buy->GetGameObject().Add<UIDragScrollView>();
        row.GetGameObject().Add<UIDragScrollView>();
        ++i;
    }
    Take("shop");

    Click(*rows[2]->btn_Buy);
    EXPECT_EQ(bought, 900);
    EXPECT_FALSE(shop.lbl_Forgotten->GetGameObject().ActiveInHierarchy()) << "there, but nobody placed it";
    float before = rows[0]->GetTransform().Position().y;
    // Taken once before the drag, since the row moves along with the finger and its place would no
    // longer tell where the drag began.
    vec2 from = Pixel(*rows[3]);
    kit.Step();
    kit.input.Press(from);
    kit.Step();
    // Ten steps of 20 pixels make 200, which is 200 * 2 / 900 or about 0.44 in the world, so the
    // 0.3 asked for below leaves some room. The hundred steps after the release let the list come
    // to rest before the last row is clicked.
    for (int i = 1; i <= 10; ++i) {
        kit.input.Move(from + vec2(0, i * 20));
        kit.Step();
    }
    kit.input.Release(from + vec2(0, 200));
    kit.Step(100);
    EXPECT_GT(rows[0]->GetTransform().Position().y, before + 0.3f);
    Click(*rows[7]->btn_Buy);
    EXPECT_EQ(bought, 900 + 450) << "the last row can be reached";

    EXPECT_EQ(kit.screen.ObjectAt(Pixel(*shop.lbl_Purse) + vec2(0, 120))->name, "Frame") << "nothing behind it is hit";
    bool closed = false;
    shop.btn_Close->onClick.Set([&] { closed = true; });
    Click(*shop.btn_Close);
    EXPECT_TRUE(closed);
}

TEST_F(WindowsTest, TheBarOfABattle) {
    auto& bar = Open<UI_Sample_Battle>("UI_Sample_Battle");
    bar.txr_Portrait->mainTexture = Get<Texture>("Portrait_Hero_Warrior");
    bar.lbl_Name->text = "Edda Trimwick";
    bar.lbl_Level->text = "27";
    bar.lbl_Life->text = "1,840 / 2,600";
    bar.spr_Life->fillAmount = 0.71f;
    bar.spr_Exp->fillAmount = 0.4f;
    bar.lbl_Stage->text = "Doorstep Meadow";
    bar.lbl_Wave->text = "Stage 34 · wave 3 of 5";
    bar.lbl_Gold->text = "1,204,500";
    bar.lbl_Glimmer->text = "380";
    bar.lbl_Pack->text = "Pack";
    bar.lbl_Shop->text = "Shop";
    bar.lbl_Road->text = "Road";
    bar.lbl_Boss->text = "Boss";
    bar.txr_Pack->mainTexture = Get<Texture>("Item_14074");
    bar.txr_Shop->mainTexture = Get<Texture>("Item_17001");
    bar.txr_Road->mainTexture = Get<Texture>("Item_17005");
    UITexture* icons[] = {bar.txr_Skill01, bar.txr_Skill02, bar.txr_Skill03, bar.txr_Skill04};
    // Counts in twos, so the four icons are Skill_201, Skill_203, Skill_205 and Skill_207.
    for (int i = 0; auto* icon : icons) icon->mainTexture = Get<Texture>("Skill_" + std::to_string(201 + i++ * 2));
    bar.lbl_Skill02->text = "7";

    auto put = [&](const char* name, vec3 at, float turn) {
        auto& o = kit.world.Instantiate(s_made->library.Get(name));
        o.transform.SetPosition(at);
        o.transform.SetRotation(Euler({0, turn, 0}));
        // Some of these prefabs carry a pointer mark and it is hidden; where Find comes back with
        // null there is nothing to hide.
        if (auto* mark = o.transform.Find("Trn_InGame_Pointer/Part_InGame_Pointer"))
            mark->GetGameObject().SetActive(false);
    };
    put("Map_DoorstepMeadow", {0, 0, 0}, 0);
    put("Hero_Warrior", {0, 0, 0}, 40);
    put("Monster_Latchling", {3.4f, 0, 4}, 220);
    put("Monster_Hound", {7, 0, 1}, 250);
    auto& eye = kit.world.Create("Eye");
    auto& camera = eye.Add<Camera>();
    eye.transform.SetPosition({-15, 19, -15});
    eye.transform.LookAt({2, 1.5f, 2});
    camera.fieldOfView = 40;
    camera.depth = -1;
    camera.cullingMask = ~kit.camera.cullingMask;
    // The world's camera has the lower depth and draws first. Clearing no more than the depth
    // keeps its colours under the bar.
    kit.camera.clear = Clear::Depth;
    kit.Step(20);
    Frame frame;
    kit.stage.Draw(frame);
    // Set rather than added, so that the battle camera is the first view whatever the stage has
    // put there; Take then adds the window's.
    frame.views = {camera.Look()};
    Take("battle_bar", frame);
    // Has to come before the screen changes below, because it measures against 1600 by 900.
    ExpectReadable(bar);

    auto edge = [&](Component& c) { return Pixel(c).y; };
    float before = edge(*bar.btn_Skill01);
    EXPECT_GT(edge(*bar.lbl_Gold), 800);
    // The width stays and the height grows by 300, so the scale does not change. The skills keep
    // their distance from the bottom, and the gold, above 800 before, has to be above 1100 now.
    kit.world.screen = {1600, 1200}; // a tablet
    kit.Step(3);
    EXPECT_NEAR(edge(*bar.btn_Skill01), before, 2) << "what hangs below stays there";
    EXPECT_GT(edge(*bar.lbl_Gold), 1100) << "and what hangs above there";
}
TEST_F(WindowsTest, WhatNobodyHasDrawnCanBeUsed) {
    auto& question = Open<UI_Sample_Question>("UI_Sample_Question");
    question.lbl_Question_Title->text = "A word before you go";
    question.lbl_Question->text =
        "The road is long and it is late. Somebody has put the kettle on. Do you really want to "
        "leave now?";
    question.lbl_Yes->text = "Leave";
    question.lbl_No->text = "Stay for tea";
    Take("automatic_popup");
    ExpectReadable(question);
    // Both windows would otherwise lie in the same world, and the question could take the hits
    // meant for the hall and show in its picture.
    kit.world.Destroy(&question.GetGameObject());

    auto& hall = Open<UI_Sample_Hall>("UI_Sample_Hall");
    auto& o = hall.GetGameObject();
    // Takes off the prefix, so lbl_Gift_Count reads Gift_Count and each text tells which label it
    // is. A name shorter than four letters would throw here.
    for (auto* label : o.GetInChildren<UILabel>()) label->text = label->GetGameObject().name.substr(4);
    for (auto* texture : o.GetInChildren<UITexture>())
        if (texture != hall.txr_Hall_BG) texture->mainTexture = Get<Texture>("Item_1101");
    Take("automatic_screen");
    EXPECT_FALSE(o.transform.Find("trn_UIObj/Frame/Unused")) << "nothing was forgotten";
    hall.trn_Mail_Lock->GetGameObject().SetActive(false); // a lock takes the taps of its button
    auto buttons = o.GetInChildren<UIButton>();
    // Three heroes, three to make, load and gift, then friends, mail, quests, ranking, options and
    // close.
    EXPECT_EQ(buttons.size(), 14u);
    // The topmost thing at the middle of each button has to be the button itself, so a label or
    // picture laid over it that takes taps is found here.
    for (auto* button : buttons)
        EXPECT_EQ(kit.screen.ObjectAt(Pixel(*button)), &button->GetGameObject()) << button->GetGameObject().name;
    ExpectReadable(hall);
}
}
