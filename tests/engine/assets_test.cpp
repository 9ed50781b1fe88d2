/*
 * Writes small bundles to a temporary file, opens them and checks what can be loaded from them.
 * Pack turns names and texts into a zip, whose manifest says which asset of which kind lies in
 * which file. The fixture collects the log lines during each test, since a missing or damaged
 * asset shows as null or empty plus one entry. The tests cover the kinds of assets, contents that
 * are unpacked later, broken input, and input that would recurse without end.
 */
#include "core/zip.h"
#include "engine/assets/assets.h"
#include "engine/drawing/font.h"
#include "engine/motion/animation.h"
#include "engine/platform/log.h"
#include "engine/platform/sound.h"
#include <fstream>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace {

struct Bundles : testing::Test {
    // The process number keeps test runs at the same time from writing to each other's file.
    std::filesystem::path path =
        std::filesystem::path(testing::TempDir()) / ("bundle" + std::to_string(getpid()) + ".gab");
    std::vector<std::string> log;
    // Declared after log, because the callback writes to it. It holds this, so the destructor must
    // take it off the list before the fixture is gone.
    int listener = Log::Listen([this](auto text, auto, auto) { log.emplace_back(text); });
    ~Bundles() override {
        Log::Unlisten(listener);
        std::filesystem::remove(path);
    }

    std::shared_ptr<Bundle> Pack(const std::map<std::string, std::string>& files) {
        std::map<std::string, Bytes> bytes;
        for (auto& [name, text] : files) bytes[name] = Bytes(text.begin(), text.end());
        Bytes zip = MakeZip(bytes);
        // The stream is a temporary that closes at the end of the statement, so the file is
        // complete before Open reads it. Each call replaces the previous bundle.
        std::ofstream(path, std::ios::binary).write(reinterpret_cast<char*>(zip.data()), zip.size());
        return Bundle::Open(path);
    }
};

TEST_F(Bundles, HoldAssetsOfEveryKindByExactName) {
    Image image(8, 4, {10, 20, 30, 40});
    // One odd pixel in a corner, so that a flipped picture or swapped colours would show.
    image.at(7, 0) = {255, 0, 0};
    // "Icon" and "icon" differ in case only and must stay two assets. The material names its
    // texture by asset name, not by file name.
    auto bundle = Pack({{"manifest.json", R"({"assets": [
                            {"name": "Icon", "kind": "texture", "file": "icon.png", "repeat": true},
                            {"name": "icon", "kind": "text", "file": "note.txt"},
                            {"name": "Sheet", "kind": "sprites", "file": "icon.png", "sprites": [
                                {"name": "a", "x": 0, "y": 0, "width": 4, "height": 4},
                                {"name": "b", "x": 4, "y": 1, "width": 4, "height": 3}]},
                            {"name": "Unit_Hit_Shader", "kind": "material", "file": "unit.json"},
                            {"name": "Hero", "kind": "template", "file": "hero.json"},
                            {"name": "Moves", "kind": "animator", "file": "moves.json"},
                            {"name": "Title", "kind": "font", "face": "NanumGothic:bold"}]})"},
                        {"icon.png", WritePng(image)},
                        {"note.txt", "hello"},
                        {"moves.json", R"({"Idle": {"length": 1, "parts": {}}})"},
                        {"unit.json", R"({"texture": "Icon", "color": "#ff0033", "blend": "glow",
                                          "values": {"_FlashAmount": 0.25}})"},
                        {"hero.json", R"({"z": 1, "a": 2})"}});
    ASSERT_TRUE(bundle);
    auto icon = bundle->Load<Texture>("Icon");
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->image.pixels, image.pixels);
    EXPECT_TRUE(icon->repeat);
    EXPECT_EQ(bundle->Load("Icon"), icon) << "loaded once";
    EXPECT_EQ(bundle->Load<TextAsset>("icon")->text, "hello");
    auto sheet = bundle->Load<SpriteSheet>("Sheet");
    ASSERT_EQ(sheet->sprites.size(), 2u);
    EXPECT_EQ(sheet->sprites[1]->rect, (Rect{4, 1, 4, 3}));
    auto material = bundle->Load<Material>("Unit_Hit_Shader");
    // The material shares the texture that was loaded before instead of reading its own.
    EXPECT_EQ(material->texture, icon);
    // 0x33 is 51, and 51 / 255 is 0.2.
    EXPECT_EQ(material->color, Color(1, 0, 0.2f, 1));
    EXPECT_EQ(material->Get("_FlashAmount"), 0.25f);
    // A sorted object would begin with "a".
    EXPECT_EQ(bundle->Load<ObjectTemplate>("Hero")->json->begin().key(), "z") << "members keep their order";
    EXPECT_TRUE(bundle->Load<MotionSet>("Moves"));
    EXPECT_TRUE(bundle->Load<Font>("Title"));
    // Asking for an asset as the wrong type gives null, and the empty log below shows that this
    // isn't reported as damage.
    EXPECT_FALSE(bundle->Load<Texture>("Title"));
    EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(Bundles, ALargePictureHasItsSizeAtOnceAndItsPixelsLater) {
    // One plain colour, so that even JPEG, which loses detail, gives back the same pixels.
    const Image image(300, 260, {0, 0, 0});
    for (auto& bytes : {WritePng(image), WriteJpeg(image)}) {
        auto texture = Texture::Read(bytes);
        EXPECT_EQ(std::pair(texture->width, texture->height), std::pair(300, 260));
        // The order matters: the pixels are compared after IsUnpacked(true), since they arrive
        // later than the size.
        EXPECT_TRUE(texture->IsUnpacked(true) && texture->image.pixels == image.pixels);
    }
    // The first 60 bytes still hold the size but not all of the pixels. A damaged picture must
    // also count as unpacked, or whoever waits for it would never go on.
    EXPECT_TRUE(Texture::Read(WritePng(image).substr(0, 60))->IsUnpacked(true));
    EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("damaged")));
}

