/*
 * Draws one offer card from a stored AcquireWay. InitComplete reads way_ for the pictures, the
 * number, the limit and the button, so SetData stores it before it starts the redraw. SetButton
 * has to follow SetData, because ShowButton sets the same "shows" controller.
 */
#include "economy/shortage/AssetsAcquireItem.h"

#include "core/ui/CommonMethods.h"
#include "engine/ui/FinalPress.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

constexpr int DailyLimitText = 7010042;

void ShowPicture(const Ref<UI::Loader>& loader, const std::string& name) {
    loader->SetVisible(!name.empty());
    loader->SetAddress(name.empty() ? name : AssetsAcquireItem::IconRootPath + name);
}

}  // namespace

void AssetsAcquireItem::SetData(AcquireWay way) {
    way_ = std::move(way);
    SetDataComplete();
}

void AssetsAcquireItem::InitComplete() {
    ShowIconsAndNumbers();
    ShowButton();
    _viewItem->GetController("Tograyed")->SetPage(way_.isUnlocked ? 1 : 0);
    _viewItem->SetEnabled(way_.isUnlocked);
}

void AssetsAcquireItem::ShowIconsAndNumbers() {
    // The larger picture wins: with _resName1 set, the small loader gets an empty name, which
    // hides it.
    ShowPicture(Child<UI::Loader>("icon"), way_._resName1.empty() ? way_._resName : "");
    ShowPicture(Child<UI::Loader>("icon2"), way_._resName1);

    const auto number = Child<UI::Text>("m_number");
    number->SetVisible(!way_._nbrStr.empty() || way_._exchangeCount > 0);
    // The caption is also needed for m_MidTxt, the countdown whose visibility the resource window
    // sets before it calls SetData.
    _viewItem->GetController("caption")->SetPage(number->IsVisible() || Child("m_MidTxt")->IsVisible() ? "shown"
                                                                                                       : "none");
    // A count alone is enough: with _nbrStr empty and _exchangeCount 5, the 5 goes into the text
    // authored in the component.
    number->SetText(Format(way_._nbrStr.empty() ? number->AuthoredText() : way_._nbrStr, way_._exchangeCount));

    const auto limit = Child<UI::Text>("m_fujia");
    limit->SetVisible(way_._acquirelimit > 0);
    if (way_._acquirelimit > 0) limit->Format(CommonMethods::ClientString(DailyLimitText), way_._acquirelimit);
}

void AssetsAcquireItem::ShowButton() {
    const Ref<UI::Button> button = ExecuteBtn();
    button->SetTitle(way_._acquireName);
    button->GetController("shows")->SetPage(way_._isAdExchange ? "ad" : "title");
    button->OnClick().Set(way_.action);
    UI::SetFinal(*button, way_.pays);
}

void AssetsAcquireItem::SetButton(const std::string& icon, const std::string& title) {
    const Ref<UI::Button> button = ExecuteBtn();
    button->GetController("shows")->SetPage("price");
    RequireChild<UI::Loader>(button, "icon_c")->SetAddress(icon);
    RequireChild<UI::Text>(button, "cost_c")->SetText(title);
}

void AssetsAcquireItem::OnDestory() {
    // Without a view there is no button to look up.
    if (_viewItem) ExecuteBtn()->OnClick().Clear();
}

}  // namespace Game
