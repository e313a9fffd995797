#pragma once

#include "engine/scene/Renderer.h"
#include "match/MatchDefines.h"

namespace Game {

/// The frame round the selected piece, which it follows. It pulses a few times, and the selection ends with that, or as
/// soon as something takes the piece. The level flow owns it.
class SelectedComponent final : public Object {
public:
    /// Makes its object below the board's piece node, hidden.
    SelectedComponent();

    void ShowOn(const Piece& piece);
    void Hide() const;

private:
    void OnDestroying() override;
    void Follow(const Piece& piece, float alpha) const;

    Ref<SceneObject> _selectedShowObject;
    Ref<Renderer> _spriteRenderer;
};

}  // namespace Game
