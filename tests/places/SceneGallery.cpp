#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

/// Two paths that cross on the scene's one tile. The far tiles get the lower order, as their edges must be covered.
void LayPaths() {
    const auto crossing = Scenes::Find("Crossing");
    for (int step = -24; step <= 24; ++step) {
        for (const float side : {-1.0f, 1.0f}) {
            const auto tile = SceneObject::Create("Tile", crossing);
            tile->SetLocalPosition(Vec3{0.5196f * side, 0.3f, 0.3f} * static_cast<float>(step));
            tile->Add<SpriteRenderer>(crossing->Find<SpriteRenderer>()->GetSprite())
                ->SetSortingLayer(SortingLayer::GrassLand);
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
