/*
 * Turns layout texts and window classes into object templates, widget settings and the class
 * table. Get works out a window once: Read joins its text with the fields its class binds, then
 * Arrange gives the boxes their sizes, asking SizeFor about places, which in turn calls Get for
 * the windows they show. Windows are therefore arranged in the order of need and kept in
 * m_windows. Make hands each result to a Writer of its own, which builds the object tree and
 * collects the settings along the way.
 */
#include "windows.h"
#include "automatic.h"
#include "core/files.h"
#include "core/text.h"
#include "ui_templates/json_converter.h"
#include <algorithm>
#include <cmath>
#include <set>

namespace {

// A box with one of these prefixes must be bound by the window's class, if there is one; Read
// checks it.
constexpr const char *kAtlas = "Atlas_UI", *kPrefixes[] = {"lbl", "btn", "spr", "txr", "pref", "trn"};

// Writes a window's boxes twice: as the tree of its objects, and as the settings of their widgets.
class Writer {
public:
    // Filled by Add while Window runs, so it is complete only after that call.
    Json settings = Json::array();

    explicit Writer(std::string window) : m_window(std::move(window)) {}

    // To be called once per Writer, as names and settings pile up in it. The box is written twice:
    // as the root, with a panel or, for a part, a plain widget, and as "Frame" below trn_UIObj,
    // which holds the contents. A frame that follows gets distance 0 on all four sides and so
    // fills what is around it.
    Json Window(const Box& box) {
        Json root = {{"layer", "UI"}};
        bool panel = box.name != "part";
        Json component =
            panel
                ? Json{{"szType", "UIPanel"}, {"nSortOrder", box.sort}, {"nRenderQueue", 1}, {"nStartingRenderQ", 3000}}
                : Widget("UIWidget", box);
        Add(m_window, vec2(0), Json::array({component}));
        Box frame = box;
        frame.name = "Frame";
        if (frame.follows) frame.left = frame.right = frame.top = frame.bottom = 0;
        root["children"] = {{"trn_UIObj", {{"layer", "UI"}, {"children", {{"Frame", Object(frame)}}}}}};
        return root;
    }

private:
    Json Object(const Box& box) {
        Json object = {{"layer", "UI"}};
        if (box.hidden) object["active"] = false;
        Json components = Components(box);
        // Position and turn go to one place only: into the tree for an object without components,
        // else into the settings.
        if (components.empty()) {
            object["at"] = {box.middle.x, box.middle.y, 0};
            object["turn"] = {0, 0, box.turn};
        } else
            Add(box.name, box.middle, components, box.turn);
        if (!box.shows.empty()) object["tag"] = box.shows;
        // `component` outlives each round, so a value belongs to the component named last:
        // "TweenAlpha", "from=0" gives TweenAlpha {from: 0}. Naming a component again keeps the
        // values it has.
        for (std::string component; auto& word : box.with) {
            if (size_t is = word.find('='); is != word.npos)
                object[component][word.substr(0, is)] = Value(word.substr(is + 1));
            else if (!object.contains(component = word))
                object[component] = Json::object();
        }
        Json* holder = &object; // of what is inside; the cells of a list lie in a grid that starts at the first one
        if (box.flow == Box::Flow::List && !box.inside.empty()) {
            // The grid takes the size and place of the first cell. Its distances are counted from
            // the list's edges: in a list 400 wide, a cell 100 wide with its middle at -150 gets
            // left = (400 - 100) / 2 - 150 = 0.
            Box grid = box.inside[0];
            grid.name = box.name + "_Grid";
            grid.follows = box.follows; // however large the list gets, it begins at its top left corner
            grid.left = (box.room.x - grid.room.x) / 2 + grid.middle.x;
            grid.top = (box.room.y - grid.room.y) / 2 - grid.middle.y;
            Add(grid.name, grid.middle, Json::array({Widget("UIWidget", grid)}));
            object["children"][grid.name] = {{"layer", "UI"}};
            // From here on `object` changes only through `holder`, which keeps the pointer good.
            holder = &object["children"][grid.name];
        }
        for (Box inner : box.inside) {
            // Cells are now seen from the grid, so the first one lands at 0,0. With the first at
            // -150, a cell at -50 moves to 100. The loop copies each box for this.
            if (holder != &object) inner.middle -= box.inside[0].middle;
            // Settings find their object by its name alone, without a path, so a name may occur
            // only once in a window.
            if (!m_names.insert(inner.name).second)
                throw std::runtime_error(Format("line {0}: a second {1}", inner.line, inner.name));
            (*holder)["children"][inner.name] = Object(inner);
        }
        return object;
    }

