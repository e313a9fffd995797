#pragma once

#include <concepts>
#include <cstddef>
#include <typeinfo>
#include <utility>

#include "engine/base/Object.h"

namespace Engine {

namespace Detail {
[[noreturn]] void ThrowEmptyRef(const std::type_info& pointerType);
}

/// Knows an `Object` without owning it. Once the object has been destroyed it reads as none and equals an empty one;
/// `->` and `*` on it then throw.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object), life_(object ? object->Life() : Lifetime()) {}
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Ref(const Ref<U>& other) : Ref(other.Get()) {}

    T* Get() const { return life_.Lasts() ? object_ : nullptr; }
    explicit operator bool() const { return life_.Lasts(); }
    T* operator->() const {
        if (!life_.Lasts()) Detail::ThrowEmptyRef(typeid(T*));
        return object_;
    }
    T& operator*() const { return *operator->(); }

    /// The same object as another class, or none when it is not of that class.
    template <class U>
    Ref<U> As() const {
        return dynamic_cast<U*>(Get());
    }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return Get() == other.Get();
    }
    bool operator==(const T* other) const { return Get() == other; }

private:
    T* object_ = nullptr;
    Lifetime life_;
};

/// The one owner of an `Object`. Letting go destroys the object at once and frees its memory at the end of the frame.
/// It reads as none, like a `Ref`, when somebody else has destroyed the object.
template <class T>
class Own {
public:
    Own() = default;
    Own(std::nullptr_t) {}
    /// Takes over an object made with `new`; prefer `MakeOwn`.
    explicit Own(T* object) : object_(object), base_(object) {}
    Own(Own&& other) noexcept
        : object_(std::exchange(other.object_, nullptr)), base_(std::exchange(other.base_, nullptr)) {}
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Own(Own<U>&& other) noexcept
        : object_(std::exchange(other.object_, nullptr)), base_(std::exchange(other.base_, nullptr)) {}
    Own& operator=(Own other) noexcept {
        std::swap(object_, other.object_);
        std::swap(base_, other.base_);
        return *this;
    }
    ~Own() { Reset(); }

    void Reset() {
        object_ = nullptr;
        if (Object* object = std::exchange(base_, nullptr)) Graveyard::Take(object);
    }

    T* Get() const { return *this ? object_ : nullptr; }
    explicit operator bool() const { return base_ && base_->IsAlive(); }
    T* operator->() const {
        if (!*this) Detail::ThrowEmptyRef(typeid(T*));
        return object_;
    }
    T& operator*() const { return *operator->(); }

    template <class U>
        requires std::convertible_to<T*, U*>
    operator Ref<U>() const {
        return Get();
    }

private:
    template <class>
    friend class Own;

    T* object_ = nullptr;
    Object* base_ = nullptr;  // lets an owner be destroyed where T is only declared
};

template <class T, class... Args>
Own<T> MakeOwn(Args&&... args) {
    return Own<T>(new T(std::forward<Args>(args)...));
}

}  // namespace Engine
