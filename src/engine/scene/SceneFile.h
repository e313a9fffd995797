#pragma once

#include <vector>

#include "engine/scene/Template.h"

namespace Engine {

/// The objects of a ".scene" file. `Scenes` loads it.
class SceneFile final : public PlannedAsset {
public:
    static constexpr std::string_view Kind = "scene";

    SceneFile();

    /// Puts its objects at the scene root; all of them exist before the first hook runs. Answers every object made.
    std::vector<Ref<SceneObject>> Populate() const;
};

}  // namespace Engine
