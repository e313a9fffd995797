/*
 * Maps the tags of templates and scenes to the functions that read their components. Each run has
 * its own table, which begins with the engine's kinds and grows by `Register`. A reader found here
 * gives back a maker, which can be called for copy after copy.
 */
#include "engine/scene/ComponentKinds.h"

#include <map>

#include "engine/ai/BehaviourTree.h"
#include "engine/ai/Seeker.h"
#include "engine/ai/WayGraph.h"
#include "engine/anim/Animator.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/anim/SkeletonPlayer.h"
#include "engine/audio/SoundListener.h"
#include "engine/audio/SoundSource.h"
#include "engine/base/PerRun.h"
#include "engine/iso/IsoObject.h"
#include "engine/scene/Box.h"
#include "engine/scene/Camera.h"
#include "engine/scene/SpriteRenderer.h"
#include "engine/ui/SceneView.h"
#include "engine/video/VideoPlayer.h"

namespace Engine {
namespace {

using ComponentKinds::ReaderOf;

struct Kinds {
    // The transparent `std::less<>` lets `Find` search with a `string_view` without building a
    // string.
    std::map<std::string, ComponentKinds::Reader, std::less<>> readers{
        {"animator", ReaderOf<Animator>},
        {"body", ReaderOf<BodyBox>},
        {"box", ReaderOf<FlatBox>},
        {"camera", ReaderOf<Camera>},
        {"clips", ReaderOf<ClipPlayer>},
        {"graph", ReaderOf<WayGraph>},
        {"iso", ReaderOf<IsoObject>},
        {"listener", ReaderOf<SoundListener>},
        {"particles", ReaderOf<ParticleEmitter>},
        {"seeker", ReaderOf<Seeker>},
        {"skeleton", ReaderOf<SkeletonPlayer>},
        {"sound", ReaderOf<SoundSource>},
        {"sprite", ReaderOf<SpriteRenderer>},
        {"tree", ReaderOf<BehaviourTree>},
        {"video", ReaderOf<VideoPlayer>},
        {"view", ReaderOf<UI::SceneView>},
    };
};

}  // namespace

void ComponentReader::PassUnknownKind() {
    // When a file is only checked, `GameLoop` passes without a report, while an unknown lower-case
    // tag is reported in both modes.
    const bool isOfGame = !Tag().empty() && Tag()[0] >= 'A' && Tag()[0] <= 'Z';
    if (!isOfGame || reading_ == Reading::Load) UnknownTag();
    TakeRest();
}

void ComponentKinds::Register(std::string tag, Reader reader) {
    // Registering a tag again replaces its reader.
    PerRun<Kinds>().readers[std::move(tag)] = reader;
}

ComponentKinds::Reader ComponentKinds::Find(std::string_view tag) {
    const auto& readers = PerRun<Kinds>().readers;
    const auto found = readers.find(tag);
    return found == readers.end() ? nullptr : found->second;
}

}  // namespace Engine
