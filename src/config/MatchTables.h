#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A kind of board piece, obstacle or layer; the id is the one that level files use.
struct ElementConfig {
    int id = 0;
    int type = 0;
    std::string icon;  ///< Name of the picture and of the `ElementType` member.
    int layer = 0;
    int relation = 0;
    int life = 0;          ///< Hits it takes.
    int canmove = 0;       ///< 1: can be swapped.
    int candrop = 0;       ///< 1: falls into empty cells.
    int candelete = 0;     ///< 1: a blast destroys it.
    int bombeffect = 0;    ///< Above 0: the way blasts affect it.
    int coloreffect = 0;   ///< Nothing reads it.
    int attacheffect = 0;  ///< Above 0: a match beside it hits it.
    std::string effectresult;
    int linkid = 0;  ///< The kind that replaces it when it is destroyed.
    int collecttype = 0;
    int priority = 0;
    std::string combineFX;    ///< Nothing plays it.
    std::string eliminateFX;  ///< Nothing plays it.
    std::vector<int> guideRelated;
    int influenceElement = 0;
    FIELDS(ElementConfig, id, type, icon, layer, relation, life, canmove, candrop, candelete, bombeffect, coloreffect,
           attacheffect, effectresult, linkid, collecttype, priority, combineFX, eliminateFX, guideRelated,
           influenceElement)
};
using ElementCfgManager = CfgManager<ElementConfig, "Element">;

/// The reward for passing a level for the first time. The first row with the level and its type counts.
struct LevelTypeConfig {
    int id = 0;
    int level = 0;
    int type = 0;
    int rewardId = 0;  ///< A Clothes id, or a Stuff row whose `config1` is a number of diamonds.
    FIELDS(LevelTypeConfig, id, level, type, rewardId)
};
using LevelTypeCfgManager = CfgManager<LevelTypeConfig, "LevelType">;

/// The odds of the coin multiplier on the result popup (ids from 8020001).
struct GoldDoubleConfig {
    int id = 0;
    int type = 0;      ///< 2: chosen by the number of failed tries; otherwise by id.
    int paramNum = 0;  ///< Failed tries from which a row of type 2 applies.
    std::vector<float> doubleTimes;
    std::vector<int> doubleRate;  ///< The weight of each multiplier.
    FIELDS(GoldDoubleConfig, id, type, paramNum, doubleTimes, doubleRate)
};
using GoldDoubleCfgManager = CfgManager<GoldDoubleConfig, "GoldDouble">;

/// A prop of the match. The game takes its props from the Stuff table instead.
struct MatchPropConfig {
    int id = 0;
    std::string name;
    std::string icon;
    int type = 0;
    std::vector<int> elementId;
    int moneyType = 0;
    int moneyAmount = 0;
    int propAmount = 0;
    int openLevel = 0;
    int useMinPower = 0;
    FIELDS(MatchPropConfig, id, name, icon, type, elementId, moneyType, moneyAmount, propAmount, openLevel, useMinPower)
};
using MatchPropCfgManager = CfgManager<MatchPropConfig, "MatchProp">;

}  // namespace Game
