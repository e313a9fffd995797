#include <GLES2/gl2.h>
#include <gmock/gmock.h>

#include "engine/app/Dissolve.h"
#include "engine/app/Frame.h"
#include "engine/app/Screen.h"
#include "engine/app/Window.h"
#include "support/EngineTest.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

Pixels PixelsInWindow(Vec2 size) {
    Pixels pixels = Pixels::Blank(static_cast<int>(size.x), static_cast<int>(size.y));
    glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
    return pixels;
}

/// The driver may round a part differently than the whole, by one step.
bool LooksTheSame(const Pixels& a, const Pixels& b) {
    return std::ranges::equal(a.bytes, b.bytes, [](int one, int other) { return std::abs(one - other) <= 1; });
}

class Redrawing : public EngineTest {
protected:
    /// Draws the window's next picture where it differs, then whole.
    void Compare() {
        const Batch& picture = dissolve_->NextPicture();
        // A buffer whose age is known and a kept picture take turns.
        renderer_->DrawToWindow(picture, ++pictures_ / 8 % 2 == 0 ? std::optional(1) : std::nullopt);
        float area = 0;
        for (const Rect& place : renderer_->Redrawn()) area += place.width * place.height;
        spared_ += area < picture.Size().x * picture.Size().y;
        const Pixels parts = PixelsInWindow(picture.Size());
        renderer_->DrawToWindow(picture, 0);
        if (!LooksTheSame(parts, PixelsInWindow(picture.Size()))) different_.push_back(pictures_);
    }

    BatchRenderer* renderer_ = nullptr;
    std::optional<Dissolve> dissolve_;
    int pictures_ = 0, spared_ = 0;
    std::vector<int> different_;
};

/// Textures that can be read again leave the driver for these.
void CrowdOutTextures(BatchRenderer& renderer) {
    constexpr int Side = 4096;
    for (int i = 0; i < 3; ++i) {
        Batch batch;
        batch.Begin({1, 1});
        batch.Add(Texture::CreateDeferred(Side, Side, [] { return [](std::span<std::uint8_t>) { return true; }; }), {},
                  {0, 0, 1, 1}, Batch::WholeTexture);
        renderer.DrawToPixels(batch);
    }
}

TEST_F(Redrawing, WhatIsDrawnOnlyWhereItDiffersLooksLikeTheWholePicture) {
    constexpr Vec2 Size{480, 270};
    const struct {
        const char* place;
        std::function<void()> play;
    } cases[] = {
        {"world-yard",
         [&] {
             Play::Wait(0.5);
             CrowdOutTextures(*renderer_);
             Play::Drag({200, 100}, {260, 140});
             Play::Wheel({240, 130}, 1);
             Play::Press("m_characterBtn");
             Play::Wait(0.5);
             Screen::SetSize({300, 260});
             Play::Wait(0.3);
         }},
        {"language", [] { Play::Press("btn_SelectChinese"); }},
        {"board-move", [] { Play::Wait(2); }},
        {"room-options", [] { Play::Wait(0.5); }},
        {"gallery-masks", [] { Play::Wait(0.2); }},
    };
    for (const auto& [place, play] : cases) {
        NewRun();
        Screen::SetSize(Size);
        Place::Named(place)->Visit();
        renderer_ = &Window::ForPictures()->Drawing();
        dissolve_.emplace(*renderer_);
        pictures_ = spared_ = 0;
        const Scope watch;
        Frame::AtEnd().Add(Bind(watch, [this] { Compare(); }));
        play();
        Play::Wait(0.5);
        EXPECT_GT(spared_, 0) << place;
        EXPECT_THAT(std::exchange(different_, {}), testing::IsEmpty()) << place;
    }
}

}  // namespace
}  // namespace Engine
