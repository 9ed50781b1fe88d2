/*
 * Checks the way from exported JSON to the bytes of the template file. Whole exports are converted
 * and compared by size and digest, which catches a change in any byte; small windows written in
 * place show how single members are read and which exports are refused. A refusal comes back as an
 * empty result, with the reason on standard output, so Printed captures that stream. The last test
 * gives damaged bytes to both readers, the one that builds all records and the one that views them
 * in place.
 */
#include "../damage.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/record_view.h"
#include "ui_templates/json_converter.h"
#include <gmock/gmock.h>

namespace {
using namespace UITemplate;
using record::Node, record::ParseJson;

Node Export(const char* name) {
    return ParseJson(ByteView(*ReadFile(std::string(TEST_DATA "/ui_templates/") + name)).text());
}
std::string SizeAndDigest(const Bytes& bytes) {
    // The first 16 hex digits stand for 8 of the digest's 32 bytes, enough to notice a change; the
    // size in front hints at its kind.
    return std::to_string(bytes.size()) + " " + cipher::Hex(cipher::Sha256(bytes)).substr(0, 16);
}
// A window of one object with these components.
std::string Window(std::string components) {
    // The components go in as JSON text, several of them parted by commas. The key a is not the
    // object's name: the tests find it as btn_A, from szItemName.
    return R"({"g": {"a": {"szItemName": "btn_A", "fRotW": 1, "fScaleX": 1, "fScaleY": 1, "fScaleZ": 1,
        "ScriptList": [)"
           + components + "]}}}";
}
std::string Printed(std::string_view json) { // by a conversion that fails
    testing::internal::CaptureStdout();
    auto bytes = UIJsonConverter().Convert(ParseJson(json));
    auto text = testing::internal::GetCapturedStdout();
    // A conversion that works gives "nothing", which contains none of the expected words, so the
    // test fails with a readable text.
    return bytes ? "nothing" : text;
}

// The file that the parts of a small interface make.
Bytes TemplateFile() {
    // One converter makes both windows, so Convert has to start afresh each time, or the popup's
    // objects would end up in the row as well.
    UIJsonConverter converter;
    UIList list;
    for (auto [file, name] : {std::pair("popup.json", "ui_demo_popup"), {"row.json", "ui_demo_listitem"}})
        list.uiObjectzz[name + std::string("_textasset")] =
            UIJsonConverter::Deserialize(*converter.Convert(Export(file)));
    list.uiAtlasz.clear();
    list.uiDecalTextureAtlas.clear();
    return UISerializer::Serialize(list);
}

TEST(UIJsonConverter, WindowsAndAtlasesInBytes) {
    UIJsonConverter converter;
    EXPECT_EQ(SizeAndDigest(*converter.Convert(Export("popup.json"))), "4055 ae0fd5dddba64832");
    EXPECT_EQ(SizeAndDigest(*converter.Convert(Export("row.json"))), "936 4e24bcc3bcd7dd6c");
    EXPECT_EQ(SizeAndDigest(*converter.ConvertAtlas(Export("atlas.json"))), "306 a173ab92d6437087");
    EXPECT_EQ(SizeAndDigest(TemplateFile()), "5080 a807f223b4c1e93f");

    EXPECT_EQ(cipher::Hex(*converter.ConvertAtlas(ParseJson(R"([{"Material": "m"}])"))),
              "19000000010000001000000015000000010000006d00000000");
    auto smallest = Window(R"({"szType": "UIButton", "szNameSpace": "-", "szDefaultColor": "FFFFFFFF"})");
    EXPECT_EQ(cipher::Hex(*converter.Convert(ParseJson(smallest))),
              "010000000500000062746e5f41d50000000c0000003c00000040000000490000004d0000005100000055000000590000"
              "005d0000006100000065000000690000006d00000071000000000000000500000062746e5f4100000000000000000000"
              "00000000000000000000000000000000803f0000803f0000803f0000803f0100000013000000554954656d706c617465"
              "2e5549427574746f6e49000000080000005549427574746f6e3900000003000000180000001d00000029000000350000"
              "00010000002d080000005549427574746f6e08000000464646464646464600000000");
}

TEST(UIJsonConverter, MembersAreReadLeniently) {
    UIJsonConverter converter;
    // Ten components, each with its own oddity. Numbers may be text, fractions are cut off (3.9
    // gives 3) and too large ones stop at the highest int. A flag is off for null and "False" but
    // on for other values, even for 0. TextContainer takes its fSizeY from fSizeZ, so 2 wins over
    // 1.
    converter.Load(ParseJson(Window(R"(
        {"szType": "UIGrid"},
        {"szType": "UIPanel", "fCenterY": "2.5", "nDepth": 3.9, "nClipping": true,
         "bAnchorL": 0, "bAnchorR": "False", "bAnchorB": "x", "bAnchorT": null},
        {"szType": "UISprite", "szSpriteName": 7, "nWidth": 1e99},
        {"szType": "TextContainer", "fSizeY": 1, "fSizeZ": 2},
        {"szType": "TweenColor", "szToColor": "FF"},
        {"szType": "TweenAlpha", "Keyframe": {"0": {"fTime": 0}, "1": {"fTime": 1, "szType": "x"}}},
        {"szType": "UI2DSpriteAnimation", "nFrame": 3, "Frame": {"0": {"nSpriteIdx": 4}, "2": {"nSpriteIdx": -1}}},
        {"szType": "TouchStickControl", "Ring": {"fSizeX": 1.5}},
        {"szType": "DataSprite", "fSizeX": 1.5},
        {"szType": "UnknownWidgetBase", "nWidth": 5})")));
    auto& scripts = converter.m_listUIObject.get("btn_A")->ScriptList;
    EXPECT_EQ(scripts.size(), 9u); // nobody knows grids
    // The argument is a null pointer that just names the class. A component that is not found
    // gives a fresh record, so a wrong result shows up as a failed comparison and not as a crash;
    // the count of 9 above tells that they are all there.
    auto get = [&]<class R>(Ptr<R> r) {
        r = Cast<R>(scripts.get(std::string("UITemplate.") + record::InfoOf<R>().name));
        return r ? r : Make<R>();
    };

    auto panel = get(Ptr<UIPanel>());
    EXPECT_EQ(panel->fCenterY, 2.5f);
    EXPECT_EQ(panel->nDepth, 3);
    EXPECT_EQ(panel->nClipping, 0);
    EXPECT_TRUE(panel->bAnchorL && !panel->bAnchorR && panel->bAnchorB && !panel->bAnchorT);

    auto sprite = get(Ptr<UISprite>());
    EXPECT_EQ(sprite->szSpriteName, "7");
    EXPECT_EQ(sprite->nWidth, INT32_MAX);
    EXPECT_FALSE(sprite->szAtlasName.isNull());
    EXPECT_EQ(get(Ptr<TextContainer>())->fSizeY, 2);
    EXPECT_TRUE(get(Ptr<TweenColor>())->szFromColor.isNull());
    EXPECT_EQ(get(Ptr<TweenColor>())->szToColor, "FF");
    EXPECT_FALSE(get(Ptr<TweenColor>())->Keyframe.isNull());

    auto alpha = get(Ptr<TweenAlpha>());
    ASSERT_EQ(alpha->Keyframe.size(), 2u);
    EXPECT_EQ(alpha->Keyframe.get(1)->fTime, 1);
    EXPECT_TRUE(alpha->Keyframe.get(1)->szType.isNull());

    auto animation = get(Ptr<UI2DSpriteAnimation>());
    ASSERT_EQ(animation->Frame.size(), 3u);
    // The export left out frame 1 of 3. The gap is filled with a record of index 0, so the later
    // frame keeps its place.
    EXPECT_EQ(animation->Frame.get(1)->nSpriteIdx, 0);
    EXPECT_EQ(animation->Frame.get(2)->nSpriteIdx, -1);
    EXPECT_EQ(get(Ptr<TouchStickControl>())->Ring->fSizeX, 1.5f);
    EXPECT_EQ(get(Ptr<DataSprite>())->fSizeX, 0);
    EXPECT_EQ(get(Ptr<UnknownWidgetBase>())->nWidth, 5);

    converter.LoadDecalAtlas(ParseJson(R"({"szName": "d", "Region": [{}, {"szDecalName": "x"}, {}]})"));
    EXPECT_EQ(converter.m_DecalTextureAtlas->Region.size(), 3u);
    // Regions are keyed by their position written as text, not by szDecalName, so the two empty
    // ones do not collide.
    EXPECT_EQ(converter.m_DecalTextureAtlas->Region.get("1")->szDecalName, "x");
    // Of two atlases in a list the last one stays, and it starts without the sprites of the first.
    converter.LoadAtlas(ParseJson(R"([{"Material": "a", "spriteList": [{"szSpriteName": "s"}]}, {"Material": "b"}])"));
    EXPECT_EQ(converter.m_UIAtlas->Material, "b");
    EXPECT_TRUE(converter.m_UIAtlas->spriteList.empty());
}

TEST(UIJsonConverter, BrokenExportsSayWhy) {
    using testing::HasSubstr;
    EXPECT_THAT(Printed(Window(R"({"szType": "UIObject"})")), HasSubstr("btn_A: UIObject is no component"));
    EXPECT_THAT(Printed(Window(R"({"szType": "UIScript"})")), HasSubstr("UIScript"));
    // ScriptList is keyed by the type name, so an object has room for one component of each type.
    EXPECT_THAT(Printed(Window(R"({"szType": "UIRect"}, {"szType": "UIRect"})")), HasSubstr("two"));
    EXPECT_THAT(Printed(Window("7")), HasSubstr("szType"));
    EXPECT_THAT(Printed(Window(R"({"szType": "UnknownComponent"})")), HasSubstr("UITemplate.UnknownComponent"));
    // The two objects lie in separate groups, yet names have to be unique across the whole window.
    // Groups may be lists as well as named members.
    EXPECT_THAT(Printed(R"([[{"szItemName": "a"}], [{"szItemName": "a"}]])"), HasSubstr("two called a"));
    UIJsonConverter converter;
    EXPECT_FALSE(converter.ConvertAtlas(ParseJson(R"([{"spriteList": [{}, {}]}])")));
    EXPECT_FALSE(converter.ConvertDecalAtlas(ParseJson("7")));
}

TEST(UIJsonConverter, DamagedFilesAreRefusedOrRead) {
    UIList small;
    small.uiObjectzz["row"] = UIJsonConverter::Deserialize(*UIJsonConverter().Convert(Export("row.json")));
    // The first reader builds all records and writes them again. The second opens one member
    // through a view and has the view write itself, so damage can surface at different points in
    // the two.
    TryDamaged(
        UISerializer::Serialize(small),
        [](const Bytes& bytes) { UISerializer::Serialize(UISerializer::Descrialize<Ptr<UIList>>(bytes)); },
        [](Bytes bytes) {
            record::RecordView<UIList> view(bytes);
            // Damage can leave no readable list at all; the view is then false and has no members
            // to ask for.
            if (!view) return;
            view.get<&UIList::uiObjectzz>();
            view.ToBytes();
        });
}
}
