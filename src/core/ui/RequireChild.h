#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Console.h"
#include "engine/ui/Component.h"

namespace Game {

/// A child that the view has to have: when the panel file lacks it, or it is of another class, a console line names it
/// at once, not at some later use. A missing view has been reported already and answers none silently.
template <class T = UI::Widget>
Ref<T> RequireChild(const Ref<UI::Component>& view, std::string_view name) {
    if (!view) return {};
    const Ref<T> child = view->Child<T>(name);
    if (!child) Console::Error("The view {} has no child {} of the class asked for", view->Name(), name);
    return child;
}

}  // namespace Game
