/*
 * Plays requested stories one after another. A request joins `waiting_`; `PlayNext` loads the
 * file, turns its entries into commands and starts the play, and a timer then starts each command
 * when it is due. The play ends when all commands are finished or when it is skipped, and `Stop`
 * clears its state and takes the next request. `_storyStoped` and `betweenStories_` together tell
 * whether a new story may begin.
 */
#include "story/StoryManager.h"

#include <algorithm>

#include "core/defines/SysConfigDefine.h"
#include "core/events/RaiseGuarded.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/TimeHelper.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/assets/Asset.h"
#include "engine/base/Console.h"
#include "formats/StoryPanelConfigs.h"
#include "story/commands/StoryFactory.h"
#include "story/commands/StorySounds.h"
#include "userdata/PlayerStoryInfo.h"
#include "userdata/UserDataManager.h"
#include "world/CameraController.h"
#include "world/RoleAndNPCController.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr double _intervalTime = 100;  // in milliseconds

}  // namespace

StoryManager::StoryManager() = default;
StoryManager::~StoryManager() = default;

void StoryManager::Request(int storyId) {
    waiting_.push_back(storyId);
    PlayNext();
}

void StoryManager::PlayNext() {
    // Calling this too often does no harm: a request that comes during a play or a cleanup stays
    // in the queue, and the end of that story calls here again.
    if (!_storyStoped || betweenStories_ || waiting_.empty()) return;
    const int storyId = waiting_.front();
    waiting_.pop_front();

    if (auto model = GetStoryData(storyId)) {
        ParseStoryModel(std::move(model));
        // A story without a single usable command would have nothing to run, so it is treated like
        // one that failed to load.
        if (!_storyCommands.empty()) return Play(storyId);
        Console::Error("没有命令数据，请检查剧情配置文件 {}", StoryFilePath(storyId));
        model_ = nullptr;
    }
    // Not inside the call: whoever asked is not ready for the end yet.
    betweenStories_ = true;
    // Until the framer runs, `betweenStories_` holds back other requests, so they keep their
    // order.
    TimeHelper::AddFramer(Bind(this, &StoryManager::EndUnplayed, storyId), 1, 1);
}

// Reports an unplayable story as finished too, so that whoever waits for its end can go on. The
// flag is cleared before the event, which lets a listener's request start at once.
void StoryManager::EndUnplayed(int storyId) {
    RaiseGuarded(Event::LoginView_CloseLoginViewMediator);
    betweenStories_ = false;
    RaiseGuarded(Event::Story_StoryFinished, storyId);
    PlayNext();
}

std::shared_ptr<const StoryModel> StoryManager::GetStoryData(int storyFileId) {
    // Ids start at 1; zero and negative ones are refused before a path is made from them.
    if (storyFileId <= 0) {
        Console::Error("请检查StoryId {}", storyFileId);
        return nullptr;
    }
    _storyFileId = storyFileId;
    return GetStoryDataWithPath(StoryFilePath(storyFileId));
}

std::shared_ptr<const StoryModel> StoryManager::GetStoryDataWithPath(const std::string& path) {
    const bool exists = AssetBundleManager::Instance().HasAsset(path);
    const auto file = exists ? ResourceManager::Instance().LoadResource<BytesAsset>(path) : nullptr;
    if (!file) {
        Console::Error("请检查Story path \"{}\"", path);
        return nullptr;
    }
    std::vector<StoryFault> faults;
    Json::Result<StoryModel> model = ReadStory(file->Bytes(), faults);
    // Released right after parsing, so both a good and a failed read give the file back.
    ResourceManager::Instance().ReleaseResource(file);

    if (!model) faults.push_back({model.line, model.error});
    // Faults alone do not reject a story: whatever could be read is still played, and only a
    // missing model gives null.
    for (const StoryFault& fault : faults) Console::Error("{}:{}: {}", path, fault.line, fault.what);
    return model ? std::make_shared<StoryModel>(std::move(*model)) : nullptr;
}

