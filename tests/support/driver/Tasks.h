#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "task/rows/TaskDailyViewItem.h"

/// The task window for places and tests, by touches. What a player could not do throws.
namespace Game::Tasks {

/// Presses the HUD's button unless the window is open, and waits until its cards stand still.
void OpenWindow();
/// The card of an open task; none when the window has none for it.
Ref<UI::Component> Card(int taskId);
/// Taps the card's button, and no more.
void PressGo(int taskId);
/// Opens the window, presses the button, and waits until the price has landed and the window has gone.
void Start(int taskId);
/// In the panel of styles: taps a card, from 0, and OK.
void ConfirmStyle(int card = 0);

/// Today's daily tasks as rows on the screen, which the game itself never makes. They live as long as the list.
std::vector<Own<TaskDailyViewItem>> ShowDailyRows();

}  // namespace Game::Tasks
