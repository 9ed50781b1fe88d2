/*
 * Draws sample frames and checks single pixels of the pictures that come back. One test fills a
 * frame by hand with models, views and a sheet of flat quads; the other lets a world's stage fill
 * it from a camera component. The renderer sorts the views by depth and draws into textures first,
 * so a later view can show what an earlier one made. Frames hold plain pointers to meshes,
 * materials and canvases, which must therefore live until the picture is taken.
 */
#include "engine/drawing/mesh.h"
#include "engine/drawing/stage.h"
#include "picture.h"
#include <glm/gtc/matrix_transform.hpp>
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Scales first, then turns about the upward axis by degrees, then moves, so neither the size nor
// the turn affects the place.
mat4 Place(vec3 at, vec3 size, float turn = 0) {
    return glm::scale(glm::rotate(glm::translate(mat4(1), at), glm::radians(turn), kUp), size);
}

TEST(Drawing, SolidSample) {
    PictureTaker taker({800, 500});
    // The hat's outline goes from the axis out to a brim of 0.5, then inwards and up to its tip at
    // 0.9.
    MeshPtr box = MakeBox(0.08f), ball = MakeBall(24), plate = MakePlate(), ground = MakeBox(),
            hat = MakeTurned({{0, 0}, {0.5f, 0}, {0.45f, 0.1f}, {0.2f, 0.2f}, {0, 0.9f}}, 24);
    auto checks = std::make_shared<Texture>(Image(64, 64, [](float x, float y) {
        return int(x / 8) % 2 == int(y / 8) % 2 ? Color(0.45f, 0.6f, 0.35f, 1) : Color(0.5f, 0.66f, 0.4f, 1);
    }));
    // A tiling of 8 reads beyond the edge of the picture, so the texture has to repeat.
    checks->repeat = true;
    Material grass, red, blue, skin, struck, fading, glass, spark;
    grass.texture = checks;
    grass.tiling = 8;
    red.color = {0.8f, 0.25f, 0.2f, 1};
    blue.color = {0.25f, 0.4f, 0.85f, 1};
    skin.color = {0.95f, 0.75f, 0.6f, 1};
    // Both have the colour of the red ones, so a difference in the picture comes from the value
    // set on each.
    struck.color = fading.color = red.color;
    struck.values["_FlashAmount"] = 0.7f;
    fading.values["_Dissolve_Slider"] = 0.5f;
    glass.color = {0.5f, 0.8f, 1, 0.4f};
    spark.lit = false;
    spark.blend = Material::Glow;
    spark.texture = std::make_shared<Texture>(Image(64, 64, [](float x, float y) {
        // Full in the middle and gone 32 pixels away from it. In the corners, about 45 away, the
        // term falls below zero, hence the max.
        return Color(1, 0.7f, 0.3f, std::max(0.f, 1 - glm::length(vec2(x - 32, y - 32)) / 32));
    }));

    Frame frame;
    frame.fog = {true, {0.8f, 0.88f, 0.95f, 1}, 15, 60};
    frame.models.push_back({ground.get(), &grass, Place({0, -0.5f, 20}, {60, 1, 60})});
    for (int i = 0; i < 12; ++i) { // a row of figures of three parts each, one of them struck, one fading away
        // Six in a row, then the next row 4 further back: number 7 stands at x = 1 * 2 - 5 = -3
        // and z = 6 + 4 = 10. The division is one of integers.
        vec3 at(i % 6 * 2 - 5.f, 0, 6 + i / 6 * 4.f);
        Material* body = i == 1 ? &struck : i == 4 ? &fading : i % 2 ? &blue : &red;
        frame.models.push_back({box.get(), body, Place(at + vec3(0, 0.6f, 0), {0.9f, 1.2f, 0.6f}, i * 20.f)});
        frame.models.push_back({ball.get(), &skin, Place(at + vec3(0, 1.5f, 0), vec3(0.7f))});
        frame.models.push_back({hat.get(), body, Place(at + vec3(0, 1.7f, 0), vec3(0.9f))});
    }
    frame.models.push_back({box.get(), &glass, Place({-2, 0.8f, 4.5f}, {1.6f, 1.6f, 0.2f}, 20)});
    frame.models.push_back({plate.get(), &spark, Place({3, 1.2f, 5}, vec3(1.5f)), Color(1), 0, true});
    frame.models.push_back({ball.get(), &red, Place({0, 0, 0}, vec3(0.9f)), Color(1), 5}); // for the small picture only

    View camera;
    camera.look = glm::lookAtLH(vec3(0, 4, -3), vec3(0, 0.8f, 7), kUp);
    camera.projection = glm::perspectiveLH_NO(glm::radians(50.f), 1.6f, 0.1f, 100.f);
    // Bit 0 only, so neither the ball on layer 5 nor the sheet on layer 6 shows up here.
    camera.layers = 1;
    View portrait; // into a texture with a clear background, shown by a quad
    portrait.look = glm::lookAtLH(vec3(0, 1, -2), vec3(0, 0, 0), kUp);
    portrait.projection = glm::perspectiveLH_NO(glm::radians(50.f), 1.f, 0.1f, 10.f);
    portrait.layers = 1 << 5;
    portrait.clear = Clear::Color;
    // Transparent, so that the panel behind the portrait shows around the ball.
    portrait.background = Color(0);
    portrait.target = std::make_shared<Texture>(256, 256);
    View flat = FlatView({800, 500});
    // Clears depth alone, or the scene beneath would be wiped out. Its depth of 10 puts it after
    // the camera.
    flat.clear = Clear::Depth;
    flat.depth = 10;
    flat.layers = 1 << 6;
    frame.views = {flat, camera, portrait}; // drawn by depth, whatever comes into textures first
    Canvas canvas;
    canvas.Add(nullptr, {620, 320, 160, 160}, {}, Color(0, 0, 0, 0.5f));
    canvas.Add(std::make_shared<Texture>(64, 64), {620, 320, 160, 160}); // nobody has drawn into it: nothing to see
    canvas.Add(portrait.target, {620, 320, 160, 160});
    frame.sheets.push_back({&canvas, mat4(1), {}, 1, 6});

    Image image = taker.Take("solid", frame);
    EXPECT_LE(taker.renderer->drawCalls, 14) << "equal parts share a call";
    // Pictures count rows from the top, the canvas from the bottom: the panel at 320 to 480 is in
    // rows 20 to 180, so (625, 25) is just inside its upper left corner and (700, 100) is its
    // middle.
    Pixel sky = image.at(5, 5), corner = image.at(625, 25), portraitBall = image.at(700, 100);
    // Black at half strength over the sky halves its blue; anything opaque from the portrait would
    // spoil that.
    EXPECT_NEAR(corner.b, sky.b / 2, 12) << "the portrait's background is clear";
    EXPECT_GT(portraitBall.r, portraitBall.b * 2);
    EXPECT_GT(image.at(700, 70).r, image.at(700, 130).r) << "the portrait stands upright, lit from above";
}

