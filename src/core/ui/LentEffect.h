#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/ui/Graph.h"

namespace Game {

/// Borrows an effect from `ObjectManager` and shows it at the graph's top left corner. It goes back by itself when the
/// wrapper or the graph is disposed, and with `destoryCache` is not lent again. None without a graph, or when the
/// effect can't be loaded.
Ref<UI::Wrapper> ShowLentEffect(std::string_view path, const Ref<UI::Graph>& graph, bool destoryCache = false);

}  // namespace Game
