/*
 * Acts as the player towards the ad card and the test purchase box, and reads back what the
 * recorder has written. The window functions wait for their window, let it end or press a button
 * in it, and then run a few frames so that the answer has reached the game when they return.
 */
#include "support/driver/StandIns.h"

#include <fmt/ranges.h>

#include <sstream>

#include "engine/io/Files.h"
#include "engine/json/Json.h"
#include "services/standins/AdCard.h"
#include "services/standins/Recorder.h"
#include "services/standins/TestPurchaseBox.h"
#include "support/driver/Play.h"

namespace Engine::Play {
namespace {

using Game::AdCard;
using Game::Recorder;
using Game::TestPurchaseBox;

/// One frame for the notices, and one for what they ask of the service in turn.
constexpr int FramesForAnswers = 2;

void PressIn(const char* window, std::string_view button) {
    WaitFor(window, 1);
    Press(fmt::format("{}/{}", window, button));
    Frames(FramesForAnswers);
}

// Text values stand bare and others as JSON: the text main gives "refer=main", the number 3 gives
// "count=3".
std::string Describe(const Json::Value& line) {
    std::vector<std::string> words;
    if (const std::string* name = line["name"].AsText()) words.push_back(*name);
    if (const auto* parameters = line["parameters"].AsObject()) {
        for (const auto& [key, value] : *parameters) {
            words.push_back(key + "=" + (value.AsText() ? *value.AsText() : Json::Write(value)));
        }
    }
    return fmt::format("{}", fmt::join(words, " "));
}

}  // namespace

void WatchAd() {
    WaitFor(AdCard::NAME, 1);
    // The ad gets one second more than its own length before the wait fails.
    WaitUntil("the ad to end", [] { return !Find(AdCard::NAME); }, AdCard::LengthInSeconds + 1);
    Frames(FramesForAnswers);
}

void CloseAd() {
    PressIn(AdCard::NAME, "closeButton");
}

void AnswerPurchase(std::string_view button) {
    PressIn(TestPurchaseBox::NAME, button);
}

std::vector<std::string> Recorded(std::string_view call, std::string_view name) {
    // Flushed first, so that lines still held back are in the file. The older file is read before
    // the current one to keep the lines in order, and a file that cannot be read counts as empty.
    Recorder::Instance().Flush();
    std::istringstream lines(Files::Read(Recorder::OlderPath()).value_or("") +
                             Files::Read(Recorder::Path()).value_or(""));
    const auto is = [](const Json::Value& value, std::string_view text) {
        return value.AsText() && *value.AsText() == text;
    };
    std::vector<std::string> found;
    for (std::string text; std::getline(lines, text);) {
        const Json::Value line = *Json::Parse(text);
        if (is(line["call"], call) && (name.empty() || is(line["name"], name))) found.push_back(Describe(line));
    }
    return found;
}

}  // namespace Engine::Play
