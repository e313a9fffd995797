/*
 * Judges whether the levels can be played to their end. A file that is parsed, mapped and accepted
 * by CheckLevel has its board, targets and rewards tested; the faults are gathered in one list and
 * reported at their lines in the text. Such levels are kept by path, and the moves of the board
 * tutorials are then tried on them in the order of their steps. Apart from that, the file numbers
 * up to the last level must have no gap.
 */
#include <fmt/core.h>

#include <algorithm>
#include <limits>
#include <map>
#include <ranges>
#include <set>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "config/MatchTables.h"
#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/ResourceType.h"
#include "core/types/TutorialSource.h"
#include "engine/json/Json.h"
#include "engine/text/ParseInteger.h"
#include "formats/LevelData.h"

namespace ContentBuild {
namespace {

using namespace Game;
using Elements = OrderedMap<int, ElementConfig>;
using Faults = std::vector<LevelFault>;

constexpr int FewestColours = 3;
constexpr int LeavesPerSpread = 4;
// Stands for a supply that the fill renews. As the largest int it covers any count that a target
// can ask for.
constexpr int Endless = std::numeric_limits<int>::max();
/// Its `config4` is the file number of the last level.
constexpr int HighestLevelRowId = Game::SysStuffIdDefine::PLANT_UNLOCK_ID;

int CountOf(const std::vector<int>& layer, auto kind) {
    return static_cast<int>(std::ranges::count(layer, static_cast<int>(kind)));
}

/// Without weights the fill brings every colour.
bool IsInFill(const LevelData& level, ElementType kind) {
    if (level.FillElementWeightDict.empty()) return IsColour(kind);
    const int* weight = level.FillElementWeightDict.TryGet(std::string(NameOf(kind)));
    // A kind that has no weight, or a weight of 0, does not come with the fill.
    return weight && *weight > 0;
}

/// How many pieces of this kind and of its thicker stages there will ever be.
int PieceSupply(const LevelData& level, const ElementConfig& row, const Elements& elements) {
    const auto piecesOf = [&](ElementType kind) {
        return IsInFill(level, kind) ? Endless : CountOf(level.ElementDatas, kind);
    };
    const ElementType target = ParseElementType(row.icon).value_or(ElementType::Empty);
    if (IsSpecial(target) || target == ElementType::Snail2) return 0;        // one goes off, the other hides
    if (target == ElementType::Pond) return piecesOf(target) ? Endless : 0;  // it sends a fish for every hit

    std::vector<ElementType> sources{target};
    // Snails come out with the step counter.
    if (target == ElementType::Snail1 && level.StepLimit > 0) sources.push_back(ElementType::Snail2);
    for (const auto& [id, thicker] : elements) {
        if (const auto kind = ParseElementType(thicker.icon); kind && thicker.linkid == row.id)
            sources.push_back(*kind);
    }
    // Each piece counts once, whatever its stage: 5 of the target and 3 of a kind that links to it
    // make 8.
    int supply = 0;
    for (const ElementType kind : sources) {
        // Endless has to leave before the sum, since adding to the largest int would overflow.
        if (piecesOf(kind) == Endless) return Endless;
        supply += piecesOf(kind);
    }
    return supply;
}

int GrassSupply(const LevelData& level, std::string_view name) {
    using enum GrassType;
    // Goes from the thickest stage down to the one asked for, and turns what it has into the next
    // stage on the way. With one Leaves3, two Leaves2 and five Leaves1 a yield of 4 gives 1, then
    // 1 * 4 + 2 = 6, then 6 * 4 + 5 = 29 for Leaves1.
    const auto supply = [&](std::initializer_list<GrassType> thickestFirst, int yield) {
        int count = 0;
        for (const GrassType stage : thickestFirst) {
            count = count * yield + CountOf(level.GrassDatas, stage);
            if (NameOf(stage) == name) return count;
        }
        return 0;
    };
    // A name that is not in a list gets 0 from it, so the sum is the supply of the one list that
    // has it. A name in neither gives 0, and any target for it is refused.
    return supply({Leaves4, Leaves3, Leaves2, Leaves1}, LeavesPerSpread) + supply({Ceramic2, Ceramic1}, 1);
}

void CheckGrid(const LevelData& level, Faults& faults) {
    // Nothing more is tested without a birth cell. The minmax below needs at least one cell on the
    // board, too.
    if (CountOf(level.GridDatas, GridType::BirthPlace) == 0) {
        return faults.push_back({"there is no birth cell", "GridDatas"});
    }
    auto cells = AllCells | std::views::filter([&](Cell cell) { return level.GridDatas[cell.Index()] != 0; });
    const auto checkCentre = [&](std::string_view lines, int Cell::* line, int count) {
        const auto [low, high] = std::ranges::minmax(cells | std::views::transform(line));
        // Lines count from 0, so a centred board has a first and last line that add up to count -
        // 1. When the spare lines can't be halved, the odd one may lie behind the board, which
        // gives count - 2. Of 9 lines, 1 to 7 make 8 and 0 to 7 make 7, and both pass; 2 to 8 make
        // 10 and are refused.
        if (low + high == count - 2 || low + high == count - 1) return;
        faults.push_back({fmt::format("the board is off centre: its first and last {} add up to {}, not {} or {}",
                                      lines, low + high, count - 2, count - 1),
                          "GridDatas"});
    };
    checkCentre("column", &Cell::col, MAX_COL);
    checkCentre("row", &Cell::row, MAX_ROW);

    // Dolls may lie on the board from the start or come with the fill; either way they need an
    // exit.
    const bool hasDolls = CountOf(level.ElementDatas, ElementType::Doll) > 0 || IsInFill(level, ElementType::Doll);
    if (hasDolls && CountOf(level.GridDatas, GridType::PortalCollect) == 0) {
        faults.push_back({"the dolls have no exit", "GridDatas"});
    }
}

void CheckSupply(const LevelData& level, const Elements& elements, Faults& faults) {
    int colours = 0;
    // This relies on the colours being numbered from Blue without a gap, as the loop ends at the
    // first kind that is no colour.
    for (ElementType kind = ElementType::Blue; IsColour(kind); kind = ElementType{static_cast<int>(kind) + 1}) {
        colours += IsInFill(level, kind);
    }
    if (colours < FewestColours) faults.push_back({"the fill needs at least three colours", "FillElementWeightDict"});

    for (const auto& [key, count] : level.TargetCollectionDict) {
        // Neither the parse nor the lookup is tested here: a key must be the id of an element.
        // That is why CheckLevel, which is given isTargetKind, has to accept the level first.
        const ElementConfig& row = elements.at(*ParseInteger(key));
        // An icon that names no kind of piece is taken for the name of a grass stage.
        const int supply =
            ParseElementType(row.icon) ? PieceSupply(level, row, elements) : GrassSupply(level, row.icon);
        if (count <= supply) continue;
        faults.push_back(
            {.what = fmt::format("{} of {} are asked for, but {} can be collected", count, row.icon, supply),
             .member = "TargetCollectionDict",
             .key = key});
    }
}

void CheckRewards(const LevelData& level, const OrderedMap<int, ItemsConfig>& items, Faults& faults) {
    for (const auto& [key, count] : level.MatchRewardDict) {
        // A key that is no number is looked up as 0, while the message shows it as it was written.
        const int id = ParseInteger(key).value_or(0);
        if (count > 0 && (items.contains(id) || IsResourceId(id))) continue;
        faults.push_back(
            {.what = fmt::format("{} of \"{}\" is no reward", count, key), .member = "MatchRewardDict", .key = key});
    }
}

/// The pieces of a level that are the same on every seed, as a tutorial moves them.
class GuidedBoard {
public:
    explicit GuidedBoard(const LevelData& level) {
        for (const Cell cell : AllCells) {
            // A level may have no obstacle layer, and then nothing is covered. A covered piece is
            // left out, so At answers Random for it as for any cell that is not known.
            const bool isCovered = !level.ObstacleDatas.empty() && level.ObstacleDatas[cell.Index()] != 0;
            if (!isCovered) pieces_[cell] = ElementType{level.ElementDatas[cell.Index()]};
        }
    }

