#pragma once

#include "core/events/Subscriptions.h"
#include "engine/ui/Component.h"

namespace Game {

/// Puff's corner of the in-level screen, which owns it: the figure, the sparks of its spells, and its vanishing.
class Mascot final : public Object {
public:
    explicit Mascot(const Ref<UI::Component>& screen);

    /// It leaves in a puff, to appear in large over the board.
    void PlayYurbelImmortalFadeEffect() const;
    void SetYurbelImmortalVisible(bool bShow) const;

private:
    void OnDestroying() override { subscriptions_.RemoveAll(); }
    void OnShowImmortalMagicParticle();

    Ref<SceneObject> _yurbelImmortal, _immortalMagic, _immortalFadeParticle;
    Ref<UI::Widget> shadow_;
    Subscriptions subscriptions_;
};

}  // namespace Game
