/*
 * Loads UI packages from bundles into the shared Library and makes widgets and pictures from them
 * by name or address. Adding reads the description files into a Package, attaches the resources
 * and stores it under a new id. Every lookup goes through Find, which gives an empty result for an
 * unknown package, and Build turns a found component file into a widget. Faults in the data are
 * written to the console and do not stop the rest from being made.
 */
#include "engine/ui/Packages.h"

#include "engine/assets/Bundle.h"
#include "engine/base/Console.h"
#include "engine/ui/format/Builder.h"
#include "engine/ui/format/Library.h"

namespace Engine::UI {
namespace {

template <class T>
Found<T> Find(Library::Items<T> items, std::string_view packageName, std::string_view name) {
    const Package* package = Library::Instance().Named(packageName);
    return package ? Library::Instance().In(*package, items, name) : Found<T>();
}

template <class T>
Found<T> Find(Library::Items<T> items, std::string_view address) {
    if (!address.starts_with(Packages::AddressPrefix)) return {};
    address.remove_prefix(Packages::AddressPrefix.size());
    const std::size_t slash = address.find('/');
    return slash == address.npos ? Found<T>() : Find(items, address.substr(0, slash), address.substr(slash + 1));
}

void WriteFirstProblem(const DataReport& report) {
    // Reads the first problem unchecked, so the report must hold at least one.
    Console::Error("{}:{}: {}", report.file, report.problems[0].line, report.problems[0].text);
}

/// What can be made of a faulty file is still made: a panel that lacks a picture is better than none.
Ref<Widget> Build(Found<Package::File> file) {
    if (!file) return nullptr;
    Builder builder;
    const Ref<Widget> made = builder.Build(file);
    // Of all faulty files only the first is reported, and what was built is returned all the same.
    if (const auto faulty = builder.FaultyFiles(); !faulty.empty()) WriteFirstProblem(faulty.front());
    return made;
}

}  // namespace

std::optional<int> Packages::Add(const std::shared_ptr<Bundle>& description, const std::shared_ptr<Bundle>& resources) {
    Package package;
    // Without a description there are no paths, the package stays unnamed and the check after the
    // loop rejects it.
    for (const std::string& path : description ? description->Paths(DataAsset::Kind) : std::vector<std::string>()) {
        if (!path.ends_with(Package::ManifestEnding) && !path.ends_with(Package::ComponentEnding)) continue;
        DataReport report{.file = path};
        // The files all add to one package, and its name has to come from one of them.
        if (const auto data = description->Load<DataAsset>(path)) package.AddFile(data->Root(), report);
        if (!report.problems.empty()) WriteFirstProblem(report);
    }
    if (package.name.empty()) {
        Console::Error("The bundle \"{}\" holds no UI package", description ? description->Name() : "");
        return std::nullopt;
    }
    // Pictures are listed by path now and loaded only when asked for. The function stored for that
    // shares ownership of the bundle, which therefore lives at least as long as the package.
    if (resources) {
        for (const std::string& path : resources->Paths(Picture::Kind)) package.AddPicture(path);
        package.loadPicture = [resources](const std::string& path) {
            const auto picture = resources->Load<Picture>(path);
            return picture ? std::optional(SlicedPicture::Of(*picture)) : std::nullopt;
        };
    }
    return Add(std::move(package));
}

int Packages::Add(Package package) {
    Library& library = Library::Instance();
    // A package of the same name is replaced. The new one gets a fresh id, so removing by the old
    // id afterwards does nothing.
    std::erase_if(library.packages, [&](const auto& loaded) { return loaded.second.name == package.name; });
    library.packages.emplace(++library.lastId, std::move(package));
    return library.lastId;
}

void Packages::Remove(int id) {
    Library::Instance().packages.erase(id);
}

void Packages::RemoveAll() {
    Library::Instance().packages.clear();
}

bool Packages::Has(std::string_view name) {
    return Library::Instance().Named(name) != nullptr;
}

const std::string& Packages::Branch() {
    return Library::Instance().branch;
}

void Packages::SetBranch(std::string branch) {
    Library::Instance().branch = std::move(branch);
}

Ref<Widget> Packages::Create(std::string_view package, std::string_view component) {
    const auto file = Find(&Package::components, package, component);
    // These checks only choose the message; Build returns null for an empty result in either case.
    if (!Has(package)) {
        Console::Error("\"{}\" cannot be created: the UI package \"{}\" is not loaded", component, package);
    } else if (!file) {
        Console::Error("The UI package \"{}\" has no component \"{}\"", package, component);
    }
    return Build(file);
}

Ref<Widget> Packages::CreateAt(std::string_view address) {
    // An address that finds nothing gives null without a message, so callers such as Loader and
    // List write their own.
    return Build(Find(&Package::components, address));
}

std::optional<SlicedPicture> Packages::FindPicture(std::string_view address) {
    const auto path = Find(&Package::picturePaths, address);
    // An item with an empty path counts as not found, and its package is not asked to load
    // anything.
    return path && !path.item->empty() ? path.package->loadPicture(*path.item) : std::nullopt;
}

}  // namespace Engine::UI
