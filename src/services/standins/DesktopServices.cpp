/*
 * Opens pages from the settings in the browser, writes feedback to text files on a background
 * thread, and runs one timer for the latest reminder. The two page services record the call before
 * they try the page, so a failed attempt is recorded too. A new reminder replaces the one before
 * it, since `Schedule` cancels first.
 */
#include "services/standins/DesktopServices.h"

#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/PopupManager.h"
#include "engine/base/Background.h"
#include "engine/base/Console.h"
#include "engine/io/Browser.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Settings.h"
#include "services/standins/Recorder.h"

namespace Game {
namespace {

constexpr int NoHelpDeskTip = 7010391;
constexpr float ReminderStay = 4;
/// A reminder that is later than this, in seconds, fell due in a pause.
constexpr double ReminderPatience = 1;

/// False when the setting holds no https address.
bool OpenPage(const std::string& setting) {
    const std::string address = Settings::Get(setting);
    return !address.empty() && Browser::Open(address);
}

// Counts the time up until a name is free: if 1000.txt exists, the text goes to 1001.txt. A
// missing folder holds no files, so the first name is taken and the folder is made just before the
// write.
bool WriteFeedback(const std::string& folder, int64_t time, const std::string& text) {
    std::string path;
    do {
        path = fmt::format("{}/{}.txt", folder, time++);
    } while (Files::Exists(path));
    return Files::CreateFolder(folder) && Files::Write(path, text);
}

}  // namespace

void DesktopHelpDesk::ShowConversation() {
    Recorder::Instance().Record("helpdesk.conversation");
    if (!OpenPage("helpdesk.address")) CommonMethods::ShowMiddleTips(NoHelpDeskTip);
}

Operation<bool> DesktopHelpDesk::HandIn(const std::string& text) {
    const auto answer = Operation<bool>::Begin();
    // Shared by both lambdas: the background one stores the outcome, and the completion turns it
    // into the answer.
    const auto written = std::make_shared<bool>(false);
    const std::string folder = Folders::Data() + "/feedback";
    const auto time = static_cast<int64_t>(Clock::UtcMilliseconds());
    RunInBackground([=] { *written = WriteFeedback(folder, time, text); }, [=] { answer.Finish(*written); });
    return answer;
}

bool DesktopStorePage::Exists() const {
    return !Settings::Get("store.address").empty();
}

void DesktopStorePage::Open() {
    Recorder::Instance().Record("store.open");
    OpenPage("store.address") ? Console::Log("The store page has been opened") : StorePage::Open();
}

void DesktopNotifications::CancelAll() {
    if (timer_ != 0) TimeHelper::CancelTimer(std::exchange(timer_, 0));
}

void DesktopNotifications::Schedule(const Notification& notification) {
    CancelAll();
    Console::Log("Reminders are shown only while the game runs");
    const double delay = notification.delayMilliseconds / 1000.0;
    // The due time travels with the text so that `OnDue` can tell how late it is. With a delay of
    // 90000 ms at device time 500, it is due at 590: a call at 590.5 shows the tip, one at 600
    // drops it.
    const auto show = Bind(this, &DesktopNotifications::OnDue, notification.title + "  " + notification.text,
                           Clock::DeviceTime() + delay);
    timer_ = TimeHelper::AddRealTimer(show, delay, TimeUnit::Second, 1);
}

void DesktopNotifications::OnDue(const std::string& text, double dueTime) {
    // The timer fires once, so its id is spent; zero keeps `CancelAll` from cancelling it later.
    timer_ = 0;
    if (Clock::DeviceTime() - dueTime <= ReminderPatience)
        PopupManager::Instance().ShowMiddleAlertTip(text, ReminderStay);
}

}  // namespace Game
