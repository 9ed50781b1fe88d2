/*
 * Makes the records of the header known to the record library: their field tables, the list that
 * settles as which class a component is stored, and a registry by name. The registry takes its
 * components from that list, so a component added there is registered too; other records must be
 * named in Register itself.
 */
#include "templates.h"
#include "core/record_registry.h"
#include "core/record_tables.h"
#include "core/text.h"

namespace UITemplate {

RECORD_TABLES(UIList, UIScript, UIObject, UIRect, UIPanel, UIWidgetBase, UIWidget, UILabel, UIInput, UIScrollText);
RECORD_TABLES(GlyphLabel, TextContainer, UIBasicSprite, UISprite, UITexture, UI2DSprite, UIDataSprite);
RECORD_TABLES(UI2DSpriteAnimation, UIButton, UISlider, UIDataKeyframe, UITweener, TweenPosition, TweenRotation);
RECORD_TABLES(TweenScale, TweenColor, TweenAlpha, TweenWidth, TweenHeight, UIDataWaypoint, Wayglide, DataSprite);
RECORD_TABLES(TouchStickControl, TouchButtonControl, TouchManager, PadwiseManager);
RECORD_TABLES(UnknownComponent, UnknownRect, UnknownWidgetBase, UnknownBasicSprite, UnknownTweener);
RECORD_TABLES(UISpriteData, UIAtlas, AtlasRegion, DecalTextureAtlas);

// Pure virtual in the header, yet the destructors of derived classes call it, so it needs a body.
UIScript::~UIScript() = default;

// Each before the class it derives from: what is stored is the first that fits.
const record::Cases& cases_(UIScript**) {
    // A UISprite meets UISprite before UIBasicSprite, UIWidgetBase and UIRect; an UnknownTweener
    // gets as far as UITweener and is stored as that.
    static const record::Cases all{
        record::CaseList<UIButton, UIInput, UISlider, UIScrollText, UIDataKeyframe, UI2DSpriteAnimation, TextContainer,
                         GlyphLabel, UIDataWaypoint, Wayglide, PadwiseManager, TouchManager, DataSprite,
                         TouchStickControl, TouchButtonControl, UIPanel, UIWidget, UILabel, UISprite, UITexture,
                         UI2DSprite, TweenPosition, TweenRotation, TweenScale, TweenColor, TweenAlpha, TweenWidth,
                         TweenHeight, UIBasicSprite, UIWidgetBase, UITweener, UIRect>()};
    return all;
}

const record::Registry& RecordFormatterInitializer::Register() {
    static const auto all = [] {
        auto r = record::Registry::Of<UIList, UIObject, UIScript, UIDataSprite, UIAtlas, UISpriteData,
                                      DecalTextureAtlas, AtlasRegion, UnknownComponent, UnknownRect, UnknownWidgetBase,
                                      UnknownBasicSprite, UnknownTweener>();
        for (auto& component : record::CasesOf<UIScript>().all) r.Add(component.info());
        return r;
    }();
    return all;
}

// "UI_Demo" gives "ui_demo_textasset", so upper and lower case make no difference to a lookup.
std::string UIList::Key(std::string_view name) { return ToLower(name) + "_textasset"; }

}
