/*
 * Writes the settings recorded in a UI template onto live objects. ApplyTemplate matches records
 * to the objects below a window by name, adds the component that each script record asks for, and
 * passes both to SetInitInfo. That runs an Applier through a fixed row of steps, and each step
 * acts only when the component and the record are both of its kind. Fonts, atlases and sprites
 * come through the TemplateAssets functions, so this code doesn't know where they are kept.
 */
#include "template_settings.h"
#include "core/text.h"
#include "engine/platform/log.h"

namespace KVR7 {
using namespace engine;

// Reads eight hex digits after dropping "#" and "0x": "#FF8000FF" and "0xFF8000FF" both give
// FF8000FF. Digits after the eighth are ignored. Fewer than eight, as in "#FF8000", or text that
// is no hex number give opaque black.
Color GetColorFromHexCode(std::string_view text) {
    std::string digits;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '#') continue;
        // Both characters are passed over: the 0 by this step and the x by the loop's own.
        if (text.substr(i, 2) == "0x")
            ++i;
        else
            digits += text[i];
    }
    auto pixel = digits.size() >= 8 ? ReadHex(digits.substr(0, 8)) : std::nullopt;
    return pixel ? Color(*pixel) : Color(0, 0, 0, 1);
}

// The search begins with t itself, so a caller who wants what is around a rect has to pass its
// parent. Null when no object on the way up has a UIRect.
Transform* GetAnchorParent(Transform* t) {
    while (t && !t->GetGameObject().Get<UIRect>()) t = t->Parent();
    return t;
}

namespace {

// Numbers without gaps from 0, as the converter leaves them.
template <class T, class F> void Each(const Dict<int32_t, Ptr<T>>& numbered, F f) {
    // The size is taken as the end of the numbering, so a gap loses the tail: with the keys 0, 1
    // and 3 it asks for 0, 1 and 2, and never reaches 3. Empty items are skipped.
    for (int32_t i = 0; i < int32_t(numbered.size()); ++i)
        if (auto item = numbered.get(i)) f(*item);
}

// Holds references only, so it must not outlive the SetInitInfo call that makes it.
struct Applier {
    const UITemplate::UIScript& script;
    const TemplateAssets& assets;

    // Calls `set` with the component and the record, if they are of these kinds.
    template <class Part, class R> void If(Component& c, void (Applier::*set)(Part&, const R&)) {
        // The casts also accept derived classes, so one component can pass through several steps,
        // each writing the part of the settings that it knows.
        auto* part = dynamic_cast<Part*>(&c);
        auto* record = dynamic_cast<const R*>(&script);
        if (part && record) (this->*set)(*part, *record);
    }

