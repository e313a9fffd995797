/*
 * Plays the game at random from a seed and reports the first fault found. PlaySeed builds a Spree,
 * which sets up sandbox, players and server from that seed, lets the rascal act in bouts, closes
 * everything after each bout and finally finishes one more task. Faults heard in the middle of a
 * frame are only stored in error_; Check throws them between inputs, and PlaySeed turns the
 * exception into text. MakeSaves must have filled the folder beforehand if odd seeds are to start
 * from later levels.
 */
#include "support/rascal/Mischief.h"

#include <fmt/ranges.h>

#include <deque>
#include <filesystem>
#include <optional>
#include <stdexcept>

#include "config/TaskTables.h"
#include "core/events/EventCenter.h"
#include "core/ui/idle/MainViewIdle.h"
#include "engine/app/Screen.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/io/Settings.h"
#include "engine/ui/Root.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Garden.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Stories.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "support/journey/Journey.h"
#include "support/journey/Sight.h"
#include "support/rascal/FickleServer.h"
#include "support/rascal/Rascal.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "userdata/StillToCome.h"
#include "userdata/UserDataManager.h"
#include "world/CameraController.h"

namespace Game::Mischief {
namespace {

constexpr std::size_t InputsInAReport = 40;
constexpr double MillisecondsOfADay = 86'400'000, LongestTask = 600;

/// A purchase that is refused, or cannot be made for want of a network, is written down by design.
bool IsFault(const ConsoleMessage& message) {
    if (message.type == MessageType::Log || message.type == MessageType::Warning) return false;
    const std::string& line = message.text;
    // Both halves must match, so another error about a purchase still counts as a fault.
    const bool isRefusal = line.starts_with("The purchase of") && line.find("has failed") != std::string::npos;
    return !isRefusal && !line.starts_with("The purchase alert is asked for");
}

/// What is wrong with a garden in which nothing is open; empty when all is well.
std::string FaultOfGarden() {
    for (const char* part : {"m_head", "m_resGoldLabel", "m_characterBtn", "m_freeGold", "btn_ZBG"}) {
        if (!Sight::CanReach(part)) return fmt::format("{} cannot be touched", part);
    }
    // Nothing of the UI may lie at this point of the open garden, which is 960;756 on a screen of
    // 1920 by 1080.
    if (UI::Root::Instance().ObjectAt(Screen::Size() * Vec2{0.5f, 0.7f})) return "the garden is covered";
    // This comes before the question about the lock, which goes through the same instance.
    if (!CameraController::Instance()) return "the HUD stands outside the garden";
    if (Stories::IsPlaying()) return "a story plays";
    if (CameraController::Instance()->IsLockCamera()) return "the camera is locked";
    if (MainViewIdle::Solo()) return "the idle watch is held";
    return {};
}

Sandbox::Setup SetupOf(std::uint64_t seed, const std::string& saves) {
    // Even seeds multiply by 0 and get level 1, which means no save. Seed 7 gives 1 + 1 * (3 %
    // (levels + 1)), so level 4 if there are at least three levels. A level without a save falls
    // back to the nearest lower one that has it, or to a new game.
    int level = 1 + static_cast<int>(seed % 2 * (seed / 2 % (Trial::CountLevels() + 1)));
    while (level > 1 && !std::filesystem::exists(SaveOf(saves, level))) --level;  // it went on without a rest
    // Divisibility by 3 does not depend on parity, so both kinds of start are played in both
    // languages.
    return {.language = seed % 3 ? SystemLanguage::English : SystemLanguage::ChineseSimplified,
            .save = level > 1 ? SaveOf(saves, level) : ""};
}

// One seed's run, from the sandbox to the last task. The order of its members matters, as they are
// built from top to bottom and destroyed in reverse.
class Spree {
public:
    // Each part gets a number from the seed's stream, in the order of the declarations below:
    // memory, rascal, then the server in the body. Another order would make every seed play
    // differently.
    Spree(std::uint64_t seed, const std::string& saves, bool isLoud)
        : isMadeUp_(seed % 2 == 0),
          isLoud_(isLoud),
          random_(seed),
          errors_([this](const ConsoleMessage& message) {
              // Only the first fault is kept, since later ones may merely follow from it.
              if (IsFault(message) && error_.empty()) error_ = message.text + '\n' + message.stack;
          }),
          sandbox_(SetupOf(seed, saves)),
          memory_{.random = Random(random_.Next())},
          player_({.runsErrands = false}, memory_, ledger_),
          rascal_(random_.Next(), player_, [this](const std::string& what) { Note(what); }, [this] { PrepareRun(); }) {
        // Seeds 2 and 3 have a server, 4 and 5 have none, 6 and 7 have one again, so odd and even
        // seeds both meet either case.
        if (seed % 4 >= 2) server_.emplace(random_.Next());
    }

