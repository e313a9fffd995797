/*
 * Runs the nursery's panel: it wires the buttons, creates the bed and the seed bag, and keeps the
 * diamond label and the claim button up to date. Presses mostly go out as events, and the answers
 * come back through the listeners set in AddEventListener. Every opening asks for the recovery
 * time anew. A harvest travels from the field through a timer and a flight to the label, and the
 * new total is announced on landing. The count of diamonds under way lets a panel that closes
 * early make that announcement itself.
 */
#include "plant/panel/PlantMediator.h"

#include "core/GameLoopEvents.h"
#include "core/module/Facade.h"
#include "core/time/TimeHelper.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/FirstOpening.h"
#include "core/ui/PanelListener.h"
#include "core/ui/ResourceEffectManager.h"
#include "core/ui/UIManager.h"
#include "engine/ui/Ui.h"
#include "plant/PlantHelper.h"
#include "plant/PlantPackage.h"
#include "plant/PlantProxy.h"
#include "plant/panel/FieldBed.h"
#include "plant/panel/SeedBag.h"
#include "userdata/PlayerResourceInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = PlantMediator;

constexpr int SortingOrder = 101;
constexpr int HighestCropText = 7010272;
constexpr int StillGrowingTip = 7010270;
constexpr Vec2 FlyingDiamondSize{84, 84};
/// The ripe crop shows for so long before it bursts.
constexpr double RipeSeconds = 0.6;
constexpr double FlightSeconds = 0.5;

int Diamonds() {
    return PlayerResourceInfo::GetResource(ResourceType::Diamond);
}

void AnnounceDiamonds() {
    Raise(Event::MainView_UpdateSingleResource, ResourceType::Diamond, Diamonds());
}

}  // namespace

PlantMediator::PlantMediator() : FairyBase(NAME) {}
PlantMediator::~PlantMediator() = default;

std::string PlantMediator::SetPackageName() const {
    return PlantPackage;
}

void PlantMediator::GetMediatorData() {
    _plantProxy = PlantProxy::Find();
}

void PlantMediator::GetUIElement() {
    UIManager::Instance().LoadPackageAsset(PlantPackage);
    CameraController::Lock(this);
    CloseMainViewBelow();
    PanelView->SetSortingOrder(SortingOrder);

    Child<UI::Button>("btn_back")->SetTitle(CommonMethods::ClientString(BackTextId));
    RequireChild<UI::Text>(Child<UI::Label>("m_levelLabel"), "m_desc")
        ->SetText(CommonMethods::ClientString(HighestCropText));
    Child<UI::Label>("m_resLabel")->SetIcon(FairyItemBase::GetCommonResIcon(ResourceType::Diamond, /*bigIcon=*/true));

    const auto onClick = [this](const char* name, auto handler) { Child(name)->OnClick().Set(Bind(this, handler)); };
    onClick("btn_back", [] { Raise(Event::Plant_ClosePlantMediator); });
    onClick("btn_frenzy", [] { Raise(Event::Plant_ShowFrenzyIntroWindow); });
    onClick("m_levelLabel", [] { Raise(Event::Plant_ShowFieldLvIntroWindow, PlantTipsType::LevelInfoIntro); });
    onClick("m_resLabel", &Self::OnShowUserResourceHandle);
    onClick("m_resPowerBtn", &Self::OnShowUserResourceHandle);
    onClick("m_assetsBtn", &Self::OnClaimClick);
    // Both parts of the tree take the same press, since they are separate widgets.
    for (const char* part : {"trunk", "crown"}) onClick(part, &Self::OnTreeClick);

    // The bed and the bag share this delegate, so each can move the tutorial on without knowing of
    // it. Outside the tutorial the call does nothing.
    const Delegate<> advanceTutorial = Bind(this, &Self::AdvanceTutorial);
    bed_ = MakeOwn<FieldBed>(Child<UI::Component>("m_fieldGroup"), Child<UI::Loader>("m_agent"), advanceTutorial);
    bag_ = MakeOwn<SeedBag>(Child<UI::Button>("m_btnSeeds"), advanceTutorial);
}

