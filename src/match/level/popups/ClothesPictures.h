#pragma once

#include <string>

namespace Game {

/// A popup's claim to the wardrobe's package, from which it shows the clothes that a hard level gives.
class ClothesPictures {
public:
    enum class Size { Large, Small };

    /// Loads the package if need be. Empty for an id that is no clothes.
    std::string AddressOf(int clothesId, Size size);
    /// For when the popup closes.
    void Release();

private:
    bool isLoaded_ = false;
};

}  // namespace Game
