/*
 * Reads arbitrary text in both dialects, once as a free JSON value and once as a typed structure,
 * and aborts if a value that was read does not survive being written and read again.
 */
#include <cstdlib>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/json/Json.h"

namespace {

using namespace Engine;

// Mixes numbers, a flag, fixed and growing lists, an optional and a map, and nests itself through
// its children.
struct Node {
    int id = 0;
    int64_t time = 0;
    bool flag = false;
    Vec3 place;
    std::array<float, 2> size{};
    std::optional<std::string> name;
    std::vector<std::shared_ptr<Node>> children;
    OrderedMap<std::string, double> weights;
    FIELDS(Node, PROP(flag), id, time, place, size, name, children, weights)
};

/// Whatever could be read must be written as a text that reads back to the same.
template <class T>
void CheckRoundTrip(std::string_view text, Json::Dialect dialect) {
    const auto first = Json::Read<T>(text, dialect);
    if (!first) return;
    const std::string written = Json::Write(*first, dialect);
    const auto second = Json::Read<T>(written, dialect);
    // The two texts are compared and not the two values, so T needs no equality of its own.
    if (!second || Json::Write(*second, dialect) != written) std::abort();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    for (const auto dialect : {Json::Dialect::Save, Json::Dialect::Server}) {
        CheckRoundTrip<Json::Value>(text, dialect);
        CheckRoundTrip<Node>(text, dialect);
    }
    return 0;
}
