/*
 * Holds one JSON value in a variant and answers questions about it without converting between
 * kinds, save that an integer also passes as a number. `operator[]` builds on `Find`, and `Find`
 * on `AsObject`, so a look-up in something that is no object simply finds nothing.
 */
#include "engine/json/Value.h"

namespace Engine::Json {

Value::Value() = default;
Value::Value(bool flag) : data_(flag) {}
Value::Value(int64_t integer) : data_(integer) {}
Value::Value(double number) : data_(number) {}
Value::Value(std::string text) : data_(std::move(text)) {}
Value::Value(const char* text) : data_(std::string(text)) {}
Value::Value(Array items) : data_(std::move(items)) {}
Value::Value(Object members) : data_(std::move(members)) {}
// Copying, moving and destroying are defined here because `Member` is still incomplete inside the
// class that holds a vector of it.
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value& Value::operator=(const Value&) = default;
Value& Value::operator=(Value&&) noexcept = default;
Value::~Value() = default;

std::optional<bool> Value::AsBool() const {
    if (const auto* flag = std::get_if<bool>(&data_)) return *flag;
    return std::nullopt;
}

std::optional<int64_t> Value::AsInteger() const {
    if (const auto* integer = std::get_if<int64_t>(&data_)) return *integer;
    return std::nullopt;
}

std::optional<double> Value::AsNumber() const {
    if (const auto* number = std::get_if<double>(&data_)) return *number;
    // Beyond 2^53 a double cannot hold every integer, so large ones may be rounded.
    if (auto integer = AsInteger()) return static_cast<double>(*integer);
    return std::nullopt;
}

const Value* Value::Find(std::string_view key) const {
    if (const Object* members = AsObject()) {
        for (const Member& member : *members) {
            if (member.key == key) return &member.value;
        }
    }
    return nullptr;
}

const Value& Value::operator[](std::string_view key) const {
    // One static null serves all misses, so the reference returned stays valid and can be looked
    // into again.
    static const Value null;
    const Value* found = Find(key);
    return found ? *found : null;
}

}  // namespace Engine::Json
