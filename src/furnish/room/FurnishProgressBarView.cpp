/*
 * Shows the room's progress after a placement and then grants a reward that is due. A placement
 * sets resulting_ and starts a round, in which Show, Fill, Linger, Hide and OnHidden follow one
 * another, each started by the end of a delay, transition or tween. SetData has to supply the room
 * first, since the other steps read it unchecked.
 */
#include "furnish/room/FurnishProgressBarView.h"

#include <algorithm>

#include "config/FurnishTables.h"
#include "core/time/TimeHelper.h"
#include "core/ui/FirstOpening.h"
#include "engine/ui/Label.h"
#include "engine/ui/List.h"
#include "furnish/Room.h"

namespace Game {
namespace {

using Event = GameEventType;
using Self = FurnishProgressBarView;

// A round takes 0.5 + 1 + 1.5 = 3 seconds, besides the two runs of the m_showBar transition.
constexpr double ShowDelay = 0.5;
constexpr double FillSeconds = 1;
constexpr double LingerSeconds = 1.5;

}  // namespace

void FurnishProgressBarView::SetData(std::shared_ptr<Room> room) {
    _curRoomData = std::move(room);
    SetDataComplete();
}

void FurnishProgressBarView::AddEventListener() {
    subscriptions_.Add(Event::Furnish_PlaceFurnitureComplete, Bind(this, &Self::OnPlaceFurnitureComplete));
}

void FurnishProgressBarView::GetUIElement() {
    m_proBarMask = Child("m_proBarMask");
    m_probar = Child<UI::ProgressBar>("m_probar");
    // A marker whose card has been open lies on top of the panel, but stays below these.
    m_proBarMask->SetSortingOrder(1);
    m_probar->SetSortingOrder(1);
}

void FurnishProgressBarView::InitComplete() {
    m_probar->SetMaximum(_curRoomData->RoomTotalFurnitrueNum);
    // Starting at the present count lets the next Fill run from the old number to the new one.
    m_probar->SetValue(Placed());
    ShowCurrentRoomRewardInfo();
}

void FurnishProgressBarView::OnDestory() {
    TimeHelper::CancelTimer(_hideTimer);
}

void FurnishProgressBarView::ShowCurrentRoomRewardInfo() {
    const auto list = RequireChild<UI::List>(RequireChild<UI::Component>(m_probar, "m_giftCom"), "m_list");
    list->ReturnAllRows();
    for (const RewardItem& reward : _curRoomData->Rewards()) {
        const auto row = list->AddRow().As<UI::Label>();
        row->SetIcon(reward.ItemIcon);
        row->SetTitle(reward.ItemName);
    }
}

void FurnishProgressBarView::OnPlaceFurnitureComplete(int roomId, int furnitureId, int /*resId*/) {
    if (roomId != _curRoomData->RoomId || furnitureId == 0) return;
    _currentFurnitureId = furnitureId;
    RequireChild(m_probar, "m_gift_icon")->SetVisible(!BeAddationFurnish(furnitureId));
    // A piece whose option has a Count above 1 leaves here, before a round begins, so it starts no
    // bar.
    if (const auto option = _curRoomData->OptionOf(furnitureId); option && option->Count > 1) return;
    resulting_ = true;
    // This must precede After, because Then captures the number. If a placement turns round 4 into
    // 5, callbacks left from 4 no longer match and do nothing, and resulting_ stays true until
    // round 5 has hidden the bar.
    ++round_;
    After(ShowDelay, &Self::Show);
}

Delegate<> FurnishProgressBarView::Then(Step step) {
    return Bind(this, [this, step, round = round_] {
        if (round == round_) (this->*step)();
    });
}

void FurnishProgressBarView::After(double seconds, Step step) {
    // One timer serves both the delay before showing and the lingering, so at most one of them is
    // pending.
    TimeHelper::CancelTimer(_hideTimer);
    _hideTimer = TimeHelper::AddTimer(Then(step), seconds, TimeUnit::Second, 1);
}

void FurnishProgressBarView::Show() {
    m_probar->SetVisible(true);
    m_proBarMask->SetVisible(true);
    const bool isEarned = _curRoomData->FurnishComplete || BeAddationFurnish(_currentFurnitureId);
    m_probar->GetController("m_giftvisible")->SetPage(isEarned ? "hidden" : "shown");
    UI::Play(_viewItem->GetTransition("m_showBar"), Then(&Self::Fill));
}

void FurnishProgressBarView::Fill() {
    m_probar->TweenValue(Placed(), FillSeconds, Then(&Self::Linger));
}

// The extra stands beyond the total.
int FurnishProgressBarView::Placed() const {
    // With a total of 8 and an extra as the ninth piece, the bar stays at 8.
    return std::min(_curRoomData->CurRoomFurnitureNum(), _curRoomData->RoomTotalFurnitrueNum);
}

void FurnishProgressBarView::Linger() {
    After(LingerSeconds, &Self::Hide);
}

void FurnishProgressBarView::Hide() {
    UI::Play(_viewItem->GetTransition("m_showBar"), Then(&Self::OnHidden), {.reversed = true});
}

void FurnishProgressBarView::OnHidden() {
    CheckOpenBeginnerTutorial(NAME);
    m_probar->SetVisible(false);
    m_proBarMask->SetVisible(false);
    // Cleared before the reward, so whoever hears the reward event already finds Resulting()
    // false. An additional piece never leads to the reward.
    resulting_ = false;
    if (!BeAddationFurnish(_currentFurnitureId)) GetReward(*_curRoomData);
}

void FurnishProgressBarView::GetReward(Room& room) {
    // Without a reward due, nothing is unlocked or raised. Otherwise the completion event comes
    // last, after the scene item and the room's own grant.
    if (!room.IsRewardDue()) return;
    if (room.RoomCfg->rewardType == Room::FacilityReward) {
        Raise(Event::ScenePackage_UnlockSceneItem, room.RoomCfg->rewardId);
    }
    room.GetReward();
    Raise(Event::Furnish_FurnishCompleteReward, room.Rewards());
}

bool FurnishProgressBarView::BeAddationFurnish(int furnishId) const {
    return IsFurnitureOfType(furnishId, FurnitrueType::Addition);
}

}  // namespace Game