    static Json Value(const std::string& text) { // 0.5, true, 1,1,1 or a word
        // A comma makes it a list: "1,1,1" is read as [1,1,1]. What isn't valid JSON, such as a
        // bare word, gives a discarded value instead of an exception and stays text.
        Json value = Json::parse(text.find(',') == text.npos ? text : "[" + text + "]", nullptr, false);
        return value.is_discarded() ? Json(text) : value;
    }

    // Chooses at most one widget, and the first match wins: a label with a look stays a label. A
    // box that only groups others gets none. One that follows needs a widget, because the anchors
    // are stored there. A button has its UIButton after the widget.
    Json Components(const Box& box) const {
        Json components = Json::array();
        if (box.kind == "lbl")
            components.push_back(Label(box));
        else if (box.kind == "txr" || (box.kind != "pref" && !box.shows.empty()))
            components.push_back(Widget("UITexture", box));
        else if (box.kind == "spr" || !box.look.empty())
            components.push_back(Sprite(box));
        else if (box.kind == "btn" || box.kind == "pref" || box.follows || !box.with.empty()
                 || box.flow == Box::Flow::List)
            components.push_back(Widget("UIWidget", box));
        if (box.kind == "btn")
            components.push_back(
                {{"szType", "UIButton"}, {"szDefaultColor", Tint(box)}, {"szDisabledColor", "6F6A78FF"}});
        return components;
    }

    // With a shade, the gradient carries both colours and the tint stays white. The button's
    // default colour comes from here too, so it agrees with its widget.
    static std::string Tint(const Box& box) { return box.shade.empty() ? box.color : "FFFFFFFF"; }

    static Json Widget(const char* type, const Box& box) {
        Json w = {{"szType", type},
                  {"nPivotSource", 4},
                  {"nWidth", std::lround(box.room.x)},
                  {"nHeight", std::lround(box.room.y)},
                  {"nDepth", box.depth},
                  {"szColorTint", Tint(box)},
                  {"szButtonDisabledColor", "6F6A78FF"}};
        if (!box.shade.empty()) {
            w["bGradient"] = true;
            w["szGradientTop"] = box.color;
            w["szGradientBottom"] = box.shade;
        }
        if (box.follows) {
            Follow(w, "L", "R", box.left, box.right, box.middle.x, box.room.x);
            Follow(w, "B", "T", box.bottom, box.top, box.middle.y, box.room.y);
        }
        return w;
    }
    // Both sides hang on the edge that the box keeps its distance from, or on the middle.
    static void Follow(Json& w, const std::string& low, const std::string& high, std::optional<float> toLow,
                       std::optional<float> toHigh, float middle, float size) {
        auto side = [&w](const std::string& name, float relative, float absolute) {
            w["bAnchor" + name] = true;
            w["fRelative" + name] = relative;
            w["nAbsolute" + name] = std::lround(absolute);
        };
        // With only toHigh = 20 and size 100, the low side gets 1 and -120, the high side 1 and
        // -20. With neither, middle 30 and size 100 give -20 and 80 from the centre. With both
        // distances given, each side keeps its own edge and `size` plays no part, so the box
        // stretches.
        if (toLow)
            side(low, 0, *toLow);
        else if (toHigh)
            side(low, 1, -*toHigh - size);
        else
            side(low, 0.5f, middle - size / 2);
        if (toHigh)
            side(high, 1, -*toHigh);
        else if (toLow)
            side(high, 0, *toLow + size);
        else
            side(high, 0.5f, middle + size / 2);
    }

    static Json Sprite(const Box& box) {
        Json w = Widget("UISprite", box);
        w["nBasicSpriteType"] = 1;
        w["szAtlasName"] = kAtlas;
        w["szSpriteName"] = box.look;
        return w;
    }
    static Json Label(const Box& box) {
        Json w = Widget("UILabel", box);
        w["szFontName"] = box.font;
        w["nFontSize"] = box.fontSize;
        w["nFontStyle"] = box.style;
        w["nAlignment"] = box.align;
        w["nMaxLine"] = box.lines;
        w["nEffectStyle"] = box.effectStyle;
        w["szEffectColor"] = box.effect;
        w["fEffectX"] = w["fEffectY"] = box.effectDistance;
        return w;
    }

