#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/Mixer.h"
#include "engine/ui/Widget.h"
#include "support/driver/FrameWatch.h"
#include "support/journey/Player.h"

namespace Game {

/// Listens while a `Player` plays, over restarts: how often each sound came, and at which of the moments when a player
/// waits for an answer none did.
class SoundDiary final : public Object {
public:
    /// It needs the player to notice swaps that were refused.
    explicit SoundDiary(const Player& player);

    struct Moment {
        int times = 0;
        std::vector<std::string> silent;  ///< where and when
    };
    /// By name; those that never came are there as well.
    const std::map<std::string_view, Moment>& Moments() const { return moments_; }
    /// Both lists for a person to read.
    std::string Report() const;

private:
    struct Heard {
        int times = 0, overItself = 0;
        Ref<SoundSource> last;
    };
    struct Awaited {
        std::string_view moment;
        double until = 0;
        std::string where;
    };

    void AfterFrame();
    void OnSound(const Ref<SoundSource>& source);
    void FollowTouches();
    void FollowScreens();
    void Await(std::string_view moment, std::string where);
    bool IsAnswered(std::string_view moment) const;

    const Player& player_;
    Ref<Mixer> mixer_;
    std::map<std::string, Heard> sounds_;
    std::map<std::string_view, Moment> moments_;
    std::vector<Awaited> awaited_;
    double lastAnswer_ = 0;  ///< when anything began that is neither music nor of the garden
    double seconds_ = 0;

    std::size_t touches_ = 0;
    Ref<UI::Widget> pressed_;
    Vec2 pressedAt_;
    std::vector<std::string_view> open_;
    int refusedSwaps_ = 0, gold_ = 0;
    FrameWatch watch_;
};

}  // namespace Game
