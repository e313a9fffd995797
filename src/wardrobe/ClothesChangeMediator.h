#pragma once

#include <map>
#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "userdata/ClotheData.h"
#include "wardrobe/ClothesChangeHelper.h"

namespace Engine::UI {
class ComboBox;
class List;
}  // namespace Engine::UI

namespace Game {

class ClothesChangeProxy;
class ClothesItem;

/// The wardrobe: any piece can be tried on the heroine, and an owned one worn. The furnishing module registers it on
/// `UI_ShowClothesChangeView` and removes it on `UI_CloseClothesChangeView`; it then saves if the outfit has changed.
class ClothesChangeMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "ClothesChangeMediator";

    ClothesChangeMediator();
    ~ClothesChangeMediator() override;

    int ConfigId() const override { return 8010004; }
    std::string SetPackageName() const override { return "Panel_ClothesChange"; }
    std::string GetViewComponentName() const override { return NAME; }

private:
    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;
    void OnRecycleView() override { OnDestoryView(); }

    void ShowDiamonds();
    void FillBrandSearch();
    void OnClickPart(WearPart part);
    void OnClickAll(bool isAll);
    void OnClikBrandItem();

    void RefreshClothesLt();
    void ClotheItemRender(int index, const Ref<UI::Component>& row);
    void OnClickItem();
    void OnClickWearBtn();
    void OnSetRoleClothes(const std::vector<int>& ids);
    /// Refreshes the list and drops the try-ons.
    void RestoreRoleClothes();

    Ref<ClothesChangeProxy> proxy_;
    bool _isAll = true;
    WearPart _showViewPart = WearPart::Hair;
    int _curSearchBrandId = 0;
    int _curTryWearClotheId = 0;
    double _lastClickWearBtnTime = -1;
    Outfit _wearTemp;    ///< what the heroine shows: the worn pieces with the try-ons
    Outfit _originWear;  ///< what was worn when the panel opened
    std::vector<ClotheData> _curClothesData;

    ClothesView heroine_;
    Ref<UI::List> list_;
    Ref<UI::ComboBox> brandSearch_;
    std::map<const UI::Component*, Own<ClothesItem>> items_;  // by row
    Subscriptions subscriptions_;
};

}  // namespace Game
