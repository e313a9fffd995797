#include "engine/app/FramePacer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"

namespace Engine {

int FramePacer::FramesDue(double seconds) {
    const double frames = seconds * Clock::FramesPerSecond;
    // The pictures of a 60 Hz screen never come quite evenly; adding up their times would drop or double a frame.
    if (std::abs(frames - 1) <= 0.1) return 1;
    double due = 0;
    owed_ = std::modf(owed_ + frames, &due);
    return static_cast<int>(std::min<double>(due, MostFramesPerPicture));
}

double FramePacer::SecondsToNextFrame() const {
    return (1 - owed_) * Clock::FrameSeconds;
}

}  // namespace Engine
