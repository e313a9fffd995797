#pragma once

#include <optional>

#include "core/SceneSingleton.h"
#include "engine/scene/Camera.h"
#include "match/MatchDefines.h"

namespace Game {

class Square;

/// Turns one finger on the board into taps, double taps and swaps. It stands on the main camera of the scene "Match",
/// which it also fits to the window and shakes.
class MatchInput final : public SceneSingleton<MatchInput> {
public:
    /// What a narrow window still shows across, in units.
    static constexpr float GRID_WIDTH = 16;

    /// Shuts off all touches on the board, a booster's too. The in-level screen and the tutorial share it.
    bool IsLockMatchCamera = false;

    /// Uses a booster on the piece that the click began on, or closes its popup when there is none.
    void ClickElementInHelpfulPropMediator(int usedPropID);

    /// From now on it shows what the main camera shows at rest.
    void SetEffectCamera(Ref<Camera> camera);
    void ShakeCamera(ShakeStrengthType strengthType);
    /// Centres a board with an even number of rows.
    void AddCameraOffsetToTop();

private:
    /// A way from a piece into a cell beside it. It is made as soon as both are free, also once the finger has left.
    struct Swipe {
        Piece piece;
        Ref<Square> target;
        Cell from, to;
        double time = 0;
    };

    void OnCreated() override;
    void OnFrame() override;
    void OnScreenResize();
    void ResetCameraPosition();

    void FollowFinger();
    void Press();
    void Drag();
    void Release();
    void Tap(const Piece& piece);
    void Wish(const Piece& piece, const Ref<Square>& target);
    bool CanStillBeMade(const Swipe& swipe) const;
    void MakeSwipe();
    Vec3 InWorld(Vec2 onScreen) const;
    Ref<Square> SquareAt(Vec2 onScreen) const;
    Ref<Square> SquareUnderPointer() const;

    Ref<Camera> _matchTopCamera;
    Piece _currentHitElement;
    std::optional<Swipe> swipe_;
    Ref<Square> below_;  ///< the finger, when it last moved
    double _clickTime = 0;
    bool isTap_ = false;  ///< the press of a piece, until it has gone too far
    Vec2 _clickMousePosition;
    ShakeStrengthType _shakeStrengthType = ShakeStrengthType::None;
    Vec3 _orginalPosition;
    float authoredHalfHeight_ = 0;
};

}  // namespace Game
