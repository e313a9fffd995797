/*
 * Appends lines to one current log file and replaces it when it reaches the size limit. A new file
 * becomes current only after its header was written, and then the oldest ones beyond the limit are
 * deleted. Failures are kept as text for the caller to fetch.
 */
#include "core/log/LogWriter.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <tuple>

#include "core/defines/SysPathDefine.h"
#include "engine/app/Product.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"

namespace Game {
namespace {

std::vector<Files::Entry> FilesOldestFirst(const std::string& folder) {
    std::vector<Files::Entry> files = Files::List(folder);
    std::erase_if(files, [](const Files::Entry& entry) { return entry.isFolder; });
    // The name decides between files of equal creation time; it holds the date and time with the
    // largest unit first, so it sorts by age too.
    std::ranges::sort(files, {}, [](const Files::Entry& file) { return std::tie(file.createdAt, file.name); });
    return files;
}

}  // namespace

LogWriter::LogWriter() : _logDirectory(Files::FolderOf(SysPathDefine::LOG_FILE_PATH(""))) {
    Files::CreateFolder(_logDirectory);
    const auto files = FilesOldestFirst(_logDirectory);
    const auto roomy = std::ranges::find_if(files, [](const auto& file) { return file.size <= LOG_FILE_MAX_LENGTH; });
    if (roomy != files.end()) {
        _logFilePath = roomy->path;
    } else if (CreateANewLogFile()) {
        DeleteOldLogFile();
    }
}

bool LogWriter::CheckCurrentLogFile() {
    std::error_code missing;
    const auto size = std::filesystem::file_size(_logFilePath, missing);
    // A file whose size can't be read, such as one deleted meanwhile, counts as not full; the next
    // append deals with it.
    if (missing || size < LOG_FILE_MAX_LENGTH) return true;
    if (!CreateANewLogFile()) return false;
    DeleteOldLogFile();
    return true;
}

bool LogWriter::ExcuteWrite(std::string_view content) {
    if (_logFilePath.empty() && !CreateANewLogFile()) return false;
    return AppendLine(_logFilePath, content);
}

bool LogWriter::CreateANewLogFile() {
    const CalendarTime now = Clock::LocalTime();
    const std::string path = fmt::format("{}/Log_{:04}{:02}{:02}{:02}{:02}{:02}.log", _logDirectory, now.year,
                                         now.month, now.day, now.hour, now.minute, now.second);
    const std::string header = fmt::format("[{}] - {:04}/{:02}/{:02} {:02}:{:02}:{:02}", Product::Name(), now.year,
                                           now.month, now.day, now.hour, now.minute, now.second);
    if (!AppendLine(path, header)) return false;
    _logFilePath = path;
    return true;
}

void LogWriter::DeleteOldLogFile() const {
    const auto files = FilesOldestFirst(_logDirectory);
    // With five files, 0 and 1 go and three stay. The sum avoids `files.size() -
    // LOG_FILE_MAX_NUM`, which would wrap round to a huge number for fewer than three files.
    for (std::size_t i = 0; i + LOG_FILE_MAX_NUM < files.size(); ++i) Files::Remove(files[i].path);
}

bool LogWriter::AppendLine(const std::string& path, std::string_view content) {
    std::error_code missing;
    const auto sizeBefore = std::filesystem::file_size(path, missing);
    // A new or empty file starts with the UTF-8 byte order mark, which must not appear again
    // further down.
    const bool isNew = missing || sizeBefore == 0;
    const std::string bytes = fmt::format("{}{}\n", isNew ? "\xEF\xBB\xBF" : "", content);

    // The line is tried again, so no piece of it may stay; nor may an empty file that would push out a real one.
    const std::error_code error = Files::AppendQuietly(path, bytes);
    // A later success doesn't clear the text, so it means something only after a `false`.
    if (error) failure_ = fmt::format("Can't write the log file {}: {}", path, error.message());
    return !error;
}

}  // namespace Game
