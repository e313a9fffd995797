/*
 * Checks that red dots follow the state kept by the manager for each kind. A Badge joins a real
 * view to an item listening for some kinds, a test switches kinds with Set, and IsLit reads the
 * dot off the view.
 */
#include "core/ui/UIManager.h"
#include "core/ui/reddot/RedDotItem.h"
#include "core/ui/reddot/RedDotManager.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "userdata/records/TaskDaily.h"

namespace Game {
namespace {

using enum RedDotType;

struct Badge {
    Badge(std::vector<RedDotType> kinds, bool follows = true) {
        // The component goes in first, since the data may light the dot at once.
        item->SetComponent(view);
        item->SetData(std::move(kinds), follows);
    }
    bool IsLit() const { return view->Child("m_reddot")->IsOnScreen(); }

    Ref<UI::Component> view = UIManager::Instance().CreateUIPanel("RedDot", "Panel_Reddot");
    Own<RedDotItem> item = MakeOwn<RedDotItem>();
};

class RedDots : public EngineTest {
protected:
    RedDots() { Play::StartGame(); }
    static void Set(RedDotType kind, bool on) { RedDotManager::Instance().SetRedDotData(kind, on); }
};

TEST_F(RedDots, ABadgeIsLitWhileAnyOfItsKindsIsOn) {
    // Switched on before any badge exists, so menu must pick up the present state when it is made.
    Set(User_Mail, true);
    const Badge menu({User_Mail, ClothesCollect}), collection({ClothesCollect}), byHand({User_Mail}, false);
    EXPECT_TRUE(menu.IsLit());
    EXPECT_FALSE(collection.IsLit());

    Set(ClothesCollect, true);
    EXPECT_TRUE(collection.IsLit());
    Set(ClothesCollect, false);
    EXPECT_TRUE(menu.IsLit());
    // Switching on twice must not count twice: the single switch-off below has to put out the dot.
    Set(User_Mail, true);
    EXPECT_FALSE(byHand.IsLit());
    Set(User_Mail, false);
    EXPECT_FALSE(menu.IsLit());
}

TEST_F(RedDots, ABadgeThatHasGoneIsLeftAlone) {
    Badge tornDown({User_Shop}), dropped({User_Shop}), staying({User_Shop});
    // Replaces the kinds, so the teardown must let go of User_Shop and User_Set alike. The dropped
    // item goes without a teardown and must be forgotten too.
    tornDown.item->SetData({User_Shop, User_Set});
    tornDown.item->OnDestoryComponent();
    dropped.item.Reset();

    Set(User_Shop, true);
    Set(User_Set, true);
    EXPECT_FALSE(tornDown.IsLit());
    EXPECT_FALSE(dropped.IsLit());
    EXPECT_TRUE(staying.IsLit());
}

TEST_F(RedDots, ADailyTaskLightsItsDotOnlyWhenItIsDoneAndOpen) {
    const Badge badge({Task_DailyTask});
    // The closed task comes first because it leaves the dot dark. After the open one, the first
    // check of another round would find it lit.
    for (const bool isOpen : {false, true}) {
        TaskDaily threeLevels;
        threeLevels.Init(3030011);
        threeLevels.UnLock = isOpen;
        threeLevels.Add(2);
        EXPECT_FALSE(badge.IsLit());
        threeLevels.Add(1);
        EXPECT_EQ(badge.IsLit(), isOpen);
    }
}

}  // namespace
}  // namespace Game
