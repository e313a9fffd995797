#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Relations.h"
#include "engine/ui/TouchHandlers.h"

namespace Engine {
class Batch;
struct Paint;
struct PictureGrid;
}  // namespace Engine

namespace Engine::UI {

class Component;
class Group;

/// What an object inherits from its parents when it is drawn.
struct Painting {
    Batch& batch;
    Affine toGlobal;
    float alpha = 1;
    bool greyed = false;

    Engine::Paint With(Color color) const;
};

/// The base of every UI object: a box in its parent's space, in pixels with y down. It is made by `UI::Make` or from a
/// package and belongs to the toolkit, with or without a parent, until it or its parent is disposed; everybody else
/// holds a `Ref`.
class Widget : public Object, public NodeHost {
public:
    Widget();
    ~Widget() override;

    /// At once, with children, handlers, tweens and transitions. Twice is harmless.
    void Dispose() { DestroyNow(); }
    bool IsDisposed() const { return IsDying(); }

    const std::string& Name() const { return name_; }
    void SetName(std::string name);

    // Family.

    Ref<Component> Parent() const;
    /// It stays usable, and its tweens, transitions and tasks go on.
    void RemoveFromParent();
    /// Whether this is `other` or lies somewhere below it.
    bool IsWithin(const Widget& other) const;
    int SortingOrder() const { return sortingOrder_; }
    /// A change puts it on top of the others with that order.
    void SetSortingOrder(int order);

    // Box.

    Vec2 Position() const { return position_; }
    void SetPosition(Vec2 position);
    float X() const { return position_.x; }
    void SetX(float x) { SetPosition({x, position_.y}); }
    float Y() const { return position_.y; }
    void SetY(float y) { SetPosition({position_.x, y}); }
    Vec2 Size() const { return size_; }
    void SetSize(Vec2 size);
    float Width() const { return size_.x; }
    void SetWidth(float width) { SetSize({width, size_.y}); }
    float Height() const { return size_.y; }
    void SetHeight(float height) { SetSize({size_.x, height}); }
    /// In the parent's space, before scale and rotation.
    Rect Box() const;

    Vec2 Scale() const { return scale_; }
    void SetScale(Vec2 scale) { scale_ = scale; }
    /// Degrees, clockwise.
    float Rotation() const { return rotation_; }
    void SetRotation(float degrees) { rotation_ = degrees; }
    bool IsMirrored() const { return mirrored_; }
    void SetMirrored(bool mirrored) { mirrored_ = mirrored; }
    /// The centre of scale, rotation and mirroring, from 0 to 1 across the box.
    Vec2 Pivot() const { return pivot_; }
    /// With `isAnchor`, x and y are the pivot's place instead of the top left corner's.
    void SetPivot(Vec2 pivot, bool isAnchor = false);
    bool IsPivotAnchor() const { return pivotIsAnchor_; }

    /// Takes the size of the root, now and whenever the window changes, until it is given another size.
    void MakeFullSize();
    bool IsFullSize() const { return fullSize_; }
    /// The same for the place and size of the screen's safe area; its parent must begin at the root's corner.
    void KeepInSafeArea();
    /// Moves to the middle of the root, and follows when the window's or its own size changes.
    void CentreOnRoot();
    Relations& GetRelations() { return relations_; }

    // Look and touch.

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha) { alpha_ = alpha; }
    /// The object's own flag; pages and groups hide it without changing this.
    bool IsVisible() const { return visible_; }
    void SetVisible(bool visible);
    /// Below the root, and neither it nor a parent is hidden by its flag, a page or a group.
    bool IsOnScreen() const;
    bool IsTouchable() const { return touchable_; }
    void SetTouchable(bool touchable) { touchable_ = touchable; }
    bool IsGreyed() const { return greyed_; }
    void SetGreyed(bool greyed);
    bool IsEnabled() const { return touchable_ && !greyed_; }
    void SetEnabled(bool enabled);

    /// These run first on the object hit, then on each of its parents.
    TouchHandlers& OnTouchBegin() { return touchBegin_; }
    TouchHandlers& OnTouchMove() { return touchMove_; }
    TouchHandlers& OnTouchEnd() { return touchEnd_; }
    TouchHandlers& OnClick() { return click_; }
    /// Changes the selection and runs the handlers as a click on its middle would, but makes no sound. It need not be
    /// on screen.
    void Click();

