/*
 * Runs the room's panel: it loads the room model and the hostess, owns the markers and the
 * progress bar, and turns game events into changes of these. What is on screen follows from three
 * flags, for furnish mode, the option panel and the top view; a handler changes its flag and then
 * calls ShowMode, which works out the rest. The room has to be found in GetMediatorData before
 * GetUIElement builds anything from it, and InitComplete then decides between tutorial, furnish
 * mode, rewards and announcements. On destruction timers stop before the things they would touch
 * are cleared.
 */
#include "furnish/room/FurnishMediator.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/module/Facade.h"
#include "core/services/FirebasePoint.h"
#include "core/time/TimeHelper.h"
#include "core/ui/ButtonTexts.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/FirstOpening.h"
#include "core/ui/LentEffect.h"
#include "core/ui/PanelListener.h"
#include "core/ui/reddot/RedDotItem.h"
#include "engine/tween/SceneTweens.h"
#include "engine/ui/Ui.h"
#include "furnish/FurnishProxy.h"
#include "furnish/room/FurnishProgressBarView.h"
#include "furnish/room/RoomComponent.h"
#include "userdata/BeginnerTutorialDataInfo.h"
#include "userdata/PlayerClothesInfo.h"
#include "userdata/PlayerFurnishInfo.h"
#include "userdata/PlayerResourceInfo.h"
#include "userdata/UserDataManager.h"
#include "wardrobe/ClothesChangeHelper.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = FurnishMediator;

constexpr int ExitText = 7010001;

constexpr float HostessScale = 80;
constexpr Vec3 HostessPosition{-135, -542, 0};
constexpr double NextBatchDelay = 1;
constexpr double TrailSeconds = 0.8;
constexpr float TrailEndRise = 50;

/// Plays the transition that takes widgets off the screen, forwards or back, when that changes anything.
void Slide(const Ref<UI::Transition>& transition, bool& isAway, bool away) {
    // The flag holds the last state, so repeated calls are harmless: from false, a call with true
    // plays forwards, a second true plays nothing, and false plays in reverse.
    if (std::exchange(isAway, away) != away) UI::Play(transition, {}, {.reversed = !away});
}

}  // namespace

FurnishMediator::FurnishMediator() : FairyBase(NAME) {}
FurnishMediator::~FurnishMediator() = default;

// Takes member functions as well as lambdas that receive the panel. All of them land in
// `subscriptions_`, so RemoveEventListener drops them together.
template <class... Args, class Handler>
void FurnishMediator::Hear(GameEvent<Args...> event, Handler handler) {
    subscriptions_.Add(event, PanelListener<Args...>(this, handler));
}

void FurnishMediator::AddEventListener() {
    Hear(Event::MainView_UpdateSingleResource, &Self::ShowDiamonds);
    Hear(Event::ClothesChange_UpdateCurWear, &Self::ShowHostessCharacterSkeleton);
    Hear(Event::ScreenShot_ShowHiddenUI, [](Self& self) { self.SetPhotoMode(false); });
    Hear(Event::Furnish_ShowTopView, [](Self& self) { self.SetTopViewOpen(true); });
    Hear(Event::Furnish_HideTopView, [](Self& self) { self.SetTopViewOpen(false); });
    Hear(Event::Furnish_BuildFurnishOptionMediator, [](Self& self) { self.SetOptionOpen(true); });
    Hear(Event::Furnish_CloseFurnishOptionMediator, [](Self& self) { self.SetOptionOpen(false); });

    Hear(Event::Furnish_ShowFurnitureInfo, [](Self& self, int id) { self.markers_.ShowOnlyInfoOf(id); });
    Hear(Event::Furnish_PaidFurnitureComplete, &Self::OnPaidFurnitureComplete);
    Hear(Event::Furnish_StartPlaceFurniture, &Self::OnStartPlaceFurniture);
    Hear(Event::Furnish_PlaceFurnitureComplete, &Self::OnPlaceFurnitureComplete);
    Hear(Event::Furnish_PlaceNextBatchFurniture, &Self::OnPlaceNextBatchFurniture);
    Hear(Event::Furnish_RoomFurnitureComplete, &Self::OnRoomFurnitureComplete);

    Hear(Event::BeginnerTutorial_SetCurrentUIWidgetHighLight, &Self::OnUIWidgetHighLightSet);
    Hear(Event::BeginnerTutorial_AllTutorialHaveFinished, &Self::OnAllTutorialHaveFinished);
    Hear(Event::Furnish_FurnishCompleteReward, &Self::CancelRemindTimer);
    Hear(Event::Furnish_ShowFreeVoucherWindow, &Self::CancelRemindTimer);
    Hear(Event::UICommon_CloseWindowPanel, &Self::OnWindowClosed);

    // The main view gives way while this panel listens; RemoveEventListener brings it back.
    Raise(Event::MainView_CloseMainViewMediator);
}

