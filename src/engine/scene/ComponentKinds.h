#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/Bundle.h"
#include "engine/assets/NodeReader.h"
#include "engine/scene/Component.h"

namespace Engine {

/// The content build only checks a file; the game also loads the assets that it names.
enum class Reading { Check, Load };

/// Reads the element of one component in a template or scene.
class ComponentReader : public NodeReader {
public:
    ComponentReader(const DataNode& node, DataReport& report, Reading reading)
        : NodeReader(node, report), reading_(reading) {}

    /// The asset that an attribute names; none when it is absent, and while the file is only checked.
    template <class T>
    std::shared_ptr<T> Link(std::string_view attribute) {
        return Fetch<T>(AssetPath(attribute, T::Kind));
    }
    /// The same for a list of paths.
    template <class T>
    std::vector<std::shared_ptr<T>> Links(std::string_view attribute) {
        std::vector<std::shared_ptr<T>> assets;
        for (const std::string& path : Words(attribute)) assets.push_back(Fetch<T>(LinkTo(path, T::Kind)));
        return assets;
    }
    /// A reader for an element inside the component's.
    ComponentReader For(const DataNode& child) const { return {child, Report(), reading_}; }
    /// For a tag that nobody has registered. The content build does not know the game's classes, which have a capital
    /// letter: they are checked when the game loads the file.
    void PassUnknownKind();

private:
    template <class T>
    std::shared_ptr<T> Fetch(const std::string& path) const {
        return reading_ == Reading::Load && !path.empty() ? Bundle::Find<T>(path) : nullptr;
    }

    Reading reading_;
};

/// The components that templates and scenes can name, by their tag. The engine's own have lower-case tags; the game
/// adds its classes under their names, in each run before the first scene is loaded.
namespace ComponentKinds {

/// Makes the component for one copy of a template.
using Maker = std::function<Own<Component>()>;
using Reader = Maker (*)(ComponentReader&);

void Register(std::string tag, Reader reader);
/// `nullptr` for an unknown tag.
Reader Find(std::string_view tag);

/// A class with authored fields has a record `Authored` with `static Authored Read(ComponentReader&)`, and a
/// constructor that takes one. The record is read once for all copies.
template <std::derived_from<Component> T>
Maker ReaderOf(ComponentReader& reader) {
    if constexpr (requires { typename T::Authored; }) {
        return [authored = T::Authored::Read(reader)] { return MakeOwn<T>(authored); };
    } else {
        return [] { return MakeOwn<T>(); };
    }
}

/// `Register<GameLoop>("GameLoop")`
template <std::derived_from<Component> T>
void Register(std::string tag) {
    Register(std::move(tag), ReaderOf<T>);
}

}  // namespace ComponentKinds

}  // namespace Engine
