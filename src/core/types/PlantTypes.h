#pragma once

namespace Game {

/// During a frenzy, planting costs no seeds.
enum class PlantModel { Normal = 0, Frenzy = 1 };

/// What happened to a field.
enum class FieldInfoUpdateType { SetIdle = 0, Plant = 1, Compound = 2 };

enum class PlantTipsType { LevelInfoIntro = 0, LevelUpTips = 1 };

}  // namespace Game
