/*
 * Carries out the four boosters. `Use` decides at once whether the booster can work on the piece
 * and answers that, while the effect itself plays on in a coroutine. Hammer, pearl and thunder run
 * as blasts under MatchBombController; the fan runs in the level's scope, because it waits for the
 * board to come to rest. All but the hammer lock the player's input while they wait.
 */
#include "match/specials/boosters/Boosters.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDestroyController.h"
#include "match/board/MatchDropController.h"
#include "match/specials/MatchBombController.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game::Boosters {
namespace {

std::string PathOf(std::string_view name) {
    return MatchPath(SysPathDefine::MATCH_UI_TEMPLATE_PATH, name);
}

void PlayEffect(std::string_view name, Vec3 position) {
    MatchController::PlayParticleOnce(PathOf(name), position);
}

/// Plays a tool's animation over a cell and answers its length.
float ShowTool(std::string_view name, std::string_view animation, Cell cell) {
    return MatchController::PlaySkeletonAnimation(PathOf(name), animation, MatchUtils::CentreOf(cell));
}

Task UseTianGongChuiOnChessboard(Piece piece) {
    // Kept from the start, because the piece may be gone when the effect is played.
    const Cell cell = piece->GetCell();
    piece->IsLockedBySmartBomb = true;
    // The blow falls 0.08 seconds before the animation ends: one of 1 second gives a wait of 0.92.
    // The lower bound of 0 covers an animation shorter than that.
    co_await Seconds{std::max(ShowTool("HelpfulPropTiangongchuiSkeleton", "idle", cell) - 0.08f, 0.0f)};

    AudioManager::Instance().PlayUseProp(SysConfigDefine::TIANGONGCHUI_ID);
    PlayEffect("HelpfulPropTiangongchui", MatchUtils::CentreOf(cell));
    // A crane that landed here meanwhile has taken the lock off, and done the hammer's work.
    if (piece && std::exchange(piece->IsLockedBySmartBomb, false))
        MatchDestroyController::Instance().ReleaseElement(piece);
}

Task UseBiShuiZhuOnChessboard(Piece piece) {
    const Cell cell = piece->GetCell();
    const Hold::Token inputLock = MatchOperationController::Instance().LockPlayerInput();
    // The cell goes on the ignore list before its piece is released, and comes off only when both
    // sweeps have been set off. Keep this order, or the cell is emptied while it still counts for
    // the drop.
    MatchDropController::Instance().AddDropdownIgnoreGrid(cell.row, cell.col);
    MatchDestroyController::Instance().ReleaseElement(piece);
    PlayEffect("HelpfulPropBishuizhuTop", MatchUtils::CentreOf(cell));
    PlayEffect("HelpfulPropBishuizhuBottom", MatchUtils::CentreOf(cell));
    co_await Seconds{std::max(ShowTool("helpfulPropBishuizhu", "shengzhang", cell) - 0.1f, 0.0f)};

    // The sweeps spare the cell that they start from, so the grass in the middle is seen to on its
    // own.
    MatchContext::Instance().CheckReleaseGrass(cell.row, cell.col);
    MatchBombController::Instance().BombExplodesByForce(cell, BombExplodesType::WholeColumnBomb);
    MatchBombController::Instance().BombExplodesByForce(cell, BombExplodesType::WholeRowBomb);
    MatchDropController::Instance().RemoveDropdownIgnoreGrid(cell.row, cell.col);
    // Control goes back to the player only once the sweeps have started and the cell is off the
    // list.
    inputLock.End();
    AudioManager::Instance().PlayUseProp(SysConfigDefine::BISHUIZHU_ID);
}

Task UseJingTianLeiOnChessboard(Piece piece) {
    const Cell cell = piece->GetCell();
    const Hold::Token inputLock = MatchOperationController::Instance().LockPlayerInput();
    MatchDestroyController::Instance().ReleaseElement(piece);
    // InitBombInPosition fills this in through the pointer. It is added to the tuned wait, so the
    // special is not set off before it has finished appearing.
    float birth = 0;
    const Piece special =
        MatchContext::Instance().InitBombInPosition(cell.row, cell.col, ElementType::CombineBigBoom, &birth);
    ShowTool("HelpfulPropJingtianleiSkeleton", "idle", cell);
    co_await Seconds{MatchController::Tuning(SysStuffIdDefine::MATCH_BASE3).config9 + birth};

    // The special may have fallen by now, or been set off by another blast. In a portal it is in no cell.
    while (special && special->IsInPortal()) co_await NextFrame();
    // If the special is gone or already going off, only the blast is left out. The lock still ends
    // and the sound still plays.
    if (special && !special->IsPreBombing) {
        // Where the special lies now, not `cell`, since it may have fallen during the wait.
        const Cell now = special->BoardCell();
        MatchContext::Instance().CheckReleaseGrass(now.row, now.col);
        MatchBombController::Instance().Bomb(special);
    }
    inputLock.End();
    AudioManager::Instance().PlayUseProp(SysConfigDefine::JINGTIANLEI_ID);
}

Task UseQianKunShanOnChessboard() {
    MatchOperationController& flow = MatchOperationController::Instance();
    // Locked while waiting, so that no new move can keep the board busy. On a quiet board the loop
    // does not wait at all, and the whole booster can run in one go.
    const Hold::Token inputLock = flow.LockPlayerInput();
    while (!flow.IsBoardQuiet()) co_await NextFrame();
    inputLock.End();
    // The blasts that were waited for may have completed the level, and then there is nothing to
    // reshuffle for.
    if (flow.HasInstanceCompleted) co_return;

    PlayEffect("HelpfulPropShanzi", {});
    MatchHintController::Instance().RewashCurrentInstance();
    AudioManager::Instance().PlayUseProp(SysConfigDefine::QIANKUNSHAN_ID);
}

/// The pearl and the thunder take the place of their piece, which must be an uncovered colour.
bool UseInPlaceOf(const Piece& piece, Task (*booster)(Piece)) {
    // Both boosters release the piece at once, so this has to be settled before they start: a
    // false here leaves the board untouched.
    if (piece->IsCovered || !piece->IsNormalElement) return false;
    MatchBombController::Instance().Run(booster(piece));
    return true;
}

}  // namespace

bool Use(int propId, const Piece& piece) {
    // Holds for the fan too, although it makes no use of the piece.
    if (!MatchUtils::IsFree(piece)) return false;
    switch (propId) {
        case SysConfigDefine::TIANGONGCHUI_ID:
            // A covered piece is accepted even if it can't be destroyed itself. An uncovered one
            // has to be destroyable.
            if (!piece->IsCovered && !piece->CanBeDestroyed) return false;
            MatchBombController::Instance().Run(UseTianGongChuiOnChessboard(piece));
            return true;
        case SysConfigDefine::BISHUIZHU_ID: return UseInPlaceOf(piece, UseBiShuiZhuOnChessboard);
        case SysConfigDefine::JINGTIANLEI_ID: return UseInPlaceOf(piece, UseJingTianLeiOnChessboard);
        case SysConfigDefine::QIANKUNSHAN_ID:
            LevelScope::Start(UseQianKunShanOnChessboard());  // not as a blast: it waits for those
            return true;
        // An unknown id counts as a refusal, so the caller spends nothing.
        default: return false;
    }
}

}  // namespace Game::Boosters
