#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Delegate.h"
#include "engine/base/Task.h"
#include "engine/json/Json.h"

namespace Game::inline Core::inline Net {

/// The row of the ServerInfo table that the game reads.
struct NetSysDefine {
    static constexpr int SERVER_PUBLISH_CONFIG2 = 7020002;
};

/// Takes the reply record of a request, or nothing.
template <class Reply>
using RequestServerCallback = Delegate<std::optional<Reply>>;

/// The one client of the game server: it posts a record as JSON and ends in exactly one of two callbacks, in a later
/// frame. There is no queue and no retry, and nothing of an exchange is logged. It lasts for the run.
class WebNetManager : public Object {
public:
    static WebNetManager& Instance();
    /// Whether the device has any network. Callers ask this; the client itself just tries.
    static bool NetworkReachability();

    /// Reads the server's row; the setting "server.address" overrules its address. Requests run as tasks of `host`.
    void InitManager(Ref<Object> host);

    /// Not with an address under ".example", as the game is shipped: every request then fails without being sent.
    bool HasServer() const;

    /// `requestCallback` gets the reply whatever its `code` says, or nothing when the reply cannot be read.
    /// `requestFailCallback` gets nothing, after a connection error, a time-out, an error status or an empty reply.
    template <class Reply, Record Request>
    void POSTWebServer(std::string_view moduleName, std::string_view methodName, const Request& clientData,
                       RequestServerCallback<Reply> requestCallback,
                       RequestServerCallback<Reply> requestFailCallback = nullptr) {
        const auto replied = [requestCallback](const std::string& body) {
            requestCallback(Json::Read<Reply>(body, Json::Dialect::Server).value);
        };
        const auto failed = [requestFailCallback] { requestFailCallback(std::nullopt); };
        Send(moduleName, methodName, Json::Write(clientData, Json::Dialect::Server), Bind(this, replied),
             Bind(this, failed));
    }

    const std::string& ProductID() const { return productID_; }
    const std::string& ClientVersion() const { return clientVersion_; }
    /// An empty version changes nothing.
    void SetClientVersion(const std::string& version);

private:
    void Send(std::string_view moduleName, std::string_view methodName, std::string body, Delegate<std::string> replied,
              Delegate<> failed);
    Task Exchange(std::string url, std::string body, Delegate<std::string> replied, Delegate<> failed);
    std::optional<std::string> AccessToken();

    Ref<Object> host_;
    Ref<Object> _loginViewProxy;
    std::string _serverURL;
    std::string _protocolVersion;
    std::string productID_;
    std::string clientVersion_;
};

}  // namespace Game::inline Core::inline Net
