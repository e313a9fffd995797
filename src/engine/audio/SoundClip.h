#pragma once

#include <string_view>

#include "engine/assets/Asset.h"

namespace Engine {

/// A piece of music or an effect, as Ogg Vorbis or WAVE, told apart by content. Loading only measures it; the samples
/// are decoded by the sound device, and never in a run without one.
class SoundClip final : public Asset {
public:
    static constexpr std::string_view Kind = "sound";

    /// The length of a sound file in seconds. Throws `FormatError` when it is cut off or of another format.
    static double Measure(std::string_view bytes);

    /// In seconds; 0 once its bundle has closed.
    double Length() const { return length_; }
    const Blob& Data() const { return data_; }

private:
    void Decode(const Blob& data) override;
    void Empty() override;

    Blob data_;
    double length_ = 0;
};

}  // namespace Engine
