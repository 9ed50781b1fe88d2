/*
 * Reads a layout text into a tree of boxes and works out where each one lies. ReadLayout splits
 * the text into lines with their depth, ReadBoxes turns depth into nesting, and Apply sets a box's
 * fields from the words of its line, with Style giving the meanings of words and the names of
 * pictures and typefaces. Arrange works on the finished tree: Wish finds from the inside out how
 * large a box would like to be, and Placer hands out room from the outside in. Mistakes in the
 * text throw std::runtime_error, which gets its line number in ReadBoxes.
 */
#include "layout.h"
#include "core/files.h"
#include "core/text.h"
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace {

std::vector<std::string> WordsOf(const std::string& text) {
    std::istringstream stream(text.substr(0, text.find("# "))); // a colour has no blank behind its #
    std::vector<std::string> words;
    for (std::string word; stream >> word;) words.push_back(word);
    if (!words.empty() && words.back() == "#") words.pop_back();
    return words;
}

struct Arguments { // what stands behind a word
    // Colours and numbers are counted apart, so shadow #000000 2 finds both at index 0 of their
    // own list.
    std::vector<std::string> texts;
    std::vector<float> numbers;
    std::string Color(size_t i) const {
        if (i >= texts.size()) throw std::runtime_error("a colour is missing");
        std::string digits = texts[i].substr(1);
        bool hex = std::ranges::all_of(digits, [](unsigned char c) { return std::isxdigit(c); });
        if (!hex || (digits.size() != 6 && digits.size() != 8)) throw std::runtime_error("no colour: " + texts[i]);
        return digits.size() == 6 ? digits + "FF" : digits;
    }
    float Number(size_t i, std::optional<float> otherwise = {}) const {
        if (i < numbers.size()) return numbers[i];
        if (!otherwise) throw std::runtime_error("a number is missing");
        return *otherwise;
    }
};

using Set = void (*)(Box&, const Arguments&);
// Numbers and colours beyond those a word asks for are ignored. Places such as left may go without
// a number and mean 0, while gap and at throw if one is missing.
const std::map<std::string, Set> kWords = {
    // places
    {"left", [](Box& b, const Arguments& a) { b.left = a.Number(0, 0); }},
    {"right", [](Box& b, const Arguments& a) { b.right = a.Number(0, 0); }},
    {"top", [](Box& b, const Arguments& a) { b.top = a.Number(0, 0); }},
    {"bottom", [](Box& b, const Arguments& a) { b.bottom = a.Number(0, 0); }},
    {"fill", [](Box& b, const Arguments& a) { b.left = b.right = b.top = b.bottom = a.Number(0, 0); }},
    {"at", [](Box& b, const Arguments& a) { b.at = vec2(a.Number(0), a.Number(1)); }},
    // what is in it
    {"column", [](Box& b, const Arguments&) { b.flow = Box::Flow::Column; }},
    {"row", [](Box& b, const Arguments&) { b.flow = Box::Flow::Row; }},
    {"lines", [](Box& b, const Arguments&) { b.flow = Box::Flow::Lines; }},
    {"list", [](Box& b, const Arguments&) { b.flow = Box::Flow::List; }},
    {"gap", [](Box& b, const Arguments& a) { b.gap = a.Number(0); }},
    {"pad", [](Box& b, const Arguments& a) { b.pad = a.Number(0); }},
    // looks
    {"plain", [](Box& b, const Arguments&) { b.look.clear(); }},
    {"color", [](Box& b, const Arguments& a) { b.color = a.Color(0); }},
    {"shade",
     [](Box& b, const Arguments& a) {
         b.color = a.Color(0);
         b.shade = a.Color(1);
     }},
    {"hidden", [](Box& b, const Arguments&) { b.hidden = true; }},
    {"turn", [](Box& b, const Arguments& a) { b.turn = a.Number(0); }},
    {"depth", [](Box& b, const Arguments& a) { b.depth = int(a.Number(0)); }},
    {"sort", [](Box& b, const Arguments& a) { b.sort = int(a.Number(0)); }},
    // texts
    {"font", [](Box& b, const Arguments& a) { b.fontSize = int(a.Number(0)); }},
    {"bold", [](Box& b, const Arguments&) { b.style = 1; }},
    {"leftwards", [](Box& b, const Arguments&) { b.align = 1; }},
    {"centered", [](Box& b, const Arguments&) { b.align = 2; }},
    {"rightwards", [](Box& b, const Arguments&) { b.align = 3; }},
    {"oneline", [](Box& b, const Arguments&) { b.lines = 1; }},
    {"shadow",
     [](Box& b, const Arguments& a) {
         b.effectStyle = 1;
         b.effect = a.Color(0);
         b.effectDistance = a.Number(0, 1);
     }},
    {"outline",
     [](Box& b, const Arguments& a) {
         b.effectStyle = 2;
         b.effect = a.Color(0);
         b.effectDistance = a.Number(0, 1);
     }},
};
// Words with a name behind them.
const std::string& Known(const std::set<std::string>& all, const std::string& name) {
    if (!all.contains(name)) throw std::runtime_error("there is no " + name);
    return name;
}
const std::map<std::string, void (*)(Box&, const std::string&, const Style&)> kNames = {
    {"look", [](Box& b, const std::string& name, const Style& s) { b.look = Known(s.pictures, name); }},
    {"typeface", [](Box& b, const std::string& name, const Style& s) { b.font = Known(s.typefaces, name); }},
    {"with", [](Box& b, const std::string& name, const Style&) { b.with.push_back(name); }},
    {"shows", [](Box& b, const std::string& name, const Style&) { b.shows = name; }},
    {"of", [](Box& b, const std::string& name, const Style&) { b.of = name; }},
};

bool ReadSize(const std::string& word, vec2& size) { // "300x80", "300x", "x80"
    size_t x = word.find('x');
    // Only digits and x make a size, and x alone doesn't. An axis without a number keeps what it
    // had, so x80 after 300x gives 300 by 80.
    if (x == word.npos || word.find_first_not_of("0123456789x") != word.npos || word.size() == 1) return false;
    if (auto width = ParseNumber<int32_t>(word.substr(0, x))) size.x = float(*width);
    if (auto height = ParseNumber<int32_t>(word.substr(x + 1))) size.y = float(*height);
    return true;
}

// `inside`: the word whose meaning these are. There it means what it means by itself.
void Apply(Box& box, const std::vector<std::string>& words, const Style& style, const std::string& inside = "",
           int depth = 0) {
    // A word may stand for others that lead back to it; the limit ends that round.
    if (depth > 20) throw std::runtime_error("\"" + inside + "\" stands for itself");
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (ReadSize(word, box.size)) continue;
        // Meanings come before the built-in words, so the style may widen one: row may mean row
        // gap 8, where the inner row is the built-in one because it equals inside.
        if (auto meaning = style.words.find(word); meaning != style.words.end() && word != inside) {
            Apply(box, meaning->second, style, word, depth + 1);
        } else if (word.find('=') != word.npos && !box.with.empty()) {
            box.with.push_back(word);
        } else if (auto name = kNames.find(word); name != kNames.end() && i + 1 < words.size()) {
            name->second(box, words[++i], style);
        } else if (auto set = kWords.find(word); set != kWords.end()) {
            Arguments arguments;
            for (; i + 1 < words.size(); ++i) {
                if (auto number = ParseNumber<float>(words[i + 1]))
                    arguments.numbers.push_back(*number);
                else if (words[i + 1][0] == '#')
                    arguments.texts.push_back(words[i + 1]);
                else
                    break;
            }
            set->second(box, arguments);
        } else {
            throw std::runtime_error("nobody knows \"" + word + "\"");
        }
    }
}

