#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The player's side of the desktop's stand-ins, in a started game. Each throws when its card or box does not come.
namespace Engine::Play {

/// Sits through the ad that has been asked for, until it has been paid and the next one is loaded.
void WatchAd();
/// Closes it before its end.
void CloseAd();
/// Presses "buy", "cancel" or "fail" in the box of a test purchase, and waits for the store's answer. The box needs
/// `Settings::Set("purchases.standin", "test")` before the game starts.
void AnswerPurchase(std::string_view button);

/// The recorder's lines of one call, oldest first and earlier runs included, each as its name and parameters:
/// "click_match refer=main". With a name, only those. docs/settings.md lists the calls.
std::vector<std::string> Recorded(std::string_view call, std::string_view name = {});
inline std::vector<std::string> RecordedEvents(std::string_view name = {}) {
    return Recorded("analytics.event", name);
}

}  // namespace Engine::Play
