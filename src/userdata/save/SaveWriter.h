#pragma once

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "userdata/save/SaveFolder.h"

namespace Game {

/// The thread that brings saves to the disk, so that no frame waits for it. It remembers what each file holds and
/// writes those that were asked for together with all that differ; after a failed write they still differ, and the next
/// save makes up for it. `UserDataManager` owns it; its end waits for what has been handed in.
class SaveWriter {
public:
    struct Entry {
        SaveFile file;
        bool wasAskedFor = false;  ///< written even when it has not changed
    };

    explicit SaveWriter(SaveFolder folder);
    ~SaveWriter();

    /// Tells what a file held when it was loaded. Only while nothing is being written.
    void NoteOnDisk(SaveFile file);

    /// Hands in the files of one moment and returns at once. While the disk is busy, later moments take the place of
    /// earlier ones that still wait.
    void Submit(std::vector<Entry> entries);

    /// Returns when everything handed in has been tried; false when the last attempt failed.
    bool Wait();
    /// Does not wait.
    bool HasEverFailed() const { return hasEverFailed_; }

private:
    void Work();
    bool Write(std::vector<Entry> entries);

    const SaveFolder folder_;
    std::map<std::string, std::string> onDisk_;  ///< the thread's own while `isWriting_`

    std::mutex mutex_;
    std::condition_variable changed_;
    std::vector<Entry> waiting_;
    bool isWriting_ = false;
    bool lastSucceeded_ = true;
    bool isEnding_ = false;
    std::atomic<bool> hasEverFailed_ = false;

    std::thread thread_;
};

}  // namespace Game
