/*
 * Asks the server whether this client is out of date: VersionClient describes the client, and
 * VersionData answers with the latest version, the shop addresses and a flag.
 */
#pragma once

#include "net/protocol/Response.h"

namespace Game::inline Protocol {

struct VersionClient {
    std::string language;
    std::string device_version;
    std::string device_type;
    FIELDS(VersionClient, language, device_version, device_type)
};

struct VersionData {
    std::string latest_version;
    std::string googleplay_url;
    std::string ios_url;
    // Starts as false, so a default reply asks for no update.
    bool is_need_update = false;
    FIELDS(VersionData, latest_version, googleplay_url, ios_url, is_need_update)
};

struct VersionResponse : Response<VersionData> {
    static constexpr const char* GroupName = "data";
    static constexpr const char* MethodName = "check_version_update";
};

}  // namespace Game::inline Protocol
