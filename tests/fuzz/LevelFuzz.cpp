#include <algorithm>
#include <cstdint>
#include <cstdlib>

#include "formats/LevelData.h"

// What has passed the check can be indexed by any cell, and each of its entrances has an exit.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace Game;
    const auto level = ReadLevel({reinterpret_cast<const char*>(data), size}, [](int id) { return id > 0; });
    if (!level) return 0;
    if (level->GridDatas.size() != CELL_COUNT || level->ElementDatas.size() != CELL_COUNT) std::abort();
    const auto entrances = std::ranges::count_if(level->GridDatas, [](int kind) {
        return kind == static_cast<int>(GridType::PortalEnter) || kind == static_cast<int>(GridType::GateEnter);
    });
    if (entrances != std::ssize(PassagesOf(level->GridDatas))) std::abort();
    return 0;
}
