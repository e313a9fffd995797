#pragma once

#include "engine/ui/Widget.h"

namespace Engine::UI {

/// Shows a scene object in a graph, which owns the wrapper. Disposing the wrapper leaves the object alive but out of
/// sight; disposing the graph destroys what it still shows.
class Wrapper final : public Object {
public:
    explicit Wrapper(const Ref<SceneObject>& graphNode);

    Ref<SceneObject> Content() const;
    /// The object keeps its local values. None empties the graph.
    void SetContent(const Ref<SceneObject>& object);
    void SetScale(Vec2 scale);
    /// Names the scene object that stands between the graph's node and the content.
    void SetName(std::string name);
    /// For content that is only borrowed: when the wrapper or its graph is disposed, the lender gets it, alive.
    void HandBackTo(Delegate<Ref<SceneObject>> lender) { lender_ = std::move(lender); }
    void Dispose() { DestroyNow(); }

private:
    friend class Graph;

    void OnDestroying() override;

    Ref<SceneObject> holder_, content_;
    Delegate<Ref<SceneObject>> lender_;
};

/// A plain shape: a tap area, a dark background, or the place for a scene object. It is clear until it gets a colour.
class Graph final : public Widget {
public:
    Color GetColor() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    /// Half the shorter side or more makes a pill or a disc.
    void SetCornerRadius(float radius) { radius_ = radius; }

    /// Shows the object at the graph's top left corner, with its local values kept. An earlier wrapper is disposed.
    Ref<Wrapper> Host(const Ref<SceneObject>& object);

private:
    void OnDestroying() override;
    void Paint(const Painting& painting) const override;
    PictureGrid Shape() const override;

    Color color_{1, 1, 1, 0};
    float radius_ = 0;
    Own<Wrapper> wrapper_;
};

}  // namespace Engine::UI
