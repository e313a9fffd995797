/*
 * Plays a whole game with a simulated player, ends and restarts it at planned moments, and checks
 * it on the way. `PlayUntil` starts the game once and then repeats the player's steps, while
 * `AfterFrame` runs behind each frame to keep the books and to decide on interruptions. An
 * interruption is either an exception that `PlayOn` answers with a restart, or the death of a
 * forked process that `PlayToEnd` replaces with a new one. Whatever must outlast such a death lies
 * in the shared `Diary`. Faults travel as exceptions, which `PlayUntil` turns into a report.
 */
#include "support/journey/Journey.h"

#include <fmt/core.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <stdexcept>

#include "engine/app/Snapshot.h"
#include "engine/base/Clock.h"
#include "support/driver/FrameWatch.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "support/journey/Goals.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

// One task per chapter, in the order in which `AtRest` fills `chapterEnds`. The two arrays must
// have the same length.
constexpr int LastTasks[] = {3020113, 3020213, 3020310};
// Both are in seconds of the game's clock: the wait for progress is counted in frames played, and
// the time away is added between two runs.
constexpr double Patience = 600, SecondsAway = 20;
constexpr int TouchesInAReport = 12;

// Not derived from `std::exception`, so the handlers that turn faults into reports let it through
// to `PlayOn`.
struct Interrupted {};

std::string LastTouches() {
    std::string text;
    int count = 0;
    const auto& touches = Sandbox::Current().touches;
    // Goes from the newest touch to the oldest and inserts each line at the front, so the text
    // reads in order of time. Moves are skipped without using up the count.
    for (auto touch = touches.rbegin(); touch != touches.rend() && count < TouchesInAReport; ++touch) {
        if (touch->kind == Sandbox::Touch::Kind::Move) continue;
        const char* kind = touch->kind == Sandbox::Touch::Kind::Down ? "down" : "up";
        text.insert(
            0, fmt::format("  {:.2f} s: {} at {:.0f}, {:.0f}\n", touch->time, kind, touch->point.x, touch->point.y));
        ++count;
    }
    return text;
}

}  // namespace

/// All that outlasts a run, and the process that is killed with it.
struct Journey::Diary {
    Player::Memory memory;
    Ledger::Pages pages;
    // Kept here so that a new process goes on with the same random sequence instead of choosing
    // the same moments again.
    Interruptions interruptions;
    std::array<Figures, 3> chapterEnds;
    std::size_t chaptersEnded = 0;
    int restarts = 0;
    std::int64_t frames = 0;
    // The game's time after the last frame, from which the next process sets its clock.
    double utc = 0;
    Random clock = Random();  ///< of its own, so that a wrong clock changes no touch by itself
    // The error that the clock has now, which must be taken off before another is put on.
    double secondsWrong = 0;
    std::size_t progress = 0;
    std::int64_t frameOfProgress = 0;
    bool hasEnded = false;
    // The text of an exception in the doomed process. A first character other than zero tells the
    // parent that there was one.
    std::array<char, 2048> fault;
};

// The ledger and the player hold on to parts of the diary, so `diary_` must stay declared before
// them in the class.
Journey::Journey(Plan plan)
    : plan_(std::move(plan)),
      ledger_(diary_->pages, plan_.habits.thanks, plan_.habits.fumbles),
      player_(plan_.habits, diary_->memory, ledger_),
      errors_([this](const ConsoleMessage& message) {
          const bool isError = message.type != MessageType::Log && message.type != MessageType::Warning;
          // Without a network, a stray tap on a price earns this one.
          const bool isEarned = plan_.habits.fumbles && message.text.starts_with("The purchase alert");
          // Only the first error is kept, and it is not thrown here but by `AfterFrame`, once the
          // frame is over.
          if (isError && !isEarned && firstError_.empty()) firstError_ = message.text;
      }) {
    diary_->memory.random = Random(~plan_.habits.seed);
    diary_->clock = Random(plan_.habits.seed * 613);
    diary_->interruptions = {plan_.interruptions, plan_.habits.seed};
    diary_->utc = Clock::UtcMilliseconds();
}

Journey::~Journey() = default;

