#pragma once

#include <string>
#include <vector>

#include "config/CfgManager.h"

namespace Game {

/// A task of the main chain.
struct TaskConfig {
    int id = 0;
    int chapterId = 0;  ///< The chapter's id less 3010000.
    std::string taskName;
    int taskType = 0;            ///< A `TaskType`.
    std::vector<int> taskParam;  ///< Depends on the type.
    int delayTime = 0;
    int needCoin = 0;  ///< Nothing reads it.
    std::string taskIcon;
    int totalNum = 0;    ///< Progress needed.
    int openItemId = 0;  ///< The resource paid to start it.
    int openItemNum = 0;
    int chapterAddPoint = 0;
    std::vector<int> triggerTaskLst;  ///< The tasks that open when it is done.
    int plotBeforeId = 0;             ///< A story, or 0.
    int plotAfterId = 0;              ///< A story, or 0.
    int rewardId = 0;
    std::vector<int> childTaskIds;  ///< Worked in order.
    int isChildTask = 0;
    int isAuto = 0;  ///< 1: its window opens by itself.
    FIELDS(TaskConfig, id, chapterId, taskName, taskType, taskParam, delayTime, needCoin, taskIcon, totalNum,
           openItemId, openItemNum, chapterAddPoint, triggerTaskLst, plotBeforeId, plotAfterId, rewardId, childTaskIds,
           isChildTask, isAuto)
};
using TaskCfgManager = CfgManager<TaskConfig, "Task", TableTexts::Translated>;
using Task_EnConfig = TaskConfig;
using Task_EnCfgManager = CfgManager<Task_EnConfig, "Task_En">;

/// A chapter of the main chain (ids from 3010001, without gaps).
struct ChapterConfig {
    int id = 0;
    std::string firstChapterName;
    int order = 0;  ///< The chapter's number.
    std::string chapterName;
    std::string chapterIcon;
    std::string chapterDesc;
    int yurbelNum = 0;  ///< The points that complete it.
    int reward1Id = 0;
    int reward2Id = 0;
    int reward3Id = 0;
    int reward4Id = 0;
    int chapterPlotId = 0;
    int boxCount = 0;
    FIELDS(ChapterConfig, id, firstChapterName, order, chapterName, chapterIcon, chapterDesc, yurbelNum, reward1Id,
           reward2Id, reward3Id, reward4Id, chapterPlotId, boxCount)
};
using ChapterCfgManager = CfgManager<ChapterConfig, "Chapter", TableTexts::Translated>;

/// A daily task.
struct TaskDailyConfig {
    int id = 0;
    int dayTurn = 0;
    std::string taskName;
    std::string content;
    int taskParam = 0;
    int goalParam = 0;  ///< The count to reach.
    int rewardItem = 0;
    int itemNum = 0;
    int rewardResource = 0;
    int resourceNum = 0;
    int taskType = 0;    ///< A `TaskDailyType`.
    int unlockType = 0;  ///< 1: after the task `unlockNum`, 2: after that story.
    int unlockNum = 0;
    FIELDS(TaskDailyConfig, id, dayTurn, taskName, content, taskParam, goalParam, rewardItem, itemNum, rewardResource,
           resourceNum, taskType, unlockType, unlockNum)
};
using TaskDailyCfgManager = CfgManager<TaskDailyConfig, "TaskDaily", TableTexts::Translated>;

/// A task that pays for furniture.
struct RoomtaskConfig {
    int id = 0;
    std::string wordDes;
    int taskType = 0;  ///< A `RoomTaskType`.
    int needItem = 0;
    int needNum = 0;
    int rewardType = 0;  ///< 1: diamonds.
    int rewardNum = 0;
    FIELDS(RoomtaskConfig, id, wordDes, taskType, needItem, needNum, rewardType, rewardNum)
};
using RoomtaskCfgManager = CfgManager<RoomtaskConfig, "Roomtask", TableTexts::Translated>;

/// The thanks for a finished list of tasks, which may open an area.
struct TaskFeedbackConfig {
    int id = 0;
    std::string name;
    std::string picRes;
    std::vector<int> unlockId;  ///< The tasks that count as its progress.
    int openItemId = 0;
    int openItemNum = 0;
    int type = 0;
    int areaId = 0;
    int rewardId = 0;
    std::string giver;
    std::string giverNameEn;
    FIELDS(TaskFeedbackConfig, id, name, picRes, unlockId, openItemId, openItemNum, type, areaId, rewardId, giver,
           giverNameEn)
};
using TaskFeedbackCfgManager = CfgManager<TaskFeedbackConfig, "TaskFeedback">;

}  // namespace Game
