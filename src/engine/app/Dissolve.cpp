#include "engine/app/Dissolve.h"

#include <cmath>
#include <utility>

#include "engine/app/Snapshot.h"
#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/render/BatchRenderer.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Root.h"

namespace Engine {
namespace {

/// A veil that changes by less from one picture to the next is fading by itself.
constexpr float SuddenVeiling = 0.3f;

struct Wishes {
    bool isAsked = false, isSpared = false;
};

/// What fills the screen or stands on a modal layer. Tips, flights and the like take no touches, and don't count.
std::vector<Ref<UI::Widget>> Screens() {
    std::vector<Ref<UI::Widget>> views = UI::Root::Instance().Children();
    std::erase_if(views, [](const Ref<UI::Widget>& view) {
        const auto window = view.As<UI::Window>();
        return !view->IsOnScreen() || !((window && window->IsModal()) || (view->IsFullSize() && view->IsTouchable()));
    });
    return views;
}

}  // namespace

void Dissolve::Ask() {
    PerRun<Wishes>().isAsked = true;
}

void Dissolve::Spare() {
    PerRun<Wishes>().isSpared = true;
}

const Batch& Dissolve::NextPicture() {
    std::swap(picture_, before_);
    Snapshot::Build(picture_);
    if (NoticeCut() && before_.Size() == picture_.Size()) {
        fading_ = renderer_.DrawToTexture(before_);
        cutTime_ = Clock::GameTime() - Clock::FrameSeconds;  // so that even this picture answers the press
    }
    before_.Begin({});  // lets its textures go

    const float left = 1 - Eased(Ease::SineOut, static_cast<float>((Clock::GameTime() - cutTime_) / Seconds));
    if (left <= 0) fading_ = nullptr;
    if (fading_) {
        const Rect all{0, 0, picture_.Size().x, picture_.Size().y};
        picture_.Add(fading_, Affine(), all, Batch::WholeTexture, {.tint = Color().WithAlpha(left)});
    }
    return picture_;
}

bool Dissolve::NoticeCut() {
    const auto [isAsked, isSpared] = std::exchange(PerRun<Wishes>(), {});
    const auto screensBefore = std::exchange(screens_, Screens());
    // Nobody sees what is built behind an opaque panel, which may well be in motion itself.
    const bool isHidden = picture_.IsCovered() && before_.IsCovered() && !screens_.empty() && !screensBefore.empty() &&
                          screens_.back() == screensBefore.back();
    const bool isSwitched = screens_ != screensBefore && !isHidden;
    const bool isVeiled = std::abs(picture_.Veiling() - before_.Veiling()) > SuddenVeiling;
    return !isSpared && (isAsked || isSwitched || isVeiled);
}

}  // namespace Engine
