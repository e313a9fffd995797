/*
 * Moves an update through its two folders and judges each file by its MD5 digest. Collecting
 * starts with `Unseal`, goes on with `TakeLocal` and `Check` file by file, and ends with `Seal`,
 * which writes the seal last. `Activate` acts on that seal at a later start: it renames the
 * folder, verifies it and points the bundles at it.
 */
#include "core/hotupdate/UpdateFolder.h"

#include <algorithm>

#include "core/defines/ResSystemDefine.h"
#include "core/hotupdate/MD5Helper.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"

namespace Game::inline Core::inline HotUpdate {
namespace {

std::string FilesOf(const std::string& update) {
    return update + "/files";
}

/// Exists only in a whole update, and names the shipped content that it completes.
std::string SealOf(const std::string& update) {
    return update + "/seal";
}

/// The seal goes first: an update that is half deleted must not look whole.
bool Remove(const std::string& update) {
    return Files::Remove(SealOf(update)) && Files::Remove(update);
}

// A file that can't be read yields no digest, and an empty optional equals no string, so it counts
// as not held.
bool Holds(const std::string& folder, const Verifier::File& file) {
    return MD5Helper::GetMD5Code(folder + "/" + file.name) == file.digest;
}

// `prefix` rebuilds the listed name on the way down: "a" in the subfolder "ui" is looked up as
// "ui/a". The first deletion that fails ends the walk, and `Seal` then fails too.
bool RemoveUnlisted(const std::string& folder, const std::string& prefix, const Verifier& list) {
    return std::ranges::all_of(Files::List(folder), [&](const Files::Entry& entry) {
        if (entry.isFolder) return RemoveUnlisted(entry.path, prefix + entry.name + "/", list);
        return std::ranges::count(list.files, prefix + entry.name, &Verifier::File::name) > 0 ||
               Files::Remove(entry.path);
    });
}

}  // namespace

UpdateFolder::UpdateFolder()
    : shipped_(ResSystemDefine::BUNDLE_TARGET_PATH()),
      current_(Folders::Data() + "/update/current"),
      next_(Folders::Data() + "/update/next") {}

void UpdateFolder::Activate() const {
    // The old update must go before the rename. If it can't be deleted, the sealed one stays where
    // it is.
    if (Files::Exists(SealOf(next_)) && Remove(current_)) Files::Rename(next_, current_);
    if (!Files::Exists(current_)) return;
    // The stamp is compared first, so an update for other shipped content is rejected without
    // hashing its files.
    if (Files::Read(SealOf(current_)) == ShippedStamp() && IsCurrentWhole()) {
        Bundle::SetUpdateFolder(FilesOf(current_));
    } else {
        Remove(current_);
    }
}

bool UpdateFolder::Drop() const {
    if (!Files::Exists(current_)) return false;
    Bundle::SetUpdateFolder({});
    Remove(current_);
    return true;
}

std::string UpdateFolder::NextFiles() const {
    return FilesOf(next_);
}

bool UpdateFolder::IsInUse(const Verifier& list) const {
    const std::string updated = FilesOf(current_);
    return std::ranges::all_of(list.files, [&](const Verifier::File& file) {
        // A copy in the update hides the shipped one, so a wrong copy there answers false even if
        // the shipped file would match.
        return Holds(Files::Exists(updated + "/" + file.name) ? updated : shipped_, file);
    });
}

bool UpdateFolder::TakeLocal(const Verifier::File& file) const {
    const std::string path = NextFiles() + "/" + file.name;
    // A shipped file needs no copy, and an older one collected under its name would hide it.
    if (Holds(shipped_, file)) return Files::Remove(path);
    if (Holds(NextFiles(), file)) return true;
    if (!Holds(FilesOf(current_), file)) return false;
    const std::optional<std::string> bytes = Files::Read(FilesOf(current_) + "/" + file.name);
    return bytes && Files::CreateFolder(Files::FolderOf(path)) && Files::Write(path, *bytes);
}

bool UpdateFolder::Check(const Verifier::File& file) const {
    if (Holds(NextFiles(), file)) return true;
    Files::Remove(NextFiles() + "/" + file.name);
    return false;
}

// The seal has to go before any file changes, or `Activate` could take over a half collected set.
bool UpdateFolder::Unseal() const {
    return Files::CreateFolder(NextFiles()) && Files::Remove(SealOf(next_));
}

// The list is written after the clean-up, which would delete it as unlisted.
bool UpdateFolder::Seal(const Verifier& list) const {
    return RemoveUnlisted(NextFiles(), "", list) &&
           Files::Write(NextFiles() + "/" + ResSystemDefine::VERIFIED_FILE_NAME, list.Text()) &&
           Files::Write(SealOf(next_), ShippedStamp());
}

void UpdateFolder::DiscardNext() const {
    Remove(next_);
}

/// A disk may damage a file later. Only the whole update may go then, as its other files need not fit the shipped one.
bool UpdateFolder::IsCurrentWhole() const {
    const std::string files = FilesOf(current_);
    const auto text = Files::Read(files + "/" + ResSystemDefine::VERIFIED_FILE_NAME);
    // A listed file that is absent is no damage: `TakeLocal` leaves out what the shipped content
    // already holds.
    const auto damaged = [&](const Verifier::File& file) {
        return Files::Exists(files + "/" + file.name) && !Holds(files, file);
    };
    if (text && std::ranges::none_of(Verifier::Parse(*text).files, damaged)) return true;
    Console::Warning("The downloaded update in {} is damaged, and dropped", current_);
    return false;
}

std::string UpdateFolder::ShippedStamp() const {
    return MD5Helper::GetMD5Code(shipped_ + "/" + ResSystemDefine::VERIFIED_FILE_NAME).value_or("");
}

}  // namespace Game::inline Core::inline HotUpdate
