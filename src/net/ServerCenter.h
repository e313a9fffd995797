#pragma once

#include "engine/base/PerRun.h"
#include "net/WebNetManager.h"

namespace Game::inline Core::inline Net {

/// The entry for requests whose route follows from their reply record. It has no state.
class ServerCenter {
public:
    static ServerCenter& Instance() { return PerRun<ServerCenter>(); }

    /// `SendMessage<UserResponse>(request, Bind(this, &Login), Bind(this, &Login))`; the callbacks are those of
    /// `WebNetManager::POSTWebServer`.
    template <class Reply, Record Request>
    void SendMessage(const Request& request, RequestServerCallback<Reply> serverCallback,
                     RequestServerCallback<Reply> serverCallFailback = nullptr) {
        WebNetManager::Instance().POSTWebServer<Reply>(Reply::GroupName, Reply::MethodName, request,
                                                       std::move(serverCallback), std::move(serverCallFailback));
    }
};

}  // namespace Game::inline Core::inline Net
