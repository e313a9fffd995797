/*
 * Checks the life of panels: the order of their hooks, what they hide, the back stack, the reuse
 * of views and the release of packages. A test fills the config table with AddRow, calls Start to
 * set up the manager over those rows, then opens and closes probes by registering and removing
 * them as mediators. A probe reports its hooks to told_, which TakeTold reads and empties, while
 * Shown reads the result off the UI root. Manager, table and root are shared singletons, so the
 * rows are cleared before each test.
 */
#include <functional>

#include "config/SystemTables.h"
#include "core/module/Facade.h"
#include "core/ui/FairyBase.h"
#include "unit/core/ui/UiFixture.h"

namespace Game {
namespace {

constexpr const char* Shop = "Panel_Shop";
// A component of the Shop package. Its rows name that package, so opening it loads something that
// the tests can watch come and go.
constexpr const char* Waiting = "RequestTipsWindow";

/// Tells of each hook that runs. Without a row it shows the kit's part of its name.
class ProbePanel final : public FairyBase {
public:
    ProbePanel(const std::string& name, int configId, std::function<void(std::string)> tell, bool reverseChange)
        : FairyBase(name, reverseChange), configId_(configId), tell_(std::move(tell)) {}

    using FairyBase::SetDataComplete;
    int ConfigId() const override { return configId_; }
    // Serves a panel without a row. A row's packageName goes first, or Shop would not be loaded
    // for Waiting.
    std::string SetPackageName() const override { return "Res_Game"; }
    std::string GetViewComponentName() const override { return MediatorName(); }
    void AddEventListener() override { tell_("listen"); }
    // Completes the data at once, so the widgets and fill hooks run within the same Open.
    void GetMediatorData() override {
        tell_("data");
        SetDataComplete();
    }
    void GetUIElement() override { tell_("widgets"); }
    void InitComplete() override { tell_("fill"); }
    void RemoveEventListener() override { tell_("unlisten"); }
    void OnDestoryView() override { tell_("destroy"); }
    void OnRecycleView() override { tell_("recycle"); }
    void RemoveFromResourcesLocationDic() override { tell_("targets"); }

private:
    int configId_;
    std::function<void(std::string)> tell_;
};

class Panels : public UiFixture {
protected:
    // Does not call the base, which would set up the manager before the test has added its rows.
    void SetUp() override { Rows().clear(); }

    static PanelCfgManager::RowMap& Rows() {
        return const_cast<PanelCfgManager::RowMap&>(PanelCfgManager::Instance().TableDataDict());
    }
    /// Before `Start`.
    void AddRow(const std::string& name, int layer, PanelShowType show, ReleaseType release = ReleaseType::Immediately,
                const std::string& package = "Res_Game") {
        auto row = std::make_shared<PanelConfig>();
        // Ids count up from 1 in the cleared table, so 0 belongs to no row. Open relies on that:
        // ids_[name] gives 0 for a name that was not added.
        row->id = ids_[name] = static_cast<int>(Rows().size()) + 1;
        row->panelName = name;
        row->panelLayer = layer;
        row->showType = static_cast<int>(show);
        row->ReleaseType = static_cast<int>(release);
        row->packageName = package;
        Rows().insert_or_assign(row->id, row);
    }
    void Start() { manager_.InitUIManager(); }

    Ref<ProbePanel> Open(const std::string& name, bool reverseChange = false) {
        // Records the hook before inHook_ runs, so a hook that throws or closes the panel is still
        // listed.
        const auto tell = [this](const std::string& hook) {
            told_.push_back(hook);
            if (inHook_) inHook_(hook);
        };
        Facade::Instance().RegisterMediator(MakeOwn<ProbePanel>(name, ids_[name], tell, reverseChange));
        return manager_.GetUIPanelByName(name).As<ProbePanel>();
    }
    static void Close(const std::string& name) { Facade::Instance().RemoveMediator(name); }
    void ChangeScene() {
        manager_.RemoverUnusedPackage();
        manager_.RemoverAllPaneViewCache();
    }
    // Keeps the order of the root's children, so comparing this list checks the stacking as well
    // as the visibility.
    static Lines Shown() {
        Lines names;
        for (const auto& view : UI::Root::Instance().Children()) {
            if (view->IsVisible()) names.push_back(view->Name());
        }
        return names;
    }

