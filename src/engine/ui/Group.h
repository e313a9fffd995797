#pragma once

#include <vector>

#include "engine/ui/Widget.h"

namespace Engine::UI {

/// Ties children of one component together: they share its visibility, alpha and shifts of position, yet stay direct
/// children of the component. It shows nothing and takes no touches.
class Group final : public Widget {
public:
    void AddMember(Widget& member);

private:
    void OnMoved(Vec2 by) override;
    void OnShownChanged() override;
    Widget* HitInside(Vec2) override { return nullptr; }
    std::vector<Ref<Widget>> Members() const;

    std::vector<Ref<Widget>> members_;
};

}  // namespace Engine::UI
