/*
 * Appends JSON tokens to one string. Whatever begins a value or key goes through `Put`, which
 * decides on the comma from the last character written, so no stack of open containers is kept.
 * Text is copied in plain stretches, and only what lies between them is decoded and escaped; `Any`
 * walks a `Value` tree with the same public calls.
 */
#include "engine/json/Writer.h"

#include <fmt/format.h>

#include <cmath>
#include <iterator>

#include "engine/json/Value.h"

namespace Engine::Json {
namespace {

constexpr char32_t Replacement = 0xFFFD;

bool IsPlain(char byte) {
    // Bytes from 0x80 up fail whether `char` is signed or not: as negative numbers they lie below
    // the space, otherwise above `~`.
    return byte >= ' ' && byte <= '~' && byte != '"' && byte != '\\';
}

struct Decoded {
    char32_t character;
    size_t length;
};

/// The first character of a text; a byte that begins no well-formed one stands for the replacement character.
Decoded Decode(std::string_view text) {
    constexpr Decoded Broken{Replacement, 1};
    // Indexed by length, the least character that needs so many bytes. It refuses overlong forms:
    // 0xC0 0x80 decodes to 0, which is below 0x80.
    constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const auto first = static_cast<unsigned char>(text[0]);
    if (first < 0x80) return {first, 1};
    const size_t length = first >= 0xF8 ? 0 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 0;
    if (length == 0 || length > text.size()) return Broken;
    // Keeps the payload bits of the first byte. For 0xC3 0xA9 the length is 2, the mask 0x1F, and
    // 3 << 6 | 0x29 gives 0xE9.
    char32_t character = first & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) {
        if ((text[i] & 0xC0) != 0x80) return Broken;
        character = character << 6 | (text[i] & 0x3F);
    }
    const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
    if (character < Smallest[length] || character > 0x10FFFF || isSurrogate) return Broken;
    return {character, length};
}

}  // namespace

void Writer::Put(std::string_view token) {
    // After an opening bracket or a colon no comma is due. Braces inside a text cannot mislead
    // this, as a finished text ends with its quote.
    if (!text_.empty() && text_.back() != '{' && text_.back() != '[' && text_.back() != ':') text_ += ',';
    text_ += token;
}

void Writer::Key(std::string_view key) {
    Text(key);
    text_ += ':';
}

void Writer::Integer(int64_t integer) {
    const fmt::format_int digits(integer);
    Put({digits.data(), digits.size()});
}

void Writer::Number(float number) {
    PutNumber(std::isfinite(number) ? fmt::to_string(number) : "0");
}

void Writer::Number(double number) {
    PutNumber(std::isfinite(number) ? fmt::to_string(number) : "0");
}

void Writer::PutNumber(std::string_view digits) {
    Put(digits);
    // Keeps a whole number a floating one when read back: 3 is written as 3.0, while 1e+20 stays
    // as it is.
    if (digits.find_first_of(".e") == std::string_view::npos) text_ += ".0";
}

void Writer::Text(std::string_view text) {
    Put("\"");
    while (true) {
        size_t plain = 0;
        while (plain < text.size() && IsPlain(text[plain])) ++plain;
        text_ += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty()) break;

        const auto [character, length] = Decode(text);
        if (dialect_ == Dialect::Server && character > '~') {
            // A broken byte must not be copied, so the replacement is spelled out; `length` is 1
            // then, and decoding resumes at the next byte.
            text_ += character == Replacement ? "\uFFFD" : text.substr(0, length);
        } else {
            Escape(character);
        }
        text.remove_prefix(length);
    }
    text_ += '"';
}

void Writer::Escape(char32_t character) {
    switch (character) {
        case '"': text_ += "\\\""; return;
        case '\\': text_ += "\\\\"; return;
        case '\b': text_ += "\\b"; return;
        case '\f': text_ += "\\f"; return;
        case '\n': text_ += "\\n"; return;
        case '\r': text_ += "\\r"; return;
        case '\t': text_ += "\\t"; return;
        default: break;
    }
    if (character > 0xFFFF) {
        // JSON escapes have four hex digits, so a larger character becomes a surrogate pair:
        // 0x1F600 gives D83D and DE00. Each half is below 0x10000, so the recursion ends there.
        Escape(0xD800 + ((character - 0x10000) >> 10));
        Escape(0xDC00 + (character & 0x3FF));
    } else {
        fmt::format_to(std::back_inserter(text_), "\\u{:04X}", static_cast<uint32_t>(character));
    }
}

void Writer::Any(const Value& value) {
    if (const auto* members = value.AsObject()) {
        BeginObject();
        for (const auto& member : *members) {
            Key(member.key);
            Any(member.value);
        }
        EndObject();
    } else if (const auto* items = value.AsArray()) {
        BeginArray();
        for (const Value& item : *items) Any(item);
        EndArray();
    } else if (const auto* text = value.AsText()) {
        Text(*text);
    } else if (auto integer = value.AsInteger()) {
        // Asked before `AsNumber`, which accepts integers too and would have them written with a
        // fraction.
        Integer(*integer);
    } else if (auto number = value.AsNumber()) {
        Number(*number);
    } else if (auto flag = value.AsBool()) {
        Bool(*flag);
    } else {
        Null();
    }
}

}  // namespace Engine::Json
