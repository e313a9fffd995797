#include "support/EngineTest.h"

#include <cstdlib>
#include <filesystem>

#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/base/PerRun.h"
#include "engine/base/Random.h"
#include "engine/io/Device.h"
#include "engine/io/Folders.h"

namespace Engine {

EngineTest::EngineTest()
    : dataFolder_(std::filesystem::temp_directory_path() / "yurbel-test-XXXXXX"),
      listener_([this](const ConsoleMessage& message) {
          const std::lock_guard lock(mutex_);
          messages_.push_back(message);
      }) {
    EXPECT_NE(mkdtemp(dataFolder_.data()), nullptr);
    Console::SetEcho(false);
    BeginRun();
}

EngineTest::~EngineTest() {
    scope_.End();
    EndRun();
    for (const ConsoleMessage& message : Messages()) {
        if (message.type == MessageType::Log || message.type == MessageType::Warning) continue;
        ADD_FAILURE() << "Unexpected on the console: " << message.text << '\n' << message.stack;
    }
    std::error_code ignored;
    std::filesystem::remove_all(dataFolder_, ignored);
}

void EngineTest::BeginRun() {
    EndRun();
    Clock::UseVirtual();
    Random::SeedRun(1);
    Folders::SetData(dataFolder_);
    Device::Override() = {.platform = Platform::Linux, .language = SystemLanguage::English, .network = false};
}

void EngineTest::NewRun() {
    scope_.End();
    BeginRun();
    scope_.Begin();
}

void EngineTest::RunFrames(int count) {
    for (int i = 0; i < count; ++i) Frame::Run();
}

void EngineTest::RunSeconds(double seconds) {
    RunFrames(static_cast<int>(Clock::FramesIn(seconds)));
}

int EngineTest::TakeMessages(std::string_view part) {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(
        std::erase_if(messages_, [&](const auto& message) { return message.text.find(part) != std::string::npos; }));
}

std::vector<ConsoleMessage> EngineTest::Messages() {
    const std::lock_guard lock(mutex_);
    return messages_;
}

}  // namespace Engine
