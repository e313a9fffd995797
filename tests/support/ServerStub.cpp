#include "support/ServerStub.h"

#include <arpa/inet.h>
#include <fmt/core.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/base/Inbox.h"
#include "engine/http/Http.h"
#include "engine/io/Device.h"
#include "engine/io/Settings.h"

namespace Engine {
namespace {

/// The last two segments of a path: the protocol version before them is not the stub's business.
std::string RouteOf(const std::string& path) {
    const size_t method = path.rfind('/');
    return path.substr(path.rfind('/', method - 1) + 1);
}

std::string Reply(int status, const std::string& body, const std::string& headers = "") {
    return fmt::format("HTTP/1.1 {} Stub\r\nContent-Length: {}\r\n{}\r\n{}", status, body.size(), headers, body);
}

void RepeatUntil(const std::function<bool()>& condition, void (*step)()) {
    using namespace std::chrono_literals;
    const auto deadline = std::chrono::steady_clock::now() + 20s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline) throw std::runtime_error("Waited in vain for the server stub");
        std::this_thread::sleep_for(1ms);
        step();
    }
}

}  // namespace

/// A certificate for the local host that is right in everything but its signer: it has signed itself.
class ServerStub::Certificate {
public:
    Certificate() {
        const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
        const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
        X509* self = certificate.get();
        X509_gmtime_adj(X509_getm_notBefore(self), -3600);
        X509_gmtime_adj(X509_getm_notAfter(self), 3600);
        const std::unique_ptr<X509_NAME, decltype(&X509_NAME_free)> name(X509_NAME_new(), X509_NAME_free);
        X509_NAME_add_entry_by_txt(name.get(), "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                                   -1, -1, 0);
        X509_set_subject_name(self, name.get());
        X509_set_issuer_name(self, name.get());
        X509_set_pubkey(self, key.get());
        X509_sign(self, key.get(), EVP_sha256());
        SSL_CTX_use_certificate(context_.get(), self);
        SSL_CTX_use_PrivateKey(context_.get(), key.get());
    }

    SSL* NewSession() const { return SSL_new(context_.get()); }

private:
    std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context_{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
};

/// One client's socket, with or without encryption.
class ServerStub::Connection {
public:
    Connection(int socket, const Certificate* certificate)
        : socket_(socket), session_(certificate ? certificate->NewSession() : nullptr, SSL_free) {
        if (!session_) return;
        SSL_set_fd(session_.get(), socket);
        SSL_set_accept_state(session_.get());
    }
    ~Connection() { ::shutdown(socket_, SHUT_RDWR); }

    std::optional<Request> Receive() {
        while (received_.find("\r\n\r\n") == std::string::npos) {
            if (!ReceiveMore()) return std::nullopt;
        }
        const size_t bodyStart = received_.find("\r\n\r\n") + 4;
        std::istringstream head(received_.substr(0, bodyStart));
        Request request;
        std::string version, name, value;
        head >> request.method >> request.path >> version;
        while (std::getline(head >> std::ws, name, ':') && std::getline(head, value, '\r')) {
            request.headers[name] = value.erase(0, value.find_first_not_of(' '));
        }
        const auto length = request.headers.find("Content-Length");
        while (length != request.headers.end() && received_.size() < bodyStart + std::stoul(length->second)) {
            if (!ReceiveMore()) return std::nullopt;
        }
        request.body = received_.substr(bodyStart);
        return request;
    }

    void Send(std::string_view bytes) {
        while (!bytes.empty()) {
            const ssize_t count = session_ ? SSL_write(session_.get(), bytes.data(), static_cast<int>(bytes.size()))
                                           : ::write(socket_, bytes.data(), bytes.size());
            if (count <= 0) return;
            bytes.remove_prefix(static_cast<size_t>(count));
        }
    }

private:
    bool ReceiveMore() {
        char buffer[4096];
        const ssize_t count =
            session_ ? SSL_read(session_.get(), buffer, sizeof buffer) : ::read(socket_, buffer, sizeof buffer);
        if (count > 0) received_.append(buffer, static_cast<size_t>(count));
        return count > 0;
    }

    int socket_;
    std::unique_ptr<SSL, decltype(&SSL_free)> session_;
    std::string received_;
};

ServerStub::ServerStub(Transport transport) {
    if (transport == Transport::WrongCertificate) certificate_ = std::make_unique<Certificate>();
    data_ = {
        {VersionRoute, R"({"latest_version":"","googleplay_url":"","ios_url":"","is_need_update":false})"},
        {TimeRoute, fmt::format(R"({{"current_timestamp":{}}})", TimeMilli)},
        {LoginRoute, fmt::format(R"({{"user":{{"user_id":"{}","access_token":"{}"}}}})", UserId, AccessToken)},
        {SaveRoute, "{}"},
    };
    // A client that has hung up must not end the tests.
    std::signal(SIGPIPE, SIG_IGN);

    listener_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    if (::bind(listener_, generic, size) || ::listen(listener_, SOMAXCONN) ||
        ::getsockname(listener_, generic, &size)) {
        ::close(listener_);
        throw std::runtime_error("The server stub cannot listen on the local host");
    }
    port_ = ntohs(address.sin_port);
    acceptor_ = std::thread(&ServerStub::Accept, this);
}

ServerStub::~ServerStub() {
    ::shutdown(listener_, SHUT_RDWR);
    acceptor_.join();
    ::close(listener_);
    {
        const std::lock_guard lock(mutex_);
        stopping_ = true;
    }
    changed_.notify_all();
    for (auto& [socket, thread] : connections_) {
        ::shutdown(socket, SHUT_RDWR);
        thread.join();
        ::close(socket);
    }
}

std::string ServerStub::Address() const {
    return fmt::format("{}://127.0.0.1:{}", certificate_ ? "https" : "http", port_);
}

void ServerStub::Use() const {
    Settings::Set("server.address", Address());
    Device::Override().network = true;
}

void ServerStub::SetManner(const std::string& route, Manner manner) {
    const std::lock_guard lock(mutex_);
    manners_[route] = manner;
}

void ServerStub::SetData(const std::string& route, std::string data) {
    const std::lock_guard lock(mutex_);
    data_[route] = std::move(data);
}

void ServerStub::SetFiles(std::map<std::string, std::string> files) {
    const std::lock_guard lock(mutex_);
    files_ = std::move(files);
}

void ServerStub::Release(Manner manner) {
    const std::lock_guard lock(mutex_);
    released_ = true;
    lateManner_ = manner;
    changed_.notify_all();
}

void ServerStub::Hold() {
    const std::lock_guard lock(mutex_);
    released_ = false;
}

void ServerStub::HoldAll() {
    for (const char* route : {VersionRoute, TimeRoute, LoginRoute, SaveRoute}) SetManner(route, Manner::Late);
    Hold();
}

void ServerStub::AnswerAll(Manner manner, double secondsAhead) {
    if (Http::Unanswered() == 0) return;
    SetData(TimeRoute,
            fmt::format(R"({{"current_timestamp":{:.0f}}})", Clock::UtcMilliseconds() + secondsAhead * 1000));
    Release(manner);
    CollectAnswers();
    Hold();
}

void ServerStub::CollectAnswers() {
    RepeatUntil([] { return Http::Unanswered() == 0; },
                [] {
                    Inbox::Instance().Collect();
                    Inbox::Instance().Deliver();
                });
}

std::vector<ServerStub::Request> ServerStub::Requests(const std::string& route) const {
    const std::lock_guard lock(mutex_);
    std::vector<Request> found = requests_;
    std::erase_if(found, [&](const Request& request) { return RouteOf(request.path) != route; });
    return found;
}

int ServerStub::Count(const std::string& route) const {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(
        std::ranges::count_if(requests_, [&](const Request& request) { return RouteOf(request.path) == route; }));
}

void ServerStub::RunUntil(const std::function<bool()>& condition) {
    RepeatUntil(condition, Frame::Run);
}

void ServerStub::Settle() {
    RunUntil([] { return Http::Unanswered() == 0; });
}

void ServerStub::Accept() {
    for (int socket; (socket = ::accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        connections_.emplace_back(socket, std::thread(&ServerStub::Serve, this, socket));
    }
}

void ServerStub::Serve(int socket) {
    Connection connection(socket, certificate_.get());
    if (const auto request = connection.Receive()) connection.Send(Answer(*request));
}

std::string ServerStub::Answer(const Request& request) {
    std::unique_lock lock(mutex_);
    requests_.push_back(request);
    const std::string name = request.path.substr(std::min(request.path.find_first_not_of('/'), request.path.size()));
    if (const auto file = files_.find(name); file != files_.end()) return Reply(200, file->second);
    const std::string route = RouteOf(request.path);
    if (!data_.contains(route)) return Reply(404, "");

    const Manner manner = manners_[route];
    changed_.wait(lock, [&] { return stopping_ || (manner == Manner::Late ? released_ : manner != Manner::Never); });
    if (stopping_) return "";

    const std::string body = fmt::format(R"({{"code":"0","msg":"","data":{}}})", data_[route]);
    switch (manner == Manner::Late ? lateManner_ : manner) {
        case Manner::Normal:
        case Manner::Late: return Reply(200, body);
        case Manner::Never:
        case Manner::HangUp: return "";
        case Manner::ErrorStatus: return Reply(500, body);
        case Manner::ErrorCode: return Reply(200, R"({"code":"1","msg":"refused","data":null})");
        case Manner::NoData: return Reply(200, R"({"code":"0","msg":""})");
        case Manner::Empty: return Reply(200, "");
        case Manner::Rubbish: return Reply(200, "<html>\xFF" + body);
        case Manner::Half: return Reply(200, body).substr(0, Reply(200, body).size() - body.size() / 2);
        case Manner::Redirect: return Reply(307, body, "Location: /elsewhere/route\r\n");
        case Manner::Oversized: return "HTTP/1.1 200 Stub\r\n\r\n" + body + std::string(9 << 20, ' ');
    }
    return "";
}

}  // namespace Engine
