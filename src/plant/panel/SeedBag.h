#pragma once

#include "core/events/Subscriptions.h"
#include "engine/ui/Button.h"

namespace Game {

/// The button that sows. It counts the seconds to the next seed and those of a frenzy, and tells the model when either
/// are up. The panel owns it.
class SeedBag final : public Object {
public:
    /// `onSown` follows each request for a crop.
    SeedBag(Ref<UI::Button> button, Delegate<> onSown);

private:
    struct Countdown {
        int left = 0;
        int timer = 0;
    };

    void OnDestroying() override { subscriptions_.RemoveAll(); }
    void OnSeedBtnClick();
    void Show() const;
    /// With no seconds it only stops.
    void Restart(Countdown& countdown, int seconds, void (SeedBag::*tick)());
    void InitLeftTimer(int seconds);
    void OnTimeCDUpdate();
    void InitFrenzyTimer(PlantModel mode, int seconds);
    void OnFrenzyTimeCDUpdate();

    Ref<UI::Button> button_;
    Delegate<> onSown_;
    Countdown seed_, frenzy_;
    Subscriptions subscriptions_;
};

}  // namespace Game
