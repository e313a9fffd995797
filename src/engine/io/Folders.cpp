#include "engine/io/Folders.h"

#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <fcntl.h>
#include <fmt/ranges.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>
#include <vector>

#include "engine/base/Console.h"
#include "engine/base/PerRun.h"
#include "engine/io/Files.h"

namespace Engine::Folders {
namespace {

struct Chosen {
    std::string data;
    std::string content;
};

/// The lock is on the folder itself: it needs no room on the disk, and goes with the process however that ends.
struct Claim {
    Claim() = default;
    Claim(const Claim&) = delete;
    ~Claim() {
        if (folder >= 0) ::close(folder);
    }

    const int folder = ::open(Data().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
};

std::string WithoutEndSlash(std::string path) {
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}

std::string TakePath(char* allocated) {
    const std::string path = allocated ? allocated : "";
    SDL_free(allocated);
    return WithoutEndSlash(path);
}

}  // namespace

const std::string& Data() {
    const std::string& data = PerRun<Chosen>().data;
    if (data.empty()) throw std::logic_error("No data folder was chosen for this run");
    return data;
}

bool SetData(const std::string& path) {
    PerRun<Chosen>().data = WithoutEndSlash(path);
    return Files::CreateFolder(path);
}

bool ClaimData() {
    if (!Files::CheckWritable(Data())) return false;
    // Any other failure comes from a file system without locks, where the game is played all the same.
    if (::flock(PerRun<Claim>().folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    Console::Error("The game is already running on {}: close it, or name another folder with --data", Data());
    return false;
}

std::string DefaultData(const std::string& productName) {
    const std::string path = TakePath(SDL_GetPrefPath("", productName.c_str()));
    if (path.empty()) {
        Console::Error("The folder for the game's data could not be made: {}. Name another with --data FOLDER",
                       SDL_GetError());
    }
    return path;
}

const std::string& Content() {
    return PerRun<Chosen>().content;
}

void SetContent(const std::string& path) {
    PerRun<Chosen>().content = WithoutEndSlash(path);
}

bool FindContent(const std::string& preferred) {
    std::vector<std::string> candidates;
    if (!preferred.empty()) candidates.push_back(preferred);
    if (const std::string program = TakePath(SDL_GetBasePath()); !program.empty()) {
        candidates.push_back(program + "/content");
        candidates.push_back(Files::FolderOf(program) + "/content");
    }
    for (const std::string& candidate : candidates) {
        if (!Files::IsFolder(candidate)) continue;
        SetContent(candidate);
        return true;
    }
    Console::Error("No content found in {}: build it, or name its folder with --content", fmt::join(candidates, ", "));
    return false;
}

}  // namespace Engine::Folders
