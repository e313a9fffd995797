/*
 * Gathers the login record from the web manager, the device services and the two ids passed in.
 * The model and system texts, whose length the device decides, are cut to 20 units on the way.
 */
#include "net/LoginRequest.h"

#include "engine/io/Device.h"
#include "net/DeviceID.h"
#include "net/WebNetManager.h"

namespace Game::inline Core::inline Net {

UserClient MakeLoginRequest(std::string userID, std::string deviceID) {
    constexpr int LongestDescription = 20;
    return {
        .project_id = WebNetManager::Instance().ProductID(),
        .user_id = std::move(userID),
        .type = "device",
        .credential = {.device_id = std::move(deviceID)},
        .device_info = {.idfa = DeviceIdfa::GetDeviceIdfa(),
                        .device_type = DeviceID::GetDeviceType(),
                        .device_country = DeviceCountry::GetDeviceCountry(),
                        .device_model = ConetntSubString(Device::Model(), LongestDescription),
                        .os_version = ConetntSubString(Device::SystemDescription(), LongestDescription)},
        .client_version = WebNetManager::Instance().ClientVersion(),
    };
}

std::string ConetntSubString(std::string_view content, int maxLen) {
    size_t end = 0;
    for (int units = 0; end < content.size(); ++end) {
        const auto byte = static_cast<unsigned char>(content[end]);
        const bool beginsCharacter = (byte & 0xC0) != 0x80;
        // A first byte of F0 or more begins a four-byte character, which is two UTF-16 units. With
        // maxLen 3, the second such character brings the count to 4 at byte 4, so the first four
        // bytes are kept.
        if (beginsCharacter) units += byte >= 0xF0 ? 2 : 1;
        if (units > maxLen) break;
    }
    return std::string(content.substr(0, end));
}

}  // namespace Game::inline Core::inline Net
