#include "engine/assets/Material.h"

#include "engine/assets/Bundle.h"

namespace Engine {

void Material::Link() {
    picture_ = Bundle::Find<Picture>(picturePath_);
}

}  // namespace Engine
