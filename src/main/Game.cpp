#include "main/Game.h"

#include "core/hotupdate/UpdateFolder.h"

namespace Game {

void StartGame() {
    UpdateFolder().Activate();  // before any bundle is opened
}

}  // namespace Game
