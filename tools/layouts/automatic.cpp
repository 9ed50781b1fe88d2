/*
 * Makes a layout text from nothing but the names of a window's fields. Each name becomes an Item,
 * whose kind, rest and words are read off the name. TakeCells first pulls numbered runs out as
 * lists, Nest then puts things into the holders their names point to, and a Writer puts the tree
 * out as indented lines. An Item owns what is inside it, while the lists handed to Writer are
 * pointers into the vector that Nest returned, so that vector must stay unchanged until the text
 * is done.
 */
#include "automatic.h"
#include "core/text.h"
#include <algorithm>
#include <set>

namespace {

// What parts of a name tell about the thing's place and looks; the words stand in assets/layouts/words.txt. The first
// that fits counts.
struct {
    // Order matters, as the first fit wins: graphbar stands before bar, which would fit it too.
    // The kinds are one text that is searched for the item's kind.
    const char *kinds, *part, *words;
} constexpr kHints[] = {
    {"txr spr pref", "popupback", "background"},
    {"txr spr", "_bg", "background"},
    {"txr spr", "background", "background"},
    {"txr spr", "back_texture", "background"},
    {"lbl pref", "title", "title"},
    {"lbl pref", "header", "title"},
    {"btn pref", "close", "close"},
    {"pref", "notice", "badge"},
    {"trn", "select", "marked"},
    {"trn", "lock", "locked"},
    {"btn", "disabled", "cover"},
    {"spr txr", "gauge", "gauge"},
    {"spr", "graphbar", "gauge"},
    {"spr", "bar", "field"},
};

struct Item {
    std::string name, kind, rest, words; // "lbl_Tab0_Text", "lbl", "tab0_text"
    std::vector<Item> inside;

    explicit Item(const std::string& field) : name(field) {
        std::string lower = ToLower(field);
        kind = lower.substr(0, lower.find('_'));
        rest = lower.substr(std::min(kind.size() + 1, lower.size()));
        // The _ put before the rest lets a part like _bg fit at its beginning too, as in txr_BG.
        for (auto& hint : kHints)
            if (words.empty() && std::string_view(hint.kinds).find(kind) != std::string_view::npos
                && ("_" + rest).find(hint.part) != std::string::npos)
                words = hint.words;
    }
    bool IsMark() const { return words == "marked" || words == "locked" || words == "cover"; } // lies over its button
    bool Placed() const { return !words.empty() && words != "gauge" && words != "field"; } // the words tell where it is
    bool HasButton() const { return kind == "btn" || std::ranges::any_of(inside, &Item::HasButton); }
    bool IsButton() const { return kind == "btn" || rest.find("button") != rest.npos; }

