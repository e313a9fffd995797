#pragma once

#include "core/Prelude.h"
#include "core/types/ClothesTypes.h"
#include "core/ui/popups/ZoomingWindow.h"

namespace Game {

/// Sends the player to where a piece of clothing can be had now. The popup manager opens and disposes it.
class ClohtesGetWayWindow final : public ZoomingWindow {
public:
    static constexpr const char* NAME = "GetClotheWayWinodw";

    explicit ClohtesGetWayWindow(int clotheId);

private:
    void OnInit() override;

    void Go();
    static void GoToLevels();
    void GoToRoomStore() const;

    int _clotheId;
    ClotheGetType way_ = ClotheGetType::RoomStore;
};

}  // namespace Game
