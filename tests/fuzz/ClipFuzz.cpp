/*
 * Drives the animation code with arbitrary bytes, on a virtual clock and with a fresh scene for
 * each input. A FormatError from any step is an ordinary refusal and not a finding.
 */
#include "engine/anim/AnimationClip.h"
#include "engine/anim/Animator.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/app/Frame.h"
#include "engine/assets/NodeReader.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/scene/SpriteRenderer.h"

using namespace Engine;

/// A compiled clip is read, and whatever passes is played by a clip player and by an animator.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Console::SetEcho(false);
    Clock::UseVirtual();
    try {
        DataReport report;
        const DataNode root = DataNode::Decode({reinterpret_cast<const char*>(data), size});
        const auto clip = std::make_shared<AnimationClip>("Fuzzed", root, report);
        // The clip's constructor writes its faults into the report, so this has to come before
        // anything plays the clip.
        report.ThrowIfFaulty();

        const Ref<SceneObject> object = SceneObject::Create();
        SceneObject::Create("Flag", object)->Add<SpriteRenderer>();
        // Both players hold the same clip through a shared pointer and work on the same object.
        object->Add<ClipPlayer>(ClipPlayer::Authored{clip, true});
        const Animator::Plan plan{.states = {{.name = "idle", .clip = clip}}};
        object->Add<Animator>(Animator::Authored{std::make_shared<Animator::Plan>(plan)});
        for (int frame = 0; frame < 3; ++frame) Frame::Run();
    } catch (const FormatError&) {
    }
    // Placed after the try block, so that a refused input is cleaned up like a played one.
    EndRun();
    return 0;
}