    void Rect(UIRect& rect, const UITemplate::UIRect& r) {
        // Begins at the parent, since the rect would otherwise find itself.
        auto* target = GetAnchorParent(rect.GetTransform().Parent());
        auto side = [target](bool on, float relative, int32_t absolute) {
            // A side that is switched off gets no target but keeps its numbers. With no UIRect
            // above, all four sides are left without a target.
            return Anchor{on ? target : nullptr, relative, absolute};
        };
        rect.leftAnchor = side(r.bAnchorL, r.fRelativeL, r.nAbsoluteL);
        rect.rightAnchor = side(r.bAnchorR, r.fRelativeR, r.nAbsoluteR);
        rect.bottomAnchor = side(r.bAnchorB, r.fRelativeB, r.nAbsoluteB);
        rect.topAnchor = side(r.bAnchorT, r.fRelativeT, r.nAbsoluteT);
        rect.UpdateAnchors();
    }
    void Panel(UIPanel& panel, const UITemplate::UIPanel& r) {
        panel.depth = r.nDepth;
        // Numbers are cast straight to enums here and in the steps below. The values of the
        // engine's enums are therefore part of the file format, and renumbering one would change
        // the meaning of existing templates.
        panel.clipping = Clipping(r.nClipping);
        panel.clipOffset = {r.fOffsetX, r.fOffsetY};
        panel.baseClipRegion = {r.fCenterX, r.fCenterY, r.fSizeX, r.fSizeY};
        panel.sortingOrder = r.nSortOrder;
        panel.renderQueue = RenderQueue(r.nRenderQueue);
        panel.startingRenderQueue = r.nStartingRenderQ;
    }
    void Widget(UIWidget& widget, const UITemplate::UIWidgetBase& r) {
        widget.pivot = Pivot(r.nPivotSource);
        // An anchored widget takes its size from its anchors, so the recorded size is used only
        // without them. This relies on Rect having run before.
        if (!widget.IsAnchored()) {
            widget.width = r.nWidth;
            widget.height = r.nHeight;
        }
        widget.depth = r.nDepth;
        widget.keepAspectRatio = AspectRatio(r.nAspectRatioSource);
        widget.aspectRatio = r.fAspectRatio;
        widget.bColorSetting = r.bColorSetting;
        widget.color = GetColorFromHexCode(r.szColorTint);
        widget.szButtonDisabledColor = GetColorFromHexCode(r.szButtonDisabledColor);
        widget.autoResizeBoxCollider = r.bAutoResizeBoxCollider;
    }
    // Labels, sprites and textures share this step, because their records use the same names for
    // the gradient.
    template <class W, class R> void Gradient(W& widget, const R& r) {
        widget.applyGradient = r.bGradient;
        widget.gradientTop = GetColorFromHexCode(r.szGradientTop);
        widget.gradientBottom = GetColorFromHexCode(r.szGradientBottom);
    }
    void Label(UILabel& label, const UITemplate::UILabel& r) {
        label.overflowMethod = Overflow(r.nOverflow);
        Gradient(label, r);
        // Without the font the label keeps the one it had, and the rest of the settings still
        // apply.
        if (auto font = assets.GetFont(r.szFontName))
            label.font = font;
        else
            Log::Warning(Format("pTempFont == null : {0}", r.szFontName));
        label.fontSize = r.nFontSize;
        label.fontStyle = FontStyle(r.nFontStyle);
        label.alignment = Align(r.nAlignment);
        label.effectColor = GetColorFromHexCode(r.szEffectColor);
        label.effectStyle = TextEffect(r.nEffectStyle);
        label.effectDistance = {r.fEffectX, r.fEffectY};
        label.useFloatSpacing = r.bUseFloatSpacing;
        label.spacingX = r.nSpacingX;
        label.spacingY = r.nSpacingY;
        label.floatSpacingX = r.fFloatSpacingX;
        label.floatSpacingY = r.fFloatSpacingY;
        label.maxLineCount = r.nMaxLine;
    }
    void Picture(UIBasicSprite& picture, const UITemplate::UIBasicSprite& r) {
        picture.type = SpriteType(r.nBasicSpriteType);
        picture.fillDirection = FillDirection(r.nFillDirection);
        picture.flip = Flip(r.nFlip);
        picture.centerType = PartType(r.nCenterType);
        picture.leftType = PartType(r.nLeftType);
        picture.rightType = PartType(r.nRightType);
        picture.bottomType = PartType(r.nBottomType);
        picture.topType = PartType(r.nTopType);
        picture.border = {r.fBorderX, r.fBorderY, r.fBorderZ, r.fBorderW};
    }
    void Sprite(UISprite& sprite, const UITemplate::UISprite& r) {
        Gradient(sprite, r);
        // Atlas and sprite name change together or not at all, so a new name is never paired with
        // the old atlas.
        if (auto* atlas = assets.GetUIAtlas(r.szAtlasName)) {
            sprite.atlas = atlas;
            sprite.spriteName = r.szSpriteName;
        }
    }
    void Texture(UITexture& texture, const UITemplate::UITexture& r) { Gradient(texture, r); }

