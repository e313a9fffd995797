/*
 * Holds the state of one board piece: its kind, the rights that follow from its config row and
 * cover, its cell and its life. Init finds the components and remembers the rest pose, then
 * ApplyKind derives the rights; ResetElementProperty repeats that last part when the piece changes
 * kind. The cell named here and the cell in MatchContext can differ during a move, and a
 * reservation covers the gap. The reset methods each restore one part of the state, so callers
 * combine them.
 */
#include "match/ElementComponent.h"

#include <fmt/core.h>

#include <iterator>

#include "config/MatchTables.h"
#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/SceneView.h"
#include "engine/ui/Text.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchCombineController.h"
#include "match/board/MatchContext.h"
#include "match/board/MatchDropController.h"
#include "match/effects/MatchObjectPoolManager.h"

// What a piece is and may do. Its motions and shows are in ElementComponentMotions.cpp and ElementComponentShows.cpp.
namespace Game {

// Init has to come first, since it finds the renderer that takes the sprite.
void ElementComponent::InitElement(int newRow, int newCol, Game::ElementType elementType,
                                   std::shared_ptr<Sprite> elementSprite, int configId) {
    Init({newRow, newCol}, elementType, configId);
    if (const auto sprite = renderer_.As<SpriteRenderer>()) sprite->SetSprite(std::move(elementSprite));
}

// A special without a skeleton falls back to a sprite: ResetElementProperty looks it up by kind,
// and replaces configID with the board's id for that kind.
void ElementComponent::InitCombineElement(int row, int column, Game::ElementType elementType, int configID) {
    Init({row, column}, elementType, configID);
    if (!_skeletonAnimation) ResetElementProperty(elementType);
}

void ElementComponent::Init(Cell cell, Game::ElementType elementType, int configId) {
    _skeletonAnimation = Owner().Find<SkeletonPlayer>();
    renderer_ = Owner().Find<Renderer>();
    // Scale and angles as found here become the rest pose that ResetElementTransform restores and
    // IsAtRest compares with, so the object must have its normal size and tilt by now.
    _elementScale = Owner().LocalScale();
    _elementRotation = Owner().LocalAngles();
    SetCell(cell);
    ElementType = elementType;
    ElementConfigId = configId;
    // A negative row, above the board, is drawn in the order of row 0.
    SetElementLayer(std::max(cell.row, 0));
    ApplyKind();
}

// Cell, cover and busy flags stay as they are; only the count of fallen cells starts again.
void ElementComponent::ResetElementProperty(Game::ElementType elementType) {
    MatchContext& board = MatchContext::Instance();
    DropdownGridAmount = 0;
    ElementType = elementType;
    ElementConfigId = board.GetConfigIdByElementTypeName(NameOf(elementType));
    if (const auto sprite = renderer_.As<SpriteRenderer>()) {
        sprite->SetSprite(board.GetSpriteByTileType(BrushType::Element, NameOf(elementType)));
    }
    ApplyKind();
}

// Without a config row the former rights stay in force. CanBeDestroyed and EffectedByBombType are
// written only for kinds that bombs affect, so read them together with CanBeBombExploded, as
// CheckCanDestroy does.
void ElementComponent::ApplyKind() {
    _elementConfig = ElementCfgManager::Instance().GetConfigByID(ElementConfigId);
    if (const auto& row = _elementConfig) {
        CanSwap = row->canmove == 1;
        CanDropDown = row->candrop == 1;
        CanImplicated = row->attacheffect > 0;
        CanBeBombExploded = row->bombeffect > 0;
        if (CanBeBombExploded) {
            CanBeDestroyed = row->candelete == 1;
            EffectedByBombType = static_cast<Game::EffectedByBombType>(row->bombeffect);
        }
        NextLinkElementID = row->linkid;
        InfluenceElement = row->influenceElement;
        LifeCount = row->life;
    }
    // Has to follow the table values, because a cover only takes rights away and would otherwise
    // be overwritten.
    ApplyCoverRule();

    IsNormalElement = IsColour(ElementType);
    IsCombineElement = IsSpecial(ElementType);
    IsLanternElement = IsLantern(ElementType);
    if (IsLanternElement) ShowLife();
    if (const auto animator = Owner().Find<Animator>(); animator && IsNormalElement) animator->SetEnabled(false);
}

// A rope stops both swapping and falling; ice stops swapping only, so an iced piece can still
// drop.
void ElementComponent::ApplyCoverRule() {
    if (!_obstacleComponent) return;
    const ObstacleType cover = _obstacleComponent->ObstacleType;
    if (IsRope(cover) || IsIce(cover)) CanSwap = false;
    if (IsRope(cover)) CanDropDown = false;
}

void ElementComponent::SetElementBeCoveredSign(const Ref<ObstacleComponent>& obstacleComponent) {
    _obstacleComponent = obstacleComponent;
    IsCovered = static_cast<bool>(obstacleComponent);
    if (IsCovered) {
        ApplyCoverRule();
    } else {
        CanSwap = true;
        CanDropDown = _elementConfig && _elementConfig->candrop == 1;
    }
    // Ice leaves its piece free to match, other covers do not. Before IsGameStart, covers can be
    // set without starting a match check.
    const bool mayMatchAgain = !IsCovered || IsIce(obstacleComponent->ObstacleType);
    if (mayMatchAgain && MatchOperationController::Instance().IsGameStart) {
        MatchCombineController::Instance().GetMovedElementsCombine(this);
    }
}

void ElementComponent::ShowLife() {
    const Ref<SceneObject> holder = Owner().Child("UI");
    const Ref<UI::SceneView> view = holder ? holder->Find<UI::SceneView>() : nullptr;
    if (!view) return Console::Error("Cannot find the child \"UI\" with its view on the {}", NameOf(ElementType));
    holder->SetActive(true);
    const Ref<UI::Component> content = view->Content();
    if (const auto text = content ? content->Child("m_bloodTxt").As<UI::Text>() : nullptr) {
        text->SetText(std::to_string(LifeCount));
    }
}

// The board is asked first because a step or swap changes SquareRow and SquareColumn at its start,
// while the board's entry follows later. A piece that the board does not hold answers with its own
// cell.
Cell ElementComponent::BoardCell() const {
    return MatchContext::Instance().FindCellOf(const_cast<ElementComponent*>(this)).value_or(GetCell());
}

void ElementComponent::SetCell(Cell cell) {
    SquareRow = cell.row;
    SquareColumn = cell.col;
    if (_obstacleComponent) _obstacleComponent->ResetObstaclePosition(cell);
}

Vec3 ElementComponent::Centre() const {
    return MatchUtils::CentreOf(GetCell());
}

// A piece holds one reservation at most, so taking a new cell frees the former one.
void ElementComponent::Reserve(Cell cell) {
    ReleaseReservation();
    reserved_ = cell;
    MatchContext::Instance().Grids().SetGridReserved(cell, true);
}

// The exchange empties reserved_ at the same time, so a second call does nothing and cannot free a
// cell that another piece has reserved since.
void ElementComponent::ReleaseReservation() {
    if (const auto cell = std::exchange(reserved_, {})) MatchContext::Instance().Grids().SetGridReserved(*cell, false);
}

// A piece with a NextLinkElementID is not destroyed by a hit, as it still has a stage to turn
// into.
bool ElementComponent::CheckCanDestroy() const {
    return CanBeBombExploded && CanBeDestroyed && NextLinkElementID == 0 && !IsCombining && !IsInProtectedTime &&
           !IsLeaving();
}

// Every kind counts down, but only a lantern shows the number and goes off. With LifeCount 2 a hit
// shows 1 and returns; the next shows 0, halts the fall and sets off the bomb. One more would
// reach -1 and log the error.
void ElementComponent::CutLife() {
    if (IsPreBombing || IsDestroying || IsPreDestroying || IsInProtectedTime) return;
    --LifeCount;
    if (LifeCount < 0) {
        return Console::Error(
            "The life count is less than 1, but has not been destroyed! The row of element: {}, The column of element: "
            "{}, The type of element: {}",
            SquareRow, SquareColumn, NameOf(ElementType));
    }
    if (!IsLanternElement) return;

    if (const auto animator = Owner().Find<Animator>(); animator && animator->IsRunning()) animator->Play("Lantern");
    constexpr std::string_view Glow = "LanternNumberGlow";
    // A glow that is still playing is not doubled by a second hit.
    if (!Owner().Child(Glow)) MatchController::PlayParticleOnce(ElementParticlePath(Glow), {}, GetObject());
    ShowLife();
    if (LifeCount > 0) return;
    PauseDropping();
    MatchOperationController::Instance().CombineElementBomb(this);
}

void ElementComponent::DestroyElementByForce() {
    MatchContext::Instance().RemoveFromBoard(this);
    ReleaseSquare();
    MatchController::ReturnSceneObject(GetObject());
}

void ElementComponent::ReleaseSquare() {
    MatchObjectPoolManager::Instance().ReturnMatchParticle(std::exchange(_hintGlowObject, nullptr));
}

// Changes state only: a running tween goes on and the object stays where it is drawn. Use
// ReleaseSequencesAndTweens and ResetElementTransform for those.
void ElementComponent::ResetElemenetPosition(int newRow, int newColumn) {
    ReleaseReservation();
    SetCell({newRow, newColumn});
    DropdownGridAmount = 0;
    IsSwapping = IsCombining = IsDropping = IsSpring = IsBePushed = false;
    MatchDropController::Instance().CheckRemoveFromMoveElementList(this);
}

void ElementComponent::ResetElementsuperlativeState() {
    SetElementState(ElementState::Idle);
    IsSwapping = IsCombining = IsPreBombing = IsDropping = IsSpring = false;
    IsInProtectedTime = IsLockedBySmartBomb = IsLockedByColorBomb = false;
}

void ElementComponent::ResetElementTransform(bool bResetPosition) {
    Owner().SetLocalScale(_elementScale);
    Owner().SetLocalAngles(_elementRotation);
    if (bResetPosition) Owner().SetPosition(Centre());
}

void ElementComponent::SetElementLayer(int layer) {
    // Row 0 draws at order 1, which leaves order 0 for the colour that Swap puts underneath.
    if (renderer_) renderer_->SetSortingOrder(layer + 1);
}

// The leading spaces let Describe append the result directly: a new piece between two cells gives
// " dropping stepping entering".
std::string ElementComponent::BusyFlags() const {
    const std::pair<bool, std::string_view> flags[] = {
        {IsSwapping, "swapping"},
        {IsCombining, "combining"},
        {IsDropping, "dropping"},
        {IsSpring, "springing"},
        {!HasMovedToTargetPosition, "stepping"},
        {IsPreBombing, "preBombing"},
        {IsCollecting, "collecting"},
        {IsLockedBySmartBomb, "aimedAt"},
        {IsLockedByColorBomb, "colourLocked"},
        {IsDestroying, "destroying"},
        {IsPreDestroying, "preDestroying"},
        {IsInProtectedTime, "protected"},
        {IsInBornTime, "entering"},
        {IsBePushed, "pushed"},
        {IsInBornedAnimation, "beingBorn"},
    };
    std::string names;
    for (const auto& [isSet, name] : flags) {
        if (isSet) names.append(" ").append(name);
    }
    return names;
}

void ElementComponent::Describe(std::string& out) const {
    fmt::format_to(std::back_inserter(out), " {} {};{}{}", NameOf(ElementType), SquareRow, SquareColumn, BusyFlags());
}

}  // namespace Game
