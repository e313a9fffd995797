#include "engine/app/Product.h"

namespace Engine::Product {

std::string Name() {
    return PRODUCT_NAME;
}

std::string Version() {
    return PRODUCT_VERSION;
}

}  // namespace Engine::Product
