// Text: measured and broken into lines without a window, drawn sharp at any size, in every script.
//     TextBlock block = LayOut("[FFD700]Gold[-] 1,200", style);   keep it while text and style stay
//     DrawText(canvas, block, at, paint, pixelsPerUnit);
#pragma once
#include "core/enumeration.h"
#include "draw.h"

namespace engine {

class Face; // one font file
using FacePtr = std::shared_ptr<const Face>;

// A typeface. Characters that it lacks come from the faces that suit the language.
struct Font : Asset {
    FacePtr regular, bold; // without a bold face the regular one is thickened
};
using FontPtr = std::shared_ptr<const Font>;
std::shared_ptr<Font> ReadFont(std::string file, std::string boldFile = {}); // their content; null when it is broken
FacePtr FindFace(const std::string& name); // among the installed ones: "Noto Sans:bold"; null, logged once, without any

// Which faces are asked first, and which form of the shared Chinese characters is shown: "ko", "ja", "zh-Hant", ...
void SetTextLanguage(std::string_view);

ENUM(Align, Automatic, Left, Center, Right, Justified); // automatic: where the script begins its lines
// What becomes of text that does not fit into its box: smaller letters until it does; lines that do not fit are left
// away; the box is as large as the text, and only line ends in the text break lines; as wide as the box, as high as the
// text.
ENUM(Overflow, Shrink, Clamp, Free, Height);

bool CanShow(char32_t); // some face has it, or it is blank

struct TextStyle {
    FontPtr font; // null: the language's own
    float size = 20;
    bool bold = false, italic = false;
    Align align = Align::Left;
    Overflow overflow = Overflow::Free;
    vec2 box{0, 0};
    vec2 spacing{0, 0}; // added between characters and between lines
    int maxLines = 0;   // 0: any number
    bool markup = true; // [RRGGBB] or [RRGGBBAA] to [-]; [b] to [/b]
    bool operator==(const TextStyle&) const = default;
};

struct TextBlock {
    vec2 size{0, 0};    // of the text itself
    float fontSize = 0; // after shrinking
    int lines = 0;
    bool complete = true; // nothing was left away
    struct Glyph {
        FacePtr face;
        uint32_t index;
        vec2 at; // on its baseline, from the top left corner of the box, y up
        bool thick, italic;
        std::optional<Pixel> color; // from the markup
    };
    std::vector<Glyph> glyphs;
};

TextBlock LayOut(std::string_view text, const TextStyle&);
std::string WithoutMarkup(std::string_view text);

ENUM(TextEffect, None, Shadow, Outline, Outline8); // the last two look the same: smooth all around
struct TextPaint {
    Color top{1}, bottom{1}; // where they differ, each line has a gradient
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    vec2 effectDistance{1, 1}; // the shadow falls to the right and down
};
// at: the top left corner of the text's box. pixelsPerUnit: how large a unit of the canvas comes out on the screen.
void DrawText(Canvas&, const TextBlock&, vec2 at, const TextPaint&, float pixelsPerUnit);

}
