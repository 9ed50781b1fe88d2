// The developers' command line: what it has said, what it can do, and what was typed into it. viewer.h shows it.
#pragma once
#include "app/client.h"
#include "engine/platform/log.h"
#include <deque>
#include <variant>
#include <vector>

namespace QorvDevConsole {
using engine::LogType;

struct LogMessage {
    std::string message;
    LogType type;
    int lines;
};

struct ConsoleMethod {
    std::string name, help;
    std::variant<std::function<void()>, std::function<void(const std::string& szRestOfLine)>> method;
};

class Console {
public:
    static constexpr size_t kKept = 300; // entries: the game runs for days
    std::deque<LogMessage> messages;     // the oldest first
    int64_t totalLines = 0;              // ever added
    std::vector<std::function<void(bool paused)>> OnPause;

    explicit Console(bool defaultCommands);
    Console(const Console&) = delete;
    void AddCommands(std::initializer_list<ConsoleMethod>); // a name that is taken stays as it is
    bool RemoveCommand(std::string commandName);
    void RunCommand(const std::string& szTheCmd); // throws when the words do not fit their command
    void Log(std::string_view message, LogType);
    void Pause() { Tell(true); }
    void UnPause() { Tell(false); }

private:
    void Help();
    void SetFov(const std::string& fov);
    void Add(std::string message, LogType);
    void Tell(bool paused) const;
    std::vector<ConsoleMethod> commands;
};

class ConsoleHistory {
public:
    explicit ConsoleHistory(int max) : maxHistory(max) {}
    void AddHistory(std::string command);
    std::string GoForward(); // to older lines, and round
    std::string GoBack();

private:
    int Count() const { return int(previousCommands.size()); }
    int maxHistory, currentCommand = 0;
    std::vector<std::string> previousCommands;
};
}
