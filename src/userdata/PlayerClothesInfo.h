#pragma once

#include <memory>
#include <vector>

#include "engine/base/PerRun.h"
#include "userdata/records/PlayerRecords.h"

namespace Game {

/// The wardrobe, for the run. The wardrobe module changes the record's lists in place.
class PlayerClothesInfo {
public:
    /// nullptr until the save has been loaded.
    static const std::shared_ptr<UserClothesData>& ClothesData() { return Data()._clothesData; }
    /// The record, or else a new player's.
    static UserClothesData& Wardrobe();
    static const std::vector<int>& CurWear() { return *Wardrobe().CurWear; }
    static bool Owns(int clothesId);
    /// A record without `CurWear` gets a new player's outfit, and keeps the rest.
    static void SetUserDressData(std::shared_ptr<UserClothesData> data);
    /// Replaces the record with a new player's wardrobe.
    static void InitDressData();

private:
    struct State {
        std::shared_ptr<UserClothesData> _clothesData;
    };
    static State& Data() { return Engine::PerRun<State>(); }
};

}  // namespace Game
