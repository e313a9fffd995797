#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

/// Two paths that cross on the scene's one tile. A darker copy of each tile, lower in the order, is their edge.
void LayPaths() {
    const auto crossing = Scenes::Find("Crossing");
    const auto lay = [&](Vec3 position, Color color, int order) {
        const auto tile = SceneObject::Create("Tile", crossing);
        tile->SetLocalPosition(position);
        tile->Add<SpriteRenderer>(SpriteRenderer::Authored{{color, SortingLayer::GrassLand, order},
                                                           crossing->Find<SpriteRenderer>()->GetSprite()});
    };
    for (float step = -24; step <= 24; ++step) {
        for (const float x : {-0.5196f, 0.5196f}) {
            lay({x * step, 0.3f * step, 0}, {}, 1);
            lay({x * step, 0.3f * step - 0.07f, 0}, Color::Rgb(0xDAC4AB), 0);
        }
    }
}

const Place sprites("gallery-sprites", "sprites, tinted, turned and sorted", [] {
    Scenes::LoadNow("GallerySprites");
    LayPaths();
    Play::Frames();
});

const Place particles("gallery-particles", "a burst, a fountain, a trail, petals, confetti and fireflies", [] {
    Scenes::LoadNow("GalleryParticles");
    const auto trail = Scenes::Find("Trail");
    const auto fly = [trail](float degrees) {
        trail->SetPosition({4.2f - 3.4f * std::cos(Radians(degrees)), 2.4f + 1.5f * std::sin(Radians(degrees * 2)), 0});
    };
    TweenNumber(trail, 0, 360, 3.6, Bind(trail, fly)).WithEase(Ease::Linear).WithLoops(ForEver);
    Play::Wait(1.5);
});

const Place skeletons("gallery-skeletons", "the heroine and Puff: idle, a blink on a higher track, wave and walk", [] {
    Scenes::LoadNow("GallerySkeletons");
    Play::Wait(0.95);
    for (const auto& player : Scenes::Find("Blink")->FindAllBelow<SkeletonPlayer>()) player->Play(1, "blink", false);
    Play::Wait(0.05);
});

}  // namespace
}  // namespace Engine
