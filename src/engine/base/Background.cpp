#include "engine/base/Background.h"

#include <condition_variable>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Guard.h"
#include "engine/base/Inbox.h"
#include "engine/base/PerRun.h"

namespace Engine {
namespace {

struct Job {
    std::function<void()> work;
    std::function<void()> done;
};

/// One thread that works jobs off in order. It ends with the run; jobs that have not begun are dropped.
class Worker {
public:
    void Add(Job job) {
        const std::lock_guard lock(mutex_);
        jobs_.push_back(std::move(job));
        wake_.notify_one();
    }

    void OnRunEnding() {
        {
            const std::lock_guard lock(mutex_);
            ending_ = true;
            wake_.notify_one();
        }
        thread_.join();
    }

private:
    void Work() {
        std::unique_lock lock(mutex_);
        while (true) {
            wake_.wait(lock, [this] { return ending_ || !jobs_.empty(); });
            if (ending_) return;
            Job job = std::move(jobs_.front());
            jobs_.pop_front();
            lock.unlock();
            Guard(job.work);
            // The whole job travels back, so that what it holds is released on the main thread.
            inbox_.Post([job = std::move(job)] { job.done(); });
            lock.lock();
        }
    }

    Inbox& inbox_ = Inbox::Instance();
    std::mutex mutex_;
    std::condition_variable wake_;
    std::deque<Job> jobs_;
    bool ending_ = false;
    std::thread thread_{&Worker::Work, this};
};

}  // namespace

void RunInBackground(std::function<void()> work, std::function<void()> done) {
    Job job{std::move(work), std::move(done)};
    if (!Clock::IsVirtual()) return PerRun<Worker>().Add(std::move(job));
    Inbox::Instance().Post([job = std::move(job)] {
        Guard(job.work);
        job.done();
    });
}

}  // namespace Engine
