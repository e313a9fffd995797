// Runs the benchmarks and closes with the table of figures.

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <optional>

#include "Figure.h"

namespace Engine {
namespace {

/// The library renamed the member in version 1.8.
bool HasFailed(const auto& run) {
    if constexpr (requires { run.error_occurred; }) {
        return run.error_occurred;
    } else {
        return run.skipped != 0;
    }
}

/// Prints as usual, and keeps the results.
class Results : public benchmark::ConsoleReporter {
public:
    Results() : ConsoleReporter(OO_None) {}

    void ReportRuns(const std::vector<Run>& runs) override {
        if (runs.empty() || runs.front().run_type != Run::RT_Iteration) return;
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs) {
            if (HasFailed(run)) continue;
            const std::string name =
                run.run_name.function_name + (run.run_name.args.empty() ? "" : "/") + run.run_name.args;
            values_[{name, ""}].push_back(run.real_accumulated_time / static_cast<double>(run.iterations));
            for (const auto& [counter, value] : run.counters) values_[{name, counter}].push_back(value);
        }
    }

    std::optional<double> Of(const Measure& measure) {
        const auto value = Median(measure.benchmark, measure.counter);
        const auto divisor = measure.dividedBy.empty() ? 1.0 : Median(measure.dividedBy, "");
        if (!value || !divisor) return std::nullopt;
        return (measure.inverted ? 1 / *value : *value) / *divisor * measure.factor;
    }

private:
    std::optional<double> Median(const std::string& benchmark, const std::string& counter) {
        std::vector<double>& values = values_[{benchmark, counter}];
        std::ranges::sort(values);
        return values.empty() ? std::nullopt : std::optional(values[values.size() / 2]);
    }

    std::map<std::pair<std::string, std::string>, std::vector<double>> values_;
};

std::string Amount(double value, const std::string& unit) {
    return (value >= 1000 ? fmt::format("{:.0f} ", value) : fmt::format("{:.3g} ", value)) + unit;
}

/// Answers how many figures fall short. One that was not measured does, unless only some benchmarks were asked for.
int PrintTable(Results& results, bool allWereRun) {
    std::size_t width = 0;
    for (const Figure* figure : Figure::All()) width = std::max(width, figure->label.size());
    const auto printRow = [&](std::string_view figure, std::string_view measured, std::string_view target,
                              std::string_view verdict) {
        fmt::print("{:<{}}  {:>14}  {:>20}  {}\n", figure, width, measured, target, verdict);
    };

    int shortCount = 0;
    fmt::print("\n");
    printRow("figure", "measured", "target", "");
    for (const Figure* figure : Figure::All()) {
        const auto value = results.Of(figure->measure);
        if (!value && !allWereRun) continue;
        const auto [limit, isUpper] = figure->target;
        const bool ok = value && (isUpper ? *value <= limit : *value >= limit);
        shortCount += !ok;
        printRow(figure->label, value ? Amount(*value, figure->measure.unit) : "failed",
                 (isUpper ? "at most " : "at least ") + Amount(limit, figure->measure.unit), ok ? "ok" : "short");
    }
    return shortCount;
}

}  // namespace
}  // namespace Engine

int main(int argc, char** argv) {
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
    Engine::Results results;
    benchmark::RunSpecifiedBenchmarks(&results);
    return Engine::PrintTable(results, benchmark::GetBenchmarkFilter().empty()) == 0 ? 0 : 1;
}
