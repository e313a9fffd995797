#pragma once

#include <optional>
#include <vector>

namespace Game {

/// What one opening of the style panel lets the player choose among. Without a group it offers nothing.
struct StyleOffer {
    /// For a story or a task: all styles of the group.
    static StyleOffer ForTask(int groupId, int taskId);
    /// For a long press: all styles of the option's group.
    static StyleOffer ForRestyling(int optionId);
    /// For the shop: that special style alone.
    static StyleOffer ForScenePackage(int optionId);

    int groupId = 0;
    std::vector<int> options;
    /// Only when a story or a task waits for the choice. A story may say 0.
    std::optional<int> taskId;
};

}  // namespace Game
