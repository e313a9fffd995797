/*
 * Shows the windows around ads, purchases, rating, pictures, feedback and phone numbers, all over
 * the main view. EnterGarden gets there and raises Ad_InitAdData; ShowInGarden then adds a window
 * directly, while RaiseInGarden lets an event open it.
 */
#include "core/events/EventCenter.h"
#include "core/ui/PopupManager.h"
#include "engine/io/Settings.h"
#include "engine/services/Purchases.h"
#include "services/AdYurbelWindow.h"
#include "services/EvaluateWindow.h"
#include "services/ScreenShotWindow.h"
#include "support/driver/Place.h"
#include "support/driver/Travel.h"
#include "userdata/ADDataInfo.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game {
namespace {

void EnterGarden() {
    Play::StartGame();
    Travel::ToMain();
    Raise(GameEventType::Ad_InitAdData);
}

// Returns the window after it has been on screen for half a second, so a caller can fill it with
// SetData or change the data behind it first.
template <class Window>
Ref<Window> ShowInGarden() {
    EnterGarden();
    const auto window = UI::Make<Window>();
    PopupManager::AddPopUp(window, true, false, true);
    Play::Wait(0.5);
    return window;
}

// Accepts only events without arguments; places whose event carries some raise it themselves.
void RaiseInGarden(GameEvent<> opening) {
    EnterGarden();
    Raise(opening);
    Play::Wait(0.5);
}

const Place adCard("ad-card", "the card that stands in for an ad", [] {
    EnterGarden();
    Raise(GameEventType::Ad_StartToWatchADs, ADType::RewardGold, 0);
    Play::Wait(2.1);
});

// The setting must be written before the service is initialised, and the product has to be among
// those given to Initialise before Buy can name it.
const Place testPurchase("test-purchase", "the box that stands in for the store", [] {
    Settings::Set("purchases.standin", "test");
    EnterGarden();
    Service<Purchases>().Initialise({"garden.gold.small"});
    Service<Purchases>().Buy("garden.gold.small");
    Play::Wait(0.5);
});

const Place adYurbel("ad-yurbel", "a Yurbel for an ad", [] { ShowInGarden<AdYurbelWindow>()->SetData(); });

// EnterGarden has already raised the ad event, so it is raised again once the count is 0. SetData
// comes last, so the window fills itself from the new count.
const Place adYurbelUsed("ad-yurbel-used", "the same without a view left", [] {
    const auto window = ShowInGarden<AdYurbelWindow>();
    ADDataInfo::SetAdTimes(static_cast<int>(ADType::RewardYurbel), 0);
    Raise(GameEventType::Ad_InitAdData);
    window->SetData();
});

const Place rating("rating", "the five stars", [] { ShowInGarden<EvaluateWindow>(); });

const Place screenshot("screenshot", "a picture that waits to be saved",
                       [] { ShowInGarden<ScreenShotWindow>()->SetData(); });

const Place contact("contact", "the feedback form",
                    [] { RaiseInGarden(GameEventType::UICommon_ShowContactServicesWindow); });

const Place phone("phone", "the window that links a phone number",
                  [] { RaiseInGarden(GameEventType::UICommon_ShowBindPhoneWindow); });

// The press on the field gives it the focus that the typed digits go to. The code is asked for
// only after that, and two seconds later the countdown is running.
const Place phoneCode("phone-code", "the phone window during its countdown", [] {
    RaiseInGarden(GameEventType::UICommon_ShowBindPhoneWindow);
    Play::Press("m_inputphone");
    Play::Type("13900000000");
    Play::Press("btn_getcode");
    Play::Wait(2);
});

// The number is linked before the event, so the window opens in its linked state.
const Place phoneLinked("phone-linked", "the phone window once a number is linked", [] {
    EnterGarden();
    PlayerBaseInfo::BindPhone("13900000000");
    Raise(GameEventType::UICommon_ShowBindPhoneWindow);
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