    void Button(UIButton& button, const UITemplate::UIButton& r) {
        // The button colours its own object.
        button.tweenTarget = &button.GetGameObject();
        button.defaultColor = GetColorFromHexCode(r.szDefaultColor);
        button.disabledColor = GetColorFromHexCode(r.szDisabledColor);
    }
    void Input(UIInput& input, const UITemplate::UIInput& r) {
        input.SetDefaultText(r.szDefaultText);
        input.inputType = InputType(r.nInputType);
        input.validation = Validation(r.nValidation);
        input.keyboardType = KeyboardType(r.nKeyboardType);
        input.onReturnKey = OnReturnKey(r.nReturnKey);
        input.characterLimit = r.nLimit;
    }
    void Slider(UISlider& slider, const UITemplate::UISlider& r) {
        slider.numberOfSteps = r.nNumberOfSteps;
        slider.fillDirection = SliderDirection(r.nFillDirection);
    }

    // What all tweens have in common; the start and end values follow in the steps for each kind.
    void Tween(UITweener& tween, const UITemplate::UITweener& r) {
        tween.style = TweenStyle(r.nTweenStyle);
        tween.delay = r.fTweenDelay;
        tween.duration = r.fTweenDuration;
        tween.ignoreTimeScale = r.bIgnoreTimeScale;
        tween.useFixedUpdate = r.bUseFixedUpdate;
        // Emptied first, since the keys are appended: applying a record twice must not double
        // them.
        tween.animationCurve = {};
        Each(r.Keyframe, [&](auto& key) {
            tween.animationCurve.keys.push_back({key.fTime, key.fValue, key.fInTangent, key.fOutTangent});
        });
    }
    // One body serves position, rotation and scale, whose records name their fields alike.
    template <class T, class R> void Points(T& tween, const R& r) {
        tween.from = {r.fFromX, r.fFromY, r.fFromZ};
        tween.to = {r.fToX, r.fToY, r.fToZ};
    }
    void Colors(TweenColor& tween, const UITemplate::TweenColor& r) {
        tween.from = GetColorFromHexCode(r.szFromColor);
        tween.to = GetColorFromHexCode(r.szToColor);
    }
    void Alpha(TweenAlpha& tween, const UITemplate::TweenAlpha& r) {
        tween.from = r.fFromAlpha;
        tween.to = r.fToAlpha;
    }
    void Width(TweenWidth& tween, const UITemplate::TweenWidth& r) {
        tween.from = r.nFromWidth;
        tween.to = r.nToWidth;
        tween.updateTable = r.bUpdateTable;
    }
    void Height(TweenHeight& tween, const UITemplate::TweenHeight& r) {
        tween.from = r.nFromHeight;
        tween.to = r.nToHeight;
        tween.updateTable = r.bUpdateTable;
    }

    void Frames(UI2DSpriteAnimation& animation, const UITemplate::UI2DSpriteAnimation& r) {
        // Fetched once for all frames. An unknown sheet gives an empty list, and then every frame
        // below is null.
        auto sprites = assets.GetSprites(r.szSpriteName);
        animation.frameIndex = r.nFrameIndex;
        animation.framesPerSecond = r.nFrameRate;
        animation.ignoreTimeScale = r.bIgnoreTimeScale;
        animation.loop = r.bLoop;
        animation.frames.clear();
        Each(r.Frame, [&](auto& frame) {
            // A bad index gives an empty frame instead of none, so that the later frames keep
            // their places and their timing. With five sprites, the indices 0, 9, 1 become sprite
            // 0, null, sprite 1.
            bool known = frame.nSpriteIdx >= 0 && frame.nSpriteIdx < int32_t(sprites.size());
            animation.frames.push_back(known ? sprites[frame.nSpriteIdx] : nullptr);
        });
    }
    void Path(Wayglide& path, const UITemplate::Wayglide& r) {
        path.velocityBias = r.fVelocityBias;
        path.updateMode = Wayglide::UpdateMode(r.nUpdateMode);
        path.autoStart = r.bAutoStart;
        path.loop = r.bLoop;
        path.globalFollowPath = r.bGlobalFollowPath;
        path.presampledPath = r.bPresampledPath;
        // Emptied for the same reason as the keys of a tween.
        path.waypoints.clear();
        Each(r.Waypoints, [&](auto& p) {
            // Filled by position, so the order here has to follow the waypoint's fields.
            path.waypoints.push_back({{p.fPosX, p.fPosY, p.fPosZ},
                                      {p.fRotX, p.fRotY, p.fRotZ},
                                      {p.fInTangentX, p.fInTangentY, p.fInTangentZ},
                                      {p.fOutTangentX, p.fOutTangentY, p.fOutTangentZ},
                                      p.fVelocity,
                                      Wayglide::Variation(p.nInVariation),
                                      Wayglide::Variation(p.nOutVariation),
                                      p.bSymmetricTangents});
        });
    }
};

}

