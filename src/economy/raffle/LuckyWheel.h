#pragma once

#include "core/Prelude.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Ui.h"

namespace Game {

struct Prize;

/// The turn of the lucky draw's wheel: it gathers way, runs out and rests with a field like the prize below the
/// pointer, which its pegs make flap. The panel owns one for each draw.
class LuckyWheel final : public Object {
public:
    /// The component with the parts "wheel", "pointer" and "flash", and the transitions that keep them moving.
    explicit LuckyWheel(const Ref<UI::Component>& stage);

    /// `done` follows when the field has been seen.
    void Spin(const Prize& prize, Delegate<> done);
    /// Comes to the end at once, which calls back.
    void Finish();

private:
    void OnTurned();
    void OnRested();

    Ref<UI::Component> stage_;
    Ref<UI::Widget> wheel_, pointer_;
    Tween spin_;
    Delegate<> done_;
    int pegsPassed_ = 0;
};

}  // namespace Game
