#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/anim/Particle.h"
#include "engine/scene/Renderer.h"

namespace Engine {

/// What happens, once per play, when the last particle of an emitter and of those below it is gone.
enum class StopAction {
    None,
    Deactivate,  ///< the object
    Destroy,     ///< the object, at the end of the frame
    Notify,      ///< `OnParticlesStopped` of the object's components
};

/// Gives off particles from its object's place, in cycles. An effect is an object with one emitter or with several
/// below it. Deactivating clears it silently.
class ParticleEmitter final : public Renderer {
public:
    struct Authored {
        RendererLook look;
        std::shared_ptr<const ParticleRecipe> recipe;
        bool loop = false;
        bool playsWhenActivated = true;
        StopAction stopAction = StopAction::None;

        static Authored Read(ComponentReader& reader);
    };

    explicit ParticleEmitter(const Authored& authored) : Renderer(authored.look), settings_(authored) {}

    /// Begins a cycle here and in the emitters below, unless one is under way; particles that are left live on. An
    /// emitter that is not running ignores it.
    void Play();
    /// No more are born, here and below; those that are there live to their end.
    void Stop();
    /// From `Play` until the last particle here and below is gone.
    bool IsPlaying() const { return playing_; }

    bool Loops() const { return settings_.loop; }
    /// For this emitter alone. Switched off, it finishes the cycle that it is in.
    void SetLoop(bool loop) { settings_.loop = loop; }
    /// One cycle, without the particles' own life.
    float Duration() const { return settings_.recipe->duration; }
    void SetPlaysWhenActivated(bool plays) { settings_.playsWhenActivated = plays; }
    void SetStopAction(StopAction action) { settings_.stopAction = action; }

    const std::vector<Particle>& Particles() const { return particles_; }

    void Draw(Batch& batch, const DrawPlace& place) const override;
    void Describe(std::string& out) const override;

private:
    template <class>
    friend class StepList;

    void OnEnabled() override;
    void OnDisabled() override;
    bool IsAnimating() const { return playing_; }
    void Advance();

    void Begin();
    void Emit();
    /// Gives birth to the whole particles that `owed` has grown to, spread over the last frame.
    void PayOff(double& owed, double added, const Affine& toWorld, Vec2 moved);
    void Burst(const Affine& toWorld);
    void Bear(float age, const Affine& toWorld, ParticleRecipe::Range slice = {0, 1});
    bool HasWork() const { return emitting_ || !particles_.empty(); }
    void EndIfDone();
    void RunStopAction();

    Authored settings_;
    std::vector<Particle> particles_;  // oldest first
    std::int64_t frame_ = 0;           // of the cycle; negative during the delay
    double owedByTime_ = 0, owedByWay_ = 0;
    std::optional<Vec2> lastPlace_;  // in the world; none until the first step of a play
    bool playing_ = false;
    bool emitting_ = false;
    bool isListed_ = false;
};

}  // namespace Engine
