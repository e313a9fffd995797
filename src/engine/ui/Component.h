#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/Controller.h"
#include "engine/ui/Transition.h"
#include "engine/ui/Widget.h"

namespace Engine::UI {

class Scroller;
enum class Direction;

/// An object with children, controllers and transitions: a panel, a frame, a row. The children stand back to front, by
/// sorting order and then in order of addition, and are disposed with it.
class Component : public Widget {
public:
    Component();
    ~Component() override;

    /// Takes the child from its present parent and puts it on top of those with its sorting order.
    void AddChild(const Ref<Widget>& child);
    /// Does not dispose it.
    void RemoveChild(const Ref<Widget>& child);

    int ChildCount() const { return static_cast<int>(children_.size()); }
    Ref<Widget> ChildAt(int index) const;
    /// A copy of the list, safe to walk while children come and go.
    std::vector<Ref<Widget>> Children() const;
    /// The first direct child of that name; none when there is none or it is of another class.
    template <class T = Widget>
    Ref<T> Child(std::string_view name) const {
        return dynamic_cast<T*>(FindChild(name));
    }
    /// -1 when it is not a child.
    int ChildIndex(const Ref<Widget>& child) const;
    /// The child stays among those of its own sorting order.
    void SetChildIndex(const Ref<Widget>& child, int index);

    Ref<Controller> GetController(std::string_view name) const;
    Ref<Transition> GetTransition(std::string_view name) const;

    /// A solid component is hit everywhere in its box, another one only where a child is.
    bool IsSolid() const { return solid_; }
    void SetSolid(bool solid) { solid_ = solid; }
    /// Whether children are cut off at its box, for drawing and for touches.
    bool Clips() const { return clips_; }
    void SetClips(bool clips) { clips_ = clips; }

    /// What shifts its children with a finger or the wheel; see engine/ui/Scroller.h.
    /// None unless it scrolls.
    Ref<Scroller> GetScroller() const;
    /// From now on it scrolls as a whole, is solid and clips.
    void MakeScrolling(Direction direction);
    /// Room that scrolling leaves after the last child, and a list all round its rows.
    Vec2 Padding() const { return padding_; }
    void SetPadding(Vec2 padding);
    /// From its corner to the far edges of the children that are shown, and the padding.
    virtual Vec2 Extent();

    /// Only what lies on this child's shape is drawn and touched: a graph, or the picture of an image or loader. The
    /// child itself is not drawn, and has no shape while hidden. Scene objects are not cut. None takes the mask away.
    void SetMask(const Ref<Widget>& child) { mask_ = child; }
    Ref<Widget> GetMask() const { return mask_; }
    /// Reversed, the shape is a hole, and touches in it reach what lies below.
    bool IsMaskReversed() const { return maskReversed_; }
    void SetMaskReversed(bool reversed) { maskReversed_ = reversed; }

protected:
    void OnDestroying() override;
    void Paint(const Painting& painting) const override;
    Widget* HitInside(Vec2 local) override;
    /// The authored children and controllers are there.
    virtual void OnBuilt() {}
    virtual void OnChildResized(Widget& /*child*/) {}
    /// One has come, gone, changed its index, or was shown or hidden.
    virtual void OnChildrenChanged() {}
    /// Runs before the child's click handlers.
    virtual void OnChildClicked(Widget& /*child*/) {}
    virtual void OnScrolled() {}
    /// Has `OnLayout` called once, in step 7.
    void RequestLayout();
    virtual void OnLayout() {}

private:
    friend class Builder;
    friend class Root;
    friend class Scroller;
    friend class Toolkit;
    friend class TouchRouter;
    friend class Widget;

    Widget* FindChild(std::string_view name) const;
    void Insert(Widget& child, int index);
    bool IsMasked() const { return mask_ && mask_->parent_ == this; }
    bool MaskLetsThrough(Vec2 local) const;

    std::vector<Widget*> children_;  // a child takes itself out before it goes
    std::vector<Own<Controller>> controllers_;
    std::vector<Own<Transition>> transitions_;
    Own<Scroller> scroller_;
    Vec2 scrolled_, padding_;
    Ref<Widget> mask_;
    bool solid_ = false, clips_ = false, maskReversed_ = false, awaitsLayout_ = false;
};

}  // namespace Engine::UI
