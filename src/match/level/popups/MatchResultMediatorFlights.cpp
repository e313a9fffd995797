/*
 * Animates the mascot, the Yurbel and the coins, and pays out as they land. The mascot flies in,
 * pauses and dashes off; on its way it triggers DropYurbel, which starts a coroutine that lets the
 * Yurbel rest, sends it to its counter, shows the gold and offers the ad. A later tap starts one
 * coroutine for each coin, and the last coin pays what remains and leaves the level. Counts and
 * timings come from a single table row, read again at each use.
 */
#include <cstdlib>

#include "config/SystemTables.h"
#include "core/audio/AudioManager.h"
#include "core/defines/SysStuffIdDefine.h"
#include "economy/TopFixedItem.h"
#include "engine/anim/ParticleEmitter.h"
#include "engine/base/Random.h"
#include "engine/tween/SceneTweens.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/level/LevelTuning.h"
#include "match/level/popups/MatchResultMediator.h"
#include "match/level/screen/ScreenParts.h"
#include "userdata/PlayerMatchInfo.h"

// What flies in the result popup: the mascot, the Yurbel and the coins.
namespace Game {
namespace {

/// Far enough to leave any screen.
constexpr float MascotDash = 4000;
constexpr double SecondsBetweenCoins = 0.1;
constexpr int CoinScatter = 30;
constexpr int CoinLooks = 3;
/// From the corner of a counter's icon to its middle.
constexpr Vec2 ToIconMiddle{42, 42};

struct Tuning {
    int coinCount;
    float flightSeconds;
    float yurbelRestSeconds;
    /// Where the mascot pauses, in screen widths.
    float mascotStop;
};

// The values fill the fields of Tuning by position, so both must keep the same order. config11 is
// text: if it does not begin with a number, strtof gives 0, and the mascot's flight is left out.
Tuning ReadTuning() {
    const auto row = LevelTuning::Row(SysStuffIdDefine::MATCH_PASS);
    return {row->config5, row->config8, row->config9, std::strtof(row->config11.c_str(), nullptr)};
}

// The counter's position is in root coordinates and is converted to those of the flyer's parent,
// so the flyer must already have its final parent. The bend is an offset from the start: {-300, 0}
// pulls the path to the left first.
Tween FlyToCounter(const Ref<UI::Widget>& flyer, ResourceType counter, Vec2 bend) {
    const Vec2 icon = TopFixedItem::Instance().GetResourceItemPosition(counter).XY() + ToIconMiddle;
    const CurvePath path({{flyer->Position(), flyer->Position() + bend}, {flyer->Parent()->RootToLocal(icon), {}}});
    return UI::TweenAlong(flyer, path, ReadTuning().flightSeconds);
}

Ref<ParticleEmitter> EmitterOf(const Ref<SceneObject>& effect) {
    return effect ? effect->Find<ParticleEmitter>() : nullptr;
}

}  // namespace

void MatchResultMediator::PlayYurbelImmortalFlyAnimation() {
    const Ref<SceneObject> mascot = ShowEffect("UI_yurbhuaxian_feixing_SP", "m_yurbelImmortalHolder");
    const Ref<SkeletonPlayer> figure = mascot ? mascot->FindBelow<SkeletonPlayer>() : nullptr;
    const float stop = ReadTuning().mascotStop * PanelView->Width();
    // A missing effect, figure or animation, or a stop that is not above 0, rules the flight out.
    // The Yurbel then drops at once, because the gold, the ad and the exit all follow from that
    // drop.
    const bool canFly = figure && stop > 0 && figure->HasAnimation("jiansu") && figure->HasAnimation("tingliu") &&
                        figure->HasAnimation("jiasu");
    if (!canFly) return DropYurbel();

    // The three animations play in a row on one track while the sequence below moves the mascot.
    // Arrival and pause last exactly as long as their animations, which keeps both in step.
    figure->Play(0, "jiansu", false);
    figure->Queue(0, "tingliu", false);
    figure->Queue(0, "jiasu", false);
    const Tween arrival = TweenPosition(mascot, Axis::X, stop, figure->LengthOf("jiansu"), TweenSpace::Local);
    // If "jiasu" lasts 2 seconds, the dash takes 1.5, so the movement ends before the animation
    // does.
    const Tween dash = TweenPosition(mascot, Axis::X, MascotDash, 0.75 * figure->LengthOf("jiasu"), TweenSpace::Local);
    arrival.WithEase(Ease::CubicOut);
    dash.WithEase(Ease::CircIn).OnUpdate(Bind(this, &MatchResultMediator::CheckShowRewardIitems, mascot));
    // The drop at the end covers a dash that never got past the Yurbel's place.
    Sequence(this)
        .Append(arrival)
        .AppendPause(figure->LengthOf("tingliu"))
        .Append(dash)
        .OnComplete(Bind(this, &MatchResultMediator::DropYurbel));
}

void MatchResultMediator::CheckShowRewardIitems(const Ref<SceneObject>& mascot) {
    // The mascot's position is relative to its holder, so the two are added: with the holder at
    // 100 and the mascot at 450, a Yurbel at 500 has been passed.
    if (Child("m_yurbelImmortalHolder")->X() + mascot->LocalPosition().x > Child("m_yurbelReward")->X()) DropYurbel();
}

void MatchResultMediator::DropYurbel() {
    // The dash calls this on every update past the Yurbel, and the sequence once more at its end;
    // only the first call counts.
    if (std::exchange(hasDroppedYurbel_, true)) return;
    MatchOperationController::ExecuteWaitingTaskInMediator(PlayYurbelRewardAnimationAsync());
}

Task MatchResultMediator::PlayYurbelRewardAnimationAsync() {
    Child("m_yurbelReward")->SetVisible(true);
    UI::Play(PanelView->GetTransition("dropYurbel"));
    const Ref<SceneObject> glow = ShowEffect("ResultYurbelImmortalBGParticle", "m_yurbelBGParticleHolder");
    co_await Seconds{ReadTuning().yurbelRestSeconds};

    ScreenParts::SetActive(glow, false);
    FlyYurbel();
    ShowGold();
    // Counted from the start of the Yurbel's flight, so the offer does not wait for it to land.
    co_await Seconds{0.5};

    OfferAd();
}

void MatchResultMediator::FlyYurbel() {
    const Ref<UI::Widget> yurbel = Child("m_yurbelReward");
    const Ref<ParticleEmitter> trail = EmitterOf(ShowEffect("UI_Yurbel_Trail", "m_yurbelTrailPos"));
    const Ref<ParticleEmitter> flash = EmitterOf(ShowEffect("UI_Yurbel_Tx", "m_yurbelFXPos"));
    PanelView->AddChild(yurbel);  // above the resource bar
    FlyToCounter(yurbel, ResourceType::Yurbel, {-200, -50}).WithEase(Ease::Linear);
    // The scaling lasts as long as the flight along the path, so its end serves as the landing,
    // where the Yurbel is hidden and paid.
    UI::TweenScale(yurbel, {0.3f, 0.3f}, ReadTuning().flightSeconds).OnComplete(Bind(this, [=, this] {
        yurbel->SetVisible(false);
        _matchProxy->Rewards().PayOwed(ResourceType::Yurbel, 1);
        ShowEffectAt("MatchResultGetYurbel", yurbel->Position());
        if (flash) flash->Play();
        if (trail) trail->Stop();
    }));
}

void MatchResultMediator::PlayCoinRewardAnimation() {
    const int count = ReadTuning().coinCount;
    // Without coins there is no last coin to call Exit, so it is called here.
    if (count <= 0) return Exit();
    AudioManager::Instance().Play(AudioRes::GoldOut);
    const auto scatter = [] { return static_cast<float>(Random::Looks().Range(-CoinScatter, CoinScatter)); };
    Vec2 start = Child("m_flyingCoinHolder")->Position();
    for (int index = 0; index < count; ++index) {
        // The offsets add up, so the starts wander: the third coin can be up to 90 away from the
        // holder on each axis.
        start += {scatter(), scatter()};
        // Of ten coins, index 0 has 10 left and index 9 has 1, which marks it as the last.
        MatchOperationController::ExecuteWaitingTaskInMediator(
            PlayCoinRewardAnimationAsync(index, start, count - index));
    }
}

Task MatchResultMediator::PlayCoinRewardAnimationAsync(int index, Vec2 start, int left) {
    co_await Seconds{index * SecondsBetweenCoins};

    const Ref<UI::Widget> coin = ShowEffectAt(Format("MatchResultFlyCoin{0}", index % CoinLooks), start);
    FlyToCounter(coin, ResourceType::Gold, {-300, 0}).WithEase(Ease::QuintIn).OnComplete(Bind(this, [=, this] {
        if (index == 0) ShowEffectAt("MatchResultGetCoin", coin->Position());
        coin->SetVisible(false);
    }));
    // Waits for the same time as the flight instead of for its tween, so the payment does not hang
    // on the tween's callback.
    co_await Seconds{ReadTuning().flightSeconds};

    AudioManager::Instance().PlayUnlessSounding(AudioRes::GoldIn);
    // The last coin pays everything still owed, including what division left over, and only then
    // leaves the level.
    if (left == 1) {
        _matchProxy->Rewards().PayAllOwed();
        Exit();
    } else {
        // With 30 owed and three coins, the first pays 30 / 3 = 10 and the second 20 / 2 = 10. The
        // debt is read at each landing, so gold added on the way is spread over the coins still to
        // come.
        _matchProxy->Rewards().PayOwed(ResourceType::Gold, PlayerMatchInfo::Owed().gold / left);
    }
}

// In a new holder on top of everything, which goes with the popup.
Ref<UI::Widget> MatchResultMediator::ShowEffectAt(std::string_view name, Vec2 position) const {
    const auto holder = UI::Make<UI::Graph>();
    PanelView->AddChild(holder);
    holder->SetPosition(position);
    ScreenParts::ShowEffect(name, holder);
    return holder;
}

}  // namespace Game
