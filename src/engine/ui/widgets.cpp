/*
 * Tells the registry which kinds of widget exist and which of their members can be set by name.
 * The templates hold the member lists that related kinds share and pass a kind's own members after
 * them. The code counts on repeated Add calls for one name adding up, since the members of a
 * picture arrive in three of them. A new kind, or a new member to be set, has to be entered in
 * AddWidgets.
 */
#include "widgets.h"
#include "engine/scene/registry.h"

namespace engine {
namespace {
template <class T, class... M> void AddWidget(ComponentRegistry& r, const std::string& name, const M&... members) {
    r.Add<T>(name, "pivot", &T::pivot, "width", &T::width, "height", &T::height, "depth", &T::depth, "color",
             &T::color);
    // For UIWidget the pack is empty, so this second call passes the name alone.
    r.Add<T>(name, members...);
}
template <class T, class... M> void AddPicture(ComponentRegistry& r, const std::string& name, const M&... members) {
    // For UISprite, pivot to color come first, then type to gradientBottom from this pack, and
    // spriteName last from the call below.
    AddWidget<T>(r, name, "type", &T::type, "fillAmount", &T::fillAmount, "fillDirection", &T::fillDirection, "flip",
                 &T::flip, "applyGradient", &T::applyGradient, "gradientTop", &T::gradientTop, "gradientBottom",
                 &T::gradientBottom);
    r.Add<T>(name, members...);
}
template <class T> void AddTween(ComponentRegistry& r, const std::string& name) {
    // Looked up in each tween by itself, so from and to can have another type in each.
    r.Add<T>(name, "from", &T::from, "to", &T::to, "style", &T::style, "delay", &T::delay, "duration", &T::duration);
    r.Add<T>(name, "enabled", &T::enabled);
}
}

void AddWidgets(ComponentRegistry& r) {
    using L = UILabel;
    AddWidget<UIWidget>(r, "UIWidget");
    AddWidget<L>(r, "UILabel", "text", &L::text, "font", &L::font, "fontSize", &L::fontSize, "fontStyle", &L::fontStyle,
                 "alignment", &L::alignment, "overflowMethod", &L::overflowMethod, "maxLineCount", &L::maxLineCount,
                 "effectStyle", &L::effectStyle, "effectColor", &L::effectColor, "effectDistance", &L::effectDistance);
    AddPicture<UISprite>(r, "UISprite", "spriteName", &UISprite::spriteName);
    AddPicture<UITexture>(r, "UITexture", "mainTexture", &UITexture::mainTexture);
    AddPicture<UI2DSprite>(r, "UI2DSprite", "sprite2D", &UI2DSprite::sprite2D);
    AddWidget<UIParticles>(r, "UIParticles", "picture", &UIParticles::picture);
    using P = UIPanel;
    r.Add<P>("UIPanel", "sortingOrder", &P::sortingOrder, "depth", &P::depth, "clipping", &P::clipping, "clipSoftness",
             &P::clipSoftness);
    using B = UIBoxCollider;
    r.Add<B>("UIBoxCollider", "enabled", &B::enabled, "center", &B::center, "size", &B::size);
    AddTween<TweenPosition>(r, "TweenPosition");
    AddTween<TweenRotation>(r, "TweenRotation");
    AddTween<TweenScale>(r, "TweenScale");
    AddTween<TweenColor>(r, "TweenColor");
    AddTween<TweenAlpha>(r, "TweenAlpha");
    AddTween<TweenWidth>(r, "TweenWidth");
    AddTween<TweenHeight>(r, "TweenHeight");
    r.Add<UIRoot>("UIRoot", "manualWidth", &UIRoot::manualWidth, "manualHeight", &UIRoot::manualHeight);
// The class name itself becomes the registered name, so renaming one of these classes also changes
// what object templates must write.
#define ADD(TYPE) r.Add<TYPE>(#TYPE)
    ADD(UIRect);
    ADD(UIButton);
    ADD(UIInput);
    ADD(UISlider);
    ADD(UIEventTrigger);
    ADD(UIDragDropItem);
    ADD(UIDragDropRoot);
    ADD(UIScrollView);
    ADD(UIDragScrollView);
    ADD(UIGrid);
    ADD(UIScrollText);
    ADD(UI2DSpriteAnimation);
    ADD(Wayglide);
    ADD(UICamera);
    ADD(UIAnchor);
    ADD(UIAtlas);
#undef ADD
}
}
