/*
 * Plays one of three transitions over a story scene and reports when it has ended. `SetData`
 * stores the request and turns the world position into a screen point; `InitComplete` then shows
 * the mask, moves the fade's centre there and starts the transition. Its end runs the caller's
 * callback first and only then decides about touches. The current fade type ties these steps
 * together, since `CurrentTransition` derives the running transition from it.
 */
#include "core/ui/frames/PanelMaskItem.h"

#include <algorithm>

#include "core/ui/CommonMethods.h"
#include "engine/scene/Camera.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Root.h"
#include "engine/ui/Timers.h"

namespace Game {
namespace {

constexpr double TypingSeconds = 0.5;

/// The middle of the screen while there is no main camera.
Vec2 ScreenPointOf(Vec3 world) {
    if (const Ref<Camera> camera = CameraStack::Main()) return camera->WorldToScreen(world);
    // With a root of 1920 by 1080 this takes its point (960, 540) and turns it into global
    // coordinates.
    const UI::Root& root = UI::Root::Instance();
    return root.LocalToGlobal(root.Size() / 2);
}

}  // namespace

void PanelMaskItem::GetUIElement() {
    _expandEft = _viewItem->GetTransition("m_expandEft");
    _lessenEft = _viewItem->GetTransition("m_lessenEft");
    _textEft = _viewItem->GetTransition("m_textEft");
    _content = Child<UI::Text>("m_content");
    _bg = Child<UI::Graph>("bg");
    _fadeSourceGraph = Child<UI::Graph>("m_fadeSourceGraph");
    _viewItem->SetVisible(false);
}

// The earlier fade has to be stopped before the fields change: `CurrentTransition` finds it by the
// old type, and its end runs the old callback.
void PanelMaskItem::SetData(Vec3 targetPosition, CameraFadeType fadeType, Delegate<> completeCB, std::string tranText) {
    // Left to run, the earlier fade would end with the new one's callback.
    if (const Ref<UI::Transition> earlier = CurrentTransition(); earlier && earlier->IsPlaying()) earlier->Stop();

    _completeCB = std::move(completeCB);
    _transContent = std::move(tranText);
    _currentFadeType = fadeType;
    _screenPosition = ScreenPointOf(targetPosition);
    SetDataComplete();
}

void PanelMaskItem::InitComplete() {
    _viewItem->SetVisible(true);
    // An opening fade before this one may have left touches switched off.
    _viewItem->SetTouchable(true);
    // The player may be looking anywhere, and closing on a point far off the screen would be a plain cut.
    const Vec2 point = _viewItem->GlobalToLocal(UI::ScreenToGlobal(_screenPosition)), size = _viewItem->Size();
    // In a view 1920 wide, an x of -300 becomes 0 and one of 2500 becomes 1920.
    if (_fadeSourceGraph)
        _fadeSourceGraph->SetPosition({std::clamp(point.x, 0.f, size.x), std::clamp(point.y, 0.f, size.y)});

    switch (_currentFadeType) {
        // Typing runs beside the text transition. The callback waits for the transition, not for
        // the last letter.
        case CameraFadeType::TextFade: StartTyping(); [[fallthrough]];
        case CameraFadeType::ExpandFade:
        case CameraFadeType::LessenFade:
            UI::Play(CurrentTransition(), Bind(this, &PanelMaskItem::OnTransitionEnded));
            break;
        case CameraFadeType::None: break;
    }
}

Ref<UI::Transition> PanelMaskItem::CurrentTransition() const {
    switch (_currentFadeType) {
        case CameraFadeType::ExpandFade: return _expandEft;
        case CameraFadeType::LessenFade: return _lessenEft;
        case CameraFadeType::TextFade: return _textEft;
        default: return {};
    }
}

void PanelMaskItem::StartTyping() {
    if (!_content) return;
    _content->SetText(CommonMethods::GetStoryConfigDialogContent(_transContent));
    const int letters = _content->Layout().CharacterCount();
    // An empty text needs no timer and would put a zero under the division below. With 20 letters,
    // one is due every 0.025 seconds.
    if (letters == 0) return;
    _content->StartTyping();
    UI::Timers::Every(TypingSeconds / letters, Bind(this, &PanelMaskItem::TypeNext));
}

void PanelMaskItem::TypeNext() {
    // The timer ends itself when no letter is left. It is found by its delegate, so this must bind
    // the same object and method as `StartTyping`.
    if (!_content || !_content->TypeNext()) UI::Timers::Remove(Bind(this, &PanelMaskItem::TypeNext));
}

void PanelMaskItem::OnTransitionEnded() {
    _completeCB();
    // The callback may have begun the next fade, which blocks touches in its turn.
    if (const Ref<UI::Transition> next = CurrentTransition(); !next || !next->IsPlaying()) OnAnimaPlayCompleted();
}

void PanelMaskItem::OnAnimaPlayCompleted() {
    // `LessenFade` is left out, so the mask goes on taking touches after it.
    const bool isOpen = _currentFadeType == CameraFadeType::ExpandFade || _currentFadeType == CameraFadeType::TextFade;
    if (isOpen && _viewItem) _viewItem->SetTouchable(false);
}

void PanelMaskItem::OnDestory() {
    if (_fadeSourceGraph) _fadeSourceGraph->Dispose();
    if (_expandEft) _expandEft->Dispose();
    if (_lessenEft) _lessenEft->Dispose();
    // A panel may close in the middle of a line, and the timer must not call into an object that
    // is gone.
    UI::Timers::Remove(Bind(this, &PanelMaskItem::TypeNext));
}

}  // namespace Game
