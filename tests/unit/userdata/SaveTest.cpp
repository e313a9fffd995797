/*
 * Gives the save tests their runs. The constructor writes the sample content into the data folder,
 * and every later run reads it from there, next to the saves that earlier runs have left. BeginRun
 * stops short of loading, which lets a test act on stores that are not yet filled.
 */
#include "unit/userdata/SaveTest.h"

#include "core/resources/AssetBundleManager.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "support/TestAssets.h"
#include "unit/userdata/SampleContent.h"
#include "unit/userdata/SampleProgress.h"
#include "userdata/save/UserDataFactory.h"

namespace Game {

SaveTest::SaveTest() {
    UseWorld(SampleWorld);
    BeginRun();
}

// Only writes the files. A test that changes the world has to begin another run before the new
// text is loaded.
void SaveTest::UseWorld(const std::string& templateText) {
    NewRun();
    TestAssets::WriteContent(DataFolder() + "/content", SampleContent(templateText));
}

void SaveTest::BeginRun() {
    NewRun();
    Folders::SetContent(DataFolder() + "/content");
    AssetBundleManager::Instance().InitAssetBundleManager();
}

void SaveTest::Start() {
    BeginRun();
    Manager().DeserializeAllUserDatas();
    Manager().Flush();
}

void SaveTest::StartWithSavedProgress() {
    Start();
    MakeSampleProgress();
    Manager().SaveNow();
}

SaveTest::Texts SaveTest::FilesIn(const std::string& folder) {
    Texts files;
    for (const Files::Entry& entry : Files::List(folder)) files[entry.name] = Files::Read(entry.path).value_or("");
    return files;
}

void SaveTest::PutOnDisk(const Texts& files) const {
    // The old folder has to go first, since the texts are appended and would otherwise be added to
    // what a file already holds.
    Files::Remove(SaveFolderPath());
    Files::CreateFolder(SaveFolderPath());
    for (const auto& [name, text] : files) Files::AppendQuietly(SaveFolderPath() + "/" + name, text);
}

SaveTest::Texts SaveTest::InStores() {
    Texts files;
    for (const SaveTopic& topic : SaveTopics())
        files[std::string(topic.SaveDataFileName) + ".json"] = topic.SerializeData();
    return files;
}

// If the text is not found, find gives npos and replace throws std::out_of_range.
std::string Replaced(std::string text, std::string_view what, std::string_view with) {
    return text.replace(text.find(what), what.size(), with);
}

}  // namespace Game
