#pragma once

namespace Game {

/// A view whose resource counters can be the targets of flying icons (see `ResourceEffectManager`).
class IResourceEffectInterface {
public:
    /// Records the counters as targets.
    virtual void AddToResourcesLocationDic() = 0;
    /// Forgets them, when the view is torn down.
    virtual void RemoveFromResourcesLocationDic() = 0;

protected:
    ~IResourceEffectInterface() = default;
};

}  // namespace Game
