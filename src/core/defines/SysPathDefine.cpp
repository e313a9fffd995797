/*
 * Builds disk paths from an engine folder and a bare name; the extension is added here.
 */
#include "core/defines/SysPathDefine.h"

#include <fmt/core.h>

#include "engine/io/Folders.h"

namespace Game {

std::string SysPathDefine::SAVE_PLAYER_DATA_PATH(std::string_view name) {
    // The folder is an argument, so braces in it are copied as text.
    return fmt::format("{}/user/{}.json", Engine::Folders::Data(), name);
}

std::string SysPathDefine::LOG_FILE_PATH(std::string_view name) {
    return fmt::format("{}/logs/{}.log", Engine::Folders::Data(), name);
}

std::string SysPathDefine::VIDEO_CLIP_PATH(std::string_view name) {
    return fmt::format("{}/StoryVideos/{}.mp4", Engine::Folders::Content(), name);
}

}  // namespace Game
