#pragma once

#include <string>
#include <vector>

#include "engine/assets/NodeReader.h"
#include "engine/tween/Ease.h"

namespace ContentBuild {

/// A timeline over pictures, as a ".film" file describes it: see docs/content/films.md.
struct Film {
    static constexpr int Width = 1920, Height = 1080, PicturesPerSecond = 30;

    /// What can change about a layer. The tint is a factor of each colour.
    struct Pose {
        float x = 0, y = 0, scale = 1, scaleX = 1, scaleY = 1, rotation = 0, alpha = 1, red = 1, green = 1, blue = 1;
    };
    struct Tween {
        float Pose::* measure = nullptr;
        std::vector<float> values;  ///< two or more
        float at = 0, time = 0;
        Engine::Ease ease = Engine::Ease::Linear;
        bool loops = false;
    };
    struct Layer {
        std::string picture;  ///< its path; empty in a layer that only carries others
        bool addsLight = false;
        Pose pose;
        std::vector<Tween> tweens;  ///< by their start
        std::vector<Layer> layers;  ///< in front of it, and moved, faded and tinted with it

        Pose PoseAt(float seconds) const;
    };

    int pictureCount = 0;
    Layer root;

    /// The report's links are the pictures that it shows.
    static Film Read(const Engine::DataNode& node, Engine::DataReport& report);
};

}  // namespace ContentBuild
