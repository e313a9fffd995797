#pragma once

#include "core/types/PlantTypes.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Explains the plant level, or announces a new one. The nursery's module opens and disposes it.
class FieldIntroWindow final : public ZoomingWindow {
public:
    FieldIntroWindow();

    void SetData(PlantTipsType type);

private:
    void OnInit() override;
};

}  // namespace Game