    /// Whether the moved piece matches. Afterwards nothing is certain but the special that it has made.
    bool Slide(Cell from, Cell to) {
        // The cells must be neighbours in a row or column. A refused slide leaves the pieces as
        // they were.
        if (std::ranges::count(FourSides, to - from) == 0 || !IsColour(At(from)) || !IsColour(At(to))) return false;
        std::swap(pieces_[from], pieces_[to]);
        // Counted after the swap, and for the moved piece alone: one like it on the left and two
        // on the right make 1 + 1 + 2 = 4. The row and the column are not added together; the
        // longer one counts.
        const int line = 1 + std::max(Run(to, {0, -1}) + Run(to, {0, 1}), Run(to, {-1, 0}) + Run(to, {1, 0}));
        // A square of four matches although its lines may be no longer than 2, so it is asked for
        // apart from the line.
        const bool makesSpecial = line > 3 || IsInSquare(to);
        pieces_.clear();
        if (makesSpecial) pieces_[to] = ElementType::CombineCross;  // which kind does not matter
        return line == 3 || makesSpecial;
    }

    /// With a booster, perhaps.
    bool Tap(Cell cell) {
        const bool isPlain = IsColour(At(cell));
        pieces_.clear();
        return isPlain;
    }

    // The special is either one that the level fixes or the one that the slide just before has
    // left. The pieces are gone afterwards, so a later move in the chain finds none that is known.
    bool DoubleTap(Cell cell) {
        const bool isSpecial = IsSpecial(At(cell));
        pieces_.clear();
        return isSpecial;
    }

private:
    ElementType At(Cell cell) const { return pieces_.contains(cell) ? pieces_.at(cell) : ElementType::Random; }

