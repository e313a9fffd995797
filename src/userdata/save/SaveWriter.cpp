/*
 * Hands save files from the calling threads to one worker, which writes them through `folder_`.
 * `Submit` merges entries into `waiting_`, `Work` takes the whole batch, and `Write` filters it
 * against `onDisk_`. `mutex_` guards the queue and the flags. `changed_` serves both directions:
 * it wakes the worker for new entries, and `Wait` for a finished batch.
 */
#include "userdata/save/SaveWriter.h"

#include <algorithm>
#include <utility>

#include "core/Prelude.h"
#include "engine/base/Guard.h"

namespace Game {

// `thread_` is the last member, so the others are already built when `Work` starts to use them.
SaveWriter::SaveWriter(SaveFolder folder) : folder_(std::move(folder)), thread_(&SaveWriter::Work, this) {}

SaveWriter::~SaveWriter() {
    {
        const std::lock_guard lock(mutex_);
        isEnding_ = true;
    }
    changed_.notify_all();
    thread_.join();
}

void SaveWriter::NoteOnDisk(SaveFile file) {
    const std::lock_guard lock(mutex_);
    onDisk_[file.name] = std::move(file.text);
}

void SaveWriter::Submit(std::vector<Entry> entries) {
    {
        const std::lock_guard lock(mutex_);
        for (Entry& entry : entries) {
            const auto earlier =
                std::ranges::find_if(waiting_, [&](const Entry& other) { return other.file.name == entry.file.name; });
            if (earlier == waiting_.end()) {
                waiting_.push_back(std::move(entry));
            } else {
                // A request survives the merge: if the earlier entry was asked for and the newer
                // one is not, the newer text is still written even when it matches the disk.
                entry.wasAskedFor |= earlier->wasAskedFor;
                *earlier = std::move(entry);
            }
        }
    }
    changed_.notify_all();
}

bool SaveWriter::Wait() {
    std::unique_lock lock(mutex_);
    // An empty queue is not enough, because `Work` empties it before it writes.
    changed_.wait(lock, [this] { return waiting_.empty() && !isWriting_; });
    return lastSucceeded_;
}

void SaveWriter::Work() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return !waiting_.empty() || isEnding_; });
        // The thread ends only with an empty queue, so entries handed in before the end are still
        // tried.
        if (waiting_.empty()) return;

        std::vector<Entry> entries = std::exchange(waiting_, {});
        isWriting_ = true;
        lock.unlock();
        bool succeeded = false;
        Guard([&] { succeeded = Write(std::move(entries)); });
        lock.lock();
        isWriting_ = false;
        lastSucceeded_ = succeeded;
        if (!succeeded) hasEverFailed_ = true;
        changed_.notify_all();
    }
}

bool SaveWriter::Write(std::vector<Entry> entries) {
    std::vector<SaveFile> files;
    for (Entry& entry : entries) {
        const auto known = onDisk_.find(entry.file.name);
        if (known != onDisk_.end() && known->second == entry.file.text && !entry.wasAskedFor) continue;
        // A failure may leave the file old or, once the renames are made up for, new: until it is known, it differs.
        if (known != onDisk_.end()) onDisk_.erase(known);
        files.push_back(std::move(entry.file));
    }
    if (files.empty()) return true;
    if (!folder_.Replace(files)) return false;

    for (SaveFile& file : files) onDisk_[file.name] = std::move(file.text);
    return true;
}

}  // namespace Game
