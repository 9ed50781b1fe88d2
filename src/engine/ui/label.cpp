/*
 * Lays out a text, fits the widget to it where the overflow method asks for that, and paints it.
 * Block keeps the last layout and makes a new one when the text, the cursor or the style differs;
 * Changed and Paint both work from it. Refresh watches the scale and has the label painted again
 * once that has settled.
 */
#include "label.h"
#include "screen.h"

namespace engine {

TextStyle UILabel::Style() const {
    TextStyle style;
    style.font = font;
    style.size = float(fontSize);
    style.bold = fontStyle == FontStyle::Bold || fontStyle == FontStyle::BoldAndItalic;
    style.italic = fontStyle == FontStyle::Italic || fontStyle == FontStyle::BoldAndItalic;
    style.align = alignment;
    if (alignment == Align::Automatic && PointOf(pivot).x > 0)
        style.align = PointOf(pivot).x < 1 ? Align::Center : Align::Right;
    style.overflow = overflowMethod;
    // A free text gets no width to fit into, since Changed takes the widget's width from the
    // layout.
    if (overflowMethod != Overflow::Free) style.box.x = float(width);
    if (overflowMethod == Overflow::Shrink || overflowMethod == Overflow::Clamp) style.box.y = float(height);
    style.spacing = useFloatSpacing ? vec2(*floatSpacingX, *floatSpacingY) : vec2(*spacingX, *spacingY);
    style.markup = supportEncoding;
    style.maxLines = maxLineCount;
    return style;
}

const TextBlock& UILabel::Block() const {
    auto style = Style();
    if (m_laid.text != *text + *cursor || !(m_laid.style == style)) {
        m_laid.text = *text + *cursor;
        m_laid.style = style;
        m_laid.block = LayOut(m_laid.text, style);
    }
    return m_laid.block;
}

void UILabel::Changed() {
    UIWidget::Changed();
    if (overflowMethod == Overflow::Free) width = int(std::ceil(Block().size.x));
    if (overflowMethod >= Overflow::Free) height = int(std::ceil(Block().size.y));
}

// While a label grows or shrinks, its letters are drawn for their natural size; once it stands still, for the size that
// they then have on the screen.
void UILabel::Refresh() {
    UIWidget::Refresh();
    if (!GetGameObject().ActiveInHierarchy()) return;
    float before = std::exchange(m_fScale, Scale());
    if (!Panel() || m_fScale == m_fPainted || m_fScale <= 0) return;
    // The same scale twice in a row means that it stands still. The label's own Changed is passed
    // over, as the layout does not depend on the scale.
    if (before == m_fScale)
        UIWidget::Changed();
    else
        RefreshAgain();
}

void UILabel::Paint(Canvas& canvas) {
    auto& block = Block();
    auto area = Area();
    vec2 point = PointOf(pivot);
    // The top of the block: for an area 100 high, a block 40 high and point.y 0.5 it lies 60 * 0.5
    // = 30 below the area's top.
    vec2 at(area.x, area.y + area.height - (area.height - block.size.y) * (1 - point.y));
    if (overflowMethod == Overflow::Free) at.x += (area.width - block.size.x) * point.x;
    TextPaint paint;
    paint.top = *color * (applyGradient ? *gradientTop : Color(1.f));
    paint.bottom = *color * (applyGradient ? *gradientBottom : Color(1.f));
    paint.effect = effectStyle;
    paint.effectColor = effectColor;
    paint.effectDistance = effectDistance;
    // While the scale changes this is 1, so Refresh sees a difference once another scale has
    // settled.
    m_fPainted = Scale() == m_fScale && m_fScale > 0 ? m_fScale : 1;
    DrawText(canvas, block, at, paint, GetWorld().screen.x / m_pScreen->Area().width * m_fPainted);
}
}