struct Line {
    int number;
    size_t depth;
    std::vector<std::string> words;
};

// What lies in a numbered line is there once for each of its boxes, and numbered lines in it are shared out among them.
struct Share {
    size_t nth = 0, among = 1;
    std::vector<std::string> Of(std::vector<std::string> names) const {
        if (names.size() % among) throw std::runtime_error(Format("{0} boxes can't share these", among));
        // Of six names shared among three boxes each gets two: the one with nth 1 starts at 2 and
        // has the third and fourth.
        const auto each = std::ptrdiff_t(names.size() / among), first = std::ptrdiff_t(nth) * each;
        return {names.begin() + first, names.begin() + first + each};
    }
};

// Reads boxes of one depth and, by calling itself, what is inside them. All calls move the same i,
// and each stops at the first line less deep than its depth.
std::vector<Box> ReadBoxes(const std::vector<Line>& lines, size_t& i, size_t depth, const Style& style,
                           Share share = {}) {
    std::vector<Box> boxes;
    while (i < lines.size() && lines[i].depth >= depth) {
        const Line& line = lines[i++];
        try {
            // Deeper lines were read as the inside of the box before, so one left over fits no
            // level, as when 0, 8 and 4 blanks follow each other.
            if (line.depth > depth) throw std::runtime_error("it is further to the right than what is before it");
            Box box;
            box.line = line.number;
            std::vector<std::string> names = NumberedNames(line.words[0]);
            box.kind = names[0].substr(0, names[0].find('_'));
            bool known = style.words.contains(box.kind) || kWords.contains(box.kind);
            // The kind's own meaning goes first, so the words of the line can change it.
            if (known) Apply(box, {box.kind}, style);
            box.unnamed = known && box.kind == names[0];
            Apply(box, {line.words.begin() + 1, line.words.end()}, style);
            // Several names are shared out among the boxes around them. A single one is repeated
            // in each, so it gets a number from 1, unless its kind is a known word.
            if (names.size() > 1)
                names = share.Of(names);
            else if (share.among > 1 && !known)
                names[0] += std::to_string(share.nth + 1);
            // Each box of a numbered line reads the same lines below anew, so i goes back here
            // every time.
            const size_t first = i;
            for (size_t n = 0; n < names.size(); ++n) {
                Box& added = boxes.emplace_back(box);
                added.name = names[n];
                // Further inside, the shares multiply: in the second of two outer boxes, the third
                // of its three names passes on 1 * 3 + 2 = 5 among 6.
                if (i = first; i < lines.size() && lines[i].depth > depth)
                    added.inside = ReadBoxes(lines, i, lines[i].depth, style,
                                             {share.nth * names.size() + n, share.among * names.size()});
                if (box.kind == "trn" && added.inside.empty() && box.size == vec2(0) && !box.IsPlaced())
                    added.at = vec2(0);
            }
        } catch (const std::runtime_error& e) {
            std::string what = e.what();
            // An error from further inside already names its line, and that one is kept.
            if (!what.starts_with("line ")) what = Format("line {0}: {1}", line.number, what);
            throw std::runtime_error(what);
        }
    }
    return boxes;
}