    // A thing lies in the holder or the button whose name its own one repeats: trn_Shop > btn_Shop > lbl_Shop_Price.
    std::pair<size_t, int> Length() const { return {rest.size(), Rank()}; }
    int Rank() const { return kind == "trn" ? 0 : kind == "btn" ? 1 : 2; }
    bool Holds(const Item& o) const {
        if (Rank() == 2 || !o.rest.starts_with(rest) || rest.empty()) return false;
        // A button holds no other button, nor anything with one inside, unless it is a mark. That
        // needs the inside of o to be complete, which the order in Nest sees to.
        if (kind == "btn" && o.HasButton() && !o.IsMark()) return false;
        // With equal names only a lower rank holds a higher one, so no two things can hold each
        // other.
        if (o.rest.size() == rest.size()) return Rank() < o.Rank();
        auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
        // The longer name has to go on with a new part: tab holds tab0 and tab_text but not table,
        // and tab1 doesn't hold tab10.
        return o.rest[rest.size()] == '_' || (isDigit(o.rest[rest.size()]) && !isDigit(rest.back()));
    }
};

std::vector<Item> Nest(std::vector<Item> items) {
    // The longest names find their holders first; so each is complete when it moves itself.
    std::vector<Item*> order;
    for (auto& item : items) order.push_back(&item);
    // Of equally long names the higher rank goes first: lbl_Shop moves into btn_Shop before that
    // is copied into trn_Shop.
    std::ranges::stable_sort(order, std::greater(), &Item::Length);
    std::set<const Item*> moved;
    std::vector<Item> top, strangers;
    for (Item* item : order) {
        // What is more than a button can show only sounds like it.
        constexpr int kMost = 4;
        auto stranger = [&](const Item& o) { return !o.IsMark() && o.rest != item->rest; };
        auto shown = std::ranges::count_if(item->inside, [](auto& o) { return !o.Placed(); });
        // With more than four things to show, a button keeps its marks and what bears its very
        // name; the others go to the top level.
        if (item->kind == "btn" && shown > kMost) {
            std::ranges::copy_if(item->inside, std::back_inserter(strangers), stranger);
            std::erase_if(item->inside, stranger);
        }
        Item* holder = nullptr;
        // The longest name that holds it wins, and with equal names a button before a trn, so a
        // thing goes to its nearest holder.
        for (auto& other : items)
            if (&other != item && other.Holds(*item) && (!holder || other.Length() > holder->Length())) holder = &other;
        if (!holder) continue;
        // The holder gets a copy. The original stays where it is, as order points into items, and
        // moved keeps it out of the top.
        auto& words = holder->inside.insert(holder->inside.begin(), *item)->words;
        if (words == "background") words = "fill";
        if (words == "title" || words == "close") words.clear(); // these are places in a window
        moved.insert(item);
    }
    for (auto& item : items)
        if (!moved.contains(&item)) top.push_back(item);
    top.insert(top.end(), strangers.begin(), strangers.end());
    std::set<std::string> taken; // a window has one place for a title
    // A mark up here has no button to lie over, and a second title, close or badge finds its place
    // taken, so both lose their words and flow with the rest. Backgrounds may repeat.
    for (auto& item : top)
        if (item.IsMark() || (item.Placed() && item.words != "background" && !taken.insert(item.words).second))
            item.words.clear();
    return top;
}

class Writer {
public:
    std::string text;

    void Line(int depth, const std::string& line) { text += std::string(size_t(depth) * 4, ' ') + line + "\n"; }

    void Write(int depth, const Item& item, const std::string& words = "") {
        Line(depth, item.name + (words.empty() ? "" : " " + words));
        bool button = item.kind == "btn";
        std::vector<const Item*> flow;
        for (auto& inner : item.inside) {
            if (inner.Placed())
                Write(depth + 1, inner, inner.words);
            else
                flow.push_back(&inner);
        }
        constexpr size_t kRow = 4;
        for (size_t i = 0; i < flow.size(); ++i) {
            // More than four things in anything but a button are broken into rows one level
            // deeper: six make a row of four and one of two.
            bool rows = !button && flow.size() > kRow;
            if (rows && i % kRow == 0) Line(depth + 1, "row");
            Write(depth + 1 + rows, *flow[i], button && flow[i]->kind == "lbl" ? "caption" : WordsFor(*flow[i]));
        }
    }

    // Side by side, as many in a line as there is room for.
    void Lines(int depth, const std::vector<const Item*>& items) {
        if (items.empty()) return;
        Line(depth, "lines");
        for (auto* item : items) Write(depth + 1, *item, item->kind == "lbl" ? "240x" : WordsFor(*item));
    }

