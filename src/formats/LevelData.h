#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/Prelude.h"
#include "core/defines/SysConfigDefine.h"
#include "engine/base/Fields.h"
#include "engine/base/OrderedMap.h"
#include "engine/json/Value.h"
#include "formats/BoardTypes.h"

namespace Game {

/// A level file. Each layer has one number for each of `AllCells`; grass, covers and treasures may be absent.
struct LevelData {
    int Level = 0;
    int ChessRow = MAX_ROW;
    int ChessColumn = MAX_COL;
    int CostPower = 0;
    int StepLimit = 0;  ///< 0: no limit
    std::vector<int> GridDatas;
    std::vector<int> TreasureDatas;
    std::vector<int> GrassDatas;
    std::vector<int> ElementDatas;
    std::vector<int> ObstacleDatas;
    OrderedMap<std::string, int> MatchRewardDict;        ///< by item id
    OrderedMap<std::string, int> TargetCollectionDict;   ///< by Element id
    OrderedMap<std::string, int> FillElementWeightDict;  ///< by `ElementType` name
    FIELDS(LevelData, Level, ChessRow, ChessColumn, CostPower, StepLimit, GridDatas, TreasureDatas, GrassDatas,
           ElementDatas, ObstacleDatas, MatchRewardDict, TargetCollectionDict, FillElementWeightDict)
};

inline constexpr std::string_view LEVEL_ROOT_PATH = "Assets/Res/Data/Match/";

/// Main level 7 is 100007.
constexpr int LevelFileNumber(int levelId, MatchBaseType base = MatchBaseType::Main) {
    return levelId + static_cast<int>(base) * SysConfigDefine::MATCH_INSTANCE_ID_BASE;
}
/// "Assets/Res/Data/Match/Level100007.json"
std::string LevelFilePath(int fileNumber);

/// A portal or gate: a piece that reaches `enter` goes on at `getout`.
struct Passage {
    Cell enter;
    Cell getout;
    bool operator==(const Passage&) const = default;
};
/// Portals pair from left to right, gates mirrored; within a column from the top, but the exits of gates from the
/// bottom. What has no partner is left out.
std::vector<Passage> PassagesOf(std::span<const int> gridDatas);

/// What is wrong with a level, and where.
struct LevelFault {
    std::string what;
    std::string member;
    std::optional<Cell> cell = {};  ///< of a layer
    std::string key = {};           ///< of a dictionary

    /// With member and cell.
    std::string Text() const;
    /// In the file that the level was read from.
    int LineIn(const Json::Value& file) const;
};

/// Whether an Element id names a piece or a grass.
using IsTargetKind = std::function<bool(int elementId)>;
/// By the column `layer` of its row.
constexpr bool IsTargetLayer(int layer) {
    return layer == 3 || layer == 4;
}
/// By the game's Element table.
bool IsPieceOrGrass(int elementId);

/// All that would keep a board from being built or from coming to rest.
std::vector<LevelFault> CheckLevel(const LevelData& level, const IsTargetKind& isTargetKind = IsPieceOrGrass);

/// A level that has passed the check, or its first fault and the line of that.
Json::Result<LevelData> ReadLevel(std::string_view text, const IsTargetKind& isTargetKind = IsPieceOrGrass);

}  // namespace Game
