#pragma once

#include <cstdint>

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

class Batch;

/// A set of engine layers, one bit each.
using LayerSet = std::uint32_t;
constexpr LayerSet LayerBit(int layer) {
    return LayerSet{1} << layer;
}

/// Looks along z from its object's place, without perspective; z only sorts. It draws when it is the main camera or in
/// the stack (`CameraStack`). Screen points are window pixels from the bottom left corner.
class Camera final : public Component {
public:
    struct Authored {
        float halfHeight = 5.4f;
        LayerSet layers = ~(LayerBit(Layer::UI) | LayerBit(Layer::Effect));
        bool main = false;
        bool stacked = false;  ///< joins the stack, just below the UI, when it is created
        Color background{0, 0, 0, 1};

        static Authored Read(ComponentReader& reader);
    };

    Camera();
    explicit Camera(const Authored& authored) : settings_(authored) {}

    /// In units.
    float HalfHeight() const { return settings_.halfHeight; }
    void SetHalfHeight(float halfHeight) { settings_.halfHeight = halfHeight; }
    LayerSet Layers() const { return settings_.layers; }
    void SetLayers(LayerSet layers) { settings_.layers = layers; }
    /// The colour below everything, while this is the main camera.
    Color Background() const { return settings_.background; }
    void SetBackground(Color color) { settings_.background = color; }

    Vec2 WorldToScreen(Vec3 world) const;
    /// The answer lies in the plane z = 0.
    Vec3 ScreenToWorld(Vec2 screen) const;

    /// Draws the objects of its layers, apart from those below nodes of the UI.
    void Draw(Batch& batch) const;
    void Describe(std::string& out) const override;

private:
    void OnCreated() override;
    Affine WorldToScreenMap() const;

    Authored settings_;
};

}  // namespace Engine
