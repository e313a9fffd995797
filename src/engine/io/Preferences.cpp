#include "engine/io/Preferences.h"

#include "engine/base/Console.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/json/Json.h"

namespace Engine::Preferences {
namespace {

using Texts = OrderedMap<std::string, std::string>;

/// The file as it was read at the first use in this run, with the changes since.
struct Store {
    Store() {
        if (Files::IsMissing(path)) return;
        if (const auto text = Files::Read(path)) {
            auto read = Json::Read<Texts>(*text);
            if (read) {
                texts = std::move(*read);
                return;
            }
            Console::Error("Cannot read {}: {}", path, read.error);
        }
        mayWrite = Files::SetAside(path).has_value();
    }

    std::string path = Folders::Data() + "/preferences.json";
    Texts texts;
    bool mayWrite = true;
};

}  // namespace

std::string Get(const std::string& key) {
    const std::string* value = PerRun<Store>().texts.TryGet(key);
    return value ? *value : "";
}

bool Set(const std::string& key, const std::string& value) {
    Store& store = PerRun<Store>();
    store.texts[key] = value;
    return store.mayWrite && Files::Write(store.path, Json::Write(store.texts));
}

}  // namespace Engine::Preferences