void Journey::PlayToEnd() {
    // The last run is the caller's own, so that it can look at the end.
    while (plan_.kills && !PlayInDoomedProcess()) ++diary_->restarts;
    PlayUntil([this] { return player_.HasNothingToDo(); });
    if (const auto missed = Goals::Missed(player_)) throw std::runtime_error(Report("The player has not " + *missed));
}

void Journey::PlayUntil(const std::function<bool()>& isFarEnough) {
    const FrameWatch watch([this](double seconds) { AfterFrame(seconds); });
    try {
        // The flag is set before the start, so a second call goes on with the running game.
        if (!std::exchange(hasStarted_, true)) StartGame();
        PlayOn(isFarEnough);
    } catch (const std::exception& fault) {
        throw std::runtime_error(Report(fault.what()));
    }
}

Journey::Figures Journey::SoFar() const {
    const Player::Memory& memory = diary_->memory;
    // The current level is the one still to be passed: at level 12, 11 have been passed. The
    // seconds played come from the number of frames, not from real time.
    return {.levelsPassed = PlayerMatchInfo::CurrentLevelId() - 1,
            .attempts = ledger_.Count(Ledger::Deed::Attempt),
            .moves = memory.moves,
            .waits = memory.waits,
            .ads = ledger_.Count(Ledger::Deed::Ad),
            .restarts = diary_->restarts,
            .secondsPlayed = static_cast<double>(diary_->frames) * Clock::FrameSeconds,
            .secondsWaited = memory.secondsWaited,
            .gold = ledger_.Of(ResourceType::Gold),
            .diamonds = ledger_.Of(ResourceType::Diamond),
            .yurbels = ledger_.Of(ResourceType::Yurbel)};
}

const std::array<Journey::Figures, 3>& Journey::AtChapterEnds() const {
    return diary_->chapterEnds;
}

void Journey::StartGame() {
    if (plan_.kills) {
        Sandbox::Current().NewRun();
        // The clock must be set before `PrepareRun`, since `SetClock` shifts whatever time it
        // finds.
        Clock::SetVirtualUtc(diary_->utc + SecondsAway * 1000);
    }
    Tutorial::SwitchOn();
    PrepareRun();
    Play::StartGame();
    OpenRun();
}

void Journey::PrepareRun() {
    // Until `OpenRun` has opened the ledger for the new run, `AfterFrame` must not compare it with
    // a game that is still loading.
    isBookOpen_ = false;
    // Each run gets its own seed, which can still be repeated: seed 7 after 2 restarts gives 7002.
    Random::SeedRun(plan_.habits.seed * 1000 + diary_->restarts);
    Play::SeedHand(plan_.habits.seed);
    if (plan_.hasWrongClock) SetClock();
    if (plan_.onStart) plan_.onStart();
}

void Journey::SetClock() {
    constexpr double Day = 86'400, Errors[] = {0, 0, 0, Day, 30 * Day, 3650 * Day, -Day, -365 * Day};
    const double error = *diary_->clock.Pick(Errors);
    // An error is measured from the right time, so only the change is applied. After one day too
    // fast, picking 0 moves the clock by -86,400 seconds, and it is right again.
    Clock::SetVirtualUtc(Clock::UtcMilliseconds() + (error - std::exchange(diary_->secondsWrong, error)) * 1000);
}

void Journey::OpenRun() {
    Travel::WaitForScene("Login");
    ledger_.Open();
    isBookOpen_ = true;
    diary_->interruptions.Reset();
    // With kills, only the doomed processes are interrupted. The caller's own last run must reach
    // the end undisturbed.
    mayBeInterrupted_ = !plan_.kills || doom_;
}

void Journey::PlayOn(const std::function<bool()>& isFarEnough) {
    while (!isFarEnough()) {
        try {
            player_.Step();
        } catch (const Interrupted&) {
            ++diary_->restarts;
            // The step that was cut off is dropped. That loses nothing, as goals are read from the
            // game afresh, and `continue` skips the audit until the player has taken a new step.
            Play::Restart(Play::Ending::Quit, SecondsAway, [this] { PrepareRun(); });
            OpenRun();
            continue;
        }
        if (player_.IsAtRest()) AtRest();
        CheckProgress();
    }
}

