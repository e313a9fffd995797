#include "match/MatchComponents.h"

#include "engine/scene/ComponentKinds.h"
#include "match/MatchInput.h"
#include "match/effects/ParticleSystemCommon.h"

namespace Game {

void RegisterMatchComponents() {
    ComponentKinds::Register<MatchInput>("MatchInput");
    ComponentKinds::Register<ParticleSystemCommon>("ParticleSystemCommon");
}

}  // namespace Game
