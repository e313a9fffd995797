#pragma once

#include <optional>
#include <string>

#include "core/Prelude.h"
#include "core/types/TutorialSource.h"
#include "engine/ui/Widget.h"
#include "formats/BoardTypes.h"

namespace Game {

struct GuideConfig;

/// What a Guide row points at: a widget, fields of the nursery or cells of the board. It is looked up anew at every
/// question, since panels slide and windows are resized. Places are in the space of the UI root.
class StepTarget {
public:
    enum class Presence {
        Reachable,  ///< also when the step points at nothing
        Covered,    ///< by another panel or a window
        Missing,    ///< or hidden, or off the screen
    };
    struct Aim {
        Rect hole;
        Vec2 first, second;  ///< where the finger goes down, and where a slide ends
    };

    StepTarget() = default;
    explicit StepTarget(const GuideConfig& step);

    Presence GetPresence() const;
    /// Of a target that is there. `shapeSize` is that of the hole's picture.
    Aim GetAim(Vec2 shapeSize) const;

    /// Both empty unless it is a widget.
    std::string panelName, widgetName;
    /// The move on the board; -1 where the step has none.
    Cell firstCell{-1, -1}, secondCell{-1, -1};
    /// The slide in the nursery; -1 where the step has none.
    int _firstFieldId = -1, _secondFieldId = -1;

private:
    Ref<UI::Widget> FindWidget() const;
    Rect GetHighlightPosition(Vec2 shapeSize) const;

    bool isInWindow_ = false;
    int cornerField_ = 0;
    std::optional<Cell> cornerCell_;
};

}  // namespace Game
