#include "Figure.h"

namespace Engine {
namespace {

/// Filled before `main`, and constant from then on.
std::vector<const Figure*>& Registered() {
    static std::vector<const Figure*> figures;
    return figures;
}

}  // namespace

Figure::Figure(std::string label, Measure measure, Target target)
    : label(std::move(label)), measure(std::move(measure)), target(target) {
    Registered().push_back(this);
}

const std::vector<const Figure*>& Figure::All() {
    return Registered();
}

}  // namespace Engine
