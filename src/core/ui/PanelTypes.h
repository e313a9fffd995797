#pragma once

namespace Game {

/// Kept with each panel; no rule depends on it.
enum class PanelType { Normal = 0, Fixed = 1, Popup = 2 };

/// What a panel does to the other open ones for as long as it is open.
enum class PanelShowType {
    Normal = 0,
    Reverse = 1,  ///< freezes the `Reverse` panel that was opened before it
    HideOtherSameLayer = 2,
    HideOtherBelowLayer = 3,
    HideOtherAll = 4,
};

/// What becomes of a closed panel's view and package.
enum class ReleaseType {
    None = 0,         ///< the view is parked; the package is not counted
    Immediately = 1,  ///< the view is disposed, the package given back
    SceneChange = 2,  ///< the view is parked, the package given back
};

}  // namespace Game
