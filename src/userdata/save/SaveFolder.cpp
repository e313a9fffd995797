#include "userdata/save/SaveFolder.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/Prelude.h"
#include "engine/io/Files.h"

namespace Game {
namespace {

constexpr std::string_view NewEnding = ".json.new";
constexpr std::string_view ListEnd = ".\n";

/// A name from the list becomes part of a path, so it may be nothing but a name.
bool IsPlainName(std::string_view name) {
    const auto isPlain = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    };
    return !name.empty() && std::ranges::all_of(name, isPlain);
}

/// One name to a line, then a line with a full stop. Anything else is no list.
std::vector<std::string> ParseList(std::string_view text) {
    std::vector<std::string> names;
    while (text != ListEnd) {
        const size_t lineEnd = text.find('\n');
        if (lineEnd == std::string_view::npos || !IsPlainName(text.substr(0, lineEnd))) return {};
        names.emplace_back(text.substr(0, lineEnd));
        text.remove_prefix(lineEnd + 1);
    }
    return names;
}

std::string FormatList(std::span<const SaveFile> files) {
    std::string text;
    for (const SaveFile& file : files) text += file.name + '\n';
    return text += ListEnd;
}

}  // namespace

bool SaveFolder::Replace(std::span<const SaveFile> files) const {
    // A list left by an earlier failure would vouch for the files that are about to be half written.
    if (!Files::CreateFolder(path_) || !Recover()) return false;

    if (!WriteNewFiles(files) || !Files::Write(ListPath(), FormatList(files))) {
        DropNewFiles();
        return false;
    }
    return Recover();
}

bool SaveFolder::Recover() const {
    const auto names = ReadList();
    if (!names) return false;

    for (const std::string& name : *names) {
        // One that is missing was renamed before the interruption.
        if (!Files::IsMissing(NewPathOf(name)) && !Files::Rename(NewPathOf(name), PathOf(name))) return false;
    }
    return DropList() && DropNewFiles();
}

std::string SaveFolder::LatestPathOf(std::string_view name) const {
    if (!Files::IsMissing(NewPathOf(name))) {
        const auto names = ReadList();
        if (names && std::ranges::find(*names, name) != names->end()) return NewPathOf(name);
    }
    return PathOf(name);
}

std::string SaveFolder::PathOf(std::string_view name) const {
    return fmt::format("{}/{}.json", path_, name);
}

std::string SaveFolder::NewPathOf(std::string_view name) const {
    return fmt::format("{}/{}{}", path_, name, NewEnding);
}

std::string SaveFolder::ListPath() const {
    return path_ + "/replace.list";
}

std::optional<std::vector<std::string>> SaveFolder::ReadList() const {
    if (Files::IsMissing(ListPath())) return std::vector<std::string>();
    const auto text = Files::Read(ListPath());
    if (!text) return std::nullopt;
    return ParseList(*text);
}

bool SaveFolder::WriteNewFiles(std::span<const SaveFile> files) const {
    const auto write = [this](const SaveFile& file) { return Files::WriteFlushed(NewPathOf(file.name), file.text); };
    return std::ranges::all_of(files, write) && Files::FlushFolder(path_);
}

bool SaveFolder::DropList() const {
    if (Files::IsMissing(ListPath())) return true;
    // A disk may reorder changes of names. It must have the renames before the list goes, and must know that the list
    // has gone before the next new file appears.
    return Files::FlushFolder(path_) && Files::Remove(ListPath()) && Files::FlushFolder(path_);
}

bool SaveFolder::DropNewFiles() const {
    bool allGone = true;
    for (const Files::Entry& entry : Files::List(path_)) {
        const bool isHalfWrittenList = entry.path.starts_with(ListPath() + ".");
        if (entry.name.ends_with(NewEnding) || isHalfWrittenList) allGone &= Files::Remove(entry.path);
    }
    return allGone;
}

}  // namespace Game
