// The windows of the game, as their classes declare them: all that derive from UI_Base, with what they bind. The texts
// of the sources are read, not compiled: layouts are there before the client builds, and while a part of it does not.
#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

struct WindowClass {
    std::string name;
    std::vector<std::string> bases;  // the nearest first
    std::vector<std::string> fields; // "lbl_Title", in the order of their declaration, after those of the bases
    std::map<std::string, std::string> places; // "pref_Row01" -> the class of the window that is loaded there
    bool byName = false;                       // WINDOW(...) stands in its source: the game can make it by its name
    bool Is(const std::string& base) const;
};

std::map<std::string, WindowClass> FindWindows(const std::filesystem::path& sources); // a folder or a file
