#pragma once

#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/ui/Graph.h"

/// What the panels of a level have in common.
namespace Game::ScreenParts {

inline constexpr const char* Package = "Panel_Match";
inline constexpr const char* IconRootPath = "ui://Panel_Match/";

// Addresses by the id of an Element, an Items or a UserResource row; empty when there is no such row.
std::string ElementIcon(int id);
std::string ItemIcon(int id);
std::string ResourceIcon(int id);

/// What a locked booster or helper says, by the file number of the level that opens it. In English it is the
/// number alone, for the panel to word.
std::string UnlockHint(int unlockInstanceID);

/// Where the widget's pivot is, in screen pixels from the bottom left.
Vec3 ScreenPosition(const Ref<UI::Widget>& widget);

/// The path of a template in the level's UI folder.
std::string EffectPath(std::string_view name);
/// Shows a new copy of such a template in a holder, with which it goes. None when it can't be loaded.
Ref<SceneObject> ShowEffect(std::string_view name, const Ref<UI::Graph>& holder);
/// Ignores a missing effect.
void SetActive(const Ref<SceneObject>& effect, bool active);

}  // namespace Game::ScreenParts
