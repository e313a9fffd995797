/*
 * Lists the player's goals beside the story, each a name, a condition and the stops on the way: a
 * screen with the button or action that leads on from it. An action does only the next small step
 * that the screen allows and finds out anew where things stand, so it can be called again until
 * the goal is reached. The conditions read the save, the ledger and the player's memory, and they
 * also guard the actions, several of which rely on what their condition has found.
 */
#include <fmt/core.h>

#include <algorithm>

#include "config/EconomyTables.h"
#include "config/FurnishTables.h"
#include "config/WardrobeTables.h"
#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Ui.h"
#include "furnish/Room.h"
#include "plant/PlantProxy.h"
#include "support/driver/Nursery.h"
#include "support/driver/Play.h"
#include "support/driver/Rooms.h"
#include "support/driver/Shopping.h"
#include "support/journey/Goals.h"
#include "support/journey/Ledger.h"
#include "support/journey/Player.h"
#include "support/journey/Sight.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/RafflePeriod.h"
#include "userdata/RoomStoreInfo.h"
#include "userdata/StoreHelpers.h"
#include "world/WorldFacilityController.h"

// The goals beside the story's road.
namespace Game::Goals {
namespace {

using Deed = Ledger::Deed;
using Sight::Garden;
using Sight::Tap;
using Sight::TapRow;
using StoreHelpers::Contains;

constexpr std::string_view RoomPanel = "FurnishMediator", Menu = "MainMenuWindow", Store = "RoomStoreMediator";
constexpr int ThreeTrowels = 1050001, Cottage = 4020001, LakeOpened = 3020201;

bool Has(ResourceType type, int amount) {
    return PlayerResourceInfo::GetResource(type) >= amount;
}

// Gate for the goals that lead through the living room or ask for something from it.
bool KnowsTheRoom() {
    return PlayerTaskInfo::IsTaskFinished(FirstFurniture);
}

/// A button of the room, for which furnish mode has to be left.
Stop InRoom(const char* button) {
    return {RoomPanel, [button](Player&) {
                // The pointer is kept in the stop beyond this call, so pass a string literal.
                if (Tap(button)) return;
                Play::Wait(0.5);  // they may be sliding in
                // Goes back only if the room is still in front and the button is missing after the
                // wait; otherwise a late button would be mistaken for furnish mode.
                if (Sight::FrontScreen() == RoomPanel && !Tap(button)) Tap("m_btnback");
            }};
}

Goal OpenAlbum(std::string_view album, const char* button) {
    return {
        "open an album",
        [album](const Player& player) { return PlayerTaskInfo::IsTaskFinished(LakeOpened) && !player.HasSeen(album); },
        {{Garden, "m_characterBtn"}, {Menu, button}}};
}

// The living room.

int PriceOf(int furnitureId) {
    // A piece already unlocked costs nothing more, which also puts it first in NextPiece.
    if (Rooms::Model(Rooms::Living)->FurnitrueUnlock(furnitureId)) return 0;
    return RoomFurnitureCfgManager::Instance().GetConfigByID(furnitureId)->costNum;
}

int NextPiece() {
    // Takes the cheapest piece of the batch, the first one among equals. Prices of 300, 0 and 120
    // give the piece at 0. The batch must not be empty.
    return std::ranges::min(*Rooms::Model(Rooms::Living)->CurrentBatchFurnitrues, {}, PriceOf);
}

// Makes one press per call, trying them in the order of the way: into furnish mode, open the
// piece's card, then its brush. Each is tried only when the one before it is not there to tap.
void BuyPiece(Player&) {
    const std::string marker = Rooms::Marker(NextPiece());
    if (Tap("m_btnfurnish") || Tap(marker + "/m_infoBtn")) return;
    if (Tap(marker + "/m_btnbrush")) return Play::Wait(0.4);  // for the card to hear
    if (Play::Find("m_infoBtn")) Tap("m_clickMask");          // another card lies over the brush
}

void ChooseLook(Player&) {
    // Submits only after the first look has really been tapped.
    if (TapRow("m_optionList", 0)) Tap("m_btnSubmit");
}

// The nursery.

void SowOrMerge(Player&) {
    // Looks for two different fields of the same level above 0 and drags one onto the other.
    // Levels 2, 0, 2 merge the first into the third; without such a pair, new seeds are taken.
    const auto& fields = PlantProxy::Find()->FieldDatas;
    for (const auto& from : fields) {
        for (const auto& to : fields) {
            if (from != to && from->Level > 0 && from->Level == to->Level) return Nursery::Drag(from->Id, to->Id);
        }
    }
    Tap("m_btnSeeds");
}

// The shop.

void BuyTrowels(Player&) {
    // Without the list, the tab with the props has to be opened first; the next call then finds
    // the goods.
    Play::Find("m_listContet") ? Shopping::Tap(ThreeTrowels) : void(Tap("btn_props"));
}

// Clothes.

const std::vector<int>& TeaPartyPieces() {
    // The task names a suit in its first parameter, and the suit names the pieces. The reference
    // points into the table's own row.
    const int suit = TaskCfgManager::Instance().GetConfigByID(TeaParty)->taskParam.front();
    return SuitCfgManager::Instance().GetConfigByID(suit)->clothesId;
}

bool Owns(int piece) {
    return Contains(PlayerClothesInfo::Wardrobe().ClothesList, piece);
}

// The place is the position among the store's goods, from which the name of the buy button is
// made.
struct Offer {
    int place = 0, price = 0;
};

/// The cheapest piece of the tea party that the room store has today. The dress is more than the player wants to pay.
std::optional<Offer> TeaPartyOffer() {
    constexpr int MostToPay = 400;
    std::optional<Offer> best;
    for (int place = 0; const auto& good : RoomStoreInfo::CurRoomStoreGoods()) {
        const auto row = RoomstoreCfgManager::Instance().GetConfigByID(good->Id);
        const bool isWanted = Contains(TeaPartyPieces(), row->itemId) && !Owns(row->itemId);
        // The limit holds until a first offer is found, then that offer's price does. Prices of
        // 300, 450 and 200 give 300, skip 450 and end at 200. A later piece at the same price
        // replaces the earlier one.
        if (isWanted && row->buyNum <= (best ? best->price : MostToPay)) best = {place, row->buyNum};
        // Unwanted goods are counted too, or the place would no longer fit the item on the shelf.
        ++place;
    }
    return best;
}

bool CanBuyClothes(const Player&) {
    // The store is searched only when the room is known and the task is open; otherwise there is
    // no offer and no price to compare.
    const auto offer = KnowsTheRoom() && OpenTasks::Find(TeaParty) ? TeaPartyOffer() : std::nullopt;
    return offer && Has(ResourceType::Diamond, offer->price);
}

void BuyClothes(Player&) {
    // Needs an offer to exist, which the goal's condition asks for. It is looked up again because
    // the goods may have changed since.
    Tap(fmt::format("Item{}/btn_Buy", TeaPartyOffer()->place));
}

void WatchAdForDiamonds(Player&) {
    constexpr double Day = 24 * 3600;
    // Without an ad to watch, the player stays away for 24 * 3600 = 86400 seconds.
    if (!Tap("FreeVoucherWindow/btn_ad")) Play::Pause(Day);
}

/// The first piece of the tea party that the player owns, until one is worn.
int PieceToWear() {
    const auto& pieces = TeaPartyPieces();
    // One worn piece is enough, so the goal ends there. 0 also stands for owning none, and then
    // there is nothing to put on.
    if (std::ranges::any_of(pieces, [](int id) { return Contains(PlayerClothesInfo::CurWear(), id); })) return 0;
    const auto owned = std::ranges::find_if(pieces, Owns);
    return owned == pieces.end() ? 0 : *owned;
}

void Wear(Player&) {
    constexpr const char* Tabs[] = {"btn_Hair", "btn_Suit", "btn_Coat", "btn_Pants", "btn_Shoes", "btn_Hand"};
    const int piece = PieceToWear();
    // The row is named after the piece's id and is missing while another tab is open. Types start
    // at 1, so type 3 opens the tab at index 2, btn_Coat; the next call then finds the row.
    if (!Tap(std::to_string(piece)))
        return void(Tap(Tabs[ClothesCfgManager::Instance().GetConfigByID(piece)->type - 1]));
    Play::Wait(0.3);
    Tap("btn_Wear");
}

// The garden.

/// Drags the cottage into view, and holds a finger on it.
void PressCottage(Player&) {
    const Vec2 world = WorldFacilityController::Instance().GetGroupBounds(Cottage)->Centre();
    const Vec2 point = UI::ScreenToGlobal(CameraStack::Main()->WorldToScreen({world.x, world.y, 0}));
    const Vec2 middle = Screen::Size() / 2, reach = Screen::Size() * 0.3f, away = point - middle;
    // Limits a drag to 30 % of the screen in each direction. On a screen of 1000 by 2000, a
    // cottage (500, 900) away from the middle gives a pull of (300, 600), and later calls cover
    // the rest.
    const Vec2 pull{std::clamp(away.x, -reach.x, reach.x), std::clamp(away.y, -reach.y, reach.y)};
    // An unchanged pull means that the cottage is within reach, so it is pressed where it stands.
    // Otherwise the finger moves against the offset, which brings the cottage nearer to the
    // middle.
    pull == away ? Play::LongPress(point) : Play::Drag(middle, middle - pull, 0.6);
    Play::Wait(1);
}

void Restyle(Player& player) {
    constexpr int FirstStyle = 4030011;
    const bool hasFirst = WorldFacilityController::Instance().GetCurOptionId(Cottage) == FirstStyle;
    // Picks the second row when the first style is in place, so that the choice differs from the
    // present look. It is remembered only if both taps landed; a failed one leaves the goal open.
    player.memory.hasRestyled = TapRow("m_buildingLst", hasFirst ? 1 : 0) && Tap("m_okBtn");
}

}  // namespace

Goal Furnish(int taskId) {
    // The price is asked for only while the task is open, as the test before it ends the condition
    // early.
    return {
        "furnish the living room",
        [taskId](const Player&) { return OpenTasks::Find(taskId) && Has(ResourceType::Diamond, PriceOf(NextPiece())); },
        {{Garden, "btn_furnish"}, {RoomPanel, BuyPiece}, {"FurnishOptionMediator", ChooseLook}}};
}

// The goals are static because the returned span points into them and has to outlive the call.
std::span<const Goal> Errands() {
    static const Goal goals[] = {
        {"sow and merge",
         [](const Player& player) { return KnowsTheRoom() && player.ledger.Count(Deed::Harvest) < 3; },
         {{Garden, "btn_furnish"}, InRoom("m_btnplant"), {"PlantMediator", SowOrMerge}}},
        {"claim a room task",
         [](const Player&) {
             // The list of room tasks may not exist yet, so it is tested before it is searched.
             const auto& tasks = PlayerTaskInfo::RoomTaskDatas();
             return KnowsTheRoom() && tasks && std::ranges::any_of(*tasks, &RoomTaskData::ReceiveAble);
         },
         {{Garden, "btn_furnish"},
          InRoom("m_btntask"),
          {"RoomTaskMediator", [](Player&) { TapRow("lt_RoomTasks", 0, "btn_go"); }}}},
        {"buy a tool",
         [](const Player& player) {
             // One purchase in the ledger ends this goal for good, whatever was bought.
             return PlayerTaskInfo::IsTaskFinished(LakeOpened) && player.ledger.Count(Deed::Purchase) == 0 &&
                    Has(ResourceType::Gold, ShopCfgManager::Instance().GetConfigByID(ThreeTrowels)->cost);
         },
         {{Garden, "m_characterBtn"},
          {Menu, "btn_shop"},
          {"ShopMediator", BuyTrowels},
          {"MessageTipsPanel", "btn_confirm"}}},
        OpenAlbum("MemoriesMediator", "btn_pdjy"),
        OpenAlbum("CharacterFileMediator", "btn_files"),
        OpenAlbum("ClothesCollectionMediator", "btn_rwda"),
        {"restyle the cottage",
         [](const Player& player) {
             // Asks for 150 gold beforehand, so the player does not reach the styles without
             // money.
             return PlayerTaskInfo::IsTaskFinished(LakeOpened) && !player.memory.hasRestyled &&
                    Has(ResourceType::Gold, 150);
         },
         {{Garden, PressCottage}, {"BuildingMediator", Restyle}}},
        {"make a wish",
         [](const Player& player) {
             // Open only during a raffle period, and a single wish in the ledger is enough.
             return KnowsTheRoom() && RafflePeriod::WithinPeriod() && player.ledger.Count(Deed::Wish) == 0;
         },
         {{Garden, "m_btnRaffle"}, {"RaffleMediator", "m_btnraffle"}}},
        Furnish(LivingRoom),
        {"buy a piece of clothing",
         CanBuyClothes,
         {{Garden, "btn_ZBG"}, {Store, BuyClothes}, {"MessageTipsPanel", "btn_confirm"}}},
        {"wear a new piece",
         [](const Player&) { return PieceToWear() != 0; },
         {{Garden, "btn_furnish"}, InRoom("m_btndressroom"), {"ClothesChangeMediator", Wear}}},
    };
    return goals;
}

// What helps when the errands above are stuck: new goods if the store has no fitting piece, and
// diamonds as long as the tea party or the living room is open. The second looks at no balance, so
// it holds even for a player who could pay already.
std::span<const Goal> LastErrands() {
    static const Goal goals[] = {
        {"have the room store's goods changed",
         [](const Player&) { return OpenTasks::Find(TeaParty) && !TeaPartyOffer(); },
         {{Garden, "btn_ZBG"}, {Store, "btn_Refresh"}}},
        {"get more diamonds",
         [](const Player&) { return (OpenTasks::Find(TeaParty) || OpenTasks::Find(LivingRoom)); },
         {{Garden, "btn_furnish"}, InRoom("m_freeDiamond"), {"FreeVoucherWindow", WatchAdForDiamonds}}},
    };
    return goals;
}

}  // namespace Game::Goals
