#pragma once

namespace Game {

/// The places that offer a rewarded ad. The values are their row ids in the Adv table.
enum class ADType {
    RewardPower = 8010001,
    RewardGold = 8010002,
    BuyFacility = 8010003,
    FinishTaskDaily = 8010004,
    MatchPropBomb = 8010005,
    AddMatchStep = 8010006,
    ResultDouble = 8010007,
    PlantCrop = 8010008,
    SetScarecrow = 8010009,
    SetSunstone = 8010010,
    SetPond = 8010011,
    HarvestCrop = 8010012,
    MatchRestartProp = 8010013,
    RewardYurbel = 8010014,
    RoomStore = 8010015,
    RoomStoreRefresh = 8010016,
    RewardDiamond = 8010017,
    PlantFrenzy = 8010018,
    Raffle = 8010019,
    RewardFurniture = 8010020,
};

}  // namespace Game
