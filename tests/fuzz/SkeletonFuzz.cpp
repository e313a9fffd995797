/*
 * Loads a skeleton from an arbitrary atlas text and rig, then plays every motion it declares. The
 * input is split at the first bar, and both parts go to PlayAll, which wears all the skins at once
 * and draws after each frame.
 */
#include "engine/anim/Skeleton.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/render/Batch.h"
#include "engine/scene/SceneObject.h"

using namespace Engine;

namespace {

void PlayAll(std::string_view atlas, std::string_view rig) {
    // One blank pixel stands in for the atlas picture, with a stated size of 64 by 64.
    const PictureRegion region{.texture = Texture::Create(Pixels::Blank(1, 1)), .size = {64, 64}};
    const auto material = std::make_shared<Material>("", std::make_shared<Picture>("", region));
    const auto skeleton = Skeleton::FromBytes("Fuzzed", atlas, material, rig);
    skeleton->Bounds();

    const auto player = SceneObject::Create()->Add<SkeletonPlayer>();
    player->SetSkeleton(skeleton);
    for (const auto& skin : skeleton->Rig().skins) player->AddSkin(skin.name);
    Batch batch;
    batch.Begin({64, 64});
    for (const SkeletonMotion& motion : skeleton->Rig().motions) {
        // Each motion loops on track 0 while it is also queued on track 1, so that two tracks work
        // on the same skeleton.
        player->Play(0, motion.name, true);
        player->Queue(1, motion.name, false, 0.01);
        Frame::Run();
        player->Draw(batch, {});
    }
}

}  // namespace

/// The input is an atlas text, a bar, and a compiled rig.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view input(reinterpret_cast<const char*>(data), size);
    const auto bar = input.find('|');
    if (bar == input.npos) return 0;
    Console::SetEcho(false);
    Clock::UseVirtual();
    // Bars after the first belong to the rig, whose bytes may hold that value.
    PlayAll(input.substr(0, bar), input.substr(bar + 1));
    EndRun();
    return 0;
}
