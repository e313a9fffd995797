#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "engine/scene/SceneObject.h"

namespace Game {

/// The match scene's pool of effect objects, known by the names of their templates. Each is either handed out or idle;
/// the scene owns them, and the pool lasts for the run. One that is destroyed with its parent is simply forgotten.
class MatchObjectPoolManager : public Singleton<MatchObjectPoolManager> {
public:
    static constexpr int CACHED_YURBEL_BOMB_AMOUNT = 1;
    static constexpr int CACHED_SINGLE_FISH_AMOUNT = 10;

    /// Makes the effects of the Yurbel and of the row and column specials in advance.
    void InitMatchObjectPool(const Ref<SceneObject>& objectPoolNode);
    void DestroyMatchObjectPoolManager();

    /// An effect at a position local to `mount`, which is the board's piece node unless given. None, and a console
    /// line, when it can't be made.
    Ref<SceneObject> GetMatchCommonParticle(std::string_view particlePath, Vec3 initPosition,
                                            const Ref<SceneObject>& mount = {});
    /// Makes the object idle: inactive, below the pool's node and listed once. False for a missing one.
    bool ReturnMatchParticle(const Ref<SceneObject>& particleObject);

    /// For tests: what is handed out.
    std::vector<Ref<SceneObject>> PlayingObjects() const;

private:
    Ref<SceneObject> LoadMatchCommonParticle(std::string_view particlePath);

    Ref<SceneObject> _matchObjectPoolNode;
    std::vector<Ref<SceneObject>> _playingMatchObjects;
    std::vector<Ref<SceneObject>> _recycledMatchObjects;
    /// The engine layer of each template, which a user may change while it has the object.
    std::map<std::string, int, std::less<>> authoredLayers_;
};

}  // namespace Game
