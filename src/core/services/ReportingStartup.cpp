/*
 * Starts analytics, social and attribution reporting through their services. Analytics and, on its
 * first use, social carry on in callbacks bound to the service itself, while attribution is only
 * handed its options.
 */
#include "core/services/ReportingStartup.h"

#include "engine/base/Console.h"
#include "engine/io/Settings.h"
#include "engine/services/Reporting.h"

namespace Game::ReportingStartup {

void StartAnalytics(Delegate<> usable) {
    Analytics& analytics = Service<Analytics>();
    analytics.Start(/*reportCrashes=*/true).Then(Bind(&analytics, [usable](int status) {
        // `usable` runs for one status alone; Off ends quietly, and whatever else arrives is
        // logged as an error.
        if (status == Analytics::Usable) {
            usable();
        } else if (status != Analytics::Off) {
            Console::Error("Could not resolve all Firebase dependencies: {0}", status);
        }
    }));
}

void ActivateSocial() {
    Social& social = Service<Social>();
    if (social.IsInitialised()) return social.LogActivation();
    // Activation has to follow initialisation, whose result is ignored: it is logged for false as
    // well.
    social.Initialise().Then(Bind(&social, [&social](bool) { social.LogActivation(); }));
}

void StartAttribution() {
    const Attribution::Options options{
        .appToken = Settings::Get("attribution.token"),
        .appSecret = Settings::Get("attribution.secret"),
        .isProduction = true,
        .suppressLog = true,
        .sendInBackground = true,
    };
    Service<Attribution>().Start(options);
}

}  // namespace Game::ReportingStartup
