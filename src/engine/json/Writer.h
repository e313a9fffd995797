#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine::Json {

class Value;

/// The two ways in which a record becomes a text and back.
enum class Dialect {
    /// All members; what is not set is null; the text is pure ASCII.
    Save,
    /// Without properties, local members and maps; what is not set is "", [] or a record of defaults; UTF-8.
    Server,
};

/// Builds one compact JSON text piece by piece and sets the commas. Records don't need it: see `Json::Write`.
/// It lives on the stack of whoever writes.
class Writer {
public:
    explicit Writer(Dialect dialect) : dialect_(dialect) {}

    Dialect GetDialect() const { return dialect_; }
    std::string Take() { return std::move(text_); }

    void BeginObject() { Put("{"); }
    void EndObject() { text_ += '}'; }
    void BeginArray() { Put("["); }
    void EndArray() { text_ += ']'; }
    void Key(std::string_view key);

    void Null() { Put("null"); }
    void Bool(bool flag) { Put(flag ? "true" : "false"); }
    void Integer(int64_t integer);
    /// The shortest text that reads back the same. JSON has no infinity and no NaN: they become 0.0, which keeps the
    /// rest of the text readable.
    void Number(float number);
    void Number(double number);
    /// Bytes that are no UTF-8 become U+FFFD, for the same reason.
    void Text(std::string_view text);
    void Any(const Value& value);

private:
    void Put(std::string_view token);
    void PutNumber(std::string_view digits);
    void Escape(char32_t character);

    Dialect dialect_;
    std::string text_;
};

}  // namespace Engine::Json
