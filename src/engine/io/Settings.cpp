#include "engine/io/Settings.h"

#include <cctype>
#include <cstdlib>
#include <optional>

#include "engine/base/Console.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"
#include "engine/json/Json.h"

namespace Engine::Settings {
namespace {

using Texts = OrderedMap<std::string, std::string>;

struct Sources {
    Texts set;
    std::optional<std::string> environmentPrefix;
    Texts file;
};

std::string VariableName(std::string prefix, const std::string& key) {
    for (const unsigned char letter : key) prefix += letter == '.' ? '_' : static_cast<char>(std::toupper(letter));
    return prefix;
}

}  // namespace

void Load(const std::string& file, const std::string& environmentPrefix) {
    Sources& sources = PerRun<Sources>();
    sources.environmentPrefix = environmentPrefix;
    const auto text = Files::Read(file);
    if (!text) return;
    if (auto read = Json::Read<Texts>(*text)) {
        sources.file = std::move(*read);
    } else {
        Console::Error("Cannot read {}: {}", file, read.error);
    }
}

std::string Get(const std::string& key) {
    const Sources& sources = PerRun<Sources>();
    if (const std::string* value = sources.set.TryGet(key)) return *value;
    if (sources.environmentPrefix) {
        if (const char* value = std::getenv(VariableName(*sources.environmentPrefix, key).c_str())) return value;
    }
    const std::string* value = sources.file.TryGet(key);
    return value ? *value : "";
}

void Set(const std::string& key, const std::string& value) {
    PerRun<Sources>().set[key] = value;
}

}  // namespace Engine::Settings
