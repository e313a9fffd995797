#pragma once

#include <optional>

#include "engine/scene/Camera.h"

namespace Engine {

/// A rectangle in its object's own units by which the object can be picked, while the object is active and the box
/// enabled. Without a size it is the box round what the first renderer on or below the object shows.
class Box : public Component {
public:
    struct Authored {
        std::optional<Vec2> size;
        Vec2 offset;  ///< of its centre

        static Authored Read(ComponentReader& reader);
    };

    Vec2 Size() const { return Area().Size(); }
    void SetSize(Vec2 size) { shape_.size = size; }
    /// (x, y) is its lower left corner.
    Rect Area() const;

protected:
    explicit Box(const Authored& shape) : shape_(shape) {}

private:
    Authored shape_;
};

/// `<box>`: for what lies in the world and is asked for with a world point, such as the pieces and cells of a board.
class FlatBox final : public Box {
public:
    explicit FlatBox(const Authored& shape = {}) : Box(shape) {}
};

/// `<body>`: for what is asked for through a camera, such as characters, and furniture that is shown in the UI.
class BodyBox final : public Box {
public:
    explicit BodyBox(const Authored& shape = {}) : Box(shape) {}
};

/// The object whose box contains a point: of several the one with the smallest z, then the one drawn last. Flat boxes
/// and body boxes never stand in each other's way.
namespace Picking {

/// Nothing that lies below a node of the UI.
Ref<SceneObject> FlatAt(Vec2 world);
/// Among what that camera shows; the UI camera also shows all that lies below nodes.
Ref<SceneObject> BodyAt(const Ref<Camera>& camera, Vec2 screen);

}  // namespace Picking

}  // namespace Engine
