#include "support/journey/Interruptions.h"

#include "core/module/Facade.h"
#include "core/types/StorySource.h"
#include "core/ui/PopupManager.h"
#include "engine/base/Clock.h"
#include "support/driver/Tutorial.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"

namespace Game {
namespace {

bool IsOpen(const char* panel) {
    return Facade::Instance().HasMediator(panel);
}

/// The first of each kind is cut off, and one in so many after it, within so many seconds of its beginning.
constexpr struct {
    bool (*isGoingOn)();
    int oneIn;
    double within;
} Occasions[] = {
    {[] { return !StorySource::StoryStoped(); }, 5, 1},
    {[] { return PlayerMatchInfo::IsEnteredInstanceSign(); }, 12, 20},
    // From the pass until the last coin has landed; a task's price on its way, and the task with it.
    {[] { return PlayerMatchInfo::Owed().gold > 0; }, 6, 16},
    {[] { return !PlayerTaskInfo::HadPayTaskIdList().empty(); }, 6, 3},
    {[] { return IsOpen("RewardMediator") || PopupManager::Instance().WindowOf(Popups::Reward); }, 8, 1.5},
    {[] { return Tutorial::Step() != 0; }, 5, 2},
    {[] { return IsOpen("FurnishMediator"); }, 5, 8},
    {[] { return Clock::Frame() % 600 == 0; }, 100, 10},
};

}  // namespace

bool Interruptions::IsDue() {
    if (when_ == When::Never || IsOpen("LoginViewMediator")) return false;
    when_ == When::Seeded ? WatchOccasions() : WatchTasksAndStories();
    return framesLeft_ > 0 && --framesLeft_ == 0;
}

void Interruptions::Reset() {
    framesLeft_ = 0;
    isGoingOn_.reset();
    finishedTasks_ = static_cast<int>(PlayerTaskInfo::FinishedTaskIdList().size());
}

void Interruptions::WatchOccasions() {
    for (std::size_t kind = 0; const auto& occasion : Occasions) {
        const bool wasGoingOn = isGoingOn_[kind];
        isGoingOn_[kind] = occasion.isGoingOn();
        const bool begins = isGoingOn_[kind] && !wasGoingOn && framesLeft_ == 0;
        if (begins && (!hasBeenCut_[kind] || random_.Range(0, occasion.oneIn) == 0)) {
            hasBeenCut_[kind] = true;
            framesLeft_ = random_.RangeInclusive(1, static_cast<int>(Clock::FramesIn(occasion.within)));
        }
        ++kind;
    }
}

// A player who skips a story does so after some 25 frames.
void Interruptions::WatchTasksAndStories() {
    if (framesLeft_ > 0) return;
    const int story = StorySource::StoryStoped() ? 0 : StorySource::StoryId();
    const bool isNewStory = story != 0 && !cutStories_[story];
    cutStories_.set(story);
    if (isNewStory || std::ssize(PlayerTaskInfo::FinishedTaskIdList()) > finishedTasks_) {
        framesLeft_ = random_.RangeInclusive(1, 20);
    }
}

}  // namespace Game
