#pragma once

#include <string>

#include "core/Prelude.h"
#include "engine/services/DeviceIdentity.h"

// Who this device and its player are, on each platform. Desktops keep the ids in the preferences, Android asks the
// app's plug-in, and an iPhone has none.
namespace Game::inline Core::inline Net {

/// The four calls of the app's Java plug-in. An Android build installs its bridge to them, which passes the host
/// activity as first argument, with `InstallService`; without one there is no id and no country.
class AndroidPlugin : public OutsideService {
public:
    static constexpr const char* ANDROID_JAVA_PATH = "com.drovanik.mylibrary.MainActivity";
    static constexpr const char* JAVA_ACTILITY = "currentActivity";

    virtual std::string GameGetDevicID() { return ""; }
    virtual std::string GetDevicID() { return ""; }
    virtual void SetDevicID(const std::string& /*deviceID*/) {}
    virtual std::string GameGetDeviceCountry() { return ""; }
};

/// The id of the device, which the first login turns into an account.
struct DeviceID {
    /// On a desktop each call makes another id and keeps it in place of the last.
    static std::string GetNewDeviceID();
    /// The platform in the server's words. It knows no Linux, which therefore counts as "windows".
    static std::string GetDeviceType();

    static std::string GetAndroidLocalSavedDeviceID();
    static bool SaveDeviceIDToAndroidDevice(const std::string& deviceID);
    /// Also Linux's.
    static std::string GetWindowsLocalSavedDeviceID();
    static std::string GetiOSLocalSavedDeviceID() { return ""; }
    static std::string GetiOSDeviceID() { return ""; }
};

/// The id that the server gave to the player, kept so that it outlives the save.
struct DeviceUserID {
    /// Also Linux's.
    static std::string GetWindowsLocalSavedUserID();
    /// False, and nothing is stored, for an empty id.
    static bool SaveUserIDToWindowsDevice(const std::string& userID);
    static bool SaveUserIDToiOSDevice(const std::string& /*userID*/) { return true; }
};

struct DeviceCountry {
    static std::string GetDeviceCountry();
};

/// The advertising id, which the game takes on no platform.
struct DeviceIdfa {
    static void IOSIdfaInit() {}
    static std::string GetDeviceIdfa() { return ""; }
};

}  // namespace Game::inline Core::inline Net