// Offers the component to every step in turn, and those that don't fit do nothing. A new kind of
// record needs a line here, after the steps for its base classes, so that the particular settings
// are written last.
void SetInitInfo(Component& c, const UITemplate::UIScript& script, const TemplateAssets& assets) {
    Applier a{script, assets};
    a.If(c, &Applier::Rect); // from the general to the particular
    a.If(c, &Applier::Panel);
    a.If(c, &Applier::Widget);
    a.If(c, &Applier::Label);
    a.If(c, &Applier::Picture);
    a.If(c, &Applier::Sprite);
    a.If(c, &Applier::Texture);
    a.If(c, &Applier::Button);
    a.If(c, &Applier::Input);
    a.If(c, &Applier::Slider);
    a.If(c, &Applier::Tween);
    // The types are spelled out because a method template has no single address from which they
    // could be deduced.
    a.If(c, &Applier::Points<TweenPosition, UITemplate::TweenPosition>);
    a.If(c, &Applier::Points<TweenRotation, UITemplate::TweenRotation>);
    a.If(c, &Applier::Points<TweenScale, UITemplate::TweenScale>);
    a.If(c, &Applier::Colors);
    a.If(c, &Applier::Alpha);
    a.If(c, &Applier::Width);
    a.If(c, &Applier::Height);
    a.If(c, &Applier::Frames);
    a.If(c, &Applier::Path);
}

void ApplyTemplate(GameObject& window, const UITemplate::UIObjects& objects, const ComponentRegistry& registry,
                   const TemplateAssets& assets) {
    // The keys are views of the objects' own names, so no object may be renamed while this map is
    // in use.
    std::unordered_map<std::string_view, GameObject*> byName;
    // emplace keeps the first entry: if two objects are called "Icon", the records for "Icon" go
    // to the one that is listed first.
    for (auto* t : window.GetInChildren<Transform>(true)) byName.emplace(t->GetGameObject().name, &t->GetGameObject());
    for (auto& [key, object] : objects) {
        // An empty record and a name that the window doesn't have are both skipped without a
        // message.
        auto found = object ? byName.find(object->szItemName) : byName.end();
        if (found == byName.end()) continue;
        GameObject& o = *found->second;
        for (auto& [type, script] : object->ScriptList) {
            if (!script) continue;
            // A type without a namespace is registered under its bare name, others with the
            // namespace in front: "Fx" and "Glow" give "Fx.Glow".
            bool ours = script->szNameSpace.empty() || script->szNameSpace == "-";
            std::string name =
                ours ? std::string(script->szType) : Format("{0}.{1}", script->szNameSpace, script->szType);
            // An unknown type costs only this one script; the object's other scripts and its pose
            // are still applied.
            if (auto* c = registry.AddTo(o, name))
                SetInitInfo(*c, *script, assets);
            else
                Log::Warning(Format("pTempType == null [{0}] [{1}]", window.name, name));
        }
        // Set after the scripts, so that the recorded pose has the last word over whatever adding
        // or anchoring them did to the transform.
        o.transform.SetLocalPosition({object->fPosX, object->fPosY, object->fPosZ});
        // The w part goes first in this constructor, before x, y and z.
        o.transform.SetLocalRotation(quat(object->fRotW, object->fRotX, object->fRotY, object->fRotZ));
        o.transform.SetLocalScale({object->fScaleX, object->fScaleY, object->fScaleZ});
    }
}
}
