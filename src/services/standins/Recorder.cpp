/*
 * Builds a JSON line on the calling thread, puts it in a queue in memory, and lets a background
 * task append the whole queue to the file. Only the line that finds the queue empty asks for a
 * task; later lines join the same batch. `Flush` does the same write on the calling thread.
 */
#include "services/standins/Recorder.h"

#include <filesystem>
#include <mutex>

#include "engine/base/Background.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/json/Json.h"

namespace Game {

/// The part that both threads use. The frame only ever takes the lock of the queue, which nobody holds over a write.
class Recorder::File {
public:
    /// Answers whether it is the first line that waits, for which a write has to be asked.
    bool Queue(std::string_view line) {
        const std::lock_guard lock(queueMutex_);
        // Bounds the queue when the disk is slow: a line that does not fit is dropped. With
        // 999,990 bytes queued, 9 more and the line break make exactly 1,000,000 and fit, while 10
        // more do not.
        if (queue_.size() + line.size() >= MaxFileSize) return false;
        const bool isFirst = queue_.empty();
        queue_.append(line).push_back('\n');
        return isFirst;
    }

    void WriteQueue() {
        // Taken before the queue is emptied, so batches reach the file in the order they were
        // taken, and `Flush` waits for a write that is under way.
        const std::lock_guard lock(diskMutex_);
        const std::string lines = TakeQueue();
        // A flush may have taken the lines before the background task got its turn.
        if (lines.empty()) return;
        const std::error_code error = Append(lines);
        if (error && !std::exchange(hasWarned_, true))
            Console::Warning("The recorder loses lines: {}", error.message());
    }

private:
    std::string TakeQueue() {
        const std::lock_guard lock(queueMutex_);
        return std::exchange(queue_, {});
    }

    std::error_code Append(std::string_view lines) const {
        std::error_code error;
        const auto size = std::filesystem::file_size(path_, error);
        // A file that does not exist yet gives an error here, and the rename is skipped.
        if (!error && size + lines.size() > MaxFileSize) {
            std::filesystem::rename(path_, olderPath_, error);
            // Appending anyway would let the file grow past its limit, so this batch is given up.
            if (error) return error;
        }
        return Files::AppendQuietly(path_, lines);
    }

    const std::string path_ = Path(), olderPath_ = OlderPath();
    std::mutex queueMutex_, diskMutex_;
    std::string queue_;
    bool hasWarned_ = false;
};

Recorder::Recorder() : file_(std::make_shared<File>()) {}

Recorder& Recorder::Instance() {
    return PerRun<Recorder>();
}

std::string Recorder::Path() {
    return Folders::Data() + "/services.jsonl";
}

std::string Recorder::OlderPath() {
    return Folders::Data() + "/services.older.jsonl";
}

void Recorder::Record(std::string_view call, std::string_view name, const EventParameters& parameters) {
    Json::Writer line(Json::Dialect::Server);
    line.BeginObject();
    line.Key("time");
    line.Integer(static_cast<int64_t>(Clock::UtcMilliseconds()));
    line.Key("call");
    line.Text(call);
    if (!name.empty()) {
        line.Key("name");
        line.Text(name);
    }
    if (!parameters.empty()) {
        line.Key("parameters");
        line.BeginObject();
        for (const EventParameter& parameter : parameters) {
            line.Key(parameter.name);
            std::visit([&](const auto& value) { Json::WriteTo(line, value); }, parameter.value);
        }
        line.EndObject();
    }
    line.EndObject();
    // The lambda has its own share of `file_`, so the queue and its locks outlive the recorder if
    // the task runs late.
    if (file_->Queue(line.Take())) RunInBackground([file = file_] { file->WriteQueue(); }, [] {});
}

void Recorder::Flush() {
    file_->WriteQueue();
}

}  // namespace Game
