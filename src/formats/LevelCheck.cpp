/*
 * Collects the faults of a level in a Checker, whose constructor runs all the checks and leaves
 * the result in `faults`. The step limit and the size and range of the layers are tested first;
 * the checks of cells and passages index those layers and cast their numbers, so they run only if
 * nothing was found until then. Weights and targets are checked either way. For passages, a
 * piece's possible ways down are followed to find loops in which it could fall for ever.
 */
#include <fmt/core.h>

#include <algorithm>
#include <bitset>

#include "engine/text/ParseInteger.h"
#include "formats/LevelData.h"

namespace Game {
namespace {

constexpr std::size_t MostTargets = 3;
/// The sum of all weights has to fit an int.
constexpr int MostWeight = 1'000'000;

/// The kinds that never fall, and so make others slide past them.
bool StaysPut(ElementType type) {
    using enum ElementType;
    // Empty counts as well: a hole passes nothing on to the cell below.
    constexpr ElementType Fixed[] = {Empty, China, Stone1, Stone2, WoodBox1, WoodBox2, Pond};
    return IsLantern(type) || std::ranges::find(Fixed, type) != std::end(Fixed);
}

class Checker {
public:
    Checker(const LevelData& level, const IsTargetKind& isTargetKind) : level_(level) {
        if (level.StepLimit < 0) faults.push_back({"it can't be negative", "StepLimit"});
        CheckLayer("GridDatas", level.GridDatas, GridType::PortalCollect, /*mayBeAbsent=*/false);
        CheckLayer("ElementDatas", level.ElementDatas, ElementType::Doll, /*mayBeAbsent=*/false);
        CheckLayer("GrassDatas", level.GrassDatas, GrassType::Ceramic2, /*mayBeAbsent=*/true);
        CheckLayer("ObstacleDatas", level.ObstacleDatas, ObstacleType::Ice3, /*mayBeAbsent=*/true);
        CheckLayer("TreasureDatas", level.TreasureDatas, TreasureType::Ginseng, /*mayBeAbsent=*/true);
        // At does not test the size of a layer that is present, so a short one would be read past
        // its end.
        if (faults.empty()) {
            for (const Cell cell : AllCells) CheckCell(cell);
            CheckPassages();
        }
        CheckWeights();
        CheckTargets(isTargetKind);
    }

    std::vector<LevelFault> faults;

private:
    template <class Kind>
    static Kind At(const std::vector<int>& layer, Cell cell) {
        // An absent layer and a cell off the board both read as 0, the empty kind. Walks over the
        // board may therefore step across its edge without a test of their own.
        return static_cast<Kind>(layer.empty() || !cell.IsOnBoard() ? 0 : layer[cell.Index()]);
    }
    GridType GridAt(Cell cell) const { return At<GridType>(level_.GridDatas, cell); }
    ElementType PieceAt(Cell cell) const { return At<ElementType>(level_.ElementDatas, cell); }
    ObstacleType CoverAt(Cell cell) const { return At<ObstacleType>(level_.ObstacleDatas, cell); }

    // `last` is the highest kind allowed, so ObstacleDatas takes 0 to 7. A wrong size ends the
    // check, as the loop below needs all 108 values.
    void CheckLayer(const std::string& member, const std::vector<int>& layer, auto last, bool mayBeAbsent) {
        if (layer.empty() && mayBeAbsent) return;
        if (layer.size() != CELL_COUNT) {
            return faults.push_back({fmt::format("it has {} values, not {}", layer.size(), CELL_COUNT), member});
        }
        for (const Cell cell : AllCells) {
            const int value = layer[cell.Index()];
            if (value < 0 || value > static_cast<int>(last))
                faults.push_back({fmt::format("there is no kind {}", value), member, cell});
        }
    }

    void CheckCell(Cell cell) {
        const ElementType piece = PieceAt(cell);
        // CheckLayer lets this number pass because it lies between 0 and Doll, so it has to be
        // refused here.
        if (piece == ElementType::CombineNone) faults.push_back({"10 is no piece", "ElementDatas", cell});
        if (GridAt(cell) == GridType::EmptyGrid) {
            if (piece != ElementType::Empty)
                faults.push_back({"there is no cell, so it must be 0", "ElementDatas", cell});
            if (At<GrassType>(level_.GrassDatas, cell) != GrassType::Empty) {
                faults.push_back({"there is no cell, so it must be 0", "GrassDatas", cell});
            }
        }
        if (CoverAt(cell) != ObstacleType::Empty && (piece == ElementType::Empty || piece == ElementType::Vacancy)) {
            faults.push_back({"a cover needs a piece", "ObstacleDatas", cell});
        }
    }

    void CheckPassages() {
        // Unequal counts are reported here because PassagesOf silently leaves out what has no
        // partner.
        const auto count = [&](GridType type) { return std::ranges::count(level_.GridDatas, static_cast<int>(type)); };
        if (count(GridType::PortalEnter) != count(GridType::PortalGetout)) {
            faults.push_back({"portals need as many exits as entrances", "GridDatas"});
        }
        if (count(GridType::GateEnter) != count(GridType::GateGetout)) {
            faults.push_back({"gates need as many exits as entrances", "GridDatas"});
        }
        const std::vector<Passage> passages = PassagesOf(level_.GridDatas);
        for (const Passage& passage : passages) {
            // Each passage gets a fresh set of marks, filled from its exit. If its entrance is
            // marked in the end, a piece could go round for ever.
            std::bitset<CELL_COUNT> reached;
            Flood(passage.getout, passages, reached);
            if (!reached[passage.enter.Index()]) continue;
            faults.push_back({"pieces can fall from this exit back to its entrance", "GridDatas", passage.getout});
        }
    }

