/*
 * Turns a wheel to a field that matches a prize already decided; chance here comes from
 * `Random::Looks()` and settles just the looks. `Spin` works out the resting angle and chains
 * three tweens. While they run, `OnTurned` bends the pointer and clicks, and at their end
 * `OnRested` plays "won" and hands over the caller's delegate. `Finish` takes the same way at
 * once.
 */
#include "economy/raffle/LuckyWheel.h"

#include <array>
#include <cmath>

#include "core/audio/AudioManager.h"
#include "core/ui/RequireChild.h"
#include "economy/raffle/Jackpot.h"
#include "engine/base/Random.h"

namespace Game {
namespace {

enum class Field { Clothes, Gold, Prop, Diamonds };
using enum Field;

/// What the picture of the wheel shows, clockwise from the top.
constexpr std::array Fields{Clothes, Gold, Prop, Diamonds, Clothes, Gold, Prop, Diamonds, Clothes, Gold};
constexpr float FieldAngle = 360.0f / Fields.size();
/// How far from its middle a field may come to rest.
constexpr float MostOffCentre = 11;

// It is drawn back a little, gathers way and runs out. The speeds meet where one leads over to the next.
constexpr float DrawnBack = 14;
constexpr double BackSeconds = 0.3, GatherSeconds = 0.55, RunOutSeconds = 2.9;
constexpr int FullTurns = 3;
// The share of the way covered while gathering. QuadIn ends at 2 * share / GatherSeconds and
// CubicOut begins at 3 * (1 - share) / RunOutSeconds; setting them equal gives this formula, about
// 0.22 here. Change an ease and the factors 2 and 3 must change with it, or the wheel jerks
// between the two.
constexpr auto GatherShare = static_cast<float>(1 / (1 + 2 * RunOutSeconds / (3 * GatherSeconds)));

/// There are two pegs to a field. One bends the pointer until it slips.
constexpr float PegAngle = FieldAngle / 2, MostBent = 26, SlipsAt = 0.7f, Springiness = 0.45f;

Field FieldOf(const Prize& prize) {
    if (prize._currentAwardType == AwardType::Clothe) return Clothes;
    if (prize._currentAwardType == AwardType::MatchProp) return Prop;
    // Whatever is neither clothes nor a prop ends up here; without a reward in the list it counts
    // as Diamonds.
    const bool isGold = !prize._rewards.empty() && prize._rewards.front().Id == static_cast<int>(ResourceType::Gold);
    return isGold ? Gold : Diamonds;
}

// Each kind stands at least twice in `Fields`, so the list to pick from is not empty. Prop, for
// one, gives fields 2 and 6.
int RandomFieldLike(const Prize& prize) {
    std::vector<int> fields;
    for (int field = 0; field < std::ssize(Fields); ++field) {
        if (Fields[field] == FieldOf(prize)) fields.push_back(field);
    }
    return *Random::Looks().Pick(fields);
}

}  // namespace

LuckyWheel::LuckyWheel(const Ref<UI::Component>& stage)
    : stage_(stage), wheel_(RequireChild(stage, "wheel")), pointer_(RequireChild(stage, "pointer")) {}

void LuckyWheel::Spin(const Prize& prize, Delegate<> done) {
    done_ = std::move(done);
    // Read before "idle" is stopped and written back after it, so the spin sets out from the angle
    // on show.
    const float start = wheel_->Rotation();
    stage_->GetTransition("idle")->Stop();
    wheel_->SetRotation(start);

    // A field reaches 18 degrees to either side of its middle, so 11 leaves at least 7 to the
    // border. The flash gets the same angle and so lies over the field that has come to rest.
    const float offCentre = Random::Looks().Float(-MostOffCentre, MostOffCentre);
    RequireChild(stage_, "flash")->SetRotation(offCentre);
    const float rest = offCentre - static_cast<float>(RandomFieldLike(prize)) * FieldAngle;
    // The inner `fmod` may be negative; adding 360 and taking it again gives 0 to 360, so the
    // wheel goes forwards and makes its full turns. From 20 to a rest of -103 (field 3, 5 off
    // centre) the difference -123 becomes 237 and the way 1317. It ends at 1337, which is the same
    // angle as -103.
    const float way = 360 * FullTurns + std::fmod(std::fmod(rest - start, 360.0f) + 360, 360.0f);
    const float back = start - DrawnBack;
    spin_ =
        Sequence(wheel_)
            .Append(UI::TweenRotation(wheel_, back, BackSeconds).WithEase(Ease::SineInOut))
            .Append(
                UI::TweenRotation(wheel_, back + (way + DrawnBack) * GatherShare, GatherSeconds).WithEase(Ease::QuadIn))
            .Append(UI::TweenRotation(wheel_, start + way, RunOutSeconds).WithEase(Ease::CubicOut));
    spin_.OnUpdate(Bind(this, &LuckyWheel::OnTurned)).OnComplete(Bind(this, &LuckyWheel::OnRested));
}

void LuckyWheel::Finish() {
    // This has to come first: it brings on `OnRested`, which starts the "won" that is stopped
    // next.
    spin_.Complete();
    stage_->GetTransition("won")->Stop();
}

void LuckyWheel::OnTurned() {
    // The whole part counts the pegs passed, the fraction says how far the next one has bent the
    // pointer. At 9 degrees this is 0.5 + 0.7 = 1.2: one peg passed, and a bend of -26 * 0.2 =
    // -5.2.
    const float pegs = wheel_->Rotation() / PegAngle + SlipsAt;
    // Rounds down below zero too, where a plain cast would round up and make the fraction
    // negative.
    const int passed = static_cast<int>(std::floor(pegs));
    const float bent = -MostBent * (pegs - static_cast<float>(passed));
    pointer_->SetRotation(Lerp(pointer_->Rotation(), bent, Springiness));
    // The count is stored on each call, even when it falls, so drawing back makes no click. A
    // click comes when the count has risen to an even number, which spares the ear at full speed.
    if (passed > std::exchange(pegsPassed_, passed) && passed % 2 == 0)
        AudioManager::Instance().Effect().Play("ui_click");
}

void LuckyWheel::OnRested() {
    UI::TweenRotation(pointer_, 0, 0.3).WithEase(Ease::BackOut);
    UI::Play(stage_->GetTransition("won"), std::exchange(done_, {}));
}

}  // namespace Game
