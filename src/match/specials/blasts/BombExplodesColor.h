#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "match/specials/blasts/BombExplodes.h"

namespace Game {

/// Clears a colour: a line of light goes to each of its pieces in turn, and then they all go together. Nothing falls
/// meanwhile.
struct BombExplodesColor : BombExplodes {
    static Task BombExecute(Blast blast);

    /// One of the colours on the board, if there is any.
    static std::optional<ElementType> DrawColour();
    /// The lines and what follows them, up to the end of the special. With a `bombType` other than `CombineNone` the
    /// pieces turn into such specials, which go off one after another.
    static Task SpawnLineThenBomb(Piece colorBombElement, ElementType findElementType, ElementType bombType);

private:
    struct Target;
    using Targets = std::vector<std::shared_ptr<Target>>;

    static Targets GetSameTypeElements(ElementType elementType);
    static Task CombineColorLineMove(Vec3 from, std::shared_ptr<Target> target, ElementType bombType);
    static void Convert(Target& target, ElementType bombType);
    static Task ReleaseEachElement(Targets targets, ElementType bombType);
};

}  // namespace Game
