/*
 * Puts messages in a queue under one process-wide lock and lets the outermost writer drain it, to
 * the error stream first and then to the listeners. A write made from inside a listener finds the
 * drain running, leaves its message in the queue and returns, so deliveries do not nest. Listeners
 * join and leave under the same lock, which is recursive because they may do so while they are
 * being called.
 */
#include "engine/base/Console.h"

#include <algorithm>
#include <cstdio>
#include <deque>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/base/CallStack.h"

namespace Engine {
namespace {

struct Hub {
    std::recursive_mutex mutex;
    std::vector<ConsoleListener*> listeners;
    std::deque<ConsoleMessage> waiting;
    bool delivering = false;
    bool echo = true;
};

Hub& TheHub() {
    // Never deleted, so that destructors of other statics can still write or unregister at exit.
    static auto* hub = new Hub;
    return *hub;
}

std::string StackText() {
    std::string text;
    for (const StackFrame& frame : CaptureCallStack(2)) text += (text.empty() ? "" : "\n") + frame.function;
    return text;
}

}  // namespace

std::string_view NameOf(MessageType type) {
    // Indexed by the enum's value, so the order must match MessageType: Warning is 2 and picks the
    // third name.
    constexpr std::string_view Names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
    return Names[static_cast<int>(type)];
}

void Console::Write(MessageType type, std::string text) {
    ConsoleMessage written{std::move(text), type == MessageType::Log ? "" : StackText(), type};
    Hub& hub = TheHub();
    const std::lock_guard lock(hub.mutex);
    hub.waiting.push_back(std::move(written));
    // Only this same thread, further up its stack, can have set the flag: other threads wait at
    // the lock.
    if (std::exchange(hub.delivering, true)) return;
    for (; !hub.waiting.empty(); hub.waiting.pop_front()) {
        const ConsoleMessage& message = hub.waiting.front();
        if (hub.echo) std::fputs(fmt::format("[{}] {}\n", NameOf(message.type), message.text).c_str(), stderr);
        // Walks a copy, because a listener may add or remove listeners; the check below skips one
        // that went away meanwhile.
        for (ConsoleListener* listener : std::vector(hub.listeners)) {
            if (std::ranges::count(hub.listeners, listener) == 0) continue;
            try {
                listener->hear_(message);
            } catch (...) {
                // Reporting it here would call the same listener again, without end.
                std::fputs("[Exception] A console listener failed\n", stderr);
            }
        }
    }
    hub.delivering = false;
}

void Console::SetEcho(bool echo) {
    const std::lock_guard lock(TheHub().mutex);
    TheHub().echo = echo;
}

ConsoleListener::ConsoleListener(std::function<void(const ConsoleMessage&)> hear) : hear_(std::move(hear)) {
    const std::lock_guard lock(TheHub().mutex);
    TheHub().listeners.push_back(this);
}

ConsoleListener::~ConsoleListener() {
    const std::lock_guard lock(TheHub().mutex);
    std::erase(TheHub().listeners, this);
}

}  // namespace Engine
