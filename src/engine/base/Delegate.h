#pragma once

#include <concepts>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/base/Ref.h"

namespace Engine {

namespace Detail {

/// How a delegate passes an argument on: a reference as it is, a value by constant reference.
template <class T>
using Passed = std::conditional_t<std::is_reference_v<T>, T, const T&>;

template <class... Args>
struct Callee {
    virtual ~Callee() = default;
    virtual void Call(Passed<Args>... args) const = 0;
    virtual bool Equals(const Callee& other) const = 0;
};

/// A comparable function object is equal by value, any other only to itself.
template <class Function, class... Args>
struct CalleeOf final : Callee<Args...> {
    explicit CalleeOf(Function given) : function(std::move(given)) {}
    void Call(Passed<Args>... args) const override { function(args...); }
    bool Equals(const Callee<Args...>& other) const override {
        if constexpr (requires { function.SameAs(function); }) {
            const auto* same = dynamic_cast<const CalleeOf*>(&other);
            return same && function.SameAs(same->function);
        }
        return false;
    }
    mutable Function function;
};

}  // namespace Detail

/// A call that knows its receiver: made by `Bind`, cheap to copy, and silent once the receiver's scope has ended. Two
/// are equal when receiver, method and bound values are. An empty one may be called.
///
/// `Args` are plain types (`Delegate<std::string>` binds to a method that takes `const std::string&` or a copy); only
/// an argument that the receiver may change is written as a reference.
template <class... Args>
class Delegate {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}
    template <class Function>
    Delegate(Lifetime receiver, Function function)
        : callee_(std::make_shared<Detail::CalleeOf<Function, Args...>>(std::move(function))),
          receiver_(std::move(receiver)) {}

    /// A delegate that ignores the arguments, for handlers that need none of them. It equals another one made from an
    /// equal delegate.
    static Delegate Ignoring(Delegate<> plain) {
        if (plain.IsEmpty()) return {};
        Lifetime receiver = plain.receiver_;
        return Delegate(std::move(receiver), Ignorer<Delegate<>>{std::move(plain)});
    }

    void operator()(Detail::Passed<Args>... args) const {
        if (!*this) return;
        const auto callee = callee_;  // the call may overwrite this delegate
        callee->Call(args...);
    }

    /// Whether a call would reach anybody.
    explicit operator bool() const { return callee_ && !receiver_.HasEnded(); }
    bool IsEmpty() const { return !callee_; }
    /// It was bound, and its receiver has gone since.
    bool IsOrphan() const { return receiver_.HasEnded(); }

    bool operator==(const Delegate& other) const {
        if (callee_ == other.callee_) return true;
        return callee_ && other.callee_ && receiver_ == other.receiver_ && callee_->Equals(*other.callee_);
    }

private:
    template <class...>
    friend class Delegate;
    template <class...>
    friend class HandlerList;

    template <class Plain>
    struct Ignorer {
        void operator()(Detail::Passed<Args>...) const { plain(); }
        bool SameAs(const Ignorer& other) const { return plain == other.plain; }
        Plain plain;
    };

    std::shared_ptr<const Detail::Callee<Args...>> callee_;
    Lifetime receiver_;
};

class Task;

namespace Detail {

template <class P>
using Plain = std::conditional_t<std::is_lvalue_reference_v<P> && !std::is_const_v<std::remove_reference_t<P>>, P,
                                 std::remove_cvref_t<P>>;

/// The delegate type for the parameters that are left after the first `Bound` ones.
template <std::size_t Bound, class... Params>
struct DelegateAfter {
    static_assert(Bound == 0, "more values are bound than the function takes");
    using Type = Delegate<Plain<Params>...>;
};
template <std::size_t Bound, class First, class... Params>
    requires(Bound > 0)
struct DelegateAfter<Bound, First, Params...> : DelegateAfter<Bound - 1, Params...> {};

template <class Function>
struct Signature;
template <class Result, class... Params, bool NoExcept>
struct Signature<Result(Params...) noexcept(NoExcept)> {
    static_assert(!std::same_as<Result, Task>, "a task does not run by being called: bind a method that starts it");
    template <std::size_t Bound>
    using DelegateType = typename DelegateAfter<Bound, Params...>::Type;
};
template <class Result, class... Params, bool NoExcept>
struct Signature<Result(Params...) const noexcept(NoExcept)> : Signature<Result(Params...)> {};
template <class Function, class Class>
struct Signature<Function Class::*> : Signature<Function> {};

/// A function or method with its first arguments, the receiver among them.
template <class Function, class... Values>
struct Bound {
    template <class... Args>
    void operator()(Args&... args) const {
        std::apply(
            [&](const auto& first, const auto&... rest) {
                if constexpr (std::is_member_function_pointer_v<Function>) {
                    (first->*function)(rest..., args...);
                } else {
                    function(rest..., args...);
                }
            },
            values);
    }
    bool SameAs(const Bound& other) const
        requires(std::equality_comparable<Values> && ...)
    {
        return function == other.function && values == other.values;
    }
    Function function;
    std::tuple<Values...> values;
};

template <class Lambda>
using DelegateFor = typename Signature<decltype(&Lambda::operator())>::template DelegateType<0>;

}  // namespace Detail

/// `Bind(this, &Shop::OnBuy, goodsId)`: the values are copied and become the first arguments.
template <std::derived_from<Object> Receiver, class Function, class Class, class... Values>
auto Bind(Receiver* receiver, Function Class::* method, Values... values) {
    using Result = typename Detail::Signature<Function>::template DelegateType<sizeof...(Values)>;
    if (!receiver) return Result();
    return Result(receiver->OwnScope().Span(),
                  Detail::Bound<Function Class::*, Class*, Values...>{method, {receiver, std::move(values)...}});
}

/// A static function. It has no receiver and is never silent.
template <class Function, class... Values>
    requires std::is_function_v<Function>
auto Bind(Function* function, Values... values) {
    using Result = typename Detail::Signature<Function>::template DelegateType<sizeof...(Values)>;
    return Result(Lifetime(),
                  Detail::Bound<Function*, std::nullptr_t, Values...>{function, {nullptr, std::move(values)...}});
}

/// A lambda that lasts as long as the scope. It equals only its own copies.
template <class Lambda>
Detail::DelegateFor<Lambda> Bind(const Scope& scope, Lambda lambda) {
    return {scope.Span(), std::move(lambda)};
}

template <class Lambda>
Detail::DelegateFor<Lambda> Bind(const Object* receiver, Lambda lambda) {
    return receiver ? Bind(receiver->OwnScope(), std::move(lambda)) : nullptr;
}

template <class Receiver, class... Rest>
auto Bind(const Ref<Receiver>& receiver, Rest... rest) {
    return Bind(receiver.Get(), std::move(rest)...);
}

}  // namespace Engine
