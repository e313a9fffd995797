#pragma once

#include <map>
#include <string>

#include "engine/base/PerRun.h"
#include "engine/ui/format/Package.h"

namespace Engine::UI {

/// An item together with the package that holds it.
template <class T>
struct Found {
    const Package* package = nullptr;
    const T* item = nullptr;

    explicit operator bool() const { return item != nullptr; }
};

/// The packages of the run and the branch: what stands behind `Packages`.
struct Library {
    template <class T>
    using Items = Package::ByName<T> Package::*;

    static Library& Instance() { return PerRun<Library>(); }

    const Package* Named(std::string_view name) const {
        for (const auto& [id, package] : packages) {
            if (package.name == name) return &package;
        }
        return nullptr;
    }

    /// The branch's version where there is one.
    template <class T>
    Found<T> In(const Package& package, Items<T> items, std::string_view name) const {
        const auto& all = package.*items;
        Found<T> found;
        for (auto item = all.lower_bound(name); item != all.end() && item->first.starts_with(name); ++item) {
            const std::string_view rest = std::string_view(item->first).substr(name.size());
            if (rest.empty() || (rest[0] == '.' && rest.substr(1) == branch)) found = {&package, &item->second};
        }
        return found;
    }

    /// What a file of `from` means by a name: an item of its own package, else of a shared one.
    template <class T>
    Found<T> SeenFrom(const Package& from, Items<T> items, std::string_view name) const {
        Found<T> found = In(from, items, name);
        for (auto other = packages.begin(); !found && other != packages.end(); ++other) {
            if (other->second.shared) found = In(other->second, items, name);
        }
        return found;
    }

    std::map<int, Package> packages;
    int lastId = 0;
    std::string branch = "tc";
};

}  // namespace Engine::UI
