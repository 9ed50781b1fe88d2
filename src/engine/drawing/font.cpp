/*
 * Turns marked-up text into placed glyphs and draws them on a Canvas. LayOut lets a Shaper read
 * the markup, find directions and line breaks, choose faces and shape runs with HarfBuzz; then it
 * breaks the letters into lines and places them in a TextBlock. DrawText fetches each glyph's
 * picture from one Atlas, which paints it with FreeType at first use, and adds a quad for it. The
 * language set by SetTextLanguage steers fallback faces, line breaks and shaping. The caches of
 * faces, families, break iterators and pictures have no lock, so layout and drawing belong on one
 * thread.
 */
#include "font.h"
#include "core/text.h"
#include "engine/platform/beside.h"
#include "engine/platform/log.h"
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>
#include <set>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>

namespace engine {

// -- faces

// Letters are measured and placed by HarfBuzz, from the file's own tables; FreeType paints them, once a window needs
// it.
class Face {
public:
    static FacePtr Open(hb_blob_t* blob, int index) { // takes the blob
        auto face = std::make_shared<Face>(blob, index);
        // HarfBuzz answers unreadable bytes with an empty face, not with an error, so the glyph
        // count is the test. The rejected Face frees the blob as it goes.
        return hb_face_get_glyph_count(face->m_face) ? face : nullptr;
    }
    // m_font is made from m_face, so the order in which the members are declared matters.
    Face(hb_blob_t* blob, int index)
        : m_blob(blob), m_face(hb_face_create(blob, index)), m_font(hb_font_create(m_face)), m_nIndex(index) {}
    ~Face() {
        // FreeType reads straight from the blob's bytes, so its face must be closed before the
        // blob is given up.
        if (m_painter) {
            std::lock_guard lock(s_library);
            FT_Done_Face(m_painter);
        }
        hb_font_destroy(m_font);
        hb_face_destroy(m_face);
        hb_blob_destroy(m_blob);
    }
    Face(const Face&) = delete;

    hb_font_t* Measures() const { return m_font; }
    // Font units in one em. Divided by it, HarfBuzz's numbers are for size 1: an advance of 500 in
    // a face of 1000 units becomes 0.5.
    float Em() const { return float(hb_face_get_upem(m_face)); }
    bool Has(char32_t c) const {
        hb_codepoint_t glyph;
        return hb_font_get_nominal_glyph(m_font, c, &glyph);
    }
    FT_Face Painter() const {
        // The job started by Families and the first drawing may ask at the same time; one opens
        // the face and the other waits. A failure is final: the painter stays null and Atlas
        // paints nothing from this face.
        std::call_once(m_isOpen, [this] {
            static FT_Library library = [] {
                FT_Library made;
                return FT_Init_FreeType(&made) ? nullptr : made;
            }();
            unsigned length;
            auto* data = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(m_blob, &length));
            std::lock_guard lock(s_library);
            if (FT_New_Memory_Face(library, data, length, m_nIndex, &m_painter)) m_painter = nullptr;
        });
        return m_painter;
    }
    // Part of the atlas key. An address would not do, since a new face could get that of a deleted
    // one and show its pictures.
    const uint64_t number = ++s_nFaces;

private:
    static inline uint64_t s_nFaces = 0;
    static inline std::mutex s_library; // it opens and closes one face at a time
    hb_blob_t* m_blob;
    hb_face_t* m_face;
    hb_font_t* m_font;
    int m_nIndex;
    mutable std::once_flag m_isOpen;
    mutable FT_Face m_painter = nullptr;
};

// If it is not installed, the system names what comes closest.
FacePtr FindFace(const std::string& name) {
    static std::map<std::string, FacePtr> found;
    // The empty entry is made before the search, so a font that can't be found is neither looked
    // for nor logged a second time. Faces found here are kept until the program ends.
    auto [entry, isNew] = found.try_emplace(name);
    if (!isNew) return entry->second;
    using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
    Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>(name.c_str())), FcPatternDestroy);
    // Fontconfig expects both substitutions before a match: the user's rules, then defaults for
    // what is still open.
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result;
    Pattern closest(FcFontMatch(nullptr, wanted.get(), &result), FcPatternDestroy);
    // The path belongs to the pattern closest and is valid only as long as that.
    FcChar8* path = nullptr;
    int index = 0;
    if (closest) {
        FcPatternGetString(closest.get(), FC_FILE, 0, &path);
        // One file can hold several faces; this tells which one is meant.
        FcPatternGetInteger(closest.get(), FC_INDEX, 0, &index);
    }
    hb_blob_t* file = path ? hb_blob_create_from_file_or_fail(reinterpret_cast<const char*>(path)) : nullptr;
    if (file) entry->second = Face::Open(file, index);
    if (!entry->second) Log::Warning("Font " + name + " is missing");
    return entry->second;
}

