// Plays to a named place without a window and writes the picture that a player would see there.

#include <fmt/core.h>

#include <optional>
#include <span>

#include "engine/app/AppOptions.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Guard.h"
#include "engine/io/Files.h"
#include "support/driver/Place.h"
#include "support/driver/Sandbox.h"

namespace Engine {
namespace {

constexpr const char* Usage = "./look PLACE FILE.png [--lang en|tc] [--size WxH] [--after SECONDS] [--data FOLDER]";

struct Request {
    std::vector<std::string> words;
    Sandbox::Setup setup;
    std::optional<double> after;
};

bool SetOption(Request& request, std::string_view name, const std::string& value) {
    if (name == "--size") return (request.setup.size = ParseSize(value).value_or(Vec2())) != Vec2();
    if (name == "--after") return (request.after = ParseSeconds(value)).has_value();
    if (name == "--data") return Files::IsFolder(request.setup.save = value);
    if (name != "--lang") return false;
    request.setup.language = value == "en" ? SystemLanguage::English : SystemLanguage::ChineseSimplified;
    return value == "en" || value == "tc";
}

int Refuse(std::string_view why) {
    fmt::print(stderr, "{}\n", why);
    return 1;
}

int ListPlaces() {
    fmt::print("Usage: {}\n\n", Usage);
    for (const Place* place : Place::All()) fmt::print("  {:<24} {}\n", place->name, place->description);
    return 0;
}

int Look(std::span<char*> arguments) {
    if (arguments.empty()) return ListPlaces();
    Request request;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view word = arguments[i];
        if (!word.starts_with("--")) {
            request.words.emplace_back(word);
        } else if (++i == arguments.size() || !SetOption(request, word, arguments[i])) {
            return Refuse(fmt::format("Cannot make sense of {}. Usage: {}", word, Usage));
        }
    }
    if (request.words.size() != 2) return Refuse(fmt::format("Usage: {}", Usage));
    const Place* place = Place::Named(request.words[0]);
    const std::string& file = request.words[1];
    if (!place) return Refuse(fmt::format("There is no place \"{}\": ./look lists them.", request.words[0]));

    const Sandbox sandbox(request.setup);
    const bool reached = Guard([&] { place->Visit(); });
    Play::Wait(request.after.value_or(0));
    if (!Snapshot::Save(file)) return 1;
    if (!reached) return Refuse(fmt::format("The place was not reached: {} shows how far the game came.", file));
    fmt::print("Wrote {}\n", file);
    return 0;
}

}  // namespace
}  // namespace Engine

int main(int argc, char** argv) {
    int exitCode = 1;
    Engine::Guard([&] { exitCode = Engine::Look({argv + 1, argv + argc}); });
    return exitCode;
}
