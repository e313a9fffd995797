/*
 * Remembers views marked as opaque, separately for each run, and finds the topmost that covers the
 * screen now.
 */
#include "engine/ui/Opaque.h"

#include "engine/base/PerRun.h"
#include "engine/ui/Root.h"

namespace Engine::UI {
namespace {

struct Marks {
    std::vector<Ref<Widget>> views;
};

}  // namespace

void MarkOpaque(const Ref<Widget>& view) {
    auto& views = PerRun<Marks>().views;
    // Marking a view again leaves a single entry, and views that are gone are cleared out on the
    // way.
    std::erase_if(views, [&](const Ref<Widget>& other) { return !other || other == view; });
    views.push_back(view);
}

Ref<Widget> TopOpaqueView() {
    const Root& root = Root::Instance();
    Ref<Widget> top;
    for (const Ref<Widget>& view : PerRun<Marks>().views) {
        // Checked at every call, since a marked view can be hidden, faded, moved or scaled later.
        if (!view || !view->IsOnScreen() || view->Alpha() < 1) continue;
        if (view->Box() != root.Box() || view->Scale() != Vec2{1, 1}) continue;
        if (root.ChildIndex(view) > root.ChildIndex(top)) top = view;
    }
    return top;
}

}  // namespace Engine::UI
