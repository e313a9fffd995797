#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/Prelude.h"
#include "engine/base/Math.h"
#include "engine/text/Format.h"

namespace Game {

struct RoleActRandom {
    int actId = 0;
    int weight = 0;
};

namespace RoleAndNPCUtils {

/// The heading from one iso point towards another; 0 for the same point.
float GetRotateY(Vec3 to, Vec3 from);

/// A Language id; -1 when the role has nothing to say.
int GetRandomClickTalk(int roleId);
/// An animator state; empty when the role has none.
std::string GetRandomDoubleClickAct(int roleId);
/// A larger weight raises the chance of an act without fixing it. None for empty lists, or for two of different length.
std::optional<RoleActRandom> GetRandomList(const std::vector<int>& actIdList, const std::vector<int>& actRateList);
/// Each pick has a generator of its own. The seeds come from the looks' stream, so that time spent in the garden never
/// changes a board.
std::uint64_t GetRandomSeed();

/// The names that the player has given, for bubbles, conversations and character files. One that has not been given is
/// absent, so that the text shows its default.
TextVariables GetTemplateVarsToText();

}  // namespace RoleAndNPCUtils

}  // namespace Game
