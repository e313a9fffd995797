#pragma once

#include <string>
#include <vector>

#include "formats/LevelData.h"

namespace Game {

/// One text for each row and one letter for each cell. What it leaves out, or blank, is nothing.
using CellPicture = std::vector<std::string>;

/// A level as small pictures:
///
///     Travel::ToMatch(BoardPicture{.pieces = {"rr~r",
///                                             "~w~~"}}.Level());
///
/// pieces   b g o r y p v n   blue, green, orange, red, yellow, pink, violet, brown
///          : random    . starts empty    # or blank: no cell
///          ~ orange, pink, violet or brown, in a pattern that has neither a match nor a move
///          + cross   - row   | column   * big   Y Yurbel   @ colour special
///          C china   s S stone   t T chest   w W box   P pond   M mirror   a A snail, out and in   D doll
///          1 2 3 4   red, yellow, blue, green lantern
/// grid     v birth   ( ) portal, in and out   [ ] gate, in and out   x the dolls' exit
/// grass    1 2 3 4 leaves   c C tile
/// covers   v V vine   r R rope   1 2 3 ice
///
/// A capital is the thicker stage.
struct BoardPicture {
    CellPicture pieces;
    CellPicture grid = {};
    CellPicture grass = {};
    CellPicture covers = {};
    /// Whether the top cell of each column is a birth cell, unless `grid` makes it something else.
    bool refills = false;
    /// By the names of kinds. The usual one is never met.
    std::vector<std::pair<std::string, int>> targets = {{"Ceramic1", 999}};
    /// The letters of the fill, each of weight 1; all colours when empty.
    std::string fill = {};
    int steps = 20;
    /// Where the pictures' top left corner lies on the board.
    Cell origin = {};

    /// Needs a started game, for the targets' ids. Throws for an unknown letter or name.
    LevelData Level() const;
};

char LetterOf(ElementType type);
char LetterOf(GridType type);
char LetterOf(GrassType type);
char LetterOf(ObstacleType type);
/// What "~" stands for in that cell.
ElementType FillerAt(Cell cell);
/// The row of the Element table for "Red", "Leaves1" and so on.
int ElementIdOf(std::string_view kindName);

}  // namespace Game
