/*
 * Plays numbered games in forked processes and gathers the results in memory that they share. Each
 * worker draws the next index from a shared counter, puts its process id into that game's slot,
 * and leaves a score or a fault there. The parent waits for processes to end. If one ends in the
 * middle of a game, the parent finds the slot by the id, writes the fault and starts another
 * worker, which goes on from the counter.
 */
#include "Workers.h"

#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <memory>
#include <span>
#include <stdexcept>
#include <thread>

#include "engine/base/Guard.h"

namespace Game {
namespace {

struct Slot {
    GameResult result;
    pid_t player = 0;  ///< while the game is being played
};

/// Memory that forked processes have in common.
template <class T>
class Shared {
public:
    // A count of 0 throws, because mmap refuses an empty mapping.
    explicit Shared(std::size_t count) {
        void* memory = mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (memory == MAP_FAILED) throw std::bad_alloc();
        items = {static_cast<T*>(memory), count};
        std::ranges::uninitialized_value_construct(items);
    }
    Shared(const Shared&) = delete;
    Shared& operator=(const Shared&) = delete;
    ~Shared() { munmap(items.data(), items.size_bytes()); }

    std::span<T> items;
};

// Longer texts are cut to 239 characters. The last one stays 0 from the start and ends the text.
void SetFault(GameResult& result, std::string_view fault) {
    fault.copy(result.fault.data(), result.fault.size() - 1);
}

int CountJobs() {
    const char* jobs = std::getenv("JOBS");
    // At least one job, also when `JOBS` is no number or the machine's count is unknown, which
    // both read as 0.
    return std::max(jobs ? std::atoi(jobs) : static_cast<int>(std::thread::hardware_concurrency()), 1);
}

[[noreturn]] void Work(std::span<Slot> slots, std::atomic<int>& next, std::function<Robot::Score(int)>& play,
                       int mostSeconds) {
    const itimerval mostTime{.it_interval = {}, .it_value = {.tv_sec = mostSeconds, .tv_usec = 0}};
    // Lets the kernel kill the worker when its parent dies.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    for (int index = 0; (index = next++) < std::ssize(slots);) {
        Slot& slot = slots[index];
        // Set before the game starts, so that the parent can tell which game a dead worker was
        // playing.
        slot.player = getpid();
        // Armed anew for each game. It counts the time that the process itself computes, and its
        // signal ends the process.
        setitimer(ITIMER_VIRTUAL, &mostTime, nullptr);
        try {
            slot.result.score = play(index);
        } catch (...) {
            SetFault(slot.result, DescribeException(std::current_exception()));
        }
        std::fflush(stdout);
        slot.player = 0;
    }
    // `std::exit` does not unwind the stack, so what `play` holds has to be let go by hand.
    play = nullptr;
    std::exit(0);
}

}  // namespace

std::vector<GameResult> PlayOnAllCores(int count, std::function<Robot::Score(int)> play, int mostSeconds) {
    const Shared<Slot> slots(count);
    const Shared<std::atomic<int>> next(1);
    const auto startWorker = [&] {
        // Text still in the buffer would be copied by the fork and printed twice.
        std::fflush(stdout);
        const pid_t worker = fork();
        if (worker < 0) throw std::runtime_error("Cannot start a process");
        if (worker == 0) Work(slots.items, next.items[0], play, mostSeconds);
    };
    for (int left = std::min(CountJobs(), count); left > 0; --left) startWorker();

    int status = 0;
    for (pid_t ended = 0; (ended = wait(&status)) > 0;) {
        const auto cutOff = std::ranges::find(slots.items, ended, &Slot::player);
        // A worker that ran out of games has cleared its slots and needs no successor.
        if (cutOff == slots.items.end()) continue;
        // A process that exits on its own during a game has no signal, and is reported as aborted.
        const int signal = WIFSIGNALED(status) ? WTERMSIG(status) : SIGABRT;
        SetFault(cutOff->result, signal == SIGVTALRM ? "A frame never ended" : strsignal(signal));
        cutOff->player = 0;
        startWorker();
    }

    std::vector<GameResult> results;
    for (const Slot& slot : slots.items) results.push_back(slot.result);
    return results;
}

}  // namespace Game
