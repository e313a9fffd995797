/*
 * Registers four places that show the gallery of memories and the character files. Each goes
 * through OpenAlbum, which enters the garden at a task, raises that task's completion and presses
 * its way in from the menu; the places differ in the button, the task and the last steps.
 */
#include "core/events/EventCenter.h"
#include "engine/ui/List.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

/// From the menu, just after this task has been finished.
void OpenAlbum(const char* button, int task) {
    Garden::Enter(task);
    Raise(GameEventType::Task_TaskMainComplete, task);
    Play::Wait(3);  // until the login's tip has gone
    // The order matters: the character button comes first, and the wait lets its view open before
    // the next press.
    for (const char* name : {"m_characterBtn", button}) {
        Play::Press(name);
        Play::Wait(0.6);
    }
}

const Place memories("memories", "the gallery with a new memory and two that are locked",
                     [] { OpenAlbum("btn_pdjy", 3020206); });

const Place memory("memory", "the first memory over the whole screen", [] {
    OpenAlbum("btn_pdjy", 3020206);
    const auto card = Play::Find("memeriesList").As<UI::List>()->RowOf(0);
    // The tap goes to the middle of the first card, worked out in the card's own space and then
    // turned into screen coordinates.
    Play::Tap(card->LocalToGlobal(card->Size() / 2));
    Play::Wait(0.6);
});

const Place files("character-files", "the gardener's file, with a page that has not been read",
                  [] { OpenAlbum("btn_files", 3020107); });

const Place drawer("character-files-drawer", "the drawer of all characters: one with news, one locked", [] {
    OpenAlbum("btn_files", 3020206);
    Play::Press("m_openBtn");
    Play::Wait(0.5);
});

}  // namespace
}  // namespace Game
