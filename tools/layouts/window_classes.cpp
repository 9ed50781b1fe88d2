/*
 * Finds windows by reading C++ sources as plain tokens, without parsing the language. Tokens cuts
 * a text into words and signs; Read walks them with a stack of open braces, to know which class a
 * binding macro stands in, and notes what it finds in one map that is shared by the files.
 * FindWindows resolves inheritance with AddBases only after the last file, since a base may stand
 * in a file that is read later than the class deriving from it. What turns out to derive from
 * UI_Base is returned, with inherited fields and places filled in.
 */
#include "window_classes.h"
#include "core/files.h"
#include "core/text.h"
#include <algorithm>

bool WindowClass::Is(const std::string& base) const { return std::ranges::find(bases, base) != bases.end(); }

namespace {

// The words and signs of a source text, with its plain literals; without comments and what the preprocessor gets.
std::vector<std::string_view> Tokens(std::string_view text) {
    // Views into the caller's text, which has to live as long as they are used.
    std::vector<std::string_view> tokens;
    auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    // Drops everything through the next `end`, or the whole remaining text if there is none, so
    // the loop below comes to its end with an unclosed comment too.
    auto skip = [&](std::string_view end, size_t from) {
        size_t at = text.find(end, from);
        text.remove_prefix(at == text.npos ? text.size() : at + end.size());
    };
    bool lineBegins = true;
    while (!text.empty()) {
        char c = text[0];
        if (std::isspace(static_cast<unsigned char>(c))) {
            lineBegins |= c == '\n';
            text.remove_prefix(1);
            continue;
        }
        if (text.starts_with("//")) {
            skip("\n", 0);
            lineBegins = true;
        } else if (text.starts_with("/*")) {
            skip("*/", 2);
        } else if (c == '#' && lineBegins) {
            // A directive goes on while its line ends with a backslash. The last newline stays in
            // the text, and so marks the next line's beginning.
            size_t end = text.find('\n');
            while (end != text.npos && text[end - 1] == '\\') end = text.find('\n', end + 1);
            text.remove_prefix(std::min(end, text.size()));
        } else if (text.starts_with("R\"")) {
            // The closing sign is built from the opening one: R"x( ends at )x". Raw strings give
            // no token.
            skip(")" + std::string(text.substr(2, text.find('(') - 2)) + "\"", 2);
        } else if (c == '"' || c == '\'') {
            // A backslash takes the next character with it, so an escaped quote doesn't end the
            // literal.
            size_t end = 1;
            while (end < text.size() && text[end] != c) end += text[end] == '\\' ? 2 : 1;
            tokens.push_back(text.substr(0, end)); // with its first quote
            text.remove_prefix(std::min(end + 1, text.size()));
        } else {
            // "::" is one token, which lets Read tell it from the ":" before a list of bases.
            // Other signs come singly, so ">>" closes two template levels. The quote in 1'000
            // belongs to the number and opens no literal.
            size_t end = text.starts_with("::") ? 2 : 1;
            while (isWord(c) && end < text.size() && (isWord(text[end]) || (text[end] == '\'' && std::isdigit(c))))
                ++end;
            tokens.push_back(text.substr(0, end));
            text.remove_prefix(end);
            lineBegins = false;
        }
    }
    return tokens;
}

constexpr std::string_view kDeclarations[] = {"BOUND", "BOUND_LIST", "SUB", "SUB_LIST"};

void Read(std::string_view text, std::map<std::string, WindowClass>& classes) {
    const auto tokens = Tokens(text);
    // Gives an empty token past the end, so looking ahead needs no checks of its own.
    auto at = [&](size_t i) { return i < tokens.size() ? tokens[i] : std::string_view(); };
    std::vector<WindowClass*> open; // the braces around this token; null: not those of a class
    for (size_t i = 0; i < tokens.size(); ++i) {
        if (at(i) == "{") {
            open.push_back(nullptr);
        } else if (at(i) == "}") {
            if (!open.empty()) open.pop_back();
        } else if ((at(i) == "class" || at(i) == "struct") && (i == 0 || at(i - 1) != "enum")) {
            while (at(i + 2) == "::") i += 2; // Outer::Inner goes by its own name, as if it stood inside
            std::string name(at(++i));
            if (at(i + 1) == "final") ++i;
            if (at(i + 1) != ":" || at(i + 2) == ":") continue; // not "struct UI_Shop::Row"
            auto& added = classes[name];
            // A new declaration replaces bases, fields and places but keeps byName, because
            // WINDOW(...) may have been read before the class.
            added = {name, {}, {}, {}, added.byName};
            int depth = 0; // of template arguments
            for (i += 2; i < tokens.size() && at(i) != "{"; ++i) {
                depth += (at(i) == "<") - (at(i) == ">");
                bool last = at(i + 1) == "<" || at(i + 1) == "," || at(i + 1) == "{";
                // A base is the last word before "<", "," or "{" outside template arguments:
                // "public UI_Base, Bound<UI_Shop> {" gives UI_Base and Bound, but neither "public"
                // nor UI_Shop.
                if (depth == 0 && last && at(i) != ">") added.bases.emplace_back(at(i));
            }
            // The loop stopped at the class's "{", which is thus counted here and not as a plain
            // brace. The pointer stays good while classes are added, as a std::map doesn't move
            // its elements.
            open.push_back(&added);
        } else if (at(i) == "WINDOW" && at(i + 1) == "(") {
            classes[std::string(at(i + 2))].byName = true;
        } else if (at(i + 1) == "(" && std::ranges::find(kDeclarations, at(i)) != std::end(kDeclarations)) {
            const auto macro = at(i), type = at(i + 2);
            std::vector<std::string> names;
            for (i += 3; i < tokens.size() && at(i) != ")"; ++i) {
                // Literals stand for names that NumberedNames spells out. Bare words count only
                // outside the _LIST macros; SUB swaps their first three characters for "pref_".
                if (at(i).starts_with('"'))
                    std::ranges::copy(NumberedNames(at(i).substr(1)), std::back_inserter(names));
                else if (at(i) != "," && !macro.ends_with("_LIST"))
                    names.push_back(macro == "SUB" ? "pref_" + std::string(at(i).substr(3)) : std::string(at(i)));
            }
            // The innermost class around the macro owns the names; braces of functions and of
            // structs without bases are passed over.
            auto owner = std::ranges::find_if(open.rbegin(), open.rend(), [](auto* c) { return c; });
            if (owner == open.rend()) continue;
            for (auto& name : names) {
                (*owner)->fields.push_back(name);
                if (macro.starts_with("SUB")) (*owner)->places[name] = type;
            }
        }
    }
}

// Adds to `window` what `from` declares and inherits, going up before it appends the own fields,
// so those of the bases come first. `window` must be a fresh object outside `classes`, because it
// grows while `from` is being walked. The limit of 100 bases ends a circle of classes, which would
// otherwise recurse forever.
void AddBases(const std::map<std::string, WindowClass>& classes, WindowClass& window, const WindowClass& from) {
    if (window.bases.size() > 100) throw std::runtime_error("class " + window.name + " derives from itself");
    for (auto& base : from.bases) {
        window.bases.push_back(base);
        if (auto known = classes.find(base); known != classes.end()) AddBases(classes, window, known->second);
    }
    window.fields.insert(window.fields.end(), from.fields.begin(), from.fields.end());
    window.places.insert(from.places.begin(), from.places.end());
}
}

std::map<std::string, WindowClass> FindWindows(const std::filesystem::path& sources) {
    std::map<std::string, WindowClass> classes, windows;
    auto read = [&](const std::filesystem::path& file) {
        if (auto text = ReadFile(file)) Read(ByteView(*text).text(), classes); // somebody may just have renamed it
    };
    if (std::filesystem::is_directory(sources)) {
        for (auto& entry : std::filesystem::recursive_directory_iterator(sources))
            if (auto end = entry.path().extension(); end == ".h" || end == ".cpp") read(entry.path());
    } else {
        read(sources);
    }
    classes["UI_BaseSingleObject"].bases = {"UI_Base"}; // its source says so only in a template's argument
    classes["UI_BaseSingleRenderModel"].bases = {"UI_BaseRenderModel"};
    for (auto& [name, declared] : classes) {
        WindowClass window{name, {}, {}, {}, declared.byName};
        AddBases(classes, window, declared);
        // Classes whose names begin with UI_Base serve as bases only and are left out.
        if (window.Is("UI_Base") && !name.starts_with("UI_Base")) windows[name] = window;
    }
    return windows;
}
