/*
 * Checks what the furnishing panel shows and when: markers, cards, progress, the idle prompt,
 * photos and ads, and what remains once it closes. Pieces arrive either by purchase through the
 * windows or by Place, which raises the placing event directly and so skips the payment. Many
 * checks are bound to the pauses before them, because appearing, the next batch and the prompt
 * each take their time. Expected values come largely from the room's model and the configuration
 * tables, so they follow changes there.
 */
#include "RoomsFixture.h"
#include "config/FurnishTables.h"
#include "core/audio/AudioManager.h"
#include "core/module/Facade.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "engine/io/PictureFolder.h"
#include "engine/render/Pixels.h"
#include "engine/scene/CameraStack.h"
#include "services/ADProxy.h"
#include "support/EditRow.h"
#include "support/driver/Census.h"
#include "support/driver/Garden.h"
#include "support/driver/StandIns.h"
#include "support/driver/Tasks.h"
#include "support/driver/Tutorial.h"
#include "userdata/PlayerMatchInfo.h"
#include "userdata/PlayerTaskInfo.h"
#include "world/CameraController.h"

namespace Game {
namespace {

using namespace testing;
using Rooms::Living;

class RoomsPanel : public RoomsFixture {
protected:
    static bool Plays(const char* music) { return AudioManager::Instance().GetPlayer(music).isPlaying(); }
    /// The pieces of the current batch that are still to be placed, by id.
    static std::vector<int> Offered() {
        // A copy, so sorting does not disturb the model's own order; sorted ids can be compared
        // directly with Markers().
        std::vector<int> pieces = *Rooms::Model(Living)->CurrentBatchFurnitrues;
        std::ranges::sort(pieces);
        return pieces;
    }
    /// Without the extra.
    static size_t Total() { return Rooms::Model(Living)->RoomFurnitureConfigs.size() - 1; }
    // With twelve configured pieces, one of them the extra, ProgressOf(5) gives "5/11".
    static std::string ProgressOf(size_t pieces) { return fmt::format("{}/{}", pieces, Total()); }
    // The look is given by its id, which for these pieces is the piece's id times ten plus the
    // style.
    static void Place(int piece, int look) { Raise(Event::Furnish_StartPlaceFurniture, Living, piece, look); }

    /// Waits for the idle prompt; -1 when it has not come in 20 seconds.
    static double SecondsUntilPrompt(Vec2* place = nullptr) {
        // Ends the listening on return, so that a late prompt cannot write to the local variable.
        Scope listening;
        std::optional<Vec3> at;
        EventCenter::Instance().AddEventListener(Event::BeginnerTutroial_BuildOperationPrompt,
                                                 Bind(listening, [&](Vec3 point) { at = point; }));
        const double start = Clock::GameTime();
        while (!at && Clock::GameTime() - start < 20) Play::Frames();
        // The caller's place stays untouched when no prompt has come.
        if (at && place) *place = at->XY();
        return at ? Clock::GameTime() - start : -1;
    }
    // The corner is converted to root coordinates; width and height are the widget's own.
    static Rect OnRoot(const Engine::Ref<UI::Widget>& widget) {
        const Vec2 corner = widget->LocalToRoot({});
        return {corner.x, corner.y, widget->Width(), widget->Height()};
    }
};

// Three pieces fulfil the task: one placed under the tutorial's guidance at no cost, then the rug
// and the table.
TEST_F(RoomsPanel, TheFirstVisitLeadsFromTheTaskThroughTheTutorialToItsEnd) {
    constexpr int ThreePieces = 3020106;
    Tutorial::SwitchOn();
    Tasks::Start(ThreePieces);
    Play::WaitFor("FurnishMediator");
    EXPECT_THAT(Markers(), IsEmpty());
    Tutorial::Follow();
    Rooms::Choose(1);
    EXPECT_EQ(Diamonds(), 1000);
    EXPECT_EQ(Tutorial::WaitForStep(), 9011201);
    // Waits the full 20 seconds to show that the idle prompt stays away while a tutorial step is
    // active.
    EXPECT_EQ(SecondsUntilPrompt(), -1) << "it would take the step's place";
    Tutorial::Follow();
    Rooms::Buy(Rug);
    Play::Wait(5);
    EXPECT_EQ(Tutorial::Step(), 0);
    // Two pieces are placed so far, one fewer than the task wants.
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), Not(Contains(ThreePieces)));
    Rooms::Buy(Table);
    Play::Wait(5);
    // The first press leaves furnish mode, the second the room.
    PressInTurn({"m_btnback", "m_btnback"});
    EXPECT_THAT(PlayerTaskInfo::FinishedTaskIdList(), Contains(ThreePieces));
    Play::Wait(3);
    Tasks::OpenWindow();
    // Finishing the task must bring up the card of the one that it triggers.
    EXPECT_TRUE(Tasks::Card(TaskCfgManager::Instance().GetConfigByID(ThreePieces)->triggerTaskLst.front()));