    UIManager& manager_ = UIManager::Instance();
    std::map<std::string, int> ids_;
    std::function<void(const std::string&)> inHook_;
};

TEST_F(Panels, HooksRunInOrderAndThePanelSuspendsTheIdleWatch) {
    AddRow("Frame", 7, PanelShowType::Normal);
    Start();
    const auto panel = Open("Frame");
    EXPECT_EQ(TakeTold(), (Lines{"listen", "data", "widgets", "fill"}));
    EXPECT_EQ(panel->PanelView->SortingOrder(), 7);
    EXPECT_EQ(panel->PanelView->Size(), UI::Root::Instance().Size());
    EXPECT_TRUE(MainViewIdle::Solo());

    // A second completion fills again without fetching the widgets again. OnRemove by hand and
    // then Close must still run the closing hooks just once.
    panel->SetDataComplete();
    panel->OnRemove();
    Close("Frame");
    EXPECT_EQ(TakeTold(), (Lines{"fill", "unlisten", "destroy", "targets"}));
    EXPECT_FALSE(MainViewIdle::Solo());
}

TEST_F(Panels, APanelMayCloseItselfOrThrowInAnyHook) {
    AddRow(Waiting, 0, PanelShowType::Normal, ReleaseType::Immediately, Shop);
    Start();
    // The first four hooks run while opening and the last three while closing, so a Close from one
    // of those re-enters a close that is under way. Whatever was cut short, each round must leave
    // no child, no package and no idle suspension, with one message if the hook threw.
    for (const std::string at : {"listen", "data", "widgets", "fill", "unlisten", "destroy", "targets"}) {
        for (const bool throws : {false, true}) {
            SCOPED_TRACE(at + (throws ? " throws" : " closes"));
            inHook_ = [&](const std::string& hook) {
                if (hook == at) throws ? throw std::runtime_error("on purpose") : Close(Waiting);
            };
            Guard([&] { Open(Waiting); });
            Close(Waiting);
            ChangeScene();
            EXPECT_EQ(TakeMessages("on purpose"), throws);
            EXPECT_EQ(UI::Root::Instance().ChildCount(), 0);
            EXPECT_FALSE(UI::Packages::Has(Shop));
            EXPECT_FALSE(MainViewIdle::Solo());
        }
    }
}

TEST_F(Panels, WithoutAViewItSkipsThoseHooksAndCanBeClosed) {
    AddRow("NoComponent", 0, PanelShowType::Normal);
    AddRow("NoPackage", 0, PanelShowType::Normal, ReleaseType::SceneChange, "Panel_Nowhere");
    Start();
    // Three ways to have no view: the package lacks the component, the package does not exist, or
    // there is no row and the default package lacks the name. The widgets, fill and destroy hooks
    // must then stay out, and ChangeVisible must cope with the absent view.
    for (const char* name : {"NoComponent", "NoPackage", "NoRow"}) {
        Open(name)->ChangeVisible(true);
        Close(name);
        EXPECT_EQ(TakeTold(), (Lines{"listen", "data", "unlisten", "targets"}));
        EXPECT_GE(TakeMessages(name), 1);
    }
    EXPECT_GE(TakeMessages("Panel_Nowhere"), 1);
}

TEST_F(Panels, AShowTypeHidesOthersUntilThePanelCloses) {
    using enum PanelShowType;
    // The others stand on layers 0, 1 and 2, and the tested panel opens on layer 1. So Tab hides
    // Inset, its neighbour on layer 1, while Badge hides Frame on layer 0 and spares Inset.
    const struct {
        const char* name;
        PanelShowType type;
        Lines shown;
    } cases[] = {
        {"Bar", Normal, {"Frame", "Inset", "Bar", "Slot"}},
        {"Tab", HideOtherSameLayer, {"Frame", "Tab", "Slot"}},
        {"Badge", HideOtherBelowLayer, {"Inset", "Badge", "Slot"}},
        {"Toggle", HideOtherAll, {"Toggle"}},
    };
    const Lines others = {"Frame", "Inset", "Slot"};
    for (int layer = 0; layer < 3; ++layer) AddRow(others[layer], layer, Normal);
    for (const auto& test : cases) AddRow(test.name, 1, test.type);
    Start();
    for (const std::string& name : others) Open(name);

    for (const auto& test : cases) {
        Open(test.name);
        EXPECT_EQ(Shown(), test.shown);
        Close(test.name);
        EXPECT_EQ(Shown(), others);
    }
}

TEST_F(Panels, ReversePanelsLeaveTheStackByIdentity) {
    for (const char* name : {"Frame", "Inset", "Slot"}) AddRow(name, 0, PanelShowType::Reverse);
    Start();
    for (const char* name : {"Frame", "Inset", "Slot"}) Open(name);
    // Inset leaves from the middle of the stack while Slot covers it, so nothing changes on
    // screen. Closing Slot must then bring back Frame, not the panel that has gone.
    Close("Inset");
    EXPECT_EQ(Shown(), Lines{"Slot"});
    Close("Slot");
    EXPECT_EQ(Shown(), Lines{"Frame"});
}

TEST_F(Panels, AParkedViewComesBackUntilTheSceneChanges) {
    AddRow("Frame", 3, PanelShowType::Normal, ReleaseType::SceneChange);
    Start();
    // The Ref does not keep the view alive: it turns false once the view is destroyed, which is
    // how the end of the test sees that the scene change dropped the parked view.
    const Ref<UI::Component> view = Open("Frame", true)->PanelView;
    Open("Inset", true);  // covers it on the back stack
    EXPECT_THAT(TakeTold(), testing::Contains("recycle"));
    EXPECT_EQ(Shown(), Lines{"Inset"});
    Close("Inset");
    EXPECT_TRUE(view->IsOnScreen());

    Close("Frame");
    EXPECT_EQ(Open("Frame")->PanelView, view);
    EXPECT_EQ(view->Node()->Parent(), UI::Root::Instance().Node());
    Close("Frame");
    ChangeScene();
    EXPECT_FALSE(view);
    EXPECT_TRUE(Open("Frame")->PanelView);
}

TEST_F(Panels, AnUnusedPackageGoesWithBothBundlesAtTheSceneChange) {
    AddRow(Waiting, 0, PanelShowType::Normal, ReleaseType::Immediately, Shop);
    Start();
    Open(Waiting);
    // The panel is still open, so this sweep must spare its package. Closing the panel does not
    // unload it either; that takes the next sweep.
    ChangeScene();
    Close(Waiting);
    EXPECT_TRUE(UI::Packages::Has(Shop));
    manager_.RemovePackageAssets("Item_Component", true);
    ChangeScene();
    EXPECT_FALSE(UI::Packages::Has(Shop));
    EXPECT_TRUE(UI::Packages::Has("Item_Component"));
    for (const char* bundle : {"shop_res", "shop_desc"})
        EXPECT_EQ(AssetBundleManager::Instance().RefCountOf(bundle), 0);
}

TEST_F(Panels, APanelGivesBackOnlyThePackageThatItTook) {
    AddRow(Waiting, 0, PanelShowType::Normal, ReleaseType::None, Shop);
    Start();
    // The test takes the package once itself, and the panel takes it again. After the panel and
    // the sweep, the test's own hold must remain, and giving that back must be enough to unload
    // it.
    manager_.LoadPackageAsset(Shop);
    Open(Waiting);
    Close(Waiting);
    ChangeScene();
    EXPECT_TRUE(UI::Packages::Has(Shop));
    manager_.RemovePackageAssets(Shop, true);
    EXPECT_FALSE(UI::Packages::Has(Shop));
}

TEST_F(Panels, OnlyTheIdlePackagesThatWereUsedLastOutlastASceneChange) {
    const std::pair<const char*, const char*> views[] = {
        {"Panel_Shop", "GoodsAmount"},     {"Panel_Mail", "MailRow"},        {"Panel_Task", "ChapterBox"},
        {"Panel_Raffle", "WishButton"},    {"Panel_Memories", "MemoryCard"}, {"Panel_UserView", "AvatarRow"},
        {"Panel_Plant", "Field"},          {"Panel_RoomStore", "StoreGood"}, {"Panel_RoomTask", "RoomTaskItem"},
        {"Panel_Backpack", "PackageCell"}, {"Panel_Match", "FactorRow"},     {"Pop_Reward", "RewardRow"}};
    // With 12 views the limit is 8. Shop is held by the explicit load and Mail by its living view,
    // which leaves 10 idle packages. Task is used again below and so counts as recent, and the two
    // idle longest, Raffle and Memories, have to go.
    static_assert(std::size(views) == UIManager::MostIdlePackages + 4);
    Start();
    manager_.LoadPackageAsset("Panel_Shop");
    for (const auto& [package, name] : views) {
        const auto view = manager_.CreateUIPanel(name, package);
        if (std::string_view(name) != "MailRow") view->Dispose();
    }
    manager_.CreateUIPanel("ChapterBox", "Panel_Task")->Dispose();
    ChangeScene();

    Lines gone;
    for (const auto& [package, name] : views) {
        if (!UI::Packages::Has(package)) gone.push_back(package);
    }
    EXPECT_EQ(gone, (Lines{"Panel_Raffle", "Panel_Memories"})) << "not what is counted, shown or used again";
}

// The stack from the bottom is Frame, Inset, Slot, Tab, and the sweeps are called on Slot. Tab
// lies above and stays visible even under HideAllOtherPanels. Frame is spared by its new view
// name, and the one marked with OrphanFlag is not brought back by ShowBelowAllComponent.
TEST_F(Panels, TheSweepsReachOnlyWhatLiesBelow) {
    Start();
    Open("Frame")->PanelView->SetName("LoginViewMediator");
    Open("Inset")->PanelView->OrphanFlag = true;
    const auto panel = Open("Slot");
    Open("Tab");

    panel->HideBelowAllComponetWithoutLogin();
    EXPECT_EQ(Shown(), (Lines{"LoginViewMediator", "Slot", "Tab"}));
    panel->HideBelowAllComponetWithout("Inset");
    EXPECT_EQ(Shown(), (Lines{"Inset", "Slot", "Tab"}));
    panel->HideAllOtherPanels();
    EXPECT_EQ(Shown(), (Lines{"Slot", "Tab"}));
    panel->ShowBelowAllComponent();
    EXPECT_EQ(Shown(), (Lines{"LoginViewMediator", "Slot", "Tab"}));

    // Off the root, the panel has nothing below it, so the sweep must leave the others as they
    // are.
    panel->PanelView->RemoveFromParent();
    panel->HideAllOtherPanels();
    EXPECT_EQ(Shown(), (Lines{"LoginViewMediator", "Tab"}));
}

}  // namespace
}  // namespace Game
