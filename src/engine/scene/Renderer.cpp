#include "engine/scene/Renderer.h"

#include <array>

#include "engine/assets/Sprite.h"
#include "engine/base/Console.h"
#include "engine/render/Batch.h"
#include "engine/scene/ComponentKinds.h"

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

RendererLook RendererLook::Read(ComponentReader& reader) {
    return {.color = reader.Colour("color"),
            .layer = static_cast<SortingLayer>(reader.ChoiceIndex("sorting", NamesById).value_or(0)),
            .order = reader.Integer("order"),
            .shown = reader.Flag("shown", true),
            .additive = reader.Flag("additive")};
}

void Renderer::AddPicture(Batch& batch, const PictureRegion& picture, Vec2 pivot, const Affine& toTarget, Color tint,
                          bool additive) const {
    if (!picture.texture || tint.a <= 0) return;
    const Rect area{-pivot.x, pivot.y, picture.size.x, -picture.size.y};
    batch.Add(picture.texture, toTarget, area, picture.uv, {.tint = tint, .additive = additive || look_.additive});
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
