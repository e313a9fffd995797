// The engine's batch against SDL's own renderer, which gets all sprites in one call. All sprites turn, as the engine
// draws only what differs. Both work out the corners anew for each picture, draw into a window of the design size, and
// wait until the driver is done.

#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>

#include "Figure.h"
#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "engine/base/Random.h"

namespace Engine {
namespace {

constexpr int PictureSide = 96;

struct Sprite {
    Vec2 position;
    float degrees, scale;
    Color tint;

    Affine Placement() const { return Affine::Placement(position, degrees, {scale, scale}); }
};

std::vector<Sprite> Scatter(std::int64_t count) {
    Random random(1);
    std::vector<Sprite> sprites(count);
    for (Sprite& sprite : sprites) {
        sprite = {Screen::DesignSize * Vec2{random.Float(), random.Float()},
                  random.Float(0, 360),
                  random.Float(0.8f, 1.2f),
                  {random.Float(), random.Float(), random.Float(), 1}};
    }
    return sprites;
}

void Turn(std::vector<Sprite>& sprites) {
    for (Sprite& sprite : sprites) sprite.degrees += 3;
}

Rect Centred(std::int64_t side) {
    const auto length = static_cast<float>(side);
    return {-length / 2, -length / 2, length, length};
}

Pixels Disc() {
    Pixels pixels = Pixels::Blank(PictureSide, PictureSide);
    for (int y = 0; y < PictureSide; ++y) {
        for (int x = 0; x < PictureSide; ++x) {
            const float inside = PictureSide / 2.f - 1 - Vec2{x - PictureSide / 2.f, y - PictureSide / 2.f}.Length();
            std::fill_n(pixels.At(x, y), 4, static_cast<std::uint8_t>(std::clamp(inside, 0.f, 1.f) * 255));
        }
    }
    return pixels;
}

void EngineSprites(benchmark::State& state) {
    const Sandbox sandbox;
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Window* window = Window::Open("", Screen::DesignSize);
    if (!window) return state.SkipWithError("no graphics driver");
    const auto texture = Texture::Create(Disc());
    std::vector<Sprite> sprites = Scatter(state.range(0));
    const Rect area = Centred(state.range(1));
    Batch batch;
    const auto draw = [&] {
        Turn(sprites);
        batch.Begin(Screen::DesignSize);
        for (const Sprite& sprite : sprites) {
            batch.Add(texture, sprite.Placement(), area, Batch::WholeTexture, {sprite.tint});
        }
        window->Drawing().DrawToWindow(batch);
        glFinish();
    };
    draw();  // the driver compiles its shaders at their first use
    for (auto _ : state) draw();
}

void SdlSprites(benchmark::State& state) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 ||
        SDL_CreateWindowAndRenderer(static_cast<int>(Screen::DesignSize.x), static_cast<int>(Screen::DesignSize.y), 0,
                                    &window, &renderer) != 0) {
        return state.SkipWithError(SDL_GetError());
    }
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, PictureSide, PictureSide);
    SDL_UpdateTexture(texture, nullptr, Disc().bytes.data(), PictureSide * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);

    std::vector<Sprite> sprites = Scatter(state.range(0));
    const Rect area = Centred(state.range(1));
    std::vector<SDL_Vertex> vertices(sprites.size() * 4);
    std::vector<int> indices;
    for (int first = 0; first < std::ssize(vertices); first += 4) {
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
    const auto draw = [&] {
        Turn(sprites);
        SDL_Vertex* vertex = vertices.data();
        for (const Sprite& sprite : sprites) {
            const Affine placement = sprite.Placement();
            const auto [r, g, b, a] = Batch::Pack(sprite.tint);
            for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
                const Vec2 at = placement.Apply(area.Position() + area.Size() * corner);
                *vertex++ = {{at.x, at.y}, {r, g, b, a}, {corner.x, corner.y}};
            }
        }
        SDL_RenderClear(renderer);
        SDL_RenderGeometry(renderer, texture, vertices.data(), static_cast<int>(vertices.size()), indices.data(),
                           static_cast<int>(indices.size()));
        SDL_RenderFlush(renderer);
        glFinish();
    };
    draw();
    for (auto _ : state) draw();

    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Loads(benchmark::internal::Benchmark* benchmark) {
    benchmark->Args({2000, 96})->Args({10000, 4})->UseRealTime()->Unit(benchmark::kMillisecond);
}

BENCHMARK(EngineSprites)->Apply(Loads);
BENCHMARK(SdlSprites)->Apply(Loads);

// Neither can be far below 1: most of the time is the driver's, which has much the same to do for both.
const Figure large("2,000 sprites of 96 px, against SDL's renderer",
                   Ratio("EngineSprites/2000/96", "SdlSprites/2000/96"), AtMost(1.1));
const Figure small("10,000 sprites of 4 px, against SDL's renderer",
                   Ratio("EngineSprites/10000/4", "SdlSprites/10000/4"), AtMost(0.85));

}  // namespace
}  // namespace Engine
