/*
 * Takes arbitrary bytes from the decoded tree to a plan, a living object, a few frames and a
 * picture. A FormatError on the way is a normal refusal, and EndRun follows either outcome.
 */
#include "engine/app/Frame.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/render/Batch.h"
#include "engine/scene/Box.h"
#include "engine/scene/CameraStack.h"
#include "engine/scene/ObjectPlan.h"

using namespace Engine;

/// A compiled template or scene is read, and whatever passes is made, run and drawn.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Console::SetEcho(false);
    Clock::UseVirtual();
    try {
        const DataNode root = DataNode::Decode({reinterpret_cast<const char*>(data), size});
        DataReport report;
        // The root's tag alone picks the reader: anything but "scene" is read as a single object.
        const auto read = root.tag == "scene" ? ObjectPlan::ReadScene : ObjectPlan::ReadObject;
        const ObjectPlan plan = read(root, report, Reading::Load);
        report.ThrowIfFaulty();

        const Ref<SceneObject> object = plan.BuildAsleep(nullptr);
        object->SetActive(true);
        // The object is tested before each round, since a frame may have ended its life.
        for (int frame = 0; frame < 3 && object; ++frame) {
            object->SetPosition(object->Position() + Vec3{1, 0, 0});
            Frame::Run();
        }
        Batch batch;
        batch.Begin({64, 64});
        CameraStack::Draw(batch);
        // Three steps of 1 take an object that began at x 0 to x 3, which is where this looks.
        Picking::FlatAt({3, 0});
        Picking::BodyAt(CameraStack::Main(), {});
    } catch (const FormatError&) {
    }
    EndRun();
    return 0;
}