    KillAndStart();
    Raise(Event::Furnish_BuildFurnishMediator, FurnishShowType::FurnishModel);
    // None of the three placed pieces may be offered again after the restart, while the curtains,
    // never bought, still are.
    EXPECT_THAT(Markers(), AllOf(Contains(Curtains), Not(Contains(AnyOf(Rug, Table, Sofa)))));
}

TEST_F(RoomsPanel, EachPieceHasOneMarkerAndOneCardIsOpen) {
    Furnish(2);
    // Asks for a panel that is already open; the markers must not double.
    Raise(Event::Furnish_BuildFurnishMediator, FurnishShowType::FurnishModel);
    EXPECT_EQ(Markers(), Offered());
    // Opening the curtains' card has to close the sofa's.
    PressInTurn({Rooms::Marker(Sofa) + "/m_btnbrush", Rooms::Marker(Curtains) + "/m_btnbrush"});
    EXPECT_TRUE(Play::Find(Rooms::Marker(Curtains) + "/m_infoBtn") && !Play::Find(Rooms::Marker(Sofa) + "/m_infoBtn"));

    // Offered() is evaluated once, before the loop, so the batch may change while its pieces are
    // placed.
    for (const int piece : Offered()) Place(piece, piece * 10 + 1);
    // The next batch must not show its markers at 0.9 seconds but must have done so by 1.1.
    Play::Wait(0.9);
    EXPECT_THAT(Markers(), IsEmpty());
    Play::Wait(0.2);
    EXPECT_THAT(Markers(), IsSupersetOf({Lamp, Bookcase}));
    EXPECT_EQ(Markers(), Offered());

    // The last piece of a batch, which arrives when the player has left furnish mode.
    for (const int piece : Offered()) {
        if (piece != Lamp) Rooms::Buy(piece);
    }
    Rooms::Pay(Lamp);
    // Leaves furnish mode while the lamp is still on its way. The next batch is then due, but its
    // markers have to wait until the mode is entered again.
    Play::Press("m_btnback");
    Play::Wait(6);
    EXPECT_THAT(Markers(), IsEmpty());
    PressInTurn({"m_btnfurnish"});
    EXPECT_EQ(Markers(), Offered());
}

TEST_F(RoomsPanel, ADoubleClickOnABrushOrExitCountsOnce) {
    Furnish(0);
    const auto click = [](const std::string& button, void (*tap)(Vec2)) {
        // Looked up once, so both taps hit the same spot even if the first one changes the screen.
        const auto widget = Play::Find(button);
        tap(widget->LocalToGlobal(widget->Size() / 2));
        Play::Wait(1);
    };
    // Even taps 0.7 seconds apart are to count as one.
    const auto slowDoubleTap = [](Vec2 place) {
        Play::Tap(place);
        Play::Wait(0.7);
        Play::Tap(place);
    };
    bool opens = false;
    // The plus turns the lambda into a function pointer, giving the list a single type. Each pair
    // must flip the card: open, closed, open. Counted as two taps, a pair would leave it as it
    // was.
    for (void (*const tap)(Vec2) : {Play::DoubleTap, Play::DoubleTap, +slowDoubleTap}) {
        click(Rooms::Marker(Table) + "/m_btnbrush", tap);
        opens = !opens;
        EXPECT_EQ(static_cast<bool>(Play::Find("m_infoBtn")), opens);
    }
    // A second tap that counted would close the room as well as furnish mode.
    click("m_btnback", Play::DoubleTap);
    EXPECT_TRUE(Play::Find("m_btnfurnish")) << "the room stays";
    click("m_btnback", Play::Tap);
    EXPECT_FALSE(Play::Find("FurnishMediator"));
}

