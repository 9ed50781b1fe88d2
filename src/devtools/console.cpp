/*
 * Runs typed commands and keeps a bounded list of messages for display. RunCommand hands a line to
 * the test commands first, then looks up its first word among the registered ones, whose names are
 * stored in lower case. Output from commands and from Log meets in Add, which keeps the line
 * count. ConsoleHistory separately holds typed lines and a cursor that wraps around.
 */
#include "console.h"
#include "core/clock.h"
#include "engine/drawing/stage.h"
#include "test_console_cmd.h"

namespace QorvDevConsole {
using namespace KVR7;

Console::Console(bool defaultCommands) {
    if (!defaultCommands) return;
    // These functions hold `this`, so the console must stay at its address.
    AddCommands({{"Help", "Displays all available commands", [this] { Help(); }},
                 {"SetFov", "Changes the FOV. Example: setfov 80", [this](const std::string& fov) { SetFov(fov); }},
                 {"exit", "Exits the game", [] { World::Current()->quit = true; }}});
}

void Console::AddCommands(std::initializer_list<ConsoleMethod> more) {
    // Items of an initializer_list are const, hence the copy that can be changed and moved.
    for (auto command : more) {
        command.name = ToLower(command.name);
        if (!std::ranges::count(commands, command.name, &ConsoleMethod::name)) commands.push_back(std::move(command));
    }
}

bool Console::RemoveCommand(std::string commandName) {
    if (commandName.empty()) {
        Log::Error("Cannot remove empty command name from console");
        return false;
    }
    // Stored names are compared without the spaces typed here: "Set Fov" removes "setfov".
    std::erase(commandName, ' ');
    return std::erase_if(commands, [&](auto& command) { return command.name == ToLower(commandName); });
}

void Console::RunCommand(const std::string& szTheCmd) {
    if (szTheCmd.empty()) return;
    // The test commands get the words as typed; everything below sees lower case, values included.
    _TestConsoleCmd::Instance()->DoCmdMain(Split(szTheCmd, ' '));

    const auto szLine = ToLower(szTheCmd);
    Add(szLine, LogType::Log);
    const size_t nSpace = szLine.find(' ');
    const auto found = std::ranges::find(commands, szLine.substr(0, nSpace), &ConsoleMethod::name);
    if (found == commands.end()) return;
    const auto method = found->method; // it may change the commands
    const bool bHasRest = nSpace != szLine.npos;
    // Index 1 is the function that takes a value. "SetFov 80" gives "setfov" and "80"; "help "
    // with a trailing space counts as having a value and throws.
    if (bHasRest != (method.index() == 1))
        throw std::invalid_argument(Format(bHasRest ? "{0} takes no value" : "{0} needs a value", found->name));
    if (bHasRest)
        std::get<1>(method)(szLine.substr(nSpace + 1));
    else
        std::get<0>(method)();
}

void Console::Log(std::string_view message, LogType type) {
    // Indexed by the value of `type`, so the order must match LogType.
    constexpr const char* kTypes[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    const Calendar now(Clock::Local());
    Add(Format("{0:D2}:{1:D2}:{2} - {3}", now.hour, now.minute, kTypes[int(type)], message), type);
}

void Console::Add(std::string message, LogType type) {
    // Counted before the message is moved away. totalLines does not shrink when an old entry is
    // dropped.
    const int lines = 1 + int(std::ranges::count(message, '\n'));
    totalLines += lines;
    if (messages.size() == kKept) messages.pop_front();
    messages.push_back({std::move(message), type, lines});
}

void Console::Help() {
    std::string szText = "AVAILABLE COMMANDS:";
    for (auto& command : commands) szText += Format("\n{0} - {1}", command.name, command.help);
    Add(szText, LogType::Log);
}

void Console::SetFov(const std::string& fov) {
    const float fDegrees = ParseNumber<float>(fov).value_or(0);
    // Text that is no number becomes 0 and is refused; the negated form refuses NaN too.
    if (!(fDegrees >= 50 && fDegrees <= 130)) return Log("New FOV out of range: 50-130", LogType::Error);
    Ref<Camera>(Camera::Main(*World::Current()))->fieldOfView = fDegrees;
}

void Console::Tell(bool paused) const {
    // Walks a copy, so a listener may change OnPause while it is being called.
    for (auto& hear : std::vector(OnPause)) hear(paused);
}

void ConsoleHistory::AddHistory(std::string command) {
    if (Count() == maxHistory) {
        previousCommands.erase(previousCommands.begin());
        // With room for three, a fourth line drops the oldest and leaves the cursor at 3, just
        // past the newest.
        currentCommand = maxHistory - 1;
    }
    previousCommands.push_back(std::move(command));
    ++currentCommand;
}
std::string ConsoleHistory::GoForward() {
    if (previousCommands.empty()) return {};
    // After a, b and c the cursor is at 3, so calls give c, b, a and then c again.
    if (--currentCommand < 0) currentCommand = Count() - 1;
    return previousCommands[currentCommand];
}
std::string ConsoleHistory::GoBack() {
    if (previousCommands.empty()) return {};
    // The cursor may already stand at Count(), so going on from there also wraps to the oldest
    // line.
    if (++currentCommand >= Count()) currentCommand = 0;
    return previousCommands[currentCommand];
}
}
