#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Engine {

/// A game server on the local host that speaks the four routes and misbehaves on request. A test makes one on its
/// stack and calls `Use()` before the game starts; it stops, and hangs up on whoever still waits, when it goes.
class ServerStub {
public:
    static constexpr const char* VersionRoute = "data/check_version_update";
    static constexpr const char* TimeRoute = "times/get_current_timestamp";
    static constexpr const char* LoginRoute = "user/login";
    static constexpr const char* SaveRoute = "data/save_file";

    // What it answers unless `SetData` says otherwise.
    static constexpr const char* UserId = "stub-user";
    static constexpr const char* AccessToken = "stub-secret-token";
    static constexpr long long TimeMilli = 1'800'000'000'999;

    enum class Transport { Plain, WrongCertificate };
    enum class Manner {
        Normal,
        Late,         ///< As normal, but only after `Release()`.
        Never,        ///< Keeps the connection open and says nothing.
        ErrorStatus,  ///< Status 500 with a well-formed body.
        ErrorCode,    ///< A well-formed refusal: "code" is "1".
        NoData,       ///< "code" is "0", but "data" is absent.
        Empty,        ///< Status 200 without a body.
        Rubbish,      ///< Status 200 with a body that is no JSON.
        Half,         ///< Hangs up in the middle of the body.
        HangUp,       ///< Hangs up without a word.
        Redirect,     ///< Points to the route "elsewhere/route".
        Oversized,    ///< 9 MB, without announcing the length.
    };

    struct Request {
        std::string method;
        std::string path;
        std::map<std::string, std::string> headers;
        std::string body;
    };

    explicit ServerStub(Transport transport = Transport::Plain);
    ~ServerStub();

    /// "http://127.0.0.1:<port>", or https.
    std::string Address() const;
    /// Makes it the game's server for this run and switches the network on.
    void Use() const;

    void SetManner(const std::string& route, Manner manner);
    /// The JSON text that a normal reply on the route carries as "data".
    void SetData(const std::string& route, std::string data);
    /// What it serves besides the routes, by name: the files of an update.
    void SetFiles(std::map<std::string, std::string> files);
    /// Lets the late replies go, also those that are still to be asked for.
    void Release(Manner manner = Manner::Normal);
    /// Late replies wait again, until the next `Release`.
    void Hold();

    // For a game that is to play the same frames again, however long the sockets take.

    /// Makes every route late.
    void HoldAll();
    /// Between two frames: what has been asked so far has its answer in the next one. The time is told by the game's
    /// clock.
    void AnswerAll(Manner manner = Manner::Normal, double secondsAhead = 0);
    /// The same, where nothing holds the answers back.
    static void CollectAnswers();

    /// What has arrived on a route so far, in order.
    std::vector<Request> Requests(const std::string& route) const;
    int Count(const std::string& route) const;

    /// Runs frames until the condition holds. Sockets work in real time, whatever the game's clock does, so this
    /// waits a little between frames; it throws when that takes more than 20 s.
    static void RunUntil(const std::function<bool()>& condition);
    /// Runs frames until every request of the run has had its answer.
    static void Settle();

private:
    class Certificate;
    class Connection;

    void Accept();
    void Serve(int socket);
    std::string Answer(const Request& request);

    std::unique_ptr<Certificate> certificate_;
    int listener_ = -1;
    int port_ = 0;
    std::thread acceptor_;

    mutable std::mutex mutex_;
    std::condition_variable changed_;
    std::vector<std::pair<int, std::thread>> connections_;
    std::map<std::string, Manner> manners_;
    std::map<std::string, std::string> data_;
    std::map<std::string, std::string> files_;
    std::vector<Request> requests_;
    Manner lateManner_ = Manner::Normal;
    bool released_ = false;
    bool stopping_ = false;
};

}  // namespace Engine
