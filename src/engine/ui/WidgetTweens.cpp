/*
 * Builds tweens out of the getters and setters of a widget. The functions differ only in the pair
 * of methods they hand to Move, which wraps them for TweenValue; TweenAlong has no property to
 * read and animates a progress value instead.
 */
#include "engine/ui/WidgetTweens.h"

#include <functional>

namespace Engine::UI {
namespace {

/// `get` and `set` take the object first, as methods do.
template <class Value, class Get, class Set>
Tween Move(const Ref<Widget>& widget, Get get, Set set, Value to, double seconds) {
    // The lambdas keep their own copy of the Ref, as the caller's may be gone when the tween runs.
    // std::invoke lets methods and plain callables share this one path.
    return TweenValue(
        widget, [=] { return std::invoke(get, *widget); }, [=](Value value) { std::invoke(set, *widget, value); }, to,
        seconds, TweenKind::UI);
}

}  // namespace

Tween TweenX(const Ref<Widget>& widget, float to, double seconds) {
    return Move(widget, &Widget::X, &Widget::SetX, to, seconds);
}

Tween TweenY(const Ref<Widget>& widget, float to, double seconds) {
    return Move(widget, &Widget::Y, &Widget::SetY, to, seconds);
}

Tween TweenPosition(const Ref<Widget>& widget, Vec2 to, double seconds) {
    return Move(widget, &Widget::Position, &Widget::SetPosition, to, seconds);
}

Tween TweenSize(const Ref<Widget>& widget, Vec2 to, double seconds) {
    return Move(widget, &Widget::Size, &Widget::SetSize, to, seconds);
}

Tween TweenScale(const Ref<Widget>& widget, Vec2 to, double seconds) {
    return Move(widget, &Widget::Scale, &Widget::SetScale, to, seconds);
}

Tween TweenRotation(const Ref<Widget>& widget, float to, double seconds) {
    return Move(widget, &Widget::Rotation, &Widget::SetRotation, to, seconds);
}

Tween TweenAlpha(const Ref<Widget>& widget, float to, double seconds) {
    return Move(widget, &Widget::Alpha, &Widget::SetAlpha, to, seconds);
}

Tween TweenAlong(const Ref<Widget>& widget, CurvePath path, double seconds) {
    const auto set = [path = std::move(path)](Widget& target, float progress) {
        target.SetPosition(path.At(progress));
    };
    // The getter always answers 0 and the goal is 1, so the value is the share of the path
    // covered: at 0.5 the widget is placed at path.At(0.5).
    return Move(widget, [](Widget&) { return 0.0f; }, set, 1.0f, seconds);
}

}  // namespace Engine::UI
