/*
 * Puts the room's name, coloured by markup before it enters the sentence, into the title; an id
 * without a row leaves the title as it is.
 */
#include "furnish/windows/FurnishUnlockWindow.h"

#include "config/FurnishTables.h"
#include "core/ui/CommonMethods.h"
#include "engine/ui/Text.h"

namespace Game {
namespace {

constexpr int NewRoomText = 7010237;

}  // namespace

void FurnishUnlockWindow::SetData(int roomId) {
    const auto room = RoomCfgManager::Instance().GetConfigByID(roomId);
    if (!room) return;
    const std::string name = Format("[color=#e96161]{0}[/color]", room->name);
    Part<UI::Text>("title")->SetText(Format(CommonMethods::ClientString(NewRoomText), name));
}

}  // namespace Game
