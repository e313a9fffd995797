#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Component.h"

namespace Engine::UI {

/// Shows a value by the length of its child "bar", whose authored size is the full one. A text child "title" gets its
/// authored text filled with {0} the value, {1} the maximum and {2} the percentage.
class ProgressBar final : public Component {
public:
    /// The value shown; on its way during a tween.
    double Value() const { return value_; }
    /// Ends a running tween silently.
    void SetValue(double value);
    double Minimum() const { return minimum_; }
    void SetMinimum(double minimum);
    double Maximum() const { return maximum_; }
    void SetMaximum(double maximum);

    /// Replaces a running tween, from the value shown; the completion of that one stays silent.
    Tween TweenValue(double value, double seconds, Delegate<> completion = {});

    /// An upright bar grows from the bottom.
    void SetUpright(bool upright) { upright_ = upright; }
    /// The length below which the round ends of the bar would meet; only an empty bar is shorter.
    void SetShortest(float length) { shortest_ = length; }

private:
    void OnBuilt() override;
    void OnResized() override { Show(); }
    void Show();

    double value_ = 0, minimum_ = 0, maximum_ = 100;
    Ref<Widget> bar_;
    Vec2 margins_;  // between the component's size and the full bar's
    float bottomMargin_ = 0;
    float shortest_ = 0;
    bool upright_ = false;
    Tween tween_;
};

}  // namespace Engine::UI