std::shared_ptr<Font> ReadFont(std::string file, std::string boldFile) {
    auto read = [](std::string& content) {
        // HarfBuzz does not copy the bytes. They move into a string of their own, which the
        // callback deletes with the blob, and so outlive this call. The pointer is taken after the
        // move, because a short string lies inside its object.
        auto* kept = new std::string(std::move(content));
        return Face::Open(hb_blob_create(kept->data(), unsigned(kept->size()), HB_MEMORY_MODE_READONLY, kept,
                                         [](void* text) { delete static_cast<std::string*>(text); }),
                          0);
    };
    auto font = std::make_shared<Font>();
    font->regular = read(file);
    // An unreadable bold file is no failure: bold stays null and bold text is thickened from the
    // regular face.
    if (!boldFile.empty()) font->bold = read(boldFile);
    return font->regular ? font : nullptr;
}

struct Family {
    FacePtr regular, bold;
};

static std::string s_language = "en";
void SetTextLanguage(std::string_view language) { s_language = language; }

// The faces of a language, first choice first. Together they hold every character that any language here needs.
static const std::vector<Family>& Families() {
    static std::map<std::string, std::vector<Family>> known;
    // Kept for each language, so switching back costs nothing. Map entries do not move, so
    // returned references hold.
    auto [entry, isNew] = known.try_emplace(s_language);
    auto& families = entry->second;
    if (!isNew) return families;
    const char* han = s_language == "ja"        ? "Noto Sans CJK JP"
                      : s_language == "ko"      ? "Noto Sans CJK KR"
                      : s_language == "zh-Hant" ? "Noto Sans CJK TC"
                                                : "Noto Sans CJK SC";
    std::vector<std::string> names{
        "Noto Sans", han, "Noto Sans Thai", "Noto Sans Arabic", "Noto Sans Devanagari", "Noto Sans Symbols2"};
    // Ahead of Noto Sans, so it also sets the Latin words that it has whole.
    if (s_language == "ko") names.insert(names.begin(), "NanumBarunGothic");
    for (auto& name : names)
        if (FacePtr face = FindFace(name)) families.push_back({face, FindFace(name + ":bold")});
    // The job has its own copy of the list, which keeps the faces alive until it is done.
    AddBeside([families] { // to open one with all the signs of East Asia takes half a frame
        for (auto& family : families)
            for (auto& face : {family.regular, family.bold})
                if (face) face->Painter();
    });
    return families;
}

// Takes in control characters, no-break and ideographic spaces, and U+2000 to U+200F with its
// joiners and direction marks. Such characters count as present in every face and are not drawn.
static bool Blank(char32_t c) { return c <= ' ' || c == 0xA0 || c == 0x3000 || (c >= 0x2000 && c <= 0x200F); }

bool CanShow(char32_t c) {
    // Asks the faces of the language only, not a font that a TextStyle brings along.
    return Blank(c) || std::ranges::any_of(Families(), [c](auto& family) { return family.regular->Has(c); });
}

// -- from characters to glyphs