    void Add(const std::string& name, vec2 at, Json components, float turn = 0) {
        // Degrees to half the angle in radians, as a quaternion about z wants it: a turn of 90
        // gives 0.707 for both fRotZ and fRotW.
        constexpr float kHalfDegree = 3.14159265f / 360;
        for (auto& component : components) component["szNameSpace"] = "-";
        settings.push_back({{"szPrefabName", m_window},
                            {"szItemName", name},
                            {"fPosX", at.x},
                            {"fPosY", at.y},
                            {"fRotZ", std::sin(turn * kHalfDegree)},
                            {"fRotW", std::cos(turn * kHalfDegree)},
                            {"fScaleX", 1},
                            {"fScaleY", 1},
                            {"fScaleZ", 1},
                            {"ScriptList", components}});
    }

    std::string m_window;
    // Starts with the names that Window uses itself, so no box can take them.
    std::set<std::string> m_names{"trn_UIObj", "Frame"};
};

// Visits a box before its contents, but not the outermost one.
template <class F> void EachBox(Box& box, F f) {
    for (auto& inner : box.inside) {
        f(inner);
        EachBox(inner, f);
    }
}
}

WindowMaker::WindowMaker(std::map<std::string, WindowClass> classes, std::map<std::string, std::string> texts,
                         Style style)
    : m_classes(std::move(classes)), m_texts(std::move(texts)), m_style(std::move(style)) {
    // Keys are in lower case without "UI_": UI_Shop_Row is found as "shop_row". Windows with only
    // a class or only a text are both entered.
    auto place = [&](const std::string& name) {
        if (name.starts_with("UI_")) m_places[ToLower(name.substr(3))] = name;
    };
    for (auto& [name, window] : m_classes) place(name);
    for (auto& [name, text] : m_texts) place(name);
}

WindowMaker WindowMaker::Of(const std::filesystem::path& sources, const std::filesystem::path& assets) {
    std::map<std::string, std::string> texts;
    for (auto& entry : std::filesystem::recursive_directory_iterator(assets / "layouts")) {
        auto text = entry.path().extension() == ".layout" ? ReadFile(entry.path()) : std::nullopt;
        if (!text || text->empty()) continue; // empty: about to be written
        texts[entry.path().stem().string()] = ByteView(*text).text();
    }
    return WindowMaker(FindWindows(sources), texts, Style::Of(assets));
}

// A written text goes before the automatic one, so a class without a text still has a layout.
std::string WindowMaker::Text(const std::string& window) const {
    if (auto text = m_texts.find(window); text != m_texts.end()) return text->second;
    if (auto declared = m_classes.find(window); declared != m_classes.end()) return AutomaticLayout(declared->second);
    throw std::runtime_error("there is no window " + window);
}

// The class's own template, or that of the look which the place asks for: pref_FrameWork_Button_TypeC_Buy.
std::string WindowMaker::TemplateFor(const std::string& place, const std::string& className) const {
    const size_t type = place.find("_Type");
    // Six characters are "_Type" and its letter. The example above asks for the class's name with
    // "_TypeC" added, and falls back to the plain class if no text is called so.
    const std::string look = className + (type == place.npos ? "" : place.substr(type, 6));
    return m_texts.contains(look) ? look : className;
}

// Of what it shows, or else of the window with the longest name that its own one begins with: pref_Shop_Row07 is for
// UI_Shop_Row.
vec2 WindowMaker::SizeFor(const Box& place) {
    const std::string& name = place.shows.empty() ? place.name : place.shows;
    std::string rest = ToLower(name.substr(name.find('_') + 1)), best;
    // "shop_row07" begins with both "shop" and "shop_row"; the longer one wins, whatever the order
    // of the map.
    for (auto& [known, window] : m_places)
        if (rest.starts_with(known) && known.size() > best.size()) best = known;
    if (best.empty()) return vec2(0);
    const Window& window = Get(m_places[best]);
    // Only a part has a size of its own to give. A window that is still being arranged, because it
    // holds itself directly or through others, counts as unknown too; this ends the circle.
    return window.arranged && window.box.name == "part" ? window.box.room : vec2(0);
}

