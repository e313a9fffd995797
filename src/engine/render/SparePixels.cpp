/*
 * Lends one buffer per thread again and again: Take empties the slot, Give refills it.
 */
#include "engine/render/SparePixels.h"

#include <utility>

namespace Engine::SparePixels {
namespace {

constexpr std::size_t UsualPage = 2048 * 2048 * 4;

thread_local Pixels spare;

}  // namespace

Pixels Take(int width, int height) {
    const std::size_t size = static_cast<std::size_t>(width) * height * 4;
    // While the buffer is lent out, the capacity here is 0, so a second Take gets its own memory.
    if (size > spare.bytes.capacity()) return Pixels::Blank(width, height);
    spare.bytes.resize(size);
    return {width, height, std::exchange(spare.bytes, {})};
}

void Give(Pixels pixels) {
    const std::size_t room = pixels.bytes.capacity();
    if (room > spare.bytes.capacity() && room <= UsualPage) spare = std::move(pixels);
}

}  // namespace Engine::SparePixels