    static std::string WordsFor(const Item& item) {
        bool pictures = std::ranges::any_of(item.inside, [](auto& i) { return i.kind == "txr" && !i.Placed(); });
        return item.words.empty() && item.kind == "btn" && pictures ? "tile" : item.words;
    }
};

// Places that are numbered without a gap are the cells of a list: "pref_Row00..07".
struct Cells {
    std::string around; // the box that holds them
    std::string first, last;
    size_t from, count;
};
std::vector<Cells> TakeCells(std::vector<Item>& items) {
    std::vector<Cells> all;
    std::string stem;
    int next = 0;
    for (size_t i = 0; i < items.size(); ++i) {
        const std::string& name = items[i].name;
        size_t digits = name.find_last_not_of("0123456789") + 1;
        auto number = ParseNumber<int32_t>(name.substr(digits));
        if (items[i].kind != "pref" || !number) continue;
        // A run goes on only if the number is one higher and the item stands right behind the
        // last. all can't be empty once the stems are equal: stem starts empty, and a name of kind
        // pref has those letters before its digits.
        if (name.substr(0, digits) == stem && *number == next && all.back().from + all.back().count == i) {
            all.back().last = name.substr(digits);
            ++all.back().count;
        } else {
            stem = name.substr(0, digits);
            // The kind is pref, so the stem begins with pref_ and 5 cuts that off: pref_Row00
            // gives RowList0 if it is the first.
            all.push_back({stem.substr(5) + "List" + std::to_string(all.size()), name, "", i, 1});
        }
        next = *number + 1;
    }
    std::erase_if(all, [](auto& cells) { return cells.count < 3; });
    // From the back, so that removing a run doesn't shift the from of those before it.
    for (auto cells = all.rbegin(); cells != all.rend(); ++cells) {
        auto first = items.begin() + std::ptrdiff_t(cells->from);
        items.erase(first, first + std::ptrdiff_t(cells->count));
    }
    auto view = std::ranges::find(items, "scrollview", &Item::rest);
    if (!all.empty() && view != items.end()) {
        all[0].around = view->name;
        items.erase(view);
    }
    return all;
}
}

std::string AutomaticRest(const std::vector<std::string>& fields) {
    auto items = Nest({fields.begin(), fields.end()});
    std::vector<const Item*> all;
    for (auto& item : items) all.push_back(&item);
    Writer w;
    w.Line(0, "part");
    w.Lines(1, all);
    return w.text;
}

std::string AutomaticLayout(const WindowClass& window) {
    std::vector<Item> items;
    for (auto& field : window.fields)
        if (field != "trn_UIObj") items.emplace_back(field);
    auto has = [&](const char* part) { return window.name.find(part) != window.name.npos; };
    bool row = window.Is("UI_BaseItem") || has("ListItem");
    // Comes before Nest, because a run has to stand together in the order of the fields and Nest
    // moves things out of it.
    auto lists = row ? std::vector<Cells>() : TakeCells(items);
    items = Nest(std::move(items));
    std::vector<const Item*> placed, texts, others, buttons;
    // Placed is asked first, so a close button goes to its place and not among the buttons.
    for (auto& item : items)
        (item.Placed() ? placed : item.IsButton() ? buttons : item.kind == "lbl" ? texts : others).push_back(&item);

    bool popup = window.Is("UI_BasePopup") || (has("Popup") && !has("FrameWork") && !row);
    constexpr size_t kFew = 6;
    Writer w;
    if (popup || !lists.empty() || (!row && items.size() > kFew)) {
        bool small = lists.empty() && items.size() <= kFew;
        w.Line(0, !popup ? "screen" : small ? "popup 860x500" : "popup");
        for (auto* item : placed) w.Write(1, *item, item->words);
        w.Line(1, "contents");
        w.Lines(2, others);
        if (texts.size() == 1)
            w.Write(2, *texts[0], "paragraph");
        else
            w.Lines(2, texts);
        for (auto& list : lists) {
            w.Line(2, list.around + " list");
            w.Line(3, list.first + ".." + list.last);
        }
        w.Lines(2, buttons);
        return w.text;
    }
    if (items.size() == 1) { // all of the window
        w.Line(0, "part");
        w.Write(1, items[0], items[0].words + " fill");
        return w.text;
    }
    // Pictures, then the texts below each other, then what can be pressed.
    w.Line(0, row ? "part card" : "part row");
    for (auto* item : placed) w.Write(1, *item, item->words);
    for (auto* item : others) w.Write(1, *item, Writer::WordsFor(*item));
    if (texts.size() > 1) w.Line(1, "column");
    for (auto* item : texts) w.Write(texts.size() > 1 ? 2 : 1, *item);
    for (auto* item : buttons) w.Write(1, *item, Writer::WordsFor(*item));
    return w.text;
}
