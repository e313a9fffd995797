#pragma once

#include <memory>
#include <utility>

#include "engine/base/PerRun.h"
#include "userdata/records/PlayerRecords.h"

namespace Game {

/// The wardrobe, for the run. The wardrobe module changes the record's lists in place.
class PlayerClothesInfo {
public:
    /// nullptr until the save has been loaded. Who finds no record, or no `CurWear` in it, calls `InitDressData`.
    static const std::shared_ptr<UserClothesData>& ClothesData() { return Data()._clothesData; }
    static void SetUserDressData(std::shared_ptr<UserClothesData> data) { Data()._clothesData = std::move(data); }
    /// Replaces the record with a new player's wardrobe.
    static void InitDressData();

private:
    struct State {
        std::shared_ptr<UserClothesData> _clothesData;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
