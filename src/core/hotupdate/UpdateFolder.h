#pragma once

#include <string>

#include "core/hotupdate/Verifier.h"

namespace Game::inline Core::inline HotUpdate {

/// Where updates live in the data folder. Files are collected in "update/next", which the game never reads; once all
/// are there it is sealed, and the next start makes it "update/current". So a run sees one whole set of bundles,
/// however a download ends. A plain value: copies may work on any thread.
class UpdateFolder {
public:
    /// For this run's data and content folders.
    UpdateFolder();

    /// Before the first bundle is opened: a sealed update takes over, and the current one counts before the shipped
    /// content. One that was made for other shipped content, or that has a damaged file, is deleted. Main thread only.
    void Activate() const;

    /// Deletes the current update, so that the shipped content counts again. False when there was none.
    bool Drop() const;

    /// Where the files are collected.
    std::string NextFiles() const;
    /// Whether the game runs on exactly these files already.
    bool IsInUse(const Verifier& list) const;
    /// Gets hold of a file without the network: it is shipped, collected already, or part of the current update.
    bool TakeLocal(const Verifier::File& file) const;
    /// Whether the collected file has its digest; if not, it is deleted.
    bool Check(const Verifier::File& file) const;

    bool Unseal() const;
    /// Deletes what the list doesn't name, and marks the rest as whole.
    bool Seal(const Verifier& list) const;
    void DiscardNext() const;

private:
    std::string ShippedStamp() const;
    bool IsCurrentWhole() const;

    std::string shipped_;
    std::string current_;
    std::string next_;
};

}  // namespace Game::inline Core::inline HotUpdate
