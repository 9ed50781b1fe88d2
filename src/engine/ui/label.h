// Text.
#pragma once
#include "engine/drawing/font.h"
#include "widget.h"

namespace engine {

ENUM(FontStyle, Normal, Bold, Italic, BoldAndItalic);

class UILabel : public UIWidget {
public:
    Property<std::string> text{this};           // with markup: [RRGGBB] to [-], [b] to [/b]
    Property<bool> supportEncoding{this, true}; // false: markup is shown as it stands, as for what players wrote
    Property<FontPtr> font{this};               // null: the language's own
    Property<int> fontSize{this, 20};
    Property<FontStyle> fontStyle{this};
    Property<Align> alignment{this, Align::Automatic}; // automatic: as the pivot lies
    // Free sets the widget's size, Height its height, both at once when the text changes.
    Property<Overflow> overflowMethod{this, Overflow::Shrink};
    Property<int> maxLineCount{this}; // 0: any number; 1: a single line

    Property<bool> applyGradient{this};
    Property<Color> gradientTop{this, Color(1.f)}, gradientBottom{this, Color(0.7f, 0.7f, 0.7f, 1)};
    Property<TextEffect> effectStyle{this};
    Property<Color> effectColor{this, Color(0, 0, 0, 1)};
    Property<vec2> effectDistance{this, vec2(1)};

    Property<bool> useFloatSpacing{this};
    Property<int> spacingX{this}, spacingY{this};
    Property<float> floatSpacingX{this}, floatSpacingY{this};

    Property<std::string> cursor{this}; // shown after the text without being part of it

    const TextBlock& Block() const;                   // the text as it is laid out
    vec2 PrintedSize() const { return Block().size; } // of the text itself
    void Changed() override;

private:
    void Paint(Canvas&) override;
    void Refresh() override;
    TextStyle Style() const;
    struct Laid { // kept while nothing of it changes
        std::string text;
        TextStyle style;
        TextBlock block;
    };
    mutable Laid m_laid;
    float m_fScale = 0, m_fPainted = 0; // of the last frame; for which it was painted
};
}
