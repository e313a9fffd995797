#pragma once

#include <optional>
#include <string_view>

namespace Game {

enum class TaskChooseType { None = 0, CostResource = 1, AddFavourability = 2, ShowStory = 3 };

/// What an option of a choice does: a cell `optionResult` of the table StoryChooseOption.
struct ChoiceResult {
    /// A kind and one or two parameters, "3,1122". A text without a comma does nothing. None when a part is no integer.
    static std::optional<ChoiceResult> Parse(std::string_view text);

    TaskChooseType _currentChooseType = TaskChooseType::None;
    int _chooseParam1 = 0;
    int _chooseParam2 = 0;
};

}  // namespace Game
