#pragma once

#include <memory>

#include "config/WardrobeTables.h"
#include "core/Prelude.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Shows the piece that a brand gives once it is complete. The popup manager opens it over the book, and disposes it.
class ClothesCollectRewarWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "ClothesCollectRewardWinodw";

    explicit ClothesCollectRewarWindow(std::shared_ptr<const BrandConfig> brand);

private:
    void OnInit() override;

    std::shared_ptr<const BrandConfig> brand_;
};

}  // namespace Game