TEST_F(RoomsPanel, NoMarkerCoversAnotherAndEachFramesItsPiece) {
    for (const int roomId : {Living, Rooms::Bedroom, Rooms::Kitchen}) {
        // Goes through the room batch by batch: check the markers, leave, furnish as many pieces
        // as were offered, and stop when nothing is left.
        while (const size_t count = Rooms::Model(roomId)->CurrentBatchFurnitrues->size()) {
            Rooms::EnterToFurnish();
            std::vector<Vec2> brushes;
            for (const int piece : Markers()) {
                SCOPED_TRACE(piece);
                const auto marker = Play::Find(Rooms::Marker(piece)).As<UI::Component>();
                // Each marker is compared with those before it, which covers every pair once.
                for (const Vec2 other : brushes) EXPECT_GT((marker->Position() - other).Length(), 112);
                brushes.push_back(marker->Position());
                const Rect card = OnRoot(marker->Child("m_infoBtn"));
                EXPECT_TRUE(card.x >= 0 && card.x + card.width <= 1920 && card.y + card.height <= 1080);
                // Takes the piece from the world through the camera into the coordinates of the
                // interface, where the centre of its frame must lie within one unit.
                const Vec2 middle =
                    UI::ScreenToGlobal(CameraStack::UICamera()->WorldToScreen(Rooms::Piece(piece)->Position()));
                EXPECT_LT((OnRoot(marker->Child("m_areaFrame")).Centre() - middle).Length(), 1);
            }
            EXPECT_EQ(brushes.size(), count);
            Leave();
            Rooms::Prepare(roomId, static_cast<int>(count));
        }
    }
}

TEST_F(RoomsPanel, EveryWayOfAppearingEndsWithAWholePieceAtItsPlace) {
    // Gives the lamp another way of appearing than its row has, so that this one is tested too.
    EditRow<RoomFurnitureCfgManager>(Lamp, [](auto& row) { row.showType = 0; });
    Furnish(0);
    // Taken before anything moves, to tell later whether the table has come back exactly.
    const Vec3 rest = Rooms::Piece(Table)->LocalPosition();
    Note(Event::Furnish_ShowFurnitureAnimaComplete);
    for (const int piece : {Rug, Table, Lamp}) {
        Place(piece, piece * 10 + 1);
        EXPECT_THAT(Shown(piece), HasSubstr("_1")) << piece;
    }
    // The table starts 0.3 above its place and sinks down to it.
    EXPECT_NEAR(Rooms::Piece(Table)->LocalPosition().y, rest.y + 0.3, 1e-4);

    Place(Fireplace, 10100072);
    Play::Wait(0.5);
    // Placed while the fireplace has yet to appear; neither may cancel the other.
    Place(Basket, 10100111);
    EXPECT_EQ(Shown(Fireplace), "none");
    Play::Wait(1.2);
    EXPECT_THAT(Shown(Fireplace), HasSubstr("fireplace_2"));
    EXPECT_THAT(Shown(Basket), HasSubstr("basket_1"));
    EXPECT_EQ(Rooms::Piece(Table)->LocalPosition(), rest);
    EXPECT_EQ(Rooms::Piece(Rug)->Find<SpriteRenderer>()->Alpha(), 1);
    // Five placements end in two completion events here, yet the progress must count all five
    // pieces.
    EXPECT_EQ(Heard().size(), 2u);
    Play::Wait(1);
    EXPECT_THAT(Play::Texts("m_probar"), Contains(ProgressOf(5)));
}

TEST_F(RoomsPanel, ALongPressActsOnlyOnAPlacedPieceOfAFreeRoomInFurnishMode) {
    // Everything is placed except the fireplace, which serves as the piece that cannot be restyled
    // yet.
    Rooms::PrepareAll(Living, 1, Fireplace);
    Rooms::Enter();
    Note(Event::Furnish_BuildFurnishOptionMediator);
    // The first of four presses that must do nothing: outside furnish mode, on a piece not yet
    // placed, under another window, and on a piece with one look.
    Rooms::LongPress(Sofa);
    PressInTurn({"m_btnfurnish"});
    Play::LongPress(Play::Find(Rooms::Marker(Fireplace))->LocalToGlobal({160, 160}), 2);
    Raise(Event::Furnish_ShowFreeVoucherWindow, false, ResourceType::Diamond);
    Rooms::LongPress(Sofa);
    PressInTurn({"closeButton"});
    Rooms::LongPress(Rug);  // it has one look
    EXPECT_THAT(Heard(), IsEmpty());

    Rooms::LongPress(Bookcase);
    // The bookcase has just opened its choice, so the room is no longer free and the sofa must not
    // answer.
    Rooms::LongPress(Sofa);
    EXPECT_EQ(Heard().size(), 1u);
}

