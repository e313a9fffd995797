#include "match/specials/blasts/BombExplodesWhole.h"

#include <algorithm>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/tween/SceneTweens.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchController.h"

namespace Game {
namespace {

constexpr Cell Up{-1, 0}, Left{0, -1};

/// The way of one of the four fish.
struct Course {
    const char* fishName;
    Cell step;
    /// The row or column, far outside any window, at whose place it ends.
    int end;
    /// The last row or column that it has passed when it is at a position.
    int (*passed)(Vec3 position);
};

constexpr Course Rightwards{
    "WholeRowFishRed", {0, 1}, 20, [](Vec3 at) { return MatchUtils::GetCurrentColByPosition(at) - 1; }};
constexpr Course Leftwards{
    "WholeRowFishBlack", {0, -1}, -8, [](Vec3 at) { return MatchUtils::GetCurrentColByPosition(at) + 1; }};
constexpr Course Upwards{
    "WholeColumnFishRed", {-1, 0}, -8, [](Vec3 at) { return MatchUtils::GetCurrentRowByPosition(at); }};
constexpr Course Downwards{
    "WholeColumnFishBlack", {1, 0}, 17, [](Vec3 at) { return MatchUtils::GetCurrentRowByPosition(at) - 1; }};

}  // namespace

/// One fish on its way, kept by the tween that moves it. The hits follow the tween and not the picture, so they are
/// made without one too.
class BombExplodesWhole::Fish final : public TweenTrack {
public:
    /// Answers the seconds that it swims.
    static float Launch(const Course& course, Cell from) {
        auto fish = std::make_unique<Fish>(course, from);
        const float _fishMoveSpeed = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE6).config6;
        const float seconds = _fishMoveSpeed * static_cast<float>(fish->CellsAheadOf(course.end));
        StartTween(LevelScope::Get(), seconds, std::move(fish));
        return seconds;
    }

    Fish(const Course& course, Cell from)
        : course_(course), lastHit_(from), start_(MatchUtils::CentreOf(from)), holdsColumn_(course.step == Up) {
        const Vec3 heading{static_cast<float>(course.step.col), static_cast<float>(-course.step.row)};
        end_ = start_ + heading * (MatchUtils::HeightOfGrid * static_cast<float>(CellsAheadOf(course.end)));
        picture_ = PlayParticleLoop(course.fishName, start_);
        MatchAnimUtils::PlaySkeletonAnimationWithObject(picture_, "idle");
        if (holdsColumn_) AddBombCol(from.col, 0);
    }

private:
    bool IsInRow() const { return course_.step.row == 0; }
    /// From the last cell hit to a row or column on its way; negative for one behind it.
    int CellsAheadOf(int line) const {
        return IsInRow() ? (line - lastHit_.col) * course_.step.col : (line - lastHit_.row) * course_.step.row;
    }

    void Write(float progress) override {
        const Vec3 position = Lerp(start_, end_, progress);
        if (picture_) picture_->SetPosition(position);
        const int passed = course_.passed(position);
        while (CellsAheadOf(passed) > 0 && (lastHit_ + course_.step).IsOnBoard()) {
            lastHit_ = lastHit_ + course_.step;
            BombElement(lastHit_);
            PushTwoSidesElements(lastHit_, IsInRow() ? Up : Left);
        }
        if (holdsColumn_ && passed < MatchContext::Instance().GetMinRowInColumn(lastHit_.col)) {
            holdsColumn_ = false;
            RemoveBombCol(lastHit_.col, 0);
        }
        if (progress == 1) ReturnParticleLoop(std::exchange(picture_, nullptr));
    }

    const Course& course_;
    Cell lastHit_;
    Vec3 start_, end_;
    bool holdsColumn_;
    Ref<SceneObject> picture_;
};

Task BombExplodesWhole::BombExecute(Blast blast) {
    const Cell cell = blast.cell;
    if (blast.piece) {
        const Ref<SceneObject> object = blast.piece->GetObject();
        UpdateElementShowSortingLayer(blast.piece);
        blast.piece->PlayCombineElementBombAnimation();
        TweenScale(object, object->LocalScale() * 1.1f, 0.63);
        PlayParticleOnce("WholeBomb", cell);
        co_await Seconds{0.45};

        PlayParticleOnce("WholePreBomb", cell);
        PlayAudioOnce("match_Whole_blast");
        DestroyCombineElement(blast.piece);
        PushTwoSidesElements(cell, Up);
    }
    ShakeCamera(ShakeStrengthType::Slightly);
    const bool isRow = blast.kind == BombExplodesType::WholeRowBomb;
    co_await Seconds{isRow ? BombExplodesWholeRowExecute(cell) : BombExplodesWholeColumnExecute(cell)};
    co_await OnPostBomb(blast.bPlayerOperated);
}

float BombExplodesWhole::BombExplodesWholeRowExecute(Cell from) {
    return std::max({Fish::Launch(Rightwards, from), Fish::Launch(Leftwards, from)});
}

float BombExplodesWhole::BombExplodesWholeColumnExecute(Cell from) {
    return std::max({Fish::Launch(Upwards, from), Fish::Launch(Downwards, from)});
}

}  // namespace Game
