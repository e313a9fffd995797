#include "config/MatchTables.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "match/ElementComponent.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"

// What a piece shows in its place: the animations of specials, hints, fades and shards.
namespace Game {

float ElementComponent::PlaySkeleton(std::string_view animation, bool loop, Delegate<> ended) {
    if (!_skeletonAnimation || !_skeletonAnimation->HasAnimation(animation)) {
        if (_skeletonAnimation) Console::Error("The {} has no animation \"{}\"", NameOf(ElementType), animation);
        ended();
        return 0;
    }
    const Ref<SkeletonPlay> play = _skeletonAnimation->Play(0, animation, loop);
    if (ended) play->OnComplete().Add(std::move(ended));
    return _skeletonAnimation->LengthOf(animation);
}

float ElementComponent::PlayBomberBirthAnimation() {
    if (!IsCombineElement) return 0;
    Owner().SetActive(true);
    if (ElementType == ElementType::CombineWholeRow || ElementType == ElementType::CombineWholeColumn) {
        MatchController::PlayParticleOnce(ElementParticlePath("WholeBirthParticle"), {}, GetObject());
    }
    IsInBornedAnimation = true;
    if (_skeletonAnimation) {
        _skeletonAnimation->SetSortingLayer(SortingLayer::AdvanceBehind);
        _skeletonAnimation->SetSortingOrder(static_cast<int>(ElementType));
    }
    return PlaySkeleton("shengzhang", false, Bind(this, &ElementComponent::PlayBomberIdleAnimation));
}

void ElementComponent::PlayBomberIdleAnimation() {
    IsInBornedAnimation = false;
    if (!_skeletonAnimation) return;
    _skeletonAnimation->SetSortingLayer(SortingLayer::Default);
    _skeletonAnimation->SetSortingOrder(SquareRow);
    PlaySkeleton("idle", true);
}

float ElementComponent::PlayCombineElementBombAnimation(std::string_view bombName, bool bLoop) {
    if (_skeletonAnimation) _skeletonAnimation->SetSortingOrder(static_cast<int>(ElementType));
    return PlaySkeleton(bombName.empty() ? "baozha" : bombName, bLoop);
}

void ElementComponent::PlayBomberExplodeAnimationInfinitely() {
    PlayCombineElementBombAnimation({}, true);
}

float ElementComponent::PlayFadeAwayAnimation() {
    return PlayCombineElementBombAnimation("xiaoshi");
}

float ElementComponent::OnCombineColorScaleChangeTween() {
    if (ElementType != ElementType::CombineColorfulBoom) return 0;
    constexpr float Swell = 0.35f, Shrink = 0.3f;
    const Ref<SceneObject> object = GetObject();
    // The burst must come even when the blast takes the piece away in the frame in which the swell ends.
    Sequence(LevelScope::Get()).AppendPause(Swell + Shrink).OnComplete(Bind(LevelScope::Get(), [place = Position()] {
        MatchController::PlayAudioOnce("match_Color_blast");
        if (const auto input = MatchInput::Instance()) input->ShakeCamera(ShakeStrengthType::Heavily);
        MatchController::PlayParticleOnce(ElementParticlePath("ColorBombGlow"), place);
    }));
    motion_ = Sequence(PlacementOf(object))
                  .Append(TweenScale(object, object->LocalScale() * 1.5f, Swell).WithEase(Ease::CubicOut))
                  .Append(TweenScale(object, {}, Shrink).WithEase(Ease::CubicOut));
    return Swell + Shrink;
}

void ElementComponent::FadeInAndFadeOut(bool bFade, float duration) {
    const auto fade = [&](const Ref<Renderer>& renderer) {
        KillTweens(renderer);
        TweenAlpha(renderer, bFade ? 0 : 1, duration);
    };
    if (_obstacleComponent) fade(_obstacleComponent->Owner().Find<Renderer>());
    if (!_skeletonAnimation) return fade(renderer_);
    if (bFade) {
        PlaySkeleton("jianyin", false);
    } else {
        PlaySkeleton("jianxian", false, Bind(this, &ElementComponent::PlayBomberIdleAnimation));
    }
}

void ElementComponent::SetElementState(Game::ElementState animState) {
    if (std::exchange(ElementState, animState) == animState) return;
    if (animState == ElementState::Hint) {
        IsHinting = true;
        if (!IsNormalElement) return;
        const Ref<SceneObject> object = GetObject();
        _hintSequence.Kill();
        _hintSequence = Sequence(PlacementOf(object))
                            .Append(TweenScale(object, _elementScale * 1.1f, 0.4).WithEase(Ease::Linear))
                            .AppendPause(0.4)
                            .Append(TweenScale(object, _elementScale, 0.4).WithEase(Ease::Linear))
                            .AppendPause(0.8)
                            .WithLoops(ForEver);
        ShowHintGlowParticle();
    } else if (animState == ElementState::Idle) {
        IsHinting = false;
        HideHintGlowParticle();
        _hintSequence.Kill();
        // A piece that has set off since is no longer the hint's to put back.
        if (!motion_.IsRunning() && HasMovedToTargetPosition && !IsLeaving()) ResetElementTransform(true);
    }
}

void ElementComponent::ShowHintGlowParticle() {
    if (_hintGlowObject) return _hintGlowObject->SetActive(true);
    _hintGlowObject = MatchController::PlayParticleLoop(ElementParticlePath("HintGlow"), {}, GetObject());
    MatchUtils::SetEffectColour(_hintGlowObject, ElementType);
}

void ElementComponent::HideHintGlowParticle() {
    if (_hintGlowObject) _hintGlowObject->SetActive(false);
}

void ElementComponent::PlayDestoryShow(bool bPlayParticle) {
    const Game::ElementType kind = ElementType;
    const Vec3 place{Position().x, Position().y, -2};
    if (bPlayParticle && IsNormalElement) {
        MatchUtils::SetEffectColour(MatchController::ShowParticleOnce(ElementParticlePath("ElementExplode"), place),
                                    kind);
    } else if (bPlayParticle && kind >= ElementType::China && kind <= ElementType::WoodBox2) {
        MatchController::PlayParticleOnce(ElementParticlePath(NameOf(kind)), place);
    }

    const auto next = ElementCfgManager::Instance().GetConfigByID(NextLinkElementID);
    if (!next) return;
    MatchContext::Instance().RedefineElement(this, next->icon);
    if (IsAlive() && MatchUtils::IsIdle(this)) Sway(kind);
}

void ElementComponent::Sway(Game::ElementType formerType) {
    // A box sways twice as far as a stone.
    const float reach = formerType == ElementType::WoodBox2 ? 2 : formerType == ElementType::Stone2 ? 1 : 0;
    if (reach == 0) return;
    Interrupt();
    const Ref<SceneObject> object = GetObject();
    const auto turn = [&](float degrees, double seconds) {
        return TweenRotation(object, {0, 0, degrees * reach}, seconds);
    };
    motion_ = Sequence(PlacementOf(object))
                  .Append(turn(4, 0.1))
                  .Append(turn(-3, 0.15))
                  .Append(turn(1, 0.15))
                  .Append(turn(0, 0.1))
                  .Insert(0, TweenPosition(object, Centre() + Vec3{0, 0.025f * reach, 0}, 0.1))
                  .Insert(0.1, TweenPosition(object, Centre(), 0.15));
}

}  // namespace Game
