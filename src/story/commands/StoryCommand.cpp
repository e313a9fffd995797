#include "story/commands/StoryCommand.h"

#include "core/time/TimeHelper.h"
#include "engine/base/Guard.h"
#include "story/StoryManager.h"

namespace Game {

bool StoryCommand::OnParse(std::shared_ptr<const StoryConfig> storyConfig) {
    config_ = std::move(storyConfig);
    return Fault().empty();
}

bool StoryCommand::IsDue(double milliseconds) const {
    return !HasExcuted && config_->startTime * 1000 <= milliseconds && (!PreCommand || PreCommand->IsFinished());
}

void StoryCommand::Start() {
    HasExcuted = true;
    if (!Guard([this] { ExcuteAction(); })) OnComandFinsh();
}

void StoryCommand::Force() {
    // First, since the world may answer a cancelled walk or flight inside the call.
    MarkFinished();
    Guard([this] { ForceExcuteFinish(); });
}

void StoryCommand::OnComandFinsh() {
    if (isFinished_ || !IsAlive()) return;
    MarkFinished();
    if (HoldsClock()) StoryManager::Instance().Resume(config_->duration);
}

void StoryCommand::FinishAfter(float seconds) {
    TimeHelper::AddTimer(Finisher(), seconds, TimeUnit::Second, 1);
}

void StoryCommand::MarkFinished() {
    isFinished_ = true;
    subscriptions_.RemoveAll();
}

}  // namespace Game