    // Spaces. Local points count from the top left corner of the box, global ones are window pixels with y down.

    Vec2 LocalToGlobal(Vec2 local) const;
    Vec2 GlobalToLocal(Vec2 global) const;
    Vec2 LocalToRoot(Vec2 local) const { return ToRoot().Apply(local); }
    Vec2 RootToLocal(Vec2 point) const { return ToRoot().Inverse().Apply(point); }
    Vec2 LocalTo(const Widget& other, Vec2 local) const { return other.RootToLocal(LocalToRoot(local)); }
    Affine ToParent() const;
    Affine ToRoot() const;

    /// The object's own scene object. What is placed below it is drawn with the object: 1 = 1 px, y up.
    Ref<SceneObject> Node() const { return node_; }

    /// The game's sweeps that show and hide panels skip it.
    bool OrphanFlag = false;
    /// When the parent is disposed, it only leaves it.
    bool outlivesParent = false;

protected:
    /// An override ends by calling this one.
    void OnDestroying() override;
    virtual void OnResized() {}
    virtual void OnGreyedChanged() {}
    virtual void OnLeftParent() {}

    /// Draws what the object itself shows, in its own space.
    virtual void Paint(const Painting&) const {}
    /// Lets a class change how it and everything in it is drawn, without changing its state.
    virtual void Restyle(Painting&) const {}
    /// The object or the part of it under a point of its own space.
    virtual Widget* HitInside(Vec2 local);

    /// What it is as a mask, in its own space: its box, unless it has a shape or a picture.
    virtual PictureGrid Shape() const;

    /// A finger went down on it or inside it, or the last one was lifted.
    virtual void OnPressChanged(bool /*pressed*/) {}
    virtual void OnHoverChanged(bool /*hovered*/) {}
    /// Runs before the click handlers.
    virtual void OnClicked(const TouchContext&) {}

    /// Not hidden by its own flag, a page or its group.
    bool IsShownInParent() const;
    /// Gives the node a name for the time in which the object has none.
    void SetKindName(std::string name);

private:
    friend class Builder;
    friend class Component;
    friend class Controller;
    friend class Group;
    friend class List;
    friend class Relations;
    friend class Root;
    friend class SceneView;
    friend class Toolkit;
    friend class TouchRouter;
    friend class Window;

    Affine NodeToUIWorld() const final;
    Vec2 AnchorPoint() const { return pivotIsAnchor_ ? pivot_ : Vec2(); }
    /// Changes place and size together, and tells those that follow.
    void Reshape(Vec2 position, Vec2 size);
    virtual void OnMoved(Vec2 /*by*/) {}
    virtual void OnShownChanged();
    virtual bool TakesTouches() const { return touchable_; }
    void HideByPage(bool hide);
    void Draw(const Painting& parent) const;
    void DrawNodeContent(const Painting& painting) const;
    Widget* Hit(Vec2 inParent);

    Component* parent_ = nullptr;
    Ref<Group> group_;
    Ref<SceneObject> node_;
    Vec2 position_, size_, scale_{1, 1}, pivot_;
    float rotation_ = 0, alpha_ = 1;
    int sortingOrder_ = 0;
    int hidingPages_ = 0;
    bool visible_ = true, touchable_ = true, greyed_ = false, mirrored_ = false;
    bool pivotIsAnchor_ = false, fullSize_ = false, centred_ = false, inSafeArea_ = false;
    std::string name_, kindName_;
    Relations relations_{*this};
    TouchHandlers touchBegin_, touchMove_, touchEnd_, click_;
    std::int64_t serial_ = 0;  // order of creation, and its key in the toolkit
};

namespace Detail {
void Adopt(Own<Widget> widget);
}

/// A new object without a parent, a window for example: `UI::Make<SettingsWindow>()`. It lasts until it is disposed.
template <std::derived_from<Widget> T, class... Args>
Ref<T> Make(Args&&... args) {
    Own<T> widget = MakeOwn<T>(std::forward<Args>(args)...);
    const Ref<T> made = widget;
    Detail::Adopt(std::move(widget));
    return made;
}

}  // namespace Engine::UI
