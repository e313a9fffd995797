#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/anim/ClipPose.h"

namespace Engine {

/// Plays one clip at a time on its object, which keeps the clip's last values until the next play. It gives no notice
/// of the end: wait for the clip's length. It stands still while it is not running.
class ClipPlayer final : public Component {
public:
    using ClipPointer = std::shared_ptr<const AnimationClip>;

    struct Authored {
        ClipPointer clip;  ///< the default one
        bool playsWhenActivated = false;

        static Authored Read(ComponentReader& reader);
    };

    ClipPlayer() = default;
    explicit ClipPlayer(const Authored& authored);

    /// Under its own name, in place of an earlier one of that name.
    void AddClip(ClipPointer clip);
    /// Adds it and makes it the default.
    void SetClip(ClipPointer clip);
    const ClipPointer& Clip() const { return default_; }

    /// From the start, whose values are written inside the call. False, and nothing changes, without such a clip.
    bool Play() { return Begin(default_); }
    bool Play(std::string_view name);
    /// Takes back what clips have changed.
    void Stop();
    bool IsPlaying() const { return playing_ != nullptr; }

    void Describe(std::string& out) const override;

private:
    template <class>
    friend class StepList;

    bool Begin(ClipPointer clip);
    void OnEnabled() override;
    bool IsAnimating() const { return playing_ && IsRunning(); }
    void Advance();

    std::vector<ClipPointer> clips_;
    ClipPointer default_, playing_;
    ClipPose pose_;
    std::int64_t frames_ = 0;
    bool playsWhenActivated_ = false;
    bool isListed_ = false;
};

}  // namespace Engine
