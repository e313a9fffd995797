/*
 * Keeps the two ids in the preferences under separate keys, so writing one leaves the other alone;
 * a new device id lasts only if it is then passed to `KeepDeviceId`.
 */
#include "engine/services/DeviceIdentity.h"

#include "engine/io/Device.h"
#include "engine/io/Preferences.h"

namespace Engine {

std::string DeviceIdentity::NewDeviceId() {
    return Device::RandomIdentifier();
}

std::string DeviceIdentity::KeptDeviceId() {
    return Preferences::Get(DeviceIdKey);
}

std::string DeviceIdentity::KeptUserId() {
    return Preferences::Get(UserIdKey);
}

bool DeviceIdentity::KeepDeviceId(const std::string& id) {
    return Preferences::Set(DeviceIdKey, id);
}

bool DeviceIdentity::KeepUserId(const std::string& id) {
    return Preferences::Set(UserIdKey, id);
}

}  // namespace Engine
