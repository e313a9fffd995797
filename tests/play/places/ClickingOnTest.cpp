#include "core/events/EventCenter.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Shopping.h"
#include "support/driver/Tasks.h"
#include "support/driver/Travel.h"
#include "support/journey/Sight.h"
#include "support/robot/Board.h"
#include "support/robot/BoardPicture.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerResourceInfo.h"

namespace Game {
namespace {

int Gold() {
    return PlayerResourceInfo::GetResource(ResourceType::Gold);
}

void EnterGarden() {
    Travel::ThroughLogin();
    Raise(GameEventType::MainView_AddUserResource, ResourceType::Gold, 5000);
    Play::Wait(2);
}

void MakeTheLastMove() {
    constexpr int LevelWithClothes = 12;
    EnterGarden();
    PlayerMatchInfo::SetCurrentLevelIDByGM(LevelWithClothes);
    Travel::ToMatch(BoardPicture{.pieces = {"bb~b~", "~~~~~", "~~~~~", "~~~~~", "rr~r~"}, .steps = 1}.Level());
    Play::Wait(0.5);
    Board::Swipe({0, 3}, {0, 2});
}

void TalkWithRowan() {
    constexpr int ThankRowan = 3020112;
    Travel::ToTask(ThankRowan);
    Tasks::Start(ThankRowan);
}

void AskToLeave() {
    MakeTheLastMove();
    Play::WaitFor("MatchBuyStepsMediator");
    Play::Wait(1);
    Play::Press("m_closeBtn");
    Play::Wait(1);
}

void SpinTheWheel() {
    EnterGarden();
    Play::Press("m_btnGoldRaffle");
    Play::Wait(1);
    Play::Press("m_btn_raffle");
}

void LookAtTools() {
    EnterGarden();
    Shopping::Open();
    Play::Press("btn_props");
    Play::Wait(1);
}

void BuyATool() {
    LookAtTools();
    const Vec2 cardAndOk{1115, 731};
    Play::Tap(cardAndOk);
    Play::Wait(1);
    Play::Tap(cardAndOk);
}

struct Temptation {
    const char* name;
    void (*reach)();
    /// Where the player clicks on, or swipes, and what comes up there.
    Vec2 place, swipe;
    const char* pays;
    int price;
};

void PrintTo(const Temptation& temptation, std::ostream* out) {
    *out << temptation.name;
}

const Temptation Temptations[] = {
    {"TheTalkWithRowan", TalkWithRowan, {960, 934}, {}, "m_chooseList", 100},
    {"OutOfMoves", MakeTheLastMove, {1170, 690}, {75, 0}, "m_buyStepsBtn/m_buyStepsBtn", 450},
    {"LeaveItBehind", AskToLeave, {1150, 690}, {}, "m_buyStepsBtn/m_buyStepsBtn", 450},
    {"LuckyDraw", SpinTheWheel, {1387, 908}, {}, "m_btn_raffle", 200},
    {"Shop", BuyATool, {1115, 731}, {}, "btn_confirm", 450},
};

class ClickingOn : public EngineTest, public testing::WithParamInterface<Temptation> {};

TEST_P(ClickingOn, PaysForNothingAndAPressThatIsMeantDoes) {
    const auto& [name, reach, place, swipe, pays, price] = GetParam();
    Play::StartGame();
    reach();
    const int gold = Gold();
    // Every half second, and for a moment longer than the player needs to notice.
    for (int clicks = 0, unnoticed = 0; clicks < 60 && unnoticed < 3; ++clicks, unnoticed += Sight::CanReach(pays)) {
        Play::Drag(place, place + swipe, 0.1);
        Play::Wait(0.4);
    }
    EXPECT_EQ(Gold(), gold);
    ASSERT_TRUE(Sight::CanReach(pays));
    Play::Wait(0.8);
    Play::Tap(place);
    EXPECT_EQ(Gold(), gold - price);
}
INSTANTIATE_TEST_SUITE_P(Each, ClickingOn, testing::ValuesIn(Temptations),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
}  // namespace Game
