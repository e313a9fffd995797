/*
 * Loads small gallery scenes that each exercise one part of the engine: sprites, particles,
 * skeletons, skins, effects, tweens and animators. Every place loads its scene first, since
 * Scenes::Find looks for objects in it, then changes or animates what it finds. Still pictures end
 * with Play::Frames, moving ones with a wait that picks the moment to show.
 */
#include "engine/anim/Animator.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/tween/PathTweens.h"
#include "support/driver/Place.h"

namespace Engine {
namespace {

/// Two paths that cross on the scene's one tile. A darker copy of each tile, lower in the order, is their edge.
void LayPaths() {
    const auto crossing = Scenes::Find("Crossing");
    const auto lay = [&](Vec3 position, Color color, int order) {
        const auto tile = SceneObject::Create("Tile", crossing);
        tile->SetLocalPosition(position);
        // Borrows the sprite of the scene's own tile, so the scene must hold a Crossing with a
        // renderer.
        tile->Add<SpriteRenderer>(SpriteRenderer::Authored{{color, SortingLayer::GrassLand, order},
                                                           crossing->Find<SpriteRenderer>()->GetSprite()});
    };
    // The 49 whole steps are exact in a float, so the loop does reach 24. At step 2 the tiles sit
    // at x 1.0392 and -1.0392 and y 0.6, with their edges at 0.53. All edges have order 0 and all
    // tiles order 1, so an edge never covers a neighbouring tile and shows only along the outside
    // of a path.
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
        // Doubling the angle in the sine draws a lying figure of eight: 0 degrees is at x 0.8, 180
        // at x 7.6, and both 90 and 270 pass the centre at 4.2, 2.4.
        trail->SetPosition({4.2f - 3.4f * std::cos(Radians(degrees)), 2.4f + 1.5f * std::sin(Radians(degrees * 2)), 0});
    };
    // A full turn ends where it began, so the endless loop shows no jump. After the wait of 1.5
    // out of 3.6 seconds the trail is at 150 degrees.
    TweenNumber(trail, 0, 360, 3.6, Bind(trail, fly)).WithEase(Ease::Linear).WithLoops(ForEver);
    Play::Wait(1.5);
});

const Place skeletons("gallery-skeletons", "the heroine and Puff: idle, a blink on a higher track, wave and walk", [] {
    Scenes::LoadNow("GallerySkeletons");
    Play::Wait(0.95);
    // The blink goes on track 1 so that the animation below it keeps running. It starts 0.05
    // seconds before the end, which catches it under way.
    for (const auto& player : Scenes::Find("Blink")->FindAllBelow<SkeletonPlayer>()) player->Play(1, "blink", false);
    Play::Wait(0.05);
});

const Place skins("gallery-skins", "Puff bare, in each of two skins, and in both", [] {
    Scenes::LoadNow("GallerySkins");
    Play::Frames();
});

const Place effects("gallery-effects", "five tiles of one effect, the fill towards white, and brightness", [] {
    Scenes::LoadNow("GalleryEffects");
    for (float phase = 0; const auto& figure : Scenes::Find("Fill")->FindAllBelow<SkeletonPlayer>()) {
        // The exchange hands over the old phase and stores the next, so the figures get 0, 0.3,
        // 0.6 and so on.
        figure->SetEffect(MaterialEffect::FillPhase, std::exchange(phase, phase + 0.3f));
    }
    Play::Frames();
});

const Place paths("gallery-paths", "a straight path, a curve through the same points, and a shake", [] {
    Scenes::LoadNow("GalleryPaths");
    for (const auto& [name, shape] : {std::pair("Straight", PathShape::Straight), {"Curved", PathShape::CatmullRom}}) {
        const auto glider = Scenes::Find(name);
        std::vector<Vec3> points{{2, 3, 0}, {5, 1, 0}, {7, 5, 0}, {4, 7, 0}, {0, 5, 0}};
        // The points are written relative to the glider, so both gliders run the same shape, each
        // from its own spot.
        for (Vec3& point : points) point += glider->Position();
        TweenPath(glider, points, 3, {.shape = shape, .turnsAlong = true}).WithEase(Ease::Linear);
    }
    TweenShake(Scenes::Find("Shaken"), {.strength = 0.3f}, 1).WithLoops(ForEver);
    // Stops at 2.8 of the 3 seconds, with the gliders near the end of their paths and still turned
    // along them.
    Play::Wait(2.8);
});

const Place clips("gallery-clips", "a clip, animators with clips, and animators that wave once and walk on", [] {
    Scenes::LoadNow("GalleryClips");
    for (const char* name : {"Waver", "Walker"}) Scenes::Find(name)->Find<Animator>()->Play("wave");
    // Only the Walker is set moving, so it goes on to walk after its wave, unlike the Waver.
    Scenes::Find("Walker")->Find<Animator>()->SetMoving(true);
    Play::Wait(0.3);
});

}  // namespace
}  // namespace Engine
