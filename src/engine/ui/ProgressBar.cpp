/*
 * Turns a value within a range into the length of a child object. The setters, each step of a
 * tween and a resize all end in Show, which works out the share anew and lays out both bar and
 * title. Show depends on the margins of the full bar, which OnBuilt measures before its first
 * call.
 */
#include "engine/ui/ProgressBar.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Text.h"

namespace Engine::UI {

void ProgressBar::SetValue(double value) {
    tween_.Kill();
    value_ = value;
    Show();
}

void ProgressBar::SetMinimum(double minimum) {
    minimum_ = minimum;
    Show();
}

void ProgressBar::SetMaximum(double maximum) {
    maximum_ = maximum;
    Show();
}

Tween ProgressBar::TweenValue(double value, double seconds, Delegate<> completion) {
    tween_.Kill();
    const auto show = [this](double now) {
        value_ = now;
        Show();
    };
    tween_ = Engine::TweenValue(this, [this] { return value_; }, show, value, seconds, TweenKind::UI);
    return tween_.OnComplete(std::move(completion));
}

void ProgressBar::OnBuilt() {
    bar_ = Child("bar");
    if (bar_) {
        margins_ = Size() - bar_->Size();
        bottomMargin_ = Height() - bar_->Y() - bar_->Height();
    }
    Show();
}

void ProgressBar::Show() {
    // An empty or reversed range counts as 0, so nothing is divided by zero.
    const double share = maximum_ > minimum_ ? std::clamp((value_ - minimum_) / (maximum_ - minimum_), 0.0, 1.0) : 0;
    if (bar_) {
        Vec2 size = Size() - margins_;
        float& length = upright_ ? size.y : size.x;
        // With a full length of 200 and a shortest of 20, a share of 0.05 gives 10 and is raised
        // to 20.
        length = share > 0 ? std::max(length * static_cast<float>(share), std::min(shortest_, length)) : 0;
        bar_->SetSize(size);
        if (upright_) bar_->SetY(Height() - bottomMargin_ - size.y);
    }
    // Without an authored text the title is the game's to set.
    if (const auto title = Child<Text>("title"); title && !title->AuthoredText().empty()) {
        // The tiny addition keeps a product like 0.29 * 100 = 28.999... from being cut to 28.
        title->Format(std::llround(value_), std::llround(maximum_), static_cast<long long>(share * 100 + 1e-6));
    }
}

}  // namespace Engine::UI
