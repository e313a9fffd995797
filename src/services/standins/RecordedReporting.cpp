/*
 * Turns each reporting call into one `Recorder` line whose call name begins with the service:
 * "analytics.", "attribution." or "social.". Event and property names go into the line's name, and
 * the rest becomes parameters. Where a service has to answer, it does so at once with success, so
 * callers go on as they would with a working service.
 */
#include "services/standins/RecordedReporting.h"

#include "services/standins/Recorder.h"

namespace Game {
namespace {

// `first` is a copy, so the caller's list is untouched; its entries come before those of `rest`.
EventParameters Joined(EventParameters first, const EventParameters& rest) {
    first.insert(first.end(), rest.begin(), rest.end());
    return first;
}

}  // namespace

Operation<int> RecordedAnalytics::Start(bool) {
    Recorder::Instance().Record("analytics.start");
    // The answer is ready when the caller gets it, whatever the crash flag says.
    return Operation<int>::Answering(Usable);
}

void RecordedAnalytics::LogEvent(const std::string& name, const EventParameters& parameters) {
    Recorder::Instance().Record("analytics.event", name, parameters);
}

void RecordedAnalytics::SetUserProperty(const std::string& name, const std::string& value) {
    Recorder::Instance().Record("analytics.property", name, {{"value", value}});
}

void RecordedAnalytics::SetUserId(const std::string& id) {
    // The empty name makes `Record` leave out the "name" key, so the id appears only among the
    // parameters.
    Recorder::Instance().Record("analytics.user", {}, {{"id", id}});
}

void RecordedAttribution::Start(const Options&) {
    Recorder::Instance().Record("attribution.start");
}

void RecordedAttribution::TrackAdRevenue(const AdRevenue& revenue) {
    Recorder::Instance().Record("attribution.ad_revenue", {},
                                {{"amount", revenue.amount},
                                 {"currency", revenue.currency},
                                 {"network", revenue.network},
                                 {"placement", revenue.placement}});
}

void RecordedAttribution::TrackPurchase(const Purchase& purchase) {
    Recorder::Instance().Record(
        "attribution.purchase", {},
        {{"amount", purchase.amount}, {"currency", purchase.currency}, {"transaction", purchase.transactionId}});
}

Operation<bool> RecordedSocial::Initialise() {
    Recorder::Instance().Record("social.initialise");
    // Set before the answer is returned, so `IsInitialised` is already true when the caller reads
    // it.
    isInitialised_ = true;
    return Operation<bool>::Answering(true);
}

void RecordedSocial::LogActivation() {
    Recorder::Instance().Record("social.activation");
}

void RecordedSocial::LogEvent(const std::string& name, std::optional<double> value, const EventParameters& parameters) {
    // The test is for a value being there, not for its size, so 0 is recorded too. A value of 2.5
    // with the parameter "level" gives "value" first and then "level"; without a value the
    // parameters pass unchanged.
    Recorder::Instance().Record("social.event", name, value ? Joined({{"value", *value}}, parameters) : parameters);
}

void RecordedSocial::LogPurchase(double amount, const std::string& currency, const EventParameters& parameters) {
    Recorder::Instance().Record("social.purchase", {},
                                Joined({{"amount", amount}, {"currency", currency}}, parameters));
}

}  // namespace Game
