#pragma once

#include <cstdint>
#include <string>

#include "engine/base/HandlerList.h"
#include "engine/base/Operation.h"
#include "engine/services/Service.h"

// The small services of the device and its store.
namespace Engine {

/// Where players talk to the people behind the game.
class HelpDesk : public OutsideService {
public:
    struct Options {
        std::string key, domain, platformId, language;
        std::string theme;  ///< Empty for the default one.
    };

    virtual void Install(const Options&) {}
    virtual void ShowConversation() {}
    /// Answers whether the text was taken.
    virtual Operation<bool> HandIn(const std::string& /*text*/) { return Operation<bool>::Answering(false); }
};

/// Reminders that the device shows while the game is not running.
class Notifications : public OutsideService {
public:
    struct Notification {
        int64_t delayMilliseconds = 0;
        int id = 0;
        std::string title, text;
    };

    virtual void AskPermission() {}
    virtual void CancelAll() {}
    virtual void Schedule(const Notification&) {}
};

/// The app's own page in the platform's store.
class StorePage : public OutsideService {
public:
    /// Whether there is a page to open.
    virtual bool Exists() const { return false; }
    virtual void Open();
};

/// The campaign through which the app was installed.
class InstallReferrer : public OutsideService {
public:
    /// The campaign text, once for each `Ask`; empty when there is none.
    HandlerList<std::string> answered;

    virtual void Ask();
};

/// The device's collection of pictures.
class PictureLibrary : public OutsideService {
public:
    /// Whether the player allowed it. Only phones ask, so only they answer.
    HandlerList<bool> permission;

    virtual void Announce(const std::string& /*picturePath*/) {}
};

}  // namespace Engine
