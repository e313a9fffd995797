/*
 * Decides what a hit does to a piece and carries out its end. ReleaseElement filters the call and
 * passes it to Hit, which lets covers, specials and living lanterns take the hit first and sends
 * the rest either to OnCollectElement or to OnDestroyElement. Ends that take time keep their piece
 * or flyer in a list, which the two count methods expose, and take it off before they ask for the
 * progress check. The sparks are a stock filled by InitMatchController, lent out by ShowSparkGrid
 * and put back when their flash is over.
 */
#include "match/board/MatchDestroyController.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/Box.h"
#include "engine/scene/CameraStack.h"
#include "engine/tween/PathTweens.h"
#include "engine/tween/Sequence.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDropController.h"
#include "match/level/MatchMediator.h"

namespace Game {
namespace {

void CheckProgress() {
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

/// Takes an object from the board's camera to the interface's, where it looks as it did.
void LiftIntoInterface(SceneObject& object) {
    const Ref<Camera> board = CameraStack::Main(), ui = CameraStack::UICamera();
    object.SetPosition(ui->ScreenToWorld(board->WorldToScreen(object.Position())));
    // The scale follows the ratio of the two view heights, so the object keeps its share of the
    // screen. With half heights of 10 on the board and 5 in the interface, a scale of 1 becomes
    // 0.5.
    object.SetLocalScale(object.LocalScale() * (ui->HalfHeight() / board->HalfHeight()));
    object.SetEngineLayerWithChildren(Layer::UI);
    if (const auto box = object.Find<FlatBox>()) box->SetEnabled(false);
}

/// Starts the arc to a target's icon, and answers how long it takes.
double FlyToIcon(const Ref<SceneObject>& flyer, int configId, bool isFish) {
    // This has to come first: the start of the path is read from the flyer below and must already
    // be in the interface's space.
    LiftIntoInterface(*flyer);
    const Ref<MatchMediator> screen = MatchMediator::Find();
    // Without a screen the flight still takes place and heads for the screen point (0, 0), so that
    // the caller gets a usable time.
    const Vec3 icon = screen ? screen->GetCollectionWorldPosition(configId) : Vec3{};
    const Vec3 start = flyer->Position(), end = CameraStack::UICamera()->ScreenToWorld(icon.XY());
    constexpr Vec3 Outwards{1.8f, 1.8f, 0}, Across{-1.8f, 3.6f, 0};
    std::vector<Vec3> path =
        MatchAnimUtils::GetThreePowerBezierPoint(start, start + Outwards, start + Across, end, 100);

    constexpr double Pause = 0.08;
    const double secondsPerUnit =
        MatchController::Tuning(SysStuffIdDefine::MATCH_BASE5).config7 / MatchUtils::HeightOfGrid;
    // The straight distance plus the length of the first offset, about 2.55, stands in for the
    // length of the curve. At 0.1 seconds per unit, a distance of 10 gives about 1.25 seconds.
    const double travel = ((end - start).Length() + Outwards.Length()) * secondsPerUnit;
    if (isFish) {
        path.resize(path.size() - 2);  // its nose arrives before its middle
    } else {
        const Vec3 size = flyer->LocalScale();
        // The three parts add up to travel + Pause, the same as the flight below, so the flyer is
        // back at its own size just as it lands. For a travel of 1 second it swells for 0.2, holds
        // for 0.08 and shrinks for 0.8.
        Sequence(PlacementOf(flyer))
            .Append(TweenScale(flyer, size * 1.75f, 0.2 * travel))
            .AppendPause(Pause)
            .Append(TweenScale(flyer, size, 0.8 * travel));
    }
    TweenPath(flyer, std::move(path), travel + Pause, {.turnsAlong = isFish}).WithEase(Ease::Linear);
    return travel + Pause;
}

}  // namespace

void MatchDestroyController::InitMatchController() {
    const std::string path = MatchPath(MatchPathDefine::MATCH_ROOT_TEMPLATE_PATH, "SparkGrid");
    // Tops the stock up to one spark per cell. The first failure ends it, because every further
    // try would load the same path.
    while (_sparkGrids.size() < CELL_COUNT) {
        const Ref<SceneObject> spark = GetSceneObject(path, MatchContext::Instance().SparkNode);
        if (!spark) return;
        spark->SetActive(false);
        _sparkGrids.push_back(spark);
    }
}

void MatchDestroyController::DestroyMatchController() {
    for (auto* objects : {&_collectingElements, &_sparkGrids}) {
        // Each list is emptied before its first object is destroyed, so nothing that runs
        // meanwhile can find a dead entry in it.
        for (const auto& object : std::exchange(*objects, {})) ReturnSceneObject(object);
    }
    _destroyingElements.clear();  // they go with the board
}

int MatchDestroyController::GetDestroyingCount() const {
    // A rebuild of the board may have taken one away in mid-show.
    return static_cast<int>(std::ranges::count_if(_destroyingElements, [](const Piece& piece) { return !!piece; }));
}

void MatchDestroyController::ReleaseElement(Piece piece, int row, int column, bool bDirectly, bool bOperated) {
    if (!piece) return MatchContext::Instance().CheckReleaseGrass(row, column);
    ReleaseElement(piece, bDirectly, bOperated);
}

void MatchDestroyController::ReleaseElement(Piece piece, bool bDirectly, bool bOperated) {
    // A piece that is already leaving takes no second hit, or overlapping blasts would count and
    // collect it twice.
    if (!piece || piece->IsLeaving()) return;
    piece->IsPreDestroying = false;
    Hit(piece, bDirectly, bOperated);
    // The hit may have removed the piece, so the handle is tested again before the survivor is
    // settled.
    if (piece) piece->RecoverFromHit();
}

// The order of the tests is the rule here. A cover takes the hit for its piece, a special goes
// off, a lantern with life left loses some of it, and just what gets past all three leaves as a
// target or a plain piece.
void MatchDestroyController::Hit(const Piece& piece, bool bDirectly, bool bOperated) {
    // A lantern with no life left has to go even from under a cover, so it skips the cover's
    // protection and the life cut below.
    const bool isSpentLantern = piece->IsLanternElement && piece->LifeCount < 1;
    if (piece->IsCovered && !isSpentLantern) {
        piece->HideHintGlowParticle();
        return piece->Cover()->DestroyObstacle();
    }
    if (!piece->CanBeDestroyed) return;

    // Counted before the branches, since the special and the lantern return early.
    MatchDropController::Instance().CollectRemovedItem(piece);
    if (piece->IsCombineElement) return MatchOperationController::Instance().CombineElementBomb(piece);
    if (piece->IsLanternElement && !isSpentLantern) return piece->CutLife();

    MatchContext& board = MatchContext::Instance();
    if (piece->IsNormalElement) {
        board.CheckReleaseGrass(piece->SquareRow, piece->SquareColumn);
        CheckMinusBloodOfLantern(piece);
    }
    // Once the level is passed, targets no longer fly to their icons and end like other pieces.
    if (board.Level()->CheckIsCollectionElement(piece->ElementConfigId) && !board.Level()->IsPassCurrentInstance()) {
        OnCollectElement(piece, bOperated);
    } else {
        OnDestroyElement(piece, bDirectly, bOperated);
    }
}

void MatchDestroyController::CheckMinusBloodOfLantern(const Piece& piece) const {
    if (piece->InfluenceElement <= 0) return;
    for (const Piece& lantern : MatchContext::Instance().GetLanternsByElementConfigId(piece->InfluenceElement)) {
        // Lanterns that are still being born or have no life left are passed over.
        if (lantern && !lantern->IsInBornTime && lantern->LifeCount > 0) lantern->CutLife();
    }
}

void MatchDestroyController::OnDestroyElement(const Piece& piece, bool bDirectly, bool bOperated) {
    AudioManager::Instance().PlayElementDestroy(piece->ElementType);
    // A piece that refuses to be destroyed gets its show and nothing more, so this call doesn't
    // take it off the board.
    if (!piece->CheckCanDestroy()) return piece->PlayDestoryShow(!bDirectly);
    // A lantern that gets this far is a spent one, because Hit returns earlier for those with life
    // left.
    if (bDirectly || piece->IsLanternElement) return piece->DestroyElementByForce();
    if (piece->ElementType == ElementType::Snail1) return OnDestroySnailElement(piece);
    OnDestroyNormalElement(piece, bOperated);
}

void MatchDestroyController::OnDestroyNormalElement(const Piece& piece, bool bOperated) {
    // Older tweens have to stop first, or they would compete with the flare for the same scale.
    piece->ReleaseSequencesAndTweens();
    piece->IsDestroying = true;
    _destroyingElements.push_back(piece);

    // It flares up and shrinks away. The show belongs to the level, so that stopping the piece can't keep it from
    // ending.
    const Vec3 size = piece->Owner().LocalScale();
    const auto flare = [piece, size](float seconds) {
        if (!piece) return;
        constexpr float Rise = 0.05f, Fall = 0.15f;
        const bool isRising = seconds < Rise;
        // The height climbs from 0 to 1 in the first 0.05 seconds and falls back to 0 by 0.2. The
        // two scale formulas meet at 1.2 at the peak; at 0.125 seconds the height is 0.5 and the
        // scale 0.6.
        const float height = isRising ? seconds / Rise : 1 - (seconds - Rise) / Fall;
        piece->Owner().SetLocalScale(size * (isRising ? 1 + 0.2f * height : 1.2f * height));
        if (piece->GetRenderer()) piece->GetRenderer()->SetEffect(MaterialEffect::Brightness, 1 + 0.15f * height);
    };
    TweenNumber(this, 0, 0.2f, 0.2, Bind(this, flare))
        .WithEase(Ease::Linear)
        .OnComplete(Bind(this, [this, piece, bOperated] {
            if (bOperated) MatchContext::Instance().ChangeSnailState();
            // Off the list before the progress check below, which would otherwise find this piece
            // still counted as being destroyed.
            std::erase(_destroyingElements, piece);
            if (piece) {
                piece->PlayDestoryShow(true);
                piece->DestroyElementByForce();
            }
            // Asked for even when the piece vanished during the flare, so that the level flow
            // isn't left waiting for it.
            CheckProgress();
        }));
}

void MatchDestroyController::OnDestroySnailElement(const Piece& piece) {
    PlayParticleOnce(ElementParticlePath("SnailDestroy"), piece->Position());
    piece->DestroyElementByForce();
    LevelScope::After(0, Bind(CheckProgress));  // not in the middle of the match or blast that has hit it
}

void MatchDestroyController::DestroyCombineElemnet(Piece piece) {
    if (!piece) return;
    // A special still on its way is taken at BoardCell(), one that has arrived at GetCell(). The
    // cell is read before the piece is destroyed, and the spark and the grass share it.
    const Cell cell = piece->HasMovedToTargetPosition ? piece->GetCell() : piece->BoardCell();
    ShowSparkGrid(cell.row, cell.col);
    MatchContext::Instance().CheckReleaseGrass(cell.row, cell.col);
    piece->DestroyElementByForce();
}

// Goes around Hit, so a cover doesn't stop it, and neither the grass check nor the count of
// removed items is made here.
void MatchDestroyController::DestroyElementByForce(Piece piece, bool bRewash) {
    if (!piece) return;
    if (piece->IsNormalElement && !bRewash) CheckMinusBloodOfLantern(piece);
    piece->DestroyElementByForce();
}

void MatchDestroyController::OnCollectElement(Piece piece, bool bOperated) {
    MatchContext& board = MatchContext::Instance();
    // Kept aside because the lantern branch needs it after the piece has been destroyed.
    const int configId = piece->ElementConfigId;
    // The pond itself stays on the board; a separate fish makes the flight.
    if (piece->ElementType == ElementType::Pond) return SendFish(piece);
    if (piece->IsLanternElement) {
        piece->DestroyElementByForce();
        // A lantern is credited at once, without a flight.
        return board.Level()->OnAddCollectionItem(configId, 1);
    }

    piece->ReleaseSequencesAndTweens();
    piece->ResetElementsuperlativeState();
    piece->IsCollecting = true;
    if (bOperated) board.ChangeSnailState();
    // Off the board before the flight starts, so the cell can be refilled while the object is
    // still travelling.
    board.RemoveFromBoard(piece);
    if (piece->ElementType == ElementType::Snail1) AudioManager::Instance().PlayElementDestroy(piece->ElementType);

    // It flies bare and whole, whatever was going on with it.
    piece->ReleaseSquare();
    piece->Owner().DestroyChildren(When::Now);
    piece->ResetElementTransform(false);
    if (const Ref<Renderer>& renderer = piece->GetRenderer()) {
        // A fade or blink cut off halfway would leave the sprite faint or hidden, so both values
        // are set afresh afterwards.
        KillTweens(renderer);
        renderer->SetAlpha(1);
        renderer->SetShown(true);
    }
    LevelScope::Start(ExecuteCollectingActionAsync(piece->GetObject(), configId, /*isFish=*/false));
    LevelScope::After(0.4, Bind(CheckProgress));  // its cell fills while it is still in the air
}

void MatchDestroyController::SendFish(const Piece& pond) {
    const Ref<SceneObject> resident = pond->Owner().Descendant("PondFish");
    if (const auto skeleton = resident ? resident->FindBelow<SkeletonPlayer>() : nullptr) {
        skeleton->Play(0, "shangzhang", false);
        skeleton->Queue(0, "idle", true);
    }
    const Ref<SceneObject> fish =
        CreateLayerObject(ElementParticlePath("PondFish"), pond->GetCell(), MatchContext::Instance().ElementNode);
    if (const auto skeleton = fish ? fish->FindBelow<SkeletonPlayer>() : nullptr) skeleton->Play(0, "you", true);
    // Started even if no fish could be made; the task then skips the flight and still credits the
    // target.
    LevelScope::Start(ExecuteCollectingActionAsync(fish, pond->ElementConfigId, /*isFish=*/true));
}

// The flyer is passed by value because the task outlives its caller, and a reference would dangle
// after the first wait.
Task MatchDestroyController::ExecuteCollectingActionAsync(Ref<SceneObject> flyer, int configId, bool isFish) {
    _collectingElements.push_back(flyer);
    // With no flyer the wait is zero, but the steps after it still run, so missing content can't
    // cost the player a target.
    co_await Seconds{flyer ? FlyToIcon(flyer, configId, isFish) : 0};
    _collectingElements.erase(std::ranges::find(_collectingElements, flyer));
    ReturnSceneObject(flyer);
    // Credited before the check, so that the check can see a level completed by this very item.
    MatchContext::Instance().Level()->OnAddCollectionItem(configId, 1);
    CheckProgress();
}

void MatchDestroyController::ShowSparkGrid(int row, int column) {
    const Ref<GridComponent> grid = MatchContext::Instance().GridContext(row, column);
    if (!grid || _sparkGrids.empty()) return;
    const Ref<SceneObject> spark = _sparkGrids.back();
    const Ref<Renderer> sprite = spark->FindBelow<Renderer>();
    if (!sprite) return;
    // Taken from the stock just now, after all the early returns, so a spark that can't be shown
    // isn't lost to it. When the stock is empty the cell simply doesn't flash.
    _sparkGrids.pop_back();
    spark->SetParent(grid->GetObject(), Keep::Local);
    spark->SetActive(true);
    sprite->SetAlpha(0);
    Sequence(this)
        .Append(TweenAlpha(sprite, 1, 1))
        .Append(TweenAlpha(sprite, 0, 0.2))
        .OnComplete(Bind(this, [this, spark] {
            // Hidden and moved off the cell before it counts as idle again, so the next borrower
            // gets it in the state InitMatchController left it in.
            spark->SetActive(false);
            spark->SetParent(MatchContext::Instance().SparkNode, Keep::Local);
            _sparkGrids.push_back(spark);
        }));
}

}  // namespace Game
