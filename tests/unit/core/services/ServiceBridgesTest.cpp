/*
 * Puts fakes in place of the platform services and checks what the game's bridges send them. Each
 * fake is installed before the bridge is called, and answers that arrive later are awaited by
 * running frames. The fakes simply record what they are told, so a call made twice or left out
 * shows in the record.
 */
#include <gmock/gmock.h>

#include "config/SystemTables.h"
#include "core/resources/AssetBundleManager.h"
#include "core/services/AndroidPush.h"
#include "core/services/PlayInstallReferrer.h"
#include "core/services/ReportingStartup.h"
#include "economy/IAPayManager.h"
#include "engine/app/Lifecycle.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/services/Reporting.h"
#include "support/EngineTest.h"

namespace Game {
namespace {

using ServiceBridgesTest = EngineTest;

// Answers Start with whatever status the test has set. Properties are appended to one string, so
// one that is set twice would appear twice.
struct FakeAnalytics : Analytics {
    Operation<int> Start(bool) override { return Operation<int>::Answering(status); }
    void SetUserProperty(const std::string& name, const std::string& value) override {
        properties += name + "=" + value;
    }
    int status = Usable;
    std::string properties;
};

// Usable calls back, Off stays silent, and any other status, here 3, is reported. The message
// count is compared with a bool, so it must be 1 for status 3 and 0 for the other two.
TEST_F(ServiceBridgesTest, AnalyticsThatIsOffIsNeitherUsableNorAnError) {
    auto& analytics = InstallService<Analytics, FakeAnalytics>();
    for (const int status : {Analytics::Usable, Analytics::Off, 3}) {
        bool usable = false;
        analytics.status = status;
        ReportingStartup::StartAnalytics(Bind(scope_, [&] { usable = true; }));
        RunFrames();
        EXPECT_EQ(usable, status == Analytics::Usable);
        EXPECT_EQ(TakeMessages("dependencies: " + std::to_string(status)), status == 3);
    }
}

TEST_F(ServiceBridgesTest, TheOneReceiverHearsTheReferrerAndEachReturnToTheFront) {
    struct FakeSocial : Social {
        void LogActivation() override { ++activations; }
        int activations = 0;
    };
    const auto& analytics = InstallService<Analytics, FakeAnalytics>();
    const auto& social = InstallService<Social, FakeSocial>();
    const Ref<Component> entry = SceneObject::Create("Entry")->Add<Component>();
    IAPayManager::Instance().Init(*entry);
    // The second Init must not add a second receiver, or the single return to the front below
    // would be logged as two activations.
    IAPayManager::Instance().Init(*entry);

    PlayInstallReferrer::Instance().GetPlayInstallReferrer();
    RunFrames();
    Lifecycle::Pause();
    Lifecycle::Resume();
    RunFrames(3);
    EXPECT_EQ(analytics.properties, "campaign_id=unknown");
    EXPECT_EQ(social.activations, 1);
}

// The clock moves on by an uneven step before each press, so the reminder is set from many
// different times of day. Each press must replace the pending reminder, otherwise the list would
// hold two after the second.
TEST_F(ServiceBridgesTest, TheOneReminderIsDueAtTheNextStartOfItsHour) {
    struct FakeNotifications : Notifications {
        void CancelAll() override { pending.clear(); }
        void Schedule(const Notification& notification) override { pending.push_back(notification); }
        std::vector<Notification> pending;
    };
    AssetBundleManager::Instance().InitAssetBundleManager();
    const auto& device = InstallService<Notifications, FakeNotifications>();
    for (int press = 0; press < 100; ++press) {
        Clock::Skip(1815);
        AndroidPush::Instance().StartAndroidPush();
        ASSERT_EQ(device.pending.size(), 1u);
        const auto& reminder = device.pending[0];
        // The delay counts from now, so adding it to the current time gives the moment the
        // reminder is due.
        const CalendarTime due = Clock::ToLocal(Clock::UtcMilliseconds() + reminder.delayMilliseconds);
        EXPECT_EQ(due.hour, pushCfgManager::Instance().GetConfigByID(reminder.id)->time);
        EXPECT_EQ(due.minute + due.second, 0);
        // 86'400'000 milliseconds are one day. Zero is excluded and a full day allowed: a press
        // exactly on the hour has to wait for the same hour tomorrow.
        EXPECT_THAT(reminder.delayMilliseconds, testing::AllOf(testing::Gt(0), testing::Le(86'400'000)));
    }
}

}  // namespace
}  // namespace Game
