#pragma once

#include "core/Prelude.h"
#include "engine/ui/Window.h"

namespace Game {

/// Sends the player to where a piece of clothing can be had: to the levels, or else to the room store. The popup
/// manager opens and disposes it.
class ClohtesGetWayWindow final : public UI::Window {
public:
    static constexpr const char* NAME = "GetClotheWayWinodw";

    explicit ClohtesGetWayWindow(int clotheId);

private:
    void OnInit() override;

    void GoToLevels();
    void GoToRoomStore();

    int _clotheId;
};

}  // namespace Game
