/*
 * Throws the error for using an empty `Ref` or `Own`, naming its pointer type.
 */
#include "engine/base/Ref.h"

#include <stdexcept>

#include "engine/base/CallStack.h"

namespace Engine {

void Detail::ThrowEmptyRef(const std::type_info& pointerType) {
    throw std::logic_error("Used an object that is missing or destroyed: " + ReadableName(pointerType.name()));
}

}  // namespace Engine
