#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Renderer.h"
#include "engine/tween/Tween.h"
#include "match/Square.h"

namespace Engine {
class SkeletonPlayer;
class Sprite;
}  // namespace Engine

namespace Game {

class ObstacleComponent;
struct ElementConfig;

/// A piece: a colour, a special, a lantern or something in the way. It carries its rights and its busy flags, and plays
/// its own motions and shows; which piece moves when is for the controllers to say. Its object is never reused.
///
/// A piece makes one motion at a time: each new one ends the last, and all of them end on the centre of its cell.
class ElementComponent final : public Square {
public:
    Game::ElementType ElementType = ElementType::Empty;
    int ElementConfigId = 0;
    bool IsNormalElement = false;
    bool IsCombineElement = false;
    bool IsLanternElement = false;

    // Its rights, from its row of the Element table and from its cover.
    bool IsCovered = false;
    bool CanSwap = false;
    bool CanDropDown = false;
    bool CanImplicated = false;  ///< a match beside it hits it
    bool CanBeBombExploded = false;
    bool CanBeDestroyed = false;
    Game::EffectedByBombType EffectedByBombType = EffectedByBombType::None;
    int LifeCount = 0;
    int InfluenceElement = 0;   ///< the lanterns that its end wears down
    int NextLinkElementID = 0;  ///< what a hit turns it into

    // Busy flags. Rules ask them through the predicates of `MatchUtils`.
    bool IsSwapping = false;
    bool IsCombining = false;
    bool IsDropping = false;  ///< from its first step down until its landing spring has ended
    bool IsPreBombing = false;
    bool IsCollecting = false;
    bool IsLockedBySmartBomb = false;
    bool IsLockedByColorBomb = false;
    bool IsDestroying = false;
    bool IsPreDestroying = false;
    bool IsInProtectedTime = false;
    bool IsInBornTime = false;  ///< falling in from above or out of a portal
    bool IsHinting = false;
    bool IsBePushed = false;
    bool IsSpring = false;
    bool IsInBornedAnimation = false;
    bool HasEnteredNewGrid = false;        ///< within a step: the cell ahead holds it already
    bool HasMovedToTargetPosition = true;  ///< not within a step

    int DropdownGridAmount = 0;  ///< cells fallen since it last rested
    Game::ElementState ElementState = ElementState::Idle;

    // Set-up.

    void InitElement(int newRow, int newCol, Game::ElementType elementType, std::shared_ptr<Sprite> elementSprite,
                     int configId);
    void InitCombineElement(int row, int column, Game::ElementType elementType, int configID);
    /// Turns it into another kind where it is, with that kind's sprite and row.
    void ResetElementProperty(Game::ElementType elementType);
    /// Its cover has changed, or with none has gone.
    void SetElementBeCoveredSign(const Ref<ObstacleComponent>& obstacleComponent);

    const Ref<ObstacleComponent>& Cover() const { return _obstacleComponent; }
    /// The skeleton of a special, else the sprite.
    const Ref<Renderer>& GetRenderer() const { return renderer_; }
    /// The cell that holds it now: early in a step or during a swap that is not yet the one that it names.
    Cell BoardCell() const;
    bool IsLeaving() const { return IsDestroying || IsCollecting; }
    bool IsInPortal() const { return inPortal_; }
    /// On the centre of its cell, upright and of its own size.
    bool IsAtRest() const;
    /// The busy flags that are set, each after a space.
    std::string BusyFlags() const;

    // Motions.

    /// `callBack` runs when the time is up, also when the piece has left the board meanwhile.
    void Swap(int newRow, int newColumn, float durationTime, bool bAboveElement, Delegate<> callBack = {});
    /// One step, into a cell that it reserves.
    void Drop(int newRow, int newCol, bool isNewElement);
    /// Lands with a spring, and is then checked for a match.
    void StopDropping();
    void TryKillSpring();
    void PauseDropping();
    /// Nothing unless its fall is paused.
    void ContinueDropping();
    void OnElementTransferToNewPosition(int newRow, int newCol);
    /// Thrown away from a blast and back again, in 0.78 s.
    void OnElementBePushedTween1(int centerRow, int centerCol, int rotator, bool bDestroy, Delegate<> tweenCallback);
    /// Pushed away to its end, in 0.18 s.
    void OnElementBePushedTween2(int centerRow, int centerCol, Delegate<> tweenCallback);
    void OnElementBombed();
    /// It has outlived a hit: it falls on, or returns to the centre of its cell. `ReleaseElement` sees to this.
    void RecoverFromHit();
    /// The bounce of a refused move. `direction` is +1 towards higher columns or rows, else -1.
    void OnElementBorderSpring(int direction, bool bUpDown);
    void OnElementCombineMoveToCenter(int centerRow, int centerCol);
    /// Stops it where it is. No flag changes and nobody is called.
    void ReleaseSequencesAndTweens();

    // Shows. Those with a result answer their length in seconds, or 0 when nothing plays.

    float OnCombineColorScaleChangeTween();
    void FadeInAndFadeOut(bool bFade, float duration);
    float PlayBomberBirthAnimation();
    void PlayBomberIdleAnimation();
    /// "baozha" unless another is named.
    float PlayCombineElementBombAnimation(std::string_view bombName = {}, bool bLoop = false);
    void PlayBomberExplodeAnimationInfinitely();
    float PlayFadeAwayAnimation();
    void SetElementState(Game::ElementState animState);
    void ShowHintGlowParticle();
    void HideHintGlowParticle();

    // Hits.

    bool CheckCanDestroy() const;
    /// Its shards; a piece with a next stage turns into that.
    void PlayDestoryShow(bool bPlayParticle);
    /// A lantern goes off with its last life.
    void CutLife();
    /// Takes it out of every cell and list, and destroys it with its cover.
    void DestroyElementByForce();
    void ReleaseSquare() override;

    // Resets.

    /// Gives it another cell, to which it does not move by itself, and ends its fall or swap.
    void ResetElemenetPosition(int newRow, int newColumn);
    void ResetElementsuperlativeState();
    void ResetElementTransform(bool bResetPosition);
    /// Draws it in the order of the row `layer`.
    void SetElementLayer(int layer);
    /// Frees the cell that it was on its way into.
    void ReleaseReservation();

    void Describe(std::string& out) const override;

private:
    void Init(Cell cell, Game::ElementType elementType, int configId);
    void ApplyKind();
    void ApplyCoverRule();
    void ShowLife();
    void SetCell(Cell cell);
    Vec3 Centre() const;

    void Reserve(Cell cell);
    void Interrupt();
    void BeginStep(Cell to);
    void TweenDropdown(float startY, float hold, float duration);
    void EnterCell();
    void AfterTransfer();
    void EndSpring();
    Vec3 AwayFrom(Cell centre) const;
    void Sway(Game::ElementType formerType);
    float PlaySkeleton(std::string_view animation, bool loop, Delegate<> ended = {});

    std::shared_ptr<const ElementConfig> _elementConfig;
    Ref<ObstacleComponent> _obstacleComponent;
    Ref<Renderer> renderer_;
    Ref<SkeletonPlayer> _skeletonAnimation;
    Ref<SceneObject> _hintGlowObject;
    Vec3 _elementScale{1, 1, 1};
    Vec3 _elementRotation;
    std::optional<Cell> reserved_;
    bool inPortal_ = false;
    Tween motion_;
    Tween _hintSequence;
};

}  // namespace Game
