#include "engine/scene/Renderer.h"

#include <array>

#include "engine/base/Console.h"

namespace Engine {
namespace {

constexpr std::array<std::string_view, 6> NamesById{"Default", "GrassLand",     "Behind",
                                                    "Middle",  "AdvanceBehind", "Forward"};

}  // namespace

std::optional<SortingLayer> FindSortingLayer(std::string_view name) {
    for (std::size_t id = 0; id < NamesById.size(); ++id) {
        if (NamesById[id] == name) return static_cast<SortingLayer>(id);
    }
    return std::nullopt;
}

std::string_view NameOf(SortingLayer layer) {
    return NamesById.at(static_cast<std::size_t>(layer));
}

void Renderer::SetSortingLayer(std::string_view name) {
    const auto layer = FindSortingLayer(name);
    if (!layer) return Console::Error("There is no sorting layer \"{}\"", name);
    SetSortingLayer(*layer);
}

void Renderer::SetSortingLayer(int id) {
    if (id < 0 || id >= std::ssize(NamesById)) return Console::Error("There is no sorting layer {}", id);
    SetSortingLayer(static_cast<SortingLayer>(id));
}

void Renderer::Describe(std::string& out) const {
    const Color c = look_.color;
    out += fmt::format(" color {} {} {} {} sorted {} {}{}", c.r, c.g, c.b, c.a, NameOf(look_.layer), look_.order,
                       look_.shown ? "" : " hidden");
}

}  // namespace Engine