TEST_F(RoomsPanel, TheExtraGoesBeyondNoTotalAndItsLevelIsRedOnlyWhileItIsAhead) {
    FurnishAll();
    for (const int level : {14, 15}) {
        PlayerMatchInfo::SetCurrentLevelIDByGM(level);
        // The room is closed and entered again so that the card is built with the new level.
        Leave();
        Rooms::EnterToFurnish();
        Rooms::OpenCard(Basket);
        // Colour markup is expected in the text at level 14, where the level is still ahead, and
        // not at 15.
        EXPECT_EQ(Play::Texts("m_infoBtn/m_desc").at(0).find("color") != std::string::npos, level == 14);
    }
    // The loop ends at level 15 with the basket's card open, so this press buys it. The progress
    // then reads the full total, not one more.
    Play::Press("m_infoBtn");
    Play::WaitFor("m_probar");
    Play::Wait(2);
    EXPECT_THAT(Play::Texts("m_probar"), Contains(ProgressOf(Total())));
}

TEST_F(RoomsPanel, NoNeighboursBoxTakesTheLongPressOnAPieceWithStyles) {
    for (const int roomId : {Living, Rooms::Bedroom, Rooms::Kitchen}) {
        Rooms::PrepareAll(roomId, 2);
        Rooms::EnterToFurnish();
        Rooms::Prepare(roomId, 1);
        Play::Wait(5);
        for (const auto& piece : Rooms::Model(roomId)->RoomFurnitureConfigs) {
            // A piece with one look offers no choice, so there is nothing to open.
            if (piece->resId.size() == 1) continue;
            Rooms::LongPress(piece->id);
            Rooms::Select(1);
            // The pieces were prepared with their second look, so seeing the first one proves that
            // the press reached this piece and not a neighbour.
            EXPECT_THAT(Shown(piece->id), HasSubstr(piece->picRes));
            PressInTurn({"m_btnCancel"});
        }
        Leave();
    }
}

TEST_F(RoomsPanel, TheIdlePromptPointsAtTheFirstMarkerWhileTheRoomIsFree) {
    Furnish(1);
    Vec2 place;
    EXPECT_NEAR(SecondsUntilPrompt(&place), 5.6, 0.1);
    EXPECT_EQ(place, Play::Find(Rooms::Marker(Table))->Position());
    // The prompt is still on screen and must not be raised a second time.
    EXPECT_EQ(SecondsUntilPrompt(), -1);
    EXPECT_TRUE(Play::Find("BeginnerTutorialMediator"));
    Play::Tap({600, 8});
    EXPECT_FALSE(Play::Find("BeginnerTutorialMediator"));
    // The tap removes the prompt and starts the idle time over, so the next one takes about as
    // long as the first.
    EXPECT_THAT(SecondsUntilPrompt(), AllOf(Gt(5), Lt(6.1)));

    PressInTurn({"m_resPowerBtn", "btn_ad"});
    EXPECT_EQ(SecondsUntilPrompt(), -1) << "through the ad";
}

TEST_F(RoomsPanel, EveryClosingGivesTheGardenBackAndLeavesNothing) {
    Rooms::Prepare(Living, 6);
    const auto visit = [] {
        Rooms::EnterToFurnish();
        EXPECT_TRUE(CameraController::Instance()->IsLockCamera() && !Play::Find("m_levelBtn"));
        EXPECT_TRUE(Plays(AudioRes::IndoorBGM));
        Rooms::LongPress(Sofa);
        Rooms::Select(2);
        // These two events start work that is still under way when the room closes. The pause
        // after leaving gives leftovers time to show themselves.
        Raise(Event::Furnish_PaidFurnitureComplete, Living, Fireplace);
        Place(Basket, 10100111);
        Leave();
        Play::Wait(3);
        EXPECT_TRUE(!CameraController::Instance()->IsLockCamera() && Play::Find("m_levelBtn"));
        EXPECT_TRUE(Plays(AudioRes::MainBGM) && !Plays(AudioRes::IndoorBGM));
        EXPECT_FALSE(Play::Find("FurnishOptionMediator"));
    };
    Garden::Silence();
    visit();
    // Taken after one whole visit, so that what the first visit loads for good does not count as
    // growth.
    const Census before = Census::Take();
    visit();
    // The garden's people come and go meanwhile.
    for (int second = 0; second < 20 && !Census::Take().GrowthSince(before).empty(); ++second) Play::Wait(1);
    EXPECT_EQ(Census::Take().GrowthSince(before), "");

    Rooms::EnterToFurnish();
    Rooms::LongPress(Sofa);
    // The room is closed by the change to a match this time, with the choice of a look still open.
    Travel::CloseDoorsToMatch();
    Travel::WaitForDoors();
    EXPECT_FALSE(Play::Find("FurnishMediator") || Play::Find("FurnishOptionMediator") || Play::Find("m_levelBtn"));
    Travel::ToMain();

    // Ends the game in the middle of a submitted look, once in each way; the check is that it
    // starts and logs in again.
    for (const auto ending : {Play::Ending::Quit, Play::Ending::Kill}) {
        Rooms::EnterToFurnish();
        Rooms::LongPress(Sofa);
        Rooms::Select(2);
        Place(Basket, 10100111);
        PressInTurn({"m_btnSubmit"});
        Play::Restart(ending);
        Travel::ThroughLogin();
    }
}

