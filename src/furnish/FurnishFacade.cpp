/*
 * Turns the game's events into open and closed panels for the rooms, the room tasks and the
 * wardrobe. OnRegister ties each event either to a method or, for simple windows, straight to a
 * slot that OpenWindow fills with the event's data. The room panels take the current room from the
 * FurnishProxy, which OnRegister registers and then looks up, so their events must not come before
 * that. OnRemove undoes both the subscriptions and the proxies.
 */
#include "furnish/FurnishFacade.h"

#include "core/audio/AudioManager.h"
#include "core/ui/MakeWindow.h"
#include "core/ui/UIManager.h"
#include "furnish/FurnishProxy.h"
#include "furnish/options/FurnishOptionMediator.h"
#include "furnish/room/FurnishMediator.h"
#include "furnish/windows/FreeVoucherWindow.h"
#include "furnish/windows/FurnishBuyTipWindow.h"
#include "furnish/windows/FurnishRewardWindow.h"
#include "furnish/windows/FurnishUnlockWindow.h"
#include "furnish/windows/PlantIntroWindow.h"
#include "services/ScreenShotWindow.h"
#include "task/RoomTaskMediator.h"
#include "wardrobe/ClothesChangeMediator.h"
#include "wardrobe/ClothesChangeProxy.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = FurnishFacade;

// The data is set only when PopUpOnce answers true; otherwise the event's data is dropped.
template <class Window, class... Args>
void OpenWindow(Ref<Window>& slot, const Args&... data) {
    if (PopUpOnce(slot)) slot->SetData(data...);
}

/// No popup: it fills the screen, and darkens it itself.
void OpenWindow(Ref<FurnishRewardWindow>& slot, const std::vector<RewardItem>& rewards) {
    // Being no template, this overload wins over the one above when the arguments fit it exactly.
    // An event with another payload type would fall back to the template and open the window as a
    // popup.
    if (!MakeOnce(slot)) return;
    slot->Show();
    slot->SetData(rewards);
}

}  // namespace

FurnishFacade::FurnishFacade() : ModuleFacade(NAME) {}
FurnishFacade::~FurnishFacade() = default;

void FurnishFacade::OnRegister() {
    // Deduces the argument types from the event, so a window's SetData must accept just what its
    // event carries. The slot is a member of this facade and is captured by reference, so the
    // handler must not outlive the facade.
    const auto opens = [this]<class... Args>(GameEvent<Args...> event, auto& slot) {
        subscriptions_.Add(event, Bind(this, [&slot](const Args&... data) { OpenWindow(slot, data...); }));
    };
    subscriptions_.Add(Event::Furnish_BuildFurnishMediator, Bind(this, &Self::BuildFurnishMediator));
    subscriptions_.Add(Event::Furnish_CloseFurnishMediator, Bind(this, &Self::CloseFurnishMediator));
    opens(Event::Furnish_NextRoomUnlock, _tipsWindow);
    opens(Event::Furnish_FurnishCompleteReward, _rewardWindow);
    subscriptions_.Add(Event::UI_ShowClothesChangeView, Bind(this, &Self::ShowClothesChangeView));
    subscriptions_.Add(Event::UI_CloseClothesChangeView, Bind(this, &Self::CloseClothesChangeView));
    subscriptions_.Add(Event::RoomTask_BuildRoomTaskView, Bind(this, [] { Open<RoomTaskMediator>(); }));
    subscriptions_.Add(Event::RoomTask_CloseRoomTaskView, Bind(this, &Self::Close<RoomTaskMediator>));
    opens(Event::Furnish_ShowPlantIntro, _introWindow);
    opens(Event::Furnish_ShowScreenShowWindow, _screenShotWindow);
    subscriptions_.Add(Event::Furnish_BuildFurnishOptionMediator, Bind(this, &Self::BuildFurnishOptionMediator));
    subscriptions_.Add(Event::Furnish_CloseFurnishOptionMediator, Bind(this, &Self::Close<FurnishOptionMediator>));
    opens(Event::Furnish_ShowBuyFurnishWindow, _furnishBuyTipsWnd);
    // Not done with `opens`, which would hand both arguments to SetData; the window takes the type
    // alone.
    subscriptions_.Add(
        Event::Furnish_ShowFreeVoucherWindow,
        Bind(this, [this](bool /*showEntrance*/, ResourceType type) { OpenWindow(_freeVoucherWindow, type); }));

    RegisterProxy(MakeOwn<FurnishProxy>());
    RegisterProxy(MakeOwn<ClothesChangeProxy>());
    // The lookup goes by name, so it has to follow the registration above.
    _furnishProxy = MediatorFacadeHelper::GetProxy<FurnishProxy>(FurnishProxy::NAME);
}

void FurnishFacade::OnRemove() {
    // The subscriptions go first, so that no event reaches a handler whose proxy is already gone.
    subscriptions_.RemoveAll();
    RemoveProxy(FurnishProxy::NAME);
    RemoveProxy(ClothesChangeProxy::NAME);
}

void FurnishFacade::BuildFurnishMediator(FurnishShowType type) {
    // Before the room data is initialised the current id is 0 and the list is empty, so the
    // request ends here with a console line and no panel.
    if (!_furnishProxy->FindRoom(_furnishProxy->CurrentRoomtId)) {
        return Console::Error("There is no room {} to show", _furnishProxy->CurrentRoomtId);
    }
    if (const auto panel = Open<FurnishMediator>()) panel->SetData(type);
}

// Windows that lead elsewhere raise this without asking whether the room is open.
void FurnishFacade::CloseFurnishMediator() {
    // The music is started only if the room was open, so a request from elsewhere does not start
    // it anew. The event below is raised in both cases.
    if (HasMediator(FurnishMediator::NAME)) {
        Close<FurnishOptionMediator>();
        Close<FurnishMediator>();
        AudioManager::Instance().Play(AudioRes::MainBGM, /*loop=*/true);
    }
    Raise(Event::MainView_Back2MainView, false);
}

// An open panel keeps its room, also when the next one has become the current one.
void FurnishFacade::BuildFurnishOptionMediator(int furnishId, FurnishOpType type) {
    // Say room 2 is on screen when its last piece makes room 3 current: the choice must still be
    // booked for room 2, so the panel's id comes before the proxy's.
    const auto room = RetrieveMediator(FurnishMediator::NAME).As<FurnishMediator>();
    const int roomId = room ? room->RoomId() : _furnishProxy->CurrentRoomtId;
    if (const auto panel = Open<FurnishOptionMediator>()) panel->SetData(roomId, furnishId, type);
}

void FurnishFacade::ShowClothesChangeView() {
    // Loaded ahead of the panel; CloseClothesChangeView gives this use back.
    UIManager::Instance().LoadPackageAsset(FurnishPackage);
    Open<ClothesChangeMediator>();
}

void FurnishFacade::CloseClothesChangeView() {
    // A use that was never taken must not be given back: the room may be showing the package.
    if (RemoveMediator(ClothesChangeMediator::NAME)) UIManager::Instance().RemovePackageAssets(FurnishPackage);
}

}  // namespace Game