void FurnishMediator::RemoveEventListener() {
    // Unsubscribing comes first, so this panel no longer reacts to what the returning main view
    // sets off.
    subscriptions_.RemoveAll();
    Raise(Event::MainView_BuildMainViewMediator);
    Raise(Event::MainView_MainViewMediatorTheTop);
}

void FurnishMediator::GetMediatorData() {
    CameraController::Lock(this);
    _furnishProxy = MediatorFacadeHelper::GetProxy<FurnishProxy>(FurnishProxy::NAME);
    _roomId = _furnishProxy->CurrentRoomtId;
    _roomData = _furnishProxy->FindRoom(_roomId);
    // Both must hold: the tutorial was not shown before, and its piece is not placed yet.
    // InitComplete uses the answer up.
    _canShowBeginnertutorial = !BeginnerTutorialDataInfo::HadShowBeginnerTutorial(NAME) &&
                               !_furnishProxy->HadPalaceFurniture(BEGINNERTOTURIAL_FURNITRUEID);
}

void FurnishMediator::GetUIElement() {
    BindButtons();
    PanelView->OnTouchBegin().Set(Bind(this, &Self::DismissPrompt));
    Child<UI::Label>("m_resLabel")->SetIcon(FairyItemBase::GetCommonResIcon(ResourceType::Diamond, true));
    SetPhotoMode(false);
    ShowHostessCharacterSkeleton();
    // Has to come before ShowMode, which sets the visibility of the markers and the mode of the
    // room model.
    LoadTargetRoom();
    ShowMode();

    _progressBarView = MakeOwn<FurnishProgressBarView>();
    _progressBarView->SetComponent(PanelView);
    _progressBarView->SetData(_roomData);
    clothesDot_ = MakeOwn<RedDotItem>();
    clothesDot_->SetComponent(Child<UI::Component>("m_clotheRp"));
    clothesDot_->SetData({RedDotType::Clothe});
}

void FurnishMediator::SetData(FurnishShowType type) {
    _curType = type;
    SetDataComplete();
}

void FurnishMediator::InitComplete() {
    ShowDiamonds();
    _roomStoreFPFlag = false;
    // The tutorial leads to the button of furnish mode itself.
    if (std::exchange(_canShowBeginnertutorial, false)) _bShowingBeginnerToturila = CheckOpenBeginnerTutorial(NAME);
    // Furnish mode opens by itself only when asked for and when no tutorial has started.
    if (!_bShowingBeginnerToturila && _curType == FurnishShowType::FurnishModel) Switch2FurnishModle(/*isClick=*/false);
    // The player may have left, or the game have ended, before the bar could hand out a reward or this room was named.
    if (_progressBarView->Resulting()) return;
    const auto& rooms = _furnishProxy->Rooms;
    // A reward due in any room comes before the announcement. AnnounceRoom itself returns unless
    // this room is the one still to be named.
    if (std::ranges::none_of(rooms, &Room::IsRewardDue)) return AnnounceRoom(_roomId);
    for (const auto& room : rooms) FurnishProgressBarView::GetReward(*room);
}

