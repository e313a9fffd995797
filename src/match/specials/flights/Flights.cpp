/*
 * Flies cranes, flowers and the butterfly from launch to blast. The public functions choose
 * targets and start one coroutine per flight; the coroutine raises a counter in
 * `MatchBombController`, moves the object with a tween, waits for the same length of time and then
 * runs the `Arrival` for the target cell. Each counter must fall exactly once on every way out of
 * a coroutine, including those where no blast is made. Cranes and flowers share one counter and
 * finish in `Land`, while the butterfly has its own counter and ending.
 */
#include "match/specials/flights/Flights.h"

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/Box.h"
#include "engine/scene/CameraStack.h"
#include "engine/tween/PathTweens.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"
#include "match/specials/MatchBombController.h"
#include "match/specials/flights/FlightPaths.h"
#include "match/specials/flights/FlightTargets.h"

namespace Game::Flights {
namespace {

constexpr PathStyle HeadFirst{.turnsAlong = true, .lookAhead = 0.01f};
// Used both when the cargo is made and for its path, so that it does not jump when the crane sets
// off.
constexpr Vec3 CargoOffset{0, -0.55f};

const StuffConfig& FlightTimes() {
    return MatchController::Tuning(SysStuffIdDefine::BUY_STEP_ID_MID);
}

Ref<SceneObject> MakeFlyer(std::string_view path, Cell cell) {
    const Ref<SceneObject> flyer = MatchController::GetSceneObject(path, MatchContext::Instance().ElementNode);
    // A null object is passed on to the caller, so what uses the result has to allow for it.
    if (flyer) flyer->SetPosition(MatchUtils::CentreOf(cell));
    return flyer;
}

/// The mere picture of a special, to hang below the crane that carries it.
Ref<SceneObject> MakeCargo(ElementType special, Cell cell) {
    if (!IsSpecial(special)) return {};
    const Ref<SceneObject> cargo =
        MakeFlyer(MatchPath(MatchPathDefine::MATCH_BOMBER_TEMPLATE_PATH, NameOf(special)), cell);
    if (!cargo) return {};
    if (const auto box = cargo->Find<FlatBox>()) box->SetEnabled(false);
    if (const auto picture = cargo->Find<Renderer>()) picture->SetAlwaysOnTop(true);  // of the wings too
    cargo->SetPosition(cargo->Position() + CargoOffset);
    return cargo;
}

/// Answers the animation's length.
float Animate(const Ref<SceneObject>& flyer, std::string_view animation, bool loop) {
    const Ref<SkeletonPlayer> skeleton = flyer ? flyer->FindBelow<SkeletonPlayer>() : nullptr;
    // With no object or no skeleton the length is 0, so a crane that waits for its opening
    // animation goes straight on to its flight.
    if (!skeleton) return 0;
    skeleton->Play(0, animation, loop);
    return skeleton->LengthOf(animation);
}

/// A crane or a flower has arrived. What another flight or a booster had chosen here is hit all the same.
void Land(const Ref<SceneObject>& flyer, Cell target, const Arrival& arrival) {
    MatchController::ReturnSceneObject(flyer);
    // The mark is cleared whoever set it, and before the blast starts.
    if (const Piece piece = MatchContext::Instance().ElementContext(target)) piece->IsLockedBySmartBomb = false;
    MatchBombController& bombs = MatchBombController::Instance();
    // The count falls before the blast is run, so the arrival already sees this flight as over.
    --bombs.CraneFlyingNum;
    bombs.Run(arrival(target));
}

// The parameters are taken by value because the coroutine lives on after its caller has returned;
// references could dangle after the first wait.
Task BombCraneFlyToTargetAsync(Cell start, Cell chosen, Arrival arrival, ElementType cargoType) {
    MatchBombController& bombs = MatchBombController::Instance();
    ++bombs.CraneFlyingNum;
    const Ref<SceneObject> crane = MakeFlyer(ElementParticlePath("Crane"), start), cargo = MakeCargo(cargoType, start);
    Animate(cargo, "idle", true);
    co_await Seconds{Animate(crane, "zhen", false)};

    // Another blast may have taken what it had chosen.
    const std::optional<Cell> target = GetCrossBoomTargetOrientation(chosen);
    // `Land` is not reached on this way out, so both objects are given back, the count is lowered
    // and the progress check is made here.
    if (!target) {
        MatchController::ReturnSceneObject(crane);
        MatchController::ReturnSceneObject(cargo);
        --bombs.CraneFlyingNum;
        co_return MatchBombController::CheckGameProgress();
    }
    const Vec3 from = MatchUtils::CentreOf(start), to = MatchUtils::CentreOf(*target);
    // Clockwise for a target to the left, or straight below in the same column, as rows grow
    // downwards. From row 5, column 4, a target at row 7, column 4 gives true and one at row 2,
    // column 4 gives false.
    const bool bClockWise = target->col < start.col || (target->col == start.col && target->row > start.row);
    const float _craneFlyNeedTime = FlightTimes().config7;
    AudioManager::Instance().Play(AudioRes::Match_Cross_Fly);
    Animate(crane, "feixing", true);
    MatchController::PlayParticleOnce(ElementParticlePath("CrossBombSingleFrame"), to);
    std::vector<Vec3> path = GetHuangLiFlyArcPathList(from, to, bClockWise);
    TweenPath(crane, path, _craneFlyNeedTime, HeadFirst).WithEase(Ease::SineIn);
    // The cargo gets the crane's points moved down by 0.55, with the same time and easing. If only
    // one of the two tweens were changed, the cargo would drift away from the crane.
    for (Vec3& point : path) point += CargoOffset;
    TweenPath(cargo, path, _craneFlyNeedTime).WithEase(Ease::SineIn);  // upright, so that a row is told from a column
    co_await Seconds{_craneFlyNeedTime};
    MatchController::ReturnSceneObject(cargo);
    Land(crane, *target, arrival);
}

// Unlike a crane, a flower does not choose again on the way: its piece was marked at the launch,
// and the blast goes to that cell whatever is there by then.
Task BombYurbelFlyToTargetAsync(Cell start, Cell target, Arrival arrival) {
    ++MatchBombController::Instance().CraneFlyingNum;
    const Ref<SceneObject> flower = MakeFlyer(ElementParticlePath("YurbelFlower"), start);
    const float _yurbelFlyNeedTime = FlightTimes().config9;
    TweenPosition(flower, MatchUtils::CentreOf(target), _yurbelFlyNeedTime);
    co_await Seconds{_yurbelFlyNeedTime};
    Land(flower, target, arrival);
}

Task BombButterflyToTargetAsync(Ref<SceneObject> butterfly, Cell target, Arrival arrival) {
    MatchBombController& bombs = MatchBombController::Instance();
    ++bombs.ButterflyFlyingNum;
    // The butterfly belongs to the interface, which has a camera of its own. The cell's centre is
    // therefore taken through screen coordinates into that camera's world, once, at the start of
    // the flight.
    const Vec2 onScreen = CameraStack::Main()->WorldToScreen(MatchUtils::CentreOf(target));
    const Vec3 to = CameraStack::UICamera()->ScreenToWorld(onScreen);
    const float _butterflyNeedTime = FlightTimes().config8;
    TweenPath(butterfly, ButterflyPath(butterfly->Position(), to), _butterflyNeedTime, HeadFirst)
        .WithEase(Ease::QuadIn);
    co_await Seconds{_butterflyNeedTime};

    // Lowered before the test below, so that both endings are covered.
    --bombs.ButterflyFlyingNum;
    // The butterfly may be gone after the wait; then there is no blast, and only the progress
    // check is made.
    if (!butterfly) co_return MatchBombController::CheckGameProgress();
    butterfly->SetActive(false);
    bombs.Run(arrival(target));
    Raise(GameEventType::Match_ResetMagicPoint);
}

}  // namespace

// This first choice decides whether a crane flies at all. The coroutine chooses again after the
// opening animation and passes this cell as the earlier choice.
void BombCraneFlyToTarget(Cell start, Arrival arrival, ElementType cargo) {
    if (const auto target = GetCrossBoomTargetOrientation()) {
        LevelScope::Start(BombCraneFlyToTargetAsync(start, *target, std::move(arrival), cargo));
    }
}

void BombYurbelFlyToTarget(Cell start, const Arrival& arrival) {
    for (const Piece& piece : ChooseFlowerTargets()) {
        // Marked before its flight starts; `Land` takes the mark away. Each flight gets its own
        // copy of `arrival`, since up to three of them run side by side.
        piece->IsLockedBySmartBomb = true;
        LevelScope::Start(BombYurbelFlyToTargetAsync(start, piece->GetCell(), arrival));
    }
}

void BombButterflyToTarget(const Ref<SceneObject>& butterfly, Arrival arrival) {
    if (!butterfly) return;
    const auto target = GetCrossBoomTargetOrientation();
    // No flight will come to an end here, so the meter is told at once.
    if (!target) return Raise(GameEventType::Match_ResetMagicPoint);
    LevelScope::Start(BombButterflyToTargetAsync(butterfly, *target, std::move(arrival)));
}

}  // namespace Game::Flights