namespace {

struct Look { // what markup gives to a character
    bool bold = false;
    std::optional<Pixel> color;
    bool operator==(const Look&) const = default;
};
struct Marked {
    std::u16string text;
    // Indices into table.
    std::vector<uint16_t> looks; // one for each unit of the text
    std::vector<Look> table;
};

struct Letter {  // what stays together: a character with its marks, a ligature
    // Widths and offsets stay free of the font size, so LayOut can try smaller sizes without
    // shaping again.
    float width; // at size 1
    uint32_t firstGlyph, glyphs;
    uint8_t level; // odd: reads from right to left
    bool space = false, lineEnd = false;
    bool mayBreak = false; // a line may begin with it
};
struct Glyph {
    FacePtr face;
    uint32_t index;
    vec2 at; // from the letter's own start, at size 1
    uint16_t look;
    bool thick; // the family has no bold face
};
struct Shaped {
    std::vector<Letter> letters; // in reading order
    std::vector<Glyph> glyphs;
    std::vector<Look> looks;
    bool backwards = false; // the text begins at the right
};

// The tag that begins the text: its length, and what it does. 0: it is ordinary text.
size_t TakeTag(std::string_view text, std::vector<Look>& colors, bool& bold) {
    // For "[b]Hi" the bracket is found at 2, the tag is "b" and the result 3. For "[x]" or a lone
    // "[" it is 0, and the caller treats the bracket as an ordinary character.
    size_t end = text.find(']');
    if (text.empty() || text[0] != '[' || end == text.npos) return 0;
    std::string_view tag = text.substr(1, end - 1);
    if (tag == "b" || tag == "/b") {
        bold = tag == "b";
    } else if (tag == "-") {
        // The first entry is the default colour and stays, so a surplus [-] does no harm and
        // back() has something to return.
        if (colors.size() > 1) colors.pop_back();
    } else if (tag == "+") { // as before, so that a [-] can follow
        colors.push_back(colors.back());
    } else if (auto color = ReadHex(tag)) {
        // The false has no effect on the text: ReadMarkup sets bold for each character from the
        // separate flag.
        colors.push_back({false, color});
    } else {
        return 0;
    }
    return end + 1;
}

Marked ReadMarkup(std::string_view text, const TextStyle& style) {
    Marked m;
    std::vector<Look> colors(1);
    bool bold = false;
    for (std::string_view rest = text; !rest.empty();) {
        if (size_t tag = style.markup ? TakeTag(rest, colors, bold) : 0) {
            rest.remove_prefix(tag);
            continue;
        }
        char32_t c = TakeChar(rest);
        // So a line end written as CR LF counts once.
        if (c == '\r') continue;
        Look look = colors.back();
        look.bold = bold || style.bold;
        // Compared with the latest look only. "a[b]b[/b]c" fills the table with three looks,
        // though the first and the third are equal; what matters is that neighbours with one look
        // share an index.
        if (m.table.empty() || m.table.back() != look) m.table.push_back(look);
        // Characters beyond 0xFFFF take two units: 0x1F600 becomes 0xD83D and 0xDE00. The resize
        // below gives both the same look.
        if (c > 0xFFFF) m.text += char16_t(0xD7C0 + (c >> 10));
        m.text += c > 0xFFFF ? char16_t(0xDC00 | (c & 0x3FF)) : char16_t(c);
        m.looks.resize(m.text.size(), uint16_t(m.table.size() - 1));
    }
    return m;
}

char32_t CharAt(const std::u16string& text, size_t i) {
    char32_t c = text[i];
    // Joins such a pair again: 0xD83D and 0xDE00 give 0x1F600. Asked at the second half, it
    // returns that half alone, which callers recognise by the mask 0xFC00.
    return (c & 0xFC00) == 0xD800 && i + 1 < text.size() ? (c << 10) + text[i + 1] - 0x35FDC00 : c;
}
bool IsHangul(char16_t c) { return c >= 0xAC00 && c <= 0xD7A3; }

// The direction of each character: odd for right to left. Numbers and foreign words in such a text have even ones.
std::vector<uint8_t> Levels(const std::u16string& text, bool& backwards) {
    std::vector<uint8_t> levels(text.size());
    // Scripts that read from right to left begin at 0x590, so most Western text skips ICU.
    // Surrogates lie above it and take the long way.
    if (std::ranges::none_of(text, [](char16_t c) { return c >= 0x590; })) return levels;
    static UBiDi* order = ubidi_open();
    UErrorCode error = U_ZERO_ERROR;
    // The first character with a direction of its own decides for the paragraph; without one it is
    // left to right.
    ubidi_setPara(order, text.data(), int(text.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
    const UBiDiLevel* found = ubidi_getLevels(order, &error);
    // The levels found lie in memory of the shared order object, which the next call overwrites,
    // hence the copy.
    if (U_SUCCESS(error)) levels.assign(found, found + text.size());
    // The first paragraph speaks for the whole text; LayOut aligns all lines by it.
    backwards = ubidi_getParaLevel(order) & 1;
    return levels;
}

// Where lines may begin. Thai, Japanese and Chinese write no spaces, and strictly no Japanese line begins with a small or a
// long sound; Korean lines look better when words stay whole.
std::vector<char> Breaks(const std::u16string& text) {
    // One more than the text has units, because the iterator also reports the text's end as a
    // break.
    std::vector<char> breaks(text.size() + 1);
    struct Close {
        void operator()(UBreakIterator* words) { ubrk_close(words); }
    };
    static std::map<std::string, std::unique_ptr<UBreakIterator, Close>> iterators;
    UErrorCode error = U_ZERO_ERROR;
    auto& kept = iterators[s_language];
    if (!kept) kept.reset(ubrk_open(UBRK_LINE, (s_language + "@lb=strict").c_str(), nullptr, 0, &error));
    UBreakIterator* words = kept.get();
    // Without break rules nothing is marked, and BreakLines cuts wherever a line is full.
    if (!words) return breaks;
    ubrk_setText(words, text.data(), int(text.size()), &error);
    if (U_FAILURE(error)) return breaks;
    for (int at = ubrk_first(words); at != UBRK_DONE; at = ubrk_next(words)) breaks[at] = true;
    for (size_t i = 1; i < text.size(); ++i) {
        // Only a break between two syllables is taken back; one after a space stays, since the
        // unit before it is no Hangul.
        if (IsHangul(text[i]) && IsHangul(text[i - 1])) breaks[i] = false;
    }
    return breaks;
}

class Shaper {
public:
    // The list is copied, so the style's own font can go in front for this text alone. The
    // language's faces fill in what it lacks.
    Shaper(std::string_view text, const TextStyle& style) : m(ReadMarkup(text, style)), m_families(Families()) {
        if (style.font && style.font->regular)
            m_families.insert(m_families.begin(), {style.font->regular, style.font->bold});
    }

    // The steps build on each other: ChooseFaces needs the breaks, Together needs levels and
    // faces. The result is moved out, so a Shaper serves for one call.
    Shaped Shape() {
        out.looks = m.table;
        if (m.text.empty() || m_families.empty()) return std::move(out);
        m_levels = Levels(m.text, out.backwards);
        m_breaks = Breaks(m.text);
        for (size_t from = 0, to; from < m.text.size(); from = to) {
            // Goes on to the next place where a line may begin, so a word is taken together with
            // the spaces after it.
            for (to = from + 1; to < m.text.size() && !m_breaks[to]; ++to) {}
            ChooseFaces(from, to);
        }
        hb_buffer_t* buffer = hb_buffer_create();
        for (size_t from = 0, to; from < m.text.size(); from = to) {
            for (to = from + 1; to < m.text.size() && Together(from, to); ++to) {}
            ShapeRun(buffer, from, to);
        }
        hb_buffer_destroy(buffer);
        return std::move(out);
    }

private:
    // A word is set in one face, the first that has all of it; only what no face has whole is mixed.
    void ChooseFaces(size_t from, size_t to) {
        auto has = [&](const Family& family, size_t i) {
            char32_t c = CharAt(m.text, i);
            // Blanks fit every family, so a space does not drive its word into another face.
            return Blank(c) || (c & 0xFC00) == 0xDC00 || family.regular->Has(c);
        };
        auto first = [&](size_t a, size_t b) {
            for (size_t f = 0; f < m_families.size(); ++f) {
                size_t i = a;
                while (i < b && has(m_families[f], i)) ++i;
                if (i == b) return int(f);
            }
            return -1;
        };
        int whole = first(from, to);
        // Appends one entry for each unit, so the stretches must come in order and without gaps
        // for m_faces to match the text. Where no family has the whole word, each character takes
        // the first that has it, or family 0 if there is none.
        for (size_t i = from; i < to; ++i)
            m_faces.push_back(uint8_t(whole >= 0 ? whole : std::max(first(i, i + 1), 0)));
    }

    bool Together(size_t from, size_t i) {
        if (m_faces[i] != m_faces[from] || m_levels[i] != m_levels[from] || m.looks[i] != m.looks[from]) return false;
        // Makes each line end a run of its own.
        if (m.text[i] == '\n' || m.text[i - 1] == '\n') return false;
        auto script = [&](size_t at) { return hb_unicode_script(hb_unicode_funcs_get_default(), CharAt(m.text, at)); };
        hb_script_t mine = script(i);
        // Digits, spaces, punctuation and combining marks belong to no script of their own and go
        // along with the run.
        if (mine == HB_SCRIPT_COMMON || mine == HB_SCRIPT_INHERITED || (m.text[i] & 0xFC00) == 0xDC00) return true;
        for (size_t at = i; at-- > from;) { // the last character that belongs to a script decides
            hb_script_t other = script(at);
            if (other != HB_SCRIPT_COMMON && other != HB_SCRIPT_INHERITED && other != HB_SCRIPT_UNKNOWN) {
                return other == mine;
            }
        }
        // Nothing before it has a script, as with the letter in "12 a", so the run goes on.
        return true;
    }

    void ShapeRun(hb_buffer_t* buffer, size_t from, size_t to) {
        const Family& family = m_families[m_faces[from]];
        const Look& look = m.table[m.looks[from]];
        const FacePtr& face = look.bold && family.bold ? family.bold : family.regular;
        bool thick = look.bold && !family.bold;
        bool backwards = m_levels[from] & 1;
        hb_buffer_reset(buffer);
        // HarfBuzz gets the whole text and the range within it: letters at the run's edges see
        // their neighbours, which Arabic needs for joining, and the clusters it reports are
        // positions in m.text, used as such below.
        hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(m.text.data()), int(m.text.size()),
                            unsigned(from), int(to - from));
        hb_buffer_set_direction(buffer, backwards ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        // Lets the face choose regional forms of the same character.
        hb_buffer_set_language(buffer, hb_language_from_string(s_language.c_str(), -1));
        hb_buffer_guess_segment_properties(buffer); // the script
        hb_shape(face->Measures(), buffer, nullptr, 0);

        unsigned count;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        size_t firstLetter = out.letters.size();
        // Glyphs with the same cluster lie side by side and make one Letter. In a run from right
        // to left the clusters descend, which this loop does not mind.
        for (unsigned i = 0, next; i < count; i = next) {
            size_t at = infos[i].cluster;
            Letter letter{0, uint32_t(out.glyphs.size()), 0, m_levels[from]};
            char16_t c = m.text[at];
            letter.lineEnd = c == '\n';
            letter.space = Blank(c);
            letter.mayBreak = m_breaks[at];
            for (next = i; next < count && infos[next].cluster == at; ++next) {
                const hb_glyph_position_t& p = places[next];
                // The width so far is the pen's place within the letter. With 1000 units to the
                // em, a base that advances 600 and a mark with offset -300 put the mark at 0.3.
                vec2 offset = vec2(p.x_offset, p.y_offset) / face->Em() + vec2(letter.width, 0);
                // Control characters get no glyph and no width, but they still become a Letter, so
                // that BreakLines sees the line end.
                if (c >= ' ') out.glyphs.push_back({face, infos[next].codepoint, offset, m.looks[from], thick});
                if (c >= ' ') letter.width += p.x_advance / face->Em();
            }
            letter.glyphs = uint32_t(out.glyphs.size()) - letter.firstGlyph;
            out.letters.push_back(letter);
        }
        // Puts the letters back into reading order, which BreakLines needs; LayOut turns them
        // round again line by line. The glyphs can stay where they are, since each Letter knows
        // its first one.
        if (backwards) std::reverse(out.letters.begin() + firstLetter, out.letters.end());
    }

    Marked m;
    std::vector<Family> m_families;
    // One entry for each unit of the text.
    std::vector<uint8_t> m_levels, m_faces;
    std::vector<char> m_breaks;
    Shaped out;
};

// -- from glyphs to lines

// A letter's size is the height of its line; the baseline lies where capitals and Hangul stand in the middle.
constexpr float kBaseline = 0.85f, kLineDistance = 1.25f;

struct Line {
    // to is one past the last letter, and equal to from in an empty line.
    size_t from, to; // letters, without the spaces at its end
    float width;
    bool last; // of its paragraph
};
struct Lines {
    std::vector<Line> lines;
    bool cut = false; // a word was too long for a line
};

Lines BreakLines(const std::vector<Letter>& letters, float size, float spacing, float room) {
    Lines out;
    auto add = [&](size_t from, size_t to, bool last) {
        while (to > from && letters[to - 1].space) --to;
        float width = 0;
        for (size_t i = from; i < to; ++i) width += letters[i].width * size + spacing;
        // Spacing stands between letters only, so the last one is taken off again; an empty line
        // would fall below 0 without the max.
        out.lines.push_back({from, to, std::max(width - spacing, 0.f), last});
    };
    size_t from = 0, mayEnd = 0; // the line's first letter; where it can be cut
    float width = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        const Letter& letter = letters[i];
        if (letter.lineEnd) {
            add(from, i, true);
            // The line end itself belongs to no line.
            from = mayEnd = i + 1;
            width = 0;
            continue;
        }
        if (letter.mayBreak) mayEnd = i;
        width += letter.width * size + spacing;
        // Spaces may hang over the edge, as add drops them at a line's end. The first letter stays
        // however wide it is, or the loop would not get on. The factor forgives rounding when the
        // box was made to the text's own width.
        if (letter.space || i == from || width - spacing <= room * 1.0001f) continue;
        out.cut |= mayEnd <= from;
        // Take "aa bbb" with every letter 1 wide and room for 4. The second b makes 5; the last
        // break is at 3, so "aa" is added and measuring starts again at the first b. With no break
        // since from, the word is cut before the letter that is too much.
        size_t end = mayEnd > from ? mayEnd : i;
        add(from, end, false);
        from = mayEnd = end;
        width = 0;
        i = end - 1; // measure the new line from its beginning
    }
    // Added even when empty, so there is at least one line, and a text that ends with a line end
    // has an empty one below it.
    add(from, letters.size(), true);
    return out;
}

}

TextBlock LayOut(std::string_view text, const TextStyle& style) {
    TextBlock block;
    Shaped shaped = Shaper(text, style).Shape();
    if (shaped.letters.empty()) return block;

    float size = style.size;
    bool wraps = style.overflow != Overflow::Free && style.box.x > 0;
    float room = wraps ? style.box.x : 1e9f;
    size_t allowed = style.maxLines > 0 ? style.maxLines : SIZE_MAX;
    // This and fitting see size by reference and so follow it while the text shrinks.
    auto distance = [&] { return size * kLineDistance + style.spacing.y; };
    auto fitting = [&] { // lines in the height of the box
        if (style.box.y <= 0 || style.overflow == Overflow::Free || style.overflow == Overflow::Height) return allowed;
        // At size 20 without extra spacing lines are 25 apart. A box 70 high leaves 50 below the
        // first line: two more, three in all. The result is at least 1, even if that line is too
        // high.
        return std::min(allowed,
                        size_t(std::max((style.box.y * 1.0001f - size) / std::max(distance(), 1e-3f), 0.f)) + 1);
    };
    Lines lines = BreakLines(shaped.letters, size, style.spacing.x, room);
    if (style.overflow == Overflow::Shrink) {
        auto fits = [&] {
            // Needed besides the line count, because fitting allows one line in a box of whatever
            // height.
            bool high = style.box.y <= 0 || size <= style.box.y * 1.0001f;
            return high && !lines.cut && lines.lines.size() <= fitting();
        };
        constexpr float kSmallest = 6;
        while (!fits() && size > kSmallest) {
            // Goes to whole sizes: 20.5, 20, 19 and so on down to 6. If the text is still too much
            // then, its last lines are dropped below. A text that starts at 6 or less is not
            // shrunk.
            size = std::max(std::ceil(size) - 1, kSmallest);
            lines = BreakLines(shaped.letters, size, style.spacing.x, room);
        }
    }
    if (lines.lines.size() > fitting()) {
        lines.lines.resize(fitting());
        block.complete = false;
    }

    for (const Line& line : lines.lines) block.size.x = std::max(block.size.x, line.width);
    // The lines are never fewer than one here, so the subtraction can't wrap round.
    block.size.y = (lines.lines.size() - 1) * distance() + size;
    block.fontSize = size;
    block.lines = int(lines.lines.size());

    // Lines are aligned within the box if they wrap, else within the widest line. The top of the
    // block is y 0 and y points up, so at size 20 the first baseline is at -17.
    float width = wraps ? room : block.size.x, baseline = -kBaseline * size;
    std::vector<uint8_t> levels;
    std::vector<int> order;
    for (const Line& line : lines.lines) {
        size_t letters = line.to - line.from;
        levels.resize(letters);
        order.resize(letters);
        size_t spaces = 0;
        for (size_t i = 0; i < letters; ++i) {
            levels[i] = shaped.letters[line.from + i].level;
            spaces += shaped.letters[line.from + i].space;
        }
        // order lists the letters from left to right: levels 0 0 1 1 give 0 1 3 2.
        ubidi_reorderVisual(levels.data(), int(letters), order.data());

        Align align = style.align;
        // The spare width is shared among the spaces: 12 left over and 3 spaces make each 4 wider.
        // A paragraph's last line and a line without spaces keep their width and are aligned like
        // automatic ones.
        float stretch = align == Align::Justified && !line.last && spaces ? (width - line.width) / spaces : 0;
        if (align == Align::Automatic || align == Align::Justified)
            align = shaped.backwards ? Align::Right : Align::Left;
        // Several lines are even where reading begins; a single one stays beside what it names.
        if (align == Align::Left && shaped.backwards && lines.lines.size() > 1) align = Align::Right;
        float free = stretch ? 0 : width - line.width;
        float x = align == Align::Center ? free / 2 : align == Align::Right ? free : 0;
        for (int i : order) {
            const Letter& letter = shaped.letters[line.from + i];
            for (uint32_t g = letter.firstGlyph; g < letter.firstGlyph + letter.glyphs; ++g) {
                const Glyph& glyph = shaped.glyphs[g];
                const Look& look = shaped.looks[glyph.look];
                if (!letter.space) {
                    block.glyphs.push_back({glyph.face, glyph.index, vec2(x, baseline) + glyph.at * size, glyph.thick,
                                            style.italic, look.color});
                }
            }
            // Spaces add no glyph above but still move the pen, here with their share of the
            // stretch.
            x += letter.width * size + style.spacing.x + (letter.space ? stretch : 0);
        }
        baseline -= distance();
    }
    return block;
}

std::string WithoutMarkup(std::string_view text) {
    std::string plain;
    std::vector<Look> colors(1);
    for (bool bold; !text.empty();) {
        if (size_t tag = TakeTag(text, colors, bold)) {
            text.remove_prefix(tag);
        } else {
            // Going byte by byte is enough: in UTF-8 no byte of a longer character equals a
            // bracket.
            plain += text[0];
            text.remove_prefix(1);
        }
    }
    return plain;
}

// -- painted glyphs

namespace {

struct Painted {
    TexturePtr page; // null: nothing to see
    int x, y, width, height;
    int left, top; // from the pen to the top left corner, y up
};

struct Pen { // how a glyph is painted; all in quarters of a pixel
    // shift is 0 to 3, the part of a pixel by which the glyph stands to the right; outline 0 means
    // none.
    int size, shift, outline;
    bool thick, italic;
};

class Atlas {
public:
    // The reference holds until the next call, which may empty the table.
    const Painted& Get(const Face& face, uint32_t glyph, const Pen& pen) {
        // From the top: face, 20 bits of glyph, 12 of size, 12 of outline, then shift, thick and
        // italic. DrawText keeps size at 800 or less and outline at 255 or less, so they stay
        // within their bits. A new property of Pen needs a place here too, or glyphs that differ
        // would share a picture.
        uint64_t key = face.number << 50 | uint64_t(glyph) << 30 | uint64_t(pen.size) << 18 | uint64_t(pen.outline) << 6
                       | pen.shift << 2 | pen.thick << 1 | int(pen.italic);
        auto [entry, isNew] = m_painted.try_emplace(key);
        if (isNew) {
            if (m_pages > kPages) { // whoever still shows the old pages keeps them
                // Clearing destroys the new entry as well, hence the second try_emplace. Canvases
                // hold their pages by shared pointer, so what they show stays intact.
                m_painted.clear();
                m_pages = 0;
                m_page = nullptr;
                entry = m_painted.try_emplace(key).first;
            }
            // The entry remains even if nothing gets painted, so a blank or failing glyph is not
            // tried each time.
            Paint(entry->second, face, glyph, pen);
        }
        return entry->second;
    }

private:
    static constexpr int kSide = 1024, kPages = 8;

