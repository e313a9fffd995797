#pragma once

namespace Game {

/// What the player does to finish a main task.
enum class TaskType {
    None = 0,
    ShowStory = 1,
    ChangeModel = 2,
    BuildModel = 3,
    ChooseOption = 4,
    GiveName = 5,
    FinishImmediate = 6,
    MutexOther = 7,
    RewardTask = 8,
    GivePower = 9,
    Furnish = 10,
    Clothes = 11,
};

/// These run beside the story, and count their own progress.
constexpr bool IsSideTask(TaskType type) {
    return type == TaskType::Furnish || type == TaskType::Clothes;
}

/// What a daily task counts.
enum class TaskDailyType {
    None = 0,
    CollectFruit = 1,
    FinishMatch = 2,
    UseProps = 3,
    BuyInShop = 4,
    Plant = 5,
    SetScarecrow = 6,
    SetSunStone = 7,
    SetPond = 8,
    WatchAd = 9,
};

/// What has to be finished before a daily task opens.
enum class TaskDailyLockType { None = 0, Task = 1, Story = 2 };

/// What a room task counts.
enum class RoomTaskType { Pass = 1, Remove = 2, Combine = 3, UseItem = 4, UseYurbel = 5 };

}  // namespace Game
