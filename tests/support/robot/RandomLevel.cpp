/*
 * Draws a level at random, layer by layer, and draws again until CheckLevel has no complaint.
 * Maker works in a fixed order, since the steps feed one another: the outline collects the cells,
 * passages and contents are placed on them, and the fill picks the colours. Kinds met in the fill
 * and the contents are gathered on the way, and the targets are chosen from these and the colours.
 */
#include "support/robot/RandomLevel.h"

#include <algorithm>

#include "support/robot/BoardPicture.h"

namespace Game {
namespace {

using enum ElementType;

class Maker {
public:
    explicit Maker(Engine::Random& random) : random_(random) {
        // Put writes by cell index, so the layers need their full size before the first draw.
        // Cells outside the outline keep 0.
        for (auto* layer : {&level_.GridDatas, &level_.ElementDatas, &level_.GrassDatas, &level_.ObstacleDatas}) {
            layer->resize(CELL_COUNT);
        }
    }

    LevelData Make() {
        level_.CostPower = 1;
        level_.StepLimit = Chance(0.1f) ? 0 : random_.RangeInclusive(3, 20);
        DrawOutline();
        // The steps below pick from cells_, so they need at least one.
        if (cells_.empty()) return level_;
        DrawPassages();
        DrawFill();
        DrawContents();
        DrawTargets();
        return level_;
    }

private:
    bool Chance(float share) { return random_.Float() < share; }
    /// How much of a thing this board has: often none, now and then a lot.
    float Density(float most) { return Chance(0.35f) ? 0 : random_.Float() * random_.Float(0, most); }
    template <class Kind>
    Kind Between(Kind first, Kind last) {
        // Relies on the kinds from first to last being numbered without a gap.
        return static_cast<Kind>(random_.RangeInclusive(static_cast<int>(first), static_cast<int>(last)));
    }
    template <class Kind>
    static void Put(std::vector<int>& layer, Cell cell, Kind kind) {
        layer[cell.Index()] = static_cast<int>(kind);
    }

    void DrawOutline() {
        const int rows = std::min(random_.RangeInclusive(4, 11), MAX_ROW);
        const int cols = std::min(random_.RangeInclusive(4, 14), MAX_COL);
        // Centres the outline; the limits above keep the corner from becoming negative.
        const Cell corner{(MAX_ROW - rows) / 2, (MAX_COL - cols) / 2};
        const float holes = Density(0.4f), dryTops = Density(0.8f), innerBirths = Density(1.5f);
        for (int col = corner.col; col < corner.col + cols; ++col) {
            bool isTop = true, isBelowHole = true;
            for (int row = corner.row; row < corner.row + rows; ++row) {
                if (Chance(holes)) {
                    isBelowHole = true;
                    continue;
                }
                // The first cell of a column is a birthplace unless dryTops strikes. Further down,
                // a cell right under a hole has the chance innerBirths and the others a fiftieth
                // of it: 0.5 becomes 0.01.
                const bool isBirth = isTop ? !Chance(dryTops) : Chance(isBelowHole ? innerBirths : innerBirths / 50);
                Put(level_.GridDatas, cells_.emplace_back(Cell{row, col}),
                    isBirth ? GridType::BirthPlace : GridType::NormalGrid);
                isTop = isBelowHole = false;
            }
        }
    }

    /// Mostly where a designer would put it, at the end of a stretch of cells, and else anywhere.
    void PutAtEnd(GridType kind, int down) {
        // With down = 1 a cell is at the end when none lies below it, with -1 when none lies
        // above.
        const auto isAtEnd = [&](Cell cell) { return !std::ranges::count(cells_, cell + Cell{down, 0}); };
        Cell cell = *random_.Pick(cells_);
        while (!isAtEnd(cell) && Chance(0.95f)) cell = *random_.Pick(cells_);
        // This replaces the grid kind that was there, be it a birthplace or the end of an earlier
        // passage.
        Put(level_.GridDatas, cell, kind);
    }

    void DrawPassages() {
        for (const auto& [enter, getout] : {std::pair(GridType::PortalEnter, GridType::PortalGetout),
                                            std::pair(GridType::GateEnter, GridType::GateGetout)}) {
            // A draw of -1 or 0 means no passage of this sort, which makes boards without them
            // common.
            for (int left = random_.RangeInclusive(-1, 3); left > 0; --left) {
                PutAtEnd(enter, 1);
                PutAtEnd(getout, -1);
            }
        }
        for (int left = random_.RangeInclusive(-2, 6); left > 0; --left) PutAtEnd(GridType::PortalCollect, 1);
    }

