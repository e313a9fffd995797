/*
 * Guides the player in two ways: it orders a mask and the highlighted widget for the tutorial, and
 * it points a finger at the first marker after idle time. A timer ticks each second and counts in
 * _currentWaitTime, which activity sets back to JustTouched. While the finger shows,
 * _isShowingRemind holds the count there until DismissPrompt clears it.
 */
#include "core/time/TimeHelper.h"
#include "core/types/TutorialSource.h"
#include "core/ui/popups/ClosedWindows.h"
#include "furnish/room/FurnishMediator.h"
#include "furnish/room/FurnishProgressBarView.h"
#include "furnish/room/IsCovered.h"

namespace Game {
namespace {

using Event = GameEventType;

/// The count of idle seconds after a touch, whose own second does not count.
constexpr int JustTouched = -1;

}  // namespace

// The tutorial.

Ref<UI::Widget> FurnishMediator::GetUIWidgetByName(std::string_view widgetName) const {
    // The panel's own children win over the marker's. The result is null while the tutorial's
    // piece has no marker.
    if (const auto own = FairyBase::GetUIWidgetByName(widgetName)) return own;
    const auto marker = markers_.Find(BEGINNERTOTURIAL_FURNITRUEID);
    return marker ? marker->View()->Child(widgetName) : nullptr;
}

void FurnishMediator::OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName) {
    if (panelName != NAME || widgetName.empty()) return;
    const Ref<UI::Widget> mask = Child("m_mask");
    mask->SetVisible(true);
    const auto marker = markers_.Find(BEGINNERTOTURIAL_FURNITRUEID);
    if (widgetName == "m_btnfurnish") {
        PanelView->SetChildIndex(mask, PanelView->ChildIndex(Child(widgetName)));
    } else if (widgetName == "m_btndressroom") {
        PanelView->SetChildIndex(Child(widgetName), PanelView->ChildIndex(mask));
    } else if (marker && (widgetName == "m_btnbrush" || widgetName == "m_infoBtn")) {
        // The brush and info buttons are children of the marker's view, so the whole marker has to
        // be moved in the panel's order.
        PanelView->SetChildIndex(marker->View(), PanelView->ChildIndex(mask) + 1);
    }
}

void FurnishMediator::OnPlaceFurnitureComplete(int /*roomId*/, int furnitureId, int /*resId*/) {
    if (furnitureId == BEGINNERTOTURIAL_FURNITRUEID) Child("m_mask")->SetVisible(false);
}

void FurnishMediator::OnAllTutorialHaveFinished() {
    // The flag has to fall before the restart, because StartRemindTimer refuses to run while it is
    // set.
    _bShowingBeginnerToturila = false;
    Child("m_mask")->SetVisible(false);
    RestartRemindTimer();
}

// The idle prompt.

void FurnishMediator::StartRemindTimer() {
    // Cancelling comes before the checks, so a call in the wrong mode stops a running timer, and
    // repeated calls never leave two. The count itself is kept; RestartRemindTimer is the one that
    // resets it.
    CancelRemindTimer();
    if (!_bFurnishModle || isOptionOpen_ || _bShowingBeginnerToturila) return;
    _remindTimer = TimeHelper::AddTimer(Bind(this, &FurnishMediator::RemindTimerUpdateHandle), 1, TimeUnit::Second, 0);
}

void FurnishMediator::RestartRemindTimer() {
    _currentWaitTime = JustTouched;
    StartRemindTimer();
}

void FurnishMediator::CancelRemindTimer() {
    TimeHelper::CancelTimer(std::exchange(_remindTimer, 0));
}

void FurnishMediator::OnWindowClosed(const std::string& windowName) {
    if (windowName == ClosedWindows::PlantIntro || windowName == ClosedWindows::FurnishReward ||
        windowName == ClosedWindows::FreeVoucher) {
        RestartRemindTimer();
    }
    if (windowName == ClosedWindows::FurnishReward) AnnounceRoom(_roomId);
}

// The finger would take the place of a tutorial's step, and point through an ad or the nursery.
void FurnishMediator::RemindTimerUpdateHandle() {
    if (_progressBarView->Resulting() || _isShowingRemind || TutorialOverlay::IsShowing() || IsCovered(*PanelView)) {
        // From -1 the ticks give 0, 1, 2, 3, 4, 5, so the finger comes on the sixth tick after the
        // last obstacle has gone. As the test below is for equality, a count that passes 5 without
        // a marker tries again only after a reset.
        _currentWaitTime = JustTouched;
    } else if (++_currentWaitTime == REMIND_TIPS_STEP) {
        FurnishModuleOption();
    }
}

void FurnishMediator::FurnishModuleOption() {
    const Ref<FurnishItem> marker = markers_.First();
    if (!marker) return;
    const Vec2 place = marker->View()->Position();
    Raise(Event::BeginnerTutroial_BuildOperationPrompt, Vec3(place.x, place.y, 0));
    _isShowingRemind = true;
}

void FurnishMediator::DismissPrompt() {
    _currentWaitTime = JustTouched;
    // The close event goes out only if this prompt is up, so an ordinary touch does not raise it.
    if (std::exchange(_isShowingRemind, false)) Raise(Event::BeginnerTutorial_CloseBeginnerTutorialMediator);
}

}  // namespace Game
