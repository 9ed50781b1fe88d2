// What the player presses, types into and pulls.
#pragma once
#include "pointer.h"

namespace engine {
class UIBasicSprite;
class UILabel;

class UIButton : public UITouch {
public:
    enum class State { Normal, Pressed, Disabled };
    Callbacks onClick;
    Color defaultColor{1.f}, disabledColor{0.5f, 0.5f, 0.5f, 1};
    Ref<GameObject> tweenTarget; // whose widget takes these colours; at first its own object

    bool IsEnabled() const { return m_bEnabled; }
    void SetEnabled(bool); // shows it at once. A disabled one still keeps the pointer from what lies under it
    State GetState() const { return m_state; }
    void SetState(State); // and gives the target its colour

    void Awake() override; // takes the colour that its widget has as the default one
    void OnPress(bool) override;
    void OnClick() override;

private:
    bool m_bEnabled = true;
    State m_state = State::Normal;
    std::optional<vec3> m_restingScale; // while it gives way under the finger
};

ENUM(InputType, Standard, AutoCorrect, Password);
ENUM(Validation, None, Integer, Float, Alphanumeric, Username, Name, Filename);
ENUM(KeyboardType, Default, ASCIICapable, NumbersAndPunctuation, URL, NumberPad, PhonePad, NamePhonePad, EmailAddress);
ENUM(OnReturnKey, Default, Submit, NewLine); // default: a new line where the label has room for it

// A text field. From a tap on it until one elsewhere it takes what is typed.
class UIInput : public UITouch {
public:
    InputType inputType = InputType::Standard;
    Validation validation = Validation::None;
    KeyboardType keyboardType = KeyboardType::Default;
    OnReturnKey onReturnKey = OnReturnKey::Default;
    int characterLimit = 0; // 0: none
    Callbacks onChange, onSubmit;

    const std::string& Value() const { return m_value; }
    void Set(std::string_view value, bool notify = true); // what the field does not take is left away
    UILabel* Label() const;
    void SetLabel(UILabel*); // shows the value, or the default text while there is none
    const std::string& DefaultText() const { return m_default; }
    void SetDefaultText(std::string);
    bool IsSelected() const;
    void SetSelected(bool);

    void Start() override; // without a label it takes the first below
    void OnPress(bool) override;

private:
    friend class Screen;
    void Type(std::string_view typed, std::string_view composing);
    void Add(std::string_view typed);
    void Show();
    std::string m_value, m_default;
    std::string m_composing; // not settled yet
    Ref<UILabel> m_pLabel;
};

ENUM(SliderDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom);

// A value from 0 to 1, pulled about within its object's widget.
class UISlider : public UITouch {
public:
    int numberOfSteps = 0; // the value snaps to so many places, the ends among them; below 2: to none
    SliderDirection fillDirection = SliderDirection::LeftToRight;
    Callbacks onChange;
    std::function<void()> onDragFinished;

    float Value() const { return m_fValue; }
    void Set(float value, bool notify = true);
    void SetForeground(UIBasicSprite*); // is filled as far as the value
    void SetThumb(Transform*);          // stands at the value

    void Start() override { Show(); }
    void OnPress(bool) override;
    bool TakesDrags() const override { return true; }
    void OnDrag(vec2) override { Pull(); }

private:
    void Pull();
    void Show();
    float m_fValue = 1;
    Ref<UIBasicSprite> m_pForeground;
    Ref<Transform> m_pThumb;
};
}
