#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <mutex>

namespace Engine {

/// Hands answers from elsewhere to the main thread: at the start of the task step of a later frame, in order of
/// arrival. It belongs to the run. A system with threads takes `Instance()` in its constructor and joins them in its
/// destructor; the inbox is then the older of the two and outlasts it.
class Inbox {
public:
    /// Main thread only.
    static Inbox& Instance();

    /// Any thread. Move into `answer` whatever holds delegates or `Ref`s, so that it is released on the main thread.
    void Post(std::function<void()> answer);

    // For the frame loop: what was posted before `Collect` is run by `Deliver`.
    void Collect();
    void Deliver();

private:
    std::mutex mutex_;
    std::atomic<bool> hasPosted_ = false;
    std::deque<std::function<void()>> posted_;
    std::deque<std::function<void()>> collected_;
};

}  // namespace Engine
