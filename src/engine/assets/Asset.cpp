#include "engine/assets/Asset.h"

namespace Engine {

std::string_view AssetNameOf(std::string_view path) {
    const std::string_view file = path.substr(path.rfind('/') + 1);
    return file.substr(0, file.find('.'));
}

}  // namespace Engine
