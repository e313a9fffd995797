#pragma once

namespace Engine {

/// Turns real time into logical frames. The main loop owns one.
class FramePacer {
public:
    /// Beyond this the game slows down instead of jumping.
    static constexpr int MostFramesPerPicture = 4;

    /// How many frames to run, now that `seconds` more have passed.
    int FramesDue(double seconds);
    double SecondsToNextFrame() const;

private:
    double owed_ = 0;  // frames, less than one between calls
};

}  // namespace Engine
