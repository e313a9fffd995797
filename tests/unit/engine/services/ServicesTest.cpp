/*
 * Checks that services which are switched off still answer, so that a caller waiting for a notice
 * isn't left hanging. Each request gets its own failure notice, in the order of the requests and
 * not before a later frame, so a caller never hears back from within its own call.
 */
#include <gmock/gmock.h>

#include "engine/services/PlatformServices.h"
#include "engine/services/Purchases.h"
#include "engine/services/RewardedAds.h"
#include "support/EngineTest.h"

namespace Engine {
namespace {

using ServicesTest = EngineTest;

TEST_F(ServicesTest, AServiceThatIsOffRefusesOnceAndInALaterFrame) {
    std::vector<std::string> heard;
    // The notices pass different arguments; Ignoring drops them, so one handler without parameters
    // fits each list.
    const auto listen = [&]<class... Args>(HandlerList<Args...>& notice, const char* name) {
        notice.Add(Delegate<Args...>::Ignoring(Bind(scope_, [&heard, name] { heard.push_back(name); })));
    };
    listen(Service<Purchases>().initialiseFailed, "no store");
    listen(Service<Purchases>().notBought, "not bought");
    listen(Service<RewardedAds>().loadFailed, "not loaded");
    listen(Service<RewardedAds>().displayFailed, "not displayed");
    listen(Service<InstallReferrer>().answered, "no campaign");

    Service<Purchases>().Initialise({"gold"});
    Service<Purchases>().Buy("gold");
    Service<RewardedAds>().Load("unit");
    Service<RewardedAds>().Show("unit", 1);
    Service<InstallReferrer>().Ask();
    EXPECT_TRUE(heard.empty());
    RunFrames(3);
    EXPECT_THAT(heard, testing::ElementsAre("no store", "not bought", "not loaded", "not displayed", "no campaign"));
}

}  // namespace
}  // namespace Engine
