/*
 * Runs one worker beside the main thread; they share a `Job` under one mutex and wake each other
 * through `changed_`. `Open` and `Close` only exchange `job_`, and the worker sees that it differs
 * from the one it holds and changes decoders. `Show` says which picture is wanted and takes the
 * ready ones, and their buffers go round through `spare`. Slow work is done with the lock
 * released.
 */
#include "engine/video/VideoThread.h"

#include <algorithm>
#include <utility>

namespace Engine {
namespace {

/// Enough to ride out a slow picture; each takes 8 MB.
constexpr std::size_t PicturesAhead = 2;

}  // namespace

bool VideoThread::Job::NeedsPicture() const {
    // The larger of `next` and `wanted` is what `DecodeNext` would take. With 50 pictures it rests
    // once that reaches 50, or while two wait to be shown.
    return !failed && wanted >= 0 && std::max(next, wanted) < pictures && ready.size() < PicturesAhead;
}

VideoThread::~VideoThread() {
    {
        // Setting the flag under the lock keeps it from falling between the worker's test and its
        // sleep, where the wake-up would be lost.
        const Lock lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void VideoThread::Open(std::string file) {
    const Lock lock(mutex_);
    // The worker may be busy with the old job, so that one is replaced and not reused: late
    // results land where nobody looks.
    job_ = std::make_shared<Job>(Job{.file = std::move(file)});
    changed_.notify_all();
}

void VideoThread::Close() {
    const Lock lock(mutex_);
    job_.reset();
    changed_.notify_all();
}

std::optional<VideoThread::Opened> VideoThread::TakeOpened(bool wait) {
    Lock lock(mutex_);
    if (!job_) return std::nullopt;
    // `pictures` stays set after the answer has been taken, so a second waiting call returns at
    // once with nothing.
    if (wait) changed_.wait(lock, [&] { return job_->pictures > 0 || job_->failed; });
    return std::exchange(job_->opened, {});
}

std::optional<std::string> VideoThread::TakeError() {
    const Lock lock(mutex_);
    return job_ ? std::exchange(job_->error, {}) : std::nullopt;
}

void VideoThread::Show(int picture, Texture& texture, bool wait) {
    Lock lock(mutex_);
    // There must be a job. `VideoPlayer` shows only while it has a texture, and drops that before
    // it closes the file.
    Job& job = *job_;
    // Going back, as from 49 to 0 in a loop, makes the waiting pictures useless. Their buffers are
    // kept, and the new count tells `DecodeNext` to drop the picture it is working on.
    if (picture < std::exchange(job.wanted, picture)) {
        for (Decoded& decoded : std::exchange(job.ready, {})) job.spare.push_back(std::move(decoded.pixels));
        job.next = 0;
        ++job.rewinds;
    }
    while (true) {
        // If 3 and 4 are ready and 4 is asked for, both pass through and 4 stays. Swapping copies
        // no pixels and leaves the texture's former buffer for the next decoding.
        for (; !job.ready.empty() && job.ready.front().picture <= picture; job.ready.pop_front()) {
            std::swap(texture.EditRows(0, texture.Height()), job.ready.front().pixels);
            job.spare.push_back(std::move(job.ready.front().pixels));
        }
        changed_.notify_all();
        if (!wait || job.failed || job.next > picture) return;
        changed_.wait(lock);
    }
}

void VideoThread::Work() {
    std::shared_ptr<Job> job;
    std::unique_ptr<VideoDecoder> decoder;
    Lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [&] { return ending_ || job != job_ || (job && job->NeedsPicture()); });
        if (ending_) return;
        try {
            if (job == job_) {
                DecodeNext(*job, *decoder, lock);
            } else {
                std::shared_ptr<Job> old = std::exchange(job, job_);
                // Closing a file and freeing its buffers may take long, and the main thread must
                // not wait for it.
                lock.unlock();
                old.reset();
                decoder.reset();
                lock.lock();
                if (job) decoder = OpenFile(*job, lock);
            }
        } catch (const std::exception& error) {
            // The exception may come from a stretch without the lock, which has to be held again
            // before the job is written. `failed` then ends the waits in `TakeOpened` and `Show`.
            if (!lock) lock.lock();
            job->error = job->file + ": " + error.what();
            job->failed = true;
        }
        changed_.notify_all();
    }
}

std::unique_ptr<VideoDecoder> VideoThread::OpenFile(Job& job, Lock& lock) {
    lock.unlock();
    std::unique_ptr<VideoDecoder> decoder = VideoDecoder::Open(job.file);
    const VideoDecoder::Facts facts = decoder->GetFacts();
    Opened opened{facts, Texture::CreateEditable(Pixels::Blank(facts.width, facts.height))};
    lock.lock();
    job.opened = std::move(opened);
    job.pictures = facts.pictures;
    return decoder;
}

void VideoThread::DecodeNext(Job& job, VideoDecoder& decoder, Lock& lock) {
    const int rewinds = job.rewinds;
    // Pictures already passed over are not delivered: with 5 next and 9 wanted, 9 is taken.
    Decoded decoded{std::max(job.next, job.wanted)};
    if (!job.spare.empty()) {
        decoded.pixels = std::move(job.spare.back());
        job.spare.pop_back();
    }
    lock.unlock();
    if (decoded.pixels.bytes.empty()) {
        decoded.pixels = Pixels::Blank(decoder.GetFacts().width, decoder.GetFacts().height);
    }
    decoder.Read(decoded.picture, decoded.pixels.bytes.data());
    lock.lock();
    // `Show` has gone back meanwhile and set `next` to 0; storing this picture would overwrite
    // that.
    if (rewinds != job.rewinds) return;
    job.next = decoded.picture + 1;
    job.ready.push_back(std::move(decoded));
}

}  // namespace Engine