    void DrawFill() {
        // Colours are numbered from 1 without a gap, so the first number that is not a colour ends
        // the loop.
        for (int colour = 1; IsColour(static_cast<ElementType>(colour)); ++colour) {
            colours_.push_back(static_cast<ElementType>(colour));
        }
        random_.Shuffle(colours_);
        // Draws of 3, 4 and 5 all become 5, so five colours are the commonest. Cutting the
        // shuffled list leaves a random choice.
        colours_.resize(std::max(random_.RangeInclusive(3, 8), 5));
        auto& weights = level_.FillElementWeightDict;
        for (const ElementType colour : colours_) weights[std::string(NameOf(colour))] = random_.RangeInclusive(15, 25);
        // Another extra follows with a chance of 0.35, so about two boards in three have none. A
        // kind drawn twice just gets a new weight. These weights stay far below the 15 to 25 of a
        // colour.
        while (Chance(0.35f)) {
            const ElementType kind = Chance(0.3f) ? Between(CombineCross, CombineColorfulBoom) : Between(China, Doll);
            weights[std::string(NameOf(kind))] = random_.RangeInclusive(1, IsSpecial(kind) ? 2 : 5);
            if (!IsSpecial(kind)) kinds_.push_back(NameOf(kind));
        }
    }

    void DrawContents() {
        const float specials = Density(0.4f), obstacles = Density(0.6f), vacancies = Density(0.5f);
        const float setColours = Density(0.5f), grass = Density(1.2f), covers = Density(0.6f);
        for (const Cell cell : cells_) {
            // A later chance counts only where the earlier ones failed: with specials at 0.1 and
            // obstacles at 0.5, obstacles take 0.9 * 0.5 = 0.45 of the cells.
            const ElementType piece = Chance(specials)     ? Between(CombineCross, CombineColorfulBoom)
                                      : Chance(obstacles)  ? Between(China, Doll)
                                      : Chance(vacancies)  ? Vacancy
                                      : Chance(setColours) ? *random_.Pick(colours_)
                                                           : ElementType::Random;
            Put(level_.ElementDatas, cell, piece);
            // A kind is added once for each cell that has it, so common kinds are likelier to
            // become targets.
            if (piece >= China) kinds_.push_back(NameOf(piece));
            if (piece != Vacancy && Chance(covers)) {
                Put(level_.ObstacleDatas, cell, Between(ObstacleType::Vine1, ObstacleType::Ice3));
            }
            // Of the grass, 0.6 is ceramic, 0.4 * 0.7 = 0.28 is Leaves1, and 0.12 is left for the
            // thicker leaves.
            if (Chance(grass)) {
                // Thick leaves make 85 of them in the end, so they are rare.
                const GrassType kind = Chance(0.6f)   ? Between(GrassType::Ceramic1, GrassType::Ceramic2)
                                       : Chance(0.7f) ? GrassType::Leaves1
                                                      : Between(GrassType::Leaves2, GrassType::Leaves4);
                Put(level_.GrassDatas, cell, kind);
                if (Chance(0.3f)) kinds_.push_back(NameOf(kind));
            }
        }
    }

    void DrawTargets() {
        // The same kind may be drawn twice; the later count then replaces the earlier, and the
        // level has fewer targets than draws.
        for (int left = random_.RangeInclusive(1, 3); left > 0; --left) {
            const bool isColour = kinds_.empty() || Chance(0.4f);
            const std::string_view kind = isColour ? NameOf(*random_.Pick(colours_)) : *random_.Pick(kinds_);
            level_.TargetCollectionDict[std::to_string(ElementIdOf(kind))] =
                random_.RangeInclusive(1, isColour ? 30 : 5);
        }
    }

    Engine::Random& random_;
    LevelData level_;
    std::vector<Cell> cells_;
    std::vector<ElementType> colours_;
    /// What else there is to ask for.
    std::vector<std::string_view> kinds_;
};

}  // namespace

LevelData RandomLevel(Engine::Random& random) {
    for (;;) {
        // Each try starts with a new Maker but goes on in the same random stream, so a refused
        // level is not simply drawn again.
        LevelData level = Maker(random).Make();
        if (CheckLevel(level).empty()) return level;
    }
}

}  // namespace Game
