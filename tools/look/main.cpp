// Plays to named places without a window and writes the picture that a player would see there.

#include <fmt/core.h>
#include <fnmatch.h>

#include <algorithm>
#include <cstdio>
#include <optional>
#include <span>

#include "ContactSheet.h"
#include "engine/app/AppOptions.h"
#include "engine/app/Snapshot.h"
#include "engine/base/Guard.h"
#include "engine/io/Files.h"
#include "engine/text/ParseInteger.h"
#include "support/driver/Place.h"
#include "support/driver/Sandbox.h"
#include "support/driver/TextFaults.h"

namespace Engine {
namespace {

constexpr const char* Usage =
    "./look PLACE… FILE.png [--lang en|tc|both] [--size WxH] [--after SECONDS] [--data FOLDER]\n"
    "              [--strip PICTURES] [--every SECONDS] [--crop X,Y,W,H] [--columns N]";

struct Area {
    int x = 0, y = 0, width = 0, height = 0;
};

struct Request {
    std::vector<std::string> words;
    Sandbox::Setup setup;
    std::vector<SystemLanguage> languages{SystemLanguage::English};
    // Optional so that SetOption can store what ParseSeconds answers and test it. Look stops at a
    // failed option, so Photograph finds both filled.
    std::optional<double> after = 0, every = 0.1;
    int strip = 1, columns = 0;
    std::optional<Area> crop;
};

// Stores the value and tells whether it makes sense. After false the request may be half changed
// and must not be used.
bool SetOption(Request& request, std::string_view name, const std::string& value) {
    // An empty size stands for a value that could not be read, so a size equal to it is refused as
    // well.
    if (name == "--size") return (request.setup.size = ParseSize(value).value_or(Vec2())) != Vec2();
    if (name == "--after") return (request.after = ParseSeconds(value)).has_value();
    if (name == "--every") return (request.every = ParseSeconds(value)).has_value();
    if (name == "--data") return Files::IsFolder(request.setup.save = value);
    if (name == "--strip") return (request.strip = ParseInteger(value).value_or(0)) > 0;
    if (name == "--columns") return (request.columns = ParseInteger(value).value_or(0)) > 0;
    if (name == "--crop") {
        auto& [x, y, width, height] = request.crop.emplace();
        // Only the corner is checked here. Cropped deals with an area that reaches beyond the
        // picture or has no extent.
        return std::sscanf(value.c_str(), "%5d,%5d,%5d,%5d", &x, &y, &width, &height) == 4 && std::min(x, y) >= 0;
    }
    if (name != "--lang") return false;
    // The option replaces the English default instead of adding to it. An unknown value leaves the
    // list empty and is refused below.
    request.languages.clear();
    if (value == "en" || value == "both") request.languages.push_back(SystemLanguage::English);
    if (value == "tc" || value == "both") request.languages.push_back(SystemLanguage::ChineseSimplified);
    return !request.languages.empty();
}

// Answers the exit code for failure, so that Look can print and leave in one statement.
int Refuse(std::string_view why) {
    fmt::print(stderr, "{}\n", why);
    return 1;
}

int ListPlaces() {
    fmt::print("Usage: {}\n\n", Usage);
    for (const Place* place : Place::All()) fmt::print("  {:<24} {}\n", place->name, place->description);
    return 0;
}

Pixels Cropped(const Pixels& picture, Area area) {
    // Cuts the area off at the edge: 300 wide from x 900 in a picture of 1000 leaves 100. An area
    // that starts beyond the edge gives 0, not a negative size.
    Pixels part = Pixels::Blank(std::max(0, std::min(area.width, picture.width - area.x)),
                                std::max(0, std::min(area.height, picture.height - area.y)));
    // With no width there is nothing to copy, and the area's corner may lie outside the picture.
    for (int y = 0; y < part.height && part.width > 0; ++y) {
        std::copy_n(picture.At(area.x, area.y + y), part.width * 4, part.At(0, y));
    }
    return part;
}

/// False when the place was not reached; its pictures then show how far the game came.
bool Photograph(const Place& place, SystemLanguage language, const Request& request, ContactSheet& sheet) {
    Sandbox::Setup setup = request.setup;
    setup.language = language;
    // Each pair of place and language gets a sandbox of its own, which ends with this function.
    // Only the pictures in the sheet remain.
    const Sandbox sandbox(setup);
    // A visit that throws gives false, but the pictures are still taken below.
    const bool reached = Guard([&] { place.Visit(); });
    // Faults in the texts are only printed; they do not change the answer.
    for (const std::string& fault : TextFaults(place.excused)) fmt::print(stderr, "{}: {}\n", place.name, fault);

    for (int i = 0; i < request.strip; ++i) {
        // The waits add up: after 1 second and every 0.1, a strip of three shows 1.00, 1.10 and
        // 1.20 seconds, as the captions say.
        Play::Wait(i == 0 ? *request.after : *request.every);
        const std::string time = fmt::format("  {:.2f} s", *request.after + i * *request.every);
        sheet.Add(request.crop ? Cropped(Snapshot::Take(), *request.crop) : Snapshot::Take(),
                  place.name + (request.strip > 1 ? time : ""));
    }
    return reached;
}

// Reads the words, finds the places, photographs them and writes a single file. The answer is the
// exit code.
int Look(std::span<char*> arguments) {
    if (arguments.empty()) return ListPlaces();
    Request request;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view word = arguments[i];
        if (!word.starts_with("--")) {
            // Places and the file are told apart only after the loop, by their order, so options
            // may stand anywhere between them.
            request.words.emplace_back(word);
        } else if (++i == arguments.size() || !SetOption(request, word, arguments[i])) {
            return Refuse(fmt::format("Cannot make sense of {}. Usage: {}", word, Usage));
        }
    }
    // The last word is the file, so at least one place has to stand before it.
    if (request.words.size() < 2 || !request.words.back().ends_with(".png"))
        return Refuse(fmt::format("Usage: {}", Usage));
    const std::string& file = request.words.back();

