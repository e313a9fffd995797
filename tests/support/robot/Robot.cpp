/*
 * Plays a level in a loop: wait for a quiet board that offers a move, look at it, choose, touch.
 * The game answers through events, and their handlers keep score_ and isPopupOpen_ up to date
 * while the waits run. PlayMoves ends with the level's last move, WaitForPopup goes on through the
 * finale, and PlayLevel joins the two. The static methods carry the robot between garden and
 * board.
 */
#include "support/robot/Robot.h"

#include <algorithm>
#include <stdexcept>

#include "core/module/Facade.h"
#include "engine/base/Clock.h"
#include "engine/ui/Component.h"
#include "match/MatchInput.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "match/board/MatchContext.h"
#include "match/level/MatchMediator.h"
#include "match/specials/boosters/MatchPropController.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"
#include "support/driver/Tutorial.h"
#include "support/robot/Board.h"
#include "support/robot/Foresight.h"

namespace Game {
namespace {

/// A match that has fallen together is found a moment after its pieces have landed.
constexpr double Glance = 0.1;
// Buttons of a popup are pressed only after this pause for its opening.
constexpr double PopupOpening = 0.35;
/// A blast under way may take the pieces of a move, but not again and again.
constexpr int MostRefusals = 5;

/// Becomes true when something has held for a while without a break. Tell it once in every frame.
class Steady {
public:
    explicit Steady(double seconds) : needed_(Clock::FramesIn(seconds)) {}
    // One frame that does not hold puts the count back to 0. Once reached, the answer stays true
    // until such a break.
    bool operator()(bool holds) { return (frames_ = holds ? frames_ + 1 : 0) >= needed_; }

private:
    std::int64_t needed_, frames_ = 0;
};

const MatchOperationController& Flow() {
    return MatchOperationController::Instance();
}

/// Rows of a list have no names of their own, but their panel knows them as a tutorial would ask for them.
void TapIn(const char* panel, const std::string& row) {
    // An absent panel and an absent row end in the same error.
    const auto open = Facade::Instance().RetrieveMediator(panel).As<FairyBase>();
    const Ref<UI::Widget> widget = open ? open->GetUIWidgetByName(row) : nullptr;
    if (!widget) throw std::runtime_error(row + " is not on screen");
    Play::Tap(widget->LocalToGlobal(widget->Size() / 2));
}

}  // namespace

// The complement keeps this stream apart from one that a caller seeds with the plain number.
Robot::Robot(std::uint64_t seed, Mind mind) : random_(~seed), mind_(mind) {
    using Event = GameEventType;
    subscriptions_.Add(Event::Match_DeleteStepsLimit, Bind(this, &Robot::OnStepUsed));
    subscriptions_.Add(Event::Match_UpdateTargetLeft, Bind(this, &Robot::OnTargetCollected));
    subscriptions_.Add(Event::Match_PlayYurbelImmortalAnim, Bind(this, &Robot::OnMascot));
    subscriptions_.Add(Event::Match_BuildMatchResultMediator, Bind(this, &Robot::OnPopup));
    subscriptions_.Add(Event::Match_BuildMatchBuyStepsMediator, Bind(this, &Robot::OnPopup));
}

Robot::~Robot() {
    // The handlers are bound to this object, so they must not outlive it.
    subscriptions_.RemoveAll();
}

Robot::Score Robot::PlayLevel() {
    PlayMoves();
    // When PlayMoves stopped at MostMoves the level is still running and no popup will come, so
    // the score is returned as it stands.
    return Flow().HasInstanceCompleted ? WaitForPopup() : score_;
}

Robot::Score Robot::PlayMoves() {
    // A popup from before the steps were bought must not end the last wait below.
    isPopupOpen_ = false;
    Tutorial::Follow();
    for (int refusals = 0, movesBefore = -1; WaitForTurn() && score_.moves < MostMoves;) {
        const BoardView view = BoardView::Look();
        // Choose is empty only without valid moves, and WaitForTurn has just seen that there is
        // one.
        const Move move = *Choose(view);
        // A move that was taken raises score_.moves. If the count stays at 7, the first look at 7
        // gives 0 refusals, the next ones 1, 2 and so on, and the fifth throws. The start at -1
        // keeps the first look from counting.
        refusals = std::exchange(movesBefore, score_.moves) == score_.moves ? refusals + 1 : 0;
        if (refusals == MostRefusals) throw std::runtime_error("The board refuses the move " + move.Text());
        if (onMove) onMove(view, move);
        Make(move);
    }
    // The last step's cascade may still meet the targets.
    if (Flow().HasInstanceCompleted) {
        // Either a pass or the popup settles the result, whichever comes first.
        Play::WaitUntil("the last move to end", [&] { return score_.passed || isPopupOpen_; }, Patience);
    }
    return score_;
}

Robot::Score Robot::WaitForPopup() {
    // With more steps left than pieces to turn into specials, the finale waits for the player.
    Steady waits(2);
    const auto isOpen = [&] {
        const bool hasStepsToSpare = Flow().PassInstanceAnimationState == PassAnimationState::PlayingAnimation &&
                                     MatchProxy::Find()->CurrentLeftSteps() > 0;
        // The timer stands first in the condition so that it is told in every frame. The mask is
        // pressed once at most.
        if (waits(hasStepsToSpare && Flow().IsChessboardIdle() && Flow().IsBoardQuiet()) && !score_.skipped) {
            score_.skipped = true;
            Play::Press("continueMaskBg");
        }
        return isPopupOpen_;
    };
    Play::WaitUntil("the popup at the level's end", isOpen, 2 * Patience);
    // Gold is read only after a pass; otherwise it stays 0.
    if (score_.passed) score_.gold = MatchProxy::Find()->Rewards().GoldOfLastPass();
    return score_;
}

bool Robot::WaitForTurn() {
    Steady rests(Glance);
    const auto isTurn = [&] {
        if (Flow().HasInstanceCompleted) return true;
        if (!rests(IsBoardAtRest() && TakesTouches())) return false;
        // The board is at rest but offers nothing. Starting the count again means the moves are
        // worked out once in each Glance, not in every frame, while a reshuffle is awaited.
        rests(false);
        return !ValidMoves(BoardView::Look()).empty();
    };
    Play::WaitUntil("a quiet board with a move", isTurn, Patience);
    return !Flow().HasInstanceCompleted;
}

std::optional<Move> Robot::Choose(const BoardView& view) {
    const std::vector<Move> moves = ValidMoves(view);
    if (moves.empty()) return {};
    // A casual mind becomes attentive or careless here, by the number of moves made so far.
    const Mind mind = mind_ == Mind::Casual ? CasualMindAfter(score_.moves) : mind_;
    if (mind == Mind::Careless) return *random_.Pick(moves);

    const Wishes wishes(view);
    std::vector<float> worths;
    // The noise settles ties and close calls. A move worth 3.0 can beat one worth 3.4, but not one
    // worth 3.6.
    for (const Move move : moves) worths.push_back(WorthOf(move, view, wishes) + random_.Float(0, 0.5f));
    return moves[std::ranges::max_element(worths) - worths.begin()];
}

void Robot::StartLevel(std::initializer_list<int> helpers) {
    Play::WaitFor("m_levelBtn");
    Play::Wait(1);
    Travel::CloseWishPanel();
    Play::Press("m_levelBtn");
    Play::Wait(1);
    // A tutorial leads into the level by its own steps, so the helpers asked for are not tapped
    // then.
    if (Tutorial::Step() != 0) {
        Tutorial::Follow();
    } else {
        for (const int place : helpers) TapIn("MatchInfoMediator", "PropItem_" + std::to_string(place));
        Play::Press("m_startBtn");
    }
    Travel::WaitForDoors();
}

void Robot::GoHome() {
    Play::WaitFor("tapHint");
    Play::Press("m_clickAreaGraph");
    Travel::WaitForDoors();
}

void Robot::Make(Move move) {
    move.IsDoubleTap() ? Board::DoubleTap(move.from) : Board::Swipe(move.from, move.to);
}

bool Robot::UseBooster(int place, Cell cell) {
    TapIn(MatchMediator::NAME, "HelpfulPropItem_" + std::to_string(place));
    // Without a booster in hand, the tap below would be an ordinary touch on the board.
    if (!MatchPropController::CheckIsUseMatchProp()) return false;
    Play::WaitUntil("the board to take touches", [] { return !MatchInput::Instance()->IsLockMatchCamera; });
    Board::Tap(cell);
    // True means that the cell was tapped, not that the booster accepted it.
    return true;
}

void Robot::BuySteps() {
    Play::Wait(PopupOpening);
    Play::Press("m_buyStepsBtn/m_buyStepsBtn");
    // A sale puts the level back into play, so one that still counts as completed has sold
    // nothing.
    if (Flow().HasInstanceCompleted) throw std::runtime_error("No steps were sold");
    isPopupOpen_ = false;
}

bool Robot::Leave() {
    // The popup asks twice, the second time perhaps with another button.
    for (const char* button : {"m_settingBtn", "m_exitBtn", "m_exitBtn", "m_exitBtn"}) {
        const char* shown = Play::Find("m_clothRewardExitBtn") ? "m_clothRewardExitBtn" : button;
        Play::AwaitHearing(Play::Find(shown));
        // The level may end between two presses, and its own popup then takes over.
        if (score_.passed || isPopupOpen_) return false;
        Play::Press(shown);
        if (!Flow().IsExitingMatchInstance) Play::Wait(PopupOpening);
    }
    if (!Flow().IsExitingMatchInstance) return false;
    Travel::WaitForDoors();
    return true;
}

bool Robot::IsBoardAtRest() {
    const auto awaitsLeaf = [](Cell cell) {
        const auto grid = MatchContext::Instance().Grids().GetGridComponent(cell);
        return grid && grid->BeProtected;
    };
    // A quiet flow is not enough: a grid that is still BeProtected also counts as unrest.
    return Flow().IsBoardQuiet() && std::ranges::none_of(AllCells, awaitsLeaf);
}

bool Robot::TakesTouches() {
    return !Flow().IsLockPlayerInput() && !MatchInput::Instance()->IsLockMatchCamera;
}

// The step of the move that passes may be booked after its last target.
void Robot::OnStepUsed() {
    // Once the pass animation has begun, steps are used up by the finale and are not the robot's
    // moves.
    if (Flow().PassInstanceAnimationState != PassAnimationState::DontPlayAnimation) return;
    ++score_.moves;
    // If OnTargetCollected read 5 steps before this one was booked, the score is put right to 4
    // here.
    if (score_.passed) score_.stepsLeft = MatchProxy::Find()->CurrentLeftSteps();
}

void Robot::OnTargetCollected(int /*id*/, int /*left*/) {
    const Ref<MatchProxy> level = MatchProxy::Find();
    // Worked out anew for each target, so it turns true with the last one collected.
    score_.passed = level->GetUncollectedTargetElements().empty();
    if (score_.passed) score_.stepsLeft = level->CurrentLeftSteps();
}

void Robot::OnMascot(ImmortalAnimState state) {
    // Adds 1 for a Reset and 0 for the other states.
    score_.reshuffles += state == ImmortalAnimState::Reset;
}

}  // namespace Game
