#pragma once

#include "core/ui/popups/ClosedWindows.h"
#include "furnish/windows/FurnishWindow.h"

namespace Game {

/// Explains the nursery in three steps, and offers an ad for diamonds.
class PlantIntroWindow final : public FurnishWindow {
public:
    static constexpr const char* NAME = ClosedWindows::PlantIntro;

    PlantIntroWindow() : FurnishWindow(NAME, Closing::Announced) {}

    /// The nursery itself asks for it without the button that leads there.
    void SetData(bool showEntrance);

private:
    void OnInit() override;
    void OnEnterBtnClick();
};

}  // namespace Game
