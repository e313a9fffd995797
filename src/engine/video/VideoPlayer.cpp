/*
 * Keeps a video's position as a count of game frames and turns it into picture numbers only when
 * something is to be drawn. `Prepare` hands the file to the thread, `Advance` collects the outcome
 * and counts the frames, and `RefreshPictures` asks the thread for the picture that fits the
 * count.
 */
#include "engine/video/VideoPlayer.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/video/VideoThread.h"

namespace Engine {
namespace {

struct Players {
    std::vector<Ref<VideoPlayer>> withThread;
};

}  // namespace

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Prepare(std::string file) {
    if (!thread_) {
        thread_ = std::make_unique<VideoThread>();
        auto& players = PerRun<Players>().withThread;
        std::erase_if(players, [](const auto& player) { return !player; });
        players.emplace_back(this);
    }
    // This clears the texture of the file before, so `Play` does nothing until `Advance` has
    // received the new one.
    Release();
    thread_->Open(std::move(file));
    state_ = State::Preparing;
    StepList<VideoPlayer>::Join(*this);
}

void VideoPlayer::Play() {
    if (!target_.texture) return;
    frames_ = 0;
    state_ = State::Playing;
    StepList<VideoPlayer>::Join(*this);
}

void VideoPlayer::Stop() {
    state_ = State::Still;
}

void VideoPlayer::Release() {
    Stop();
    target_ = {};
    frames_ = 0;
    if (thread_) thread_->Close();
}

std::int64_t VideoPlayer::PassFrames() const {
    return Clock::FramesIn(facts_.pictures / facts_.picturesPerSecond);
}

void VideoPlayer::Advance() {
    if (state_ == State::Preparing) {
        // If opening failed, even a waiting call brings nothing here, and the error is taken below
        // in the same step.
        if (auto opened = thread_->TakeOpened(Clock::IsVirtual())) {
            facts_ = opened->facts;
            target_ = {.texture = std::move(opened->texture),
                       .size = {static_cast<float>(facts_.width), static_cast<float>(facts_.height)}};
            // Stopping comes before the notice, so that a handler which calls `Play` is not undone
            // by it.
            Stop();
            return prepared_.Call();
        }
    }
    if (const auto error = thread_->TakeError()) {
        Stop();
        return error_.Call(*error);
    }
    if (state_ != State::Playing) return;

    // A pass keeps its last picture through its notice, so that one who stops there never sees the first again.
    if (frames_ >= PassFrames()) frames_ = 0;
    // With 60 frames to a pass, the step from 59 to 60 gives the notice; a looping player goes on
    // to 1 in the next step.
    if (++frames_ < PassFrames()) return;
    if (!looping_) Stop();
    passEnded_.Call();
}

void VideoPlayer::RefreshPictures() {
    for (const Ref<VideoPlayer>& player : PerRun<Players>().withThread) {
        if (!player || !player->target_.texture) continue;
        const double seconds = static_cast<double>(player->frames_) * Clock::FrameSeconds + Clock::Tolerance;
        const int picture = static_cast<int>(seconds * player->facts_.picturesPerSecond);
        // At the end of a pass the position lies one past the last picture: 50 pictures at 25 a
        // second give 50 after 2 seconds, which is held at 49.
        player->thread_->Show(std::min(picture, player->facts_.pictures - 1), *player->target_.texture,
                              Clock::IsVirtual());
    }
}

void VideoPlayer::Describe(std::string& out) const {
    if (IsPlaying()) out += fmt::format(" video frame {}", frames_);
}

}  // namespace Engine
