#pragma once

#include <functional>

#include "engine/base/Ref.h"

namespace Engine::UI {
class Component;
}

/// What a player does in the shop, by touches. Goods are named by their ids in the Shop or the IAP table.
namespace Game::Shopping {

/// In place of an id.
inline constexpr int AdCard = 0;

/// From the garden, through the menu, to the page of gold.
void Open();
/// The good's card on the page that shows; throws when it has none.
Engine::Ref<Engine::UI::Component> Card(int id);
/// Drags the page until the card's price is in sight.
void ScrollTo(int id);
/// The same, and taps the price.
void Tap(int id);
/// Taps a good for money with a network, and waits for the store's first answer.
void TapOnline(int id);

/// The device has a network during this call only, so that no request for the game server leaves it.
void Online(const std::function<void()>& action);

}  // namespace Game::Shopping
