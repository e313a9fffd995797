/*
 * Reads an option's cell as comma-separated integers, giving up at the first part that is none.
 */
#include "formats/ChoiceResult.h"

#include <ranges>
#include <vector>

#include "engine/text/ParseInteger.h"

namespace Game {

std::optional<ChoiceResult> ChoiceResult::Parse(std::string_view text) {
    if (text.find(',') == text.npos) return ChoiceResult();
    std::vector<int> numbers;
    for (const auto part : std::views::split(text, ',')) {
        const auto number = Engine::ParseInteger({part.begin(), part.end()});
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    // The comma found above ensures at least two numbers; a fourth is parsed but dropped.
    return ChoiceResult{TaskChooseType(numbers[0]), numbers[1], numbers.size() > 2 ? numbers[2] : 0};
}

}  // namespace Game
