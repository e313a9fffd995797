/*
 * Passes https addresses to the system through SDL, once their characters have been checked, and
 * keeps those that were accepted in a list for the run.
 */
#include "engine/io/Browser.h"

#include <SDL_error.h>
#include <SDL_misc.h>

#include <algorithm>
#include <cctype>

#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/PerRun.h"

namespace Engine::Browser {
namespace {

struct History {
    std::vector<std::string> addresses;
};

/// The system hands the text to another program, so it must be nothing but an address.
bool IsHttpsAddress(std::string_view address) {
    constexpr std::string_view Start = "https://", Marks = "-._~:/?#[]@!$&'()*+,;=%";
    // The bound of 128 keeps the answer to ASCII, whatever the locale says about higher bytes.
    const auto isLetterOrDigit = [](unsigned char c) { return c < 128 && std::isalnum(c); };
    return address.size() > Start.size() && address.starts_with(Start) && isLetterOrDigit(address[Start.size()]) &&
           std::ranges::all_of(address, [&](char c) { return isLetterOrDigit(c) || Marks.find(c) != Marks.npos; });
}

}  // namespace

bool Open(const std::string& address) {
    if (!IsHttpsAddress(address)) {
        Console::Error("\"{}\" is no https address and is not opened", address);
        return false;
    }
    // With the virtual clock the call is skipped, but the address is still recorded below.
    if (!Clock::IsVirtual() && SDL_OpenURL(address.c_str()) != 0) {
        Console::Error("Can't open {}: {}", address, SDL_GetError());
        return false;
    }
    PerRun<History>().addresses.push_back(address);
    return true;
}

const std::vector<std::string>& Opened() {
    return PerRun<History>().addresses;
}

}  // namespace Engine::Browser
