#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Game {

/// One save file: its name without folder and ending, and its content.
struct SaveFile {
    std::string name;
    std::string text;
};

/// The folder of save files, in which several files are replaced as one: whenever the process or the power goes, the
/// next start finds all of them old or all of them new. It keeps nothing in memory, and only one thread at a time may
/// work on a folder. Every failure is one console line.
///
/// The new files are written beside the old ones and flushed. Then the list of their names appears in one step; from
/// that moment the save counts. Last they are renamed over the old ones, and the list goes.
class SaveFolder {
public:
    explicit SaveFolder(std::string path) : path_(std::move(path)) {}

    /// False when the files are not in place. The old ones then still count, unless only the renames failed.
    bool Replace(std::span<const SaveFile> files) const;

    /// Ends an interrupted `Replace`: carries out a complete list, and drops new files that have none.
    bool Recover() const;

    /// The file that holds the latest saved content of `name`. It is right even before `Recover`, for a reader that
    /// must leave the folder as it is.
    std::string LatestPathOf(std::string_view name) const;

private:
    std::string PathOf(std::string_view name) const;
    std::string NewPathOf(std::string_view name) const;
    std::string ListPath() const;

    /// The names on a complete list; empty without one. None when there is a list that cannot be read.
    std::optional<std::vector<std::string>> ReadList() const;
    bool WriteNewFiles(std::span<const SaveFile> files) const;
    bool DropList() const;
    bool DropNewFiles() const;

    std::string path_;
};

}  // namespace Game
