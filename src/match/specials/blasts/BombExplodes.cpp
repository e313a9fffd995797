/*
 * Supplies the shared steps of blasts: walking an area picture, hitting or pushing the pieces in
 * it, removing specials, holding columns and playing effects. Hits end in `Hit`, which releases
 * the piece through `MatchDestroyController`, except that an uncovered special caught in a ring is
 * passed back to `MatchBombController::Bomb` and so starts a blast of its own. Pushed pieces get
 * their hit from a callback at the end of the push, so a ring's effects can come after
 * `DestroyRing` has returned. Nothing is stored here; pieces and cells travel in the callbacks.
 */
#include "match/specials/blasts/BombExplodes.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Console.h"
#include "match/MatchInput.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/board/MatchDropController.h"
#include "match/specials/MatchBombController.h"

namespace Game {
namespace {

constexpr double RingInterval = 0.1;

/// Calls `visit(cell, mark)` for the cells of an area that lie on the board, row by row.
void ForEachCell(BlastArea area, Cell centre, auto visit) {
    // The picture must be square with an odd side, so that it has a centre cell. A side of 7 gives
    // a reach of 3, offsets -3 to 3 and indices 0 to 6; a side of 4 would give offsets up to 2 and
    // read index 4, past the end.
    const int reach = static_cast<int>(area.size()) / 2;
    for (int row = -reach; row <= reach; ++row) {
        for (int col = -reach; col <= reach; ++col) {
            const Cell cell = centre + Cell{row, col};
            if (cell.IsOnBoard()) visit(cell, area[row + reach][col + reach]);
        }
    }
}

void ForEachColumn(int centre, int range, auto visit) {
    // Clamped to the board, so a centre of 0 with a range of 1 visits columns 0 and 1.
    for (int col = std::max(centre - range, 0); col <= std::min(centre + range, MAX_COL - 1); ++col) visit(col);
}

bool IsMovable(const Piece& piece) {
    return piece->CanDropDown && piece->CanSwap;
}

void Hit(const Piece& piece, bool bDirectly) {
    piece->OnElementBombed();
    // Read before `ReleaseElement`, while the piece still has its place, so that the spark appears
    // on the cell that was hit.
    const Cell cell = piece->BoardCell();
    MatchDestroyController::Instance().ShowSparkGrid(cell.row, cell.col);
    MatchDestroyController::Instance().ReleaseElement(piece, bDirectly);
}

/// A knock-back that does no harm. A fall waits meanwhile.
void PushAside(Cell cell, Cell centre, int tilt) {
    const Piece piece = MatchContext::Instance().ElementContext(cell);
    // A piece that is already being pushed is left alone, so two blasts side by side don't start
    // two knock-backs on it.
    if (!MatchUtils::CanBeBlasted(piece) || piece->IsBePushed || !IsMovable(piece)) return;
    // Runs when the push is over: the fall that waited goes on, and progress is checked again
    // because no blast's end need follow this moment.
    const auto goOn = [piece] {
        piece->ContinueDropping();
        MatchBombController::CheckGameProgress();
    };
    piece->OnElementBePushedTween1(centre.row, centre.col, tilt, /*bDestroy=*/false, Bind(piece, goOn));
}

/// A special swings back before it goes off, so that each link of a chain can be seen.
void PushToItsEnd(const Piece& piece, Cell centre) {
    const auto hit = [piece] { Hit(piece, false); };
    const auto goOff = [piece] {
        // `Bomb` returns at once for a piece with this flag set, so it has to be cleared first or
        // the special would never go off.
        piece->IsPreBombing = false;
        MatchBombController::Instance().Bomb(piece);
    };
    if (piece->IsCombineElement && !piece->IsCovered) {  // a cover takes the hit for what lies under it
        piece->OnElementBePushedTween1(centre.row, centre.col, 0, /*bDestroy=*/true, Bind(piece, goOff));
    } else if (piece->IsLanternElement) {
        // A lantern swings back as a special does, but then takes an ordinary hit instead of going
        // to `Bomb`.
        piece->OnElementBePushedTween1(centre.row, centre.col, 0, /*bDestroy=*/true, Bind(piece, hit));
    } else {
        piece->OnElementBePushedTween2(centre.row, centre.col, Bind(piece, hit));
    }
}

}  // namespace

// Callers await this inside their own task, so the wait and the snails' turn both fall before the
// blast is counted as ended.
Task BombExplodes::OnPostBomb(bool changeSnail) {
    co_await Seconds{0.2};
    if (changeSnail) MatchContext::Instance().ChangeSnailState();
}

void BombExplodes::BombElement(Cell cell) {
    // With a piece in the cell, the other overload decides alone: if that piece can't be blasted,
    // neither the spark nor the grass below is touched.
    if (const Piece piece = MatchContext::Instance().ElementContext(cell)) return BombElement(piece);
    MatchDestroyController::Instance().ShowSparkGrid(cell.row, cell.col);
    MatchContext::Instance().CheckReleaseGrass(cell.row, cell.col);
}

void BombExplodes::BombElement(const Piece& piece, bool bDirectly) {
    if (MatchUtils::CanBeBlasted(piece)) Hit(piece, bDirectly);
}

void BombExplodes::DestroyRing(BlastArea area, Cell centre, int ring) {
    ForEachCell(area, centre, [=](Cell cell, char mark) {
        // Compares characters, so ring 2 matches '2'. Dots and letters match no ring, which spares
        // the centre and the outer ring.
        if (mark != '0' + ring) return;
        const Piece piece = MatchContext::Instance().ElementContext(cell);
        if (!piece) return MatchContext::Instance().CheckReleaseGrass(cell.row, cell.col);
        if (!MatchUtils::CanBeBlasted(piece)) return;
        // Only pieces that can both fall and swap are pushed; the rest are hit in place, within
        // this call.
        IsMovable(piece) ? PushToItsEnd(piece, centre) : Hit(piece, false);
    });
}

void BombExplodes::PushOuterRing(BlastArea area, Cell centre) {
    ForEachCell(area, centre, [=](Cell cell, char mark) {
        if (mark == 'o') PushAside(cell, centre, 0);
        if (mark == 't') PushAside(cell, centre, 8);
        if (mark == 'T') PushAside(cell, centre, 15);
    });
}

Task BombExplodes::SpreadRings(BlastArea area, Cell centre) {
    // `BigArea` has 7 rows, so 7 / 2 - 1 = 2 rings: ring 1 goes at once, ring 2 after 0.1 seconds
    // and the outer ring after 0.2. `LanternArea` with its 3 rows would give 0 rings, so an area
    // without an outer ring needs `DestroyRing` directly.
    const int rings = static_cast<int>(area.size()) / 2 - 1;  // the picture's edge is the outer ring
    for (int ring = 1; ring <= rings; ++ring) {
        DestroyRing(area, centre, ring);
        co_await Seconds{RingInterval};
    }
    PushOuterRing(area, centre);
}

void BombExplodes::PushTwoSidesElements(Cell cell, Cell side) {
    PushAside(cell + side, cell, 0);
    PushAside(cell - side, cell, 0);
}

// Both checks only log and return, so a caller may pass a special that has gone in the meantime
// and carry on with its blast.
void BombExplodes::DestroyCombineElement(const Piece& piece) {
    if (!piece) return Console::Error("The element you wanna destroy is null!");
    if (!piece->IsCombineElement) {
        return Console::Error("The element is not combine element! row: {}, col: {}, type: {}", piece->SquareRow,
                              piece->SquareColumn, NameOf(piece->ElementType));
    }
    MatchDestroyController::Instance().DestroyCombineElemnet(piece);
}

void BombExplodes::DestroyCombineElements(const PairBlast& pair) {
    DestroyCombineElement(pair.entered);
    DestroyCombineElement(pair.selected);
}

void BombExplodes::UpdateElementShowSortingLayer(const Piece& piece, SortingLayer layer) {
    if (const Ref<Renderer>& renderer = piece->GetRenderer()) renderer->SetSortingLayer(layer);
}

void BombExplodes::AddBombCol(int bombCol, int range) {
    ForEachColumn(bombCol, range, [](int col) { MatchDropController::Instance().AddBombEffectedColumn(col); });
}

// Must be given the same column and range as `AddBombCol`, or columns stay held or are let go that
// were never added. The values are captured by copy because the release runs after the caller has
// moved on.
void BombExplodes::RemoveBombCol(int bombCol, int range) {
    const float _waitTimeRemoveCol = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config9;
    LevelScope::After(_waitTimeRemoveCol, [bombCol, range] {
        ForEachColumn(bombCol, range, [](int col) { MatchDropController::Instance().RemoveBombEffectedColumn(col); });
    });
}

float BombExplodes::PlayParticleOnce(std::string_view particleName, Cell cell) {
    return MatchController::PlayParticleOnce(ElementParticlePath(particleName), MatchUtils::CentreOf(cell));
}

Ref<SceneObject> BombExplodes::PlayParticleLoop(std::string_view particleName, Vec3 position) {
    return MatchController::PlayParticleLoop(ElementParticlePath(particleName), position);
}

void BombExplodes::ReturnParticleLoop(const Ref<SceneObject>& particleObject) {
    MatchController::ReturnParticleLoop(particleObject);
}

void BombExplodes::PlayAudioOnce(std::string_view audioName) {
    MatchController::PlayAudioOnce(audioName);
}

void BombExplodes::ShakeCamera(ShakeStrengthType strength) {
    // Without an input object there is simply no shake.
    if (const auto input = MatchInput::Instance()) input->ShakeCamera(strength);
}

}  // namespace Game
