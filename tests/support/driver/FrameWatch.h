#pragma once

#include <functional>

namespace Engine {

/// Hears of every frame that `Play` has run, with the real seconds that it took, for as long as it exists and over
/// restarts. It is called between frames, so what it throws ends whatever the test was doing.
class FrameWatch {
public:
    explicit FrameWatch(std::function<void(double seconds)> hear);
    FrameWatch(const FrameWatch&) = delete;
    FrameWatch& operator=(const FrameWatch&) = delete;
    ~FrameWatch();

    /// For `Play`.
    static void RunFrame();

private:
    std::function<void(double)> hear_;
};

}  // namespace Engine
