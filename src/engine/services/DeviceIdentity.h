#pragma once

#include <string>

#include "engine/services/Service.h"

namespace Engine {

/// The ids by which a server knows this device and its player, kept apart from the save. Unlike the other services it
/// answers inside the call and is never off: this class is the desktop's, on the preferences.
class DeviceIdentity : public OutsideService {
public:
    static constexpr const char* DeviceIdKey = "device_id";
    static constexpr const char* UserIdKey = "user_id";

    /// Another one at every call; it is not kept.
    virtual std::string NewDeviceId();
    /// Empty when none is kept.
    virtual std::string KeptDeviceId();
    virtual std::string KeptUserId();
    /// False when it could not be written.
    virtual bool KeepDeviceId(const std::string& id);
    virtual bool KeepUserId(const std::string& id);
    /// A desktop does not know it.
    virtual std::string Country() { return ""; }
};

}  // namespace Engine
