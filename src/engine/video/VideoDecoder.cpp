#include "engine/video/VideoDecoder.h"

#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <SDL_loadso.h>

#include <stdexcept>

namespace Engine {

std::unique_ptr<VideoDecoder> VideoDecoder::Open(const std::string& file, const std::string& moduleName) {
    const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetBasePath(), SDL_free);
    // It is never unloaded, so only the first film waits for it.
    void* module = SDL_LoadObject(((folder ? folder.get() : "") + moduleName).c_str());
    void* entry = module ? SDL_LoadFunction(module, "YurbelOpenVideo") : nullptr;
    if (!entry) throw std::runtime_error(SDL_GetError());
    return std::unique_ptr<VideoDecoder>(reinterpret_cast<decltype(&YurbelOpenVideo)>(entry)(file.c_str()));
}

}  // namespace Engine
