#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace Engine {

class Batch;
struct PictureRegion;

/// By id. Back to front they are GrassLand, Behind, Default, Middle, AdvanceBehind, Forward.
enum class SortingLayer { Default = 0, GrassLand = 1, Behind = 2, Middle = 3, AdvanceBehind = 4, Forward = 5 };

std::optional<SortingLayer> FindSortingLayer(std::string_view name);
std::string_view NameOf(SortingLayer layer);

/// What every renderer has, and a template may author.
struct RendererLook {
    Color color;
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    bool shown = true;
    bool additive = false;  ///< adds its light to what lies behind

    static RendererLook Read(ComponentReader& reader);
};

/// Where and how a renderer is asked to draw.
struct DrawPlace {
    Affine localToTarget;  ///< from the object's own units, y up, to the batch's coordinates
    Affine worldToTarget;
    Color tint;  ///< the renderer's colour times the alpha of the UI around it
};

/// A component that draws. Renderers are sorted by layer, then order in the layer, then far to near, then scene order.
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

    /// Changes nothing of the game's state.
    virtual void Draw(Batch& batch, const DrawPlace& place) const = 0;
    void Describe(std::string& out) const override;

protected:
    explicit Renderer(const RendererLook& look = {}) : look_(look) {}

    static constexpr Affine PixelsToUnits = Affine::Scaling({1 / PixelsPerUnit, 1 / PixelsPerUnit});

    /// Every picture of a renderer goes this way. `toTarget` maps its pixels, with the pivot at zero and y up.
    void AddPicture(Batch& batch, const PictureRegion& picture, Vec2 pivot, const Affine& toTarget, Color tint,
                    bool additive = false) const;

private:
    const Renderer* AsRenderer() const final { return this; }

    RendererLook look_;
};

}  // namespace Engine
