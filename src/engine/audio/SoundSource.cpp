/*
 * Keeps a source's settings and derives from them when its sound ends and how loud it is heard.
 * `Play` fixes the end as a frame number and reports to the mixer; `IsPlaying` then only compares
 * frames. An end frame of 0 means that nothing was started or that it was stopped.
 */
#include "engine/audio/SoundSource.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/audio/Mixer.h"
#include "engine/base/Clock.h"
#include "engine/scene/ComponentKinds.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
namespace {

/// Between 0 and 1; what is not a number counts as 0.
float Share(float value) {
    return value > 0 ? std::min(value, 1.0f) : 0;
}

}  // namespace

SoundSource::Authored SoundSource::Authored::Read(ComponentReader& reader) {
    Authored authored;
    authored.clip = reader.Link<SoundClip>("clip");
    authored.volume = Share(reader.Number("volume", authored.volume));
    authored.loop = reader.Flag("loop");
    authored.mute = reader.Flag("mute");
    authored.blend = Share(reader.Number("blend"));
    authored.minDistance = reader.Number("min", authored.minDistance);
    authored.maxDistance = reader.Number("max", authored.maxDistance);
    return authored;
}

SoundSource::SoundSource() = default;

void SoundSource::SetClip(std::shared_ptr<SoundClip> clip) {
    // Comes first, so that a running end frame never belongs to another clip, or to none.
    Stop();
    settings_.clip = std::move(clip);
}

void SoundSource::SetVolume(float volume) {
    settings_.volume = Share(volume);
}

void SoundSource::SetBlend(float blend) {
    settings_.blend = Share(blend);
}

void SoundSource::SetDistances(float minimum, float maximum) {
    settings_.minDistance = minimum;
    settings_.maxDistance = maximum;
}

void SoundSource::Play() {
    Stop();
    if (!IsRunning() || !Clip() || Clip()->IsEmptied()) return;
    // A clip of 2.5 seconds takes 150 frames: started in frame 100, it plays through frame 249.
    endFrame_ = Loops() ? std::numeric_limits<std::int64_t>::max() : Clock::Frame() + Clock::FramesIn(Clip()->Length());
    Mixer::Instance().Start(*this);
}

void SoundSource::Stop() {
    // Tells the mixer once per `Play`, even if the clip has run out meanwhile; a second call does
    // nothing.
    if (std::exchange(endFrame_, 0) != 0) Mixer::Instance().Stop(*this);
}

bool SoundSource::IsPlaying() const {
    // The frame is compared first: without a clip `endFrame_` is 0, and the pointer is not
    // touched.
    return Clock::Frame() < endFrame_ && !Clip()->IsEmptied();
}

float SoundSource::HeardVolume() const {
    if (IsMuted()) return 0;
    const auto& listeners = Mixer::Instance().Listeners();
    if (Blend() == 0 || listeners.empty()) return Volume();

    const Vec3 way = Owner().Position() - listeners.back()->Owner().Position();
    const float distance = std::hypot(way.x, way.y);
    if (distance <= MinDistance()) return Volume();
    // With a maximum at or below the minimum, the division is never reached, since any distance
    // left here is beyond both.
    const float nearness = distance < MaxDistance() ? (MaxDistance() - distance) / (MaxDistance() - MinDistance()) : 0;
    // From 1 to 30, a distance of 15.5 gives a nearness of 0.5; with blend 0.5 the volume is
    // multiplied by 0.75.
    return Volume() * std::lerp(1.0f, nearness, Blend());
}

void SoundSource::Describe(std::string& out) const {
    if (IsPlaying()) out += fmt::format(" plays {} at {:.2f}", Clip()->Name(), HeardVolume());
}

}  // namespace Engine