// A main view that lies under another panel stays, since it would come back on top of that one.
void PlantMediator::CloseMainViewBelow() {
    for (const Ref<UI::Widget>& view : UI::Root::Instance().Children()) {
        if (view == PanelView || !view->IsVisible() || !Facade::Instance().HasMediator(view->Name())) continue;
        // Each visible view that has a mediator overwrites the flag, so the last one in child
        // order decides. The main view followed by another panel leaves false, and the other way
        // round leaves true. TestUI is passed over and leaves the flag as it was.
        if (view->Name() != "TestUI") hasClosedMainView_ = view->Name() == "MainViewMediator";
    }
    if (hasClosedMainView_) Raise(Event::MainView_CloseMainViewMediator);
}

void PlantMediator::AddEventListener() {
    // The argument types are deduced from the event, so one helper serves handlers with different
    // signatures. All that it adds ends up in subscriptions_, which RemoveEventListener clears in
    // one call.
    const auto hear = [this]<class... Args>(GameEvent<Args...> event, auto handler) {
        subscriptions_.Add(event, PanelListener<Args...>(this, handler));
    };
    hear(Event::MainView_UpdateSingleResource, &Self::ShowDiamonds);
    hear(Event::Plant_UpdateDiamondGenerateInfo, &Self::OnTreeCounted);
    hear(Event::Plant_PlantToHarvest, &Self::OnFieldCropHarvest);
    hear(Event::BeginnerTutorial_SetPlantBeginnerTutorialCompoundData,
         [](Self& self, int fieldId) { self.bed_->AllowOnly(fieldId); });
    hear(Event::BeginnerTutorial_AllTutorialHaveFinished, &Self::OnAllTutorialHaveFinished);
    // This list is not held by subscriptions_, so RemoveEventListener has to take the handler off
    // separately, with the same object and method.
    GameLoopEvents::OnAppPause().Add(Bind(this, &Self::OnAppPause));
}

void PlantMediator::RemoveEventListener() {
    subscriptions_.RemoveAll();
    GameLoopEvents::OnAppPause().Remove(Bind(this, &Self::OnAppPause));
}

void PlantMediator::OnDestoryView() {
    bed_ = nullptr;
    bag_ = nullptr;
    UIManager::Instance().RemovePackageAssets(PlantPackage, /*Immediately=*/true);
    // Diamonds under way would have been announced on landing. One announcement is enough for
    // several of them, because it carries the current total and not a difference.
    if (diamondsInFlight_ > 0) AnnounceDiamonds();
}

void PlantMediator::SetData() {
    Raise(Event::Plant_GetSeedRecoverTime);
    SetDataComplete();
}

void PlantMediator::InitComplete() {
    ShowDiamonds();
    ShowClaimButton();
    const auto label = Child<UI::Label>("m_levelLabel");
    // A crop that reaches the plant level is harvested, so the highest one that can stand in the
    // bed is a level lower: at plant level 5 the label shows crop 4.
    label->SetTitle(CropName(_plantProxy->PlantLevel - 1));
    label->SetIcon(CropIcon(_plantProxy->PlantLevel - 1));

    // At a higher plant level the tutorial's merges would end in no harvest.
    if (_plantProxy->PlantLevel <= PlantProxy::PLANT_MIN_LEVEL && CheckOpenBeginnerTutorial(NAME)) {
        // AdvanceTutorial does nothing until this is set, so it comes before the tutorial's crops
        // are shown.
        _bShowingBeginnerToturila = true;
        _plantProxy->ShowBeginnnerTurtoialPlant();
    }
    _plantProxy->ShowLevelUpTips();
}

