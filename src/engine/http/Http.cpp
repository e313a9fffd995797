#include "engine/http/Http.h"

#include <curl/curl.h>

#include <atomic>
#include <map>
#include <mutex>
#include <thread>

#include "engine/base/Inbox.h"
#include "engine/base/PerRun.h"
#include "engine/http/Transfer.h"
#include "engine/io/Device.h"

namespace Engine::Http {
namespace {

using Ticket = uint64_t;

/// The one thread that carries all exchanges of a run. It knows requests only by their tickets: operations and
/// delegates stay on the main thread. The client makes it at the first request that leaves the process.
class Carrier {
public:
    explicit Carrier(std::function<void(Ticket, Response)> answer) : answer_(std::move(answer)) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        thread_ = std::thread(&Carrier::Run, this);
    }

    ~Carrier() {
        stopping_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        for (const auto& [handle, running] : running_) curl_multi_remove_handle(multi_, handle);
        running_.clear();
        curl_multi_cleanup(multi_);
        // The library stays initialised: a name look-up that was given up may still be running in it.
    }

    void Send(Ticket ticket, Request request) {
        const std::lock_guard lock(mutex_);
        waiting_.emplace(ticket, std::move(request));
        curl_multi_wakeup(multi_);
    }

private:
    struct Running {
        Ticket ticket;
        std::unique_ptr<Transfer> transfer;
    };

    void Run() {
        // The library shortens the wait to its next time-out, and a new request or the end wakes it.
        constexpr int LongestWaitMs = 60'000;
        while (!stopping_) {
            StartWaiting();
            int stillRunning = 0;
            curl_multi_perform(multi_, &stillRunning);
            AnswerFinished();
            curl_multi_poll(multi_, nullptr, 0, LongestWaitMs, nullptr);
        }
    }

    void StartWaiting() {
        std::unique_lock lock(mutex_);
        auto requests = std::exchange(waiting_, {});
        lock.unlock();
        for (auto& [ticket, request] : requests) {
            auto transfer = std::make_unique<Transfer>(std::move(request));
            if (CURL* handle = transfer->Handle(); handle && curl_multi_add_handle(multi_, handle) == CURLM_OK) {
                running_.emplace(handle, Running{ticket, std::move(transfer)});
            } else {
                answer_(ticket, {});
            }
        }
    }

    void AnswerFinished() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const auto done = running_.extract(message->easy_handle);
            answer_(done.mapped().ticket, done.mapped().transfer->Finish(message->data.result));
            curl_multi_remove_handle(multi_, done.key());
        }
    }

    std::function<void(Ticket, Response)> answer_;
    CURLM* multi_ = nullptr;
    std::map<CURL*, Running> running_;
    std::mutex mutex_;
    std::map<Ticket, Request> waiting_;
    std::atomic<bool> stopping_ = false;
    std::thread thread_;
};

/// The main thread's side: the operations that wait for their answers. It belongs to the run.
class Client {
public:
    double timeLimit = DefaultTimeLimit;

    Operation<Response> Send(Request request) {
        const Ticket ticket = ++lastTicket_;
        if (Device::Override().network == false) {
            PostAnswer(ticket, {});
        } else {
            if (!carrier_) carrier_.emplace(std::bind_front(&Client::PostAnswer, this));
            request.timeLimit = timeLimit;
            carrier_->Send(ticket, std::move(request));
        }
        return unanswered_[ticket] = Operation<Response>::Begin();
    }

    size_t Unanswered() const { return unanswered_.size(); }
    void OnRunEnding() { carrier_.reset(); }

private:
    void PostAnswer(Ticket ticket, Response response) {
        inbox_.Post([this, ticket, response = std::move(response)]() mutable {
            unanswered_.extract(ticket).mapped().Finish(std::move(response));
        });
    }

    Inbox& inbox_ = Inbox::Instance();
    Ticket lastTicket_ = 0;
    std::map<Ticket, Operation<Response>> unanswered_;
    std::optional<Carrier> carrier_;
};

}  // namespace

Operation<Response> Post(std::string address, std::vector<Header> headers, std::string body) {
    return PerRun<Client>().Send({std::move(address), std::move(headers), std::move(body), MaxReplyBytes});
}

Operation<Response> Download(std::string address) {
    return PerRun<Client>().Send({std::move(address), {}, std::nullopt, MaxDownloadBytes});
}

void SetTimeLimit(double seconds) {
    PerRun<Client>().timeLimit = seconds;
}

size_t Unanswered() {
    return PerRun<Client>().Unanswered();
}

}  // namespace Engine::Http
