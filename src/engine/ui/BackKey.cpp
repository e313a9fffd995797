/*
 * Finds what the back key should do and does it. Widgets that lead back are kept in the order of
 * registration. The key looks for the front panel, then goes through that list from the newest to
 * click the first usable one inside the panel. If there is none, a window is left as by a touch
 * beside it.
 */
#include "engine/ui/BackKey.h"

#include <algorithm>

#include "engine/base/PerRun.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toolkit.h"

namespace Engine::UI {
namespace {

struct WaysBack {
    std::vector<Ref<Widget>> inOrder;  // so of two in one panel, the later one lies on top
};

// Hit-tests nine points, the centre first, and one that reaches the widget or something within it
// is enough. For 200 by 100 the first three are (100, 50), (10, 50) and (190, 50). A widget
// without a size cannot be hit, so it counts as open.
bool IsOpen(const Widget& widget) {
    if (widget.Size() == Vec2()) return true;
    for (const float y : {0.5f, 0.05f, 0.95f}) {
        for (const float x : {0.5f, 0.05f, 0.95f}) {
            const Ref<Widget> hit = Root::Instance().ObjectAt(widget.LocalToGlobal(widget.Size() * Vec2{x, y}));
            if (hit && hit->IsWithin(widget)) return true;
        }
    }
    return false;
}

/// The topmost panel or window, but for what lets touches through.
Ref<Component> Front() {
    const auto children = Root::Instance().Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        const Ref<Component> panel = child->As<Component>();
        if (panel && panel->IsOnScreen() && panel->IsTouchable()) return panel;
    }
    return nullptr;
}

}  // namespace

bool LeadsBack(const Widget& widget) {
    return std::ranges::any_of(PerRun<WaysBack>().inOrder, [&](const Ref<Widget>& way) { return way == &widget; });
}

void SetLeadsBack(Widget& widget, bool leadsBack) {
    auto& ways = PerRun<WaysBack>().inOrder;
    // Removes entries whose widget has gone, and the widget's own, so registering again moves it
    // to the top without a duplicate.
    std::erase_if(ways, [&](const Ref<Widget>& way) { return !way || way == &widget; });
    if (leadsBack) ways.emplace_back(&widget);
}

void GoBack() {
    const Ref<TextInput> focused = Toolkit::Instance().focused;
    const Ref<Component> front = Front();
    const Ref<Window> window = front.As<Window>();
    // The key does nothing while no panel is in front, while the window is already hiding, or
    // while text is being composed.
    if (!front || (window && window->IsHiding()) || (focused && focused->IsComposing())) return;
    const auto ways = PerRun<WaysBack>().inOrder;
    for (auto way = ways.rbegin(); way != ways.rend(); ++way) {
        if (*way && (*way)->IsWithin(*front) && (*way)->IsOnScreen() && (*way)->IsEnabled() && IsOpen(**way))
            return TouchRouter::ClickByKey(**way);
    }
    if (window) TouchRouter::LeavePopup(*window);
}

}  // namespace Engine::UI
