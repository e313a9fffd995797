/*
 * Reads, writes, lists and moves files and folders, and reports failures through return values, in
 * many cases with a console line from Fail. Descriptor holds an open file for one call, and its
 * steps leave their reason in errno, so a caller must take it before any other call can change it.
 * Write is made of the smaller steps: WriteFlushed fills a file beside the target, Rename puts it
 * in place, and FlushFolder makes the new name last.
 */
#include "engine/io/Files.h"

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>

#include "engine/base/Console.h"

namespace Engine::Files {
namespace {

namespace fs = std::filesystem;

std::error_code LastError() {
    return {errno, std::generic_category()};
}

// The default reason is evaluated at each call, so errno is read before the console is used. The
// answer is always false, so that callers can end with "or Fail".
bool Fail(std::string_view verb, const std::string& path, std::error_code reason = LastError()) {
    Console::Error("Cannot {} {}: {}", verb, path, reason.message());
    return false;
}

/// An open file or folder for the length of one call. A step that answers false leaves its reason in errno.
class Descriptor {
public:
    /// Not blocking, or a pipe in a file's place would wait for its other end for ever.
    Descriptor(const std::string& path, int flags)
        : number_(::open(path.c_str(), flags | O_CLOEXEC | O_NONBLOCK, 0666)) {}
    // A copy would close the same number twice.
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (IsOpen()) ::close(number_);
    }

    bool IsOpen() const { return number_ >= 0; }
    bool Flush() { return ::fsync(number_) == 0; }

    bool WriteAll(std::string_view bytes) {
        while (!bytes.empty()) {
            // The system may take only part: of 10 bytes it takes 4, and the next round offers the
            // other 6. An interrupted call is simply repeated.
            const ssize_t count = ::write(number_, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) bytes.remove_prefix(static_cast<size_t>(count));
        }
        return true;
    }

    bool ReadAll(std::string& bytes) {
        struct stat status{};
        if (::fstat(number_, &status) != 0) return false;
        if (!S_ISREG(status.st_mode)) {
            // No call has failed here, so the reason has to be set by hand for the caller's
            // message.
            errno = S_ISDIR(status.st_mode) ? EISDIR : EINVAL;
            return false;
        }
        // One byte to spare finds the end without growing; only the system's own files tell no true size.
        bytes.resize(static_cast<size_t>(status.st_size) + 1);
        size_t filled = 0;
        while (const ssize_t count = ::read(number_, bytes.data() + filled, bytes.size() - filled)) {
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) filled += static_cast<size_t>(count);
            // A full buffer has to grow before the next read, since a read into no room returns 0
            // and would pass for the end. For a file that gives its size as 0, the buffer goes
            // from 1 byte to 2, 4 and so on.
            if (filled == bytes.size()) bytes.resize(filled * 2);
        }
        bytes.resize(filled);
        return true;
    }

private:
    int number_;
};

/// Fills in size and time; false when the entry has vanished meanwhile.
bool Describe(Entry& entry) {
    struct stat status{};
    // This follows links, so one that leads nowhere also counts as vanished, and List leaves it
    // out.
    if (::stat(entry.path.c_str(), &status) != 0) return false;
    entry.isFolder = S_ISDIR(status.st_mode);
    entry.size = entry.isFolder ? 0 : status.st_size;
    // Milliseconds since 1970 from the last change, which stand if the finer query below is not
    // there or fails.
    entry.createdAt = 1000.0 * static_cast<double>(status.st_mtime);
#ifdef STATX_BTIME
    struct statx extended{};
    if (::statx(AT_FDCWD, entry.path.c_str(), 0, STATX_BTIME | STATX_MTIME, &extended) == 0) {
        // Not every file system keeps a time of birth. The mask tells whether one came; otherwise
        // the time of the last change is used.
        const auto& time = extended.stx_mask & STATX_BTIME ? extended.stx_btime : extended.stx_mtime;
        // 5 seconds and 250,000,000 nanoseconds give 5250.
        entry.createdAt = 1000.0 * static_cast<double>(time.tv_sec) + time.tv_nsec / 1e6;
    }
#endif
    return true;
}

}  // namespace