void StoryManager::ParseStoryModel(std::shared_ptr<const StoryModel> storyModel) {
    model_ = std::move(storyModel);
    for (const auto& config : model_->InStartOrder()) {
        Own<StoryCommand> command = StoryFactory::Create(config->type);
        // A command that fails to parse is reported and left out, and the rest of the story still
        // plays.
        if (command->OnParse(config)) {
            AddCommand(std::move(command), config);
        } else {
            Console::Error("剧情命令解析失败，请检查配置 {}:{}: {}", StoryFilePath(model_->storyId), config->line,
                           command->Fault());
        }
    }
}

void StoryManager::AddCommand(Own<StoryCommand> command, const std::shared_ptr<const StoryConfig>& config) {
    // Searches backwards for the latest command on the same track. With tracks A, B, A, the second
    // A gets the first as its `PreCommand`, and B gets none.
    const auto onTrack = [key = config->TrackKey()](const auto& other) { return other->Config().TrackKey() == key; };
    const auto previous = std::find_if(_storyCommands.rbegin(), _storyCommands.rend(), onTrack);
    if (previous != _storyCommands.rend()) command->PreCommand = *previous;
    // Called after `PreCommand` is set, so the command can already use its predecessor.
    command->OnAdded();
    _storyCommands.push_back(std::move(command));

    if (config->type != StoryCommandType::StoryCommandConversation) return;
    const auto conversation = std::static_pointer_cast<const StoryConfigConversation>(config);
    // Gathers the animated items that a skip must still show. Each name is kept once, at its first
    // line, however often the conversation repeats it.
    for (int index = 0; index < std::ssize(conversation->conversations); ++index) {
        const Conversation& line = conversation->conversations[index];
        if (line.HasAnimatedItem() &&
            std::ranges::count(CannotForceExexuteCommands, line.littleItemImage, &PendingItem::name) == 0)
            CannotForceExexuteCommands.push_back({line.littleItemImage, conversation, index});
    }
}

void StoryManager::Play(int storyId) {
    _storyFileId = storyId;
    _storyStoped = false;
    skipState_ = false;
    play_.Begin();
    sounds_ = MakeOwn<StorySounds>();
    // Subscribed before the panel is built, so no item event from it is missed.
    subscriptions_.Add(Event::Story_StoryLittleItemAnimaPlay, Bind(this, &StoryManager::OnLittleItemPlay));
    subscriptions_.Add(Event::Story_StoryLittleItemAnimaComplete, Bind(this, &StoryManager::OnLittleItemComplete));
    MainViewIdle::SoloHold().Take(play_);
    play_.Keep(CameraController::Lock(this));
    RoleAndNPCController::Instance().SetCurrentCharactersState(CharacterMode::InScenarioMode);

    Raise(Event::Story_BuildStoryMediator);
    Raise(Event::Story_UpdateTopWindowInfo);
    // Only the first story starts its clock here; the others wait for a separate call to
    // `StartPlay`.
    if (storyId == SysConfigDefine::FIRST_STORY_ID) StartPlay();
}

void StoryManager::StartPlay() {
    // A timer id other than 0 means that the clock was already started, so repeated calls do not
    // add a second one.
    if (_storyStoped || _storyTimerGUID != 0) return;
    _storyTimerGUID = TimeHelper::AddTimer(Bind(this, &StoryManager::Tick), _intervalTime, TimeUnit::MilliSecond, 0);
}

void StoryManager::Resume(float duration) {
    // Takes seconds but counts in milliseconds: `Resume(1.5)` moves the story on by 1500, making
    // up for ticks that were passed over during the pause.
    _totalTime += duration * 1000;
    _isStoryPaused = false;
}

void StoryManager::Tick() {
    if (_isStoryPaused) return;
    // Checked before anything starts, so a story whose last command finishes within a tick stops
    // on a later one.
    if (GetStoryCommandAllFinished()) return Stop(/*interrupt=*/false);

    // Uses an index because `Start` may stop the story and clear the list. A pause also ends the
    // loop, and the commands after it wait for a later tick.
    for (std::size_t i = 0; i < _storyCommands.size() && !_isStoryPaused; ++i) {
        const Ref<StoryCommand> command = _storyCommands[i];
        if (!command->IsDue(_totalTime)) continue;
        command->Start();
        // The list may by now belong to the next story, so neither the loop nor the clock may go
        // on.
        if (!command) return;  // the story has stopped
        if (command->HoldsClock() && !command->IsFinished()) Pause();
    }
    _totalTime += _intervalTime;
}

