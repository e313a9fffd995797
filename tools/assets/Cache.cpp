#include "assets/Cache.h"

#include "core/hotupdate/MD5Helper.h"
#include "engine/io/Files.h"

namespace ContentBuild {

namespace Files = Engine::Files;

Cache::Cache(std::string folder) : folder_(std::move(folder)) {
    Files::CreateFolder(folder_);
}

std::optional<Engine::Blob> Cache::Find(std::string_view inputs) {
    return Engine::Blob::OfFile(FileOf(inputs));
}

void Cache::Store(std::string_view inputs, std::string_view result) {
    const std::string file = FileOf(inputs);
    const std::lock_guard lock(mutex_);  // equal pictures in two folders have one file
    Files::Write(file, result);
}

void Cache::Prune() {
    for (const Files::Entry& entry : Files::List(folder_)) {
        if (!used_.contains(entry.name)) Files::Remove(entry.path);
    }
}

std::string Cache::FileOf(std::string_view inputs) {
    const std::string name = Game::MD5Helper::OfBytes(inputs);
    const std::lock_guard lock(mutex_);
    used_.insert(name);
    return folder_ + "/" + name;
}

}  // namespace ContentBuild
