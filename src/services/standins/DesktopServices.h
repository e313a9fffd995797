#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/services/PlatformServices.h"

// What a desktop has in place of a phone's small services.
namespace Game {

/// The conversation is the page at the setting "helpdesk.address". Each text that is handed in becomes a file in
/// "feedback" in the data folder.
class DesktopHelpDesk final : public HelpDesk {
public:
    void ShowConversation() override;
    Operation<bool> HandIn(const std::string& text) override;
};

/// The page at the setting "store.address".
class DesktopStorePage final : public StorePage {
public:
    bool Exists() const override;
    void Open() override;
};

/// Keeps the latest reminder in memory, and shows it as a tip if it falls due while the game is being played.
class DesktopNotifications final : public Notifications {
public:
    void CancelAll() override;
    void Schedule(const Notification& notification) override;

private:
    void OnDue(const std::string& text, double dueTime);

    int timer_ = 0;
};

}  // namespace Game