    void Paint(Painted& out, const Face& face, uint32_t index, const Pen& pen) {
        FT_Face painter = face.Painter();
        // FreeType counts in 64ths of a pixel, a quarter is 16 of them, and at 72 dots per inch a
        // point is a pixel. Bitmaps in the font are refused because the steps below change
        // outlines. Light hinting shifts shapes only vertically, which suits the quarter steps
        // sideways.
        if (!painter || FT_Set_Char_Size(painter, pen.size * 16, 0, 72, 72)
            || FT_Load_Glyph(painter, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)
            || painter->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
            return;
        }
        FT_Outline& shape = painter->glyph->outline;
        if (pen.thick) { FT_Outline_Embolden(&shape, pen.size * 16 / 24); }
        if (pen.italic) {
            // In 16.16 fixed point 0x3800 is about 0.22: a point 10 pixels above the baseline
            // moves 2.2 to the right.
            FT_Matrix slant{0x10000, 0x3800, 0, 0x10000};
            FT_Outline_Transform(&shape, &slant);
        }
        FT_Outline_Translate(&shape, pen.shift * 16, 0);
        // A copy that this method owns. The returns up to here leave nothing to free; afterwards
        // the way must lead to FT_Done_Glyph.
        FT_Glyph glyph;
        if (FT_Get_Glyph(painter->glyph, &glyph)) return;
        if (pen.outline) {
            FT_Stroker stroker;
            if (!FT_Stroker_New(painter->glyph->library, &stroker)) {
                FT_Stroker_Set(stroker, pen.outline * 16, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
                // Replaces the glyph by its outer border, which when filled is the letter grown on
                // all sides. DrawText lays the letter itself over it.
                FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
                FT_Stroker_Done(stroker);
            }
        }
        // On success the bitmap takes the outline's place in glyph; on failure the outline stays.
        // Either way there is one glyph to free.
        if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
            auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
            out.left = bitmap->left;
            out.top = bitmap->top;
            Place(out, bitmap->bitmap);
        }
        FT_Done_Glyph(glyph);
    }

