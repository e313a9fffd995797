#pragma once

namespace Game {

/// The one daily reminder to come back to the garden. It keeps no state: the device holds what is pending.
class AndroidPush {
public:
    static AndroidPush& Instance();

    /// Asks the player for the right to show notifications.
    void AccessToNotification();
    /// Replaces the pending reminder by a random one of the push table, due at the next start of that row's hour.
    void StartAndroidPush();
};

}  // namespace Game
