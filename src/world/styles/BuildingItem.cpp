/*
 * Fills one style's card and tries the style when it is tapped. The card keeps just the option id
 * and looks up the terms anew on each fill and tap, so a purchase made in between is taken into
 * account.
 */
#include "world/styles/BuildingItem.h"

#include "core/events/EventCenter.h"
#include "core/events/GameEventType.h"
#include "engine/ui/Label.h"
#include "world/WorldFacilityController.h"
#include "world/styles/StyleTerms.h"

namespace Game {

void BuildingItem::SetData(int optionId) {
    _optionId = optionId;
    SetDataComplete();
}

void BuildingItem::GetUIElement() {
    _viewItem->OnClick().Set(Bind(this, &BuildingItem::Try));
}

void BuildingItem::InitComplete() {
    const StyleTerms terms = StyleTerms::Of(_optionId);
    Child<UI::Label>("m_buildingResLabel")->SetIcon(terms.icon);
    Child("Img_Sp")->SetVisible(terms.isSpecial);
    Child("m_adIcon")->SetVisible(terms.NeedsAd());

    const auto cost = Child<UI::Component>("m_buildingCostLabel");
    const auto price = RequireChild<UI::Label>(cost, "m_label");
    // Due is 0 for an owned style, so a price of 500 is shown before the purchase and hidden after
    // it.
    cost->SetVisible(terms.Due() > 0);
    price->SetIcon(GetCommonResIcon(terms.moneyType));
    price->Format(terms.moneyAmount);
}

void BuildingItem::OnDestory() {
    if (_viewItem) _viewItem->OnClick().Clear();
}

void BuildingItem::Try() {
    // Raised before the world changes its look. BuildingMediator treats both events alike and
    // takes the id as its selection.
    Raise(StyleTerms::Of(_optionId).isSpecial ? GameEventType::Facility_UpdateFacilityChangeWithAddOpt
                                              : GameEventType::Facility_UpdateFacilityChange,
          _optionId);
    WorldFacilityController::Instance().Preview().ChangeOptionAllFacilityStyle(_optionId);
}

}  // namespace Game