bool StoryManager::GetStoryCommandAllFinished() const {
    return std::ranges::all_of(_storyCommands, [](const auto& command) { return command->IsFinished(); });
}

void StoryManager::ForceExcuteAllCommands() {
    // A second skip does nothing until `Play` resets the flag.
    if (_storyStoped || std::exchange(skipState_, true)) return;
    // The id of a started timer is kept, so `StartPlay` cannot start the clock again during the
    // skip; `Stop` sets it to zero.
    TimeHelper::CancelTimer(_storyTimerGUID);
    sounds_->StopStroyAudio();
    sounds_ = nullptr;  // the garden's music is back, whatever is still shown

    for (std::size_t i = 0; i < _storyCommands.size(); ++i) {
        const Ref<StoryCommand> command = _storyCommands[i];
        if (!command->IsFinished() && command->CanForceExecute()) command->Force();
        // Forcing a command can end the story as well, and then the list is no longer the one
        // being walked.
        if (!command) return;
    }
    ShowNextItemOrStop();
}

// Shows the items left after a skip one by one. With two left, the first is shown now, its end
// brings the second, and the end of that one stops the story.
void StoryManager::ShowNextItemOrStop() {
    if (CannotForceExexuteCommands.empty()) return Stop(/*interrupt=*/false);
    // Taken off first: an item that cannot play reports its end inside the call.
    const PendingItem item = CannotForceExexuteCommands.front();
    CannotForceExexuteCommands.erase(CannotForceExexuteCommands.begin());
    Raise(Event::Story_GetStoryConversationData, item.conversation, item.lineIndex);
}

void StoryManager::OnLittleItemPlay(const std::string& name) {
    // An item that has begun to play need not be shown again by a later skip.
    std::erase_if(CannotForceExexuteCommands, [&](const PendingItem& item) { return item.name == name; });
}

void StoryManager::OnLittleItemComplete(const std::string& name, bool skipClicked) {
    OnLittleItemPlay(name);
    if (!skipClicked) return;
    // An empty name ends the story at once, even if other items are still waiting.
    name.empty() ? Stop(/*interrupt=*/false) : ShowNextItemOrStop();
}

void StoryManager::CacheAllCommandsResult() {
    for (const auto& command : _storyCommands) command->CacheCommandResult();
}

// Ends the play once, however often it is called. An interrupted story is cleaned up in the same
// way, but its story option stays and no finish is reported.
void StoryManager::Stop(bool interrupt) {
    if (std::exchange(_storyStoped, true)) return;
    // `_storyStoped` is already true, so this flag alone keeps a request made during the cleanup
    // from starting too early.
    betweenStories_ = true;
    PlayerStoryInfo::SetFacilityGUIDList({});
    TimeHelper::CancelTimer(std::exchange(_storyTimerGUID, 0));
    // The results have to be taken while the commands still exist.
    CacheAllCommandsResult();
    _storyCommands.clear();
    CannotForceExexuteCommands.clear();
    sounds_ = nullptr;
    _isStoryPaused = false;
    _totalTime = 0;

    RaiseGuarded(Event::Story_CloseStoryMediator);
    RaiseGuarded(Event::Story_StoryResetData);
    // Kept until the close and reset events are through, so their listeners still find the model.
    model_ = nullptr;
    RaiseGuarded(Event::RoleAndNPC_ShowAllRoleAndNPC);
    RoleAndNPCController::Instance().ReleaseTheStoryOnRoles();
    RoleAndNPCController::Instance().SetCurrentCharactersState(CharacterMode::None);
    if (const auto camera = CameraController::Instance()) camera->OnStoryFinsied();
    UserDataManager::Instance().SerializeCameraPositionUserData();
    subscriptions_.RemoveAll();
    play_.End();
    if (!interrupt) PlayerStoryInfo::RemoveStoryOption(_storyFileId);

    // Last, since a listener may start the next story.
    betweenStories_ = false;
    // Passes a copy of the id, because a listener that starts the next story changes
    // `_storyFileId` during the event.
    if (!interrupt) RaiseGuarded(Event::Story_StoryFinished, int{_storyFileId});
    // Returns at once if a listener has already started a story.
    PlayNext();
}

}  // namespace Game
