// The fields into which names, notices and amounts are typed.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

inline UIInput& PlainInput(GameObject& field, UILabel* pLabel) { // what is typed into it is never read as markup
    auto& input = *field.Get<UIInput>();
    pLabel->supportEncoding = false;
    input.SetLabel(pLabel);
    input.onReturnKey = OnReturnKey::Submit;
    return input;
}

inline UIInput& NumberInput(GameObject& field, UILabel* pLabel, Dele_VoidCallback onChange) {
    auto& input = PlainInput(field, pLabel);
    input.keyboardType = KeyboardType::NumberPad;
    input.onChange.Set(std::move(onChange));
    return input;
}
}
