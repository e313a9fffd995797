/*
 * Holds the look that renderers share, reads it from authored data and applies it to the pictures
 * that go to the batch. An effect's name is resolved to a pointer to a field of the look, so
 * testing, reading and setting an effect go through the same lookup. The effect "tile" indexes two
 * separate lists, pictures in TileOr and colours in AddPicture, and each falls back by itself when
 * the index is beyond its end.
 */
#include "engine/scene/Renderer.h"

#include <array>

#include "engine/assets/Sprite.h"
#include "engine/base/Console.h"
#include "engine/render/Batch.h"
#include "engine/scene/ComponentKinds.h"

namespace Engine {
namespace {

// The place in this array is the id, so the order must match the values of SortingLayer; names are
// cast to and from ids by it.
constexpr std::array<std::string_view, 6> NamesById{"Default", "GrassLand",     "Behind",
                                                    "Middle",  "AdvanceBehind", "Forward"};

std::shared_ptr<const Tiles> ReadTiles(ComponentReader& reader) {
    Tiles tiles{reader.Links<Sprite>("tiles")};
    for (const std::string& word : reader.Words("tileColors")) {
        const auto color = ParseColour(word);
        if (!color) reader.Problem(fmt::format("tileColors: \"{}\" is no colour", word));
        // A word that can't be parsed still takes a place, so the colours after it keep their
        // index.
        tiles.colors.push_back(color.value_or(Color()));
    }
    // No lists at all give a null pointer, by which FindEffect tells that this renderer lacks the
    // effect "tile".
    return tiles.pictures.empty() && tiles.colors.empty() ? nullptr : std::make_shared<Tiles>(std::move(tiles));
}

template <class T>
const T& Chosen(const std::vector<T>& all, float tile, const T& usual) {
    // The range is tested as a float, before the cast, since casting a negative or huge value
    // would be undefined; NaN fails the test too. With three entries 2.9 chooses the last one,
    // while 3 and -1 give the usual.
    return tile >= 0 && tile < static_cast<float>(all.size()) ? all[static_cast<std::size_t>(tile)] : usual;
}

}  // namespace

std::optional<SortingLayer> FindSortingLayer(std::string_view name) {
    for (std::size_t id = 0; id < NamesById.size(); ++id) {
        if (NamesById[id] == name) return static_cast<SortingLayer>(id);
    }
    return std::nullopt;
}

std::string_view NameOf(SortingLayer layer) {
    // Throws std::out_of_range for a value that is none of the six layers.
    return NamesById.at(static_cast<std::size_t>(layer));
}

RendererLook RendererLook::Read(ComponentReader& reader) {
    return {.color = reader.Colour("color"),
            .layer = static_cast<SortingLayer>(reader.ChoiceIndex("sorting", NamesById).value_or(0)),
            .order = reader.Integer("order"),
            .shown = reader.Flag("shown", true),
            .tiles = ReadTiles(reader),
            .tile = static_cast<float>(reader.Integer("tile")),
            .brightness = reader.Number("brightness", 1)};
}

float RendererLook::* Renderer::FindEffect(std::string_view name) const {
    if (name == MaterialEffect::Tile) return look_.tiles ? &RendererLook::tile : nullptr;
    if (name == MaterialEffect::FillPhase) return &RendererLook::fillPhase;
    return name == MaterialEffect::Brightness ? &RendererLook::brightness : nullptr;
}

float Renderer::Effect(std::string_view name) const {
    const auto effect = FindEffect(name);
    return effect ? look_.*effect : 0;
}

void Renderer::SetEffect(std::string_view name, float value) {
    if (const auto effect = FindEffect(name)) look_.*effect = value;
}

const Sprite* Renderer::TileOr(const std::shared_ptr<Sprite>& usual) const {
    return (look_.tiles ? Chosen(look_.tiles->pictures, look_.tile, usual) : usual).get();
}

void Renderer::AddPicture(Batch& batch, const DrawPlace& place, const PictureRegion& picture, Vec2 pivot,
                          const Affine& toTarget, Color color) const {
    Color tint = place.tint * color;
    // Chosen may return a reference to the temporary default colour, so its result has to be used
    // within this statement.
    if (look_.tiles) tint = tint * Chosen(look_.tiles->colors, look_.tile, Color());
    // The alpha is tested after all factors are in, so a renderer faded out by the UI around it or
    // by its tile colour adds nothing to the batch.
    if (!picture.texture || tint.a <= 0) return;
    // Starts at the upper left corner and runs down by a negative height, as y points up. A
    // picture of 40 by 30 with the pivot (10, 20) starts at (-10, 20) and ends at (30, -10).
    const Rect area{-pivot.x, pivot.y, picture.size.x, -picture.size.y};
    batch.Add(
        picture.texture, toTarget, area, picture.uv,
        {.tint = tint, .flash = look_.fillPhase, .brightness = look_.brightness, .grey = place.greyed ? 1.0f : 0.0f});
}

void Renderer::SetSortingLayer(std::string_view name) {
    const auto layer = FindSortingLayer(name);
    if (!layer) return Console::Error("There is no sorting layer \"{}\"", name);
    SetSortingLayer(*layer);
}

void Renderer::SetSortingLayer(int id) {
    if (id < 0 || id >= std::ssize(NamesById)) return Console::Error("There is no sorting layer {}", id);
    // The cast selects the overload for the enum; a plain int would call this method again without
    // end.
    SetSortingLayer(static_cast<SortingLayer>(id));
}

void Renderer::Describe(std::string& out) const {
    const Color c = look_.color;
    out += fmt::format(" color {} {} {} {} sorted {} {}{}", c.r, c.g, c.b, c.a, NameOf(look_.layer), look_.order,
                       look_.shown ? "" : " hidden");
    if (look_.tiles) out += fmt::format(" tile {}", look_.tile);
}

}  // namespace Engine
