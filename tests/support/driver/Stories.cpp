/*
 * Brings the game to the point where a story belongs and watches it by touches. EnterAt builds
 * that point from a prepared save, takes out the characters who have not yet entered, and applies
 * the prop changes of the earlier stories before it starts the wanted one. Finish, WatchFor and
 * WatchUntilLine share one loop, Watch, and differ in the way they touch and in the condition that
 * stops them.
 */
#include "support/driver/Stories.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "config/WorldTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/events/Subscriptions.h"
#include "engine/base/Clock.h"
#include "engine/text/ParseInteger.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"
#include "formats/StoryPanelConfigs.h"
#include "formats/StoryRoleConfigs.h"
#include "formats/StoryWorldConfigs.h"
#include "story/StoryManager.h"
#include "story/StoryProxy.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerRoleAndNPCInfo.h"
#include "userdata/PlayerStoryInfo.h"
#include "world/WorldFacilityController.h"

namespace Game::Stories {
namespace {

constexpr int Opening = SysConfigDefine::FIRST_STORY_ID;
constexpr double LongestStory = 300;

/// Story 1071 follows task 3020107, and story 1070 would come before it.
int LastTaskBefore(int storyId) {
    // For 1071 this is 3020000 + 1 * 100 + 71 / 10 = 3020107. 1070 gives the same number, but its
    // last digit is 0, so it gets the task before, 3020106.
    const int task = 3020000 + storyId / 1000 * 100 + storyId % 1000 / 10;
    return storyId % 10 == 0 ? task - 1 : task;
}

/// The props that a story brings, replaces and takes away.
void LeavePropsOf(int storyId) {
    const auto story = StoryManager::GetStoryDataWithPath(StoryFilePath(storyId));
    for (const auto& config : story->InStartOrder()) {
        // A swap marked isSelect is not applied here; the others are.
        if (const auto* swap = dynamic_cast<const StoryConfigFacilityReplace*>(config.get()); swap && !swap->isSelect) {
            WorldFacilityController::Instance().ChangeWorldFacility(swap->guid, swap->newGuid);
        }
        const bool comes = config->type == StoryCommandType::StoryCommandFacilityCreate;
        if (!comes && config->type != StoryCommandType::StoryCommandFacilityDelete) continue;
        // The cast holds because the check above lets only the create and delete commands through.
        WorldFacilityController::Instance().ChangeStoryFacility(static_cast<const StoryConfigOfFacility&>(*config).guid,
                                                                comes);
    }
}

/// A prepared save has everybody who could live in the garden by then, also those whose entrance is still to come.
void DismissNewcomers(int storyId) {
    // Collects the roles that the stories before this one create; the story's own are left out, so
    // that it can bring them in itself. For the opening, which comes first, the set stays empty
    // and every role in the table is deleted.
    std::set<int> known;
    for (const int earlier : All()) {
        if (earlier == storyId) break;
        const auto story = StoryManager::GetStoryDataWithPath(StoryFilePath(earlier));
        for (const auto& config : story->storyConfigs) {
            if (const auto* role = dynamic_cast<const StoryConfigRoleCreate*>(config.get())) known.insert(role->roleId);
        }
    }
    for (const auto& [id, role] : RoleCfgManager::Instance().TableDataDict()) {
        if (!known.contains(id)) PlayerRoleAndNPCInfo::DeleteCharacterData(id);
    }
}

/// Not `Play::Press`: a fade may cover it, and then the player tries again.
void TapOn(const Ref<UI::Widget>& widget) {
    if (widget) Play::Tap(widget->LocalToGlobal(widget->Size() / 2));
}

// Makes at most one touch per call. For Taps, an auto play that is on is switched off first, and
// the line is tapped by a later call; for AutoPlay, the button is touched only until it is
// selected.
void Touch(Way way) {
    if (way == Way::Skip) return TapOn(Play::Find("m_skipBtn"));
    const auto autoPlay = Play::Find("m_autoPlayBtn").As<UI::Button>();
    if (autoPlay && autoPlay->IsSelected() != (way == Way::AutoPlay)) return TapOn(autoPlay);
    if (way == Way::Taps) TapOn(Play::Find("m_bottomView"));
}

// Stops when the story closes, when no story plays, when the panel of styles is up or when the
// caller's condition holds. The close event is needed besides IsPlaying, which could stay true if
// another story began at once.
void Watch(Way way, const std::function<bool()>& isFarEnough) {
    Scope watching;
    bool hasEnded = false;
    Subscriptions subscriptions;
    subscriptions.Add(GameEventType::Story_CloseStoryMediator, Bind(watching, [&] { hasEnded = true; }));

    const int storyId = StoryManager::Instance().StoryId();
    const double giveUp = Clock::GameTime() + LongestStory;
    // Every tenth pass makes a touch, beginning with the first, and the others let a frame go by.
    // That repeats a touch that had no effect.
    for (int frame = 0; IsPlaying() && !hasEnded && !Play::Find("BuildingMediator") && !isFarEnough(); ++frame) {
        if (Clock::GameTime() > giveUp) throw std::runtime_error(fmt::format("The story {} does not end", storyId));
        frame % 10 == 0 ? Touch(way) : Play::Frames();
    }
    subscriptions.RemoveAll();
}

}  // namespace

std::vector<int> All() {
    // Places are listed before any run has its content.
    const auto root = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path().parent_path();
    std::vector<int> ids;
    std::error_code absent;
    // With the error code, a folder that is not there gives an empty list instead of an exception.
    for (const auto& file : std::filesystem::directory_iterator(root / "Assets/Res/Story", absent)) {
        const std::string name = file.path().stem();
        // The number is what follows the first underscore. Without one, find gives npos, which
        // becomes 0 when 1 is added, so the whole name is tried. Names that give no number are
        // skipped.
        if (const auto id = ParseInteger(name.substr(name.find('_') + 1))) ids.push_back(*id);
    }
    // The opening is sorted as 0, whatever its own number, to put it before the rest.
    std::ranges::sort(ids, {}, [](int id) { return id == Opening ? 0 : id; });
    return ids;
}

void EnterAt(int storyId) {
    Play::StartGame();
    Garden::PrepareSave(storyId == Opening ? 0 : LastTaskBefore(storyId));
    DismissNewcomers(storyId);
    Travel::ThroughLogin();
    // Applied in story order, so that where two stories change the same prop the later one has the
    // last word.
    for (const int earlier : All()) {
        if (earlier == storyId) break;
        LeavePropsOf(earlier);
    }
    PlayerStoryInfo::SetUserAutoPlayBtnStatus(1);
    Play::Wait(2);  // until the login's tip has gone
    Start(storyId);
}

void Start(int storyId) {
    Raise(GameEventType::Story_StartStoryProcess, storyId);
}

bool IsPlaying() {
    return !StoryManager::Instance().StoryStoped();
}

void Finish(Way way) {
    Watch(way, [] { return false; });
}

bool ChooseStyle() {
    if (!Play::Find("BuildingMediator")) return false;
    Play::Wait(0.5);
    TapOn(Play::Find("m_buildingLst").As<UI::List>()->RowOf(0));
    Play::Press("m_okBtn");
    return true;
}

void WatchFor(double seconds) {
    Watch(Way::AutoPlay, [end = Clock::GameTime() + seconds] { return Clock::GameTime() >= end; });
}

void WatchUntilLine(int lineId) {
    // Compares the text of the dialogue, which holds the row's number as a string, and is false
    // while no line is up.
    const auto isShown = [text = std::to_string(lineId)] {
        const Conversation* line = ProxyAs<StoryProxy>(StoryProxy::NAME)->CurrentConversation();
        return line && line->dialogText == text;
    };
    Watch(Way::AutoPlay, isShown);
    // Watch also returns when the story ends or offers styles, so the line is checked once more to
    // tell these from success.
    if (!isShown()) throw std::runtime_error(fmt::format("The line {} was not spoken", lineId));
}

}  // namespace Game::Stories