    void Run() {
        // Lives as long as Run, so touches and answers are also noted in frames that pass deep
        // inside a deed of the rascal or a step of the player.
        const FrameWatch watch([this](double) {
            NoteUntoldTouch();
            if (server_ && server_->Serve()) Note("hears from the server");
        });
        Begin();
        for (int left = InputsOfASeed; left > 0;) {
            // The smaller of the two keeps the last bout within the total: with 30 inputs left, a
            // bout of 100 becomes one of 30.
            for (int inputs = std::min(left, random_.Range(5, 150)); inputs > 0; --inputs, --left) {
                rascal_.Act();
                Check();
            }
            // A finger still resting on the screen would get mixed up with the touches that close
            // the windows.
            rascal_.LetGo();
            CloseWhatIsOpen();
            TryLevelButton();
            Check();
        }
        DoOneMoreTask();
        Check();
    }

    /// An error line comes first, as the likely cause of whatever was noticed.
    std::string Describe(const std::exception& fault) const {
        return error_.empty() ? fmt::format("{} [{}]", fault.what(), Sight::AllScreens()) : error_;
    }
    const std::deque<std::string>& LastInputs() const { return lastInputs_; }

private:
    // Clock, seeds, listener and settings come before the start, so that the game runs under them
    // from its first frame. The save is made up afterwards, as it needs the game's tables.
    void Begin() {
        Clock::SetVirtualUtc(Clock::UtcMilliseconds() + random_.Float(0, 8) * MillisecondsOfADay);
        const std::uint64_t seed = random_.Next();
        Random::SeedRun(seed);
        Play::SeedHand(seed);
        Tutorial::SwitchOn();
        PrepareRun();
        Play::StartGame();
        if (isMadeUp_) MakeUpSave();
    }

    // Needed before every start, not just the first: the rascal gets it as its prepare function
    // and hands it on with each restart.
    void PrepareRun() {
        EventCenter::Instance().AddEventListener(
            GameEventType::MainView_ReduceUserResource,
            Bind(scope_, [this](ResourceType type, int price) { CheckPrice(type, price); }));
        Settings::Set("purchases.standin", "test");
        if (server_) server_->Use();
    }