    void Place(Painted& out, const FT_Bitmap& bitmap) {
        int width = int(bitmap.width), height = int(bitmap.rows);
        // page stays null for an empty picture or one too large for a page, and DrawText skips it.
        if (!width || !height || width >= kSide || height >= kSide) return;
        // Glyphs fill rows from the left, and a new row begins below the highest glyph of the
        // last. The one pixel between them keeps neighbours out when the page is sampled between
        // pixels.
        if (m_x + width + 1 > kSide) {
            m_x = 0;
            m_y += m_row;
            m_row = 0;
        }
        if (!m_page || m_y + height + 1 > kSide) {
            // Takes the page prepared in advance, waiting if it is not done, and at once orders
            // the one after it.
            m_page = std::make_shared<Texture>(std::exchange(m_blank, Blank()).get());
            m_page->exact = true;
            ++m_pages;
            m_x = m_y = m_row = 0;
        }
        for (int y = 0; y < height; ++y) {
            // Only alpha is written. The page is white, so the colour comes from the quad's
            // corners and one picture serves for all colours. Rows of the bitmap are pitch bytes
            // apart, which can be more than its width.
            for (int x = 0; x < width; ++x) m_page->image.at(m_x + x, m_y + y).a = bitmap.buffer[y * bitmap.pitch + x];
        }
        m_page->Changed(m_y, m_y + height);
        out.page = m_page;
        out.x = m_x;
        out.y = m_y;
        out.width = width;
        out.height = height;
        m_x += width + 1;
        m_row = std::max(m_row, height + 1);
    }

