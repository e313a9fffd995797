/*
 * Lists special buildings as cards, either the whole set or those the player has, and leads from a
 * card to its place in the garden. The page of the c1 controller picks the set, and shown_ holds
 * its ids, so that drawing and clicking both go from a row's index to an id. Closing plays an
 * animation first, and only its end brings back the panels below and raises the close event.
 */
#include "economy/collection/ScenePackageMediator.h"

#include "config/WorldTables.h"
#include "core/module/Facade.h"
#include "core/types/FacilitySource.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "economy/collection/ScenePackegeProxy.h"
#include "engine/ui/Ui.h"
#include "userdata/StoreHelpers.h"

namespace Game::inline Module::inline ScenePackage {
namespace {

using Event = GameEventType;

constexpr int OwnedText = 7010150, NotRestoredText = 7010257, TitleText = 7010258, AllText = 7010260;
constexpr double FlightSeconds = 0.35;

/// The last one that lists it, or 0.
int GroupOf(int optionId) {
    // Stays 0 for an option that no group lists; ShowBuildingView passes that on to the garden's
    // check like any other id.
    int groupId = 0;
    for (const auto& [id, group] : FacilityGroupCfgManager::Instance().TableDataDict()) {
        if (StoreHelpers::Contains(group->additionalOption, optionId)) groupId = id;
    }
    return groupId;
}

// A group whose facility is not open yet gets only a tip, and the collection stays as it was.
// Otherwise the flight to the group starts before the event for the style panel is raised.
void ShowBuildingView(int optionId) {
    const FacilitySource& garden = FacilitySource::Instance();
    const int groupId = GroupOf(optionId);
    if (!garden.checkOpenFacilityChangeView(groupId)) {
        return Raise(Event::UICommon_ShowMiddleAlertTip, CommonMethods::ClientString(NotRestoredText));
    }
    garden.flyToGroup(groupId, FlightSeconds);
    Raise(Event::Facility_BuildBuildingMediator, optionId, 0, /*bStoryOpened=*/false, /*scencePackage=*/true);
}

}  // namespace

void ScenePackageMediator::GetUIElement() {
    for (const auto& [name, textId] : {std::pair("Btn_All", AllText), {"Btn_Had", OwnedText}}) {
        const auto tab = Child<UI::Button>(name);
        tab->SetTitle(CommonMethods::ClientString(textId));
        // The tab holds its wording twice, as its title and in a child text, and both must agree.
        RequireChild<UI::Text>(tab, "title_1")->SetText(CommonMethods::ClientString(textId));
    }
    list_ = Child<UI::List>("Lt_BuildingItems");
    Child<UI::Text>("txt_tit")->SetText(CommonMethods::ClientString(TitleText));
    for (const char* way : {"Mask", "closeButton"}) {
        Child(way)->OnClick().Set(Bind(this, &ScenePackageMediator::OnClickMask));
    }
}

void ScenePackageMediator::InitComplete() {
    // A virtual list reuses a few rows for many items, so the contents come from the renderer. It
    // is set before OnShowTypeChange gives the list its count.
    list_->MakeVirtual();
    list_->SetRenderer(Bind(this, &ScenePackageMediator::BuildingItemRender));
    list_->OnRowClick().Set(Bind(this, &ScenePackageMediator::OnClickBuildingItem));
    PanelView->GetController("c1")->OnChanged().Set(Bind(this, &ScenePackageMediator::OnShowTypeChange));
    // The handler above runs only on a change, so the first page is filled by hand.
    OnShowTypeChange();
    // OnClickMask undoes this with ShowBelowAllComponent.
    HideAllOtherPanels();
    UI::Play(PanelView->GetTransition("show"));
}

void ScenePackageMediator::OnShowTypeChange() {
    const auto proxy = MediatorFacadeHelper::GetProxy<ScenePackegeProxy>(ScenePackegeProxy::NAME);
    // Page 0 is the whole set, another page the owned one. Both are copied, so the erase below
    // leaves the proxy's list and the save untouched.
    shown_ = PanelView->GetController("c1")->PageIndex() == 0 ? proxy->AllSpBuilding() : proxy->HadSpBuilding();
    // BuildingItemRender uses the table row without a check, so ids without one must go before the
    // count is set.
    std::erase_if(shown_, [](int id) {
        if (FacilityChangeCfgManager::Instance().GetConfigByID(id)) return false;
        Console::Warning("The saved building {} has no FacilityChange row", id);
        return true;
    });
    list_->SetItemCount(static_cast<int>(shown_.size()));
    Child("empty")->SetVisible(shown_.empty());
}

void ScenePackageMediator::BuildingItemRender(int index, UI::List::Row item) {
    const auto row = FacilityChangeCfgManager::Instance().GetConfigByID(shown_[index]);
    RequireChild<UI::Loader>(item, "Img_Icon")->SetAddress(GamePicture(row->icon));
    RequireChild<UI::Text>(item, "Txt_Decs")->SetText(row->decs);
    RequireChild<UI::Text>(item, "Txt_Name")->SetText(row->name);
}

void ScenePackageMediator::OnClickBuildingItem(UI::List::Row item) {
    // ItemOf gives the index in the data, which differs from the row's place once the list has
    // scrolled. Clicks during the closing animation are ignored.
    if (!isClosing_) ShowBuildingView(shown_[list_->ItemOf(item)]);
}

void ScenePackageMediator::OnClickMask() {
    // The flag is never reset: further clicks must not play the animation or raise the close event
    // again.
    if (std::exchange(isClosing_, true)) return;
    // The opening animation may still be running and would work against the closing one.
    PanelView->GetTransition("show")->Stop();
    UI::Play(PanelView->GetTransition("hide"), Bind(this, [this] {
                 ShowBelowAllComponent();
                 Raise(Event::UI_CloseScenePackageView);
             }));
}

}  // namespace Game::inline Module::inline ScenePackage