bool Journey::PlayInDoomedProcess() {
    EndRun();  // ends the game's threads: only one may be about at a fork
    const pid_t process = fork();
    if (process < 0) throw std::runtime_error("Cannot start a process");
    if (process == 0) {
        // Should the parent die first, the kernel kills this process too, so no game is left
        // running on its own.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        doom_.emplace();
        try {
            PlayUntil([this] { return player_.HasNothingToDo(); });
            diary_->hasEnded = true;
        } catch (const std::exception& fault) {
            std::string_view(fault.what()).copy(diary_->fault.data(), diary_->fault.size() - 1);
        }
        // Even a run that succeeded or threw ends by SIGKILL. No destructors or exit handlers of
        // the copied process run, and the parent can take any other end for a crash.
        raise(SIGKILL);
    }
    int status = 0;
    waitpid(process, &status, 0);
    // Looked at before the status, because a process that noted a fault also died by SIGKILL. The
    // text is already a full report and is passed on as it is.
    if (diary_->fault[0] != 0) throw std::runtime_error(diary_->fault.data());
    if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL) {
        throw std::runtime_error(fmt::format("Seed {}: the game has crashed", plan_.habits.seed));
    }
    return diary_->hasEnded;
}

void Journey::AfterFrame(double seconds) {
    ++diary_->frames;
    diary_->utc = Clock::UtcMilliseconds();
    if (!firstError_.empty()) throw std::runtime_error("An error line was written: " + firstError_);
    if (isBookOpen_) ledger_.EndFrame();
    // The order counts: `EndFrame` records what the save should hold, then the doomed process
    // waits for it, and only then does the ledger note it as written.
    if (doom_) doom_->AwaitSave();
    if (isBookOpen_) ledger_.NoteSaveIsWritten();
    if (plan_.onFrame) plan_.onFrame(seconds);
    if (!mayBeInterrupted_ || !diary_->interruptions.IsDue()) return;
    if (doom_) return doom_->Seal(diary_->memory.random);
    // Cleared before the throw, so that frames during the restart cannot interrupt it again.
    // `OpenRun` allows it once more.
    mayBeInterrupted_ = false;
    throw Interrupted();
}

void Journey::AtRest() {
    ledger_.Audit();
    // Goes on from the chapters already recorded, also in a later process, so each chapter's
    // figures are taken once, at the first rest after its last task.
    for (std::size_t& ended = diary_->chaptersEnded; ended < std::size(LastTasks); ++ended) {
        if (!PlayerTaskInfo::IsTaskFinished(LastTasks[ended])) break;
        diary_->chapterEnds[ended] = SoFar();
    }
    if (plan_.onRest) plan_.onRest();
    if (plan_.saves.empty()) return;
    const std::string copy = fmt::format("{}/level-{:02}", plan_.saves, PlayerMatchInfo::CurrentLevelId());
    // False when the folder exists already, so each level is copied only at its first rest.
    if (!std::filesystem::create_directories(copy)) return;
    // Brings the files up to date with the game before they are copied.
    UserDataManager::Instance().SaveNow();
    std::filesystem::copy(Sandbox::Current().DataFolder() + "/user", copy + "/user");
}

void Journey::CheckProgress() {
    const std::size_t progress =
        diary_->pages.size + PlayerTaskInfo::FinishedTaskIdList().size() + PlayerTaskInfo::FinishedStoryIdList().size();
    // Any change of the sum counts, also a smaller one, as when a new run drops ledger entries
    // that were never saved.
    if (std::exchange(diary_->progress, progress) != progress) diary_->frameOfProgress = diary_->frames;
    if (diary_->frames - diary_->frameOfProgress > Clock::FramesIn(Patience)) {
        throw std::runtime_error("The player finds no way on");
    }
}

std::string Journey::Report(const std::string& fault) const {
    // The process id keeps the pictures of several processes with the same seed apart.
    const auto picture =
        std::filesystem::temp_directory_path() / fmt::format("journey-{}-{}.png", plan_.habits.seed, getpid());
    const auto& finished = PlayerTaskInfo::FinishedTaskIdList();
    return fmt::format("Seed {}: {}\nAt level {}, after task {} and {} restarts. {}.\n{}{}", plan_.habits.seed, fault,
                       PlayerMatchInfo::CurrentLevelId(), finished.empty() ? 0 : finished.back(), diary_->restarts,
                       player_.Describe(), LastTouches(), Snapshot::Save(picture) ? picture.string() : "No picture");
}

}  // namespace Game
