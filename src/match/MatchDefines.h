#pragma once

#include <string>
#include <string_view>

#include "core/Prelude.h"
#include "engine/base/Console.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "formats/BoardTypes.h"

namespace Game {

class ElementComponent;
/// How everybody knows a piece: it reads as none once the piece has gone.
using Piece = Ref<ElementComponent>;

/// How a piece is shown. Only `Idle` and `Hint` look different.
enum class ElementState { Idle, Falling, Moving, Eclipsing, Combine, Pushed, Locked, Hint, Selected, Protected };

/// How far the road from the pass to the result has come.
enum class PassAnimationState { DontPlayAnimation, PlayingAnimation, FinishedAnimation };

enum class MoveDirection {
    None,
    MoveUp,
    MoveDown,
    MoveLeft,
    MoveRight,
    MoveLeftUp,
    MoveLeftDown,
    MoveRightUp,
    MoveRightDown
};

/// A family of sprites. Only the last three have any.
enum class BrushType { None, BackGround, Grid, Treasure, Grassland, Element, Obstacle };

enum class ShakeStrengthType { None, Slightly, Normally, Heavily };

enum class EffectedByBombType { None, Elimanate, BeCollected };

/// Where the board's content lies. `MatchPath` fills a name into those with "{0}".
struct MatchPathDefine {
    static constexpr const char* MATCH_ELEMENT_PATH = "Assets/Res/Sprites/Match/elements/";
    static constexpr const char* MATCH_OBSTACLE_PATH = "Assets/Res/Sprites/Match/obstacles/";
    static constexpr const char* MATCH_GRASS_PATH = "Assets/Res/Sprites/Match/grasses/";

    static constexpr const char* MATCH_ROOT_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/{0}.prefab";
    static constexpr const char* MATCH_CHESSBOARD_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Chessboard/{0}.prefab";
    static constexpr const char* MATCH_BOMBER_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Combine/{0}.prefab";
    static constexpr const char* MATCH_GRASS_PARTICLE_ROOT = "Assets/Res/Prefabs/Match/GrassParticles/{0}.prefab";
    static constexpr const char* MATCH_ELEMENT_PARTICLE_ROOT = "Assets/Res/Prefabs/Match/ElementParticles/{0}.prefab";
    static constexpr const char* MATCH_OBSTACLE_PARTICLE_ROOT = "Assets/Res/Prefabs/Match/ObstacleParticles/{0}.prefab";

    static constexpr const char* MATCH_GRID_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Grid.prefab";
    static constexpr const char* MATCH_GRASS_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Grass.prefab";
    static constexpr const char* MATCH_ELEMENT_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Element.prefab";
    static constexpr const char* MATCH_OBSTACLE_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/Obstacle.prefab";
    static constexpr const char* MATCH_COIN_TEMPLATE_PATH = "Assets/Res/Prefabs/Match/MatchCoin.prefab";
    static constexpr const char* MATCH_SELECTED_SHOW_PATH = "Assets/Res/Prefabs/Match/SelectedShow.prefab";
};

inline std::string MatchPath(std::string pattern, std::string_view name) {
    return pattern.replace(pattern.find("{0}"), 3, name);
}

/// The path of an effect in the folder where most of them lie.
inline std::string ElementParticlePath(std::string_view name) {
    return MatchPath(MatchPathDefine::MATCH_ELEMENT_PARTICLE_ROOT, name);
}

}  // namespace Game
