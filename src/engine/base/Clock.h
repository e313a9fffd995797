#pragma once

#include <cstdint>

namespace Engine {

/// A moment as the device's calendar shows it. Fields beyond their range carry over when it is converted.
struct CalendarTime {
    int year = 1970;
    int month = 1;  ///< 1 to 12
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int microsecond = 0;

    bool operator==(const CalendarTime&) const = default;
};

/// Every reading of time; nothing else asks the system. Without a window the clock is virtual: all readings move by one
/// frame's length per frame.
namespace Clock {

inline constexpr int FramesPerSecond = 60;
inline constexpr double FrameSeconds = 1.0 / FramesPerSecond;
inline constexpr double FixedStepSeconds = 0.02;
/// What lasts d ends in the first frame in which d, less this, has passed.
inline constexpr double Tolerance = 1e-6;
/// Where the virtual clock starts unless told otherwise: 2026-03-21 10:00 UTC.
inline constexpr double DefaultVirtualUtc = 1774087200000.0;

/// The number of the running frame, or of the last one between frames; 0 before the first.
std::int64_t Frame();
/// Frames run so far, in seconds. Stands still while the app is paused.
double GameTime();
/// How many frames a duration takes; 0 for none or a negative one.
std::int64_t FramesIn(double seconds);

/// Real seconds since the start, read once per frame. Never goes back, runs on through pauses and sleep, and ignores
/// changes of the wall clock.
double DeviceTime();

/// Unix time in milliseconds.
double UtcMilliseconds();
CalendarTime LocalTime();
/// These conversions may be called on any thread.
CalendarTime ToLocal(double utcMilliseconds);
double ToUtc(const CalendarTime& local);
/// Calendar fields without a time zone, as milliseconds since 1970-01-01 00:00, and back.
double CalendarToMilliseconds(const CalendarTime& time);
CalendarTime MillisecondsToCalendar(double milliseconds);

void UseVirtual(double utcMilliseconds = DefaultVirtualUtc);
bool IsVirtual();
/// Moves the virtual device clock and UTC on without running frames: a pause, a night.
void Skip(double seconds);
/// Sets the virtual wall clock alone, as a player can.
void SetVirtualUtc(double utcMilliseconds);

// For the frame loop.
void ReadDeviceClock();
void BeginFrame();
/// Tweens take their step of this frame now: what is started from here on counts from the next frame.
void BeginTweenStep();
bool IsPastTweenStart();

}  // namespace Clock

/// Real time since it was made or restarted, only for spreading work over frames. With the virtual clock it reads 0.
class Stopwatch {
public:
    Stopwatch() { Restart(); }
    void Restart();
    double Seconds() const;

private:
    double start_ = 0;
};

}  // namespace Engine