bool Exists(const std::string& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

bool IsFolder(const std::string& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

bool IsMissing(const std::string& path) {
    struct stat status{};
    // Does not follow links, so a link that leads nowhere is not missing here, while Exists denies
    // it. Other failures, such as a lack of permission, do not count as missing.
    return ::lstat(path.c_str(), &status) != 0 && (errno == ENOENT || errno == ENOTDIR);
}

bool CheckWritable(const std::string& folder) {
    // The added "/." makes the check fail for a plain file, which has nothing inside.
    const std::string inside = folder + "/.";
    return ::access(inside.c_str(), R_OK | W_OK | X_OK) == 0 || Fail("write to the folder", folder);
}

std::optional<std::string> Read(const std::string& path) {
    Descriptor file(path, O_RDONLY);
    // A missing file is no error and gets no console line. Any other failure gives the same empty
    // answer, but with one.
    if (!file.IsOpen() && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
    std::string bytes;
    if (file.IsOpen() && file.ReadAll(bytes)) return bytes;
    Fail("read", path);
    return std::nullopt;
}

bool Write(const std::string& path, std::string_view bytes) {
    // In the same folder, because a rename can replace the target in one step only within one file
    // system. Until then the target keeps its old bytes.
    const std::string beside = path + ".tmp";
    if (!WriteFlushed(beside, bytes)) return false;
    if (!Rename(beside, path)) {
        ::unlink(beside.c_str());
        return false;
    }
    // The new file is in place whatever comes of this, so the answer does not depend on it.
    FlushFolder(FolderOf(path));
    return true;
}

std::error_code AppendQuietly(const std::string& path, std::string_view bytes) {
    std::error_code missing;
    // Measured before opening, which may create the file. A failed append needs it to undo its
    // work.
    const auto sizeBefore = std::filesystem::file_size(path, missing);
    Descriptor file(path, O_WRONLY | O_CREAT | O_APPEND);
    if (file.IsOpen() && file.WriteAll(bytes)) return {};

    // Kept now, because the cleaning up below may change errno.
    const std::error_code failure(errno, std::generic_category());
    if (!file.IsOpen()) return failure;
    if (missing || sizeBefore == 0) {
        std::filesystem::remove(path, missing);
    } else {
        // Cuts off what was added: with 100 bytes before and 30 of 50 written, the length goes
        // back to 100.
        std::filesystem::resize_file(path, sizeBefore, missing);
    }
    return failure;
}

bool WriteFlushed(const std::string& path, std::string_view bytes) {
    Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
    if (file.IsOpen() && file.WriteAll(bytes) && file.Flush()) return true;
    const std::error_code reason = LastError();
    // Removes the incomplete file, but leaves alone whatever kept the path from being opened. The
    // reason was saved above, since unlink may change errno.
    if (file.IsOpen()) ::unlink(path.c_str());
    return Fail("write", path, reason);
}

bool Rename(const std::string& from, const std::string& to) {
    if (std::rename(from.c_str(), to.c_str()) == 0) return true;
    // Taken before the message is put together, as that allocates memory and may change errno.
    const std::error_code reason = LastError();
    return Fail("rename", from + " to " + to, reason);
}

bool FlushFolder(const std::string& path) {
    Descriptor folder(path, O_RDONLY | O_DIRECTORY);
    // EINVAL comes from file systems that have nothing to flush for a folder.
    return (folder.IsOpen() && (folder.Flush() || errno == EINVAL)) || Fail("flush", path);
}

std::optional<std::string> SetAside(const std::string& path, std::string_view label) {
    std::string aside = fmt::format("{}.{}", path, label);
    // A rename would replace a file of that name, so the label "old" gives "a.old", then
    // "a.old-2", "a.old-3" and so on.
    for (int number = 2; Exists(aside); ++number) aside = fmt::format("{}.{}-{}", path, label, number);
    if (!Rename(path, aside)) return std::nullopt;
    FlushFolder(FolderOf(path));
    return aside;
}

bool CreateFolder(const std::string& path) {
    std::error_code reason;
    fs::create_directories(path, reason);
    // What counts is that the folder is there afterwards, so one that existed before is a success
    // too.
    return IsFolder(path) || Fail("create the folder", path, reason);
}

bool Remove(const std::string& path) {
    std::error_code reason;
    fs::remove_all(path, reason);
    // Removing what is not there gives no error and so counts as done.
    return !reason || Fail("delete", path, reason);
}

std::vector<Entry> List(const std::string& folder) {
    std::vector<Entry> entries;
    if (!Exists(folder)) return entries;
    std::error_code reason;
    // The forms that take an error code do not throw. A failure ends the loop, and the entries
    // found so far are still returned.
    for (fs::directory_iterator at(folder, reason), end; !reason && at != end; at.increment(reason)) {
        Entry entry{.name = at->path().filename().string(), .path = at->path().string()};
        if (Describe(entry)) entries.push_back(std::move(entry));
    }
    if (reason) Fail("list", folder, reason);
    // The system lists entries in no particular order.
    std::ranges::sort(entries, {}, &Entry::name);
    return entries;
}

std::string FolderOf(const std::string& path) {
    const std::string folder = fs::path(path).parent_path().string();
    // A bare "a.txt" has no parent part, and FlushFolder needs a name that it can open.
    return folder.empty() ? "." : folder;
}

}  // namespace Engine::Files
