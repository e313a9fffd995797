#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A text of the user interface (ids 70xxxxx).
struct ClientStringConfig {
    int id = 0;
    std::string clientText;  ///< The two characters backslash and n stand for a line break.
    FIELDS(ClientStringConfig, id, clientText)
};
using ClientStringCfgManager = CfgManager<ClientStringConfig, "ClientString", TableTexts::Translated>;
using ClientString_EnConfig = ClientStringConfig;
using ClientString_EnCfgManager = CfgManager<ClientString_EnConfig, "ClientString_En">;

/// A panel that the UI manager can open. Of rows with the same `panelName` the first counts.
struct PanelConfig {
    int id = 0;
    std::string panelName;  ///< Name of the mediator and key of the registry.
    int panelLayer = 0;     ///< Sorting layer.
    int panelType = 0;      ///< A `PanelType`.
    int showType = 0;       ///< A `PanelShowType`.
    std::string packageName;
    std::string assetName;
    bool drawBatch = false;
    int ReleaseType = 0;  ///< A `ReleaseType`: when the view and its package are given back.
    FIELDS(PanelConfig, id, panelName, panelLayer, panelType, showType, packageName, assetName, drawBatch, ReleaseType)
};
using PanelCfgManager = CfgManager<PanelConfig, "Panel">;

/// What a character says in the bubble over its head.
struct LanguageConfig {
    int id = 0;
    std::string npcName;
    std::string simpChinese;  ///< Shown whatever the language is.
    FIELDS(LanguageConfig, id, npcName, simpChinese)
};
using LanguageCfgManager = CfgManager<LanguageConfig, "Language", TableTexts::Translated>;

/// A set-up of the game server; the game uses row 7020002.
struct ServerInfoConfig {
    int id = 0;
    std::string productID;
    std::string serverAddr;  ///< Scheme, host and any path prefix.
    std::string protocolVersion;
    FIELDS(ServerInfoConfig, id, productID, serverAddr, protocolVersion)
};
using ServerInfoCfgManager = CfgManager<ServerInfoConfig, "ServerInfo">;

/// A bag of tuning values (ids 104xxxx). What each one means is noted beside it in Stuff.csv.
struct StuffConfig {
    int id = 0;
    int config1 = 0;
    int config2 = 0;
    int config3 = 0;
    int config4 = 0;
    int config5 = 0;
    float config6 = 0;
    float config7 = 0;
    float config8 = 0;
    float config9 = 0;
    float config10 = 0;
    std::string config11;
    std::string config12;
    FIELDS(StuffConfig, id, config1, config2, config3, config4, config5, config6, config7, config8, config9, config10,
           config11, config12)
};
using StuffCfgManager = CfgManager<StuffConfig, "Stuff">;

/// When a button of the main view appears: 1001 furnishing, 1002 scene packages.
struct iconConfig {
    int id = 0;
    std::string name;
    std::string picRes;
    int unlockType = 0;
    int unlockNum = 0;  ///< The story whose end shows the button.
    FIELDS(iconConfig, id, name, picRes, unlockType, unlockNum)
};
using iconCfgManager = CfgManager<iconConfig, "icon">;

/// A text of the daily notification (ids 11010001 to 11010005).
struct pushConfig {
    int id = 0;
    std::string title;
    std::string words;
    int time = 0;  ///< Hour of the day, 0 to 23.
    int group = 0;
    FIELDS(pushConfig, id, title, words, time, group)
};
using pushCfgManager = CfgManager<pushConfig, "push", TableTexts::Translated>;

/// A step of the beginner tutorial.
struct GuideConfig {
    int id = 0;
    int premise = 0;     ///< What starts a chain: 1 story, 2 level info, 3 level, 4 return home, 5 panel.
    std::string uiName;  ///< The panel of premise 5.
    int storyId = 0;     ///< The story whose end starts the chain.
    int levelId = 0;     ///< Level plus 100000.
    int type = 0;        ///< 1 click, 2 slide, 3 double click, 4 click on a world object.
    std::vector<std::string> gesturePos;
    int groupId = 0;                        ///< The world object or planting field that the step points at.
    int highlightType = 0;                  ///< 1 no mask, 2 UI highlight, 3 UI, 4 board cell, 5 full mask.
    std::string highlight;                  ///< Picture in the tutorial's package.
    std::vector<std::string> highlightPos;  ///< A UI path, or a board row and column.
    int contentPos = 0;                     ///< Place of the dialog: 0 low, 1 middle, 2 automatic.
    int nextId = 0;                         ///< 0 ends the chain.
    float waitTime = 0;                     ///< Seconds before the next step.
    std::string avatar;                     ///< The dialog shows only with both a portrait and a text.
    std::string contentId;                  ///< The text itself.
    FIELDS(GuideConfig, id, premise, uiName, storyId, levelId, type, gesturePos, groupId, highlightType, highlight,
           highlightPos, contentPos, nextId, waitTime, avatar, contentId)
};
using GuideCfgManager = CfgManager<GuideConfig, "Guide", TableTexts::Translated>;

}  // namespace Game
