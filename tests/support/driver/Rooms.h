#pragma once

#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine {
class SceneObject;
}
namespace Game {
class Room;
}

/// The cottage in places and tests. What a player could not do throws, with a line that says why.
namespace Game::Rooms {

inline constexpr int Living = 101, Bedroom = 102, Kitchen = 103;

/// Starts the game in a garden whose cottage is open, with so many diamonds.
void StartInGarden(int diamonds = 150);
/// Without the panel, and for nothing: the rooms before this one are finished and rewarded, and so many of its own
/// pieces stand, each in its `style`-th look (1 to 3) if it has one. Placing all opens the next room.
void Prepare(int roomId, int pieces, int style = 1);
/// The same with every piece of the room but its extra and, if it is given, `but`.
void PrepareAll(int roomId, int style = 1, int but = 0);

// By touches.

/// From the garden.
void Enter();
/// From the garden into furnish mode.
void EnterToFurnish();
/// Opens the card of a piece's marker, as soon as that can be touched.
void OpenCard(int furnitureId);
/// Opens the card and presses it.
void Pay(int furnitureId);
/// Selects the `style`-th look, as soon as the option panel is open.
void Select(int style);
/// Selects and submits it; one that is not owned is bought first, or an ad is watched for it.
void Choose(int style);
/// Pays, chooses if there is a choice, and waits until the piece is placed.
void Buy(int furnitureId, int style = 1);
/// Holds a finger on a piece for long enough to restyle it.
void LongPress(int furnitureId);

std::shared_ptr<Room> Model(int roomId);
/// In the open panel; none for a piece of another room.
Engine::Ref<Engine::SceneObject> Piece(int furnitureId);
/// The name of the marker's view.
std::string Marker(int furnitureId);

}  // namespace Game::Rooms