std::vector<Line> ReadLines(const std::string& text) {
    std::vector<Line> lines;
    int number = 0;
    for (auto& line : Split(text, '\n')) {
        ++number;
        auto words = WordsOf(line);
        // Empty lines and remarks are dropped but still counted, so the numbers in errors fit the
        // text.
        if (!words.empty()) lines.push_back({number, line.find_first_not_of(' '), words});
    }
    return lines;
}

// ---- places

using SizeOf = std::function<vec2(const Box&)>;
constexpr float kUnasked = 160; // of what asks for nothing where there is no end to the room

vec2 Wish(const Box&, float width, const SizeOf&);

// Boxes in lines, like the words of a text: `use` gets each line with the sizes in it. Returns how high they are.
template <class Boxes, class F>
float Wrap(const Boxes& boxes, float width, float gap, float scale, const SizeOf& sizeOf, F use) {
    std::vector<std::pair<typename Boxes::value_type, vec2>> line;
    // Starts at -gap because each line adds one: two lines of 50 with a gap of 10 come to 110.
    float x = 0, highest = 0, height = -gap;
    auto end = [&] {
        if (line.empty()) return;
        use(line, highest);
        height += highest + gap;
        x = highest = 0;
        line.clear();
    };
    for (auto* box : boxes) {
        vec2 size = Wish(*box, kUnasked, sizeOf);
        size = vec2(size.x > 0 ? size.x : kUnasked, size.y > 0 ? size.y : kUnasked) * scale;
        if (x + size.x > width) end();
        line.emplace_back(box, size);
        x += size.x + gap;
        highest = std::max(highest, size.y);
    }
    end();
    return height;
}

