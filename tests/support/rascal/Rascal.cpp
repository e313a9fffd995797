/*
 * Turns one stream of random numbers into touches, keys, absences, resizes and restarts. Act draws
 * a deed by weight, or types if a text field is open, and then lets some frames pass. Deeds that
 * touch mostly get their point from Aim and announce it through Tell before the input is made,
 * while the screen is still as it was. The resting finger outlives a deed, so those that need a
 * free screen lift it first, and those that end all touches forget it. An added or moved draw
 * changes what every seed does.
 */
#include "support/rascal/Rascal.h"

#include <fmt/core.h>

#include "engine/app/Lifecycle.h"
#include "engine/app/Screen.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Widget.h"
#include "support/driver/Play.h"
#include "support/driver/Shopping.h"
#include "support/journey/Player.h"
#include "support/journey/Sight.h"

namespace Game {
namespace {

// Two separate ids, so the resting finger can stay down while another deed uses its second one.
constexpr int SecondFinger = 1, RestingFinger = 2;
constexpr Vec2 WindowSizes[] = {{1920, 1080}, {1440, 1080}, {2520, 1080}, {1280, 720}, {640, 360}, {900, 1200}};
constexpr double Absences[] = {0, 2, 40, 600, 4 * 3600, 3 * 86400};
// A plain name, a blank, text that looks like markup with a placeholder, twelve characters of
// three bytes each in UTF-8, and digits alone.
constexpr const char* Typings[] = {"Ann", " ", "[size=90]{0}", "花园花园花园花园花园花园", "13800138000"};

/// Ways too long to be found by chance often enough. It presses those of the buttons that it can reach.
const std::vector<std::vector<const char*>> Errands = {
    {"m_characterBtn", "btn_set", "btn_languageType", "btn_SelectChinese"},
    {"m_characterBtn", "btn_set", "btn_languageType", "btn_SelectEnglish"},
    {"m_taskBtn", "m_BtnGo"},
    {"m_levelBtn", "m_startBtn"},
    {"btn_furnish", "m_btnfurnish", "m_btnbrush", "m_infoBtn"},
    {"btn_furnish", "m_btnplant"},
    {"btn_furnish", "m_btndressroom"},
    // A room has no resource bar. Its way to a level is a hat that is a prize.
    {"btn_furnish", "m_btndressroom", "10005", "btn_Wear", "GetClotheWayWinodw/btn_go", "m_startBtn"},
};
/// A counter of the resource bar, and a button of its window that leads to a level, the shop or the tasks.
constexpr std::pair<const char*, const char*> WaysFromTheBar[] = {
    {"m_resGoldLabel", "Acquire5/m_btn"},  {"m_resGoldLabel", "Acquire8/m_btn"}, {"m_resYurbelLabel", "btn_getYurbel"},
    {"m_resPowerLabel", "Acquire6/m_btn"}, {"m_resJadeLabel", "Acquire5/m_btn"}, {"m_resJadeLabel", "Acquire1/m_btn"},
};
// An upper bound, so a level that does not end cannot hold up the whole run.
constexpr int StepsOfALevel = 500;

}  // namespace

// The haste is drawn once, so each rascal keeps its own pace. It comes from random_, which
// therefore has to be declared before it.
Rascal::Rascal(std::uint64_t seed, Player& sensible, std::function<void(std::string)> tell,
               std::function<void()> prepare)
    : random_(seed),
      sensible_(sensible),
      tell_(std::move(tell)),
      prepare_(std::move(prepare)),
      haste_(random_.Float(0.2f, 0.9f)) {}

void Rascal::Act() {
    // The weights must add up to 1000, or the walk below could run past the end of the table.
    static constexpr std::pair<void (Rascal::*)(), int> DeedsInAThousand[] = {
        {&Rascal::Tap, 520},
        {&Rascal::DoubleTap, 80},
        {&Rascal::TapTwoInHaste, 60},
        {&Rascal::TapWithTwoFingers, 70},
        {&Rascal::RestOrLiftAFinger, 15},
        {&Rascal::LongPress, 20},
        {&Rascal::Drag, 80},
        {&Rascal::Pinch, 10},
        {&Rascal::Wheel, 10},
        {&Rascal::PressBack, 10},
        {&Rascal::Pause, 15},
        {&Rascal::PassMidnight, 5},
        {&Rascal::Resize, 15},
        {&Rascal::Restart, 1},
        {&Rascal::StandStill, 2},
        {&Rascal::GoOnErrand, 37},
        {&Rascal::UseTheBar, 10},
        {&Rascal::PlayOn, 40},
    };
    int draw = random_.Range(0, 1000);
    // Each weight is taken off until the draw falls below 0. A draw of 530 leaves 10 after Tap,
    // then -70, so it is a double tap.
    const auto* deed = DeedsInAThousand;
    while ((draw -= deed->second) >= 0) ++deed;
    // The deed is drawn even when typing takes its place, so the stream moves on by the same draw
    // either way.
    Input::TypingArea() && Chance(0.5f) ? Type() : (this->*deed->first)();
    Dawdle();
}

// Does nothing without a resting finger, so any deed may call it first. The finger is lifted at
// the point where it was put down.
void Rascal::LetGo() {
    if (!restingFinger_) return;
    Tell("lifts the resting finger from", *restingFinger_);
    Play::TouchUp(*std::exchange(restingFinger_, {}), RestingFinger);
}

void Rascal::Dawdle() {
    Play::Frames(Chance(haste_) ? random_.Range(0, 8) : random_.Range(8, Chance(0.8f) ? 40 : 120));
}

Vec2 Rascal::Anywhere() {
    // One pixel less than the size keeps the point on the screen, up to 1919;1079 at 1920 by 1080.
    // The braces also make sure that x is drawn before y.
    return (Screen::Size() - Vec2{1, 1}) * Vec2{random_.Float(), random_.Float()};
}

// Mostly picks the least touched of one to three controls that can be reached. A small share of
// points lies just anywhere, and another in the middle of a control whether or not it can be
// reached.
Vec2 Rascal::Aim() {
    if (Chance(0.12f)) return Anywhere();
    auto controls = Sight::Controls();
    random_.Shuffle(controls);
    // A covered button must not answer, and one that slides in may be there by the time the finger is.
    if (Chance(0.08f) && !controls.empty()) {
        const Vec2 middle = controls[0]->LocalToGlobal(controls[0]->Size() / 2);
        // A control can lie outside the screen, where no finger gets; then the usual choice
        // follows.
        if (Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(middle)) return middle;
    }
    Vec2 best = Anywhere();
    // Points into touchesOf_ while the loop may still add entries. That works because a std::map
    // never moves its elements.
    int* fewest = nullptr;
    int candidates = random_.RangeInclusive(1, 3);
    for (auto control = controls.begin(); control != controls.end() && candidates > 0; ++control) {
        const auto point = Sight::PointOn(*control);
        if (!point) continue;
        // Counted only now, so controls out of reach do not use up the candidates.
        --candidates;
        int& touches = touchesOf_[Sight::PathAt(*point)];
        // A path seen for the first time counts 0 and beats all that were touched before. With
        // counts of 3, 0 and 1 the second wins; on a tie the earlier one stays, which the shuffle
        // has made random.
        if (!fewest || touches < *fewest) std::tie(best, fewest) = std::pair(*point, &touches);
    }
    // Counts the aim, not the touch. If nothing could be reached, the point from Anywhere stands
    // and nothing is counted.
    if (fewest) ++*fewest;
    return best;
}

void Rascal::Tell(std::string_view deed, Vec2 point) {
    tell_(fmt::format("{} {} at {:.0f};{:.0f}", deed, Sight::PathAt(point), point.x, point.y));
}

void Rascal::Tap() {
    const Vec2 point = Aim();
    Tell("taps", point);
    const auto tap = [=] { Play::Tap(point); };
    // Half of the taps in the shop go through Shopping::Online and half do not, so a purchase is
    // tried both ways.
    Sight::PathAt(point).starts_with("Shop") && Chance(0.5f) ? Shopping::Online(tap) : tap();
}

void Rascal::DoubleTap() {
    const Vec2 point = Aim();
    Tell("double-taps", point);
    Play::Tap(point);
    // The gap varies, so the second tap may meet the same button or whatever the first one has
    // opened.
    Play::Frames(random_.Range(0, 12));
    Play::Tap(point);
}

// The second is chosen while the first has not yet changed the screen.
void Rascal::TapTwoInHaste() {
    // Both points are chosen before the first tap is made.
    for (const Vec2 point : {Aim(), Aim()}) {
        Tell("hastily taps", point);
        Play::TapExactly(point);
        Play::Frames(random_.Range(0, 4));
    }
}

void Rascal::TapWithTwoFingers() {
    const Vec2 first = Aim(), second = Aim();
    Tell("puts one finger on", first);
    Tell("and another on", second);
    // The touches overlap: the first finger goes up only after the second is down. Input takes y
    // from the other edge than Play does, hence the flip.
    Input::PutTouchDown(Screen::FlipY(first));
    Play::Frames(random_.Range(0, 2));
    Play::TouchDown(second, SecondFinger);
    Input::PutTouchUp(Screen::FlipY(first));
    Play::Frames(Chance(0.5f) ? 0 : random_.Range(1, 30));
    Play::TouchUp(second, SecondFinger);
}

void Rascal::RestOrLiftAFinger() {
    if (restingFinger_) return LetGo();
    restingFinger_ = Aim();
    Tell("rests a finger on", *restingFinger_);
    Play::TouchDown(*restingFinger_, RestingFinger);
}

void Rascal::LongPress() {
    LetGo();
    const Vec2 point = Chance(0.7f) ? Anywhere() : Aim();
    Tell("holds", point);
    Play::LongPress(point, random_.Float(0.5f, 2));
}

void Rascal::Drag() {
    // Half of the drags are short, a quarter of the way to a random point: from 400;400 towards
    // 800;1000 the finger stops at 500;550.
    const Vec2 from = Aim(), to = Chance(0.5f) ? Aim() : Lerp(from, Anywhere(), 0.25f);
    Tell("drags from", from);
    Tell("to", to);
    Play::Drag(from, to, random_.Float(0.02f, 0.3f));
}

void Rascal::Pinch() {
    // Stays near the middle: on a screen 1920 wide, x lies between 576 and about 1344. The two
    // widths are drawn apart, so the fingers may close or spread.
    const Vec2 centre = Lerp(Screen::Size() / 2, Anywhere(), 0.4f);
    const float widest = Screen::Size().x / 2, from = random_.Float(0, widest), to = random_.Float(0, widest);
    Tell("pinches", centre);
    Play::Pinch(centre, from, to, random_.Float(0.05f, 0.3f));
}

void Rascal::Wheel() {
    const Vec2 point = Aim();
    Tell("turns the wheel over", point);
    Play::Wheel(point, random_.Float(-8, 8));
}

void Rascal::Type() {
    const std::string text = *random_.Pick(Typings);
    tell_("types " + text);
    Input::PutKeystroke({.text = text});
    // Follows the text with no frame between them, so the game can get both at once.
    if (Chance(0.3f)) Input::PutKeystroke({.kind = Chance(0.5f) ? Keystroke::Kind::Enter : Keystroke::Kind::Backspace});
    Play::Frames();
}

void Rascal::PressBack() {
    tell_("presses the back key");
    Play::PressBack();
    // The back key can end the game, and no later input would reach it then.
    if (Lifecycle::HasQuit()) Restart();
}

void Rascal::Pause() {
    const double seconds = *random_.Pick(Absences);
    if (Chance(0.3f)) {
        const Vec2 point = Aim();
        Tell("puts a finger on", point);
        // This finger is never lifted: the game is put away in the middle of a touch.
        Play::TouchDown(point);
    }
    tell_(fmt::format("puts the game away for {} s", seconds));
    // The cancel below ends the touches, so the finger is only forgotten. Otherwise LetGo would
    // later lift one that is no longer down.
    restingFinger_.reset();
    Input::PutCancel();
    Play::Pause(seconds);
}

void Rascal::PassMidnight() {
    tell_("comes back just before midnight");
    const auto today = Clock::LocalTime();
    // On the last day of a month this asks for a day past its end and relies on ToUtc to carry it
    // over.
    const double midnight = Clock::ToUtc({.year = today.year, .month = today.month, .day = today.day + 1});
    // Comes back up to 8 seconds early, so the day changes during play. With 3 seconds left and 5
    // drawn the result would be -2, which becomes 0.
    Play::Pause(std::max((midnight - Clock::UtcMilliseconds()) / 1000 - random_.Float(0, 8), 0.0));
}

void Rascal::Resize() {
    const Vec2 size = *random_.Pick(WindowSizes);
    tell_(fmt::format("makes the window {} by {}", size.x, size.y));
    Screen::SetSize(size);
    Play::Frames();
}

// Also called by PressBack once the game has quit, hence the first of the three wordings.
void Rascal::Restart() {
    const bool isKilled = Chance(0.5f);
    tell_(Lifecycle::HasQuit() ? "starts the game again" : isKilled ? "kills the game" : "quits");
    restingFinger_.reset();
    Play::Restart(isKilled ? Play::Ending::Kill : Play::Ending::Quit, *random_.Pick(Absences), prepare_);
}

// About as long as the idle watch waits, so the next input meets the window that it opens.
void Rascal::StandStill() {
    LetGo();
    tell_("stands still");
    Play::Wait(random_.Float(44, 46));
}

// False if the button cannot be reached, and then nothing is told or touched. The wait gives a
// window time to open before the next press.
bool Rascal::Press(std::string_view button) {
    const auto point = Sight::PointOn(Play::Find(button));
    if (!point) return false;
    Tell("taps", *point);
    Play::Tap(*point);
    Play::Wait(random_.Float(0.3f, 1.2f));
    return true;
}

void Rascal::GoOnErrand() {
    tell_("goes on an errand");
    // Buttons out of reach are skipped, so an errand can start halfway: with the level window
    // open, only its start button is pressed.
    for (const char* button : *random_.Pick(Errands)) Press(button);
}

void Rascal::UseTheBar() {
    const auto [counter, way] = *random_.Pick(WaysFromTheBar);
    // Stops at the first button that cannot be reached.
    if (Press(counter) && Press(way) && Chance(0.5f)) Press("m_startBtn");
}

// Results and choices are rare, and the sensible player would close them at once.
void Rascal::PlayOn() {
    // The sensible player makes touches of its own, which a resting finger would disturb.
    LetGo();
    tell_("comes to its senses for a moment");
    const bool endsLevel = Sight::FrontScreen() == "MatchMediator" && Chance(0.3f);
    for (int steps = endsLevel ? StepsOfALevel : random_.Range(3, 16); steps > 0; --steps) {
        sensible_.Step();
        const std::string front = Sight::FrontScreen();
        // Leaves the offer of more steps open for the rascal to deal with.
        if (endsLevel && front == "MatchBuyStepsMediator") return;
        // Asked after each step, before the next one can close the screen.
        if ((front == "MatchResultMediator" || front == "TaskChooseMediator") && Chance(0.3f)) return UseTheBar();
    }
}

}  // namespace Game
