#include "wardrobe/book/ClothesCollectRewarWindow.h"

#include "core/ui/CommonMethods.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "wardrobe/ClothesNames.h"

namespace Game {

ClothesCollectRewarWindow::ClothesCollectRewarWindow(std::shared_ptr<const BrandConfig> brand)
    : brand_(std::move(brand)) {
    SetName(NAME);
    SetContent(UIManager::Instance().CreateUIPanel(NAME, CollectionPackage));
}

void ClothesCollectRewarWindow::OnInit() {
    constexpr int CollectAllText = 7010286;
    if (const auto reward = ClothesCfgManager::Instance().GetConfigByID(brand_->rewardID)) {
        RequireChild<UI::Text>(Content(), "txt_ClotheName")->SetText(reward->name);
        RequireChild<UI::Loader>(Content(), "RewardIcon")->SetAddress(SmallIconOf(*reward));
    }
    RequireChild<UI::Text>(Content(), "txt_Decs")
        ->SetVariables({{"suitName", brand_->name}, {"decs", CommonMethods::ClientString(CollectAllText)}});
}

}  // namespace Game
