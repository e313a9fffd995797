/*
 * Runs one piece's marker from the brush to the placing. The brush toggles the card, and a press
 * on the card takes one of two routes: a Match piece needs a level, a Diamond piece needs a
 * payment, followed by a short wait. Both end in Start2PalaceFurniture or NormalFurnish, which
 * raise the event that opens the option panel or places the piece. `_bfurnishExecute` blocks
 * further presses during the wait, and `_timer` holds the pending placing so that it can be
 * cancelled with the marker.
 */
#include "furnish/room/FurnishItem.h"

#include "config/FurnishTables.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/time/TimeHelper.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "furnish/FurnishPackage.h"
#include "furnish/Room.h"
#include "furnish/room/IsCovered.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int ReachLevelText = 7010238;
constexpr int LevelTooLowTip = 7010239;

constexpr Vec2 ScreenMargin{20, 10};
constexpr float TrailAnchorDrop = 228;
/// The second press of a double click on the brush may stray. For so long it neither buys on the card nor closes it.
constexpr double NewCardSeconds = 0.4;
// Longer than the 0.8 seconds the ticket trail flies, so the trail arrives while its marker still
// stands.
constexpr double PlacingDelay = 1;
constexpr double RetryDelay = 0.25;

// The columns `frameType` and `framePosition`.
constexpr int RectangleFrame = 1, PictureFrame = 2;
constexpr int FrameAtTop = 2, FrameAtRight = 3, FrameAtLeft = 4;

}  // namespace

void FurnishItem::SetData(int roomId, std::shared_ptr<const Room> roomData, int furnitureId) {
    _roomId = roomId;
    _roomData = std::move(roomData);
    _curFurnitureId = furnitureId;
    _config = RoomFurnitureCfgManager::Instance().GetConfigByID(furnitureId);
    SetDataComplete();
}

void FurnishItem::GetUIElement() {
    Child("m_btnbrush")->OnClick().Set(Bind(this, &FurnishItem::OnFurnishBtnClick));
    Child("m_infoBtn")->OnTouchBegin().Set(Bind(this, &FurnishItem::OnInfoTouchBegin));
    Child("m_infoBtn")->OnClick().Set(Bind(this, &FurnishItem::OnFurnishExecute));
}

void FurnishItem::InitComplete() {
    ShowLentEffect(fmt::format(SysPathDefine::FURNISH_UI_TEMPLETE_PATH, "UI_Circle"),
                   RequireChild<UI::Graph>(Child<UI::Component>("m_btnbrush"), "m_animaHolder"), /*destoryCache=*/true);
    // Without a config the brush still gets its effect, but card and frame stay as they were
    // built.
    if (!_config) return;
    ShowFurnishInfo();
    _viewItem->GetController("m_frame")->SetPage(_config->frameType);
    if (_config->frameType == RectangleFrame) ShowGeneralRectFrame();
    if (_config->frameType == PictureFrame) ShowSpecialFrame();
}

void FurnishItem::OnDestory() {
    // The timer goes first: a pending placing would ask for the parent of a view that is being
    // disposed.
    TimeHelper::CancelTimer(_timer);
    if (_viewItem) _viewItem->Dispose();
}

void FurnishItem::ShowFurnishInfo() {
    const auto card = Child<UI::Button>("m_infoBtn");
    card->SetTitle(_config->name);
    // OnFurnishExecute branches on this type, so the card must have been filled before a press can
    // do anything. With None or AD the press has no effect.
    _curType = static_cast<FurnitrueUnlockType>(_config->costType);
    if (_curType == FurnitrueUnlockType::Match) {
        // The level is formatted into its size and colour tags first, and the result into the
        // client text. A level not yet reached is shown in red.
        const char* level = IsLevelReached() ? "[size=40]{0}[/size]" : "[size=40][color=#de5c4e]{0}[/color][/size]";
        RequireChild<UI::Text>(card, "m_desc")
            ->SetText(Format(CommonMethods::ClientString(ReachLevelText), Format(level, _config->costNum)));
    } else if (_curType == FurnitrueUnlockType::Diamond) {
        card->GetController("type")->SetPage("price");
        // A piece that is already unlocked but not yet placed asks for 0, and a press on its card
        // goes straight to placing.
        const int due = _roomData->FurnitrueUnlock(_curFurnitureId) ? 0 : _config->costNum;
        RequireChild<UI::Label>(card, "m_costLabel")->SetTitle(std::to_string(due));
    }
}

void FurnishItem::ShowGeneralRectFrame() {
    const std::vector<int>& size = _config->frameSize;
    // Anything but exactly a width and a height leaves the frame at its own size.
    if (size.size() == 2) Child("m_areaFrame")->SetSize({static_cast<float>(size[0]), static_cast<float>(size[1])});
}

void FurnishItem::ShowSpecialFrame() {
    using enum UI::Loader::Align;
    using enum UI::Loader::VerticalAlign;
    const int position = _config->framePosition;
    const auto frame = Child<UI::Loader>("m_frameLoader");
    frame->SetAddress(FurnishPicture(_config->framePic));
    // Each position moves the picture along one axis only: at the right it is still in the middle
    // vertically, at the top still centred. Other values centre it both ways.
    frame->SetAlign(position == FrameAtRight ? Right : position == FrameAtLeft ? Left : Centre);
    frame->SetVerticalAlign(position == FrameAtTop ? Top : Middle);
}

