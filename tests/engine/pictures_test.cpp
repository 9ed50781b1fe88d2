// The named pictures that the game is delivered with.
#include "library.h"
#include "picture.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(PicturesTest, ManyNamesShareOneImage) {
    Library library;
    auto plate = std::dynamic_pointer_cast<Texture>(library.Load("BackTexture_05_A_Gray"));
    ASSERT_TRUE(plate);
    // Pointers are compared: both names must lead to one Texture object, not to two equal ones.
    EXPECT_EQ(plate, library.Load("BackTexture_07_A_Gray"));
    EXPECT_GT(plate->border, 0);
    EXPECT_EQ(library.Load("ItemSlot_Image00"), library.Load("ItemSlot_Image09"))
        << "a range of names keeps its noughts";
}

// Each drawing once, in the order of the names: samples/pictures_*.png.
TEST(PicturesTest, ContactSheets) {
    const vec2 kSheet(1792, 1024);
    PictureTaker taker(kSheet);
    // The cells fill the sheet: people at 298 by 340 make 6 columns and 3 rows, 18 pictures.
    // Further ones would fall below the lower edge.
    for (auto [name, cell] : {std::pair("plates", vec2(179, 146)),
                              {"marks", vec2(128)},
                              {"features", vec2(128)},
                              {"icons", vec2(128)},
                              {"goods", vec2(256)},
                              {"portraits", vec2(146)},
                              {"people", vec2(298, 340)},
                              {"scenes", vec2(358, 204)},
                              {"loading", vec2(448, 256)}}) {
        auto bundle = Bundle::Open(CONTENT "/res/" + std::string(name) + ".gab");
        Canvas canvas;
        int count = 0;
        const int columns = int(kSheet.x / cell.x);
        for (auto& asset : bundle->Names()) {
            auto picture = bundle->Load<Texture>(asset);
            ASSERT_TRUE(picture) << asset;
            // Several names may lead to one Texture, which carries a single name, so just the
            // entry of that name is drawn.
            if (picture->name != asset) continue;
            EXPECT_TRUE(std::ranges::any_of(picture->image.pixels, [](Pixel p) { return p.a > 0; })) << asset;
            vec2 size(picture->width, picture->height);
            // Shrinks but never enlarges, with 4 pixels left between neighbours: 512 by 256 in a
            // cell of 128 becomes 124 by 62.
            size *= std::min({1.f, (cell.x - 4) / size.x, (cell.y - 4) / size.y});
            // Whole division gives the row, and y runs upward, hence the subtraction. In cells of
            // 128, with 14 columns, count 15 falls in column 1, row 1: middle (192, 832).
            const vec2 middle((count % columns + 0.5f) * cell.x, kSheet.y - (count / columns + 0.5f) * cell.y);
            canvas.Add(picture, {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y});
            ++count;
        }
        Frame frame;
        frame.views = {FlatView(kSheet)};
        frame.views[0].background = Color(0.2f, 0.17f, 0.3f, 1);
        frame.sheets.push_back({&canvas});
        taker.Take(std::string("pictures_") + name, frame);
    }
}

}
