#pragma once

#include <string_view>

#include "core/Prelude.h"
#include "engine/scene/Component.h"

namespace Game::inline Core::inline Audio {

/// The sounds of the garden. Each is the name of a clip in the group "Effect".
enum class SceneAudios {
    scene_bird,
    scene_bird2,
    scene_cat,
    scene_cock,
    scene_crow,
    scene_dove,
    scene_dove_fly,
    scene_duck,
    scene_fish,
    scene_flys,
    scene_frog,
    scene_garden_birds,
    scene_lake,
    scene_mosquito,
    scene_mouse,
    scene_night,
    scene_owl,
    scene_oriole,
    scene_swallow,
    scene_thunder,
};

std::string_view ClipNameOf(SceneAudios sound);

/// A sound that is heard around its object in the home world, from the object's start on and again after each pause,
/// until the object goes.
class ActionSound3D final : public Component {
public:
    /// `<ActionSound3D SoundType="scene_frog" PlaybackInterval="12" MaxRadius="9"/>`
    struct Authored {
        SceneAudios SoundType = SceneAudios::scene_bird;
        float PlaybackInterval = 0;  ///< about so many seconds of silence between two plays; 0 plays once
        int PlayCount = -1;          ///< how often it is repeated; -1 for ever
        int MaxRadius = 5;           ///< not heard from here on
        int MinRadius = 1;           ///< at full volume up to here

        static Authored Read(ComponentReader& reader);
    };

    explicit ActionSound3D(const Authored& authored) : settings_(authored) {}

private:
    void OnStarted() override;
    void OnDestroyed() override;
    void PlaySound();

    Authored settings_;
    int repeats_ = 0;
    int timer_ = 0;
};

}  // namespace Game::inline Core::inline Audio
