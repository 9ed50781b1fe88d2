// The settings of every window, as the template file "UIPrefabs_Binary.bytes" holds them: for each window its objects,
// for each object its place and its components. Windows are built from object templates; these settings are applied
// when one is bound (texts and pictures come from code). Colours are texts: "RRGGBBAA", empty for opaque black. Numbers
// with the remark "as Pivot" are values of the widget kit's enumeration of that name.
#pragma once
#include "core/record.h"

namespace record {
class Registry;
}

namespace UITemplate {

struct UIObject;
struct UIAtlas;
struct DecalTextureAtlas;
using UIObjects = Dict<Text, Ptr<UIObject>>; // of one window, by szItemName

// The whole file. Its keys are names in lower case, followed by "_textasset".
RECORD(UIList) {
    Dict<Text, UIObjects> FIELD(uiObjectzz);
    Dict<Text, Ptr<UIAtlas>> FIELD(uiAtlasz);
    Dict<Text, Ptr<DecalTextureAtlas>> FIELD(uiDecalTextureAtlas);

    // Null if there is none of this name.
    const UIObjects& GetUIObject(std::string_view strTheFileName) const { return uiObjectzz.get(Key(strTheFileName)); }
    Ptr<UIAtlas> GetUIAtlas(std::string_view strTheFileName) const { return uiAtlasz.get(Key(strTheFileName)); }
    Ptr<DecalTextureAtlas> GetDecalTextureAtlas(std::string_view strTheFileName) const {
        return uiDecalTextureAtlas.get(Key(strTheFileName));
    }

private:
    static std::string Key(std::string_view name);
};

// A component of an object. What is stored with it is its class here, the widget it sets up is szNameSpace and szType.
RECORD(UIScript) {
    Text FIELD(szNameSpace); // "-" for widgets of our kit
    Text FIELD(szType);

    virtual ~UIScript() = 0;
};
const record::Cases& cases_(UIScript**);

RECORD(UIObject) {
    Text FIELD(szPrefabName); // the window
    Text FIELD(szItemName);   // the object in it
    float FIELDS(fPosX, fPosY, fPosZ);
    float FIELDS(fRotX, fRotY, fRotZ, fRotW);
    float FIELDS(fScaleX, fScaleY, fScaleZ);
    Dict<Text, Ptr<UIScript>> FIELD(ScriptList); // "UITemplate.UIButton" and so on: one of each class
};

// ---- Rectangles, panels, widgets

// Each side can hang on the next rectangle above: at a part of its width or height, and so many pixels further.
RECORD(UIRect, UIScript) {
    bool FIELD(bAnchorL);
    float FIELD(fRelativeL);
    int32_t FIELD(nAbsoluteL);
    bool FIELD(bAnchorR);
    float FIELD(fRelativeR);
    int32_t FIELD(nAbsoluteR);
    bool FIELD(bAnchorB);
    float FIELD(fRelativeB);
    int32_t FIELD(nAbsoluteB);
    bool FIELD(bAnchorT);
    float FIELD(fRelativeT);
    int32_t FIELD(nAbsoluteT);
};

RECORD(UIPanel, UIRect) {
    int32_t FIELD(nDepth);
    int32_t FIELD(nClipping);                                             // as Clipping
    float FIELDS(fOffsetX, fOffsetY, fCenterX, fCenterY, fSizeX, fSizeY); // of what is clipped
    int32_t FIELD(nSortOrder);
    int32_t FIELD(nRenderQueue); // as RenderQueue
    int32_t FIELD(nStartingRenderQ);
};

RECORD(UIWidgetBase, UIRect) {
    int32_t FIELD(nPivotSource);       // as Pivot
    int32_t FIELDS(nWidth, nHeight);   // unless a side is anchored
    int32_t FIELD(nDepth);             // in its panel
    int32_t FIELD(nAspectRatioSource); // as AspectRatio
    float FIELD(fAspectRatio);
    bool FIELD(bColorSetting);
    Text FIELDS(szColorTint, szButtonDisabledColor); // a framework button that is loaded here takes both over
    bool FIELD(bAutoResizeBoxCollider);              // what is touched has the widget's size
};

RECORD(UIWidget, UIWidgetBase){};

// ---- Texts

RECORD(UILabel, UIWidgetBase) {
    int32_t FIELD(nOverflow); // as Overflow
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom);
    Text FIELD(szFontName);
    int32_t FIELD(nFontSize);
    int32_t FIELD(nFontStyle); // as FontStyle
    int32_t FIELD(nAlignment); // as Align
    Text FIELD(szEffectColor);
    int32_t FIELD(nEffectStyle); // as TextEffect
    float FIELDS(fEffectX, fEffectY);
    bool FIELD(bUseFloatSpacing); // decides which of the next two pairs counts
    int32_t FIELDS(nSpacingX, nSpacingY);
    float FIELDS(fFloatSpacingX, fFloatSpacingY);
    int32_t FIELD(nMaxLine);
};

