/*
 * Gives birth to particles over time, over distance and in bursts, ages them in fixed steps, and
 * draws them. Begin resets the counters and joins the StepList; each Advance then ages and removes
 * particles, lets Emit add new ones, and checks through EndIfDone whether the effect is over.
 * Births go through Bear, which holds the limit. Emitters on one branch work together: Play and
 * Stop reach those below, and an emitter ends only when those below have no work left.
 */
#include "engine/anim/ParticleEmitter.h"

#include <fmt/core.h>

#include <tuple>

#include "engine/anim/StepList.h"
#include "engine/base/Clock.h"
#include "engine/base/SlowSteps.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

constexpr auto FrameSeconds = static_cast<float>(Clock::FrameSeconds);
/// In pixels. Smaller ones cost little in every frame.
constexpr float LargeSide = 160;

}  // namespace

ParticleEmitter::Authored ParticleEmitter::Authored::Read(ComponentReader& reader) {
    const NodeReader::Choices<StopAction> actions{{"none", StopAction::None},
                                                  {"deactivate", StopAction::Deactivate},
                                                  {"destroy", StopAction::Destroy},
                                                  {"notify", StopAction::Notify}};
    return {RendererLook::Read(reader), std::make_shared<ParticleRecipe>(ParticleRecipe::Read(reader)),
            reader.Flag("loop"), reader.Flag("play", true), reader.Choice("whenStopped", actions, StopAction::None)};
}

void ParticleEmitter::Play() {
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) emitter->Begin();
}

void ParticleEmitter::Stop() {
    // Only births cease; living particles run out their lives, and EndIfDone closes the effect
    // afterwards.
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) emitter->emitting_ = false;
}

void ParticleEmitter::OnEnabled() {
    if (settings_.playsWhenActivated) Begin();
}

void ParticleEmitter::OnDisabled() {
    // Drops the particles at once and does not run the stop action.
    playing_ = emitting_ = false;
    particles_.clear();
}

void ParticleEmitter::Begin() {
    if (!IsRunning() || emitting_) return;
    playing_ = emitting_ = true;
    // The delay is counted as negative frames: a delay of 3 starts at -3, and Emit returns on
    // three steps before the first births.
    frame_ = -Clock::FramesIn(settings_.recipe->delay);
    owedByTime_ = owedByWay_ = 0;
    lastPlace_.reset();
    StepList<ParticleEmitter>::Join(*this);
}

void ParticleEmitter::Advance() {
    for (Particle& particle : particles_) particle.age += FrameSeconds;
    // Half a frame of slack makes up for the rounding in the summed ages.
    std::erase_if(particles_,
                  [](const Particle& particle) { return particle.age + FrameSeconds / 2 >= particle.life; });
    // Emitting after the ageing keeps newborn particles at the age they were given until the next
    // step.
    if (emitting_) Emit();
    EndIfDone();
}

void ParticleEmitter::Emit() {
    const ParticleRecipe& recipe = *settings_.recipe;
    if (recipe.burst == 0 && recipe.perSecond == 0 && recipe.perUnit == 0 && !settings_.loop) emitting_ = false;
    if (!emitting_ || frame_++ < 0) return;

    // Births wait for this step, so that code may still place an effect after making or playing it.
    const Affine toWorld = recipe.leftBehind || recipe.perUnit > 0 ? Owner().LocalToWorld().Flat() : Affine();
    // lastPlace_ is empty only in the first emitting step after Begin, so the prewarming happens
    // once per play and not on each loop.
    if (!lastPlace_ && recipe.prewarm && settings_.loop) {
        const float lived = recipe.perSecond * std::max(recipe.life.from, recipe.life.to);
        // At 10 per second and a longest life of 2 seconds this bears 20 particles, aged 2 down to
        // 0.1 seconds; Bear leaves out those that have outlived their own life. With a rate of 0
        // the loop does not run, so nothing is divided by it.
        for (int i = std::min(recipe.most, static_cast<int>(lived)); i > 0; --i) {
            Bear(static_cast<float>(i) / recipe.perSecond, toWorld);
        }
    }
    const Vec2 moved = toWorld.origin - lastPlace_.value_or(toWorld.origin);
    lastPlace_ = toWorld.origin;

    // The counter was raised above, so 1 marks the first step of a round, and a looping emitter
    // bursts again in each round.
    if (frame_ == 1) Burst(toWorld);
    PayOff(owedByTime_, recipe.perSecond * Clock::FrameSeconds, toWorld, moved);
    // The inverse measures the way in the emitter's own units, so a scaled emitter gives as many
    // particles for the same way across its own space.
    PayOff(owedByWay_, recipe.perUnit * toWorld.Inverse().ApplyToDirection(moved).Length(), toWorld, moved);

    if (frame_ >= Clock::FramesIn(recipe.duration)) {
        // Goes back to 0 and not to the negative start, so the delay is not repeated between
        // rounds.
        frame_ = 0;
        emitting_ = settings_.loop;
    }
}

void ParticleEmitter::Burst(const Affine& toWorld) {
    // Each gets a slice of the round of its own: left to chance, a burst has gaps and clumps.
    const auto count = static_cast<float>(settings_.recipe->burst);
    // A burst of 4 gives the second particle the slice from 0.25 to 0.5. A burst of 0 never enters
    // the loop, so nothing is divided by 0.
    for (float i = 0; i < count; ++i) Bear(0, toWorld, {i / count, (i + 1) / count});
}

