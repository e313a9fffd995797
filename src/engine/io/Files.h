#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

/// Whole files and folders, by their full path. Nothing here throws or keeps state, so any thread may call it.
/// Every failure writes one console line with the path and the reason; asking for what does not exist is no failure.
namespace Engine::Files {

/// A file or a folder.
bool Exists(const std::string& path);
bool IsFolder(const std::string& path);
/// Surely not there. What the system will not tell about neither exists nor is missing: ask this before taking a place
/// for empty.
bool IsMissing(const std::string& path);
/// Whether files may be read, made and renamed in a folder; a console line says why not. A full disk is no reason.
bool CheckWritable(const std::string& folder);

/// The bytes of a file; none when it is missing (silently) or cannot be read.
std::optional<std::string> Read(const std::string& path);

/// Replaces or creates a file, all or nothing: after a failure, a kill or a power cut it is the old or the new one.
/// Two threads must not write the same path at once.
bool Write(const std::string& path, std::string_view bytes);

/// Adds to the end of a file, which is created if need be. It does not wait for the disk.
/// All or nothing, and without a console line: it is for the files that take down what happens.
std::error_code AppendQuietly(const std::string& path, std::string_view bytes);

/// The three steps of `Write`, for replacing several files together. This one writes exactly `path` and waits until
/// the disk has it; after a failure the file is gone.
bool WriteFlushed(const std::string& path, std::string_view bytes);
/// Moves a file or folder in one step, over the file at `to` if there is one.
bool Rename(const std::string& from, const std::string& to);
/// Waits until the disk knows the names that were made, changed and removed in a folder.
bool FlushFolder(const std::string& path);

/// Renames a file or folder that cannot be used to "<path>.<label>", or "<path>.<label>-2" and so on when that is
/// taken, and answers the new path. Nothing is ever overwritten.
std::optional<std::string> SetAside(const std::string& path, std::string_view label = "unreadable");

/// Creates a folder with its parents; true when it stands afterwards.
bool CreateFolder(const std::string& path);
/// Deletes a file, or a folder with its contents; true when it is gone afterwards.
bool Remove(const std::string& path);

struct Entry {
    std::string name;
    std::string path;
    bool isFolder = false;
    int64_t size = 0;
    /// Unix milliseconds; the time of the last change where the system keeps no time of creation.
    double createdAt = 0;
};

/// What lies directly in a folder, sorted by name; nothing for a missing folder.
std::vector<Entry> List(const std::string& folder);

/// The path without its last name: "a/b" for "a/b/c", "." for "c".
std::string FolderOf(const std::string& path);

}  // namespace Engine::Files
