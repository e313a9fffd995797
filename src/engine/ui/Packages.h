#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/SlicedPicture.h"
#include "engine/ui/Widget.h"

namespace Engine {
class Bundle;
}

namespace Engine::UI {

struct Package;

/// The loaded UI packages: named sets of components and pictures, each authored in one folder (docs/content/panels.md).
/// What has been made from a package keeps its pictures after the package has gone.
namespace Packages {

inline constexpr std::string_view AddressPrefix = "ui://";

/// Answers the package's id; none, with a console line, when the bundles hold no package. One of the same name is
/// replaced. The bundles are never closed from here.
std::optional<int> Add(const std::shared_ptr<Bundle>& description, const std::shared_ptr<Bundle>& resources);
/// For the content build and tests.
int Add(Package package);
void Remove(int id);
void RemoveAll();
bool Has(std::string_view name);

/// "tc" or "en". Later creations and look-ups take the branch's version; what is shown stays.
const std::string& Branch();
void SetBranch(std::string branch);

/// A new object without a parent. None, with a console line, when the package or the component is missing.
Ref<Widget> Create(std::string_view package, std::string_view component);
/// The same for a class; an object of another class is disposed again.
template <class T>
Ref<T> Create(std::string_view package, std::string_view component) {
    const Ref<Widget> made = Create(package, component);
    if (made && !made.As<T>()) made->Dispose();
    return made.As<T>();
}

// By an address, "ui://Package/Item"; none, silently, when it names no such thing.

std::optional<SlicedPicture> FindPicture(std::string_view address);
Ref<Widget> CreateAt(std::string_view address);

}  // namespace Packages

}  // namespace Engine::UI
