/*
 * Counts live listeners over the whole table, where an empty slot adds nothing, and turns removal
 * from an empty slot into an exception.
 */
#include "core/events/EventCenter.h"

#include <fmt/core.h>

#include <stdexcept>

namespace Game {

int EventCenter::ListenerCount() const {
    int count = 0;
    for (const auto& entry : _eventTable) count += entry ? entry->ListenerCount() : 0;
    return count;
}

void EventCenter::CheckEventListener(int id, const char* name) const {
    if (!_eventTable[id]) throw std::logic_error(fmt::format("错误，指定的事件ID不存在：{0}", name));
}

}  // namespace Game
