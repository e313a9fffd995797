/*
 * Checks that moments which call for a sound get one, and counts the sounds that are heard. After
 * each frame it reads the new touches, the open screens and the gold, and Await puts each moment
 * it finds on a list with a deadline. OnSound notes what the mixer starts, and IsAnswered compares
 * the two. What is still unanswered at its deadline goes down as silent, with its place and time,
 * for Report.
 */
#include "support/journey/SoundDiary.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Root.h"
#include "engine/ui/TouchRouter.h"
#include "support/driver/Play.h"
#include "support/driver/Sandbox.h"
#include "support/journey/Sight.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

constexpr std::string_view Press = "press of a live button", RefusedSwap = "refused swap", LostLevel = "lost level",
                           Reward = "reward", Coins = "coins", NewClothes = "new clothes";

/// A sound that still plays counts, as it does not start anew.
constexpr std::pair<std::string_view, std::string_view> Answers[] = {
    {RefusedSwap, "match_exchange_fail"}, {LostLevel, "match_fail"}, {Reward, "task_finish"}, {Coins, "gold_in"},
    {NewClothes, "task_finish"},
};

struct Sign {
    std::string_view moment;
    std::string_view screen;
    /// What shows there at that moment, when that is not at once.
    std::string_view part = {};
};
constexpr Sign Signs[] = {
    {LostLevel, "MatchBuyStepsMediator"},
    {Reward, "RewardWindow", "RewardWindow/m_animCom"},
    {Reward, "FurnishRewardWindow", "FurnishRewardWindow/m_rewardIcon"},
    {Reward, "RewardMediator"},
    {NewClothes, "ClothesGetWindow"},
};

/// Longer, and nobody takes the sound for an answer. A swap has to come back first.
double PatienceFor(std::string_view moment) {
    return moment == RefusedSwap ? 0.6 : 0.15;
}

}  // namespace

SoundDiary::SoundDiary(const Player& player) : player_(player), watch_([this](double) { AfterFrame(); }) {
    // Creates the entries up front, so that a moment which did not come up still stands in the
    // report with 0 times.
    moments_[Press];
    for (const auto& [moment, sound] : Answers) moments_[moment];
}

void SoundDiary::AfterFrame() {
    // Summed frame by frame, as the game's clock starts over with each run and this total should
    // not.
    seconds_ += Clock::FrameSeconds;
    if (!mixer_) {  // a new run
        mixer_ = &Mixer::Instance();
        mixer_->OnBegin().Add(Bind(this, &SoundDiary::OnSound));
        awaited_.clear();
        // The clock starts near 0 again, and a time from the last run would lie ahead of it. With
        // -1, at least a second seems to have passed, which is too long ago to answer a press.
        lastAnswer_ = -1;
    }
    FollowTouches();
    FollowScreens();
    if (std::exchange(refusedSwaps_, player_.memory.refusedSwaps) != refusedSwaps_) Await(RefusedSwap, "the board");

    std::erase_if(awaited_, [this](const Awaited& awaited) {
        // Looked at before the deadline, so a sound that comes in the very frame in which the time
        // runs out still counts.
        if (IsAnswered(awaited.moment)) return true;
        if (Clock::GameTime() < awaited.until) return false;
        moments_[awaited.moment].silent.push_back(awaited.where);
        return true;
    });
}

void SoundDiary::OnSound(const Ref<SoundSource>& source) {
    const std::string& path = source->Clip()->Path();
    // Background music and scene sounds start by themselves, so they are no answer to a press. A
    // sound at volume 0 is one, though it is left out of the counts below.
    if (path.find("/Bg/") == path.npos && path.find("/scene_") == path.npos) lastAnswer_ = Clock::GameTime();
    if (source->HeardVolume() == 0) return;
    Heard& sound = sounds_[std::string(source->Clip()->Name())];
    ++sound.times;
    // Adds one when another source of the same clip is still playing as this one starts.
    sound.overItself += sound.last && sound.last != source && sound.last->IsPlaying();
    sound.last = source;
}

