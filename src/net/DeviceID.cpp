/*
 * Answers who the device and its player are by asking one of two services: AndroidPlugin for
 * Android, DeviceIdentity for the desktops and for what they keep. The login request takes its
 * device type and country from here. The readers and writers of saved ids do not look at the
 * platform, so the caller has to pick the pair that fits.
 */
#include "net/DeviceID.h"

#include "engine/io/Device.h"

namespace Game::inline Core::inline Net {

std::string DeviceID::GetNewDeviceID() {
    switch (Device::GetPlatform()) {
        case Platform::Android: return Service<AndroidPlugin>().GameGetDevicID();
        case Platform::IPhone: return GetiOSDeviceID();
        case Platform::Other: return "";
        case Platform::Linux:
        case Platform::Windows:
        case Platform::MacOS: break;
    }
    // Only the three desktop cases get here. The id is kept before it is returned, so that
    // GetWindowsLocalSavedDeviceID can find it again.
    std::string id = Service<DeviceIdentity>().NewDeviceId();
    Service<DeviceIdentity>().KeepDeviceId(id);
    return id;
}

std::string DeviceID::GetDeviceType() {
    switch (Device::GetPlatform()) {
        case Platform::Android: return "Android";
        case Platform::IPhone: return "iOS";
        case Platform::Linux:
        case Platform::Windows: return "windows";
        case Platform::MacOS: return "MaxOS";
        case Platform::Other: break;
    }
    return "";
}

std::string DeviceID::GetAndroidLocalSavedDeviceID() {
    return Service<AndroidPlugin>().GetDevicID();
}

bool DeviceID::SaveDeviceIDToAndroidDevice(const std::string& deviceID) {
    Service<AndroidPlugin>().SetDevicID(deviceID);
    return true;
}

std::string DeviceID::GetWindowsLocalSavedDeviceID() {
    return Service<DeviceIdentity>().KeptDeviceId();
}

std::string DeviceUserID::GetWindowsLocalSavedUserID() {
    return Service<DeviceIdentity>().KeptUserId();
}

bool DeviceUserID::SaveUserIDToWindowsDevice(const std::string& userID) {
    // The empty check runs first, so an empty id cannot replace one kept earlier.
    return !userID.empty() && Service<DeviceIdentity>().KeepUserId(userID);
}

std::string DeviceCountry::GetDeviceCountry() {
    if (Device::GetPlatform() == Platform::Android) return Service<AndroidPlugin>().GameGetDeviceCountry();
    return Service<DeviceIdentity>().Country();
}

}  // namespace Game::inline Core::inline Net
