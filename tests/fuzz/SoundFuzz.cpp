/*
 * Measures arbitrary bytes as a sound and aborts if an accepted length is not above 0 and at most
 * 3600; the negated test catches NaN too.
 */
#include <cstdlib>

#include "engine/audio/SoundClip.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    try {
        const double length = Engine::SoundClip::Measure({reinterpret_cast<const char*>(data), size});
        if (!(length > 0 && length <= 3600)) std::abort();
    } catch (const Engine::FormatError&) {
    }
    return 0;
}
