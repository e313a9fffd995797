#include "support/robot/Board.h"

#include "support/driver/Place.h"

namespace Game {
namespace {

void Show(const BoardPicture& picture) {
    Board::Lay(picture);
    Play::Wait(1.2);
}

const BoardPicture Meadow = {
    .pieces = {"##:::::::::#",  //
               "#:::::-::::#",  //
               "::::::::::::",  //
               ":::*::::+:::",  //
               ":::::rr:::::",  //
               "::@:rb:r::::",  //
               "::::::::|:::",  //
               "#::wW::Ww::#",  //
               "##::::::::##"},
    .grass = {"", "", "", "", "", "", "11        11", " 11      11", "  11111111"},
    .covers = {"", "", " 1        1", " 2        2"},
    .refills = true,
    .targets = {{"Red", 24}, {"Leaves1", 16}, {"WoodBox1", 4}},
    .fill = "bgryv",
    .steps = 18,
};

const Place board("board", "a level's board at rest", [] { Show(Meadow); });

const Place boardMove("board-move", "a match and its refill; step through it with --after or --strip", [] {
    Show(Meadow);
    Board::Swipe({5, 7}, {4, 7});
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
