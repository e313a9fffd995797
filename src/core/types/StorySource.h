#pragma once

#include "core/module/Facade.h"

namespace Game {

/// What the features below the story ask of it. Its proxy derives from this and is registered as "StoryProxy"; without
/// one no story plays.
class StorySource {
public:
    static bool StoryStoped() { return !Find() || Find()->IsStopped(); }
    /// The story that plays or played last; 0 before the first.
    static int StoryId() { return Find() ? Find()->CurrentStoryId() : 0; }
    static void Stop(bool interrupt) {
        if (!StoryStoped()) Find()->StopStory(interrupt);
    }
    /// The line on the story's panel that says that the story goes on.
    static void SetTipVisbile(bool visible) {
        if (Find()) Find()->ShowTip(visible);
    }

protected:
    ~StorySource() = default;
    virtual bool IsStopped() const = 0;
    virtual int CurrentStoryId() const = 0;
    virtual void StopStory(bool interrupt) = 0;
    virtual void ShowTip(bool visible) = 0;

private:
    static StorySource* Find() { return ProxyAs<StorySource>("StoryProxy"); }
};

}  // namespace Game
