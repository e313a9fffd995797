#pragma once

#include "engine/scene/Renderer.h"
#include "match/MatchDefines.h"

namespace Game {

/// The frame round the selected piece. It pulses once, and the selection ends with it. The level flow owns it.
class SelectedComponent final : public Object {
public:
    /// Makes its object below the board's piece node, hidden.
    SelectedComponent();

    void SetSelectedShowObjectPosition(Cell cell);
    void HideSelectedShowObject() const;

private:
    void OnDestroying() override;

    Ref<SceneObject> _selectedShowObject;
    Ref<Renderer> _spriteRenderer;
};

}  // namespace Game
