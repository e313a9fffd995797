#pragma once

#include <fmt/core.h>

#include <functional>
#include <string>
#include <string_view>

namespace Engine {

enum class MessageType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

std::string_view NameOf(MessageType type);

struct ConsoleMessage {
    std::string text;
    std::string stack;  ///< one function to a line; empty for plain messages
    MessageType type = MessageType::Log;
};

/// Where every failure and note of the program goes: to the error stream and to listeners. It is the one service that
/// any thread may call, and it outlasts a run.
namespace Console {

void Write(MessageType type, std::string text);

template <class... Args>
void Log(fmt::format_string<Args...> format, Args&&... args) {
    Write(MessageType::Log, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... args) {
    Write(MessageType::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... args) {
    Write(MessageType::Error, fmt::format(format, std::forward<Args>(args)...));
}

/// Whether messages are printed to the error stream; on at the start.
void SetEcho(bool echo);

}  // namespace Console

/// Hears the console for as long as it exists. It is called on the thread that wrote, one message at a time; what it
/// writes itself is delivered afterwards.
class ConsoleListener {
public:
    explicit ConsoleListener(std::function<void(const ConsoleMessage&)> hear);
    ConsoleListener(const ConsoleListener&) = delete;
    ConsoleListener& operator=(const ConsoleListener&) = delete;
    ~ConsoleListener();

private:
    friend void Console::Write(MessageType, std::string);
    std::function<void(const ConsoleMessage&)> hear_;
};

}  // namespace Engine
