#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/services/Reporting.h"

namespace Game {

/// Takes down what the game tells the stand-ins, one line of JSON for each call:
///
///     {"time":1774087200000,"call":"analytics.event","name":"click_match","parameters":{"refer":"main"}}
///
/// The worker thread writes the lines, and the end of the run those that are left. A full file takes the place of the
/// one older file. What the disk refuses is lost, with one warning in a run.
class Recorder {
public:
    static constexpr std::size_t MaxFileSize = 1'000'000;

    static Recorder& Instance();
    static std::string Path();
    static std::string OlderPath();

    Recorder();

    /// An empty name and an empty list are left out.
    void Record(std::string_view call, std::string_view name = {}, const EventParameters& parameters = {});
    /// Waits until all lines are in the file.
    void Flush();
    void OnRunEnding() { Flush(); }

private:
    class File;

    std::shared_ptr<File> file_;
};

}  // namespace Game