    static std::future<Image> Blank() { // to clear a page takes most of a frame
        return Beside([] { return Image(kSide, kSide, {255, 255, 255, 0}); });
    }

    std::unordered_map<uint64_t, Painted> m_painted;
    std::future<Image> m_blank = Blank(); // the next page
    TexturePtr m_page;                    // the one being filled, row after row
    int m_pages = 0, m_x = 0, m_y = 0, m_row = 0;
};

}

void DrawText(Canvas& canvas, const TextBlock& block, vec2 at, const TextPaint& paint, float pixelsPerUnit) {
    static Atlas atlas;
    constexpr float kLargest = 200; // pixels; larger letters are drawn enlarged
    float wanted = block.fontSize * pixelsPerUnit;
    if (wanted <= 0) return;
    // Letters of 300 pixels are painted at 200 and enlarged 1.5 times, which also bounds the pen's
    // size to 800 quarters.
    float enlarged = std::max(wanted / kLargest, 1.f);
    float unit = enlarged / pixelsPerUnit; // a painted pixel, on the canvas
    // At least 4 quarters, that is one pixel.
    Pen pen{std::max(int(std::lround(wanted / enlarged * 4)), 4)};

    auto draw = [&](vec2 shift, int outline, auto&& color) {
        pen.outline = outline;
        for (const TextBlock::Glyph& glyph : block.glyphs) {
            // x is counted in quarter pixels: 5.3 becomes 21, which is 5 whole pixels and shift 1.
            // The floor keeps this right to the left of zero, where -1 is pixel -1 and shift 3. y
            // goes to whole pixels, so all letters of a line stand on one row.
            int x = int(std::floor((glyph.at.x + shift.x) / unit * 4 + 0.5f)),
                y = int(std::lround((glyph.at.y + shift.y) / unit));
            pen.shift = x & 3;
            pen.thick = glyph.thick;
            pen.italic = glyph.italic;
            const Painted& p = atlas.Get(*glyph.face, glyph.index, pen);
            if (!p.page) continue;
            Rect place{at.x + ((x >> 2) + p.left) * unit, at.y + (y + p.top - p.height) * unit, p.width * unit,
                       p.height * unit};
            // One over the side of an atlas page; it must change along with kSide.
            constexpr float kPixel = 1.f / 1024;
            Rect uv{p.x * kPixel, p.y * kPixel, p.width * kPixel, p.height * kPixel};
            float baseline = at.y + y * unit, height = block.fontSize;
            // Where an edge lies in its line: 0 at a fifth of the size below the baseline, 1 at
            // four fifths above. Asked for both edges of each glyph, it makes one gradient run
            // through high and low letters alike.
            auto shade = [&](float y) { return color(glyph, std::clamp((y - baseline) / height + 0.2f, 0.f, 1.f)); };
            canvas.Add(p.page, place, uv, shade(place.y + place.height), shade(place.y));
        }
    };
    // Fades along with the text, by the alpha of its top colour.
    auto effect = [&](const TextBlock::Glyph&, float) { return paint.effectColor * Color(1, 1, 1, paint.top.a); };
    // Canvas y points up, so a positive distance puts the shadow below. Effects are drawn first,
    // to lie behind the letters.
    if (paint.effect == TextEffect::Shadow) draw(vec2(paint.effectDistance.x, -paint.effectDistance.y), 0, effect);
    // Relies on the order of TextEffect: Outline and whatever follows it get an outline.
    if (paint.effect >= TextEffect::Outline) {
        float distance = std::max(std::abs(paint.effectDistance.x), std::abs(paint.effectDistance.y));
        // At least 1, since 0 would paint the plain letter, and at most 255 for the atlas key.
        draw({0, 0}, std::clamp(int(std::lround(distance / unit * 4)), 1, 255), effect);
    }
    draw({0, 0}, 0, [&](const TextBlock::Glyph& glyph, float height) {
        Color c = paint.bottom + (paint.top - paint.bottom) * height;
        // A colour from markup replaces the gradient but keeps its alpha: an opaque 255 in text at
        // 0.5 gives 127.5, and after the division 0.5.
        if (glyph.color) c = Color(glyph.color->r, glyph.color->g, glyph.color->b, glyph.color->a * c.a) / 255.f;
        return c;
    });
}

}
