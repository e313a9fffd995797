/*
 * Checks that a player can get through the tasks from the first to the last. Run follows the links
 * from the opening task and blames the tasks never reached, then compares the points of the
 * chapters, the end of the chain and the sum of the prices, and finally looks at each task by
 * itself. The methods share the task table and change no state of their own. Only BlameForLost
 * depends on an earlier step, as it needs the finished set from CheckOpening.
 */
#include <fmt/core.h>

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "assets/checks/Checks.h"
#include "config/EconomyTables.h"
#include "config/FurnishTables.h"
#include "config/SystemTables.h"
#include "config/TaskTables.h"
#include "config/WardrobeTables.h"
#include "core/defines/SysConfigDefine.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/types/ResourceType.h"
#include "core/types/RoomStoreTypes.h"
#include "core/types/TaskTypes.h"

namespace ContentBuild {
namespace {

using namespace Game;

/// "Tasks that cannot get stuck" in docs/tables.md gives the reasons.
class ChainCheck {
public:
    explicit ChainCheck(const Inspection& inspection)
        : inspection_(inspection), tasks_(inspection.Rows<TaskCfgManager>()) {}

    void Run() const {
        CheckOpening();
        CheckChapters();
        const auto stuff = inspection_.Rows<StuffCfgManager>();
        const StuffConfig* limits = stuff.TryGet(SysStuffIdDefine::PLANT_UNLOCK_ID);
        const StuffConfig* start = stuff.TryGet(SysStuffIdDefine::USER_RESOURCE_ID);
        if (limits && start) {  // otherwise refused with the other ids that the code names
            CheckEnd(*limits);
            // The budget is what the player starts with plus the distance of config4 from the base
            // of the level ids, which counts one Yurbel for each level. A start of 3 and a config4
            // that lies 200 above the base give 203.
            CheckPrices(start->config3 + limits->config4 - SysConfigDefine::MATCH_INSTANCE_ID_BASE);
        }
        for (const auto& [id, task] : tasks_) {
            CheckProgress(task);
            IsSideTask(TaskType{task.taskType}) ? CheckPieces(task) : CheckSubject(task);
        }
    }

private:
    void Refuse(const TaskConfig& task, std::string_view column, std::string_view why) const {
        inspection_.Problem<TaskCfgManager>(task.id, column, why);
    }

    void CheckOpening() const {
        std::deque<int> open;
        for (const auto& [id, task] : tasks_) {  // the game begins with the lowest id
            // The queue holds at most one task here, and a lower id replaces it. If chapter 1 has
            // no task, it stays empty and every task counts as lost.
            if (task.chapterId == 1 && (open.empty() || id < open.front())) open = {id};
        }
        std::set<int> opened(open.begin(), open.end());
        for (; !open.empty(); open.pop_front()) {
            // This refers to the table and not to the queue, so adding to the queue below doesn't
            // disturb it.
            const TaskConfig& task = tasks_.at(open.front());
            for (const std::string_view column : {"childTaskIds", "triggerTaskLst"}) {
                const bool isStep = column == "childTaskIds";
                for (const int id : isStep ? task.childTaskIds : task.triggerTaskLst) {
                    const TaskConfig* next = tasks_.TryGet(id);
                    if (!next) continue;  // the table's own rule says so
                    // A task opened before is not queued again. Besides reporting the second
                    // opener, this ends the walk when tasks open each other in a circle.
                    if (!opened.insert(id).second) {
                        Refuse(task, column, fmt::format("{} is opened twice", id));
                        continue;
                    }
                    open.push_back(id);
                    // The fault is put on the opened task, whose flag disagrees with the list it
                    // was found in, and not on its opener.
                    if ((next->isChildTask == 1) != isStep)
                        Refuse(*next, "isChildTask", "1 is for what a task lists in childTaskIds");
                }
            }
        }
        BlameForLost(opened);
    }

    /// A lost task may only follow another one, even one below it in the table, so each is traced back to the first.
    void BlameForLost(const std::set<int>& opened) const {
        // Maps each task to the first one in the table that lists it. The opener of a lost task is
        // lost as well, because CheckOpening has added all existing tasks that an opened one
        // lists.
        std::map<int, int> openers;
        for (const auto& [id, task] : tasks_) {
            for (const auto* list : {&task.childTaskIds, &task.triggerTaskLst}) {
                for (const int next : *list) openers.try_emplace(next, id);
            }
        }
        std::map<int, int> traced;  // and from which task
        for (const auto& [id, task] : tasks_) {
            if (opened.contains(id)) continue;
            // Walks from opener to opener until a task has none or was traced before. If 9 opens 8
            // and nothing opens 9, the trace from 8 ends at 9 and blames it; the later trace from
            // 9 stops at once, finds the mark of 8 and is skipped.
            int first = id;
            while (traced.try_emplace(first, id).second && openers.contains(first)) first = openers.at(first);
            if (traced.at(first) != id) continue;  // an earlier trace has gone on from here
            // A walk that stops at a task with an opener has come back to one of its own. If 20
            // and 21 open each other, the trace from 20 returns to 20, which is blamed for the
            // whole circle.
            const bool isLoop = openers.contains(first);
            Refuse(tasks_.at(first), "id", isLoop ? "only tasks that follow it open it" : "no task opens it");
        }
    }

