// The named pictures that the game is delivered with.
#include "../../engine/library.h"
#include "../../engine/picture.h"
#include "../../engine/ui_fixture.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Loads named pictures through a Library or a Bundle and checks what widgets make of them. The
// first test compares what two names give, the second measures the quads that fit and border lead
// to, on a picture it makes itself, and the last draws whole bundles onto contact sheets. A Kit
// has to step after its widgets are set and before anything is measured or drawn.
TEST(PicturesTest, ManyNamesShareOneImage) {
    Library library;
    auto plate = std::dynamic_pointer_cast<Texture>(library.Load("BackTexture_05_A_Gray"));
    ASSERT_TRUE(plate);
    EXPECT_EQ(plate, library.Load("BackTexture_07_A_Gray"));
    EXPECT_GT(plate->border, 0);
    EXPECT_EQ(library.Load("ItemSlot_Image00"), library.Load("ItemSlot_Image09"))
        << "a range of names keeps its noughts";
}

TEST(PicturesTest, FillAWidgetEachInItsOwnWay) {
    // The picture is 40 by 40 and the widget 200 by 100. Whole scales it by 2.5 to 100 by 100;
    // covering scales it by 5 to 200 by 200, of which half the height shows. A border of 10 cuts
    // the plate into 3 by 3 quads, and a corner takes 10 / 40 of the picture.
    struct {
        const char* what;
        Texture::Fit fit;
        int border;
        size_t quads;
        vec2 size, part; // of the first quad, and how much of the picture it shows
    } cases[] = {
        {"stretched", Texture::Stretch, 0, 1, {200, 100}, {1, 1}},
        {"whole", Texture::Whole, 0, 1, {100, 100}, {1, 1}},
        {"covering", Texture::Cover, 0, 1, {200, 100}, {1, 0.5f}},
        {"a plate", Texture::Stretch, 10, 9, {10, 10}, {0.25f, 0.25f}},
    };
    for (auto& c : cases)
        for (auto type : {SpriteType::Simple, SpriteType::Filled}) {
            SCOPED_TRACE(c.what);
            auto picture = std::make_shared<Texture>(Image(40, 40));
            picture->fit = c.fit;
            picture->border = c.border;
            Kit kit;
            auto& widget = kit.Make<UITexture>("picture");
            widget.width = 200;
            widget.height = 100;
            widget.type = type;
            widget.mainTexture = picture;
            kit.Step();
            ASSERT_EQ(widget.Shown().quads.size(), c.quads);
            auto& corners = widget.Shown().quads[0].corners;
            EXPECT_LT(glm::distance(glm::abs(corners[2].at - corners[0].at), c.size), 0.01f);
            EXPECT_LT(glm::distance(glm::abs(corners[2].uv - corners[0].uv), c.part), 0.01f);
        }
}

// Each drawing once, in the order of the names, on widgets of one size: samples/pictures_*.png.
TEST(PicturesTest, ContactSheets) {
    const struct {
        std::string bundle;
        glm::ivec2 cell;
    } sheets[] = {{"plates", {266, 150}}, {"marks", {114, 112}},  {"features", {160, 160}},
                  {"icons", {100, 100}},  {"goods", {228, 228}},  {"portraits", {133, 133}},
                  {"people", {266, 300}}, {"scenes", {320, 180}}, {"loading", {400, 225}}};
    PictureTaker taker({1600, 900});
    for (auto& [name, cell] : sheets) {
        Kit kit;
        kit.camera.background = Color(0.2f, 0.17f, 0.3f, 1);
        auto bundle = Bundle::Open(CONTENT "/res/" + name + ".gab");
        int count = 0;
        for (auto& asset : bundle->Names()) {
            auto picture = bundle->Load<Texture>(asset);
            ASSERT_TRUE(picture) << asset;
            // A picture loaded by one of its further names still carries its own, so this passes
            // over all but one of the names that share it.
            if (picture->name != asset) continue;
            EXPECT_TRUE(picture->IsUnpacked(true)
                        && std::ranges::any_of(picture->image.pixels, [](Pixel p) { return p.a > 0; }))
                << asset;
            const int columns = 1600 / cell.x;
            // Cells run from the top left, while widgets are placed from the middle of the screen
            // with y upwards. With cells of 266 by 150 there are 6 columns, so picture 6 opens the
            // second row at (133, 225) and its widget goes to (-667, 225).
            const vec2 middle = (vec2(count % columns, count / columns) + 0.5f) * vec2(cell);
            auto& widget = kit.Make<UITexture>("picture", nullptr, {middle.x - 800, 450 - middle.y});
            widget.width = cell.x - 8;
            widget.height = cell.y - 8;
            widget.mainTexture = picture;
            ++count;
        }
        kit.Step();
        Frame frame;
        frame.views.push_back(kit.camera.Look());
        kit.screen.Draw(frame);
        taker.Take("pictures_" + name, frame);
    }
}

}
