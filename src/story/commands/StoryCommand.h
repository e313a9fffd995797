#pragma once

#include <memory>

#include "core/events/Subscriptions.h"
#include "formats/StoryConfig.h"

namespace Game {

/// One entry of a script while its story plays. The `StoryManager` owns it until the story stops; whatever it has
/// asked to be called back by falls silent then.
class StoryCommand : public Object {
public:
    /// False when it cannot be carried out; `Fault` says why.
    bool OnParse(std::shared_ptr<const StoryConfig> storyConfig);
    virtual std::string Fault() const { return config_->Fault(); }
    /// It has become part of the story that is about to play.
    virtual void OnAdded() {}

    /// Its time has come, and its track is free.
    bool IsDue(double milliseconds) const;
    /// One that fails with an exception has finished: its story goes on.
    void Start();
    /// For a skip: straight to the end state, whether it has started or not.
    void Force();
    /// Writes what is to last into the player's data, whether it has started or not.
    virtual void CacheCommandResult() {}

    const StoryConfig& Config() const { return *config_; }
    bool IsFinished() const { return isFinished_; }
    /// The story's clock stands until it has finished, and then moves on by its duration.
    virtual bool HoldsClock() const { return false; }
    virtual bool CanForceExecute() const { return true; }

    /// The one before it on its track.
    Ref<StoryCommand> PreCommand;

protected:
    virtual void ExcuteAction() = 0;
    virtual void ForceExcuteFinish() {}
    /// Only the first call counts.
    virtual void OnComandFinsh();

    Delegate<> Finisher() { return Bind(this, &StoryCommand::OnComandFinsh); }
    void FinishOn(GameEvent<> event) { subscriptions_.Add(event, Finisher()); }
    /// At the latest.
    void FinishAfter(float seconds);

    std::shared_ptr<const StoryConfig> config_;

private:
    void OnDestroying() override { subscriptions_.RemoveAll(); }
    void MarkFinished();

    Subscriptions subscriptions_;
    bool HasExcuted = false;
    bool isFinished_ = false;
};

/// A command with its own kind of record.
template <class Record>
class StoryCommandOf : public StoryCommand {
protected:
    const Record& Script() const { return static_cast<const Record&>(*config_); }
    std::shared_ptr<const Record> SharedScript() const { return std::static_pointer_cast<const Record>(config_); }
};

/// A command that is over as soon as it has started. A skip does the same to the world.
template <class Record>
class InstantCommand : public StoryCommandOf<Record> {
protected:
    virtual void Apply() = 0;

    void ExcuteAction() override {
        Apply();
        this->OnComandFinsh();
    }
    void ForceExcuteFinish() override { Apply(); }
};

}  // namespace Game
