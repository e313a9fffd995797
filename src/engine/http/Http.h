#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/base/Operation.h"

/// Requests over HTTPS, any number at once, each with exactly one answer in a later frame. Certificates are checked in
/// the standard way, plain HTTP goes only to the local host, and there are no redirects and no retries. Neither
/// requests nor replies reach the console. What is under way when the run ends is dropped.
namespace Engine::Http {

inline constexpr double DefaultTimeLimit = 30;
inline constexpr size_t MaxReplyBytes = size_t{8} << 20;
inline constexpr size_t MaxDownloadBytes = size_t{256} << 20;

enum class Outcome {
    Reply,
    EmptyReply,
    ConnectionError,  ///< Address, network, certificate or time-out.
    ErrorStatus,      ///< Any status outside 200 to 299.
    UnusableReply,    ///< Too large, or broken off.
};

struct Response {
    Outcome outcome = Outcome::ConnectionError;
    int status = 0;    ///< 0 when none came.
    std::string body;  ///< Only of a `Reply`.
};

struct Header {
    std::string name;
    std::string value;
};

Operation<Response> Post(std::string address, std::vector<Header> headers, std::string body);
Operation<Response> Download(std::string address);

/// Real seconds that a whole exchange may take, for the requests that follow in this run.
void SetTimeLimit(double seconds);
/// How many requests still wait for their answer.
size_t Unanswered();

}  // namespace Engine::Http
