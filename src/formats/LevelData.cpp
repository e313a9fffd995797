/*
 * Reads level files and gives their faults a text and a line. ReadLevel parses the text, maps it
 * to LevelData and runs CheckLevel; the first step that fails ends it. The parsed JSON is kept
 * until then because LevelData holds no line numbers. PassagesOf relies on the order in which
 * CellsOfType lists the cells.
 */
#include "formats/LevelData.h"

#include <fmt/core.h>

#include <algorithm>

#include "config/MatchTables.h"
#include "engine/json/Json.h"

namespace Game {
namespace {

/// From left to right, and within a column from the top.
std::vector<Cell> CellsOfType(std::span<const int> gridDatas, GridType type) {
    std::vector<Cell> cells;
    for (int col = 0; col < MAX_COL; ++col) {
        for (int row = 0; row < MAX_ROW; ++row) {
            // The index is not tested, so the layer must hold all CELL_COUNT numbers.
            if (gridDatas[Cell{row, col}.Index()] == static_cast<int>(type)) cells.push_back({row, col});
        }
    }
    return cells;
}

}  // namespace

std::string LevelFilePath(int fileNumber) {
    return fmt::format("{}Level{}.json", LEVEL_ROOT_PATH, fileNumber);
}

std::vector<Passage> PassagesOf(std::span<const int> gridDatas) {
    std::vector<Passage> passages;
    const auto pair = [&](const std::vector<Cell>& enters, const std::vector<Cell>& getouts) {
        for (std::size_t i = 0; i < std::min(enters.size(), getouts.size()); ++i)
            passages.push_back({enters[i], getouts[i]});
    };
    pair(CellsOfType(gridDatas, GridType::PortalEnter), CellsOfType(gridDatas, GridType::PortalGetout));
    std::vector<Cell> gateGetouts = CellsOfType(gridDatas, GridType::GateGetout);
    // Exits now run from right to left and from the bottom up. With entrances in columns 2 and 3
    // and exits in 8 and 9, 2 leads to 9 and 3 to 8.
    std::ranges::reverse(gateGetouts);
    pair(CellsOfType(gridDatas, GridType::GateEnter), gateGetouts);
    return passages;
}

int LevelFault::LineIn(const Json::Value& file) const {
    const Json::Value* value = file.Find(member);
    if (!value) return file.Line();
    // A layer of the wrong size has a fault without a cell, and so gets the line of the layer.
    if (const auto* layer = value->AsArray(); layer && cell && std::cmp_less(cell->Index(), layer->size())) {
        return (*layer)[cell->Index()].Line();
    }
    const Json::Value* entry = value->Find(key);
    return (entry ? entry : value)->Line();
}

bool IsPieceOrGrass(int elementId) {
    const auto row = ElementCfgManager::Instance().GetConfigByID(elementId);
    // An id without a row in the table is no target.
    return row && IsTargetLayer(row->layer);
}

Json::Result<LevelData> ReadLevel(std::string_view text, const IsTargetKind& isTargetKind) {
    const Json::Result<Json::Value> file = Json::Parse(text);
    if (!file) return {std::nullopt, file.error, file.line};
    Json::Result<LevelData> level = Json::Map<LevelData>(*file);
    if (!level) return level;
    const std::vector<LevelFault> faults = CheckLevel(*level, isTargetKind);
    if (faults.empty()) return level;
    return {std::nullopt, faults.front().Text(), faults.front().LineIn(*file)};
}

std::string LevelFault::Text() const {
    if (cell) return fmt::format("{}, row {} column {}: {}", member, cell->row, cell->col, what);
    return fmt::format("{}: {}", member, what);
}

}  // namespace Game
