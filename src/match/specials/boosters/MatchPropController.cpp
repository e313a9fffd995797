/*
 * Handles what surrounds a booster and the flight of the coins. A booster is tried first, and only
 * if it was accepted do events take it from the player's items, close the popup and refresh the
 * amount. A coin is counted when it sets off and paid when it arrives; `FlyingCoinNum` and
 * `_flyingCoins` follow it in between, and each arrival has the game's progress checked again.
 */
#include "match/specials/boosters/MatchPropController.h"

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "core/events/GameEventType.h"
#include "core/types/TutorialSource.h"
#include "core/ui/CommonMethods.h"
#include "engine/tween/PathTweens.h"
#include "match/MatchOperationController.h"
#include "match/board/MatchContext.h"
#include "match/level/MatchMediator.h"
#include "match/specials/boosters/Boosters.h"
#include "match/specials/hints/MatchHintController.h"

namespace Game {
namespace {

constexpr int RefusedTip = 7010204;

}  // namespace

bool MatchPropController::CheckIsUseMatchProp() {
    // There is no flag for this: the player is aiming for as long as the popup's mediator is
    // registered.
    return static_cast<bool>(Facade::Instance().RetrieveMediator("MatchPropMediator"));
}

void MatchPropController::UseHelpfulPropOnChessboard(int usedPropId, const Piece& selectedElement) {
    const EventCenter& events = EventCenter::Instance();
    MatchHintController::Instance().StopCheckPotentialMatches();  // first: the fan may be done inside the call
    // A refusal returns before any event, so the item is not spent and the popup stays open.
    if (!Boosters::Use(usedPropId, selectedElement)) return CommonMethods::ShowMiddleTips(RefusedTip);
    if (TutorialSource::GetCurrentTutorialID() == 0) {  // a tutorial's booster is a gift
        events.TriggerEvent(GameEventType::User_ReducePackageItem, usedPropId, 1);
        events.TriggerEvent(GameEventType::Match_UseHelpfulPropItem, usedPropId);
    }
    events.TriggerEvent(GameEventType::Match_CloseMatchPropMediator);
    // Last, so that the amount is read after the item has been taken off.
    events.TriggerEvent(GameEventType::Match_UpdateHelpfulPropAmount, usedPropId);
}

void MatchPropController::CreateCoinFlying(Vec3 worldPosition) {
    // Counted before the object is fetched, because OnCoinArrived counts down even when there was
    // none to be had.
    ++FlyingCoinNum;
    AudioManager::Instance().Play(AudioRes::Match_Gold);
    const Ref<SceneObject> coin =
        MatchController::GetSceneObject(MatchPathDefine::MATCH_COIN_TEMPLATE_PATH, MatchContext::Instance().EffectNode);
    // With no object to fly, the coin is paid on the spot.
    if (!coin) return OnCoinArrived(coin);
    _flyingCoins.push_back(coin);
    coin->SetPosition(worldPosition);
    coin->SetEngineLayerWithChildren(Layer::Effect);  // its counter lies on the interface

    const Ref<MatchMediator> screen = MatchMediator::Find();
    // Without a screen the coin heads for the screen point (0, 0), and is paid there all the same.
    const Vec3 onScreen = screen ? screen->GetCollectedCoinPosition() : Vec3();
    const Vec3 counter = MatchOperationController::Instance().TopCamera->ScreenToWorld(onScreen.XY());
    // The curve bends through a point 0.9 to the left and 0.9 up, so the coin hops before it makes
    // for the counter.
    const Vec3 hop = worldPosition + Vec3{-0.9f, 0.9f};
    const float _coinFlyingTime = MatchController::Tuning(SysStuffIdDefine::MATCH_BASE2).config10;
    TweenPath(coin, {hop, counter}, _coinFlyingTime, {.shape = PathShape::CatmullRom})
        .WithEase(Ease::Linear)
        .OnComplete(Bind(this, &MatchPropController::OnCoinArrived, coin));
}

void MatchPropController::OnCoinArrived(const Ref<SceneObject>& coin) {
    // The first step changes the list, so callers must pass a reference of their own and not an
    // element of it.
    std::erase(_flyingCoins, coin);
    MatchController::ReturnSceneObject(coin);
    // Lowered before the progress check below, which would otherwise still find this coin in the
    // air.
    --FlyingCoinNum;
    Raise(GameEventType::Match_AddInstanceCoin, MatchController::Tuning(SysStuffIdDefine::MATCH_BASE).config2);
    MatchOperationController::Instance().OnCallCheckGameProgress();
}

void MatchPropController::CancelCoinFlyToCollectionBall() {
    // The exchange empties the list first, and the loop works on the old contents.
    for (const Ref<SceneObject>& coin : std::exchange(_flyingCoins, {})) MatchController::ReturnSceneObject(coin);
}

}  // namespace Game
