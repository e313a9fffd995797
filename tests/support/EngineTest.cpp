#include "support/EngineTest.h"

#include "engine/base/PerRun.h"
#include "support/driver/Play.h"

namespace Engine {

EngineTest::EngineTest()
    : listener_([this](const ConsoleMessage& message) {
          const std::lock_guard lock(mutex_);
          messages_.push_back(message);
      }) {
    Console::SetEcho(false);
}

EngineTest::~EngineTest() {
    scope_.End();
    EndRun();
    for (const ConsoleMessage& message : Messages()) {
        if (message.type == MessageType::Log || message.type == MessageType::Warning) continue;
        ADD_FAILURE() << "Unexpected on the console: " << message.text << '\n' << message.stack;
    }
}

void EngineTest::NewRun() {
    scope_.End();
    sandbox_.NewRun();
    scope_.Begin();
}

void EngineTest::RunFrames(int count) {
    Play::Frames(count);
}

void EngineTest::RunSeconds(double seconds) {
    Play::Wait(seconds);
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