    int Run(Cell start, Cell step) const {
        int length = 0;
        // The start must hold a known piece. Cells off the board answer Random, which ends the run
        // at the edge; from an unknown start they would all be equal and the loop would not end.
        // Slide sees to this by asking for colours first.
        for (Cell cell = start + step; At(cell) == At(start); cell = cell + step) ++length;
        return length;
    }

    // Tries the four squares that have the cell in a corner. For {-1, 1} the pieces above, to the
    // right and diagonally between them must all be like it.
    bool IsInSquare(Cell cell) const {
        constexpr Cell Corners[] = {{-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
        return std::ranges::any_of(Corners, [&](Cell corner) {
            return Run(cell, {corner.row, 0}) && Run(cell, {0, corner.col}) && At(cell + corner) == At(cell);
        });
    }

    std::map<Cell, ElementType> pieces_;
};

// Each move changes the board for the steps after it, so this must be called once per step and in
// the order of the chain.
bool IsOffered(const GuideConfig& step, GuidedBoard& board) {
    std::vector<int> at;
    for (const std::string& number : step.gesturePos) at.push_back(ParseInteger(number).value_or(-1));
    switch (GestureType{step.type}) {
        case GestureType::FingerSlide: return at.size() == 4 && board.Slide({at[0], at[1]}, {at[2], at[3]});
        case GestureType::DoubleClick: return at.size() == 2 && board.DoubleTap({at[0], at[1]});
        // A tap without a cell passes, as it names no piece to test. A slide or a double tap must
        // name its cells.
        case GestureType::SingleClick: return at.size() != 2 || board.Tap({at[0], at[1]});
        default: return true;
    }
}

// While a step waits for its move the board takes no other, so one that is not there locks the player in.
void CheckGuidedMoves(const Inspection& inspection, const std::map<std::string, LevelData>& levels) {
    const auto steps = inspection.Rows<GuideCfgManager>();
    for (const auto& [id, first] : steps) {
        const auto level = levels.find(LevelFilePath(first.levelId));
        const bool isOnBoard = BeginnerTutorialType{first.premise} == BeginnerTutorialType::MatchInstanceTutorialType;
        // A level that was refused is not in the map, and its tutorial is passed over here.
        if (!isOnBoard || level == levels.end()) continue;
        GuidedBoard board(level->second);
        std::set<int> seen;
        for (const GuideConfig* step = &first; step && seen.insert(step->id).second;
             step = steps.TryGet(step->nextId)) {
            if (IsOffered(*step, board)) continue;
            inspection.Problem<GuideCfgManager>(
                step->id, "gesturePos", fmt::format("the fixed pieces of {} do not offer this move", level->first));
            // What the board holds after a refused move is not known, so the chain ends at its
            // first fault.
            break;
        }
    }
}

void CheckNoFileIsMissing(const Inspection& inspection) {
    const auto rows = inspection.Rows<StuffCfgManager>();
    const StuffConfig* highest = rows.TryGet(HighestLevelRowId);
    // Without the row there is no last number, and the loop does not run. The first gap ends the
    // search, so a wrong config4 does not bring a fault for each number.
    for (int number = LevelFileNumber(1); highest && number <= highest->config4; ++number) {
        if (inspection.Find(LevelFilePath(number))) continue;
        return inspection.Problem<StuffCfgManager>(highest->id, "config4", "there is no " + LevelFilePath(number));
    }
}

}  // namespace

// `CheckLevel` is what the game asks too when it loads a level. The rest is about levels that it could build, but that
// could not be won or would look wrong.
void CheckLevels(const Inspection& inspection) {
    const Elements elements = inspection.Rows<ElementCfgManager>();
    const auto items = inspection.Rows<ItemsCfgManager>();
    // The id is looked for first, because `at` needs a row that exists.
    const auto isTargetKind = [&](int id) { return elements.contains(id) && IsTargetLayer(elements.at(id).layer); };

    std::map<std::string, LevelData> levels;
    for (const Output* file : inspection.Below(LEVEL_ROOT_PATH)) {
        const auto text = Json::Parse(file->data.View());
        if (!text) continue;  // its builder has said so
        const auto level = Json::Map<LevelData>(*text);
        if (!level) {
            inspection.Problem(*file, level.line, level.error);
            continue;
        }
        Faults faults = CheckLevel(*level, isTargetKind);
        // The tests below read layers by cell index and look up keys without asking, so they get
        // just the levels in which CheckLevel has found nothing.
        if (faults.empty()) {
            CheckGrid(*level, faults);
            CheckSupply(*level, elements, faults);
            CheckRewards(*level, items, faults);
            // Faults found by the three tests above don't keep a level out: its pieces can be
            // read, so its tutorial is still tried.
            levels.emplace(file->path, *level);
        }
        for (const LevelFault& fault : faults) inspection.Problem(*file, fault.LineIn(*text), fault.Text());
    }
    CheckNoFileIsMissing(inspection);
    // This comes after the loop because it needs the finished map of levels.
    CheckGuidedMoves(inspection, levels);
}

}  // namespace ContentBuild
