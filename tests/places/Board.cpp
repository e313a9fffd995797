/*
 * Registers places that show a level's board at rest, in play and at its end. Each lays a
 * BoardPicture through Show, which waits for the board to settle, and some then make a move or
 * collect the targets. Those end while things are still moving, so their pictures depend on the
 * time that is added afterwards.
 */
#include "support/robot/Board.h"

#include "match/MatchProxy.h"
#include "support/driver/Place.h"
#include "support/driver/SampleLevel.h"

namespace Game {
namespace {

void Show(const BoardPicture& picture) {
    Board::Lay(picture);
    Play::Wait(1.2);
}

// Nine rows of twelve letters. The other layers use the same rows and columns, and what a short or
// missing string leaves out stays empty: the first "cc" lies in row 3, columns 5 and 6, counted
// from 0, over two pieces marked o.
const BoardPicture Garden = {
    .pieces = {"#pbnrbogpnr#",  //
               "grbCvyovCgon",  //
               "oorrooyprror",  //
               "vybp-ooyg@yb",  //
               "Sg|pynponnos",  //
               "ybpvbYp*bnbo",  //
               "rgrnppyngpyb",  //
               "vgWppopygWpy",  //
               "#WWwoT1vwWW#"},
    .grass = {"", "", "", "     cc", "     CC", "     cc"},
    .covers = {"", "     rr", "", "", "", "1          1", "32  v  V  23", "21        12"},
    .refills = true,
    .targets = {{"WoodBox1", 8}, {"China", 2}, {"Red", 24}},
    .steps = 18,
};

const Place board("board", "a level's board at rest", [] { Show(Garden); });

const Place boardMove("board-move", "a match, the fall and the refill, for --after or --strip", [] {
    Show(Garden);
    Board::Swipe({7, 6}, {7, 5});
});

// A column of # parts the board into two halves of two columns. The ends marked ( are in the fifth
// row on the left, and those marked ) in the first row on the right.
const Place boardPortal("board-portal", "pieces on their way through a portal, for --after or --strip", [] {
    Show({.pieces = {"::#::", "::#::", "::#rr", "::#br", "::#r:"},
          .grid = {"vv ))", "", "", "", "(("},
          .covers = {"", "", "", "1V"},
          .targets = {{"Red", 24}},
          .fill = "bgyv",
          .origin = {2, 3}});
    Board::Swipe({6, 6}, {5, 6});
});

const Place boardFinale("board-finale", "the moves left over fly to the board, for --after or --strip", [] {
    Show(Garden);
    CollectAllTargets();
    // The board starts with 18 steps, so the wait ends as soon as the count falls to 17.
    Play::WaitUntil("the first star", [] { return MatchProxy::Find()->CurrentLeftSteps() < Garden.steps; });
    Play::Wait(1.2);
});

// In columns 9 to 11, row 6 is solid #, with the marks ([( in the row above it and )]) in the row
// below.
const Place boardShapes("board-shapes", "holes, diagonals, portals, gates, and every piece, cover and grass", [] {
    Show({
        .pieces = {"bgorypvn#:#:",  //
                   "+-|*Y@::##:#",  //
                   "CsStTwWP#:#:",  //
                   "MaAD1234####",  //
                   "::::::::#:::",  //
                   ":#::##::#:::",  //
                   "::::::::####",  //
                   "::::::::#:::",  //
                   "#::::::##:::"},
        .grid = {"vvvvvvvv", "", "", "", "         vvv", "         ([(", "", "         )])", "   x"},
        .grass = {"", "", "", "", "", "", "", " 1234cC"},
        .covers = {"", "", "", "", "vVrR123"},
        .targets = {{"Doll", 1}, {"Pond", 6}, {"Leaves1", 30}},
    });
});

}  // namespace
}  // namespace Game
