#include "engine/http/Transfer.h"

#include <curl/curl.h>

#include <algorithm>
#include <string_view>

#include "engine/base/Console.h"

namespace Engine::Http {
namespace {

/// Asks the library that will connect, so that both mean the same host by "http://localhost@elsewhere".
std::string PartOf(const std::string& address, CURLUPart part) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    char* found = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return "";
    if (curl_url_get(url.get(), part, &found, 0) != CURLUE_OK) return "";
    std::string text = found;
    curl_free(found);
    return text;
}

/// A line break in a value, such as a token from outside, would begin a header of the sender's choice.
bool BreaksOut(const Header& header) {
    return (header.name + header.value).find_first_of("\r\n") != std::string::npos;
}

}  // namespace

Transfer::Transfer(Request request)
    : request_(std::move(request)), headers_(nullptr, curl_slist_free_all), handle_(nullptr, curl_easy_cleanup) {
    const std::string scheme = PartOf(request_.address, CURLUPART_SCHEME);
    const std::string host = PartOf(request_.address, CURLUPART_HOST);
    const bool isLocal = host == "localhost" || host == "127.0.0.1" || host == "[::1]";
    if (scheme != "https" && !(scheme == "http" && isLocal)) {
        if (!host.empty()) Console::Error("No request goes to {}: only https is allowed", host);
        return;
    }
    if (std::ranges::any_of(request_.headers, BreaksOut)) {
        Console::Error("No request goes to {}: a header holds a line break", host);
        return;
    }

    handle_.reset(curl_easy_init());
    CURL* curl = handle_.get();
    if (!curl) return;
    curl_easy_setopt(curl, CURLOPT_URL, request_.address.c_str());
    curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 2L);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(request_.timeLimit * 1000)));
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // The library repeats a request by itself when a kept connection turns out to be dead.
    curl_easy_setopt(curl, CURLOPT_FORBID_REUSE, 1L);
#if CURL_AT_LEAST_VERSION(7, 87, 0)
    // Otherwise a name look-up that hangs holds up the time-out, all other requests and the end of the program.
    curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
#endif
    // Unencrypted requests are allowed because they stay on this machine; through a proxy they would not.
    if (isLocal) curl_easy_setopt(curl, CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);

    if (request_.body) {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body->size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request_.body->data());
    }
    // An empty "Expect" spares large bodies a round trip in which the server is asked whether it wants them.
    headers_.reset(curl_slist_append(nullptr, "Expect:"));
    for (const Header& header : request_.headers) {
        curl_slist_append(headers_.get(), (header.name + ": " + header.value).c_str());
    }
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers_.get());
}

size_t Transfer::Receive(char* bytes, size_t size, size_t count, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    const size_t length = size * count;
    if (length > transfer.request_.maxBytes - transfer.received_.size()) return 0;
    transfer.received_.append(bytes, length);
    return length;
}

Response Transfer::Finish(int code) {
    long reported = 0;
    curl_easy_getinfo(handle_.get(), CURLINFO_RESPONSE_CODE, &reported);
    const int status = static_cast<int>(reported);
    if (status == 0 || code == CURLE_OPERATION_TIMEDOUT) return {Outcome::ConnectionError, status, {}};
    if (status < 200 || status > 299) return {Outcome::ErrorStatus, status, {}};
    if (code != CURLE_OK) return {Outcome::UnusableReply, status, {}};
    if (received_.empty()) return {Outcome::EmptyReply, status, {}};
    return {Outcome::Reply, status, std::move(received_)};
}

}  // namespace Engine::Http
