/*
 * Sorts member types at compile time, so that reading and writing can pick an overload by concept.
 * The container concepts rebuild a standard template from the type's own nested names and compare,
 * so a type that merely looks alike does not match. `ForEachMember` then takes records and vectors
 * through one visitor.
 */
#pragma once

#include <array>
#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Fields.h"
#include "engine/json/Writer.h"

namespace Engine {
struct Vec2;
struct Vec3;
}  // namespace Engine

/// The kinds of member that reading and writing tell apart.
namespace Engine::Json::Kinds {

template <class T>
concept Optional = std::same_as<T, std::optional<typename T::value_type>>;
template <class T>
concept Shared = std::same_as<T, std::shared_ptr<typename T::element_type>>;
template <class T>
concept Nullable = Optional<T> || Shared<T>;
template <class T>
using Held = std::remove_cvref_t<decltype(*std::declval<T>())>;

template <class T>
concept List = std::same_as<T, std::vector<typename T::value_type>>;
template <class T>
concept FixedList = std::same_as<T, std::array<typename T::value_type, std::tuple_size<T>::value>>;
// This goes by nested names alone, so ordered and unordered maps both match, provided the key is a
// `std::string`.
template <class T>
concept Map = std::same_as<typename T::key_type, std::string> && requires { typename T::mapped_type; };
template <class T>
concept HoldsMap = Map<T> || (Nullable<T> && Map<Held<T>>);
template <class T>
concept Vector = std::same_as<T, Vec2> || std::same_as<T, Vec3>;
template <class T>
concept Compound = Record<T> || Vector<T>;

/// Calls `visit(FieldInfo, member)` for those members of a record or vector that belong to the dialect.
template <class T, class Visitor>
void ForEachMember(T& compound, Dialect dialect, Visitor visit) {
    if constexpr (Record<T>) {
        ForEachField(compound, [&]<class M>(FieldInfo info, M& member) {
            // Const comes off first because `Nullable` compares exact types: a const optional
            // would not match, and a map inside it would slip into the server's text.
            if (dialect == Dialect::Save || (info.IsForServer() && !HoldsMap<std::remove_const_t<M>>))
                visit(info, member);
        });
    } else {
        visit(FieldInfo{"x"}, compound.x);
        visit(FieldInfo{"y"}, compound.y);
        if constexpr (requires { compound.z; }) visit(FieldInfo{"z"}, compound.z);
    }
}

}  // namespace Engine::Json::Kinds
