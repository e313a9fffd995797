#pragma once

#include <gmock/gmock.h>

#include "core/events/EventCenter.h"
#include "engine/scene/Box.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/Ui.h"
#include "furnish/Room.h"
#include "support/EngineTest.h"
#include "support/EventNotes.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"
#include "support/driver/Travel.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {

/// A player in the garden, whose cottage is open and who has 1,000 diamonds.
class RoomsFixture : public EngineTest, protected EventNotes {
protected:
    using Event = GameEventType;

    // The living room's pieces, batch by batch.
    static constexpr int Rug = 1010001, Table = 1010002, Curtains = 1010003, Sofa = 1010004;
    static constexpr int Lamp = 1010005, Bookcase = 1010006;
    static constexpr int Fireplace = 1010007, WallClock = 1010010;
    static constexpr int Basket = 1010011;

    RoomsFixture() { Rooms::StartInGarden(1000); }

    static int Diamonds() { return PlayerResourceInfo::GetResource(ResourceType::Diamond); }
    static void SetDiamonds(int amount) {
        Raise(Event::MainView_ReduceUserResource, ResourceType::Diamond, Diamonds());
        Raise(Event::MainView_AddUserResource, ResourceType::Diamond, amount);
    }
    static bool IsPlaced(int piece) { return Rooms::Model(piece / 10000)->HadPalaceFurniture(piece); }

    static void Furnish(int placedPieces) {
        Rooms::Prepare(Rooms::Living, placedPieces);
        Rooms::EnterToFurnish();
    }
    /// With every piece but the extra and, if it is given, `but`.
    static void FurnishAll(int but = 0) {
        Rooms::PrepareAll(Rooms::Living, 1, but);
        Rooms::EnterToFurnish();
    }
    static void PressInTurn(const Lines& buttons) {
        for (const std::string& button : buttons) {
            Play::Press(button);
            Play::Wait(0.5);
        }
    }
    /// By its event, whatever is open, and without the raffle that every few returns to the garden bring.
    static void Leave() {
        Raise(Event::MainView_Back2MainView, /*resetCount=*/true);
        Raise(Event::Furnish_CloseFurnishMediator);
    }
    static void KillAndStart() {
        Play::Restart(Play::Ending::Kill);
        Travel::ThroughLogin();
    }

    /// The picture of a piece that stands with its shadows and its box, "none" when nothing of it shows, else "partly".
    static std::string Shown(int piece) {
        const Ref<SceneObject> object = Rooms::Piece(piece);
        const auto sprite = object->Find<SpriteRenderer>();
        std::vector<bool> parts = {sprite->IsShown(), object->Find<Box>()->IsEnabled()};
        for (const auto& shadow : object->Children()) parts.push_back(shadow->IsActive());
        const size_t present = std::ranges::count(parts, true);
        return present == 0 ? "none" : present == parts.size() ? sprite->GetSprite()->Name() : "partly";
    }

    /// The pieces whose markers are on screen, by id.
    static std::vector<int> Markers() {
        std::vector<int> pieces;
        for (const auto& child : Play::Find("FurnishMediator").As<UI::Component>()->Children()) {
            if (child->Name().starts_with("FurnishItem_") && child->IsOnScreen()) {
                pieces.push_back(std::stoi(child->Name().substr(12)));
            }
        }
        std::ranges::sort(pieces);
        return pieces;
    }
};

}  // namespace Game