void SoundDiary::FollowTouches() {
    const auto& touches = Sandbox::Current().touches;
    for (; touches_ < touches.size(); ++touches_) {
        const Sandbox::Touch& touch = touches[touches_];
        // A move shorter than a finger's width keeps the press alive. A longer one is a drag, and
        // clears it below, so that lifting the finger then awaits nothing.
        const bool isNear = (touch.point - pressedAt_).Length() < UI::TouchRouter::FingerWidth;
        if (touch.kind == Sandbox::Touch::Kind::Move && isNear) continue;  // a tap drifts
        if (touch.kind == Sandbox::Touch::Kind::Up && pressed_) Await(Press, Sight::PathAt(touch.point));
        pressed_ = nullptr;
        if (touch.kind != Sandbox::Touch::Kind::Down) continue;
        pressedAt_ = touch.point;
        if (Input::Touches().empty()) continue;  // the UI has taken it for the rest of a double click
        for (Ref<UI::Widget> hit = UI::Root::Instance().ObjectAt(touch.point); hit; hit = hit->Parent()) {
            // The climb goes on to the root, so of a button within a button the outer one is kept.
            if (hit.As<UI::Button>() && hit->IsEnabled() && !hit->OnClick().IsEmpty()) pressed_ = hit;
        }
    }
    // Something may come up over it before the finger lifts.
    const Ref<UI::Widget> hit = pressed_ ? UI::Root::Instance().ObjectAt(pressedAt_) : nullptr;
    if (!hit || !hit->IsWithin(*pressed_)) pressed_ = nullptr;
}

void SoundDiary::FollowScreens() {
    // The spaces at both ends make whole names match: " RewardWindow " is not found in "
    // FurnishRewardWindow ".
    const std::string screens = " " + Sight::AllScreens() + " ";
    std::vector<std::string_view> open;
    for (const auto& [moment, screen, part] : Signs) {
        if (screens.find(fmt::format(" {} ", screen)) == screens.npos) continue;
        if (part.empty() || Play::Find(part)) open.push_back(screen);
        // A screen counts once for each time it opens: it must have been added just now and be
        // absent from the last frame's list. One with a part opens when that part shows, which may
        // be some frames after the window.
        if (!open.empty() && open.back() == screen && std::ranges::count(open_, screen) == 0)
            Await(moment, std::string(screen));
    }
    open_ = std::move(open);

    const int gold = PlayerResourceInfo::GetResource(ResourceType::Gold);
    // The exchange comes first so that it runs in each frame. Gold that rises from 500 to 520
    // elsewhere is taken in silently, and does not pass for coins when a result opens later.
    if (std::exchange(gold_, gold) < gold && screens.find(" MatchResultMediator ") != screens.npos)
        Await(Coins, "the level's result");
}

void SoundDiary::Await(std::string_view moment, std::string where) {
    ++moments_[moment].times;
    awaited_.push_back(
        {moment, Clock::GameTime() + PatienceFor(moment), fmt::format("{} at {:.1f} s", where, Clock::GameTime())});
}

bool SoundDiary::IsAnswered(std::string_view moment) const {
    // Any sound of the last 0.15 s will do, even one that began just before the finger was lifted:
    // a press at 10.0 s is answered by a sound at 9.9 s.
    if (moment == Press) return Clock::GameTime() - lastAnswer_ < PatienceFor(Press);
    return std::ranges::any_of(Answers, [&](const auto& answer) {
        const auto sound = sounds_.find(std::string(answer.second));
        return answer.first == moment && sound != sounds_.end() && sound->second.last &&
               sound->second.last->IsPlaying();
    });
}

std::string SoundDiary::Report() const {
    std::vector<std::pair<std::string, Heard>> sounds(sounds_.begin(), sounds_.end());
    // The sounds are copied out of their map to be sorted with the most frequent first.
    std::ranges::sort(sounds, std::greater(), [](const auto& sound) { return sound.second.times; });
    std::string text =
        fmt::format("{:<32}{:>8}{:>13}   in {:.0f} minutes\n", "sound", "times", "over itself", seconds_ / 60);
    for (const auto& [name, sound] : sounds)
        text += fmt::format("{:<32}{:>8}{:>13}\n", name, sound.times, sound.overItself);
    text += fmt::format("\n{:<32}{:>8}{:>13}\n", "moment", "times", "silent");
    for (const auto& [name, moment] : moments_) {
        text += fmt::format("{:<32}{:>8}{:>13}\n", name, moment.times, moment.silent.size());
        for (const std::string& where : moment.silent) text += fmt::format("    {}\n", where);
    }
    return text;
}

}  // namespace Game
