#include "wardrobe/popups/ClothesGetWindow.h"

#include "core/audio/AudioManager.h"
#include "core/module/Facade.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/UIManager.h"
#include "economy/AfterPrize.h"
#include "engine/ui/Loader.h"
#include "engine/ui/Text.h"
#include "wardrobe/ClothesNames.h"
#include "wardrobe/book/ClothesCollectionMediator.h"

namespace Game {
namespace {

using Event = GameEventType;
using From = AddClothesWinodwFrom;

constexpr int CollectionText = 7010287;
constexpr int KeepText = 7010288;

}  // namespace

ClothesGetWindow::ClothesGetWindow() {
    SetName(NAME);
    SetContent(UIManager::Instance().CreateUIPanel(NAME, "Pop_Reward"));
}

void ClothesGetWindow::OnInit() {
    UIManager::Instance().LoadPackageAsset(ClothesPackage);
    Raise(Event::MainView_MainViewMediatorNoTheTop);
    subscriptions_.Add(Event::BeginnerTutroial_ReadyToShow, Bind(this, &ClothesGetWindow::OnBeginnerReady));

    piece_ = RequireChild<UI::Component>(Content(), "show");
    label_ = RequireChild<UI::Component>(Content(), "lable");
    ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_liuguang_new"),
                   RequireChild<UI::Graph>(piece_, "rays"));

    const auto button = [&](std::string_view name, int text, void (ClothesGetWindow::*handler)()) {
        const auto found = RequireChild<UI::Button>(Content(), name);
        found->SetTitle(CommonMethods::ClientString(text));
        found->OnClick().Set(Bind(this, handler));
        found->SetVisible(false);
        return found;
    };
    goCollection_ = button("btn_goCollection", CollectionText, &ClothesGetWindow::OnGoCollectionClick);
    back_ = button("btn_back", KeepText, &ClothesGetWindow::OnBackClick);
}

void ClothesGetWindow::SetData(AddClothesWinodwFrom from, int clotheId) {
    _from = from;
    _clotheId = clotheId;
    if (const auto piece = ClothesCfgManager::Instance().GetConfigByID(clotheId)) {
        RequireChild<UI::Loader>(piece_, "Icon")->SetAddress(IconOf(*piece));
        RequireChild<UI::Text>(label_, "NameTxt")->SetText(piece->name);
    }
    AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
    UI::Play(piece_->GetTransition("show"), Bind(this, &ClothesGetWindow::OnPieceShown));
    OnBeginnerReady();
}

void ClothesGetWindow::OnPieceShown() {
    UI::Play(label_->GetTransition("show"), Bind(this, &ClothesGetWindow::OnNameShown));
}

// Not before: people who are still clicking on would never see what they have been given.
void ClothesGetWindow::OnNameShown() {
    RequireChild(Content(), "mask")->OnClick().Set(Bind(this, &ClothesGetWindow::Hide));
    goCollection_->SetVisible(true);
    back_->SetVisible(true);
}

void ClothesGetWindow::OnBeginnerReady() {
    if (!IsTutorialWaiting()) return;
    goCollection_->SetEnabled(false);
    goCollection_->SetVisible(false);
}

void ClothesGetWindow::OnGoCollectionClick() {
    Hide();
    // A brand's reward arrives in the open book. Closing a room below it would bring the main view back on top.
    if (!Facade::Instance().HasMediator(ClothesCollectionMediator::NAME)) {
        Raise(Event::UI_CloseRoomStoreView);
        Raise(Event::MainView_Back2MainView, /*resetCount=*/true);  // or closing the room might bring the wish panel
        Raise(Event::Furnish_CloseFurnishMediator);
    }
    Raise(Event::UI_ShowClothesCollectView);
}

void ClothesGetWindow::OnBackClick() {
    _closeByCloseBtn = true;
    Hide();
}

void ClothesGetWindow::OnHide() {
    subscriptions_.RemoveAll();
    UIManager::Instance().RemovePackageAssets(ClothesPackage);
    Raise(Event::MainView_MainViewMediatorTheTop);
    if (_closeByCloseBtn && (_from == From::Raffle || _from == From::GoldRaffle)) {
        Raise(Event::Raffle_GetRewardComplete, _from == From::Raffle ? RaffleType::AD : RaffleType::Gold, _clotheId);
    }
    if (_from == From::Match && MayAskForRating()) Raise(Event::MainView_BuildEvaluateWindow);
}

}  // namespace Game
