/*
 * Plays single lines of the story over the restored yard and stops while the last of them is on
 * the screen. Nearly every place describes its lines as data and gives them to Show, which fills
 * in the speakers' names, begins the talk and presses through to the final line. The number of
 * seconds decides which moment of an animation or effect is caught. The portraits place goes round
 * all that and lays the figures out directly on the root.
 */
#include "config/WorldTables.h"
#include "core/resources/SkeletonHelper.h"
#include "engine/ui/Graph.h"
#include "engine/ui/Root.h"
#include "support/driver/Garden.h"
#include "support/driver/Place.h"
#include "support/driver/Talk.h"

namespace Game {
namespace {

using namespace Garden;
using Talk::Portrait;
using Talk::WithItem;
using enum StoryLittleItemShowType;

/// The last of the lines, `seconds` after it has begun. Names are those of the tables.
void Show(std::vector<Conversation> lines, double seconds = 4) {
    Enter(YardRestored);
    for (Conversation& line : lines) {
        for (RoleData2D& role : line.roleList) {
            // A role without a row in the table keeps the name it came with.
            if (const auto row = RoleCfgManager::Instance().GetConfigByID(role.roleId)) role.roleName = row->roleName;
        }
    }
    // Taken before the move below, after which the size of the vector can no longer be relied on.
    const std::size_t count = lines.size();
    Talk::Begin(std::move(lines));
    // One press fewer than there are lines, because the last one has to stay: two lines take a
    // single press after four seconds, and one line takes none.
    for (std::size_t i = 1; i < count; ++i) {
        Play::Wait(4);
        Play::Press("m_bgBtn");
    }
    Play::Wait(seconds);
}

const Place conversation("story-conversation", "two portraits, and a task that the line announces", [] {
    Show({{.dialogText = "6900007",
           .taskTips = {{{3020101}}},
           .roleList = {Portrait(Gardener, "gardener", 1), Portrait(Puff, "puff", 3, "talk")}}});
});

// The number after the portrait's name is its place from 0 to 4. This is the only conversation
// here that uses each of them once; pairs stand at 1 and 3 or at 0 and 4.
const Place crowd("story-crowd", "all five places taken, and the longest line", [] {
    Show({{.dialogText = "6307101",
           .roleList = {Portrait(Hazel, "hazel", 0, "talk"), Portrait(Coo, "pigeon", 1), Portrait(Fairy, "fairy", 2),
                        Portrait(Dumpling, "panda", 3), Portrait(Rowan, "rowan", 4)}}},
         5);
});

const Place aside("story-aside", "an aside over the lanterns of long ago, which pan", [] {
    Show({{.dialogBg = "bg_lanterns", .dialogAnimaBg = "pan_lanterns", .dialogText = "6212001", .isAside = true}});
});

const Place room("story-room", "the bare living room", [] {
    Show({{.dialogBg = "bg_room",
           .dialogText = "6105101",
           .roleList = {Portrait(Gardener, "gardener", 0, "surprised_talk"), Portrait(Puff, "puff", 4, "happy")}}},
         2);
});

const Place stars("story-stars", "an aside in the dark",
                  [] { Show({{.dialogBg = "bg_black", .dialogText = "6307101", .isAside = true}}, 5); });

const Place item("story-item", "the last Yurbel, an animated item", [] {
    Show({WithItem({.dialogText = "6900008",
                    .roleList = {Portrait(Gardener, "gardener", 0, "surprised"), Portrait(Puff, "puff", 4, "talk")}},
                   Skeleton, "item_yurbel")},
         3.2);
});

const Place letter("story-item-letter", "the letter, and the picture of her who wrote it", [] {
    // Described by its picture and place alone, without a role id, unlike the roles that Portrait
    // makes.
    const RoleData2D grandma{.roleImg = "portrait_grandma", .rolePosition = 4, .needFlip = true};
    Show({WithItem({.dialogText = "6107102", .roleList = {Portrait(Gardener, "gardener", 0, "happy_talk"), grandma}},
                   Image, "item_letter")});
});

const Place cup("story-item-cup", "the first cup, an item that is a template", [] {
    Show({WithItem({.dialogText = "6206001",
                    .roleList = {Portrait(Gardener, "gardener", 0, "happy"), Portrait(Hazel, "hazel", 4, "talk")}},
                   Prefeb, "item_cup")},
         3.2);
});

const Place fog("story-fog", "fog before the gate; it clears within four seconds", [] {
    Conversation held{.dialogBg = "bg_gate",
                      .dialogText = "6900001",
                      .roleList = {Portrait(Gardener, "gardener", 1, "sad_talk")},
                      .conversationEffect = {StoryEffectType::StoryFogHold}};
    // A copy, so that background, text and speaker stay the same and only the effect differs
    // between the two lines.
    Conversation cleared = held;
    cleared.conversationEffect = {StoryEffectType::StoryFogDisappear};
    // Show holds the first line for four seconds, presses once and waits another 0.1, so the
    // picture comes just after the second effect has begun.
    Show({held, cleared}, 0.1);
});

const Place awakening("story-awakening", "eyes that open on the garden", [] {
    Show({{.dialogText = "6207101",
           .roleList = {Portrait(Dumpling, "panda", 3, "talk")},
           .conversationEffect = {StoryEffectType::Awake}}},
         2.4);
});

const Place portraits("portraits", "every portrait talking, happy, sad and surprised", [] {
    Play::StartGame();
    const auto ground = UI::Make<UI::Graph>();
    ground->SetColor(Color{0.65f, 0.85f, 0.54f, 1});
    ground->MakeFullSize();
    // The ground and the figures share this order, so it is the sequence in which they are added
    // that sets them apart: the ground goes in first.
    ground->SetSortingOrder(300);
    Play::WaitFor("LoginViewMediator");
    UI::Root::Instance().AddChild(ground);
    // Seven columns 270 apart run from x 150 to 1770, and four rows 262 apart from y 270 to 1056;
    // a further figure or mood needs a closer grid.
    float x = 150;
    // A std::string, since the prefix below could not be joined to a plain character pointer.
    for (const std::string figure : {"gardener", "hazel", "rowan", "puff", "pigeon", "panda", "fairy"}) {
        float y = 270;
        for (const char* mood : {"talk", "happy", "sad", "surprised"}) {
            const auto loader = UI::Make<UI::SkeletonLoader>();
            loader->SetPosition({x, y});
            loader->SetScale({0.65f, 0.65f});
            loader->SetSortingOrder(300);
            UI::Root::Instance().AddChild(loader);
            SkeletonHelper::SetSkeletonAnimationToLoader3D("portrait_" + figure, loader, {}, {}, 0, mood, true);
            y += 262;
        }
        x += 270;
    }
    Play::Wait(1.2);
});

}  // namespace
}  // namespace Game
