#pragma once

#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "support/driver/Sandbox.h"

namespace Engine {

/// How a figure follows from the benchmarks' results. A benchmark is named as in the output, with its arguments
/// ("Sprites/2000"); times are real time for one iteration.
struct Measure {
    std::string benchmark;
    std::string counter;    ///< read instead of the time
    std::string dividedBy;  ///< another benchmark's time
    double factor = 1;
    bool inverted = false;
    std::string unit;
};

inline Measure InSeconds(std::string benchmark) {
    return {.benchmark = std::move(benchmark), .unit = "s"};
}
inline Measure Milliseconds(std::string benchmark) {
    return {.benchmark = std::move(benchmark), .factor = 1000, .unit = "ms"};
}
inline Measure InMicroseconds(std::string benchmark) {
    return {.benchmark = std::move(benchmark), .factor = 1e6, .unit = "µs"};
}
inline Measure PerSecond(std::string benchmark) {
    return {.benchmark = std::move(benchmark), .inverted = true, .unit = "/s"};
}
inline Measure Ratio(std::string benchmark, std::string against) {
    return {.benchmark = std::move(benchmark), .dividedBy = std::move(against), .unit = "times"};
}
/// What the benchmark put into `state.counters[name]`.
inline Measure Counted(std::string benchmark, std::string name, std::string unit = {}) {
    return {.benchmark = std::move(benchmark), .counter = std::move(name), .unit = std::move(unit)};
}

struct Target {
    double limit;
    bool isUpper;
};

inline Target AtMost(double limit) {
    return {limit, true};
}
inline Target AtLeast(double limit) {
    return {limit, false};
}

/// One row of the table that ./bench closes with, declared as a constant beside its benchmark:
///
///     void RunningTweens(benchmark::State& state) {
///         const Sandbox sandbox;
///         …
///         for (auto _ : state) Frame::Run();
///     }
///     BENCHMARK(RunningTweens);
///     const Figure tweens("a frame with 2,000 tweens", Milliseconds("RunningTweens"), AtMost(0.1));
struct Figure {
    Figure(std::string label, Measure measure, Target target);

    static const std::vector<const Figure*>& All();

    std::string label;
    Measure measure;
    Target target;
};

}  // namespace Engine
