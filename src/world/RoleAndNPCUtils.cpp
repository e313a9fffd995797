/*
 * Small helpers for characters: a heading from two points, random picks from the role table, and
 * the names that texts insert. Each random pick draws its seed from GetRandomSeed and uses it for
 * a generator of its own.
 */
#include "world/RoleAndNPCUtils.h"

#include <numeric>

#include "config/SystemTables.h"
#include "config/WorldTables.h"
#include "core/defines/SysStuffIdDefine.h"
#include "engine/base/Random.h"
#include "userdata/PlayerBaseInfo.h"

namespace Game::RoleAndNPCUtils {
namespace {

// The fallback serves a role without a row and a pick that gives null. The value is copied out
// while the row is still held.
template <class T>
T PickOfRole(int roleId, std::vector<T> RoleConfig::* list, T fallback) {
    const auto role = RoleCfgManager::Instance().GetConfigByID(roleId);
    const T* picked = role ? Random(GetRandomSeed()).Pick(*role.*list) : nullptr;
    return picked ? *picked : fallback;
}

}  // namespace

float GetRotateY(Vec3 to, Vec3 from) {
    const Vec2 way = (to - from).XY();
    // The same point would divide zero by zero below.
    if (way == Vec2()) return 0;
    // The arctangent covers only half a circle, so the sign of x chooses the base: (1, 0) gives
    // 195, (1, 1) gives 150 and (-1, 0) gives 15. With x at 0 the quotient is infinite and still
    // gives a quarter turn.
    return (way.x >= 0 ? 195.0f : 15.0f) - Degrees(std::atan(way.y / way.x));
}

int GetRandomClickTalk(int roleId) {
    return PickOfRole(roleId, &RoleConfig::ClickTalk, -1);
}

std::string GetRandomDoubleClickAct(int roleId) {
    return PickOfRole(roleId, &RoleConfig::doubleClickAct, {});
}

std::optional<RoleActRandom> GetRandomList(const std::vector<int>& actIdList, const std::vector<int>& actRateList) {
    if (actIdList.empty() || actIdList.size() != actRateList.size()) return std::nullopt;
    // The random part reaches as far as the weights' sum plus their count. Weights of 10 and 30
    // give 42, more than the lead of 20, so the lighter act can win too.
    const int max = std::accumulate(actRateList.begin(), actRateList.end(), static_cast<int>(actRateList.size()));
    Random random(GetRandomSeed());
    std::vector<int> scores;
    for (const int weight : actRateList) scores.push_back(weight + random.Range(0, max) + 1);
    // Of equal scores the earlier act wins.
    const auto best = std::ranges::max_element(scores) - scores.begin();
    return RoleActRandom{actIdList[best], actRateList[best]};
}

std::uint64_t GetRandomSeed() {
    return Random::Looks().Next();
}

TextVariables GetTemplateVarsToText() {
    TextVariables names;
    for (const int id : SysStuffIdDefine::EXCHANGE_ID_LIST) {
        const auto row = StuffCfgManager::Instance().GetConfigByID(id);
        const auto name = row ? PlayerBaseInfo::GetRoleName(row->config1) : std::nullopt;
        // A missing row, an unset name and an empty one all leave their key out.
        if (name && !name->empty()) names[row->config11] = *name;
    }
    return names;
}

}  // namespace Game::RoleAndNPCUtils