void ParticleEmitter::PayOff(double& owed, double added, const Affine& toWorld, Vec2 moved) {
    // Written this way round, the test turns away NaN as well as 0.
    if (!(added > 0)) return;
    // Bounds the births of one step, for instance when the emitter has leapt a long way.
    added = std::min(added, static_cast<double>(settings_.recipe->most));
    // The tolerance makes up for rounding: 0.1 added ten times comes to slightly less than 1 and
    // should still count as a birth.
    for (owed += added; owed >= 1 - Clock::Tolerance;) {
        owed -= 1;
        const auto shareAgo = static_cast<float>(std::max(0.0, owed / added));
        // Spreads the births over the step in age and place. With 2.5 added to nothing owed, two
        // are born 0.6 and 0.2 of a frame ago, each set back by that share of the way, and 0.5
        // stays owed.
        Bear(shareAgo * FrameSeconds, Affine::Translation(-moved * shareAgo) * toWorld);
    }
}

void ParticleEmitter::Bear(float age, const Affine& toWorld, ParticleRecipe::Range slice) {
    // A birth beyond the limit is lost and not put off, as PayOff has already taken it from what
    // is owed.
    if (std::ssize(particles_) >= settings_.recipe->most) return;
    const Particle particle = Particle::Born(*settings_.recipe, age, toWorld, slice);
    if (particle.age < particle.life) particles_.push_back(particle);
}

void ParticleEmitter::EndIfDone() {
    if (HasWork()) return;
    for (const auto& emitter : Owner().FindAllBelow<ParticleEmitter>()) {
        if (emitter->HasWork()) return;
    }
    // Cleared before the stop action, so that a component which calls Play from OnParticlesStopped
    // keeps its new run.
    playing_ = false;

    // An emitter above may have waited for this one alone, and has had its turn already.
    Ref<ParticleEmitter> above;
    for (auto object = Owner().Parent(); object && !above; object = object->Parent()) {
        above = object->Find<ParticleEmitter>();
    }
    RunStopAction();
    // Climbs one emitter at a time. The test of playing_ keeps one that has already ended from
    // running its stop action again.
    if (above && above->playing_) above->EndIfDone();
}

void ParticleEmitter::RunStopAction() {
    switch (settings_.stopAction) {
        case StopAction::None: return;
        case StopAction::Deactivate: return Owner().SetActive(false);
        case StopAction::Destroy: return Owner().DestroyLater();
        case StopAction::Notify: break;
    }
    const auto& owned = Owner().OwnedComponents();
    // Goes through a copy, because a component may add or remove others while it is being told;
    // the test skips those that have gone meanwhile.
    for (const auto& component : std::vector<Ref<Component>>(owned.begin(), owned.end())) {
        if (component) Guard([&] { component->OnParticlesStopped(); });
    }
}

void ParticleEmitter::Draw(Batch& batch, const DrawPlace& place) const {
    const ParticleRecipe& recipe = *settings_.recipe;
    const Sprite* sprite = TileOr(recipe.sprite);
    if (!sprite) return;
    const Vec2 size = sprite->Size(), pivot = sprite->Pivot();
    // Placement expects a picture one unit wide, so a sprite 64 pixels wide is scaled by 1/64 on
    // both axes, which keeps its proportions.
    const float perPixel = 1 / std::max(1.0f, size.x);
    const Rect area{-pivot.x, pivot.y, size.x, -size.y};
    const std::int64_t frame = Clock::Frame();
    for (const Particle& particle : particles_) {
        const Affine space = recipe.leftBehind ? place.worldToTarget * particle.emitterToWorld : place.localToTarget;
        const auto at = [&](std::int64_t then) {
            Particle aged = particle;
            // Works out the particle as of another frame: for two frames back the age is two
            // frames less, but not below 0. A later frame gives a greater age.
            aged.age = std::max(0.0f, particle.age - static_cast<float>(frame - then) * FrameSeconds);
            return std::pair(space * aged.Placement(recipe) * Affine::Scaling({perPixel, perPixel}), aged.Tint(recipe));
        };
        auto [toTarget, tint] = at(frame);
        if (toTarget.xAxis.Length() * size.x > LargeSide) {
            // Large pictures may be redrawn less often. The change between both ends of the
            // longest pause, in place or in tint, whichever is greater, decides the pause, and the
            // particle is then drawn as of the last step of that pause.
            const std::int64_t start = SlowSteps::LastStep(frame, SlowSteps::LongestPause);
            const auto [from, fromTint] = at(start);
            const auto [to, toTint] = at(start + SlowSteps::LongestPause);
            const int pause = SlowSteps::PauseFor(
                std::max(SlowSteps::WayBetween(from, to, area), SlowSteps::WayBetween(fromTint, toTint)));
            std::tie(toTarget, tint) = at(SlowSteps::LastStep(frame, pause));
        }
        AddPicture(batch, place, sprite->Region(), pivot, toTarget, tint);
    }
}

void ParticleEmitter::Describe(std::string& out) const {
    Renderer::Describe(out);
    out += fmt::format(" {} frame {} particles", playing_ ? "playing" : "stopped", frame_);
    for (const Particle& p : particles_)
        out += fmt::format(" ({} {} {} {})", p.age, p.life, p.velocity.x, p.velocity.y);
}

}  // namespace Engine
