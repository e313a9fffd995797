#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Engine::Json {

/// Nesting beyond this many objects and arrays is refused, so no text can exhaust the stack.
inline constexpr size_t MaxDepth = 64;

/// What reading gave: the whole value, or one line that says at which member it failed and why.
template <class T>
struct Result {
    std::optional<T> value;
    std::string error;
    int line = 1;  ///< of the text, where it failed

    explicit operator bool() const { return value.has_value(); }
    T& operator*() { return value.value(); }
    const T& operator*() const { return value.value(); }
    T* operator->() { return &value.value(); }
    const T* operator->() const { return &value.value(); }
};

/// A JSON value without a record, for texts whose shape is only known while reading them. It owns all that is below
/// it. Asking for what it is not gives none or null, so look-ups can be chained: `command["type"].AsText()`.
class Value {
public:
    struct Member;
    using Array = std::vector<Value>;
    using Object = std::vector<Member>;  ///< In the order of the text; each key once.

    Value();
    explicit Value(bool flag);
    explicit Value(int64_t integer);
    explicit Value(double number);
    explicit Value(std::string text);
    explicit Value(const char* text);
    explicit Value(Array items);
    explicit Value(Object members);
    Value(const Value&);
    Value(Value&&) noexcept;
    Value& operator=(const Value&);
    Value& operator=(Value&&) noexcept;
    ~Value();

    bool IsNull() const { return std::holds_alternative<std::monostate>(data_); }
    std::optional<bool> AsBool() const;
    std::optional<int64_t> AsInteger() const;
    /// An integer counts as a number too.
    std::optional<double> AsNumber() const;
    const std::string* AsText() const { return std::get_if<std::string>(&data_); }
    const Array* AsArray() const { return std::get_if<Array>(&data_); }
    const Object* AsObject() const { return std::get_if<Object>(&data_); }

    /// The member of an object, or nullptr.
    const Value* Find(std::string_view key) const;
    /// The member of an object, or null.
    const Value& operator[](std::string_view key) const;

    /// The line of the text on which it begins; 1 for a value that was not read from one.
    int Line() const { return line_; }
    void SetLine(int line) { line_ = line; }

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> data_;
    int line_ = 1;
};

struct Value::Member {
    std::string key;
    Value value;
};

/// Reads a whole text. Of equal keys the last value stays, in the first one's place. The error never quotes a value.
Result<Value> Parse(std::string_view text);

}  // namespace Engine::Json