// What a box asks for where it can have so much width. 0: whatever it gets.
vec2 Wish(const Box& box, float width, const SizeOf& sizeOf) {
    if (box.size.x > 0) width = box.size.x;
    std::vector<const Box*> flow;
    // Placed boxes hang outside the flow and don't add to the size; a list scrolls, so its cells
    // don't either.
    for (auto& b : box.inside)
        if (!b.IsPlaced() && box.flow != Box::Flow::List) flow.push_back(&b);
    vec2 wish(0);
    if (box.flow == Box::Flow::Lines && !flow.empty()) {
        wish.y = Wrap(flow, width - 2 * box.pad, box.gap, 1, sizeOf, [](auto&, float) {});
    } else {
        int along = box.flow == Box::Flow::Row ? 0 : 1;
        bool whatever[] = {false, false};
        for (auto* b : flow) {
            vec2 w = Wish(*b, width - 2 * box.pad, sizeOf);
            wish[along] += w[along] + (b == flow[0] ? 0 : box.gap);
            wish[1 - along] = std::max(wish[1 - along], w[1 - along]);
            // One box that takes whatever it gets makes its holder do the same on that axis, so
            // that there can be room left to share.
            for (int i : {0, 1}) whatever[i] |= w[i] <= 0;
        }
        for (int i : {0, 1})
            if (whatever[i]) wish[i] = 0;
    }
    // 0 stays 0, since padding would make a real size of it. Boxes of 100 and 50 in a row with gap
    // 5 and pad 10 ask for 155 + 20 = 175.
    for (int i : {0, 1})
        if (wish[i] > 0) wish[i] += 2 * box.pad;
    if (flow.empty() && box.kind == "pref") wish = sizeOf(box);
    if (box.size.x > 0) wish.x = box.size.x;
    if (box.size.y > 0) wish.y = box.size.y;
    return wish;
}

struct Placer {
    const SizeOf& sizeOf;

    // Gives each box inside its room and its middle, measured from the middle of this one with y
    // upwards, and only then goes on into them, because each needs its own room first.
    void Place(Box& box) { // its size is known
        std::vector<Box*> flow;
        for (auto& b : box.inside) {
            if (b.IsPlaced())
                Hang(box, b);
            else
                flow.push_back(&b);
        }
        vec2 room = box.room - 2 * box.pad;
        if (box.flow == Box::Flow::Lines)
            FillLines(flow, room, box.gap);
        else if (box.flow == Box::Flow::List)
            FillList(flow, room);
        else
            FillLine(flow, room, box.gap, box.flow == Box::Flow::Row);
        for (auto& b : box.inside) Place(b);
    }

    void Hang(const Box& box, Box& b) {
        vec2 wish = Wish(b, box.room.x, sizeOf);
        // Low is left or bottom, high is right or top. In a room of 1000 a size of 200 with low 20
        // gets the middle 20 + 100 - 500 = -380; low and high of 20 together override the size
        // with 960 and give 0.
        auto along = [](float room, float size, std::optional<float> low, std::optional<float> high, float at,
                        float& middle) {
            if (size <= 0) size = room;
            if (low && high) size = std::max(room - *low - *high, 0.f);
            middle = low ? *low + size / 2 - room / 2 : high ? room / 2 - *high - size / 2 : at;
            return size;
        };
        vec2 at = b.at.value_or(vec2(0));
        b.room.x = along(box.room.x, wish.x, b.left, b.right, at.x, b.middle.x);
        b.room.y = along(box.room.y, wish.y, b.bottom, b.top, at.y, b.middle.y);
        b.follows = box.follows && (b.left || b.right || b.top || b.bottom);
    }

    // Side by side or below each other, around the middle. Who asks for nothing shares what is left; if it is too
    // little for all, each gets its part.
    void FillLine(const std::vector<Box*>& boxes, vec2 room, float gap, bool row) {
        // Not only a shortcut: size() - 1 below would wrap around for an empty list.
        if (boxes.empty()) return;
        int along = row ? 0 : 1, across = 1 - along;
        float gaps = gap * float(boxes.size() - 1), asked = 0;
        int modest = 0;
        for (auto* b : boxes) {
            vec2 wish = Wish(*b, room.x, sizeOf);
            b->room[along] = wish[along];
            b->room[across] = wish[across] > 0 ? std::min(wish[across], room[across]) : room[across];
            asked += wish[along];
            modest += wish[along] <= 0;
        }
        // Gaps keep their size and only boxes shrink: 400 asked where 300 are left scales by 0.75.
        float left = std::max(room[along] - gaps, 0.f), scale = asked > left ? left / asked : 1;
        // With 490 left and 190 asked, two boxes that ask for nothing get 150 each; if more is
        // asked than is left, they get 0. The line is then full, which is why asked rises to left.
        if (modest) {
            float share = std::max(left - asked, 0.f) / float(modest);
            for (auto* b : boxes)
                if (b->room[along] <= 0) b->room[along] = share;
            asked = std::max(asked, left);
        }
        float from = -(asked * scale + gaps) / 2;
        for (auto* b : boxes) {
            b->room[along] *= scale;
            b->middle[across] = 0;
            // y points up, so a column is turned round: two boxes of 100 with a gap of 10 start
            // from -105 and get the middles 55 and -55.
            b->middle[along] = (from + b->room[along] / 2) * (row ? 1.f : -1.f);
            from += b->room[along] + gap;
        }
    }

