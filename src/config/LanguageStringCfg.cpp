/*
 * Settles the language, points the UI packages at its branch and picks the matching table file.
 * Both public functions pass through `SelectBranch`, where the language is first taken from the
 * device if none is set.
 */
#include "config/LanguageStringCfg.h"

#include "config/AllTables.h"
#include "config/LanguageSetting.h"
#include "core/Prelude.h"
#include "engine/base/PerRun.h"
#include "engine/io/Device.h"
#include "engine/ui/Packages.h"

namespace Game {
namespace {

LanguageType DeviceLanguage() {
    switch (Device::Language()) {
        case SystemLanguage::Chinese:
        case SystemLanguage::ChineseSimplified:
        case SystemLanguage::ChineseTraditional: return LanguageType::Chinese;
        default: return LanguageType::English;
    }
}

/// Being made is its whole job: that happens once in a run.
struct FirstUse {
    FirstUse() {
        if (LanguageSetting::Current() == LanguageType::None) LanguageSetting::Set(DeviceLanguage());
    }
};

std::string EnglishFileOf(std::string fileName) {
    AllTables::ForEach([&]<class Manager>(std::type_identity<Manager>) {
        if constexpr (Manager::IsTranslated) {
            if (fileName == std::string(Manager::Name) + ".bytes") fileName.insert(Manager::Name.size(), "_En");
        }
    });
    return fileName;
}

}  // namespace

std::string LanguageStringCfg::SetLanguageString(std::string language) {
    // Must come before the language is read: at the first use it may still be `None`, which would
    // pick the base file even on an English device.
    SelectBranch();
    return LanguageSetting::Current() == LanguageType::English ? EnglishFileOf(std::move(language)) : language;
}

void LanguageStringCfg::SelectBranch() {
    // Only the first call in a run constructs `FirstUse`; later ones leave the language alone.
    PerRun<FirstUse>();
    switch (LanguageSetting::Current()) {
        case LanguageType::English: UI::Packages::SetBranch("en"); break;
        case LanguageType::Chinese: UI::Packages::SetBranch("tc"); break;
        case LanguageType::None: break;
    }
}

}  // namespace Game
