#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A room to furnish.
struct RoomConfig {
    int id = 0;
    std::string name;
    int furnitureNum = 0;
    std::string roomRes;  ///< Its template.
    int nextRoom = 0;
    int rewardType = 0;
    int rewardId = 0;  ///< A FacilityChange id.
    FIELDS(RoomConfig, id, name, furnitureNum, roomRes, nextRoom, rewardType, rewardId)
};
using RoomCfgManager = CfgManager<RoomConfig, "Room", TableTexts::Translated>;

/// A place for a piece of furniture.
struct RoomFurnitureConfig {
    int id = 0;
    std::string name;
    int room = 0;
    std::vector<int> resId;  ///< The FurnitureChoose styles on offer.
    std::string picRes;
    int type = 0;      ///< 1: an extra outside the batches, 2: with a choice of styles, otherwise plain.
    int costType = 0;  ///< 1: diamonds, 3: a match level.
    int costNum = 0;
    int group = 0;  ///< Its batch; 0 or less: not part of the room.
    int showType = 0;
    int frameType = 0;
    std::string framePic;
    int framePosition = 0;
    std::vector<int> frameSize;
    FIELDS(RoomFurnitureConfig, id, name, room, resId, picRes, type, costType, costNum, group, showType, frameType,
           framePic, framePosition, frameSize)
};
using RoomFurnitureCfgManager = CfgManager<RoomFurnitureConfig, "RoomFurniture", TableTexts::Translated>;

/// One style of a piece of furniture.
struct FurnitureChooseConfig {
    int id = 0;
    std::string picRes;
    int resType = 0;
    int type = 0;
    int costType = 0;
    int num = 0;  ///< Price.
    int showType = 0;
    std::string smallPic;
    std::string placeEff;
    FIELDS(FurnitureChooseConfig, id, picRes, resType, type, costType, num, showType, smallPic, placeEff)
};
using FurnitureChooseCfgManager = CfgManager<FurnitureChooseConfig, "FurnitureChoose">;

/// A crop of the planting garden; the id is its level.
struct SeedConfig {
    int id = 0;
    std::string name;
    std::string picRes;
    int level = 0;
    int canPlant = 0;
    int plantLevel = 0;
    int canReward = 0;
    int rewardNum = 0;  ///< Diamonds of a harvest.
    FIELDS(SeedConfig, id, name, picRes, level, canPlant, plantLevel, canReward, rewardNum)
};
using SeedCfgManager = CfgManager<SeedConfig, "Seed">;

/// A field of the planting garden.
struct LandConfig {
    int id = 0;
    std::string name;
    int unlockType = 0;  ///< 1: at the match level `unlockNum`.
    int unlockNum = 0;
    FIELDS(LandConfig, id, name, unlockType, unlockNum)
};
using LandCfgManager = CfgManager<LandConfig, "Land">;

/// A garden level. The first row whose `landNum` reaches the number of open fields counts.
struct LandLevelConfig {
    int id = 0;
    int landLevel = 0;
    int landNum = 0;
    FIELDS(LandLevelConfig, id, landLevel, landNum)
};
using LandLevelCfgManager = CfgManager<LandLevelConfig, "LandLevel">;

/// What the golden tree yields at a garden level.
struct GoldenTreeConfig {
    int id = 0;
    std::string name;
    std::string picRes;
    int needLevel = 0;
    int rewardTime = 0;  ///< Seconds of one step.
    int rewardNum = 0;   ///< Diamonds per step.
    int limitTime = 0;   ///< How long the yield builds up at most.
    FIELDS(GoldenTreeConfig, id, name, picRes, needLevel, rewardTime, rewardNum, limitTime)
};
using GoldenTreeCfgManager = CfgManager<GoldenTreeConfig, "GoldenTree">;

}  // namespace Game
