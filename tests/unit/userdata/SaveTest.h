#pragma once

#include <gmock/gmock.h>

#include <map>
#include <string>

#include "support/EngineTest.h"
#include "support/FullDisk.h"
#include "userdata/UserDataManager.h"

namespace Game {

/// A run on `SampleContent`, with ways to look at the save folder and to prepare it.
class SaveTest : public EngineTest {
protected:
    using Texts = std::map<std::string, std::string>;

    SaveTest();

    static UserDataManager& Manager() { return UserDataManager::Instance(); }

    /// Begins a new run without loading; with `Start`, it loads as well and waits for what loading writes.
    void BeginRun();
    void Start();
    /// A new player with `MakeSampleProgress`, saved whole.
    void StartWithSavedProgress();
    void UseWorld(const std::string& templateText);

    std::string SaveFolderPath() const { return DataFolder() + "/user"; }
    /// Everything in a folder, by file name.
    static Texts FilesIn(const std::string& folder);
    Texts OnDisk() const { return FilesIn(SaveFolderPath()); }
    /// Leaves exactly these files in the save folder.
    void PutOnDisk(const Texts& files) const;
    /// The 22 files as they would be written now.
    static Texts InStores();
};

/// `text` with the first `what`, which must be there, replaced.
std::string Replaced(std::string text, std::string_view what, std::string_view with);

}  // namespace Game
