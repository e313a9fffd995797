#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Operation.h"
#include "engine/services/Service.h"

// The three services that the game only tells things.
namespace Engine {

struct EventParameter {
    std::string name;
    std::variant<std::string, int64_t, double> value;

    bool operator==(const EventParameter&) const = default;
};
using EventParameters = std::vector<EventParameter>;

/// What players do, and crashes.
class Analytics : public OutsideService {
public:
    /// Two answers of `Start`; any other number is the service's own reason why it cannot work.
    static constexpr int Usable = 0;
    static constexpr int Off = -1;

    virtual Operation<int> Start(bool /*reportCrashes*/) { return Operation<int>::Answering(Off); }
    virtual void LogEvent(const std::string& /*name*/, const EventParameters&) {}
    virtual void SetUserProperty(const std::string& /*name*/, const std::string& /*value*/) {}
    virtual void SetUserId(const std::string&) {}
};

/// Which campaign brought in which revenue.
class Attribution : public OutsideService {
public:
    struct Options {
        std::string appToken;
        std::string appSecret;
        bool isProduction = true;
        bool suppressLog = true;
        bool sendInBackground = true;
    };
    struct AdRevenue {
        double amount = 0;
        std::string currency, network, unit, placement;
    };
    struct Purchase {
        std::string eventToken;
        double amount = 0;
        std::string currency, transactionId;
    };

    virtual void Start(const Options&) {}
    virtual void TrackAdRevenue(const AdRevenue&) {}
    virtual void TrackPurchase(const Purchase&) {}
};

/// The app events of a social network.
class Social : public OutsideService {
public:
    /// Events for which a network has names of its own; an implementation translates these two.
    static constexpr const char* FirstLaunchEvent = "first_launch";
    static constexpr const char* LevelReachedEvent = "level_reached";

    virtual bool IsInitialised() const { return false; }
    /// Answers whether it is initialised now.
    virtual Operation<bool> Initialise() { return Operation<bool>::Answering(false); }
    virtual void LogActivation() {}
    virtual void LogEvent(const std::string& /*name*/, std::optional<double> /*value*/, const EventParameters&) {}
    virtual void LogPurchase(double /*amount*/, const std::string& /*currency*/, const EventParameters&) {}
};

}  // namespace Engine
