// The template file: what its records look like in bytes, and what is found in it.
#include "core/cipher.h"
#include "core/record_registry.h"
#include "core/record_view.h"
#include "ui_templates/templates.h"
#include <gmock/gmock.h>

namespace {
using namespace UITemplate;
using record::Error, record::ToBytes;

std::string Message(auto f) {
    // Just record::Error is caught, so an exception of another kind still fails the test. Without
    // one, the fixed text below appears in the failed comparison.
    try {
        f();
    } catch (const Error& e) { return e.what(); }
    return "nothing was thrown";
}

// A wrong type or order of members changes one of these.
TEST(Templates, SizesAndLastIndices) {
    std::string all;
    for (auto* info : RecordFormatterInitializer::Register().all()) {
        // The Unknown classes are written as the class they represent or not at all, and UIScript
        // is the base that components are stored through, so neither has a line in the list.
        if (std::string_view(info->name).starts_with("Unknown") || info == &record::InfoOf<UIScript>()) continue;
        Bytes bytes;
        Ptr<Record> fresh(info->create());
        record::Write(bytes, *info, *fresh);
        // A line holds the size of an untouched record and the index of its last member, counted
        // from 0: "UISlider 40/3" is 40 bytes for members 0 to 3.
        all += std::string(info->name) + " " + std::to_string(bytes.size()) + "/" + std::to_string(info->last) + "\n";
    }
    EXPECT_EQ(all, R"(UIList 32/2
UIObject 112/12
UIDataSprite 16/0
UIAtlas 24/1
UISpriteData 112/12
DecalTextureAtlas 32/2
AtlasRegion 48/4
UIButton 40/3
UIInput 72/7
UISlider 40/3
UIScrollText 24/1
UIDataKeyframe 56/5
UI2DSpriteAnimation 74/8
TextContainer 80/8
GlyphLabel 164/20
UIDataWaypoint 149/17
Wayglide 68/8
PadwiseManager 49/6
TouchManager 50/5
DataSprite 88/9
TouchStickControl 199/24
TouchButtonControl 82/9
UIPanel 196/24
UIWidget 182/23
UILabel 320/41
UISprite 315/40
UITexture 307/39
UI2DSprite 286/36
TweenPosition 114/13
TweenRotation 114/13
TweenScale 114/13
TweenColor 82/9
TweenAlpha 82/9
TweenWidth 87/10
TweenHeight 87/10
UIBasicSprite 278/35
UIWidgetBase 182/23
UITweener 66/7
UIRect 108/13
)");
}

TEST(Templates, ComponentsKeepTheirClass) {
    auto back = [](auto component) {
        // The class name is written because the pointer is one to the base, and the reader has to
        // ask for the same Ptr<UIScript> to find it there.
        Ptr<UIScript> stored = component;
        return UISerializer::Descrialize<Ptr<UIScript>>(UISerializer::Serialize(stored));
    };
    auto label = Make<UILabel>();
    label->nFontSize = 30;
    label->nWidth = 100;
    ASSERT_TRUE(Cast<UILabel>(back(label)));
    EXPECT_EQ(Cast<UILabel>(back(label))->nFontSize, 30);

    // Stand-ins come back as what they stand for.
    auto widget = Make<UnknownWidgetBase>();
    widget->nWidth = 100;
    ASSERT_TRUE(Cast<UIWidget>(back(widget)));
    EXPECT_EQ(Cast<UIWidget>(back(widget))->nWidth, 100);
    // Through a reference to a polymorphic object, typeid gives the class it really has. Cast
    // would not do here, since it accepts derived classes too and a UIWidget would pass for a
    // UIRect.
    auto typeOf = [](const auto& object) -> auto& { return typeid(object); };
    EXPECT_EQ(typeOf(*back(Make<UnknownRect>())), typeid(UIRect));
    EXPECT_EQ(typeOf(*back(Make<UnknownBasicSprite>())), typeid(UIBasicSprite));
    EXPECT_EQ(typeOf(*back(Make<UnknownTweener>())), typeid(UITweener));
    EXPECT_EQ(Message([&] { back(Make<UnknownComponent>()); }), "Unknown subtype of Union:UITemplate.UnknownComponent");

    auto bytes = UISerializer::Serialize(Ptr<UIScript>(Make<UIButton>()));
    // The class name begins at byte 8. UIWindow is as long as UIButton, so sizes and offsets still
    // fit and the name alone is wrong.
    std::memcpy(&bytes[8], "UIWindow", 8);
    EXPECT_EQ(Message([&] { UISerializer::Descrialize<Ptr<UIScript>>(bytes); }),
              "Unknown unionKey type of Union: UIWindow");
}

TEST(Templates, WindowsAreFoundByTheirNameInLowerCase) {
    UIList list;
    EXPECT_TRUE(list.GetUIObject("UI_Lobby_Frame").isNull());
    // The lookup turns the wanted name into lower case and appends _textasset. Stored keys are
    // taken as they are, so the one with capitals in the next line is out of reach.
    list.uiObjectzz["ui_lobby_frame_textasset"]["btn_A"] = Make<UIObject>();
    list.uiObjectzz["UI_Shop_textasset"]["btn_A"] = Make<UIObject>();
    list.uiAtlasz["_textasset"] = Make<UIAtlas>();
    EXPECT_TRUE(list.GetUIObject("UI_Lobby_Frame").contains("btn_A"));
    EXPECT_TRUE(list.GetUIObject("UI_Shop").isNull());
    EXPECT_TRUE(list.GetUIAtlas(""));
    EXPECT_FALSE(list.GetDecalTextureAtlas(""));
}

// A file of an older or newer version.
TEST(Templates, OtherVersions) {
    auto older = cipher::FromHex("2000000002000000140000001800000"
                                 "01c000000ffffffffffffffff05000000");
    // This record ends before nFillDirection, which therefore reads as 0. Setting it rewrites the
    // record with all four members, 40 bytes as in the list of sizes.
    record::RecordView<UISlider> slider(older);
    EXPECT_EQ(slider.get<&UISlider::nNumberOfSteps>(), 5);
    EXPECT_EQ(slider.get<&UISlider::nFillDirection>(), 0);
    slider.set<&UISlider::nFillDirection>(3);
    EXPECT_EQ(cipher::Hex(slider.ToBytes()), "2800000003000000180000001c0000002000000024000000"
                                             "ffffffffffffffff0500000003000000");

    auto newer = cipher::FromHex("30000000040000001c0000002000000024000000280000002c000000"
                                 "ffffffffffffffff050000000300000007000000");
    // One member more than UISlider has. Untouched, the view returns all 48 bytes, with the extra
    // member; after a change it writes the members it knows, and 40 bytes remain.
    record::RecordView<UISlider> next(newer);
    EXPECT_EQ(next.ToBytes(), newer);
    next.set<&UISlider::szType>("");
    EXPECT_EQ(next.ToBytes().size(), 40u);
}

TEST(Templates, CountsAreLimited) {
    Bytes bytes(1000);
    // One more than the limit of 134217728 that the message names, in a buffer of just 1000 bytes.
    int32_t count = 134'217'729;
    std::memcpy(&bytes[0], &count, 4);
    EXPECT_THAT(Message([&] { UISerializer::Descrialize<UIObjects>(bytes); }), testing::HasSubstr("134217728"));
    // Two entries under one key are refused; the later does not replace the earlier.
    auto twice = cipher::FromHex("020000000100000061ffffffff0100000061ffffffff");
    EXPECT_THAT(Message([&] { UISerializer::Descrialize<UIObjects>(twice); }), testing::HasSubstr("twice"));
}
}