RECORD(UIInput, UIScript) {
    Text FIELD(szDefaultText);
    int32_t FIELD(nInputType);    // as InputType
    int32_t FIELD(nValidation);   // as Validation
    int32_t FIELD(nKeyboardType); // as KeyboardType
    int32_t FIELD(nLimit);        // of characters
    int32_t FIELD(nReturnKey);    // as OnReturnKey
};

RECORD(UIScrollText, UIScript){};

// Nobody shows these two.

RECORD(GlyphLabel, UIScript) {
    Text FIELD(szFontAsset);
    int32_t FIELD(nFontStyle);
    Text FIELD(szColor);
    bool FIELD(bGradient);
    Text FIELDS(szGradientTL, szGradientTR, szGradientBL, szGradientBR);
    float FIELD(fFontSize);
    bool FIELD(bAutoSize);
    float FIELDS(fSpacingChar, fSpacingLine, fSpacingPar);
    int32_t FIELD(nAlignment);
    bool FIELD(bWrapping);
    int32_t FIELDS(nOverflow, nMappingVer, nMappingHor);
    bool FIELD(bOrthographic);
};

RECORD(TextContainer, UIScript) {
    int32_t FIELD(nAnchorPosition);
    float FIELD(fSizeX);
    float FIELD(fSizeY, "fSizeZ"); // exports call it so
    float FIELDS(fMarginLeft, fMarginTop, fMarginRight, fMarginBottom);
};

// ---- Pictures

RECORD(UIBasicSprite, UIWidgetBase) {
    int32_t FIELD(nBasicSpriteType);                                           // as SpriteType
    int32_t FIELD(nFillDirection);                                             // as FillDirection
    int32_t FIELD(nFlip);                                                      // as Flip
    int32_t FIELDS(nCenterType, nLeftType, nRightType, nBottomType, nTopType); // as PartType
    float FIELDS(fBorderX, fBorderY, fBorderZ, fBorderW);                      // left, bottom, right, top
};

RECORD(UISprite, UIBasicSprite) {
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom);
    Text FIELDS(szAtlasName, szSpriteName);
};

RECORD(UITexture, UIBasicSprite) {
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom);
    Text FIELD(szTextureName); // as drawn by the designer; windows choose theirs in code
};

RECORD(UI2DSprite, UIBasicSprite) {
    Text FIELD(szTextureName); // the same
};

RECORD(UIDataSprite) {
    int32_t FIELD(nSpriteIdx); // in the animation's picture; -1: an empty frame
};

RECORD(UI2DSpriteAnimation, UIScript) {
    Text FIELD(szSpriteName); // the picture that holds all frames
    int32_t FIELD(nFrameIndex);
    int32_t FIELD(nFrameRate); // a second
    bool FIELDS(bIgnoreTimeScale, bLoop);
    int32_t FIELD(nFrame); // how many there are
    Dict<int32_t, Ptr<UIDataSprite>> FIELD(Frame);
};

// ---- Controls

RECORD(UIButton, UIScript) { Text FIELDS(szDefaultColor, szDisabledColor); };

RECORD(UISlider, UIScript) {
    int32_t FIELD(nNumberOfSteps);
    int32_t FIELD(nFillDirection); // as SliderDirection
};

// ---- Tweens and paths. Their points are numbered from 0 without gaps.

RECORD(UIDataKeyframe, UIScript) { // of a curve that leads from 0 to 1
    float FIELDS(fTime, fValue, fInTangent, fOutTangent);
};

RECORD(UITweener, UIScript) {
    int32_t FIELD(nTweenStyle);                // as UITweener::Style
    float FIELDS(fTweenDelay, fTweenDuration); // seconds
    bool FIELD(bIgnoreTimeScale);
    bool FIELD(bUseFixedUpdate);
    Dict<int32_t, Ptr<UIDataKeyframe>> FIELD(Keyframe);
};

RECORD(TweenPosition, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); };
RECORD(TweenRotation, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); }; // degrees
RECORD(TweenScale, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); };
RECORD(TweenColor, UITweener) { Text FIELDS(szFromColor, szToColor); };
RECORD(TweenAlpha, UITweener) { float FIELDS(fFromAlpha, fToAlpha); };

RECORD(TweenWidth, UITweener) {
    int32_t FIELDS(nFromWidth, nToWidth);
    bool FIELD(bUpdateTable); // the table around it is laid out anew
};

RECORD(TweenHeight, UITweener) {
    int32_t FIELDS(nFromHeight, nToHeight);
    bool FIELD(bUpdateTable);
};

