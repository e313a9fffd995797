#pragma once

#include <vector>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "world/styles/BuildingItem.h"
#include "world/styles/StyleOffer.h"

namespace Engine::UI {
class List;
}

namespace Game {

struct StyleTerms;

/// The tray of styles at the foot of the garden. While it is open the world previews its group: a tap on a card tries
/// that style, OK pays for it and keeps it. `BuildingFacade` makes one for each opening.
class BuildingMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "BuildingMediator";

    BuildingMediator() : FairyBase(NAME) {}

    /// Starts the preview; also over an earlier offer.
    void SetData(StyleOffer offer);

    int ConfigId() const override { return 8010002; }
    void AddEventListener() override;
    void RemoveEventListener() override { subscriptions_.RemoveAll(); }
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;

private:
    void ClearRows();
    void OnUpdateFacilityChange(int optionId);
    void ShowOkBtn();
    void OnShopClosed();
    void MakeWayForLevel();

    void OnClickOkBtn();
    void OnAdPlayComplete(ADType adtype, int adParam);
    void Start2SetFacility();
    void BuySelected(const StyleTerms& terms) const;
    void OnClickCancelBtn();

    Ref<UI::Widget> _okBtn;
    Ref<UI::List> _facilityListNode;
    std::vector<Own<BuildingItem>> _buildViewItemList;
    StyleOffer offer_;
    int _selectedOptionId = 0;
    Subscriptions subscriptions_;
};

}  // namespace Game
