/*
 * Keeps the current language in one slot per run, which both functions reach through `PerRun`;
 * setting it notifies nobody.
 */
#include "config/LanguageSetting.h"

#include "engine/base/PerRun.h"

namespace Game {
namespace {

struct Setting {
    LanguageType _currentLanguageType = LanguageType::None;
};

}  // namespace

LanguageType LanguageSetting::Current() {
    return Engine::PerRun<Setting>()._currentLanguageType;
}

void LanguageSetting::Set(LanguageType language) {
    Engine::PerRun<Setting>()._currentLanguageType = language;
}

}  // namespace Game
