#pragma once

#include <string>
#include <string_view>

#include "engine/json/Kinds.h"
#include "engine/json/Reader.h"
#include "engine/json/Value.h"
#include "engine/json/Writer.h"

/// Records as JSON, driven by their FIELDS lists. It keeps no state and may be used on any thread.
///
/// A member is a bool, an integer, an enumeration, a float or double, a std::string, a Vec2 or Vec3, a record, a free
/// Value, or of any of these a std::vector, std::array, map from std::string, std::optional or std::shared_ptr.
/// Only the last two can be "not set".
namespace Engine::Json {

template <class T>
void WriteTo(Writer& writer, const T& value) {
    if constexpr (std::same_as<T, bool>) {
        writer.Bool(value);
    } else if constexpr (std::integral<T> || std::is_enum_v<T>) {
        writer.Integer(static_cast<int64_t>(value));
    } else if constexpr (std::floating_point<T>) {
        writer.Number(value);
    } else if constexpr (std::same_as<T, std::string>) {
        writer.Text(value);
    } else if constexpr (std::same_as<T, Value>) {
        writer.Any(value);
    } else if constexpr (Kinds::Nullable<T>) {
        if (value) {
            WriteTo(writer, *value);
        } else if (writer.GetDialect() == Dialect::Server) {
            WriteTo(writer, Kinds::Held<T>{});
        } else {
            writer.Null();
        }
    } else if constexpr (Kinds::List<T> || Kinds::FixedList<T>) {
        writer.BeginArray();
        for (const typename T::value_type& item : value) WriteTo(writer, item);
        writer.EndArray();
    } else if constexpr (Kinds::Map<T>) {
        writer.BeginObject();
        for (const auto& [key, item] : value) {
            writer.Key(key);
            WriteTo(writer, item);
        }
        writer.EndObject();
    } else {
        static_assert(Kinds::Compound<T>, "this type has no JSON form: does it lack its FIELDS list?");
        writer.BeginObject();
        Kinds::ForEachMember(value, writer.GetDialect(), [&](FieldInfo info, const auto& member) {
            writer.Key(info.name);
            WriteTo(writer, member);
        });
        writer.EndObject();
    }
}

/// The compact text of a record, or of any other kind of member.
template <class T>
std::string Write(const T& value, Dialect dialect = Dialect::Save) {
    Writer writer(dialect);
    WriteTo(writer, value);
    return writer.Take();
}

/// A new record from a free value. Unknown keys are skipped and absent ones keep their default, as does null for a
/// plain text, list or record. Null entries of a list or map of shared_ptr are dropped, so all entries can be used.
template <class T>
Result<T> Map(const Value& value, Dialect dialect = Dialect::Save) {
    Reader reader(dialect);
    T record{};
    if (!reader.Read(value, record)) return {std::nullopt, reader.Error(), reader.Line()};
    return {std::move(record), {}};
}

/// A new record from a text, by the rules of `Parse` and `Map`. Nothing is written to the console: the caller knows
/// the name of the file.
template <class T>
Result<T> Read(std::string_view text, Dialect dialect = Dialect::Save) {
    Result<Value> parsed = Parse(text);
    if (!parsed) return {std::nullopt, std::move(parsed.error), parsed.line};
    return Map<T>(*parsed, dialect);
}

}  // namespace Engine::Json
