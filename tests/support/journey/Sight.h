#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Engine::UI {
class Widget;
}

/// What a player sees and can reach. Unlike `Play`, nothing here insists: a button that is covered is not pressed.
namespace Game::Sight {

inline constexpr std::string_view Garden = "MainViewMediator", Finger = "BeginnerTutorialMediator";

/// The name of the topmost panel or window, tips and bubbles aside; empty when there is none.
std::string FrontScreen();
/// The names of all that show, back to front.
std::string AllScreens();
/// What a touch there would hit, with its named parents: "ShopMediator/frame/closeButton".
std::string PathAt(Engine::Vec2 point);
/// All that is on screen and answers a touch, covered or not.
std::vector<Engine::Ref<Engine::UI::Widget>> Controls();

/// Where a touch would reach the object: its middle, or else some part that lies open.
std::optional<Engine::Vec2> PointOn(const Engine::Ref<Engine::UI::Widget>& widget);
/// Of an object as `Play::Find` names it.
bool CanReach(std::string_view path);

// Each answers whether it could be done.
bool Tap(const Engine::Ref<Engine::UI::Widget>& widget);
bool Tap(std::string_view path);
/// A row of a list, from 0, or that child of it.
bool TapRow(std::string_view list, int row, std::string_view child = {});

}  // namespace Game::Sight
