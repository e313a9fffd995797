/*
 * Turns a request body into an HTTP POST and ends it in one of two callbacks, replied or failed.
 * InitManager has to run first, because Send builds the URL from the address and protocol version
 * stored there. Send starts Exchange as a task, which adds the login token if there is one, posts,
 * and sorts the outcome.
 */
#include "net/WebNetManager.h"

#include "config/SystemTables.h"
#include "core/module/Facade.h"
#include "engine/app/Product.h"
#include "engine/base/Console.h"
#include "engine/http/Http.h"
#include "engine/io/Device.h"
#include "engine/io/Settings.h"
#include "net/AccessTokenSource.h"

namespace Game::inline Core::inline Net {

WebNetManager& WebNetManager::Instance() {
    return PerRun<WebNetManager>();
}

bool WebNetManager::NetworkReachability() {
    return Device::HasNetwork();
}

void WebNetManager::InitManager(Ref<Object> host) {
    host_ = std::move(host);
    const auto row = ServerInfoCfgManager::Instance().GetConfigByID(NetSysDefine::SERVER_PUBLISH_CONFIG2);
    // Without an address every request ends as a connection error, and the game is played with local data.
    if (!row) return;
    // An address in the settings goes before the table's; the protocol version and product id
    // still come from the row.
    _serverURL = Settings::Get("server.address");
    if (_serverURL.empty()) _serverURL = row->serverAddr;
    _protocolVersion = row->protocolVersion;
    productID_ = row->productID;
    clientVersion_ = Product::Version();
}

bool WebNetManager::HasServer() const {
    std::string_view host = _serverURL;
    // The scheme is removed first, since its own colon would otherwise end the host. From
    // a.example:80/x the next line then keeps a.example, which counts as no server.
    if (const std::size_t scheme = host.find("://"); scheme != host.npos) host.remove_prefix(scheme + 3);
    return !host.substr(0, host.find_first_of(":/")).ends_with(".example");
}

void WebNetManager::SetClientVersion(const std::string& version) {
    if (!version.empty()) clientVersion_ = version;
}

void WebNetManager::Send(std::string_view moduleName, std::string_view methodName, std::string body,
                         Delegate<std::string> replied, Delegate<> failed) {
    std::string url = fmt::format("{}/{}/{}/{}", _serverURL, _protocolVersion, moduleName, methodName);
    // A request that finds no host is still owed its answer.
    StartTask(host_ ? host_->OwnScope() : OwnScope(),
              Exchange(std::move(url), std::move(body), std::move(replied), std::move(failed)));
}

// The parameters are taken by value because the coroutine outlives the call that starts it;
// references could dangle after the first wait.
Task WebNetManager::Exchange(std::string url, std::string body, Delegate<std::string> replied, Delegate<> failed) {
    if (!HasServer()) {
        // The wait keeps the failure from being reported inside the call that sent the request.
        co_await NextFrame();
        failed();
        co_return;
    }

    std::vector<Http::Header> headers;
    // The token is asked for at each request, so those sent before a login go without this header.
    if (const auto token = AccessToken()) headers.push_back({"Authorization", "Bearer " + *token});
    headers.push_back({"Content-Type", "application/json"});

    const auto answer = co_await Http::Post(std::move(url), std::move(headers), std::move(body));
    switch (answer ? answer->outcome : Http::Outcome::ConnectionError) {
        case Http::Outcome::Reply: replied(answer->body); break;
        // No text reads as no record, just as a text that is no JSON does.
        case Http::Outcome::UnusableReply: replied(""); break;
        case Http::Outcome::ConnectionError:
        case Http::Outcome::ErrorStatus: failed(); break;
        case Http::Outcome::EmptyReply:
            failed();
            Console::Error("Error! the response from server is NULL!");
            break;
    }
}

std::optional<std::string> WebNetManager::AccessToken() {
    // The lookup is repeated until it finds the proxy, which is then kept.
    if (!_loginViewProxy) _loginViewProxy = Facade::Instance().RetrieveProxy("LoginViewProxy");
    const auto* source = dynamic_cast<const AccessTokenSource*>(_loginViewProxy.Get());
    // The cast gives null for an absent proxy as well as for one of another type, and both mean no
    // token.
    return source ? source->AccessToken() : std::nullopt;
}

}  // namespace Game::inline Core::inline Net