// Room, hostess and trail are lent to their graphs, and go back with the view.
void FurnishMediator::OnDestoryView() {
    DismissPrompt();
    CancelRemindTimer();
    // A pending batch would otherwise make new markers after they are cleared.
    TimeHelper::CancelTimer(_nextBatchTimer);
    markers_.Clear();
    // Null when the room has no model, so it must be checked here as in ShowMode.
    if (_currentRoomComponent) _currentRoomComponent->DestroyNow();
    if (_progressBarView) _progressBarView->OnDestoryComponent();
    if (clothesDot_) clothesDot_->OnDestoryComponent();
}

void FurnishMediator::LoadTargetRoom() {
    const std::string& roomRes = _roomData->RoomCfg->roomRes;
    // A room without a resource, or whose effect can't be shown, leaves the room component null;
    // the panel still works, but its markers get no position.
    const Ref<UI::Wrapper> wrapper = roomRes.empty()
                                         ? nullptr
                                         : ShowLentEffect(fmt::format(SysPathDefine::FURNISH_TEMPLETE_PATH, roomRes),
                                                          Child<UI::Graph>("m_roomHolder"), /*destoryCache=*/true);
    if (wrapper) {
        wrapper->SetName(roomRes);
        // Markers are measured from the holder, so the model's origin has to lie exactly on it.
        wrapper->Content()->SetLocalPosition({});
        _currentRoomComponent = wrapper->Content()->Add<RoomComponent>();
        _currentRoomComponent->InitRoom(_roomId, _roomData, Child("m_clickMask"));
    }
    // Comes last, because the markers take their positions from the component found above.
    markers_.Init(PanelView, _roomData, _currentRoomComponent);
}

void FurnishMediator::ShowHostessCharacterSkeleton() {
    const std::vector<int>& outfit = PlayerClothesInfo::CurWear();
    // The first call builds the skeleton; later changes of clothes only dress the one that is
    // there.
    if (hostess_) return ClothesChangeHelper::SetClothes(hostess_, outfit);
    hostess_ =
        ClothesChangeHelper::SetClothesView(Child<UI::Graph>("m_nzHolder"), HostessScale, HostessPosition, outfit)
            .skeleton;
}

void FurnishMediator::ShowDiamonds() {
    Child<UI::Label>("m_resLabel")->SetTitle(std::to_string(PlayerResourceInfo::GetResource(ResourceType::Diamond)));
}

// The modes.

void FurnishMediator::Switch2FurnishModle(bool isClick) {
    // Already in furnish mode: nothing is loaded, reported or timed again.
    if (std::exchange(_bFurnishModle, true)) return;
    // Markers survive leaving the mode, so this only adds those that are missing. It precedes
    // ShowMode, which then shows old and new ones together.
    markers_.LoadCurrentAllFunishItems();
    ShowMode();
    if (_bShowingBeginnerToturila) Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    // Only a press counts as a start; opening the panel directly in this mode is not reported.
    if (isClick) FirebasePoint::StartFurnish();
    StartRemindTimer();
}

void FurnishMediator::LeaveFurnishModle() {
    _bFurnishModle = false;
    CancelRemindTimer();
    // The waiting batch is not lost, since entering the mode again loads whatever batch is then
    // current.
    TimeHelper::CancelTimer(_nextBatchTimer);
    HideAllFurnishInfo();
    ShowMode();
    const int next = _roomData->NextRoomId();
    // The announcement of the next room waits until furnish mode is left. Without a next room the
    // flag is kept; otherwise it is used up here.
    if (next != 0 && std::exchange(_hasShowUnlockTips, false)) AnnounceRoom(next);
}

void FurnishMediator::AnnounceRoom(int roomId) {
    if (PlayerFurnishInfo::RoomToAnnounce() != roomId) return;
    // Cleared and saved before the event goes out, so the room is named once. With 3 noted, a call
    // for 2 returns above, a call for 3 raises the event, and a second call for 3 finds 0.
    PlayerFurnishInfo::SetRoomToAnnounce(0);
    UserDataManager::Instance().SerializeFurnishData();
    Raise(Event::Furnish_NextRoomUnlock, roomId);
}

void FurnishMediator::SetOptionOpen(bool open) {
    isOptionOpen_ = open;
    // Cards close both when the option panel opens and when it goes, so none is left open over a
    // changed room.
    HideAllFurnishInfo();
    ShowMode();
    RestartRemindTimer();
}

