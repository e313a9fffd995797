#include "support/driver/Sandbox.h"

#include <SDL_hints.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/base/PerRun.h"

namespace Engine {
namespace {

Sandbox* current = nullptr;

/// Found from the program's place in the build folder: a path compiled in would differ from clone to clone.
std::string TestContent() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "test-content";
}

}  // namespace

Sandbox::Sandbox(Setup setup)
    : setup_(std::move(setup)), dataFolder_(std::filesystem::temp_directory_path() / "yurbel-run-XXXXXX") {
    if (!mkdtemp(dataFolder_.data())) throw std::runtime_error("Cannot create " + dataFolder_);
    if (!setup_.save.empty()) std::filesystem::copy(setup_.save, dataFolder_, std::filesystem::copy_options::recursive);
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    NewRun();
    current = this;
}

Sandbox& Sandbox::Current() {
    if (!current) throw std::logic_error("No sandbox is open");
    return *current;
}

Sandbox::~Sandbox() {
    current = nullptr;
    EndRun();
    std::error_code ignored;
    std::filesystem::remove_all(dataFolder_, ignored);
}

void Sandbox::NewRun() {
    EndRun();
    App::BeginRun({.content = TestContent(), .data = dataFolder_, .size = setup_.size, .seed = 1, .headless = true});
    Device::Override() = {.platform = Platform::Linux, .language = setup_.language, .network = false};
}

}  // namespace Engine

#if __has_feature(address_sanitizer)
// tests/leaks.txt knows the graphics driver by its file's name, which is lost once the driver has been unloaded.
extern "C" int dlclose(void*) {
    return 0;
}
#endif
