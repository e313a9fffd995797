/*
 * Lets a test open a level, touch its cells, wait for it to settle and read it as text. Touches go
 * through PointOf to the screen and so take the same way as a player's. WaitUntilQuiet belongs
 * between a touch and a reading, as the pictures and Disorder show the board just as it is in that
 * frame. Everything is read from the match's shared instances, so Lay has to come first unless a
 * match is already open.
 */
#include "support/robot/Board.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/scenes/SceneController.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDropController.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game::Board {
namespace {

// Makes one line for each row in view, with a letter from the callback for each column.
CellPicture Draw(const auto& letterAt) {
    const MatchContext& board = MatchContext::Instance();
    CellPicture picture;
    for (int row = board.ViewMinRow; row <= board.ViewMaxRow; ++row) {
        std::string& line = picture.emplace_back();
        for (int col = board.ViewMinCol; col <= board.ViewMaxCol; ++col) line += letterAt(board, row, col);
        // Cuts the blanks at the end. In a line of nothing else the search gives npos, which wraps
        // to 0 when 1 is added, so the whole line goes.
        line.erase(line.find_last_not_of(' ') + 1);
    }
    return picture;
}

std::string DisorderOf(const Piece& piece) {
    constexpr float HintNudge = 0.03f;
    const MatchContext& board = MatchContext::Instance();
    // Starts with the piece's own busy flags, so a piece that is still busy counts as a fault even
    // if all else is right.
    std::string faults = piece->BusyFlags();
    const auto note = [&](bool isSo, std::string_view what) {
        if (isSo) faults.append(" ").append(what);
    };
    const Ref<Renderer>& renderer = piece->GetRenderer();
    // The board and the piece each keep the cell, and the two must agree.
    note(board.FindCellOf(piece) != piece->GetCell(), "not in its cell");
    note(std::ranges::count(board.Pieces(), piece) > 1, "in two cells");
    note(!piece->Owner().IsActive() || !renderer->IsShown() || renderer->Alpha() < 1, "unseen");
    // A hint moves its piece a little, so such a piece only has to stay near the centre of its
    // cell.
    note(piece->IsHinting ? (piece->Position() - MatchUtils::CentreOf(piece->GetCell())).Length() > HintNudge
                          : !piece->IsAtRest(),
         "not at rest");
    note(piece->IsCovered != static_cast<bool>(piece->Cover()), "wrong about its cover");
    note(MatchCombineController::CheckExistCombineElements(piece), "in a match");
    return faults;
}

}  // namespace

void Lay(const BoardPicture& picture) {
    // The game is started just once; later calls go on with the one that runs.
    if (!SceneController::Instance()) {
        Play::StartGame();
        Travel::ToMain();
    }
    Travel::ToMatch(picture.Level());
}

// Needs an open match, whose camera it uses. The flip turns the camera's y into the one that Play
// expects.
Vec2 PointOf(Cell cell) {
    // The effect camera shows the same as the main one, but never shakes.
    return Screen::FlipY(MatchOperationController::Instance().TopCamera->WorldToScreen(MatchUtils::CentreOf(cell)));
}

void Swipe(Cell from, Cell to) {
    Play::TouchDown(PointOf(from));
    Play::TouchMove(PointOf(to));
    Play::TouchUp(PointOf(to));
}

void Tap(Cell cell) {
    Play::Tap(PointOf(cell));
}

void DoubleTap(Cell cell) {
    Play::DoubleTap(PointOf(cell));
}

void WaitUntilQuiet(double limit) {
    const auto isQuiet = [] {
        // All three are needed: with nothing moving or falling, a match may still lie on the board
        // and be about to go off.
        return MatchOperationController::Instance().IsBoardQuiet() && !MatchDropController::Instance().HasWork() &&
               !MatchCombineController::CheckExistCombineElements(MatchContext::Instance().Pieces());
    };
    try {
        Play::WaitUntil("a quiet board", isQuiet, limit);
    } catch (const std::exception& error) {
        // A timeout alone would say little, so the pieces and everything still out of order are
        // added to it.
        throw std::runtime_error(fmt::format("{}\n{}\n{}", error.what(), fmt::join(Pieces(), "\n"), Disorder()));
    }
    Play::Frames(2);  // for the level flow to notice
}

CellPicture Pieces() {
    return Draw([](const MatchContext& board, int row, int col) {
        const Piece piece = board.ElementContext(row, col);
        const char letter = piece ? LetterOf(piece->ElementType) : '.';
        // These four letters share one sign, so a picture does not tell them apart.
        return std::string_view("opvn").find(letter) == std::string_view::npos ? letter : '~';
    });
}

// A cell without grass is a blank, so a row without any becomes an empty line. Pieces puts a dot
// there instead and keeps the width.
CellPicture Grass() {
    return Draw([](const MatchContext& board, int row, int col) {
        const auto grass = board.GrassContext(row, col);
        return grass ? LetterOf(grass->GrassType) : ' ';
    });
}

CellPicture Covers() {
    return Draw([](const MatchContext& board, int row, int col) {
        const auto cover = board.ObstacleContext(row, col);
        return cover ? LetterOf(cover->ObstacleType) : ' ';
    });
}

// One line for each fault, and empty when the board is in order.
std::string Disorder() {
    const MatchContext& board = MatchContext::Instance();
    std::string faults;
    const auto note = [&](Cell cell, std::string_view what) {
        faults += fmt::format("{};{} {}\n", cell.row, cell.col, what);
    };

    // Goes through the scene rather than the cells, so a piece that was left behind and belongs to
    // no cell is found too.
    for (const Piece& piece : board.ElementNode->FindAllBelow<ElementComponent>()) {
        const std::string own = DisorderOf(piece);
        if (!own.empty()) note(piece->GetCell(), fmt::format("{}:{}", NameOf(piece->ElementType), own));
    }
    for (const auto& cover : board.Covers()) {
        const Piece piece = board.ElementContext(cover->GetCell());
        // A cover needs a piece in its cell that points back to it and lies at the same place,
        // give or take 0.01.
        if (!piece || piece->Cover() != cover || (cover->Position() - piece->Position()).Length() > 0.01f) {
            note(cover->GetCell(), "a cover lies astray");
        }
    }
    for (const Cell cell : AllCells) {
        const auto grid = board.GridContext(cell.row, cell.col);
        // A mark left on a cell after the board has settled counts as a fault, even if the cell
        // looks right.
        if (grid->IsReserved || grid->IsBornedElement) note(cell, "is reserved");
    }
    // The last three concern the board as a whole, so they name no cell.
    const MatchDropController& drop = MatchDropController::Instance();
    if (drop.HasWork()) faults += "something can fall\n";
    if (drop.IsAnythingHeldBack()) faults += "a cell, a column or the whole drop is held back\n";
    if (!MatchOperationController::Instance().CheckTriggerGameEndEnable()) faults += "something is still counted\n";
    return faults;
}

}  // namespace Game::Board
