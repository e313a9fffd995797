/*
 * Turns a `Value` tree into typed members by recursion: an overload of `Read` takes one kind of
 * type, checks the shape and calls `Read` again for what lies inside. A false goes straight back
 * up, and containers and records add their place to it with `FailedAt`. Nothing resets path and
 * line, so a reader that has failed keeps the place of that failure.
 */
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "engine/json/Kinds.h"
#include "engine/json/Value.h"

namespace Engine::Json {

/// Maps a free value onto a record and remembers where that failed. It is the inside of `Json::Read` and `Json::Map`,
/// which throw away what a failed read has filled so far.
class Reader {
public:
    explicit Reader(Dialect dialect) : dialect_(dialect) {}

    /// After a failure: "Rooms[2].RoomId: an integer is expected".
    std::string Error() const;
    /// And the line of that value, or of the object that lacks it.
    int Line() const { return line_.value_or(1); }

    // Not being a template, this one wins for `bool` over the integral template below, whose
    // concept `bool` satisfies too.
    bool Read(const Value& from, bool& into);
    bool Read(const Value& from, float& into);
    bool Read(const Value& from, double& into);
    bool Read(const Value& from, std::string& into);
    bool Read(const Value& from, Value& into);

    template <std::integral T>
    bool Read(const Value& from, T& into) {
        const auto integer = from.AsInteger();
        if (!integer) return Fail("an integer is expected");
        // For a `uint8_t`, 255 passes while 256 and -1 are refused; the cast alone would wrap them
        // to 0 and 255.
        if (!std::in_range<T>(*integer)) return Fail("the integer is out of range");
        into = static_cast<T>(*integer);
        return true;
    }

    template <class T>
        requires std::is_enum_v<T>
    bool Read(const Value& from, T& into) {
        // Going through the underlying type brings its range check along.
        std::underlying_type_t<T> number{};
        if (!Read(from, number)) return false;
        into = static_cast<T>(number);
        return true;
    }

    template <Kinds::Nullable T>
    bool Read(const Value& from, T& into) {
        // Emptied before anything else, so that null and a failed read both leave it empty.
        into.reset();
        if (from.IsNull()) return true;
        Kinds::Held<T> held{};
        if (!Read(from, held)) return false;
        if constexpr (Kinds::Shared<T>) {
            into = std::make_shared<Kinds::Held<T>>(std::move(held));
        } else {
            into = std::move(held);
        }
        return true;
    }

    template <Kinds::List T>
    bool Read(const Value& from, T& into) {
        const auto* items = from.AsArray();
        if (!items) return Fail("an array is expected");
        into.clear();
        into.reserve(items->size());
        for (size_t i = 0; i < items->size(); ++i) {
            // A null among shared pointers is dropped, so the list can end up shorter than the
            // array. The error path still uses `i`, the index in the text.
            if (Kinds::Shared<typename T::value_type> && (*items)[i].IsNull()) continue;
            typename T::value_type item{};
            if (!Read((*items)[i], item)) return FailedAt(i, (*items)[i]);
            into.push_back(std::move(item));
        }
        return true;
    }

    template <Kinds::FixedList T>
    bool Read(const Value& from, T& into) {
        const auto* items = from.AsArray();
        if (!items) return Fail("an array is expected");
        if (items->size() != into.size()) return Fail("the array has the wrong length");
        for (size_t i = 0; i < into.size(); ++i) {
            if (!Read((*items)[i], into[i])) return FailedAt(i, (*items)[i]);
        }
        return true;
    }

    template <Kinds::Map T>
    bool Read(const Value& from, T& into) {
        const auto* members = from.AsObject();
        if (!members) return Fail("an object is expected");
        into.clear();
        for (const auto& [key, value] : *members) {
            // A null pointer gets no entry at all, as in a list.
            if (Kinds::Shared<typename T::mapped_type> && value.IsNull()) continue;
            if (!Read(value, into[key])) return FailedAt(key, value);
        }
        return true;
    }

    template <Kinds::Compound T>
    bool Read(const Value& from, T& into) {
        if (!from.AsObject()) return Fail("an object is expected");
        bool ok = true;
        Kinds::ForEachMember(into, dialect_, [&](FieldInfo info, auto& member) {
            // The walk over the members cannot be stopped, so after a failure the rest are passed
            // over. Otherwise a later one could replace the reason and lengthen the path.
            if (!ok) return;
            const Value* found = from.Find(info.name);
            ok = ReadMember(found, info.mark, member) || FailedAt(info.name, found ? *found : from);
        });
        return ok;
    }

private:
    template <class T>
    bool ReadMember(const Value* from, FieldMark mark, T& into) {
        if (from && !from->IsNull()) return Read(*from, into);
        // Null counts as missing here, even for a required optional, because this comes before the
        // member's own `Read`.
        if (mark == FieldMark::Required) return Fail("it is missing");
        // Null is how a text, list or record that was never set is written; a number or flag is always set.
        constexpr bool NullIsAbsent = std::is_class_v<T> && !Kinds::Nullable<T>;
        // An absent member keeps what `into` already holds. A null reaches `Read` for nullable
        // members, which it empties, and for numbers and flags, which refuse it.
        return !from || NullIsAbsent || Read(*from, into);
    }

    bool Fail(std::string_view reason);
    bool FailedAt(std::string_view key, const Value& value);
    bool FailedAt(size_t index, const Value& value);

    Dialect dialect_;
    // A view, not a copy: the text given to `Fail` must outlive the reader, as string literals do.
    std::string_view reason_;
    std::string path_;
    std::optional<int> line_;
};

}  // namespace Engine::Json
