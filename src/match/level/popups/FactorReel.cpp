/*
 * Spins a looping list of factors until the drawn one lies first. The constructor finds that
 * factor's row and starts a tween and a repeating framer: the tween lowers speed_, and Turn moves
 * the list by it. Once the tween has ended and the row is near, Turn calls Stop, which can also be
 * called from outside to cut the spin short.
 */
#include "match/level/popups/FactorReel.h"

#include <algorithm>
#include <cmath>

#include "config/SystemTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "engine/base/Clock.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Text.h"
#include "match/level/LevelTuning.h"

namespace Game {
namespace {

constexpr int FactorTextId = 7010293;
constexpr float SlowSpeed = 20;
/// In a second, for each unit of speed.
constexpr float PixelsPerSpeed = 10;
/// From this near it jumps onto its row.
constexpr float SnapPixels = 10;

}  // namespace

FactorReel::FactorReel(const Ref<UI::List>& list, std::vector<float> factors, float drawn)
    : list_(list), factors_(std::move(factors)) {
    if (factors_.empty()) factors_ = {drawn};
    // A factor that is not found gives the index past the end, which wraps to the first row: 4 % 4
    // = 0. The line above keeps the divisor from being 0.
    stopRow_ = static_cast<int>((std::ranges::find(factors_, drawn) - factors_.begin()) % factors_.size());
    list_->MakeLooping();
    list_->SetRenderer(Bind(this, &FactorReel::RenderRow));
    list_->SetItemCount(static_cast<int>(factors_.size()));

    const auto tuning = LevelTuning::Row(SysStuffIdDefine::MATCH_RESULT_SM);
    speed_ = tuning->config6;
    const Tween slowing =
        TweenNumber(this, speed_, SlowSpeed, tuning->config8, Bind(this, [this](float speed) { speed_ = speed; }));
    _smSequ = Sequence(this).AppendPause(tuning->config7).Append(slowing);
    _smTimerId = TimeHelper::AddFramer(Bind(this, &FactorReel::Turn), 1, -1);
}

std::string FactorReel::Caption(float factor) {
    return Format(CommonMethods::ClientString(FactorTextId), factor);
}

void FactorReel::RenderRow(int item, const UI::List::Row& row) const {
    RequireChild<UI::Text>(row, "m_getDescMultipleTxt")->SetText(Caption(factors_[item]));
}

void FactorReel::Turn() {
    const float step = PixelsPerSpeed * speed_ * static_cast<float>(Clock::FrameSeconds);
    const float round = list_->Extent().y + list_->LineGap();
    // The way left to the row, within one round: at position 40, with the row at 100 and a round
    // of 500, it is 440.
    const float ahead = std::fmod(list_->ScrollPosition() - list_->PlaceOf(stopRow_).y + round, round);
    // Counting the coming step in keeps a fast reel from running past its row between two frames.
    if (!_smSequ.IsRunning() && ahead < step + SnapPixels) return Stop();
    list_->SetScrollPosition(list_->ScrollPosition() - step);
}

void FactorReel::Stop() {
    TimeHelper::CancelFramer(std::exchange(_smTimerId, 0));
    _smSequ.Kill();
    list_->ScrollToItem(stopRow_, /*asFirst=*/true);
}

}  // namespace Game
