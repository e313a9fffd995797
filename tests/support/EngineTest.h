#pragma once

#include <gtest/gtest.h>

#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Console.h"
#include "engine/base/Scope.h"
#include "support/driver/Sandbox.h"

namespace Engine {

/// The fixture of every test that needs a run, which it gets in a `Sandbox`. An error or exception on the console that
/// the test did not take fails it.
class EngineTest : public testing::Test {
protected:
    EngineTest();
    ~EngineTest() override;

    /// Ends the run and begins another one on the same data folder.
    void NewRun();

    static void RunFrames(int count = 1);
    static void RunSeconds(double seconds);

    /// Takes the console messages that contain the text and answers how many there were.
    int TakeMessages(std::string_view part);
    std::vector<ConsoleMessage> Messages();

    const std::string& DataFolder() const { return sandbox_.DataFolder(); }

    /// A receiver for the test's own lambdas: `Bind(scope_, [&] { … })`.
    Scope scope_;

private:
    std::mutex mutex_;
    std::vector<ConsoleMessage> messages_;
    ConsoleListener listener_;
    Sandbox sandbox_;
};

}  // namespace Engine