void FurnishMediator::SetTopViewOpen(bool open) {
    isTopViewOpen_ = open;
    if (!open) _roomStoreFPFlag = false;
    ShowMode();
}

void FurnishMediator::ShowMode() {
    // In furnish mode alone the buttons leave but the top stays. With the option panel open both
    // leave and the markers hide. The top view also takes both away, yet leaves the markers of
    // furnish mode visible.
    Slide(PanelView->GetTransition("m_hide"), buttonsAreAway_, _bFurnishModle || isOptionOpen_ || isTopViewOpen_);
    Slide(PanelView->GetTransition("m_hideTop"), topIsAway_, isOptionOpen_ || isTopViewOpen_);
    markers_.SetFurnishVisible(_bFurnishModle && !isOptionOpen_);
    if (_currentRoomComponent) _currentRoomComponent->Switch2FurnishModel(_bFurnishModle);
    // The same button leaves furnish mode or the room, so its title follows the mode.
    Child<UI::Button>("m_btnback")->SetTitle(CommonMethods::ClientString(_bFurnishModle ? ExitText : BackTextId));
}

// Placing. The model has heard of it first.

void FurnishMediator::OnStartPlaceFurniture(int roomId, int furnitureId, int /*resId*/) {
    // Also raised for a restyled piece, which has no marker; Remove then does nothing.
    if (roomId == _roomId) markers_.Remove(furnitureId);
}

void FurnishMediator::OnPlaceNextBatchFurniture() {
    // Restarting keeps a single timer, so two events in quick succession lead to one load.
    TimeHelper::CancelTimer(_nextBatchTimer);
    _nextBatchTimer = TimeHelper::AddTimer(Bind(this, [this] { markers_.LoadCurrentAllFunishItems(); }), NextBatchDelay,
                                           TimeUnit::Second, 1);
}

// Once the next room has opened, a restyling here reports that one, and announces nothing again.
void FurnishMediator::OnRoomFurnitureComplete(int roomId) {
    // Only noted here; LeaveFurnishModle uses it to announce the next room.
    if (roomId == _roomId) _hasShowUnlockTips = true;
}

void FurnishMediator::OnPaidFurnitureComplete(int roomId, int furnitureId) {
    const Ref<FurnishItem> marker = roomId == _roomId ? markers_.Find(furnitureId) : nullptr;
    // GetPosition lies 228 below the view's position, so the trail ends 228 - 50 = 178 below it.
    // Another room's piece, or one without a marker, gets no trail.
    if (marker) ShowFurnishCompleteAnim(marker->GetPosition() - Vec2(0, TrailEndRise));
}

void FurnishMediator::ShowFurnishCompleteAnim(Vec2 end) {
    const auto holder = Child<UI::Graph>("m_effctHolder");
    // The trail crosses the whole panel, so its holder is brought above markers and cards.
    PanelView->SetChildIndex(holder, PanelView->ChildCount() - 1);
    const Ref<UI::Wrapper> wrapper = ShowLentEffect(
        fmt::format(SysPathDefine::FURNISH_TEMPLETE_PATH, "UI_ticket_Trail"), holder, /*destoryCache=*/true);
    // Without the effect there is no sound either; the payment itself does not depend on it.
    if (!wrapper) return;
    AudioManager::Instance().Effect().Play("gold_fly");

    // The holder stands in the lower left corner, and below it y runs up.
    const auto inHolder = [](Vec2 point) { return Vec3(point.x, UI::Root::Instance().Height() - point.y, 0); };
    // Root y runs down from the top: on a screen 1000 high, a label at y = 300 becomes 700 in the
    // holder.
    wrapper->Content()->SetLocalPosition(inHolder(Child("m_resLabel")->LocalToRoot({})));
    // Start and end are both in the holder's coordinates, so the tween has to be local. The
    // wrapper is disposed of on arrival.
    TweenPosition(wrapper->Content(), inHolder(end), TrailSeconds, TweenSpace::Local)
        .OnComplete(Bind(wrapper, &UI::Wrapper::Dispose));
}

}  // namespace Game
