#include "wardrobe/ClothesChangeHelper.h"

#include "config/WardrobeTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/text/Format.h"

namespace Game {
namespace {

using enum ClotheGetType;

constexpr std::pair<ClotheGetType, int> GetWayTexts[] = {
    {RoomStore, 7010261},   {ClotheGetType::Task, 7010262}, {Buy, 7010319},  {Pass, 7010314},
    {BrandReward, 7010277}, {RaffleReward, 7010299},        {Gold, 7010324},
};

}  // namespace

ClothesView ClothesChangeHelper::SetClothesView(const Ref<UI::Graph>& holder, float scale, Vec3 position,
                                                const std::vector<int>& ids) {
    const auto wrapper = ShowLentEffect(fmt::format(SysPathDefine::FURNISH_TEMPLETE_PATH, "nvzhu"), holder);
    if (!wrapper) return {};
    const Ref<SceneObject> heroine = wrapper->Content();
    heroine->SetLocalPosition(position);
    heroine->SetLocalScale({scale, scale, scale});
    const auto skeleton = heroine->FindBelow<SkeletonPlayer>();
    SetClothes(skeleton, ids);
    return {skeleton, wrapper};
}

void ClothesChangeHelper::SetClothes(const Ref<SkeletonPlayer>& skeleton, const std::vector<int>& ids) {
    if (!skeleton) return;
    skeleton->ClearSkins();
    for (const int id : ids) {
        const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
        if (row && !skeleton->AddSkin(row->skinName)) Console::Error("找不到--{}--对应皮肤", row->skinName);
    }
    skeleton->AddSkin("default");
}

bool ClothesChangeHelper::PutOn(Outfit& outfit, int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return false;
    outfit[WearPart(row->type)] = id;
    ClothesMutexFilter(outfit, id);
    return true;
}

void ClothesChangeHelper::ClothesMutexFilter(Outfit& outfit, int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return;
    const auto part = WearPart(row->type);
    if (part == WearPart::Suit) outfit[WearPart::Coat] = outfit[WearPart::Pants] = 0;
    if (part == WearPart::Coat || part == WearPart::Pants) outfit[WearPart::Suit] = 0;
}

std::optional<std::string> ClothesChangeHelper::GetStringByClotheId(int id) {
    const auto row = ClothesCfgManager::Instance().GetConfigByID(id);
    if (!row) return {};
    for (const auto& [way, text] : GetWayTexts) {
        if (way == ClotheGetType(row->geType)) return Format(CommonMethods::ClientString(text), row->levelNum);
    }
    return {};
}

}  // namespace Game