Box WindowMaker::Read(const std::string& name) const {
    Box box = ReadLayout(Text(name), m_style);
    // Without a class, nothing is checked and no fields are left over.
    auto declared = m_classes.find(box.of.empty() ? name : box.of);
    std::vector<std::string> fields; // that the text has not named yet
    if (declared != m_classes.end()) fields = declared->second.fields;
    // The Writer makes this object for every window, so no text has to name it.
    std::erase(fields, "trn_UIObj");
    std::map<std::string, int> unnamed;
    Box* rest = nullptr;
    // Completes one box and strikes its name off `fields`. Erasing nothing means that the class
    // doesn't bind it or that an earlier box took it. Unnamed boxes are numbered by their word:
    // row1, row2. "rest" has to be recognized before its number is added.
    auto check = [&](Box& b) {
        if (b.unnamed) {
            if (b.name == "rest") rest = &b;
            b.name += std::to_string(++unnamed[b.name]);
        } else if (std::ranges::find(kPrefixes, b.kind) != std::end(kPrefixes) && declared != m_classes.end()
                   && !std::erase(fields, b.name)) {
            throw std::runtime_error(
                Format("line {0}: {1} binds no {2}, or it stands there twice", b.line, declared->first, b.name));
        }
        // A place whose text names no template gets the one for the class that its declaration
        // tells.
        if (declared != m_classes.end() && b.shows.empty() && declared->second.places.contains(b.name))
            b.shows = TemplateFor(b.name, declared->second.places.at(b.name));
    };
    EachBox(box, check);
    if (fields.empty()) return box;
    Box others = ReadLayout(AutomaticRest(fields), m_style);
    // Uses the same counters as the first pass, so the numbers go on and the added boxes don't
    // repeat names of the text.
    EachBox(others, check);
    if (rest) {
        // `rest` points into box.inside, which must not grow before this.
        rest->inside = others.inside;
    } else { // code may use them, nobody sees them
        others.name = "Unused";
        others.hidden = true;
        // A place of its own keeps it out of the flow, so the visible boxes don't move for it.
        others.at = vec2(0);
        box.inside.push_back(others);
    }
    return box;
}

const WindowMaker::Window& WindowMaker::Get(const std::string& name) {
    // The entry is made before the window is read, so that a nested call for the same name finds
    // it instead of starting again. `window` is held while such calls add entries, so m_windows
    // must be a container that doesn't move its elements.
    auto [entry, isNew] = m_windows.try_emplace(name);
    Window& window = entry->second;
    if (!isNew) return window; // not arranged yet, if it holds a place for its like
    try {
        window.box = Read(name);
        Arrange(window.box, [this](const Box& place) { return SizeFor(place); });
    } catch (const std::runtime_error& e) {
        // Each window on the way puts its name in front, so an error in a nested one shows the
        // path to it.
        throw std::runtime_error(name + (m_texts.contains(name) ? ".layout, " : ", made by itself, ") + e.what());
    }
    window.arranged = true;
    return window;
}

// Covers windows known from a class, a text or both, each once and in the order of names.
WindowMaker::Made WindowMaker::Make() {
    std::set<std::string> names;
    for (auto& [name, declared] : m_classes) names.insert(name);
    for (auto& [name, text] : m_texts) names.insert(name);
    Json templates = Json::object();
    UITemplate::UIList list;
    list.uiObjectzz.clear(); // empty, not null
    list.uiAtlasz.clear();
    list.uiDecalTextureAtlas.clear();
    for (auto& name : names) {
        Writer writer(name);
        // Must come before the settings are used, since this call fills them.
        templates[name] = writer.Window(Get(name).box);
        UITemplate::UIJsonConverter converter;
        converter.Load(record::ParseJson(Json{{"objects", writer.settings}}.dump()));
        // Here the key is in lower case, "ui_shop_textasset" for UI_Shop, while the templates keep
        // the name as it is written.
        list.uiObjectzz[ToLower(name) + "_textasset"] = converter.m_listUIObject;
    }
    return {templates, UITemplate::UISerializer::Serialize(list)};
}

// Writes C++ source that only declares the Add_ functions; each needs its definition elsewhere, or
// the program that uses the table doesn't link. Rows follow the sorted map, so the same classes
// give the same text.
std::string WindowMaker::Table() const {
    std::string declarations, rows;
    for (auto& [name, declared] : m_classes) {
        if (!declared.byName) continue;
        declarations += "UI_Base& Add_" + name + "(GameObject&);\n";
        rows += "    {\"" + name + "\", Add_" + name + "},\n";
    }
    return "// Written by make_layouts.\n#include \"ui/window_table.h\"\nnamespace KVR7 {\n" + declarations
           + "static constexpr WindowClass kAll[] = {\n" + rows
           + "};\nstd::span<const WindowClass> AllWindows() { return kAll; }\n}\n";
}
