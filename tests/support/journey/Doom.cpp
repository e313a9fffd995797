#include "support/journey/Doom.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdio>

#include "core/events/EventCenter.h"
#include "userdata/UserDataManager.h"

namespace Game {
namespace {

/// Flushes and renames of a whole save.
constexpr int MostStepsOfAWrite = 50;

std::atomic<int> stepsLeft = 0;
std::atomic<bool> isFrameOver = false;

/// The frame may end first, so that the player's book knows what this save holds. One that waits for the disk never
/// does.
void BeforeStepOfAWrite() {
    if (stepsLeft == 0 || --stepsLeft > 0) return;
    for (int milliseconds = 5000; milliseconds > 0 && !isFrameOver; --milliseconds) usleep(1000);
    raise(SIGKILL);
}

template <class... Args>
void KillAt(GameEvent<Args...> event, Scope& scope) {
    EventCenter::Instance().AddEventListener(event, Bind(scope, [](const Args&...) { raise(SIGKILL); }));
}

}  // namespace

void Doom::Seal(Random& random) {
    if (std::exchange(isSealed_, true)) return;
    const int place = random.Range(0, 5);
    if (place == 0) {
        KillAt(GameEventType::MainView_UpdateSingleResource, scope_);
        KillAt(GameEventType::User_UpdatePackageInfo, scope_);
        KillAt(GameEventType::Task_TaskMainComplete, scope_);
    } else if (place <= 2) {
        stepsLeft = random.RangeInclusive(1, MostStepsOfAWrite);
    } else {
        raise(SIGKILL);
    }
}

void Doom::AwaitSave() {
    isFrameOver = true;
    UserDataManager::Instance().Flush();
    isFrameOver = false;
}

}  // namespace Game

// These take the place of the C library's.

extern "C" int fsync(int file) {
    Game::BeforeStepOfAWrite();
    return static_cast<int>(syscall(SYS_fsync, file));
}

extern "C" int rename(const char* from, const char* to) noexcept {
    Game::BeforeStepOfAWrite();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
