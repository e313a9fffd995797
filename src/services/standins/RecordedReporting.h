#pragma once

#include "core/Prelude.h"
#include "engine/services/Reporting.h"

// The stand-ins of the services that the game only tells things. All goes to the `Recorder`, but for what comes from
// the settings: tokens, the secret and the ad unit.
namespace Game {

class RecordedAnalytics final : public Analytics {
public:
    Operation<int> Start(bool reportCrashes) override;
    void LogEvent(const std::string& name, const EventParameters& parameters) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetUserId(const std::string& id) override;
};

class RecordedAttribution final : public Attribution {
public:
    void Start(const Options& options) override;
    void TrackAdRevenue(const AdRevenue& revenue) override;
    void TrackPurchase(const Purchase& purchase) override;
};

class RecordedSocial final : public Social {
public:
    bool IsInitialised() const override { return isInitialised_; }
    Operation<bool> Initialise() override;
    void LogActivation() override;
    void LogEvent(const std::string& name, std::optional<double> value, const EventParameters& parameters) override;
    void LogPurchase(double amount, const std::string& currency, const EventParameters& parameters) override;

private:
    bool isInitialised_ = false;
};

}  // namespace Game