TEST(Drawing, AFinishedPictureGoesThroughItsCamerasEffect) {
    PictureTaker taker({200, 100});
    World world;
    world.screen = {200, 100};
    auto& camera = world.Create("Camera").Add<Camera>();
    camera.viewport = {0.5f, 0, 0.5f, 1};
    // No layer is seen, which leaves the sky alone in the picture.
    camera.cullingMask = 0;
    auto& post = camera.GetGameObject().Add<Posteffect>();
    post.effect = std::make_shared<Material>();
    post.effect->color = {1, 0.5f, 0, 1};

    // Once straight into the window, once into a texture that a canvas then shows. Both ways must
    // give the same result.
    for (TexturePtr target : {TexturePtr(), std::make_shared<Texture>(200, 100)}) {
        camera.target = target;
        auto take = [&](bool through) {
            post.enabled = through;
            Frame frame;
            Stage::Of(world).Draw(frame);
            View& below = frame.views.emplace_back(FlatView({200, 100}));
            // Drawn before the camera, this white shows wherever the camera leaves the window
            // alone.
            below.depth = -1;
            below.background = Color(1);
            Canvas canvas;
            if (target) canvas.Add(target, {0, 0, 200, 100});
            frame.sheets.push_back({&canvas});
            // Has to happen in here, as the frame points to a canvas that ends with this call.
            return taker.Take("effect", frame);
        };
        Image plain = take(false), tinted = take(true);
        EXPECT_EQ(tinted.at(90, 50), Pixel(255, 255, 255)) << "beside the viewport";
        // Needed for the loop below: if both rows were alike, an effect that turned the picture
        // upside down would go unnoticed.
        EXPECT_NE(plain.at(150, 5), plain.at(150, 95)) << "the sky tells up from down";
        for (int y : {5, 95}) {
            EXPECT_NEAR(tinted.at(150, y).r, plain.at(150, y).r, 1);
            EXPECT_NEAR(tinted.at(150, y).g, plain.at(150, y).g / 2, 1);
            // Blue has to be there without the effect, or its absence afterwards would prove
            // nothing.
            EXPECT_GT(plain.at(150, y).b, 100);
            EXPECT_EQ(tinted.at(150, y).b, 0);
        }
    }
}

}
