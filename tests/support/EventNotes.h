#pragma once

#include <fmt/format.h>

#include <string>
#include <vector>

#include "core/events/EventCenter.h"

namespace Game {

/// Writes down which events are raised, in their order. A fixture derives from it, beside its `EngineTest`.
class EventNotes {
protected:
    using Lines = std::vector<std::string>;

    /// Each raise is noted under the event's name, or as the word.
    template <class... Args>
    void Note(GameEvent<Args...> event, const std::string& word = "") {
        const auto note = [this, line = word.empty() ? event.name : word](const Args&...) { heard_.push_back(line); };
        EventCenter::Instance().AddEventListener(event, Bind(listening_, note));
    }
    /// The same, followed by those of the event's arguments that are numbers or texts.
    template <class... Args>
    void NoteAll(GameEvent<Args...> event, const std::string& word) {
        const auto note = [this, word](const Args&... args) { heard_.push_back((word + ... + Spell(args))); };
        EventCenter::Instance().AddEventListener(event, Bind(listening_, note));
    }
    /// Each call notes the word.
    Delegate<> Noting(const std::string& word) {
        return Bind(listening_, [this, word] { heard_.push_back(word); });
    }
    /// Since the last call.
    Lines Heard() { return std::exchange(heard_, {}); }

    Lines heard_;

private:
    template <class T>
    static std::string Spell(const T& value) {
        if constexpr (std::is_enum_v<T> || std::is_same_v<T, bool>) {
            return fmt::format(" {}", static_cast<int>(value));
        } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
            return fmt::format(" {}", value);
        } else {
            return "";
        }
    }

    Scope listening_;
};

}  // namespace Game
