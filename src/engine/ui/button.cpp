/*
 * Turns presses, typed text and pointer positions into the state of controls and shows it through
 * their widgets. A text field filters each character in Add, whether it was typed or set, and Show
 * then writes the result to the label. A slider turns the pointer's place into a fraction in Pull,
 * Set clamps and snaps it, and Show moves the fill and the thumb. For both, onChange runs after
 * the new value is shown.
 */
#include "button.h"
#include "core/text.h"
#include "engine/platform/log.h"
#include "label.h"
#include "screen.h"
#include "sprite.h"

namespace engine {

void UIButton::Awake() {
    tweenTarget = &GetGameObject();
    if (auto* widget = GetGameObject().Get<UIWidget>()) defaultColor = widget->color;
}
void UIButton::SetEnabled(bool enable) {
    m_bEnabled = enable;
    SetState(enable ? State::Normal : State::Disabled);
}
void UIButton::SetState(State state) {
    m_state = state;
    auto* widget = tweenTarget ? tweenTarget->Get<UIWidget>() : nullptr;
    if (!widget) return;
    constexpr Color kPressed{0.8f, 0.8f, 0.8f, 1};
    widget->color = state == State::Disabled  ? disabledColor
                    : state == State::Pressed ? defaultColor * kPressed
                                              : defaultColor;
}
void UIButton::OnPress(bool pressed) {
    if (m_bEnabled) SetState(pressed ? State::Pressed : State::Normal);
    constexpr float kGive = 6; // units
    auto* widget = GetGameObject().Get<UIWidget>();
    if (pressed && m_bEnabled && widget) {
        m_restingScale = GetTransform().LocalScale();
        // The longer side gives way by kGive units: 120 by 40 is scaled by 1 - 6 / 120 = 0.95. The
        // floor of 60 keeps small buttons from shrinking below 0.9.
        GetTransform().SetLocalScale(*m_restingScale
                                     * (1 - kGive / float(std::max({*widget->width, *widget->height, 60}))));
    } else if (auto scale = std::exchange(m_restingScale, {})) {
        // Also reached when the button was disabled while held down, so it does not stay small.
        GetTransform().SetLocalScale(*scale);
    }
}
void UIButton::OnClick() {
    if (m_bEnabled) onClick();
}

// ---- text fields

static bool Allowed(Validation rule, const std::string& text, char32_t c) {
    bool digit = c >= '0' && c <= '9', letter = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    bool sign = c == '-' && text.empty();
    switch (rule) {
    case Validation::None: return true;
    case Validation::Integer: return digit || sign;
    // text holds what was accepted so far, so 1.2.3 comes out as 1.23.
    case Validation::Float: return digit || sign || (c == '.' && text.find('.') == text.npos);
    case Validation::Alphanumeric: return digit || letter;
    case Validation::Username: return digit || letter || c == '_' || c == '-' || c == '.';
    case Validation::Name: // of a person: one blank or apostrophe at a time, and none in front
        if (c == ' ' || c == '\'') return !text.empty() && text.back() != ' ' && text.back() != '\'';
        return letter || c >= 0x80;
    // The bound on c is tested first, because char(c) would cut U+012F down to 0x2F, which is a
    // slash.
    case Validation::Filename: return c >= ' ' && !(c < 0x80 && std::strchr("\\/:*?\"<>|", char(c)));
    }
    return true;
}
// Counts characters, not bytes: in UTF-8 a byte of the form 10xxxxxx continues a character, so the
// two bytes of é count once.
static int Length(std::string_view text) {
    return int(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}

// Judges each character against the value as it has grown so far. A refused one is skipped, and
// those after it still get their chance.
void UIInput::Add(std::string_view typed) {
    bool shown = true; // one that no font has is left away, with what joins it to the next: most emoji
    while (!typed.empty()) {
        auto rest = typed;
        char32_t c = TakeChar(rest);
        auto piece = typed.substr(0, typed.size() - rest.size());
        typed = rest;
        shown = CanShow(c) && (shown || c != U'\u200D');
        bool room = characterLimit <= 0 || Length(m_value) < characterLimit;
        if (room && shown && (c >= ' ' || c == '\n') && c != 0x7F && Allowed(validation, m_value, c)) m_value += piece;
    }
}
void UIInput::Set(std::string_view value, bool notify) {
    // Starts from nothing, so that the limit and the rules see the new value alone.
    auto old = std::exchange(m_value, {});
    Add(value);
    m_composing.clear();
    Show();
    // Compares what was accepted, not what was passed in.
    if (notify && m_value != old) onChange();
}

// Works through typed in order, cut at backspaces and line ends: ab and a backspace adds ab, then
// takes the b off. A line end that submits drops whatever follows it.
void UIInput::Type(std::string_view typed, std::string_view composing) {
    auto old = m_value;
    bool submit = false;
    // Two lines must fit: at font size 20 the label has to be at least 40 high.
    bool room = m_pLabel && m_pLabel->maxLineCount != 1 && m_pLabel->height >= 2 * m_pLabel->fontSize;
    bool lines = onReturnKey == OnReturnKey::NewLine || (onReturnKey == OnReturnKey::Default && room);
    for (size_t end; !typed.empty() && !submit; typed.remove_prefix(end)) {
        end = typed.find_first_of("\b\n");
        if (end == 0) {
            end = 1;
            if (typed[0] == '\n' && !lines)
                submit = true;
            else if (typed[0] == '\n')
                Add("\n");
            else if (!m_value.empty()) {
                while ((m_value.back() & 0xC0) == 0x80 && m_value.size() > 1) m_value.pop_back();
                // The loop has taken off the bytes that continue the character; this takes its
                // first one.
                m_value.pop_back();
            }
        } else {
            end = std::min(end, typed.size());
            Add(typed.substr(0, end));
        }
    }
    // New composing text alone has to be shown, though it is no change of the value.
    if (m_value == old && m_composing == composing && !submit) return;
    m_composing = composing;
    Show();
    if (m_value != old) onChange();
    if (!submit) return;
    // The field is let go first, so a handler of onSubmit can select it again.
    SetSelected(false);
    onSubmit();
}

void UIInput::Show() {
    if (!m_pLabel) return;
    bool selected = IsSelected();
    auto text = m_value;
    if (inputType == InputType::Password) text = std::string(Length(text), '*');
    m_pLabel->text = m_value.empty() && !selected ? m_default : text;
    m_pLabel->cursor = selected ? m_composing + "|" : "";
}
UILabel* UIInput::Label() const { return m_pLabel; }
void UIInput::SetLabel(UILabel* label) {
    m_pLabel = label;
    Show();
}
void UIInput::SetDefaultText(std::string text) {
    m_default = std::move(text);
    Show();
}
bool UIInput::IsSelected() const { return Screen::Of(GetWorld()).m_pTyping == this; }
void UIInput::SetSelected(bool select) {
    if (select == IsSelected()) return;
    auto& typing = Screen::Of(GetWorld()).m_pTyping;
    // The selection changes before the fields are shown, because Show asks IsSelected. The former
    // field may be null, another one or, when letting go, this one.
    auto* before = std::exchange(typing, select ? this : nullptr).get();
    for (auto* field : {before, this}) {
        if (!field) continue;
        field->m_composing.clear();
        field->Show();
    }
}
void UIInput::Start() {
    if (!m_pLabel)
        if (auto labels = GetGameObject().GetInChildren<UILabel>(true); !labels.empty()) SetLabel(labels[0]);
}
void UIInput::OnPress(bool pressed) {
    if (pressed) SetSelected(true);
}

// ---- sliders

void UISlider::Set(float value, bool notify) {
    value = std::clamp(value, 0.f, 1.f);
    // With 5 steps the places are 0, 0.25, 0.5, 0.75 and 1, so 0.6 becomes round(2.4) / 4 = 0.5.
    if (numberOfSteps > 1) value = std::round(value * (numberOfSteps - 1)) / (numberOfSteps - 1);
    // Compared after snapping, so a pull that stays within one step does not call onChange.
    if (value == m_fValue) return;
    m_fValue = value;
    Show();
    if (notify) onChange();
}
void UISlider::SetForeground(UIBasicSprite* sprite) {
    m_pForeground = sprite;
    Show();
}
void UISlider::SetThumb(Transform* thumb) {
    m_pThumb = thumb;
    Show();
}
// The release pulls once more, so onDragFinished finds the final value.
void UISlider::OnPress(bool pressed) {
    Pull();
    if (!pressed && onDragFinished) Guard("a slider's end", onDragFinished);
}
void UISlider::Pull() {
    auto& screen = Screen::Of(GetWorld());
    auto* widget = GetGameObject().Get<UIWidget>();
    auto* camera = UICamera::ForLayer(GetWorld(), GetGameObject().layer);
    // A width or height of 0 would be divided by below.
    if (!widget || !camera || !widget->width || !widget->height) return;
    auto area = widget->Area();
    vec2 at(GetTransform().ToLocal(camera->ToWorld(screen.Pointer())));
    // The point becomes a share of the area: 50 in an area from -100 to 100 gives 0.75, which
    // RightToLeft turns into 0.25. Points outside are left to the clamp in Set.
    at = (at - vec2(area.x, area.y)) / vec2(area.width, area.height);
    // Relies on both horizontal directions standing before BottomToTop in the enum.
    float value = fillDirection < SliderDirection::BottomToTop ? at.x : at.y;
    bool back = fillDirection == SliderDirection::RightToLeft || fillDirection == SliderDirection::TopToBottom;
    Set(back ? 1 - value : value);
}
void UISlider::Show() {
    bool upwards = fillDirection >= SliderDirection::BottomToTop;
    bool back = fillDirection == SliderDirection::RightToLeft || fillDirection == SliderDirection::TopToBottom;
    if (auto* sprite = m_pForeground.get()) {
        sprite->fillDirection = upwards ? FillDirection::Vertical : FillDirection::Horizontal;
        sprite->invert = back;
        sprite->fillAmount = m_fValue;
    }
    auto* widget = GetGameObject().Get<UIWidget>();
    if (!m_pThumb || !widget) return;
    auto area = widget->Area();
    float way = back ? 1 - m_fValue : m_fValue;
    vec3 at(area.x + area.width * (upwards ? 0.5f : way), area.y + area.height * (upwards ? way : 0.5f), 0);
    // Goes through world space, so the thumb need not be a direct child of the slider.
    m_pThumb->SetPosition(GetTransform().ToWorld(at));
}
}
