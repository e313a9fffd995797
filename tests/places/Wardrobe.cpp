/*
 * Opens the wardrobe, the collection book and the window for a new piece, each for a player with
 * the same fixed set of clothes. In turns an opening event and a list of names into a function
 * that enters the garden, raises the event and presses the names one after the other.
 */
#include "core/events/EventCenter.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"

namespace Game {
namespace {

using Event = GameEventType;

/// A player who has all of the first brand and some of the second.
void EnterGarden() {
    Garden::Enter(Garden::YardRestored);
    // What the book shows as complete, begun or new depends on this list, so a change here alters
    // several places at once.
    Raise(Event::ClothesChange_AddClothesMute,
          std::vector{10004, 10005, 10006, 10007, 10008, 10009, 10010, 10011, 10012, 10013, 10014, 10015});
    Play::Wait(2);  // until the login's tip has gone
}

/// Opens a panel, then presses these in turn.
std::function<void()> In(GameEvent<> opening, std::vector<std::string> presses = {}) {
    // Captured by copy, as the function runs after In has returned and its parameters are gone.
    return [=] {
        EnterGarden();
        Raise(opening);
        Play::Wait(0.5);
        // A name may belong to something that the press before it brings up, hence the wait after
        // each: the try-on opens "btn_Coat" and then finds "10033". Without names the panel stays
        // as it opened.
        for (const std::string& name : presses) {
            Play::Press(name);
            Play::Wait(1.8);
        }
    };
}

constexpr auto Wardrobe = Event::UI_ShowClothesChangeView, Book = Event::UI_ShowClothesCollectView;

const Place wardrobe("wardrobe", "the wardrobe as it opens", In(Wardrobe));
const Place tryOn("wardrobe-try-on", "trying on a top that a level gives", In(Wardrobe, {"btn_Coat", "10033"}));
const Place brands("wardrobe-brands", "the wardrobe's list of brands", In(Wardrobe, {"btn_Suit", "BrandSearch"}));
const Place howToGet("wardrobe-how-to-get", "the way to a dress that is not owned",
                     In(Wardrobe, {"btn_Suit", "10020", "btn_Wear"}));

const Place gained("clothes-get", "a new piece of clothing", [] {
    EnterGarden();
    Raise(Event::ClothesChange_AddClotheWithFrom, AddClothesWinodwFrom::RoomStore, 10029);
    Play::Wait(1.2);
});

const Place book("collection", "the collection book with one brand complete", In(Book));
const Place brand("collection-brand", "a brand with one suit complete and one begun", In(Book, {"tab_1"}));
const Place untouched("collection-brand-new", "a brand of which nothing is owned", In(Book, {"tab_2"}));
const Place reward("collection-reward", "what an incomplete brand will give", In(Book, {"tab_3/img_reward"}));

}  // namespace
}  // namespace Game
