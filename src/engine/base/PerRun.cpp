#include "engine/base/PerRun.h"

#include <algorithm>
#include <vector>

#include "engine/base/Guard.h"
#include "engine/base/Object.h"

namespace Engine {
namespace {

struct Entry {
    void (*release)();
    void (*remove)();
};

std::vector<Entry>& Entries() {
    static auto* entries = new std::vector<Entry>;
    return *entries;
}

}  // namespace

void Detail::RegisterPerRun(void (*release)(), void (*remove)()) {
    Entries().push_back({release, remove});
}

void EndRun() {
    // Hooks and destructors may bring further states into being; those are released before anything else is deleted.
    auto& entries = Entries();
    while (!entries.empty()) {
        const auto held = std::find_if(entries.rbegin(), entries.rend(), [](Entry entry) { return entry.release; });
        if (held != entries.rend()) {
            Guard(std::exchange(held->release, nullptr));
        } else {
            const auto remove = entries.back().remove;
            entries.pop_back();
            remove();
        }
        Graveyard::FreeMemory();
    }
}

}  // namespace Engine
