#include "support/robot/Board.h"

#include "support/driver/Place.h"

namespace Game {
namespace {

void Show(const BoardPicture& picture) {
    Board::Lay(picture);
    Play::Wait(1.2);
}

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
