#pragma once

#include <vector>

#include "core/Prelude.h"
#include "core/types/MatchTypes.h"
#include "engine/base/Ref.h"

namespace Game {

class ElementComponent;

/// A match: its pieces and the special that it makes. A plain value, made anew by each detection.
struct Combine {
    /// `CombineNone` for a plain three.
    Game::ElementType ElementType = Game::ElementType::CombineNone;
    /// In the order in which they were found. The special is born on the first.
    std::vector<Ref<ElementComponent>> ElementComList;

    /// A missing piece is refused with an error line.
    void AddElementComponent(const Ref<ElementComponent>& piece);
    /// Anything but `CombineNone` or a special is refused with an error line.
    void SetCombineElementType(Game::ElementType type);
};

}  // namespace Game
