#include <algorithm>
#include <cstdlib>
#include <map>
#include <sstream>

#include "core/resources/AssetBase.h"
#include "core/resources/AssetBundleManager.h"
#include "core/resources/CRC32.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/json/Value.h"
#include "unit/userdata/SampleContent.h"
#include "userdata/UserDataManager.h"
#include "userdata/save/UserDataFactory.h"

namespace {

using namespace Game;

/// A folder for the life of the fuzzer, with the small content of the tests in one bundle.
struct Place {
    Place() {
        if (!mkdtemp(path.data())) std::abort();
        const BundleContents content{SampleContent()};
        AssetBase index;
        for (const BundleEntry& entry : content.entries) {
            index.ABbaseList.push_back({entry.path, CRC32::GetCRC32(entry.path), "content", entry.path});
        }
        const BundleEntry indexEntry{AssetBase::EntryName, std::string(BytesAsset::Kind), Blob(index.Encode())};
        Files::Write(path + "/content", content.Encode());
        Files::Write(path + "/" + AssetBase::BundleName, BundleContents{{indexEntry}}.Encode());
    }
    ~Place() { Files::Remove(path); }

    // In memory where the system offers it: waiting for a disk would take most of the time.
    std::string path = std::string(Files::IsFolder("/dev/shm") ? "/dev/shm" : "/tmp") + "/yurbel-fuzz-XXXXXX";
};

/// Starts on the save folder as it is and answers what the stores then hold; nothing for a save that is refused.
std::string Load(const Place& place) {
    Clock::UseVirtual();
    Folders::SetData(place.path + "/data");
    Folders::SetContent(place.path);
    AssetBundleManager::Instance().InitAssetBundleManager();

    UserDataManager& manager = UserDataManager::Instance();
    manager.DeserializeAllUserDatas();
    if (manager.HasLoadFailed()) std::abort();

    std::string state;
    if (!manager.IsClientVersionLower()) {
        for (const SaveTopic& topic : SaveTopics()) state += topic.SerializeData();
    }
    EndRun();
    return state;
}

}  // namespace

/// The input is a save folder, one file to a line: its name, a space and its text. Whatever it holds, the start
/// succeeds, and a second start finds what the first one left: nothing is refunded or repaired twice.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    // Most changes spoil a name or the JSON, which ends in a missing topic whatever the rest says. Those inputs are not
    // worth two starts: JsonFuzz feeds the parser.
    constexpr int NotKept = -1;
    std::map<std::string, std::string> files;
    std::istringstream input(std::string(reinterpret_cast<const char*>(bytes), size));
    for (std::string name, text; input >> name && std::getline(input, text);) {
        const auto isNamed = [&](const SaveTopic& topic) {
            return name == std::string(topic.SaveDataFileName) + ".json";
        };
        if (std::ranges::none_of(SaveTopics(), isNamed) || !Json::Parse(text)) return NotKept;
        files[name] = text;
    }
    if (files.empty()) return NotKept;

    Console::SetEcho(false);
    static const Place place;
    const std::string data = place.path + "/data";
    Files::CreateFolder(data + "/user");
    for (const auto& [name, text] : files) Files::AppendQuietly(data + "/user/" + name, text);

    const std::string first = Load(place);
    if (Load(place) != first) std::abort();
    Files::Remove(data);
    return 0;
}
