// The settings of widgets, as stored.
#pragma once
#include "core/record.h"

namespace UITemplate {

struct AtlasRegion;
struct DataSprite;
struct DecalTextureAtlas;
struct UIAtlas;
struct UIDataKeyframe;
struct UIDataSprite;
struct UIDataWaypoint;
struct UIObject;
struct UISpriteData;

RECORD(UIScript) { Text FIELDS(szNameSpace, szType); };
const record::Cases& cases_(UIScript**);

RECORD(UIList) {
    Dict<Text, Dict<Text, Ptr<UIObject>>> FIELD(uiObjectzz);
    Dict<Text, Ptr<UIAtlas>> FIELD(uiAtlasz);
    Dict<Text, Ptr<DecalTextureAtlas>> FIELD(uiDecalTextureAtlas);
};

RECORD(UIObject) {
    Text FIELDS(szPrefabName, szItemName);
    float FIELDS(fPosX, fPosY, fPosZ, fRotX, fRotY, fRotZ, fRotW, fScaleX, fScaleY, fScaleZ);
    Dict<Text, Ptr<UIScript>> FIELD(ScriptList);
};

RECORD(UIAtlas) {
    Text FIELD(Material);
    Dict<Text, Ptr<UISpriteData>> FIELD(spriteList);
};

RECORD(UISpriteData) {
    Text FIELD(szSpriteName);
    int32_t FIELDS(nX, nY, nWidth, nHeight, nBorderLeft, nBorderRight, nBorderBottom, nBorderTop, nPaddingLeft);
    int32_t FIELDS(nPaddingRight, nPaddingBottom, nPaddingTop);
};

RECORD(DecalTextureAtlas) {
    Text FIELDS(szName, szMaterialName);
    Dict<Text, Ptr<AtlasRegion>> FIELD(Region);
};

RECORD(AtlasRegion) {
    Text FIELD(szDecalName);
    float FIELDS(fDecalX, fDecalY, fDecalWidth, fDecalHeight);
};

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
    int32_t FIELDS(nDepth, nClipping);
    float FIELDS(fOffsetX, fOffsetY, fCenterX, fCenterY, fSizeX, fSizeY);
    int32_t FIELDS(nSortOrder, nRenderQueue, nStartingRenderQ);
};

RECORD(UIWidgetBase, UIRect) {
    int32_t FIELDS(nPivotSource, nWidth, nHeight, nDepth, nAspectRatioSource);
    float FIELD(fAspectRatio);
    bool FIELD(bColorSetting);
    Text FIELDS(szColorTint, szButtonDisabledColor);
    bool FIELD(bAutoResizeBoxCollider);
};

RECORD(UIWidget, UIWidgetBase){};

RECORD(UILabel, UIWidgetBase) {
    int32_t FIELD(nOverflow);
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom, szFontName);
    int32_t FIELDS(nFontSize, nFontStyle, nAlignment);
    Text FIELD(szEffectColor);
    int32_t FIELD(nEffectStyle);
    float FIELDS(fEffectX, fEffectY);
    bool FIELD(bUseFloatSpacing);
    int32_t FIELDS(nSpacingX, nSpacingY);
    float FIELDS(fFloatSpacingX, fFloatSpacingY);
    int32_t FIELD(nMaxLine);
};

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
    float FIELDS(fSizeX, fSizeY, fMarginLeft, fMarginTop, fMarginRight, fMarginBottom);
};

RECORD(UIInput, UIScript) {
    Text FIELD(szDefaultText);
    int32_t FIELDS(nInputType, nValidation, nKeyboardType, nLimit, nReturnKey);
};

RECORD(UIScrollText, UIScript){};

RECORD(UIBasicSprite, UIWidgetBase) {
    int32_t FIELDS(nBasicSpriteType, nFillDirection, nFlip, nCenterType, nLeftType, nRightType, nBottomType);
    int32_t FIELD(nTopType);
    float FIELDS(fBorderX, fBorderY, fBorderZ, fBorderW);
};

RECORD(UISprite, UIBasicSprite) {
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom, szAtlasName, szSpriteName);
};

RECORD(UITexture, UIBasicSprite) {
    bool FIELD(bGradient);
    Text FIELDS(szGradientTop, szGradientBottom, szTextureName);
};

RECORD(UI2DSprite, UIBasicSprite) { Text FIELD(szTextureName); };

RECORD(UIButton, UIScript) { Text FIELDS(szDefaultColor, szDisabledColor); };

RECORD(UISlider, UIScript) { int32_t FIELDS(nNumberOfSteps, nFillDirection); };

RECORD(UI2DSpriteAnimation, UIScript) {
    Text FIELD(szSpriteName);
    int32_t FIELDS(nFrameIndex, nFrameRate);
    bool FIELDS(bIgnoreTimeScale, bLoop);
    int32_t FIELD(nFrame);
    Dict<int32_t, Ptr<UIDataSprite>> FIELD(Frame);
};

RECORD(UIDataSprite) { int32_t FIELD(nSpriteIdx); };

RECORD(DataSprite, UIScript) {
    Text FIELDS(szIdleSpriteName, szBusySpriteName, szIdleSpriteColor, szBusySpriteColor);
    int32_t FIELDS(nShape, nSizeUnitType);
    float FIELDS(fSizeX, fSizeY);
};

RECORD(UITweener, UIScript) {
    int32_t FIELD(nTweenStyle);
    float FIELDS(fTweenDelay, fTweenDuration);
    bool FIELDS(bIgnoreTimeScale, bUseFixedUpdate);
    Dict<int32_t, Ptr<UIDataKeyframe>> FIELD(Keyframe);
};

RECORD(TweenPosition, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); };

RECORD(TweenRotation, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); };

RECORD(TweenScale, UITweener) { float FIELDS(fFromX, fFromY, fFromZ, fToX, fToY, fToZ); };

RECORD(TweenColor, UITweener) { Text FIELDS(szFromColor, szToColor); };

RECORD(TweenAlpha, UITweener) { float FIELDS(fFromAlpha, fToAlpha); };

RECORD(TweenWidth, UITweener) {
    int32_t FIELDS(nFromWidth, nToWidth);
    bool FIELD(bUpdateTable);
};

RECORD(TweenHeight, UITweener) {
    int32_t FIELDS(nFromHeight, nToHeight);
    bool FIELD(bUpdateTable);
};

RECORD(UIDataKeyframe, UIScript) { float FIELDS(fTime, fValue, fInTangent, fOutTangent); };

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

RECORD(Wayglide, UIScript) {
    float FIELD(fVelocityBias);
    int32_t FIELD(nUpdateMode);
    bool FIELDS(bAutoStart, bLoop, bGlobalFollowPath, bPresampledPath);
    Dict<int32_t, Ptr<UIDataWaypoint>> FIELD(Waypoints);
};

RECORD(UIDataWaypoint, UIScript) {
    float FIELDS(fPosX, fPosY, fPosZ, fRotX, fRotY, fRotZ, fInTangentX, fInTangentY, fInTangentZ, fOutTangentX);
    float FIELDS(fOutTangentY, fOutTangentZ, fVelocity);
    int32_t FIELDS(nInVariation, nOutVariation);
    bool FIELD(bSymmetricTangents);
};

}
