#include "userdata/BrandData.h"

#include "core/events/EventCenter.h"
#include "engine/base/Console.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

BrandData::BrandData(int id) : Id(id), Cfg(BrandCfgManager::Instance().GetConfigByID(id)) {
    if (!Cfg) {
        Console::Error("The brand table has no row {}", id);
        return;
    }
    for (const int suitId : Cfg->suitId) {
        AllSuit.push_back(std::make_shared<SuitData>(suitId));
        if (AllSuit.back()->Complete()) ++Progress;
    }
}

bool BrandData::TakeReward() const {
    const auto& wardrobe = PlayerClothesInfo::ClothesData();
    return wardrobe && Contains(wardrobe->TakeBrandRewarLt, Id);
}

void BrandData::AddClothe(int suitID, int clotheId) {
    Progress = 0;
    for (const auto& suit : AllSuit) {
        if (suit->Id == suitID) {
            suit->OnClotheAdd(clotheId);
            ClothesTaskProgressInfo progress;
            progress.id = clotheId;
            progress.Progress = static_cast<int>(suit->HadId.size());
            progress.SuitId = suit->Id;
            Raise(GameEventType::Task_TaskDataProgress, TaskType::Clothes, progress);
        }
        if (suit->Complete()) ++Progress;
    }
}

}  // namespace Game
