// Words like "::cash 500" that developers type into the chat. The service asks for them only if a setting says so.
#pragma once
#include "request.h"

namespace Link {

struct DeveloperWord {
    Request& req;
    _MissionLib::Linker& host;
    UserData& my;
    std::filesystem::path folder;   // for files; empty: none are written
    std::vector<std::string> words; // the line
    bool Do();                      // false: it is none, or lacks its numbers
};
}
