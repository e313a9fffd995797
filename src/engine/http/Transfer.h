#pragma once

#include <memory>
#include <optional>

#include "engine/http/Http.h"

struct curl_slist;

namespace Engine::Http {

struct Request {
    std::string address;
    std::vector<Header> headers;
    std::optional<std::string> body;  ///< With one it is a POST, without a GET.
    size_t maxBytes = 0;
    double timeLimit = 0;
};

/// One exchange as the transport library sees it: its handle with all our rules set, and the reply so far.
/// The client's thread owns it from the request to the answer.
class Transfer {
public:
    explicit Transfer(Request request);
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    /// The library's handle; nullptr when the request must not be sent.
    void* Handle() const { return handle_.get(); }
    /// What the library's result code and the reply come to.
    Response Finish(int code);

private:
    static size_t Receive(char* bytes, size_t size, size_t count, void* self);

    Request request_;
    std::string received_;
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers_;
    std::unique_ptr<void, void (*)(void*)> handle_;
};

}  // namespace Engine::Http
