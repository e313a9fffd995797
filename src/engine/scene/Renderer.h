#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Engine {

class Batch;
class Sprite;
struct PictureRegion;

/// By id. Back to front they are GrassLand, Behind, Default, Middle, AdvanceBehind, Forward.
enum class SortingLayer { Default = 0, GrassLand = 1, Behind = 2, Middle = 3, AdvanceBehind = 4, Forward = 5 };

std::optional<SortingLayer> FindSortingLayer(std::string_view name);
std::string_view NameOf(SortingLayer layer);

/// The names of the material effects.
namespace MaterialEffect {
/// A whole number from 0 that chooses among the pictures and colours of a renderer that was authored with some.
inline constexpr std::string_view Tile = "tile";
/// 0 to 1, towards white.
inline constexpr std::string_view FillPhase = "_FillPhase";
/// A factor of the colour that may exceed 1: 1.15 is brighter.
inline constexpr std::string_view Brightness = "brightness";
}  // namespace MaterialEffect

/// What the effect "tile" chooses among. Beyond the end of either list the renderer's own picture or colour stays.
struct Tiles {
    std::vector<std::shared_ptr<Sprite>> pictures;
    std::vector<Color> colors;
};

/// What every renderer has, and a template may author.
struct RendererLook {
    Color color;
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    bool shown = true;
    bool alwaysOnTop = false;
    std::shared_ptr<const Tiles> tiles;
    float tile = 0, fillPhase = 0, brightness = 1;

    static RendererLook Read(ComponentReader& reader);
};

/// Where and how a renderer is asked to draw.
struct DrawPlace {
    Affine localToTarget;  ///< from the object's own units, y up, to the batch's coordinates
    Affine worldToTarget;
    Color tint;           ///< the renderer's colour times the alpha of the UI around it
    bool greyed = false;  ///< by the UI around it
};

/// A component that draws. Renderers are sorted by layer, then order in the layer, then far to near, then scene order.
/// Those on the engine layer "WorldTop" come after all others, and those that are always on top last.
class Renderer : public Component {
public:
    Color GetColor() const { return look_.color; }
    void SetColor(Color color) { look_.color = color; }
    float Alpha() const { return look_.color.a; }
    void SetAlpha(float alpha) { look_.color.a = alpha; }

    /// Apart from the object's active flag: a hidden renderer goes on animating.
    bool IsShown() const { return look_.shown; }
    void SetShown(bool shown) { look_.shown = shown; }

    SortingLayer GetSortingLayer() const { return look_.layer; }
    void SetSortingLayer(SortingLayer layer) { look_.layer = layer; }
    /// An unknown name or id changes nothing and writes a console line.
    void SetSortingLayer(std::string_view name);
    void SetSortingLayer(int id);
    int SortingOrder() const { return look_.order; }
    void SetSortingOrder(int order) { look_.order = order; }

    /// In front of everything else of its camera.
    bool IsAlwaysOnTop() const { return look_.alwaysOnTop; }
    void SetAlwaysOnTop(bool onTop) { look_.alwaysOnTop = onTop; }

    /// By the names in `MaterialEffect`. One that this renderer lacks reads as 0, and setting it changes nothing.
    bool HasEffect(std::string_view name) const { return FindEffect(name) != nullptr; }
    float Effect(std::string_view name) const;
    void SetEffect(std::string_view name, float value);
    void SetTile(int tile) { SetEffect(MaterialEffect::Tile, static_cast<float>(tile)); }

    /// The box round what it shows at rest, in its object's units: (x, y) is the lower left corner.
    virtual Rect Bounds() const { return {}; }
    /// Changes nothing of the game's state.
    virtual void Draw(Batch& batch, const DrawPlace& place) const = 0;
    void Describe(std::string& out) const override;

protected:
    explicit Renderer(const RendererLook& look = {}) : look_(look) {}

    static constexpr Affine PixelsToUnits = Affine::Scaling({1 / PixelsPerUnit, 1 / PixelsPerUnit});

    /// The picture that "tile" chooses, else `usual`.
    const Sprite* TileOr(const std::shared_ptr<Sprite>& usual) const;
    /// Every picture of a renderer goes this way. `toTarget` maps its pixels, with the pivot at zero and y up.
    void AddPicture(Batch& batch, const DrawPlace& place, const PictureRegion& picture, Vec2 pivot,
                    const Affine& toTarget, Color color = {}) const;

private:
    const Renderer* AsRenderer() const final { return this; }
    float RendererLook::* FindEffect(std::string_view name) const;

    RendererLook look_;
};

}  // namespace Engine