TEST_F(RoomsPanel, APhotoShowsTheRoomWithoutButtonsOrTips) {
    Rooms::Enter();
    Play::Wait(3);
    PressInTurn({"m_btnphoto"});
    EXPECT_THAT(Play::Texts("FurnishMediator"), IsEmpty());
    Play::Press("closeButton");
    Play::Wait(0.3);
    // The tip has to be up when the photo is taken, otherwise its absence from the picture would
    // prove nothing.
    ASSERT_TRUE(Play::Find("MiddleWarnTips"));
    PressInTurn({"m_btnphoto", "m_ScreenShotSave", "m_resPowerBtn"});

    const Files::Entry file = Files::List(PictureFolder::Path()).at(0);
    const auto photo = Pixels::Decode(*Files::Read(file.path), file.name);
    for (const auto& [x, y] : {std::pair{960, 620}, {960, 1000}, {1800, 1000}}) {
        // Four bytes per pixel, row after row: in a picture 1920 wide, (960, 620) begins at byte
        // (620 * 1920 + 960) * 4 = 4765440.
        const auto* pixel = &photo->bytes[(y * photo->width + x) * 4];
        // The floor is bright and warm, with red above green above blue. A button or tip over one
        // of these points should break that.
        EXPECT_TRUE(pixel[0] > 200 && pixel[0] > pixel[1] && pixel[1] > pixel[2]) << "no floor at " << x << " " << y;
    }
}

TEST_F(RoomsPanel, AdsPayUntilTheDaysViewsAreUsed) {
    const struct {
        Delegate<> open;
        const char* button;
        ResourceType resource;
        int amount;
    } offers[] = {
        {Bind(scope_, [] { Play::Press("m_freeGold"); }), "btn_goldAd", ResourceType::Gold, 100},
        {Bind(scope_, [] { Raise(Event::Furnish_ShowFreeVoucherWindow, true, ResourceType::Diamond); }), "btn_ad",
         ResourceType::Diamond, 50},
        {Bind(scope_, [] { Raise(Event::Furnish_ShowPlantIntro, false); }), "m_adbtn", ResourceType::Diamond, 50},
    };
    for (const auto& [open, button, resource, amount] : offers) {
        SCOPED_TRACE(button);
        const ADType type = resource == ResourceType::Gold ? ADType::RewardGold : ADType::RewardDiamond;
        // Leaves a single view, so the first opening pays and the second finds it used up. Set
        // anew for each offer, because two of them share the diamond ads.
        MediatorFacadeHelper::GetProxy<ADProxy>(ADProxy::NAME)->GetADInfo(type)->SetTimes(1);
        // Read on each pass, so that the diamonds from one offer do not upset the sum of the next.
        const int before = PlayerResourceInfo::GetResource(resource);
        open();
        Play::Wait(0.4);
        Play::Press(button);
        Play::WatchAd();
        Play::Wait(1);
        PressInTurn({"RewardWindow"});
        EXPECT_EQ(PlayerResourceInfo::GetResource(resource), before + amount);

        open();
        Play::Wait(0.4);
        // With the views used up, the window still opens but its ad button is disabled.
        EXPECT_FALSE(Play::Find(button)->IsEnabled() || Play::Find("m_enterBtn"));
        PressInTurn({"closeButton"});
    }
}

}  // namespace
}  // namespace Game
