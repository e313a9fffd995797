/*
 * Keeps the run's time as a frame count and a device reading, both moved on by `BeginFrame`, and
 * converts between Unix time and calendar fields. Game time follows from the frame count alone. On
 * the virtual clock, device time and UTC are derived from that count and the skipped seconds;
 * otherwise they come from the system.
 */
#include "engine/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "engine/base/PerRun.h"

namespace Engine {
namespace {

#ifdef CLOCK_BOOTTIME
constexpr clockid_t SteadyClock = CLOCK_BOOTTIME;  // unlike the monotonic one it counts the device's sleep
#else
constexpr clockid_t SteadyClock = CLOCK_MONOTONIC;
#endif

double SystemSeconds(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Readings {
    std::int64_t frame = 0;
    bool pastTweenStart = true;
    bool isVirtual = false;
    double start = SystemSeconds(SteadyClock);
    double device = 0;
    double skipped = 0;
    double virtualUtcAtStart = 0;
};

std::tm ToFields(const CalendarTime& time) {
    std::tm fields{};
    fields.tm_year = time.year - 1900;
    fields.tm_mon = time.month - 1;
    fields.tm_mday = time.day;
    fields.tm_hour = time.hour;
    fields.tm_min = time.minute;
    fields.tm_sec = time.second;
    // Leaves it to `mktime` to find out whether daylight saving time applies.
    fields.tm_isdst = -1;
    return fields;
}

CalendarTime Split(double milliseconds, std::tm* (*split)(const std::time_t*, std::tm*)) {
    // Times come from save files and the server too; the years 1 to 9999 keep every conversion in range.
    milliseconds = std::isnan(milliseconds) ? 0 : std::clamp(milliseconds, -62135596800000.0, 253402300799000.0);
    // Rounded down, not towards zero, so that the rest is positive before 1970 too: -1 ms is
    // second -1 and 999000 microseconds.
    const double whole = std::floor(milliseconds / 1000);
    const auto seconds = static_cast<std::time_t>(whole);
    std::tm fields{};
    split(&seconds, &fields);
    const int microsecond = std::clamp(static_cast<int>((milliseconds - whole * 1000) * 1000), 0, 999999);
    return {fields.tm_year + 1900, fields.tm_mon + 1, fields.tm_mday, fields.tm_hour,
            fields.tm_min,         fields.tm_sec,     microsecond};
}

double Join(const CalendarTime& time, std::time_t (*join)(std::tm*)) {
    std::tm fields = ToFields(time);
    // The join takes whole seconds only, so the fraction is added afterwards: 500 microseconds add
    // 0.5 ms.
    return static_cast<double>(join(&fields)) * 1000 + time.microsecond / 1000.0;
}

}  // namespace

std::int64_t Clock::Frame() {
    return PerRun<Readings>().frame;
}

double Clock::GameTime() {
    return static_cast<double>(Frame()) / FramesPerSecond;
}

std::int64_t Clock::FramesIn(double seconds) {
    // Written as a negation so that NaN gives 0 as well.
    if (!(seconds > Tolerance)) return 0;
    // Rounds up to whole frames: 0.04 seconds are 2.4 frames and take 3. The tolerance keeps a
    // rounding error just above a whole frame from costing another one, and the cap keeps the
    // result within 64 bits.
    return static_cast<std::int64_t>(std::ceil((std::min(seconds, 1e15) - Tolerance) * FramesPerSecond));
}

double Clock::DeviceTime() {
    return PerRun<Readings>().device;
}

double Clock::UtcMilliseconds() {
    const Readings& clock = PerRun<Readings>();
    return clock.isVirtual ? clock.virtualUtcAtStart + clock.device * 1000 : SystemSeconds(CLOCK_REALTIME) * 1000;
}

CalendarTime Clock::LocalTime() {
    return ToLocal(UtcMilliseconds());
}

CalendarTime Clock::ToLocal(double utcMilliseconds) {
    return Split(utcMilliseconds, localtime_r);
}

double Clock::ToUtc(const CalendarTime& local) {
    return Join(local, std::mktime);
}

double Clock::CalendarToMilliseconds(const CalendarTime& time) {
    return Join(time, timegm);
}

CalendarTime Clock::MillisecondsToCalendar(double milliseconds) {
    return Split(milliseconds, gmtime_r);
}

void Clock::UseVirtual(double utcMilliseconds) {
    // The order counts: the flag makes the next line read virtual time, and the last line
    // subtracts that reading.
    PerRun<Readings>().isVirtual = true;
    ReadDeviceClock();
    SetVirtualUtc(utcMilliseconds);
}

bool Clock::IsVirtual() {
    return PerRun<Readings>().isVirtual;
}

void Clock::Skip(double seconds) {
    // The sum enters only the virtual reading; a negative duration counts as 0, so time does not
    // go back.
    PerRun<Readings>().skipped += std::max(seconds, 0.0);
    ReadDeviceClock();
}

void Clock::SetVirtualUtc(double utcMilliseconds) {
    // Stores what UTC was at device time 0. At device time 5 the base is 5000 ms less than the
    // time asked for, and reading it now gives exactly that time.
    PerRun<Readings>().virtualUtcAtStart = utcMilliseconds - DeviceTime() * 1000;
}

void Clock::ReadDeviceClock() {
    Readings& clock = PerRun<Readings>();
    clock.device = clock.isVirtual ? GameTime() + clock.skipped : SystemSeconds(SteadyClock) - clock.start;
}

void Clock::BeginFrame() {
    Readings& clock = PerRun<Readings>();
    // Counted before the clock is read, because virtual device time is computed from the frame
    // number.
    ++clock.frame;
    clock.pastTweenStart = false;
    ReadDeviceClock();
}

void Clock::BeginTweenStep() {
    PerRun<Readings>().pastTweenStart = true;
}

bool Clock::IsPastTweenStart() {
    return PerRun<Readings>().pastTweenStart;
}

void Stopwatch::Restart() {
    start_ = Clock::IsVirtual() ? 0 : SystemSeconds(SteadyClock);
}

double Stopwatch::Seconds() const {
    // The virtual clock gives 0, so that work spread by elapsed time is split alike in each run.
    return Clock::IsVirtual() ? 0 : SystemSeconds(SteadyClock) - start_;
}

}  // namespace Engine