// The countdown makes up for one seed only, however long the pause was.
void PlantMediator::OnAppPause(bool isPause) {
    if (!isPause) Raise(Event::Plant_GetSeedRecoverTime);
}

void PlantMediator::ShowDiamonds() {
    Child<UI::Label>("m_resLabel")->SetTitle(std::to_string(Diamonds()));
}

void PlantMediator::ShowClaimButton() {
    const auto button = Child<UI::Button>("m_assetsBtn");
    // The button stays hidden while there is nothing to claim.
    button->SetVisible(_plantProxy->DiamondGenerateCount > 0);
    button->Format(_plantProxy->DiamondGenerateCount);
}

// The server's time, by which the tree is counted, may take a moment to come.
void PlantMediator::OnTreeClick() {
    // Set before the request, so that an answer which comes during the call already finds it.
    isTreeAsked_ = true;
    Raise(Event::Plant_GetSeedRecoverTime);
}

void PlantMediator::OnTreeCounted() {
    ShowClaimButton();
    // Openings and resumes send the same request, and their answers must not bring up the tip.
    // Taking the flag and clearing it together gives one press at most one tip.
    const bool isAsked = std::exchange(isTreeAsked_, false);
    if (isAsked && _plantProxy->DiamondGenerateCount == 0) CommonMethods::ShowMiddleTips(StillGrowingTip);
}

void PlantMediator::OnClaimClick() {
    // Hidden before the claim goes out, so it can't be pressed twice and an immediate update can
    // still show it again. ShowClaimButton brings it back once the count is above 0.
    Child("m_assetsBtn")->SetVisible(false);
    UI::Play(PanelView->GetTransition("shake"));
    Raise(Event::Plant_ReceiveDiamond);
}

void PlantMediator::OnShowUserResourceHandle() {
    Raise(Event::Furnish_ShowPlantIntro, false);
    AdvanceTutorial();
}

void PlantMediator::OnFieldCropHarvest(int fieldId) {
    const Ref<UI::Component> field = PlantHelper::FieldComponent(fieldId);
    if (!field) return;
    // Counted from the harvest and not from the start of the flight, so a panel closed while the
    // ripe crop still shows also announces the total. The landing follows after about 0.6 + 0.5 =
    // 1.1 seconds. A field that isn't found returns above and is not counted, as no landing would
    // take it off again.
    ++diamondsInFlight_;
    TimeHelper::AddTimer(Bind(this, &Self::FlyDiamond, field), RipeSeconds, TimeUnit::Second, 1);
}

void PlantMediator::FlyDiamond(const Ref<UI::Component>& field) {
    // What flies is placed by its corner.
    const auto cornerOn = [](const Ref<UI::Widget>& widget) {
        // Centres the flying icon on the widget. On one of 200 by 100 the corner lies at (58, 8),
        // and adding half of 84 leads to the middle, (100, 50).
        return widget->LocalToGlobal((widget->Size() - FlyingDiamondSize) / 2);
    };
    const Ref<UI::Widget> icon = RequireChild(Child<UI::Label>("m_resLabel"), "icon");
    ResourceEffectManager::Instance().MoveIconWithBezierCurve(
        ResourceType::Diamond, FlyingDiamondSize, cornerOn(field), cornerOn(icon), 0, 0, PanelView, FlightSeconds,
        Ease::QuadOut, /*destroyOnComplete=*/true, Bind(this, &Self::OnDiamondLanded));
}

void PlantMediator::OnDiamondLanded() {
    --diamondsInFlight_;
    UI::Play(PanelView->GetTransition("landed"));
    // The label in this panel listens to the same event, so its number changes as the diamond
    // arrives.
    AnnounceDiamonds();
}

void PlantMediator::AdvanceTutorial() const {
    if (_bShowingBeginnerToturila) Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
}

void PlantMediator::OnAllTutorialHaveFinished() {
    _bShowingBeginnerToturila = false;
    bed_->AllowOnly(0);
}

}  // namespace Game