RECORD(UIDataWaypoint, UIScript) {
    float FIELDS(fPosX, fPosY, fPosZ);
    float FIELDS(fRotX, fRotY, fRotZ);
    float FIELDS(fInTangentX, fInTangentY, fInTangentZ, fOutTangentX, fOutTangentY, fOutTangentZ);
    float FIELD(fVelocity);
    int32_t FIELDS(nInVariation, nOutVariation); // as Wayglide::Variation
    bool FIELD(bSymmetricTangents);
};

RECORD(Wayglide, UIScript) { // leads an object along a path
    float FIELD(fVelocityBias);
    int32_t FIELD(nUpdateMode); // as Wayglide::UpdateMode
    bool FIELDS(bAutoStart, bLoop);
    bool FIELD(bGlobalFollowPath); // looks where it goes instead of turning as the points say
    bool FIELD(bPresampledPath);   // measured once, at the start
    Dict<int32_t, Ptr<UIDataWaypoint>> FIELD(Waypoints);
};

// ---- Touch controls, which nobody applies

RECORD(DataSprite, UIScript) {
    Text FIELDS(szIdleSpriteName, szBusySpriteName, szIdleSpriteColor, szBusySpriteColor);
    int32_t FIELDS(nShape, nSizeUnitType);
    float FIELDS(fSizeX, fSizeY);
};

RECORD(TouchStickControl, UIScript) {
    int32_t FIELDS(nAnchorType, nOffsetUnitType);
    float FIELDS(fOffsetX, fOffsetY);
    int32_t FIELD(nAreaUnitType);
    float FIELDS(fAreaX, fAreaY, fAreaW, fAreaH);
    int32_t FIELDS(nTarget, nSnapAngles, nLockToAxis);
    float FIELDS(fLowerDeadZone, fUpperDeadZone);
    Dict<int32_t, Ptr<UIDataKeyframe>> FIELD(Keyframe);
    bool FIELD(bAllowDragging);
    int32_t FIELD(nAllowDraggingAxis);
    bool FIELDS(bSnapToInitialTouch, bResetWhenDone);
    float FIELD(fResetDuration);
    Ptr<DataSprite> FIELDS(Ring, Knob);
    float FIELD(fKnobRange);
};

RECORD(TouchButtonControl, UIScript) {
    int32_t FIELDS(nAnchorType, nOffsetUnitType);
    float FIELDS(fOffsetX, fOffsetY);
    int32_t FIELD(nTarget);
    bool FIELDS(bAllowSlideToggle, bToggleOnLeave);
    Ptr<DataSprite> FIELD(Button);
};

RECORD(TouchManager, UIScript) {
    int32_t FIELDS(nControlsShowGizmos, nControlsLayer);
    bool FIELDS(bControlsEnabled, bEnableControlsOnTouch);
};

RECORD(PadwiseManager, UIScript) {
    bool FIELDS(bLogDebugInfo, bInvertYAxis, bUseFixedUpdate, bDontDestroy, bSuspendInBG);
};

// ---- Stand-ins for widgets that have no record of their own. Each is stored as its base; the first can't be stored.

RECORD(UnknownComponent, UIScript){};
RECORD(UnknownRect, UIRect){};
RECORD(UnknownWidgetBase, UIWidget){};
RECORD(UnknownBasicSprite, UIBasicSprite){};
RECORD(UnknownTweener, UITweener){};

// ---- Atlases: where the pictures of a texture lie

RECORD(UISpriteData) {
    Text FIELD(szSpriteName);
    int32_t FIELDS(nX, nY, nWidth, nHeight);
    int32_t FIELDS(nBorderLeft, nBorderRight, nBorderBottom, nBorderTop);
    int32_t FIELDS(nPaddingLeft, nPaddingRight, nPaddingBottom, nPaddingTop);
};

RECORD(UIAtlas) {
    Text FIELD(Material);
    Dict<Text, Ptr<UISpriteData>> FIELD(spriteList); // by szSpriteName
};

RECORD(AtlasRegion) {
    Text FIELD(szDecalName);
    float FIELDS(fDecalX, fDecalY, fDecalWidth, fDecalHeight);
};

RECORD(DecalTextureAtlas) {
    Text FIELDS(szName, szMaterialName);
    Dict<Text, Ptr<AtlasRegion>> FIELD(Region); // "0", "1", "2" ...
};

// ---- Names and bytes

struct RecordFormatterInitializer {
    static const record::Registry& Register(); // all classes of this file, by name
};

// The file's bytes: a UIList; also the UIObjects of one window or an atlas by itself.
struct UISerializer {
    template <class T> static Bytes Serialize(const T& value) { return record::ToBytes(value); }
    template <class T> static T Descrialize(ByteView bytes) { // Descrialize<Ptr<UIList>>(bytes)
        T value;
        record::Read(bytes, record::TypeOf<T>(), &value);
        return value;
    }
};

}
