#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/Prelude.h"

namespace Game {

/// The files in the log folder: chooses the current one, appends to it, rolls it over and keeps the newest three. It
/// reports no failure to write, since every console line comes back to it. `LogHelper` owns it and guards it with its
/// lock.
class LogWriter {
public:
    static constexpr std::size_t LOG_FILE_MAX_NUM = 3;
    static constexpr std::int64_t LOG_FILE_MAX_LENGTH = 1048576;

    /// Goes on in the oldest file that has room, or begins a new one.
    LogWriter();

    /// Begins a new file when the current one is full. After a failure the current one stays.
    bool CheckCurrentLogFile();
    /// Appends one line. The file is closed again, so that a crash loses nothing that was written.
    bool ExcuteWrite(std::string_view content);

    /// Why the last call that answered `false` failed.
    const std::string& Failure() const { return failure_; }

private:
    bool CreateANewLogFile();
    void DeleteOldLogFile() const;
    bool AppendLine(const std::string& path, std::string_view content);

    std::string _logDirectory;
    std::string _logFilePath;  ///< empty until a file could be made
    std::string failure_;
};

}  // namespace Game