    std::vector<const Place*> places;
    for (const std::string& pattern : std::span(request.words).first(request.words.size() - 1)) {
        const std::size_t before = places.size();
        // Places are added pattern by pattern, so one that matches two patterns is photographed
        // twice.
        std::ranges::copy_if(Place::All(), std::back_inserter(places),
                             [&](const Place* place) { return fnmatch(pattern.c_str(), place->name.c_str(), 0) == 0; });
        if (places.size() == before)
            return Refuse(fmt::format("There is no place \"{}\": ./look lists them.", pattern));
    }

    // The sheet plans its layout from this number, so it must equal the pictures that the loop
    // adds: 3 places in 2 languages with strips of 4 make 24.
    ContactSheet sheet(static_cast<int>(places.size() * request.languages.size()) * request.strip, request.columns);
    bool reachedAll = true;
    for (const Place* place : places) {
        // `&=` calls Photograph even after a place was missed, where `&&` would skip the rest and
        // leave gaps in the sheet.
        for (const SystemLanguage language : request.languages)
            reachedAll &= Photograph(*place, language, request, sheet);
    }
    // The sandboxes of the pictures are gone by now, and Draw needs a run for its fonts.
    const Sandbox forTheCaptions;
    const std::string png = sheet.Draw().EncodePng();
    if (png.empty() || !Files::Write(file, png)) return Refuse(fmt::format("No picture was written to {}.", file));
    // Comes after the writing, so the picture is there to look at although the exit code is 1.
    if (!reachedAll) return Refuse(fmt::format("A place was not reached: {} shows how far the game came.", file));
    fmt::print("Wrote {}\n", file);
    return 0;
}

}  // namespace
}  // namespace Engine

int main(int argc, char** argv) {
    // Stays at failure unless Look returns, so an exception cannot pass for success.
    int exitCode = 1;
    Engine::Guard([&] { exitCode = Engine::Look({argv + 1, argv + argc}); });
    return exitCode;
}
