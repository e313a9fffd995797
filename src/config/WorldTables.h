#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A character of the world and the stories.
struct RoleConfig {
    int id = 0;
    std::string roleName;
    std::string roleNameEn;
    std::vector<std::string> modelNames;
    std::string moveActName;
    std::vector<std::string> doubleClickAct;  ///< One animation for each entry of `ClickTalk`.
    std::vector<int> ClickTalk;               ///< Language ids.
    std::vector<std::string> actionNames;
    std::vector<std::string> actionCycle;  ///< The animations that loop.
    std::vector<std::string> idleActions;
    FIELDS(RoleConfig, id, roleName, roleNameEn, modelNames, moveActName, doubleClickAct, ClickTalk, actionNames,
           actionCycle, idleActions)
};
using RoleCfgManager = CfgManager<RoleConfig, "Role">;

/// What a character does during a stretch of the story. The first row that applies counts.
struct NpcAIConfig {
    int id = 0;
    std::string npcName;
    int npcId = 0;            ///< A Role id.
    std::vector<int> TaskId;  ///< First and last task of the stretch, both included.
    std::vector<int> npcAct;
    std::vector<int> actRate;  ///< The weight of each act.
    FIELDS(NpcAIConfig, id, npcName, npcId, TaskId, npcAct, actRate)
};
using NpcAICfgManager = CfgManager<NpcAIConfig, "NpcAI">;

/// One act of a character: a walk to a place, animations there and a remark.
struct NpcActConfig {
    int id = 0;
    std::string npcName;
    int npcId = 0;
    std::string comment;
    std::vector<std::string> actCoordinate;  ///< x, y and z.
    float actFace = 0;                       ///< Heading at the end, in degrees.
    std::string moveActName;
    std::vector<std::string> ActName;  ///< Played in order on arrival.
    std::vector<int> actTalk;          ///< Language ids.
    FIELDS(NpcActConfig, id, npcName, npcId, comment, actCoordinate, actFace, moveActName, ActName, actTalk)
};
using NpcActCfgManager = CfgManager<NpcActConfig, "NpcAct">;

/// An act in the planting garden. The game does not use this table.
struct NpcPlantActConfig {
    int id = 0;
    std::string name;
    std::vector<std::string> act;
    std::string role;
    FIELDS(NpcPlantActConfig, id, name, act, role)
};
using NpcPlantActCfgManager = CfgManager<NpcPlantActConfig, "NpcPlantAct">;

/// How a facility appears, disappears and answers a tap.
struct ModelStyleConfig {
    int id = 0;
    std::string name;
    int style0 = 0;
    std::vector<std::string> styleList;
    int typeId = 0;
    std::string clickFX;  ///< Sound.
    int Ispng = 0;        ///< 1: a flat picture, to which the three modes below apply.
    int tapType = 0;
    int showType = 0;
    int outType = 0;
    std::string clickEffect;
    std::vector<float> effPos;  ///< Offset of the effect; counts only with three numbers.
    FIELDS(ModelStyleConfig, id, name, style0, styleList, typeId, clickFX, Ispng, tapType, showType, outType,
           clickEffect, effPos)
};
using ModelStyleCfgManager = CfgManager<ModelStyleConfig, "ModelStyle">;

/// One style that a facility group can take.
struct FacilityChangeConfig {
    int id = 0;
    std::string icon;   ///< Picture in the package Res_Game.
    int getType = 0;    ///< 1: sold as a scene package.
    int moneyType = 0;  ///< A UserResource id.
    int moneyAmount = 0;
    int type = 0;                   ///< 1: unlocked by an ad.
    std::vector<int> facilityList;  ///< GUIDs of the facilities that it shows.
    std::vector<int> styleList;
    int belongGroup = 0;
    std::string name;
    std::string decs;
    FIELDS(FacilityChangeConfig, id, icon, getType, moneyType, moneyAmount, type, facilityList, styleList, belongGroup,
           name, decs)
};
using FacilityChangeCfgManager = CfgManager<FacilityChangeConfig, "FacilityChange", TableTexts::Translated>;

