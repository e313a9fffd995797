#pragma once

#include <memory>
#include <vector>

#include "core/types/RewardItem.h"
#include "userdata/RoomProgress.h"

namespace Game {

struct RoomConfig;
struct RoomFurnitureConfig;

/// The column `type` of a piece. An addition is an extra, which does not count towards the room's total.
enum class FurnitrueType { Normal = 0, Addition = 1, Option = 2 };

/// One room: its pieces, which are offered batch by batch, what has been paid and placed, and its reward. The
/// `FurnishProxy` makes and changes it; panels share it. Its lists are those of its record in the save.
class Room : public RoomProgress {
public:
    /// The `rewardType` of a room that earns a style for the garden.
    static constexpr int FacilityReward = 1;

    /// A bare room. Both answer false, with a console line, for a room without a row.
    bool Init(int roomId);
    bool Init(const RoomData& roomData);
    std::shared_ptr<RoomData> Room2RoomData() const;

    /// Places the piece with the look `id`, or restyles it. Answers whether that began the next batch.
    bool PalaceAFurnitrue(int furnitureId, int id);
    bool HadPalaceFurniture(int furnitureTypeId) const;
    /// Records the payment, so that a piece is never charged twice.
    void UnlockFurnish(int furnitureId);
    bool FurnitrueUnlock(int furnitureId) const;
    /// None for a piece that has neither been paid nor been given a style.
    std::shared_ptr<FurnitureData> OptionOf(int furnitureId) const;

    /// None or one.
    std::vector<RewardItem> Rewards() const;
    bool IsRewardDue() const { return FurnishComplete && !ReceivedRewad; }
    /// Marks the reward as handed out, and saves.
    void GetReward();

    /// The placed pieces, additions included.
    int CurRoomFurnitureNum() const { return static_cast<int>(RoomFurnitrues->size()); }
    /// 0 while anything is left to place here, since no way leads back to a room.
    int NextRoomId() const;

    /// Without the additions.
    int RoomTotalFurnitrueNum = 0;
    std::shared_ptr<const RoomConfig> RoomCfg;
    std::vector<std::shared_ptr<const RoomFurnitureConfig>> RoomFurnitureConfigs;

private:
    void InitRoomFurnitrues();
    void InitBatchFurnitrus();
    void FurnitureOptions(int furnitureId, int id);
    FurnitureData& OptionFor(int furnitureId);
};

/// Whether the piece has a row, and is of that kind.
bool IsFurnitureOfType(int furnitureId, FurnitrueType type);

}  // namespace Game
