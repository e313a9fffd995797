#pragma once

#include "core/events/Subscriptions.h"
#include "engine/base/Task.h"
#include "engine/tween/Tween.h"
#include "match/level/popups/LevelPopup.h"

namespace Game {

class FactorReel;

/// The show after a passed level: the mascot drops a Yurbel, an ad can multiply the gold, and a tap sends it to the
/// resource bar coin by coin; the last one leaves the level. Each flight pays what is still owed, so nothing
/// depends on the show being watched to its end. It stays until the doors close it.
class MatchResultMediator final : public LevelPopup {
public:
    static constexpr const char* NAME = "MatchResultMediator";

    MatchResultMediator();
    ~MatchResultMediator() override;

    /// Whether a finished ad is the one that this popup offers.
    static bool IsItsAd(ADType type, int param);

    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetMediatorData() override { SetDataComplete(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    // MatchResultMediator.cpp
    void ShowGold();
    void OfferAd();
    void AwaitTap();
    void OnClickAdvertisementBtn();
    void OnADPlayComplete(ADType type, int param);
    void OnClickMaskGraph();
    void Exit();
    Tween FadeIn(std::string_view child) const;
    Ref<SceneObject> ShowEffect(std::string_view name, std::string_view holder) const;

    // MatchResultMediatorFlights.cpp
    void PlayYurbelImmortalFlyAnimation();
    void CheckShowRewardIitems(const Ref<SceneObject>& mascot);
    void DropYurbel();
    Task PlayYurbelRewardAnimationAsync();
    void FlyYurbel();
    void PlayCoinRewardAnimation();
    /// With `left` coins to come, itself included, it carries that share of what is still owed.
    Task PlayCoinRewardAnimationAsync(int index, Vec2 start, int left);
    Ref<UI::Widget> ShowEffectAt(std::string_view name, Vec2 position) const;

    float _coinRewardDoubleTimes = 1;
    bool hasDroppedYurbel_ = false;
    bool hasMultiplied_ = false;
    bool _isPlayedCoinFlyingAnim = false;
    Own<FactorReel> reel_;
    Subscriptions subscriptions_;
};

}  // namespace Game
