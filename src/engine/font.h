// Text: measured and broken into lines without a window, drawn sharp at any size, in every script.
//   TextBlock block = LayOut("[FFD700]Gold[-] 1,200", style);   // headless; keep it while text and style stay
//   DrawText(canvas, block, at, paint, pixelsPerUnit);
#pragma once
#include "draw.h"
#include <filesystem>

namespace engine {

class Face; // one font file

// A typeface and what stands in for the characters that it lacks. The fallbacks are the same for all fonts.
struct Font : Asset {
    std::vector<std::shared_ptr<Face>> regular, bold; // in the order in which they are asked for a character
};
using FontPtr = std::shared_ptr<Font>;
// The regular and the bold file; without a bold one the regular is thickened. Missing files are logged once.
FontPtr LoadFont(const std::filesystem::path& regular, const std::filesystem::path& bold = {});
FontPtr ReadFont(std::string bytes); // from memory
FontPtr DefaultFont();

enum class Align { Automatic, Left, Center, Right, Justified }; // automatic: where the language begins its lines
enum class Overflow {
    Shrink, // a smaller size until it fits into the box
    Clamp,  // lines that do not fit are left away
    Free,   // the box is as large as the text; only line ends in the text break lines
    Height, // the box keeps its width and is as high as the text
};

struct TextStyle {
    FontPtr font; // null: the default font
    float size = 20;
    bool bold = false, italic = false;
    Align align = Align::Left;
    Overflow overflow = Overflow::Free;
    glm::vec2 box{0, 0};     // width and height to fill
    glm::vec2 spacing{0, 0}; // added between characters and between lines
    int maxLines = 0;        // 0: any number
    bool markup = true;      // [RRGGBB], [-], [b], [/b]
};

struct TextBlock {
    glm::vec2 size{0, 0}; // what the text takes up
    float fontSize = 0;   // after shrinking
    int lines = 0;
    struct Glyph {
        std::shared_ptr<Face> face;
        uint32_t index;
        glm::vec2 at; // on the baseline, from the top left corner of the box, y up
        bool bold, italic;
        bool colored; // by markup
        Pixel color;
    };
    std::vector<Glyph> glyphs;
    float lineHeight = 0;
};

TextBlock LayOut(std::string_view text, const TextStyle&);

enum class TextEffect { None, Shadow, Outline, Outline8 };
struct TextPaint {
    Color top{1}, bottom{1}; // the two differ for a gradient from line top to line bottom
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    glm::vec2 effectDistance{1, 1};
};
// at: the top left corner of the text's box. pixelsPerUnit: how large a canvas unit comes out on the screen.
void DrawText(Canvas&, const TextBlock&, glm::vec2 at, const TextPaint&, float pixelsPerUnit);

std::string WithoutMarkup(std::string_view text);

}
