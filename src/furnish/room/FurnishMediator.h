#pragma once

#include <memory>
#include <string>

#include "core/events/Subscriptions.h"
#include "core/ui/FairyBase.h"
#include "furnish/room/FurnishMarkers.h"

namespace Engine {
class SkeletonPlayer;
}

namespace Game {

class FurnishProgressBarView;
class FurnishProxy;
class RedDotItem;

/// The inside of the cottage: the room, the hostess, and the buttons to all that is reached from there. In furnish mode
/// the buttons make way for the markers. It takes the main view's place, locks the garden's camera, and keeps the room
/// that was the current one when it opened.
class FurnishMediator final : public FairyBase {
public:
    static constexpr const char* NAME = "FurnishMediator";
    /// Idle seconds before a finger points at a marker.
    static constexpr int REMIND_TIPS_STEP = 5;
    /// The piece that the tutorial of the first visit is about.
    static constexpr int BEGINNERTOTURIAL_FURNITRUEID = 1010004;

    FurnishMediator();
    ~FurnishMediator() override;

    void SetData(FurnishShowType type);
    int RoomId() const { return _roomId; }

    int ConfigId() const override { return 8010003; }
    void AddEventListener() override;
    void RemoveEventListener() override;
    void GetMediatorData() override;
    void GetUIElement() override;
    void InitComplete() override;
    void OnDestoryView() override;
    /// Also the parts of the tutorial's marker.
    Ref<UI::Widget> GetUIWidgetByName(std::string_view widgetName) const override;

private:
    // FurnishMediator.cpp: the room and its modes.
    template <class... Args, class Handler>
    void Hear(GameEvent<Args...> event, Handler handler);
    void LoadTargetRoom();
    void ShowHostessCharacterSkeleton();
    void ShowDiamonds();
    void Switch2FurnishModle(bool isClick);
    void LeaveFurnishModle();
    /// Unless the player has been told of it.
    void AnnounceRoom(int roomId);
    void SetOptionOpen(bool open);
    void SetTopViewOpen(bool open);
    /// Brings markers, buttons and the room in line with the mode and with what lies over the panel.
    void ShowMode();
    void OnStartPlaceFurniture(int roomId, int furnitureId, int resId);
    void OnPlaceNextBatchFurniture();
    void OnRoomFurnitureComplete(int roomId);
    void OnPaidFurnitureComplete(int roomId, int furnitureId);
    void ShowFurnishCompleteAnim(Vec2 end);

    // FurnishMediatorButtons.cpp
    void BindButtons();
    void OnMaskTouchBegin(const UI::TouchContext& touch);
    void OnBackBtnClick(const UI::TouchContext& click);
    void OnRoomStoreBtnClick();
    void OnDressRoomBtnClick();
    void OnTaskBtnClick();
    void OnPlantBtnClick();
    void OnResBtnClick();
    void OnFreeDiamondBtnClick();
    void OnRaffleBtnClick();
    void OnPhotoBtnClick();
    void SetPhotoMode(bool on);
    void HideAllFurnishInfo() { markers_.HideAllFurnishInfo(); }

    // FurnishMediatorHints.cpp: the tutorial and the idle prompt.
    void OnUIWidgetHighLightSet(const std::string& panelName, const std::string& widgetName);
    void OnPlaceFurnitureComplete(int roomId, int furnitureId, int resId);
    void OnAllTutorialHaveFinished();
    void StartRemindTimer();
    void RestartRemindTimer();
    void CancelRemindTimer();
    void RemindTimerUpdateHandle();
    void FurnishModuleOption();
    void OnWindowClosed(const std::string& windowName);
    void DismissPrompt();

    FurnishShowType _curType = FurnishShowType::Normal;
    Ref<FurnishProxy> _furnishProxy;
    int _roomId = 0;
    std::shared_ptr<Room> _roomData;

    bool _bFurnishModle = false;
    bool isOptionOpen_ = false, isTopViewOpen_ = false;
    bool buttonsAreAway_ = false, topIsAway_ = false;
    bool _hasShowUnlockTips = false;  // the next room is still to be announced
    bool _roomStoreFPFlag = false;    // this visit to the store has been reported
    int _nextBatchTimer = 0;

    bool _canShowBeginnertutorial = false;
    bool _bShowingBeginnerToturila = false;
    int _remindTimer = 0;
    int _currentWaitTime = 0;
    bool _isShowingRemind = false;

    FurnishMarkers markers_;
    Own<FurnishProgressBarView> _progressBarView;
    Own<RedDotItem> clothesDot_;
    Ref<RoomComponent> _currentRoomComponent;
    Ref<SkeletonPlayer> hostess_;
    Subscriptions subscriptions_;
};

}  // namespace Game
