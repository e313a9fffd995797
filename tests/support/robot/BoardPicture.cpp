/*
 * Turns pictures made of letters into level data, and enumeration values back into letters. Both
 * directions share the same four strings, in which the position of a letter is the value of its
 * enumeration, so a change to an enumeration must be matched here. Level reads the pictures cell
 * by cell and relies on the config tables for target ids.
 */
#include "support/robot/BoardPicture.h"

#include <fmt/core.h>

#include <stdexcept>

#include "config/MatchTables.h"

namespace Game {
namespace {

// By the values of the enumerations. A blank stands where a value has no letter.
constexpr std::string_view PieceLetters = "#bgorypvn: +-|*Y@.CsStTwWPMaA1234D";
constexpr std::string_view GridLetters = "  v()[]x";
constexpr std::string_view GrassLetters = " 1234cC";
constexpr std::string_view CoverLetters = " vVrR123";

// The blank is taken as 0 before any search, because it also fills gaps: in PieceLetters a search
// would find it at 10.
int ValueOf(char letter, std::string_view letters) {
    const std::size_t value = letter == ' ' ? 0 : letters.find(letter);
    if (value == std::string_view::npos) throw std::invalid_argument(fmt::format("There is no letter '{}'", letter));
    return static_cast<int>(value);
}

// Short rows, missing rows and cells outside the shifted picture read as blank, so pictures may be
// ragged.
char LetterAt(const CellPicture& picture, Cell cell) {
    const bool isInside =
        cell.row >= 0 && cell.row < std::ssize(picture) && cell.col >= 0 && cell.col < std::ssize(picture[cell.row]);
    return isInside ? picture[cell.row][cell.col] : ' ';
}

}  // namespace

LevelData BoardPicture::Level() const {
    LevelData level;
    level.StepLimit = steps;
    level.CostPower = 1;
    std::array<bool, MAX_COL> hasTop{};
    for (const Cell cell : AllCells) {
        const Cell place{cell.row - origin.row, cell.col - origin.col};
        const char letter = LetterAt(pieces, place);
        // The filler goes by the board cell, not the place in the picture, so the origin does not
        // shift its pattern.
        const int piece = letter == '~' ? static_cast<int>(FillerAt(cell)) : ValueOf(letter, PieceLetters);
        auto kind = static_cast<GridType>(ValueOf(LetterAt(grid, place), GridLetters));
        if (piece != 0) {
            // Counts on AllCells running from the top row down: the first piece met in a column is
            // its top.
            const bool isTop = !std::exchange(hasTop[cell.col], true);
            if (kind == GridType::EmptyGrid) kind = refills && isTop ? GridType::BirthPlace : GridType::NormalGrid;
        }
        level.ElementDatas.push_back(piece);
        level.GridDatas.push_back(static_cast<int>(kind));
        level.GrassDatas.push_back(ValueOf(LetterAt(grass, place), GrassLetters));
        level.ObstacleDatas.push_back(ValueOf(LetterAt(covers, place), CoverLetters));
    }
    for (const auto& [name, count] : targets) level.TargetCollectionDict[std::to_string(ElementIdOf(name))] = count;
    for (const char letter : fill) {
        // A repeated letter adds weight: "rrb" gives red 2 and blue 1.
        ++level.FillElementWeightDict[std::string(NameOf(static_cast<ElementType>(ValueOf(letter, PieceLetters))))];
    }
    return level;
}

char LetterOf(ElementType type) {
    return PieceLetters[static_cast<int>(type)];
}

char LetterOf(GridType type) {
    return GridLetters[static_cast<int>(type)];
}

char LetterOf(GrassType type) {
    return GrassLetters[static_cast<int>(type)];
}

char LetterOf(ObstacleType type) {
    return CoverLetters[static_cast<int>(type)];
}

ElementType FillerAt(Cell cell) {
    constexpr ElementType Colours[] = {ElementType::Orange, ElementType::Pink, ElementType::Purple, ElementType::Brown};
    // Neighbours in a row differ by 1 and in a column by 2, modulo 4, so no two alike touch. Row 0
    // starts with Orange, row 1 with Purple.
    return Colours[(cell.col + 2 * cell.row) % 4];
}

int ElementIdOf(std::string_view kindName) {
    for (const auto& [id, row] : ElementCfgManager::Instance().TableDataDict()) {
        if (row->icon == kindName) return id;
    }
    throw std::invalid_argument(fmt::format("There is no kind \"{}\"", kindName));
}

}  // namespace Game