    /// Marks every cell that a piece may ever get to from `cell`.
    void Flood(Cell cell, const std::vector<Passage>& passages, std::bitset<CELL_COUNT>& reached) const {
        // Empty must be tested first, since it also stops cells off the board before their index
        // is used: row 3, column -1 would give 35, which is the cell at row 2, column 11. Marking
        // a cell before going on makes loops end, as no cell is walked twice.
        if (PieceAt(cell) == ElementType::Empty || reached[cell.Index()]) return;
        reached.set(cell.Index());
        const auto passage = std::ranges::find(passages, cell, &Passage::enter);
        // An entrance is followed to its exit, and the cell below it is still tried as well.
        if (passage != passages.end()) Flood(passage->getout, passages, reached);
        Flood(cell + Cell{1, 0}, passages, reached);
        for (const Cell beside : {cell + Cell{1, -1}, cell + Cell{1, 1}}) {
            if (!IsAlwaysFedFromAbove(beside)) Flood(beside, passages, reached);
        }
    }

    /// Nothing slides into such a cell: the first birth cell of its column lies above it, and nothing above it may
    /// block the way.
    bool IsAlwaysFedFromAbove(Cell cell) const {
        // Walks up the column from the cell itself. Until a hole is met, a piece that stays put or
        // a rope above the cell ends it with false; beyond a hole only a birth cell does. With
        // births at row 0 and loose pieces below, row 3 is fed; a stone at row 1 undoes that. With
        // holes at rows 0 and 1 and the birth cell at row 2, row 4 is fed.
        if (MayBeBlockedAnywhere()) return false;
        bool isBelowBirth = false, isBelowHole = false;
        for (Cell above = cell; above.row >= 0; --above.row) {
            const bool isBirth = GridAt(above) == GridType::BirthPlace;
            isBelowHole |= PieceAt(above) == ElementType::Empty;
            const bool blocks = above != cell && (StaysPut(PieceAt(above)) || IsRope(CoverAt(above)));
            if (isBelowHole ? isBirth : blocks) return false;
            isBelowBirth |= isBirth;
        }
        return isBelowBirth;
    }

    /// The fill brings pieces that stay put, or one of those can be swapped about once its cover has gone.
    bool MayBeBlockedAnywhere() const {
        // One answer for the whole board: a single such piece makes Flood try the slides in every
        // column. Only the names in the fill are looked at, so a weight of 0 counts too. An
        // unknown name falls back on Random, as Empty would count as staying put; CheckWeights
        // reports it.
        const auto staysPut = [](const auto& weight) {
            return StaysPut(ParseElementType(weight.first).value_or(ElementType::Random));
        };
        const auto isCovered = [&](Cell cell) {
            return StaysPut(PieceAt(cell)) && CoverAt(cell) != ObstacleType::Empty;
        };
        return std::ranges::any_of(level_.FillElementWeightDict, staysPut) || std::ranges::any_of(AllCells, isCovered);
    }

    void CheckWeights() {
        for (const auto& [name, weight] : level_.FillElementWeightDict) {
            const auto refuse = [&](std::string what) {
                faults.push_back({.what = std::move(what), .member = "FillElementWeightDict", .key = name});
            };
            // An unknown name becomes Empty, which is in none of the families below and so is
            // refused with the rest.
            const ElementType type = ParseElementType(name).value_or(ElementType::Empty);
            if (!IsColour(type) && !IsSpecial(type) && !IsObstacleLike(type) && !IsLantern(type)) {
                refuse(fmt::format("\"{}\" is no kind of piece", name));
            } else if (weight < 0 || weight > MostWeight) {
                refuse(fmt::format("the weight of {} must be from 0 to {}", name, MostWeight));
            }
        }
    }

    void CheckTargets(const IsTargetKind& isTargetKind) {
        // Without a key the fault concerns the dictionary as a whole.
        const auto refuse = [&](std::string what, std::string key = {}) {
            faults.push_back({.what = std::move(what), .member = "TargetCollectionDict", .key = std::move(key)});
        };
        const auto& targets = level_.TargetCollectionDict;
        if (targets.empty() || targets.size() > MostTargets) refuse("a level has one to three targets");
        for (const auto& [key, count] : targets) {
            const std::optional<int> id = ParseInteger(key);
            // The callback is asked only about keys that are integers.
            if (!id || !isTargetKind(*id)) {
                refuse(fmt::format("\"{}\" is no piece or grass", key), key);
            } else if (count < 1) {
                refuse(fmt::format("at least one of {} must be asked for", key), key);
            }
        }
    }

    // Only a reference, so the level has to outlive the Checker.
    const LevelData& level_;
};

}  // namespace

std::vector<LevelFault> CheckLevel(const LevelData& level, const IsTargetKind& isTargetKind) {
    // The list keeps the order of the checks, and ReadLevel reports just its first entry.
    return Checker(level, isTargetKind).faults;
}

}  // namespace Game
