/*
 * Decides what the player does on each screen when no goal has a say. Handle finds the screen's
 * row in one table and either runs the row's handler or taps the first of its ways that can be
 * reached. Handlers serve screens that need a choice, such as a board, a style or a level's
 * result, and they draw on the player's habits, memory and ledger. None of them checks that the
 * screen has closed: the player looks again at its next step and, if need be, comes back here.
 */
#include "support/journey/Screens.h"

#include <fmt/core.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/app/Screen.h"
#include "engine/ui/Ui.h"
#include "match/MatchOperationController.h"
#include "match/MatchProxy.h"
#include "support/driver/Play.h"
#include "support/driver/Tutorial.h"
#include "support/journey/Ledger.h"
#include "support/journey/Player.h"
#include "support/journey/Sight.h"
#include "support/robot/Robot.h"
#include "task/TaskProxy.h"
#include "task/model/OpenTasks.h"
#include "userdata/PlayerMatchInfo.h"

namespace Game::Screens {
namespace {

using Sight::Tap;
using Sight::TapRow;

// A handler takes the place of the ways. A row with neither is a screen on which the player just
// waits.
struct Row {
    std::string_view name;
    /// The first of these that can be reached is tapped.
    std::vector<std::string_view> ways = {};
    /// For a screen that asks for more than that.
    void (*handle)(Player&) = nullptr;
};

// For windows that are closed by a touch outside them. On a screen of 1000 by 2000 the point is
// (160, 1980). Unlike Sight's Tap, this does not ask first what lies there.
void TapBeside(Player&) {
    Play::Tap(Screen::Size() * Vec2{0.16f, 0.99f});
}

void FollowStory(Player& player) {
    if (!player.habits.readsStories) return void(Tap("m_skipBtn"));
    // Some four words a second.
    Play::Wait(Play::Find("m_bottomView") ? 2.5 : 0);
    Tap("m_bgBtn");
}

void GiveName(Player& player) {
    // The coin is tossed first, so half of the players go straight to the random name. One that
    // wants to type but cannot reach the field gets a random name too.
    if (player.OneIn(2) && Tap("inputLabel")) {
        Play::Type(Play::IsEnglish() ? "Robin" : "小满");
    } else {
        Tap("randomButton");
    }
    Tap("confirmButton");
}

/// The second style costs gold. One that is too dear leaves OK grey, and the next try may take the first.
void ChooseStyle(Player& player) {
    const int task = TaskProxy::Find()->CurrentTaskID();
    const bool isAskedFor = OpenTasks::HeldPrice(task) != nullptr;
    if (!isAskedFor || !Play::Find("m_okBtn")) return void(Tap("m_cancelBtn"));
    // The memory has room for 1000 tasks, so ids are folded: task 1234 uses bit 234, and would
    // share it with task 234. The bit is set by the outcome of the tap, so a cancel button that
    // could not be reached is tried again at a later step.
    if (player.habits.cancelsStyles && !player.memory.cancelledTasks[task % 1000]) {
        TapRow("m_buildingLst", 1);
        player.memory.cancelledTasks[task % 1000] = Tap("m_cancelBtn");
        return;
    }
    // The row is drawn afresh at each try. After a second style that is too dear, two tries in
    // three go to the first, so the player does not get stuck here.
    if (TapRow("m_buildingLst", player.OneIn(3) ? 1 : 0)) Tap("m_okBtn");
}

/// A piece that has been paid for must get a look, and the first is free.
void LeaveLooks(Player&) {
    // Where the window can be cancelled, that is enough. Otherwise a look has to be picked before
    // it is submitted, and both happen in the same step.
    if (!Tap("m_btnCancel") && TapRow("m_optionList", 0)) Tap("m_btnSubmit");
}

void ChooseThanks(Player& player) {
    // The first option stands in when the list has fewer rows than the habit asks for, or when
    // that row is covered.
    if (!TapRow("m_chooseList", player.habits.thanks)) TapRow("m_chooseList", 0);
}

bool BoardRests() {
    return Sight::FrontScreen() == "MatchMediator" && Robot::IsBoardAtRest();
}

/// A look at a lost board ends with a tap, and so does a finale that has more steps left than pieces to use.
void SeeLevelOut(const Player& player) {
    // Gives 0 unless the finale is playing and the board has come to rest, so 0 also stands for a
    // board that still moves.
    const auto stepsToSpare = [] {
        const auto finale = MatchOperationController::Instance().PassInstanceAnimationState;
        return finale == PassAnimationState::PlayingAnimation && BoardRests() ? MatchProxy::Find()->CurrentLeftSteps()
                                                                              : 0;
    };
    // A finale that goes on by itself is left alone. If 5 steps are left and 2 seconds later there
    // are 4, it is still at work; if there are still 5, it has run out of pieces and waits for the
    // tap. A lost level, or a player who skips finales, goes straight to the tap.
    if (!player.habits.skipsFinales && MatchProxy::Find()->IsPassCurrentInstance()) {
        const int steps = stepsToSpare();
        if (steps == 0) return;
        Play::Wait(2);
        if (stepsToSpare() != steps) return;
    }
    Tap("continueMaskBg");
}

/// Two neighbours that make no match; none on a board of specials and obstacles.
std::optional<Move> SwapInVain(const BoardView& board) {
    const std::vector<Move> valid = ValidMoves(board);
    for (const Cell from : AllCells) {
        const Move move{from, {from.row, from.col + 1}};
        const auto isPlain = [&](Cell cell) { return board[cell].piece.canSwap && !IsSpecial(board.KindAt(cell)); };
        // The list may hold a pair in either direction, so both are looked up: a swap of columns 4
        // and 5 may stand there as 4 to 5 or as 5 to 4.
        const bool isValid = std::ranges::count(valid, move) + std::ranges::count(valid, Move{move.to, from}) > 0;
        if (isPlain(from) && isPlain(move.to) && !isValid) return move;
    }
    return {};
}

void PlayBoard(Player& player) {
    // This comes before the checks for rest, since a finished board has to be seen out even while
    // its finale still moves.
    if (MatchOperationController::Instance().HasInstanceCompleted) return SeeLevelOut(player);
    if (Tutorial::Step() != 0) return;
    if (Sight::CanReach("m_exitBtn") && Tap("m_settingBtn")) return Play::Wait(0.4);  // their row may cover cells
    if (!BoardRests()) return;
    Play::Wait(0.1);  // a match that has fallen together is found a moment later
    if (!BoardRests() || !Robot::TakesTouches()) return;
    if (player.habits.misjudges && player.OneIn(10)) {
        if (const auto move = SwapInVain(BoardView::Look())) {
            ++player.memory.refusedSwaps;
            return Robot::Make(*move);
        }
    }
    const auto mind = player.habits.isCasual ? Robot::CasualMindAfter(player.memory.moves) : Robot::Mind::Attentive;
    // The robot's seed comes from the player's memory, which can pass to another process, so the
    // draws go on from there after a restart. When no move is found, nothing is counted, and the
    // next step tries again.
    if (const auto move = Robot(player.memory.random.Next(), mind).Choose(BoardView::Look())) {
        ++player.memory.moves;
        Robot::Make(*move);
    }
}

void TakeResult(Player& player) {
    constexpr int FirstLevelWithAnAd = 6;
    if (!Play::Find("MatchResultMediator/tapHint")) return;
    // Asks for an ad from level 7 on, and just until the ledger has noted one. If the button
    // cannot be reached, the result is closed as usual.
    const bool wantsAd = player.habits.runsErrands && player.ledger.Count(Ledger::Deed::Ad) == 0 &&
                         PlayerMatchInfo::CurrentLevelId() > FirstLevelWithAnAd;
    if (!wantsAd || !Tap("m_advertisementBtn")) Tap("m_clickAreaGraph");
}

// A row's place in the table is its index, and the player's memory keeps the screens it has seen
// by that index. So processes that share a memory need the same order, and the table must stay
// within the memory's 128 bits.
const std::vector<Row>& Table() {
    static const std::vector<Row> rows = {
        // These go by themselves.
        {Sight::Garden},
        {"MatchLoadingMediator"},
        {"RequestTipsWindow"},
        {"AdCard"},
        {"TaskMediator"},

        {"LoginViewMediator", {"btn_startGame"}},
        {"UpdateTipWindow", {"btn_cancel"}},
        {Sight::Finger, {}, [](Player&) { Tutorial::Imitate(); }},
        {"StoryMediator", {}, FollowStory},

        {"m_taskWnd", {"frame/closeButton"}},
        {"NamedWindow", {}, GiveName},
        {"BuildingMediator", {}, ChooseStyle},
        {"TaskChooseMediator", {}, ChooseThanks},
        {"AreaUnlockMediator", {"AreaUnlockMediator"}},
        {"RewardMediator", {"m_continueBtn"}},
        {"GivePowerWindow", {"GivePowerWindow/mask"}},
        {"RewardWindow", {"RewardWindow"}},
        {"ClothesGetWindow", {"ClothesGetWindow/btn_back"}},

        {"MatchInfoMediator", {"m_closeBtn"}},
        {"WinStreakDescWindow", {"m_closeBtn"}},
        {"MatchMediator", {}, PlayBoard},
        {"MatchPropMediator", {}, TapBeside},
        {"MatchExitMediator", {"m_clothRewardcancelBtn", "m_cancelBtn"}},
        {"MatchBuyStepsMediator", {"m_clothRewardExitBtn", "m_closeBtn"}},
        {"MatchResultMediator", {}, TakeResult},

        {"MainMenuWindow", {"mask_bg"}},
        {"SettingsWindow", {"closeButton"}},
        {"SetLanguageWindow", {"closeButton"}},
        {"BindPhoneWindow", {"closeButton"}},
        {"ContactServiceWindow", {"closeButton"}},
        {"MessageTipsPanel", {"btn_abort", "closeButton", "btn_confirm"}},
        {"EvaluateWindow", {"m_closeBtn"}},
        {"AdYurbelWindow", {"closeButton"}},
        {"AvatarWindow", {"closeButton"}},
        {"BackpackMediator", {"closeButton"}},
        {"SceneSwitchLoadingWindow", {}, TapBeside},
        {"MemoriesMediator", {"closeButton", "MemoriesMediator"}},
        {"CharacterFileMediator", {"closeButton", "m_closeBtn", "m_comMask"}},

        {"UserAssetsInfoWindow", {"closeButton"}},
        {"AssetExchangeWindow", {"btn_close"}},
        {"EnergyAlertWindow", {"closeButton", "m_mask"}},
        {"CommonBuyPropWindow", {"closeButton"}},
        {"ShopMediator", {"closeButton"}},
        {"ShopGiftMediator", {"closeButton"}},
        {"IPAAlertWindow", {"m_okBtn"}},
        {"TestPurchaseBox", {"cancel"}},
        {"RaffleMediator", {"m_modellayer"}},
        {"RaffleGoldMediator", {"RaffleGoldMediator/m_mask"}},
        {"RoomStoreMediator", {"RoomStoreMediator/btn_Close"}},
        {"ScenePackageMediator", {"closeButton"}},

        {"FurnishMediator", {"m_btnback"}},
        {"FurnishOptionMediator", {}, LeaveLooks},
        {"BuyFurnitureWindow", {"closeButton"}},
        {"FurnishRewardWindow", {"FurnishRewardWindow/m_clickMask"}},
        {"FurnishTipsWindow", {"closeButton"}},
        {"FreeVoucherWindow", {"closeButton"}},
        {"ScreenShotWindow", {"closeButton"}},
        {"RoomTaskMediator", {"btn_Close"}},
        {"PlantIntroWindow", {"closeButton"}},
        {"PlantMediator", {"btn_back"}},
        {"FieldIntroWindow", {"m_closeBtn"}},
        {"FrenzyIntroWindow", {"closeButton"}},

        {"ClothesChangeMediator", {"btn_Close"}},
        {"GetClotheWayWinodw", {"btn_close"}},
        {"ClothesCollectionMediator", {"closeButton", "btn_back"}},
        {"ClothesCollectRewardWinodw", {}, TapBeside},
    };
    return rows;
}

}  // namespace

std::vector<std::string_view> Names() {
    std::vector<std::string_view> names;
    for (const Row& row : Table()) names.push_back(row.name);
    return names;
}

int IndexOf(std::string_view screen) {
    const auto row = std::ranges::find(Table(), screen, &Row::name);
    if (row == Table().end()) throw std::runtime_error(fmt::format("The player does not know the screen {}", screen));
    return static_cast<int>(row - Table().begin());
}

void Handle(std::string_view screen, Player& player) {
    const Row& row = Table()[IndexOf(screen)];
    if (row.handle) return row.handle(player);
    // The order is a preference: the exit window of a level tries the cancel button of its clothes
    // reward first, then the plain one. If none can be reached, nothing is touched.
    for (const std::string_view way : row.ways) {
        if (Tap(way)) return;
    }
}

}  // namespace Game::Screens
