/*
 * Creates the components of the authored UI packages once in each of two languages, to find those
 * that cannot be made. SetUp starts the game in the language of the parameter and collects the
 * packages. One test then makes each of their components directly, while the other goes through
 * the panel table and works with mediators that have no feature behind them.
 */
#include <filesystem>

#include "config/SystemTables.h"
#include "core/module/Facade.h"
#include "core/ui/FairyBase.h"
#include "core/ui/UIManager.h"
#include "core/ui/UIPackageRes.h"
#include "engine/assets/Bundle.h"
#include "engine/io/Device.h"
#include "engine/ui/Packages.h"
#include "engine/ui/format/Library.h"
#include "support/EngineTest.h"
#include "support/driver/Play.h"
#include "support/driver/Travel.h"

namespace Game {
namespace {

/// Opens a row's view without its feature; the real mediators are run by their places.
class BarePanel final : public FairyBase {
public:
    // The base is given the panel's name, and by this name the test later removes the mediator.
    explicit BarePanel(const PanelConfig& row) : FairyBase(row.panelName), id_(row.id) {}
    int ConfigId() const override { return id_; }

private:
    int id_;
};

class EveryPanel : public EngineTest, public testing::WithParamInterface<SystemLanguage> {
protected:
    /// Starts the game and loads the listed packages that have been authored.
    void SetUp() override {
        // The language is replaced before the game starts, so that the start already sees it.
        Device::Override().language = GetParam();
        Play::StartGame();
        Travel::ToMain();
        for (const std::string_view path : UIPackageRes::UIPackagePathArray) {
            // The list also names packages without a description bundle; those are passed over and
            // do not fail the test.
            if (!std::filesystem::exists(Bundle::FileOf(UIPackageRes::BundleStemOf(path) + "_desc"))) continue;
            const std::string name(UIPackageRes::NameOf(path));
            UIManager::Instance().LoadPackageAsset(name);
            ASSERT_TRUE(UI::Packages::Has(name)) << name;
            // Only a pointer is kept here; the package itself stays with the library.
            packages_.push_back(UI::Library::Instance().Named(name));
        }
        // A loop over no packages would pass without testing anything. More than the permanent
        // ones must therefore have been found.
        ASSERT_GT(packages_.size(), UIManager::_permanentUIPackage.size());
    }

    std::vector<const UI::Package*> packages_;
};

TEST_P(EveryPanel, ComponentsAreCreatedWithoutAnError) {
    for (const UI::Package* package : packages_) {
        for (const auto& [name, file] : package->components) {
            // The name ends before the first dot, so "Card.xml" is created as "Card". Without a
            // dot find gives npos and substr keeps the whole name.
            const auto made = UI::Packages::Create(package->name, name.substr(0, name.find('.')));
            ASSERT_TRUE(made) << file.path;
            // Frames run before the component is disposed of, so that errors which come only with
            // an update or a drawing show up too.
            RunFrames();
            made->Dispose();
        }
    }
    EXPECT_EQ(UI::Packages::Branch(), GetParam() == SystemLanguage::English ? "en" : "tc");
}

TEST_P(EveryPanel, RegisteredPanelsOpenAndClose) {
    for (const auto& [id, row] : PanelCfgManager::Instance().TableDataDict()) {
        const UI::Package* package = UI::Library::Instance().Named(row->packageName);
        if (!package || !package->components.contains(row->panelName)) continue;
        Facade::Instance().RegisterMediator(MakeOwn<BarePanel>(*row));
        RunFrames();
        EXPECT_TRUE(Play::Find(row->panelName)) << row->panelName;
        Facade::Instance().RemoveMediator(row->panelName);
        EXPECT_FALSE(Play::Find(row->panelName)) << row->panelName;
    }
}

// The generator gives each instance a readable suffix, which has to be unique and made of letters,
// digits or underscores.
INSTANTIATE_TEST_SUITE_P(In, EveryPanel, testing::Values(SystemLanguage::English, SystemLanguage::ChineseSimplified),
                         [](const auto& info) { return info.param == SystemLanguage::English ? "en" : "tc"; });

}  // namespace
}  // namespace Game
