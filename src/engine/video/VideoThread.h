#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/video/VideoDecoder.h"

namespace Engine {

/// Does all that is slow about a video: opening, decoding a few pictures ahead of the one last asked for, and closing.
/// It decodes nothing before a picture is asked for. Its player owns it and calls it from the main thread, where only
/// a call with `wait` takes any time.
class VideoThread {
public:
    struct Opened {
        VideoDecoder::Facts facts;
        std::shared_ptr<Texture> texture;  ///< editable, blank, and of the pictures' size
    };

    VideoThread() = default;
    ~VideoThread();

    /// In place of the file before, of which nothing more is heard.
    void Open(std::string file);
    void Close();
    /// Each answers once. `wait` lasts until the file is open or has failed.
    std::optional<Opened> TakeOpened(bool wait);
    std::optional<std::string> TakeError();

    /// Puts that picture into the texture; without `wait`, the latest one up to it that is ready, if any is.
    void Show(int picture, Texture& texture, bool wait);

private:
    struct Decoded {
        int picture = 0;
        Pixels pixels;
    };
    /// What both threads know of one file.
    struct Job {
        std::string file;
        std::optional<Opened> opened;
        std::optional<std::string> error;
        bool failed = false;
        int pictures = 0;
        int wanted = -1;
        int next = 0;     // to decode
        int rewinds = 0;  // a picture that was begun before one is of no use after it
        std::deque<Decoded> ready;
        std::vector<Pixels> spare;

        bool NeedsPicture() const;
    };
    using Lock = std::unique_lock<std::mutex>;

    void Work();
    /// These hold the lock only when they begin and end.
    static std::unique_ptr<VideoDecoder> OpenFile(Job& job, Lock& lock);
    static void DecodeNext(Job& job, VideoDecoder& decoder, Lock& lock);

    std::mutex mutex_;
    std::condition_variable changed_;
    std::shared_ptr<Job> job_;
    bool ending_ = false;
    std::thread thread_{&VideoThread::Work, this};
};

}  // namespace Engine
