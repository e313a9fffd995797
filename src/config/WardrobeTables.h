#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A piece of the heroine's clothes.
struct ClothesConfig {
    int id = 0;
    std::string name;
    int type = 0;      ///< A `WearPart`.
    int geType = 0;    ///< A `ClotheGetType`.
    int levelNum = 0;  ///< The level that grants a piece of the kind `Pass`.
    std::string stand;
    std::string skinName;
    std::string iconRes;  ///< With "_S" appended: the small icon.
    FIELDS(ClothesConfig, id, name, type, geType, levelNum, stand, skinName, iconRes)
};
using ClothesCfgManager = CfgManager<ClothesConfig, "Clothes", TableTexts::Translated>;

/// A suit of the collection book.
struct SuitConfig {
    int id = 0;
    std::string name;
    std::vector<int> clothesId;
    std::string picRes;
    std::string unlockPicres;  ///< Shown in place of `picRes` while pieces are missing.
    FIELDS(SuitConfig, id, name, clothesId, picRes, unlockPicres)
};
using SuitCfgManager = CfgManager<SuitConfig, "Suit", TableTexts::Translated>;

/// A set of suits.
struct BrandConfig {
    int id = 0;
    std::string name;
    std::vector<int> suitId;
    int showType = 0;
    std::vector<std::string> bannerRes;
    int rewardID = 0;  ///< The clothes granted for the whole brand, or 0.
    FIELDS(BrandConfig, id, name, suitId, showType, bannerRes, rewardID)
};
using BrandCfgManager = CfgManager<BrandConfig, "Brand", TableTexts::Translated>;

/// A profile picture. A new player has the first row.
struct AvatarConfig {
    int id = 0;
    std::string avatarName;
    std::string resName;
    int status = 0;  ///< 1: unlocked from the start.
    int itemID = 0;
    FIELDS(AvatarConfig, id, avatarName, resName, status, itemID)
};
using AvatarCfgManager = CfgManager<AvatarConfig, "Avatar">;

/// A frame of the profile picture. A new player has the first row.
struct AvatarFrameConfig {
    int id = 0;
    std::string frameName;
    std::string resName;
    int status = 0;  ///< 1: unlocked from the start.
    int itemID = 0;
    FIELDS(AvatarFrameConfig, id, frameName, resName, status, itemID)
};
using AvatarFrameCfgManager = CfgManager<AvatarFrameConfig, "AvatarFrame">;

/// One word for each of the four pools from which names are suggested.
struct NickNameConfig {
    int id = 0;
    std::string firstName;
    std::string secondName;
    std::string thirdName;
    std::string petName;
    FIELDS(NickNameConfig, id, firstName, secondName, thirdName, petName)
};
using NickNameCfgManager = CfgManager<NickNameConfig, "NickName", TableTexts::Translated>;

}  // namespace Game
