/*
 * Connects the panel's buttons to handlers that mostly just raise an event for other code to act
 * on. BindButtons looks children up by name, so the view has to exist before it runs. Several
 * handlers also close the markers' open info through HideAllFurnishInfo. Back and photo change
 * this panel's own mode as well.
 */
#include "core/services/FirebasePoint.h"
#include "furnish/room/FurnishMediator.h"
#include "userdata/RafflePeriod.h"

namespace Game {

using Event = GameEventType;

void FurnishMediator::BindButtons() {
    using Self = FurnishMediator;
    // Only handlers without arguments fit this table; those that need the touch context or a fixed
    // argument are bound singly below it.
    static constexpr std::pair<const char*, void (Self::*)()> Buttons[] = {
        {"m_clickMask", &Self::HideAllFurnishInfo},     {"m_btnzbg", &Self::OnRoomStoreBtnClick},
        {"m_btndressroom", &Self::OnDressRoomBtnClick}, {"m_btntask", &Self::OnTaskBtnClick},
        {"m_btnplant", &Self::OnPlantBtnClick},         {"m_resLabel", &Self::OnResBtnClick},
        {"m_resPowerBtn", &Self::OnResBtnClick},        {"m_freeDiamond", &Self::OnFreeDiamondBtnClick},
        {"m_btnRaffle", &Self::OnRaffleBtnClick},       {"m_btnphoto", &Self::OnPhotoBtnClick},
    };
    for (const auto& [name, handler] : Buttons) Child(name)->OnClick().Set(Bind(this, handler));
    Child("m_clickMask")->OnTouchBegin().Set(Bind(this, &Self::OnMaskTouchBegin));
    Child("m_btnback")->OnClick().Set(Bind(this, &Self::OnBackBtnClick));
    Child("m_btnfurnish")->OnClick().Set(Bind(this, &Self::Switch2FurnishModle, /*isClick=*/true));
}

// HideAllFurnishInfo is bound to the click of this same mask. Cancelling the click while the info
// counts as new keeps the touch from closing it at once.
void FurnishMediator::OnMaskTouchBegin(const UI::TouchContext& touch) {
    if (markers_.IsInfoNew()) touch.CancelClick();
}

void FurnishMediator::OnBackBtnClick(const UI::TouchContext& click) {
    // In furnish mode the first click only leaves the mode; it takes another one to close the
    // panel.
    if (!_bFurnishModle) return Raise(Event::Furnish_CloseFurnishMediator);
    click.EndDoubleClick();
    LeaveFurnishModle();
}

void FurnishMediator::OnRoomStoreBtnClick() {
    // The exchange returns the old flag, so further clicks report nothing until the flag is
    // cleared again.
    if (!std::exchange(_roomStoreFPFlag, true)) FirebasePoint::OpenRoomStoreView();
    HideAllFurnishInfo();
    Raise(Event::UI_ShowRoomStoreView, /*isMain=*/false);
}

void FurnishMediator::OnDressRoomBtnClick() {
    FirebasePoint::OpenClothesView();
    HideAllFurnishInfo();
    Raise(Event::UI_ShowClothesChangeView);
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
}

void FurnishMediator::OnTaskBtnClick() {
    FirebasePoint::OpenRoomTaskView();
    HideAllFurnishInfo();
    Raise(Event::RoomTask_BuildRoomTaskView);
}

void FurnishMediator::OnPlantBtnClick() {
    HideAllFurnishInfo();
    Raise(Event::Plant_BuildPlantMediator);
    FirebasePoint::EnterPlant();
}

void FurnishMediator::OnResBtnClick() {
    HideAllFurnishInfo();
    OnFreeDiamondBtnClick();
}

void FurnishMediator::OnFreeDiamondBtnClick() {
    Raise(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Diamond);
}

void FurnishMediator::OnRaffleBtnClick() {
    // The period can end while the panel is open; a click after that removes the button instead of
    // opening the raffle.
    RafflePeriod::WithinPeriod() ? Raise(Event::Raffle_BuildRaffleMediator) : Child("m_btnRaffle")->SetVisible(false);
}

void FurnishMediator::OnPhotoBtnClick() {
    SetPhotoMode(true);
    Raise(Event::Furnish_ShowScreenShowWindow);
    HideAllFurnishInfo();
}

void FurnishMediator::SetPhotoMode(bool on) {
    PanelView->GetController("com_visible")->SetPage(on ? "photo" : "regular");
    // Leaving photo mode asks for the period afresh, so a raffle that ended meanwhile does not
    // come back.
    Child("m_btnRaffle")->SetVisible(!on && RafflePeriod::WithinPeriod());
    Child("m_resPowerBtn")->SetVisible(!on);
}

}  // namespace Game
