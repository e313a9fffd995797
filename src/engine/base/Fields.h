#pragma once

#include <string_view>
#include <type_traits>

/// Lists the members of a record, once, inside its public part. Tables, save files and server messages are all read
/// and written from this list:
///
///     struct ShopVip : VipRights {
///         int64_t BuyTime = 0;
///         int VipState = 0;
///         FIELDS(ShopVip, BASE(VipRights), PROP(BuyTime), VipState)
///     };
///
/// A plain name is a field. The marks, which mean something only inside the list and do not nest:
///   BASE(X)      takes in the members of the base record X
///   PROP(p)      a property: comes before all fields and is not for the server
///   LOCAL(x)     a field that is not for the server
///   REQUIRED(x)  a field without which (absent or null) a JSON text is not this record
/// The list may be empty and holds up to 80 entries.
#define FIELDS(Type, ...)                                                                              \
    [[maybe_unused]] static constexpr std::string_view RecordName = #Type;                             \
    template <class Self, class Walker>                                                                \
    static constexpr void ListFields([[maybe_unused]] Self& self_, [[maybe_unused]] Walker& walker_) { \
        static_assert(std::is_base_of_v<Type, Self>, "FIELDS must name the record it stands in");      \
        __VA_OPT__(FIELDS_RESCAN(FIELDS_EACH(__VA_ARGS__)))                                            \
    }

namespace Engine {

enum class FieldMark { None, Property, Local, Required };

/// What the member list says about one member.
struct FieldInfo {
    std::string_view name;
    FieldMark mark = FieldMark::None;

    constexpr bool IsForServer() const { return mark != FieldMark::Property && mark != FieldMark::Local; }
};

/// A type with a FIELDS list, its own or an inherited one.
template <class T>
concept Record = requires { std::remove_cvref_t<T>::RecordName; };

namespace FieldsDetail {

/// One walk over a list: it passes on either the properties or the fields, either the own or the inherited ones.
template <class Visitor, bool Properties, bool Inherited>
struct Walk {
    Visitor& visit;

    template <class T>
    static constexpr void OwnThenInherited(T& record, Visitor& visit) {
        Walk<Visitor, Properties, false> own{visit};
        T::ListFields(record, own);
        Walk<Visitor, Properties, true> inherited{visit};
        T::ListFields(record, inherited);
    }

    template <FieldMark Mark, class T>
    constexpr void Member(std::string_view name, T& member) {
        if constexpr (!Inherited && Properties == (Mark == FieldMark::Property)) visit(FieldInfo{name, Mark}, member);
    }

    template <class B, class T>
    constexpr void Base(T& record) {
        using BasePart = std::conditional_t<std::is_const_v<T>, const B, B>;
        if constexpr (Inherited) OwnThenInherited(static_cast<BasePart&>(record), visit);
    }
};

}  // namespace FieldsDetail

/// Calls `visit(FieldInfo, member)` for every member: first all properties, then all fields, in each group the
/// record's own in list order before the inherited ones. Members are const when the record is.
template <Record T, class Visitor>
constexpr void ForEachField(T& record, Visitor&& visit) {
    using Plain = std::remove_reference_t<Visitor>;
    FieldsDetail::Walk<Plain, true, false>::OwnThenInherited(record, visit);
    FieldsDetail::Walk<Plain, false, false>::OwnThenInherited(record, visit);
}

}  // namespace Engine

// An entry is pasted behind FIELDS_MARK_. A mark thereby becomes one of the four macros below, whose comma shifts its
// own statement into second place; a plain name stays one meaningless word, and the statement for a field is second.
#define FIELDS_ENTRY(entry) FIELDS_SECOND(FIELDS_MARK_##entry, FIELDS_MEMBER(None, entry))
#define FIELDS_MARK_BASE(type) ~, walker_.template Base<type>(self_);
#define FIELDS_MARK_PROP(name) ~, FIELDS_MEMBER(Property, name)
#define FIELDS_MARK_LOCAL(name) ~, FIELDS_MEMBER(Local, name)
#define FIELDS_MARK_REQUIRED(name) ~, FIELDS_MEMBER(Required, name)
#define FIELDS_MEMBER(mark, name) walker_.template Member<::Engine::FieldMark::mark>(#name, self_.name);
#define FIELDS_SECOND(...) FIELDS_SECOND_OF(__VA_ARGS__, ~)
#define FIELDS_SECOND_OF(first, second, ...) second

// A macro cannot call itself, so each entry leaves a call for the rest that the next rescan picks up.
#define FIELDS_EACH(entry, ...) FIELDS_ENTRY(entry) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_EACH
#define FIELDS_PARENS ()
#define FIELDS_RESCAN(...) FIELDS_RESCAN16(FIELDS_RESCAN16(FIELDS_RESCAN16(FIELDS_RESCAN16(__VA_ARGS__))))
#define FIELDS_RESCAN16(...) FIELDS_RESCAN4(FIELDS_RESCAN4(FIELDS_RESCAN4(FIELDS_RESCAN4(__VA_ARGS__))))
#define FIELDS_RESCAN4(...) FIELDS_RESCAN1(FIELDS_RESCAN1(FIELDS_RESCAN1(FIELDS_RESCAN1(__VA_ARGS__))))
#define FIELDS_RESCAN1(...) __VA_ARGS__
