#pragma once

#include "economy/shortage/AssetsAcquireItem.h"

/// What the resource window and the shortage popup both offer.
namespace Game::Offers {

inline constexpr int GoToMatchText = 7010036;
inline constexpr int TryTheseText = 7010138;
inline constexpr int LowOnPowerText = 7010175;

/// Power up to the limit, for its price; locked for a player who can't pay.
void ShowRefill(AssetsAcquireItem& card, Delegate<> action);
/// Power for an ad, beyond the ad's quota too. The window stays open while it plays.
void ShowPowerAd(AssetsAcquireItem& card);
/// A Yurbel for an ad, with the views that are left today. `onWatch` follows the request.
void ShowYurbelAd(const Ref<UI::Button>& button, Delegate<> onWatch);

}  // namespace Game::Offers
