#pragma once

#include <memory>

#include "core/types/PlantTypes.h"

namespace Game {

struct LandConfig;

/// One field of the nursery and its crop. Every change goes into `PlantDataInfo` at once, and one of the crop is
/// announced. The proxy shares it with the field's view.
class FieldData {
public:
    /// Whether it is open follows from its Land row and the player's level.
    FieldData(int id, int level);

    /// Open and empty.
    bool BIdleState() const { return Unlock && Level <= 0; }
    /// 0 for a field that no level opens.
    int GetUnlockMatchLevel() const;
    void FieldUnlock(int matchLevel);

    void PlantCrop(int level) { SetLevel(level, FieldInfoUpdateType::Plant); }
    void UpdateLevel() { SetLevel(Level + 1, FieldInfoUpdateType::Compound); }
    void SetIdle() { SetLevel(0, FieldInfoUpdateType::SetIdle); }
    /// Books the crop's diamonds without announcing the balance: the panel does that when they have flown.
    void Harvest();

    int Id;
    int Level;  ///< of its crop; 0 when it is empty
    bool Unlock = false;

private:
    bool OpensAt(int matchLevel) const;
    void SetLevel(int level, FieldInfoUpdateType type);

    std::shared_ptr<const LandConfig> _config;
};

}  // namespace Game
