/*
 * Buffers console messages in a queue and writes them to the log file when `Refrensh` is called.
 * One mutex guards the queue and the writer. A message leaves the queue only after it was written,
 * so a failed one is tried again first and the order holds.
 */
#include "core/log/LogHelper.h"

#include <deque>
#include <mutex>
#include <utility>

#include "core/log/LogWriter.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"

namespace Game {
namespace {

struct DebugItem {
    std::string messageString;
    std::string stackTrace;
    MessageType logType;
    CalendarTime time;
};

std::string GetLogContentString(const DebugItem& item) {
    const CalendarTime& time = item.time;
    std::string line = fmt::format("{:02}:{:02}:{:02}.{:04} - [{}] {}", time.hour, time.minute, time.second,
                                   time.microsecond / 100, NameOf(item.logType), item.messageString);
    if (item.logType != MessageType::Log) line += '\n' + item.stackTrace;
    return line;
}

class LogQueue {
public:
    void WriteLogInfo(const ConsoleMessage& message) {
        std::unique_lock lock(mutex_);
        // The limit counts only after a reported failure; until then nothing is dropped, however
        // long the queue grows.
        if (!failureReported_ || _logsQueue.size() < LogHelper::MaxQueued) {
            _logsQueue.push_back({message.text, message.stack, message.type, Clock::LocalTime()});
        }
        if (!_logWriter.CheckCurrentLogFile()) ReportFailure(lock);
    }

    void Flush() {
        std::unique_lock lock(mutex_);
        for (; !_logsQueue.empty(); _logsQueue.pop_front()) {
            if (!_logWriter.ExcuteWrite(GetLogContentString(_logsQueue.front()))) return ReportFailure(lock);
            failureReported_ = false;
        }
    }

private:
    /// Once until a write succeeds: the report is itself a message for the queue.
    void ReportFailure(std::unique_lock<std::mutex>& lock) {
        if (std::exchange(failureReported_, true)) return;
        // Copied while the lock is held. The lock must be released before the console is called,
        // as `WriteLogInfo` takes the same mutex for the report.
        std::string failure = _logWriter.Failure();
        lock.unlock();
        Console::Write(MessageType::Log, std::move(failure));
    }

    std::mutex mutex_;
    LogWriter _logWriter;
    std::deque<DebugItem> _logsQueue;
    bool failureReported_ = false;
    // Declared last, so it starts after the members it uses exist and ends before they do.
    ConsoleListener listener_{[this](const ConsoleMessage& message) { WriteLogInfo(message); }};
};

}  // namespace

void LogHelper::Init() {
    PerRun<LogQueue>();
}

void LogHelper::Refrensh() {
    if (LogQueue* queue = FindPerRun<LogQueue>()) queue->Flush();
}

}  // namespace Game