TEST_F(Bundles, MusicComesLaterToo) {
    // The length is given because the header contains zero bytes, at the first of which a plain C
    // string would end.
    std::string wav("RIFF....WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0data\x80\x3e\0\0", 44);
    wav.resize(44 + 16000); // two seconds
    auto bundle = Pack({{"manifest.json", R"({"assets": [{"name": "Song", "kind": "music", "file": "song.wav"},
                                                         {"name": "Lost", "kind": "music", "file": "lost.wav"}]})"},
                        {"song.wav", wav}});
    EXPECT_NEAR(bundle->Load<SoundClip>("Song")->Length(), 2, 0.01);
    EXPECT_THAT(log, testing::IsEmpty());
    // The clip itself isn't null, as its file is looked for later. The failure shows as length 0
    // and is logged once although it is asked for twice.
    auto lost = bundle->Load<SoundClip>("Lost");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(lost->Length(), 0);
    EXPECT_THAT(log, testing::ElementsAre(testing::HasSubstr("lost.wav")));
}

TEST_F(Bundles, WhatIsMissingOrDamagedIsNullAndLoggedOnce) {
    auto bundle = Pack({{"manifest.json", R"({"assets": [{"name": "Picture", "kind": "texture", "file": "a.png"},
                                                         {"name": "Lost", "kind": "text", "file": "lost.txt"},
                                                         {"name": "Hero", "kind": "template", "file": "a.png"},
                                                         {"name": "Odd", "kind": 5, "file": "a.png"}]})"},
                        {"a.png", "no picture"}});
    ASSERT_TRUE(bundle);
    // The second round must add nothing to the log: five names, five entries. A failure is
    // remembered just as a loaded asset is.
    for (int i = 0; i < 2; ++i) {
        for (auto name : {"Picture", "Lost", "Hero", "Odd", "Nothing"}) EXPECT_FALSE(bundle->Load(name)) << name;
    }
    EXPECT_EQ(log.size(), 5u);
    EXPECT_FALSE(Pack({{"other.txt", ""}})) << "no manifest";
    std::ofstream(path) << "no zip";
    EXPECT_FALSE(Bundle::Open(path));
    // The path goes on below an ordinary file, so nothing can exist there.
    EXPECT_FALSE(Bundle::Open(path / "no file"));
    // Five from before and one each for the bundle without a manifest, the file that is no zip and
    // the path that isn't there.
    EXPECT_EQ(log.size(), 8u);
    EXPECT_FALSE(Bundle::BuiltIn().Load("Local/BlackTile")) << "nothing there before it is opened";
}

TEST_F(Bundles, WhatWouldNeverEndIsDamagedToo) {
    std::string deep;
    // Each round opens two objects, so 20,000 rounds need the 40,000 closing braces below. The
    // text is valid JSON and only its depth is at fault.
    for (int i = 0; i < 20'000; ++i) deep += R"({"children": {"a": )";
    deep += "{}" + std::string(40'000, '}');
    auto bundle = Pack({{"manifest.json", R"({"assets": [{"name": "Own", "kind": "material", "file": "own.json"},
                                                         {"name": "Deep", "kind": "template", "file": "deep.json"}]})"},
                        {"own.json", R"({"texture": "Own"})"},
                        {"deep.json", deep}});
    EXPECT_FALSE(bundle->Load("Own"));
    EXPECT_FALSE(bundle->Load("Deep"));
    // One entry for each of the two: both are given up cleanly, without running out of stack.
    EXPECT_EQ(log.size(), 2u);
}

}
