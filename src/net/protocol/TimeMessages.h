/*
 * Asks the server for its clock: TimeClient sends a zone, and TimeResponse brings back the time
 * and names the route.
 */
#pragma once

#include <cstdint>

#include "net/protocol/Response.h"

namespace Game::inline Protocol {

struct TimeClient {
    std::string zone;
    FIELDS(TimeClient, zone)
};

struct TimeData {
    int64_t current_timestamp = 0;  ///< Unix milliseconds
    FIELDS(TimeData, current_timestamp)
};

struct TimeResponse : Response<TimeData> {
    static constexpr const char* GroupName = "times";
    static constexpr const char* MethodName = "get_current_timestamp";
};

}  // namespace Game::inline Protocol
