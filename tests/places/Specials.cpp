/*
 * Sets off each special, pair and booster on a prepared board, and waits for the hints of a still
 * one. LayRound lays the board with the given pieces in its middle, and the touch then falls on
 * Middle or on the cell to its right. Special, Pair and Boost turn a name and its pieces into a
 * Place, so the table of blasts stays one line an entry.
 */
#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "match/ElementComponent.h"
#include "match/board/MatchContext.h"
#include "match/specials/hints/MatchHintController.h"
#include "support/driver/Place.h"
#include "support/robot/Board.h"
#include "support/robot/BoosterBar.h"

// Each place but the hints ends at the moment of the touch; --after and --strip step through what follows.
namespace Game {
namespace {

using BoosterBar::Booster;

// Given as row and column, so the two cells are neighbours in row 4.
constexpr Cell Middle{4, 5}, RightOfMiddle{4, 6};

/// A full board of random pieces with these in its middle.
void LayRound(std::string_view middle) {
    BoardPicture picture{.pieces = CellPicture(9, ":::::::::::"),
                         .refills = true,
                         .targets = {{"WoodBox1", 4}, {"Red", 99}},
                         .fill = "bgryv"};
    // Replaces as many characters as it puts in, so the row keeps its width: "+*" puts the cross
    // in column 5 and the big one in column 6. An empty string changes nothing.
    picture.pieces[Middle.row].replace(Middle.col, middle.size(), middle);
    picture.pieces[8] = "w:::w:w:::w";
    Board::Lay(picture);
    Play::Wait(1.2);
}

// The view covers the one captured letter, which has no terminator, hence the explicit length of
// 1.
Place Special(const std::string& name, char letter) {
    return {"special-" + name, "a special that is tapped twice", [letter] {
                LayRound({&letter, 1});
                Board::DoubleTap(Middle);
            }};
}

// Only the pointer is captured and it is read at the visit, so the letters must outlive the Place,
// as string literals do.
Place Pair(const std::string& name, const char* letters) {
    return {"pair-" + name, "two specials that are swapped", [letters] {
                LayRound(letters);
                Board::Swipe(RightOfMiddle, Middle);
            }};
}

// The game starts with boosters in the bar before the board is laid, and the empty middle leaves a
// random piece as the target.
Place Boost(const std::string& name, Booster booster) {
    return {"booster-" + name, "a booster on a piece", [booster] {
                BoosterBar::StartGameWith(3);
                LayRound("");
                BoosterBar::Use(booster, Middle);
            }};
}

// A hint comes only after the board has been still for a while, so this waits for the hint itself
// and then for it to show clearly.
void WaitForHint() {
    Play::WaitUntil("a hint", [] { return MatchHintController::Instance().ShownHint().has_value(); });
    Play::Wait(0.6);
}

const Place blasts[] = {
    Special("cross", '+'),
    Special("row", '-'),
    Special("column", '|'),
    Special("big", '*'),
    Special("yurbel", 'Y'),
    Special("colour", '@'),
    Pair("cross-cross", "++"),
    Pair("cross-whole", "+-"),
    Pair("cross-big", "+*"),
    Pair("cross-colour", "+@"),
    Pair("whole-whole", "-|"),
    Pair("whole-big", "-*"),
    Pair("whole-colour", "|@"),
    Pair("big-big", "**"),
    Pair("big-colour", "*@"),
    Pair("colour-colour", "@@"),
    Boost("hammer", Booster::Hammer),
    Boost("pearl", Booster::Pearl),
    Boost("thunder", Booster::Thunder),
    Boost("fan", Booster::Fan),
};

const Place butterfly("special-butterfly", "the full magic meter sends its butterfly", [] {
    LayRound("");
    Raise(GameEventType::Match_AddInstanceMagicPoint, 100);
});

// Cuts one life at a time until none is left, so it works whatever number the lantern starts with.
const Place lantern("special-lantern", "a lantern loses its last life", [] {
    LayRound("1");
    const Piece piece = MatchContext::Instance().ElementContext(Middle);
    while (piece->LifeCount > 0) piece->CutLife();
});

const Place hint("board-hint", "the move that a still board shows", [] {
    LayRound("");
    WaitForHint();
});

const Place pairHint("board-hint-pair", "the hint to swap two specials", [] {
    LayRound("*-");
    WaitForHint();
});

// Avoids LayRound, whose random pieces could offer a swap to hint at instead. The special at 2, 2
// of this small picture, moved by the origin 2, 3, comes to 4, 5, the same cell as Middle.
const Place tapHint("board-hint-tap", "the hint to tap a special", [] {
    Board::Lay({.pieces = {"~~~~~", "~~~~~", "~~*~~", "~~~~~", "~~~~~"}, .origin = {2, 3}});
    WaitForHint();
});

}  // namespace
}  // namespace Game