void FurnishItem::SetPosition(float x, float y) {
    const Vec2 screen = UI::Root::Instance().Size();
    // The least distance from the left and top edges to the pivot. With a centred pivot and a 200
    // by 100 view this is (120, 60). The right edge uses the same x inset. View and margins must
    // fit the screen, since std::clamp needs its lower bound not above its upper one.
    const Vec2 before = _viewItem->Pivot() * _viewItem->Size() + ScreenMargin;
    const float below = (1 - _viewItem->Pivot().y) * _viewItem->Height() + ScreenMargin.y;
    const Vec2 place{std::clamp(x, before.x, screen.x - before.x), std::clamp(y, before.y, screen.y - below)};
    _viewItem->SetPosition(place);
    // Undoes the clamping for the frames. In the same example x = 50 puts the view at 120, so the
    // frame goes to 100 + 50 - 120 = 30 inside it; the view's left edge is at 20, and 20 + 30 is
    // 50 again.
    const Vec2 pieceInView = _viewItem->Pivot() * _viewItem->Size() + Vec2(x, y) - place;
    for (const char* frame : {"m_areaFrame", "m_frameLoader"}) Child(frame)->SetPosition(pieceInView);
}

Vec2 FurnishItem::GetPosition() const {
    return _viewItem->Position() + Vec2(0, TrailAnchorDrop);
}

void FurnishItem::OnFurnishBtnClick(const UI::TouchContext& click) {
    click.EndDoubleClick(/*wouldTakeBack=*/true);
    if (_infoVisible) {
        HideFurnishInfo();
    } else {
        _infoVisible = true;
        infoShownAt_ = Clock::GameTime();
        _viewItem->GetController("infovisible")->SetPage("open");
        UI::Play(_viewItem->GetTransition("m_show"));
    }
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    // Raised only on opening, after the flag is set; the panel answers by raising this marker and
    // closing the other cards.
    if (_infoVisible) Raise(Event::Furnish_ShowFurnitureInfo, _curFurnitureId);
}

void FurnishItem::HideFurnishInfo() {
    // A card that is already closed returns here, so callers may hide all markers without
    // replaying the transition.
    if (!std::exchange(_infoVisible, false)) return;
    UI::Play(_viewItem->GetTransition("m_show"), Bind(this, &FurnishItem::OnInfoHidden), {.reversed = true});
}

void FurnishItem::OnInfoHidden() {
    // The brush may have reopened the card while it was still closing; then the page has to stay
    // open.
    if (!_infoVisible) _viewItem->GetController("infovisible")->SetPage("closed");
}

bool FurnishItem::IsInfoNew() const {
    // A card opened at 10.0 is new at 10.3 and no longer at 10.5. Closing it in between makes no
    // difference.
    return Clock::GameTime() - infoShownAt_ < NewCardSeconds;
}

void FurnishItem::OnInfoTouchBegin(const UI::TouchContext& touch) {
    // Cancelling at the start of the touch keeps the click, and with it OnFurnishExecute, from
    // following.
    if (IsInfoNew()) touch.CancelClick();
}

void FurnishItem::OnFurnishExecute() {
    if (_bfurnishExecute) return;
    if (_curType == FurnitrueUnlockType::Match) return FurnishByFinishMatch();
    if (_curType != FurnitrueUnlockType::Diamond) return;
    _roomData->FurnitrueUnlock(_curFurnitureId) ? Start2PalaceFurniture() : FurnishByDiamond();
}

bool FurnishItem::IsLevelReached() const {
    // For a Match piece `costNum` is a level, not an amount; the level itself is enough.
    return PlayerMatchInfo::CurrentLevelId() >= _config->costNum;
}

void FurnishItem::FurnishByFinishMatch() {
    if (!IsLevelReached()) return CommonMethods::ShowMiddleTips(LevelTooLowTip);
    NormalFurnish();
}

void FurnishItem::FurnishByDiamond() {
    // A balance equal to the cost is enough. A shortage leaves before anything is paid or blocked.
    if (PlayerResourceInfo::GetResource(ResourceType::Diamond) < _config->costNum) {
        return Raise(Event::Furnish_ShowFreeVoucherWindow, true, ResourceType::Diamond);
    }
    Raise(Event::Furnish_PaidFurnitureComplete, _roomId, _curFurnitureId);
    Raise(Event::BeginnerTutorial_SetCurrentUIWidgetClicked);
    _bfurnishExecute = true;
    Raise(Event::MainView_ReduceUserResource, ResourceType::Diamond, _config->costNum);
    PlaceAfter(PlacingDelay);
}

void FurnishItem::PlaceAfter(double seconds) {
    // Runs once; a retry stores its new timer in the same field, so OnDestory can cancel the
    // latest.
    _timer = TimeHelper::AddTimer(Bind(this, &FurnishItem::Start2PalaceFurniture), seconds, TimeUnit::Second, 1);
}

void FurnishItem::Start2PalaceFurniture() {
    // Only a piece with a choice of looks waits for an uncovered room; the others are placed at
    // once.
    if (static_cast<FurnitrueType>(_config->type) != FurnitrueType::Option) return NormalFurnish();
    // Since the payment the player may have opened the nursery, or be choosing the look of another piece.
    if (IsCovered(*_viewItem->Parent())) return PlaceAfter(RetryDelay);
    _bfurnishExecute = false;  // the option panel may go without a choice
    // Draws the card again, because an unlocked piece now asks for 0.
    ShowFurnishInfo();
    Raise(Event::Furnish_BuildFurnishOptionMediator, _curFurnitureId, FurnishOpType::Create);
}

void FurnishItem::NormalFurnish() {
    // The first look is the one placed; without a look, or with id 0, no event is raised.
    if (_config->resId.empty() || _config->resId.front() == 0) return;
    // The panel answers by removing this very marker, so nothing of it should be used after this
    // call.
    Raise(Event::Furnish_StartPlaceFurniture, _roomId, _curFurnitureId, _config->resId.front());
}

}  // namespace Game