    // All smaller if there are too many.
    void FillLines(const std::vector<Box*>& boxes, vec2 room, float gap) {
        // Shrinks by 5% at a time until the lines fit the height, but stops once the scale is 0.2
        // or less; then they may stick out.
        float scale = 1, height;
        auto none = [](auto&, float) {};
        while ((height = Wrap(boxes, room.x, gap, scale, sizeOf, none)) > room.y && scale > 0.2f) scale *= 0.95f;
        float top = height / 2;
        Wrap(boxes, room.x, gap, scale, sizeOf, [&](auto& line, float highest) {
            // Half a gap in advance makes up for the one counted after the last box: two of 100
            // with gap 10 start at 5 - 55 - 55 = -105.
            float x = gap / 2;
            for (auto& [box, size] : line) x -= (size.x + gap) / 2;
            for (auto& [box, size] : line) {
                box->room = size;
                box->middle = {x + size.x / 2, top - highest / 2};
                x += size.x + gap;
            }
            top -= highest + gap;
        });
    }

    // The cells of a list that scrolls: as many side by side as there is room for, the first at the top left.
    void FillList(const std::vector<Box*>& boxes, vec2 room) {
        if (boxes.empty()) return;
        vec2 cell = Wish(*boxes[0], room.x, sizeOf);
        if (cell.x <= 0) cell.x = room.x;
        if (cell.y <= 0) cell.y = kUnasked;
        // At least one, or the modulo below would divide by zero.
        int columns = std::max(1, int(room.x / cell.x));
        for (int i = 0; auto* b : boxes) {
            b->room = cell;
            // In a room of 500x300 with cells of 100x80 the first gets -200, 110 and the seventh,
            // in the second row, -100, 30. Rows that don't fit go on below the room.
            b->middle = {(cell.x - room.x) / 2 + float(i % columns) * cell.x,
                         (room.y - cell.y) / 2 - float(i / columns) * cell.y};
            ++i;
        }
    }
};
}

void Style::ReadWords(const std::string& text) {
    // The first word gets the rest of the line as its meaning; a later line for the same word
    // replaces it.
    for (auto& line : ReadLines(text)) words[line.words[0]] = {line.words.begin() + 1, line.words.end()};
}
Style Style::Of(const std::filesystem::path& assets) {
    auto read = [&](const char* name) {
        auto bytes = ReadFile(assets / name);
        if (!bytes) throw std::runtime_error("there is no " + (assets / name).string());
        return std::string(ByteView(*bytes).text());
    };
    auto names = [&](const char* name) {
        const auto json = nlohmann::json::parse(read(name), nullptr, true, true);
        std::set<std::string> all;
        for (auto& [key, value] : json.items()) all.insert(key);
        return all;
    };
    Style style{{}, names("pictures/widgets.json"), names("fonts.json")};
    style.ReadWords(read("layouts/words.txt"));
    return style;
}

Box ReadLayout(const std::string& text, const Style& style) {
    auto lines = ReadLines(text);
    size_t i = 0;
    // The first line sets the depth to begin with, so a text may be indented as a whole.
    auto boxes = ReadBoxes(lines, i, lines.empty() ? 0 : lines[0].depth, style);
    const std::string kinds[] = {"screen", "popup", "part"};
    if (boxes.size() != 1 || std::ranges::find(kinds, boxes[0].name) == std::end(kinds))
        throw std::runtime_error("line 1: a layout begins with screen, popup or part, and all else is in it");
    return boxes[0];
}

void Arrange(Box& window, const SizeOf& sizeOf) {
    constexpr vec2 kScreen{1600, 900};
    vec2 wish = Wish(window, kScreen.x, sizeOf);
    window.follows = window.name != "popup"; // the others are as large as what they are put into
    if (window.name == "screen") wish = kScreen;
    // What still asks for nothing gets 160, so Place doesn't start from a room of 0.
    window.room = {wish.x > 0 ? wish.x : kUnasked, wish.y > 0 ? wish.y : kUnasked};
    Placer{sizeOf}.Place(window);
}
