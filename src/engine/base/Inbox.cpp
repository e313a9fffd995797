/*
 * Moves callbacks through two queues: Post fills one under the lock, Collect swaps it out, and
 * Deliver runs the batch without the lock, so an answer may post again.
 */
#include "engine/base/Inbox.h"

#include "engine/base/Guard.h"
#include "engine/base/Operation.h"
#include "engine/base/PerRun.h"

namespace Engine {

void Detail::PostToInbox(std::function<void()> answer) {
    Inbox::Instance().Post(std::move(answer));
}

Inbox& Inbox::Instance() {
    return PerRun<Inbox>();
}

void Inbox::Post(std::function<void()> answer) {
    const std::lock_guard lock(mutex_);
    posted_.push_back(std::move(answer));
    hasPosted_ = true;
}

void Inbox::Collect() {
    if (!hasPosted_) return;
    const std::lock_guard lock(mutex_);
    // Deliver must have emptied collected_ before, as the swap moves its content into posted_.
    collected_.swap(posted_);
    hasPosted_ = false;
}

void Inbox::Deliver() {
    for (; !collected_.empty(); collected_.pop_front()) Guard(collected_.front());
}

}  // namespace Engine
