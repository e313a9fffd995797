/*
 * Presents a list of rewards and closes on a tap. A `TaskReward` starts with a box that flies in
 * and opens, while the other types go straight to `ShowList`; both paths meet there and end in
 * `OnShown`, which permits closing. `Close` starts the closing transition, and `OnClosed` takes
 * the window down and raises the events that fit the show type. `SetData` has to come before the
 * show animation, which reads its items and start point.
 */
#include "economy/reward/RewardWindow.h"

#include "core/audio/AudioManager.h"
#include "core/defines/SysPathDefine.h"
#include "core/events/EventCenter.h"
#include "core/types/Pictures.h"
#include "core/ui/CommonMethods.h"
#include "core/ui/LentEffect.h"
#include "core/ui/ResourceEffectManager.h"
#include "core/ui/UIManager.h"
#include "economy/AfterPrize.h"
#include "economy/RewardBox.h"
#include "engine/tween/SceneTweens.h"
#include "engine/ui/BackKey.h"
#include "engine/ui/List.h"
#include "engine/ui/Ui.h"

namespace Game {
namespace {

using Event = GameEventType;

constexpr int RoomStoreText = 7010290;
constexpr int WardrobeText = 7010322;
constexpr int MostShownLarge = 5;
constexpr int MostInALine = 8;

constexpr float BoxScale = RewardBox::FullScale;
constexpr float BoxStartScale = BoxScale * 0.3f;
constexpr double BoxFlightSeconds = 0.85;

/// As few lines as will do, evenly filled.
int ColumnsFor(int count) {
    // Both divisions round up. Nine items need 2 lines and so 5 columns, filled 5 and 4, rather
    // than 8 and 1. The lower bounds keep an empty list at one line and one column and prevent a
    // division by zero.
    const int lines = std::max((count + MostInALine - 1) / MostInALine, 1);
    return std::max((count + lines - 1) / lines, 1);
}

}  // namespace

RewardWindow::RewardWindow(RewardShowType showType) : _currentShowType(showType) {
    SetContent(UIManager::Instance().CreateUIPanel(NAME, PACKAGE_NAME));
    if (Content() && showType == RewardShowType::GiftBagClothes) {
        // The name is remembered so that `OnDestroy` releases the package; it stays empty when
        // nothing was loaded.
        _assetPkgName = ClothesPackage;
        UIManager::Instance().LoadPackageAsset(_assetPkgName);
    }
}

void RewardWindow::SetData(std::vector<RewardItem> items, Vec3 boxAnimStartPos, Delegate<> onClose) {
    _rewardData = std::move(items);
    _boxAnimStartPos = boxAnimStartPos;
    _onClose = std::move(onClose);
    UIManager::Instance().AddAWindow2Cache(NAME, this);
}

void RewardWindow::OnInit() {
    // Bound from the start, but `Close` refuses until `OnShown` has set its flag.
    OnClick().Set(Bind(this, &RewardWindow::Close));
    UI::SetLeadsBack(*this, true);
    ShowLentEffect(fmt::format(SysPathDefine::UI_TEMPLATE_PATH, "UI_liuguang_new"),
                   RequireChild<UI::Graph>(Content(), "_animaHolder"));
}

void RewardWindow::DoShowAnimation() {
    _currentShowType == RewardShowType::TaskReward ? FlyBoxIn() : ShowList();
}

void RewardWindow::FlyBoxIn() {
    const auto holder = RequireChild<UI::Graph>(Content(), "_boxHolder");
    box_ = RewardBox::Show(holder, /*destoryCache=*/false);
    // Without a box the list is shown directly, so the window still reaches the state in which it
    // can be closed.
    if (!box_) return ShowList();
    Content()->GetController("m_state")->SetPage(0);
    RequireChild(Content(), "m_animCom")->SetVisible(false);

    const Ref<SceneObject> box = box_->Content();
    box->SetLocalScale({BoxStartScale, BoxStartScale, BoxStartScale});
    // Growing takes as long as the flight below, so the box reaches full size just as it lands and
    // opens.
    TweenScale(box, {BoxScale, BoxScale, BoxScale}, BoxFlightSeconds);

    // The start is a screen point, while the holder moves in the coordinates of the content, hence
    // the two conversions.
    const Vec2 start = Content()->GlobalToLocal(UI::ScreenToGlobal({_boxAnimStartPos.x, _boxAnimStartPos.y}));
    const Vec2 end = RequireChild(Content(), "m_BAEndPos")->Position();
    const Vec2 control = ResourceEffectManager::CaculateBezierControlPoint(start, end, 0.4f, 0.6f);
    holder->SetPosition(start);
    UI::TweenAlong(holder, CurvePath({{start, control}, {end, {}}}), BoxFlightSeconds)
        .WithEase(Ease::Linear)
        .OnComplete(Bind(this, &RewardWindow::OpenBox));
}

void RewardWindow::OpenBox() {
    RewardBox::Open(box_->Content(), Bind(this, &RewardWindow::ShowList));
}

void RewardWindow::ShowList() {
    // The box has played its part by now; on the direct way there is none.
    if (box_) box_->Dispose();
    AudioManager::Instance().PlayUnlessSounding(AudioRes::TaskFinish);
    RequireChild(Content(), "m_animCom")->SetVisible(true);
    Content()->GetController("m_state")->SetPage(1);

    const auto list = RequireChild<UI::List>(Content(), "m_list");
    const int total = static_cast<int>(_rewardData.size());
    list->SetColumns(ColumnsFor(total));
    // Up to 5 rewards count as "few", 6 to 8 as "line", and 9 or more as "many". The last limit is
    // the one at which `ColumnsFor` begins a second line.
    Content()->GetController("crowd")->SetPage(total > MostInALine ? "many" : total > MostShownLarge ? "line" : "few");
    for (int index = 0; index < total; ++index) {
        const auto& row = _rewardViewList.emplace_back(MakeOwn<RewardItemView>());
        // The row needs its component before its data, because `SetData` leads on to filling the
        // widgets.
        row->SetComponent(list->AddRow());
        row->SetData(_rewardData[index], index, total);
    }
    UI::Play(Content()->GetTransition("open"), Bind(this, &RewardWindow::OnShown));
}

void RewardWindow::OnShown() {
    _canClickClose = true;
    // The room store is offered just in the scene "Main"; elsewhere a first pass shows no button.
    if (_currentShowType == RewardShowType::FirstPass && IsCurrentScene("Main")) {
        OfferJump(RoomStoreText, Bind(this, [] { Raise(Event::UI_ShowRoomStoreView, false); }));
    } else if (_currentShowType == RewardShowType::GiftBagClothes) {
        OfferJump(WardrobeText, Bind(this, [] { Raise(Event::UI_ShowClothesChangeView); }));
    }
}

void RewardWindow::OfferJump(int title, Delegate<> jump) {
    const auto button = RequireChild<UI::Button>(Content(), "btn_go");
    button->SetVisible(true);
    button->SetTitle(CommonMethods::ClientString(title));
    // The button can be seen but not pressed while a tutorial is waiting, so the player is not led
    // away from it.
    button->SetEnabled(!IsTutorialWaiting());
    button->OnClick().Set(Bind(this, [this, jump] {
        // The jump depends on `Close` having succeeded, so a second tap during the closing does
        // not open the view twice.
        if (Close()) jump();
    }));
    UI::Play(Content()->GetTransition("offer"));
}

bool RewardWindow::Close() {
    // Takes the permission and clears it in one step. Of several taps just the first gets through,
    // and a tap before `OnShown` finds it still false.
    if (!std::exchange(_canClickClose, false)) return false;
    Hide();
    return true;
}

void RewardWindow::DoHideAnimation() {
    for (const auto& row : _rewardViewList) row->PlayHide();
    UI::Play(Content()->GetTransition("close"), Bind(this, &RewardWindow::OnClosed));
}

void RewardWindow::OnClosed() {
    // The window is hidden and disposed before the events go out, so whatever they open does not
    // have to share the screen with it.
    HideImmediately();
    Dispose();

    Raise(Event::UICommon_CloseWindowPanel, NAME);
    // The two raffles report with their own `RaffleType`, so the listener can tell which one has
    // been collected. A first pass may go on to the rating window, and the remaining types raise
    // nothing further.
    if (_currentShowType == RewardShowType::GoldRaffle) {
        Raise(Event::Raffle_GetRewardComplete, RaffleType::Gold, 0);
    } else if (_currentShowType == RewardShowType::Raffle) {
        Raise(Event::Raffle_GetRewardComplete, RaffleType::AD, 0);
    } else if (_currentShowType == RewardShowType::FirstPass && MayAskForRating()) {
        Raise(Event::MainView_BuildEvaluateWindow);
    }
}

void RewardWindow::OnDestroy() {
    CommonMethods::ClearViewList(_rewardViewList);
    _rewardData.clear();
    // Taking the name out leaves the member empty, so the package loaded in the constructor is
    // released once.
    if (!_assetPkgName.empty()) UIManager::Instance().RemovePackageAssets(std::exchange(_assetPkgName, {}));
    // The delegate is moved out before it is called, so the member is already empty while the
    // caller's code runs. It comes last, when rows, data and package are gone.
    std::exchange(_onClose, {})();
}

}  // namespace Game
