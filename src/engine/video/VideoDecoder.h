#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Engine {

/// Reads the pictures of one video file, on one thread. The libraries behind it would slow every start of the game, so
/// they live in a module beside the program that is loaded with the first file. Every failure is a `std::exception`.
class VideoDecoder {
public:
    struct Facts {
        int width = 0;
        int height = 0;
        int pictures = 0;
        double picturesPerSecond = 0;
    };

    static constexpr const char* ModuleName = "yurbel-video.so";

    /// Refuses a file that is cut off, without decoding any of it.
    static std::unique_ptr<VideoDecoder> Open(const std::string& file, const std::string& moduleName = ModuleName);
    virtual ~VideoDecoder() = default;

    virtual Facts GetFacts() const = 0;
    /// Writes that picture as `Pixels` hold it. The next one is quick; an earlier one is reached from the start.
    virtual void Read(int picture, std::uint8_t* pixels) = 0;
};

/// The module's one entry. The caller owns the answer.
extern "C" VideoDecoder* YurbelOpenVideo(const char* file);

}  // namespace Engine