/// A place in the world whose look the player chooses (ids 402xxxx).
struct FacilityGroupConfig {
    int id = 0;
    std::vector<int> changeList;        ///< FacilityChange ids.
    int taskId = 0;                     ///< The task after which it can be changed.
    int defaultOption = 0;              ///< What a new save starts with.
    std::vector<int> additionalOption;  ///< Those of `changeList` that are scene packages.
    FIELDS(FacilityGroupConfig, id, changeList, taskId, defaultOption, additionalOption)
};
using FacilityGroupCfgManager = CfgManager<FacilityGroupConfig, "FacilityGroup">;

/// The cover over a locked area.
struct ShadeConfig {
    int id = 0;
    int areaId = 0;
    std::string name;
    std::string picRes;
    int unlockId = 0;  ///< The task that lifts it.
    FIELDS(ShadeConfig, id, areaId, name, picRes, unlockId)
};
using ShadeCfgManager = CfgManager<ShadeConfig, "Shade">;

/// A page of the character files.
struct CharacterFileConfig {
    int id = 0;
    std::string characterName;
    int status = 0;
    int roleID = 0;
    std::string avatar;
    std::string image;
    std::string age;
    std::string birthday;
    std::string high;
    std::string lovefood;
    std::string hatefood;
    std::string position;
    int fileUnlockId = 0;            ///< The task that unlocks the page.
    std::vector<int> storyUnlockId;  ///< The n-th task unlocks the n-th story entry.
    std::string story1;
    std::string story2;
    std::string story3;
    std::string story4;
    std::string story5;
    std::string story6;
    std::string story7;
    std::string story8;
    FIELDS(CharacterFileConfig, id, characterName, status, roleID, avatar, image, age, birthday, high, lovefood,
           hatefood, position, fileUnlockId, storyUnlockId, story1, story2, story3, story4, story5, story6, story7,
           story8)
};
using CharacterFileCfgManager = CfgManager<CharacterFileConfig, "CharacterFile", TableTexts::Translated>;

/// A picture that recalls a moment of the story.
struct MemoryConfig {
    int id = 0;
    std::string memoryName;
    int status = 0;  ///< 1: unlocked from the start.
    int unlockTaskID = 0;
    std::string plotID;      ///< The full picture, in Sprites/Story.
    std::string plotIDtiny;  ///< Picture in the package Panel_Memories.
    FIELDS(MemoryConfig, id, memoryName, status, unlockTaskID, plotID, plotIDtiny)
};
using MemoryCfgManager = CfgManager<MemoryConfig, "Memory", TableTexts::Translated>;

/// A line of a conversation; story scripts name it by its id.
struct StoryDialogConfig {
    int id = 0;
    std::string roleName;
    std::string dialogText;
    FIELDS(StoryDialogConfig, id, roleName, dialogText)
};
using StoryDialogCfgManager = CfgManager<StoryDialogConfig, "StoryDialog", TableTexts::Translated>;

/// The choice dialog of a task, with up to three options.
struct StoryChooseOptionConfig {
    int id = 0;
    bool canClose = false;
    std::string optionTitle0;
    int optionType0 = 0;
    std::string optionParam0;
    std::string optionResult0;
    std::string optionTitle1;
    int optionType1 = 0;
    std::string optionParam1;
    std::string optionResult1;
    std::string optionTitle2;
    int optionType2 = 0;
    std::string optionParam2;
    std::string optionResult2;
    std::string desc;
    FIELDS(StoryChooseOptionConfig, id, canClose, optionTitle0, optionType0, optionParam0, optionResult0, optionTitle1,
           optionType1, optionParam1, optionResult1, optionTitle2, optionType2, optionParam2, optionResult2, desc)
};
using StoryChooseOptionCfgManager = CfgManager<StoryChooseOptionConfig, "StoryChooseOption", TableTexts::Translated>;

}  // namespace Game
