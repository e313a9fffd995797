#pragma once

#include <vector>

#include "core/Prelude.h"
#include "engine/ui/Component.h"

namespace Game {

/// Flies the icons of accepted power gifts to the resource bar. Each pays its power and finishes its task exactly once:
/// when it arrives, or when the main view, which owns this, goes first.
class PowerGiftFlights final : public Object {
public:
    /// The task button takes no touches while a gift is under way.
    PowerGiftFlights(const Ref<UI::Widget>& goal, const Ref<UI::Widget>& taskButton)
        : goal_(goal), taskButton_(taskButton) {}

    /// Takes the icon over, from where it stands on the screen.
    void Start(const Ref<UI::Widget>& icon, int taskId);
    void FinishAll();

private:
    struct Flight {
        Ref<UI::Widget> icon;
        int taskId;
    };

    /// All take equally long.
    void FinishOldest();

    Ref<UI::Widget> goal_, taskButton_;
    std::vector<Flight> flights_;
};

}  // namespace Game
