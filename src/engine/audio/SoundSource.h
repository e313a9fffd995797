#pragma once

#include <cstdint>
#include <memory>

#include "engine/audio/SoundClip.h"
#include "engine/scene/Component.h"

namespace Engine {

/// Plays one clip at its object's place. It is silent until `Play`, and stops when it is disabled or its object becomes
/// inactive or goes. The sound begins at the end of the frame, so what is set right after `Play` counts from its start.
class SoundSource final : public Component {
public:
    /// `<sound clip="…" volume="1" loop="false" mute="false" blend="0" min="1" max="30"/>`
    struct Authored {
        std::shared_ptr<SoundClip> clip;
        float volume = 1;
        bool loop = false;
        bool mute = false;
        float blend = 0;
        float minDistance = 1;
        float maxDistance = 30;

        static Authored Read(ComponentReader& reader);
    };

    SoundSource();
    explicit SoundSource(Authored authored) : settings_(std::move(authored)) {}

    const std::shared_ptr<SoundClip>& Clip() const { return settings_.clip; }
    /// Stops what plays.
    void SetClip(std::shared_ptr<SoundClip> clip);
    /// 0 to 1.
    float Volume() const { return settings_.volume; }
    void SetVolume(float volume);
    bool Loops() const { return settings_.loop; }
    /// Counts from the next `Play`.
    void SetLoop(bool loop) { settings_.loop = loop; }
    /// A muted source plays on.
    bool IsMuted() const { return settings_.mute; }
    void SetMuted(bool mute) { settings_.mute = mute; }

    /// 0: heard alike everywhere. 1: at full volume up to the minimum distance from the listener (in x and y), not at
    /// all from the maximum on, and linear between.
    float Blend() const { return settings_.blend; }
    void SetBlend(float blend);
    float MinDistance() const { return settings_.minDistance; }
    float MaxDistance() const { return settings_.maxDistance; }
    void SetDistances(float minimum, float maximum);

    /// Starts from the beginning. Without a clip, or while the source is not running, nothing happens.
    void Play();
    void Stop();
    /// Goes by game time alone: it does not matter whether there is a device, or a voice for this source.
    bool IsPlaying() const;
    /// The volume that reaches the listener.
    float HeardVolume() const;

    void Describe(std::string& out) const override;

private:
    void OnDisabled() override { Stop(); }

    Authored settings_;
    std::int64_t endFrame_ = 0;
};

}  // namespace Engine
