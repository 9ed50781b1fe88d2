#include "templates.h"
#include "core/record_tables.h"

namespace UITemplate {

RECORD_TABLES(UIScript, UIList, UIObject, UIAtlas, UISpriteData, DecalTextureAtlas, AtlasRegion, UIRect, UIPanel);
RECORD_TABLES(UIWidgetBase, UIWidget, UILabel, GlyphLabel, TextContainer, UIInput, UIScrollText, UIBasicSprite);
RECORD_TABLES(UISprite, UITexture, UI2DSprite, UIButton, UISlider, UI2DSpriteAnimation, UIDataSprite, DataSprite);
RECORD_TABLES(UITweener, TweenPosition, TweenRotation, TweenScale, TweenColor, TweenAlpha, TweenWidth, TweenHeight);
RECORD_TABLES(UIDataKeyframe, TouchStickControl, TouchButtonControl, TouchManager, PadwiseManager, Wayglide);
RECORD_TABLES(UIDataWaypoint);

}