    void MakeUpSave() {
        Travel::WaitForScene("Login");
        const auto& tasks = TaskCfgManager::Instance().TableDataDict();
        // The number of tasks taken as done, drawn from those that come before the full
        // restoration in the table's order.
        const int done =
            random_.Range(0, static_cast<int>(std::distance(tasks.begin(), tasks.find(Garden::AllRestored))));
        Garden::PrepareSave(std::next(tasks.begin(), done)->first);
        // The level keeps roughly in step with the tasks: 20 done and 5 drawn on top give level
        // 26, unless the last level is lower. The result is at most one past the last level.
        PlayerMatchInfo::SetInstanceLevelID(1 + std::min(done + random_.Range(0, 8), StillToCome::LastLevel()));
        PlayerResourceInfo::AddResource(ResourceType::Yurbel, 12);
        PlayerResourceInfo::AddResource(ResourceType::Gold, 20'000);
        PlayerResourceInfo::AddResource(ResourceType::Diamond, 5'000);
        // Written at once, so the made-up state is there even if the game is killed soon after.
        UserDataManager::Instance().SaveNow();
    }

    /// A balance stops at 0, so a price that it does not cover would leave no trace. This hears it before the game
    /// does.
    void CheckPrice(ResourceType type, int price) {
        const int balance = PlayerResourceInfo::GetResource(type);
        // Paying the whole balance is fine. An overdraft is stored rather than thrown, as this
        // runs inside the game's own event; the next Check throws it.
        if (type == ResourceType::Power || price <= balance || !error_.empty()) return;
        error_ = fmt::format("{} of {} were paid with {}", price, static_cast<int>(type), balance);
    }

    void Check() const {
        if (!error_.empty()) throw std::runtime_error(error_);
        for (const auto& [id, amount] : PlayerResourceInfo::PlayerResourceDict()) {
            if (amount < 0) throw std::runtime_error(fmt::format("The balance {} is {}", id, amount));
        }
    }

    // A flight of the camera may still be under way, and lead to something more.
    void CloseWhatIsOpen() {
        Note("closes what is open");
        // One return may not be enough, so the garden is looked at after each of up to five, and
        // the first clean look ends it.
        for (int tries = 0; tries < 5; ++tries) {
            player_.ReturnToGarden();
            if (FaultOfGarden().empty()) return;
        }
        throw std::runtime_error("With all closed, " + FaultOfGarden());
    }

    void TryLevelButton() {
        Note("tries the level button");
        Sight::Tap("m_levelBtn");
        const bool hasLevel = StillToCome::Levels() > 0;
        const auto answers = [=] {
            return hasLevel ? Sight::CanReach("m_startBtn") : Play::Find("MiddleWarnTips") != nullptr;
        };
        // Throws if no answer comes in time. A tutorial counts as an answer, since it may step in
        // front of the window.
        Play::WaitUntil("the level button to answer", [&] { return answers() || Tutorial::IsShown(); }, 3);
        // Now and then the window stays open, and the next bout begins on top of it.
        if (random_.Range(0, 4) == 0) return;
        Play::Wait(0.6);
        Sight::Tap("m_closeBtn");
    }

    void DoOneMoreTask() {
        Note("goes on with the story");
        // A second player with other habits, but with the same memory and ledger, so it goes on
        // from what the first one knows.
        Player player({.runsErrands = false, .isHandedYurbels = true}, memory_, ledger_);
        const std::size_t finished = PlayerTaskInfo::FinishedTaskIdList().size();
        const double giveUp = Clock::GameTime() + LongestTask;
        // Having nothing left to do also ends it well, for runs whose story is already told.
        while (PlayerTaskInfo::FinishedTaskIdList().size() == finished && !player.HasNothingToDo()) {
            if (Clock::GameTime() > giveUp) throw std::runtime_error("No task can be finished. " + player.Describe());
            player.Step();
        }
    }

    /// The sensible player does not tell of its touches.
    void NoteUntoldTouch() {
        // A note made in frame 100 covers a touch that goes down in frame 100 or 101; one in frame
        // 102 gets a note of its own.
        const bool isTold = Clock::Frame() - frameOfLastNote_ <= 1;
        if (isTold || !Input::PointerWentDown()) return;
        Note("touches " + Sight::PathAt(Screen::FlipY(Input::PointerPosition())));
    }

    void Note(const std::string& what) {
        frameOfLastNote_ = Clock::Frame();
        const std::string screens = Sight::AllScreens();
        // The screens are named only when they differ from those at the last note, which keeps the
        // report short.
        const std::string change = std::exchange(screens_, screens) == screens ? "" : "[" + screens + "] ";
        lastInputs_.push_back(fmt::format("frame {}: {}{}", Clock::Frame(), change, what));
        if (isLoud_) fmt::print(stderr, "{}\n", lastInputs_.back());
        if (lastInputs_.size() > InputsInAReport) lastInputs_.pop_front();
    }

    const bool isMadeUp_, isLoud_;
    Random random_;
    // Declared above errors_, whose callback writes to error_ and so must not outlive it.
    std::string error_, screens_;
    std::deque<std::string> lastInputs_;
    std::int64_t frameOfLastNote_ = 0;
    // Stands above the sandbox, so it already listens while that is set up and still does while it
    // is torn down.
    ConsoleListener errors_;
    std::optional<FickleServer> server_;
    Sandbox sandbox_;
    Ledger::Pages pages_;
    Ledger ledger_{pages_, 0};
    Player::Memory memory_;
    Player player_;
    Rascal rascal_;
    Scope scope_;
};

}  // namespace

void MakeSaves(const std::string& folder, int level) {
    std::filesystem::remove_all(folder);
    const Sandbox sandbox;
    Journey journey({.habits = {.runsErrands = false, .fumbles = true}, .saves = folder});
    journey.PlayUntil([&] {
        const int current = PlayerMatchInfo::CurrentLevelId();
        // The level alone is not enough, as its save may not exist. Then the journey goes on until
        // it reaches a later level that has one.
        return current >= level && std::filesystem::exists(SaveOf(folder, current));
    });
}

// Pads to two digits, so level 4 becomes "level-04". Writer and reader of the saves both use this
// and must agree.
std::string SaveOf(const std::string& folder, int level) {
    return fmt::format("{}/level-{:02}", folder, level);
}

std::string PlaySeed(std::uint64_t seed, const std::string& saves, const std::string& picture) {
    // Built outside the try block, so the run is still alive in the handler, where the report and
    // the picture need its notes and its screen. What the constructor throws goes to the caller.
    Spree spree(seed, saves, !picture.empty());
    try {
        spree.Run();
        return {};
    } catch (const std::exception& fault) {
        if (picture.empty()) {
            return fmt::format("{}\nSeed {} (./rascal --show {} plays it again)\n{}\n", spree.Describe(fault), seed,
                               seed, fmt::join(spree.LastInputs(), "\n"));
        }
        Snapshot::Save(picture);
        return fmt::format("{}\nThe screen is in {}", spree.Describe(fault), picture);
    }
}

}  // namespace Game::Mischief
