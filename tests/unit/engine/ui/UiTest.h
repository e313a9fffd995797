#pragma once

#include <gmock/gmock.h>

#include <map>

#include "engine/app/Screen.h"
#include "engine/scene/CameraStack.h"
#include "engine/ui/Toolkit.h"
#include "engine/ui/Ui.h"
#include "support/EngineTest.h"
#include "support/TestAssets.h"
#include "support/driver/Play.h"

namespace Engine::UI {

using testing::ElementsAre;
using testing::IsEmpty;
namespace Player = Engine::Play;

/// Makes packages from texts, and keeps a diary of what was called.
class UiTest : public EngineTest {
protected:
    using Files = std::map<std::string, std::string>;

    /// With the pictures "dot" of 20 × 10 and "card" of 100 × 100, whose borders of 30 don't stretch.
    int AddPackage(const std::string& name, Files files) {
        files.emplace(name + ".package", "<package/>");
        const std::string folder = "Assets/Res/UI/" + name + "/";
        std::vector<BundleEntry> described;
        for (const auto& [file, xml] : files) {
            described.push_back(TestAssets::XmlEntry(folder + file, DataAsset::Kind, xml));
        }
        resources_ =
            TestAssets::MakeBundle({TestAssets::PictureEntry(folder + "dot.png", {20, 10}),
                                    TestAssets::PictureEntry(folder + "card.png", {100, 100}, {30, 30, 30, 30})},
                                   name + "_res");
        return Packages::Add(TestAssets::MakeBundle(described, name + "_desc"), resources_).value();
    }

    /// Creates the component and puts it on the root.
    template <class T = Component>
    Ref<T> Show(const std::string& xml, Files parts = {}) {
        parts["Main.panel"] = xml;
        AddPackage("Test", std::move(parts));
        const Ref<T> made = Packages::Create<T>("Test", "Main");
        Root::Instance().AddChild(made);
        return made;
    }

    static Batch Drawn() {
        Batch batch;
        batch.Begin(Screen::Size());
        CameraStack::Draw(batch);
        return batch;
    }

    Delegate<> Note(std::string entry) {
        return Bind(scope_, [this, entry] { diary_.push_back(entry); });
    }
    std::vector<std::string> TakeDiary() { return std::exchange(diary_, {}); }

    std::vector<std::string> diary_;
    std::shared_ptr<Bundle> resources_;
};

}  // namespace Engine::UI
