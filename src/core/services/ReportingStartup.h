#pragma once

#include "core/Prelude.h"
#include "engine/base/Delegate.h"

/// Starts the three services that the game reports to. One that is off stays silent, which is no failure.
namespace Game::ReportingStartup {

/// With crash reports. `usable` is called in a later frame, if at all; start-up does not wait for it.
void StartAnalytics(Delegate<> usable);
/// Tells the social service that the app has come to the front, after initialising it if need be.
void ActivateSocial();
/// With the settings "attribution.token" and "attribution.secret".
void StartAttribution();

}  // namespace Game::ReportingStartup
