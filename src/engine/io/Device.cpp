/*
 * Describes the machine from SDL, the environment, system calls and a system file. Platform,
 * language and network first look for an answer in the run's Overrides; model and system
 * description have none there. Language builds on GetPlatform, so an override of the platform also
 * decides whether the environment or SDL is asked. Both ways end in LanguageOf, which maps a
 * locale name to a language.
 */
#include "engine/io/Device.h"

#include <SDL_locale.h>
#include <SDL_platform.h>
#include <SDL_stdinc.h>
#include <fmt/core.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <sys/utsname.h>

#include <algorithm>
#include <cstdlib>
#include <random>
#include <string_view>

#include "engine/base/PerRun.h"
#include "engine/io/Files.h"

namespace Engine::Device {
namespace {

bool IsConnection(const ifaddrs& entry) {
    // One comparison for three conditions: up and running must be set, and loopback must not.
    const unsigned flags = entry.ifa_flags & (IFF_UP | IFF_RUNNING | IFF_LOOPBACK);
    if (flags != (IFF_UP | IFF_RUNNING) || !entry.ifa_addr) return false;
    return entry.ifa_addr->sa_family == AF_INET || entry.ifa_addr->sa_family == AF_INET6;
}

/// Of "zh", "zh_TW" or "zh_TW.UTF-8".
SystemLanguage LanguageOf(std::string_view locale) {
    const std::string_view language = locale.substr(0, locale.find_first_of("_.@"));
    if (language == "en") return SystemLanguage::English;
    if (language != "zh") return SystemLanguage::Other;
    // Takes the two characters after "zh_", so "zh_TW.UTF-8" gives "TW". The minimum keeps substr
    // from throwing for a bare "zh", which gives an empty country and so plain Chinese.
    const std::string_view country = locale.substr(std::min<size_t>(locale.size(), 3), 2);
    if (country == "CN" || country == "SG") return SystemLanguage::ChineseSimplified;
    if (country == "TW" || country == "HK" || country == "MO") return SystemLanguage::ChineseTraditional;
    return SystemLanguage::Chinese;
}

std::string_view Variable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

/// LANGUAGE is a list, such as "de:zh_TW:en", and counts first unless the locale is the system's bare one.
SystemLanguage LanguageOfEnvironment() {
    std::string_view locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        // The first variable that is not empty wins; one that is set but empty counts as missing.
        if (locale.empty()) locale = Variable(name);
    }
    if (locale == "C" || locale == "POSIX") return SystemLanguage::Other;

    for (std::string_view rest = Variable("LANGUAGE"); !rest.empty();) {
        const size_t end = std::min(rest.find(':'), rest.size());
        // In "de:zh_TW:en", "de" comes out as Other and is passed over, then "zh_TW" answers
        // before "en" is looked at.
        if (const auto language = LanguageOf(rest.substr(0, end)); language != SystemLanguage::Other) return language;
        // The last entry has no colon after it, so the step past the colon is capped at the end.
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return LanguageOf(locale);
}

utsname SystemNames() {
    utsname names{};
    ::uname(&names);
    return names;
}

}  // namespace

Overrides& Override() {
    return PerRun<Overrides>();
}

Platform GetPlatform() {
    if (Override().platform) return *Override().platform;
    constexpr std::pair<std::string_view, Platform> Known[] = {
        {"Linux", Platform::Linux},     {"Windows", Platform::Windows}, {"Mac OS X", Platform::MacOS},
        {"Android", Platform::Android}, {"iOS", Platform::IPhone},
    };
    for (const auto& [name, platform] : Known) {
        if (name == SDL_GetPlatform()) return platform;
    }
    return Platform::Other;
}

std::string Model() {
    std::string model = Files::Read("/sys/class/dmi/id/product_name").value_or("");
    // Cuts the line break at the end. If there is nothing but blanks, the search gives npos, npos
    // + 1 is 0, and the whole text goes, so the machine name answers instead.
    model.erase(model.find_last_not_of(" \n") + 1);
    return model.empty() ? SystemNames().machine : model;
}

std::string SystemDescription() {
    const utsname names = SystemNames();
    return fmt::format("{} {}", names.sysname, names.release);
}

SystemLanguage Language() {
    if (Override().language) return *Override().language;
    if (GetPlatform() == Platform::Linux) return LanguageOfEnvironment();
    SystemLanguage language = SystemLanguage::Other;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    if (locales && locales->language) {
        // Only the first preferred locale counts. "zh" with "TW" becomes "zh_TW"; without a
        // country it is "zh_", which LanguageOf takes as plain Chinese.
        language = LanguageOf(fmt::format("{}_{}", locales->language, locales->country ? locales->country : ""));
    }
    SDL_free(locales);
    return language;
}

bool HasNetwork() {
    if (Override().network) return *Override().network;
    ifaddrs* entries = nullptr;
    // A system that will not tell may well be connected: a request finds out.
    if (::getifaddrs(&entries) != 0) return true;
    const ifaddrs* entry = entries;
    while (entry && !IsConnection(*entry)) entry = entry->ifa_next;
    // Noted before the list is freed, because entry points into it.
    const bool found = entry != nullptr;
    ::freeifaddrs(entries);
    return found;
}

std::string RandomIdentifier() {
    std::random_device system("/dev/urandom");
    const uint32_t a = system(), b = system(), c = system(), d = system();
    // Two of the numbers are split into halves: b = 0x12345678 prints as "1234-5678". The last
    // group joins the lower half of c and all of d, 4 and 8 digits.
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", a, b >> 16, b & 0xFFFF, c >> 16, c & 0xFFFF, d);
}

}  // namespace Engine::Device