    void CheckEnd(const StuffConfig& limits) const {
        const TaskConfig* last = tasks_.TryGet(limits.config5);
        if (!last) {
            inspection_.Problem<StuffCfgManager>(limits.id, "config5", "there is no such task to end on");
        } else if (!last->triggerTaskLst.empty() || last->chapterAddPoint != 0) {
            Refuse(*last, "id",
                   "the last task, which Stuff names, can't be done, so it opens nothing and adds no points");
        }
    }

    void CheckPrices(int yurbels) const {
        int price = 0;
        for (const auto& [id, task] : tasks_) {
            if (ResourceType{task.openItemId} == ResourceType::Yurbel) price += task.openItemNum;
            // The sum runs in table order and may equal the budget. With a budget of 10 and prices
            // of 4, 5 and 3 it comes to 4, 9 and 12, so the third task is refused and the rest are
            // not looked at.
            if (price <= yurbels) continue;
            return Refuse(task, "openItemNum",
                          fmt::format("up to here the tasks take {} Yurbels, and all levels bring {}", price, yurbels));
        }
    }

    void CheckChapters() const {
        for (const auto& [id, chapter] : inspection_.Rows<ChapterCfgManager>()) {
            int points = 0;
            for (const auto& [taskId, task] : tasks_) {
                // Tasks refer to a chapter by its order, not by the id of its row.
                if (task.chapterId == chapter.order) points += task.chapterAddPoint;
            }
            if (points == chapter.yurbelNum) continue;
            inspection_.Problem<ChapterCfgManager>(id, "yurbelNum",
                                                   fmt::format("its tasks add up to {} points", points));
        }
    }

    void CheckProgress(const TaskConfig& task) const {
        if (IsSideTask(TaskType{task.taskType})) {
            if (task.chapterAddPoint != 0) Refuse(task, "chapterAddPoint", "a side task adds no points");
            return;
        }
        const std::vector<int>& steps = task.childTaskIds;
        // The 0 has to come first and only once. An empty list is fine and means that the task has
        // no steps.
        if (!steps.empty() && (steps.front() != 0 || std::ranges::count(steps, 0) != 1))
            Refuse(task, "childTaskIds", "it begins with 0, the task's own step");
        if (!steps.empty() && !task.triggerTaskLst.empty())
            Refuse(task, "triggerTaskLst", "its last step opens what follows");
        if ((!steps.empty() || task.isChildTask == 1) && task.chapterAddPoint != 1)
            Refuse(task, "chapterAddPoint", "a step adds 1 point");

        // The task's own point counts along with those of its steps. For the steps 0, 31 and 32
        // with 1 point each, totalNum has to be 3: the task itself, 31 and 32. Ids without a row
        // add nothing.
        int progress = task.chapterAddPoint;
        for (const int id : steps) {
            if (const TaskConfig* step = tasks_.TryGet(id)) progress += step->chapterAddPoint;
        }
        if (progress != task.totalNum) Refuse(task, "totalNum", fmt::format("its progress comes to {}", progress));
    }

    void CheckSubject(const TaskConfig& task) const {
        const auto type = TaskType(task.taskType);
        const bool choosesStyle = type == TaskType::ChangeModel || type == TaskType::BuildModel;
        if (!choosesStyle && type != TaskType::ShowStory && type != TaskType::ChooseOption) return;
        // The empty list is handled first, as front may not be called on it. The 0 then means no
        // subject, which only the two style types may have, and only with a story before the task.
        const int subject = task.taskParam.empty() ? 0 : task.taskParam.front();
        if (task.taskParam.empty() || (subject == 0 && !choosesStyle)) {
            Refuse(task, "taskParam", "a task of this type needs one");
        } else if (subject == 0 && task.plotBeforeId == 0) {
            Refuse(task, "plotBeforeId", "without a facility, the story before the task holds the choice");
        }
    }

    void CheckPieces(const TaskConfig& task) const {
        if (task.taskParam.size() < 2) return Refuse(task, "taskParam", "it says of what, and how many");
        const bool isFurniture = TaskType{task.taskType} == TaskType::Furnish;
        const int pieces = isFurniture ? PiecesOfRoom(task.taskParam[0]) : PiecesOnSale(task.taskParam[0]);
        // The first parameter is a room for furniture and a suit for clothes, the second is how
        // many pieces the task asks for. Asking for exactly as many as there are passes.
        if (task.taskParam[1] > pieces) Refuse(task, "taskParam", fmt::format("there are only {} such pieces", pieces));
    }

    int PiecesOfRoom(int roomId) const {
        return std::ranges::count_if(inspection_.Rows<RoomFurnitureCfgManager>(), [&](const auto& entry) {
            // Pieces without a positive group belong to no batch, so a task can't count on them.
            return entry.second.room == roomId && entry.second.group > 0;
        });
    }

    /// The clothes of a hard level can be missed for good.
    int PiecesOnSale(int suitId) const {
        const auto suits = inspection_.Rows<SuitCfgManager>();
        const SuitConfig* suit = suits.TryGet(suitId);
        // An unknown suit has no pieces, so a task that asks for one or more of it is refused.
        if (!suit) return 0;
        return std::ranges::count_if(inspection_.Rows<RoomstoreCfgManager>(), [&](const auto& entry) {
            return RoomStoreItem{entry.second.itemType} == RoomStoreItem::Clothes &&
                   std::ranges::count(suit->clothesId, entry.second.itemId) > 0;
        });
    }

    const Inspection& inspection_;
    Engine::OrderedMap<int, TaskConfig> tasks_;
};

}  // namespace

void CheckTaskChain(const Inspection& inspection) {
    ChainCheck(inspection).Run();
}

}  // namespace ContentBuild
