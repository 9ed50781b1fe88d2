// Layout texts: what stands where in a window. docs/layouts.md tells how to write them.
#pragma once
#include <filesystem>
#include <functional>
#include <glm/vec2.hpp>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

using glm::vec2;

// An object of a window, and what is in it. Lengths are units of the design size.
struct Box {
    std::string name;
    std::string kind;     // the prefix of the name: "lbl", "btn" ...
    bool unnamed = false; // what stands in the place of its name is a word: "row", "card"
    int line = 0;

    // As the text says it
    vec2 size{0, 0};                               // 0: as the contents or the room ask for
    std::optional<float> left, right, top, bottom; // distance from that edge of what is around it
    std::optional<vec2> at;                        // its middle, seen from the middle of what is around it; y up
    enum class Flow { Column, Row, Lines, List } flow = Flow::Column; // of what is in it and has no place of its own
    float gap = 0, pad = 0;
    bool hidden = false;
    int depth = 0, sort = 0;
    std::string of;                              // the class of the window, if it is not called like the text
    std::string shows;                           // of a place: the template that is loaded into it; else a picture
    std::vector<std::string> with;               // more components, each followed by its values: "TweenAlpha", "from=0"
    float turn = 0;                              // degrees, to the left
    std::string look, color = "FFFFFFFF", shade; // a sprite's name; "RRGGBBAA", and from top to bottom to this one
    std::string font, effect = "00000000";
    int fontSize = 24, align = 0, style = 0, effectStyle = 0, lines = 0;
    float effectDistance = 1;

    std::vector<Box> inside;

    // As it comes out
    vec2 middle{0, 0}, room{0, 0}; // seen from the middle of what is around it; its size
    bool follows = false;          // hangs on the edges around it, whose distance is known only in the game
    bool IsPlaced() const { return left || right || top || bottom || at; }
};

// What layouts can use: words that stand for others (assets/layouts/words.txt), pictures (assets/pictures/widgets.json)
// and typefaces (assets/fonts.json). A word called like a kind of box stands before its own ones.
struct Style {
    std::map<std::string, std::vector<std::string>> words;
    std::set<std::string> pictures, typefaces;
    static Style Of(const std::filesystem::path& assets);
    void ReadWords(const std::string& text);
};

// The first line is the window itself: screen, popup or part. Throws std::runtime_error with the number of a line that
// it can't read. `size` tells how large the window is that a place like "pref_Shop_Row" is for; nothing: it is not
// known.
Box ReadLayout(const std::string& text, const Style&);
void Arrange(Box& window, const std::function<vec2(const Box& place)>& size);
